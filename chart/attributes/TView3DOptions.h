#pragma once

#include "EnumNames.h"
#include "InReach.h"
#include "TChartAttribute.h"

// How texts follow a chart's size: by hand, not at all, with the panel.
NAMED_ENUM(TZoomText, ztManual, ztNo, ztAuto)

// From where a chart with depth is seen. Angles are degrees, sizes percent.
class TView3DOptions : public TChartAttribute {
  PUBLISHED_CLASS(TView3DOptions, TChartAttribute)
 public:
  void Assign(TPersistent* source) override;

  // The front stays a rectangle and the depth goes off at OrthoAngle; otherwise all is turned.
  bool Orthogonal() const { return values_.orthogonal; }
  void SetOrthogonal(bool value) { Change(values_.orthogonal, value); }
  int OrthoAngle() const { return values_.orthoAngle; }
  void SetOrthoAngle(int value) { Change(values_.orthoAngle, InReach(value)); }
  int Rotation() const { return values_.rotation; }
  void SetRotation(int value) { Change(values_.rotation, InReach(value)); }
  int Elevation() const { return values_.elevation; }
  void SetElevation(int value) { Change(values_.elevation, InReach(value)); }
  int Zoom() const { return values_.zoom; }
  void SetZoom(int value) { Change(values_.zoom, InReach(value)); }
  TZoomText ZoomText() const { return values_.zoomText; }
  void SetZoomText(TZoomText value) { Change(values_.zoomText, value); }
  int FontZoom() const { return values_.fontZoom; }
  void SetFontZoom(int value) { Change(values_.fontZoom, InReach(value)); }

 private:
  struct Values {
    bool orthogonal = true;
    int orthoAngle = 45;
    int rotation = 340;
    int elevation = 350;
    int zoom = 100;
    TZoomText zoomText = ztManual;
    int fontZoom = 100;
    bool operator==(const Values&) const = default;
  };
  Values values_;
};
