#include "TComponent.h"

#include <algorithm>

#include "Identifier.h"
#include "Published.h"
#include "TReader.h"

std::span<const Published> TComponent::PublishedItems() {
  static constexpr Published items[] = {
      // The name stands at the head of a stored component, not among its properties.
      Property<&TComponent::Name, &TComponent::SetName>("Name").NotStored(),
      Property<&TComponent::Tag, &TComponent::SetTag>("Tag").Default(0),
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
  for (TComponent* component : components_) component->Destroying();
}

void TComponent::Destroy() {
  while (!watchers_.empty()) {
    TComponent* watcher = watchers_.back();
    RemoveFreeNotification(watcher);
    watcher->Notification(this, opRemove);
  }
  DestroyComponents();
  if (owner_) owner_->RemoveComponent(this);
  Inherited::Destroy();
}

void TComponent::DestroyComponents() {
  while (!components_.empty()) {
    TComponent* component = components_.back();
    // While the owner dies its components hear only of those that somebody watches.
    if (IsIn(csDestroying) && !component->IsIn(csFreeNotification))
      Detach(component);
    else
      RemoveComponent(component);
    Free(component);
  }
}

TComponent* TComponent::Components(int index) const {
  if (index < 0 || index >= ComponentCount())
    throw EListError("List index out of bounds (" + std::to_string(index) + ")");
  return components_[static_cast<std::size_t>(index)];
}

int TComponent::ComponentIndex() const {
  if (!owner_) return -1;
  const auto& all = owner_->components_;
  return static_cast<int>(std::find(all.begin(), all.end(), this) - all.begin());
}

TComponent* TComponent::FindComponent(std::string_view name) const {
  if (name.empty()) return nullptr;
  for (TComponent* component : components_)
    if (SameIdentifier(component->name_, name)) return component;
  return nullptr;
}

void TComponent::InsertComponent(TComponent* component) {
  if (component->owner_ == this) return;
  ValidateRename(component, {}, component->name_);
  if (component->owner_) component->owner_->RemoveComponent(component);
  components_.push_back(component);
  component->owner_ = this;
  component->SetReference(true);
  component->SetDesigning(IsIn(csDesigning));
  Notification(component, opInsert);
}

void TComponent::RemoveComponent(TComponent* component) {
  if (component->owner_ != this) return;
  Notification(component, opRemove);
  component->SetReference(false);
  Detach(component);
}

void TComponent::Detach(TComponent* component) {
  // The one that goes is nearly always the last.
  const auto found = std::find(components_.rbegin(), components_.rend(), component);
  if (found != components_.rend()) components_.erase(std::next(found).base());
  component->owner_ = nullptr;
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
  if (!owner_ || name_.empty()) return;
  const Published* field = FindField(owner_->ClassType(), name_);
  if (!field) return;
  if (!enable && std::get<TObject*>(field->get(*owner_)) != this) return;
  field->set(*owner_, PropertyValue(enable ? static_cast<TObject*>(this) : nullptr));
}

void TComponent::SetDesigning(bool value) {
  state_.Put(csDesigning, value);
  for (TComponent* component : components_) component->SetDesigning(value);
}

void TComponent::FreeNotification(TComponent* component) {
  if (!component || component == this) return;
  state_.Include(csFreeNotification);
  component->state_.Include(csFreeNotification);
  // Siblings hear of each other anyway.
  if (owner_ && owner_ == component->owner_) return;
  if (std::find(watchers_.begin(), watchers_.end(), component) != watchers_.end()) return;
  watchers_.push_back(component);
  component->watchers_.push_back(this);
}

void TComponent::RemoveFreeNotification(TComponent* component) {
  std::erase(watchers_, component);
  std::erase(component->watchers_, this);
}

void TComponent::Notification(TComponent* component, TOperation operation) {
  if (operation == opRemove && component) RemoveFreeNotification(component);
  // Receivers may come and go meanwhile.
  for (int i = ComponentCount() - 1; i >= 0; --i)
    if (i < ComponentCount())
      components_[static_cast<std::size_t>(i)]->Notification(component, operation);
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
