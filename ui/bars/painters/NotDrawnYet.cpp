#include "TdxBarPainter.h"
#include "WindowTypes.h"

// Elements that are not drawn yet.

void TdxBarPainter::FillBarNonClientArea(TdxBarControl*, HDC) {}
void TdxBarPainter::DrawMarkWithFading(TdxBarControl*, TcxCanvas*, const TRect&, HBRUSH) {}
void TdxBarPainter::DrawMarkGlyphs(TdxBarControl*, HDC, const TRect&) {}
void TdxBarPainter::DrawChevron(TdxBarControl*, HDC, const TRect&, int) {}
TRect TdxBarPainter::GetFloatingBarCaptionRect(TdxBarControl*) {
  return {};
}
int TdxBarPainter::GetFloatingBarCaptionTextLeft(TdxBarControl*, TRect&) {
  return {};
}
TColor TdxBarPainter::GetFloatingBarCaptionColor(TdxBarControl*) {
  return {};
}
void TdxBarPainter::FillFloatingBarCaption(TdxBarControl*, HDC, const TRect&) {}
void TdxBarPainter::DrawFloatingBarCaption(TdxBarControl*, HDC, const TRect&, const TRect&,
                                           HBRUSH) {}
void TdxBarPainter::DrawCaptionButtonBackground(TdxBarControl*, HDC, const TRect&, BarButtonState) {
}
void TdxBarPainter::DrawCustomizeButton(TdxBarControl*, HDC, const TRect&) {}
void TdxBarPainter::DrawDropDownTriangle(TdxBarControl*, HDC, const TRect&) {}
void TdxBarPainter::FillStatusBarTopBand(TdxBarControl*, HDC, const TRect&, HBRUSH) {}
void TdxBarPainter::DrawStatusBarSizeGrip(TdxBarControl*, HDC, const TRect&, HBRUSH) {}
void TdxBarPainter::DrawSizeGrip(HDC, const TRect&) {}
TRect TdxBarPainter::CalcQuickCustItemCheckRect(Params, bool, TRect&) {
  return {};
}
void TdxBarPainter::FrameItemRect(Params, const TRect&, HBRUSH, bool) {}
TRect TdxBarPainter::CalcLargeGlyphRect(Params, TSize, const TRect&) {
  return {};
}
bool TdxBarPainter::NeedsGlyphFrame(Params, const BarGlyphState&) {
  return {};
}
bool TdxBarPainter::FillsGlyphBackground(Params) {
  return {};
}
void TdxBarPainter::DrawCornerCheck(Params, const BarGlyphState&, const TRect&) {}
void TdxBarPainter::FillDisabledShadow(HDC, const TRect&) {}
void TdxBarPainter::OffsetPressedGlyph(bool, bool, TRect&) {}
void TdxBarPainter::OffsetPressedCaption(bool, TRect&) {}
void TdxBarPainter::DrawSplitArrowPart(ButtonParams, const TRect&) {}
void TdxBarPainter::DrawArrowPartBackground(ButtonParams, const TRect&, HBRUSH) {}
bool TdxBarPainter::FillsArrowPart(ButtonParams) {
  return {};
}
bool TdxBarPainter::IsArrowHighlighted(ButtonParams) {
  return {};
}
int TdxBarPainter::GetSubMenuIconColumnWidth(TdxBarSubMenuControl*) {
  return {};
}
TSize TdxBarPainter::CalcSubMenuArrowSize(TdxBarSubMenuControl*) {
  return {};
}
void TdxBarPainter::DrawSubMenuBorder(TdxBarSubMenuControl*, HDC, const TRect&) {}
int TdxBarPainter::GetDetachCaptionHeight(TdxBarSubMenuControl*) {
  return {};
}
void TdxBarPainter::DeflateDetachCaptionRect(TRect&) {}
void TdxBarPainter::DrawDetachCaption(TdxBarSubMenuControl*, HDC, const TRect&) {}
int TdxBarPainter::GetSubMenuScrollButtonHeight(TdxBarSubMenuControl*) {
  return {};
}
TRect TdxBarPainter::GetSubMenuScrollButtonRect(TdxBarSubMenuControl*, bool) {
  return {};
}
void TdxBarPainter::DrawSubMenuScrollButton(TdxBarSubMenuControl*, TcxCanvas*, bool) {}
void TdxBarPainter::DrawSubMenuScrollArrow(TdxBarSubMenuControl*, TcxCanvas*, const TRect&, bool,
                                           TColor) {}
void TdxBarPainter::FillSubMenuScrollButton(TdxBarSubMenuControl*, TcxCanvas*, const TRect&,
                                            TColor) {}
void TdxBarPainter::FillSubMenuScrollButtonItem(TdxBarSubMenuControl*, TcxCanvas*, const TRect&,
                                                bool) {}
void TdxBarPainter::DrawSubMenuScrollButtonEdge(TdxBarSubMenuControl*, TcxCanvas*, const TRect&,
                                                bool) {}
void TdxBarPainter::DrawSubMenuMark(TdxBarSubMenuControl*, const TRect&, bool) {}
void TdxBarPainter::DrawSubMenuMarkSelection(TdxBarSubMenuControl*, HDC, const TRect&) {}
void TdxBarPainter::DrawSubMenuMarkGlyph(TdxBarSubMenuControl*, HDC, const TRect&, bool) {}
void TdxBarPainter::FillApplicationMenuRect(TdxBarSubMenuControl*, TcxCanvas*, const TRect&,
                                            const TRect&) {}
void TdxBarPainter::FillExtraPaneBackground(TCustomdxBarControl*, const BarFill&) {}
int TdxBarPainter::GetEditLikeCaptionIndent(Params) {
  return {};
}
TRect TdxBarPainter::GetEditLikePartOffsets(Params, TdxBarEditPart) {
  return {};
}
void TdxBarPainter::CalcEditControlLayout(EditParams) {}
void TdxBarPainter::CalcComboControlLayout(EditParams) {}
TRect TdxBarPainter::GetEditTextRect(const TRect&) {
  return {};
}
TColor TdxBarPainter::GetDisabledEditBackgroundColor(TCustomdxBarControl*) {
  return {};
}
TColor TdxBarPainter::GetEditControlBackgroundColor(Params) {
  return {};
}
TColor TdxBarPainter::GetEditControlTextColor(Params) {
  return {};
}
bool TdxBarPainter::FillsEditLikeCaption(Params) {
  return {};
}
bool TdxBarPainter::FillsEditLikeGap(Params) {
  return {};
}
HBRUSH TdxBarPainter::GetEditLikeGapBrush(Params) {
  return {};
}
void TdxBarPainter::DrawButtonLikeItem(EditParams, const TRect&) {}
void TdxBarPainter::DrawEditLikeBackground(EditParams, const TRect&) {}
void TdxBarPainter::DrawEditLikeSelection(EditParams, const TRect&) {}
void TdxBarPainter::DrawEditLikeCaption(EditParams, const TRect&) {}
void TdxBarPainter::DrawEditLikeGlyph(EditParams, const TRect&) {}
TRect TdxBarPainter::DrawEditItemFrame(EditParams, const TRect&) {
  return {};
}
void TdxBarPainter::DrawEditContent(EditParams, const TRect&) {}
void TdxBarPainter::DrawComboButton(EditParams, const TRect&) {}
void TdxBarPainter::DrawComboArrow(EditParams, const TRect&, TColor, int) {}
void TdxBarPainter::DrawComboListItem(TdxBarItem*, TcxCanvas*, const TRect&, int, bool) {}
void TdxBarPainter::DrawDropDownListBorder(HDC, const TRect&, TColor) {}
TRect TdxBarPainter::CalcDropDownWindowRect(TWinControl*, TdxBarItem*, bool, int&) {
  return {};
}
void TdxBarPainter::DrawDropDownWindowFrame(TWinControl*, TdxBarItem*, bool) {}
int TdxBarPainter::GetDropDownNonClientHeight() {
  return {};
}
void TdxBarPainter::SelectAllEditText(HWND, bool) {}
void TdxBarPainter::DrawCustomizingItemEntry(TdxBarItem*, TdxBarItemLink*, TcxCanvas*,
                                             const TRect&) {}
void TdxBarPainter::CalcColorComboControlLayout(EditParams) {}
TRect TdxBarPainter::CalcCustomButtonRect(EditParams, const TRect&) {
  return {};
}
TRect TdxBarPainter::CalcColorComboEditRect(EditParams, const TRect&) {
  return {};
}
int TdxBarPainter::GetCustomButtonWidth(const TRect&) {
  return {};
}
bool TdxBarPainter::HasCustomButton(EditParams) {
  return {};
}
void TdxBarPainter::DrawCustomButton(EditParams, const TRect&, const BarGlyphState&) {}
void TdxBarPainter::FillCustomButtonBackground(EditParams, const TRect&) {}
void TdxBarPainter::DrawEllipsisGlyph(EditParams, TRect, const BarGlyphState&) {}
void TdxBarPainter::DrawEllipsisDot(EditParams, const TRect&, const BarGlyphState&) {}
int TdxBarPainter::GetSpinButtonsWidth(const TRect&) {
  return {};
}
TSize TdxBarPainter::CalcSpinArrowSize(int) {
  return {};
}
void TdxBarPainter::CalcSpinEditControlLayout(SpinParams) {}
TRect TdxBarPainter::CalcSpinButtonRect(SpinParams, const TRect&, TdxBarEditPart) {
  return {};
}
TRect TdxBarPainter::CalcSpinEditRect(SpinParams, const TRect&) {
  return {};
}
TPoint TdxBarPainter::CalcSpinArrowPosition(SpinParams, const TRect&, TdxBarEditPart) {
  return {};
}
BarButtonState TdxBarPainter::GetSpinButtonState(SpinParams, TdxBarEditPart) {
  return {};
}
void TdxBarPainter::DrawSpinButton(SpinParams, const TRect&, TdxBarEditPart) {}
void TdxBarPainter::DrawSpinArrow(SpinParams, TPoint, TdxBarEditPart) {}
void TdxBarPainter::FillSpinEditBackground(SpinParams, const TRect&) {}
void TdxBarPainter::DrawStaticItem(StaticParams, TRect) {}
void TdxBarPainter::DrawStaticItemBackground(StaticParams, const TRect&) {}
void TdxBarPainter::DrawStaticItemBorder(StaticParams, TRect&) {}
void TdxBarPainter::DrawStaticItemContent(StaticParams, const TRect&) {}
bool TdxBarPainter::IsStaticItemFilled(StaticParams) {
  return {};
}
TRect TdxBarPainter::GetStaticItemBorderWidths(TdxBarStaticBorderStyle) {
  return {};
}
void TdxBarPainter::DrawSeparatorItem(const TdxBarSeparatorControlDrawParams&, const TRect&) {}
void TdxBarPainter::DrawProgressBar(const TdxBarProgressControlDrawParams&, TRect, TColor) {}
void TdxBarPainter::FillProgressBarBackground(const TdxBarProgressControlDrawParams&, TRect&) {}
void TdxBarPainter::DrawProgressBlocks(const TdxBarProgressControlDrawParams&, const TRect&,
                                       HBRUSH) {}
HBRUSH TdxBarPainter::GetInPlaceSubItemLineBrush(SubItemParams) {
  return {};
}
int TdxBarPainter::GetInPlaceSubItemArrowSize(SubItemParams) {
  return {};
}
void TdxBarPainter::DrawInPlaceSubItem(SubItemParams, const TRect&) {}
void TdxBarPainter::DrawInPlaceSubItemBackground(SubItemParams, const TRect&) {}
void TdxBarPainter::DrawInPlaceSubItemArrow(SubItemParams, const TRect&) {}
void TdxBarPainter::DrawDateNavigatorButton(HDC, const TRect&, const std::string&, bool) {}
void TdxBarPainter::DrawCenteredText(HDC, const TRect&, const std::string&, bool, TPoint) {}
