#pragma once

#include "Exception.h"
#include "Files.h"
#include "ProgramFolder.h"
#include "TFileName.h"

// The message says which file it was, if it doesn't yet.
inline std::string WithFileName(const std::string& name, const std::string& message) {
  return message.starts_with(name + ": ") ? message : name + ": " + message;
}

// Does something with a file; an error says which one it was.
template <class Action>
auto NamingFile(const TFileName& name, Action action) {
  try {
    return action(name);
  } catch (const Exception& error) {
    const auto* file = dynamic_cast<const EInOutError*>(&error);
    const bool isShort = file && file->ErrorCode() == ReadBeyondEnd;
    throw Exception(WithFileName(ExtractFileName(name).Text(), error.Message()) +
                    (isShort ? ". The file is damaged, or of another kind" : ""));
  }
}

// Stores `what` in a file beside the program.
template <class Action>
void SavingBesideProgram(const std::string& what, const std::string& name, Action save) {
  try {
    save();
  } catch (const Exception& error) {
    throw Exception(what + " could not be saved to " + WithFileName(name, error.Message()));
  }
}
