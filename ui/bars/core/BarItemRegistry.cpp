#include "BarItemRegistry.h"

#include <algorithm>

#include "ClassRegistry.h"
#include "TdxBarItem.h"

namespace {

std::vector<TRegItemRecord>& Records() {
  static std::vector<TRegItemRecord> records;
  return records;
}

auto FindRecord(ClassRef<TdxBarItem> itemClass) {
  return std::ranges::find(Records(), itemClass, &TRegItemRecord::itemClass);
}

}  // namespace

void RegisterBarItemControlClass(ClassRef<TdxBarItem> itemClass,
                                 ClassRef<TdxBarItemControl> controlClass, bool isOffered) {
  Records().push_back({itemClass, controlClass, isOffered});
  RegisterClass(itemClass);
}

void UnregisterBarItemControlClass(ClassRef<TdxBarItem> itemClass) {
  const auto record = FindRecord(itemClass);
  if (record == Records().end()) return;
  Records().erase(record);
  UnRegisterClass(itemClass);
}

ClassRef<TdxBarItemControl> BarItemControlClassOf(ClassRef<TdxBarItem> itemClass) {
  const auto record = FindRecord(itemClass);
  return record == Records().end() ? ClassRef<TdxBarItemControl>() : record->controlClass;
}

const std::vector<TRegItemRecord>& BarItemRegistry() {
  return Records();
}

std::vector<ClassRef<TdxBarItem>> OfferedBarItemClasses() {
  std::vector<ClassRef<TdxBarItem>> classes;
  for (const TRegItemRecord& record : Records())
    if (record.isOffered) classes.push_back(record.itemClass);
  return classes;
}
