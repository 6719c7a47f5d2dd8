#pragma once

#include "GdiObjects.h"

// Of a line of text in this font; nil is the system's.
int LineHeight(HFONT font);
