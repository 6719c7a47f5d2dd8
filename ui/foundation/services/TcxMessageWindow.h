#pragma once

#include "TObject.h"
#include "WindowTypes.h"

// An object with a hidden window, which gets broadcasts and whatever is posted to it.
class TcxMessageWindow : public TObject {
  CLASS(TcxMessageWindow, TObject)
 public:
  void Create() override;
  HWND HiddenWindow() const { return window_; }

 protected:
  void Destroy() override;
  // What a descendant does not answer goes to Inherited.
  virtual void HandleMessage(TMessage& message);

 private:
  HWND window_;
};

// The owner of popups that have no parent; nil once the unit has stopped.
TcxMessageWindow* MessageWindow();
void StartMessageWindow();
void StopMessageWindow();
