#include "ListWindow.h"

#include <algorithm>
#include <cstring>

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

int ListWindow::Insert(int index, const char* text) {
  if (index < 0 || index > items_.Count()) return LB_ERR;
  items_.Insert(index, {.text = text ? text : ""});
  selection_.Inserted(index);
  if (layout_.ownHeights) {
    const int height = AskHeight(index);
    if (items_.Has(index)) items_[index].height = height;
  }
  ContentChanged();
  return index;
}

void ListWindow::Delete(int index) {
  items_.Delete(index);
  selection_.Deleted(index);
  ContentChanged();
}

void ListWindow::SetCount(int count) {
  items_.Resize(std::max(count, 0));
  if (selection_.Caret() >= count) selection_.SetCaret(-1);
  ContentChanged();
}

void ListWindow::ContentChanged() {
  if (!isFilling_) layout_.SetTop(layout_.Top());
  InvalidateRect(window_, nullptr, true);
  UpdateScrollBars();
}

bool ListWindow::ContentMessage(TMessage& message) {
  const int index = static_cast<int>(message.WParam);
  const auto* text = reinterpret_cast<const char*>(message.LParam);
  switch (message.Msg) {
    case LB_ADDSTRING:
      message.Result =
          Insert(Has(LBS_SORT) ? items_.PlaceOf(text ? text : "") : items_.Count(), text);
      return true;
    case LB_INSERTSTRING:
      message.Result = Insert(index < 0 ? items_.Count() : index, text);
      return true;
    case LB_DELETESTRING:
      if (!items_.Has(index)) break;
      Delete(index);
      message.Result = items_.Count();
      return true;
    case LB_RESETCONTENT:
      SetCount(0);
      return true;
    case LB_SETCOUNT:
      SetCount(index);
      return true;
    case LB_GETCOUNT:
      message.Result = items_.Count();
      return true;
    case LB_GETTEXTLEN:
      if (!items_.Has(index)) break;
      message.Result = std::ssize(items_[index].text);
      return true;
    case LB_GETTEXT:
      if (!items_.Has(index)) break;
      std::strcpy(reinterpret_cast<char*>(message.LParam), items_[index].text.c_str());
      message.Result = std::ssize(items_[index].text);
      return true;
    case LB_GETITEMDATA:
      if (!items_.Has(index)) break;
      message.Result = items_[index].data;
      return true;
    case LB_SETITEMDATA:
      if (!items_.Has(index)) break;
      items_[index].data = message.LParam;
      return true;
    case LB_FINDSTRING:
    case LB_FINDSTRINGEXACT:
      message.Result = items_.Find(index, text, message.Msg == LB_FINDSTRINGEXACT);
      return true;
    default:
      return false;
  }
  message.Result = LB_ERR;
  return true;
}

// --- Selection ---

void ListWindow::SetCurrent(int index) {
  if (selection_.Choose(index)) InvalidateRect(window_, nullptr, true);
  Show(index);
}

bool ListWindow::SelectionMessage(TMessage& message) {
  const int index = static_cast<int>(message.WParam);
  const bool one = selection_.GetKind() == ListSelection::Kind::One;
  switch (message.Msg) {
    case LB_SETCURSEL:
      message.Result = index;
      if (!one || (index >= 0 && !items_.Has(index)))
        message.Result = LB_ERR;
      else
        SetCurrent(std::max(index, -1));
      return true;
    case LB_GETCURSEL:
    case LB_GETCARETINDEX:
      message.Result = selection_.Caret();
      return true;
    case LB_SETCARETINDEX:
      message.Result = items_.Has(index) ? 0 : LB_ERR;
      if (!items_.Has(index)) return true;
      selection_.SetCaret(index);
      InvalidateRect(window_, nullptr, true);
      Show(index);
      return true;
    case LB_GETSEL:
      message.Result = items_.Has(index) ? LRESULT{items_[index].selected} : LB_ERR;
      return true;
    case LB_GETSELCOUNT:
      message.Result = one ? LB_ERR : items_.SelectedCount();
      return true;
    case LB_SETSEL: {
      const int item = static_cast<int>(message.LParam);
      const int first = std::max(item, 0);
      message.Result = one || item >= items_.Count() ? LB_ERR : 0;
      if (message.Result == 0 &&
          items_.SelectRange(first, item < 0 ? items_.Count() - 1 : item, message.WParam != 0))
        InvalidateRect(window_, nullptr, true);
      return true;
    }
    case LB_SELITEMRANGE: {
      const auto range = static_cast<std::uintptr_t>(message.LParam);
      message.Result = one ? LB_ERR : 0;
      if (!one && items_.SelectRange(LoWord(range), HiWord(range), message.WParam != 0))
        InvalidateRect(window_, nullptr, true);
      return true;
    }
    default:
      return false;
  }
}

// --- Window ---

void ListWindow::Begin(const TCreateParams& params) {
  bars_ = params.Style & (WS_HSCROLL | WS_VSCROLL);
  selection_.SetKind(params.Style & LBS_EXTENDEDSEL   ? ListSelection::Kind::Extended
                     : params.Style & LBS_MULTIPLESEL ? ListSelection::Kind::Toggled
                                                      : ListSelection::Kind::One);
  layout_.ownHeights = params.Style & LBS_OWNERDRAWVARIABLE;
  constexpr int kDefaultColumn = 120;
  if (params.Style & LBS_MULTICOLUMN) layout_.columnWidth = kDefaultColumn;
  TakeFont({});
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
