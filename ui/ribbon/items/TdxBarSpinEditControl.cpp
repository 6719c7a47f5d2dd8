#include "TdxBarSpinEditControl.h"

#include "EditMessages.h"
#include "Guards.h"
#include "Input.h"
#include "MessageLoop.h"
#include "Store.h"
#include "TCustomdxBarControl.h"
#include "TcxTimer.h"
#include "TdxBarItemLink.h"
#include "TdxBarPainter.h"
#include "TdxBarSpinEdit.h"
#include "cxGeometry.h"

namespace {
constexpr bool IsButton(int part) {
  return part == epButton || part == epSecondButton;
}
}  // namespace

TdxBarSpinEdit* TdxBarSpinEditControl::SpinEdit() const {
  return static_cast<TdxBarSpinEdit*>(Item());
}

void TdxBarSpinEditControl::Destroy() {
  Free(timer_);
}

// --- Painting ---

void TdxBarSpinEditControl::CalcDrawParams(bool full) {
  Inherited::CalcDrawParams(full);
  if (!full) return;
  SpinParams().ActiveButton = activeButton_;
  SpinParams().ArrowSize = GetPainter()->CalcSpinArrowSize(ItemLink()->ItemRect().Height());
}

void TdxBarSpinEditControl::CalcParts() {
  Inherited::CalcParts();
  GetPainter()->CalcSpinEditControlLayout(SpinParams());
}

void TdxBarSpinEditControl::CalcDrawingParts(TRect& frame) {
  frame = GetPainter()->CalcSpinEditRect(SpinParams(), frame);
}

void TdxBarSpinEditControl::DrawEdit() {
  TRect buttons;
  if (UnionRect(buttons, Part(epButton), Part(epSecondButton))) {
    GetPainter()->FillSpinEditBackground(
        SpinParams(), RectOutsideMargins(buttons, GetPainter()->GetSpinButtonOffsets()));
    for (const TdxBarEditPart part : {epButton, epSecondButton})
      GetPainter()->DrawSpinButton(SpinParams(), Part(part), part);
  }
  Inherited::DrawEdit();
}

// --- Stepping ---

void TdxBarSpinEditControl::SetActiveButton(int part) {
  if (Store(activeButton_, IsReadOnly() ? kNoHotPart : part)) Repaint();
}

void TdxBarSpinEditControl::Step(int part) {
  if (IsReadOnly()) return;
  const ScopedValue stepping(isStepping_, true);
  SpinEdit()->ButtonClick(part == epButton ? sbUp : sbDown);
}

// What the user has done he can take back.
void TdxBarSpinEditControl::SetWindowText(const std::string& value) {
  if (!isStepping_) return Inherited::SetWindowText(value);
  const HWND window = GetWindowHandle();
  SendMessage(window, EM_SETSEL, 0, -1);
  SendMessage(window, EM_REPLACESEL, true, reinterpret_cast<LPARAM>(value.c_str()));
  SendMessage(window, EM_SETSEL, 0, -1);
}

void TdxBarSpinEditControl::Press() {
  pressedButton_ = HotPart();
  SetActiveButton(pressedButton_);
  SetCapture(GetWindowHandle());
  Step(pressedButton_);
  if (IsDying() || GetCapture() != GetWindowHandle()) return;
  if (!timer_) timer_ = New<TcxTimer>(nullptr);
  timer_->SetInterval(GetDoubleClickTime() - 100);
  timer_->SetOnTimer(TNotifyEvent::Of<&TdxBarSpinEditControl::Repeat>(this));
  timer_->SetEnabled(true);
  timer_->RestartTimer();
}

void TdxBarSpinEditControl::Repeat(TObject*) {
  constexpr int kInterval = 100;
  timer_->SetInterval(kInterval);
  if (IsButton(activeButton_)) Step(activeButton_);
}

void TdxBarSpinEditControl::Release() {
  if (timer_) timer_->SetEnabled(false);
  pressedButton_ = kNoHotPart;
  SetActiveButton(kNoHotPart);
  if (GetWindowHandle() && GetCapture() == GetWindowHandle()) ReleaseCapture();
}

void TdxBarSpinEditControl::KeyDown(std::uint16_t& key, TShiftState shift) {
  Inherited::KeyDown(key, shift);
  if (IsDying() || (key != VK_UP && key != VK_DOWN)) return;
  const int part = std::exchange(key, 0) == VK_UP ? epButton : epSecondButton;
  if (IsButton(pressedButton_)) return;
  SetActiveButton(part);
  Step(part);
}

void TdxBarSpinEditControl::KeyUp(std::uint16_t& key, TShiftState shift) {
  Inherited::KeyUp(key, shift);
  if (!IsDying() && !IsButton(pressedButton_)) SetActiveButton(kNoHotPart);
}

void TdxBarSpinEditControl::InPlaceWindowProc(TMessage& message) {
  const bool isPressed = IsButton(pressedButton_);
  switch (message.Msg) {
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
      if (!IsButton(HotPart())) break;
      return Press();
    case WM_LBUTTONUP:
    case WM_CAPTURECHANGED:
      if (!isPressed) break;
      return Release();
    case WM_MOUSEMOVE: {
      if (!isPressed) break;
      TPoint point = ParamToPoint(message.LParam);
      MapWindowPoints(GetWindowHandle(), Parent()->WindowHandle(), point);
      UpdateHotPart(point);
      return SetActiveButton(HotPart() == pressedButton_ ? pressedButton_ : kNoHotPart);
    }
    case WM_MOUSEWHEEL:
      return Step(static_cast<std::int16_t>(HiWord(message.WParam)) > 0 ? epButton
                                                                        : epSecondButton);
    default:
      break;
  }
  Inherited::InPlaceWindowProc(message);
}
