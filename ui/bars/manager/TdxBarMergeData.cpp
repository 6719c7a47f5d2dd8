#include "TdxBarMergeData.h"

#include "TcxFreeNotificator.h"
#include "TdxBar.h"

void TdxBarMergeData::Create() {
  notificator_ = New<TcxFreeNotificator>(nullptr);
  notificator_->OnComponentRemoved =
      Event<void(TComponent*)>::Of<&TdxBarMergeData::ComponentRemoved>(this);
}

void TdxBarMergeData::Destroy() {
  Free(notificator_);
}

void TdxBarMergeData::Save() {
  ClearSaved();
  saved_ = Merged;
  for (TdxBar* bar : saved_) notificator_->WatchComponent(bar);
}

void TdxBarMergeData::ClearSaved() {
  for (TdxBar* bar : std::exchange(saved_, {})) notificator_->UnwatchComponent(bar);
}

void TdxBarMergeData::ComponentRemoved(TComponent* component) {
  std::erase(saved_, component);
}
