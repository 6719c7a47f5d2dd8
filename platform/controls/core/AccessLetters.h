#pragma once

class TControl;

// Whether Alt and this letter mean this control, something inside it or, for a form, its menu.
bool HasAccessLetter(TControl* control, int letter);
