#include "TcxCheckBoxView.h"

#include <algorithm>

#include "AccelChars.h"
#include "CaptionFocus.h"
#include "Input.h"
#include "PaintUnderControl.h"
#include "TcxCustomEdit.h"
#include "TextMeasuring.h"
#include "Theme.h"
#include "ThemeMeasures.h"
#include "cxGeometry.h"

namespace {

constexpr int kMargin = 2;   // around the box
constexpr int kTextGap = 3;  // between the box and its caption

// A picture of the program's own fills its place.
int MarkInset(const TcxCustomCheckBoxViewInfo& info) {
  return info.Check.strip.IsUsable() ? 0 : ThemeMeasures::kMarkInset;
}

}  // namespace

// --- Working it out ---

std::string TcxCustomCheckBoxViewData::CaptionText() const {
  return Edit && !IsInplace() ? Edit->Caption() : std::string();
}

TAlignment TcxCustomCheckBoxViewData::CaptionAlignment() const {
  return IsInplace() && !Properties()->UseAlignmentWhenInplace() ? taCenter : HorzAlignment();
}

unsigned TcxCustomCheckBoxViewData::GetDrawTextFlags() {
  const unsigned horz = CaptionAlignment() == taCenter ? ctCenter : ctLeft;
  const bool wraps = Properties()->MultiLine();
  const unsigned vert = IsInplace() || !wraps ? ctVCenter : ctTop;
  return horz | vert | ctShowPrefix |
         (wraps ? ctWordBreak | ctNoClip : ctSingleLine | ctEndEllipsis);
}

void TcxCustomCheckBoxViewData::Calculate(TcxCanvas* canvas, const TRect& bounds, TPoint point,
                                          TcxMouseButton button, TShiftState shift,
                                          TcxCustomEditViewInfo* viewInfo, bool isMouseEvent) {
  Inherited::Calculate(canvas, bounds, point, button, shift, viewInfo, isMouseEvent);
  auto& info = *static_cast<TcxCustomCheckBoxViewInfo*>(viewInfo);
  TcxCustomCheckBoxProperties* properties = Properties();
  info.Text = CaptionText();
  info.DrawTextFlags = GetDrawTextFlags();
  info.CaptionAlignment = CaptionAlignment();
  info.HasOwnTextColor = Style()->IsValueAssigned(csvTextColor);
  CheckGlyph& check = info.Check;
  check.look = GetLook(info, point, button, shift);
  check.nullStyle = properties->NullStyle();
  check.strip = properties->Strip();
  check.skin = info.SkinPainter;
  check.native = info.NativeStyle;
  check.borderStyle = GetCheckBorderStyle(info.HotTrackState);
  check.borderColor = Style()->BorderColor();
  if (IsInplace() && check.borderStyle == cbsSingle)
    check.borderColor =
        Enabled && (check.look == cglHot || IsDesigning) ? clHighlight : clBtnShadow;
  check.backgroundColor = info.Transparent ? TColor{clNone} : info.BackgroundColor;
  check.focused = Focused;
  check.designing = IsDesigning;
  PlaceCheck(info);
  PlaceText(info);
  PlaceFocus(canvas, info);
}

TcxContainerBorderStyle TcxCustomCheckBoxViewData::GetCheckBorderStyle(
    TcxHotTrackState state) const {
  const TcxContainerBorderStyle style = Style()->BorderStyle();
  if (state != htsHot || IsDesigning || IsInplace()) return style;
  constexpr TcxContainerBorderStyle hot[] = {cbsFlat, cbsThick,     cbsThick,   cbs3D,
                                             cbs3D,   cbsUltraFlat, cbsOffice11};
  return hot[style];
}

CheckGlyphLook TcxCustomCheckBoxViewData::GetLook(const TcxCustomCheckBoxViewInfo& info,
                                                  TPoint point, TcxMouseButton button,
                                                  TShiftState shift) const {
  if (!Enabled) return cglDisabled;
  if (SpaceHeld) return cglPressed;
  if (IsDesigning || !PtInRect(info.BorderRect, point)) return cglNormal;
  if (!shift.Has(ssLeft) && !shift.Has(ssRight) && !shift.Has(ssMiddle)) return cglHot;
  const bool isPress = button == cmbLeft || info.Check.look == cglPressed;
  return shift.Has(ssLeft) && isPress ? cglPressed : cglNormal;
}

// In the theme's look it has the measures of a plain check box.
bool TcxCustomCheckBoxViewData::StandsAsPlain(const TcxCustomCheckBoxViewInfo& info) const {
  return !IsInplace() && info.NativeStyle && info.CaptionAlignment != taCenter;
}

void TcxCustomCheckBoxViewData::PlaceCheck(TcxCustomCheckBoxViewInfo& info) const {
  TRect room = info.ClientRect;
  if (StandsAsPlain(info))
    room = RectInflatedBy(info.Bounds, MarkInset(info), 0);
  else if (!IsInplace())
    InflateRect(room, -kMargin, -kMargin);
  else if (info.CaptionAlignment == taLeftJustify)
    room.Left += kMargin;
  else if (info.CaptionAlignment == taRightJustify)
    room.Right -= kMargin;
  const TSize size = MeasureCheckGlyph(info.Check);
  info.CheckRect = RectCenteredBox(room, std::min(size.cx, std::max(room.Width(), 0)), size.cy);
  if (info.CaptionAlignment == taLeftJustify)
    info.CheckRect = RectWithLeftAndWidth(info.CheckRect, room.Left, info.CheckRect.Width());
  else if (info.CaptionAlignment == taRightJustify)
    info.CheckRect = RectWithRightAndWidth(info.CheckRect, room.Right, info.CheckRect.Width());
}

void TcxCustomCheckBoxViewData::PlaceText(TcxCustomCheckBoxViewInfo& info) const {
  info.TextRect = {};
  if (info.CheckRect.Width() >= info.ClientRect.Width()) return;
  const bool isPlain = StandsAsPlain(info);
  TRect rect = info.ClientRect;
  if (isPlain) {
    rect = RectInflatedBy(info.Bounds, -ThemeMeasures::kCaptionFocus, 0);
    if (Properties()->MultiLine()) rect.Top += ThemeMeasures::kFieldAir / 2;
  } else {
    InflateRect(rect, -kMargin, IsInplace() ? -1 : -kMargin);
    if (!IsInplace() && rect.Height() > TextHeightWithFont(info.Font, "Gg")) ++rect.Top;
  }
  const int gap = isPlain ? ThemeMeasures::kMarkGap : kTextGap;
  if (info.CaptionAlignment == taLeftJustify) rect.Left = info.CheckRect.Right + gap;
  if (info.CaptionAlignment == taRightJustify) rect.Right = info.CheckRect.Left - gap;
  if (info.IsCaptionEngraved()) ++rect.Right, ++rect.Bottom;
  info.TextRect = rect;
}

void TcxCustomCheckBoxViewData::PlaceFocus(TcxCanvas* canvas,
                                           TcxCustomCheckBoxViewInfo& info) const {
  info.FocusBounds = {};
  if (!Focused || IsInplace()) return;
  if (info.CaptionAlignment == taCenter) {
    info.FocusBounds = RectInflatedBy(info.ClientRect, -1, -1);
    return;
  }
  if (info.Text.empty()) return;
  TRect rect = info.TextRect;
  if (!Properties()->FullFocusRect()) {
    canvas->SetCanvasFont(info.Font);
    canvas->CalculateTextRect(info.Text, rect, info.DrawTextFlags);
  }
  rect = RectInflatedBySides(rect, 1, 1, 1, 2);
  TRect limits = RectInflatedBy(info.TextRect, 1, 1);
  limits.Bottom = std::min(limits.Bottom, info.Bounds.Bottom - 1);
  IntersectRect(info.FocusBounds, rect, limits);
}

void TcxCustomCheckBoxViewData::EditValueToDrawValue(TcxCanvas* canvas, const Variant& value,
                                                     TcxCustomEditViewInfo* viewInfo) {
  auto& info = *static_cast<TcxCustomCheckBoxViewInfo*>(viewInfo);
  info.Check.state = PreviewMode ? cbsChecked : Properties()->StateOf(value);
}

// --- Size ---

TSize TcxCustomCheckBoxViewData::MeasureFramePartSize(TcxCanvas* canvas,
                                                      TcxCustomEditViewInfo* viewInfo,
                                                      int& extraHeight) {
  TSize frame = Inherited::MeasureFramePartSize(canvas, viewInfo, extraHeight);
  const auto& info = *static_cast<TcxCustomCheckBoxViewInfo*>(viewInfo);
  const TSize check = MeasureCheckGlyph(info.Check);
  const int inset = CheckInset(info.Check);
  frame.cx += check.cx + 2 * kMargin;
  if (!info.Text.empty()) frame.cx += kTextGap;
  if (StandsAsPlain(info))
    frame.cx = check.cx - MarkInset(info) + ThemeMeasures::kMarkGap + ThemeMeasures::kCaptionFocus;
  extraHeight = check.cy + (IsInplace() ? 2 * (1 - inset) : 2 * kMargin);
  return frame;
}

TSize TcxCustomCheckBoxViewData::MeasureContentSize(TcxCanvas* canvas, const Variant&,
                                                    const TcxEditSizeProperties& sizeProperties) {
  TFont* font = PaintFont();
  const std::string text = RemoveAccelChars(CaptionText());
  if (CaptionAlignment() == taCenter || text.empty()) return {0, TextHeightWithFont(font, "Gg")};
  if (!Properties()->MultiLine() || sizeProperties.Width <= 0) {
    const TSize size = TextSizeWithFont(font, text);
    return {size.cx, size.cy + (IsInplace() ? 0 : 2 * kMargin)};
  }
  canvas->SetCanvasFont(font);
  TRect rect{0, 0, sizeProperties.Width, 1 << 24};
  canvas->CalculateTextRect(text, rect, ctWordBreak | ctTop | ctLeft);
  // A row that is cut would be left out.
  return {rect.Width(), rect.Height() + 2 * kMargin + 1};
}

// --- Showing it ---

void TcxCustomCheckBoxViewInfo::AssignFrom(const TcxContainerViewInfo* source) {
  Inherited::AssignFrom(source);
  const auto* other = static_cast<const TcxCustomCheckBoxViewInfo*>(source);
  Check = other->Check;
  CheckRect = other->CheckRect;
  FocusBounds = other->FocusBounds;
  Text = other->Text;
  TextRect = other->TextRect;
}

void TcxCustomCheckBoxViewInfo::ShiftBy(int dx, int dy) {
  Inherited::ShiftBy(dx, dy);
  OffsetRect(CheckRect, dx, dy);
  OffsetRect(FocusBounds, dx, dy);
}

TcxRegion TcxCustomCheckBoxViewInfo::UpdateRegionFor(const TcxContainerViewInfo* source) {
  const auto* other = static_cast<const TcxCustomCheckBoxViewInfo*>(source);
  if (CheckRect != other->CheckRect || FocusBounds != other->FocusBounds || Text != other->Text ||
      TextRect != other->TextRect)
    return TcxRegion(Bounds);
  TcxRegion region = Inherited::UpdateRegionFor(source);
  if (Check.look != other->Check.look || Check.state != other->Check.state ||
      Check.borderStyle != other->Check.borderStyle || Check.focused != other->Check.focused)
    region.CombineWith(TcxRegion(CheckRect), roAdd);
  return region;
}

void TcxCustomCheckBoxViewInfo::PaintBackground(TcxCanvas* canvas) {
  DrawEditBackground(canvas, Bounds, BackgroundColor);
  if (IsDying()) return;
  PaintCheckGlyph(canvas, CheckRect, Check);
  if (CaptionAlignment != taCenter) DrawText(canvas);
  if (FocusBounds.IsEmpty()) return;
  if (CaptionAlignment != taCenter)
    PaintCaptionFocus(canvas, FocusBounds, Bounds, Check.native);
  else if (!Check.native || !DrawThemeFocus(canvas->CanvasHandle(), FocusBounds))
    canvas->DrawFocusFrame(FocusBounds);
}

// There is no frame: the ground goes to the edges.
void TcxCustomCheckBoxViewInfo::DrawEditBackground(TcxCanvas* canvas, const TRect& rect,
                                                   TColor color) {
  bool handled = false;
  OnDrawBackground(this, canvas, handled);
  if (handled || IsDying()) return;
  if (!Transparent)
    canvas->FillRectWithColor(rect, color);
  else if (Edit && !IsInplace)
    cxDrawThemeParentBackground(Edit, canvas, rect);
}

void TcxCustomCheckBoxViewInfo::DrawText(TcxCanvas* canvas) {
  if (Text.empty() || TextRect.IsEmpty()) return;
  const ScopedState state(canvas);
  canvas->SetCanvasFont(Font);
  canvas->CanvasFont()->SetColor(TextColor);
  canvas->CanvasBrush()->SetStyle(bsClear);
  canvas->DrawTextInRect(Text, TextRect, DrawTextFlags, !IsCaptionEngraved());
}
