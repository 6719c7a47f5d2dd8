#include "TdxBarOffice11Painter.h"

#include "BarBrushes.h"
#include "BarDrawing.h"
#include "Fills.h"
#include "Gradients.h"
#include "Office11Colors.h"
#include "Office11Drawing.h"
#include "SavedClip.h"
#include "TBitmap.h"
#include "TdxBar.h"
#include "TdxBarBackgrounds.h"
#include "TdxBarControl.h"
#include "TdxBarItemControl.h"
#include "TdxBarManager.h"
#include "TdxBarSubMenuControl.h"
#include "TdxDockControl.h"

namespace {

TColor ColorAt(int entry) {
  return Office11Colors()[static_cast<std::size_t>(entry)];
}

// Across the bar, so that all of its pieces continue one gradient.
void FillAcross(HDC dc, const TRect& rect, bool isVertical, int color1, int color2) {
  FillBandedGradientRect(dc, rect, ColorAt(color1), ColorAt(color2), isVertical);
}

struct Gradient {
  int from;
  int to;
};
Gradient GradientOf(const BarGlyphState& state) {
  if (!state.down && !state.pressed) return {ocHot1, ocHot2};
  return state.hot ? Gradient{ocDown2, ocDown1} : Gradient{ocDown1, ocDown2};
}

bool IsBand(TdxBarControl* control) {
  return control->Bar()->BorderStyle() == bbsSingle && !control->IsMainMenu();
}

}  // namespace

void TdxBarOffice11Painter::Create(TObject* skinned) {
  AcquireOffice11Scheme();
  holdsScheme_ = true;
  Inherited::Create(skinned);
}

void TdxBarOffice11Painter::Destroy() {
  if (holdsScheme_) ReleaseOffice11Scheme();
}

// --- Grounds ---

HBRUSH TdxBarOffice11Painter::GetToolbarBackgroundBrush(TCustomdxBarControl*) {
  return Office11Brush(ocMenu);
}
HBRUSH TdxBarOffice11Painter::GetQuickCustomizingBackgroundBrush(TCustomdxBarControl*) {
  return Office11Brush(ocMenu);
}
HBRUSH TdxBarOffice11Painter::GetSubMenuBackgroundBrush(TCustomdxBarControl*) {
  return Office11Brush(ocMenu);
}
HBRUSH TdxBarOffice11Painter::GetDownItemBrush(TCustomdxBarControl*) {
  return Office11Brush(ocDown1);
}
HBRUSH TdxBarOffice11Painter::GetNormalItemBrush(TCustomdxBarControl*) {
  return Office11Brush(ocDown2);
}
HBRUSH TdxBarOffice11Painter::GetSelectedItemBrush(TCustomdxBarControl*) {
  return Office11Brush(ocSelected);
}
HBRUSH TdxBarOffice11Painter::GetManagerToolbarsBrush(TdxBarManager*) {
  return Office11Brush(ocChecked);
}
HBRUSH TdxBarOffice11Painter::GetToolbarsBrush(Params params) {
  return GetBarBackgroundBrush(params.ItemControl->Parent());
}

void TdxBarOffice11Painter::FillDockBackground(TdxDockControl* dock, const BarFill& fill) {
  const int first = dock->DockingStyle() == dsRight ? ocDock2 : ocDock1;
  const int last = dock->DockingStyle() == dsLeft ? ocDock1 : ocDock2;
  const TRect surface = Bounds(fill.origin.Left, fill.origin.Top, dock->Width(), dock->Height());
  const SavedClip clip(fill.dc);
  IntersectClipRect(fill.dc, fill.rect);
  FillRectWithGradient(fill.dc, surface, ColorAt(first), ColorAt(last), true);
}

void TdxBarOffice11Painter::FillDockedBarBackground(TdxBarControl* control, const BarFill& fill) {
  if (!IsBand(control) || control->HasDockBackground() ||
      HasNonEmptyGlyph(control->BarManager()->Backgrounds()->Bar()))
    return Inherited::FillDockedBarBackground(control, fill);
  const bool isVertical = control->IsRealVertical();
  const TRect client = control->ClientRect();
  TRect band = fill.origin;
  band.Right = band.Left + client.Width();
  band.Bottom = band.Top + client.Height();
  InflateRect(band, isVertical ? 1 : 0, isVertical ? 0 : 1);
  // Also under the frame beside the items.
  isVertical ? (band.Top = fill.rect.Top, band.Bottom = fill.rect.Bottom)
             : (band.Left = fill.rect.Left, band.Right = fill.rect.Right);
  const SavedClip clip(fill.dc);
  IntersectClipRect(fill.dc, fill.rect);
  FillAcross(fill.dc, band, isVertical, ocToolbar1, ocToolbar2);
}

void TdxBarOffice11Painter::FillFloatingBarBackground(TdxBarControl* control, const BarFill& fill) {
  if (control->IsQuickCustomizationControl() ||
      HasNonEmptyGlyph(control->BarManager()->Backgrounds()->Bar()))
    return Inherited::FillFloatingBarBackground(control, fill);
  const SavedClip clip(fill.dc);
  IntersectClipRect(fill.dc, fill.rect);
  FillAcross(fill.dc, fill.origin, false, ocToolbar1, ocToolbar2);
}

// --- Docked bars ---

void TdxBarOffice11Painter::DrawGrip(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH) {
  TdxDockControl* dock = control->DockControl();
  const auto fillDock = [&](const TRect& part) {
    if (dock)
      dock->FillBackground(dc, part, {-control->Left(), -control->Top(), 0, 0},
                           Office11Brush(ocDock1), clNone);
  };
  const bool isVertical = control->IsRealVertical();
  if (!IsBand(control)) {
    fillDock(isVertical ? TRect{rect.Left, rect.Top, rect.Left + 2, rect.Bottom}
                        : TRect{rect.Left, rect.Top, rect.Right, rect.Top + 2});
    return fillDock(isVertical ? TRect{rect.Right - 2, rect.Top, rect.Right, rect.Bottom}
                               : TRect{rect.Left, rect.Bottom - 2, rect.Right, rect.Bottom});
  }
  FillAcross(dc, rect, isVertical, ocToolbar1, ocToolbar2);
  // The shadow along the far side, and two pixels of the dock at each corner.
  const TRect shadow = isVertical
                           ? TRect{rect.Right - 1, rect.Top + 2, rect.Right, rect.Bottom - 2}
                           : TRect{rect.Left + 2, rect.Bottom - 1, rect.Right - 2, rect.Bottom};
  FillRectInColor(dc, shadow, ColorAt(ocBarShadow));
  for (const bool right : {false, true})
    for (const bool bottom : {false, true}) {
      const int x = right ? rect.Right - 1 : rect.Left;
      const int y = bottom ? rect.Bottom - 1 : rect.Top;
      fillDock(Bounds(right ? x - 1 : x, y, 2, 1));
      fillDock(Bounds(x, bottom ? y - 1 : y, 1, 2));
      if (bottom || (right && isVertical))
        FillRectInColor(dc, Bounds(right ? x - 1 : x + 1, bottom ? y - 1 : y + 1, 1, 1),
                        ColorAt(ocBarCorner));
    }
  if (!control->HasGrip()) return;
  DrawOffice11GripDots(dc, GripStripe(rect, isVertical), !isVertical);
}

void TdxBarOffice11Painter::DrawToolbarSeparator(TCustomdxBarControl* control, HDC dc,
                                                 const TRect& rect, bool isHorizontal,
                                                 HBRUSH brush) {
  control->DrawBackground(dc, rect, brush);
  const int margin = GetToolbarSeparatorMargin();
  const auto line = [&](int shift, int color) {
    FillRectInColor(dc,
                    isHorizontal ? TRect{rect.Left + 3 + shift, rect.Top + margin + shift,
                                         rect.Right - 4 + shift, rect.Top + margin + shift + 1}
                                 : TRect{rect.Left + margin + shift, rect.Top + 3 + shift,
                                         rect.Left + margin + shift + 1, rect.Bottom - 4 + shift},
                    ColorAt(color));
  };
  line(0, ocSeparatorDark);
  line(1, ocSeparatorLight);
}

void TdxBarOffice11Painter::DrawMarkBackground(TdxBarControl* control, HDC dc, const TRect& rect,
                                               HBRUSH brush) {
  if (!IsBand(control)) return Inherited::DrawMarkBackground(control, dc, rect, brush);
  const int state = control->MarkState();
  FillAcross(dc, rect, control->IsRealVertical(), ocMark1 + state, ocMark2 + state);
}

void TdxBarOffice11Painter::DrawMarkGlyphs(TdxBarControl* control, HDC dc, const TRect& rect) {
  const bool isVertical = control->IsRealVertical();
  const auto draw = [&](int shift, TColor color) {
    const int x = rect.Right - 8 + shift;
    const int y = rect.Bottom - 8 + shift;
    FillRectInColor(dc, isVertical ? Bounds(x, y, 1, 5) : Bounds(x, y, 5, 1), color);
    for (int i = 0; i < 3; ++i)
      FillRectInColor(dc,
                      isVertical ? Bounds(x + 3 + i, y + i, 1, 5 - 2 * i)
                                 : Bounds(x + i, y + 3 + i, 5 - 2 * i, 1),
                      color);
    if (!control->IsTruncated()) return;
    for (const int step : {0, 4})
      DrawChevronMark(dc,
                      isVertical ? TPoint{rect.Left + 3 + shift, rect.Top + 2 + step + shift}
                                 : TPoint{rect.Left + 2 + step + shift, rect.Top + 3 + shift},
                      isVertical, color);
  };
  draw(1, ColorAt(ocMarkArrowShadow));
  draw(0, ColorAt(ocMarkArrow));
}

// --- Floating bars ---

TColor TdxBarOffice11Painter::GetFloatingBarCaptionColor(TdxBarControl*) {
  return ColorAt(ocFloatingBorder1);
}
TColor TdxBarOffice11Painter::GetCaptionButtonGlyphColor(TdxBarControl* control,
                                                         TdxBarMarkState state) {
  if (state == msNormal) return GetFloatingBarCaptionTextColor(control);
  return ColorAt(state == msHot ? ocCaptionGlyphHot : ocCaptionGlyphDown);
}

void TdxBarOffice11Painter::DrawFloatingBarBorder(TdxBarControl* control, HDC dc,
                                                  const TRect& window, const TRect& inner,
                                                  HBRUSH brush) {
  if (control->IsQuickCustomizationControl()) {
    FrameRectInColor(dc, window, ColorAt(ocMenuBorder));
    for (TRect frame = Inside(window); frame.Left < inner.Left; frame = Inside(frame))
      FrameRect(dc, frame, brush);
    return;
  }
  FrameRectInColor(dc, window, ColorAt(ocFloatingBorder1));
  FrameRectInColor(dc, Inside(window), ColorAt(ocFloatingBorder1));
  const TRect last = Inside(window, 2);
  FrameRectInColor(dc, last, ColorAt(ocFloatingBorder2));
  for (const int x : {last.Left, last.Right - 1})
    for (const int y : {last.Top, last.Bottom - 1})
      FillRectInColor(dc, Bounds(x, y, 1, 1), ColorAt(ocFloatingBorder1));
}

void TdxBarOffice11Painter::DrawCaptionButtonBackground(TdxBarControl* control, HDC dc,
                                                        const TRect& rect, BarButtonState state) {
  if (state == bbNormal || state == bbDisabled)
    return FillRectInColor(dc, rect, GetFloatingBarCaptionColor(control));
  FillRectInColor(dc, rect, ColorAt(state == bbHot ? ocHot1 : ocHot2));
  FrameSelectedRect(dc, rect);
}

// --- Items ---

TColor TdxBarOffice11Painter::GetItemTextColor(Params, bool selected, bool flat) {
  return selected && IsHighContrastWhite() ? clWhite : ColorAt(ocText);
}
BarTextColors TdxBarOffice11Painter::GetDisabledItemTextColors(Params, bool, bool) {
  return {ColorAt(ocDisabledText), ColorAt(ocDisabledText)};
}
TColor TdxBarOffice11Painter::GetShadowColor() {
  return ColorAt(ocSeparatorDark);
}

void TdxBarOffice11Painter::FrameSelectedRect(HDC dc, const TRect& rect) {
  FrameOffice11SelectedRect(dc, rect);
}
void TdxBarOffice11Painter::DrawOwnerFrame(TdxBarManager*, HDC dc, const TRect& rect) {
  FrameRectInColor(dc, rect, ColorAt(ocMenuBorder));
}
void TdxBarOffice11Painter::DrawFrameExcludingOwner(Params params, HDC dc, const TRect& rect) {
  DrawOwnerFrame(params.ItemControl->BarManager(), dc, rect);
  if (params.PaintType == ptHorizontal)
    FillRectInColor(dc, {rect.Left + 1, rect.Bottom - 1, rect.Right - 1, rect.Bottom},
                    ColorAt(ocToolbar2));
}

void TdxBarOffice11Painter::DrawButtonFace(ButtonParams params, const BarGlyphState& state,
                                           const TRect& rect) {
  const HDC dc = params.Dc();
  if (const HBRUSH own = params.ItemControl->BackgroundBrush())
    return void(FillRect(dc, rect, own));
  if (params.IsInMenu()) {
    if (!state.down) return;
    FillRectInColor(dc, rect, ColorAt(state.hot ? ocDown2 : ocChecked));
    return FrameSelectedRect(dc, rect);
  }
  const bool isVertical = params.PaintType == ptVertical;
  if (state.droppedDown && !state.down) {
    FillAcross(dc, rect, isVertical, ocToolbar1, ocToolbar2);
    return DrawFrameExcludingOwner(params, dc, rect);
  }
  if (!state.down && !state.hot && !state.pressed) return;
  const Gradient gradient = GradientOf(state);
  FillRectWithGradient(dc, rect, ColorAt(gradient.from), ColorAt(gradient.to), isVertical);
  FrameSelectedRect(dc, rect);
}

void TdxBarOffice11Painter::DrawArrowPartBackground(ButtonParams params, const TRect& rect,
                                                    HBRUSH) {
  TRect part = rect;
  --part.Left;
  const bool isVertical = params.PaintType == ptVertical;
  if (params.IsInMenu()) return;
  if (params.DroppedDown) {
    FillAcross(params.Dc(), part, isVertical, ocToolbar1, ocToolbar2);
    return DrawFrameExcludingOwner(params, params.Dc(), part);
  }
  if (!params.DrawSelected && !params.Down) return;
  const Gradient gradient =
      GradientOf({.hot = params.DrawSelected, .down = params.Down, .pressed = params.Pressed});
  FillRectWithGradient(params.Dc(), part, ColorAt(gradient.from), ColorAt(gradient.to), isVertical);
  FrameSelectedRect(params.Dc(), part);
}

// --- Menus ---

void TdxBarOffice11Painter::FillSubMenuBackground(TdxBarSubMenuControl* menu, const BarFill& fill) {
  if (HasNonEmptyGlyph(menu->GetBackgroundBitmap()))
    return Inherited::FillSubMenuBackground(menu, fill);
  const SavedClip clip(fill.dc);
  IntersectClipRect(fill.dc, fill.rect);
  FillRect(fill.dc, fill.rect, fill.brush ? fill.brush : GetSubMenuBackgroundBrush(menu));
  const TRect items = menu->ItemsRect();
  FillRectWithGradient(
      fill.dc,
      {items.Left, fill.rect.Top, items.Left + menu->Metrics().iconAreaSize + 1, fill.rect.Bottom},
      ColorAt(ocMenuBand1), ColorAt(ocMenuBand2), true);
}

void TdxBarOffice11Painter::DrawSubMenuClientFrame(TdxBarSubMenuControl* menu, HDC dc,
                                                   const TRect& rect, HBRUSH) {
  FrameRect(dc, rect, GetSubMenuBackgroundBrush(menu));
}

void TdxBarOffice11Painter::DrawSubMenuItemBackground(Params params, const TRect& rect) {
  if (params.DrawSelected) {
    FillRect(params.Dc(), rect, params.ItemControl->Parent()->GetSelectedBrush());
    return FrameSelectedRect(params.Dc(), rect);
  }
  if (!params.ItemControl->IsNonRecent()) return;
  FillRectWithGradient(
      params.Dc(), {rect.Left, rect.Top, rect.Left + GetItemIconAreaSize(params) + 1, rect.Bottom},
      ColorAt(ocMenuBandDark1), ColorAt(ocMenuBandDark2), true);
}

void TdxBarOffice11Painter::DrawSubMenuSeparator(TdxBarSubMenuControl* menu, TdxBarItemControl*,
                                                 TcxCanvas* canvas, const TRect& rect) {
  const int y = (rect.Top + rect.Bottom) / 2;
  const int left = rect.Left + menu->Metrics().iconAreaSize + 1 + GetSeparatorIndent(menu);
  DrawSubMenuSeparatorLine(canvas, {left, y, rect.Right + 1, y + 1});
}

void TdxBarOffice11Painter::DrawDetachCaption(TdxBarSubMenuControl* menu, HDC dc,
                                              const TRect& rect) {
  const bool isHot = menu->IsDetachCaptionSelected();
  FillRectInColor(dc, rect, ColorAt(isHot ? ocHot1 : ocToolbar2));
  if (isHot) FrameSelectedRect(dc, rect);
  DrawOffice11GripDots(dc, RectInflatedBy(rect, -rect.Width() / 4, isHot ? -1 : -2), false);
}

void TdxBarOffice11Painter::DrawSubMenuMarkGlyph(TdxBarSubMenuControl* menu, HDC dc,
                                                 const TRect& rect, bool hot) {
  TBitmap* glyph = Office11SubMenuExpandBitmap();
  if (!glyph) return Inherited::DrawSubMenuMarkGlyph(menu, dc, rect, hot);
  const int side = rect.Height() - 2;
  const TRect place = RectCenteredBox(rect, side, side);
  DrawImageOrGlyph(dc, place, place, {.glyph = glyph}, imsNormal);
}

// --- Fields ---

TColor TdxBarOffice11Painter::GetDisabledEditTextColor() {
  return ColorAt(ocDisabledText);
}
TRect TdxBarOffice11Painter::DrawEditItemFrame(EditParams params, const TRect& rect) {
  if (IsEditLikeSelected(params))
    FrameSelectedRect(params.Dc(), rect);
  else if (!params.Enabled)
    FrameRectInColor(params.Dc(), rect, ColorAt(ocDisabledText));
  else if (params.IsInMenu())
    FrameRectInColor(params.Dc(), rect, GetShadowColor());
  else
    FrameItemRect(params, rect, params.ItemControl->Parent()->GetBackgroundBrush(), false);
  return Inside(rect);
}
TColor TdxBarOffice11Painter::GetComboButtonArrowColor(EditParams params) {
  if (!params.Enabled) return ColorAt(ocDisabledText);
  return params.DrawSelected && IsHighContrastWhite() ? clWhite : ColorAt(ocText);
}

void TdxBarOffice11Painter::DrawComboButtonFrame(EditParams params, TRect& rect, HBRUSH brush) {
  if (!params.DrawSelected) return Inherited::DrawComboButtonFrame(params, rect, brush);
  FrameSelectedRect(params.Dc(), Inside(rect, -1));
  const Gradient gradient = GradientOf({.hot = true, .pressed = params.DroppedDown});
  FillRectWithGradient(params.Dc(), rect, ColorAt(gradient.from), ColorAt(gradient.to), false);
  InflateRect(rect, -1, -1);
}

void TdxBarOffice11Painter::DrawDropDownListBorder(HDC dc, const TRect& rect, TColor) {
  FrameRectInColor(dc, rect, ColorAt(ocMenuBorder));
  FrameRectInColor(dc, Inside(rect), ColorAt(ocMenu));
}

HBRUSH TdxBarOffice11Painter::GetInPlaceSubItemLineBrush(SubItemParams) {
  return Office11Brush(ocToolbar2);
}
TColor TdxBarOffice11Painter::GetDateNavigatorHeaderColor() {
  return ColorAt(ocDock1);
}
