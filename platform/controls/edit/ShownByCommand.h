#pragma once

#include "WindowTypes.h"

class TWinControl;

// Somebody's command has shown a text in a field. Where that leads to another record, the field
// that has the keyboard is entered anew: all of it is selected, also when both records have the
// same text there. The other fields of its form tell. `edit` is the field's native window; nil for
// one that selects nothing when it is entered.
void ShownByCommand(TWinControl* field, HWND edit, bool isOtherText);
