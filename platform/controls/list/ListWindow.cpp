#include "ListWindow.h"

#include <algorithm>

#include "ListMessages.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "TWinControl.h"
#include "WindowPainting.h"

// --- Content ---

int ListWindow::AskHeight(int index) {
  TMeasureItem item{window_, index, layout_.client.cx, layout_.itemHeight};
  SendMessage(GetParent(window_), WM_MEASUREITEM, 0, reinterpret_cast<LPARAM>(&item));
  return std::max(item.Height, 1);
}

void ListWindow::Measure(int index) {
  if (!layout_.ownHeights || !Items().Has(index)) return;
  const int height = AskHeight(index);
  if (Items().Has(index)) Items()[index].height = height;
}

void ListWindow::ContentChanged() {
  if (!isFilling_) layout_.SetTop(layout_.Top());
  InvalidateRect(window_, nullptr, true);
  UpdateScrollBars();
}

bool ListWindow::ContentMessage(TMessage& message) {
  const auto answer = content_->Answer(message);
  if (!answer) return false;
  message.Result = *answer;
  switch (message.Msg) {
    case LB_ADDSTRING:
    case LB_INSERTSTRING:
    case LB_SETTEXT:
      Measure(static_cast<int>(*answer));
      [[fallthrough]];
    case LB_DELETESTRING:
    case LB_RESETCONTENT:
    case LB_SETCOUNT:
      ContentChanged();
      return true;
    case LB_SETCURSEL:
    case LB_SETCARETINDEX:
      Show(static_cast<int>(message.WParam));
      [[fallthrough]];
    case LB_SETSEL:
    case LB_SELITEMRANGE:
      InvalidateRect(window_, nullptr, true);
      return true;
    default:
      return true;
  }
}

// --- Window ---

void ListWindow::Begin(const TCreateParams& params) {
  bars_ = params.Style & (WS_HSCROLL | WS_VSCROLL);
  if (params.Param) content_ = static_cast<ListContent*>(params.Param);
  content_->TakeStyle(params.Style);
  layout_.items = &Items();
  layout_.ownHeights = params.Style & LBS_OWNERDRAWVARIABLE;
  constexpr int kDefaultColumn = 120;
  if (params.Style & LBS_MULTICOLUMN) layout_.columnWidth = kDefaultColumn;
  TakeFont({});
  for (int i = 0; i < Items().Count(); ++i) Measure(i);
  if (IsOwnerDrawn() && !layout_.ownHeights) {
    layout_.itemHeight = AskHeight(-1);
    ContentChanged();
  }
}

bool ListWindow::WindowMessage(TMessage& message) {
  switch (message.Msg) {
    case WM_CREATE:
      Begin(*reinterpret_cast<const TCreateParams*>(message.LParam));
      return true;
    case WM_SIZE:
      Resize();
      return true;
    default:
      return false;
  }
}
