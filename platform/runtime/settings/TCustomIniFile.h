#pragma once

#include <string>

#include "TObject.h"

class TStream;
class TStrings;

// Settings by section and name. A missing one gives the caller's default. Changes may wait in
// memory until UpdateFile, which raises when they cannot be kept.
class TCustomIniFile : public TObject {
  CLASS(TCustomIniFile, TObject)
 public:
  virtual std::string ReadString(const std::string& section, const std::string& name,
                                 const std::string& fallback) = 0;
  virtual void WriteString(const std::string& section, const std::string& name,
                           const std::string& value) = 0;
  virtual int ReadInteger(const std::string& section, const std::string& name, int fallback);
  virtual void WriteInteger(const std::string& section, const std::string& name, int value);
  // Kept as "0" and "1".
  bool ReadBool(const std::string& section, const std::string& name, bool fallback);
  void WriteBool(const std::string& section, const std::string& name, bool value);
  // Answers the number of bytes; a missing or damaged entry writes nothing into the stream.
  virtual int ReadBinaryStream(const std::string& section, const std::string& name, TStream* value);
  // The whole stream.
  virtual void WriteBinaryStream(const std::string& section, const std::string& name,
                                 TStream* value);

  virtual void ReadSections(TStrings* sections) = 0;
  virtual bool SectionExists(const std::string& section) = 0;
  virtual void EraseSection(const std::string& section) = 0;
  virtual void UpdateFile() = 0;
};
