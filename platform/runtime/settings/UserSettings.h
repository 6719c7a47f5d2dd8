#pragma once

#include <optional>
#include <string>
#include <vector>

#include "IniText.h"

// What the program keeps for a user: values in keys such as "Software\Tool\Bars", which compare
// without case. They are texts, whole numbers or bytes, and live in a text file in the user's
// configuration folder.
class UserSettings {
 public:
  static UserSettings& Instance();

  // Nothing when the value is missing or of another kind; a number also reads as text, and a text
  // of digits as a number.
  std::optional<std::string> ReadString(const std::string& key, const std::string& name) const;
  std::optional<int> ReadInteger(const std::string& key, const std::string& name) const;
  std::optional<std::string> ReadBytes(const std::string& key, const std::string& name) const;
  bool KeyExists(const std::string& key) const;  // it or one below it
  std::vector<std::string> SubKeys(const std::string& key) const;

  // Changes are lasting once Save has written the file, whole or not at all. It raises EInOutError.
  // What other programs have saved meanwhile stays.
  void WriteString(const std::string& key, const std::string& name, const std::string& value);
  void WriteInteger(const std::string& key, const std::string& name, int value);
  void WriteBytes(const std::string& key, const std::string& name, const std::string& value);
  void EraseKey(const std::string& key);  // with all below it
  void Save();

 private:
  explicit UserSettings(const std::string& folder);
  void Write(const std::string& key, const std::string& name, const std::string& value);

  std::string folder_;
  SharedIniText values_{IniText()};
};
