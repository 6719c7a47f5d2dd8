#include "BarBrushes.h"
#include "BarDrawing.h"
#include "Edges.h"
#include "SystemColors.h"
#include "SystemMetrics.h"
#include "TcxLookAndFeel.h"
#include "TdxBar.h"
#include "TdxBarBackgrounds.h"
#include "TdxBarControl.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "TdxDockControl.h"
#include "WindowPainting.h"

// Bar windows and docks: their grounds, frames and measures.

bool TdxBarPainter::UsesFlatSelection() {
  return IsFlat();
}

void TdxBarPainter::AssignLookAndFeel(TdxBarManager* manager, TcxLookAndFeel* target) {
  target->SetFromBarManagerStyle(manager->Style());
}

// --- Frames ---

TRect TdxBarPainter::CalcBarNonClientOffsets(TdxBar* bar, TdxBarDockingStyle style,
                                             bool withSizeGrip) {
  TdxBarControl* control = bar->Control();
  TRect offsets;
  if (style == dsNone) {
    const int width = GetFloatingBarBorderWidth();
    const int height = GetFloatingBarBorderHeight();
    offsets = {width, height, width, height};
    if (control && !control->HasCaption()) return offsets;
    offsets.Left += GetFloatingBarSideExtra();
    offsets.Right += GetFloatingBarSideExtra();
    offsets.Top += GetFloatingBarCaptionBandHeight() + GetFloatingBarTopExtra();
    offsets.Bottom += GetFloatingBarBottomExtra();
  } else if (bar->BorderStyle() == bbsSingle) {
    offsets = GetDockedBarNonClientOffsets();
    const int grip = control && control->HasGrip() ? GetGripBandSize() : GetNoGripBandSize();
    (IsVerticalDocking(style) ? offsets.Top : offsets.Left) += grip;
  } else {
    if (control && control->IsStatusBarStyle()) offsets.Top += GetStatusBarTopBandHeight();
    if (withSizeGrip) offsets.Right += GetSizeGripSize().cx;
  }
  return offsets;
}

TRect TdxBarPainter::GetDockedBarBorderOffsets() {
  const int size = GetDockedBarBorderSize();
  return {size, size, size, size};
}

int TdxBarPainter::GetFloatingBarBorderWidth() {
  return GetSystemMetrics(SM_CXFRAME);
}
int TdxBarPainter::GetFloatingBarBorderHeight() {
  return GetSystemMetrics(SM_CYFRAME);
}
int TdxBarPainter::GetFloatingBarCaptionHeight() {
  return GetSystemMetrics(SM_CYSMCAPTION);
}
TSize TdxBarPainter::GetCaptionButtonSize() {
  return {GetFloatingBarCaptionHeight(), GetFloatingBarCaptionHeight()};
}
TSize TdxBarPainter::GetSizeGripSize() {
  return {GetSystemMetrics(SM_CXHSCROLL), GetSystemMetrics(SM_CYHSCROLL)};
}

// --- Grounds ---

void TdxBarPainter::DrawBarControlBackground(TdxBarControl* control, HDC dc) {
  control->DrawBackground(dc, control->ClientRect(), control->GetBackgroundBrush());
}

void TdxBarPainter::DrawBarBackground(TdxBarControl* control, const BarFill& fill) {
  TdxBar* bar = control->Bar();
  if (HasNonEmptyGlyph(bar->BackgroundBitmap()))
    return PaintBackgroundRect(fill, bar->BackgroundBitmap());
  if (control->IsStatusBarStyle()) return FillStatusBarBackground(control, fill);
  if (bar->Color() != clDefault) return FillRectInColor(fill.dc, fill.rect, bar->Color());
  control->IsDocked() ? FillDockedBarBackground(control, fill)
                      : FillFloatingBarBackground(control, fill);
}

void TdxBarPainter::FillDockedBarBackground(TdxBarControl* control, const BarFill& fill) {
  BarFill below = fill;
  OffsetRect(below.origin, -control->Left(), -control->Top());
  control->DockControl()->FillBackground(fill.dc, fill.rect, below.origin, fill.brush, fill.color);
}
void TdxBarPainter::FillFloatingBarBackground(TdxBarControl* control, const BarFill& fill) {
  PaintBackgroundRect(fill, control->BarManager()->Backgrounds()->Bar());
}
void TdxBarPainter::FillDockBackground(TdxDockControl* dock, const BarFill& fill) {
  PaintBackgroundRect(fill, nullptr);
}
void TdxBarPainter::FillStatusBarBackground(TdxBarControl* control, const BarFill& fill) {
  PaintBackgroundRect(fill, nullptr);
}

HBRUSH TdxBarPainter::GetToolbarBackgroundBrush(TCustomdxBarControl*) {
  return GetSysColorBrush(COLOR_BTNFACE);
}
HBRUSH TdxBarPainter::GetManagerToolbarsBrush(TdxBarManager* manager) {
  return manager->Brushes().Get(bbrFlatToolbar);
}
HBRUSH TdxBarPainter::GetDownItemBrush(TCustomdxBarControl*) {
  return CheckerBrush();
}
HBRUSH TdxBarPainter::GetNormalItemBrush(TCustomdxBarControl*) {
  return GetSysColorBrush(COLOR_BTNFACE);
}
HBRUSH TdxBarPainter::GetSelectedItemBrush(TCustomdxBarControl*) {
  return GetSysColorBrush(COLOR_HIGHLIGHT);
}

// --- Lines between groups, the mark ---

void TdxBarPainter::DrawToolbarSeparator(TCustomdxBarControl* control, HDC dc, const TRect& rect,
                                         bool isHorizontal, HBRUSH brush) {
  control->DrawBackground(dc, rect, brush);
  TRect line = rect;
  const int margin = GetToolbarSeparatorMargin();
  (isHorizontal ? line.Top : line.Left) += margin;
  DrawEdge(dc, line, EDGE_ETCHED, isHorizontal ? BF_TOP : BF_LEFT);
}

TRect TdxBarPainter::GetBarMarkRect(TdxBarControl* control) {
  TRect rect = control->ClientRect();
  const int size = control->Metrics().markSize;
  control->IsRealVertical() ? rect.Top = rect.Bottom - size : rect.Left = rect.Right - size;
  return rect;
}

void TdxBarPainter::InvalidateBarMark(TdxBarControl* control) {
  if (!control->HandleAllocated()) return;
  const TRect rect = GetBarMarkRect(control);
  InvalidateRect(control->WindowHandle(), &rect, false);
}
