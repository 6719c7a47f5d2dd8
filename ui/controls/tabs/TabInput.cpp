#include "ContainerWindows.h"
#include "FinishTyping.h"
#include "Guards.h"
#include "Input.h"
#include "MousePress.h"
#include "PendingMessages.h"
#include "Store.h"
#include "TCustomForm.h"
#include "TMenuItem.h"
#include "TcxCustomTabControl.h"
#include "TcxPCCustomPainter.h"
#include "TcxPCGoDialog.h"
#include "TcxTimer.h"
#include "WindowRoutines.h"

// Mouse and keys of a tab control. Any handler on the way may free it or change its tabs.

void TcxCustomTabControl::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CM_ACTSONPRESS: {
      if (hideTabs_) return Inherited::Dispatch(message);
      const Hit hit = HitAt(ParamToPoint(message.LParam));
      message.Result = hit.button ? hit.button == nbClose : hit.tab >= 0 && hit.tab != mainTab_;
      return;
    }
    case WM_MOUSEACTIVATE: {
      const int tab = hideTabs_ ? -1 : HitAt(ScreenToClient(GetMessagePos())).tab;
      downTab_ = tab < 0 ? nullptr : VisibleTab(tab);
      return Inherited::Dispatch(message);
    }
    case CM_DIALOGKEY: {
      // What lies on the page comes first.
      Inherited::Dispatch(message);
      const TCustomForm* form = GetParentForm(this);
      if (message.Result != 0 || !form || !ContainsControl(form->ActiveControl())) return;
      if (HandleNavigationKey(static_cast<std::uint16_t>(message.WParam), KeyboardShiftState()))
        message.Result = 1;
      return;
    }
    case CM_DIALOGCHAR:
      if (SelectTabByAccelerator(static_cast<char>(message.WParam))) {
        message.Result = 1;
        return;
      }
      if (!IsDying()) Inherited::Dispatch(message);
      return;
    case CM_WANTSPECIALKEY:
      // Enter opens the marked tab instead of clicking the form's button.
      if (message.WParam == VK_RETURN && focusedTab_) message.Result = 1;
      return;
    case CM_ENABLEDCHANGED:
      Inherited::Dispatch(message);
      if (!IsDying()) CancelMouseOperations();
      Invalidate();
      return;
    case CM_PARENTCOLORCHANGED:
      Inherited::Dispatch(message);
      Invalidate();
      return;
    default:
      Inherited::Dispatch(message);
  }
}

// --- What is where ---

TcxCustomTabControl::Hit TcxCustomTabControl::HitAt(TPoint point) const {
  Hit hit;
  for (const TcxPCNavigatorButton button : {nbTopLeft, nbBottomRight, nbGoDialog, nbClose})
    if (navigatorButtons_.Has(button) &&
        PtInRect(painter_->GetNavigatorButtonBounds(button), point))
      hit.button = button;
  if (!hit.button) hit.tab = TabAt(point);
  return hit;
}

bool TcxCustomTabControl::IsButtonEnabled(TcxPCNavigatorButton button) const {
  if (!navigatorButtons_.Has(button)) return false;
  const bool isLastShown =
      lastShownTab_ == VisibleCount() - 1 && (allTabsShown_ || lastShownTab_ == firstShownTab_);
  switch (button) {
    case nbTopLeft:
      return IsReversed() ? !isLastShown : firstShownTab_ > 0;
    case nbBottomRight:
      return IsReversed() ? firstShownTab_ > 0 : !isLastShown;
    case nbClose:
      return tabIndex_ >= 0;
    default:
      return true;
  }
}

TcxPCNavigatorButtonState TcxCustomTabControl::NavigatorButtonState(
    TcxPCNavigatorButton button) const {
  if (!IsButtonEnabled(button)) return nbsDisabled;
  if (pressedButton_ == button) return nbsPressed;
  return hotButton_ == button ? nbsHot : nbsNormal;
}

// --- Marks ---

void TcxCustomTabControl::SetTabMark(TabMark& mark, int i) {
  const int former = PlaceOf(mark);
  mark = i < 0 ? nullptr : VisibleTab(i);
  if (former == i) return;
  RepaintTab(former);
  RepaintTab(i);
}

void TcxCustomTabControl::SetFocusedTab(int i) {
  SetTabMark(focusedTab_, tabs_->VisibleTabs().Has(i) ? i : -1);
  RepaintTab(mainTab_);  // the focus shows there while no other tab has it
  if (multiLine_ || !focusedTab_) return;
  BringIntoView(FocusedTab());
  keepsMainInView_ = false;
  PlaceAgain();
}

void TcxCustomTabControl::SetButtonMark(ButtonMark& mark, ButtonMark value) {
  if (mark == value) return;
  for (const ButtonMark& button : {std::exchange(mark, value), value})
    if (button) InvalidateControlRect(painter_->GetNavigatorButtonBounds(*button));
}

void TcxCustomTabControl::RefreshHotTracking() {
  if (IsIn(csLoading) || IsDesigning() || IsDestroying() || !HandleAllocated() || goDialogShowing_)
    return;
  Hit hot;
  if (Enabled() && !hideTabs_ && IsControlUnderMouseInActiveApp(this)) {
    hot = HitAt(ScreenToClient(GetMouseCursorPosition()));
    const bool isPressed = GetKeyState(VK_LBUTTON) < 0;
    if (isPressed || (hot.button && !IsButtonEnabled(*hot.button))) hot.button.reset();
    const bool shows = hotTrack_ || painter_->IsHotTrackVisible();
    if (!shows || (hot.tab >= 0 && !VisibleTab(hot.tab)->Enabled()) ||
        (isPressed && painter_->IsButtonStyle()))
      hot.tab = -1;
  }
  SetButtonMark(hotButton_, hot.button);
  SetTabMark(hotTab_, hot.tab);
}

void TcxCustomTabControl::FocusChanged() {
  Inherited::FocusChanged();
  RepaintTab(mainTab_);
  RepaintTab(FocusedTab());
}

bool TcxCustomTabControl::NeedsFocusOnClickAt(int x, int y) {
  return NeedsFocusOnClick() && !hideTabs_ && mainTab_ >= 0 && TabAt({x, y}) == mainTab_;
}

void TcxCustomTabControl::GetTabOrderList(std::vector<TWinControl*>& list) {
  Inherited::GetTabOrderList(list);
  if (!focusable_) std::erase(list, this);
}

// --- Mouse ---

void TcxCustomTabControl::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  const bool menuJustClosed = std::exchange(goDialogJustClosed_, false);
  Inherited::MouseDown(button, shift, x, y);
  if (IsDying() || button != mbLeft || hideTabs_) return;
  RefreshHotTracking();
  Hit hit = HitAt({x, y});
  // What the field that one comes from has told may have given the tabs other widths.
  if (PlaceOf(downTab_) >= 0) hit = {.tab = PlaceOf(downTab_)};
  if (hit.button) {
    if (IsButtonEnabled(*hit.button) && !(hit.button == nbGoDialog && menuJustClosed))
      PressButton(*hit.button);
    return;
  }
  downTab_ = hit.tab < 0 ? nullptr : VisibleTab(hit.tab);
  if (hit.tab < 0 || !VisibleTab(hit.tab)->Enabled()) return;
  if (painter_->IsButtonStyle())
    SetTabMark(pressedTab_, hit.tab);
  else
    Select(hit.tab, shift.Has(ssCtrl));
}

void TcxCustomTabControl::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  if (IsDying() || hideTabs_ || goDialogShowing_) return;
  const Hit hit = HitAt({x, y});
  if (pressedButton_ && hit.button != pressedButton_) {
    StopScrolling();
    SetButtonMark(pressedButton_, {});
  }
  if (hit.tab != PressedTab()) SetTabMark(pressedTab_, -1);
  RefreshHotTracking();
}

void TcxCustomTabControl::MouseLeave(TControl* control) {
  Inherited::MouseLeave(control);
  RefreshHotTracking();
}

void TcxCustomTabControl::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseUp(button, shift, x, y);
  if (IsDying() || button != mbLeft || hideTabs_ || goDialogShowing_) return;
  const Hit hit = HitAt({x, y});
  const TabMark down = std::exchange(downTab_, nullptr);
  if (hit.button) return ReleaseButton(*hit.button);
  const int pressed = PressedTab();
  SetTabMark(pressedTab_, -1);
  const bool isClick = hit.tab >= 0 && hit.tab == PlaceOf(down);
  if (hit.tab >= 0 && hit.tab == pressed && VisibleTab(hit.tab)->Enabled())
    Select(hit.tab, shift.Has(ssCtrl));
  if (IsDying()) return;
  RefreshHotTracking();
  if (isClick && PlaceOf(down) >= 0) TabClick(PlaceOf(down), shift);
}

void TcxCustomTabControl::CancelMouseOperations() {
  Inherited::CancelMouseOperations();
  if (IsDying()) return;
  StopScrolling();
  if (!goDialogShowing_) SetButtonMark(pressedButton_, {});
  SetTabMark(pressedTab_, -1);
  downTab_ = nullptr;
}

void TcxCustomTabControl::Select(int i, bool withCtrl) {
  TcxTab* tab = VisibleTab(i);
  if (!withCtrl || !multiSelect_ || !painter_->AllowMultiSelection())
    SetTabIndex(tab->Index());
  else if (tab->Index() == tabIndex_)
    SetTabIndex(-1);
  else
    tab->SetSelected(!tab->Selected());
}

// --- The buttons beside the tabs ---

void TcxCustomTabControl::PressButton(TcxPCNavigatorButton button) {
  SetButtonMark(pressedButton_, button);
  if (button != nbTopLeft && button != nbBottomRight) return;
  ScrollByArrow(button);
  if (IsDying() || pressedButton_ != button) return;
  if (!scrollTimer_) {
    scrollTimer_ = New<TcxTimer>(nullptr);
    scrollTimer_->SetOnTimer(TNotifyEvent::Of<&TcxCustomTabControl::RepeatScrolling>(this));
  }
  scrollTimer_->SetInterval(300);
  scrollTimer_->SetEnabled(true);
}

void TcxCustomTabControl::ReleaseButton(TcxPCNavigatorButton button) {
  StopScrolling();
  if (pressedButton_ != button) return RefreshHotTracking();
  if (button == nbGoDialog) return ShowGoDialog();
  SetButtonMark(pressedButton_, {});
  RefreshHotTracking();
  if (button != nbClose || tabIndex_ < 0) return;
  const ObjectLink tab(tabs_->Tabs(tabIndex_));
  // Another tab than the one that was asked for stays.
  if (DoCanClose() && tab && tab->Index() == tabIndex_) CloseActiveTab();
}

void TcxCustomTabControl::ScrollByArrow(TcxPCNavigatorButton button) {
  if (!IsButtonEnabled(button)) return;
  firstShownTab_ += (button == nbBottomRight) != IsReversed() ? 1 : -1;
  keepsMainInView_ = false;
  PlaceAgain();
}

void TcxCustomTabControl::ScrollBy(int count) {
  const Alive alive(this);
  for (int i = 0; alive && i < std::abs(count); ++i)
    ScrollByArrow((count > 0) != IsReversed() ? nbBottomRight : nbTopLeft);
}

void TcxCustomTabControl::RepeatScrolling(TObject*) {
  if (!pressedButton_) return StopScrolling();
  scrollTimer_->SetInterval(150);
  ScrollByArrow(*pressedButton_);
}

void TcxCustomTabControl::StopScrolling() {
  if (scrollTimer_) scrollTimer_->SetEnabled(false);
}

bool TcxCustomTabControl::WheelScrolls(TPoint mousePos, int count) {
  if (multiLine_ || hideTabs_ || FirstPaintedTab() > LastPaintedTab()) return false;
  const TPoint point = ScreenToClient(mousePos);
  const TRect row = TabBounds(FirstPaintedTab());
  const bool isOverRow = IsVertical() ? point.X >= row.Left && point.X < row.Right
                                      : point.Y >= row.Top && point.Y < row.Bottom;
  if (isOverRow) ScrollBy(count);
  return isOverRow;
}

bool TcxCustomTabControl::DoMouseWheelDown(TShiftState shift, TPoint mousePos) {
  return Inherited::DoMouseWheelDown(shift, mousePos) || WheelScrolls(mousePos, 1);
}

bool TcxCustomTabControl::DoMouseWheelUp(TShiftState shift, TPoint mousePos) {
  return Inherited::DoMouseWheelUp(shift, mousePos) || WheelScrolls(mousePos, -1);
}

// --- The menu of tabs ---

void TcxCustomTabControl::ShowGoDialog() {
  goDialogShowing_ = true;
  Finally([&] { goDialog_->ShowTabs(this, options_.Has(pcoSort)); },
          [&] {
            if (!IsDying()) GoDialogClosed();
          });
}

void TcxCustomTabControl::GoDialogClosed() {
  // The press that has closed the menu comes next.
  goDialogJustClosed_ = HasPendingMessage(WindowHandle(), WM_LBUTTONDOWN) ||
                        HasPendingMessage(WindowHandle(), WM_LBUTTONDBLCLK);
  goDialogShowing_ = false;
  SetButtonMark(pressedButton_, {});
  RefreshHotTracking();
}

void TcxCustomTabControl::SelectTabFromGoDialog(int index) {
  SetTabIndex(index);
  RefreshHotTracking();
}

// --- Keys ---

void TcxCustomTabControl::KeyDown(std::uint16_t& key, TShiftState shift) {
  Inherited::KeyDown(key, shift);
  if (!IsDying() && key != 0 && HandleNavigationKey(key, shift)) key = 0;
}

bool TcxCustomTabControl::SelectTabByAccelerator(char character) {
  if (hideTabs_ || !CanFocus()) return false;
  for (int i = 0; i < tabs_->Count(); ++i) {
    if (!IsAccel(character, tabs_->Tabs(i)->Caption()) || !CanSelectTab(i)) continue;
    const ObjectLink target(tabs_->Tabs(i));
    FinishTypingFor({});
    if (target) SetTabIndex(target->Index());
    return true;
  }
  return false;
}

// The next tab that can be opened; -1 when there is none.
int TcxCustomTabControl::NextTab(int from, bool forward, bool wrap) {
  return NextPlace(VisibleCount(), from, forward, wrap,
                   [this](int i) { return CanSelectTab(VisibleTab(i)->Index()); });
}

bool TcxCustomTabControl::HandleNavigationKey(std::uint16_t key, TShiftState shift) {
  if (hideTabs_ || VisibleCount() == 0) return false;
  const bool switches = key == VK_TAB && shift.Has(ssCtrl);
  if (shift.Has(ssAlt) || (!switches && !Focused())) return false;
  const bool isReversed = IsReversed();
  const int from = focusedTab_ ? FocusedTab() : mainTab_;
  int to = -1;
  switch (key) {
    case VK_TAB: {
      if (!switches) return false;
      const bool forward = !shift.Has(ssShift);
      to = NextTab(from < 0 && !forward ? VisibleCount() : from, forward, true);
      break;
    }
    case VK_LEFT:
    case VK_UP:
    case VK_RIGHT:
    case VK_DOWN: {
      const bool forward = (key == VK_RIGHT || key == VK_DOWN) != isReversed;
      to = NextTab(from < 0 && !forward ? VisibleCount() : from, forward, false);
      break;
    }
    case VK_HOME:
    case VK_END: {
      const bool forward = (key == VK_HOME) != isReversed;
      to = NextTab(forward ? -1 : VisibleCount(), forward, false);
      break;
    }
    case VK_RETURN:
    case VK_SPACE:
      if (!focusedTab_) return false;
      if (CanSelectTab(focusedTab_->Index())) SetTabIndex(focusedTab_->Index());
      return true;
    default:
      return false;
  }
  if (to < 0) return true;
  if (painter_->IsButtonStyle() && !switches)
    SetFocusedTab(to);
  else if (to != mainTab_)
    SetTabIndex(VisibleTab(to)->Index());
  return true;
}
