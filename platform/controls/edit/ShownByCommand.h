#pragma once

#include "WindowTypes.h"

// Somebody's command has shown a text in a field. Where that leads to another record, the field that
// has the keyboard is entered anew: all of it is selected, also when both records have the same text
// there. The other fields tell. `edit` is the field's native window; nil for one that selects
// nothing when it is entered.
void ShownByCommand(HWND edit, bool isOtherText);
