#include "TcxOffice11LookAndFeelPainter.h"

#include "ColorArithmetic.h"
#include "Gradients.h"
#include "Office11Drawing.h"
#include "PaintUnderControl.h"
#include "PainterDrawing.h"
#include "TBitmap.h"
#include "TcxWinXPLookAndFeelPainter.h"
#include "ThemeManager.h"
#include "cxGeometry.h"

namespace {

void FillDownwards(TcxCanvas* canvas, const TRect& bounds, TColor top, TColor bottom) {
  FillRectWithGradient(canvas->CanvasHandle(), bounds, top, bottom, false);
}

}  // namespace

TColor TcxOffice11LookAndFeelPainter::HeaderMiddleColor() {
  return BlendColors(Office11Colors()[ocToolbar1], HeaderGradientEndColor(), 50);
}

TColor TcxOffice11LookAndFeelPainter::NumberedColor(int number) {
  switch (number) {
    case 30:
      return DefaultGroupByBoxColor();
    case 61:
    case 79:
      return Office11Colors()[ocPanel];
    case 73:
      return DefaultTabColor();
    case 77:
      return Office11Colors()[ocDock1];
    default:
      return Inherited::NumberedColor(number);
  }
}

void TcxOffice11LookAndFeelPainter::PaintControlBorder(TcxCanvas* canvas, const TRect& bounds) {
  canvas->FillBorderStrips(bounds, Office11Colors()[ocControlBorder]);
}

void TcxOffice11LookAndFeelPainter::PaintPanelBorder(TcxCanvas* canvas, const TRect& bounds) {
  canvas->FillBorderStrips(bounds, DefaultPanelBorderColor());
}

void TcxOffice11LookAndFeelPainter::PaintSeparator(TcxCanvas* canvas, const TRect& bounds,
                                                   bool vertical) {
  DrawEngravedLine(canvas, CenteredStripBounds(bounds, 2, vertical), DarkEdgeColor(),
                   LightEdgeColor());
}

void TcxOffice11LookAndFeelPainter::PaintGradientPanel(TcxCanvas* canvas, const TRect& bounds) {
  FillDownwards(canvas, bounds, Office11Colors()[ocToolbar1], HeaderGradientEndColor());
}

// --- Buttons ---

TColor TcxOffice11LookAndFeelPainter::ButtonFaceColor(TcxButtonState state) {
  if (state == cxbsDisabled) return clBtnFace;
  return Office11Colors()[state == cxbsHot ? ocHot1 : state == cxbsPressed ? ocDown1 : ocDock1];
}

TColor TcxOffice11LookAndFeelPainter::ButtonGlyphColor(TcxButtonState state, TColor color) {
  return Office11Colors()[state == cxbsDisabled ? ocDisabledText : ocText];
}

void TcxOffice11LookAndFeelPainter::PaintButtonFrame(TcxCanvas* canvas, const TRect& bounds,
                                                     TcxButtonState state) {
  if (state == cxbsDefault) return Inherited::PaintButtonFrame(canvas, bounds, state);
  canvas->FillBorderStrips(bounds, state == cxbsNormal     ? clBtnText
                                   : state == cxbsDisabled ? Office11Colors()[ocDisabledText]
                                                           : HighlightBorderColor());
}

void TcxOffice11LookAndFeelPainter::PaintNavigatorButton(TcxCanvas* canvas, const TRect& bounds,
                                                         TcxButtonState state) {
  TcxWinXPLookAndFeelPainter::Class()->PaintNavigatorButton(canvas, bounds, state);
}

void TcxOffice11LookAndFeelPainter::PaintNavigationButton(TcxCanvas* canvas, TRect bounds,
                                                          TcxButtonState state, bool next,
                                                          const TRect& arrowBounds) {
  canvas->FillRectWithColor(bounds, ButtonFaceColor(state));
  canvas->FillBorderStrips(bounds, DefaultPanelBorderColor(), 1, NavigationButtonSides(next));
  PaintNavigationArrow(canvas, arrowBounds, ButtonGlyphColor(state, clDefault), next);
}

void TcxOffice11LookAndFeelPainter::PaintExpandButton(TcxCanvas* canvas, const TRect& bounds,
                                                      bool expanded, TColor color) {
  TBitmap* const glyph = expanded ? Office11ExpandMinusBitmap() : Office11ExpandPlusBitmap();
  if (!glyph) return;
  // The corners are round: they take some of the ground.
  const auto corner = [&](TColor own, int x, int y) {
    return BlendColors(own, canvas->Canvas()->Pixels(x, y), 25);
  };
  const TColor light = corner(Office11ExpandButtonColors[0], bounds.Left, bounds.Top);
  const TColor dark = corner(Office11ExpandButtonColors[1], bounds.Right - 1, bounds.Bottom - 1);
  canvas->DrawGraphic(bounds.Left, bounds.Top, glyph);
  const int right = bounds.Left + glyph->Width() - 1, bottom = bounds.Top + glyph->Height() - 1;
  canvas->SetPixelColor(bounds.Left, bounds.Top, light);
  canvas->SetPixelColor(right, bounds.Top, dark);
  canvas->SetPixelColor(bounds.Left, bottom, dark);
  canvas->SetPixelColor(right, bottom, dark);
}

TColor TcxOffice11LookAndFeelPainter::CheckBoxColor(TcxButtonState state) {
  return state <= cxbsNormal ? clWindow : ButtonFaceColor(state);
}

RadioButtonColors TcxOffice11LookAndFeelPainter::ColorsOfRadioButton(TcxButtonState state,
                                                                     bool focused,
                                                                     bool highlighted) {
  RadioButtonColors colors = Inherited::ColorsOfRadioButton(state, focused, highlighted);
  const bool isLit = highlighted || focused || state == cxbsHot || state == cxbsPressed;
  colors.outlineLight = isLit ? HighlightBorderColor() : TColor{clBtnText};
  if (state == cxbsDisabled) colors.outlineLight = colors.dot = Office11Colors()[ocDisabledText];
  colors.outlineDark = colors.outlineLight;
  return colors;
}

// --- Headers ---

void TcxOffice11LookAndFeelPainter::PaintHeader(TcxCanvas* canvas, const CellArgs& header) {
  PaintHeaderFrame(canvas, header.bounds, header.neighbors, header.sides);
  CellArgs content = header;
  content.bounds = HeaderContentBounds(header.bounds, header.sides);
  PaintHeaderContent(canvas, content);
}

void TcxOffice11LookAndFeelPainter::PaintHeaderContent(TcxCanvas* canvas, const CellArgs& cell,
                                                       bool isFlat) {
  const TRect& r = cell.bounds;
  const bool isHot = cell.state == cxbsHot;
  const TColor color = isHot ? Office11Colors()[ocToolbar1] : HeaderMiddleColor();
  canvas->FillRectWithColor(r, color);
  if (!isHot && !isFlat)
    FillDownwards(canvas, {r.Left, r.Bottom - 4, r.Right, r.Bottom}, color,
                  HeaderGradientEndColor());
  DrawCellText(canvas, cell);
  if (isHot)
    FillDownwards(canvas, {r.Left - 1, r.Bottom - 2, r.Right, r.Bottom + 1},
                  Office11Colors()[ocHot1], Office11Colors()[ocHot2]);
}

void TcxOffice11LookAndFeelPainter::PaintHeaderFrame(TcxCanvas* canvas, const TRect& bounds,
                                                     TcxBorders neighbors, TcxBorders sides) {
  const TColor middle = HeaderMiddleColor(), end = HeaderGradientEndColor();
  const int top = bounds.Top, bottom = bounds.Bottom;
  if (sides.Has(bTop)) canvas->FillBorderStrips(bounds, middle, 1, {bTop});
  if (sides.Has(bBottom)) canvas->FillBorderStrips(bounds, DarkEdgeColor(), 1, {bBottom});

  // Between two headers the line fades at both ends, so that they join into one bar.
  const auto joint = [&](int x, TColor line) {
    canvas->SetPixelColor(x, top + 1, middle);
    canvas->FillRectWithColor({x, top + 2, x + 1, bottom - 3}, line);
    canvas->SetPixelColor(x, bottom - 3, BlendColors(middle, end, 25));
    canvas->SetPixelColor(x, bottom - 2, end);
  };
  if (sides.Has(bLeft)) {
    if (neighbors.Has(bLeft)) {
      joint(bounds.Left, LightEdgeColor());
    } else {
      canvas->FillRectWithColor({bounds.Left, top + 1, bounds.Left + 1, bottom - 2},
                                LightEdgeColor());
      canvas->SetPixelColor(bounds.Left, bottom - 2, end);
    }
  }
  if (sides.Has(bRight)) {
    const int x = bounds.Right - 1;
    if (neighbors.Has(bRight)) {
      joint(x, DarkEdgeColor());
    } else {
      canvas->SetPixelColor(x, top, BlendColors(middle, DarkEdgeColor(), 50));
      canvas->FillRectWithColor({x, top + 1, x + 1, bottom - 2}, DarkEdgeColor());
      canvas->SetPixelColor(x, bottom - 2, BlendColors(end, DarkEdgeColor(), 50));
    }
  }
}

void TcxOffice11LookAndFeelPainter::PaintHeaderSection(TcxCanvas* canvas, const CellArgs& section) {
  PaintHeader(canvas, section);
  if (section.state == cxbsPressed) InvertPressedHeader(canvas, section.bounds);
}

void TcxOffice11LookAndFeelPainter::PaintSortArrow(TcxCanvas* canvas, const TRect& bounds,
                                                   bool ascending) {
  DrawSortArrow(canvas, bounds, SortArrowSize(), ascending, LightEdgeColor(), DarkEdgeColor());
}

void TcxOffice11LookAndFeelPainter::PaintGroupItemHeader(TcxCanvas* canvas, const TRect& bounds,
                                                         TcxButtonState state, bool vertical) {
  PaintGroupItemFrame(canvas, bounds, cxBordersAll, state);
  PaintHeaderContent(canvas, {.bounds = RectInflatedBy(bounds, -1, -1), .state = state}, !vertical);
}

// --- Calendars ---

void TcxOffice11LookAndFeelPainter::PaintCalendarHeader(TcxCanvas* canvas, const CellArgs& header,
                                                        const CalendarArrows& arrows) {
  const TRect inside = RectInflatedBy(header.bounds, -1, -1);
  bool isDrawn = false;
  header.drawBackground(canvas, inside, isDrawn);
  if (!isDrawn) canvas->FillRectWithColor(inside, header.color);
  CellArgs text = header;
  text.textBounds = inside;
  text.alignHorz = taCenter;
  text.alignVert = vaCenter;
  text.multiLine = false;
  DrawCellText(canvas, text);
  DrawMonthArrows(canvas, header.bounds, ControlBorderWidth(), arrows);
}

void TcxOffice11LookAndFeelPainter::PaintCalendarPanel(TcxCanvas* canvas, TRect& bounds) {
  canvas->FillRectWithColor(bounds, DefaultCalendarHeaderColor());
}

// --- What the theme lends ---

void TcxOffice11LookAndFeelPainter::PaintScrollBarPart(TcxCanvas* canvas, const TRect& bounds,
                                                       bool horizontal, TcxButtonState state,
                                                       TcxScrollBarPart part) {
  // Without a theme it draws as the standard painter does.
  TcxWinXPLookAndFeelPainter::Class()->PaintScrollBarPart(canvas, bounds, horizontal, state, part);
}

void TcxOffice11LookAndFeelPainter::PaintGroupBoxFrame(TcxCanvas* canvas, const TRect& bounds,
                                                       TcxBorders sides, bool active) {
  if (ThemeAvailable(tcButton))
    TcxWinXPLookAndFeelPainter::Class()->PaintGroupBoxFrame(canvas, bounds, sides, active);
  else
    Inherited::PaintGroupBoxFrame(canvas, bounds, sides, active);
}

TColor TcxOffice11LookAndFeelPainter::GroupBoxCaptionTextColor(bool enabled) {
  return TcxWinXPLookAndFeelPainter::Class()->GroupBoxCaptionTextColor(enabled);
}

void TcxOffice11LookAndFeelPainter::PaintGroupBoxContentBackground(TcxCanvas* canvas,
                                                                   TWinControl* control,
                                                                   const TRect& bounds,
                                                                   TColor color1, TColor color2) {
  if (color1 == clDefault)
    PaintParentUnderControl(control, canvas, bounds);
  else if (color2 == clDefault)
    canvas->FillRectWithColor(bounds, color1);
  else
    FillDownwards(canvas, bounds, color1, color2);
}

void TcxOffice11LookAndFeelPainter::PaintSizeGripGlyph(TcxCanvas* canvas, const TRect& bounds) {
  DrawOffice11SizeGrip(canvas->CanvasHandle(), bounds);
}
