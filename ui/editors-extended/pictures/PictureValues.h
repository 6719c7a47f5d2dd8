#pragma once

#include "TGraphic.h"
#include "Variant.h"

// A picture as a value: the bytes of its file.

// Without a class it becomes the first kind that can read it. Nil when there is none, or the bytes
// are damaged.
Owned<TGraphic> GraphicFromValue(const Variant& value, ClassRef<TGraphic> graphicClass);
// Null for none and for an empty one.
Variant GraphicToValue(TGraphic* graphic);

// Only what can be shared as pixels goes to the clipboard or comes from it.
bool CanPasteGraphic(ClassRef<TGraphic> graphicClass);
// Nil when there is nothing that can be read.
Owned<TGraphic> PasteGraphic(ClassRef<TGraphic> graphicClass);
void CopyGraphic(TGraphic* graphic);
