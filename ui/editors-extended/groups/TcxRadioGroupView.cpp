#include "TcxRadioGroupView.h"

#include <algorithm>

#include "InputRoutines.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TcxRadioGroup.h"
#include "TextMeasuring.h"
#include "cxGeometry.h"

// --- Working it out ---

TcxCustomRadioGroupProperties* TcxCustomRadioGroupViewData::Properties() const {
  return static_cast<TcxCustomRadioGroupProperties*>(Inherited::Properties());
}

bool TcxCustomRadioGroupViewData::HasNativeButtons() const {
  return Style()->LookAndFeel()->NativeStyle() && ThemeAvailable(tcButton);
}

TcxPainterClass TcxCustomRadioGroupViewData::ButtonPainter() const {
  return Style()->LookAndFeel()->GetPainterForThemedObject(tcButton);
}

std::vector<TRect> TcxCustomRadioGroupViewData::PlaceButtons(const TRect& bounds) {
  const TcxCustomRadioGroupProperties* properties = Properties();
  const TRect room = RectInsideMargins(bounds, GetChildMargins());
  const int leftMargin = IsInplace() ? 1 : 6;
  const int rightMargin = IsInplace() ? 2 : 6;
  const int columns = properties->GetColumnCount();
  const int rows = std::max(properties->GetRowCount(), 1);
  const int width = (room.Width() - rightMargin) / columns;
  const int height = room.Height() / rows;
  const int top = room.Top + room.Height() % rows / 2;
  std::vector<TRect> places;
  for (int i = 0; i < properties->Items()->Count(); ++i)
    places.push_back(MakeRectFromBounds(room.Left + width * (i / rows) + leftMargin,
                                        top + height * (i % rows), std::max(width - leftMargin, 0),
                                        height));
  return places;
}

void TcxCustomRadioGroupViewData::CalculateButtonsViewInfo(TcxCanvas*, const TRect&, TPoint point,
                                                           TcxCustomEditViewInfo* viewInfo,
                                                           TcxMouseButton, TShiftState shift,
                                                           bool) {
  auto& info = *static_cast<TcxCustomRadioGroupViewInfo*>(viewInfo);
  info.ButtonPainter = ButtonPainter();
  info.GlyphSize = info.ButtonPainter->RadioButtonGlyphSize();
  info.HasWrappedCaptions = Properties()->WordWrap();
  info.ButtonsInfo.clear();
  info.PressedButton = info.SelectedButton = -1;
  for (const TRect& place : PlaceButtons(info.Bounds)) {
    const int index = static_cast<int>(info.ButtonsInfo.size());
    const TcxRadioGroupItem* item = Properties()->Items()->Items(index);
    TcxEditButtonViewInfo button;
    button.Index = index;
    button.Bounds = place;
    IntersectRect(button.VisibleBounds, place, info.Bounds);
    button.VisibleCaption = item->Caption();
    const bool isHot = !IsDesigning && PtInRect(button.VisibleBounds, point);
    button.State = !Enabled || !item->Enabled() ? cxbsDisabled
                   : !isHot                     ? cxbsNormal
                   : shift.Has(ssLeft)          ? cxbsPressed
                                                : cxbsHot;
    info.ButtonsInfo.push_back(std::move(button));
  }
}

void TcxCustomRadioGroupViewData::EditValueToDrawValue(TcxCanvas*, const Variant& value,
                                                       TcxCustomEditViewInfo* viewInfo) {
  static_cast<TcxCustomRadioGroupViewInfo*>(viewInfo)->ItemIndex =
      PreviewMode ? 0 : Properties()->ItemIndexOf(value);
}

TSize TcxCustomRadioGroupViewData::MeasureContentSize(TcxCanvas* canvas, const Variant&,
                                                      const TcxEditSizeProperties& room) {
  TFont* font = Style()->HasDirectAccess() ? Style()->Font() : Style()->GetPaintFont();
  TcxCustomRadioGroupProperties* properties = Properties();
  const TSize glyph = ButtonPainter()->RadioButtonGlyphSize();
  const bool isNative = HasNativeButtons();
  const TRect margins = GetContentMargins();
  const int line = TextHeightWithFont(font, "Zg") + margins.Top + margins.Bottom;
  const int columns = properties->GetColumnCount();
  int height = std::max(line, static_cast<int>(glyph.cy));
  int widest = 0;
  const int textRoom =
      std::max<int>((room.Width - margins.Left - margins.Right - 5) / columns - glyph.cx - 3, 1);
  for (int i = 0; i < properties->Items()->Count(); ++i) {
    const std::string& caption = properties->Items()->Items(i)->Caption();
    widest = std::max(widest, TextWidthWithFont(font, caption));
    if (!properties->WordWrap() || room.Width < 0 || caption.empty()) continue;
    canvas->SetCanvasFont(font);
    TRect text{0, 0, textRoom, 1 << 24};
    canvas->CalculateTextRect(caption, text, ctLeft | ctTop | ctWordBreak | ctShowPrefix);
    height = std::max(height, text.Height() + margins.Top + margins.Bottom);
  }
  const int gap = isNative ? 5 : 7;
  const TRect around = GetChildMargins();
  const int width = (widest + gap + glyph.cx) * columns + (IsInplace() ? 1 : 6);
  return {room.Width >= 0 ? room.Width : width,
          height * std::max(properties->GetRowCount(), 1) + around.Top + around.Bottom};
}

// --- Showing it ---

void TcxCustomRadioGroupViewInfo::AssignFrom(const TcxContainerViewInfo* source) {
  Inherited::AssignFrom(source);
  ItemIndex = static_cast<const TcxCustomRadioGroupViewInfo*>(source)->ItemIndex;
}

TcxRegion TcxCustomRadioGroupViewInfo::UpdateRegionFor(const TcxContainerViewInfo* source) {
  return ItemIndex != static_cast<const TcxCustomRadioGroupViewInfo*>(source)->ItemIndex
             ? TcxRegion(Bounds)
             : Inherited::UpdateRegionFor(source);
}

void TcxCustomRadioGroupViewInfo::DrawButton(TcxCanvas* canvas, int index) {
  // A real one stands there.
  if (Edit) return;
  const TcxEditButtonViewInfo& button = ButtonsInfo[static_cast<std::size_t>(index)];
  if (!canvas->IsRectVisible(button.VisibleBounds)) return;
  const ScopedClip clip(canvas);
  canvas->IntersectClipWithRect(button.VisibleBounds);
  const ScopedState state(canvas);
  const TRect glyph = MakeRectFromBounds(
      button.Bounds.Left, button.Bounds.Top + (button.Bounds.Height() - GlyphSize.cy) / 2,
      GlyphSize.cx, GlyphSize.cy);
  ButtonPainter->PaintRadioButton(canvas, glyph.Left, glyph.Top, button.State, index == ItemIndex,
                                  false, IsDesigning,
                                  Transparent ? TColor{clDefault} : BackgroundColor);
  canvas->SetCanvasFont(Font);
  canvas->CanvasFont()->SetColor(button.State == cxbsDisabled ? TColor{clBtnShadow} : TextColor);
  canvas->CanvasBrush()->SetStyle(bsClear);
  TRect text = button.Bounds;
  text.Left = glyph.Right + 3;
  canvas->DrawTextInRect(
      button.VisibleCaption, text,
      ctLeft | ctVCenter | ctShowPrefix |
          (HasWrappedCaptions ? ctWordBreak | ctNoClip : unsigned{ctSingleLine}));
}
