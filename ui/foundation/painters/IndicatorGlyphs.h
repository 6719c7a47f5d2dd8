#pragma once

class TImageList;

// What the row indicator shows, by TcxIndicatorKind less one. Made when the first one is drawn.
TImageList* IndicatorGlyphs();
void FreeIndicatorGlyphs();
