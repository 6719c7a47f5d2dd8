#include "FilePatterns.h"

#include <fnmatch.h>

#include <algorithm>

#include "Text.h"

namespace {

std::vector<std::string> Split(std::string_view text, char separator) {
  std::vector<std::string> parts;
  while (true) {
    const std::size_t end = text.find(separator);
    parts.emplace_back(Trim(text.substr(0, end)));
    if (end == text.npos) return parts;
    text.remove_prefix(end + 1);
  }
}

}  // namespace

bool FileKind::Includes(const TFileName& name) const {
  return std::any_of(patterns.begin(), patterns.end(), [&](const std::string& pattern) {
    // Names need no point to belong to all files.
    return pattern == "*.*" || pattern == "*" ||
           fnmatch(pattern.c_str(), name.Bytes().c_str(), FNM_CASEFOLD) == 0;
  });
}

std::string FileKind::Extension() const {
  const std::string_view pattern = patterns.front();
  const bool isPlain = pattern.starts_with("*.") && pattern.find_first_of("*?[", 2) == pattern.npos;
  return isPlain ? Utf8ToAnsi(pattern.substr(1)) : std::string();
}

std::vector<FileKind> ParseFilter(const std::string& filter) {
  std::vector<FileKind> kinds;
  const std::vector<std::string> parts = Split(filter, '|');
  for (std::size_t i = 0; i + 1 < parts.size(); i += 2)
    kinds.push_back({parts[i], Split(AnsiToUtf8(parts[i + 1]), ';')});
  return kinds;
}
