#include "BarDrawing.h"
#include "DrawText.h"
#include "Office11Drawing.h"
#include "TFont.h"
#include "TdxBarControl.h"
#include "TdxBarItem.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"

// Buttons and sub-items on bars and in menus, and their arrows.

namespace {

// The arrow opens the menu, the rest does the work; a sub-item's arrow belongs to all of it.
bool HasArrowPart(const TdxBarButtonLikeControlDrawParams& params) {
  return params.IsDropDown && !params.ArrowHidden && params.ItemControl->GetPartCount() > 1;
}

BarGlyphState GlyphStateOf(const TdxBarButtonLikeControlDrawParams& params) {
  TdxBarItemControl* control = params.ItemControl;
  return {.hot = params.DrawSelected,
          .down = params.Down,
          .pressed = params.Pressed,
          .droppedDown = params.DroppedDown,
          .hasArrowPart = HasArrowPart(params),
          .isCheck = params.IsInMenu() && !control->HasImageAt(params.ViewSize()),
          .enabled = control->DrawsImageEnabled()};
}

// The room for the picture: all of the button, or what lies before its text.
TRect GlyphAreaIn(const TdxBarItemControlDrawParams& params, TRect face) {
  if (!params.HasText() || params.ViewSize() == vsLarge) return face;
  params.PaintType == ptVertical ? face.Bottom = face.Top + params.ImageSize.cy
                                 : face.Right = face.Left + params.ImageSize.cx;
  return face;
}

}  // namespace

void TdxBarPainter::DrawButtonControl(ButtonParams params, const TRect& bounds) {
  TRect rect = bounds;
  FillBarBackground(params, rect);
  if (params.Lowered && GetLoweredBorderWidth() > 0) DrawSunkenFrame(params.Dc(), rect);
  const BarGlyphState state = GlyphStateOf(params);
  if (params.IsInMenu()) {
    DrawSubMenuItemBackground(params, rect);
    const TRect area = GetSubMenuItemGlyphRect(params, rect);
    DrawButtonFace(params, state, area);
    DrawItemGlyph(params, state, area);
    DrawMenuItemText(params, rect);
    return DrawArrowOf(params, state, rect);
  }
  TRect face = rect;
  TRect arrow = rect;
  if (state.hasArrowPart) CalcButtonControlLayout(params, face, arrow);
  DrawButtonFace(params, state, face);
  const bool isLarge = params.ViewSize() == vsLarge;
  if (isLarge) InflateRect(face, -1, -1);
  const TRect glyph = params.HasIcon()
                          ? DrawItemGlyph(params, state, GlyphAreaIn(params, face), face)
                          : Bounds(face.Left, face.Top, 0, 0);
  if (params.HasText()) {
    TAlignment alignment = taLeftJustify;
    const TRect caption = CalcButtonCaptionRect(params, face, glyph, alignment);
    DrawButtonCaption(params, caption, alignment);
  }
  DrawArrowOf(params, state, rect);
}

void TdxBarPainter::DrawArrowOf(ButtonParams params, const BarGlyphState& state,
                                const TRect& rect) {
  if (!params.IsDropDown || params.ArrowHidden) return;
  state.hasArrowPart ? DrawSplitArrowPart(params, rect) : DrawSubItemArrow(params, rect);
}

void TdxBarPainter::DrawButtonFace(ButtonParams params, const BarGlyphState& state,
                                   const TRect& rect) {
  const HBRUSH brush = GetItemBrush(params, state);
  if (!UsesNativeBackground()) {
    const bool showsBar = state.isCheck || FillsGlyphBackground(params);
    FillItemBackground(params, Inside(rect), brush, !showsBar || NeedsGlyphFrame(params, state));
  }
  DrawGlyphFrame(params, state, rect, brush);
}

void TdxBarPainter::CalcButtonControlLayout(ButtonParams params, TRect& face, TRect& arrow) {
  face.Right -= params.ArrowSize.cx;
  arrow.Left = face.Right;
}

int TdxBarPainter::AddArrowPartWidth(ButtonParams params, int width) {
  if (!params.IsDropDown || params.ArrowHidden || params.IsInMenu()) return width;
  return HasArrowPart(params) ? width + params.ArrowSize.cx + GetArrowPartOffsets().Right
                              : width + params.ItemControl->Parent()->Metrics().textSize / 2;
}

// --- Caption ---

TRect TdxBarPainter::CalcButtonCaptionRect(ButtonParams params, const TRect& face,
                                           const TRect& glyph, TAlignment& alignment) {
  alignment = taLeftJustify;
  TRect caption = face;
  const bool isVertical = params.PaintType == ptVertical;
  if (params.ViewSize() == vsLarge && params.HasIcon()) {
    constexpr int kGap = 3;
    switch (params.ItemControl->Item()->GlyphLayout()) {
      case glLeft:
        isVertical ? caption.Top = glyph.Bottom + kGap : caption.Left = glyph.Right + kGap;
        break;
      case glRight:
        isVertical ? caption.Bottom = glyph.Top - kGap : caption.Right = glyph.Left - kGap;
        alignment = taRightJustify;
        break;
      case glTop:
        isVertical ? caption.Right = glyph.Left : caption.Top = glyph.Bottom;
        alignment = taCenter;
        break;
      case glBottom:
        isVertical ? caption.Left = glyph.Right : caption.Bottom = glyph.Top;
        alignment = taCenter;
        break;
    }
  } else {
    const int text = GetTextOffset(params.ItemControl->Parent());
    isVertical ? caption.Top += params.HasIcon() ? params.ImageSize.cy : text
               : caption.Left += params.HasIcon() ? params.ImageSize.cx : text;
  }
  if (!TreatsAsMainMenuItem(params.ItemControl))
    OffsetPressedGlyph(params.Down, params.Pressed, caption);
  return caption;
}

void TdxBarPainter::DrawButtonCaption(ButtonParams params, const TRect& rect,
                                      TAlignment alignment) {
  DrawItemCaptionText(params, rect, DT_SINGLELINE, alignment);
}

// --- The arrow as a part of its own ---

void TdxBarPainter::DrawSplitArrowPart(ButtonParams params, const TRect& rect) {
  TRect arrow = rect;
  arrow.Left = arrow.Right - params.ArrowSize.cx;
  DrawArrowPartBackground(params, arrow, GetArrowPartBrush(params));
  DrawButtonArrow(params, arrow);
}

HBRUSH TdxBarPainter::GetArrowPartBrush(Params params) {
  const HBRUSH own = params.ItemControl->BackgroundBrush();
  return own ? own : params.ItemControl->Parent()->GetBackgroundBrush();
}

bool TdxBarPainter::FillsArrowPart(ButtonParams params) {
  return params.ItemControl->IsNonRecent() ||
         (IsFlat() && (params.DroppedDown || params.DrawSelected));
}

void TdxBarPainter::DrawArrowPartBackground(ButtonParams params, const TRect& rect, HBRUSH brush) {
  TRect ground = rect;
  if (IsFlat() && !params.IsInMenu()) {
    if (params.DroppedDown) return;
    --ground.Left;
  }
  FillItemBackground(params, ground, brush, FillsArrowPart(params));
}

// --- Arrows ---

bool TdxBarPainter::IsArrowHighlighted(ButtonParams params) {
  if (!IsFlat()) return HasFlatMenus() && params.DroppedDown;
  if (params.IsInMenu() && params.DroppedDown) return true;
  return IsHighContrastWhite() && params.DrawSelected && (params.IsInMenu() || !params.DroppedDown);
}

TColor TdxBarPainter::GetItemArrowColor(ButtonParams params) {
  if (!params.ItemColorArrow || !params.Enabled) return clDefault;
  return GetItemTextColors(params, true, params.IsInMenu() && params.DrawSelected, IsFlat()).text;
}

void TdxBarPainter::DrawArrow(const BarArrowArgs& args) {
  DrawItemArrow(args);
}

void TdxBarPainter::DrawButtonArrow(ButtonParams params, const TRect& rect) {
  constexpr int kRoomToMove = 9;
  TRect arrow = rect;
  if (!IsFlat() && params.DroppedDown && (params.IsInMenu() || rect.Width() > kRoomToMove))
    OffsetRect(arrow, 1, 1);
  DrawArrow({.dc = params.Dc(),
             .rect = arrow,
             .pointsDown = !params.IsInMenu(),
             .color = GetItemArrowColor(params),
             .size = params.IsInMenu() ? params.ArrowSize.cy : 0,
             .enabled = params.Enabled && params.DropDownEnabled,
             .highlighted = IsArrowHighlighted(params),
             .flat = IsFlat()});
}

void TdxBarPainter::DrawSubItemArrow(ButtonParams params, const TRect& rect) {
  TCustomdxBarControl* bar = params.ItemControl->Parent();
  const int textSize = bar->Metrics().textSize;
  TRect arrow = rect;
  if (params.IsInMenu()) {
    arrow.Left = arrow.Right - (textSize - params.ArrowSize.cy);
  } else {
    OffsetPressedGlyph(false, params.DroppedDown, arrow);
    const int room = -bar->Font()->Height() / 2 + textSize / 2;
    params.PaintType == ptVertical ? arrow.Top = arrow.Bottom - room
                                   : arrow.Left = arrow.Right - room;
  }
  DrawArrow({.dc = params.Dc(),
             .rect = arrow,
             .pointsDown = params.PaintType == ptHorizontal,
             .color = GetItemArrowColor(params),
             .size = params.ArrowSize.cy - (params.IsInMenu() ? 0 : 1),
             .enabled = params.Enabled,
             .highlighted = params.IsInMenu() ? params.DrawSelected && !UsesFlatSelection()
                                              : params.SplitDropDown,
             .flat = IsFlat()});
}
