#include <algorithm>

#include "BarItemsLayout.h"
#include "BarRows.h"
#include "Guards.h"
#include "MenuButtons.h"
#include "Store.h"
#include "TdxBar.h"
#include "TdxBarControl.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "TdxDockControl.h"

// How a toolbar lays its items out: in one line, whose rest is behind the mark, or in rows.

namespace {

int SumOf(const std::vector<BarRow>& rows, int BarRow::*field) {
  int sum = 0;
  for (const BarRow& row : rows) sum += row.*field;
  return sum;
}
int GreatestOf(const std::vector<BarRow>& rows, int BarRow::*field) {
  return rows.empty() ? 0 : std::ranges::max(rows, {}, field).*field;
}

TSize ToSize(TdxBarDockingStyle style, int length, int thickness) {
  return IsVerticalDocking(style) ? TSize{thickness, length} : TSize{length, thickness};
}

constexpr int kWholeLine = 1'000'000;

// The mark stays where people can choose by it what the bar shows.
int LastingMarkSize(TdxBarControl* control, TdxBarDockingStyle style) {
  const bool hasMark = control->Bar()->ShowMark() && control->CanQuickCustomize() &&
                       control->GetPainter()->AllowsQuickCustomizing();
  return style != dsNone && hasMark ? control->Metrics().markSize : 0;
}

// Behind the last items, or in a row of their own.
void AddButtons(std::vector<BarRow>& rows, TSize extent, int available) {
  if (extent.cx == 0) return;
  if (rows.empty() || rows.back().length + extent.cx > available) rows.push_back({});
  rows.back().length += extent.cx;
  rows.back().thickness = std::max(rows.back().thickness, extent.cy);
}

}  // namespace

void TdxBarControl::CalcFontMetrics() {
  Inherited::CalcFontMetrics();
  Layout().metrics.markSize = GetPainter()->GetBarMarkSize();
  Layout().ForgetItemSizes();
}

void TdxBarControl::RecalcAll() {
  Layout().ForgetItemSizes();
  Inherited::RecalcAll();
}

int TdxBarControl::GetBorderWidth() {
  return GetPainter()->GetToolbarSeparatorSize();
}

TRect TdxBarControl::NonClientOffsets(TdxBarDockingStyle style) {
  return GetPainter()->CalcBarNonClientOffsets(bar_, style, HasSizeGrip());
}

bool TdxBarControl::IsFullSize() {
  return HasRows(DockingStyle());
}
bool TdxBarControl::HasRows(TdxBarDockingStyle style) const {
  return style == dsNone || bar_->MultiLine();
}

// --- Size ---

namespace {

std::vector<BarRowItem> ToRowItems(const std::vector<BarItemSize>& sizes, bool isVertical) {
  std::vector<BarRowItem> items;
  for (const auto& [link, size] : sizes) {
    items.push_back({.length = isVertical ? size.cy : size.cx,
                     .thickness = isVertical ? size.cx : size.cy,
                     .beginsGroup = !items.empty() && link->BeginGroup(),
                     .endsRow = link->Control()->EffectiveAlign() != TdxBarItemAlign::iaLeft});
  }
  return items;
}

}  // namespace

std::vector<BarRowItem> TdxBarControl::RowItems(TdxBarDockingStyle style) {
  // Where groups begin depends on what shows now: here all of it counts.
  TdxBarItemLinks* links = ItemLinks();
  const int shown = links->RecentItemCount();
  if (shown >= 0) links->SetRecentItemCount(-1);
  const ScopeExit restored([=] {
    if (shown >= 0) links->SetRecentItemCount(shown);
  });
  return ToRowItems(Layout().ItemSizes(), IsVerticalDocking(style));
}

std::vector<BarItemSize> TdxBarControl::VisibleSizes() {
  std::vector<BarItemSize> sizes = Layout().ItemSizes();
  if (ItemLinks()->VisibleItemCount() < ItemLinks()->CanVisibleItemCount())
    std::erase_if(sizes, [](const BarItemSize& each) { return each.link->VisibleIndex() < 0; });
  return sizes;
}

// As short as it can be.
int TdxBarControl::LeastLength(const std::vector<BarRowItem>& items, TdxBarDockingStyle style) {
  int length = items.empty() ? Metrics().textSize : items.front().length;
  const int buttons = menuButtons_->Extent(IsVerticalDocking(style)).cx;
  if (HasRows(style))
    for (const BarRowItem& item : items) length = std::max({length, item.length, buttons});
  else
    length += buttons;
  if (style != dsNone) return length;
  // Its caption has room for the buttons.
  constexpr int kLeastFloatingWidth = 51;
  const int close = HasCloseButton() ? GetPainter()->GetCaptionButtonSize().cx : 0;
  return std::max({length, Metrics().markSize + close, kLeastFloatingWidth});
}

TSize TdxBarControl::Measure(const std::vector<BarRowItem>& items, TdxBarDockingStyle style,
                             int length) {
  const int least = LeastLength(items, style);
  const bool hasRows = HasRows(style);
  const int available = hasRows ? std::max(length, least) : kWholeLine;
  auto rows = BreakIntoRows(items, {.available = available, .groupGap = GetBorderWidth()});
  AddButtons(rows, menuButtons_->Extent(IsVerticalDocking(style)), available);
  const int thickness = hasRows ? SumOf(rows, &BarRow::thickness) + SumOf(rows, &BarRow::gap)
                                : GreatestOf(rows, &BarRow::thickness);
  const int whole = hasRows ? GreatestOf(rows, &BarRow::length)
                            : SumOf(rows, &BarRow::length) + SumOf(rows, &BarRow::gap);
  return ToSize(style, std::max(least, std::min(whole, length)),
                std::max(thickness, Metrics().textSize));
}

int TdxBarControl::GetMinWidth(TdxBarDockingStyle style) {
  const auto items = RowItems(style);
  return IsVerticalDocking(style) ? Measure(items, style, kWholeLine).cx
                                  : LeastLength(items, style);
}
int TdxBarControl::GetMinHeight(TdxBarDockingStyle style) {
  const auto items = RowItems(style);
  return IsVerticalDocking(style) ? LeastLength(items, style)
                                  : Measure(items, style, kWholeLine).cy;
}
int TdxBarControl::GetMaxWidth(TdxBarDockingStyle style) {
  return CalcLayout(style, kWholeLine).cx;
}
int TdxBarControl::GetMaxHeight(TdxBarDockingStyle style) {
  return CalcLayout(style, kWholeLine).cy;
}

TSize TdxBarControl::CalcLayout(TdxBarDockingStyle style, int length) {
  return Measure(RowItems(style), style, length);
}

// The widest that is as high; else the highest.
TSize TdxBarControl::CalcFloatingLayoutForHeight(int height) {
  const auto items = RowItems(dsNone);
  const TSize whole = Measure(items, dsNone, kWholeLine);
  int least = LeastLength(items, dsNone);
  if (whole.cy >= height || whole.cx <= least) return whole;
  for (int most = whole.cx - 1; least < most;) {
    const int middle = (least + most + 1) / 2;
    Measure(items, dsNone, middle).cy >= height ? least = middle : most = middle - 1;
  }
  return Measure(items, dsNone, least);
}

TSize TdxBarControl::CalcSizeForStyle(TdxBarDockingStyle style) {
  // One that never floated shows all in a row.
  const int width = bar_->FloatClientWidth();
  const TSize size = CalcLayout(style, style == dsNone && width > 0 ? width : kWholeLine);
  const TRect offsets = NonClientOffsets(style);
  return {size.cx + offsets.Left + offsets.Right, size.cy + offsets.Top + offsets.Bottom};
}

int TdxBarControl::FrameLength(TdxBarDockingStyle style) {
  const TRect offsets = NonClientOffsets(style);
  return (IsVerticalDocking(style) ? offsets.Top + offsets.Bottom : offsets.Left + offsets.Right) +
         LastingMarkSize(this, style);
}
int TdxBarControl::GetMaxFrameLength(TdxBarDockingStyle style) {
  return GetMaxLength(style) + FrameLength(style);
}
int TdxBarControl::GetMinFrameLength(TdxBarDockingStyle style) {
  const bool needsMark = !HasRows(style) && LastingMarkSize(this, style) == 0;
  const int mark = needsMark ? Metrics().markSize : 0;
  return std::min(GetMinLength(style) + mark, GetMaxLength(style)) + FrameLength(style);
}
int TdxBarControl::GetFrameThickness(TdxBarDockingStyle style, int frameLength) {
  const TSize size = CalcLayout(style, frameLength - FrameLength(style));
  const TRect offsets = NonClientOffsets(style);
  return IsVerticalDocking(style) ? size.cx + offsets.Left + offsets.Right
                                  : size.cy + offsets.Top + offsets.Bottom;
}

// --- Places ---

// Where there is no room for all, what was used last stays.
void TdxBarControl::ShowRecentItems(int available) {
  TdxBarItemLinks* links = ItemLinks();
  if (!links->AllowsRecentItems() || IsCustomizing()) return;
  int fitting = 1;
  for (int tooMany = links->CanVisibleItemCount() + 1; fitting + 1 < tooMany;) {
    const int count = (fitting + tooMany) / 2;
    links->SetRecentItemCount(count);
    const auto rows = BreakIntoRows(ToRowItems(VisibleSizes(), IsRealVertical()),
                                    {.available = kWholeLine, .groupGap = GetBorderWidth()});
    (SumOf(rows, &BarRow::length) > available ? tooMany : fitting) = count;
  }
  links->SetRecentItemCount(fitting);
}

void TdxBarControl::PlaceItems() {
  ItemLinks()->SetRecentItemCount(-1);
  auto sizes = VisibleSizes();
  auto items = ToRowItems(sizes, IsRealVertical());
  const bool isFullSize = IsFullSize();
  const TRect& room = VisibleItemsRect();
  const int length = IsRealVertical() ? room.Height() : room.Width();
  const int buttons = isFullSize ? 0 : menuButtons_->Extent(IsRealVertical()).cx;
  BarRowRules rules{.available = length - buttons,
                    .groupGap = GetBorderWidth(),
                    .keepsGroups = isFullSize,
                    .cutsFirst = !isFullSize && CanCutFirstLink()};
  auto rows = BreakIntoRows(items, rules);
  const bool wasTruncated = isTruncated_;
  isTruncated_ = !isFullSize && rows.size() > 1;
  if (IsDocked() && HasMark()) {
    rules.available -= GetMarkSize();
    rows = BreakIntoRows(items, rules);
    isTruncated_ = !isFullSize && rows.size() > 1;
    if (isTruncated_) {
      ShowRecentItems(rules.available);
      sizes = VisibleSizes();
      items = ToRowItems(sizes, IsRealVertical());
      rows = BreakIntoRows(items, rules);
    }
  }
  // Its mark shows it.
  if (isTruncated_ != wasTruncated) GetPainter()->InvalidateBarMark(this);
  if (!isFullSize && !rows.empty()) {
    rows.resize(1);
    rows.front().thickness = IsRealVertical() ? room.Width() : room.Height();
  }
  int across = 0;
  for (const BarRow& row : rows) {
    // Buttons of the menu stand behind the last items, if there is room.
    const bool isLast = row.end == std::ssize(sizes);
    const int behind = isFullSize && isLast ? menuButtons_->Extent(IsRealVertical()).cx : 0;
    const bool fits = row.length + behind <= rules.available;
    PlaceRow(sizes, row, across + row.gap, rules.available - (fits ? behind : 0));
    across += row.gap + row.thickness;
  }
}

void TdxBarControl::PlaceRow(const std::vector<BarItemSize>& items, const BarRow& row, int across,
                             int available) {
  const TRect& room = VisibleItemsRect();
  int position = 0;
  for (int i = row.first; i < row.end; ++i) {
    const auto [link, size] = items[static_cast<std::size_t>(i)];
    if (!link->Control()) continue;  // a handler of a field has ended it
    if (i > row.first) position += GetGroupGap(link);
    int start = position;
    int end = start + (IsRealVertical() ? size.cy : size.cx);
    const int rest = std::max(available - end, 0);
    const TdxBarItemAlign align = link->Control()->EffectiveAlign();
    if (align != TdxBarItemAlign::iaLeft)
      end += align == TdxBarItemAlign::iaCenter ? rest / 2 : rest;
    if (align == TdxBarItemAlign::iaCenter) start += rest / 2;
    if (align == TdxBarItemAlign::iaRight) start += rest;
    // Rows of a bar at the side follow each other to the left, as turned lines of text do.
    link->SetItemRect(
        IsRealVertical()
            ? Bounds(room.Right - across - row.thickness + (row.thickness - size.cx) / 2,
                     room.Top + start, size.cx, end - start)
            : Bounds(room.Left + start, room.Top + across + (row.thickness - size.cy) / 2,
                     end - start, size.cy));
    link->SetRowHeight(row.thickness);
    position = end;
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
  for (TdxBarItemLink* link : links->VisibleLinks()) {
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
  const TRect client = Control()->ClientRect();
  const int mark = Control()->IsDocked() ? Control()->GetMarkSize() : 0;
  const bool isVertical = Control()->IsRealVertical();
  const bool beginsRow = (isVertical ? item.Top : item.Left) == 0;
  TRect line;
  if (isVertical)
    line = beginsRow ? Bounds(row.Right, 0, size, client.Height() - mark)
                     : Bounds(row.Left, item.Top - size, row.Width(), size);
  else
    line = beginsRow ? Bounds(0, row.Top - size, client.Width() - mark, size)
                     : Bounds(item.Left - size, row.Top, size, row.Height());
  AddSeparator({link->Control(), line, isVertical != beginsRow});
}
