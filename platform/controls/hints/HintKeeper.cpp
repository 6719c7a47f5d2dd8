#include "HintKeeper.h"

#include "Input.h"
#include "ScreenPlace.h"
#include "TApplication.h"
#include "THintWindow.h"
#include "TScreen.h"

namespace {
constexpr int kShortPause = 50;
constexpr int kJustNow = 500;
constexpr int kCursorHeight = 20;  // where nobody tells it

std::string HintOf(TControl* control) {
  while (control && control->Hint().empty()) control = control->Parent();
  return control ? control->Hint() : std::string();
}
}  // namespace

std::string LongHint(const std::string& hint) {
  const std::size_t bar = hint.find('|');
  return bar == hint.npos ? hint : hint.substr(bar + 1);
}

void HintKeeper::Destroy() {
  Hide();
}

void HintKeeper::StartTimer(int milliseconds, EventLoop::Callback tick) {
  StopTimer();
  if (milliseconds > 0) timer_ = EventLoop::Instance().StartTimer(milliseconds, tick);
}

void HintKeeper::StopTimer() {
  EventLoop::Instance().StopTimer(std::exchange(timer_, 0));
}

void HintKeeper::TellProgram() {
  text_ = HintOf(under_.Get());
  Application()->SetHint(LongHint(text_));
}

void HintKeeper::MouseOver(TControl* control) {
  under_ = control;
  // A control without hints of its own shows its parent's.
  while (control && !control->ShowHint()) control = control->Parent();
  if (!HasScreenPlace(control)) control = nullptr;
  if (control_ != control) {
    Hide();
    control_ = control;
    if (control) Begin();
  }
  TellProgram();
}

void HintKeeper::MouseAt(TPoint screen) {
  const bool moved = screen != mouse_;
  mouse_ = screen;
  // A control may have another hint for each place, or get one.
  const bool isAnother = HintOf(under_.Get()) != text_;
  if (isAnother) TellProgram();
  if (IsDying() || !HasScreenPlace(control_.Get())) return;
  if (!moved) return isAnother && window_ ? Show() : void();
  if (PtInRect(area_, screen) && !waiting_ && !isAnother) return;
  Hide();
  Begin();
}

void HintKeeper::Begin() {
  const TPoint corner = control_->ClientOrigin();
  area_ = control_->ClientRect();
  OffsetRect(area_, corner);
  waiting_ = true;
  const bool another = EventLoop::Instance().Now() - hiddenAt_ < kJustNow;
  StartTimer(another ? kShortPause : Application()->HintPause(),
             EventLoop::Callback::Of<&HintKeeper::Show>(this));
}

void HintKeeper::Hide() {
  StopTimer();
  waiting_ = false;
  if (!window_) return;
  hiddenAt_ = EventLoop::Instance().Now();
  Free(window_.Get());
}

void HintKeeper::Show() {
  Hide();
  TApplication* application = Application();
  if (!HasScreenPlace(control_.Get()) || !application->Active()) return;
  const Alive alive(this);
  const std::string& hint = control_->Hint();
  THintInfo info;
  info.HintControl = control_.Get();
  info.HintWindowClass = HintWindowClass;
  info.HintColor = application->HintColor();
  info.HintStr = hint.substr(0, hint.find('|'));
  info.CursorRect = control_->ClientRect();
  info.CursorPos = control_->ScreenToClient(Mouse.CursorPos());
  info.HintPos = Mouse.CursorPos();
  TCursorInfo cursor;
  info.HintPos.Y +=
      GetCursorInfo(GetCursor(), cursor) ? cursor.Size.cy - cursor.HotSpot.Y : kCursorHeight;
  info.HintMaxWidth = Screen()->Width();
  info.HideTimeout = application->HintHidePause();
  bool canShow = control_->Perform(CM_HINTSHOW, 0, reinterpret_cast<LPARAM>(&info)) == 0;
  if (!alive || !HasScreenPlace(control_.Get())) return;
  application->OnShowHint(info.HintStr, canShow, info);
  if (!alive || !HasScreenPlace(control_.Get())) return;
  const TPoint corner = control_->ClientOrigin();
  area_ = info.CursorRect;
  OffsetRect(area_, corner);
  // Asked again, a control may have something to say.
  if (info.ReshowTimeout > 0)
    StartTimer(info.ReshowTimeout, EventLoop::Callback::Of<&HintKeeper::Show>(this));
  if (!canShow || info.HintStr.empty() || !info.HintWindowClass) return;
  window_ = info.HintWindowClass.New(application);
  window_->SetColor(info.HintColor);
  TRect rect = window_->CalcHintRect(info.HintMaxWidth, info.HintStr, info.HintData);
  OffsetRect(rect, info.HintPos);
  window_->ActivateHintData(rect, info.HintStr, info.HintData);
  if (info.ReshowTimeout <= 0)
    StartTimer(info.HideTimeout, EventLoop::Callback::Of<&HintKeeper::Hide>(this));
}
