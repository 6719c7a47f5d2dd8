#include "TApplication.h"

#include <algorithm>
#include <cerrno>
#include <cstdio>

#include "FinishTyping.h"
#include "Guards.h"
#include "HintKeeper.h"
#include "Input.h"
#include "KeysInOrder.h"
#include "Living.h"
#include "MessageBox.h"
#include "MessageLoop.h"
#include "Store.h"
#include "TFont.h"
#include "THintAction.h"
#include "THintWindow.h"
#include "TIcon.h"
#include "TMainMenu.h"
#include "TScreen.h"
#include "Text.h"

ClassRef<THintWindow> HintWindowClass;

void TApplication::Create(TComponent* owner) {
  Inherited::Create(owner);
  title_ = program_invocation_short_name;
  icon_ = New<TIcon>();
  hints_ = New<HintKeeper>();
  handle_ = AllocateHWnd(TWndMethod::Of<&TApplication::WindowMessage>(this));
  EventLoop::Instance().OnException = EventLoop::Callback::Of<&TApplication::LoopException>(this);
}

void TApplication::Destroy() {
  hints_->Cancel();
  EventLoop::Instance().OnException = {};
}

void TApplication::FreeParts() {
  DeallocateHWnd(handle_);
  Free(icon_);
  Free(hints_);
}

void TApplication::Initialize() {}

void TApplication::BuildForm(TCustomForm* form) {
  const bool isFirst = !mainForm_;
  if (isFirst) mainForm_ = form;  // before others that it makes in its OnCreate
  object_detail::Construct(form, static_cast<TComponent*>(this));
  if (isFirst) form->HandleNeeded();
}

void TApplication::Run() {
  if (mainForm_ && !terminated_) mainForm_->Show();
  while (!terminated_ && mainForm_) HandleMessage();
}

void TApplication::Terminate() {
  terminated_ = true;
  PostQuitMessage(0);
}

void TApplication::EndSession() {
  if (terminated_) return;
  terminated_ = true;
  exitCode_ = 1;
  PostQuitMessage(exitCode_);
  for (TCustomForm* form : Living(Screen()->ShownForms()))
    if (form != mainForm_) form->KeepTyped();
  if (mainForm_) mainForm_->EndSession();
}

void TApplication::SetTitle(const std::string& value) {
  if (Store(title_, value)) SetWindowText(handle_, value);
}

void TApplication::WindowMessage(TMessage& message) {
  switch (message.Msg) {
    case WM_ACTIVATEAPP: {
      active_ = message.WParam != 0;
      if (!active_) CancelHint();
      const TNotifyEvent event = active_ ? OnActivate : OnDeactivate;
      return event(this);
    }
    case WM_ENDSESSION:
      return EndSession();
    default:
      DefaultWindowProc(handle_, message);
  }
}

// --- Loop ---

void TApplication::HandleMessage() {
  TMsg message;
  if (ProcessMessage(message)) return;
  // Handlers may have asked for the end.
  if (terminated_) return;
  bool done = true;
  try {
    const auto idling = CausedBy(Cause::Program);
    FollowMouse();
    OnIdle(this, done);
    UpdateActions();
    isIdleFailing_ = false;
  } catch (...) {
    // Told once, and above no other box: the next time comes while that is open, or with the next
    // move of the mouse.
    if (!showsError_ && !std::exchange(isIdleFailing_, true)) {
      HandleException(this);
      isIdleFailing_ = true;  // whatever came of it behind the box
    }
  }
  if (done && !terminated_) WaitMessage();
}

void TApplication::ProcessMessages() {
  TMsg message;
  while (ProcessMessage(message, true)) {
  }
}

bool TApplication::ProcessMessage(TMsg& message, bool leavesKeys) {
  if (!PeekMessage(message, {}, 0, 0, PM_REMOVE | (leavesKeys ? PM_LEAVEKEYS : 0))) return false;
  if (message.Message == WM_QUIT) {
    terminated_ = true;
    exitCode_ = static_cast<int>(message.WParam);
    return true;
  }
  try {
    const auto causing = CausedBy(message.By);
    Deliver(message);
  } catch (...) {
    HandleException(this);
  }
  return true;
}

void TApplication::Deliver(TMsg& message) {
  bool handled = false;
  OnMessage(message, handled);
  if (handled) return;
  const bool input = (message.Message >= WM_KEYFIRST && message.Message <= WM_KEYLAST) ||
                     (message.Message > WM_MOUSEMOVE && message.Message <= WM_MOUSELAST);
  if (input) CancelHint();
  if (input && !FinishTypingBefore(message)) return;
  if (IsKeyForDialog(message)) return;
  TranslateMessage(message);
  const bool isPress = message.Message == WM_LBUTTONDOWN || message.Message == WM_LBUTTONDBLCLK;
  const bool isPosted = message.Point == TPoint();  // by the program, as its release
  const bool isOver = isPress && !isPosted && GetKeyState(VK_LBUTTON) >= 0;
  DispatchMessage(message);
  // What closed or was left by it has shown a message, which took the release.
  if (const HWND holder = isOver ? GetCapture() : HWND()) SendMessage(holder, WM_CANCELMODE);
  if (message.Message == WM_MOUSEMOVE || message.Message == WM_NCMOUSEMOVE) FollowMouse();
}

// A key is offered to the focused control first, which may pass it on to its form.
bool TApplication::IsKeyForDialog(TMsg& message) {
  if (message.Message < WM_KEYFIRST || message.Message > WM_KEYLAST) return false;
  HWND window = message.Window;
  while (window && !FindControl(window)) window = GetParent(window);
  return window &&
         SendMessage(window, CN_BASE + message.Message, message.WParam, message.LParam) != 0;
}

namespace {

void UpdateActionsIn(TWinControl* parent) {
  for (TControl* control : Living(parent)) {
    control->InitiateAction();
    auto* inner = Cast<TWinControl>(control);
    if (inner && inner->Showing()) UpdateActionsIn(inner);
  }
}

}  // namespace

void TApplication::UpdateActions() {
  for (TCustomForm* form : Living(Screen()->ShownForms())) {
    if (form->Menu()) form->Menu()->Items()->UpdateEntries();
    UpdateActionsIn(form);
  }
}

// --- Exceptions ---

// A timer that fails at each tick would open a box above each other.
void TApplication::LoopException() {
  if (!showsError_) HandleException(this);
}

void TApplication::HandleException(TObject* sender) {
  if (const HWND capture = GetCapture()) SendMessage(capture, WM_CANCELMODE);
  const auto tell = [&](const Exception& error) {
    OnException ? OnException(sender, error) : ShowException(error);
  };
  try {
    try {
      throw;
    } catch (const EAbort&) {
    } catch (const Exception& error) {
      tell(error);
    } catch (const std::exception& error) {
      tell(Exception(error.what()));
    }
  } catch (const EAbort&) {
  } catch (const std::exception& error) {
    // Also what OnException itself has raised: this is the last word.
    ShowException(Exception(error.what()));
  }
}

void TApplication::ShowException(const Exception& error) {
  std::string text = error.Message();
  if (text.find_last_of(".!?: \r\n") + 1 != text.size()) text += '.';
  if (terminated_) {
    std::fprintf(stderr, "%s\n", AnsiToUtf8(title_ + ": " + text).c_str());
    return;
  }
  const ScopedValue shows(showsError_, true);
  MessageBox(text, title_, MB_OK | MB_ICONSTOP);
}

int TApplication::MessageBox(const std::string& text, const std::string& caption, int flags) {
  return ::MessageBox(GetActiveWindow(), text, caption, flags);
}

// --- Mouse and hints ---

void TApplication::FollowMouse() {
  const TPoint point = GetCursorPos();
  TControl* control = FindDragTarget(point, true);
  if (TControl* capture = GetCaptureControl(); capture && control != capture) control = nullptr;
  if (mouseControl_ != control) MouseControlChanged(control);
  hints_->MouseAt(point);
}

void TApplication::MouseControlChanged(TControl* control) {
  const ObjectLink now(control);
  if (mouseControl_) {
    const ObjectLink left = mouseControl_;
    mouseControl_ = nullptr;
    left->Perform(CM_MOUSELEAVE);
  }
  mouseControl_ = now.Get();
  if (mouseControl_) mouseControl_->Perform(CM_MOUSEENTER);
  hints_->MouseOver(now.Get());
}

void TApplication::SetHint(const std::string& value) {
  if (!Store(hint_, value)) return;
  if (OnHint) return OnHint(this);
  OfferHint(value);
}

void TApplication::CancelHint() {
  hints_->Cancel();
}
