#pragma once

#include "TdxBarButtonLikeControl.h"

class TdxBarLargeButton;

class TdxBarLargeButtonControl : public TdxBarButtonControl {
  CLASS(TdxBarLargeButtonControl, TdxBarButtonControl)
 public:
  TdxBarLargeButton* LargeButton() const;
  int GetArrowWidth() override;
  void HintChanged() override { LargeGlyphChanged(); }
  void LargeGlyphChanged() override;
  // While it is hot it may have another picture.
  TcxImageSource GetImageInfo(TdxBarViewSize size) override;
  TdxBarViewStructure GetFullViewStructure() override;
  TdxBarViewSize GetDefaultViewSize() override;
  TdxBarItemViewLevels GetPossibleViewLevels() override;
  bool UsesGrayScaleImage() override;
  bool IsVertical() override;
  int GetBarWidth() override;
  int GetBarHeight() override;
};
