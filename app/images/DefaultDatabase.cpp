#include "DefaultDatabase.h"

#include <algorithm>
#include <filesystem>

#include "Files.h"
#include "ProgramFolder.h"
#include "uDatabase.h"

namespace {
TFileName FileName() {
  return ProgramFolder() + "default.azd";
}
std::string ImageBytes() {
  return {reinterpret_cast<const char*>(&DatabaseImage), sizeof DatabaseImage};
}

std::optional<std::string> TryRead(const TFileName& name) {
  try {
    return ReadFile(name);
  } catch (const EInOutError&) {
    return std::nullopt;
  }
}

void KeepOther(const std::optional<std::string>& stored) {
  const TFileName other = ProgramFolder() + "other.azb";
  if (stored) return WriteFile(other, *stored);
  // It cannot be read, but moved.
  std::error_code error;
  std::filesystem::rename(FileName().Bytes(), other.Bytes(), error);
  if (error) throw EInOutError("The old default.azd cannot be kept", error.value());
}

}  // namespace

bool DefaultDatabase::Load() {
  wasTried_ = true;
  seen_ = ImageBytes();
  known_.reset();
  try {
    // Read first: what another program writes meanwhile is not known.
    std::string stored = ReadFile(FileName());
    LoadDatabaseFile(FileName());
    seen_ = ImageBytes();
    // What a longer file has behind the image would be lost.
    if (stored.size() == seen_.size()) known_ = std::move(stored);
    return true;
  } catch (const EInOutError&) {
    return false;
  }
}

void DefaultDatabase::Save() {
  if (!wasTried_) return;
  const std::string image = ImageBytes();
  std::optional<std::string> stored;
  if (FileExists(FileName())) {
    stored = TryRead(FileName());
    const bool isOther = !stored || (stored != known_ && stored != image);
    if (isOther && stored && stored->size() == image.size() && image == seen_) return;
    if (isOther) KeepOther(stored);
  }
  try {
    SaveDatabaseFile(FileName());
  } catch (const EInOutError&) {
    if (stored != image) throw;  // or nothing is lost
  }
  seen_ = image;
  known_ = image;
}

void DefaultDatabase::SaveEdits() {
  if (!wasTried_ || ImageBytes() == seen_) return;
  try {
    Save();
  } catch (const EInOutError&) {
  }
}

void DefaultDatabase::Replace(const std::function<void()>& take) {
  const std::string old = ImageBytes();
  const bool isWorthIt = old != taken_ && !IsDatabaseEmpty();
  take();
  taken_ = ImageBytes();
  if (!isWorthIt || old == taken_) return;
  try {
    WriteFile(ProgramFolder() + "replaced.azb", old);
  } catch (const EInOutError&) {
    // Where nothing can be written, nothing was kept before either.
  }
}

bool IsDatabaseEmpty() {
  const auto* bytes = reinterpret_cast<const std::uint8_t*>(&DatabaseImage);
  return std::all_of(bytes, bytes + sizeof DatabaseImage, [](std::uint8_t b) { return b == 0; });
}
