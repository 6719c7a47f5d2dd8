#pragma once

class TImageList;

// What the row indicator shows, by TcxIndicatorKind less one; nil once the unit has stopped.
TImageList* IndicatorGlyphs();
void StartIndicatorGlyphs();
void StopIndicatorGlyphs();
