#include <algorithm>

#include "BarDrawing.h"
#include "DrawText.h"
#include "Edges.h"
#include "Fills.h"
#include "SavedClip.h"
#include "TFont.h"
#include "TImageList.h"
#include "TdxBar.h"
#include "TdxBarControl.h"
#include "TdxBarItem.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"

// What all items have in common: their measures, grounds, pictures and texts.

// --- Measures ---

int TdxBarPainter::GetTextItemHeight(TcxCanvas* canvas) {
  return canvas->HeightOfText("Wg") + 6;
}
int TdxBarPainter::GetTextOffset(TCustomdxBarControl* control) {
  return -control->Font()->Height() / 2;
}
int TdxBarPainter::GetDropDownArrowWidth(TdxBarManager* manager) {
  const int width = manager->ButtonArrowWidth() * (manager->ImageOptions()->LargeIcons() ? 2 : 1);
  return width | 1;
}
int TdxBarPainter::GetLargeButtonArrowWidth(TdxBarManager* manager) {
  return manager->LargeButtonArrowWidth();
}

TRect TdxBarPainter::GetItemCaptionRect(Params params) {
  TRect rect;
  DrawText(params.Dc(), params.Caption, rect, DT_SINGLELINE | DT_CALCRECT);
  return rect;
}

// --- Ground ---

HBRUSH TdxBarPainter::GetItemBrush(Params params, const BarGlyphState&) {
  const HBRUSH own = params.ItemControl->BackgroundBrush();
  return own ? own : params.ItemControl->Parent()->ItemBackgroundBrush();
}

void TdxBarPainter::FillItemBackground(Params params, const TRect& rect, HBRUSH brush,
                                       bool withBrush) {
  withBrush ? void(FillRect(params.Dc(), rect, brush))
            : params.ItemControl->Parent()->DrawBackground(params.Dc(), rect, brush, clNone);
}

void TdxBarPainter::FrameItemRect(Params params, const TRect& rect, HBRUSH brush, bool withBrush) {
  if (withBrush) return void(FrameRect(params.Dc(), rect, brush));
  const SavedClip clip(params.Dc());
  ExcludeClipRect(params.Dc(), Inside(rect));
  FillItemBackground(params, rect, brush, false);
}

void TdxBarPainter::FillBarBackground(Params params, const TRect& rect) {
  FillItemBackground(params, rect, params.ItemControl->Parent()->GetBackgroundBrush(), false);
}
void TdxBarPainter::FillItemRect(Params params, const TRect& rect, HBRUSH brush) {
  FillRect(params.Dc(), rect, brush);
}
void TdxBarPainter::FillDisabledShadow(HDC dc, const TRect& rect) {
  FillRectInColor(dc, rect, clBtnShadow);
}
void TdxBarPainter::DrawSunkenFrame(HDC dc, TRect& rect) {
  DrawEdge(dc, rect, BDR_SUNKENOUTER, BF_RECT | BF_ADJUST);
}

bool TdxBarPainter::NeedsGlyphFrame(Params params, const BarGlyphState& state) {
  if (params.ItemControl->IsNonRecent()) return true;
  return state.isCheck ? state.down || state.pressed || state.hot
                       : static_cast<bool>(params.ItemControl->BackgroundBrush());
}

bool TdxBarPainter::FillsGlyphBackground(Params params) {
  if (UsesNativeBackground()) return true;
  if (params.ItemControl->IsNonRecent()) return false;
  TCustomdxBarControl* bar = params.ItemControl->Parent();
  return bar->HasDockBackground() || bar->HasDockBackgroundBitmap();
}

// --- Picture ---

namespace {

TSize GlyphSizeIn(TdxBarPainter::Params params, const TRect& area) {
  TdxBarItemControl* control = params.ItemControl;
  const TdxBarImageOptions* images = control->BarManager()->ImageOptions();
  const TSize size = control->GetImageSize(params.ViewSize());
  if (params.IsInMenu()) {
    const BarMetrics& metrics = control->Parent()->Metrics();
    // A pixel or two more would only break the picture's lines.
    constexpr double kLeastRatio = 1.25;
    if (!images->StretchGlyphs() || metrics.ratio < kLeastRatio) return size;
    const TSize scaled{metrics.Scaled(size.cx), metrics.Scaled(size.cy)};
    // One pixel less where it could not stand in the middle.
    const bool isBetween = scaled.cx > size.cx && scaled.cy > size.cy &&
                           (area.Width() - scaled.cx) % 2 != 0 &&
                           (area.Height() - scaled.cy) % 2 != 0;
    return isBetween ? TSize{scaled.cx - 1, scaled.cy - 1} : scaled;
  }
  const TcxImageSource image = control->GetImageInfo(params.ViewSize());
  const bool isSmall = image.glyph ? image.glyph != control->GetLargeGlyph()
                                   : image.images != control->GetLargeImages();
  // Before a field there is no room for twice its size.
  const TSize twice{2 * size.cx, 2 * size.cy};
  const bool hasRoom = area.Width() >= twice.cx && area.Height() >= twice.cy;
  return params.ViewSize() == vsLargeIcons && !image.IsEmpty() && isSmall && hasRoom ? twice : size;
}

}  // namespace

TRect TdxBarPainter::DrawItemGlyph(Params params, const BarGlyphState& state, const TRect& area,
                                   const TRect& clip) {
  const TSize size = GlyphSizeIn(params, area);
  TRect glyph = !params.IsInMenu() && params.ViewSize() == vsLarge
                    ? CalcLargeGlyphRect(params, size, area)
                    : RectCenteredBoxOfSize(area, size);
  const int shift = (state.down ? GetDownGlyphShift() : 0) +
                    (state.pressed ? GetPressedGlyphShift(state.down) : 0);
  if (!params.IsInMenu()) OffsetRect(glyph, shift, shift);
  params.ItemControl->ViewInfo()->SetImageBounds(glyph);
  const SavedClip saved(params.Dc());
  if (!clip.IsEmpty()) IntersectClipRect(params.Dc(), clip);
  DrawItemGlyphAt(params, state, params.ItemControl->GetImageInfo(params.ViewSize()), glyph, area);
  return glyph;
}

TRect TdxBarPainter::CalcLargeGlyphRect(Params params, TSize image, const TRect& area) {
  TRect rect = RectCenteredBoxOfSize(area, image);
  if (!params.HasText()) return rect;
  constexpr int kAlong = 4;  // to the side where the text runs
  constexpr int kAcross = 2;
  const auto toLeft = [&](int margin) { OffsetRect(rect, area.Left + margin - rect.Left, 0); };
  const auto toRight = [&](int margin) { OffsetRect(rect, area.Right - margin - rect.Right, 0); };
  const auto toTop = [&](int margin) { OffsetRect(rect, 0, area.Top + margin - rect.Top); };
  const auto toBottom = [&](int margin) {
    OffsetRect(rect, 0, area.Bottom - margin - rect.Bottom);
  };
  const bool isVertical = params.PaintType == ptVertical;
  switch (params.ItemControl->Item()->GlyphLayout()) {
    case glLeft:
      isVertical ? toTop(kAlong) : toLeft(kAlong);
      break;
    case glRight:
      isVertical ? toBottom(kAlong) : toRight(kAlong);
      break;
    case glTop:
      isVertical ? toRight(kAcross) : toTop(kAcross);
      break;
    case glBottom:
      isVertical ? toLeft(kAcross) : toBottom(kAcross);
      break;
  }
  return rect;
}

void TdxBarPainter::DrawItemGlyphAt(Params params, const BarGlyphState& state,
                                    const TcxImageSource& image, const TRect& glyph,
                                    const TRect& area) {
  if (state.isCheck) return DrawCornerCheck(params, state, area);
  TdxBarItemControl* control = params.ItemControl;
  DrawBarGlyph(control, {.dc = params.Dc(),
                         .glyph = glyph,
                         .area = area,
                         .image = image,
                         .state = state,
                         .isDisabledFaded = IsDisabledImageFaded(control->BarManager()),
                         .isSelectedFlat = DrawsSelectedGlyphFlat() && !params.IsInMenu(),
                         .grayScale = control->UsesGrayScaleImage()});
}

void TdxBarPainter::DrawCornerCheck(Params params, const BarGlyphState& state, const TRect& area) {
  if (!state.down) return;
  constexpr int kLargeFont = 16;  // points
  const int scale = params.ItemControl->Parent()->Font()->Size() < kLargeFont ? 1 : 2;
  const TRect check = RectCenteredBox(area, 9 * scale, 7 * scale);
  DrawGlyphCheck(params.Dc(), {check.Left, check.Top}, scale,
                 params.Enabled ? clBtnText : clBtnShadow);
}

bool TdxBarPainter::IsDisabledImageFaded(TdxBarManager* manager) {
  return manager->ImageOptions()->MakeDisabledImagesFaded();
}

void TdxBarPainter::OffsetPressedGlyph(bool down, bool pressed, TRect& rect) {
  if (IsFlat() || (!down && !pressed)) return;
  const int shift = down && pressed && !HasFlatMenus() ? 2 : 1;
  OffsetRect(rect, shift, shift);
}

void TdxBarPainter::OffsetPressedCaption(bool pressed, TRect& rect) {
  if (pressed && !IsFlat()) OffsetRect(rect, 1, 1);
}

// --- Text ---

TColor TdxBarPainter::GetItemTextColor(Params, bool selected, bool flat) {
  return selected && !flat ? clHighlightText : clBtnText;
}

BarTextColors TdxBarPainter::GetDisabledItemTextColors(Params, bool selected, bool flat) {
  if (selected || flat) return {clGrayText, clGrayText};
  return {clBtnShadow, clBtnHighlight};
}

BarTextColors TdxBarPainter::GetItemTextColors(Params params, bool enabled, bool selected,
                                               bool flat) {
  if (!enabled) return GetDisabledItemTextColors(params, selected, flat);
  const TColor own = params.ItemControl->Item()->GetStyleValues().textColor;
  const TColor color = own != clDefault ? own : GetDefaultItemTextColor(params, selected, flat);
  return {color, color};
}

void TdxBarPainter::DrawItemText(Params params, const BarTextArgs& args) {
  const BarTextColors colors =
      GetItemTextColors(params, args.enabled, args.selected, args.flat || IsFlat());
  constexpr unsigned alignments[] = {DT_LEFT, DT_RIGHT, DT_CENTER};  // by TAlignment
  unsigned format = args.format | DT_VCENTER | alignments[args.alignment];
  if (!args.clipped) format |= DT_NOCLIP;
  TcxCanvas* canvas = params.Canvas;
  canvas->CanvasBrush()->SetStyle(bsClear);
  const auto draw = [&](TRect rect, TColor color) {
    if (params.PaintType == ptVertical)
      return void(DrawRotatedText(canvas, args.text, rect, format, color, raClockwise));
    canvas->CanvasFont()->SetColor(color);
    DrawText(canvas->CanvasHandle(), args.text, rect, format);
  };
  if (colors.shadow != colors.text) draw(RectOffsetBy(args.rect, 1, 1), colors.shadow);
  draw(args.rect, colors.text);
}

void TdxBarPainter::DrawItemCaptionText(Params params, const TRect& rect, unsigned format,
                                        TAlignment alignment) {
  DrawItemText(params, {.text = params.Caption,
                        .rect = rect,
                        .format = format,
                        .alignment = alignment,
                        .selected = params.DrawSelected && params.IsInMenu(),
                        .enabled = params.Enabled});
}
