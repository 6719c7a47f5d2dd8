#include "TdxStatusBarKeyboardStateNotifier.h"

#include "Input.h"
#include "TCustomForm.h"
#include "TTimer.h"
#include "TdxCustomStatusBar.h"

bool IsKeyToggledOn(int code) {
  return (GetKeyState(code) & 1) != 0;
}

void TdxStatusBarKeyboardStateNotifier::Create(TdxCustomStatusBar* statusBar) {
  statusBar_ = statusBar;
  timer_ = New<TTimer>(nullptr);
  timer_->SetEnabled(false);
  timer_->SetInterval(100);
  timer_->OnTimer = TNotifyEvent::Of<&TdxStatusBarKeyboardStateNotifier::Tick>(this);
}

void TdxStatusBarKeyboardStateNotifier::Destroy() {
  Free(timer_);
}

void TdxStatusBarKeyboardStateNotifier::AddKey(int code) {
  RemoveKey(code);
  keys_.push_back({code, IsKeyToggledOn(code)});
}

void TdxStatusBarKeyboardStateNotifier::RemoveKey(int code) {
  std::erase_if(keys_, [code](const WatchedKey& key) { return key.code == code; });
}

void TdxStatusBarKeyboardStateNotifier::Watch() {
  if (timer_->Enabled()) return;
  ReadKeys();
  timer_->SetEnabled(true);
}

bool TdxStatusBarKeyboardStateNotifier::IsWatching() const {
  return timer_->Enabled();
}

bool TdxStatusBarKeyboardStateNotifier::ReadKeys() {
  bool changed = false;
  for (WatchedKey& key : keys_)
    changed |= std::exchange(key.on, IsKeyToggledOn(key.code)) != key.on;
  return changed;
}

void TdxStatusBarKeyboardStateNotifier::Tick(TObject*) {
  const TCustomForm* form = GetParentForm(statusBar_);
  if (!form || form->WindowState() == wsMinimized || !statusBar_->Showing())
    return timer_->SetEnabled(false);
  if (ReadKeys()) statusBar_->Recalculate();
}
