#include "TcxSpinEditView.h"

#include "Numbers.h"
#include "SystemMetrics.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TcxStandardLookAndFeelPainter.h"
#include "TextMeasuring.h"
#include "ThemeManager.h"

namespace {

constexpr bool IsFast(int kind) {
  return kind >= sbkFastDown;
}

}  // namespace

// --- Painting ---

TRect TcxSpinEditViewInfo::GetPartRect(int part) const {
  return part == -1 ? ClientRect : Inherited::GetPartRect(part);
}

void TcxSpinEditViewInfo::DrawButtonBackground(TcxCanvas* canvas, int index, const TRect& rect) {
  const TcxEditButtonViewInfo& button = ButtonsInfo[index];
  if (SkinPainter) {
    // Where they are stacked, the lower edge of the first parts them.
    TRect face = rect;
    if (ButtonsPosition == sbpVert && button.Index == sbkUp)
      face.Bottom -= SkinPainter->ButtonBorderWidth(button.State);
    return SkinPainter->PaintEditorButton(canvas, face, bkGlyph, button.State,
                                          !button.IsLeftAligned);
  }
  if (!button.NativePart) return Inherited::DrawButtonBackground(canvas, index, rect);
  DrawThemeBackground(CachedThemeHandle(tcSpin), canvas->CanvasHandle(), button.NativePart,
                      button.NativeState, rect);
}

void TcxSpinEditViewInfo::DrawButtonContent(TcxCanvas* canvas, int index, const TRect& rect,
                                            TColor contentColor) {
  const TcxEditButtonViewInfo& button = ButtonsInfo[index];
  if (button.NativePart) return;  // it has its arrow
  const bool isStacked = ButtonsPosition == sbpVert && !IsFast(button.Index);
  const TcxArrowDirection direction =
      IsUpKind(button.Index) ? (isStacked ? adUp : adRight) : (isStacked ? adDown : adLeft);
  // In a square of this side an arrow has the wanted height; two of them stand for a large step.
  const int side = 4 * ArrowHeight - 3;
  const int count = IsFast(button.Index) ? 2 : 1;
  int x = (rect.Left + rect.Right - side - (count - 1) * ArrowHeight) / 2;
  const int y = (rect.Top + rect.Bottom - side) / 2;
  const TColor color = button.State == cxbsDisabled ? clBtnShadow : contentColor;
  for (int i = 0; i < count; ++i, x += ArrowHeight)
    TcxStandardLookAndFeelPainter::Class()->FillArrow(canvas, {x, y, x + side, y + side}, color,
                                                      direction);
}

// --- Layout ---

TcxSpinEditButtonsPosition TcxSpinEditViewData::ButtonsPosition() const {
  return static_cast<TcxCustomSpinEditProperties*>(Properties())->SpinButtons()->Position();
}

void TcxSpinEditViewData::InitButtonViewInfo(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo,
                                             int index) {
  Inherited::InitButtonViewInfo(canvas, viewInfo, index);
  TcxEditButtonViewInfo& button = viewInfo->ButtonsInfo[index];
  button.IsComboButton = false;
  button.IsLeftAligned = ButtonsPosition() == sbpHorzLeftRight && !IsUpKind(button.Index);
}

// All of them with the first one that is asked for: they stand between each other.
void TcxSpinEditViewData::CalculateButtonBounds(TcxCanvas*, TcxCustomEditViewInfo* viewInfo,
                                                TRect& rect, int index) {
  auto& info = static_cast<TcxSpinEditViewInfo&>(*viewInfo);
  auto& buttons = info.ButtonsInfo;
  if (index + 1 < static_cast<int>(buttons.size())) return;
  info.ButtonsPosition = ButtonsPosition();
  info.ArrowHeight = std::max(MulDiv(TextHeightWithFont(info.Font, "Zg"), 3, 10), 2);
  const int standard = GetSystemMetrics(SM_CYHSCROLL);
  const int single = info.NativeStyle ? standard : 4 * info.ArrowHeight - 3;
  const int gap = info.NativeStyle ? 1 : 0;

  const auto takeRight = [&rect](int width) {
    TRect taken = rect;
    taken.Left = rect.Right = std::max(rect.Right - width, rect.Left);
    return taken;
  };
  const auto takeLeft = [&rect](int width) {
    TRect taken = rect;
    taken.Right = rect.Left = std::min(rect.Left + width, rect.Right);
    return taken;
  };
  const auto place = [&buttons](int kind, const TRect& bounds) {
    for (TcxEditButtonViewInfo& button : buttons)
      if (button.Index == kind) button.Bounds = button.VisibleBounds = bounds;
  };
  const bool hasFast = buttons.size() > 2;
  const int fast = info.NativeStyle ? standard : MulDiv(single, 3, 2);
  const auto placeInRow = [&](int kind, auto take) {
    if (!IsFast(kind) || hasFast) place(kind, take(IsFast(kind) ? fast : single));
  };

  placeInRow(sbkFastUp, takeRight);
  if (info.ButtonsPosition == sbpVert) {
    TRect up = takeRight(standard);
    TRect down = up;
    up.Bottom = up.Top + (up.Height() - gap) / 2;
    down.Top = up.Bottom + gap;
    place(sbkUp, up);
    place(sbkDown, down);
    placeInRow(sbkFastDown, takeRight);
  } else {
    placeInRow(sbkUp, takeRight);
    if (info.ButtonsPosition == sbpHorzLeftRight) {
      placeInRow(sbkFastDown, takeLeft);
      placeInRow(sbkDown, takeLeft);
      takeLeft(gap);
    } else {
      placeInRow(sbkDown, takeRight);
      placeInRow(sbkFastDown, takeRight);
    }
  }
  takeRight(gap);
}

void TcxSpinEditViewData::CalculateButtonNativeInfo(TcxCustomEditViewInfo* viewInfo,
                                                    TcxEditButtonViewInfo& button) {
  Inherited::CalculateButtonNativeInfo(viewInfo, button);
  if (!button.NativePart) return;
  const bool isStacked = ButtonsPosition() == sbpVert && !IsFast(button.Index);
  button.NativePart = IsUpKind(button.Index) ? (isStacked ? SPNP_UP : SPNP_UPHORZ)
                                             : (isStacked ? SPNP_DOWN : SPNP_DOWNHORZ);
}
