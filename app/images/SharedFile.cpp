#include "SharedFile.h"

#include <filesystem>
#include <utility>

#include "Files.h"
#include "ProgramFolder.h"

namespace {

std::vector<std::string> news;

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

std::vector<std::string> SharedFile::TakeNews() {
  return std::exchange(news, {});
}

std::string SharedFile::Read() const {
  return ReadFile(ProgramFolder() + name_);
}

void SharedFile::TakeOver() {
  known_ = TryRead(ProgramFolder() + name_);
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
  const TFileName stem = ChangeFileExt(keptName_, "");
  const TFileName extension = ExtractFileExt(keptName_);
  TFileName kept = keptName_;
  for (int number = 2; FileExists(ProgramFolder() + kept); ++number) {
    if (stored && kept != TFileName(name_) && TryRead(ProgramFolder() + kept) == stored) break;
    kept = stem + " " + std::to_string(number) + extension;
  }
  if (stored) {
    WriteFile(ProgramFolder() + kept, *stored);
  } else {
    // It cannot be read, but moved.
    std::error_code error;
    std::filesystem::rename((ProgramFolder() + name_).Bytes(), (ProgramFolder() + kept).Bytes(),
                            error);
    if (error) throw EInOutError("The old " + name_ + " cannot be kept", error.value());
  }
  news.push_back("There was another " + what_ +
                 " beside the program, maybe from a second copy of it. It is kept as \"" +
                 kept.Text() + "\".");
}
