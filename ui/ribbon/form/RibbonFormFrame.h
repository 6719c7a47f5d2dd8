#pragma once

#include "RibbonFormTypes.h"

class TdxCustomRibbonSkin;
class TFont;

// What every ribbon does alike for the frame of its form.

// With the pieces of the frame beside a status bar, if there is one.
void DrawRibbonFormFrame(TdxCustomRibbonSkin* skin, TcxCanvas* canvas,
                         const TdxRibbonFormCaptionData& form, const TRect& widths,
                         int captionHeight, const IdxRibbonFormBorderPart* statusBar);
// Room for the buttons, for the text in both fonts, and for the items (0: none) of a toolbar there.
int RibbonFormCaptionHeight(const TFont* active, const TFont* inactive, int toolbarItemHeight);
