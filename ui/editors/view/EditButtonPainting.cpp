#include <algorithm>

#include "DrawImageOrGlyph.h"
#include "Gradients.h"
#include "Office11Colors.h"
#include "PainterDrawing.h"
#include "SystemMetrics.h"
#include "TBitmap.h"
#include "TcxCustomEditViewInfo.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TcxOffice11LookAndFeelPainter.h"
#include "TcxStandardLookAndFeelPainter.h"
#include "Tones.h"

// The buttons of an editor: the theme's, or one of the six drawn styles.

namespace {

TColor HighlightBorderColor(TcxEditButtonStyle style) {
  return style == btsOffice11 ? Office11Colors()[ocSelectedFrame] : clHighlight;
}

TColor FaceColor(const TcxEditButtonViewInfo& button) {
  const bool isLive = button.State == cxbsHot || button.State == cxbsPressed;
  switch (button.Style) {
    case btsUltraFlat:
    case btsOffice11: {
      const TcxPainterClass painter =
          button.Style == btsOffice11 ? TcxPainterClass(TcxOffice11LookAndFeelPainter::Class())
                                      : TcxPainterClass(TcxUltraFlatLookAndFeelPainter::Class());
      if (isLive) return painter->ButtonFaceColor(button.State);
      if (button.IsTransparent) return button.BackgroundColor;
      return button.Style == btsOffice11 && button.State != cxbsDisabled
                 ? painter->ButtonFaceColor(cxbsNormal)
                 : clBtnFace;
    }
    case btsHotFlat:
      if (button.State == cxbsPressed) return clBtnText;
      if (button.State == cxbsHot && !button.IsTransparent) return clBtnShadow;
      [[fallthrough]];
    default:
      return button.IsTransparent ? button.BackgroundColor : clBtnFace;
  }
}

void FillWithGradient(TcxCanvas* canvas, const TRect& rect, TcxButtonState state) {
  const int start = state == cxbsPressed ? ocDown1 : state == cxbsHot ? ocHot1 : ocToolbar1;
  const int end = start + 1;  // they stand in pairs
  FillRectWithGradient(canvas->CanvasHandle(), rect, Office11Colors()[start], Office11Colors()[end],
                       false);
}

}  // namespace

void TcxCustomEditViewInfo::DrawButton(TcxCanvas* canvas, int index) {
  const TcxEditButtonViewInfo& button = ButtonsInfo[index];
  if (button.VisibleBounds.IsEmpty() || !canvas->IsRectVisible(button.VisibleBounds)) return;
  bool handled = false;
  OnDrawButton(this, canvas, index, handled);
  if (handled || IsDying()) return;
  const ScopedClip clip(canvas);
  canvas->IntersectClipWithRect(button.VisibleBounds);
  TRect background = button.Bounds;
  TRect content = button.Bounds;
  TColor color = clBtnText;
  OnDrawButtonBorder(this, canvas, index, background, content, handled);
  if (IsDying()) return;
  if (!handled) DrawButtonBorder(canvas, index, background, content, color);
  handled = false;
  OnDrawButtonBackground(this, canvas, background, index, handled);
  if (IsDying()) return;
  // The theme's sign stands for itself, and is dark.
  if (IsSelected && button.NativePart) canvas->FillRectWithColor(background, clWindow);
  if (!handled) DrawButtonBackground(canvas, index, background);
  const int shift = SkinPainter ? SkinPainter->ButtonPressedTextShift() : button.NativePart ? 0 : 1;
  if (button.State == cxbsPressed) OffsetRect(content, shift, shift);
  DrawButtonContent(canvas, index, content, color);
}

void TcxCustomEditViewInfo::DrawButtonBorder(TcxCanvas* canvas, int index, TRect& backgroundRect,
                                             TRect& contentRect, TColor& contentColor) {
  const TcxEditButtonViewInfo& button = ButtonsInfo[index];
  if (button.NativePart) return;
  if (SkinPainter) {
    const TColor color = SkinPainter->EditorButtonTextColor();
    if (color != clDefault) contentColor = color;
    return;
  }
  TRect& rect = backgroundRect;
  const bool isPressed = button.State == cxbsPressed;
  const bool isLive = isPressed || button.State == cxbsHot;
  const auto ring = [&](Ring colors, TcxBorders sides = cxBordersAll) {
    canvas->DrawTwoColorBorders(rect, colors.leftTop, colors.rightBottom, sides);
    rect = RectInsideMargins(rect, MarginsOf(sides, 1));
  };
  switch (button.Style) {
    case bts3D:
      ring(isPressed ? PlainRing(clBtnShadow) : kRaisedOuter);
      ring(isPressed ? PlainRing(clBtnFace) : kRaisedInner);
      break;
    case btsSimple:
      if (!isLive) {
        if (!Transparent) ring(PlainRing(BackgroundColor));
        ring(PlainRing(FaceColor(button)), {bLeft, bRight});
        break;
      }
      [[fallthrough]];
    case btsFlat:
      ring(PlainRing(clBtnFace), {bLeft});
      ring(isPressed ? kSunkenOuter : Ring{clBtnHighlight, clBtnShadow});
      ring(PlainRing(clBtnFace), {bRight});
      break;
    case btsHotFlat:
      // One line towards the text; the editor's frame has the others.
      ring(PlainRing(clBtnShadow), button.IsLeftAligned ? TcxBorders{bRight} : TcxBorders{bLeft});
      if (isPressed || (isLive && !button.IsTransparent)) contentColor = clWindow;
      break;
    default:
      if (isLive && BorderStyle != cbsNone)
        ring(PlainRing(HighlightBorderColor(button.Style)),
             button.IsLeftAligned ? TcxBorders{bRight} : TcxBorders{bLeft});
      else if (isLive)
        ring(PlainRing(HighlightBorderColor(button.Style)));
      else if (!button.IsTransparent)
        ring(PlainRing(FaceColor(button)));
  }
  contentRect = rect;
}

void TcxCustomEditViewInfo::DrawButtonBackground(TcxCanvas* canvas, int index, const TRect& rect) {
  const TcxEditButtonViewInfo& button = ButtonsInfo[index];
  if (SkinPainter)
    return SkinPainter->PaintEditorButton(canvas, rect, button.Kind, button.State,
                                          !button.IsLeftAligned);
  // In a field a sign needs no frame of its own; a word does, or it would be taken for the text.
  if (button.NativePart && !button.IsComboButton && button.Kind != bkText)
    DrawThemeBackground(CachedThemeHandle(tcToolBar), canvas->CanvasHandle(), TP_BUTTON,
                        button.NativeState, rect);
  else if (button.NativePart)
    DrawThemeBackground(CachedThemeHandle(button.IsComboButton ? tcComboBox : tcButton),
                        canvas->CanvasHandle(), button.NativePart, button.NativeState, rect);
  else if (button.HasGradient && button.Style == btsOffice11 && !button.IsTransparent &&
           button.State != cxbsDisabled)
    FillWithGradient(canvas, rect, button.State);
  else
    canvas->FillRectWithColor(rect, FaceColor(button));
}

void TcxCustomEditViewInfo::DrawButtonContent(TcxCanvas* canvas, int index, const TRect& rect,
                                              TColor contentColor) {
  const TcxEditButtonViewInfo& button = ButtonsInfo[index];
  const bool isDisabled = button.State == cxbsDisabled;
  // The theme's drop-down part has its arrow, and a skin draws all signs.
  if (button.NativePart && button.IsComboButton) return;
  if (SkinPainter && (button.Kind == bkDown || button.Kind == bkEllipsis)) return;
  if (button.NativePart && button.Kind == bkDown) {
    DrawThemeBackground(CachedThemeHandle(tcButton), canvas->CanvasHandle(), BP_ARROW,
                        button.NativeState + 4 * adDown, rect);
    return;
  }
  if (button.NativePart && button.Kind == bkEllipsis && contentColor == clBtnText)
    contentColor = static_cast<TColor>(ToneColor(Tones::kMark));
  const auto draw = [&](TRect at, TColor color) {
    if (button.Kind == bkDown) {
      // A wide button has no larger arrow.
      const int spare = std::max(button.Bounds.Width() - GetSystemMetrics(SM_CXVSCROLL), 0);
      at.Left += spare / 2;
      at.Right -= spare - spare / 2;
      TcxStandardLookAndFeelPainter::Class()->PaintDropDownArrow(canvas, at, color);
    } else if (button.Kind == bkEllipsis) {
      const int side = at.Width() > 11 ? 2 : 1;
      int x = (at.Left + at.Right - (3 * side + 4)) / 2;
      const int y = (at.Top + at.Bottom - side) / 2;
      for (int i = 0; i < 3; ++i, x += side + 2)
        canvas->FillRectWithColor({x, y, x + side, y + side}, color);
    } else {
      const ScopedState state(canvas);
      const ClearBrush clear(canvas);
      canvas->SetCanvasFont(Font);
      AdjustTextFont(canvas->CanvasFont());
      canvas->CanvasFont()->SetColor(color);
      constexpr unsigned aligned[] = {ctLeft, ctRight, ctCenter};
      canvas->DrawTextInRect(button.VisibleCaption, at,
                             aligned[button.ContentAlignment] | ctVCenter | ctSingleLine);
    }
  };
  if (button.Kind == bkGlyph) {
    if (!button.Glyph) return;
    const int x = (rect.Left + rect.Right - button.Glyph->Width()) / 2;
    const int y = (rect.Top + rect.Bottom - button.Glyph->Height()) / 2;
    const TRect at{x, y, x + button.Glyph->Width(), y + button.Glyph->Height()};
    return DrawImageOrGlyph(canvas->CanvasHandle(), at, rect, {.glyph = button.Glyph},
                            isDisabled ? imsDisabled : imsNormal);
  }
  if (isDisabled && !NativeStyle) {
    TRect shifted = rect;
    OffsetRect(shifted, 1, 1);
    draw(shifted, clBtnHighlight);
    return draw(rect, clBtnShadow);
  }
  if (isDisabled) return draw(rect, clGrayText);
  const bool usesContentColor = button.Kind != bkText || contentColor != clBtnText;
  draw(rect, usesContentColor                ? contentColor
             : button.TextColor == clDefault ? TextColor
                                             : button.TextColor);
}
