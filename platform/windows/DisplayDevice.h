#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "DrawTarget.h"
#include "EventLoop.h"

// What the window layer needs of a desktop. There are two: x11/ and offscreen/, the tests'. Only
// top-level windows are known here; child windows are the layer's own. Coordinates are the
// desktop's pixels, keys are the layer's key codes (VK_…), texts are wide.

using DeviceWindow = std::uint32_t;  // 0: none

struct DeviceMonitor {
  TRect bounds;
  TRect workArea;  // without the desktop's bars
  bool primary = false;
};

struct DeviceWindowKind {
  enum Frame : std::uint8_t { NoFrame, Fixed, Sizeable, Dialog, FixedTool, SizeableTool };
  Frame frame = Sizeable;
  // The program draws the caption and the edges. In all else it is the desktop's window.
  bool ownFrame = false;
  bool popup = false;  // placed and stacked by the program alone: menus, hints, drop-down lists
  bool topmost = false;
  bool modal = false;  // the program's other windows wait for it
  bool takesFocus = true;
  bool blended = false;  // the pixels' alpha (premultiplied) shows what lies below
  // A popup that a press elsewhere closes (a menu, a drop-down list). While it is shown, mouse
  // events outside the program's windows are reported as well, with no window.
  bool hearsOutside = false;
  DeviceWindow owner = 0;  // stays above it and goes with it
  bool IsTool() const { return frame == FixedTool || frame == SizeableTool; }
  bool operator==(const DeviceWindowKind&) const = default;
};

enum class DeviceCursor : std::uint8_t {
  Arrow,
  IBeam,
  Wait,
  Cross,
  UpArrow,
  SizeNWSE,
  SizeNESW,
  SizeWE,
  SizeNS,
  SizeAll,
  No,
  Hand,
  Help,
  AppStarting,
  HSplit,
  VSplit,
  Hidden,
  Picture
};

struct DeviceCursorPicture {
  PixelBuffer pixels;  // not premultiplied
  TPoint hotSpot;
};

// Held while the event happened, whatever the keyboard does now.
struct DeviceModifiers {
  bool shift = false;
  bool control = false;
  bool alt = false;
};

// WheelAcross: a wheel or touchpad moved to the side.
enum class MouseAction : std::uint8_t { Move, Down, Up, Wheel, WheelAcross };

struct DeviceMouse {
  DeviceWindow window = 0;  // the one under the mouse, or the one that grabs it
  MouseAction action = MouseAction::Move;
  int button = 0;  // 1 left, 2 right, 3 middle
  // Those that are held, by their numbers: a release outside of the program is told by no event.
  bool held[4] = {};
  int wheelDelta = 0;  // 120 a notch, positive away from the user, or to the right
  TPoint screen;
  DeviceModifiers modifiers;
  std::uint32_t time = 0;    // milliseconds, for double clicks
  std::uint64_t moment = 0;  // see DisplayDevice::WasThere
};

struct DeviceKey {
  DeviceWindow window = 0;
  bool down = true;
  bool repeated = false;
  int key = 0;  // VK_…, 0 for text alone (an input method's)
  int scanCode = 0;
  DeviceModifiers modifiers;  // without the effect of this key itself
  // At the press: no other key or button is held. At the release: nobody else has used the mouse
  // since, as window managers do with some keys.
  bool alone = true;
  // Right behind a letter, quicker than hands are: a barcode scanner types, or another tool.
  bool scanned = false;
  bool forDesktop = false;  // its release: the window manager reads a shortcut with it, as Alt+Tab
  std::uint32_t time = 0;   // milliseconds; the program may hear of it later
  std::u16string text;      // what the key types, after dead keys and the input method
};

// Where a device reports; the window layer implements it. Called from DisplayDevice::Dispatch only.
class DeviceEvents {
 public:
  virtual void MouseEvent(const DeviceMouse& event) = 0;
  virtual void KeyEvent(const DeviceKey& event) = 0;
  // Between two windows of the program only the new one's gain is told: a loss means that another
  // program has the keyboard now. That of no window: it keeps it, whoever was to be activated.
  virtual void FocusChanged(DeviceWindow window, bool focused) = 0;
  // The window manager has moved or sized a window, or given it another frame. Its Pixels have the
  // new size already.
  virtual void BoundsChanged(DeviceWindow window, const TRect& client) = 0;
  virtual void StateChanged(DeviceWindow window, bool minimized, bool maximized) = 0;
  virtual void CloseRequested(DeviceWindow window) = 0;
  virtual void MouseLeft(DeviceWindow window) = 0;
  // The desktop has hidden the window that had grabbed it: nobody here hears of the release.
  virtual void GrabLost() = 0;
  virtual void MonitorsChanged() = 0;
  // Another program owns the clipboard now.
  virtual void ClipboardLost() = 0;
  // The desktop is gone, for good; all calls still do no harm. The program is to end with exit code
  // 1: the next Wait does it if nobody else has.
  virtual void DesktopLost() = 0;

 protected:
  ~DeviceEvents() = default;
};

// One form of the clipboard's content: "text/plain;charset=utf-8", "image/png", "image/bmp".
struct ClipboardItem {
  std::string mimeType;
  std::string bytes;
};

class DisplayDevice : public LoopClock {
 public:
  virtual void SetEvents(DeviceEvents* events) = 0;
  // Reports everything that has arrived, without waiting. Wait (of LoopClock) also ends when
  // something arrives.
  virtual void Dispatch() = 0;
  virtual bool HasEvents() = 0;

  // `client` is the area that the program draws; a window manager's frame lies around it.
  virtual DeviceWindow MakeWindow(const DeviceWindowKind& kind, const TRect& client) = 0;
  virtual void EndWindow(DeviceWindow window) = 0;
  virtual void SetKind(DeviceWindow window, const DeviceWindowKind& kind) = 0;
  virtual void SetBounds(DeviceWindow window, const TRect& client) = 0;
  virtual void SetSizeLimits(DeviceWindow window, TSize least, TSize greatest) = 0;  // 0: no limit
  virtual void SetTitle(DeviceWindow window, const std::u16string& title) = 0;
  virtual void SetIcon(DeviceWindow window, std::span<const PixelBuffer> sizes) = 0;
  virtual void Show(DeviceWindow window, bool activate) = 0;
  virtual void Hide(DeviceWindow window) = 0;
  virtual void SetState(DeviceWindow window, bool minimized, bool maximized) = 0;
  // The held mouse moves the window or sizes it from now on, as it does with all windows of the
  // desktop: they snap and tile. `edges` are those that follow, -1 left or top, 1 right or bottom;
  // (0, 0) is the whole window. False when the desktop can't do that.
  virtual bool DragFrame(DeviceWindow window, TPoint edges, TPoint mouse) = 0;
  // Asks the desktop for the keyboard. The layer routes keys to its own focus window, so a popup
  // needs none of its own: it asks for its owner's.
  virtual void Activate(DeviceWindow window) = 0;
  virtual void Raise(DeviceWindow window) = 0;
  virtual void Lower(DeviceWindow window) = 0;
  // Whether `blended` windows can be shown; without, their users draw something else.
  virtual bool BlendsWindows() = 0;
  virtual void SetOpacity(DeviceWindow window, std::uint8_t alpha) = 0;
  // The part of the window that exists, as rectangles; empty span and `whole`: all of it.
  virtual void SetShape(DeviceWindow window, std::span<const TRect> rects, bool whole) = 0;
  // Whether the window stood there when the event happened; the program may take that much later.
  virtual bool WasThere(DeviceWindow window, const DeviceMouse& event) = 0;
  // The device's own memory for the window's pixels, of the client area's size; valid until the
  // next SetBounds or BoundsChanged. What both sizes have keeps its pixels. The layer draws into it
  // and then presents what changed.
  virtual PixelBuffer Pixels(DeviceWindow window) = 0;
  virtual void Present(DeviceWindow window, std::span<const TRect> areas) = 0;
  // The frame's widths around the client area: left, top, right, bottom.
  virtual TRect FrameWidths(DeviceWindow window) = 0;
  // Those that a window with such a frame would get.
  virtual TRect UsualFrame(DeviceWindowKind::Frame frame) = 0;

  virtual void SetCursor(DeviceWindow window, DeviceCursor cursor,
                         const DeviceCursorPicture* picture) = 0;
  // All mouse events go to this window until Release, also those outside the program's windows.
  virtual void GrabMouse(DeviceWindow window) = 0;
  virtual void ReleaseMouse() = 0;
  virtual TPoint MousePosition() = 0;
  virtual bool IsKeyDown(int key) = 0;               // now, mouse buttons too
  virtual bool IsKeyToggled(int key) = 0;            // Caps, Num, Scroll Lock
  virtual char16_t KeyCharacter(int key) = 0;        // unshifted; 0 for none
  virtual int CharacterKey(char16_t character) = 0;  // low byte the key; 0 for none

  virtual std::vector<DeviceMonitor> Monitors() = 0;
  virtual void SetClipboard(std::vector<ClipboardItem> items) = 0;
  virtual std::vector<std::string> ClipboardTypes() = 0;
  virtual std::string ClipboardData(const std::string& mimeType) = 0;
  // What is selected, in UTF-8: the middle button pastes it, in any program.
  virtual void SetSelectedText(const std::string& text) = 0;
  virtual std::string SelectedText() = 0;
  virtual void Beep() = 0;
  // For the input method's window.
  virtual void SetCaret(DeviceWindow window, TPoint position) = 0;
};

// Nil, with the reason in one line, when there is no X server.
std::unique_ptr<DisplayDevice> MakeX11Display(std::string& error);
