#include "TComponent.h"

#include <algorithm>

#include "At.h"
#include "Identifier.h"
#include "Living.h"
#include "OwnerNames.h"
#include "Published.h"
#include "Surely.h"
#include "TReader.h"

namespace {

OwnerNames& Names() {
  static auto* const names = new OwnerNames;
  return *names;
}

}  // namespace

std::span<const Published> TComponent::PublishedItems() {
  static constexpr Published items[] = {
      // The name stands at the head of a stored component, not among its properties.
      PROPERTY(Name).NotStored(),
      PROPERTY(Tag).Default(0),
  };
  return items;
}

void TComponent::Create(TComponent* owner) {
  if (owner) owner->InsertComponent(this);
}

void TComponent::BeforeDestruction() {
  Inherited::BeforeDestruction();
  if (!IsIn(csDestroying)) Destroying();
}

void TComponent::Destroying() {
  if (IsIn(csDestroying)) return;
  state_.Include(csDestroying);
  if (!owned_) return;
  // Their last work may call handlers, and components come and go.
  for (TComponent* component : Living(owned_->all)) component->Destroying();
}

void TComponent::Destroy() {
  while (!watchers_.Get().empty()) {
    TComponent* watcher = watchers_.Get().back();
    RemoveFreeNotification(watcher);
    Surely([&] { watcher->Notification(this, opRemove); });
  }
  DestroyComponents();
  if (Names().IsOf(this)) Names().Begin(nullptr);
  if (owner_) Surely([&] { owner_->RemoveComponent(this); });
  if (owner_) owner_->Detach(this);
}

void TComponent::DestroyComponents() {
  while (ComponentCount() > 0) {
    TComponent* component = owned_->all.back();
    // While the owner dies its components hear only of those that somebody watches.
    if (!IsIn(csDestroying) || component->IsIn(csFreeNotification))
      Surely([&] { RemoveComponent(component); });
    if (component->owner_ == this) Detach(component);
    // Else a handler of its end has freed the owner.
    if (!component->IsDying()) Surely([&] { Free(component); });
  }
}

TComponent* TComponent::Components(int index) const {
  static const std::deque<TComponent*> none;
  if (owned_) owned_->CloseGaps();
  return At(owned_ ? owned_->all : none, index);
}

int TComponent::ComponentIndex() const {
  if (!owner_) return -1;
  owner_->owned_->CloseGaps();
  return static_cast<int>(order_ - owner_->owned_->first);
}

void TComponent::OwnedComponents::Add(TComponent* component) {
  component->order_ = first + static_cast<std::uint32_t>(all.size());
  all.push_back(component);
}

void TComponent::OwnedComponents::Remove(const TComponent* component) {
  all[component->order_ - first] = nullptr;
  ++gaps;
  for (; !all.empty() && !all.back(); --gaps) all.pop_back();
  for (; !all.empty() && !all.front(); --gaps, ++first) all.pop_front();
  if (gaps > std::ssize(all) / 2) CloseGaps();
}

void TComponent::OwnedComponents::CloseGaps() {
  if (gaps == 0) return;
  std::erase(all, nullptr);
  gaps = 0;
  std::uint32_t order = first;
  for (TComponent* component : all) component->order_ = order++;
}

std::deque<TComponent*>::const_iterator TComponent::OwnedComponents::PlaceOfListener(
    const TComponent* component) const {
  return std::ranges::lower_bound(listeners, component->order_, {}, &TComponent::order_);
}

TComponent* TComponent::FindComponent(std::string_view name) const {
  constexpr int kMany = 100;
  if (name.empty() || !owned_) return nullptr;
  if (std::ssize(owned_->all) >= kMany && Names().HasTurn(this)) {
    if (!Names().IsOf(this)) {
      Names().Begin(this);
      for (TComponent* component : owned_->all)
        if (component) Names().Put(component->Name(), component);
    }
    return Names().Find(name);
  }
  for (TComponent* component : owned_->all)
    if (component && SameIdentifier(component->Name(), name)) return component;
  return nullptr;
}

void TComponent::InsertComponent(TComponent* component) {
  if (component->owner_ == this) return;
  ValidateRename(component, {}, component->Name());
  if (component->owner_) component->owner_->RemoveComponent(component);
  if (!owned_) owned_ = std::make_unique<OwnedComponents>();
  component->owner_ = this;
  owned_->Add(component);
  if (Names().IsOf(this)) Names().Put(component->Name(), component);
  const bool listensInside = component->owned_ && !component->owned_->listeners.empty();
  if (listensInside || component->ClassType().Info()->overridesNotification) AddListener(component);
  component->SetReference(true);
  component->SetDesigning(IsIn(csDesigning));
  Notification(component, opInsert);
}

void TComponent::RemoveComponent(TComponent* component) {
  if (component->owner_ != this) return;
  const MessageScope memory;
  Notification(component, opRemove);
  if (component->owner_ != this) return;  // a handler has ended the owner, or taken it elsewhere
  component->SetReference(false);
  Detach(component);
}

void TComponent::Detach(TComponent* component) {
  if (std::exchange(component->isListener_, false))
    owned_->listeners.erase(owned_->PlaceOfListener(component));
  owned_->Remove(component);
  if (Names().IsOf(this)) Names().Remove(component->Name());
  component->owner_ = nullptr;
}

void TComponent::AddListener(TComponent* component) {
  owned_->listeners.insert(owned_->PlaceOfListener(component), component);
  component->isListener_ = true;
  // What reaches a listener goes through its owners.
  if (owner_ && !isListener_) owner_->AddListener(this);
}

void TComponent::SetName(const std::string& value) {
  if (name_ == value) return;
  if (!value.empty() && !IsValidIdentifier(value))
    throw EComponentError("''" + value + "'' is not a valid component name");
  if (owner_)
    owner_->ValidateRename(this, name_, value);
  else
    ValidateRename(nullptr, name_, value);
  SetReference(false);
  if (Names().IsOf(owner_)) {
    Names().Remove(name_);
    Names().Put(value, this);
  }
  ChangeName(value);
  SetReference(true);
}

void TComponent::ValidateRename(TComponent* component, const std::string& oldName,
                                const std::string& newName) {
  if (!component || newName.empty() || SameIdentifier(oldName, newName)) return;
  TComponent* other = FindComponent(newName);
  if (other && other != component)
    throw EComponentError("A component named " + newName + " already exists");
}

void TComponent::SetReference(bool enable) {
  if (!owner_ || Name().empty()) return;
  const Published* field = FindField(owner_->ClassType(), Name());
  if (!field) return;
  if (!enable && std::get<TObject*>(field->get(*owner_)) != this) return;
  try {
    field->set(*owner_, PropertyValue(enable ? static_cast<TObject*>(this) : nullptr));
  } catch (const EInvalidCast&) {
    throw EInvalidCast(Name() + " is a " + std::string(ClassName()) + ", for which " +
                       std::string(owner_->ClassName()) + " has no field");
  }
}

void TComponent::SetDesigning(bool value) {
  state_.Put(csDesigning, value);
  if (!owned_) return;
  for (TComponent* component : owned_->all)
    if (component) component->SetDesigning(value);
}

void TComponent::FreeNotification(TComponent* component) {
  if (!component || component == this || component->IsDying()) return;
  state_.Include(csFreeNotification);
  component->state_.Include(csFreeNotification);
  // Siblings hear of each other anyway.
  if (owner_ && owner_ == component->owner_) return;
  const std::vector<TComponent*>& watchers = watchers_;
  if (std::ranges::find(watchers, component) != watchers.end()) return;
  watchers_.Make().push_back(component);
  component->watchers_.Make().push_back(this);
}

void TComponent::RemoveFreeNotification(TComponent* component) {
  std::erase(watchers_.Make(), component);
  std::erase(component->watchers_.Make(), this);
}

void TComponent::Notification(TComponent* component, TOperation operation) {
  if (operation == opRemove && component) RemoveFreeNotification(component);
  if (!owned_) return;
  // What dies with all others is told only to those that watch it.
  const bool isWatched = !component || component->IsIn(csFreeNotification);
  if (operation == opRemove && IsIn(csDestroying) && !isWatched) return;
  // Receivers may come and go meanwhile.
  const std::deque<TComponent*>& listeners = owned_->listeners;
  for (std::size_t i = listeners.size(); i-- > 0;) {
    if (i >= listeners.size()) continue;
    const auto tell = [&] { listeners[i]->Notification(component, operation); };
    // All must let go of it, whatever one of them raises.
    operation == opRemove ? Surely(tell) : tell();
  }
}

void TComponent::ReadState(TReader* reader) {
  reader->ReadData(this);
}

namespace {
GlobalComponentFinder globalFinder = nullptr;
}

void SetGlobalComponentFinder(GlobalComponentFinder finder) {
  globalFinder = finder;
}

TComponent* FindGlobalComponent(std::string_view name) {
  return globalFinder ? globalFinder(name) : nullptr;
}

TComponent* FindNestedComponent(TComponent* root, std::string_view path) {
  while (root && !path.empty()) {
    const std::size_t dot = path.find('.');
    root = root->FindComponent(path.substr(0, dot));
    path = dot == path.npos ? std::string_view() : path.substr(dot + 1);
  }
  return root;
}
