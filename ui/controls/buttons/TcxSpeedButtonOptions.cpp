#include "Published.h"
#include "TcxButton.h"

std::span<const Published> TcxSpeedButtonOptions::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(GroupIndex).Default(0),
      PROPERTY(AllowAllUp).Default(false),
      PROPERTY(Down).Default(false),
  };
  return items;
}

void TcxSpeedButtonOptions::Assign(TPersistent* source) {
  const auto* options = Cast<TcxSpeedButtonOptions>(source);
  if (!options) return Inherited::Assign(source);
  SetGroupIndex(options->groupIndex_);
  SetAllowAllUp(options->allowAllUp_);
  SetDown(options->down_);
}

void TcxSpeedButtonOptions::SetGroupIndex(int value) {
  if (groupIndex_ == value) return;
  groupIndex_ = value;
  if (value != 0) return NotifyGroup();
  down_ = false;
  button_->Invalidate();
}

void TcxSpeedButtonOptions::SetAllowAllUp(bool value) {
  if (allowAllUp_ == value) return;
  allowAllUp_ = value;
  NotifyGroup();
}

void TcxSpeedButtonOptions::SetDown(bool value) {
  value = value && groupIndex_ != 0;
  if (down_ == value || (down_ && !allowAllUp_)) return;
  down_ = value;
  if (value) NotifyGroup();
  button_->Invalidate();
}

void TcxSpeedButtonOptions::NotifyGroup() {
  if (groupIndex_ == 0 || !button_->Parent()) return;
  TMessage message{CM_GROUPBUTTONS, static_cast<WPARAM>(groupIndex_),
                   reinterpret_cast<LPARAM>(button_), 0};
  button_->Parent()->Broadcast(message);
}

// Another button of the group has changed: its rules hold for all, and only one is down.
void TcxSpeedButtonOptions::FollowGroup(const TcxSpeedButtonOptions& sender) {
  if (&sender == this || sender.groupIndex_ != groupIndex_) return;
  allowAllUp_ = sender.allowAllUp_;
  if (sender.down_) down_ = false;
  button_->Invalidate();
}
