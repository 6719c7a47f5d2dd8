#include "BarHints.h"

#include "EventLoop.h"
#include "IdxBarScreenTipProvider.h"
#include "SharedObject.h"
#include "TcxTimer.h"
#include "TdxBarHintWindow.h"
#include "TdxBarManager.h"

namespace {
constexpr int kJustNow = 400;
SharedObject<BarHints> hints;
}  // namespace

BarHints* GetBarHints() {
  return hints.Get();
}
void StartBarHints() {
  hints.Start();
}
void StopBarHints() {
  hints.Stop();
}

void BarHints::Create() {
  window_ = New<TdxBarHintWindow>(nullptr);
  timer_ = NewWaitingTimer(TNotifyEvent::Of<&BarHints::Tick>(this));
  hiddenAt_ = -kJustNow;
}

void BarHints::Destroy() {
  Free(timer_);
  Free(window_);
}

bool BarHints::IsShown() const {
  return window_->IsShown();
}
int BarHints::GetShowPause() const {
  return window_->GetShowPause();
}

void BarHints::Show(TdxBarManager* manager, const std::string& text, TObject* object) {
  Hide();
  manager_ = manager;
  object_ = object;
  hasObject_ = object;
  text_ = text;
  const bool another = EventLoop::Instance().Now() - hiddenAt_ < kJustNow;
  another ? ShowNow() : Wait(GetShowPause());
}

void BarHints::Hide() {
  timer_->SetEnabled(false);
  if (!IsShown()) return;
  hiddenAt_ = EventLoop::Instance().Now();
  window_->HideBarHint();
}

void BarHints::Wait(int milliseconds) {
  timer_->SetInterval(milliseconds);
  timer_->SetEnabled(true);
}

void BarHints::Tick(TObject*) {
  timer_->SetEnabled(false);
  IsShown() ? Hide() : ShowNow();
}

void BarHints::ShowNow() {
  if (IsOrphan()) return;
  std::string text = text_;
  std::string shortCut;
  auto* provider = Supports<IdxBarScreenTipProvider>(object_.Get());
  if (text.empty() && provider) {
    if (!provider->IsEnabled() && !manager_->ShowHintForDisabledItems) return;
    if (!provider->PrepareHint(text, shortCut)) return;
  }
  // Who is asked for the text may have gone.
  if (IsOrphan()) return;
  if (!manager_->ShowShortCutInHint()) shortCut.clear();
  shownText_ = text;
  if (window_->ShowBarHint(manager_.Get(), object_.Get(), text, shortCut))
    Wait(window_->GetHideTimeout());
}
