#pragma once

#include <string>
#include <vector>

#include "TFileName.h"

// What something else takes the place of is kept beside the program under the first free name:
// "other.azb", "other 2.azb" … Whoever keeps something holds a FolderLock. Errors are EInOutError.

// Both answer where it lies now. What lies there already is not kept twice.
TFileName KeepBytes(const TFileName& name, const std::string& bytes);
TFileName KeepUnreadable(const TFileName& name, const TFileName& file);  // it can be moved

// Sentences that say what was kept, and where, until somebody shows them.
void AddNews(const std::string& sentence);
std::vector<std::string> TakeNews();
