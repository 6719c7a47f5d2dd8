#include "TAction.h"

#include <algorithm>

#include "At.h"
#include "Guards.h"
#include "Keys.h"
#include "Living.h"
#include "ObjectLink.h"
#include "Published.h"
#include "Store.h"
#include "Surely.h"
#include "TControl.h"
#include "TControlActionLink.h"
#include "TImageList.h"
#include "TMenuItem.h"

void TBasicAction::Destroy() {
  clients_.Dismiss([](auto* link) {
    // What it does may belong to a form that ends with it.
    link->SetOnExecute({});
    link->action_ = nullptr;
  });
}

bool TBasicAction::Execute() {
  if (!OnExecute) return false;
  OnExecute(this);
  return true;
}

bool TBasicAction::Update() {
  if (!OnUpdate) return false;
  OnUpdate(this);
  return true;
}

void TBasicAction::RegisterChanges(TActionLink* link) {
  link->action_ = this;
  clients_.Add(link);
}

void TBasicAction::UnRegisterChanges(TActionLink* link) {
  if (clients_.Remove(link)) link->action_ = nullptr;
}

void TBasicAction::Change() {
  OnChange(this);
}

void TActionLink::Destroy() {
  if (action_) action_->UnRegisterChanges(this);
}

void TActionLink::SetAction(TBasicAction* value) {
  if (value == action_) return;
  if (action_) action_->UnRegisterChanges(this);
  if (value) value->RegisterChanges(this);
}

bool TActionLink::HasCustomAction() const {
  return Is<TCustomAction>(action_);
}

bool TActionLink::RunsAction(const TNotifyEvent& handler) const {
  return action_ && (!handler || handler == taken_ || handler == action_->OnExecute);
}

bool TActionLink::Execute(TComponent*) {
  return action_ && action_->Execute();
}

std::span<const Published> TCustomAction::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Caption),
      PROPERTY(Category),
      PROPERTY(Checked).Default(false),
      PROPERTY(Enabled).Default(true),
      PROPERTY(HelpContext).Default(0),
      PROPERTY(Hint),
      PROPERTY(ImageIndex).Default(-1),
      PROPERTY(ShortCut).Default(0),
      PROPERTY(Visible).Default(true),
      MEMBER(OnExecute),
      MEMBER(OnUpdate),
  };
  return items;
}

// Stores a value and hands it to the clients that follow it.
template <class T, class V>
void TCustomAction::Put(T Look::*member, const V& value, void (TActionLink::*set)(V),
                        bool (TActionLink::*linked)()) {
  T& field = look_.*member;
  if (field == value) return;
  if (before_ && field == before_->*member) return static_cast<void>(field = value);
  const Alive alive(this);
  clients_.Tell([&](auto* link) {
    if ((link->*linked)()) (link->*set)(value);
  });
  if (!alive) return;
  field = value;
  Change();
}

void TCustomAction::SetCaption(const std::string& value) {
  Put<std::string, const std::string&>(&Look::caption, value, &TActionLink::SetCaption,
                                       &TActionLink::IsCaptionLinked);
}
void TCustomAction::SetHint(const std::string& value) {
  Put<std::string, const std::string&>(&Look::hint, value, &TActionLink::SetHint,
                                       &TActionLink::IsHintLinked);
}
void TCustomAction::SetChecked(bool value) {
  Put(&Look::checked, value, &TActionLink::SetChecked, &TActionLink::IsCheckedLinked);
}
void TCustomAction::SetEnabled(bool value) {
  Put(&Look::enabled, value, &TActionLink::SetEnabled, &TActionLink::IsEnabledLinked);
}
void TCustomAction::SetHelpContext(int value) {
  Put(&Look::helpContext, value, &TActionLink::SetHelpContext, &TActionLink::IsHelpContextLinked);
}
void TCustomAction::SetImageIndex(int value) {
  Put(&Look::imageIndex, value, &TActionLink::SetImageIndex, &TActionLink::IsImageIndexLinked);
}
void TCustomAction::SetShortCut(TShortCut value) {
  Put(&Look::shortCut, value, &TActionLink::SetShortCut, &TActionLink::IsShortCutLinked);
}
void TCustomAction::SetVisible(bool value) {
  Put(&Look::visible, value, &TActionLink::SetVisible, &TActionLink::IsVisibleLinked);
}

void TCustomAction::Assign(TPersistent* source) {
  auto* other = Cast<TCustomAction>(source);
  if (!other) return Inherited::Assign(source);
  TakeLook(other->look_);
}

void TCustomAction::TakeLook(const Look& look) {
  const MessageScope memory;  // handlers may end it
  const Look before = look_;
  // What else changes is what handlers set meanwhile.
  const auto take = [&](auto member, auto set) {
    if (look.*member != before.*member) (this->*set)(look.*member);
  };
  take(&Look::caption, &TCustomAction::SetCaption);
  take(&Look::checked, &TCustomAction::SetChecked);
  take(&Look::enabled, &TCustomAction::SetEnabled);
  take(&Look::helpContext, &TCustomAction::SetHelpContext);
  take(&Look::hint, &TCustomAction::SetHint);
  take(&Look::imageIndex, &TCustomAction::SetImageIndex);
  take(&Look::shortCut, &TCustomAction::SetShortCut);
  take(&Look::visible, &TCustomAction::SetVisible);
}

// Clients that show what was before hear what has come of it. A button that is greyed first and
// enabled again would lose the press during which that happens.
bool TCustomAction::AskProgram() {
  if (before_ || !OnUpdate) return false;
  const Alive alive(this);
  const Look before = look_;
  const auto tell = [&] {
    if (!alive) return;
    before_ = nullptr;
    const Look look = std::exchange(look_, before);
    TakeLook(look);
  };
  before_ = &before;
  Finally([this] { Inherited::Update(); }, tell);
  return true;
}

// One that fails says so once, until it works again. It keeps no menu closed, and no other grey.
bool TCustomAction::Update() {
  const Alive alive(this);
  try {
    if (!AskProgram()) return false;
    if (alive) isFailing_ = false;
  } catch (...) {
    if (alive && std::exchange(isFailing_, true)) return true;
    ShowRaised();
    if (alive) isFailing_ = true;  // whatever came of it behind the box
  }
  return true;
}

// Where the program can't say whether it may run, it doesn't: who wants it hears why, each time.
bool TCustomAction::Execute() {
  const Alive alive(this);
  AskProgram();
  return alive && look_.enabled && Inherited::Execute();
}

void TCustomAction::Destroy() {
  SetActionList(nullptr);
}

void TCustomAction::SetActionList(TCustomActionList* value) {
  if (actionList_ == value) return;
  if (actionList_) std::erase(actionList_->actions_, this);
  actionList_ = value;
  if (value) value->actions_.push_back(this);
}

TComponent* TCustomAction::GetParentComponent() {
  return actionList_;
}

void TCustomAction::SetParentComponent(TComponent* value) {
  if (auto* list = Cast<TCustomActionList>(value)) SetActionList(list);
}

std::span<const Published> TCustomActionList::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Images),
  };
  return items;
}

void TCustomActionList::Destroy() {
  while (!actions_.empty()) {
    TCustomAction* last = actions_.back();
    last->SetActionList(nullptr);
    ObjectLife::End(last);
  }
}

TCustomImageList* TCustomActionList::Images() const {
  return images_.Get();
}
void TCustomActionList::SetImages(TCustomImageList* value) {
  images_ = value;
}

void TCustomActionList::GetChildren(ChildWriter& write, TComponent* root) {
  for (TCustomAction* action : actions_)
    if (action->Owner() == root) write.Child(action);
}

bool TCustomActionList::IsShortCut(TShortCut shortCut) {
  if (shortCut == 0) return false;
  // One that can't be carried out leaves its shortcut to others.
  for (TCustomAction* action : Living(actions_)) {
    if (action->ShortCut() != shortCut) continue;
    action->Update();
    if (action->IsDying() || !action->Visible()) continue;
    // What is typed may enable it; Esc takes that back instead.
    if (shortCut == VK_ESCAPE && !action->Enabled()) continue;
    FinishTypingFor(shortCut);
    if (!action->IsDying() && action->Execute()) return true;
  }
  return false;
}

// --- The link of a control ---

void TControlActionLink::AssignClient(TObject* client) {
  client_ = As<TControl>(client);
}

bool TControlActionLink::IsCaptionLinked() {
  return Inherited::IsCaptionLinked() &&
         client_->Caption() == static_cast<TCustomAction*>(Action())->Caption();
}
bool TControlActionLink::IsEnabledLinked() {
  return Inherited::IsEnabledLinked() &&
         client_->Enabled() == static_cast<TCustomAction*>(Action())->Enabled();
}
bool TControlActionLink::IsHelpContextLinked() {
  return Inherited::IsHelpContextLinked() &&
         client_->HelpContext() == static_cast<TCustomAction*>(Action())->HelpContext();
}
bool TControlActionLink::IsHintLinked() {
  return Inherited::IsHintLinked() &&
         client_->Hint() == static_cast<TCustomAction*>(Action())->Hint();
}
bool TControlActionLink::IsVisibleLinked() {
  return Inherited::IsVisibleLinked() &&
         client_->Visible() == static_cast<TCustomAction*>(Action())->Visible();
}
bool TControlActionLink::IsOnExecuteLinked() {
  return Inherited::IsOnExecuteLinked() && RunsAction(client_->OnClick);
}
