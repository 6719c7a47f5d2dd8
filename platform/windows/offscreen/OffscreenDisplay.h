#pragma once

#include <functional>
#include <map>

#include "DisplayDevice.h"
#include "PictureFiles.h"

// A desktop in memory, for tests. Its user is plain calls, its screen can be read and saved, and
// its time stands still until the program would sleep: then the next step of the script runs, or
// the clock jumps to the next timer. A program that nothing can wake is an error.
class OffscreenDisplay final : public DisplayDevice {
 public:
  explicit OffscreenDisplay(std::vector<DeviceMonitor> monitors = {
                                {{0, 0, 1280, 960}, {0, 0, 1280, 920}, true}});
  ~OffscreenDisplay() override;

  // --- The user. Events wait in the queue until the program asks for them. ---
  void MoveMouse(TPoint screen);
  void PressButton(int button = 1);
  void ReleaseButton(int button = 1);
  void Click(TPoint screen, int button = 1);
  void DoubleClick(TPoint screen);
  void Wheel(int delta);
  void HoldKeys(const DeviceModifiers& modifiers);  // shift, control, alt, from now on
  void PressKey(int key);
  void ReleaseKey(int key);
  void TypeKey(int key);  // press and release
  void TypeText(std::u16string_view text);
  void Scan(std::u16string_view text);  // as a barcode scanner types, Enter behind it
  void ToggleKey(int key);  // Caps, Num, Scroll Lock
  // What the keys A to Z type from now on: another alphabet.
  void SetLetters(std::u16string letters) { letters_ = std::move(letters); }
  // What the window manager lets the user do.
  void ClickFrame(DeviceWindow window);    // activates it
  void ChooseByKeys(DeviceWindow window);  // Alt+Tab
  void DragWindow(DeviceWindow window, const TRect& client);
  void CloseWindow(DeviceWindow window);
  void LeaveProgram();  // another program gets the keyboard
  void SetActivatesRaised(bool value) { activatesRaised_ = value; }  // some window managers do
  void SetMonitors(std::vector<DeviceMonitor> monitors);
  void PutIntoClipboard(std::vector<ClipboardItem> items);         // by another program
  void LimitMemory(std::int64_t pixels) { mostPixels_ = pixels; }  // for one window

  // Runs when the program would sleep, one step each time: the way into modal loops.
  void WhenIdle(std::function<void()> step) { script_.push_back(std::move(step)); }
  void Advance(int milliseconds) { now_ += milliseconds; }

  // --- What came of it ---
  PixelImage Screen() const;
  PixelImage Screen(const TRect& area) const;
  // As shown: 0x00RRGGBB.
  std::uint32_t PixelAt(TPoint screen) const;
  // The topmost window at a point; 0 for the desktop.
  DeviceWindow WindowAt(TPoint screen) const;
  DeviceWindow FocusWindow() const { return focus_; }
  DeviceCursor CursorAt(TPoint screen) const;
  std::int64_t PresentedPixels() const { return presentedPixels_; }
  int Wakes() const { return wakes_; }
  int Beeps() const { return beeps_; }

  // --- DisplayDevice ---
  std::int64_t Now() override { return now_; }
  std::int64_t CalendarTime() override { return started_ + now_; }
  void Wait(std::int64_t until, std::span<const int> files) override;
  void SetEvents(DeviceEvents* events) override { events_ = events; }
  void Dispatch() override;
  bool HasEvents() override { return !waiting_.empty(); }
  DeviceWindow MakeWindow(const DeviceWindowKind& kind, const TRect& client) override;
  void EndWindow(DeviceWindow window) override;
  void SetKind(DeviceWindow window, const DeviceWindowKind& kind) override;
  void SetBounds(DeviceWindow window, const TRect& client) override;
  void SetSizeLimits(DeviceWindow, TSize, TSize) override {}
  void SetTitle(DeviceWindow window, const std::u16string& title) override;
  void SetIcon(DeviceWindow, std::span<const PixelBuffer>) override {}
  void Show(DeviceWindow window, bool activate) override;
  void Hide(DeviceWindow window) override;
  void SetState(DeviceWindow window, bool minimized, bool maximized) override;
  bool DragFrame(DeviceWindow, TPoint, TPoint) override { return false; }
  void Activate(DeviceWindow window) override;
  void Raise(DeviceWindow window) override;
  void Lower(DeviceWindow window) override;
  bool BlendsWindows() override { return true; }
  void SetOpacity(DeviceWindow window, std::uint8_t alpha) override;
  void SetShape(DeviceWindow window, std::span<const TRect> rects, bool whole) override;
  bool WasThere(DeviceWindow window, const DeviceMouse& event) override;
  PixelBuffer Pixels(DeviceWindow window) override;
  void Present(DeviceWindow window, std::span<const TRect> areas) override;
  TRect FrameWidths(DeviceWindow window) override;
  TRect UsualFrame(DeviceWindowKind::Frame frame) override { return FrameOf({.frame = frame}); }
  void SetCursor(DeviceWindow window, DeviceCursor cursor, const DeviceCursorPicture*) override;
  void GrabMouse(DeviceWindow window) override { grab_ = window; }
  void ReleaseMouse() override;
  TPoint MousePosition() override { return mouse_; }
  bool IsKeyDown(int key) override { return down_[static_cast<std::size_t>(key & 255)]; }
  bool IsKeyToggled(int key) override { return toggled_[static_cast<std::size_t>(key & 255)]; }
  char16_t KeyCharacter(int key) override;
  int CharacterKey(char16_t character) override;
  std::vector<DeviceMonitor> Monitors() override { return monitors_; }
  void SetClipboard(std::vector<ClipboardItem> items) override { clipboard_ = std::move(items); }
  std::vector<std::string> ClipboardTypes() override;
  std::string ClipboardData(const std::string& mimeType) override;
  void SetSelectedText(const std::string& text) override { selectedText_ = text; }
  std::string SelectedText() override { return selectedText_; }
  void Beep() override { ++beeps_; }
  void SetCaret(DeviceWindow, TPoint) override {}

 private:
  struct Window {
    DeviceWindowKind kind;
    TRect client;
    TRect restored;
    std::u16string title;
    std::vector<std::uint32_t> pixels;  // what the program draws into
    std::vector<std::uint32_t> shown;   // what it has presented
    std::vector<TRect> shape;
    bool shaped = false;
    bool visible = false;
    std::uint64_t shownAt = 0;
    bool maximized = false;  // a hidden one will be
    std::uint8_t alpha = 255;
    DeviceCursor cursor = DeviceCursor::Arrow;

    TRect Outer(const TRect& frame) const;
    bool Contains(TPoint screen) const;
  };

  Window* Find(DeviceWindow window);
  bool HasMenu() const;
  void PutOnTop(DeviceWindow window);
  static TRect FrameOf(const DeviceWindowKind& kind);
  void Resize(Window& window, const TRect& client);
  void Report(std::function<void(DeviceEvents&)> event) { waiting_.push_back(std::move(event)); }
  void ReportMouse(MouseAction action, int button, int delta);
  void ReportLeaving();
  void MoveFocus(DeviceWindow window);
  void DrawWindow(const Window& window, PixelImage& screen, TPoint origin) const;
  DeviceModifiers Modifiers() const;
  char16_t Character(int key) const;
  void SendKey(int key, bool pressed, std::u16string text);

  std::map<DeviceWindow, Window> windows_;
  std::vector<DeviceWindow> order_;  // the topmost first
  std::vector<DeviceMonitor> monitors_;
  std::vector<ClipboardItem> clipboard_;
  std::string selectedText_;
  std::vector<std::function<void(DeviceEvents&)>> waiting_;
  std::deque<std::function<void()>> script_;
  DeviceEvents* events_ = nullptr;
  std::uint64_t moment_ = 0;  // how many windows have been shown
  DeviceWindow last_ = 0;
  DeviceWindow focus_ = 0;
  DeviceWindow grab_ = 0;
  DeviceWindow under_ = 0;
  TPoint mouse_{-1, -1};
  bool down_[256] = {};
  bool toggled_[256] = {};
  std::u16string letters_ = u"abcdefghijklmnopqrstuvwxyz";
  bool isScanning_ = false;
  bool activatesRaised_ = false;
  std::int64_t now_ = 1000;
  const std::int64_t started_ = LoopClock::CalendarTime();
  std::int64_t presentedPixels_ = 0;
  std::int64_t mostPixels_ = 100'000'000;
  int wakes_ = 0;
  int beeps_ = 0;
};
