#include <algorithm>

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
#include "ThemeManager.h"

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
    if (control && control->IsPopupControl()) return offsets;
    offsets.Left += GetFloatingBarSideExtra();
    offsets.Right += GetFloatingBarSideExtra();
    offsets.Top += GetFloatingBarCaptionBandHeight() + GetFloatingBarTopExtra();
    offsets.Bottom += GetFloatingBarBottomExtra();
  } else if (bar->BorderStyle() == bbsSingle) {
    offsets = GetDockedBarNonClientOffsets();
    const int grip = control && control->HasGrip() ? GetGripBandSize() : GetNoGripBandSize();
    (IsVerticalDocking(style) ? offsets.Top : offsets.Left) += grip;
  } else {
    if (control && control->IsStatusBarStyle()) {
      const TRect border = GetStatusBarBorderOffsets();
      offsets = {border.Left, std::max(GetStatusBarTopBandHeight(), border.Top), border.Right,
                 border.Bottom};
    }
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
  TSize size;
  if (UsesNativeBackground() && GetThemePartSize(CachedThemeHandle(tcStatus), SP_GRIPPER, 1, size))
    return size;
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
  if (control->IsStatusBarStyle() && !HasNonEmptyGlyph(control->BarManager()->Backgrounds()->Bar()))
    return FillStatusBarBackground(control, fill);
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
  const HTHEME status = UsesNativeBackground() ? CachedThemeHandle(tcStatus) : HTHEME();
  if (!status) return PaintBackgroundRect(fill, nullptr);
  DrawThemeBackground(status, fill.dc, SP_BACKGROUND, 1, fill.origin, &fill.rect);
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

// --- Lines between groups ---

void TdxBarPainter::DrawToolbarSeparator(TCustomdxBarControl* control, HDC dc, const TRect& rect,
                                         bool isHorizontal, HBRUSH brush) {
  control->DrawBackground(dc, rect, brush);
  TRect line = rect;
  (isHorizontal ? line.Top : line.Left) += GetToolbarSeparatorMargin();
  DrawEdge(dc, line, EDGE_ETCHED, isHorizontal ? BF_TOP : BF_LEFT);
}

// --- A bar that acts as a status bar ---

void TdxBarPainter::FillStatusBarTopBand(TdxBarControl* control, HDC dc, const TRect& rect,
                                         HBRUSH brush) {
  control->DrawBackground(dc, RectWithHeight(rect, GetStatusBarTopBandHeight()), brush);
}

void TdxBarPainter::DrawStatusBarSizeGrip(TdxBarControl* control, HDC dc, const TRect& rect,
                                          HBRUSH brush) {
  const TRect border = GetStatusBarBorderOffsets();
  const TSize size = GetSizeGripSize();
  const int right = rect.Right - border.Right;
  const int bottom = rect.Bottom - border.Bottom;
  const TRect grip{right - size.cx, std::max(bottom - size.cy, rect.Top + border.Top), right,
                   bottom};
  control->DrawBackground(dc, grip, brush);
  DrawSizeGrip(dc, grip);
}

void TdxBarPainter::DrawSizeGrip(HDC dc, const TRect& rect) {
  const HTHEME status = UsesNativeBackground() ? CachedThemeHandle(tcStatus) : HTHEME();
  status ? void(DrawThemeBackground(status, dc, SP_GRIPPER, 1, rect))
         : DrawClassicSizeGrip(dc, rect);
}

// --- The popup that lists a bar's items ---

TRect TdxBarPainter::CalcQuickCustItemCheckRect(Params, bool, TRect& row) {
  const TRect check = RectWithWidth(row, row.Height());
  row.Left = check.Right;
  return check;
}
