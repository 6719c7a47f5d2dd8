#include "TcxCustomEditViewData.h"

#include "ContainerBorders.h"
#include "ContainerRules.h"
#include "Input.h"
#include "InputRoutines.h"
#include "SystemVersion.h"
#include "TcxCustomEdit.h"
#include "ThemedPart.h"

// State, frame and colours. The buttons are in EditButtonLayout.cpp, sizes in EditMeasuring.cpp.

void TcxCustomEditViewData::Create(TcxCustomEditProperties* properties, TcxCustomEditStyle* style,
                                   bool isInplace) {
  properties_ = properties;
  style_ = style;
  isInplace_ = isInplace;
  const TcxEditAlignment* alignment = properties->Alignment();
  horzAlignment_ = alignment->Horz();
  vertAlignment_ = alignment->Vert();
}

const TcxContainerStyle* TcxCustomEditViewData::NormalStyle() const {
  return style_->OwningBaseStyle();
}

TFont* TcxCustomEditViewData::PaintFont() const {
  return style_->HasDirectAccess() ? style_->Font() : style_->GetPaintFont();
}

bool TcxCustomEditViewData::IsNativeStyle(TcxLookAndFeel* lookAndFeel) {
  return IsNativeThemeAvailable(lookAndFeel->NativeStyle(), tcEdit);
}

std::string TcxCustomEditViewData::DisplayTextOfValue(const Variant& value) {
  std::string text = EditValueToDisplayText(value);
  OnGetDisplayText(this, text);
  return text;
}

void TcxCustomEditViewData::Calculate(TcxCanvas* canvas, const TRect& bounds, TPoint point,
                                      TcxMouseButton button, TShiftState shift,
                                      TcxCustomEditViewInfo* viewInfo, bool isMouseEvent) {
  TcxCustomEditViewInfo& info = *viewInfo;
  info.EditProperties = properties_;
  info.IsInplace = isInplace_;
  info.IsDesigning = IsDesigning;
  info.IsSelected = Selected;
  info.Enabled = Enabled;
  info.Focused = Focused;
  info.PaintOptions = PaintOptions;
  info.ButtonsOnly = properties_->ButtonsViewStyle() != bvsNormal;
  info.NativeStyle = IsNativeStyle(style_->LookAndFeel());
  info.TakeSkinPainter(style_);
  info.Bounds = bounds;
  const int formerWidth = GetContainerBorderWidth(info.BorderStyle);
  TakeState(info, point, shift, isMouseEvent);
  // The area that counts as hot has grown with the room that a thinner border leaves.
  if (GetContainerBorderWidth(info.BorderStyle) < formerWidth)
    TakeState(info, point, shift, isMouseEvent);

  info.Shadow = HasShadow();
  info.Edges = isInplace_ ? TcxBorders() : style_->Edges();
  info.BorderWidth = GetContainerBorderWidthForPainter(info.BorderStyle, info.SkinPainter);
  info.BorderRect = RectInsideMargins(bounds, GetBorderExtent(viewInfo));
  info.Transparent = Edit && Edit->IsTransparent();
  TakeColors(info);
  info.ClientRect = info.BorderRect;
  CalculateButtonsViewInfo(canvas, info.BorderRect, point, viewInfo, button, shift, isMouseEvent);
  info.ClientRect = RectInsideMargins(info.ClientRect, GetContentExtent(canvas, viewInfo));
  info.PopupBorderStyle = GetPopupBorderStyle(info);
  CalculateContent(canvas, viewInfo);
}

void TcxCustomEditViewData::TakeState(TcxCustomEditViewInfo& info, TPoint point, TShiftState shift,
                                      bool isMouseEvent) {
  info.ContainerState = GetContainerState(info.Bounds, point, shift, isMouseEvent);
  if (Edit && !style_->HasDirectAccess() && Edit->ViewInfo() == &info)
    style_ = static_cast<TcxCustomEditStyle*>(Edit->GetActiveStyle());
  info.HotTrackState = HotTrackStateOf(style_, info.ContainerState);
  info.BorderStyle = GetBorderStyle();
  info.ThemedObjectType = tcEdit;
  info.NativePart = IsWinVistaOrLater() ? EP_BACKGROUND : EP_EDITTEXT;
  info.NativeState = GetEditNativeState(&info);
}

TcxContainerState TcxCustomEditViewData::GetContainerState(const TRect& bounds, TPoint point,
                                                           TShiftState shift, bool) {
  const bool isInside = PtInRect(Edit ? Edit->HotTrackArea() : bounds, point);
  const bool isFree = IsShiftStateEmpty(shift) || (Edit && Edit->MouseCapture());
  return ContainerStateOf({.enabled = Enabled,
                           .designing = IsDesigning,
                           .focused = Focused,
                           .hot = isInside && isFree});
}

int TcxCustomEditViewData::GetEditNativeState(TcxCustomEditViewInfo* viewInfo) {
  const TcxContainerState state = viewInfo->ContainerState;
  if (state.Has(cxcsDisabled)) return ETS_DISABLED;
  if (properties_->ReadOnly()) return ETS_READONLY;
  if (state.Has(cxcsActive)) return ETS_FOCUSED;
  return state.Has(cxcsHot) ? ETS_HOT : ETS_NORMAL;
}

// --- Frame ---

TcxContainerBorderStyle TcxCustomEditViewData::GetBorderStyle() {
  if (isInplace_) return cbsNone;
  return GetShownBorderStyle(NormalStyle(), style_, IsNativeStyle(style_->LookAndFeel()));
}

TRect TcxCustomEditViewData::GetBorderExtent(TcxCustomEditViewInfo* viewInfo) {
  if (isInplace_) return {};
  return GetContainerBorderExtent(NormalStyle(), style_, viewInfo->BorderStyle,
                                  viewInfo->NativeStyle, viewInfo->Shadow);
}

TRect TcxCustomEditViewData::GetNativeBorderExtent(TcxCustomEditViewInfo* viewInfo) {
  if (isInplace_ || !viewInfo->NativeStyle) return GetBorderExtent(viewInfo);
  if (NormalStyle()->BorderStyle() != cbsNone)
    return ThemedPart(tcEdit, EP_EDITTEXT).InsetsOr({2, 2, 2, 2});
  return style_->TransparentBorder() ? TRect{2, 2, 2, 2} : TRect{};
}

TRect TcxCustomEditViewData::GetContentExtent(TcxCanvas*, TcxCustomEditViewInfo* viewInfo) {
  if (!viewInfo->ButtonsOnly || viewInfo->ButtonsInfo.empty()) return {};
  const TRect extent = GetNativeBorderExtent(viewInfo);
  return {extent.Left, 0, extent.Right, 0};
}

bool TcxCustomEditViewData::HasShadow() {
  return !isInplace_ && style_->Shadow() && !IsNativeStyle(style_->LookAndFeel());
}

// --- Colours ---

TColor TcxCustomEditViewData::GetBorderColor(TcxCustomEditViewInfo* viewInfo) {
  return GetContainerBorderColor(style_, viewInfo->SkinPainter, viewInfo->ContainerState,
                                 IsDesigning);
}

void TcxCustomEditViewData::TakeColors(TcxCustomEditViewInfo& info) {
  info.BorderColor = isInplace_ ? clDefault : GetBorderColor(&info);
  const auto [background, text] =
      Edit && !isInplace_ ? Edit->GetPainterColors() : TcxCustomEdit::PainterColors();
  info.TextColor = text != clDefault ? text : style_->TextColor();
  info.AssignBackgroundColor(isInplace_ || info.Transparent ? style_->Color()
                             : background != clDefault      ? background
                                                       : GetContainerBackgroundColor(style_, info));
  info.Font = PaintFont();
}

TcxEditPopupBorderStyle TcxCustomEditViewData::GetPopupBorderStyle(
    const TcxCustomEditViewInfo& info) {
  const TcxEditPopupBorderStyle own = style_->PopupBorderStyle();
  if (own != epbsDefault || !Edit) return own;
  const bool byButtons = !isInplace_ && info.BorderStyle == cbsNone && !info.ButtonsInfo.empty();
  if (!isInplace_ && !byButtons) {
    const TcxContainerBorderStyle border = style_->BorderStyle();
    return border == cbsNone || border == cbsFlat ? epbsFlat : epbsSingle;
  }
  constexpr TcxEditPopupBorderStyle ofKinds[] = {epbsFlat, epbsFrame3D, epbsSingle, epbsSingle};
  return ofKinds[byButtons ? KindOfButtonStyle(info.ButtonsInfo.front().Style)
                           : style_->LookAndFeel()->Kind()];
}
