#include "TMemIniFile.h"

#include "Files.h"
#include "TStrings.h"
#include "Text.h"

void TMemIniFile::Create(const TFileName& name) {
  name_ = name;
  if (name.IsEmpty() || !FileExists(name)) return;
  const std::string bytes = ReadFile(name);
  // Former versions wrote the code page's own bytes.
  const bool isUtf8 = WideToUtf8(Utf8ToWide(bytes)) == bytes;
  text_ = IniText(isUtf8 ? bytes : AnsiToUtf8(bytes));
}

std::string TMemIniFile::ReadString(const std::string& section, const std::string& name,
                                    const std::string& fallback) {
  const std::string* value = text_.Value(AnsiToUtf8(section), AnsiToUtf8(name));
  return value ? Utf8ToAnsi(*value) : fallback;
}

void TMemIniFile::WriteString(const std::string& section, const std::string& name,
                              const std::string& value) {
  text_.SetValue(AnsiToUtf8(section), AnsiToUtf8(name), AnsiToUtf8(value));
}

void TMemIniFile::ReadSections(TStrings* sections) {
  sections->Clear();
  for (const IniText::Section& section : text_.Sections())
    if (!section.name.empty()) sections->Add(Utf8ToAnsi(section.name));
}

bool TMemIniFile::SectionExists(const std::string& section) {
  return text_.Find(AnsiToUtf8(section)) != nullptr;
}

void TMemIniFile::EraseSection(const std::string& section) {
  text_.EraseSection(AnsiToUtf8(section));
}

void TMemIniFile::UpdateFile() {
  if (!name_.IsEmpty()) WriteFile(name_, text_.Text());
}
