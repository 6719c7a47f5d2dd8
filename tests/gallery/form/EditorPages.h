#pragma once

#include <initializer_list>
#include <string_view>

#include "Variant.h"

class TPageControl;
class TTabSheet;

// The extended editors, alone and in the cells of a grid: a page for each folder of them, all on
// one of the given pages.
TPageControl* AddEditorPages(TPageControl* pages);

// --- For the files of single pages ---
TTabSheet* AddPage(TPageControl* pages, std::string_view form);
// That of the page whose view is called Satellites.
void FillGrid(TTabSheet* page, std::initializer_list<std::initializer_list<Variant>> records);

void AddChoicesPage(TPageControl* pages);
void AddShownPage(TPageControl* pages);
void AddRecordsPage(TPageControl* pages);
