#include "TcxCheckBox.h"

#include "EditorItems.h"
#include "Input.h"
#include "MousePress.h"
#include "TAction.h"

std::span<const Published> TcxCheckBox::PublishedItems() {
  static constexpr auto items = WithEditorItems({
      PROPERTY(Action),
      PROPERTY(AutoSize).Default(true),
      PROPERTY(Caption),
      PROPERTY(Checked).NotStored(),
      PROPERTY(ParentBackground).Default(true),
      PROPERTY(ParentColor).Default(true),
      PROPERTY(Properties),
      PROPERTY(State).Default(cbsUnchecked).Stored<&ThisClass::IsStateStored>(),
      PROPERTY(TabStop).Default(true),
      PROPERTY(Transparent).Default(false),
      MEMBER(OnEditing),
  });
  return items;
}

void TcxCustomCheckBox::Initialize() {
  Inherited::Initialize();
  // A click is a change of the state, not a release of the mouse.
  SetControlStyle(ControlStyle() - TControlStyle{csDoubleClicks, csClickEvents});
  SetParentBackground(true);
  SetTabStop(true);
  SetBounds(Left(), Top(), 121, 21);
  editValue_ = ActiveProperties()->ValueUnchecked();
  ShowState();
}

// --- State ---

namespace {

TcxCheckBoxState StateOf(TBasicAction* source) {
  const auto* action = Cast<TCustomAction>(source);
  return action && action->Checked() ? cbsChecked : cbsUnchecked;
}

}  // namespace

TcxCheckBoxState TcxCustomCheckBox::State() {
  return IsIn(csLoading) && loadedState_ ? *loadedState_
                                         : ActiveProperties()->StateOf(GetEditValue());
}

void TcxCustomCheckBox::SetState(TcxCheckBoxState value) {
  if (IsIn(csLoading))
    loadedState_ = value;
  else if (State() != value)
    SetEditValueUnlocked(DisplayValueToEditValue(int{value}, Focused()));
}

void TcxCustomCheckBox::Loaded() {
  const ScopedCount assigning(valueAssigning_);
  const ScopedValue inLoaded(inLoaded_, true);
  LockingChangeEvents(
      [&] {
        Inherited::Loaded();
        if (IsDying()) return;
        if (loadedState_)
          SetState(*loadedState_);
        else if (!IsDataBound())
          SetState(StateOf(Action()));
      },
      false);
}

Variant TcxCustomCheckBox::DisplayValueToEditValue(const Variant& displayValue, bool) {
  const std::int64_t state = displayValue.IsNumeric() ? displayValue.ToInt64() : -1;
  if (state < cbsUnchecked || state > cbsGrayed) return {};
  return ActiveProperties()->ValueOf(static_cast<TcxCheckBoxState>(state));
}

std::string TcxCustomCheckBox::GetDisplayText() {
  return ActiveProperties()->GetDisplayText(GetEditValue(), false, false);
}

void TcxCustomCheckBox::InternalSetEditValue(const Variant& value) {
  Inherited::InternalSetEditValue(value);
  if (!IsDying()) ShowState();
  RefreshAtCursor();
}

// What is shown changes with the value, and with the settings that say what it means.
void TcxCustomCheckBox::ShowState() {
  const TcxCheckBoxState state = State();
  stateValue_ = ActiveProperties()->ValueOf(state);
  if (ViewInfo()->Check.state == state) return;
  ViewInfo()->Check.state = state;
  InvalidateControlRect(ViewInfo()->CheckRect);
  Click();
  NotifyChange();
}

void TcxCustomCheckBox::ActivePropertiesChanged(TObject* sender) {
  if (const auto caption = ActiveProperties()->TakeCaption()) SetCaption(*caption);
  if (IsDying()) return;
  // A state that gets another value stays.
  const Variant value = ActiveProperties()->ValueOf(ViewInfo()->Check.state);
  if (!IsInplace() && !Variant::Same(value, stateValue_) &&
      Variant::Same(GetEditValue(), stateValue_)) {
    editValue_ = value;
    KeepForEsc();
  }
  ShowState();
  if (!IsDying()) Inherited::ActivePropertiesChanged(sender);
}

void TcxCustomCheckBox::Toggle() {
  const ScopedValue byUser(userInput_, true);
  LockingChangeEvents(
      [&] { SetState(NextCheckState(State(), ActiveProperties()->AllowGrayed())); });
  PostChoice();
}

// --- Keys and mouse ---

bool TcxCustomCheckBox::CanPress() const {
  const CheckGlyphLook look = ViewInfo()->Check.look;
  return look == cglNormal || look == cglHot;
}

void TcxCustomCheckBox::HandleEditKeyDown(std::uint16_t& key, TShiftState shift) {
  Inherited::HandleEditKeyDown(key, shift);
  if (key != VK_SPACE || !CanPress()) return;
  spaceHeld_ = !IsScanned();
  key = 0;
  RefreshAtCursor();
}

void TcxCustomCheckBox::HandleEditKeyPress(char& key) {
  Inherited::HandleEditKeyPress(key);
  // The one that began the editing of a cell.
  if (key != ' ' || !IsInplace() || !CanPress()) return;
  key = 0;
  Toggle();
}

void TcxCustomCheckBox::HandleEditKeyUp(std::uint16_t& key, TShiftState shift) {
  Inherited::HandleEditKeyUp(key, shift);
  if (IsDying() || key != VK_SPACE || !std::exchange(spaceHeld_, false)) return;
  RefreshAtCursor();
  Toggle();
}

void TcxCustomCheckBox::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  const LeftPress press;
  Inherited::MouseDown(button, shift, x, y);
  // A question on the way here had the release.
  if (press.IsOver() && !IsDying() && !IsInplace() && Focused()) Toggle();
}

void TcxCustomCheckBox::AfterMouseRefresh() {
  Inherited::AfterMouseRefresh();
  if (IsDying()) return;
  const CheckGlyphLook look = ViewInfo()->Check.look;
  // Without the mouse the press has ended over a message or a refused entry.
  const bool isHeld = look == cglPressed && !spaceHeld_ && MouseCapture();
  const bool wasHeld = std::exchange(mouseHeld_, isHeld);
  if (wasHeld && look == cglHot) Toggle();
}

void TcxCustomCheckBox::DoExit() {
  spaceHeld_ = false;
  Inherited::DoExit();
}

void TcxCustomCheckBox::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CM_DIALOGCHAR:
      if (!IsAccel(static_cast<int>(message.WParam), Caption()) || !CanFocus()) break;
      message.Result = 1;
      SetFocus();
      if (Focused()) Toggle();
      return;
    case CM_TEXTCHANGED:
      Inherited::Dispatch(message);
      RefreshAtCursor();
      return;
    default:
      break;
  }
  Inherited::Dispatch(message);
}

// --- Look ---

void TcxCustomCheckBox::InitializeViewData(TcxCustomEditViewData* viewData) {
  Inherited::InitializeViewData(viewData);
  static_cast<TcxCustomCheckBoxViewData*>(viewData)->SpaceHeld = spaceHeld_;
}

bool TcxCustomCheckBox::UsesParentBackground() const {
  return IsNativeStyle() && ParentBackground() && !IsInplace() && !Transparent();
}

TRect TcxCustomCheckBox::GetVisibleBounds() {
  return IsInplace() ? Inherited::GetVisibleBounds() : TRect{0, 0, Width(), Height()};
}

TcxEditState TcxCustomCheckBox::GetPainterEditState() const {
  return Enabled() ? esNormal : esDisabled;
}

TcxContainerStyleValues TcxCustomCheckBox::GetUnpublishedStyleValues() const {
  return Inherited::GetUnpublishedStyleValues() + TcxContainerStyleValues{csvEdges};
}

// --- Action ---

USES_CLASS(TcxCustomCheckBox, GetActionLinkClass, TcxCheckBoxActionLink)

bool TcxCustomCheckBox::IsStateStored() {
  return !Is<TCustomAction>(Action()) || State() != StateOf(Action());
}

void TcxCustomCheckBox::ActionChange(TObject* sender, bool checkDefaults) {
  const Alive alive(this);
  Inherited::ActionChange(sender, checkDefaults);
  // A state that the form tells goes before the action's.
  if (!alive || IsIn(csLoading) || (inLoaded_ && loadedState_)) return;
  const auto* action = Cast<TCustomAction>(sender);
  if (action && (!checkDefaults || !Checked())) FollowAction(action->Checked());
}

void TcxCustomCheckBox::FollowAction(bool checked) {
  const ScopedCount assigning(valueAssigning_);
  LockingChangeEvents([&] { SetChecked(checked); }, false);
}

bool TcxCheckBoxActionLink::IsCheckedLinked() {
  return Inherited::IsCheckedLinked() && Box()->State() != cbsGrayed &&
         Box()->Checked() == static_cast<TCustomAction*>(Action())->Checked();
}

void TcxCheckBoxActionLink::SetChecked(bool value) {
  if (IsCheckedLinked()) Box()->FollowAction(value);
}
