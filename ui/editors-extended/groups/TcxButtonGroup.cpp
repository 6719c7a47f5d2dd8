#include "TcxButtonGroup.h"

#include <algorithm>

#include "Input.h"
#include "InputRoutines.h"
#include "MessageLoop.h"
#include "cxGeometry.h"

void TcxCustomButtonGroup::Initialize() {
  Inherited::Initialize();
  SetControlStyle(ControlStyle() - TControlStyle{csAcceptsControls});
  SetTabStop(true);
}

void TcxCustomButtonGroup::Destroy() {
  buttons_.clear();  // they go with the group
  shownItems_.clear();
}

// --- Buttons ---

int TcxCustomButtonGroup::IndexOfButton(const TControl* button) const {
  const auto found = std::ranges::find(buttons_, button);
  return found == buttons_.end() ? -1 : static_cast<int>(found - buttons_.begin());
}

bool TcxCustomButtonGroup::IsInternalControl(TControl* control) const {
  return IndexOfButton(control) >= 0 || Inherited::IsInternalControl(control);
}

// That of an item that was taken out from between the others; else the last one.
std::size_t TcxCustomButtonGroup::SpareButton() const {
  const TcxButtonGroupItems* const items = ActiveProperties()->Items();
  for (int i = 0; i < items->Count(); ++i) {
    const auto shown = shownItems_.begin() + i;
    if (*shown == items->Items(i)) continue;
    if (std::find(shown, shownItems_.end(), items->Items(i)) == shownItems_.end()) break;
    return static_cast<std::size_t>(i);
  }
  return buttons_.size() - 1;
}

void TcxCustomButtonGroup::UpdateButtons() {
  TcxButtonGroupItems* const items = ActiveProperties()->Items();
  while (!IsDying() && ButtonCount() > items->Count()) {
    const auto spare = static_cast<std::ptrdiff_t>(SpareButton());
    TWinControl* button = buttons_[spare];
    buttons_.erase(buttons_.begin() + spare);
    shownItems_.erase(shownItems_.begin() + spare);
    Free(button);
  }
  while (!IsDying() && ButtonCount() < items->Count()) {
    TWinControl* button = CreateButton();
    buttons_.push_back(button);
    shownItems_.push_back(nullptr);
    button->SetParent(this);
  }
  for (int i = 0; !IsDying() && i < std::min(ButtonCount(), items->Count()); ++i) {
    shownItems_[static_cast<std::size_t>(i)] = items->Items(i);
    Buttons(i)->Invalidate();
    Buttons(i)->SetEnabled(Enabled() && items->Items(i)->Enabled());
  }
}

void TcxCustomButtonGroup::PlaceButtons() {
  const auto& places = ViewInfo()->ButtonsInfo;
  for (std::size_t i = 0; i < std::min(places.size(), buttons_.size()); ++i) {
    buttons_[i]->SetBoundsRect(places[i].Bounds);
    buttons_[i]->SetColor(ViewInfo()->BackgroundColor);
  }
}

void TcxCustomButtonGroup::PlaceInnerControl() {
  const Alive alive(this);
  Inherited::PlaceInnerControl();
  if (alive) PlaceButtons();
}

void TcxCustomButtonGroup::ActivePropertiesChanged(TObject* sender) {
  UpdateButtons();
  if (!IsDying()) Inherited::ActivePropertiesChanged(sender);
}

void TcxCustomButtonGroup::ContainerStyleChanged(TObject* sender) {
  const Alive alive(this);
  Inherited::ContainerStyleChanged(sender);
  if (alive) UpdateButtons();
}

void TcxCustomButtonGroup::EnabledChanged() {
  Inherited::EnabledChanged();
  if (!IsDying()) UpdateButtons();
}

// --- Focus and keys ---

int TcxCustomButtonGroup::FocusedButton() const {
  const auto found = std::ranges::find_if(buttons_, [](auto* button) { return button->Focused(); });
  return found == buttons_.end() ? -1 : static_cast<int>(found - buttons_.begin());
}

bool TcxCustomButtonGroup::Focused() {
  return Inherited::Focused() || FocusedButton() >= 0;
}

// Past disabled ones, in the same row or column; -1: none.
int TcxCustomButtonGroup::NextButton(int index, int key) const {
  const int rows = std::max(ActiveProperties()->GetRowCount(), 1);
  const int row = index % rows;
  int next = -1;
  if (key == VK_LEFT) next = index - rows;
  if (key == VK_RIGHT) next = index + rows;
  if (key == VK_UP && row > 0) next = index - 1;
  if (key == VK_DOWN && row < rows - 1) next = index + 1;
  if (next < 0 || next >= ButtonCount()) return -1;
  return Buttons(next)->Enabled() ? next : NextButton(next, key);
}

void TcxCustomButtonGroup::HandleEditKeyDown(std::uint16_t& key, TShiftState shift) {
  const int focused = FocusedButton();
  if (focused < 0) return;
  const int next = NextButton(focused, key);
  if (next >= 0) {
    key = 0;
    GoToButton(next);
  }
  if (!IsDying()) Inherited::HandleEditKeyDown(key, shift);
}

void TcxCustomButtonGroup::ActivateByMouse(TShiftState shift, int x, int y,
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
