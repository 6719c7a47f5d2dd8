#include "TdxBarFlatPainter.h"

#include <algorithm>

#include "BarBrushes.h"
#include "BarDrawing.h"
#include "DrawText.h"
#include "Fills.h"
#include "FrameControls.h"
#include "Office11Drawing.h"
#include "SavedClip.h"
#include "SystemColors.h"
#include "TdxBarControl.h"
#include "TdxBarItem.h"
#include "TdxBarItemControl.h"
#include "TdxBarManager.h"
#include "TdxBarSubMenuControl.h"

namespace {

HBRUSH BrushOf(TCustomdxBarControl* control, BarBrush brush) {
  return control->BarManager()->Brushes().Get(brush);
}

bool IsStatusBar(TCustomdxBarControl* control) {
  return control->IsMainMenu() || control->IsStatusBarStyle();
}

}  // namespace

// --- Grounds ---

HBRUSH TdxBarFlatPainter::GetToolbarBackgroundBrush(TCustomdxBarControl* control) {
  return BrushOf(control, bbrFlatToolbar);
}
HBRUSH TdxBarFlatPainter::GetBarBackgroundBrush(TCustomdxBarControl* control) {
  return IsStatusBar(control) ? GetSysColorBrush(COLOR_BTNFACE)
                              : GetToolbarBackgroundBrush(control);
}
HBRUSH TdxBarFlatPainter::GetQuickCustomizingBackgroundBrush(TCustomdxBarControl*) {
  return GetSysColorBrush(COLOR_WINDOW);
}
HBRUSH TdxBarFlatPainter::GetDownItemBrush(TCustomdxBarControl* control) {
  return BrushOf(control, bbrFlatDown);
}
HBRUSH TdxBarFlatPainter::GetNormalItemBrush(TCustomdxBarControl* control) {
  return BrushOf(control, bbrFlatDownHot);
}
HBRUSH TdxBarFlatPainter::GetSelectedItemBrush(TCustomdxBarControl* control) {
  return BrushOf(control, bbrFlatHot);
}
HBRUSH TdxBarFlatPainter::GetSubMenuBackgroundBrush(TCustomdxBarControl*) {
  return GetSysColorBrush(COLOR_WINDOW);
}
HBRUSH TdxBarFlatPainter::GetToolbarsBrush(Params params) {
  return BrushOf(params.ItemControl->Parent(), bbrFlatToolbar);
}

// --- Bars ---

void TdxBarFlatPainter::DrawToolbarSeparator(TCustomdxBarControl* control, HDC dc,
                                             const TRect& rect, bool isHorizontal, HBRUSH brush) {
  control->DrawBackground(dc, rect, brush);
  const int margin = GetToolbarSeparatorMargin();
  FillRectInColor(dc,
                  isHorizontal ? Bounds(rect.Left + 2, rect.Top + margin, rect.Width() - 4, 1)
                               : Bounds(rect.Left + margin, rect.Top + 2, 1, rect.Height() - 4),
                  clBtnShadow);
}

TRect TdxBarFlatPainter::GripStripe(const TRect& rect, bool isVertical) {
  return isVertical ? Bounds(rect.Left + 5, rect.Top + 2 + GetGripOffset(), rect.Width() - 10,
                             GetGripLineWidth())
                    : Bounds(rect.Left + 2 + GetGripOffset(), rect.Top + 5, GetGripLineWidth(),
                             rect.Height() - 10);
}

void TdxBarFlatPainter::DrawGrip(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH) {
  FrameRectInColor(dc, rect, clBtnFace);
  const TRect inner = Inside(rect);
  for (const int x : {inner.Left, inner.Right - 1})
    for (const int y : {inner.Top, inner.Bottom - 1})
      FillRectInColor(dc, Bounds(x, y, 1, 1), clBtnFace);
  if (!control->HasGrip()) return;
  const bool isVertical = control->IsRealVertical();
  const TRect stripe = GripStripe(rect, isVertical);
  const int length = isVertical ? stripe.Width() : stripe.Height();
  for (int i = 0; i < length; i += 2)
    FillRectInColor(dc,
                    isVertical ? Bounds(stripe.Left + i, stripe.Top, 1, stripe.Height())
                               : Bounds(stripe.Left, stripe.Top + i, stripe.Width(), 1),
                    clBtnShadow);
}

TColor TdxBarFlatPainter::GetMarkGlyphColor(TdxBarControl* control) {
  return IsHighContrastWhite() && control->MarkState() == msHot ? clBtnFace : clBtnText;
}

void TdxBarFlatPainter::DrawMarkBackground(TdxBarControl* control, HDC dc, const TRect& rect,
                                           HBRUSH brush) {
  control->DrawBackground(dc, rect, brush);
  if (control->MarkState() == msHot) {
    FillRect(dc, rect, control->GetSelectedBrush());
    FrameSelectedRect(dc, rect);
  } else if (control->MarkState() == msDropped) {
    FillRect(dc, rect, GetToolbarBackgroundBrush(control));
    DrawOwnerFrame(control->BarManager(), dc, rect);
  }
}

TRect TdxBarFlatPainter::CalcQuickCustItemCheckRect(Params params, bool isChecked, TRect& row) {
  TRect check = Inherited::CalcQuickCustItemCheckRect(params, isChecked, row);
  if (isChecked) return check;
  FrameItemRect(params, check, GetToolbarBackgroundBrush(params.ItemControl->Parent()), false);
  return Inside(check);
}

void TdxBarFlatPainter::DrawQuickCustItemCheckFrame(Params params, const TRect& row,
                                                    const TRect& check, bool isChecked) {
  if (!isChecked) return;
  FrameSelectedRect(params.Dc(), row);
  FillRect(params.Dc(), {check.Right, row.Top + 1, check.Right + 2, row.Bottom - 1},
           params.ItemControl->Parent()->GetSelectedBrush());
}

void TdxBarFlatPainter::DrawMDIButton(TdxBarControl* control, HDC dc, const TRect& rect,
                                      BarMdiButton button, BarButtonState state) {
  constexpr unsigned kGlyphs[] = {DFCS_CAPTIONMIN, DFCS_CAPTIONRESTORE, DFCS_CAPTIONCLOSE};
  control->DrawBackground(dc, rect, control->GetBackgroundBrush());
  const TRect inner = Inside(rect);
  const SavedClip clip(dc);
  if (state == bbHot || state == bbPressed) {
    FillRect(dc, rect,
             state == bbPressed ? control->GetNormalBrush() : control->GetSelectedBrush());
    FrameSelectedRect(dc, rect);
  }
  IntersectClipRect(dc, inner);
  DrawFrameControl(dc, rect, DFC_CAPTION,
                   kGlyphs[button] | DFCS_FLAT | (state == bbDisabled ? +DFCS_INACTIVE : 0u));
}

// --- Floating bars ---

void TdxBarFlatPainter::DrawFloatingBarBorder(TdxBarControl* control, HDC dc, const TRect& window,
                                              const TRect& inner, HBRUSH brush) {
  FrameRect(dc, window, BrushOf(control, bbrFlatBorder));
  TRect frame = Inside(window);
  FrameRectInColor(dc, frame, clBtnHighlight);
  for (frame = Inside(frame); frame.Left < inner.Left; frame = Inside(frame))
    FrameRect(dc, frame, brush);
}

void TdxBarFlatPainter::DrawCloseButton(TdxBarControl* control, HDC dc, const TRect& rect) {
  const BarButtonState state = control->CloseButtonState();
  DrawCaptionButtonBackground(control, dc, rect, state);
  const TColor color = GetCaptionButtonGlyphColor(control, state == bbHot       ? msHot
                                                           : state == bbPressed ? msDropped
                                                                                : msNormal);
  const TRect cross = RectInflatedBy(rect, -3, -4);
  const int width = cross.Width() & ~1;
  for (int i = 0; i < width - 1; ++i) {
    FillRectInColor(dc, Bounds(cross.Left + i, cross.Top + i, 2, 1), color);
    FillRectInColor(dc, Bounds(cross.Left + i, cross.Top + width - 2 - i, 2, 1), color);
  }
}

void TdxBarFlatPainter::DrawCustomizeButton(TdxBarControl* control, HDC dc, const TRect& rect) {
  DrawCaptionButtonBackground(control, dc, rect,
                              control->MarkState() == msHot       ? bbHot
                              : control->MarkState() == msDropped ? bbPressed
                                                                  : bbNormal);
  Inherited::DrawCustomizeButton(control, dc, rect);
}

// --- Frames ---

void TdxBarFlatPainter::FrameSelectedRect(HDC dc, const TRect& rect) {
  FrameRectInColor(dc, rect,
                   ButtonFaceIsBlack() || IsBlackFaceColoredText() ? clHighlightText : clHighlight);
}
void TdxBarFlatPainter::DrawSunkenFrame(HDC dc, TRect& rect) {
  FrameRectInColor(dc, rect, clBtnShadow);
  InflateRect(rect, -1, -1);
}

void TdxBarFlatPainter::DrawOwnerFrame(TdxBarManager* manager, HDC dc, const TRect& rect) {
  FrameRect(dc, rect, manager->Brushes().Get(bbrFlatBorder));
}

void TdxBarFlatPainter::DrawFrameExcludingOwner(Params params, HDC dc, const TRect& rect) {
  DrawOwnerFrame(params.ItemControl->BarManager(), dc, rect);
  const TCustomdxBarControl* menu = params.ItemControl->GetDropDownControl();
  const bool opensBelow =
      params.PaintType == ptHorizontal && (!menu || menu->Top() >= menu->OwnerBounds().Bottom - 1);
  if (!opensBelow) return;
  FillRect(dc, {rect.Left + 1, rect.Bottom - 1, rect.Right - 1, rect.Bottom},
           GetToolbarsBrush(params));
}

// --- Buttons ---

int TdxBarFlatPainter::GetTextOffset(TCustomdxBarControl* control) {
  return control->IsMainMenu() ? 8 : Inherited::GetTextOffset(control);
}
int TdxBarFlatPainter::GetDropDownArrowWidth(TdxBarManager* manager) {
  return Inherited::GetDropDownArrowWidth(manager) - 1;
}
int TdxBarFlatPainter::GetLargeButtonArrowWidth(TdxBarManager* manager) {
  return Inherited::GetLargeButtonArrowWidth(manager) - 1;
}

HBRUSH TdxBarFlatPainter::GetItemBrush(Params params, const BarGlyphState& state) {
  TCustomdxBarControl* bar = params.ItemControl->Parent();
  if (state.droppedDown) return state.down ? bar->GetNormalBrush() : BrushOf(bar, bbrFlatToolbar);
  if (state.hot)
    return state.down || state.pressed ? bar->GetNormalBrush() : bar->GetSelectedBrush();
  if (state.down) return bar->GetDownBrush();
  return params.IsInMenu() ? GetToolbarsBrush(params) : Inherited::GetItemBrush(params, state);
}

bool TdxBarFlatPainter::NeedsGlyphFrame(Params params, const BarGlyphState& state) {
  return state.down || state.hot || state.pressed || state.droppedDown ||
         Inherited::NeedsGlyphFrame(params, state);
}

void TdxBarFlatPainter::DrawGlyphFrame(Params params, const BarGlyphState& state, const TRect& area,
                                       HBRUSH brush) {
  if (state.droppedDown)
    DrawFrameExcludingOwner(params, params.Dc(), area);
  else if (state.down || ((state.hot || state.pressed) && !params.IsInMenu()))
    FrameSelectedRect(params.Dc(), area);
  else if (!params.IsInMenu())
    FrameItemRect(params, area, brush, NeedsGlyphFrame(params, state));
}

void TdxBarFlatPainter::DrawGlyphCheck(HDC dc, TPoint corner, int scale, TColor color) {
  DrawCheckMark(dc, corner, scale, color);
}

HBRUSH TdxBarFlatPainter::GetArrowPartBrush(Params params) {
  if (!params.DrawSelected) return Inherited::GetArrowPartBrush(params);
  TCustomdxBarControl* bar = params.ItemControl->Parent();
  return IsHighContrastWhite() ? bar->GetNormalBrush() : bar->GetSelectedBrush();
}

void TdxBarFlatPainter::DrawArrowPartBackground(ButtonParams params, const TRect& rect,
                                                HBRUSH brush) {
  Inherited::DrawArrowPartBackground(params, rect, brush);
  if (params.DroppedDown && !params.IsInMenu())
    FillRect(params.Dc(), rect, GetToolbarsBrush(params));
  const TRect frame = RectInflatedBySides(rect, 1, 0, 0, 0);
  if (params.DroppedDown && !params.IsInMenu())
    DrawFrameExcludingOwner(params, params.Dc(), frame);
  else if (params.DrawSelected || (params.Down && !params.IsInMenu()))
    FrameSelectedRect(params.Dc(), frame);
}

// --- Menus ---

int TdxBarFlatPainter::GetMenuTextIndent(TdxBarItemControl* control) {
  const int indent = Inherited::GetMenuTextIndent(control);
  return indent ? indent + 2 : 0;
}

int TdxBarFlatPainter::CalcSubMenuArrowHeight(int size) {
  const int height = (size - 4) / 2;
  return height >= 5 ? height & ~1 : height;
}

TSize TdxBarFlatPainter::CalcSubMenuArrowSize(TdxBarSubMenuControl* menu) {
  TSize size = Inherited::CalcSubMenuArrowSize(menu);
  const int arrow = CalcSubMenuArrowHeight(size.cy - 2);
  if (arrow % 2 != 0) size.cy = 2 * arrow + 4;
  return size;
}

TRect TdxBarFlatPainter::GetSubMenuItemGlyphRect(Params params, const TRect& rect) {
  TRect glyph = Inside(rect);
  glyph.Right = glyph.Left + GetItemIconAreaSize(params) - 2;
  return glyph;
}
TRect TdxBarFlatPainter::GetSubMenuItemCaptionRect(Params params, const TRect& rect) {
  return Inherited::GetSubMenuItemCaptionRect(
      params, {rect.Left, rect.Top + 1, rect.Right - 1, rect.Bottom - 1});
}

void TdxBarFlatPainter::FillSubMenuBackground(TdxBarSubMenuControl* menu, const BarFill& fill) {
  Inherited::FillSubMenuBackground(menu, fill);
  if (HasNonEmptyGlyph(menu->GetBackgroundBitmap())) return;
  const int left = menu->ItemsRect().Left;
  const TRect column{std::max(left, fill.rect.Left), fill.rect.Top,
                     std::min(left + menu->Metrics().iconAreaSize + 1, fill.rect.Right),
                     fill.rect.Bottom};
  if (!column.IsEmpty()) FillRect(fill.dc, column, BrushOf(menu, bbrFlatToolbar));
}

void TdxBarFlatPainter::DrawSubMenuBorder(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect) {
  DrawOwnerFrame(menu->BarManager(), dc, rect);
  if (menu->IsDetachable()) DrawDetachCaption(menu, dc, menu->DetachCaptionRect());
}

void TdxBarFlatPainter::DrawSubMenuClientFrame(TdxBarSubMenuControl* menu, HDC dc,
                                               const TRect& rect, HBRUSH brush) {
  FrameRect(dc, rect, GetSubMenuBackgroundBrush(menu));
  FillRect(dc, {rect.Left, rect.Top + 1, rect.Left + 1, rect.Bottom - 1}, brush);
}

void TdxBarFlatPainter::DrawSubMenuItemBackground(Params params, const TRect& rect) {
  TCustomdxBarControl* bar = params.ItemControl->Parent();
  if (params.DrawSelected) {
    FillRect(params.Dc(), rect, bar->GetSelectedBrush());
    return FrameSelectedRect(params.Dc(), rect);
  }
  const int column = rect.Left + GetItemIconAreaSize(params) + 1;
  FillItemBackground(params, {column, rect.Top, rect.Right, rect.Bottom},
                     TdxBarPainter::GetItemBrush(params, {}), params.ItemControl->IsNonRecent());
}

TRect TdxBarFlatPainter::CalcSubMenuSeparatorRect(TdxBarSubMenuControl* menu, TdxBarItemControl*,
                                                  const TRect& item) {
  return {item.Left, item.Top - menu->GetBorderWidth(), item.Right, item.Top};
}

void TdxBarFlatPainter::DrawSubMenuSeparator(TdxBarSubMenuControl* menu, TdxBarItemControl* control,
                                             TcxCanvas* canvas, const TRect& rect) {
  const HDC dc = canvas->CanvasHandle();
  const int column = rect.Left + menu->Metrics().iconAreaSize + 1;
  const bool isLight =
      control->IsNonRecent() && !control->BeginsRecentGroup() && !HasOwnNonRecentBackground();
  if (isLight) FillRect(dc, {column, rect.Top, rect.Right, rect.Bottom}, menu->LightBrush());
  const int y = (rect.Top + rect.Bottom) / 2;
  DrawSubMenuSeparatorLine(canvas, {column + GetSeparatorIndent(menu), y, rect.Right + 1, y + 1});
}

void TdxBarFlatPainter::DrawSubMenuSeparatorLine(TcxCanvas* canvas, const TRect& rect) {
  FillRectInColor(canvas->CanvasHandle(), Bounds(rect.Left, rect.Top, rect.Width(), 1),
                  GetShadowColor());
}

void TdxBarFlatPainter::DrawDetachCaption(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect) {
  const bool isHot = menu->IsDetachCaptionSelected();
  FillRect(dc, rect, isHot ? menu->GetSelectedBrush() : BrushOf(menu, bbrFlatToolbar));
  if (isHot) FrameSelectedRect(dc, rect);
  constexpr int kWidth = 33;
  const int left = (rect.Left + rect.Right - kWidth) / 2;
  for (int y = rect.Top + 1; y < rect.Bottom - 1; y += 2)
    FillRectInColor(dc, Bounds(left, y, kWidth, 1), isHot ? clBtnText : clBtnShadow);
}

void TdxBarFlatPainter::DrawSubMenuMarkSelection(TdxBarSubMenuControl* menu, HDC dc,
                                                 const TRect& rect) {
  FillRect(dc, rect, menu->GetSelectedBrush());
  FrameSelectedRect(dc, rect);
}

// --- Fields ---

TRect TdxBarFlatPainter::DrawEditItemFrame(EditParams params, const TRect& rect) {
  const HBRUSH ground = params.ItemControl->Parent()->GetBackgroundBrush();
  if (IsEditLikeSelected(params))
    FrameSelectedRect(params.Dc(), rect);
  else if (params.IsInMenu() && !params.Focused)  // on the same white ground
    FrameRectInColor(params.Dc(), rect, GetShadowColor());
  else if (params.Enabled || params.Focused)
    FrameItemRect(params, rect, ground, params.Focused && params.ItemControl->IsNonRecent());
  else
    FrameRectInColor(params.Dc(), rect, clBtnShadow);
  return Inside(rect);
}

void TdxBarFlatPainter::DrawEditButtonFrame(Params params, TRect& rect,
                                            const BarGlyphState& state) {
  TCustomdxBarControl* bar = params.ItemControl->Parent();
  const bool isHot = state.hot && state.enabled;
  FillRect(params.Dc(), rect,
           !isHot          ? bar->GetBackgroundBrush()
           : state.pressed ? bar->GetNormalBrush()
                           : bar->GetSelectedBrush());
  if (isHot) FrameSelectedRect(params.Dc(), rect);
}

TColor TdxBarFlatPainter::GetComboButtonArrowColor(EditParams params) {
  if (params.DrawSelected)
    return params.DroppedDown || IsHighContrastWhite() ? clHighlightText : clBtnText;
  return params.Enabled ? clBtnText : clBtnShadow;
}

HBRUSH TdxBarFlatPainter::GetComboButtonBrush(EditParams params) {
  TCustomdxBarControl* bar = params.ItemControl->Parent();
  if (params.DrawSelected && params.DroppedDown) return bar->GetNormalBrush();
  return params.IsInMenu() && !params.DrawSelected ? bar->GetBackgroundBrush()
                                                   : GetArrowPartBrush(params);
}

void TdxBarFlatPainter::DrawComboButtonFrame(EditParams params, TRect& rect, HBRUSH brush) {
  const HDC dc = params.Dc();
  if (params.DrawSelected) {
    FrameSelectedRect(dc, Inside(rect, -1));
    return void(FillRect(dc, rect, brush));
  }
  const TColor around = params.Enabled
                            ? GetEditControlBackgroundColor(params)
                            : GetDisabledEditBackgroundColor(params.ItemControl->Parent());
  FillRectInColor(dc, {rect.Left - 1, rect.Top, rect.Right, rect.Bottom}, around);
  InflateRect(rect, -1, -1);
  FillRect(dc, rect, brush);
}

void TdxBarFlatPainter::CalcSpinEditControlLayout(SpinParams params) {
  Inherited::CalcSpinEditControlLayout(params);
  // The buttons share a line.
  TRect upper = params.ItemControl->Part(epButton);
  if (upper.IsEmpty()) return;
  ++upper.Bottom;
  params.ItemControl->SetPart(epButton, upper);
}

// --- Other items ---

void TdxBarFlatPainter::DrawStaticItemBorder(StaticParams params, TRect& rect) {
  const TRect widths = GetStaticItemBorderWidths(params.BorderStyle);
  for (int i = 0; i < widths.Left; ++i)
    FrameRectInColor(params.Dc(), Inside(rect, i), GetShadowColor());
  rect = RectInsideMargins(rect, widths);
}

void TdxBarFlatPainter::DrawDateNavigatorButton(HDC dc, const TRect& rect,
                                                const std::string& caption, bool) {
  FrameRectInColor(dc, rect, clBtnShadow);
  FrameRectInColor(dc, Inside(rect), clBtnFace);
  DrawCenteredText(dc, Inside(rect, 2), caption, true);
}
