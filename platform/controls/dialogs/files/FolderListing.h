#pragma once

#include <cstdint>
#include <vector>

#include "Dates.h"
#include "TFileName.h"

// What a folder holds, as a file dialog shows it.
struct FileEntry {
  TFileName name;  // without its folder
  std::int64_t size = 0;
  TDateTime changed = 0;
  bool isFolder = false;
  bool IsHidden() const { return name.Bytes().starts_with('.'); }
};

// Raises EInOutError when the folder cannot be read.
std::vector<FileEntry> ReadFolder(const TFileName& folder);

enum class FileOrder { Name, Size, Changed };
// Folders stay in front.
void SortFiles(std::vector<FileEntry>& files, FileOrder order, bool descending);

// Folders are named without a slash at their end, but for the root.
TFileName JoinPath(const TFileName& folder, const TFileName& name);
TFileName ParentFolder(const TFileName& folder);
// "/a//b/../c/" is "/a/c", and "c" lies in the working folder.
TFileName TidyPath(const TFileName& name);
bool FolderExists(const TFileName& name);
