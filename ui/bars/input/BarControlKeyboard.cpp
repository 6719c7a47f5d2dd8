#include <algorithm>

#include "BarControlAccessibility.h"
#include "BarLookups.h"
#include "Input.h"
#include "TCustomForm.h"
#include "TdxBarControl.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarNavigationController.h"
#include "WindowRoutines.h"

// Keys that the hooks send to the active bar window.

void TCustomdxBarControl::HandleKeyPress(char& key) {
  TdxBarItemControl* selected = GetSelectedControl();
  if (key == VK_RETURN && selected) selected->Click(false);
}

TdxBarItemLink* TCustomdxBarControl::FindLinkByShortCut(int key, TShiftState shift,
                                                        TdxBarItemLink* start) {
  return itemLinks_->FindLinkForKey(key, shift, start);
}

TdxBarItemLink* TCustomdxBarControl::FindLinkByAccel(int key, TShiftState shift,
                                                     TdxBarItemLink* start, bool& isAmbiguous) {
  TdxBarItemLink* link = FindLinkByShortCut(key, shift, start);
  isAmbiguous = false;
  if (!link || !link->Item()->Enabled()) return nullptr;
  isAmbiguous = FindLinkByShortCut(key, shift, link) != link;
  return link;
}

bool TCustomdxBarControl::PassKeyToSelectedControl(int key) {
  TdxBarItemControl* selected = GetSelectedControl();
  if (!selected || !selected->IsEnabled() || !selected->IsOpenKey(key)) return false;
  auto code = static_cast<std::uint16_t>(key);
  selected->KeyDown(code, {});
  return true;
}

// Arrows and Tab are the navigation's. Answers whether the key was one that selects.
bool TCustomdxBarControl::HandleSelectingKey(int key, TShiftState shift) {
  if (key == VK_TAB) {
    auto* root = Cast<TdxBarControl>(FindRootToolbar(this));
    TdxBarControl* next = root ? FindNextToolbar(root, !shift.Has(ssShift)) : nullptr;
    if (!next) return true;
    const ObjectLink target(next);
    root->DeselectAll();
    if (target) target->SelectItemControl(nullptr);
    return true;
  }
  if (key == VK_HOME || key == VK_END) {
    const TdxBarItemLink* link =
        key == VK_HOME ? itemLinks_->FirstSelectableLink() : itemLinks_->LastSelectableLink();
    if (link && link->Control()) SetSelectedControl(link->Control());
    return true;
  }
  if (!IsCharacterKey(key)) return false;
  bool isAmbiguous = false;
  const TdxBarItemLink* link =
      FindLinkByAccel(key, shift - TShiftState{ssAlt}, SelectedLink(), isAmbiguous);
  if (link && link->Control()) SelectAndExecute(link->Control(), isAmbiguous);
  return true;
}

// A refused text stays.
bool TCustomdxBarControl::LeaveField() {
  const Alive alive(this);
  ReturnFocus(WindowHandle());
  return alive && !IsChild(WindowHandle(), GetFocus());
}

namespace {

// As on the form: of its own controls that stand here the first one, or that behind `from`, unless
// it comes round.
TWinControl* NextInside(TdxBarItemControl* control, HWND from, bool forward) {
  auto* const hosted = Cast<TWinControl>(control ? control->GetHostedControl() : nullptr);
  if (!hosted || !hosted->Parent()) return nullptr;
  const auto next = [&](TWinControl* field) {
    return hosted->Parent()->FindNextControl(field, forward, true, false);
  };
  TWinControl* const first = next(nullptr);
  if (!from) return first;
  TWinControl* const inner = next(FindControl(from));
  return inner == first ? nullptr : inner;
}

bool Enter(TWinControl* field) {
  if (field) ::SetFocus(field->Handle());
  return field;
}

}  // namespace

bool TCustomdxBarControl::StepByTab(TdxBarItemLink* from, TShiftState shift) {
  const bool forward = !shift.Has(ssShift);
  const HWND focus = GetFocus();
  if (Enter(NextInside(from->Control(), focus, forward))) return true;
  std::vector<TdxBarItemControl*> next = viewInfo_->ItemControls();
  if (!forward) std::ranges::reverse(next);
  const auto isReached = [&](const TdxBarItemControl* control) {
    const TdxBarItemLink* const link = control->ItemLink();
    return link->Owner() == from->Owner() &&
           (forward ? link->Index() >= from->Index() : link->Index() <= from->Index());
  };
  const auto passed = std::ranges::rotate(next, std::ranges::find_if(next, isReached)).begin();
  // Behind a toolbar's mark, and in a collapsed group, is a toolbar, too.
  const bool isMenu = !Is<TdxBarControl>(this);
  // A menu is gone round, unless a mark at its end shows the rest.
  const bool goesRound = isMenu && !(forward && HasMark());
  if (!goesRound) next.erase(passed, next.end());
  for (TdxBarItemControl* const control : next) {
    if (control == from->Control()) continue;
    if (Enter(NextInside(control, {}, forward))) return true;
    if (!control->CanSelect()) continue;
    if (!isMenu && (!control->IsWindowControl() || !control->IsEnabled())) continue;
    if (IsPopupControl()) {
      const ObjectLink entry(control);
      if (LeaveField() && entry)
        GetBarNavigationController()->ChangeSelectedObject(true, entry->AccessibilityHelper());
      return true;
    }
    control->Click(false);
    return true;
  }
  if (isMenu ? !goesRound : !IsPopupControl()) return false;
  // It is the only entry, or the last field of a toolbar that closes.
  TWinControl* const first = goesRound ? NextInside(from->Control(), {}, forward) : nullptr;
  if (first && !IsSameOrChildWindow(first->Handle(), focus)) return Enter(first);
  if (LeaveField()) CloseAll();
  return true;
}

// A floating bar or a menu, in whose field somebody types, lies in no form.
bool TCustomdxBarControl::IsMenuKey(TMessage& message) {
  if (Inherited::IsMenuKey(message) || IsDying()) return true;
  TCustomForm* form = BarManager()->GetMainForm();
  return form && form != GetParentForm(this) &&
         !IsTextKey(static_cast<int>(message.WParam), KeyboardShiftState()) &&
         form->IsShortCut(message);
}

void TCustomdxBarControl::KeyDown(std::uint16_t& key, TShiftState shift) {
  Inherited::KeyDown(key, shift);
  if (IsDying() || PassKeyToSelectedControl(key) || HandleSelectingKey(key, shift)) return;
  if (key == VK_MENU || (key == VK_F10 && BarManager()->UseF10ForMenu)) return CloseAll();
  char character = static_cast<char>(key);
  HandleKeyPress(character);
}
