#include "TcxCustomTabControl.h"
#include "TcxPCCustomPainter.h"
#include "cxGeometry.h"

// Where tabs are, in the control and under the mouse.

int TcxCustomTabControl::LastPaintedTab() const {
  return lastShownTab_ < 0 ? -1 : std::min(lastShownTab_, VisibleCount() - 1);
}

TRect TcxCustomTabControl::ToControl(const TRect& level) const {
  return IsVertical() ? RectTransposed(level) : level;
}

TRect TcxCustomTabControl::LevelRowBounds(int row) const {
  const TRect& rows = area_.RowBounds;
  const int thickness = RowThickness();
  const int step = thickness + RowSpacing();
  const int top = row < tabsAreaRowCount_ ? rows.Top + row * step
                                          : rows.Bottom - thickness - (rowCount_ - 1 - row) * step;
  return RectWithTopAndHeight(rows, top, thickness);
}

TRect TcxCustomTabControl::LevelTabBounds(int i) const {
  const TcxTab* tab = VisibleTab(i);
  const TRect adjustment = painter_->GetTabAdjustment(i);
  const bool isFar = tab->row_ >= tabsAreaRowCount_;
  return RectInflatedBySides(
      RectWithLeftAndWidth(LevelRowBounds(tab->row_), tab->start_, LengthOf(tab)), adjustment.Left,
      isFar ? adjustment.Bottom : adjustment.Top, adjustment.Right,
      isFar ? adjustment.Top : adjustment.Bottom);
}

TRect TcxCustomTabControl::TabBounds(int i) const {
  return ToControl(LevelTabBounds(i));
}

TRect TcxCustomTabControl::VisibleTabBounds(int i) const {
  if (i < FirstPaintedTab() || i > LastPaintedTab()) return {};
  const bool isNear = VisibleTab(i)->row_ < tabsAreaRowCount_;
  TRect visible;
  IntersectRect(visible, LevelTabBounds(i), isNear ? tabsAreaBounds_ : oppositeTabsAreaBounds_);
  return ToControl(visible);
}

int TcxCustomTabControl::TabAt(TPoint point) const {
  if (hideTabs_) return -1;
  for (int i = FirstPaintedTab(); i <= LastPaintedTab(); ++i)
    if (PtInRect(VisibleTabBounds(i), point) && painter_->IsPointInTab(i, point)) return i;
  return -1;
}

int TcxCustomTabControl::IndexOfTabAt(int x, int y) {
  const int i = TabAt({x, y});
  return i < 0 ? -1 : VisibleTab(i)->Index();
}
