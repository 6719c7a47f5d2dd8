#pragma once

class TPageControl;

// Edits and lists in containers of the component library.
void AddContainerPage(TPageControl* pages);
