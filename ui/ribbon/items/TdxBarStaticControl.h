#pragma once

#include "IdxBarItemContent.h"
#include "TdxBarSeparatorControl.h"

class TdxBarProgressItem;
class TdxBarStatic;

class TdxBarStaticControl : public TdxBarLabelControl {
  CLASS(TdxBarStaticControl, TdxBarLabelControl)
 public:
  TdxBarStatic* Static() const;
  void CalcDrawParams(bool full = true) override;
  void CaptionChanged() override;
  bool FiresItemClick() override;
  bool ClosesMenusOnClick() override { return FiresItemClick(); }
  // The mouse may rest on it for its hint.
  bool CanSelectByMouse() override;
  int GetWidth() override { return IsVertical() ? GetBarHeight() : GetBarWidth(); }
  int GetHeight() override { return IsVertical() ? GetBarWidth() : GetBarHeight(); }
  int GetBarWidth() override;
  int GetBarHeight() override;

 protected:
  TdxBarStaticLikeControlDrawParams& StaticParams() const {
    return static_cast<TdxBarStaticLikeControlDrawParams&>(DrawParams());
  }
  void DrawInterior(const TRect& rect, TdxBarPaintType type) override;
  // Along the bar: what text, picture, indents and borders need.
  int GetContentWidth();
  virtual bool HasNonTextContent() { return false; }
};

class TdxBarProgressControl : public TdxBarStaticControl, public virtual IdxBarItemContent {
  CLASS(TdxBarProgressControl, TdxBarStaticControl)
 public:
  TdxBarProgressItem* Progress() const;
  void CalcDrawParams(bool full = true) override;
  void ValueChanged() override;
  TdxBarItemViewLevels GetPossibleViewLevels() override;
  int GetBarWidth() override;
  int GetBarHeight() override;
  void DrawContent(TcxCanvas* canvas, const TRect& rect) override;
  // In the bar window's pixels.
  TRect GetProgressRect();
  virtual TColor GetBarColor();

 protected:
  ClassRef<TdxBarItemControlDrawParams> DrawParamsClass() override {
    return TdxBarProgressControlDrawParams::Class();
  }
  bool HasNonTextContent() override { return true; }

 private:
  TdxBarProgressControlDrawParams& ProgressParams() const {
    return static_cast<TdxBarProgressControlDrawParams&>(DrawParams());
  }
  // Beside the bar, inside the borders.
  int BarGap() const { return DrawParams().HasText() ? 2 : 4; }
  int Indent();
  int GetFilledLength(const TRect& bar);

  int drawnLength_ = 0;
};
