#include "TcxRegisteredClasses.h"

#include "ClassRegistry.h"
#include "CoreRoutines.h"
#include "IndexIn.h"
#include "Store.h"
#include "TList.h"
#include "Text.h"

void TcxRegisteredClasses::RegisterWithDescription(ClassRef<TPersistent> registeredClass,
                                                   const std::string& description) {
  if (IndexOfClass(registeredClass) >= 0) return;
  classes_.push_back({description, registeredClass});
  if (sorted_) SortByDescription();
  if (registerClasses_) RegisterClass(registeredClass);
}

void TcxRegisteredClasses::RemoveClass(TClass registeredClass) {
  std::erase_if(classes_, [&](const Entry& e) { return e.registeredClass == registeredClass; });
}

std::string TcxRegisteredClasses::DescriptionAt(int index) const {
  return TextBeforeBar(classes_.at(index).description);
}

int TcxRegisteredClasses::IndexOfClass(TClass registeredClass) const {
  return IndexIn(classes_, registeredClass, &Entry::registeredClass);
}

ClassRef<TPersistent> TcxRegisteredClasses::FindByClassName(std::string_view name) const {
  for (const Entry& entry : classes_)
    if (entry.registeredClass.Name() == name) return entry.registeredClass;
  return nullptr;
}

void TcxRegisteredClasses::SetSorted(bool value) {
  if (!Store(sorted_, value)) return;
  if (sorted_) SortByDescription();
}

int TcxRegisteredClasses::CompareDescriptions(const std::string& a, const std::string& b) {
  return AnsiCompareText(a, b);
}

void TcxRegisteredClasses::SortByDescription() {
  SafeSort(classes_.data(), 0, ClassCount(), [this](const Entry& a, const Entry& b) {
    return CompareDescriptions(a.description, b.description);
  });
}
