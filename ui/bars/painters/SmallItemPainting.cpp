#include <algorithm>

#include "BarDrawing.h"
#include "Clipping.h"
#include "DrawText.h"
#include "Edges.h"
#include "Fills.h"
#include "FrameControls.h"
#include "IdxBarItemContent.h"
#include "Numbers.h"
#include "SavedDC.h"
#include "SolidBrush.h"
#include "SystemColors.h"
#include "TdxBarItemControl.h"
#include "TdxBarPainter.h"
#include "TdxBarSubMenuControl.h"

// Texts, separators with a caption, progress bars, sub-items in place, and the buttons of date
// navigators.

// --- Texts ---

bool TdxBarPainter::IsStaticItemFilled(StaticParams params) {
  return static_cast<bool>(params.ItemControl->BackgroundBrush());
}

TRect TdxBarPainter::GetStaticItemBorderWidths(TdxBarStaticBorderStyle style) {
  constexpr int kWidths[] = {0, 1, 1, 2, 2};
  const int width = kWidths[style];
  return {width, width, width, width};
}

void TdxBarPainter::DrawStaticItem(StaticParams params, TRect rect) {
  FillBarBackground(params, rect);
  (params.PaintType == ptVertical ? rect.Top : rect.Left) += params.LeftIndent;
  (params.PaintType == ptVertical ? rect.Bottom : rect.Right) -= params.RightIndent;
  DrawStaticItemBorder(params, rect);
  auto* content = Supports<IdxBarItemContent>(params.ItemControl);
  content ? content->DrawContent(params.Canvas, rect) : DrawStaticItemContent(params, rect);
}

void TdxBarPainter::DrawStaticItemBorder(StaticParams params, TRect& rect) {
  constexpr unsigned kEdges[] = {0, BDR_SUNKENOUTER, BDR_RAISEDINNER, EDGE_ETCHED, BDR_RAISEDINNER};
  if (params.BorderStyle == sbsNone) return;
  DrawEdgeOf(params.Dc(), rect, kEdges[params.BorderStyle]);
  if (params.BorderStyle == sbsBump) DrawEdgeOf(params.Dc(), Inside(rect), BDR_SUNKENOUTER);
  rect = RectInsideMargins(rect, GetStaticItemBorderWidths(params.BorderStyle));
}

void TdxBarPainter::DrawStaticItemBackground(StaticParams params, const TRect& rect) {
  FillItemBackground(params, rect, GetItemBrush(params, {}), IsStaticItemFilled(params));
}

void TdxBarPainter::DrawStaticItemContent(StaticParams params, const TRect& rect) {
  DrawStaticItemBackground(params, rect);
  const bool isVertical = params.PaintType == ptVertical;
  TRect text = rect;
  int& start = isVertical ? text.Top : text.Left;
  if (params.HasIcon()) {
    TRect glyph = params.IsInMenu() ? GetSubMenuItemGlyphRect(params, rect) : rect;
    if (isVertical)
      glyph.Bottom = glyph.Top + params.ImageSize.cy;
    else if (!params.IsInMenu())
      glyph.Right = glyph.Left + params.ImageSize.cx;
    DrawItemGlyph(params, {.enabled = params.ItemControl->DrawsImageEnabled()}, glyph);
    start = (isVertical ? glyph.Bottom : glyph.Right) + 2;
  } else if (params.Alignment != taCenter) {
    start += params.ItemControl->Parent()->Metrics().textSize / 4;
  }
  if (!params.HasText()) return;
  if (params.Alignment == taRightJustify) (isVertical ? text.Bottom : text.Right) -= 2;
  DrawItemCaptionText(params, text, DT_SINGLELINE, params.Alignment);
}

// --- Separators ---

void TdxBarPainter::DrawSeparatorItem(const TdxBarSeparatorControlDrawParams& params,
                                      const TRect& rect) {
  if (!params.HasText()) {
    TCustomdxBarControl* bar = params.ItemControl->Parent();
    auto* menu = params.IsInMenu() ? Cast<TdxBarSubMenuControl>(bar) : nullptr;
    return menu ? DrawSubMenuSeparator(menu, params.ItemControl, params.Canvas, rect)
                : DrawToolbarSeparator(bar, params.Dc(), rect, params.PaintType == ptVertical,
                                       bar->GetBackgroundBrush());
  }
  DrawSeparatorCaption(params, rect);
  const int height = GetSeparatorLineHeight();
  if (!params.IsFirstVisible)
    DrawSeparatorItemLine(params, {rect.Left, rect.Top, rect.Right, rect.Top + height});
  DrawSeparatorItemLine(params, {rect.Left, rect.Bottom - height, rect.Right, rect.Bottom});
}

// --- Progress ---

void TdxBarPainter::DrawProgressBar(const TdxBarProgressControlDrawParams& params, TRect rect,
                                    TColor color) {
  FillProgressBarBackground(params, rect);
  const bool isVertical = params.PaintType == ptVertical;
  const int range = params.Max - params.Min;
  const int done = std::clamp(params.Position - params.Min, 0, std::max(range, 0));
  const int length = isVertical ? rect.Height() : rect.Width();
  const int filled = range > 0 ? MulDiv(length, done, range) : 0;
  (isVertical ? rect.Bottom : rect.Right) = (isVertical ? rect.Top : rect.Left) + filled;
  if (rect.IsEmpty()) return;
  const SolidBrush brush(ColorToRGB(color));
  params.Smooth ? FillItemRect(params, rect, brush) : DrawProgressBlocks(params, rect, brush);
}

void TdxBarPainter::FillProgressBarBackground(const TdxBarProgressControlDrawParams& params,
                                              TRect& rect) {
  FillBarBackground(params, rect);
}

void TdxBarPainter::DrawProgressBlocks(const TdxBarProgressControlDrawParams& params,
                                       const TRect& rect, HBRUSH brush) {
  constexpr int kGap = 2;
  const bool isVertical = params.PaintType == ptVertical;
  const int size = std::max(MulDiv(isVertical ? rect.Width() : rect.Height(), 2, 3), 1);
  const int end = isVertical ? rect.Bottom : rect.Right;
  for (int at = isVertical ? rect.Top : rect.Left; at < end; at += size + kGap) {
    TRect block = rect;
    (isVertical ? block.Top : block.Left) = at;
    (isVertical ? block.Bottom : block.Right) = std::min(at + size, end);
    DrawProgressBlock(params, block, brush);
  }
}

// --- Sub-items that open in place ---

HBRUSH TdxBarPainter::GetInPlaceSubItemLineBrush(SubItemParams) {
  return GetSysColorBrush(COLOR_BTNSHADOW);
}
int TdxBarPainter::GetInPlaceSubItemArrowSize(SubItemParams params) {
  return params.ItemControl->Parent()->Metrics().textSize;
}

void TdxBarPainter::DrawInPlaceSubItem(SubItemParams params, const TRect& rect) {
  DrawInPlaceSubItemBackground(params, rect);
  TRect text = rect;
  text.Left += GetInPlaceSubItemCaptionIndent();
  DrawItemText(params, {.text = params.Caption,
                        .rect = text,
                        .format = DT_SINGLELINE,
                        .selected = IsInPlaceSubItemHot(params),
                        .enabled = params.Enabled});
  if (!params.Enabled) return;
  TRect arrow = rect;
  arrow.Left = arrow.Right - GetInPlaceSubItemArrowSize(params);
  DrawInPlaceSubItemArrow(params, arrow);
}

void TdxBarPainter::DrawInPlaceSubItemBackground(SubItemParams params, const TRect& rect) {
  TCustomdxBarControl* bar = params.ItemControl->Parent();
  TRect band = rect;
  --band.Bottom;
  FillItemBackground(params, {rect.Left, band.Bottom, rect.Right, rect.Bottom},
                     bar->GetBackgroundBrush(), false);
  FillRect(params.Dc(), band,
           params.DrawSelected ? bar->GetSelectedBrush() : GetInPlaceSubItemLineBrush(params));
  if (params.DrawSelected) FrameSelectedRect(params.Dc(), band);
}

void TdxBarPainter::DrawInPlaceSubItemArrow(SubItemParams params, const TRect& rect) {
  DrawArrow({.dc = params.Dc(),
             .rect = rect,
             .pointsDown = params.Expanded,
             .size = params.ArrowSize.cy,
             .enabled = IsInPlaceSubItemArrowEnabled(),
             .highlighted = params.DrawSelected && !UsesFlatSelection(),
             .flat = IsFlat()});
}

// --- Date navigators ---

void TdxBarPainter::DrawDateNavigatorButton(HDC dc, const TRect& rect, const std::string& caption,
                                            bool pressed) {
  DrawFrameControl(dc, rect, DFC_BUTTON, DFCS_BUTTONPUSH | (pressed ? +DFCS_PUSHED : 0u));
  DrawCenteredText(dc, Inside(rect, 2), caption, false, pressed ? TPoint{1, 1} : TPoint());
}

void TdxBarPainter::DrawCenteredText(HDC dc, const TRect& rect, const std::string& text,
                                     bool opaque, TPoint offset) {
  if (opaque) FillRectInColor(dc, rect, clBtnFace);
  const SavedDC state(dc);
  SetTextColor(dc, ColorToRGB(clBtnText));
  SetBkMode(dc, TRANSPARENT);
  IntersectClipRect(dc, rect);
  TRect place = RectOffsetBy(rect, offset.X, offset.Y);
  DrawText(dc, text, place, DT_SINGLELINE | DT_CENTER | DT_VCENTER);
}
