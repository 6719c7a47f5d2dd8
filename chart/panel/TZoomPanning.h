#pragma once

#include <memory>
#include <vector>

#include "ControlTypes.h"
#include "CopyPublished.h"
#include "OnDemand.h"
#include "TChartBrush.h"
#include "TChartPen.h"

// A drag over a chart: from (X0, Y0), where it started, to (X1, Y1).
class TZoomPanning : public TPersistent {
  CLASS(TZoomPanning, TPersistent)
 public:
  bool Dragging = false;
  int X0 = 0;
  int Y0 = 0;
  int X1 = 0;
  int Y1 = 0;

  void StartDrag(int x, int y);
  // Start left of and above the end.
  void NormalizeRectangle();
};

NAMED_ENUM(TPanMouseWheel, pmwNormal, pmwInverted, pmwNone)

class TTeePanning : public TZoomPanning {
  SETTINGS_CLASS(TTeePanning, TZoomPanning)
 public:
  // Leaving the plot area ends the drag; otherwise the chart captures the mouse.
  bool InsideBounds = false;
  TPanMouseWheel MouseWheel = pmwNormal;
};

class TTeeZoomPen : public TChartPen {
  CLASS(TTeeZoomPen, TChartPen)
 public:
  void Create(TNotifyEvent onChange) override;
};

class TTeeZoomBrush : public TChartBrush {
  CLASS(TTeeZoomBrush, TChartBrush)
 public:
  void Create(TNotifyEvent onChange) override;
};

// What the axes showed at one moment.
struct TZoomSnapshot {
  struct Range {
    double minimum;
    double maximum;
  };
  std::vector<Range> AxisRanges;  // of the four standard axes, in the order of the chart's list
  std::vector<Range> CustomAxisRanges;
};
using TZoomSnapshots = std::vector<TZoomSnapshot>;  // the oldest first

NAMED_ENUM(TTeeZoomDirection, tzdHorizontal, tzdVertical, tzdBoth)

class TTeeZoom : public TZoomPanning {
  SETTINGS_CLASS(TTeeZoom, TZoomPanning)
 public:
  bool Allow = true;
  bool Animated = false;  // reaches the new range in steps
  int AnimatedSteps = 8;
  TTeeZoomDirection Direction = tzdBoth;
  bool KeepAspectRatio = false;  // of the plot area
  TShiftState KeyShift;          // all of them are to be held
  int MinimumPixels = 16;        // a shorter drag does nothing
  TMouseButton MouseButton = mbLeft;
  bool UpLeftZooms = false;  // otherwise a drag to the left undoes the zoom

  // Of the dragged rectangle.
  TTeeZoomPen* Pen() { return pen_.Get(TNotifyEvent()); }
  void SetPen(TTeeZoomPen* value) { pen_.Assign(value, TNotifyEvent()); }
  TTeeZoomBrush* Brush() { return brush_.Get(TNotifyEvent()); }
  void SetBrush(TTeeZoomBrush* value) { brush_.Assign(value, TNotifyEvent()); }
  bool HasBrush() const { return static_cast<bool>(brush_); }

  // Undoing goes back step by step.
  bool History() const { return history_; }
  void SetHistory(bool value);
  TZoomSnapshots& Snapshots() { return snapshots_; }

 protected:
  void Destroy() override;

 private:
  bool HasPen() const { return static_cast<bool>(pen_); }

  OnDemand<TTeeZoomPen> pen_;
  OnDemand<TTeeZoomBrush> brush_;
  TZoomSnapshots snapshots_;
  bool history_ = false;
};
