#include <algorithm>

#include "BarDrawing.h"
#include "DrawText.h"
#include "Edges.h"
#include "Fills.h"
#include "TFont.h"
#include "TImageList.h"
#include "TdxBarControl.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"

// Items on bars and in menus: their grounds, pictures, texts and arrows.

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

int TdxBarPainter::AddArrowPartWidth(ButtonParams params, int width) {
  if (!params.IsDropDown || params.ArrowHidden || params.IsInMenu()) return width;
  return width + params.ArrowSize.cx;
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
void TdxBarPainter::FillBarBackground(Params params, const TRect& rect) {
  FillItemBackground(params, rect, params.ItemControl->Parent()->GetBackgroundBrush(), false);
}
void TdxBarPainter::FillItemRect(Params params, const TRect& rect, HBRUSH brush) {
  FillRect(params.Dc(), rect, brush);
}
void TdxBarPainter::DrawSunkenFrame(HDC dc, TRect& rect) {
  DrawEdge(dc, rect, BDR_SUNKENOUTER, BF_RECT);
  InflateRect(rect, -1, -1);
}

// --- Picture ---

TRect TdxBarPainter::DrawItemGlyph(Params params, const BarGlyphState& state, const TRect& area,
                                   const TRect&) {
  const TSize size = params.ItemControl->GetImageSize(params.ViewSize());
  const TRect glyph = Bounds((area.Left + area.Right - size.cx) / 2,
                             (area.Top + area.Bottom - size.cy) / 2, size.cx, size.cy);
  params.ItemControl->ViewInfo()->SetImageBounds(glyph);
  DrawItemGlyphAt(params, state, params.ItemControl->GetImageInfo(params.ViewSize()), glyph, area);
  return glyph;
}

void TdxBarPainter::DrawItemGlyphAt(Params params, const BarGlyphState& state,
                                    const TcxImageSource& image, const TRect& glyph,
                                    const TRect& area) {
  DrawBarGlyph(params.ItemControl,
               {.dc = params.Dc(), .glyph = glyph, .area = area, .image = image, .state = state});
}

bool TdxBarPainter::IsDisabledImageFaded(TdxBarManager* manager) {
  return manager->ImageOptions()->MakeDisabledImagesFaded();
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
  const unsigned format = args.format | DT_VCENTER | alignments[args.alignment];
  TcxCanvas* canvas = params.Canvas;
  canvas->CanvasBrush()->SetStyle(bsClear);
  const auto draw = [&](TRect rect, TColor color) {
    canvas->CanvasFont()->SetColor(color);
    DrawText(canvas->CanvasHandle(), args.text, rect, format);
  };
  if (colors.shadow != colors.text) {
    TRect below = args.rect;
    OffsetRect(below, 1, 1);
    draw(below, colors.shadow);
  }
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

// --- Buttons ---

void TdxBarPainter::DrawButtonControl(ButtonParams params, const TRect& rect) {
  const BarGlyphState state{.hot = params.DrawSelected,
                            .down = params.Down,
                            .pressed = params.Pressed,
                            .droppedDown = params.DroppedDown,
                            .enabled = params.ItemControl->DrawsImageEnabled()};
  FillBarBackground(params, rect);
  if (params.IsInMenu()) {
    DrawSubMenuItemBackground(params, rect);
    if (params.ItemControl->HasImageAt(params.ViewSize()))
      DrawItemGlyph(params, state, GetSubMenuItemGlyphRect(params, rect));
    else if (params.Down)
      DrawCornerCheck(params, state, GetSubMenuItemGlyphRect(params, rect));
    return DrawMenuItemText(params, rect);
  }
  TRect face = rect;
  TRect arrow = rect;
  if (params.IsDropDown && !params.ArrowHidden) CalcButtonControlLayout(params, face, arrow);
  DrawButtonFace(params, state, rect);
  TRect picture = face;
  if (params.HasText()) picture.Right = picture.Left + params.ImageSize.cx;
  const TRect glyph = params.HasIcon() ? DrawItemGlyph(params, state, picture) : TRect();
  if (params.HasText()) {
    TAlignment alignment = taLeftJustify;
    const TRect caption = CalcButtonCaptionRect(params, face, glyph, alignment);
    DrawButtonCaption(params, caption, alignment);
  }
  if (params.IsDropDown && !params.ArrowHidden) DrawButtonArrow(params, arrow);
}

void TdxBarPainter::DrawMenuItemText(ButtonParams params, const TRect& rect) {
  TRect text = GetSubMenuItemCaptionRect(params, rect);
  text.Right -= params.ItemControl->Parent()->Metrics().textSize;
  DrawItemCaptionText(params, text, DT_SINGLELINE, taLeftJustify);
  if (params.ItemControl->ItemLink()->Owner()->ShowShortCuts() && !params.ShortCutText.empty())
    DrawItemText(params, {.text = params.ShortCutText,
                          .rect = text,
                          .format = DT_SINGLELINE | DT_NOPREFIX,
                          .alignment = taRightJustify,
                          .selected = params.DrawSelected,
                          .enabled = params.Enabled});
  if (!params.IsDropDown) return;
  TRect arrow = rect;
  arrow.Left = text.Right;
  DrawSubItemArrow(params, arrow);
}

void TdxBarPainter::DrawButtonFace(ButtonParams params, const BarGlyphState& state,
                                   const TRect& rect) {
  if (!state.hot && !state.down && !state.pressed && !state.droppedDown) return;
  TRect edge = rect;
  const bool isSunken = state.down || state.pressed || state.droppedDown;
  DrawEdge(params.Dc(), edge, isSunken ? BDR_SUNKENOUTER : BDR_RAISEDINNER, BF_RECT);
}

void TdxBarPainter::CalcButtonControlLayout(ButtonParams params, TRect& face, TRect& arrow) {
  face.Right -= params.ArrowSize.cx;
  arrow.Left = face.Right;
}

TRect TdxBarPainter::CalcButtonCaptionRect(ButtonParams params, const TRect& face, const TRect&,
                                           TAlignment& alignment) {
  alignment = taLeftJustify;
  TRect caption = face;
  caption.Left +=
      params.HasIcon() ? params.ImageSize.cx : GetTextOffset(params.ItemControl->Parent());
  return caption;
}

void TdxBarPainter::DrawButtonCaption(ButtonParams params, const TRect& rect,
                                      TAlignment alignment) {
  DrawItemCaptionText(params, rect, DT_SINGLELINE, alignment);
}

// --- Arrows ---

TColor TdxBarPainter::GetItemArrowColor(ButtonParams params) {
  return params.ItemColorArrow ? GetItemTextColors(params, true, false, true).text : clDefault;
}
void TdxBarPainter::DrawArrow(const BarArrowArgs& args) {
  DrawItemArrow(args);
}
void TdxBarPainter::DrawButtonArrow(ButtonParams params, const TRect& rect) {
  DrawArrow({.dc = params.Dc(),
             .rect = rect,
             .pointsDown = !params.IsInMenu(),
             .color = GetItemArrowColor(params),
             .size = 5,
             .enabled = params.Enabled && params.DropDownEnabled,
             .flat = IsFlat()});
}
void TdxBarPainter::DrawSubItemArrow(ButtonParams params, const TRect& rect) {
  DrawButtonArrow(params, rect);
}
HBRUSH TdxBarPainter::GetArrowPartBrush(Params params) {
  return GetItemBrush(params, {});
}
