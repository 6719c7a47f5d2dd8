#pragma once

#include <string>
#include <string_view>

#include "Text.h"

// The name of a file: the bytes that the file system gave, whatever alphabet they are in. A text of
// the program becomes one by itself; the way back is only for showing.
class TFileName {
 public:
  TFileName() = default;
  TFileName(std::string_view text) : bytes_(AnsiToUtf8(text)) {}
  TFileName(const std::string& text) : TFileName(std::string_view(text)) {}
  TFileName(const char* text) : TFileName(std::string_view(text)) {}
  // Of std::filesystem, whose texts are no texts of the program.
  template <class Path>
    requires requires(const Path& path) { path.native(); }
  TFileName(const Path& path) : TFileName(FromBytes(path.native())) {}
  static TFileName FromBytes(std::string bytes) {
    TFileName name;
    name.bytes_ = std::move(bytes);
    return name;
  }

  bool IsEmpty() const { return bytes_.empty(); }
  const std::string& Bytes() const { return bytes_; }
  std::string Text() const { return Utf8ToAnsi(bytes_); }

  friend TFileName operator+(const TFileName& a, const TFileName& b) {
    return FromBytes(a.bytes_ + b.bytes_);
  }
  bool operator==(const TFileName&) const = default;

 private:
  std::string bytes_;
};

// "/home/a/plan.azb" is "/home/a/", "plan.azb" and ".azb".
TFileName ExtractFilePath(const TFileName& name);
TFileName ExtractFileName(const TFileName& name);
TFileName ExtractFileExt(const TFileName& name);
// The extension is given with its point; an empty one takes the old one away.
TFileName ChangeFileExt(const TFileName& name, const TFileName& extension);
// Of a text, for showing: "C:\Docs\Plan.xyz" is "Plan". Both kinds of slash separate folders.
std::string FileTitle(std::string_view text);

bool FileExists(const TFileName& name);
// The running program's own file.
TFileName ProgramFileName();
