#include "ClassRegistry.h"

#include <algorithm>
#include <vector>

#include "Identifier.h"

namespace {
std::vector<ClassRef<TPersistent>>& Registered() {
  static std::vector<ClassRef<TPersistent>> classes;
  return classes;
}
}  // namespace

void RegisterClass(ClassRef<TPersistent> persistentClass) {
  auto& classes = Registered();
  if (std::find(classes.begin(), classes.end(), persistentClass) == classes.end())
    classes.push_back(persistentClass);
}

void RegisterClasses(std::initializer_list<ClassRef<TPersistent>> classes) {
  for (auto persistentClass : classes) RegisterClass(persistentClass);
}

void UnRegisterClass(ClassRef<TPersistent> persistentClass) {
  std::erase(Registered(), persistentClass);
}

void UnRegisterClasses(std::initializer_list<ClassRef<TPersistent>> classes) {
  for (auto persistentClass : classes) UnRegisterClass(persistentClass);
}

ClassRef<TPersistent> GetClass(std::string_view name) {
  for (auto persistentClass : Registered())
    if (SameIdentifier(persistentClass.Name(), name)) return persistentClass;
  return nullptr;
}

const std::vector<ClassRef<TPersistent>>& RegisteredClasses() {
  return Registered();
}
