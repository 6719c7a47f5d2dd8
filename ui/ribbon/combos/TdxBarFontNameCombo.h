#pragma once

#include "TdxBarCombo.h"

// Chooses one of the installed fonts.
class TdxBarFontNameCombo : public TdxBarCustomCombo {
  PUBLISHED_CLASS(TdxBarFontNameCombo, TdxBarCustomCombo)
 public:
  void Create(TComponent* owner) override;
  // The name that begins with it; without one the font stays.
  std::string Completed(const std::string& typed) override;

  TBitmap* GetDefaultGlyph() override;
  void ShowDialog() override;
  void DrawItem(TcxCanvas* canvas, int index, const TRect& rect, TOwnerDrawState state) override;
  int MeasureItemWidth(int index) override;
};
