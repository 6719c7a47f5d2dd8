#pragma once

class TPageControl;

// The extended editors, alone and in the cells of a grid: a page for each folder of them, all on one
// of the given pages.
TPageControl* AddEditorPages(TPageControl* pages);
