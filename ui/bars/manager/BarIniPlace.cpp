#include "BarIniPlace.h"

#include "HexText.h"
#include "Numbers.h"
#include "TCustomIniFile.h"
#include "TStream.h"

void BarIniPlace::Compare(const std::string& name, const std::string& value) const {
  if (loaded && loaded->Text(name) != value) *isChanged = true;
}
const BarIniPlace& BarIniPlace::OrLoaded(const char* mark,
                                         const std::optional<BarIniPlace>& loaded) const {
  return loaded && Flag(mark, false) ? *loaded : *this;
}

bool BarIniPlace::Exists() const {
  return file->SectionExists(section);
}

std::string BarIniPlace::Text(const std::string& name, const std::string& fallback) const {
  return file->ReadString(section, name, fallback);
}
void BarIniPlace::PutText(const std::string& name, const std::string& value) const {
  Compare(name, value);
  file->WriteString(section, name, value);
}

int BarIniPlace::Number(const std::string& name, int fallback) const {
  return file->ReadInteger(section, name, fallback);
}
void BarIniPlace::PutNumber(const std::string& name, int value) const {
  Compare(name, IntToStr(value));
  file->WriteInteger(section, name, value);
}

bool BarIniPlace::Flag(const std::string& name, bool fallback) const {
  return file->ReadBool(section, name, fallback);
}
void BarIniPlace::PutFlag(const std::string& name, bool value) const {
  Compare(name, value ? "1" : "0");
  file->WriteBool(section, name, value);
}

std::string BarIniPlace::Bytes(const std::string& name) const {
  const auto stream = MakeOwned<TMemoryStream>();
  file->ReadBinaryStream(section, name, stream.get());
  return stream->Bytes();
}
void BarIniPlace::PutBytes(const std::string& name, const std::string& value) const {
  Compare(name, BytesToHexText(value));
  const auto stream = MakeOwned<TStringStream>(std::string_view(value));
  file->WriteBinaryStream(section, name, stream.get());
}

int BarIniPlace::LinkCount() const {
  const int stored = Number("ItemLinkCount", -1);
  if (stored < 0) return -1;
  int count = 0;
  while (count < stored && Link(count).Exists()) ++count;
  return count;
}
