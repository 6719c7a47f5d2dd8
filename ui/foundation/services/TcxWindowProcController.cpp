#include "TcxWindowProcController.h"

#include "ObjectLink.h"
#include "SharedObject.h"
#include "WindowApi.h"

// The hooks of one control or window. Removed ones stay readable until the outermost message ends,
// so a handler can still pass on the message during which it has gone.
class TcxWindowProcChain : public TObject {
  CLASS(TcxWindowProcChain, TObject)
 public:
  void CreateHooked(TControl* control, HWND window) {
    control_ = control;
    window_ = window;
    if (control) {
      controlProcedure_ = control->WindowProc();
      control->SetWindowProc(TWndMethod::Of<&TcxWindowProcChain::Dispatch>(this));
    } else {
      windowProcedure_ =
          SetWindowProc(window, WindowProcedure::Of<&TcxWindowProcChain::DispatchWindow>(this));
    }
  }

  bool IsOf(TControl* control, HWND window) const {
    return control ? control_ == control : window && window_ == window;
  }
  bool IsEmpty() const { return !newest_; }

  TcxWindowProcLinkedObject* Add(TWndMethod handler) {
    auto* link = New<TcxWindowProcLinkedObject>();
    link->chain_ = this;
    link->older_ = newest_;
    link->handler_ = handler;
    return newest_ = link;
  }

  bool Remove(TcxWindowProcLinkedObject* link) {
    for (TcxWindowProcLinkedObject** at = &newest_; *at; at = &(*at)->older_) {
      if (*at != link) continue;
      *at = link->older_;
      Free(link);
      return true;
    }
    return false;
  }

  static void CallOlder(const TcxWindowProcLinkedObject* link, TMessage& message) {
    const TcxWindowProcLinkedObject* older = link->older_;
    while (older && older->IsDying()) older = older->older_;
    older ? older->handler_(message) : link->chain_->CallOwnProcedure(message);
  }

 protected:
  void Destroy() override {
    while (newest_) Free(std::exchange(newest_, newest_->older_));
    if (control_)
      control_->SetWindowProc(controlProcedure_);
    else if (window_)
      SetWindowProc(window_, windowProcedure_);
  }

 private:
  void Dispatch(TMessage& message) {
    const MessageScope scope;
    newest_ ? newest_->handler_(message) : CallOwnProcedure(message);
  }
  void DispatchWindow(HWND, TMessage& message) { Dispatch(message); }

  void CallOwnProcedure(TMessage& message) {
    if (controlProcedure_)
      controlProcedure_(message);
    else
      message.Result =
          CallWindowProc(windowProcedure_, window_, message.Msg, message.WParam, message.LParam);
  }

  ObjectLink<TControl> control_;
  HWND window_;
  TWndMethod controlProcedure_;
  WindowProcedure windowProcedure_;
  TcxWindowProcLinkedObject* newest_ = nullptr;
};

void TcxWindowProcController::Destroy() {
  for (TcxWindowProcChain* chain : chains_) Free(chain);
}

TcxWindowProcLinkedObject* TcxWindowProcController::AddWindowProcForControl(TControl* control,
                                                                            TWndMethod handler) {
  return control ? AddWindowProc(control, {}, handler) : nullptr;
}

TcxWindowProcLinkedObject* TcxWindowProcController::AddWindowProcForHandle(HWND window,
                                                                           TWndMethod handler) {
  return IsWindow(window) ? AddWindowProc(nullptr, window, handler) : nullptr;
}

TcxWindowProcLinkedObject* TcxWindowProcController::AddWindowProc(TControl* control, HWND window,
                                                                  TWndMethod handler) {
  for (TcxWindowProcChain* chain : chains_)
    if (chain->IsOf(control, window)) return chain->Add(handler);
  chains_.push_back(New<TcxWindowProcChain>(&TcxWindowProcChain::CreateHooked, control, window));
  return chains_.back()->Add(handler);
}

void TcxWindowProcController::RemoveWindowProc(TcxWindowProcLinkedObject*& variable) {
  TcxWindowProcLinkedObject* const link = std::exchange(variable, nullptr);
  if (!link) return;
  for (TcxWindowProcChain* chain : chains_) {
    if (!chain->Remove(link)) continue;
    if (!chain->IsEmpty()) return;
    std::erase(chains_, chain);
    return Free(chain);
  }
}

void CallPreviousWindowProc(TcxWindowProcLinkedObject* link, TMessage& message) {
  TcxWindowProcChain::CallOlder(link, message);
}

namespace {
SharedObject<TcxWindowProcController> controller;
}

TcxWindowProcController* GetWindowProcController() {
  return controller.Get();
}

void StartWindowProcController() {
  controller.Start();
}

void StopWindowProcController() {
  controller.Stop();
}
