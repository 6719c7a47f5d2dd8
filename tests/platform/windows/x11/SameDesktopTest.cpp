#include <functional>

#include "DesktopTest.h"
#include "Input.h"
#include "Messages.h"
#include "TestDesktop.h"
#include "TestWindow.h"

// The off-screen desktop stands for the real one in nearly all tests. So a small program is driven
// through the same steps on both, and must get the same messages and show the same pictures.

namespace {

class Person {
 public:
  virtual ~Person() = default;
  virtual void MoveMouse(TPoint screen) = 0;
  virtual void Press(int button) = 0;
  virtual void Release(int button) = 0;
  virtual void TypeKey(char letter) = 0;
  // The window that the window manager shows as the active one.
  virtual void Close() = 0;
  // Until nothing more comes of it.
  virtual void Wait() = 0;
  virtual std::vector<std::uint32_t> Look(const TRect& area) = 0;
};

class OffscreenPerson : public Person {
 public:
  OffscreenPerson() {
    OpenDisplay(std::make_unique<OffscreenDisplay>(
        std::vector<DeviceMonitor>{{TestDesktop::kRight, TestDesktop::kRight, true},
                                   {TestDesktop::kLeft, TestDesktop::kLeftWorkArea, false}}));
  }
  ~OffscreenPerson() override { CloseDisplay(); }
  void MoveMouse(TPoint screen) override { Display().MoveMouse(screen); }
  void Press(int button) override { Display().PressButton(button); }
  void Release(int button) override { Display().ReleaseButton(button); }
  void TypeKey(char letter) override { Display().TypeKey(letter - 'a' + 'A'); }
  void Close() override { Display().CloseWindow(Display().FocusWindow()); }
  void Wait() override {
    ProcessMessages();
    Display().Advance(1000);
  }
  std::vector<std::uint32_t> Look(const TRect& area) override {
    std::vector<std::uint32_t> pixels;
    for (int y = area.Top; y < area.Bottom; ++y) {
      for (int x = area.Left; x < area.Right; ++x) pixels.push_back(Display().PixelAt({x, y}));
    }
    return pixels;
  }

 private:
  static OffscreenDisplay& Display() { return *static_cast<OffscreenDisplay*>(GetDisplay()); }
};

class X11Person : public Person {
 public:
  X11Person() {
    desktop_.SplitScreen();
    std::string error;
    OpenDisplay(MakeX11Display(error));
  }
  ~X11Person() override { CloseDisplay(); }
  void MoveMouse(TPoint screen) override {
    Shell("xdotool mousemove " + std::to_string(screen.X) + " " + std::to_string(screen.Y));
  }
  void Press(int button) override { Shell("xdotool mousedown " + Name(button)); }
  void Release(int button) override { Shell("xdotool mouseup " + Name(button)); }
  void TypeKey(char letter) override { Shell(std::string("xdotool key ") + letter); }
  void Close() override {
    X11Connection& connection = desktop_.Connection();
    const std::vector<long> active =
        connection.Numbers(connection.Root(), "_NET_ACTIVE_WINDOW", XA_WINDOW);
    connection.AskManager(active.at(0), "_NET_CLOSE_WINDOW", {});
    XFlush(connection.Get());
  }
  void Wait() override { desktop_.Settle(*GetDisplay(), &ProcessMessages); }
  std::vector<std::uint32_t> Look(const TRect& area) override { return desktop_.Screenshot(area); }

 private:
  static std::string Name(int button) { return std::to_string(button == 2 ? 3 : 1); }

  TestDesktop desktop_;
};

// A form with two fields, a menu that closes on a press elsewhere, and a dialog.
struct Program {
  static constexpr TRect kClient = {100, 100, 400, 300};
  static constexpr TRect kDialog = {550, 150, 650, 250};

  Owned<TestWindow> form = Make("form", kClient, RGB(200, 210, 220), WS_CAPTION | WS_THICKFRAME);
  Owned<TestWindow> left =
      MakeOwned<TestWindow>(TRect{10, 10, 140, 60}, RGB(255, 0, 0), form.get());
  Owned<TestWindow> right =
      MakeOwned<TestWindow>(TRect{160, 10, 290, 60}, RGB(0, 255, 0), form.get());
  Owned<TestWindow> menu;
  Owned<TestWindow> dialog;

  Program() {
    left->name = "left";
    right->name = "right";
  }

  static Owned<TestWindow> Make(const std::string& name, TRect client, COLORREF colour,
                                std::uint32_t style, HWND owner = {}, int classStyle = 0) {
    AdjustWindowRectEx(client, style, 0);
    TCreateParams params;
    params.Style = style | WS_POPUP | WS_CLIPCHILDREN;
    params.X = client.Left;
    params.Y = client.Top;
    params.Width = client.Width();
    params.Height = client.Height();
    params.WndParent = owner;
    params.WindowClass.Style |= classStyle;
    auto window = MakeOwned<TestWindow>();
    window->name = name;
    window->CreateFrom(params, colour);
    return window;
  }

  void OpenMenu() {
    // In the corner of the monitor that the form stands on.
    const TRect area = MonitorFromWindow(*form).WorkArea;
    menu = Make("menu", Bounds(area.Right - 100, area.Bottom - 100, 100, 100), RGB(0, 0, 255), 0,
                *form, CS_SAVEBITS);
    menu->onMessage = [](TMessage& message) {
      if (message.Msg == WM_MOUSEACTIVATE) message.Result = MA_NOACTIVATE;
      return message.Msg == WM_MOUSEACTIVATE;
    };
    ShowWindow(*menu, SW_SHOWNOACTIVATE);
  }
  void OpenDialog() {
    EnableWindow(*form, false);
    dialog = Make("dialog", kDialog, RGB(255, 255, 0), WS_CAPTION, *form);
    ShowWindow(*dialog, SW_SHOW);
  }
};

struct Step {
  const char* name;
  std::function<void(Person&, Program&)> act;
};

const Step kSteps[] = {
    {"show", [](Person&, Program& p) { ShowWindow(*p.form, SW_SHOW); }},
    {"enter",
     [](Person& person, Program&) {
       person.MoveMouse({120, 120});
     }},
    {"press", [](Person& person, Program&) { person.Press(1); }},
    {"release", [](Person& person, Program&) { person.Release(1); }},
    {"focus", [](Person&, Program& p) { SetFocus(*p.right); }},
    {"type", [](Person& person, Program&) { person.TypeKey('k'); }},
    {"move on",  // or the next press may be a double click
     [](Person& person, Program&) {
       person.MoveMouse({140, 130});
     }},
    {"drag",
     [](Person& person, Program& p) {
       SetCapture(*p.left);
       person.Press(1);
     }},
    {"drag out",
     [](Person& person, Program&) {
       person.MoveMouse({600, 500});
     }},
    {"drop", [](Person& person, Program&) { person.Release(1); }},
    {"end capture", [](Person&, Program&) { ReleaseCapture(); }},
    {"menu", [](Person&, Program& p) { p.OpenMenu(); }},
    {"over the menu",
     [](Person& person, Program&) {
       person.MoveMouse({420, 480});
     }},
    {"menu press", [](Person& person, Program&) { person.Press(1); }},
    {"menu release", [](Person& person, Program&) { person.Release(1); }},
    {"leave the menu",
     [](Person& person, Program&) {
       person.MoveMouse({600, 500});
     }},
    {"press outside", [](Person& person, Program&) { person.Press(1); }},
    {"release outside", [](Person& person, Program&) { person.Release(1); }},
    {"close the menu", [](Person&, Program& p) { p.menu = nullptr; }},
    {"come back",
     [](Person& person, Program&) {
       person.MoveMouse({120, 120});
     }},
    {"press again",
     [](Person& person, Program&) {
       person.Press(1);
       person.Release(1);
     }},
    {"menu with capture",
     [](Person&, Program& p) {
       p.OpenMenu();
       SetCapture(*p.menu);
     }},
    {"leave all",
     [](Person& person, Program&) {
       person.MoveMouse({600, 500});
     }},
    {"close it there", [](Person&, Program& p) { p.menu = nullptr; }},
    {"dialog", [](Person&, Program& p) { p.OpenDialog(); }},
    {"press the blocked form",
     [](Person& person, Program&) {
       person.MoveMouse({380, 280});
       person.Press(1);
       person.Release(1);
     }},
    {"close the dialog", [](Person& person, Program&) { person.Close(); }},
    {"end the dialog",
     [](Person&, Program& p) {
       EnableWindow(*p.form, true);
       p.dialog = nullptr;
     }},
    {"size",
     [](Person&, Program& p) {
       const TRect r = GetWindowRect(*p.form);
       MoveWindow(*p.form, r.Left, r.Top, r.Width() + 20, r.Height() + 10);
     }},
    {"hide", [](Person&, Program& p) { ShowWindow(*p.form, SW_HIDE); }},
};

struct Result {
  std::string step;
  std::string messages;
  std::vector<std::uint32_t> picture;
};

// The client areas of all windows that are there.
std::vector<std::uint32_t> Look(Person& person, const Program& program) {
  std::vector<std::uint32_t> picture;
  for (const TestWindow* window : {program.form.get(), program.menu.get(), program.dialog.get()}) {
    if (!window || !IsWindowVisible(*window)) continue;
    TRect area = GetClientRect(*window);
    MapWindowPoints(*window, {}, area);
    const std::vector<std::uint32_t> part = person.Look(area);
    picture.insert(picture.end(), part.begin(), part.end());
  }
  return picture;
}

std::vector<Result> Drive(Person& person) {
  std::vector<Result> results;
  Program program;
  TakeLog();
  for (const Step& step : kSteps) {
    step.act(person, program);
    person.Wait();
    results.push_back({step.name, TakeLog(), Look(person, program)});
  }
  return results;
}

TEST(SameDesktopTest, OffscreenAndX11GiveTheSameMessagesAndPictures) {
  std::vector<Result> offscreen;
  std::vector<Result> real;
  {
    OffscreenPerson person;
    offscreen = Drive(person);
  }
  {
    X11Person person;
    real = Drive(person);
  }
  for (std::size_t i = 0; i < offscreen.size(); ++i) {
    EXPECT_EQ(offscreen[i].messages, real[i].messages) << real[i].step;
    EXPECT_TRUE(offscreen[i].picture == real[i].picture) << real[i].step;
  }
}

// The program ends as it does otherwise, its windows and settings put away.
void QuitWithoutServer() {
  auto desktop = std::make_unique<TestDesktop>();
  std::string error;
  OpenDisplay(MakeX11Display(error));
  auto form = Program::Make("form", Program::kClient, 0, WS_CAPTION);
  ShowWindow(*form, SW_SHOW);
  desktop->KillServer();
  TMsg message;
  while (GetMessage(message) > 0) DispatchMessage(message);
  form = nullptr;
  CloseDisplay();
  std::fputs("closed\n", stderr);
  std::exit(static_cast<int>(message.WParam));
}

TEST(LostDesktopTest, TheProgramQuits) {
  testing::GTEST_FLAG(death_test_style) = "threadsafe";
  EXPECT_EXIT(QuitWithoutServer(), testing::ExitedWithCode(1),
              "^The X server has ended the connection.\nclosed\n$");
}

}  // namespace
