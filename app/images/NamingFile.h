#pragma once

#include "Exception.h"
#include "TFileName.h"

// Does something with a file; an error says which one it was.
template <class Action>
auto NamingFile(const TFileName& name, Action action) {
  try {
    return action(name);
  } catch (const Exception& error) {
    throw Exception(ExtractFileName(name).Text() + ": " + error.Message());
  }
}
