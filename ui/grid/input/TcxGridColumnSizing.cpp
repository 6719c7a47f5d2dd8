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
    int width = std::max(before_[column_] + point.X - startX_, kLeastWidth);
    if (view->OptionsView()->ColumnAutoWidth()) {
      // Those to the right share what is left.
      const int behind = static_cast<int>(widths.size()) - column_ - 1;
      int room = before_[column_];
      int least = 0;
      for (int i = column_ + 1; i < static_cast<int>(widths.size()); ++i) {
        room += before_[i];
        least += before_[i] > 0 ? kLeastWidth : 0;
      }
      width = std::min(width, std::max(room - least, kLeastWidth));
      TcxAutoWidthObject share(behind);
      share.AvailableWidth = room - width;
      for (int i = column_ + 1; i < static_cast<int>(widths.size()); ++i) {
        TcxAutoWidthItem& item = share.NewItem();
        item.MinWidth = kLeastWidth;
        item.Width = before_[i];
        item.Fixed = before_[i] == 0;  // hidden
      }
      share.DistributeWidths();
      for (int i = 0; i < behind; ++i) widths[column_ + 1 + i] = share.ItemAt(i).ComputedWidth;
    }
    widths[column_] = width;
    SetWidths(widths);
  }
  Inherited::DragAndDrop(point, accepted);
}

void TcxGridColumnSizing::EndDragAndDrop(bool accepted) {
  if (!accepted && View()) SetWidths(widths_);
  Inherited::EndDragAndDrop(accepted);
}
