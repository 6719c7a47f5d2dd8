#include "BarHooks.h"

#include "BarLookups.h"
#include "BarOwnerWindow.h"
#include "Input.h"
#include "Keys.h"
#include "MenuWindow.h"
#include "MessageLoop.h"
#include "MousePress.h"
#include "TCustomForm.h"
#include "TCustomdxBarControl.h"
#include "TdxBarItemControl.h"
#include "TdxBarManager.h"

namespace {

HHOOK keyboardHook;
HHOOK mouseHook;
HHOOK sentHook;

// An editor of the bar has the keyboard itself.
bool IsEditing(TCustomdxBarControl* bar) {
  TdxBarItemControl* selected = bar->GetSelectedControl();
  return selected && selected->IsWindowControl() && selected->IsActive();
}

// So has a control of the form that stands in it; Esc closes the menu all the same.
bool IsTypedIntoHostedControl(TCustomdxBarControl* bar, WPARAM key) {
  const HWND focus = GetFocus();
  return key != VK_ESCAPE && focus != bar->WindowHandle() && IsChild(bar->WindowHandle(), focus);
}

void SeeKey(TObject*, HookCall& call) {
  TCustomdxBarControl* bar = GetActiveBarControl();
  if (!call.Removing || IsMenuOpen() || !IsActiveBarControlUsable() || IsEditing(bar) ||
      IsTypedIntoHostedControl(bar, call.WParam))
    return;
  const bool isUp = call.LParam >> 31 & 1;
  call.Result = 1;
  SendMessage(bar->WindowHandle(), isUp ? WM_KEYUP : WM_KEYDOWN, call.WParam, call.LParam);
}

// The press that closes the menus of a bar does nothing else where it closes them all.
void SeeMouse(TObject*, HookCall& call) {
  if (!call.Removing || IsMenuOpen() || !IsMousePress(call.Message)) return;
  while (TCustomdxBarControl* bar = GetActiveBarControl()) {
    if (IsWindowInActiveBarChain(call.Window)) return;
    bar->CloseAll();
    if (GetActiveBarControl() == bar) return;  // it refuses
  }
}

// Managers follow the windows of their forms.
void SeeSent(TObject*, HookCall& call) {
  for (const auto& manager :
       std::vector<ObjectLink<TdxBarManager>>(BarManagers().begin(), BarManagers().end())) {
    const TCustomForm* form = manager ? manager->GetMainForm() : nullptr;
    if (form && form->HandleAllocated() && form->WindowHandle() == call.Window)
      manager->OwnerWindow().HandleMessage(call.Window, call.Message, call.WParam, call.LParam);
  }
  if (call.Message == WM_ACTIVATEAPP && call.WParam == 0) CloseActiveBarControl();
}

}  // namespace

void InstallBarHooks() {
  keyboardHook = SetWindowsHookEx(WH_KEYBOARD, {nullptr, &SeeKey});
  mouseHook = SetWindowsHookEx(WH_MOUSE, {nullptr, &SeeMouse});
  sentHook = SetWindowsHookEx(WH_CALLWNDPROC, {nullptr, &SeeSent});
}

void RemoveBarHooks() {
  for (HHOOK* hook : {&sentHook, &mouseHook, &keyboardHook})
    UnhookWindowsHookEx(std::exchange(*hook, {}));
}
