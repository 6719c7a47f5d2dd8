#pragma once

#include "InReach.h"
#include "TChartPen.h"
#include "TTeeCustomShape.h"

class TChartAxis;

NAMED_ENUM(TPenLineMode, lmLine, lmCylinder, lmRectangle)

// The line of an axis; in 3D it can be a solid.
class TChartAxisPen : public TChartPen {
  PUBLISHED_CLASS(TChartAxisPen, TChartPen)
 public:
  void Create(TNotifyEvent onChange) override;
  void Assign(TPersistent* source) override;

  TPenLineMode LineMode() const { return lineMode_; }
  void SetLineMode(TPenLineMode value) { Change(lineMode_, value); }

 private:
  TPenLineMode lineMode_ = lmLine;
};

class TTicks : public TDarkGrayPen {
  CLASS(TTicks, TDarkGrayPen)
};

// The lines across the plot area.
class TAxisGridPen : public TDottedGrayPen {
  PUBLISHED_CLASS(TAxisGridPen, TDottedGrayPen)
 public:
  void Assign(TPersistent* source) override;
  void DefineProperties(TFiler* filer) override;

  // Between the ticks; forms store it as the axis's GridCentered.
  bool Centered() const { return centered_; }
  void SetCentered(bool value) { Change(centered_, value); }
  int DrawEvery() const { return drawEvery_; }
  void SetDrawEvery(int value) { Change(drawEvery_, value); }
  // How far the lines go into the depth, in percent.
  double ZPosition() const { return zPosition_; }
  void SetZPosition(double value) { Change(zPosition_, InReach(value)); }
  void InitZPosition(double value) { zPosition_ = defaultZ_ = value; }

 private:
  bool IsZPositionStored() const { return zPosition_ != defaultZ_; }

  double zPosition_ = 0;
  double defaultZ_ = 0;
  int drawEvery_ = 1;
  bool centered_ = false;
};

class TChartAxisTitle : public TTeeCustomShape {
  PUBLISHED_CLASS(TChartAxisTitle, TTeeCustomShape)
 public:
  void Create(TCustomTeePanel* panel) override;
  void Assign(TPersistent* source) override;

  int Angle() const { return angle_; }
  void SetAngle(int value) { StoreValue(angle_, value % 360); }
  void InitAngle(int value) { angle_ = defaultAngle_ = value; }
  const std::string& Caption() const { return caption_; }
  void SetCaption(const std::string& value) { StoreValue(caption_, value); }
  bool IsDrawn() const { return Visible() && !caption_.empty(); }

 private:
  bool IsAngleStored() const { return angle_ != defaultAngle_; }

  std::string caption_;
  int angle_ = 0;
  int defaultAngle_ = 0;
};
