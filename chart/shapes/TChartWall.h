#pragma once

#include "InReach.h"
#include "TTeeCustomShape.h"

class TCustomAxisPanel;

// One side of the box that a chart's series stand in. The chart says when it is drawn.
class TCustomChartWall : public TTeeCustomShape {
  CLASS(TCustomChartWall, TTeeCustomShape)
 public:
  void Assign(TPersistent* source) override;

  // Not drawn while it would hide the series.
  bool AutoHide() const { return autoHide_; }
  void SetAutoHide(bool value) { StoreValue(autoHide_, value); }
  bool Dark3D() const { return dark3D_; }
  void SetDark3D(bool value) { StoreValue(dark3D_, value); }
  // What part of the side it covers, in percent.
  int StartPosition() const { return startPosition_; }
  void SetStartPosition(int value) { StoreValue(startPosition_, InReach(value)); }
  int EndPosition() const { return endPosition_; }
  void SetEndPosition(int value) { StoreValue(endPosition_, InReach(value)); }
  int Size() const { return size_; }  // how thick it is
  void SetSize(int value) { StoreValue(size_, InReach(value)); }

  // Also when it lies in front of the series.
  bool ShouldDraw() const;
  virtual void Draw() {}

 protected:
  struct Extent {
    int top;
    int bottom;
  };

  TCustomAxisPanel* Chart() const;
  Extent VerticalExtent() const;
  // With the wall's pen and brush, in its transparency; the area is what the drawing covers.
  template <class Body>
  void DrawSide(std::span<const TPoint> area, Body body);
  // At one end of the plot area; a thick one grows outwards.
  void DrawUpright(int x, int outward, int depth);
  bool HasDarkSides() const;

 private:
  int startPosition_ = 0;
  int endPosition_ = 100;
  int size_ = 0;
  bool autoHide_ = false;
  bool dark3D_ = true;
};

class TChartWall : public TCustomChartWall {
  PUBLISHED_CLASS(TChartWall, TCustomChartWall)
};

// In a flat chart, the background of the plot area.
class TChartBackWall : public TChartWall {
  CLASS(TChartBackWall, TChartWall)
 public:
  void Create(TCustomTeePanel* panel) override;
  void Draw() override;

 protected:
  void InitShadow(TTeeShadow* shadow) override;

 private:
  void DrawShadows(const TRect& rect, int z);
  void DrawPicture(TRect rect, int z);
};

class TChartLeftWall : public TChartWall {
  CLASS(TChartLeftWall, TChartWall)
 public:
  void Create(TCustomTeePanel* panel) override;
  void Draw() override;
};

class TChartRightWall : public TChartWall {
  CLASS(TChartRightWall, TChartWall)
 public:
  void Create(TCustomTeePanel* panel) override;
  void Draw() override;
};

class TChartBottomWall : public TChartWall {
  CLASS(TChartBottomWall, TChartWall)
 public:
  void Draw() override;
};
