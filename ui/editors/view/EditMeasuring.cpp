#include <algorithm>

#include "ContainerBorders.h"
#include "TBitmap.h"
#include "TcxCustomEdit.h"
#include "TcxCustomEditViewData.h"
#include "TextMeasuring.h"
#include "ThemeMeasures.h"
#include "ThemedPart.h"

// How much room an editor, or a value in a cell, needs.

TRect TcxCustomEditViewData::GetEditContentOffsets() {
  if (isInplace_) return {1, 1, 1, 1};
  if (!IsNativeStyle(style_->LookAndFeel())) return {2, 2, 1, 2};
  constexpr int side = ThemeMeasures::kFieldText - 2;
  // Buttons have room of their own.
  return {side, 2, properties_->Buttons()->VisibleCount() == 0 ? side : 2, 2};
}

TRect TcxCustomEditViewData::GetContentMargins() {
  return GetEditContentOffsets();
}

TSize TcxCustomEditViewData::GetEditSize(TcxCanvas* canvas, const Variant& value,
                                         const TcxEditSizeProperties& sizeProperties,
                                         TcxCustomEditViewInfo* viewInfo) {
  if (viewInfo) return MeasureEditSize(canvas, value, sizeProperties, viewInfo);
  const Owned<TcxCustomEditViewInfo> temporary(properties_->GetViewInfoClass().New());
  constexpr int kNoLimit = 1 << 24;
  const ScopedValue measuring(isMeasuring_, true);
  Calculate(canvas, {0, 0, kNoLimit, kNoLimit}, {-1, -1}, cmbNone, {}, temporary.get(), false);
  return MeasureEditSize(canvas, value, sizeProperties, temporary.get());
}

TSize TcxCustomEditViewData::MeasureEditSize(TcxCanvas* canvas, const Variant& value,
                                             const TcxEditSizeProperties& sizeProperties,
                                             TcxCustomEditViewInfo* viewInfo) {
  int extraHeight = 0;
  const TSize frame = MeasureFramePartSize(canvas, viewInfo, extraHeight);
  TcxEditSizeProperties room = sizeProperties;
  const bool hasLimit = room.Width >= 0;
  const bool isTooNarrow = hasLimit && room.Width < frame.cx;
  if (hasLimit) room.Width = std::max(room.Width - frame.cx, 0);
  TSize content;
  if (properties_->ButtonsViewStyle() == bvsNormal) {
    content = MeasureContentSize(canvas, value, room);
  } else {
    const TRect margins = GetContentMargins();
    content = {0, margins.Top + margins.Bottom + TextHeightWithFont(viewInfo->Font, "Zg")};
  }
  content.cy = std::max(content.cy, extraHeight);
  TSize size{isTooNarrow ? sizeProperties.Width : frame.cx + content.cx, frame.cy + content.cy};
  if (!Edit || isInplace_) return size;
  const TSizeConstraints* limits = Edit->Constraints();
  const auto keep = [](int& length, int least, int most) {
    if (most > 0) length = std::min<int>(length, most);
    if (least > 0) length = std::max<int>(length, least);
  };
  keep(size.cx, limits->MinWidth(), limits->MaxWidth());
  keep(size.cy, limits->MinHeight(), limits->MaxHeight());
  return size;
}

TSize TcxCustomEditViewData::MeasureFramePartSize(TcxCanvas* canvas,
                                                  TcxCustomEditViewInfo* viewInfo,
                                                  int& extraHeight) {
  const TSize frame{viewInfo->Bounds.Width() - viewInfo->ClientRect.Width(),
                    viewInfo->Bounds.Height() - viewInfo->ClientRect.Height()};
  int needed = 0;
  for (const TcxEditButtonViewInfo& button : viewInfo->ButtonsInfo) {
    if (button.Kind == bkGlyph && button.Glyph) needed = std::max(needed, button.Glyph->Height());
    if (button.Kind == bkText && isInplace_)
      needed = std::max(needed, TextHeightWithFont(viewInfo->Font, button.VisibleCaption));
  }
  extraHeight = 0;
  if (needed == 0) return frame;
  const TRect border = GetNativeBorderExtent(viewInfo);
  needed += border.Top + border.Bottom;
  if (viewInfo->NativeStyle) {
    const TRect insets = ThemedPart(tcButton, BP_PUSHBUTTON).InsetsOr({});
    needed += insets.Top + insets.Bottom;
  } else {
    needed += viewInfo->ButtonsInfo.front().Style == bts3D ? 4 : 2;
  }
  extraHeight = std::max(needed - frame.cy, 0);
  return frame;
}

TSize TcxCustomEditViewData::MeasureContentSize(TcxCanvas*, const Variant&,
                                                const TcxEditSizeProperties&) {
  const TRect margins = GetContentMargins();
  return {margins.Left + margins.Right, margins.Top + margins.Bottom};
}
