#include <algorithm>

#include "BarDrawing.h"
#include "Office11Drawing.h"
#include "TCustomdxBarControl.h"
#include "TdxBarItemControl.h"
#include "TdxBarItemLink.h"
#include "TdxBarPainter.h"

// The small buttons in fields: those of spin edits, and the one beside a colour combo.

// --- Spin edits ---

TSize TdxBarPainter::CalcSpinArrowSize(int height) {
  const int size = std::max((height / 2 - 2) / 2, 1);
  return {2 * size - 1, size};
}

int TdxBarPainter::GetSpinButtonsWidth(const TRect& rect) {
  const TSize arrow = CalcSpinArrowSize(rect.Height());
  const TRect offsets = GetSpinButtonOffsets();
  return arrow.cx + 2 * arrow.cy - offsets.Left - offsets.Right + 4;
}

TRect TdxBarPainter::CalcSpinButtonRect(SpinParams params, const TRect& rect,
                                        TdxBarEditPart button) {
  const TRect offsets = GetSpinButtonOffsets();
  const int width = GetSpinButtonsWidth(rect) + offsets.Left + offsets.Right;
  if (width >= params.ItemControl->ItemLink()->ItemRect().Width() / 2)
    return {rect.Right, rect.Top, rect.Right, rect.Top};
  TRect result{rect.Right - width + offsets.Left, rect.Top + offsets.Top,
               rect.Right - offsets.Right, rect.Bottom - offsets.Bottom};
  const int middle = (result.Top + result.Bottom + 1) / 2;
  (button == epButton ? result.Bottom : result.Top) = middle;
  return result;
}

TRect TdxBarPainter::CalcSpinEditRect(SpinParams params, const TRect& rect) {
  TRect field = rect;
  field.Right = params.ItemControl->Part(epButton).Left - GetSpinButtonOffsets().Left;
  return field;
}

void TdxBarPainter::CalcSpinEditControlLayout(SpinParams params) {
  TdxBarItemControl* control = params.ItemControl;
  const TRect field = GetFieldRect(params);
  control->SetPart(epButton, CalcSpinButtonRect(params, field, epButton));
  control->SetPart(epSecondButton, CalcSpinButtonRect(params, field, epSecondButton));
  TRect edit = RectInsideMargins(CalcSpinEditRect(params, field), GetEditBorderOffsets());
  // The frame may go round the buttons, too.
  edit.Right = std::min(edit.Right, control->Part(epButton).Left);
  control->SetPart(epField, edit);
}

TPoint TdxBarPainter::CalcSpinArrowPosition(SpinParams params, const TRect& rect, TdxBarEditPart) {
  return {(rect.Left + rect.Right - params.ArrowSize.cx) / 2,
          (rect.Top + rect.Bottom - params.ArrowSize.cy) / 2};
}

BarButtonState TdxBarPainter::GetSpinButtonState(SpinParams params, TdxBarEditPart button) {
  if (!params.Enabled) return bbDisabled;
  if (params.ActiveButton == button) return bbPressed;
  return params.HotPartIndex == button ? bbHot : bbNormal;
}

void TdxBarPainter::DrawSpinButton(SpinParams params, const TRect& rect, TdxBarEditPart button) {
  const bool isPressed = params.ActiveButton == button;
  TRect face = rect;
  DrawEditButtonFrame(
      params, face, {.hot = params.DrawSelected, .pressed = isPressed, .enabled = params.Enabled});
  TPoint position = CalcSpinArrowPosition(params, rect, button);
  if (isPressed && !IsFlat()) position = {position.X + 1, position.Y + 1};
  DrawSpinArrow(params, position, button);
}

void TdxBarPainter::DrawSpinArrow(SpinParams params, TPoint position, TdxBarEditPart button) {
  const auto draw = [&](int shift, TColor color) {
    for (int row = 0; row < params.ArrowSize.cy; ++row) {
      const int inset = button == epButton ? params.ArrowSize.cy - 1 - row : row;
      FillRectInColor(params.Dc(),
                      Bounds(position.X + inset + shift, position.Y + row + shift,
                             params.ArrowSize.cx - 2 * inset, 1),
                      color);
    }
  };
  if (params.Enabled)
    return draw(0,
                IsFlat() && params.DrawSelected && IsHighContrastWhite() ? clBtnFace : clBtnText);
  if (!IsFlat()) draw(1, clBtnHighlight);
  draw(0, clBtnShadow);
}

void TdxBarPainter::FillSpinEditBackground(SpinParams params, const TRect& rect) {
  FillBarBackground(params, rect);
}

// --- The button beside a colour combo ---

int TdxBarPainter::GetCustomButtonWidth(const TRect& rect) {
  const TRect offsets = GetCustomButtonOffsets();
  return (rect.Height() - 4) / 7 * 7 + 4 - offsets.Left - offsets.Right;
}

TRect TdxBarPainter::CalcCustomButtonRect(EditParams params, const TRect& rect) {
  const TRect offsets = GetCustomButtonOffsets();
  const int width = GetCustomButtonWidth(rect) + offsets.Left + offsets.Right;
  if (!params.HasCustomButton || width >= params.ItemControl->ItemLink()->ItemRect().Width() / 2)
    return {rect.Right, rect.Top, rect.Right, rect.Top};
  return {rect.Right - width + offsets.Left, rect.Top + offsets.Top, rect.Right - offsets.Right,
          rect.Bottom - offsets.Bottom};
}

bool TdxBarPainter::HasCustomButton(EditParams params) {
  return params.ItemControl->Part(epSecondButton).Width() > 0;
}

void TdxBarPainter::CalcColorComboControlLayout(EditParams params) {
  const TRect field = GetFieldRect(params);
  params.ItemControl->SetPart(epSecondButton, CalcCustomButtonRect(params, field));
  TRect room = RectInsideMargins(field, GetEditLayoutOffsets());
  if (HasCustomButton(params)) {
    room.Right = params.ItemControl->Part(epSecondButton).Left - GetCustomButtonOffsets().Left;
    if (!JoinsCustomButton()) room.Right -= GetEditLayoutOffsets().Right;
  }
  PlaceComboButton(params, room);
}

TRect TdxBarPainter::CalcColorComboEditRect(EditParams params, const TRect& rect) {
  TRect result = rect;
  if (JoinsCustomButton() && HasCustomButton(params))
    result.Right = params.ItemControl->Part(epSecondButton).Right + GetCustomButtonOffsets().Right;
  return result;
}

void TdxBarPainter::DrawCustomButton(EditParams params, const TRect& rect,
                                     const BarGlyphState& state) {
  TRect face = rect;
  DrawEditButtonFrame(params, face, state);
  DrawEllipsisGlyph(params, rect, state);
}

void TdxBarPainter::FillCustomButtonBackground(EditParams params, const TRect& rect) {
  FillBarBackground(params, rect);
}

void TdxBarPainter::DrawEllipsisGlyph(EditParams params, TRect rect, const BarGlyphState& state) {
  OffsetPressedCaption(state.pressed, rect);
  const int dot = std::max(rect.Width() / 7, 1);
  const int left = rect.Left + (rect.Width() - 5 * dot) / 2;
  const int bottom = rect.Bottom - GetEllipsisDotsLift(dot);
  for (int i = 0; i < 3; ++i)
    DrawEllipsisDot(params, Bounds(left + 2 * i * dot, bottom - dot, dot, dot), state);
}

void TdxBarPainter::DrawEllipsisDot(EditParams params, const TRect& rect,
                                    const BarGlyphState& state) {
  if (!params.Enabled) return FillDisabledShadow(params.Dc(), rect);
  FillRectInColor(params.Dc(), rect, state.hot && IsHighContrastWhite() ? clBtnFace : clBtnText);
}
