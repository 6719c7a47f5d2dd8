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
}  // namespace

bool DefaultDatabase::Load() {
  try {
    LoadDatabaseFile(FileName());
    isDamaged_ = false;
    return true;
  } catch (const EInOutError&) {
    isDamaged_ = FileExists(FileName());
    return false;
  }
}

void DefaultDatabase::Save() {
  const std::string name = FileName().Bytes();
  std::error_code error;
  if (isDamaged_) std::filesystem::rename(name, name + ".bak", error);
  if (error) throw EInOutError("The old default.azd cannot be kept", error.value());
  isDamaged_ = false;
  SaveDatabaseFile(FileName());
}

bool IsDatabaseEmpty() {
  const auto* bytes = reinterpret_cast<const std::uint8_t*>(&DatabaseImage);
  return std::all_of(bytes, bytes + sizeof DatabaseImage, [](std::uint8_t b) { return b == 0; });
}
