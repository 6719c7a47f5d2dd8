#include <algorithm>

#include "BarDrawing.h"
#include "Brushes.h"
#include "DrawText.h"
#include "DropDownFrame.h"
#include "Edges.h"
#include "EditMessages.h"
#include "IdxBarItemContent.h"
#include "MessageLoop.h"
#include "SystemColors.h"
#include "SystemMetrics.h"
#include "TCustomdxBarControl.h"
#include "TdxBarItem.h"
#include "TdxBarItemControl.h"
#include "TdxBarItemLink.h"
#include "TdxBarPainter.h"
#include "TdxBarWindowItem.h"
#include "Theme.h"
#include "ThemeParts.h"
#include "WindowPainting.h"

// Edits and combos: a picture and a caption, the field, the button that opens a list.

// --- Measures ---

int TdxBarPainter::CalcEditTextSize(int textHeight) {
  const TRect border = GetEditBorderOffsets();
  const TRect content = GetEditContentOffsets();
  return textHeight + border.Top + border.Bottom + content.Top + content.Bottom;
}

int TdxBarPainter::GetEditLikeCaptionIndent(Params params) {
  if (params.IsInMenu() && AlignsFieldsInMenus()) return 0;
  if (!params.HasIcon()) return GetEditCaptionIndentWithoutIcon();
  return params.IsInMenu() ? GetMenuEditCaptionIndent() : 0;
}

TRect TdxBarPainter::GetEditLikePartOffsets(Params params, TdxBarEditPart part) {
  if (part == epCaption)
    return {GetEditLikeCaptionIndent(params), 0, GetEditCaptionRightOffset(), 0};
  if (params.IsInMenu()) return GetMenuEditGlyphOffsets();
  const int image = params.ItemControl->GetImageSize(params.ViewSize()).cx;
  return {(params.ImageSize.cx - image) / 2, 0, GetArrowPartOffsets().Left, 0};
}

TRect TdxBarPainter::GetFieldRect(Params params) {
  TdxBarItemControl* control = params.ItemControl;
  TRect rect = control->ItemLink()->ItemRect();
  rect.Left += control->GetIconAreaWidth() + control->GetCaptionAreaWidth();
  return RectInsideMargins(rect, GetFieldMargins(params));
}

void TdxBarPainter::CalcEditControlLayout(EditParams params) {
  TdxBarItemControl* control = params.ItemControl;
  TRect part = control->ItemLink()->ItemRect();
  part.Right = part.Left + control->GetIconAreaWidth();
  control->SetPart(epGlyph, part);
  part.Left = part.Right;
  part.Right = part.Left + control->GetCaptionAreaWidth();
  control->SetPart(epCaption, part);
  control->SetPart(epField, RectInsideMargins(GetFieldRect(params), GetEditBorderOffsets()));
}

void TdxBarPainter::CalcComboControlLayout(EditParams params) {
  TRect field = RectInsideMargins(GetFieldRect(params), GetEditLayoutOffsets());
  PlaceComboButton(params, field);
}

void TdxBarPainter::PlaceComboButton(EditParams params, const TRect& room) {
  TRect button = room;
  button.Left =
      std::max(button.Right - params.ItemControl->Parent()->Metrics().comboArrowWidth, room.Left);
  TRect field = room;
  field.Right = std::max(button.Left - GetComboButtonGap(), field.Left);
  // A button may lie over the frame, a field that is edited may not.
  const TRect inner = RectInsideMargins(GetFieldRect(params), GetEditBorderOffsets());
  field = {std::max(field.Left, inner.Left), std::max(field.Top, inner.Top), field.Right,
           std::min(field.Bottom, inner.Bottom)};
  params.ItemControl->SetPart(epButton, button);
  params.ItemControl->SetPart(epField, field);
}

TRect TdxBarPainter::GetEditTextRect(const TRect& field) {
  const TRect content = GetEditContentOffsets();
  const TSize insets = GetEditVerticalInsets();
  return {field.Left + content.Left, field.Top + insets.cx, field.Right - content.Right,
          field.Bottom - insets.cy};
}

// --- Colours ---

namespace {

// A field has a style besides the one of its caption.
BarStyleValues FieldStyle(const TdxBarItemControlDrawParams& params) {
  TdxBarItem* item = params.ItemControl->Item();
  return item->GetStyleValues(item->GetStylesCount() - 1);
}

}  // namespace

TColor TdxBarPainter::GetDisabledEditBackgroundColor(TCustomdxBarControl* control) {
  LOGBRUSH brush;
  return GetObject(control->GetBackgroundBrush(), brush) ? static_cast<TColor>(brush.lbColor)
                                                         : clBtnFace;
}
TColor TdxBarPainter::GetEditControlBackgroundColor(Params params) {
  if (!params.Enabled) return GetDisabledEditBackgroundColor(params.ItemControl->Parent());
  const TColor own = FieldStyle(params).color;
  return own != clDefault ? own : GetEditBackgroundColor();
}
TColor TdxBarPainter::GetEditControlTextColor(Params params) {
  if (!params.Enabled) return GetDisabledEditTextColor();
  const TColor own = FieldStyle(params).textColor;
  return own != clDefault ? own : GetEditTextColor();
}

// --- Picture and caption ---

bool TdxBarPainter::FillsEditLikeCaption(Params params) {
  return params.IsInMenu() && (params.DrawSelected || params.ItemControl->IsNonRecent());
}
bool TdxBarPainter::FillsEditLikeGap(Params params) {
  return params.IsInMenu() && params.ItemControl->IsNonRecent();
}
HBRUSH TdxBarPainter::GetEditLikeGapBrush(Params params) {
  return params.ItemControl->Parent()->GetBackgroundBrush();
}
HBRUSH TdxBarPainter::GetFieldStateBrush(Params params) {
  TCustomdxBarControl* bar = params.ItemControl->Parent();
  return params.IsInMenu() && params.DrawSelected ? bar->GetSelectedBrush()
                                                  : bar->ItemBackgroundBrush();
}

void TdxBarPainter::DrawButtonLikeItem(EditParams params, const TRect& rect) {
  DrawEditLikeBackground(params, rect);
  if (params.IsInMenu() && params.DrawSelected) DrawEditLikeSelection(params, rect);
  if (params.HasIcon()) DrawEditLikeGlyph(params, params.ItemControl->Part(epGlyph));
  if (params.HasText()) DrawEditLikeCaption(params, params.ItemControl->Part(epCaption));
}

void TdxBarPainter::DrawEditLikeBackground(EditParams params, const TRect& rect) {
  FillBarBackground(params, rect);
  const HBRUSH brush = GetFieldStateBrush(params);
  if (params.HasText() || (params.IsInMenu() && HasSubMenuBand() && !params.HasIcon())) {
    TRect caption = params.ItemControl->Part(epCaption);
    TRect gap = caption;
    if (params.IsInMenu() && params.DrawSelected && AlignsFieldsInMenus())
      caption.Left = params.ItemControl->Part(epGlyph).Left;
    caption.Right -= GetEditLikePartOffsets(params, epCaption).Right;
    gap.Left = caption.Right;
    FillItemBackground(params, caption, brush, FillsEditLikeCaption(params));
    FillItemBackground(params, gap, GetEditLikeGapBrush(params), FillsEditLikeGap(params));
  }
  if (params.HasIcon() && !params.IsInMenu())
    FillItemBackground(params, params.ItemControl->Part(epGlyph), brush,
                       FillsEditLikeCaption(params));
}

void TdxBarPainter::DrawEditLikeSelection(EditParams params, const TRect& rect) {
  FrameSelectedRect(params.Dc(), rect);
}

void TdxBarPainter::DrawEditLikeCaption(EditParams params, const TRect& rect) {
  const TRect offsets = GetEditLikePartOffsets(params, epCaption);
  const TRect text{rect.Left + offsets.Left, rect.Top, rect.Right - offsets.Right, rect.Bottom};
  DrawItemText(params, {.text = params.Caption,
                        .rect = text,
                        .format = DT_SINGLELINE,
                        .alignment = IsEditLikeCaptionCentered() ? taCenter
                                     : params.IsInMenu()         ? taLeftJustify
                                                                 : taRightJustify,
                        .selected = params.IsInMenu() && params.DrawSelected,
                        .enabled = params.Enabled});
}

void TdxBarPainter::DrawEditLikeGlyph(EditParams params, const TRect& rect) {
  TRect area = rect;
  if (params.IsInMenu()) {
    if (AlignsFieldsInMenus()) area = GetSubMenuItemGlyphRect(params, rect);
  } else {
    const TRect offsets = GetEditLikePartOffsets(params, epGlyph);
    area.Left += offsets.Left;
    area.Right -= offsets.Right;
  }
  DrawItemGlyph(
      params,
      {.hot = IsEditLikeGlyphSelected(params), .enabled = params.ItemControl->DrawsImageEnabled()},
      area);
}

// --- The field ---

TRect TdxBarPainter::DrawEditItemFrame(EditParams params, const TRect& rect) {
  TCustomdxBarControl* bar = params.ItemControl->Parent();
  const bool isNonRecent = params.ItemControl->IsNonRecent();
  const bool isSelected = IsEditLikeSelected(params);
  if (isSelected)
    DrawEdgeOf(params.Dc(), rect, BDR_SUNKENOUTER);
  else
    FrameItemRect(params, rect, bar->GetBackgroundBrush(), isNonRecent);
  const bool isLive = params.Enabled || params.Focused;
  FrameItemRect(params, Inside(rect),
                isLive ? bar->GetBackgroundBrush() : GetSysColorBrush(COLOR_BTNHIGHLIGHT),
                isNonRecent || ((isSelected || !params.Enabled) && !params.Focused));
  return Inside(rect, 2);
}

void TdxBarPainter::DrawEditContent(EditParams params, const TRect& rect) {
  TcxCanvas* canvas = params.Canvas;
  canvas->CanvasFont()->SetColor(GetEditControlTextColor(params));
  canvas->CanvasBrush()->SetColor(GetEditControlBackgroundColor(params));
  const ScopedClip clip(canvas);
  canvas->IntersectClipWithRect(rect);
  FillRectInColor(canvas->CanvasHandle(), rect, GetEditControlBackgroundColor(params));
  if (auto* content = Supports<IdxBarItemContent>(params.ItemControl))
    content->DrawContent(canvas, rect);
}

// --- The button that opens a list ---

void TdxBarPainter::DrawComboButton(EditParams params, const TRect& rect) {
  TRect button = rect;
  DrawComboButtonFrame(params, button, GetComboButtonBrush(params));
  DrawComboArrow(params, button, GetComboButtonArrowColor(params), rect.Width() / 4 | 1);
}

void TdxBarPainter::DrawComboArrow(EditParams params, const TRect& rect, TColor color, int size) {
  DrawArrow({.dc = params.Dc(),
             .rect = rect,
             .color = IsFlat() || params.Enabled ? color : clDefault,
             .size = size,
             .enabled = params.Enabled,
             .flat = IsFlat()});
}

void TdxBarPainter::DrawComboListItem(TcxCanvas* canvas, const TRect& rect, const std::string& text,
                                      bool) {
  constexpr int kIndent = 2;
  canvas->FillRectWithColor(rect, clDefault);
  TRect line = rect;
  line.Left += kIndent;
  DrawText(canvas->CanvasHandle(), text, line, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
}

// --- Windows that open below a field ---

void TdxBarPainter::DrawDropDownListBorder(HDC dc, const TRect& rect, TColor color) {
  FrameRectInColor(dc, rect, clBtnShadow);
  FrameRectInColor(dc, Inside(rect), color);
}

void TdxBarPainter::DrawCustomizingItemEntry(TdxBarItem* item, TcxCanvas* canvas,
                                             const TRect& rect) {
  auto* field = Cast<TdxBarWindowItem>(item);
  if (!field) return;
  const ScopedState state(canvas);
  canvas->FillRectWithColor(rect, clWindow);
  canvas->CanvasFont()->SetColor(clWindowText);
  canvas->CanvasBrush()->SetStyle(bsClear);
  TRect line{rect.Left + 2, rect.Top, rect.Right, rect.Bottom};
  DrawText(canvas->CanvasHandle(), field->CurText(), line,
           DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
}

int TdxBarPainter::GetDropDownNonClientHeight() {
  return std::max(GetSystemMetrics(SM_CYHSCROLL) + 2, GetSystemMetrics(SM_CYSIZE)) + 1;
}

TRect TdxBarPainter::CalcDropDownWindowRect(const DropDownFrame& frame, const TRect& window) {
  TRect rect = Inside(window);
  const int band = frame.BandRect().Height();
  IsBottomCorner(frame.Corner()) ? rect.Bottom -= band : rect.Top += band;
  return rect;
}

namespace {

// Dots that fill the half of the square next to the corner.
void DrawCornerDots(HDC dc, const TRect& rect, DropDownCorner corner) {
  constexpr int kDots = 3;
  constexpr int kDot = 2;
  constexpr int kStep = 4;
  for (int row = 0; row < kDots; ++row)
    for (int column = 0; row + column < kDots; ++column) {
      const int x = kStep * column + 2;
      const int y = kStep * row + 2;
      FillRectInColor(
          dc,
          Bounds(IsRightCorner(corner) ? rect.Right - x - kDot : rect.Left + x,
                 IsBottomCorner(corner) ? rect.Bottom - y - kDot : rect.Top + y, kDot, kDot),
          clBtnShadow);
    }
}

}  // namespace

void TdxBarPainter::DrawDropDownWindowFrame(const DropDownFrame& frame, HDC dc) {
  FrameRectInColor(dc, frame.WindowRect(), clActiveBorder);
  if (!frame.IsResizable()) return;
  const TRect band = frame.BandRect();
  FillRectInColor(dc, band, clBtnFace);
  const int line = IsBottomCorner(frame.Corner()) ? band.Top : band.Bottom - 1;
  FillRectInColor(dc, {band.Left, line, band.Right, line + 1}, clActiveBorder);
  DrawCornerDots(dc, frame.GripRect(), frame.Corner());
  DrawThemeBackground(OpenThemeData("Window"), dc, WP_SMALLCLOSEBUTTON, frame.CloseButtonState(),
                      frame.CloseButtonRect());
}
