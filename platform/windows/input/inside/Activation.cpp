#include "Activation.h"

#include <ranges>

#include "Delivery.h"
#include "Desktop.h"
#include "EventLoop.h"
#include "FocusChoices.h"
#include "Guards.h"
#include "Input.h"
#include "KeysInOrder.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "Mouse.h"
#include "Placement.h"
#include "Stacking.h"
#include "Store.h"
#include "Surface.h"

namespace {

HWND active;
HWND deactivating;  // is being told that it is active no longer
HWND unaware;       // is active, but grey: it is told when it can be used
HWND focus;
HWND told;  // has got WM_SETFOCUS and no WM_KILLFOCUS since
bool isComingBack = false;
HWND beingEntered;  // by a choice; he and who is left for him are being told of it
bool programActive = false;

// --- The talk with the desktop ---

DeviceWindow deviceFocus = 0;  // where it has put the keyboard
// Where it was asked to, or is about to by itself. It takes its time: until it answers, whatever
// else it tells is of no account.
DeviceWindow wished = 0;
std::int64_t wishedAt = 0;
constexpr DeviceWindow kWhoComesUp = ~DeviceWindow{0};

void Wish(DeviceWindow window) {
  wished = window;
  wishedAt = EventLoop::Instance().Now();
}

// Later it has refused, it seems.
bool IsWishOpen() {
  constexpr int kPatience = 1000;
  return wished && EventLoop::Instance().Now() - wishedAt < kPatience;
}

// Was shown while the present one was in use.
HWND entering;

bool IsDropDown(const GuiWindow* window) {
  return window->Has(WS_VISIBLE) && !window->Has(WS_DISABLED) && window->surface &&
         window->surface->Kind().hearsOutside;
}

// Somebody is in the middle of something: half a text, half a press, an open list, or what only a
// hook knows, as half of a way through menus.
bool IsInUse(const GuiWindow& coming) {
  HookCall call{.Kind = WH_CBT, .Window = coming.handle};
  return GetCapture() || GetKeyState(VK_SPACE) < 0 ||
         SendMessage(focus, WM_GETDLGCODE) & DLGC_HASSETSEL ||
         std::ranges::any_of(DesktopWindow().children, IsDropDown) || AskHooks(call);
}

void Enter() {
  GuiWindow* const window = WindowOf(std::exchange(entering, {}));
  if (window && CanActivate(*window)) Activate(window, false);
}

// A popup has no place in the desktop's eyes; its owner keeps the keyboard for it.
GuiWindow* DeviceWindowOwner(GuiWindow* window) {
  while (window->owner && (!window->surface || window->surface->Kind().popup))
    window = window->owner;
  return window->surface ? window : nullptr;
}

// Also while somebody chooses from an open calendar there.
GuiWindow* Present() {
  GuiWindow* const window = WindowOf(active);
  return window ? DeviceWindowOwner(window) : nullptr;
}

bool IsPresent(const GuiWindow* window) {
  return window && window == Present();
}

void AskDesktop(GuiWindow& window) {
  GuiWindow* const target = DeviceWindowOwner(&window);
  // It may have the keyboard still, while another window that was asked for is about to get it.
  if (!GetDisplay() || !target || target->surface->Id() == (IsWishOpen() ? wished : deviceFocus))
    return;
  Wish(target->surface->Id());
  GetDisplay()->Activate(wished);
}

// One that has come by itself doesn't get the keyboard.
bool StayInPresent() {
  if (!std::exchange(entering, {})) return false;
  if (GuiWindow* const present = Present()) AskDesktop(*present);
  return true;
}

void MoveFocus(HWND next) {
  if (next == focus) return;
  const HWND previous = std::exchange(focus, next);
  const ScopedValue entered(beingEntered, isComingBack ? beingEntered : next);
  const auto typedOn = KeysWait();
  if (previous && previous == told) {
    told = {};
    SendMessage(previous, WM_KILLFOCUS, HandleToParam(next));
  }
  if (!next || focus != next) return;  // the handler has moved it on
  told = next;
  SendMessage(next, WM_SETFOCUS, HandleToParam(previous));
}

// Where a message opens on the way there, nobody has been yet.
bool IsBeingEntered(HWND window) {
  const GuiWindow* const entered = WindowOf(beingEntered);
  const GuiWindow* const inside = WindowOf(window);
  return entered && inside && inside->IsInside(entered);
}

// A caret stays where it was.
void GiveBack(HWND next) {
  const ScopedValue comingBack(isComingBack, next != active && !IsBeingEntered(next));
  MoveFocus(next);
}

void SetProgramActive(bool value) {
  if (Store(programActive, value)) BroadcastMessage(WM_ACTIVATEAPP, value);
}

WPARAM ActivateParam(const GuiWindow& window, int state) {
  return MakeLong(state, window.Has(WS_MINIMIZE));
}

void Deactivate(GuiWindow* window, HWND next) {
  if (!window || window->handle == unaware) return;
  const HWND handle = window->handle;
  SendMessage(handle, WM_NCACTIVATE, 0, static_cast<LPARAM>(HandleToParam(next)));
  SendMessage(handle, WM_ACTIVATE, ActivateParam(*window, WA_INACTIVE),
              static_cast<LPARAM>(HandleToParam(next)));
}

void TellActive(GuiWindow& window, HWND previous, int state) {
  const HWND handle = window.handle;
  unaware = window.Has(WS_DISABLED) ? handle : HWND();
  if (unaware) return;
  SendMessage(handle, WM_NCACTIVATE, 1, static_cast<LPARAM>(HandleToParam(previous)));
  SendMessage(handle, WM_ACTIVATE, ActivateParam(window, state),
              static_cast<LPARAM>(HandleToParam(previous)));
  if (active != handle) return;
  GuiWindow* const focused = WindowOf(focus);
  if (!focused || SeatOf(*focused) != &window) RestoreFocus(window);
}

// Without being asked for: the desktop would bring a minimized one back up.
bool IsInPlace(const GuiWindow& window) {
  return window.Has(WS_VISIBLE) && !window.Has(WS_CHILD) && !window.Has(WS_MINIMIZE) &&
         !(window.exStyle & WS_EX_NOACTIVATE);
}

template <class Condition>
GuiWindow* FindHighest(Condition fits) {
  for (GuiWindow* window : std::views::reverse(DesktopWindow().children))
    if (IsInPlace(*window) && fits(*window)) return window;
  return nullptr;
}

bool IsModal(const GuiWindow& window) {
  return window.exStyle & WS_EX_MODAL;
}

// Whoever is to be active when a window goes. One that is grey while it works has its turn, too: in
// the program's other windows nobody expects what he types next.
GuiWindow* NextActive(const GuiWindow& leaving) {
  const HWND coming = GetNextActiveWindow();
  if (coming != active) return WindowOf(coming);  // has been shown instead
  GuiWindow* next = leaving.owner;
  while (next && !IsInPlace(*next)) next = next->owner;
  if (!next) {
    next = FindHighest([&leaving](const GuiWindow& window) {
      return &window != &leaving && !(window.exStyle & (WS_EX_TOOLWINDOW | WS_EX_TOPMOST));
    });
    // A find window stands above its owner also while somebody works there.
    GuiWindow* const former = WindowOf(leaving.former);
    if (next && former && IsInPlace(*former) && IsOwnedBy(*next, *former)) next = former;
  }
  // It may be grey because the whole program waits for another one.
  GuiWindow* const modal = next && next->Has(WS_DISABLED) ? FindHighest(IsModal) : nullptr;
  return modal ? modal : next;
}

// The window that works for a disabled one: the one that the whole program waits for, or else the
// last that was opened from there.
GuiWindow* WorkingFor(const GuiWindow& waiting) {
  GuiWindow* const modal = FindHighest(
      [](const GuiWindow& window) { return IsModal(window) && !window.Has(WS_DISABLED); });
  return modal ? modal : FindHighest([&waiting](const GuiWindow& window) {
    return !window.Has(WS_DISABLED) && IsOwnedBy(window, waiting);
  });
}

}  // namespace

bool CanActivate(const GuiWindow& window) {
  // A child that was taken out of its parent (a drop-down list) leaves the keyboard where it is.
  return window.IsTopLevel() && window.Has(WS_VISIBLE) && !window.Has(WS_DISABLED) &&
         !window.Has(WS_CHILD);
}

bool EntersLater(const GuiWindow& window) {
  if (!WindowOf(active) || IsPresent(&window) || PresentCause() != Cause::Program ||
      !IsDesktopWindow(window) || window.exStyle & WS_EX_MODAL || !IsInUse(window))
    return false;
  entering = window.handle;
  if (!window.Has(WS_VISIBLE)) Wish(kWhoComesUp);
  EventLoop::Instance().PostOnce({nullptr, [](TObject*) { Enter(); }});
  return true;
}

// One that is on top already is not: who activates it then has chosen it.
void ComesUp(const GuiWindow& window) {
  if (window.handle == entering) Wish(kWhoComesUp);
}

void Activate(GuiWindow* window, bool byMouse) {
  const HWND next = window ? window->handle : HWND();
  if (next == active) return void(StayInPresent());
  entering = {};
  const MessageScope scope;
  const HWND previous = active;
  {
    const ScopedValue telling(deactivating, previous);
    Deactivate(WindowOf(previous), next);
  }
  if (active != previous) return;  // somebody was quicker
  if (window && window->IsDying()) {
    // Ended by who was told: there is nothing to leave for.
    active = {};
    GuiWindow* const former = WindowOf(previous);
    return Activate(former && CanActivate(*former) ? former : nullptr, byMouse);
  }
  active = next;
  if (!window) {
    SetProgramActive(false);
    if (!active) MoveFocus({});
    return;
  }
  if (const GuiWindow* const left = WindowOf(previous); left && IsInPlace(*left))
    window->former = previous;
  SetProgramActive(true);
  if (active != next) return;
  RaiseFamily(*window);
  AskDesktop(*window);
  TellActive(*window, previous, byMouse ? WA_CLICKACTIVE : WA_ACTIVE);
}

void ActivateWorkerOf(GuiWindow& waiting) {
  GuiWindow* const window = WorkingFor(waiting);
  if (!window) return;
  if (window->handle != active) return Activate(window, false);
  RaiseFamily(*window);
  AskDesktop(*window);
}

void LoseFocusInside(GuiWindow& window) {
  const GuiWindow* focused = WindowOf(focus);
  if (!focused || !focused->IsInside(&window)) return;
  const GuiWindow* seat = WindowOf(active);
  GiveBack(CanHaveFocus(seat) ? ChosenIn(*seat) : HWND());
}

// A minimized one has it when it is up again.
void RestoreFocus(const GuiWindow& window) {
  GiveBack(CanHaveFocus(&window) ? ChosenIn(window) : HWND());
}

void FindFocusInside(GuiWindow& window) {
  if (window.handle == active && active == unaware) return TellActive(window, {}, WA_ACTIVE);
  const GuiWindow* seat = WindowOf(active);
  if (!CanHaveFocus(seat)) return;
  const HWND next = ChosenIn(*seat, &window);
  // The active window brings back whom it had given it to, also on a toolbar. It has it itself only
  // where nobody else has.
  const bool isBack = seat == &window || WindowOf(next)->IsInside(&window);
  if (isBack && (next != active || !focus)) GiveBack(next);
}

void KeyboardIsUsed() {
  GuiWindow* const window = WindowOf(focus);
  if (window && focus != active) Choose(*window);
}

void LeavePopup() {
  GuiWindow* const window = WindowOf(active);
  if (window && window->surface && window->surface->Kind().hearsOutside)
    Activate(NextActive(*window), false);
}

void AskForNext(GuiWindow& leaving) {
  if (leaving.handle != active || leaving.handle == deactivating) return;
  if (GuiWindow* const next = NextActive(leaving)) AskDesktop(*next);
}

void LeaveWindow(GuiWindow& window) {
  LoseCaptureInside(window);
  if (window.IsTopLevel()) {
    // One that hides because it is left (a drop-down list) has its successor already.
    if (window.handle == active && window.handle != deactivating) {
      Activate(NextActive(window), false);
      if (window.handle == active) active = {};
    }
  }
  LoseFocusInside(window);
}

void DeviceFocusChanged(DeviceWindow id, bool focused) {
  if (focused || deviceFocus == id) deviceFocus = focused ? id : 0;
  if (id == wished || !id) wished = 0;
}

void SettleDeviceFocus() {
  GuiWindow* const present = programActive ? Present() : nullptr;
  GuiWindow* const window = WindowOfDevice(deviceFocus);
  if (deviceFocus && (!window || window == present)) return;
  if (IsWishOpen()) {
    // What counts may have been refused for it.
    if (window && present) GetDisplay()->Activate(present->surface->Id());
    return;
  }
  if (window && window->Has(WS_DISABLED)) return ActivateWorkerOf(*window);
  Activate(window, false);
}

void KeysComeFrom(DeviceWindow id) {
  const GuiWindow* const window = WindowOfDevice(id);
  // Hidden: the release of the key that closed it.
  if (!window || !window->Has(WS_VISIBLE) || IsWishOpen()) return;
  if (!programActive || std::exchange(wished, 0)) deviceFocus = id;  // refused, it seems
  SettleDeviceFocus();
}

void ForgetDeviceFocus() {
  deviceFocus = wished = 0;
}

void SomebodyChoosesWindow() {
  wished = 0;
}

bool KeepKeyboard(HWND handle) {
  return StayInPresent() && IsPresent(WindowOf(handle));
}

HWND SetFocus(HWND handle) {
  const HWND previous = focus;
  GuiWindow* window = WindowOf(handle);
  if (!window) {
    if (!handle) MoveFocus({});
    return previous;
  }
  const MessageScope scope;
  Choose(*window);
  for (const GuiWindow* above = window; !above->IsDesktop(); above = above->parent)
    if (above->Has(WS_DISABLED) || above->Has(WS_MINIMIZE)) return {};
  if (GuiWindow* const seat = SeatOf(*window)) Activate(seat, false);
  if (!window->IsDying()) MoveFocus(handle);
  return previous;
}

bool PassFocus(HWND handle) {
  GuiWindow* const window = WindowOf(handle);
  if (!CanHaveFocus(window)) return false;
  LetStandIn(*window);
  MoveFocus(handle);
  return true;
}

void ReturnFocus(HWND handle) {
  GuiWindow* const window = WindowOf(handle);
  if (!window) return;
  ForgetChoice(*window);
  LoseFocusInside(*window);
}

void TakeFocusOver(HWND former, HWND next) {
  ReplaceChoice(former, next);
}

void BringFocusBack(HWND handle) {
  const ScopedValue comingBack(isComingBack, true);
  SetFocus(handle);
}

bool IsFocusComingBack() {
  return isComingBack;
}

HWND GetFocus() {
  return focus;
}

HWND GetActiveWindow() {
  return active;
}

HWND GetNextActiveWindow() {
  const GuiWindow* const next = WindowOf(entering);
  return next && CanActivate(*next) ? entering : active;
}

HWND SetActiveWindow(HWND handle) {
  const HWND previous = active;
  GuiWindow* window = WindowOf(handle);
  if (!handle || (window && CanActivate(*window)))
    Activate(window, false);
  else if (window && window->Has(WS_DISABLED) && !IsPresent(WorkingFor(*window)))
    ActivateWorkerOf(*window);
  return previous;
}

HWND GetForegroundWindow() {
  return programActive ? active : HWND();
}
