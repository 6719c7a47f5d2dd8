#include "ContainerWindows.h"
#include "InputRoutines.h"
#include "TApplication.h"
#include "THintWindow.h"
#include "TScreen.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TcxLookAndFeel.h"
#include "TcxNavigatorViewInfo.h"
#include "TcxTimer.h"
#include "WindowRoutines.h"
#include "cxGeometry.h"

// What the mouse does on a navigator. A click may free everything, also the control.

namespace {

constexpr int kFirstRepeat = 400;  // milliseconds
constexpr int kNextRepeats = 100;

bool Repeats(const TcxNavigatorButton* button) {
  return button->Index() == nbPrior || button->Index() == nbNext;
}

}  // namespace

void TcxNavigatorViewInfo::MouseDown(int x, int y) {
  ShowHint(false);
  panelPressed_ = InfoPanel() && PtInRect(panel_.rect, {x, y});
  const ButtonPlace* place = FindAt({x, y});
  if (!panelPressed_ && place && place->enabled) {
    InvalidateButton(FocusedButton());
    pressed_ = focused_ = place->button;
    InvalidateButton(place->button);
    pressTimer_->SetInterval(kFirstRepeat);
    pressTimer_->SetEnabled(true);
  }
  UpdateSelected();
}

void TcxNavigatorViewInfo::MouseMove(int x, int y) {
  TcxNavigatorButton* button = ButtonAt({x, y});
  if (hot_ != button) {
    InvalidateButton(hot_.Get());
    hot_ = button;
    InvalidateButton(button);
    if (hint_)
      ShowHint(true);
    else
      hintTimer_->SetEnabled(true);
  }
  if (!button) ShowHint(false);
  UpdateSelected();
}

void TcxNavigatorViewInfo::MouseUp(int x, int y) {
  pressTimer_->SetEnabled(false);
  if (std::exchange(panelPressed_, false) && PtInRect(panel_.rect, {x, y}))
    if (IcxNavigatorInfoPanel* panel = InfoPanel()) panel->InfoPanelClick();
  if (IsDying()) return;
  TcxNavigatorButton* button = pressed_.Get();
  pressed_ = nullptr;
  InvalidateButton(button);
  hintTimer_->SetEnabled(true);
  UpdateSelected();
  const ButtonPlace* place = button ? Find(button) : nullptr;
  if (place && place->enabled && PtInRect(place->rect, {x, y})) button->Click();
}

// Held down, some buttons go on.
void TcxNavigatorViewInfo::RepeatPress(TObject*) {
  if (!GetCurrentShiftState().Has(ssLeft)) return MouseUp(-1, -1);
  pressTimer_->SetInterval(kNextRepeats);
  TcxNavigatorButton* button = pressed_.Get();
  const ButtonPlace* place = button ? Find(button) : nullptr;
  if (!place || hot_ != button || !place->enabled || !Repeats(button)) return;
  // Not while the click goes on, which may ask something, and not after one that fails.
  pressTimer_->SetEnabled(false);
  button->Click();
  if (!IsDying() && pressed_) pressTimer_->SetEnabled(true);
}

// The frame of the whole navigator follows the mouse.
void TcxNavigatorViewInfo::UpdateSelected() {
  if (!owner_->GetNavigatorLookAndFeel()->GetPainter()->IsButtonHotTracked()) return;
  const TWinControl* control = owner_->GetNavigatorControl();
  if (!control->HandleAllocated()) return;
  const bool isOverPanel =
      !inPlace_ && InfoPanel() &&
      PtInRect(panel_.rect,
               owner_->GetNavigatorControl()->ScreenToClient(GetMouseCursorPosition()));
  const bool selected = hot_ || pressed_ || owner_->IsNavigatorFocused() || isOverPanel;
  if (std::exchange(isSelected_, selected) == selected) return;
  const TRect bounds = owner_->GetNavigatorBounds();
  InvalidateRectFrame(control->WindowHandle(), bounds, RectInflatedBy(bounds, -1, -1), false);
}

// Of the hot button. Without `show` one that is there goes.
void TcxNavigatorViewInfo::ShowHint(bool show) {
  hintTimer_->SetEnabled(false);
  hintTimer_->SetInterval(kHintDelay);
  if (THintWindow* former = hint_.Get()) Free(former);
  if (!show || !hot_ || !owner_->NavigatorShowsHints() ||
      !IsControlUnderMouseInActiveApp(owner_->GetNavigatorControl()))
    return;
  const std::string hint = hot_->EffectiveHint();
  const std::string text = hint.substr(0, hint.find('|'));
  if (text.empty()) return;
  THintWindow* window = HintWindowClass.New(nullptr);
  hint_ = window;
  window->SetColor(Application()->HintColor());
  TRect rect = window->CalcHintRect(Screen()->Width(), text, nullptr);
  const TPoint mouse = GetMouseCursorPosition();
  OffsetRect(rect, mouse.X, mouse.Y + CurrentCursorSize().cy);
  window->ActivateHint(rect, text);
  hintTimer_->SetInterval(Application()->HintHidePause());
  hintTimer_->SetEnabled(true);
}
