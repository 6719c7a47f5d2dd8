#include <string_view>

#include "BarHooks.h"
#include "BarKeys.h"
#include "BarLookups.h"
#include "BarRoots.h"
#include "Input.h"
#include "MessageLoop.h"
#include "TdxBarAccessibilityHelper.h"
#include "TdxBarControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarNavigationController.h"
#include "TdxBarWinControl.h"
#include "TdxBarWindowItem.h"
#include "WindowRoutines.h"

// Which keys are the bars'.

namespace {

struct Key {
  explicit Key(const HookCall& call)
      : code(static_cast<int>(call.WParam)),
        isUp(call.LParam >> 31 & 1),
        isRepeated(!isUp && (call.LParam >> 30 & 1)),
        call(call) {}
  int code;
  bool isUp;
  bool isRepeated;
  TShiftState shift = KeyboardShiftState();
  const HookCall& call;
};

// Its release goes where its press went.
int takenKey = 0;

bool Take(const Key& key) {
  if (!key.isUp) takenKey = key.code;
  return true;
}

// --- While a bar is active ---

// What edits a text or moves in it is the field's.
bool IsFieldKey(const Key& key) {
  if (key.shift.Has(ssAlt)) return true;
  if (key.code >= VK_F1 && key.code <= VK_F12) return key.code == VK_F4 || key.code == VK_F10;
  return !key.shift.Has(ssCtrl) || !IsCharacterKey(key.code) ||
         std::string_view("ACVXYZ").find(static_cast<char>(key.code)) != std::string_view::npos;
}

// A command finds in the item what was typed into its field, which keeps the keyboard.
bool TakeShortCutInField(TCustomdxBarControl* bar, const Key& key) {
  const TShortCut shortCut = MakeShortCutFromKey(key.code, key.call.LParam);
  if (key.isUp || IsFieldKey(key) || !TdxBarItem::IsShortCutOfSome(shortCut)) return false;
  const ObjectLink manager(bar->BarManager());
  Take(key);
  auto* field = Cast<TdxBarWinControl>(bar->GetSelectedControl());
  field && field->Focused() && !field->IsDroppedDown() ? field->StoreWindowText()
                                                       : CloseActiveBarControl();
  if (manager) manager->HandleShortCut(shortCut);
  return true;
}

bool TakeByActiveBar(TCustomdxBarControl* bar, const Key& key) {
  // Fields know what Esc means; other controls that stand on the bar do not.
  auto* field = Supports<IdxBarFieldControl>(bar->GetSelectedControl());
  const bool hasField = field && field->HasFieldFocus();
  if (IsBarFieldFocused(bar) && (hasField || key.code != VK_ESCAPE))
    return TakeShortCutInField(bar, key);
  Take(key);
  SendMessage(bar->WindowHandle(), key.isUp ? WM_KEYUP : WM_KEYDOWN, key.call.WParam,
              key.call.LParam);
  return true;
}

bool TakeByDesigner(const Key& key) {
  TdxBarDesignController* designer = GetBarDesignController();
  if (key.code == VK_ESCAPE && GetActiveBarControl() &&
      GetCapture() == GetActiveBarControl()->WindowHandle()) {
    ReleaseCapture();
    return Take(key);
  }
  if (key.isUp) return false;
  if (key.code == VK_ESCAPE) return designer->SelectParentOnEscape() && Take(key);
  return key.code == VK_DELETE && designer->DeleteSelectedObjects(key.shift.Has(ssCtrl), true) &&
         Take(key);
}

// That a handler has opened meanwhile. A menu that came later works.
bool IsBehindDialog(const TCustomdxBarControl* bar) {
  return bar && bar->HandleAllocated() && !IsWindowEnabled(GetTopLevelWindow(bar->WindowHandle()));
}

bool TakeByBars(const Key& key) {
  if (IsBehindDialog(GetActiveBarControl())) return false;
  TdxBarDesignController* designer = GetBarDesignController();
  if (designer->IsDragging()) return false;
  TdxBarNavigationController* navigation = GetBarNavigationController();
  if (navigation->WantsKey(key.code, key.shift)) {
    Take(key);
    if (!key.isUp) navigation->HandleKey(key.code, key.shift);
    return true;
  }
  const bool hasKeyTips = navigation->IsWaitingForKeyTips() || navigation->AreKeyTipsShown();
  if (hasKeyTips && !key.isUp && IsCharacterKey(key.code)) navigation->StopNavigation();
  TCustomdxBarControl* bar = GetActiveBarControl();
  if (IsActiveBarControlUsable() && !bar->IsCustomizing()) return TakeByActiveBar(bar, key);
  if (navigation->SelectedObject()) return Take(key);
  if (TCustomdxBarControl* quick = designer->QuickControl(); !bar && quick && key.code == VK_MENU) {
    Take(key);
    quick->CloseAll();
    return true;
  }
  return TakeByDesigner(key);
}

// --- While the keyboard is the form's ---

bool ClickByAccelerator(TdxBarManager* manager, const Key& key) {
  const TShiftState shift = key.shift - TShiftState{ssAlt};
  TdxBarItemLink* link = manager->FindLinkByAccelerator(key.code, shift);
  if (!link || !link->Item()->Enabled()) return false;
  const ObjectLink control(link->Control());
  const ObjectLink bar(control->Parent());
  const bool isUnique = link->Owner()->FindLinkForKey(key.code, shift, link) == link;
  // Before the click: it may run for long.
  Take(key);
  if (!isUnique || !control->ClosesMenusOnClick()) bar->SelectItemControl(control.Get());
  if (!isUnique || !control) return true;
  if (control->HasSubMenu() && bar) bar->SetDowned(true);
  control->Click(false);
  return true;
}

bool TakeShortCut(TdxBarManager* manager, const Key& key) {
  const int former = std::exchange(takenKey, key.code);
  if (manager->HandleShortCut(MakeShortCutFromKey(key.code, key.call.LParam))) return true;
  takenKey = former;
  const bool isMenuLetter = key.shift.Has(ssAlt) && !key.shift.Has(ssCtrl);
  return isMenuLetter && IsCharacterKey(key.code) && ClickByAccelerator(manager, key);
}

bool TakeMenuKey(TdxBarManager* manager, TdxBarAccessibilityHelper* root, const Key& key) {
  TdxBarNavigationController* navigation = GetBarNavigationController();
  const bool hasKeyTips = root->QueryKeyTipWindowsManager();
  if (!key.isUp) {
    if (key.isRepeated) return false;
    manager->HideHint();
    navigation->SetMenuKeyPending(true);
    if (hasKeyTips) navigation->BeginKeyTipsWaiting(root);
    return false;
  }
  if (!navigation->IsMenuKeyPending()) return false;
  const ObjectLink start(root);
  navigation->SetMenuKeyPending(false);
  navigation->StartNavigationAt(root);
  navigation->EndKeyTipsWaiting(start && hasKeyTips);
  return true;
}

bool TakeByForm(const Key& key) {
  if ((key.code == VK_MENU || key.code == VK_F10) && IsPressedAlone(key.code)) {
    TdxBarAccessibilityHelper* root = FindKeyboardRoot();
    TdxBarManager* manager = root ? root->OwnerBarManager() : nullptr;
    if (manager && (key.code == VK_MENU || manager->UseF10ForMenu))
      return TakeMenuKey(manager, root, key);
  }
  GetBarNavigationController()->EndKeyTipsWaiting(false);
  TdxBarManager* manager = key.isUp ? nullptr : FindKeyboardBarManager();
  return manager && TakeShortCut(manager, key);
}

}  // namespace

bool HandleBarKey(const HookCall& call) {
  const Key key(call);
  const bool wasTaken = key.code == takenKey;
  if (wasTaken && !key.isRepeated) takenKey = 0;
  if (wasTaken && key.isUp) return true;
  // Held on after what it did, it types nothing.
  return TakeByBars(key) || (!GetCapture() && TakeByForm(key)) || (wasTaken && key.isRepeated);
}
