#include "Office11Drawing.h"

#include <algorithm>
#include <optional>

#include "Figures.h"
#include "Fills.h"
#include "Gradients.h"
#include "Office11Colors.h"
#include "SolidBrush.h"
#include "SystemColors.h"

namespace {

constexpr int kGripCell = 4;

// In the middle across the row; a single spare pixel goes before the dots.
int GripOffset(int extent) {
  const int rest = extent % kGripCell;
  return rest < 2 ? rest : rest / 2;
}

}  // namespace

bool IsHighContrastWhite() {
  return GetSysColor(COLOR_BTNFACE) == 0xFFFFFF;
}

bool ButtonFaceIsBlack() {
  return GetSysColor(COLOR_BTNFACE) == 0;
}

bool IsBlackFaceColoredText() {
  return ButtonFaceIsBlack() && GetSysColor(COLOR_BTNTEXT) != 0xFFFFFF;
}

void FrameOffice11SelectedRect(HDC dc, const TRect& rect) {
  if (ButtonFaceIsBlack())
    FrameRectWithSolidColor(dc, rect, clHighlightText);
  else
    FrameRect(dc, rect, Office11Brush(ocSelectedFrame));
}

void DrawOffice11GripDots(HDC dc, const TRect& rect, bool alongHeight, HBRUSH dot, HBRUSH shadow) {
  if (!dot) dot = Office11Brush(ocGripDot);
  if (!shadow) shadow = Office11Brush(ocGripDotShadow);
  TRect cell = Bounds(rect.Left, rect.Top, kGripCell, kGripCell);
  if (alongHeight)
    OffsetRect(cell, GripOffset(rect.Width()), 0);
  else
    OffsetRect(cell, 0, GripOffset(rect.Height()));
  do {
    FillRect(dc, Bounds(cell.Left + 1, cell.Top + 1, 2, 2), shadow);
    FillRect(dc, Bounds(cell.Left, cell.Top, 2, 2), dot);
    OffsetRect(cell, alongHeight ? 0 : kGripCell, alongHeight ? kGripCell : 0);
  } while (alongHeight ? cell.Bottom <= rect.Bottom : cell.Right <= rect.Right);
}

void DrawOffice11SizeGrip(HDC dc, const TRect& rect, TColor dot, TColor shadow) {
  std::optional<SolidBrush> dots, shadows;
  if (dot != clDefault) dots.emplace(ColorToRGB(dot));
  if (shadow != clDefault) shadows.emplace(ColorToRGB(shadow));
  TRect row{rect.Right - 3 * kGripCell, rect.Bottom - 3, rect.Right, rect.Bottom};
  for (; row.Left < row.Right; row.Left += kGripCell) {
    DrawOffice11GripDots(dc, row, false, dots ? HBRUSH(*dots) : HBRUSH(),
                         shadows ? HBRUSH(*shadows) : HBRUSH());
    OffsetRect(row, 0, -kGripCell);
  }
}

void DrawOffice11Arrow(HDC dc, const TRect& rect, bool down, bool enabled, bool selected) {
  const int room = down ? rect.Width() - 8 : rect.Height() - 6;
  const int size = std::max(3, (room - 1) / 2 + room % 2);
  const int length = 2 * size - 1;  // of the side opposite the tip
  TColor color = Office11Colors()[enabled ? ocText : ocDisabledText];
  if (enabled && selected && IsHighContrastWhite()) color = clWhite;

  const TSize box = down ? TSize{length, size} : TSize{size, length};
  const int x = (rect.Left + rect.Right - box.cx) / 2;
  const int y = (rect.Top + rect.Bottom - box.cy) / 2;
  const TPoint end = down ? TPoint{x + length - 1, y} : TPoint{x, y + length - 1};
  const TPoint triangle[] = {{x, y}, end, {x + size - 1, y + size - 1}};

  const HPEN pen = CreatePen(PS_SOLID, 1, ColorToRGB(color));
  const SolidBrush brush(ColorToRGB(color));
  const int saved = SaveDC(dc);
  SelectObject(dc, pen);
  SelectObject(dc, brush);
  Polygon(dc, triangle);
  RestoreDC(dc, saved);
  DeleteObject(pen);
}
