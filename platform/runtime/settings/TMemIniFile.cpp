#include "TMemIniFile.h"

#include "Files.h"
#include "TStrings.h"
#include "Text.h"

namespace {

IniText ReadIni(const TFileName& name) {
  if (!FileExists(name)) return {};
  const std::string bytes = ReadFile(name);
  // Former versions wrote the code page's own bytes.
  const bool isUtf8 = WideToUtf8(Utf8ToWide(bytes)) == bytes;
  return IniText(isUtf8 ? bytes : AnsiToUtf8(bytes));
}

}  // namespace

void TMemIniFile::Create(const TFileName& name) {
  name_ = name;
  if (!name.IsEmpty()) text_ = SharedIniText(ReadIni(name));
}

// ReadSections shows a letter that the code page lacks as "?", and callers come back with that.
std::string TMemIniFile::StoredName(const std::string& section) const {
  if (section.find('?') != section.npos)
    for (const IniText::Section& stored : text_->Sections())
      if (Utf8ToAnsi(stored.name) == section) return stored.name;
  return AnsiToUtf8(section);
}

std::string TMemIniFile::ReadString(const std::string& section, const std::string& name,
                                    const std::string& fallback) {
  const std::string* value = text_->Value(StoredName(section), AnsiToUtf8(name));
  return value ? Utf8ToAnsi(*value) : fallback;
}

void TMemIniFile::WriteString(const std::string& section, const std::string& name,
                              const std::string& value) {
  text_.Apply([section = StoredName(section), name = AnsiToUtf8(name),
               value = AnsiToUtf8(value)](IniText& text) { text.SetValue(section, name, value); });
}

void TMemIniFile::ReadSections(TStrings* sections) {
  sections->Clear();
  for (const IniText::Section& section : text_->Sections())
    if (!section.name.empty()) sections->Add(Utf8ToAnsi(section.name));
}

bool TMemIniFile::SectionExists(const std::string& section) {
  return text_->Find(StoredName(section)) != nullptr;
}

void TMemIniFile::EraseSection(const std::string& section) {
  text_.Apply([section = StoredName(section)](IniText& text) { text.EraseSection(section); });
}

void TMemIniFile::UpdateFile() {
  if (name_.IsEmpty()) return;
  // One that somebody has deleted is written whole again.
  text_.Save(FileExists(name_) ? ReadIni(name_) : IniText(Text()),
             [&](const std::string& text) { WriteFile(name_, text); });
}
