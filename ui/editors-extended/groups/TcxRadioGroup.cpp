#include "TcxRadioGroup.h"

#include <algorithm>

#include "ControlItems.h"
#include "Input.h"
#include "MousePress.h"
#include "Published.h"
#include "TCustomForm.h"
#include "TScreen.h"

std::span<const Published> TcxRadioGroup::PublishedItems() {
  static constexpr auto items = WithWindowItems<TcxRadioGroup>({
      PROPERTY(Alignment).Default(alTopLeft),
      PROPERTY(BiDiMode).Stored<&ThisClass::IsBiDiModeStored>(),
      PROPERTY(Caption),
      PROPERTY(Ctl3D).Default(true),
      PROPERTY(ItemIndex).Default(-1),
      PROPERTY(ParentBackground).Default(true),
      PROPERTY(ParentBiDiMode).Default(true),
      PROPERTY(ParentColor).Default(true),
      PROPERTY(ParentCtl3D).Default(true),
      PROPERTY(Properties),
      PROPERTY(Style),
      PROPERTY(StyleDisabled),
      PROPERTY(StyleFocused),
      PROPERTY(StyleHot),
      PROPERTY(TabOrder),
      PROPERTY(TabStop).Default(true),
      PROPERTY(Transparent).Default(false),
      MEMBER(OnEditing),
  });
  return items;
}

// --- Value ---

int TcxCustomRadioGroup::CheckedButton() const {
  for (int i = 0; i < ButtonCount(); ++i)
    if (Buttons(i)->Checked()) return i;
  return -1;
}

int TcxCustomRadioGroup::ItemIndex() {
  if (IsIn(csLoading)) return loadedIndex_.value_or(-1);
  // In one update of the items the buttons follow at its end.
  return ActiveProperties()->Items()->UpdateCount() > 0 ? ChosenItem() : CheckedButton();
}

// One that gets another caption or value stays chosen.
int TcxCustomRadioGroup::ChosenItem() {
  const bool isThere = chosen_ && chosen_->Collection() == ActiveProperties()->Items();
  return isThere ? chosen_->Index() : ActiveProperties()->ItemIndexOf(GetEditValue());
}

void TcxCustomRadioGroup::SetItemIndex(int value) {
  if (IsIn(csLoading)) {
    loadedIndex_ = value;
    return;
  }
  const int index = std::clamp(value, -1, ActiveProperties()->Items()->Count() - 1);
  SetEditValueUnlocked(ActiveProperties()->ValueOf(index));
}

void TcxCustomRadioGroup::Loaded() {
  const ScopedCount assigning(valueAssigning_);
  LockingChangeEvents(
      [&] {
        Inherited::Loaded();
        if (IsDying()) return;
        UpdateButtons();
        if (!IsDataBound()) SetItemIndex(loadedIndex_.value_or(-1));
      },
      false);
}

std::string TcxCustomRadioGroup::GetDisplayText() {
  return ActiveProperties()->GetDisplayText(GetEditValue(), false, false);
}

Variant TcxCustomRadioGroup::DisplayValueToEditValue(const Variant& displayValue, bool) {
  return ActiveProperties()->ValueOf(displayValue.IsNumeric() ? displayValue.ToInteger() : -1);
}

void TcxCustomRadioGroup::InternalSetEditValue(const Variant& value) {
  // In one update of the items their buttons come only at its end.
  if (ButtonCount() != ActiveProperties()->Items()->Count()) UpdateButtons();
  if (IsDying()) return;
  // What handlers set meanwhile is not the user's choice.
  const bool isChoice = std::exchange(choosing_, false);
  LockingChangeEvents([&] {
    const int before = isChoice ? -2 : CheckedButton();
    Inherited::InternalSetEditValue(value);
    if (IsDying()) return;
    // One of two items with the same value stays chosen.
    const int chosen = CheckedButton();
    const int index = chosen >= 0 && VarEqualsSameType(ActiveProperties()->ValueOf(chosen), value)
                          ? chosen
                          : ActiveProperties()->ItemIndexOf(GetEditValue());
    chosen_ = index < 0 ? nullptr : ActiveProperties()->Items()->Items(index);
    ShowItem(index);
    if (IsDying() || index == before) return;
    if (isChoice)
      ModifiedByUser();
    else
      Click();
    NotifyChange();
  });
  RefreshAtCursor();
}

void TcxCustomRadioGroup::ShowItem(int index) {
  ViewInfo()->ItemIndex = index;
  const bool isAnother = index != CheckedButton();
  for (int i = 0; i < ButtonCount(); ++i) Buttons(i)->ShowChecked(i == index);
  // Without a choice the keyboard still has to find a way in.
  if (TcxCustomRadioGroupButton* first = ButtonToFocus()) first->SetTabStop(true);
  // Who is just pressing another one keeps it.
  const int focused = FocusedButton();
  const bool isPressing = !isAnother || (focused >= 0 && Buttons(focused)->IsPressed());
  if (!isPressing && focused >= 0 && index >= 0 && index != focused && Buttons(index)->CanFocus())
    Buttons(index)->SetFocus();
}

void TcxCustomRadioGroup::ButtonChecked(TcxCustomRadioGroupButton* button) {
  if (IsIn(csLoading) || IsDestroying()) return;
  const int index = IndexOfButton(button);
  {
    const ScopedValue byUser(userInput_, Focused());
    const ScopedValue choosing(choosing_, true);
    SetEditValueUnlocked(ActiveProperties()->ValueOf(index));
  }
  if (IsDying()) return;
  // Refused: the buttons go back.
  if (ActiveProperties()->ItemIndexOf(GetEditValue()) != index &&
      !Variant::Same(GetEditValue(), ActiveProperties()->ValueOf(index)))
    return ShowItem(ActiveProperties()->ItemIndexOf(GetEditValue()));
  if (Focused()) PostChoice();
}

// --- Buttons ---

TWinControl* TcxCustomRadioGroup::CreateButton() {
  return New<TcxCustomRadioGroupButton>(this);
}

void TcxCustomRadioGroup::UpdateButtons() {
  if (IsIn(csLoading) || IsDestroying()) return;
  const bool hadFocus = Focused();
  // Who works in another window comes back to the group, though his button may have gone.
  TCustomForm* const form = GetParentForm(this);
  if (form && !hadFocus) form->ReplaceActiveControl(this, this);
  Inherited::UpdateButtons();
  if (IsDying()) return;
  const TcxRadioGroupItems* const items = ActiveProperties()->Items();
  for (int i = 0; i < ButtonCount(); ++i) {
    Buttons(i)->SetCaption(items->Items(i)->Caption());
    Buttons(i)->SetWordWrap(ActiveProperties()->WordWrap());
  }
  const int index = ChosenItem();
  if (index != ActiveProperties()->ItemIndexOf(GetEditValue())) {
    editValue_ = ActiveProperties()->ValueOf(index);
    if (!ModifiedAfterEnter()) KeepForEsc();
  }
  ShowItem(index);
  // The button with the keyboard may have gone.
  if (!IsDying() && hadFocus && FocusedButton() < 0 && CanFocus()) SetFocus();
}

// --- Focus and keys ---

TcxCustomRadioGroupButton* TcxCustomRadioGroup::ButtonToFocus() const {
  const int checked = CheckedButton();
  if (checked >= 0 && Buttons(checked)->Enabled()) return Buttons(checked);
  for (int i = 0; i < ButtonCount(); ++i)
    if (Buttons(i)->Enabled()) return Buttons(i);
  return nullptr;
}

void TcxCustomRadioGroup::SetFocus() {
  TcxCustomRadioGroupButton* const button = ButtonToFocus();
  if (button && button->CanFocus())
    button->SetFocus();
  else
    Inherited::SetFocus();
}

// Its window only lends the keyboard to a button.
void TcxCustomRadioGroup::Dispatch(TMessage& message) {
  Inherited::Dispatch(message);
  if (message.Msg != WM_SETFOCUS || IsDying() || ControlState().Has(csFocusing)) return;
  if (TWinControl::Focused()) SetFocus();
}

// In a cell it is Space that chooses.
void TcxCustomRadioGroup::GoToButton(int index) {
  if (IsInplace())
    Buttons(index)->SetFocus();
  else
    Buttons(index)->Choose();
}

// The group is one stop.
void TcxCustomRadioGroup::GetTabOrderList(std::vector<TWinControl*>& list) {
  TcxCustomRadioGroupButton* const button = ButtonToFocus();
  if (!button || (!TabStop() && !Focused())) return;
  std::erase(list, this);
  const int focused = FocusedButton();
  list.push_back(focused >= 0 ? Buttons(focused) : button);
}

void TcxCustomRadioGroup::Activate(TcxCustomEditData*& editData) {
  const Alive alive(this);
  Inherited::Activate(editData);
  if (alive) SetFocus();
}

// --- One button ---

void TcxCustomRadioGroupButton::Create(TComponent* owner) {
  group_ = As<TcxCustomRadioGroup>(owner);
  Inherited::Create(owner);
  LookAndFeel()->SetMasterLookAndFeel(group_->Style()->LookAndFeel());
  SetParentShowHint(false);
  SetParentFont(true);
}

void TcxCustomRadioGroupButton::ShowChecked(bool value) {
  const ScopedValue showing(showing_, true);
  const ScopedCount quiet(clicksDisabled_);
  SetChecked(value);
}

void TcxCustomRadioGroupButton::SetChecked(bool value) {
  if (Checked() == value) return;
  const Alive alive(this);
  {
    const ScopedCount quiet(clicksDisabled_);
    Inherited::SetChecked(value);
  }
  if (!alive || !value || showing_) return;
  called_ = false;
  group_->ButtonChecked(this);
}

bool TcxCustomRadioGroupButton::CanFocus() {
  return Enabled() && group_->CanFocus();
}

bool TcxCustomRadioGroupButton::IsPressed() const {
  return called_ || GetKeyState(VK_LBUTTON) < 0;
}

bool TcxCustomRadioGroupButton::IsInplace() const {
  return group_->IsInplace();
}

bool TcxCustomRadioGroupButton::UsesThemedParentBackground() const {
  return group_->UsesParentBackground();
}

bool TcxCustomRadioGroupButton::ShowsParentImage() const {
  return (group_->Transparent() || group_->PanelStyle()->Active() ||
          group_->IsPaintedByProgram()) &&
         !IsInplace();
}

TFont* TcxCustomRadioGroupButton::GetCaptionFont() const {
  return group_->GetPaintFont();
}

void TcxCustomRadioGroupButton::KeyDown(std::uint16_t& key, TShiftState shift) {
  group_->KeyDown(key, shift);
  if (!IsDying() && key) Inherited::KeyDown(key, shift);
}

void TcxCustomRadioGroupButton::KeyPress(char& key) {
  group_->KeyPress(key);
  if (!IsDying() && key) Inherited::KeyPress(key);
}

void TcxCustomRadioGroupButton::KeyUp(std::uint16_t& key, TShiftState shift) {
  group_->KeyUp(key, shift);
  if (!IsDying() && key) Inherited::KeyUp(key, shift);
}

void TcxCustomRadioGroupButton::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseDown(button, shift, x, y);
  if (!IsDying()) group_->InnerMouseDown(button, shift, x + Left(), y + Top());
}

void TcxCustomRadioGroupButton::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  if (!IsDying()) group_->MouseMove(shift, x + Left(), y + Top());
}

void TcxCustomRadioGroupButton::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseUp(button, shift, x, y);
  if (!IsDying()) group_->MouseUp(button, shift, x + Left(), y + Top());
}

void TcxCustomRadioGroupButton::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CN_COMMAND:
      // A click chooses only where the value may change.
      if (!Checked() && !group_->CanChoose()) return;
      Inherited::Dispatch(message);
      return;
    case CM_DIALOGCHAR: {
      const ScopedValue called(called_, true);
      return Inherited::Dispatch(message);
    }
    case WM_GETDLGCODE:
      Inherited::Dispatch(message);
      message.Result |= DLGC_WANTARROWS;
      if (group_->WantsTab() && GetKeyState(VK_CONTROL) >= 0) message.Result |= DLGC_WANTTAB;
      return;
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK: {
      const LeftPress press;
      Inherited::Dispatch(message);
      const bool isDragged = !IsDying() && group_->DragMode() == dmAutomatic;
      if (isDragged && !group_->IsDesigning() && !press.IsOver()) group_->BeginDrag(false);
      return;
    }
    case WM_SETFOCUS:
    case WM_KILLFOCUS:
      Inherited::Dispatch(message);
      if (!IsDying()) group_->InnerFocusMessage(message);
      return;
    default:
      break;
  }
  Inherited::Dispatch(message);
}
