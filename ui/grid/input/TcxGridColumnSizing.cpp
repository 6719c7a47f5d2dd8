#include "TcxGridColumnSizing.h"

#include <algorithm>

#include "InOneUpdate.h"
#include "TcxAutoWidthObject.h"
#include "TcxGrid.h"
#include "TcxGridColumn.h"
#include "TcxGridTableView.h"

namespace {
constexpr int kLeastWidth = 20;
}

TcxGridTableView* TcxGridColumnSizing::View() const {
  return static_cast<TcxGrid*>(OwnerControl())->ActiveView();
}

TCursor TcxGridColumnSizing::GetDragAndDropCursor(bool) {
  return crHSplit;
}

void TcxGridColumnSizing::BeginDragAndDrop() {
  TcxGridTableView* view = View();
  const TPoint start = OwnerControl()->MouseDownPoint();
  column_ = view->ViewInfo().HitTest(start).column;
  startX_ = start.X;
  for (int i = 0; i < view->ColumnCount(); ++i) {
    before_.push_back(view->Columns(i)->ShownWidth);
    widths_.push_back(view->Columns(i)->Width());
  }
  Inherited::BeginDragAndDrop();
}

void TcxGridColumnSizing::SetWidths(const std::vector<int>& widths) {
  TcxGridTableView* view = View();
  InOneUpdate(view, [&] {
    for (int i = 0; i < view->ColumnCount() && i < static_cast<int>(widths.size()); ++i)
      view->Columns(i)->SetWidth(widths[i]);
  });
}

void TcxGridColumnSizing::DragAndDrop(TPoint point, bool& accepted) {
  TcxGridTableView* view = View();
  accepted = view && column_ >= 0 && column_ < static_cast<int>(before_.size());
  if (accepted) {
    std::vector<int> widths = before_;
    widths[column_] = std::max(before_[column_] + point.X - startX_, kLeastWidth);
    if (view->OptionsView()->ColumnAutoWidth()) ShareRest(widths);
    SetWidths(widths);
  }
  Inherited::DragAndDrop(point, accepted);
}

// Those to the right get what it leaves them, and it leaves each its least.
void TcxGridColumnSizing::ShareRest(std::vector<int>& widths) const {
  const int first = column_ + 1;
  const int count = static_cast<int>(widths.size()) - first;
  TcxAutoWidthObject share(count);
  int least = 0;
  for (int i = 0; i < count; ++i) {
    const int width = before_[first + i];
    const bool isHidden = width == 0;
    share.NewItem() = {.MinWidth = kLeastWidth, .Width = width, .Fixed = isHidden};
    if (!isHidden) least += kLeastWidth;
  }
  const int room = before_[column_] + share.TotalWidth();
  widths[column_] = std::min(widths[column_], std::max(room - least, kLeastWidth));
  share.AvailableWidth = room - widths[column_];
  share.DistributeWidths();
  for (int i = 0; i < count; ++i) widths[first + i] = share.ItemAt(i).ComputedWidth;
}

void TcxGridColumnSizing::EndDragAndDrop(bool accepted) {
  if (!accepted && View()) SetWidths(widths_);
  Inherited::EndDragAndDrop(accepted);
}
