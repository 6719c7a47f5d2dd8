#include "TdxBarScreenTipViewInfo.h"

#include <algorithm>

#include "DrawImageOrGlyph.h"
#include "DrawText.h"
#include "Numbers.h"
#include "TBitmap.h"
#include "TFont.h"
#include "TScreen.h"
#include "TdxBarPainter.h"

namespace {
int Scaled(int value) {
  return MulDiv(value, TScreen::PixelsPerInch(), 96);
}
}  // namespace

// --- One part ---

TdxBarScreenTipBandViewInfo::TdxBarScreenTipBandViewInfo(TdxBarCustomScreenTipBand* band,
                                                         TdxBarPainter* painter,
                                                         const std::string& hint,
                                                         const std::string& shortCut)
    : band_(band), painter_(painter), text_(band->Text()) {
  if (band->BandType() == stbHeader) text_ = (hint.empty() ? text_ : hint) + shortCut;
}

int TdxBarScreenTipBandViewInfo::Indent() const {
  return Scaled(IsDescription() ? 14 : 6);
}
int TdxBarScreenTipBandViewInfo::GlyphColumn() const {
  if (!HasNonEmptyGlyph(band_->Glyph())) return 0;
  return IsDescription() ? Scaled(108) - Indent() : Scaled(16);
}
int TdxBarScreenTipBandViewInfo::Margin() const {
  const int line =
      band_->BandType() == stbFooter ? painter_->GetScreenTipFooterSeparatorHeight() : 0;
  return Scaled(6) + line;
}

int TdxBarScreenTipBandViewInfo::Measure(TcxCanvas* canvas, int tipWidth) {
  const int column = GlyphColumn();
  if (column > 0) {
    glyphSize_ = {band_->Glyph()->Width(), band_->Glyph()->Height()};
    if (glyphSize_.cx > column) glyphSize_ = {column, MulDiv(glyphSize_.cy, column, glyphSize_.cx)};
  }
  canvas->CanvasFont()->Assign(band_->GetFont());
  TRect text{0, 0, tipWidth - 2 * Indent() - (column > 0 ? column + Indent() : 0), 0};
  DrawText(canvas->CanvasHandle(), text_, text,
           DT_CALCRECT | DT_NOPREFIX | (IsDescription() ? DT_WORDBREAK : DT_SINGLELINE));
  textSize_ = {text.Width(), text.Height()};
  return std::max(glyphSize_.cy, textSize_.cy) + 2 * Margin();
}

int TdxBarScreenTipBandViewInfo::GetLeastTipWidth() const {
  return textSize_.cx + 2 * Indent() + (GlyphColumn() > 0 ? GlyphColumn() + Indent() : 0);
}

void TdxBarScreenTipBandViewInfo::Place(int top, int tipWidth) {
  const int height = std::max(glyphSize_.cy, textSize_.cy) + 2 * Margin();
  const int column = GlyphColumn();
  const bool isBehindGlyph = band_->TextAlign() == stbtaRight;
  bounds_ = {0, top, tipWidth, top + height};
  const int left = Indent() + (isBehindGlyph && column > 0 ? column + Indent() : 0);
  const int right = isBehindGlyph ? tipWidth - Indent() : left + textSize_.cx;
  textRect_ = {left, top + Margin(), right, top + Margin() + textSize_.cy};
  if (column == 0) return;
  const int columnLeft = isBehindGlyph ? Indent() : tipWidth - Indent() - column;
  const int glyphTop = IsDescription() ? top + Margin() : top + (height - glyphSize_.cy) / 2;
  glyphRect_ =
      ::Bounds(columnLeft + (column - glyphSize_.cx) / 2, glyphTop, glyphSize_.cx, glyphSize_.cy);
}

void TdxBarScreenTipBandViewInfo::Paint(TcxCanvas* canvas) {
  if (band_->BandType() == stbFooter) {
    constexpr int kAtSides = 5;
    painter_->DrawScreenTipFooterSeparator(
        canvas, {kAtSides, bounds_.Top, bounds_.Right - kAtSides,
                 bounds_.Top + painter_->GetScreenTipFooterSeparatorHeight()});
  }
  canvas->CanvasFont()->Assign(band_->GetFont());
  const TColor color = IsDescription() ? painter_->GetScreenTipDescriptionTextColor()
                                       : painter_->GetScreenTipTitleTextColor();
  if (band_->IsDefaultFontColor() && color != clDefault) canvas->CanvasFont()->SetColor(color);
  canvas->Canvas()->Brush()->SetStyle(bsClear);
  TRect text = textRect_;
  DrawText(canvas->CanvasHandle(), text_, text, DT_WORDBREAK | DT_NOPREFIX);
  if (!glyphRect_.IsEmpty()) canvas->Canvas()->StretchDraw(glyphRect_, band_->Glyph());
}

// --- All of it ---

void TdxBarScreenTipViewInfo::Create(TdxBarPainter* painter, TdxBarManager* manager,
                                     TdxBarScreenTip* tip, const std::string& hint,
                                     const std::string& shortCut) {
  Create(manager);
  painter_ = painter;
  tip_ = tip;
  if (tip->UseHintAsHeader()) hint_ = hint;
  shortCut_ = shortCut;
}

void TdxBarScreenTipViewInfo::Calculate(TcxCanvas* canvas) {
  bands_.clear();
  if (!tip_ || !painter_) return;
  int width = tip_->GetTipWidth();
  int top = 0;
  for (const TdxBarScreenTipBandType type : {stbHeader, stbDescription, stbFooter}) {
    TdxBarCustomScreenTipBand* band = tip_->GetBand(type);
    if (!band->HasContent(hint_)) continue;
    TdxBarScreenTipBandViewInfo& view = bands_.emplace_back(band, painter_.Get(), hint_, shortCut_);
    const int height = view.Measure(canvas, width);
    if (type == stbHeader) width = std::max(width, view.GetLeastTipWidth());
    view.Place(top, width);
    top += height;
  }
  PutBounds({0, 0, width, top});
}

void TdxBarScreenTipViewInfo::Paint(TcxCanvas* canvas) {
  if (!painter_) return;
  painter_->DrawScreenTipBackground(canvas, Bounds());
  if (!tip_) return;
  for (TdxBarScreenTipBandViewInfo& band : bands_) band.Paint(canvas);
}
