#pragma once

#include <functional>

#include "GdiObjects.h"
#include "WindowApi.h"

// A window that fills itself with one colour and can be told what to do on a message. With a name
// it writes what it gets into the common log.
class TestWindow : public TObject {
  CLASS(TestWindow, TObject)
 public:
  using TObject::Create;
  // Rectangle in the parent, or on the screen.
  virtual void Create(const TRect& rect, COLORREF colour, TestWindow* parent = nullptr);
  virtual void CreateFrom(TCreateParams params, COLORREF colour);

  operator HWND() const { return window; }

  HWND window;
  COLORREF colour;
  std::string name;
  // Runs before the default handling; True answers the message.
  std::function<bool(TMessage&)> onMessage;

 protected:
  void Destroy() override;

 private:
  void Handle(HWND handle, TMessage& message);
};

// What has been written since the last call: "a.KILLFOCUS b.SETFOCUS".
std::string TakeLog();
