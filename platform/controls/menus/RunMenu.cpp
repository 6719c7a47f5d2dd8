#include "RunMenu.h"

#include <algorithm>
#include <optional>

#include "EventLoop.h"
#include "Guards.h"
#include "HookOrder.h"
#include "Input.h"
#include "MessageLoop.h"
#include "MousePress.h"
#include "NativeWindow.h"
#include "RestingMouse.h"
#include "TApplication.h"
#include "TMenuWindow.h"

namespace {

constexpr int kSubMenuDelay = 250;
constexpr int kScrollDelay = 60;

struct OpenMenu {
  HWND activeWindow = GetActiveWindow();
  HWND mouseHolder{};  // its first window, once that is up
};
std::optional<OpenMenu> openMenu;

// Tells whether its window has come up.
class AnotherProgram {
 public:
  bool operator()() const { return wasActive_ && !GetForegroundWindow(); }

 private:
  bool wasActive_ = static_cast<bool>(GetForegroundWindow());
};

// Of a key that types nothing here: one of another alphabet.
char LetterOf(int key) {
  return static_cast<char>(MapVirtualKey(key, MAPVK_VK_TO_CHAR));
}

// Offers each message to the open menu, whichever loop takes it: a timer's handler may have one.
class MenuHook : public TObject {
  CLASS(MenuHook, TObject)
 public:
  std::function<bool(const TMsg&)> takes;

 protected:
  void Destroy() override { UnhookWindowsHookEx(hook_); }

 private:
  void See(HookCall& call) {
    if (!IsMenuOpen()) return;
    call.Result = 1;  // also where a handler fails
    call.Result = takes({.Window = call.Window,
                         .Message = call.Message,
                         .WParam = call.WParam,
                         .LParam = call.LParam,
                         .Point = call.Point,
                         .By = PresentCause()});
  }

  const HHOOK hook_ =
      SetWindowsHookEx(WH_GETMESSAGE, HookRank::Bars, HookProcedure::Of<&MenuHook::See>(this));
};

// The chain of open menus and the loop that serves them.
class MenuRun : public TObject {
  CLASS(MenuRun, TObject)
 public:
  TMenuItem* Run(TMenuItem* root, const MenuPlace& place,
                 const std::function<bool(int, TPoint)>& move) {
    move_ = move;
    // What the mouse was doing ends here.
    if (const HWND holder = GetCapture()) SendMessage(holder, WM_CANCELMODE);
    mouse_.ListOpens();
    if (!Open(root, place)) return nullptr;
    if (place.selectFirst) windows_[0]->Step(+1);
    // The first menu holds the mouse, so that a press anywhere else is heard.
    openMenu->mouseHolder = windows_[0]->Handle();
    SetCapture(openMenu->mouseHolder);
    windows_[0]->OnMouseTaken = TNotifyEvent::Of<&MenuRun::Hide>(this);
    const ObjectLink menu(root);
    const AnotherProgram isLeft;
    if (place.isPassed) passed_ = place.beside;
    const auto hook = MakeOwned<MenuHook>();
    hook->takes = [this](const TMsg& message) { return Handle(message); };
    while (menu && IsMenuOpen()) {
      TMsg message;
      // A press outside must stay in the queue, so every message is looked at before it is taken.
      const bool hasCome = PeekMessage(message, {}, 0, 0, PM_NOREMOVE);
      // It is hidden then: what comes next is for others.
      if (!IsMenuOpen()) break;
      if (!hasCome) {
        if (isLeft()) break;
        WaitMessage();
        continue;
      }
      if (message.Message == WM_QUIT) break;
      if (PressOutside(message)) break;
      PeekMessage(message, message.Window, message.Message, message.Message, PM_REMOVE);
      DispatchMessage(message);
    }
    if (IsMenuOpen()) End();
    return chosen_.Get();
  }

 protected:
  void Destroy() override {
    StopTimer();
    CloseAbove(0);
    Application()->SetHint(hint_);
  }

 private:
  // False where all entries are hidden. The program hears of it first, and may change them.
  bool Open(TMenuItem* item, const MenuPlace& place) {
    const Alive alive(item);
    item->Prepare();
    if (!alive) return false;
    auto window = Owned<TMenuWindow>(New<TMenuWindow>(&TMenuWindow::CreateMenu, item));
    if (window->IsEmpty()) return false;
    windows_.push_back(window.release());
    windows_.back()->ShowAt(place);
    return true;
  }

  // A handler has begun a loop of its own: the menus can't go before it ends, and would lie above
  // its dialog.
  void Hide(TObject*) {
    StopTimer();
    for (TMenuWindow* window : windows_) ShowWindow(window->Handle(), SW_HIDE);
  }

  void CloseAbove(std::size_t count) {
    while (windows_.size() > count) {
      TMenuWindow* window = windows_.back();
      windows_.pop_back();
      Free(window);
    }
  }

  void OpenSubMenu(TMenuWindow* window, bool selectFirst) {
    TMenuItem* item = window->Selected();
    if (!item || item->Count() == 0 || !item->Enabled()) return;
    const auto level = Level(window);
    if (windows_.size() > level + 1 && windows_[level + 1]->Root() == item) return;
    CloseAbove(level + 1);
    if (Open(item, {.beside = window->SelectedOnScreen(), .toTheRight = true}) && selectFirst)
      windows_.back()->Step(+1);
  }

  std::size_t Level(TMenuWindow* window) const {
    return static_cast<std::size_t>(std::find(windows_.begin(), windows_.end(), window) -
                                    windows_.begin());
  }

  TMenuWindow* WindowAt(TPoint screen) const {
    for (auto i = windows_.rbegin(); i != windows_.rend(); ++i)
      if (PtInRect(GetWindowRect((*i)->WindowHandle()), screen)) return *i;
    return nullptr;
  }

  bool PressOutside(const TMsg& message) const {
    return IsMousePress(message.Message) && !WindowAt(message.Point) &&
           !PtInRect(passed_, message.Point);
  }

  void End() { ReleaseCapture(); }

  void StartTimer(int delay = kSubMenuDelay) {
    StopTimer();
    timer_ = EventLoop::Instance().StartTimer(delay,
                                              EventLoop::Callback::Of<&MenuRun::FollowMouse>(this));
  }
  void StopTimer() { EventLoop::Instance().StopTimer(std::exchange(timer_, 0)); }

  // The mouse has rested: the sub-menu of the entry below it opens, others close. An arrow scrolls.
  void FollowMouse() {
    StopTimer();
    TPoint point = GetCursorPos();
    TMenuWindow* window = WindowAt(point);
    if (!window) return;
    TMenuItem* item = window->Selected();
    const auto level = Level(window);
    if (windows_.size() > level + 1 && windows_[level + 1]->Root() == item) return;
    CloseAbove(level + 1);
    ScreenToClient(window->WindowHandle(), point);
    if (const int arrow = window->ArrowAt(point)) {
      window->ScrollByRows(arrow);
      return StartTimer(kScrollDelay);
    }
    OpenSubMenu(window, false);
  }

  void Choose(TMenuWindow* window, bool byKeyboard) {
    TMenuItem* item = window->Selected();
    if (!item || !item->Enabled()) return;
    if (item->Count() > 0) return OpenSubMenu(window, byKeyboard);
    chosen_ = item;
    End();
  }

  // True when the message is the menu's.
  bool Handle(const TMsg& message) {
    if (message.Message >= WM_MOUSEFIRST && message.Message <= WM_MOUSELAST) {
      HandleMouse(message);
      return true;
    }
    if (message.Message == WM_KEYDOWN || message.Message == WM_SYSKEYDOWN) {
      const int key = static_cast<int>(message.WParam);
      if (!HandleKey(key) && !TranslateMessage(message)) HandleLetter(LetterOf(key));
      return true;
    }
    if (message.Message == WM_CHAR || message.Message == WM_SYSCHAR) {
      HandleLetter(static_cast<char>(message.WParam));
      return true;
    }
    return message.Message == WM_KEYUP || message.Message == WM_SYSKEYUP;
  }

  void HandleMouse(const TMsg& message) {
    TMenuWindow* window = WindowAt(message.Point);
    if (!window) {
      if (PressOutside(message)) return End();  // another loop has taken it
      if (IsMousePress(message.Message)) passed_ = {};
      if (move_ && message.Message == WM_MOUSEMOVE && move_(0, message.Point)) End();
      return;
    }
    TPoint client = message.Point;
    ScreenToClient(window->WindowHandle(), client);
    if (message.Message == WM_MOUSEWHEEL) {
      CloseAbove(Level(window) + 1);
      window->ScrollByRows(-wheel_.Take({message.Message, message.WParam, message.LParam, 0}));
      window->Select(window->RowAt(client));
    } else if (message.Message == WM_MOUSEMOVE) {
      if (!mouse_.HasMoved()) return;
      const int row = window->RowAt(client);
      if (window->ArrowAt(client) && timer_ == 0) StartTimer();
      if (row == window->SelectedRow()) return;
      window->Select(row);
      for (std::size_t i = Level(window); i > 0; --i) windows_[i - 1]->Select(windows_[i]->Root());
      // The way to a sub-menu may cross other entries.
      StartTimer();
    } else if (message.Message == WM_LBUTTONUP || message.Message == WM_RBUTTONUP) {
      // The release of the press that opened the menu chooses nothing, nor does its slip.
      if (!mouse_.IsSlip(message.Point)) Choose(window, false);
    } else if (IsMousePress(message.Message)) {
      mouse_.NextPress();
      window->Select(window->RowAt(client));
    }
  }

  // False for a key that may be a letter. The others must leave no character behind.
  bool HandleKey(int key) {
    TMenuWindow* window = windows_.back();
    const bool inSubMenu = windows_.size() > 1;
    switch (key) {
      case VK_DOWN:
        window->Step(+1);
        return true;
      case VK_UP:
        window->Step(-1);
        return true;
      case VK_HOME:
      case VK_END:
        window->Select(-1);
        window->Step(key == VK_HOME ? +1 : -1);
        return true;
      case VK_RETURN:
        Choose(window, true);
        return true;
      case VK_ESCAPE:
        if (inSubMenu) {
          CloseAbove(windows_.size() - 1);
        } else {
          if (move_) move_(kMenuLeft, {});
          End();
        }
        return true;
      case VK_MENU:
      case VK_F10:
        End();
        return true;
      case VK_RIGHT:
        if (window->Selected() && window->Selected()->Count() > 0)
          OpenSubMenu(window, true);
        else if (move_ && move_(+1, {}))
          End();
        return true;
      case VK_LEFT:
        if (inSubMenu)
          CloseAbove(windows_.size() - 1);
        else if (move_ && move_(-1, {}))
          End();
        return true;
      default:
        return false;
    }
  }

  void HandleLetter(char letter) {
    TMenuWindow* window = windows_.back();
    if (window->SelectByLetter(letter)) Choose(window, true);
  }

  const std::string hint_ = Application()->Hint();  // entries show theirs meanwhile
  std::function<bool(int, TPoint)> move_;
  TRect passed_;  // the first press there means this menu
  EventLoop::TimerId timer_ = 0;
  WheelLines wheel_;
  RestingMouse mouse_;
  std::vector<TMenuWindow*> windows_;
  ObjectLink<TMenuItem> chosen_;
};

bool IsShortCutKey(const TMsg& message) {
  if (message.Message != WM_KEYDOWN) return false;
  const auto key = static_cast<int>(message.WParam);
  if (key >= VK_F1 && key <= VK_F1 + 23) return key != VK_F10;
  return GetKeyState(VK_CONTROL) < 0 && key != VK_CONTROL && key != VK_SHIFT;
}

// It is for others.
bool EndsReading(const TMsg& message) {
  return IsMousePress(message.Message) || IsShortCutKey(message);
}

}  // namespace

void ReadMenuKeys(const std::function<bool(int key, char letter)>& take,
                  const std::function<bool(TPoint screen, bool isRelease)>& mouse) {
  if (IsMenuOpen()) return;
  const ScopedValue open(openMenu, OpenMenu());
  const AnotherProgram isLeft;
  bool goesOn = true;
  const auto hook = MakeOwned<MenuHook>();
  hook->takes = [&](const TMsg& message) {
    if (EndsReading(message)) goesOn = false;  // in another loop, which has it
    if (!goesOn) return false;
    const auto key = static_cast<int>(message.WParam);
    switch (message.Message) {
      case WM_KEYDOWN:
      case WM_SYSKEYDOWN:
        // What may be a letter comes again as one, and so do Enter and Esc.
        if (!TranslateMessage(message)) goesOn = take(key, LetterOf(key));
        return true;
      case WM_CHAR:
      case WM_SYSCHAR:
        goesOn = key < ' ' ? take(key, 0) : take(0, static_cast<char>(key));
        return true;
      default:
        return message.Message == WM_KEYUP || message.Message == WM_SYSKEYUP;
    }
  };
  while (goesOn && !isLeft()) {
    TMsg message;
    if (!PeekMessage(message, {}, 0, 0, PM_NOREMOVE)) {
      WaitMessage();
      continue;
    }
    if (!goesOn || message.Message == WM_QUIT || EndsReading(message)) return;
    PeekMessage(message, message.Window, message.Message, message.Message, PM_REMOVE);
    DispatchMessage(message);
    const bool isRelease = message.Message == WM_LBUTTONUP || message.Message == WM_NCLBUTTONUP;
    if (isRelease || message.Message == WM_MOUSEMOVE || message.Message == WM_NCMOUSEMOVE)
      goesOn = mouse(message.Point, isRelease);
  }
}

TSize MenuSize(TMenuItem* root) {
  const Owned<TMenuWindow> menu(New<TMenuWindow>(&TMenuWindow::CreateMenu, root));
  return {menu->Width(), menu->Height()};
}

// Not while a handler runs a loop above it, which has the mouse then, or a window of its own. With
// the window that it came from it has gone.
bool IsMenuOpen() {
  if (!openMenu || (openMenu->activeWindow && !IsWindowVisible(openMenu->activeWindow)))
    return false;
  return openMenu->mouseHolder ? GetCapture() == openMenu->mouseHolder
                               : GetActiveWindow() == openMenu->activeWindow;
}

TMenuItem* RunMenu(TMenuItem* root, const MenuPlace& place,
                   const std::function<bool(int, TPoint)>& move) {
  if (IsMenuOpen()) return nullptr;
  const ScopedValue open(openMenu, OpenMenu());
  return MakeOwned<MenuRun>()->Run(root, place, move);
}
