#pragma once

#include "DisplayDevice.h"
#include "X11Surface.h"

// A top-level window, and what it tells the window manager about itself.
class X11Window {
 public:
  X11Window(X11Connection& connection, const DeviceWindowKind& kind, const TRect& client);
  ~X11Window();
  X11Window(const X11Window&) = delete;
  X11Window& operator=(const X11Window&) = delete;

  ::Window Id() const { return id_; }
  const DeviceWindowKind& Kind() const { return kind_; }
  const TRect& Client() const { return client_; }
  bool IsShown() const { return shown_; }
  // The number of the request that has shown it: events from before have a lower one.
  unsigned long ShownAt() const { return shownAt_; }
  // Shown, and to hear of presses elsewhere.
  bool IsMenu() const { return shown_ && kind_.popup && kind_.hearsOutside; }
  bool IsMinimized() const { return minimized_; }
  bool IsMaximized() const { return maximized_; }
  TRect FrameWidths() const { return IsFramed() ? frame_ : TRect(); }
  PixelBuffer Pixels() const { return surface_.Pixels(); }

  void SetKind(const DeviceWindowKind& kind);
  void TellOwner();
  void SetBounds(const TRect& client);
  void SetSizeLimits(TSize least, TSize greatest);
  void SetTitle(const std::string& utf8);
  void SetIcon(std::span<const PixelBuffer> sizes);
  void SetOpacity(std::uint8_t alpha);
  void SetShape(std::span<const TRect> rects, bool whole);
  void SetCursor(::Cursor cursor);
  void Show(bool activate);
  // Its own, if it has it.
  void PassKeyboard(const X11Window& next);
  void Hide();
  void SetState(bool minimized, bool maximized);
  void Activate();
  void Raise();
  void Lower();
  void Present(std::span<const TRect> areas);
  // The server has lost what was there.
  void Exposed(const TRect& area);

  // What the server reports; each answers whether the program is to hear of it.
  bool Mapped();
  bool Configured(XConfigureEvent event);
  bool FrameChanged();
  // The window manager ends, perhaps before the program: what is stored now is for the next one.
  bool FrameLeft();
  bool StateChanged();
  // A fixed window was maximized, or is so no longer.
  void HoldSize();
  // The window manager wants to know when the window has been painted in its new size.
  void WantsPainted(const XClientMessageEvent& request);
  void Painted();

 private:
  bool IsFramed() const;
  // Nobody sizes it, but it can be maximized.
  bool IsFixed() const;
  void Make();
  void Resize(TSize size);
  void MapPopup();
  void TellKind();
  void TellSize(bool isMaximized);
  void TellState();
  void AskState(bool set, const char* first, const char* second = nullptr);
  void GuessFrame();

  X11Connection& connection_;
  DeviceWindowKind kind_;
  TRect client_;
  XVisualInfo visual_;
  X11Surface surface_;
  ::Colormap colors_ = 0;  // only for another visual than the desktop's
  ::Window id_ = 0;
  ::Cursor cursor_ = 0;
  TRect frame_;
  TRect lastFrame_;    // that was more than nothing
  TRect normalFrame_;  // while it isn't maximized
  TSize pictured_;     // how far the pixels hold a picture
  TSize least_;
  TSize greatest_;
  bool shown_ = false;
  unsigned long shownAt_ = 0;
  bool mapped_ = false;
  bool minimized_ = false;
  bool maximized_ = false;
  bool activateWhenMapped_ = false;
  unsigned long lastMove_ = 0;  // request number of our own last change of bounds
  XSyncCounter painted_ = 0;
  XSyncValue paintedValue_ = {};
  bool wantsPainted_ = false;
};
