#pragma once

#include "BarDrawing.h"
#include "BarSkinParts.h"
#include "IdxSkin.h"
#include "SkinStates.h"
#include "TColor.h"
#include "TObject.h"

// Boxes in the colour of their state; lines and marks are dark.
class TTestSkin : public TObject, public virtual IdxSkin {
  CLASS(TTestSkin, TObject)
 public:
  void DrawBackground(HDC dc, const TRect& rect, int part, int state) override {
    constexpr TColor kStates[] = {0xF0E0D0, 0xE0E0E0, 0x9FE0FF, 0xD0F0FF, 0x60B0FF,
                                  0x80C8FF, 0x90D0FF, 0x70B8FF, 0xE8E8E8};
    const bool isButton = part >= bspSmallButton && part <= bspEditButton;
    const bool isMark = (part >= bspMark && part <= bspArrowRight) || part == bspProgressFill ||
                        part == bspProgressBlock || part == bspCheck;
    const bool isLine = part == bspSeparatorHorz || part == bspSeparatorVert ||
                        part == bspMenuSeparator || part == bspDropDownBorder;
    if (isButton && (state == ssNormal || state == ssDisabled)) return;
    FillRectInColor(dc, rect,
                    isMark || isLine       ? TColor(0x906040)
                    : part == bspMenuGround ? TColor(0xFAFAFA)
                                           : kStates[state]);
    if (isButton) FrameRectInColor(dc, rect, 0x906040);
  }
  void DrawCaption(HDC, const std::string&, const TRect&, int, int) override {}
  TRect GetCaptionRect(const TRect&, int) override { return {}; }
  TRect GetContentOffsets(int part) override {
    return part == bspSmallButton ? TRect{3, 3, 3, 3} : part == bspBar ? TRect{3, 2, 3, 2} : TRect();
  }
  std::string GetSkinName() override { return {}; }
  TColor GetPartColor(int part, int state) override {
    if (part == bscEditFace) return clWindow;
    if (part == bscEditFrame || part == bscEditHotFrame) return 0xB09080;
    return state == ssDisabled || state == ssDisabledHighlighted ? 0xA0A0A0 : 0x502000;
  }
  int GetPartSize(int) override { return 1; }
};
