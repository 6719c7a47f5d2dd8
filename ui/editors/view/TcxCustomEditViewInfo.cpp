#include "TcxCustomEditViewInfo.h"

#include "TcxCustomEdit.h"
#include "WindowPainting.h"

// The frame, the parts and what is to be repainted. The buttons are in EditButtonPainting.cpp.

void TcxCustomEditViewInfo::AssignFrom(const TcxContainerViewInfo* source) {
  Inherited::AssignFrom(source);
  Bounds = source->Bounds;
  BorderRect = source->BorderRect;
  BackgroundColor = source->BackgroundColor;
  BorderColor = source->BorderColor;
  BorderStyle = source->BorderStyle;
  ContainerState = source->ContainerState;
  NativeState = source->NativeState;
  const auto* other = static_cast<const TcxCustomEditViewInfo*>(source);
  ButtonsInfo = other->ButtonsInfo;
  PressedButton = other->PressedButton;
  SelectedButton = other->SelectedButton;
  TextColor = other->TextColor;
}

void TcxCustomEditViewInfo::ShiftBy(int dx, int dy) {
  Inherited::ShiftBy(dx, dy);
  for (TcxEditButtonViewInfo& button : ButtonsInfo) {
    OffsetRect(button.Bounds, dx, dy);
    OffsetRect(button.VisibleBounds, dx, dy);
  }
}

// --- Parts ---

int TcxCustomEditViewInfo::GetPartAt(TPoint point) const {
  for (const TcxEditButtonViewInfo& button : ButtonsInfo)
    if (PtInRect(button.VisibleBounds, point)) return button.Index;
  return PtInRect(BorderRect, point) ? -1 : -2;
}

TRect TcxCustomEditViewInfo::GetPartRect(int part) const {
  TRect body = BorderRect;
  for (const TcxEditButtonViewInfo& button : ButtonsInfo) {
    if (button.Index == part) return button.Bounds;
    if (button.IsLeftmost) body.Left = std::max(body.Left, button.VisibleBounds.Right);
    if (button.IsRightmost) body.Right = std::min(body.Right, button.VisibleBounds.Left);
  }
  return part == -1 ? body : TRect();
}

bool TcxCustomEditViewInfo::GetHintAt(TPoint point, TRect& rect, std::string& text) {
  const int part = GetPartAt(point);
  for (const TcxEditButtonViewInfo& button : ButtonsInfo) {
    if (button.Index != part || button.Hint.empty()) continue;
    rect = button.VisibleBounds;
    text = button.Hint;
    return true;
  }
  return false;
}

// --- Repainting ---

TcxRegion TcxCustomEditViewInfo::UpdateRegionFor(const TcxContainerViewInfo* source) {
  const auto* other = static_cast<const TcxCustomEditViewInfo*>(source);
  if (BorderStyle != other->BorderStyle || NativeState != other->NativeState ||
      (BorderStyle != cbsNone && BorderColor != other->BorderColor) ||
      ButtonsInfo.size() != other->ButtonsInfo.size())
    return TcxRegion(Bounds);
  TcxRegion region;
  for (std::size_t i = 0; i < ButtonsInfo.size(); ++i)
    if (ButtonsInfo[i] != other->ButtonsInfo[i])
      region.CombineWith(TcxRegion(ButtonsInfo[i].Bounds), roAdd);
  return region;
}

void TcxCustomEditViewInfo::RepaintChangedParts(TWinControl* control, TPoint offset,
                                                const TcxCustomEditViewInfo* previous) {
  if (!control->HandleAllocated()) return;
  const auto invalidate = [&](TRect rect) {
    OffsetRect(rect, offset);
    InvalidateRect(control->Handle(), &rect, false);
  };
  if (Bounds != previous->Bounds || ClientRect != previous->ClientRect ||
      BackgroundColor != previous->BackgroundColor || TextColor != previous->TextColor ||
      ButtonsInfo.size() != previous->ButtonsInfo.size() ||
      (NeedsRepaintOnStateChange() && ContainerState != previous->ContainerState))
    return invalidate(Bounds);
  TcxRegion region = UpdateRegionFor(previous);
  region.Translate(offset);
  if (!region.IsEmpty()) InvalidateRgn(control->Handle(), region.Handle(), false);
}

// --- Painting ---
//
// A handler may free the editor. What it was painted with is gone then, so that nothing follows.

void TcxCustomEditViewInfo::PaintOn(TcxCanvas* canvas) {
  OnPaint(this, canvas);
  if (!IsDying()) Inherited::PaintOn(canvas);
}

void TcxCustomEditViewInfo::PaintBackground(TcxCanvas* canvas) {
  DrawEditBackground(canvas, Bounds, BackgroundColor);
  for (std::size_t i = 0; i < ButtonsInfo.size() && !IsDying(); ++i)
    DrawButton(canvas, static_cast<int>(i));
}

void TcxCustomEditViewInfo::DrawEditBackground(TcxCanvas* canvas, const TRect& rect, TColor color) {
  bool handled = false;
  OnDrawBackground(this, canvas, handled);
  if (handled || IsDying()) return;
  if (!IsInplace) return Inherited::PaintBackground(canvas);
  if (!Transparent) canvas->FillRectWithColor(rect, color);
}
