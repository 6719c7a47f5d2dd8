#include <algorithm>
#include <climits>

#include "Input.h"
#include "ListWindow.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "MousePress.h"
#include "WindowPainting.h"

// Mouse and keyboard of a list box.

namespace {
constexpr std::uintptr_t kScrollTimer = 0x1157;
constexpr int kScrollInterval = 50;
}  // namespace

// Before it takes the keyboard from a field. What is told then may sort the items anew or fill the
// list again, but the press is for what one has seen; so is the second one of a double click,
// unless that has gone by the first one.
void ListWindow::NotePress(bool isSecond) {
  TPoint point = GetMessagePos();
  ScreenToClient(window_, point);
  // The first press of a double click has chosen it.
  const int chosen = isSecond && seen_.entry.Index() >= 0 ? Selection().Caret() : -1;
  const int index = chosen >= 0 ? chosen : layout_.ItemAt(point);
  See(index, point);
}

void ListWindow::See(int index, TPoint point) {
  if (seen_.changes != Items().Changes())
    seen_ = {.entry = {index, Shown()}, .changes = Items().Changes()};
  seen_.entry.SetIndex(index, Selection().Caret());
  seen_.point = point;
  seen_.isSelected = Items().Has(index) && Items()[index].selected;
}

int ListWindow::PressedItem() const {
  const bool isSame = seen_.changes == Items().Changes();
  const int index = isSame ? seen_.entry.Index() : seen_.entry.FindIn(Shown());
  return Items().Has(index) ? index : -1;  // a virtual list has nothing but places, maybe fewer now
}

PressedEntry::Entries ListWindow::Shown() const {
  PressedEntry::Entries shown{{}, Selection().Caret()};
  if (Has(LBS_NODATA)) return shown;
  for (int i = 0; i < Items().Count(); ++i) {
    const ListItems::Item& item = Items()[i];
    shown.all.push_back({.text = item.text, .data = item.data, .id = item.id});
  }
  return shown;
}

void ListWindow::FollowPress(TMessage& message) {
  seenMoved_ = {};
  const TPoint point = ParamToPoint(message.LParam);
  if (seen_.entry.Index() < 0 || seen_.point != point) return;
  const int index = PressedItem();
  if (index == layout_.ItemAt(point)) return;
  TPoint place{-1, -1};
  if (index >= 0) {
    Show(index);
    const TRect item = layout_.ItemRect(index);
    place = {layout_.columnWidth > 0 ? item.Left + point.X % layout_.columnWidth : point.X,
             (item.Top + item.Bottom) / 2};
  }
  seenMoved_ = {place.X - point.X, place.Y - point.Y};
  message.LParam = PointToParam(place);
}

// A row that is half in view stays where it was pressed.
void ListWindow::Press(TPoint point, ListSelection::Keys keys) {
  const int index = layout_.ItemAt(point);
  if (index < 0) return;
  Selection().Press(index, keys);
  See(index, point);
  dragging_ = true;
  pressed_ = point;
  SetCapture(window_);
  InvalidateRect(window_, nullptr, true);
}

// False where the one that had the focus keeps it.
bool ListWindow::TakeFocus() {
  // One that was told it has the focus does not ask for it.
  if (IsFocused() || GetFocus() == window_) return true;
  SetFocus(window_);
  return GetFocus() == window_;
}

// The menu is about what is selected.
void ListWindow::PressForMenu(TMessage& message) {
  if (!TakeFocus() || GetFocus() != window_) return;
  FollowPress(message);
  const int index = layout_.ItemAt(ParamToPoint(message.LParam));
  if (index < 0) return;
  if (Items()[index].selected)
    Selection().SetCaret(index);
  else
    Selection().Choose(index);
  InvalidateRect(window_, nullptr, true);
  Show(index);
  Tell(LBN_SELCHANGE);
}

void ListWindow::Drag(TPoint point) {
  if (!dragging_ || !IsPressDragged() || Items().Count() == 0) return;
  const bool outside = !PtInRect({0, 0, layout_.client.cx, layout_.client.cy}, point);
  if (outside) SetTimer(window_, kScrollTimer, kScrollInterval);
  pressed_ = point;
  const int index = layout_.NearestItem(point);
  if (index == Selection().Caret()) return;
  if (Selection().DragTo(index)) {
    See(index, point);
    InvalidateRect(window_, nullptr, true);
  }
  if (outside) Show(index);
}

// A timer may have filled the list again between press and release. False where the pressed one has
// gone, and none is chosen.
bool ListWindow::ChoosePressed() {
  const int caret = Selection().Caret();
  const int pressed = PressedItem();
  if (pressed < 0 || pressed == caret) return caret >= 0;
  if (Selection().GetKind() != ListSelection::Kind::One) {
    // The program may have selected the others anew.
    if (caret >= 0) return true;
    Selection().SetCaret(pressed);
    Items()[pressed].selected = seen_.isSelected;
  } else if (caret < 0 || (seen_.changes != Items().Changes() && !Has(LBS_NODATA))) {
    Selection().Choose(pressed);
  }
  InvalidateRect(window_, nullptr, true);
  return true;
}

void ListWindow::EndDrag() {
  if (!dragging_) return;
  dragging_ = false;
  KillTimer(window_, kScrollTimer);
  if (GetCapture() == window_) ReleaseCapture();
  if (!ChoosePressed()) return;
  Tell(LBN_SELCHANGE);
}

int ListWindow::KeyTarget(int key) const {
  const int caret = Selection().KeyStart(key == VK_DOWN || key == VK_RIGHT || key == VK_NEXT);
  const int last = Items().Count() - 1;
  const int rows = layout_.RowsInColumn();
  const bool columns = layout_.columnWidth > 0;
  const int page = layout_.VisibleFrom(layout_.Top());
  switch (key) {
    case VK_UP:
      return caret - 1;
    case VK_DOWN:
      return caret + 1;
    case VK_LEFT:
      return columns ? caret - rows : caret - 1;
    case VK_RIGHT:
      return columns ? caret + rows : caret + 1;
    case VK_HOME:
      return 0;
    case VK_END:
      return last;
    case VK_PRIOR:
      // First to the top of what is in view.
      return caret > layout_.Top() ? layout_.Top() : caret - std::max(page - 1, 1);
    case VK_NEXT: {
      const int bottom = layout_.Top() + page - 1;
      return caret < bottom ? bottom : caret + std::max(page - 1, 1);
    }
    default:
      return INT_MIN;
  }
}

bool ListWindow::KeyDown(int key) {
  const ListSelection::Keys keys{GetKeyState(VK_SHIFT) < 0, GetKeyState(VK_CONTROL) < 0};
  const int caret = Selection().Caret();
  const bool takesSeveral = Selection().GetKind() != ListSelection::Kind::One;
  bool changed = false;
  if (key == 'A' && keys.control) {
    if (!takesSeveral) return false;
    changed = Items().SelectRange(0, Items().Count() - 1, true);
  } else if (key == VK_SPACE) {
    if (!takesSeveral || !Items().Has(caret)) return false;
    changed = Selection().Toggle(caret);
  } else {
    int target = KeyTarget(key);
    if (target == INT_MIN) return false;
    if (Items().Count() == 0) return true;
    target = std::clamp(target, 0, Items().Count() - 1);
    changed = Selection().MoveTo(target, keys);
    Show(target);
  }
  InvalidateRect(window_, nullptr, true);
  if (changed) Tell(LBN_SELCHANGE);
  return true;
}

bool ListWindow::InputMessage(TMessage& message) {
  if (message.Msg == WM_LBUTTONUP || (message.Msg == WM_MOUSEMOVE && dragging_)) {
    const TPoint point = ParamToPoint(message.LParam);
    message.LParam = PointToParam({point.X + seenMoved_.X, point.Y + seenMoved_.Y});
  }
  const TPoint point = ParamToPoint(message.LParam);
  switch (message.Msg) {
    case WM_GETDLGCODE:
      message.Result = DLGC_WANTARROWS | DLGC_WANTCHARS;
      return true;
    case WM_KEYDOWN:
      return KeyDown(static_cast<int>(message.WParam));
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK: {
      const LeftPress press;
      if (!TakeFocus()) return true;
      FollowPress(message);
      const TPoint item = ParamToPoint(message.LParam);
      Press(item, {(message.WParam & MK_SHIFT) != 0, (message.WParam & MK_CONTROL) != 0});
      if (press.IsOver()) EndDrag();
      if (message.Msg == WM_LBUTTONDBLCLK && layout_.ItemAt(item) >= 0) {
        EndDrag();
        Tell(LBN_DBLCLK);
      }
      return true;
    }
    case WM_RBUTTONDOWN:
      PressForMenu(message);
      return true;
    case WM_MOUSEACTIVATE:
      NotePress(HiWord(static_cast<std::uintptr_t>(message.LParam)) == WM_LBUTTONDBLCLK);
      return false;
    case WM_MOUSEMOVE:
      Drag(point);
      return false;
    case WM_LBUTTONUP:
    case WM_CAPTURECHANGED:
      EndDrag();
      return true;
    case WM_TIMER:
      if (message.WParam != kScrollTimer) return false;
      KillTimer(window_, kScrollTimer);
      Drag(pressed_);
      return true;
    default:
      return false;
  }
}
