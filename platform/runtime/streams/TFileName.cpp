#include "TFileName.h"

#include <filesystem>

namespace {

std::size_t NameStart(std::string_view bytes) {
  return bytes.rfind('/') + 1;
}

// Where the extension begins; a leading point belongs to the name.
std::size_t ExtensionStart(std::string_view bytes) {
  const std::size_t point = bytes.rfind('.');
  return point == bytes.npos || point <= NameStart(bytes) ? bytes.size() : point;
}

}  // namespace

TFileName ExtractFilePath(const TFileName& name) {
  return TFileName::FromBytes(name.Bytes().substr(0, NameStart(name.Bytes())));
}

TFileName ExtractFileName(const TFileName& name) {
  return TFileName::FromBytes(name.Bytes().substr(NameStart(name.Bytes())));
}

TFileName ExtractFileExt(const TFileName& name) {
  return TFileName::FromBytes(name.Bytes().substr(ExtensionStart(name.Bytes())));
}

TFileName ChangeFileExt(const TFileName& name, const TFileName& extension) {
  return TFileName::FromBytes(name.Bytes().substr(0, ExtensionStart(name.Bytes()))) + extension;
}

std::string FileTitle(std::string_view text) {
  text.remove_prefix(text.find_last_of("/\\") + 1);
  return std::string(text.substr(0, ExtensionStart(text)));
}

bool FileExists(const TFileName& name) {
  std::error_code error;
  const auto status = std::filesystem::status(name.Bytes(), error);
  return std::filesystem::exists(status) && !std::filesystem::is_directory(status);
}

TFileName ProgramFileName() {
  std::error_code error;
  return TFileName::FromBytes(std::filesystem::read_symlink("/proc/self/exe", error).native());
}
