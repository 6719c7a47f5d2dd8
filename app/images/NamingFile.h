#pragma once

#include "Exception.h"
#include "Files.h"
#include "ProgramFolder.h"
#include "TFileName.h"

// Does something with a file; an error says which one it was.
template <class Action>
auto NamingFile(const TFileName& name, Action action) {
  try {
    return action(name);
  } catch (const Exception& error) {
    const auto* file = dynamic_cast<const EInOutError*>(&error);
    const bool isShort = file && file->ErrorCode() == ReadBeyondEnd;
    const std::string prefix = ExtractFileName(name).Text() + ": ";
    throw Exception((error.Message().starts_with(prefix) ? "" : prefix) + error.Message() +
                    (isShort ? ". The file is damaged, or of another kind" : ""));
  }
}

// Stores `what` in a file beside the program.
template <class Action>
void SavingBesideProgram(const std::string& what, const std::string& name, Action save) {
  try {
    save();
  } catch (const Exception& error) {
    const bool isNamed = error.Message().starts_with(name + ": ");
    throw Exception(what + " could not be saved to " + (isNamed ? "" : name + ": ") +
                    error.Message());
  }
}
