#include "BarDrawing.h"
#include "Edges.h"
#include "SystemColors.h"
#include "TdxBarBackgrounds.h"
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

TRect TdxBarPainter::GetSubMenuItemGlyphRect(Params params, const TRect& rect) {
  return {rect.Left, rect.Top, rect.Left + GetItemIconAreaSize(params), rect.Bottom};
}
TRect TdxBarPainter::GetSubMenuItemCaptionRect(Params params, const TRect& rect) {
  const int indent = GetSubMenuItemCaptionIndent(params.ItemControl->Parent());
  return {rect.Left + indent, rect.Top, rect.Right, rect.Bottom};
}

// --- Ground ---

HBRUSH TdxBarPainter::GetSubMenuBackgroundBrush(TCustomdxBarControl*) {
  return GetSysColorBrush(COLOR_BTNFACE);
}
HBRUSH TdxBarPainter::GetSubMenuItemBackgroundBrush(TCustomdxBarControl* control) {
  return GetSubMenuBackgroundBrush(control);
}
void TdxBarPainter::FillSubMenuBackground(TdxBarSubMenuControl* menu, const BarFill& fill) {
  PaintBackgroundRect(fill, menu->BarManager()->Backgrounds()->SubMenu());
}
void TdxBarPainter::DrawSubMenuClientFrame(TdxBarSubMenuControl*, HDC dc, const TRect& rect,
                                           HBRUSH) {
  TRect edge = rect;
  DrawEdge(dc, edge, BDR_RAISEDINNER, BF_RECT);
}

// --- Lines between groups ---

TRect TdxBarPainter::CalcSubMenuSeparatorRect(TdxBarSubMenuControl* menu, TdxBarItemControl*,
                                              const TRect& item) {
  return {item.Left, item.Top - menu->GetBorderWidth(), item.Right, item.Top};
}
void TdxBarPainter::DrawSubMenuSeparator(TdxBarSubMenuControl*, TdxBarItemControl*,
                                         TcxCanvas* canvas, const TRect& rect) {
  TRect line = rect;
  InflateRect(line, 0, -4);
  DrawSubMenuSeparatorLine(canvas, line);
}
void TdxBarPainter::DrawSubMenuSeparatorLine(TcxCanvas* canvas, const TRect& rect) {
  TRect line = rect;
  DrawEdge(canvas->CanvasHandle(), line, EDGE_ETCHED, BF_TOP);
}

// --- Shadows, hints ---

bool TdxBarPainter::HasShadow(TCustomdxBarControl* control) {
  return HasFlatMenus() && !control->IsDocked();
}
bool TdxBarPainter::HasChildShadow(TCustomdxBarControl* control) {
  return HasShadow(control) && (!control->ParentBar() || control->ParentBar()->IsDocked());
}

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
