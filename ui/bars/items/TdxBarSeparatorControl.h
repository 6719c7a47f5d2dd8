#pragma once

#include "TdxBarItemControl.h"

// An item that is only a text: no mouse and no key reaches it.
class TdxBarLabelControl : public TdxBarItemControl {
  CLASS(TdxBarLabelControl, TdxBarItemControl)
 public:
  bool FiresItemClick() override { return false; }
  bool CanSelect() override;
  TdxBarViewStructure GetFullViewStructure() override;

 protected:
  ClassRef<TdxBarItemControlDrawParams> DrawParamsClass() override {
    return TdxBarStaticLikeControlDrawParams::Class();
  }
  void DrawInterior(const TRect& rect, TdxBarPaintType type) override;
};

// A line, or in a menu a row with a bold caption between two lines.
class TdxBarSeparatorControl : public TdxBarLabelControl {
  CLASS(TdxBarSeparatorControl, TdxBarLabelControl)
 public:
  void CalcDrawParams(bool full = true) override;
  TRect GetPartOffsets(int part) override;
  TdxBarMenuItemSize GetLinksSizeOption() override { return misNormal; }
  TdxBarViewStructure GetFullViewStructure() override;
  int GetIconAreaWidth() override { return 0; }
  int GetMenuItemHeight() override;
  int GetMinWidth() override;
  int GetBarWidth() override;
  int GetBarHeight() override { return EffectiveTextSize(); }

 protected:
  ClassRef<TdxBarItemControlDrawParams> DrawParamsClass() override {
    return TdxBarSeparatorControlDrawParams::Class();
  }
  void DrawInterior(const TRect& rect, TdxBarPaintType type) override;
  void AdjustFont(TFont* font) override;
  bool ChangesFont() override { return true; }

 private:
  TdxBarSeparatorControlDrawParams& SeparatorParams() const {
    return static_cast<TdxBarSeparatorControlDrawParams&>(DrawParams());
  }
};
