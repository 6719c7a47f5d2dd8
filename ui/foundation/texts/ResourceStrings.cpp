#include "ResourceStrings.h"

#include <algorithm>
#include <memory>

#include "Identifier.h"
#include "IndexIn.h"
#include "MessageScope.h"
#include "Text.h"

namespace {

std::unique_ptr<TdxResourceStringsRepository> repository;
bool stopped = false;

int ResourceStringOverrideIndex(const ResString& record) {
  const ResourceStringOverrides& overrides = CurrentResourceStringOverrides();
  switch (overrides.key) {
    case ResourceStringOverrides::Key::Text:
      return IndexIn(overrides.originals, Tr(record.text));
    case ResourceStringOverrides::Key::Record:
      return IndexIn(overrides.records, &record);
    default:
      return -1;
  }
}

}  // namespace

ResourceStringOverrides& CurrentResourceStringOverrides() {
  static ResourceStringOverrides overrides;
  return overrides;
}

void FreeResourceStringOverrides() {
  CurrentResourceStringOverrides() = {};
}

std::string ResourceStringText(const ResString& record) {
  const int index = ResourceStringOverrideIndex(record);
  return index < 0 ? Tr(record.text) : CurrentResourceStringOverrides().replacements.at(index);
}

TdxProductResourceStrings::TdxProductResourceStrings(std::string name, InitRoutine init)
    : name_(std::move(name)) {
  if (init) init(*this);
}

void TdxProductResourceStrings::AddResString(const ResString& record) {
  const auto place =
      std::ranges::lower_bound(strings_, &record, [](const ResString* a, const ResString* b) {
        return CompareIdentifiers(a->name, b->name) < 0;
      });
  if (place != strings_.end() && SameIdentifier((*place)->name, record.name)) return;
  strings_.insert(place, &record);
}

void TdxResourceStringsRepository::RegisterProduct(const std::string& name,
                                                   TdxProductResourceStrings::InitRoutine init) {
  products_.emplace_back(name, init);
}

void TdxResourceStringsRepository::UnregisterProduct(std::string_view name) {
  const auto found =
      std::ranges::find_if(products_, [&](const auto& product) { return product.Name() == name; });
  if (found != products_.end()) products_.erase(found);
}

void TdxResourceStringsRepository::AddListener(IResourceStringsListener* listener) {
  listeners_.Add(listener);
}

void TdxResourceStringsRepository::RemoveListener(IResourceStringsListener* listener) {
  listeners_.Remove(listener);
}

void TdxResourceStringsRepository::TellTranslationChanged() {
  const MessageScope memory;
  listeners_.Tell([](IResourceStringsListener* listener) { listener->TranslationChanged(); });
}

TdxResourceStringsRepository* ResourceStringsRepositoryInstance() {
  if (!repository && !stopped) repository = std::make_unique<TdxResourceStringsRepository>();
  return repository.get();
}

void StartResourceStrings() {
  stopped = false;
}

void StopResourceStrings() {
  stopped = true;
  repository.reset();
}

void RegisterStrings(const std::string& name, TdxProductResourceStrings::InitRoutine init) {
  ResourceStringsRepositoryInstance()->RegisterProduct(name, init);
}

void UnregisterStrings(std::string_view name) {
  if (repository) repository->UnregisterProduct(name);
}
