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
}  // namespace

bool DefaultDatabase::Load() {
  wasTried_ = true;
  known_.reset();
  try {
    // Read first: what another program writes meanwhile is not known.
    std::string stored = ReadFile(FileName());
    LoadDatabaseFile(FileName());
    known_ = std::move(stored);
    return true;
  } catch (const EInOutError&) {
    return false;
  }
}

void DefaultDatabase::Save() {
  if (!wasTried_) return;
  if (FileExists(FileName()) && !IsKnown()) KeepOther();
  SaveDatabaseFile(FileName());
  known_ = ImageBytes();
}

bool DefaultDatabase::IsKnown() const {
  try {
    const std::string stored = ReadFile(FileName());
    return stored == known_ || stored == ImageBytes();
  } catch (const EInOutError&) {
    return false;
  }
}

void DefaultDatabase::KeepOther() {
  const std::string name = FileName().Bytes();
  std::error_code error;
  std::filesystem::rename(name, name + ".bak", error);
  if (error) throw EInOutError("The old default.azd cannot be kept", error.value());
}

bool IsDatabaseEmpty() {
  const auto* bytes = reinterpret_cast<const std::uint8_t*>(&DatabaseImage);
  return std::all_of(bytes, bytes + sizeof DatabaseImage, [](std::uint8_t b) { return b == 0; });
}
