#include "SharedFile.h"

#include "Files.h"
#include "KeptFiles.h"
#include "ProgramFolder.h"

namespace {

// Nothing when it cannot be read.
std::optional<std::string> TryRead(const TFileName& name) {
  try {
    return ReadFile(name);
  } catch (const EInOutError&) {
    return std::nullopt;
  }
}

bool IsEmpty(const std::string& bytes) {
  return bytes.find_first_not_of('\0') == bytes.npos;
}

}  // namespace

std::string SharedFile::Read() const {
  return ReadFile(ProgramFolder() + name_);
}

void SharedFile::Write(const std::string& bytes, bool isNews) {
  const TFileName name = ProgramFolder() + name_;
  const FolderLock lock(ProgramFolder());
  if (FileExists(name)) {
    const std::optional<std::string> stored = TryRead(name);
    const bool isOthers = !stored || (stored != known_ && stored != bytes && !IsEmpty(*stored));
    if (isOthers && !isNews) return;
    if (isOthers) Keep(stored);
    if (stored == bytes) return void(known_ = bytes);
  }
  WriteFile(name, bytes);
  known_ = bytes;
}

void SharedFile::Keep(const std::optional<std::string>& stored) {
  const TFileName kept = stored ? KeepBytes(keptName_, *stored) : KeepUnreadable(keptName_, name_);
  AddNews("There was another " + what_ +
          " beside the program, maybe from a second copy of it. It is kept as \"" + kept.Text() +
          "\".");
}
