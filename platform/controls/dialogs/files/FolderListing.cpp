#include "FolderListing.h"

#include <dirent.h>
#include <sys/stat.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <memory>

#include "Exception.h"
#include "Text.h"

std::vector<FileEntry> ReadFolder(const TFileName& folder) {
  const std::unique_ptr<DIR, int (*)(DIR*)> listing(opendir(folder.Bytes().c_str()), &closedir);
  if (!listing) throw EInOutError(Utf8ToAnsi(std::strerror(errno)), errno);
  std::vector<FileEntry> files;
  while (const dirent* found = readdir(listing.get())) {
    const std::string_view name = found->d_name;
    if (name == "." || name == "..") continue;
    FileEntry file;
    file.name = TFileName::FromBytes(std::string(name));
    struct stat facts {};
    // A link that leads nowhere is still shown.
    if (fstatat(dirfd(listing.get()), found->d_name, &facts, 0) == 0) {
      file.isFolder = S_ISDIR(facts.st_mode);
      file.size = facts.st_size;
      file.changed = UnixToDateTime(facts.st_mtime);
    }
    files.push_back(std::move(file));
  }
  return files;
}

void SortFiles(std::vector<FileEntry>& files, FileOrder order, bool descending) {
  const auto compare = [order](const FileEntry& a, const FileEntry& b) {
    if (order == FileOrder::Size && a.size != b.size && !a.isFolder)
      return a.size < b.size ? -1 : 1;
    if (order == FileOrder::Changed && a.changed != b.changed)
      return a.changed < b.changed ? -1 : 1;
    return CompareNames(a.name.Bytes(), b.name.Bytes());
  };
  std::sort(files.begin(), files.end(), [&](const FileEntry& a, const FileEntry& b) {
    if (a.isFolder != b.isFolder) return a.isFolder;
    return descending ? compare(b, a) < 0 : compare(a, b) < 0;
  });
}

TFileName JoinPath(const TFileName& folder, const TFileName& name) {
  return folder.Bytes().ends_with('/') ? folder + name : folder + "/" + name;
}

TFileName ParentFolder(const TFileName& folder) {
  const std::size_t slash = folder.Bytes().rfind('/');
  return TFileName::FromBytes(slash == 0 ? "/" : folder.Bytes().substr(0, slash));
}

TFileName TidyPath(const TFileName& name) {
  std::error_code error;  // the working folder may have gone
  std::string path = std::filesystem::absolute(name.Bytes(), error).lexically_normal().native();
  if (path.size() > 1 && path.ends_with('/')) path.pop_back();
  return TFileName::FromBytes(std::move(path));
}

bool FolderExists(const TFileName& name) {
  struct stat facts {};
  return stat(name.Bytes().c_str(), &facts) == 0 && S_ISDIR(facts.st_mode);
}
