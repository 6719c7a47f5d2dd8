#include "TCustomIniFile.h"

#include "HexText.h"
#include "Numbers.h"
#include "TStream.h"

int TCustomIniFile::ReadInteger(const std::string& section, const std::string& name, int fallback) {
  return StrToIntDef(ReadString(section, name, {}), fallback);
}

void TCustomIniFile::WriteInteger(const std::string& section, const std::string& name, int value) {
  WriteString(section, name, IntToStr(value));
}

bool TCustomIniFile::ReadBool(const std::string& section, const std::string& name, bool fallback) {
  return ReadInteger(section, name, fallback) != 0;
}

void TCustomIniFile::WriteBool(const std::string& section, const std::string& name, bool value) {
  WriteString(section, name, value ? "1" : "0");
}

int TCustomIniFile::ReadBinaryStream(const std::string& section, const std::string& name,
                                     TStream* value) {
  const std::string text = ReadString(section, name, {});
  const std::string bytes = HexTextToBytes(text);
  if (bytes.size() * 2 != text.size()) return 0;
  value->WriteBuffer(bytes.data(), static_cast<std::int64_t>(bytes.size()));
  return static_cast<int>(bytes.size());
}

void TCustomIniFile::WriteBinaryStream(const std::string& section, const std::string& name,
                                       TStream* value) {
  value->SetPosition(0);
  WriteString(section, name, BytesToHexText(value->ReadBytes(value->Size())));
}
