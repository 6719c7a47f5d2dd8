#pragma once

#include "TCustomIniFile.h"

// The user's settings seen as an ini file: a section is a key below the one that was opened, or,
// with a leading "\", a whole path.
class TRegistryIniFile : public TCustomIniFile {
  CLASS(TRegistryIniFile, TCustomIniFile)
 public:
  using TCustomIniFile::Create;
  virtual void Create(const std::string& path);

  std::string ReadString(const std::string& section, const std::string& name,
                         const std::string& fallback) override;
  void WriteString(const std::string& section, const std::string& name,
                   const std::string& value) override;
  int ReadInteger(const std::string& section, const std::string& name, int fallback) override;
  void WriteInteger(const std::string& section, const std::string& name, int value) override;
  int ReadBinaryStream(const std::string& section, const std::string& name,
                       TStream* value) override;
  void WriteBinaryStream(const std::string& section, const std::string& name,
                         TStream* value) override;
  void ReadSections(TStrings* sections) override;
  bool SectionExists(const std::string& section) override;
  void EraseSection(const std::string& section) override;
  void UpdateFile() override;

 protected:
  // Keeps what UpdateFile did not, without a word when it cannot.
  void Destroy() override;

 private:
  std::string Key(const std::string& section) const;
  std::string path_;
};
