#include "UserSettings.h"

#include <algorithm>
#include <filesystem>
#include <memory>

#include "Files.h"
#include "HexText.h"
#include "Identifier.h"
#include "Numbers.h"
#include "SystemInfo.h"
#include "Text.h"

namespace {

constexpr std::string_view kBytesMark = "hex:";

TFileName FileIn(const std::string& folder) {
  return TFileName::FromBytes(folder + "/settings.ini");
}

IniText ReadIn(const std::string& folder) {
  try {
    return IniText(Utf8ToAnsi(ReadFile(FileIn(folder))));
  } catch (const EInOutError& error) {
    if (error.ErrorCode() != FileNotFound) throw;
    return {};
  }
}

// Texts stand in quotes, on one line.
std::string Quoted(const std::string& text) {
  std::string result = "\"";
  for (char c : text) {
    if (c == '\n' || c == '\r') {
      result += c == '\n' ? "\\n" : "\\r";
      continue;
    }
    if (c == '"' || c == '\\') result += '\\';
    result += c;
  }
  return result + '"';
}

std::optional<std::string> Unquoted(std::string_view text) {
  text = Trim(text);
  if (text.size() < 2 || !text.starts_with('"') || !text.ends_with('"')) return {};
  std::string result;
  for (std::size_t i = 1; i + 1 < text.size(); ++i) {
    char c = text[i];
    if (c == '\\' && i + 2 < text.size()) {
      c = text[++i];
      if (c == 'n') c = '\n';
      if (c == 'r') c = '\r';
    }
    result += c;
  }
  return result;
}

bool IsBelow(std::string_view key, std::string_view parent) {
  return parent.empty() || (key.size() > parent.size() && key[parent.size()] == '\\' &&
                            SameIdentifier(key.substr(0, parent.size()), parent));
}

bool IsInside(std::string_view key, std::string_view parent) {
  return SameIdentifier(key, parent) || IsBelow(key, parent);
}

}  // namespace

UserSettings& UserSettings::Instance() {
  static std::unique_ptr<UserSettings> settings;
  if (!settings || settings->folder_ != System().settingsFolder)
    settings.reset(new UserSettings(System().settingsFolder));
  return *settings;
}

UserSettings::UserSettings(const std::string& folder) : folder_(folder) {
  try {
    values_ = SharedIniText(ReadIn(folder));
  } catch (const EInOutError&) {
    // Save will say so, and leave them alone.
  }
}

std::optional<std::string> UserSettings::ReadString(const std::string& key,
                                                    const std::string& name) const {
  const std::string* value = values_->Value(key, name);
  if (!value) return {};
  if (const auto text = Unquoted(*value)) return text;
  int number = 0;
  return TryStrToInt(*value, number) ? std::optional(IntToStr(number)) : std::nullopt;
}

std::optional<int> UserSettings::ReadInteger(const std::string& key,
                                             const std::string& name) const {
  const std::string* value = values_->Value(key, name);
  int number = 0;
  if (!value || !TryStrToInt(Unquoted(*value).value_or(*value), number)) return {};
  return number;
}

std::optional<std::string> UserSettings::ReadBytes(const std::string& key,
                                                   const std::string& name) const {
  const std::string* value = values_->Value(key, name);
  if (!value || !value->starts_with(kBytesMark)) return {};
  return HexTextToBytes(std::string_view(*value).substr(kBytesMark.size()));
}

bool UserSettings::KeyExists(const std::string& key) const {
  if (values_->Find(key)) return true;
  const auto& sections = values_->Sections();
  return std::any_of(sections.begin(), sections.end(),
                     [&](const auto& section) { return IsInside(section.name, key); });
}

std::vector<std::string> UserSettings::SubKeys(const std::string& key) const {
  std::vector<std::string> keys;
  for (const IniText::Section& section : values_->Sections()) {
    if (section.name.empty() || !IsBelow(section.name, key)) continue;
    std::string name = section.name.substr(key.empty() ? 0 : key.size() + 1);
    name.resize(std::min(name.find('\\'), name.size()));
    const bool known = std::any_of(keys.begin(), keys.end(), [&](const std::string& other) {
      return SameIdentifier(other, name);
    });
    if (!known) keys.push_back(name);
  }
  return keys;
}

void UserSettings::Write(const std::string& key, const std::string& name,
                         const std::string& value) {
  const std::string* old = values_->Value(key, name);
  if (old && *old == value) return;
  values_.Apply([=](IniText& values) { values.SetValue(key, name, value); });
}

void UserSettings::WriteString(const std::string& key, const std::string& name,
                               const std::string& value) {
  Write(key, name, Quoted(value));
}

void UserSettings::WriteInteger(const std::string& key, const std::string& name, int value) {
  Write(key, name, IntToStr(value));
}

void UserSettings::WriteBytes(const std::string& key, const std::string& name,
                              const std::string& value) {
  Write(key, name, std::string(kBytesMark) + BytesToHexText(value));
}

void UserSettings::EraseKey(const std::string& key) {
  if (key.empty() || !KeyExists(key)) return;
  values_.Apply([=](IniText& values) {
    std::vector<std::string> erased;
    for (const IniText::Section& section : values.Sections())
      if (IsInside(section.name, key)) erased.push_back(section.name);
    for (const std::string& name : erased) values.EraseSection(name);
  });
}

void UserSettings::Save() {
  if (!values_.IsChanged()) return;
  std::error_code error;
  std::filesystem::create_directories(folder_, error);
  const FolderLock lock(TFileName::FromBytes(folder_));
  values_.Save(ReadIn(folder_),
               [&](const std::string& text) { WriteFile(FileIn(folder_), AnsiToUtf8(text)); });
}
