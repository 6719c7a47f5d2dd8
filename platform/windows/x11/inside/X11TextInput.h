#pragma once

#include <string>
#include <unordered_map>

#include "Rect.h"
#include "X11Connection.h"

// What keys type: dead keys, compose sequences, and the input method that the user has chosen.
class X11TextInput {
 public:
  explicit X11TextInput(X11Connection& connection);
  ~X11TextInput();
  X11TextInput(const X11TextInput&) = delete;
  X11TextInput& operator=(const X11TextInput&) = delete;

  // Before the first key and the first caret: reading the compose sequences takes a while, which a
  // program's start should not wait for.
  void Prepare();
  void SetFocus(::Window window, bool focused);
  // For the input method's own window.
  void SetCaret(::Window window, TPoint position);
  void Forget(::Window window);
  // Of an event that the input method has let through.
  std::u16string TextOf(XKeyEvent& event);

 private:
  void Open();
  void Close();
  ::XIC ContextOf(::Window window);
  ::XIC MakeContext(::Window window) const;
  // The input method's program has ended.
  static void MethodLost(::XIM method, XPointer self, XPointer);

  X11Connection& connection_;
  ::XIM method_ = nullptr;
  ::XIMStyle style_ = 0;
  ::Window focused_ = 0;
  bool isPrepared_ = false;
  ::XFontSet fonts_ = nullptr;
  std::unordered_map<::Window, ::XIC> contexts_;
};
