#include "TCheckBox.h"

#include "MessageLoop.h"
#include "ObjectLink.h"
#include "Published.h"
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
  if (state_ == value) return;
  state_ = value;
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
      const ObjectLink alive(this);
      SetFocus();
      if (alive && Focused()) Toggle();
      return;
    }
    default:
      Inherited::Dispatch(message);
  }
}

std::span<const Published> TCheckBox::PublishedItems() {
  static constexpr Published items[] = {
      Property<&TCheckBox::Action, &TCheckBox::SetAction>("Action"),
      Property<&TCheckBox::Alignment, &TCheckBox::SetAlignment>("Alignment")
          .Default(taRightJustify),
      Property<&TCheckBox::AllowGrayed, &TCheckBox::SetAllowGrayed>("AllowGrayed").Default(false),
      Property<&TCheckBox::Anchors, &TCheckBox::SetAnchors>("Anchors").Default(
          TAnchors{akLeft, akTop}),
      Property<&TCheckBox::Caption, &TCheckBox::SetCaption>("Caption"),
      Property<&TCheckBox::Constraints>("Constraints"),
      Property<&TCheckBox::Enabled, &TCheckBox::SetEnabled>("Enabled").Default(true),
      Property<&TCheckBox::Font>("Font").Stored<&TCheckBox::IsFontStored>(),
      Property<&TCheckBox::ParentFont, &TCheckBox::SetParentFont>("ParentFont").Default(true),
      Property<&TCheckBox::ParentShowHint, &TCheckBox::SetParentShowHint>("ParentShowHint")
          .Default(true),
      Property<&TCheckBox::PopupMenu, &TCheckBox::SetPopupMenu>("PopupMenu"),
      Property<&TCheckBox::ShowHint, &TCheckBox::SetShowHint>("ShowHint")
          .Stored<&TCheckBox::IsShowHintStored>(),
      Property<&TCheckBox::State, &TCheckBox::SetState>("State").Default(cbUnchecked),
      Property<&TCheckBox::TabStop, &TCheckBox::SetTabStop>("TabStop").Default(true),
      Property<&TCheckBox::Visible, &TCheckBox::SetVisible>("Visible").Default(true),
      Property<&TCheckBox::WordWrap, &TCheckBox::SetWordWrap>("WordWrap").Default(false),
      Property<&TCheckBox::OnClick>("OnClick"),
      Property<&TCheckBox::OnContextPopup>("OnContextPopup"),
      Property<&TCheckBox::OnEnter>("OnEnter"),
      Property<&TCheckBox::OnExit>("OnExit"),
      Property<&TCheckBox::OnKeyDown>("OnKeyDown"),
      Property<&TCheckBox::OnKeyPress>("OnKeyPress"),
      Property<&TCheckBox::OnKeyUp>("OnKeyUp"),
      Property<&TCheckBox::OnMouseDown>("OnMouseDown"),
      Property<&TCheckBox::OnMouseMove>("OnMouseMove"),
      Property<&TCheckBox::OnMouseUp>("OnMouseUp"),
  };
  return items;
}
