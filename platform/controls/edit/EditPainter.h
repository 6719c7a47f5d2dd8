#pragma once

#include "EditField.h"

// Draws what an edit shows inside `update`; the context has its font and text colour.
void PaintEditText(HDC dc, const EditField& field, const TRect& update);
