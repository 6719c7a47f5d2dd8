#include <algorithm>

#include "Guards.h"
#include "LineHeight.h"
#include "ListWindow.h"
#include "MessageLoop.h"
#include "SavedDC.h"
#include "ScrollBars.h"
#include "WindowPainting.h"

// Where the items of a list box stand, and which are in view.

void ListWindow::TakeFont(HFONT font) {
  font_ = font;
  if (!IsOwnerDrawn()) layout_.itemHeight = LineHeight(font);
  Resize();
}

void ListWindow::Resize() {
  const TRect client = GetClientRect(window_);
  layout_.client = {client.Width(), client.Height()};
  layout_.SetScrolledX(layout_.ScrolledX());
  ContentChanged();
}

bool ListWindow::LayoutMessage(TMessage& message) {
  const int index = static_cast<int>(message.WParam);
  switch (message.Msg) {
    case WM_SETFONT:
      TakeFont(HFONT(message.WParam));
      return true;
    case WM_GETFONT:
      message.Result = font_.Value();
      return true;
    case LB_GETTOPINDEX:
      message.Result = std::min(layout_.Top(), std::max(Items().Count() - 1, 0));
      return true;
    case LB_SETTOPINDEX:
      SetTop(index);
      return true;
    case LB_GETITEMRECT: {
      auto& rect = *reinterpret_cast<TRect*>(message.LParam);
      const bool exists = Items().Has(index);
      rect = exists ? layout_.ItemRect(index) : TRect();
      message.Result = exists ? 0 : LB_ERR;
      return true;
    }
    case LB_ITEMFROMPOINT:
      message.Result = layout_.ItemAt(ParamToPoint(message.LParam));
      return true;
    case LB_GETITEMHEIGHT:
      message.Result = Items().Has(index) ? layout_.HeightOf(index) : layout_.itemHeight;
      return true;
    case LB_SETITEMHEIGHT: {
      const int height = std::max(static_cast<int>(message.LParam), 1);
      if (layout_.ownHeights && Items().Has(index))
        Items()[index].height = height;
      else
        layout_.itemHeight = height;
      ContentChanged();
      return true;
    }
    case LB_SETCOLUMNWIDTH:
      if (Has(LBS_MULTICOLUMN)) layout_.columnWidth = std::max(index, 1);
      ContentChanged();
      return true;
    case LB_SETHORIZONTALEXTENT:
      layout_.extent = index;
      layout_.SetScrolledX(layout_.ScrolledX());
      ContentChanged();
      return true;
    case LB_SETTABSTOPS:
      if (message.LParam)
        tabCharacters_ = std::max(*reinterpret_cast<const int*>(message.LParam) / 4, 1);
      InvalidateRect(window_, nullptr, true);
      return true;
    case WM_SETREDRAW:
      isFilling_ = !message.WParam;
      ContentChanged();
      return false;
    case WM_HSCROLL:
    case WM_VSCROLL:
      Scroll(message);
      return true;
    case WM_MOUSEWHEEL:
      Wheel(message);
      return true;
    default:
      return false;
  }
}

void ListWindow::SetTop(int index) {
  if (!layout_.SetTop(index)) return;
  InvalidateRect(window_, nullptr, true);
  UpdateScrollBars();
}

void ListWindow::Show(int index) {
  if (!Items().Has(index) || !layout_.Show(index)) return;
  InvalidateRect(window_, nullptr, true);
  UpdateScrollBars();
}

// A bar that comes or goes changes the room, so both are looked at again.
void ListWindow::UpdateScrollBars() {
  if (updatingBars_) return;
  const ScopedValue updating(updatingBars_, true);
  for (int look = 0; look < 2; ++look) {
    if (layout_.columnWidth > 0) {
      SetScrollInfo(window_, SB_VERT, {});
      SetScrollInfo(window_, SB_HORZ,
                    {layout_.Columns() - 1, layout_.VisibleColumns(),
                     layout_.Top() / layout_.RowsInColumn()});
      continue;
    }
    if (bars_ & WS_VSCROLL)
      SetScrollInfo(window_, SB_VERT,
                    {Items().Count() - 1, layout_.VisibleFrom(layout_.Top()), layout_.Top()});
    if (bars_ & WS_HSCROLL)
      SetScrollInfo(window_, SB_HORZ, {layout_.extent - 1, layout_.client.cx, layout_.ScrolledX()});
  }
}

void ListWindow::Scroll(TMessage& message) {
  const bool columns = layout_.columnWidth > 0;
  const bool byItem = message.Msg == WM_VSCROLL || columns;
  const int unit = columns ? layout_.RowsInColumn() : 1;
  const int step = byItem ? unit : 12;
  const int page = byItem ? layout_.VisibleFrom(layout_.Top()) : layout_.client.cx;
  const int place = ScrolledPlace(message, byItem ? layout_.Top() : layout_.ScrolledX(),
                                  {step, page, byItem ? Items().Count() : layout_.extent, unit});
  if (byItem) return SetTop(place);
  if (!layout_.SetScrolledX(place)) return;
  InvalidateRect(window_, nullptr, true);
  UpdateScrollBars();
}

void ListWindow::Wheel(TMessage& message) {
  if (layout_.VisibleFrom(0) >= Items().Count()) return Default(message);
  const int lines = wheel_.Take(message);
  message.Result = 1;
  SetTop(layout_.Top() - lines * (layout_.columnWidth > 0 ? layout_.RowsInColumn() : 1));
}
