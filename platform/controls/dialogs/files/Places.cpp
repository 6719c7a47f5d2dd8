#include "Places.h"

#include <algorithm>
#include <cstdlib>

#include "Exception.h"
#include "Files.h"
#include "FolderListing.h"
#include "IndexIn.h"
#include "UserSettings.h"

namespace {

constexpr const char* kSettings = "FileDialogs";
constexpr const char* kRecent = "RecentFolders";
constexpr std::size_t kRecentCount = 3;

std::string Environment(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}

std::string ReadLines(const std::string& file) {
  try {
    return ReadFile(TFileName::FromBytes(file));
  } catch (const Exception&) {
    return {};
  }
}

template <class Take>
void ForEachLine(std::string_view text, Take take) {
  while (!text.empty()) {
    const std::size_t end = std::min(text.find('\n'), text.size());
    take(text.substr(0, end));
    text.remove_prefix(std::min(end + 1, text.size()));
  }
}

// XDG_DOCUMENTS_DIR="$HOME/Documents", or "$HOME/" where there is none.
TFileName DesktopFolder(const std::string& settings, std::string_view name,
                        std::string_view usual) {
  const std::string home = HomeFolder().Bytes();
  std::string folder = home + "/" + std::string(usual);
  ForEachLine(settings, [&](std::string_view line) {
    const std::size_t equals = line.find("=\"");
    if (equals == line.npos || line.substr(0, equals) != name || !line.ends_with('"')) return;
    folder = line.substr(equals + 2, line.size() - equals - 3);
    if (folder.starts_with("$HOME")) folder.replace(0, 5, home);
  });
  return TidyPath(TFileName::FromBytes(folder));
}

// Blanks and the like are written as "\040".
std::string DecodeMountPoint(std::string_view text) {
  std::string result;
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (text[i] == '\\' && i + 3 < text.size()) {
      result += static_cast<char>((text[i + 1] - '0') * 64 + (text[i + 2] - '0') * 8 +
                                  (text[i + 3] - '0'));
      i += 3;
    } else {
      result += text[i];
    }
  }
  return result;
}

std::vector<TFileName> MountedMedia() {
  std::vector<TFileName> media;
  ForEachLine(ReadLines("/proc/self/mounts"), [&](std::string_view line) {
    const std::size_t start = std::min(line.find(' ') + 1, line.size());
    const std::string folder = DecodeMountPoint(line.substr(start, line.find(' ', start) - start));
    for (const char* root : {"/media/", "/run/media/", "/mnt/"})
      if (folder.starts_with(root)) media.push_back(TFileName::FromBytes(folder));
  });
  return media;
}

}  // namespace

TFileName HomeFolder() {
  std::string home = Environment("HOME");
  while (home.size() > 1 && home.ends_with('/')) home.pop_back();
  return TFileName::FromBytes(home.empty() ? "/" : home);
}

std::vector<FolderPlace> FindPlaces() {
  std::vector<FolderPlace> places;
  const auto add = [&](const std::string& caption, const TFileName& folder, DialogGlyph glyph) {
    if (IndexIn(places, folder, &FolderPlace::folder) < 0 && FolderExists(folder))
      places.push_back({caption, folder, glyph});
  };
  std::string config = Environment("XDG_CONFIG_HOME");
  if (config.empty()) config = HomeFolder().Bytes() + "/.config";
  const std::string settings = ReadLines(config + "/user-dirs.dirs");
  add("Home", HomeFolder(), DialogGlyph::Home);
  add("Documents", DesktopFolder(settings, "XDG_DOCUMENTS_DIR", "Documents"),
      DialogGlyph::Documents);
  add("Pictures", DesktopFolder(settings, "XDG_PICTURES_DIR", "Pictures"), DialogGlyph::Pictures);
  add("Downloads", DesktopFolder(settings, "XDG_DOWNLOAD_DIR", "Downloads"),
      DialogGlyph::Downloads);
  for (const TFileName& folder : RecentFolders())
    if (folder != "/") add(ExtractFileName(folder).Text(), folder, DialogGlyph::Recent);
  for (const TFileName& folder : MountedMedia())
    add(ExtractFileName(folder).Text(), folder, DialogGlyph::Drive);
  add("Computer", "/", DialogGlyph::Computer);
  return places;
}

std::vector<TFileName> RecentFolders() {
  std::vector<TFileName> folders;
  ForEachLine(
      UserSettings::Instance().ReadBytes(kSettings, kRecent).value_or(""),
      [&](std::string_view line) { folders.push_back(TFileName::FromBytes(std::string(line))); });
  return folders;
}

void RememberFolder(const TFileName& folder) {
  // Lines part them.
  if (folder.Bytes().find('\n') != std::string::npos) return;
  std::vector<TFileName> folders = RecentFolders();
  std::erase(folders, folder);
  folders.insert(folders.begin(), folder);
  folders.resize(std::min(folders.size(), kRecentCount));
  std::string lines;
  for (const TFileName& each : folders) lines += each.Bytes() + "\n";
  UserSettings::Instance().WriteBytes(kSettings, kRecent, lines);
  try {
    UserSettings::Instance().Save();
  } catch (const EInOutError&) {
    // The choice itself must not fail for it.
  }
}
