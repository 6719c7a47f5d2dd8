#pragma once

#include <array>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "Rect.h"
#include "X11.h"

// The connection to the X server, and what every part of the display asks of it. An error of the
// server is never the program's end: most mean that another program's window has gone.
class X11Connection {
 public:
  // Nil, with the reason, when there is no server.
  static std::unique_ptr<X11Connection> Open(std::string& error);
  ~X11Connection();
  X11Connection(const X11Connection&) = delete;
  X11Connection& operator=(const X11Connection&) = delete;

  ::Display* Get() const { return display_; }
  ::Window Root() const { return root_; }
  // Never shown; it speaks for the program: its clipboard, its group of windows, its clock.
  ::Window Utility() const { return utility_; }
  int File() const { return ConnectionNumber(display_); }
  // The server has gone. Xlib would loop or crash when its buffer is full, so nothing is sent any
  // more: what asks for something here gets an empty answer, and others ask this first.
  bool IsLost() const { return lost_; }

  Atom AtomOf(std::string_view name);
  std::string NameOf(Atom atom);

  void SetNumbers(::Window window, const char* property, Atom type, std::span<const long> values);
  void SetText(::Window window, const char* property, const std::string& utf8);
  // Empty when there is no such property.
  std::vector<long> Numbers(::Window window, const char* property, Atom type);

  // A request to the window manager about a window.
  void AskManager(::Window about, const char* message, std::array<long, 5> data);
  bool HasManager();
  bool ManagerSupports(const char* hint);

  using Match = std::function<bool(const XEvent&)>;
  // Waits for an event that fits; false after that many milliseconds. The first takes it out of the
  // queue, the second leaves it there, to be handled in its turn.
  bool TakeEvent(XEvent& event, const Match& match, int milliseconds);
  bool AwaitEvent(const Match& match, int milliseconds);
  // Asks again with each event that comes.
  bool WaitUntil(const std::function<bool()>& done, int milliseconds);

  // The mouse now, on the screen and in a window.
  struct Pointer {
    TPoint screen;
    TPoint inside;
    ::Window child = 0;  // of that window, under the mouse
    unsigned state = 0;  // buttons and modifiers held
  };
  Pointer QueryPointer(::Window window);

  // The server's time, for claims on the clipboard.
  ::Time ServerTime();
  // Of the last key or button.
  ::Time UserTime() const { return userTime_; }
  void SetUserTime(::Time time) {
    userTime_ = time;
    isLeft_ = false;
  }
  // Somebody has gone from here to another program. What comes by itself leaves him the keyboard.
  bool IsLeft();
  void Leave() { isLeft_ = true; }

  // Whether the server refuses any of the requests that `requests` makes.
  bool Refuses(const std::function<void()>& requests);

 private:
  explicit X11Connection(::Display* display);

  ::Display* display_;
  ::Window root_;
  ::Window utility_ = 0;
  ::Time userTime_ = 0;
  bool isLeft_ = false;
  bool lost_ = false;
  std::unordered_map<std::string, Atom> atoms_;
};
