#include <limits>
#include <map>
#include <ranges>

#include "Activation.h"
#include "Delivery.h"
#include "Desktop.h"
#include "Frame.h"
#include "Identifier.h"
#include "Messages.h"
#include "Placement.h"
#include "PostedMessages.h"
#include "Rearrangement.h"
#include "Stacking.h"
#include "Surface.h"

namespace {

struct IdentifierLess {
  bool operator()(const std::string& a, const std::string& b) const {
    return CompareIdentifiers(a, b) < 0;
  }
};
std::map<std::string, TWindowClass, IdentifierLess>& Classes() {
  static std::map<std::string, TWindowClass, IdentifierLess> classes;
  return classes;
}

GuiWindow* Make(const TCreateParams& params) {
  GuiWindow* const near = WindowOf(params.WndParent);
  const bool child = params.Style & WS_CHILD && near;
  GuiWindow* const window = New<GuiWindow>();
  window->owner = child || !near ? nullptr : near->TopLevel();
  if (window->owner == &DesktopWindow()) window->owner = nullptr;
  window->style = params.Style & ~WS_VISIBLE;
  window->exStyle = params.ExStyle;
  window->classStyle = params.WindowClass.Style;
  window->className = params.WinClassName;
  window->text = params.Caption;
  window->procedure = params.WindowClass.Procedure;
  if (const TWindowClass* known = FindWindowClass(params.WinClassName); known && !window->procedure)
    window->procedure = known->Procedure;
  constexpr int kAny = std::numeric_limits<int>::max();
  const int width = std::clamp(params.Width, 0, child ? kAny : kLargestWindow);
  const int height = std::clamp(params.Height, 0, child ? kAny : GreatestHeight(width));
  window->rect = window->normal = Bounds(params.X, params.Y, width, height);
  window->client = {0, 0, window->rect.Width(), window->rect.Height()};
  window->Attach(child ? *near : DesktopWindow());
  StackAfter(*window, HWND_TOP);
  return window;
}

void Remove(GuiWindow* window) {
  window->Detach();
  for (GuiWindow* other : DesktopWindow().children)
    if (other->owner == window) other->owner = nullptr;
  StopTimersOf(window->handle);
  PostedMessages::Instance().Forget(window->handle);
  ReleaseSurface(*window);
  Free(window);
}

void EndOwned(GuiWindow& owner) {
  const std::vector<GuiWindow*>& present = DesktopWindow().children;
  if (std::ranges::find(present, &owner, &GuiWindow::owner) == present.end()) return;
  const std::vector<GuiWindow*> others = present;
  for (GuiWindow* other : std::views::reverse(others))
    if (other->owner == &owner) DestroyWindow(other->handle);
}

// WM_DESTROY from the top down, while all of them still answer.
void SendDestroy(GuiWindow& window) {
  if (std::exchange(window.isEnding, true)) return;
  SendMessage(window.handle, WM_DESTROY);
  const std::vector<GuiWindow*> children = window.children;
  for (GuiWindow* child : std::views::reverse(children))
    if (child->parent == &window) SendDestroy(*child);
}

void End(GuiWindow& window) {
  while (!window.children.empty()) End(*window.children.back());
  const HWND handle = window.handle;
  SendMessage(handle, WM_NCDESTROY);
  if (!window.IsDying()) Remove(&window);
}

}  // namespace

void RegisterWindowClass(const std::string& name, const TWindowClass& windowClass) {
  Classes()[name] = windowClass;
}

const TWindowClass* FindWindowClass(const std::string& name) {
  const auto found = Classes().find(name);
  return found == Classes().end() ? nullptr : &found->second;
}

HWND CreateWindowEx(const TCreateParams& params) {
  const MessageScope scope;
  GuiWindow* const window = Make(params);
  const HWND handle = window->handle;
  const auto data = reinterpret_cast<LPARAM>(&params);
  try {
    // The desktop tells the widths of its frame.
    if (HasDesktopFrame(*window)) UpdateSurface(*window);
    if (window->IsTopLevel() && params.Style & (WS_MINIMIZE | WS_MAXIMIZE))
      AskState(*window, params.Style & WS_MINIMIZE, params.Style & WS_MAXIMIZE);
  } catch (...) {
    // Nobody would end it, and its procedure may belong to somebody who goes.
    Remove(window);
    throw;
  }
  SendMessage(handle, WM_NCCREATE, 0, data);
  UpdateClient(*window);
  if (SendMessage(handle, WM_CREATE, 0, data) == -1) DestroyWindow(handle);
  // Its size limits hold from the start; they are applied on the way.
  if (window->IsTopLevel() && window->Has(WS_THICKFRAME))
    SetWindowPos(handle, {}, 0, 0, window->rect.Width(), window->rect.Height(),
                 SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
  TellSize(*window);
  SendMessage(handle, WM_MOVE, 0, PointToParam({window->rect.Left, window->rect.Top}));
  if (params.Style & WS_VISIBLE) ShowWindow(handle, SW_SHOW);
  return IsWindow(handle) ? handle : HWND();
}

bool DestroyWindow(HWND handle) {
  GuiWindow* window = WindowOf(handle);
  if (!window || window->IsDesktop() || window->isEnding) return false;
  const MessageScope scope;
  EndOwned(*window);
  if (window->IsShown()) StackWindow(handle, {}, SWP_NOZORDER | SWP_HIDEWINDOW);
  LeaveWindow(*window);
  SendDestroy(*window);
  End(*window);
  return true;
}

bool IsWindow(HWND window) {
  return WindowOf(window) != nullptr;
}

// --- Utility windows ---

namespace {

class MethodWindow : public TObject {
  CLASS(MethodWindow, TObject)
 public:
  using TObject::Create;
  virtual void Create(TWndMethod method) { method_ = method; }
  void Handle(HWND window, TMessage& message) {
    const TWndMethod method = method_;
    method(message);
  }

 private:
  TWndMethod method_;
};

}  // namespace

HWND AllocateHWnd(TWndMethod method) {
  auto object = MakeOwned<MethodWindow>(method);
  TCreateParams params;
  params.Style = WS_POPUP;
  const HWND window = CreateWindowEx(params);
  SetWindowProc(window, WindowProcedure::Of<&MethodWindow::Handle>(object.get()));
  SetWindowObject(window, std::move(object));
  return window;
}

void DeallocateHWnd(HWND window) {
  DestroyWindow(window);
}

void SetWindowObject(HWND handle, Owned<TObject> object) {
  if (GuiWindow* window = WindowOf(handle)) window->object = std::move(object);
}

TObject* GetWindowObject(HWND handle) {
  const GuiWindow* window = WindowOf(handle);
  return window ? window->object.get() : nullptr;
}

void SetWindowData(HWND handle, TObject* data) {
  if (GuiWindow* window = WindowOf(handle)) window->data = data;
}

TObject* GetWindowData(HWND handle) {
  const GuiWindow* window = WindowOf(handle);
  return window ? window->data : nullptr;
}
