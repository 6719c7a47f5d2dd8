#include "TcxTextEditView.h"

#include <algorithm>
#include <optional>

#include "SharedCanvases.h"
#include "TcxTextEdit.h"
#include "TextMeasuring.h"
#include "ThemedPart.h"

// --- Working it out ---

TcxCustomTextEditProperties* TcxCustomTextEditViewData::Properties() const {
  return static_cast<TcxCustomTextEditProperties*>(Inherited::Properties());
}

void TcxCustomTextEditViewData::CalculateContent(TcxCanvas* canvas,
                                                 TcxCustomEditViewInfo* viewInfo) {
  auto& info = *static_cast<TcxCustomTextEditViewInfo*>(viewInfo);
  info.EditingStyle = Properties()->GetEditingStyle();
  info.ComboAppearance = HasComboAppearance();
  info.HasPopupWindow = Edit && Edit->HasPopupWindow();
  info.HasSelectionBar = false;
  info.ValueShownByInnerEdit = Edit && Edit->IsValueShownByInnerEdit();
  info.TextRect = RectInsideMargins(info.ClientRect, GetTextOffsets());
  if (!IsInplace()) {
    const int needed = info.TextRect.Top + TextHeightWithFont(info.Font, "Zg");
    info.TextRect.Bottom = std::max(info.TextRect.Bottom, std::min(needed, info.ClientRect.Bottom));
  }
  info.MaxLineCount = GetMaxLineCount();
  info.DrawTextFlags = GetDrawTextFlags();
  if (WrapsText())
    info.DrawTextFlags =
        (info.DrawTextFlags & ~unsigned{txSingleLine}) | txWordBreak | txBreakWords;
  const bool isClosedList = !IsInplace() && info.EditingStyle == esFixedList;
  if (PaintOptions.Has(epoEndEllipsis) || isClosedList) info.DrawTextFlags |= txEndEllipsis;
}

bool TcxCustomTextEditViewData::WrapsText() {
  return !Properties()->IsMultiLineText() && PaintOptions.Has(epoMultiRow) &&
         Properties()->GetCapabilities().Has(ecMultiRow);
}

unsigned TcxCustomTextEditViewData::GetDrawTextFlags() {
  constexpr unsigned horz[] = {txLeft, txRight, txCenter};
  constexpr unsigned vert[] = {txTop, txBottom, txVCenter};
  return horz[HorzAlignment()] | vert[VertAlignment()] | txSingleLine | txKeepLeft | txKeepTop;
}

// A list that is only chosen from stands where the inner control would show its text.
TRect TcxCustomTextEditViewData::GetTextOffsets() {
  return GetEditContentOffsets();
}

std::string TcxCustomTextEditViewData::EditValueToDisplayText(const Variant& value) {
  return Properties()->GetDisplayText(value, false, !(Edit && Focused));
}

void TcxCustomTextEditViewData::EditValueToDrawValue(TcxCanvas*, const Variant& value,
                                                     TcxCustomEditViewInfo* viewInfo) {
  auto& info = *static_cast<TcxCustomTextEditViewInfo*>(viewInfo);
  info.Text = PreviewMode ? std::string() : DisplayTextOfValue(value);
  info.Selection = Selection;
  if (Selection.Length == 0) return;
  TColor& text = info.Selection.TextColor;
  TColor& back = info.Selection.BackgroundColor;
  const auto inverse = [](TColor color) {
    return static_cast<TColor>(static_cast<unsigned>(ColorToRGB(color)) ^ 0xFFFFFFu);
  };
  if (text == clDefault && back == clDefault) {
    const bool isOnHighlight = Style()->Color() == clHighlight;
    text = isOnHighlight ? clWhite : clHighlightText;
    back = isOnHighlight ? clBlack : clHighlight;
  } else if (back == clDefault) {
    back = inverse(text);
  } else if (text == clDefault) {
    text = inverse(back);
  }
}

void TcxCustomTextEditViewData::SetDrawText(const std::string& text,
                                            TcxCustomTextEditViewInfo* viewInfo) {
  viewInfo->Text = Properties()->ApplyEchoModeAndCharCase(text);
}

TSize TcxCustomTextEditViewData::MeasureContentSize(TcxCanvas* canvas, const Variant& value,
                                                    const TcxEditSizeProperties& sizeProperties) {
  const TRect margins = GetContentMargins();
  const int horzMargin = margins.Left + margins.Right;
  const int vertMargin = margins.Top + margins.Bottom;
  TFont* font = PaintFont();
  const int rowHeight = TextHeightWithFont(font, "Zg");
  const std::string text = DisplayTextOfValue(value);
  if (text.empty() && PaintOptions.Has(epoEmptyIsFlat)) return {horzMargin, vertMargin};
  if (!WrapsText() || sizeProperties.Width < 0)
    return {TextWidthWithFont(font, text) + horzMargin, rowHeight + vertMargin};
  const int room = sizeProperties.Width - horzMargin;
  if (room <= 0) return {sizeProperties.Width, rowHeight + vertMargin};
  canvas->SetCanvasFont(font);
  TRect rect{0, 0, room, 1 << 24};
  const int rows = DrawTextWithLayout(canvas->CanvasHandle(), text, rect,
                                      txWordBreak | txBreakWords | txCalcRowCount);
  return {sizeProperties.Width, std::max(rows, 1) * rowHeight + vertMargin};
}

void TcxCustomTextEditViewData::CalculateButtonNativeInfo(TcxCustomEditViewInfo* viewInfo,
                                                          TcxEditButtonViewInfo& button) {
  Inherited::CalculateButtonNativeInfo(viewInfo, button);
  // A closed fixed list is one piece: its arrow does not light up alone.
  if (button.NativePart && !IsInplace() && HasComboAppearance() &&
      Properties()->GetEditingStyle() == esFixedList && button.State != cxbsDisabled)
    button.NativeState = 1;
}

// --- Showing it ---

void TcxCustomTextEditViewInfo::ShiftBy(int dx, int dy) {
  Inherited::ShiftBy(dx, dy);
  OffsetRect(TextRect, dx, dy);
}

void TcxCustomTextEditViewInfo::DrawEditBackground(TcxCanvas* canvas, const TRect& rect,
                                                   TColor color) {
  const bool isList = EditingStyle == esFixedList || EditingStyle == esNoTyping;
  if (!NativeStyle || IsInplace || !ComboAppearance || BorderStyle == cbsNone || !isList)
    return Inherited::DrawEditBackground(canvas, rect, color);
  const int state = HasPopupWindow                     ? 3
                    : ContainerState.Has(cxcsDisabled) ? 4
                    : ContainerState.Has(cxcsActive)   ? 5
                    : ContainerState.Has(cxcsHot)      ? 2
                                                       : 1;
  ThemedPart(tcComboBox, CP_FIXEDLIST, state).Draw(canvas, rect);
}

void TcxCustomTextEditViewInfo::PaintBackground(TcxCanvas* canvas) {
  Inherited::PaintBackground(canvas);
  if (IsDying()) return;
  if (OnOwnerDraw) {
    TRect rect = ClientRect;
    return OnOwnerDraw(canvas, rect);
  }
  if (HasSelectionBar) {
    TRect bar = ClientRect;
    if (!IsInplace) InflateRect(bar, -1, -1);
    canvas->FillRectWithColor(bar, clHighlight);
  }
  if (!ValueShownByInnerEdit) DrawText(canvas);
  const bool showsFocus =
      !ValueShownByInnerEdit && Focused && !IsInplace && !HasPopupWindow && !NativeStyle;
  if (showsFocus) canvas->DrawFocusFrame(ClientRect);
}

void TcxCustomTextEditViewInfo::DrawText(TcxCanvas* canvas) {
  if (Text.empty() || TextRect.IsEmpty()) return;
  std::optional<ScopedClip> clip;
  TRect inside;
  IntersectRect(inside, TextRect, ClientRect);
  // The text keeps to its own rectangle.
  if (inside != TextRect) {
    clip.emplace(canvas);
    canvas->IntersectClipWithRect(ClientRect);
  }
  TRect rect = TextRect;
  DrawTextWithLayout(canvas->CanvasHandle(), Text, rect, DrawTextFlags,
                     {.Font = Font,
                      .TextColor = HasSelectionBar ? TColor{clHighlightText} : TextColor,
                      .RowLimit = MaxLineCount,
                      .Highlight = Selection.Within(static_cast<int>(Text.size()))});
}

bool TcxCustomTextEditViewInfo::IsTextCut() {
  TcxCanvas* canvas = ScreenCanvasInstance();
  if (Text.empty() || !canvas) return false;
  TRect needed = TextRect;
  const unsigned flags = (DrawTextFlags & ~(txVertMask | txSingleLine)) | txCalcRect;
  DrawTextWithLayout(canvas->CanvasHandle(), Text, needed, flags, {.Font = Font, .Highlight = {}});
  return needed.Width() > TextRect.Width() || needed.Height() > TextRect.Height();
}

bool TcxCustomTextEditViewInfo::GetHintAt(TPoint point, TRect& rect, std::string& text) {
  if (Inherited::GetHintAt(point, rect, text)) return true;
  if (!PtInRect(TextRect, point) || !IsTextCut()) return false;
  rect = TextRect;
  text = Text;
  return true;
}
