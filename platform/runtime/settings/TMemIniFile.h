#pragma once

#include "IniText.h"
#include "TCustomIniFile.h"
#include "TFileName.h"

// An ini file in UTF-8 that is read once and written whole at UpdateFile, with what others have
// written into it meanwhile. Without a name it is a store in memory.
class TMemIniFile : public TCustomIniFile {
  CLASS(TMemIniFile, TCustomIniFile)
 public:
  using TCustomIniFile::Create;
  virtual void Create(const TFileName& name);

  std::string ReadString(const std::string& section, const std::string& name,
                         const std::string& fallback) override;
  void WriteString(const std::string& section, const std::string& name,
                   const std::string& value) override;
  void ReadSections(TStrings* sections) override;
  bool SectionExists(const std::string& section) override;
  void EraseSection(const std::string& section) override;
  void UpdateFile() override;
  std::string Text() const { return text_->Text(); }

 private:
  std::string StoredName(const std::string& section) const;

  TFileName name_;
  SharedIniText text_;  // in UTF-8: letters that the code page lacks stay
};
