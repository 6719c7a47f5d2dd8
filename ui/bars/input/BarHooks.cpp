#include "BarHooks.h"

#include <algorithm>

#include "BarLookups.h"
#include "BarMdiMerging.h"
#include "BarOwnerWindow.h"
#include "CustomizationForm.h"
#include "HookOrder.h"
#include "Input.h"
#include "Living.h"
#include "MessageLoop.h"
#include "MousePress.h"
#include "RunMenu.h"
#include "TCustomForm.h"
#include "TCustomdxBarControl.h"
#include "TcxCustomPopupWindow.h"
#include "TdxBarCustomCustomizationForm.h"
#include "TdxBarDesignController.h"
#include "TdxBarItemControl.h"
#include "TdxBarManager.h"
#include "TdxBarNavigationController.h"
#include "WindowRoutines.h"

namespace {

HHOOK comingHook;
HHOOK keyboardHook;
HHOOK mouseHook;
HHOOK sentHook;

void SeeKey(TObject*, HookCall& call) {
  if (call.Removing && !IsMenuOpen() && HandleBarKey(call)) call.Result = 1;
}

// A window that comes by itself ends no menus and key tips.
void SeeComing(TObject*, HookCall& call) {
  if (GetActiveBarControl() || GetBarNavigationController()->HasKeys()) call.Result = 1;
}

// --- Mouse ---

// While bars are customized, the rest of their form does nothing, nor do others with bars.
bool IsOutOfReach(const HookCall& call) {
  const TdxBarManager* manager = CustomizingBarManager();
  if (!manager || call.Message < WM_MOUSEFIRST || !IsInFormWithBars(call.Window)) return false;
  // A modal form comes first.
  const TCustomForm* window = ActiveCustomizationForm();
  if (window && !IsWindowEnabled(window->WindowHandle())) return false;
  const TCustomdxBarControl* bar = BarOfWindow(call.Window);
  return !bar || bar->BarManager() != manager;
}

void CloseMenuOf(TCustomdxBarControl* bar) {
  const ObjectLink shown(bar);
  if (bar->ChildBar()) bar->ChildBar()->HideControl();
  if (shown) shown->DeselectAll();
}

// In the window of the bar itself only its menus and its field are left: a minimized ribbon goes on
// showing its groups.
void CloseForPress(TCustomdxBarControl* bar, HWND pressed) {
  TCustomdxBarControl* root = bar;
  while (root->ParentBar()) root = root->ParentBar();
  if (GetTopLevelWindow(root->WindowHandle()) != GetTopLevelWindow(pressed)) return bar->CloseAll();
  CloseMenuOf(root);
}

// What is typed in a menu, or in the groups of a minimized ribbon, goes with them: the program
// hears of it first.
bool IsEntryRefused(HWND pressed) {
  TCustomdxBarControl* const bar = BarOfWindow(GetFocus());
  if (!bar) return false;
  const TcxCustomPopupWindow* const groups = FindOwnedPopupWindow(bar);
  // A field's own list, whatever its kind, is no part of the form.
  const bool closes =
      bar->IsPopupControl()
          ? FindActiveBarWith(pressed) != bar
          : groups && GetTopLevelWindow(groups->OwnerWindow()) == GetTopLevelWindow(pressed);
  return closes && !IsTypingHeard();
}

// The press that closes the menus of a bar does nothing else where it closes them all.
void CloseMenusBeside(HookCall& call) {
  while (TCustomdxBarControl* bar = GetActiveBarControl()) {
    if (GetBarDesignController()->IsDragging()) return;
    if (TCustomdxBarControl* pressed = FindActiveBarWith(call.Window)) {
      // Of a field, for instance its list.
      if (!IsSameOrChildWindow(pressed->WindowHandle(), call.Window))
        pressed->HandleOutsideMouseDown(call.Window);
      else if (pressed != bar && pressed->WindowHandle() != call.Window)
        CloseMenuOf(pressed);  // it hears no press on a control that stands on it
      return;
    }
    CloseForPress(bar, call.Window);
    if (GetActiveBarControl() == bar) return;  // it refuses
    if (!IsWindowVisible(call.Window)) call.Result = 1;
  }
}

TdxBarItem* ItemUnder(const HookCall& call) {
  TCustomdxBarControl* const bar = BarOfWindow(call.Window);
  if (!bar) return nullptr;
  TPoint point = call.Point;
  ScreenToClient(bar->WindowHandle(), point);
  const TdxBarItemControl* control = bar->ItemControlAtPos(point);
  return control ? control->Item() : nullptr;
}

void SeePress(HookCall& call) {
  TdxBarNavigationController* navigation = GetBarNavigationController();
  navigation->ClearNavigationMode();
  const bool isOutOfReach = IsOutOfReach(call);
  const TdxBarItem* const meant = ItemUnder(call);
  call.Result = IsEntryRefused(call.Window);
  if (call.Result == 0) CloseMenusBeside(call);
  // The entry may have moved another command there.
  if (meant && ItemUnder(call) != meant) call.Result = 1;
  if (isOutOfReach) call.Result = 1;
  if (call.Result != 0) return;
  navigation->SetMenuKeyPending(false);
  if (navigation->HasKeys()) navigation->StopNavigation();
}

// A field on a bar lies over its item: the bar follows the mouse there, too.
void PassMoveToBar(const HookCall& call) {
  TCustomdxBarControl* bar = BarOfWindow(call.Window);
  if (!bar || bar->WindowHandle() == call.Window) return;
  TPoint point = call.Point;
  ScreenToClient(bar->WindowHandle(), point);
  SendMessage(bar->WindowHandle(), WM_MOUSEMOVE, 0, PointToParam(point));
}

void SeeMouse(TObject*, HookCall& call) {
  if (!call.Removing || IsMenuOpen()) return;
  TCustomdxBarControl* active = GetActiveBarControl();
  if (IsMousePress(call.Message)) return SeePress(call);
  if (call.Message == WM_MOUSEMOVE && !GetCapture()) return PassMoveToBar(call);
  const bool isRelease = call.Message == WM_RBUTTONUP || call.Message == WM_NCRBUTTONUP ||
                         call.Message == WM_MBUTTONUP || call.Message == WM_NCMBUTTONUP;
  // It would open a context menu.
  if (isRelease && !GetCapture() && IsOutOfReach(call)) call.Result = 1;
  if (!active || FindActiveBarWith(call.Window)) return;
  const bool isWheel =
      call.Message == WM_MOUSEWHEEL && !active->IsModalState() && !IsBarFieldFocused(active);
  if (isWheel || isRelease) call.Result = 1;
}

// --- Sent messages ---

// Managers follow the windows of their forms.
void SeeSent(TObject*, HookCall& call) {
  const bool mayConcernChildren = call.Message == WM_DESTROY || call.Message == WM_CHILDACTIVATE ||
                                  call.Message == WM_MDIACTIVATE;
  if (mayConcernChildren && BarMdiMerging::IsChild(call.Window))
    if (TdxBarManager* manager =
            BarManagerOf(GetControlFormOfKind(FindParentControlOfWindow(call.Window), fkOutermost)))
      manager->MdiMerging().ChildrenChanged();
  if (!BarOwnerWindow::Follows(call.Message)) return;
  const bool isShownOrHidden =
      call.Message == WM_WINDOWPOSCHANGED &&
      reinterpret_cast<const TWindowPos*>(call.LParam)->Flags & (SWP_SHOWWINDOW | SWP_HIDEWINDOW);
  for (TdxBarManager* manager : Living(BarManagers())) {
    if (manager->MainWindow() == call.Window)
      manager->OwnerWindow().HandleMessage(call.Window, call.Message, call.WParam, call.LParam);
    else if (isShownOrHidden)
      manager->OwnerWindow().WindowShownOrHidden(call.Window);
  }
  if (call.Message != WM_ACTIVATEAPP || call.WParam != 0) return;
  GetBarNavigationController()->StopNavigation();
  CloseActiveBarControl();
}

}  // namespace

bool IsInFormWithBars(HWND window) {
  return std::ranges::any_of(BarManagers(), [window](const TdxBarManager* manager) {
    return IsSameOrChildWindow(manager->MainWindow(), window);
  });
}

void InstallBarHooks() {
  comingHook = SetWindowsHookEx(WH_CBT, HookRank::Bars, {nullptr, &SeeComing});
  keyboardHook = SetWindowsHookEx(WH_KEYBOARD, HookRank::Bars, {nullptr, &SeeKey});
  mouseHook = SetWindowsHookEx(WH_MOUSE, HookRank::Bars, {nullptr, &SeeMouse});
  sentHook = SetWindowsHookEx(WH_CALLWNDPROC, HookRank::Bars, {nullptr, &SeeSent});
}

void RemoveBarHooks() {
  for (HHOOK* hook : {&sentHook, &mouseHook, &keyboardHook, &comingHook})
    UnhookWindowsHookEx(std::exchange(*hook, {}));
}
