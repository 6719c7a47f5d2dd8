#include "TcxGroupBoxView.h"

#include <algorithm>

#include "AccelChars.h"
#include "ColorArithmetic.h"
#include "ContainerBorders.h"
#include "ContainerRules.h"
#include "Office11Colors.h"
#include "PaintUnderControl.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TcxFlatLookAndFeelPainter.h"
#include "TcxGroupBox.h"
#include "TcxStandardLookAndFeelPainter.h"
#include "TcxWinXPLookAndFeelPainter.h"
#include "TextMeasuring.h"
#include "ThemeMeasures.h"
#include "cxGeometry.h"

namespace {

constexpr int kCaptionDistance = ThemeMeasures::kGroupCaption;

// 0 at the beginning, 1 in the middle, 2 at the end of its side.
int PlaceOnSide(TcxCaptionAlignment alignment) {
  return alignment == alCenterCenter ? 1 : alignment % 3;
}

int PlaceAlong(int place, int room, int length) {
  if (place == 0) return kCaptionDistance;
  return place == 1 ? (room - length) / 2 : room - kCaptionDistance - length;
}

}  // namespace

// --- Working it out ---

TcxCustomGroupBox* TcxGroupBoxViewData::GroupBox() const {
  return IsInplace() ? nullptr : Cast<TcxCustomGroupBox>(Edit);
}

bool TcxGroupBoxViewData::IsNativeStyle(TcxLookAndFeel* lookAndFeel) {
  return (lookAndFeel->NativeStyle() || lookAndFeel->Kind() == lfOffice11) &&
         !lookAndFeel->SkinPainter() && ThemeAvailable(tcEdit);
}

TcxContainerState TcxGroupBoxViewData::GetContainerState(const TRect&, TPoint, TShiftState, bool) {
  return {Enabled ? cxcsNormal : cxcsDisabled};
}

bool TcxGroupBoxViewData::HasShadow() {
  const TcxCustomGroupBox* group = GroupBox();
  return group && group->CanHaveShadow() && Inherited::HasShadow();
}

void TcxGroupBoxViewData::CalculateContent(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo) {
  auto& info = *static_cast<TcxGroupBoxViewInfo*>(viewInfo);
  info.Text.clear();
  info.CaptionRect = {};
  info.FrameRect = info.Bounds;
  TcxCustomGroupBox* const group = GroupBox();
  if (!group) return;
  // Not the grey of a disabled field.
  info.AssignBackgroundColor(Style()->Color());
  info.Text = group->Caption();
  info.CaptionSide = CaptionSideOf(group->Alignment());
  if (group->PanelStyle()->Active()) return PlacePanelCaption(canvas, info);
  PlaceCaption(info);
  PlaceFrame(info);
}

void TcxGroupBoxViewData::PlaceCaption(TcxGroupBoxViewInfo& info) {
  info.DrawTextFlags = ctLeft | ctTop | ctSingleLine | ctShowPrefix | ctEndEllipsis;
  if (info.Text.empty()) return;
  TSize text = TextSizeWithFont(info.Font, RemoveAccelChars(info.Text));
  if (info.SkinPainter) GroupBox()->OnMeasureCaption(GroupBox(), info.SkinPainter, text.cy);
  const int place = PlaceOnSide(GroupBox()->Alignment());
  const int shadow = info.Shadow ? kContainerShadowWidth : 0;
  const int width = info.Bounds.Width();
  const int height = info.Bounds.Height();
  if (info.CaptionSide == csdLeft || info.CaptionSide == csdRight) {
    const int left = info.CaptionSide == csdLeft ? 0 : width - text.cy;
    const int room = info.CaptionSide == csdLeft ? height - shadow : height;
    text.cx = std::min(text.cx, room - 2 * kCaptionDistance);
    info.CaptionRect =
        MakeRectFromBounds(left, PlaceAlong(place, room, text.cx), text.cy, text.cx + 1);
    return;
  }
  text.cx = std::min(text.cx, width - shadow - 2 * kCaptionDistance);
  const int top = info.CaptionSide == csdTop      ? 0
                  : info.CaptionSide == csdBottom ? height - text.cy
                                                  : (height - shadow - text.cy) / 2;
  info.CaptionRect =
      MakeRectFromBounds(PlaceAlong(place, width - shadow, text.cx), top, text.cx, text.cy);
}

// It runs through the middle of the caption.
void TcxGroupBoxViewData::PlaceFrame(TcxGroupBoxViewInfo& info) {
  const int half = TextHeightWithFont(info.Font, "Qq") / 2;
  TRect& frame = info.FrameRect;
  if (info.CaptionSide == csdTop) frame.Top += half;
  if (info.CaptionSide == csdBottom) frame.Bottom -= half;
  if (info.CaptionSide == csdLeft) frame.Left += half;
  if (info.CaptionSide == csdRight) frame.Right -= half;
  if (info.Shadow) frame.Right -= kContainerShadowWidth, frame.Bottom -= kContainerShadowWidth;
}

void TcxGroupBoxViewData::PlacePanelCaption(TcxCanvas* canvas, TcxGroupBoxViewInfo& info) {
  const TcxPanelStyle* style = GroupBox()->PanelStyle();
  const int place = PlaceOnSide(GroupBox()->Alignment());
  const TcxCaptionSide side = info.CaptionSide;
  const bool isUpright = side == csdLeft || side == csdRight;
  const int horz = isUpright ? (side == csdLeft ? 0 : 2) : place;
  const int vert = isUpright ? place : side == csdTop ? 0 : side == csdBottom ? 2 : 1;
  constexpr unsigned horzFlags[] = {ctLeft, ctCenter, ctRight};
  constexpr unsigned vertFlags[] = {ctTop, ctVCenter, ctBottom};
  info.DrawTextFlags = horzFlags[horz] | vertFlags[vert] | ctShowPrefix |
                       (style->WordWrap() ? unsigned{ctWordBreak} : unsigned{ctSingleLine});
  const int border = GetContainerBorderWidth(info.BorderStyle);
  info.CaptionRect = RectInflatedBy(info.Bounds, -border - (horz == 1 ? 2 : style->CaptionIndent()),
                                    -border - (vert == 1 ? 2 : style->CaptionIndent()));
}

TRect TcxGroupBoxViewData::GetChildMargins() {
  TcxCustomGroupBox* const group = GroupBox();
  if (!group) return {};
  TRect margins = GetContainerBorderExtent(Style()->OwningBaseStyle(), Style(), GetBorderStyle(),
                                           IsNativeStyle(Style()->LookAndFeel()), HasShadow());
  const TcxCaptionSide side = CaptionSideOf(group->Alignment());
  int TRect::*const sides[] = {&TRect::Top, &TRect::Bottom, &TRect::Left, &TRect::Right};
  const int caption = TextHeightWithFont(Style()->GetPaintFont(), "Wg") + margins.Top + 3;
  const TcxPanelStyle* panel = group->PanelStyle();
  if (!panel->Active()) {
    if (side != csdCenter) margins.*sides[side] = caption;
    return margins;
  }
  // A caption on a panel is not covered.
  if (!group->Caption().empty() && (side == csdTop || side == csdBottom))
    margins.*sides[side] = caption + panel->CaptionIndent();
  for (int TRect::*each : sides) margins.*each += panel->BorderWidth();
  return margins;
}

// --- Showing it ---

TcxCustomGroupBox* TcxGroupBoxViewInfo::GroupBox() const {
  return IsInplace ? nullptr : Cast<TcxCustomGroupBox>(Edit);
}

bool TcxGroupBoxViewInfo::IsPanel() const {
  return GroupBox() && GroupBox()->PanelStyle()->Active();
}

TcxPainterClass TcxGroupBoxViewInfo::Painter() const {
  return GroupBox()->Style()->LookAndFeel()->GetPainter();
}

void TcxGroupBoxViewInfo::ShiftBy(int dx, int dy) {
  Inherited::ShiftBy(dx, dy);
  OffsetRect(CaptionRect, dx, dy);
  OffsetRect(FrameRect, dx, dy);
}

TcxRegion TcxGroupBoxViewInfo::UpdateRegionFor(const TcxContainerViewInfo* source) {
  const auto* other = static_cast<const TcxGroupBoxViewInfo*>(source);
  return ContainerState != other->ContainerState ? TcxRegion(Bounds)
                                                 : Inherited::UpdateRegionFor(source);
}

void TcxGroupBoxViewInfo::PaintBackground(TcxCanvas* canvas) {
  bool handled = false;
  OnDrawBackground(this, canvas, handled);
  if (IsDying()) return;
  if (!GroupBox()) {
    if (!handled && !Transparent) canvas->FillRectWithColor(Bounds, BackgroundColor);
  } else {
    const ScopedClip clip(canvas);
    // Who paints it may free the group.
    const ObjectLink group(GroupBox());
    if (!handled) handled = group->DoCustomPaintBackground(canvas, Bounds, Painter());
    if (!group) return;
    if (!handled) IsPanel() ? PaintPanel(canvas) : PaintGround(canvas);
    PaintCaption(canvas);
    if (!group) return;
    if (!IsPanel() && !CaptionRect.IsEmpty()) ExcludeCaption(canvas);
    PaintFrame(canvas);
  }
  for (std::size_t i = 0; i < ButtonsInfo.size() && !IsDying(); ++i)
    DrawButton(canvas, static_cast<int>(i));
}

void TcxGroupBoxViewInfo::PaintGround(TcxCanvas* canvas) {
  if (Shadow) PaintContainerShadow(canvas, FrameRect);
  if (Transparent)
    cxDrawThemeParentBackground(Edit, canvas, Bounds);
  else
    canvas->FillRectWithColor(Bounds, BackgroundColor);
  if (SkinPainter) SkinPainter->PaintGroupBoxBackground(canvas, Bounds, Bounds);
}

void TcxGroupBoxViewInfo::PaintPanel(TcxCanvas* canvas) {
  const TcxPanelOffice11BackgroundKind kind = GroupBox()->PanelStyle()->OfficeBackgroundKind();
  const bool isOffice11 = GroupBox()->Style()->LookAndFeel()->Kind() == lfOffice11 &&
                          !GroupBox()->Style()->LookAndFeel()->NativeStyle();
  if (Shadow) PaintContainerShadow(canvas, RectInflatedBySides(Bounds, 0, 0, -3, -3));
  const TColor light = Office11Colors()[ocToolbar1];
  const TColor dark = Office11Colors()[ocToolbar2];
  TColor first = BackgroundColor;
  TColor second = clDefault;
  if (isOffice11 && kind == pobkGradient) first = light, second = dark;
  if (isOffice11 && kind == pobkOffice11Color) first = BlendColors(light, dark, 50);
  Painter()->PaintGroupBoxContentBackground(canvas, Edit, Bounds, first, second);
}

void TcxGroupBoxViewInfo::PaintCaption(TcxCanvas* canvas) {
  if (Text.empty()) return;
  if (GroupBox()->DoCustomPaintCaption(canvas, CaptionRect, Painter())) return;
  const ScopedState state(canvas);
  canvas->SetCanvasFont(Font);
  const bool hasOwnColor = GroupBox()->GetActiveStyle()->IsValueAssigned(csvTextColor);
  canvas->CanvasFont()->SetColor(hasOwnColor ? TextColor
                                             : Painter()->GroupBoxCaptionTextColor(Enabled));
  canvas->CanvasBrush()->SetStyle(bsClear);
  const TcxRotation rotation = IsPanel()                 ? raNone
                               : CaptionSide == csdLeft  ? raCounterclockwise
                               : CaptionSide == csdRight ? raClockwise
                                                         : raNone;
  canvas->DrawTextRotated(Text, CaptionRect, DrawTextFlags, true, rotation);
}

// The frame ends a little before the caption.
void TcxGroupBoxViewInfo::ExcludeCaption(TcxCanvas* canvas) {
  constexpr int gap = ThemeMeasures::kGroupCaptionGap;
  const bool isUpright = CaptionSide == csdLeft || CaptionSide == csdRight;
  canvas->ExcludeRectFromClip(
      RectInflatedBy(CaptionRect, isUpright ? 0 : gap, isUpright ? gap : 0));
}

void TcxGroupBoxViewInfo::PaintFrame(TcxCanvas* canvas) {
  if (BorderStyle == cbsNone) return;
  if (SkinPainter) return SkinPainter->PaintGroupBoxFrame(canvas, FrameRect, Edges, Enabled);
  if (NativeStyle)
    return TcxWinXPLookAndFeelPainter::Class()->PaintGroupBoxFrame(canvas, FrameRect, cxBordersAll,
                                                                   Enabled);
  switch (BorderStyle) {
    case cbsFlat:
      return TcxFlatLookAndFeelPainter::Class()->PaintGroupBoxFrame(canvas, FrameRect, Edges,
                                                                    Enabled);
    case cbs3D:
      return TcxStandardLookAndFeelPainter::Class()->PaintGroupBoxFrame(canvas, FrameRect, Edges,
                                                                        Enabled);
    default:
      return canvas->FillBorderStrips(FrameRect, BorderColor, BorderStyle == cbsThick ? 2 : 1,
                                      Edges);
  }
}
