#include <algorithm>

#include "BarItemsLayout.h"
#include "TdxBar.h"
#include "TdxBarControl.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"

// How a toolbar measures its items and lays them out: so far in one line.

namespace {

// What a line of items needs, along the bar and across.
struct LineSize {
  int length = 0;
  int thickness = 0;
};

LineSize MeasureLine(TdxBarControl* bar, TdxBarDockingStyle style) {
  LineSize size;
  TdxBarItemLinks* links = bar->ItemLinks();
  for (int i = 0; i < links->VisibleItemCount(); ++i) {
    TdxBarItemLink* link = links->VisibleItem(i);
    link->CreateControl();
    TdxBarItemControl* control = link->Control();
    if (!control) continue;
    const int width = control->CalcLayoutWidth();
    const int height = control->CalcLayoutHeight();
    const bool isVertical = IsVerticalDocking(style);
    size.length += bar->GetGroupGap(link) + (isVertical ? height : width);
    size.thickness = std::max(size.thickness, isVertical ? width : height);
  }
  const int empty = bar->Metrics().textSize;
  return {std::max(size.length, empty), std::max(size.thickness, empty)};
}

}  // namespace

void TdxBarControl::CalcFontMetrics() {
  Inherited::CalcFontMetrics();
  Layout().metrics.markSize = GetPainter()->GetBarMarkSize();
}

int TdxBarControl::GetBorderWidth() {
  return GetPainter()->GetToolbarSeparatorSize();
}

TRect TdxBarControl::NonClientOffsets(TdxBarDockingStyle style) {
  return GetPainter()->CalcBarNonClientOffsets(bar_, style, HasSizeGrip());
}

bool TdxBarControl::IsFullSize() {
  return !IsDocked() || bar_->MultiLine();
}

int TdxBarControl::GetMinWidth(TdxBarDockingStyle style) {
  return IsVerticalDocking(style) ? MeasureLine(this, style).thickness : Metrics().textSize;
}
int TdxBarControl::GetMinHeight(TdxBarDockingStyle style) {
  return IsVerticalDocking(style) ? Metrics().textSize : MeasureLine(this, style).thickness;
}
int TdxBarControl::GetMaxWidth(TdxBarDockingStyle style) {
  const LineSize line = MeasureLine(this, style);
  return IsVerticalDocking(style) ? line.thickness : line.length;
}
int TdxBarControl::GetMaxHeight(TdxBarDockingStyle style) {
  const LineSize line = MeasureLine(this, style);
  return IsVerticalDocking(style) ? line.length : line.thickness;
}

TSize TdxBarControl::CalcLayout(TdxBarDockingStyle style, int length) {
  const LineSize line = MeasureLine(this, style);
  const int used = std::min(length, line.length);
  return IsVerticalDocking(style) ? TSize{line.thickness, used} : TSize{used, line.thickness};
}
TSize TdxBarControl::CalcLayoutForHeight(TdxBarDockingStyle style, int height) {
  return CalcLayout(style, height);
}
TSize TdxBarControl::CalcSizeForStyle(TdxBarDockingStyle style) {
  const TSize size = CalcLayout(style, GetMaxLength(style));
  const TRect offsets = NonClientOffsets(style);
  return {size.cx + offsets.Left + offsets.Right, size.cy + offsets.Top + offsets.Bottom};
}

int TdxBarControl::GetMaxFrameLength(TdxBarDockingStyle style) {
  const TSize size = CalcSizeForStyle(style);
  return IsVerticalDocking(style) ? size.cy : size.cx;
}
int TdxBarControl::GetMinFrameLength(TdxBarDockingStyle style) {
  return GetMaxFrameLength(style) - GetMaxLength(style) + GetMinLength(style) + Metrics().markSize;
}

void TdxBarControl::CalcItemRects() {
  TdxBarItemLinks* links = ItemLinks();
  const TRect& room = VisibleItemsRect();
  const bool isVertical = IsRealVertical();
  int position = isVertical ? room.Top : room.Left;
  int end = isVertical ? room.Bottom : room.Right;
  isTruncated_ =
      links->VisibleItemCount() > 1 && position + MeasureLine(this, DockingStyle()).length > end;
  if (HasMark()) end -= GetMarkSize();
  for (int i = 0; i < links->VisibleItemCount(); ++i) {
    TdxBarItemLink* link = links->VisibleItem(i);
    link->CreateControl();
    TdxBarItemControl* control = link->Control();
    if (!control) continue;
    const int width = control->CalcLayoutWidth();
    const int height = control->CalcLayoutHeight();
    position += GetGroupGap(link);
    if (i > 0 && position + (isVertical ? height : width) > end) break;
    const TRect rect =
        isVertical ? Bounds(room.Left + (room.Width() - width) / 2, position, width, height)
                   : Bounds(position, room.Top + (room.Height() - height) / 2, width, height);
    link->SetItemRect(rect);
    link->SetRowHeight(isVertical ? room.Width() : room.Height());
    position += isVertical ? height : width;
  }
}

TRect TdxBarControl::GetItemRect(TdxBarItemControl* control) {
  TRect rect = control->Bounds();
  if (rect.IsEmpty()) return rect;
  const int thickness = control->ItemLink()->RowHeight();
  if (IsRealVertical()) {
    rect.Left -= (thickness - rect.Width()) / 2;
    rect.Right = rect.Left + thickness;
  } else {
    rect.Top -= (thickness - rect.Height()) / 2;
    rect.Bottom = rect.Top + thickness;
  }
  return rect;
}

// --- View info ---

void TdxBarControlViewInfo::Calculate() {
  Inherited::Calculate();
  TdxBarItemLinks* links = Control()->ItemLinks();
  if (!links || !Control()->HandleAllocated()) return;
  Control()->CalcItemsRect();
  for (int i = 0; i < links->VisibleItemCount(); ++i) {
    TdxBarItemLink* link = links->VisibleItem(i);
    if (!link->Control()) continue;
    AddItemControl(link->Control());
    link->Control()->ViewInfo()->SetBounds(link->ItemRect());
    CalcSeparatorInfo(link);
    if (IsLastItem(link->Control())) break;
  }
}

void TdxBarControlViewInfo::CalcSeparatorInfo(TdxBarItemLink* link) {
  if (CanShowSeparators() && !link->ItemRect().IsEmpty() && Control()->GetGroupGap(link) > 0)
    AddSeparatorOf(link, link->ItemRect());
}

void TdxBarControlViewInfo::AddSeparatorOf(TdxBarItemLink* link, const TRect& item) {
  const int size = Control()->GetBorderWidth();
  const TRect row = Control()->GetItemRect(link->Control());
  const bool isHorizontal = Control()->IsRealVertical();
  AddSeparator({link->Control(),
                isHorizontal ? Bounds(row.Left, item.Top - size, row.Width(), size)
                             : Bounds(item.Left - size, row.Top, size, row.Height()),
                isHorizontal});
}
