#pragma once

#include <string>
#include <vector>

#include "DialogGlyphs.h"
#include "TFileName.h"

// Folders that a file dialog offers at its side.
struct FolderPlace {
  std::string caption;
  TFileName folder;
  DialogGlyph glyph;
};

TFileName HomeFolder();
// Home and the folders in it that the desktop knows, the latest used ones, and mounted media; those
// that exist.
std::vector<FolderPlace> FindPlaces();

// The folders in which dialogs have ended, the latest first, kept in the user's settings.
std::vector<TFileName> RecentFolders();
void RememberFolder(const TFileName& folder);
