#include "TcxRadioGroup.h"

#include <algorithm>

#include "Input.h"
#include "InputRoutines.h"
#include "MessageLoop.h"
#include "Published.h"
#include "TCustomForm.h"
#include "TScreen.h"
#include "cxGeometry.h"

std::span<const Published> TcxRadioGroup::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Align).Default(alNone),
      PROPERTY(Alignment).Default(alTopLeft),
      PROPERTY(Anchors).Default(TAnchors{akLeft, akTop}),
      PROPERTY(BiDiMode).Stored<&ThisClass::IsBiDiModeStored>(),
      PROPERTY(Caption),
      MEMBER(Constraints),
      PROPERTY(Ctl3D).Default(true),
      PROPERTY(DragCursor).Names(kCursorNames).Default(crDrag),
      PROPERTY(DragKind).Default(dkDrag),
      PROPERTY(DragMode).Default(dmManual),
      PROPERTY(Enabled).Default(true),
      PROPERTY(ItemIndex).Default(-1),
      PROPERTY(ParentBackground).Default(true),
      PROPERTY(ParentBiDiMode).Default(true),
      PROPERTY(ParentColor).Default(true),
      PROPERTY(ParentCtl3D).Default(true),
      PROPERTY(ParentFont).Default(true),
      PROPERTY(ParentShowHint).Default(true),
      PROPERTY(PopupMenu),
      PROPERTY(Properties),
      PROPERTY(ShowHint).Stored<&ThisClass::IsShowHintStored>(),
      PROPERTY(Style),
      PROPERTY(StyleDisabled),
      PROPERTY(StyleFocused),
      PROPERTY(StyleHot),
      PROPERTY(TabOrder),
      PROPERTY(TabStop).Default(true),
      PROPERTY(Transparent).Default(false),
      PROPERTY(Visible).Default(true),
      MEMBER(OnClick),
      MEMBER(OnContextPopup),
      MEMBER(OnDragDrop),
      MEMBER(OnDragOver),
      MEMBER(OnEditing),
      MEMBER(OnEndDock),
      MEMBER(OnEndDrag),
      MEMBER(OnEnter),
      MEMBER(OnExit),
      MEMBER(OnStartDock),
      MEMBER(OnStartDrag),
  };
  return items;
}

void TcxCustomRadioGroup::Initialize() {
  Inherited::Initialize();
  SetControlStyle(ControlStyle() - TControlStyle{csAcceptsControls});
  SetTabStop(true);
}

void TcxCustomRadioGroup::Destroy() {
  buttons_.clear();  // they go with the group
  Inherited::Destroy();
}

// --- Value ---

int TcxCustomRadioGroup::CheckedButton() const {
  const auto found = std::ranges::find_if(buttons_, [](auto* button) { return button->Checked(); });
  return found == buttons_.end() ? -1 : static_cast<int>(found - buttons_.begin());
}

int TcxCustomRadioGroup::ItemIndex() {
  return IsIn(csLoading) ? loadedIndex_.value_or(-1) : CheckedButton();
}

void TcxCustomRadioGroup::SetItemIndex(int value) {
  if (IsIn(csLoading)) {
    loadedIndex_ = value;
    return;
  }
  const int index = std::clamp(value, -1, ButtonCount() - 1);
  SetEditValueUnlocked(ActiveProperties()->ValueOf(index));
}

void TcxCustomRadioGroup::Loaded() {
  const Alive alive(this);
  const ScopedCount assigning(valueAssigning_);
  LockingChangeEvents(
      [&] {
        Inherited::Loaded();
        if (!alive) return;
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

void TcxCustomRadioGroup::InternalSetEditValue(const Variant& value, bool validateEditValue) {
  const Alive alive(this);
  LockingChangeEvents([&] {
    const int before = choosing_ ? -2 : CheckedButton();
    Inherited::InternalSetEditValue(value, validateEditValue);
    if (!alive) return;
    // One of two items with the same value stays chosen.
    const int chosen = CheckedButton();
    const int index = chosen >= 0 && VarEqualsSameType(ActiveProperties()->ValueOf(chosen), value)
                          ? chosen
                          : ActiveProperties()->ItemIndexOf(GetEditValue());
    ShowItem(index);
    if (!alive || index == before) return;
    if (choosing_)
      ModifiedByUser();
    else
      Click();
    if (alive) NotifyChange();
  });
  if (alive) RefreshAtCursor();
}

void TcxCustomRadioGroup::ShowItem(int index) {
  const Alive alive(this);
  ViewInfo()->ItemIndex = index;
  for (int i = 0; i < ButtonCount(); ++i) Buttons(i)->ShowChecked(i == index);
  // Without a choice the keyboard still has to find a way in.
  if (TcxCustomRadioGroupButton* first = ButtonToFocus()) first->SetTabStop(true);
  if (FocusedButton() >= 0 && index >= 0 && index != FocusedButton() && Buttons(index)->CanFocus())
    Buttons(index)->SetFocus();
}

void TcxCustomRadioGroup::ButtonChecked(TcxCustomRadioGroupButton* button) {
  if (IsIn(csLoading) || IsDestroying()) return;
  const int index = static_cast<int>(std::ranges::find(buttons_, button) - buttons_.begin());
  const Alive alive(this);
  {
    const ScopedValue byUser(userInput_, Focused());
    const ScopedValue choosing(choosing_, true);
    SetEditValueUnlocked(ActiveProperties()->ValueOf(index));
  }
  if (!alive) return;
  // Refused: the buttons go back.
  if (ActiveProperties()->ItemIndexOf(GetEditValue()) != index &&
      !Variant::Same(GetEditValue(), ActiveProperties()->ValueOf(index)))
    return ShowItem(ActiveProperties()->ItemIndexOf(GetEditValue()));
  if (!Focused() || !ActiveProperties()->ImmediatePost || !CanPostEditValue()) return;
  if (ValidateEdit(true) && alive) PostEditValue(false);
}

// --- Buttons ---

void TcxCustomRadioGroup::UpdateButtons() {
  if (IsIn(csLoading) || IsDestroying()) return;
  const Alive alive(this);
  TcxRadioGroupItems* const items = ActiveProperties()->Items();
  while (alive && ButtonCount() > items->Count()) {
    TcxCustomRadioGroupButton* last = buttons_.back();
    buttons_.pop_back();
    Free(last);
  }
  while (alive && ButtonCount() < items->Count()) {
    auto* button = New<TcxCustomRadioGroupButton>(this);
    buttons_.push_back(button);
    button->SetParent(this);
  }
  if (!alive) return;
  for (int i = 0; i < ButtonCount(); ++i) {
    TcxCustomRadioGroupButton* button = Buttons(i);
    button->SetCaption(items->Items(i)->Caption());
    button->SetWordWrap(ActiveProperties()->WordWrap());
    button->SetEnabled(Enabled() && items->Items(i)->Enabled());
    button->Invalidate();
  }
  ShowItem(ActiveProperties()->ItemIndexOf(GetEditValue()));
}

void TcxCustomRadioGroup::PlaceButtons() {
  const auto& places = ViewInfo()->ButtonsInfo;
  for (std::size_t i = 0; i < std::min(places.size(), buttons_.size()); ++i) {
    buttons_[i]->SetBoundsRect(places[i].Bounds);
    buttons_[i]->SetColor(ViewInfo()->BackgroundColor);
  }
}

void TcxCustomRadioGroup::PlaceInnerControl() {
  const Alive alive(this);
  Inherited::PlaceInnerControl();
  if (alive) PlaceButtons();
}

void TcxCustomRadioGroup::ActivePropertiesChanged(TObject* sender) {
  const Alive alive(this);
  UpdateButtons();
  if (alive) Inherited::ActivePropertiesChanged(sender);
}

void TcxCustomRadioGroup::ContainerStyleChanged(TObject* sender) {
  const Alive alive(this);
  Inherited::ContainerStyleChanged(sender);
  if (alive) UpdateButtons();
}

void TcxCustomRadioGroup::EnabledChanged() {
  const Alive alive(this);
  Inherited::EnabledChanged();
  if (alive) UpdateButtons();
}

bool TcxCustomRadioGroup::IsInternalControl(TControl* control) const {
  return Is<TcxCustomRadioGroupButton>(control) || Inherited::IsInternalControl(control);
}

// --- Focus and keys ---

int TcxCustomRadioGroup::FocusedButton() const {
  const auto found = std::ranges::find_if(buttons_, [](auto* button) { return button->Focused(); });
  return found == buttons_.end() ? -1 : static_cast<int>(found - buttons_.begin());
}

bool TcxCustomRadioGroup::Focused() {
  return Inherited::Focused() || FocusedButton() >= 0;
}

TcxCustomRadioGroupButton* TcxCustomRadioGroup::ButtonToFocus() const {
  if (const int checked = CheckedButton(); checked >= 0) return Buttons(checked);
  const auto found = std::ranges::find_if(buttons_, [](auto* button) { return button->Enabled(); });
  return found == buttons_.end() ? nullptr : *found;
}

void TcxCustomRadioGroup::SetFocus() {
  TcxCustomRadioGroupButton* const button = ButtonToFocus();
  if (button && button->CanFocus())
    button->SetFocus();
  else
    Inherited::SetFocus();
}

// The group is one stop.
void TcxCustomRadioGroup::GetTabOrderList(std::vector<TWinControl*>& list) {
  TcxCustomRadioGroupButton* const button = ButtonToFocus();
  if (!button || (!TabStop() && !Focused())) return;
  std::erase(list, this);
  const int focused = FocusedButton();
  list.push_back(focused >= 0 ? Buttons(focused) : button);
}

void TcxCustomRadioGroup::HandleEditKeyDown(std::uint16_t& key, TShiftState shift) {
  const int focused = FocusedButton();
  if (focused < 0) return;
  const Alive alive(this);
  const int rows = std::max(ActiveProperties()->GetRowCount(), 1);
  const int row = focused % rows;
  int target = -1;
  if (key == VK_LEFT) target = focused - rows;
  if (key == VK_RIGHT) target = focused + rows;
  if (key == VK_UP && row > 0) target = focused - 1;
  if (key == VK_DOWN && row < rows - 1) target = focused + 1;
  if (target >= 0 && target < ButtonCount() && Buttons(target)->Enabled()) {
    key = 0;
    Buttons(target)->SetFocus();
  }
  if (alive) Inherited::HandleEditKeyDown(key, shift);
}

void TcxCustomRadioGroup::Activate(TcxCustomEditData*& editData) {
  const Alive alive(this);
  Inherited::Activate(editData);
  if (alive) SetFocus();
}

void TcxCustomRadioGroup::ActivateByMouse(TShiftState shift, int x, int y,
                                          TcxCustomEditData*& editData) {
  const Alive alive(this);
  Activate(editData);
  if (!alive || !Parent()) return;
  const TPoint point = ScreenToClient(Parent()->ClientToScreen({x, y}));
  const auto hit = std::ranges::find_if(
      buttons_, [&](auto* button) { return PtInRect(button->BoundsRect(), point); });
  if (hit == buttons_.end()) return;
  const ObjectLink button(*hit);
  const LPARAM place = PointToParam(RectCenterPoint((*hit)->ClientRect()));
  const int keys = ShiftStateToKeyFlags(shift);
  SendMessage((*hit)->Handle(), WM_MOUSEMOVE, 0, place);
  if (button)
    SendMessage(button->Handle(), shift.Has(ssLeft) ? WM_LBUTTONDOWN : WM_LBUTTONUP, keys, place);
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
  if (alive && value && !showing_) group_->ButtonChecked(this);
}

bool TcxCustomRadioGroupButton::CanFocus() {
  return Enabled() && group_->CanFocus();
}

bool TcxCustomRadioGroupButton::ChecksOnEnter() {
  return !IsInplace() && group_->CanChoose();
}

bool TcxCustomRadioGroupButton::IsInplace() const {
  return group_->IsInplace();
}

bool TcxCustomRadioGroupButton::UsesThemedParentBackground() const {
  return group_->UsesParentBackground();
}

bool TcxCustomRadioGroupButton::ShowsParentImage() const {
  return (group_->Transparent() || group_->PanelStyle()->Active()) && !IsInplace();
}

TFont* TcxCustomRadioGroupButton::GetCaptionFont() const {
  return group_->GetPaintFont();
}

void TcxCustomRadioGroupButton::KeyDown(std::uint16_t& key, TShiftState shift) {
  const Alive alive(this);
  group_->KeyDown(key, shift);
  if (alive && key) Inherited::KeyDown(key, shift);
}

void TcxCustomRadioGroupButton::KeyPress(char& key) {
  const Alive alive(this);
  group_->KeyPress(key);
  if (alive && key) Inherited::KeyPress(key);
}

void TcxCustomRadioGroupButton::KeyUp(std::uint16_t& key, TShiftState shift) {
  const Alive alive(this);
  group_->KeyUp(key, shift);
  if (alive && key) Inherited::KeyUp(key, shift);
}

void TcxCustomRadioGroupButton::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  const Alive alive(this);
  Inherited::MouseDown(button, shift, x, y);
  if (alive) group_->InnerMouseDown(button, shift, x + Left(), y + Top());
}

void TcxCustomRadioGroupButton::MouseMove(TShiftState shift, int x, int y) {
  const Alive alive(this);
  Inherited::MouseMove(shift, x, y);
  if (alive) group_->MouseMove(shift, x + Left(), y + Top());
}

void TcxCustomRadioGroupButton::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  const Alive alive(this);
  Inherited::MouseUp(button, shift, x, y);
  if (alive) group_->MouseUp(button, shift, x + Left(), y + Top());
}

void TcxCustomRadioGroupButton::Dispatch(TMessage& message) {
  const Alive alive(this);
  switch (message.Msg) {
    case CN_COMMAND:
      // A click chooses only where the value may change.
      if (!Checked() && !group_->CanChoose()) return;
      if (alive) Inherited::Dispatch(message);
      return;
    case WM_GETDLGCODE:
      Inherited::Dispatch(message);
      message.Result |= DLGC_WANTARROWS;
      if (group_->WantsTab() && GetKeyState(VK_CONTROL) >= 0) message.Result |= DLGC_WANTTAB;
      return;
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
      if (group_->DragMode() == dmAutomatic && !group_->IsDesigning()) {
        group_->BeginDrag(false);
        return;
      }
      break;
    case WM_SETFOCUS:
    case WM_KILLFOCUS:
      Inherited::Dispatch(message);
      if (alive) group_->InnerFocusMessage(message);
      return;
    default:
      break;
  }
  Inherited::Dispatch(message);
}
