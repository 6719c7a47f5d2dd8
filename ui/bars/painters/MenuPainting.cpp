#include <array>

#include "BarDrawing.h"
#include "DrawText.h"
#include "Edges.h"
#include "Fills.h"
#include "SystemColors.h"
#include "TdxBarHintViewInfo.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "TdxBarSubMenuControl.h"

// Menus and hints.

TRect TdxBarPainter::GetSubMenuItemsOffsets() {
  const int margin = GetSubMenuItemsMargin();
  return {margin, margin, margin, margin};
}

int TdxBarPainter::GetMenuTextIndent(TdxBarItemControl* control) {
  return control->Parent()->GetKind() == bkSubMenu ? control->Parent()->Metrics().textSize + 1 : 0;
}

int TdxBarPainter::GetIconColumnWidth(TCustomdxBarControl* control) {
  constexpr int kLarge = 40;
  const bool isLarge = control->ItemLinks() && control->ItemLinks()->GetSizeOption() == misLarge;
  return AdjustMenuItemHeight(isLarge ? control->Metrics().Scaled(kLarge)
                                      : control->Metrics().textSize);
}
int TdxBarPainter::GetItemIconAreaSize(Params params) {
  return params.ItemControl->Parent()->Metrics().iconAreaSize;
}
int TdxBarPainter::GetSubMenuIconAreaSize(TCustomdxBarControl* control) {
  return control->Metrics().iconAreaSize;
}
int TdxBarPainter::GetSubMenuIconColumnWidth(TdxBarSubMenuControl* menu) {
  return AdjustMenuItemHeight(menu->SideBarWidth() + menu->Metrics().iconAreaSize);
}

TSize TdxBarPainter::CalcSubMenuArrowSize(TdxBarSubMenuControl* menu) {
  int height = menu->BarCanvas()->HeightOfText("0") + 1;
  const int arrow = CalcSubMenuArrowHeight(height);
  if (arrow % 2 != 0) height = 2 * arrow + 4;
  return {GetSubMenuArrowWidth(menu->Metrics().textSize), height};
}

TRect TdxBarPainter::GetSubMenuItemGlyphRect(Params params, const TRect& rect) {
  return {rect.Left, rect.Top, rect.Left + GetItemIconAreaSize(params), rect.Bottom};
}
TRect TdxBarPainter::GetSubMenuItemCaptionRect(Params params, const TRect& rect) {
  const int indent = GetSubMenuItemCaptionIndent(params.ItemControl->Parent());
  return {rect.Left + indent, rect.Top, rect.Right, rect.Bottom};
}

// --- Text ---

namespace {

// As many words as fit go to the first line, all others to the second.
std::array<std::string, 2> SplitDescription(TcxCanvas* canvas, const std::string& text, int width) {
  std::size_t end = 0;
  for (std::size_t next = 0; next != std::string::npos;) {
    next = text.find(' ', next + 1);
    if (canvas->WidthOfText(std::string_view(text).substr(0, next)) > width) break;
    end = next;
  }
  if (end == std::string::npos) return {text, ""};
  if (end == 0) end = std::min(text.find(' '), text.size());
  return {text.substr(0, end), std::string(Trim(std::string_view(text).substr(end)))};
}

}  // namespace

void TdxBarPainter::DrawMenuDescription(Params params, TRect& text) {
  TCustomdxBarControl* menu = params.ItemControl->Parent();
  const int line = params.Canvas->HeightOfText("Wg");
  TRect row = text;
  row.Top = row.Bottom - (row.Height() - 3 * line) / 4 * 2 - 2 * line;
  row.Right -= menu->Metrics().textSize;
  text.Bottom = row.Top;
  for (const std::string& part : SplitDescription(params.Canvas, params.Description, row.Width())) {
    row.Bottom = row.Top + line;
    DrawItemText(params, {.text = part,
                          .rect = row,
                          .format = DT_SINGLELINE | DT_NOPREFIX | DT_END_ELLIPSIS,
                          .selected = params.DrawSelected,
                          .enabled = params.Enabled,
                          .clipped = true});
    row.Top = row.Bottom;
  }
}

int TdxBarPainter::GetMenuShortCutMargin(Params params) {
  return params.ItemControl->Parent()->Metrics().textSize + 5;
}

void TdxBarPainter::DrawMenuItemText(ButtonParams params, const TRect& rect) {
  TdxBarItemLinks* links = params.ItemControl->ItemLink()->Owner();
  TRect text = GetSubMenuItemCaptionRect(params, rect);
  InflateRect(text, 0, GetSubMenuExtraHeight());
  const bool isDescribed = links->GetSizeOption() == misLarge && links->ShowDescriptions();
  if (isDescribed && !params.Description.empty()) DrawMenuDescription(params, text);
  const TFontStyles style = params.Canvas->CanvasFont()->Style();
  if (isDescribed) params.Canvas->CanvasFont()->SetStyle(style + TFontStyles{fsBold});
  DrawItemCaptionText(params, text, DT_SINGLELINE, taLeftJustify);
  params.Canvas->CanvasFont()->SetStyle(style);
  if (!links->ShowShortCuts() || params.ShortCutText.empty()) return;
  text.Right -= GetMenuShortCutMargin(params);
  DrawItemText(params, {.text = params.ShortCutText,
                        .rect = text,
                        .format = DT_SINGLELINE | DT_NOPREFIX,
                        .alignment = taRightJustify,
                        .selected = params.DrawSelected,
                        .enabled = params.Enabled});
}

// --- Ground ---

HBRUSH TdxBarPainter::GetSubMenuBackgroundBrush(TCustomdxBarControl*) {
  return GetSysColorBrush(COLOR_BTNFACE);
}
HBRUSH TdxBarPainter::GetSubMenuItemBackgroundBrush(TCustomdxBarControl* control) {
  return HasSubMenuBackgroundBrush() ? GetSubMenuBackgroundBrush(control)
                                     : control->GetBackgroundBrush();
}
void TdxBarPainter::FillSubMenuBackground(TdxBarSubMenuControl* menu, const BarFill& fill) {
  PaintBackgroundRect(fill, menu->GetBackgroundBitmap());
}
void TdxBarPainter::DrawSubMenuClientFrame(TdxBarSubMenuControl*, HDC dc, const TRect& rect,
                                           HBRUSH) {
  DrawEdgeOf(dc, rect, BDR_RAISEDINNER);
}

// --- Lines between groups ---

TRect TdxBarPainter::CalcSubMenuSeparatorRect(TdxBarSubMenuControl* menu,
                                              TdxBarItemControl* control, const TRect& item) {
  const int bottom = item.Top - (control->BeginsRecentGroup() && control->IsNonRecent() ? 1 : 0);
  return {item.Left, bottom - menu->GetBorderWidth(), item.Right, bottom};
}

void TdxBarPainter::DrawSubMenuSeparator(TdxBarSubMenuControl* menu, TdxBarItemControl* control,
                                         TcxCanvas* canvas, const TRect& rect) {
  const bool isInside = control->IsNonRecent() && !control->BeginsRecentGroup();
  TRect band = rect;
  if (isInside) {
    band.Left -= menu->SideBarWidth() == 0 ? 1 : 0;
    band.Right += 2;
    FillRect(canvas->CanvasHandle(), band, menu->LightBrush());
  }
  DrawSubMenuSeparatorLine(canvas, RectInflatedBy(band, -GetSeparatorIndent(menu), -4));
}

void TdxBarPainter::DrawSubMenuSeparatorLine(TcxCanvas* canvas, const TRect& rect) {
  DrawEdgeOf(canvas->CanvasHandle(), rect, EDGE_ETCHED, BF_TOP);
}

// --- Hints ---

TdxBarCustomHintViewInfo* TdxBarPainter::CreateHintViewInfo(TdxBarManager* manager,
                                                            const std::string& text,
                                                            const std::string& shortCut,
                                                            TdxBarScreenTip*) {
  return New<TdxBarHintViewInfo>(manager, text.empty() ? text : text + shortCut);
}
TPoint TdxBarPainter::CalcHintPosition(TCustomdxBarControl* control, const TRect&, TPoint cursor,
                                       int hintHeight) {
  return control->CalcHintPosition(cursor, hintHeight);
}
