#include "TcxCustomInnerListBox.h"

#include "MousePress.h"

void TcxCustomInnerListBox::Create(TComponent* owner) {
  lookAndFeel_ = New<TcxLookAndFeel>(&TcxLookAndFeel::CreateOwned, this);
  lookAndFeel_->OnChanged =
      TcxLookAndFeelEvent::Of<&TcxCustomInnerListBox::LookAndFeelHasChanged>(this);
  Inherited::Create(owner);
  canvas_ = New<TcxCanvas>(Inherited::Canvas());
  RemoveStyle(csOpaque);
  SetParentFont(true);
}

void TcxCustomInnerListBox::FreeParts() {
  Free(canvas_);
  Free(lookAndFeel_);
}

void TcxCustomInnerListBox::LookAndFeelChanged() {
  if (HandleAllocated()) Invalidate();
}

void TcxCustomInnerListBox::NativeKeyPress(char& key) {
  if (key == '\r') key = '\0';
  const bool isBeginning = key == '\b' && AutoComplete() && !HasTyped();
  if (key) Inherited::NativeKeyPress(key);
  if (isBeginning && !IsDying()) GoTo(0);
}

// Only of items, and not by a press that selects more of them or that a refused entry stops.
void TcxCustomInnerListBox::BeginAutoDrag() {
  const TShiftState shift = KeyboardShiftState();
  if (MultiSelect() && (shift.Has(ssShift) || shift.Has(ssCtrl))) return;
  if (Focused() && ItemAtPos(ScreenToClient(GetMessagePos()), true) >= 0)
    Inherited::BeginAutoDrag();
}
