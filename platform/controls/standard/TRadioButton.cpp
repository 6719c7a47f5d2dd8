#include "TRadioButton.h"

#include "ControlItems.h"
#include "Input.h"
#include "Living.h"
#include "MessageLoop.h"
#include "ObjectLink.h"
#include "Published.h"
#include "Store.h"
#include "TAction.h"
#include "TFont.h"
#include "TPopupMenu.h"
#include "Theme.h"

void TRadioButton::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetBounds(0, 0, 113, 17);
  // Tab stops at the checked one of a group.
  SetTabStop(false);
}

void TRadioButton::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.Style |= BS_RADIOBUTTON;
}

int TRadioButton::MarkPart() {
  return BP_RADIOBUTTON;
}

void TRadioButton::SetChecked(bool value) {
  if (!Store(checked_, value)) return;
  SetTabStop(value);
  const Alive alive(this);
  if (HandleAllocated()) SendMessage(WindowHandle(), BM_SETCHECK, value);
  if (!value || !alive) return;
  UncheckSiblings();
  if (alive) Click();
}

// Where none is checked, Tab leads to the first one.
bool TRadioButton::TakesTab() {
  if (TabStop() || !Parent()) return TabStop();
  TRadioButton* first = nullptr;
  for (int i = 0; i < Parent()->ControlCount(); ++i) {
    auto* const button = Cast<TRadioButton>(Parent()->Controls(i));
    if (!button || !button->CanFocus()) continue;
    if (button->TabStop()) return false;
    if (!first || button->TabOrder() < first->TabOrder()) first = button;
  }
  return first == this;
}

void TRadioButton::UncheckSiblings() {
  for (TControl* control : Living(Parent())) {
    const ObjectLink other(Cast<TRadioButton>(control));
    if (!other || other == this || !other->Checked()) continue;
    if (auto* action = Cast<TCustomAction>(other->Action())) action->SetChecked(false);
    if (other) other->SetChecked(false);
  }
}

void TRadioButton::Choose() {
  SetFocus();
  if (Focused() && !checked_) Perform(CN_COMMAND, MakeLong(0, BN_CLICKED));
}

// Arrows stay among its own kind.
bool TRadioButton::MoveByArrow(int key) {
  const bool forward = key == VK_RIGHT || key == VK_DOWN;
  if (!forward && key != VK_LEFT && key != VK_UP) return false;
  if (!KeyboardShiftState().IsEmpty() || !Parent() || Perform(WM_GETDLGCODE) & DLGC_WANTARROWS)
    return false;
  TWinControl* next = this;
  do {
    next = Parent()->FindNextControl(next, forward, false, true);
  } while (next && next != this && !Is<TRadioButton>(next));
  // Behind the last one comes none.
  if (next && next != this && forward == (next->TabOrder() > TabOrder()))
    static_cast<TRadioButton*>(next)->Choose();
  return true;
}

void TRadioButton::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CN_COMMAND:
      if (HiWord(message.WParam) == BN_CLICKED) SetChecked(true);
      if (HiWord(message.WParam) == BN_DOUBLECLICKED) DblClick();
      return;
    case CN_KEYDOWN:
      if (MoveByArrow(static_cast<int>(message.WParam))) {
        message.Result = 1;
        return;
      }
      return Inherited::Dispatch(message);
    case CM_DIALOGCHAR:
      if (!IsAccel(static_cast<int>(message.WParam), Caption()) || !CanFocus())
        return Inherited::Dispatch(message);
      message.Result = 1;
      return Choose();
    default:
      Inherited::Dispatch(message);
  }
}

std::span<const Published> TRadioButton::PublishedItems() {
  static constexpr auto items = WithWindowItems<TRadioButton>({
      PROPERTY(Action),
      PROPERTY(Alignment).Default(taRightJustify),
      PROPERTY(Caption),
      PROPERTY(Checked).Default(false),
      PROPERTY(Color).Names(kColorNames).Stored<&TRadioButton::IsColorStored>(),
      MEMBER(Font).Stored<&TRadioButton::IsFontStored>(),
      PROPERTY(TabStop).Default(false),
      PROPERTY(WordWrap).Default(false),
  });
  return items;
}
