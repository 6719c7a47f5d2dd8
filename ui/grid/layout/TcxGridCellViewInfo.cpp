#include "TcxGridCellViewInfo.h"

#include <algorithm>

#include "TcxGrid.h"
#include "TcxGridColumn.h"
#include "TcxGridTableView.h"

void TcxGridCellViewInfo::Destroy() {
  StopMouseTracking(this);
}

void TcxGridCellViewInfo::Reuse() {
  StopMouseTracking(this);
  State = cxbsNormal;
  IsFilled = false;
}

void TcxGridCellViewInfo::SetState(TcxButtonState value) {
  if (!Store(State, value)) return;
  TcxGrid* grid = Column->GridView()->Grid();
  // Made only now, the window would call handlers, which may take this cell away.
  if (value == cxbsHot && grid->HandleAllocated())
    StartMouseTracking(grid, Bounds, this);
  else
    StopMouseTracking(this);
  IsFilled = false;
  grid->InvalidateControlRect(Bounds);
}

void TcxGridCellViewInfo::MouseMoved(TPoint point) {
  if (!IsFilled || std::max(EditInfo->GetPartAt(point), -1) == EditInfo->SelectedButton) return;
  IsFilled = false;
  Column->GridView()->Grid()->InvalidateControlRect(Bounds);
}
