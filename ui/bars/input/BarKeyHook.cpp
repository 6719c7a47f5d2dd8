#include <algorithm>

#include "AccessLetters.h"
#include "BarHooks.h"
#include "BarKeys.h"
#include "BarLookups.h"
#include "BarRoots.h"
#include "Input.h"
#include "MessageLoop.h"
#include "TCustomForm.h"
#include "TScreen.h"
#include "TdxBarAccessibilityHelper.h"
#include "TdxBarControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarNavigationController.h"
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

RibbonKeyTaker ribbonTakes;

// Its release goes where its press went.
int takenKey = 0;

bool Take(const Key& key) {
  if (!key.isUp) takenKey = key.code;
  return true;
}

// --- While a bar is active ---

bool TakeShortCut(TdxBarManager* manager, const Key& key) {
  return !key.isUp && !IsTextKey(key.code, key.shift) &&
         manager->HandleShortCut(MakeShortCutFromKey(key.code, key.call.LParam)) && Take(key);
}

bool IsMenuLetter(const Key& key) {
  return key.shift.Has(ssAlt) && !key.shift.Has(ssCtrl) && IsCharacterKey(key.code);
}

// Somebody types in a field of a menu, or has the list of a field open.
bool TakeBesideField(TCustomdxBarControl* bar, const Key& key) {
  const bool isAlt = key.code == VK_MENU && key.isUp && IsPressedAlone(VK_MENU);
  const bool isF10 = key.code == VK_F10 && !key.isUp && bar->BarManager()->UseF10ForMenu;
  if (isAlt || isF10 || (IsMenuLetter(key) && !key.isUp)) {
    bar->CloseAll();
    return false;
  }
  return TakeShortCut(bar->BarManager(), key);
}

// A letter goes into a field that the arrows have reached.
bool BeginsTyping(TdxBarItemControl* selected, const Key& key) {
  const bool isTyped =
      !key.isUp && !key.shift.Has(ssAlt) && !key.shift.Has(ssCtrl) && IsCharacterKey(key.code);
  if (!isTyped || !selected || !selected->IsWindowControl() || selected->IsInMenu()) return false;
  selected->Click(false);
  return true;
}

bool TakeByActiveBar(TCustomdxBarControl* bar, const Key& key) {
  if (IsBarFieldFocused(bar)) {
    // Fields know what Esc means; other controls that stand on the bar may not.
    if (bar->GetSelectedControl() || key.code != VK_ESCAPE) return TakeBesideField(bar, key);
    const ObjectLink shown(bar);
    if ((!key.isUp && TakeEscapeInControl()) || !shown) return Take(key);
  }
  if (BeginsTyping(bar->GetSelectedControl(), key)) return false;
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
    if (key.isUp) return true;
    // A key tip leads out of a menu in whose field somebody types.
    TCustomdxBarControl* menu = GetActiveBarControl();
    if (menu && menu->IsPopupControl() && IsBarFieldFocused(menu)) menu->CloseAll();
    navigation->HandleKey(key.code, key.shift);
    return true;
  }
  const bool hasKeyTips = navigation->IsWaitingForKeyTips() || navigation->AreKeyTipsShown();
  if (hasKeyTips && !key.isUp && key.shift.Has(ssAlt) && key.code != VK_MENU)
    navigation->EndKeyTips();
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

// The bars of another window get only what nobody in the active one has.
bool HasActiveWindowLetter(TdxBarManager* manager, const Key& key) {
  TCustomForm* const form = Screen()->ActiveForm();
  return form && form != GetParentForm(manager->GetMainForm()) && HasAccessLetter(form, key.code);
}

bool ClickByAccelerator(TdxBarManager* manager, const Key& key) {
  const TShiftState shift = key.shift - TShiftState{ssAlt};
  TdxBarItemLink* link = manager->FindLinkByAccelerator(key.code, shift);
  if (!link || !link->Item()->Enabled() || HasActiveWindowLetter(manager, key)) return false;
  const ObjectLink control(link->Control());
  const ObjectLink bar(control->Parent());
  const bool isUnique = link->Owner()->FindLinkForKey(key.code, shift, link) == link;
  // Before the click: it may run for long.
  Take(key);
  // It comes from the form, whoever has been on the bars before.
  GetBarNavigationController()->ClearNavigationMode();
  if (!isUnique || !control->ClosesMenusOnClick()) bar->SelectItemControl(control.Get());
  if (!isUnique || !control) return true;
  if (control->HasSubMenu() && bar) bar->SetDowned(true);
  control->Click(false);
  return true;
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
  if (start && hasKeyTips) navigation->BeginKeyTipsWaiting(start.Get());
  navigation->EndKeyTipsWaiting(start && hasKeyTips);
  return true;
}

TCustomdxBarControl* FindBarAround(HWND window) {
  while (window && !Is<TCustomdxBarControl>(FindControl(window))) window = GetParent(window);
  return static_cast<TCustomdxBarControl*>(FindControl(window));
}

// The groups of a minimized ribbon have a form to themselves: behind their last field it would
// begin again with the first one.
bool IsLedByForm(TCustomdxBarControl* bar, HWND field, bool forward) {
  auto* const form = Cast<TCustomForm>(FindControl(GetTopLevelWindow(field)));
  if (!form || IsSameOrChildWindow(bar->BarManager()->MainWindow(), field)) return form;
  const auto next = [=](TWinControl* from) {
    return form->FindNextControl(from, forward, true, false);
  };
  const TWinControl* const behind = next(FindControl(field));
  return behind && behind != next(nullptr);
}

// No form looks after a control of its own on a floating toolbar or in a menu.
bool LeaveHostedControl(const Key& key) {
  const HWND focus = GetFocus();
  if (key.code != VK_TAB || key.isUp) return false;
  auto* const bar = FindBarAround(focus);
  const ObjectLink shown(bar);
  if (!bar || IsLedByForm(bar, focus, !key.shift.Has(ssShift))) return false;
  // In a memo, or from cell to cell.
  if (SendMessage(focus, CM_WANTSPECIALKEY, VK_TAB) != 0) return false;
  Take(key);
  const auto& all = bar->ViewInfo()->ItemControls();
  const auto left = std::ranges::find_if(all, [focus](TdxBarItemControl* control) {
    const auto* hosted = Cast<TWinControl>(control->GetHostedControl());
    return hosted && IsSameOrChildWindow(hosted->WindowHandle(), focus);
  });
  const ObjectLink control(FindControl(focus));
  const ObjectLink link(left == all.end() ? nullptr : (*left)->ItemLink());
  const TCustomForm* const active = Screen()->ActiveForm();
  // What answers it may show other fields beside it, or lead elsewhere.
  if (!IsTypingHeard()) return true;
  // A menu would take what is typed in a window that has opened.
  if (Screen()->ActiveForm() != active) {
    if (shown) bar->CloseAll();
    return true;
  }
  if (control && !IsFocusMeantFor(control->WindowHandle())) return true;
  if (link && link->BarControl() && link->BarControl()->StepByTab(link.Get(), key.shift))
    return true;
  if (!shown) return true;
  if (!bar->LeaveField()) return true;
  if (bar->IsPopupControl())
    GetBarNavigationController()->HandleKey(VK_TAB, key.shift);
  else
    bar->CloseAll();
  return true;
}

bool TakeByForm(const Key& key) {
  if (FindControl(GetFocus()) && LeaveHostedControl(key)) return true;
  if ((key.code == VK_MENU || key.code == VK_F10) && IsPressedAlone(key.code)) {
    TdxBarAccessibilityHelper* root = FindKeyboardRoot();
    TdxBarManager* manager = root ? root->OwnerBarManager() : nullptr;
    if (manager && (key.code == VK_MENU || manager->UseF10ForMenu))
      return TakeMenuKey(manager, root, key);
  }
  GetBarNavigationController()->EndKeyTipsWaiting(false);
  TdxBarManager* manager = key.isUp ? nullptr : FindKeyboardBarManager();
  return manager &&
         (TakeShortCut(manager, key) || (IsMenuLetter(key) && ClickByAccelerator(manager, key)));
}

bool TakeByRibbon(const Key& key) {
  return ribbonTakes && !key.isUp && ribbonTakes(key.code) && Take(key);
}

}  // namespace

void SetRibbonKeyTaker(RibbonKeyTaker taker) {
  ribbonTakes = taker;
}

bool HandleBarKey(const HookCall& call) {
  const Key key(call);
  const bool wasTaken = key.code == takenKey;
  if (wasTaken && !key.isRepeated) takenKey = 0;
  if (wasTaken && key.isUp) return true;
  // Held on after what it did, it types nothing.
  return TakeByRibbon(key) || TakeByBars(key) || (!GetCapture() && TakeByForm(key)) ||
         (wasTaken && key.isRepeated);
}
