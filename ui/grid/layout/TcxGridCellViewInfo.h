#pragma once

#include "MouseTracking.h"
#include "RecordsAndRows.h"
#include "TcxControl.h"
#include "TcxCustomEditViewInfo.h"

class TcxGridColumn;
class TcxGridTableViewInfo;

// One visible cell, as its column's editor paints it. It is filled when it is first painted, moves
// along when the list scrolls, and is filled anew when its value, place or state has changed.
class TcxGridCellViewInfo : public TObject,
                            public virtual IcxMouseCaptureHolder,
                            public virtual IcxMouseTrackingArea {
  CLASS(TcxGridCellViewInfo, TObject)
 public:
  TcxGridTableViewInfo* Layout = nullptr;
  TcxGridColumn* Column = nullptr;
  TcxRowIndex Row;
  TRect Bounds;  // without the grid lines
  Owned<TcxCustomEditViewInfo> EditInfo;
  bool IsFilled = false;  // EditInfo is what is to be painted
  TcxButtonState State = cxbsNormal;

  // For another row.
  void Reuse();
  void SetState(TcxButtonState value);
  // Onto one of its buttons, or away from it.
  void MouseMoved(TPoint point);
  void CaptureLost() override { SetState(cxbsNormal); }
  void TrackedMouseLeave() override { SetState(cxbsNormal); }
  bool ContainsPoint(TPoint client) override { return PtInRect(Bounds, client); }

 protected:
  void Destroy() override;
};
