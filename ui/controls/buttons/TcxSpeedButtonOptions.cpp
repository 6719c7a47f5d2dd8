#include "TcxSpeedButtonOptions.h"

#include "Published.h"
#include "Store.h"
#include "TAction.h"
#include "TcxButton.h"

std::span<const Published> TcxSpeedButtonOptions::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(GroupIndex).Default(0),     PROPERTY(CanBeFocused).Default(true),
      PROPERTY(AllowAllUp).Default(false), PROPERTY(Down).Default(false),
      PROPERTY(Flat).Default(false),       PROPERTY(Transparent).Default(false),
  };
  return items;
}

void TcxSpeedButtonOptions::SetGroupIndex(int value) {
  if (!Store(groupIndex_, value)) return;
  if (value == 0) down_ = false;
  button_->Invalidate();
  NotifyGroup();
}

void TcxSpeedButtonOptions::SetShared(bool& option, bool value) {
  if (!Store(option, value)) return;
  button_->Invalidate();
  NotifyGroup();
}

void TcxSpeedButtonOptions::SetDown(bool value) {
  value = value && groupIndex_ != 0;
  if (down_ == value || (down_ && !allowAllUp_)) return;
  down_ = value;
  button_->Invalidate();
  if (value) NotifyGroup();
}

void TcxSpeedButtonOptions::NotifyGroup() {
  if (groupIndex_ == 0 || !button_->Parent()) return;
  TMessage message{CM_GROUPBUTTONS, static_cast<WPARAM>(groupIndex_),
                   reinterpret_cast<LPARAM>(static_cast<TObject*>(button_)), 0};
  button_->Parent()->Broadcast(message);
}

// Another button of the group has changed: its rules hold for all, and only one is down.
void TcxSpeedButtonOptions::FollowGroup(const TcxSpeedButtonOptions& sender) {
  if (&sender == this || groupIndex_ == 0 || sender.groupIndex_ != groupIndex_) return;
  canBeFocused_ = sender.canBeFocused_;
  allowAllUp_ = sender.allowAllUp_;
  const bool isFlatNew = Store(flat_, sender.flat_);
  const bool isTransparentNew = Store(transparent_, sender.transparent_);
  const bool goesUp = sender.down_ && down_;
  if (isFlatNew || isTransparentNew || goesUp) button_->Invalidate();
  if (!goesUp) return;
  down_ = false;
  if (auto* action = Cast<TCustomAction>(button_->Action())) action->SetChecked(false);
}
