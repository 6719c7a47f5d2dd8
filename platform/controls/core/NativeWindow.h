#pragma once

#include "GdiObjects.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "WindowApi.h"

// What stands behind a native field or list: made with its window, it sorts the window's messages.
// Here is what they share: asking for colours, painting, the border that shows mouse and focus.
class NativeWindow : public TObject {
  CLASS(NativeWindow, TObject)
 public:
  virtual void Attach(HWND window) { window_ = window; }
  virtual void Handle(TMessage& message) { Default(message); }

 protected:
  // True when the message needs nothing more.
  bool LookMessage(TMessage& message);
  void Default(TMessage& message) { DefaultWindowProc(window_, message); }
  // `dc` has the colours that the parent has chosen and the window's font.
  virtual void PaintClient(HDC dc, const TRect& update) {}
  // The parent is asked by this message.
  virtual std::uint32_t ColorMessage() const { return WM_CTLCOLORSTATIC; }
  virtual int FrameState() const;
  void PaintFrame(HDC dc = {}, bool clientIsNext = false);

  bool IsFocused() const { return focused_; }  // also when it was only told so
  bool IsEnabled() const;

  HWND window_;
  HFONT font_;

 private:
  HBRUSH AskColors(HDC dc) const;
  void Paint(TMessage& message);

  bool hot_ = false;
  bool focused_ = false;
};

// The procedure of a window class with such a state.
template <class T>
void NativeProcedure(TObject*, HWND window, TMessage& message) {
  if (message.Msg == WM_NCCREATE) {
    auto state = MakeOwned<T>();
    state->Attach(window);
    SetWindowObject(window, std::move(state));
  }
  if (auto* state = Cast<T>(GetWindowObject(window)))
    state->Handle(message);
  else
    DefaultWindowProc(window, message);
}

// --- Scrolling ---

struct ScrollSteps {
  int line = 1;
  int page = 1;
  int end = 0;
  int unit = 1;  // of the bar's own positions
};
// Where WM_HSCROLL or WM_VSCROLL leads from a place.
int ScrolledPlace(const TMessage& message, int place, const ScrollSteps& steps);

// Turns of the wheel as lines; what is less than one waits for the next.
class WheelLines {
 public:
  int Take(const TMessage& message);

 private:
  int rest_ = 0;
};
