#include "TcxButtonGroupView.h"

#include <algorithm>

#include "InputRoutines.h"
#include "TcxButtonGroupProperties.h"
#include "TextMeasuring.h"
#include "cxGeometry.h"

TcxCustomButtonGroupProperties* TcxButtonGroupViewData::Properties() const {
  return static_cast<TcxCustomButtonGroupProperties*>(Inherited::Properties());
}

std::vector<TRect> TcxButtonGroupViewData::PlaceButtons(const TRect& bounds) {
  const int count = Properties()->Items()->Count();
  if (count == 0) return {};
  const ButtonMetrics metrics = GetButtonMetrics();
  const TRect room = RectInsideMargins(bounds, GetChildMargins());
  const int columns = Properties()->GetColumnCount();
  const int rows = Properties()->GetRowCount();
  const int width =
      (room.Width() - metrics.rightMargin - (columns - 1) * metrics.columnGap) / columns;
  const int height = room.Height() / rows;
  const int top = room.Top + room.Height() % rows / 2;
  std::vector<TRect> places;
  for (int i = 0; i < count; ++i)
    places.push_back(MakeRectFromBounds(
        room.Left + (width + metrics.columnGap) * (i / rows) + metrics.leftMargin,
        top + height * (i % rows), std::max(width - metrics.leftMargin, 0), height));
  return places;
}

void TcxButtonGroupViewData::CalculateButtonsViewInfo(TcxCanvas*, const TRect&, TPoint point,
                                                      TcxCustomEditViewInfo* viewInfo,
                                                      TcxMouseButton, TShiftState shift, bool) {
  auto& info = *static_cast<TcxButtonGroupViewInfo*>(viewInfo);
  info.GlyphSize = GetButtonMetrics().glyph;
  info.HasWrappedCaptions = Properties()->WordWrap();
  info.ButtonsInfo.clear();
  info.PressedButton = info.SelectedButton = -1;
  for (const TRect& place : PlaceButtons(info.Bounds)) {
    const int index = static_cast<int>(info.ButtonsInfo.size());
    const TcxButtonGroupItem* item = Properties()->Items()->Items(index);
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

TSize TcxButtonGroupViewData::MeasureContentSize(TcxCanvas* canvas, const Variant&,
                                                 const TcxEditSizeProperties& room) {
  TFont* font = PaintFont();
  TcxCustomButtonGroupProperties* properties = Properties();
  const ButtonMetrics metrics = GetButtonMetrics();
  const TRect margins = GetContentMargins();
  const int line = TextHeightWithFont(font, "Zg") + margins.Top + margins.Bottom;
  const int columns = std::max(properties->GetColumnCount(), 1);
  const int gaps = (columns - 1) * metrics.columnGap;
  int height = std::max(line, static_cast<int>(metrics.glyph.cy));
  int widest = 0;
  const int textRoom =
      std::max<int>((room.Width - margins.Left - margins.Right - 5 - gaps) / columns -
                        metrics.glyph.cx - metrics.glyphRoom,
                    1);
  for (int i = 0; i < properties->Items()->Count(); ++i) {
    const std::string& caption = properties->Items()->Items(i)->Caption();
    widest = std::max(widest, TextWidthWithFont(font, caption));
    if (!properties->WordWrap() || room.Width < 0 || caption.empty()) continue;
    canvas->SetCanvasFont(font);
    TRect text{0, 0, textRoom, 1 << 24};
    canvas->CalculateTextRect(caption, text, ctLeft | ctTop | ctWordBreak | ctShowPrefix);
    height = std::max(height, text.Height() + margins.Top + margins.Bottom);
  }
  const TRect around = GetChildMargins();
  const int width =
      (widest + metrics.captionGap + metrics.glyph.cx) * columns + gaps + metrics.extraWidth;
  return {room.Width >= 0 ? room.Width : width,
          height * std::max(properties->GetRowCount(), 1) + around.Top + around.Bottom};
}
