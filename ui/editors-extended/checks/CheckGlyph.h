#pragma once

#include "PainterTypes.h"
#include "TcxExtendedStylePainters.h"

// The glyph of every check box: the user's own pictures, the skin's, the theme's part, or drawn.

enum CheckGlyphLook : std::uint8_t { cglNormal, cglHot, cglPressed, cglDisabled };

// How a box that is neither checked nor unchecked is drawn.
NAMED_ENUM(TcxCheckBoxNullValueShowingStyle, nssUnchecked, nssInactive, nssGrayedChecked)

// What a click makes of it.
TcxCheckBoxState NextCheckState(TcxCheckBoxState state, bool allowGrayed);

// Pictures side by side: unchecked, checked, grayed; then the same pressed.
struct CheckGlyphStrip {
  TBitmap* bitmap = nullptr;
  int count = 0;

  bool IsUsable() const;
  int IndexOf(TcxCheckBoxState state, bool pressed) const;
};

struct CheckGlyph {
  TcxCheckBoxState state = cbsUnchecked;
  CheckGlyphLook look = cglNormal;
  TcxCheckBoxNullValueShowingStyle nullStyle = nssGrayedChecked;
  CheckGlyphStrip strip;
  TcxPainterClass skin = {};
  bool native = false;
  TcxContainerBorderStyle borderStyle = cbs3D;
  TColor borderColor = clBtnText;
  TColor backgroundColor = clNone;  // clNone: what is there shows
  bool focused = false;
  bool designing = false;
};

void PaintCheckGlyph(TcxCanvas* canvas, const TRect& rect, const CheckGlyph& glyph);
TSize MeasureCheckGlyph(const CheckGlyph& glyph);
// By how much a drawn glyph's border is thinner than the room for it.
int CheckInset(const CheckGlyph& glyph);

void StartCheckGlyphs();
void StopCheckGlyphs();
