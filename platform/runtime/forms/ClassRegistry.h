#pragma once

#include <initializer_list>
#include <string_view>
#include <vector>

#include "TPersistent.h"

// The classes that a stored form may name. Registering one twice is harmless.
void RegisterClass(ClassRef<TPersistent> persistentClass);
void RegisterClasses(std::initializer_list<ClassRef<TPersistent>> classes);
void UnRegisterClass(ClassRef<TPersistent> persistentClass);
void UnRegisterClasses(std::initializer_list<ClassRef<TPersistent>> classes);
// Nil when there is none of that name.
ClassRef<TPersistent> GetClass(std::string_view name);
// All of them, for tests and tools.
const std::vector<ClassRef<TPersistent>>& RegisteredClasses();
