#pragma once

#include <string>

#include "ControlTypes.h"

// Keys and accelerators, as the bars read them.

// In upper case.
char KeyCharacter(int key);
// With the modifiers that are held now; Alt is told by the key's data.
TShortCut MakeShortCutFromKey(int key, std::intptr_t keyData);
// " (Ctrl+S)", or nothing.
std::string AppendShortCutText(TShortCut shortCut);
// The place, from 1, of the letter after the last single "&"; 0 for none. Removing takes the marks
// out.
int FindAccelCharPos(std::string& caption, bool remove);
int FindAccelCharPos(const std::string& caption);
