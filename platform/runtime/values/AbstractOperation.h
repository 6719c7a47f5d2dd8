#pragma once

#include <string>

#include "Exception.h"

// The body of an operation that descendants have to answer, in classes that are values, too.
[[noreturn]] inline void AbstractOperation(const char* name = __builtin_FUNCTION()) {
  throw EAbstractError("Abstract operation: " + std::string(name));
}
