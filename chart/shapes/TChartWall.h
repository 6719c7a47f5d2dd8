#pragma once

#include "TTeeCustomShape.h"

class TCustomChart;

// One side of the box that a chart's series stand in.
class TCustomChartWall : public TTeeCustomShape {
  CLASS(TCustomChartWall, TTeeCustomShape)
 public:
  void Create(TCustomTeePanel* panel) override;
  void Assign(TPersistent* source) override;

  // Not drawn while it would hide the series.
  bool AutoHide() const { return autoHide_; }
  void SetAutoHide(bool value) { StoreValue(autoHide_, value); }
  bool Dark3D() const { return dark3D_; }
  void SetDark3D(bool value) { StoreValue(dark3D_, value); }
  // What part of the side it covers, in percent.
  int StartPosition() const { return startPosition_; }
  void SetStartPosition(int value) { StoreValue(startPosition_, value); }
  int EndPosition() const { return endPosition_; }
  void SetEndPosition(int value) { StoreValue(endPosition_, value); }
  int Size() const { return size_; }  // how thick it is
  void SetSize(int value) { StoreValue(size_, value); }

  // After the series, when it lies in front of them.
  bool ShouldDraw() const;
  virtual void Draw() {}

 protected:
  TCustomChart* Chart() const;
  // From top to bottom of the plot area.
  void GetVerticalExtent(int& top, int& bottom) const;
  void PrepareSurface();
  bool HasDarkSides() const;
  // An upright side at x, which grows outwards when it is thick.
  void DrawSide(int x, int outward, int depth);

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

 private:
  void DrawFlat();
  void DrawInDepth();
  void DrawPicture(int top, int bottom);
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
