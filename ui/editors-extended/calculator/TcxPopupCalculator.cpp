#include "TcxPopupCalculator.h"

#include "Input.h"
#include "MessageLoop.h"
#include "TcxCalcEdit.h"
#include "TcxEditPopupControlLookAndFeel.h"

void TcxPopupCalculator::Create(TComponent* owner) {
  edit_ = static_cast<TcxCustomCalcEdit*>(owner);
  Inherited::Create(owner);
  SetAutoFontSize(false);
}

void TcxPopupCalculator::Prepare(TFont* font) {
  SetFont(font);
  UpdateSize();
}

void TcxPopupCalculator::Begin() {
  ClearAll();
  ReleaseKey();
}

// No command takes its keys, as in the field itself.
void TcxPopupCalculator::Dispatch(TMessage& message) {
  Inherited::Dispatch(message);
  if (message.Msg == WM_GETDLGCODE) message.Result |= DLGC_HASSETSEL;
}

TcxPainterClass TcxPopupCalculator::GetPainter() {
  return edit_->PopupLookAndFeel() ? edit_->PopupLookAndFeel()->GetPainter()
                                   : Inherited::GetPainter();
}

std::string TcxPopupCalculator::GetDisplayText() {
  return edit_->GetDisplayText();
}

bool TcxPopupCalculator::SetDisplayText(const std::string& text) {
  if (!edit_->DoEditing()) return false;
  edit_->LockingChangeEvents([&] {
    edit_->ShowDisplayValue(text);
    edit_->SetModifiedAfterValidation(true);
  });
  return true;
}

void TcxPopupCalculator::HidePopup(TcxEditCloseUpReason reason) {
  Inherited::HidePopup(reason);
  if (!IsDying()) edit_->PostClosePopup(reason);
}

// --- Keyboard ---

void TcxPopupCalculator::KeyDown(std::uint16_t& key, TShiftState shift) {
  if (IsDropDownKey(key, shift)) return HidePopup(curClose);
  if (shift.Has(ssAlt)) return Inherited::KeyDown(key, shift);
  switch (key) {
    case VK_TAB:
      return edit_->KeyDown(key, shift);
    case VK_ESCAPE:
      return HidePopup(curCancel);
    case VK_RETURN: {
      std::uint16_t pressed = key;
      Inherited::KeyDown(key, shift);
      // In a cell the grid goes on.
      if (!IsDying()) edit_->IsInplace() ? edit_->KeyDown(pressed, shift) : HidePopup(curEnter);
      return;
    }
    case VK_INSERT:
      if (shift.Has(ssShift)) return Paste();
      if (shift.Has(ssCtrl)) return Copy();
      break;
    default:
      break;
  }
  Inherited::KeyDown(key, shift);
}

void TcxPopupCalculator::KeyPress(char& key) {
  Inherited::KeyPress(key);
  if (!IsDying() && key == '=' && edit_->ActiveProperties()->QuickClose) HidePopup(curEnter);
}
