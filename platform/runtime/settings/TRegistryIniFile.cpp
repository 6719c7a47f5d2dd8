#include "TRegistryIniFile.h"

#include "TStream.h"
#include "TStrings.h"
#include "UserSettings.h"

namespace {

std::string WithoutOuterSlashes(std::string_view path) {
  while (path.starts_with('\\')) path.remove_prefix(1);
  while (path.ends_with('\\')) path.remove_suffix(1);
  return std::string(path);
}

UserSettings& Settings() {
  return UserSettings::Instance();
}

}  // namespace

void TRegistryIniFile::Create(const std::string& path) {
  path_ = WithoutOuterSlashes(path);
}

void TRegistryIniFile::Destroy() {
  try {
    Settings().Save();
  } catch (const Exception&) {
  }
}

std::string TRegistryIniFile::Key(const std::string& section) const {
  const std::string key = WithoutOuterSlashes(section);
  if (section.starts_with('\\') || path_.empty()) return key;
  return key.empty() ? path_ : path_ + "\\" + key;
}

std::string TRegistryIniFile::ReadString(const std::string& section, const std::string& name,
                                         const std::string& fallback) {
  return Settings().ReadString(Key(section), name).value_or(fallback);
}

void TRegistryIniFile::WriteString(const std::string& section, const std::string& name,
                                   const std::string& value) {
  Settings().WriteString(Key(section), name, value);
}

int TRegistryIniFile::ReadInteger(const std::string& section, const std::string& name,
                                  int fallback) {
  return Settings().ReadInteger(Key(section), name).value_or(fallback);
}

void TRegistryIniFile::WriteInteger(const std::string& section, const std::string& name,
                                    int value) {
  Settings().WriteInteger(Key(section), name, value);
}

int TRegistryIniFile::ReadBinaryStream(const std::string& section, const std::string& name,
                                       TStream* value) {
  const std::string bytes = Settings().ReadBytes(Key(section), name).value_or("");
  value->WriteBuffer(bytes.data(), static_cast<std::int64_t>(bytes.size()));
  return static_cast<int>(bytes.size());
}

void TRegistryIniFile::WriteBinaryStream(const std::string& section, const std::string& name,
                                         TStream* value) {
  value->SetPosition(0);
  Settings().WriteBytes(Key(section), name, value->ReadBytes(value->Size()));
}

void TRegistryIniFile::ReadSections(TStrings* sections) {
  sections->Clear();
  for (const std::string& key : Settings().SubKeys(path_)) sections->Add(key);
}

bool TRegistryIniFile::SectionExists(const std::string& section) {
  return Settings().KeyExists(Key(section));
}

void TRegistryIniFile::EraseSection(const std::string& section) {
  Settings().EraseKey(Key(section));
}

void TRegistryIniFile::UpdateFile() {
  Settings().Save();
}
