#include "CheckGlyph.h"

#include <algorithm>

#include "Blits.h"
#include "ContainerBorders.h"
#include "DrawImageOrGlyph.h"
#include "FrameControls.h"
#include "Office11Colors.h"
#include "PainterDrawing.h"
#include "TBitmap.h"
#include "TcxOffice11LookAndFeelPainter.h"
#include "TcxStandardLookAndFeelPainter.h"
#include "ThemedPart.h"
#include "cxGeometry.h"

namespace {

// Black in the shape of the system's check mark.
TBitmap* checkMarkMask = nullptr;
// The brush where the source is black; elsewhere the destination stays.
constexpr std::uint32_t kBrushWhereBlack = 0x00B8074A;

bool IsLive(const CheckGlyph& glyph) {
  return glyph.look == cglHot || glyph.look == cglPressed;
}

void PaintFromStrip(TcxCanvas* canvas, const TRect& rect, const CheckGlyph& glyph) {
  const TSize size = MeasureCheckGlyph(glyph);
  const int index = glyph.strip.IndexOf(glyph.state, glyph.look == cglPressed);
  const TRect at = RectCenteredBoxOfSize(rect, size);
  canvas->FillRectWithColor(at, glyph.backgroundColor);
  TRect whole = at;
  whole.Left -= index * size.cx;
  whole.Right = whole.Left + glyph.strip.bitmap->Width();
  DrawImageOrGlyph(canvas->CanvasHandle(), whole, at, {.glyph = glyph.strip.bitmap},
                   glyph.look == cglDisabled ? imsDisabled : imsNormal);
}

TColor FlatFrameColor(const CheckGlyph& glyph) {
  const bool isOffice11 = glyph.borderStyle == cbsOffice11;
  const bool highlighted = IsLive(glyph) || (glyph.designing && glyph.look != cglDisabled) ||
                           (glyph.look == cglNormal && glyph.focused);
  if (highlighted) return isOffice11 ? Office11Colors()[ocSelectedFrame] : TColor{clHighlight};
  return isOffice11 && glyph.look == cglNormal ? clBtnText : clBtnShadow;
}

// Answers what lies inside.
TRect PaintFrame(TcxCanvas* canvas, TRect rect, const CheckGlyph& glyph) {
  const int inset = CheckInset(glyph);
  canvas->FillBorderStrips(rect, glyph.backgroundColor, inset);
  InflateRect(rect, -inset, -inset);
  switch (glyph.borderStyle) {
    case cbsNone:
      break;
    case cbsSingle:
      DrawRings(canvas, rect, {PlainRing(glyph.borderColor)});
      break;
    case cbsThick:
      DrawRings(canvas, rect, {PlainRing(glyph.borderColor), PlainRing(glyph.borderColor)});
      break;
    case cbsFlat:
      DrawRings(canvas, rect, {kSunkenOuter, PlainRing(clBtnFace)});
      break;
    case cbs3D:
      DrawRings(canvas, rect, {kSunkenOuter, kSunkenInner});
      break;
    case cbsUltraFlat:
    case cbsOffice11:
      DrawRings(canvas, rect, {PlainRing(FlatFrameColor(glyph))});
      break;
  }
  const int width = 2 - inset;
  InflateRect(rect, -width, -width);
  return rect;
}

TColor FlatBoxColor(const CheckGlyph& glyph) {
  if (IsLive(glyph)) {
    const TcxPainterClass painter = glyph.borderStyle == cbsOffice11
                                        ? TcxPainterClass(TcxOffice11LookAndFeelPainter::Class())
                                        : TcxPainterClass(TcxUltraFlatLookAndFeelPainter::Class());
    return painter->ButtonFaceColor(glyph.look == cglPressed ? cxbsPressed : cxbsHot);
  }
  const bool isInactive = glyph.state == cbsGrayed && glyph.nullStyle == nssInactive;
  return glyph.look == cglDisabled || isInactive ? clBtnFace : clWindow;
}

void PaintFlatMark(TcxCanvas* canvas, const TRect& box, const CheckGlyph& glyph) {
  canvas->FillRectWithColor(box, FlatBoxColor(glyph));
  const bool hasMark = glyph.state == cbsChecked ||
                       (glyph.state == cbsGrayed && glyph.nullStyle == nssGrayedChecked);
  if (!hasMark) return;
  const ScopedState state(canvas);
  canvas->SetBrushColor(glyph.state == cbsGrayed || glyph.look == cglDisabled ? clBtnShadow
                                                                              : clBtnText);
  const int border = (checkMarkMask->Width() - box.Width()) / 2;
  BitBlt(canvas->CanvasHandle(), box.Left, box.Top, box.Width(), box.Height(),
         checkMarkMask->Canvas()->Handle(), border, border, kBrushWhereBlack);
}

void PaintSystemMark(TcxCanvas* canvas, TRect box, const CheckGlyph& glyph) {
  const bool isGrayed = glyph.state == cbsGrayed;
  const bool hasMark =
      glyph.state == cbsChecked || (isGrayed && glyph.nullStyle == nssGrayedChecked);
  unsigned flags = DFCS_BUTTONCHECK;
  if (glyph.borderStyle != cbs3D) flags |= DFCS_FLAT;
  if (hasMark) flags |= DFCS_CHECKED;
  if (isGrayed || glyph.look == cglDisabled) flags |= DFCS_BUTTON3STATE;
  if (glyph.look == cglPressed || glyph.look == cglDisabled) flags |= DFCS_PUSHED;
  if (!hasMark && (isGrayed || glyph.look == cglDisabled)) flags |= DFCS_INACTIVE;
  const ScopedClip clip(canvas);
  canvas->IntersectClipWithRect(box);
  InflateRect(box, 2, 2);
  DrawFrameControl(canvas->CanvasHandle(), box, DFC_BUTTON, flags);
}

}  // namespace

TcxCheckBoxState NextCheckState(TcxCheckBoxState state, bool allowGrayed) {
  if (state == cbsChecked) return cbsUnchecked;
  return state == cbsUnchecked && allowGrayed ? cbsGrayed : cbsChecked;
}

bool CheckGlyphStrip::IsUsable() const {
  return count > 0 && HasNonEmptyGlyph(bitmap);
}

int CheckGlyphStrip::IndexOf(TcxCheckBoxState state, bool pressed) const {
  constexpr int states = 3;
  int index = state + (pressed ? states : 0);
  if (index >= count) index %= states;
  return std::min(index, count - 1);
}

void PaintCheckGlyph(TcxCanvas* canvas, const TRect& rect, const CheckGlyph& given) {
  CheckGlyph glyph = given;
  if (glyph.state == cbsGrayed && glyph.nullStyle == nssUnchecked) glyph.state = cbsUnchecked;
  if (glyph.strip.IsUsable()) return PaintFromStrip(canvas, rect, glyph);
  if (glyph.skin) {
    constexpr TcxButtonState states[] = {cxbsNormal, cxbsHot, cxbsPressed, cxbsDisabled};
    return glyph.skin->PaintCheckBox(canvas, rect, states[glyph.look], glyph.state);
  }
  if (glyph.native) {
    ThemedPart(tcButton, BP_CHECKBOX, glyph.state * 4 + glyph.look + 1).Draw(canvas, rect);
    return;
  }
  const TRect box = PaintFrame(canvas, rect, glyph);
  if (glyph.borderStyle == cbsUltraFlat || glyph.borderStyle == cbsOffice11)
    PaintFlatMark(canvas, box, glyph);
  else
    PaintSystemMark(canvas, box, glyph);
}

TSize MeasureCheckGlyph(const CheckGlyph& glyph) {
  const CheckGlyphStrip& strip = glyph.strip;
  if (strip.IsUsable()) return {strip.bitmap->Width() / strip.count, strip.bitmap->Height()};
  if (glyph.skin) return glyph.skin->CheckBoxGlyphSize();
  const TSize drawn = TcxStandardLookAndFeelPainter::Class()->CheckBoxGlyphSize();
  return glyph.native ? ThemedPart(tcButton, BP_CHECKBOX).SizeOr(drawn) : drawn;
}

int CheckInset(const CheckGlyph& glyph) {
  const bool isDrawn = !glyph.native && !glyph.skin && !glyph.strip.IsUsable();
  return isDrawn ? 2 - GetContainerBorderWidth(glyph.borderStyle) : 0;
}

void StartCheckGlyphs() {
  const auto boxes = MakeOwned<TBitmap>();
  boxes->SetHandle(CreateCheckBoxesBitmap());
  checkMarkMask = New<TBitmap>();
  checkMarkMask->SetSize(kCheckBoxSize, kCheckBoxSize);
  for (int y = 0; y < kCheckBoxSize; ++y)
    for (int x = 0; x < kCheckBoxSize; ++x) {
      const bool isMark =
          boxes->Canvas()->Pixels(x, y) != boxes->Canvas()->Pixels(x + kCheckBoxSize, y);
      checkMarkMask->Canvas()->SetPixels(x, y, isMark ? clBlack : clWhite);
    }
}

void StopCheckGlyphs() {
  Free(checkMarkMask);
}
