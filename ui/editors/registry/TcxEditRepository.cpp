#include "TcxEditRepository.h"

#include <algorithm>

#include "Guards.h"
#include "ObjectLink.h"
#include "Published.h"
#include "TReader.h"

// --- Items ---

std::span<const Published> TcxEditRepositoryItem::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Properties), MEMBER(PropertiesEvents)};
  return items;
}

void TcxEditRepositoryItem::Create(TComponent* owner) {
  Inherited::Create(owner);
  properties_ = GetPropertiesClass().New(&TcxCustomEditProperties::CreateOwned, this);
  properties_->OnPropertiesChanged =
      TNotifyEvent::Of<&TcxEditRepositoryItem::NotifyPropertiesChanged>(this);
}

void TcxEditRepositoryItem::BeforeDestruction() {
  // One may raise that cannot show its value by its own settings.
  Finally([this] { listeners_.Dismiss([this](auto* listener) { listener->ItemRemoved(this); }); },
          [this] { Inherited::BeforeDestruction(); });
}

void TcxEditRepositoryItem::Destroy() {
  SetRepository(nullptr);
  Free(properties_);
}

void TcxEditRepositoryItem::AddListener(IcxRepositoryItemObserver* listener) {
  listeners_.Add(listener);
}

void TcxEditRepositoryItem::RemoveListener(IcxRepositoryItemObserver* listener) {
  listeners_.Remove(listener);
}

void TcxEditRepositoryItem::NotifyPropertiesChanged(TObject*) {
  listeners_.TellLastFirst([&](auto* listener) { listener->PropertiesChanged(this); });
}

void TcxEditRepositoryItem::SetRepository(TcxEditRepository* value) {
  if (repository_ == value) return;
  if (repository_) std::erase(repository_->items_, this);
  repository_ = value;
  if (repository_) repository_->items_.push_back(this);
}

std::string TcxEditRepositoryItem::GetDefaultNameBase() const {
  constexpr std::string_view prefix = "TcxEditRepository";
  std::string_view name = ClassName();
  if (name.starts_with(prefix)) name.remove_prefix(prefix.size());
  return (repository_ ? repository_->Name() : std::string()) + std::string(name);
}

TComponent* TcxEditRepositoryItem::GetParentComponent() {
  return repository_;
}

void TcxEditRepositoryItem::SetParentComponent(TComponent* value) {
  if (!ComponentState().Has(csLoading)) SetRepository(Cast<TcxEditRepository>(value));
}

void TcxEditRepositoryItem::ReadState(TReader* reader) {
  Inherited::ReadState(reader);
  if (auto* repository = Cast<TcxEditRepository>(reader->Parent())) SetRepository(repository);
}

// --- Repository ---

std::span<const Published> TcxEditRepository::PublishedItems() {
  return {};
}

TcxEditRepositoryItem* TcxEditRepository::CreateItemOwned(ClassRef<TcxEditRepositoryItem> itemClass,
                                                          TComponent* owner) {
  TcxEditRepositoryItem* item = itemClass.New(owner);
  item->SetRepository(this);
  return item;
}

void TcxEditRepository::GetChildren(ChildWriter& write, TComponent* root) {
  for (TcxEditRepositoryItem* item : items_)
    if (item->Owner() == root) write.Child(item);
}

void TcxEditRepository::BeforeDestruction() {
  if (items_.empty()) return Inherited::BeforeDestruction();
  TcxEditRepositoryItem* last = items_.back();  // which leaves the list itself
  Finally([&] { Free(last); }, [this] { BeforeDestruction(); });
}
