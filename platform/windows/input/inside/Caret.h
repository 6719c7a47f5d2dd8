#pragma once

#include "GuiWindow.h"

// The caret is part of the pixels while it is shown. Who draws where it stands takes it away first;
// it comes back when the pixels go to the screen.

void TakeCaretAway(const Surface& surface, const PixelRegion& screenArea);
void PutCaretBack();
