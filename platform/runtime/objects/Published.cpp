#include "Published.h"

#include <algorithm>
#include <unordered_map>

#include "Identifier.h"

namespace {

bool IsProperty(const Published& item) {
  return item.kind != PropertyKind::Method && item.kind != PropertyKind::Field;
}

template <class Test>
const Published* FindItem(TClass objectClass, std::string_view name, Test test) {
  for (const ClassInfo* info = objectClass.Info(); info; info = info->parent) {
    if (!info->published) continue;
    for (const Published& item : info->published())
      if (test(item) && SameIdentifier(item.name, name)) return &item;
  }
  return nullptr;
}

}  // namespace

bool Identifiers::ToName(std::int64_t value, std::string& name) const {
  const auto found = std::ranges::find(all, value, &NamedNumber::value);
  if (found != all.end()) name = found->name;
  return found != all.end();
}

bool Identifiers::ToValue(std::string_view name, std::int64_t& value) const {
  const auto found = std::ranges::find_if(
      all, [&](const NamedNumber& each) { return SameIdentifier(each.name, name); });
  if (found != all.end()) value = found->value;
  return found != all.end();
}

const std::vector<const Published*>& PublishedProperties(TClass objectClass) {
  static std::unordered_map<const ClassInfo*, std::vector<const Published*>> cache;
  if (auto found = cache.find(objectClass.Info()); found != cache.end()) return found->second;
  std::vector<const Published*> items;
  if (TClass parent = objectClass.Parent()) items = PublishedProperties(parent);
  if (auto published = objectClass.Info()->published) {
    for (const Published& item : published()) {
      if (!IsProperty(item)) continue;
      auto old = std::find_if(items.begin(), items.end(), [&](const Published* other) {
        return SameIdentifier(other->name, item.name);
      });
      if (old != items.end())
        *old = &item;
      else
        items.push_back(&item);
    }
  }
  return cache[objectClass.Info()] = std::move(items);
}

const Published* FindProperty(TClass objectClass, std::string_view name) {
  return FindItem(objectClass, name, IsProperty);
}

const Published* FindMethod(TClass objectClass, std::string_view name) {
  return FindItem(objectClass, name,
                  [](const Published& item) { return item.kind == PropertyKind::Method; });
}

const Published* FindField(TClass objectClass, std::string_view name) {
  return FindItem(objectClass, name,
                  [](const Published& item) { return item.kind == PropertyKind::Field; });
}

std::string_view FindMethodName(TObject& object, const MethodValue& value) {
  if (value.object != &object || !value.function) return {};
  for (const ClassInfo* info = object.ClassType().Info(); info; info = info->parent) {
    if (!info->published) continue;
    for (const Published& item : info->published()) {
      if (item.kind != PropertyKind::Method || item.signature != value.signature) continue;
      if (std::get<MethodValue>(item.get(object)).function == value.function) return item.name;
    }
  }
  return {};
}
