#include "TCheckBox.h"

#include "ControlItems.h"
#include "MessageLoop.h"
#include "ObjectLink.h"
#include "Published.h"
#include "Store.h"
#include "TAction.h"
#include "TFont.h"
#include "TPopupMenu.h"
#include "Theme.h"

void TCustomCheckBox::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetBounds(0, 0, 97, 17);
}

void TCustomCheckBox::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.Style |= BS_3STATE;
}

int TCustomCheckBox::MarkPart() {
  return BP_CHECKBOX;
}

void TCustomCheckBox::SetState(TCheckBoxState value) {
  if (!Store(state_, value)) return;
  if (HandleAllocated()) SendMessage(WindowHandle(), BM_SETCHECK, value);
  Click();
}

void TCustomCheckBox::Toggle() {
  switch (state_) {
    case cbUnchecked:
      return SetState(allowGrayed_ ? cbGrayed : cbChecked);
    case cbChecked:
      return SetState(cbUnchecked);
    case cbGrayed:
      return SetState(cbChecked);
  }
}

void TCustomCheckBox::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CN_COMMAND:
      if (HiWord(message.WParam) == BN_CLICKED) Toggle();
      return;
    case CM_DIALOGCHAR: {
      if (!IsAccel(static_cast<int>(message.WParam), Caption()) || !CanFocus())
        return Inherited::Dispatch(message);
      message.Result = 1;
      SetFocus();
      if (Focused()) Toggle();
      return;
    }
    default:
      Inherited::Dispatch(message);
  }
}

std::span<const Published> TCheckBox::PublishedItems() {
  static constexpr auto items = WithWindowItems<TCheckBox>({
      PROPERTY(Action),
      PROPERTY(Alignment).Default(taRightJustify),
      PROPERTY(AllowGrayed).Default(false),
      PROPERTY(Caption),
      PROPERTY(Checked).NotStored(),
      MEMBER(Font).Stored<&TCheckBox::IsFontStored>(),
      PROPERTY(State).Default(cbUnchecked),
      PROPERTY(TabStop).Default(true),
      PROPERTY(WordWrap).Default(false),
  });
  return items;
}
