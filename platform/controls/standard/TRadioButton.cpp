#include "TRadioButton.h"

#include "MessageLoop.h"
#include "ObjectLink.h"
#include "Published.h"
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
  if (checked_ == value) return;
  checked_ = value;
  SetTabStop(value);
  const ObjectLink alive(this);
  if (HandleAllocated()) SendMessage(WindowHandle(), BM_SETCHECK, value);
  if (!value || !alive) return;
  UncheckSiblings();
  if (alive) Click();
}

void TRadioButton::UncheckSiblings() {
  const ObjectLink<TWinControl> parent(Parent());
  for (int i = 0; parent && i < parent->ControlCount(); ++i)
    if (auto* other = Cast<TRadioButton>(parent->Controls(i)); other && other != this)
      other->SetChecked(false);
}

void TRadioButton::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CN_COMMAND:
      if (HiWord(message.WParam) == BN_CLICKED) SetChecked(true);
      if (HiWord(message.WParam) == BN_DOUBLECLICKED) DblClick();
      return;
    case CM_ENTER: {
      const ObjectLink alive(this);
      Inherited::Dispatch(message);
      // The keys that lead to it also choose it.
      if (alive && !ControlState().Has(csLButtonDown)) SetChecked(true);
      return;
    }
    case CM_DIALOGCHAR:
      if (!IsAccel(static_cast<int>(message.WParam), Caption()) || !CanFocus())
        return Inherited::Dispatch(message);
      message.Result = 1;
      return SetFocus();
    default:
      Inherited::Dispatch(message);
  }
}

std::span<const Published> TRadioButton::PublishedItems() {
  static constexpr Published items[] = {
      Property<&TRadioButton::Action, &TRadioButton::SetAction>("Action"),
      Property<&TRadioButton::Alignment, &TRadioButton::SetAlignment>("Alignment")
          .Default(taRightJustify),
      Property<&TRadioButton::Anchors, &TRadioButton::SetAnchors>("Anchors").Default(
          TAnchors{akLeft, akTop}),
      Property<&TRadioButton::Caption, &TRadioButton::SetCaption>("Caption"),
      Property<&TRadioButton::Checked, &TRadioButton::SetChecked>("Checked").Default(false),
      Property<&TRadioButton::Constraints>("Constraints"),
      Property<&TRadioButton::Enabled, &TRadioButton::SetEnabled>("Enabled").Default(true),
      Property<&TRadioButton::Font>("Font").Stored<&TRadioButton::IsFontStored>(),
      Property<&TRadioButton::ParentFont, &TRadioButton::SetParentFont>("ParentFont").Default(true),
      Property<&TRadioButton::ParentShowHint, &TRadioButton::SetParentShowHint>("ParentShowHint")
          .Default(true),
      Property<&TRadioButton::PopupMenu, &TRadioButton::SetPopupMenu>("PopupMenu"),
      Property<&TRadioButton::ShowHint, &TRadioButton::SetShowHint>("ShowHint")
          .Stored<&TRadioButton::IsShowHintStored>(),
      Property<&TRadioButton::TabStop, &TRadioButton::SetTabStop>("TabStop").Default(false),
      Property<&TRadioButton::Visible, &TRadioButton::SetVisible>("Visible").Default(true),
      Property<&TRadioButton::WordWrap, &TRadioButton::SetWordWrap>("WordWrap").Default(false),
      Property<&TRadioButton::OnClick>("OnClick"),
      Property<&TRadioButton::OnContextPopup>("OnContextPopup"),
      Property<&TRadioButton::OnDblClick>("OnDblClick"),
      Property<&TRadioButton::OnEnter>("OnEnter"),
      Property<&TRadioButton::OnExit>("OnExit"),
      Property<&TRadioButton::OnKeyDown>("OnKeyDown"),
      Property<&TRadioButton::OnKeyPress>("OnKeyPress"),
      Property<&TRadioButton::OnKeyUp>("OnKeyUp"),
      Property<&TRadioButton::OnMouseDown>("OnMouseDown"),
      Property<&TRadioButton::OnMouseMove>("OnMouseMove"),
      Property<&TRadioButton::OnMouseUp>("OnMouseUp"),
  };
  return items;
}
