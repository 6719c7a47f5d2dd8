#include "TcxMessageWindow.h"

#include "SharedObject.h"
#include "WindowApi.h"

void TcxMessageWindow::Create() {
  Inherited::Create();
  window_ = AllocateHWnd(TWndMethod::Of<&TcxMessageWindow::HandleMessage>(this));
}

void TcxMessageWindow::Destroy() {
  DeallocateHWnd(window_);
}

void TcxMessageWindow::HandleMessage(TMessage& message) {
  DefaultWindowProc(window_, message);
}

namespace {
SharedObject<TcxMessageWindow> messageWindow;
}

TcxMessageWindow* MessageWindow() {
  return messageWindow.Get();
}

void StartMessageWindow() {
  messageWindow.Start();
}

void StopMessageWindow() {
  messageWindow.Stop();
}
