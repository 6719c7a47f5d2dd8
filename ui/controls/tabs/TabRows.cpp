#include <limits>

#include "Guards.h"
#include "RowBalance.h"
#include "Store.h"
#include "Surely.h"
#include "TcxCustomTabControl.h"
#include "TcxPCCustomPainter.h"
#include "cxGeometry.h"

// How tabs are laid out. Measuring asks handlers, which may change or free anything, so it comes
// first; what follows only reckons.

namespace {
constexpr int kAllMeasured = std::numeric_limits<int>::max();
}

// Runs what calls handlers. One that fails must not leave tabs and pages half changed, so its error
// is shown at once. False when a handler has freed the control.
template <class Work>
bool TcxCustomTabControl::Guarded(Work work) {
  Surely(work);
  return !IsDying();
}

void TcxCustomTabControl::RequestLayoutFrom(int index) {
  measureFrom_ = std::min(measureFrom_, index);
  if (!painter_ || IsIn(csLoading) || IsDestroying() || tabs_->UpdateCount() > 0) return;
  layoutAgain_ = true;
  if (isLayingOut_) return;
  const MessageScope scope;
  {
    const ScopedValue running(isLayingOut_, true);
    // A handler that never lets it be is left alone.
    for (int pass = 0; layoutAgain_ && pass < 3; ++pass)
      if (!Guarded([this] { MeasureTabs(); })) return;
  }
  PlaceAgain();
}

void TcxCustomTabControl::MeasureTabs() {
  layoutAgain_ = false;
  const int height = painter_->CalculateRowHeight();
  if (IsDying()) return;
  // Slants depend on it.
  if (Store(rowHeight_, height)) measureFrom_ = 0;
  painter_->LayoutChanged();
  int first = std::exchange(measureFrom_, kAllMeasured);
  const ScopeExit failed([&] { measureFrom_ = std::min(measureFrom_, first); });
  for (int i = tabs_->VisibleTabs().PlaceOf(first); i < VisibleCount(); ++i) {
    const ObjectLink tab(VisibleTab(i));
    const TcxTab::Measures measures = Measure(tab.Get());
    if (IsDying()) return;
    if (!tab) continue;
    tab->measures_ = measures;
    tab->length_ = measures.length;
    tab->row_ = 0;
  }
  first = kAllMeasured;
  if (maxRotatedTabWidth_ > 0)
    maxRotatedTabWidth_ = std::max(maxRotatedTabWidth_, painter_->GetTabMinWidth(nullptr));
}

TcxTab::Measures TcxCustomTabControl::Measure(TcxTab* tab) {
  const int text = painter_->MeasureTabText(tab);
  if (IsDying()) return {};
  const int length = painter_->CalculateTabLength(tab, text);
  if (IsDying()) return {};
  return {length, painter_->GetTabMinWidth(tab), text};
}

// After a change that leaves the tabs as large as they were.
void TcxCustomTabControl::PlaceAgain() {
  if (!painter_ || IsIn(csLoading) || IsDestroying() || isLayingOut_) return;
  // It is done at the end of an update.
  if (tabs_->UpdateCount() > 0) return UpdateMainTab();
  const MessageScope scope;
  PlaceTabs();
  if (alignedRect_ != GetDisplayRect() && !Guarded([this] { Realign(); })) return;
  Invalidate();
  RefreshHotTracking();
}

void TcxCustomTabControl::PlaceTabs() {
  const int count = VisibleCount();
  tabsAreaBounds_ = oppositeTabsAreaBounds_ = {};
  rowCount_ = tabsAreaRowCount_ = 0;
  firstShownTab_ = std::clamp(firstShownTab_, 0, std::max(count - 1, 0));
  lastShownTab_ = -1;
  tabIndex_ = std::min(tabIndex_, tabs_->Count() - 1);
  UpdateMainTab();
  for (TabMark* mark : {&hotTab_, &pressedTab_, &downTab_, &focusedTab_})
    if (PlaceOf(*mark) < 0) *mark = nullptr;
  if (!CalculateTabsArea(true) || count == 0) return;
  multiLine_ ? PlaceRows() : PlaceSingleRow();
  if (lastShownTab_ < 0) return;  // no room
  if (rotate_) MeasureRotated();
  CalculateAreas();
  if (hotButton_ && !navigatorButtons_.Has(*hotButton_)) hotButton_.reset();
  if (pressedButton_ && !IsButtonEnabled(*pressedButton_)) {
    pressedButton_.reset();
    StopScrolling();
  }
}

void TcxCustomTabControl::UpdateMainTab() {
  mainTab_ =
      tabIndex_ < 0 ? -1 : std::min(tabs_->VisibleTabs().PlaceOf(tabIndex_), VisibleCount() - 1);
}

// False without room for any tab.
bool TcxCustomTabControl::CalculateTabsArea(bool allFit) {
  navigatorButtons_ = {};
  if (!multiLine_ && VisibleCount() > 0) {
    const bool hasArrows = !allFit && !options_.Has(pcoNoArrows);
    navigatorButtons_.Put(nbClose, options_.Has(pcoCloseButton));
    navigatorButtons_.Put(nbTopLeft, hasArrows);
    navigatorButtons_.Put(nbBottomRight, hasArrows);
    navigatorButtons_.Put(nbGoDialog, options_.Has(pcoGoDialog) &&
                                          (!allFit || options_.Has(pcoAlwaysShowGoDialogButton)));
  }
  area_ = painter_->CalculateTabsArea(navigatorButtons_);
  return area_.RowLength() >= 1;
}

int TcxCustomTabControl::TabSpacing() const {
  return painter_->GetTabsSpacing().tabs;
}
int TcxCustomTabControl::RowSpacing() const {
  return painter_->GetTabsSpacing().rows;
}

// Vertical captions that read upwards have the first tab at the bottom.
bool TcxCustomTabControl::IsReversed() const {
  const bool readsDown = options_.Has(pcoTopToBottomText);
  return IsVertical() ? !rotate_ && !readsDown : rotate_ && readsDown;
}

int TcxCustomTabControl::RowLengthOf(int first, int last) const {
  int length = (last - first) * TabSpacing();
  for (int i = first; i <= last; ++i) length += LengthOf(VisibleTab(i));
  return length;
}

// Puts tabs one after the other until the row is full, or all of them.
void TcxCustomTabControl::PlaceRow(int first, int last, bool all) {
  const int room = area_.RowLength();
  const int spacing = TabSpacing();
  const bool isReversed = IsReversed();
  int start = 0, end = 0;
  for (int i = first; i <= last && (all || i == first || start < room); ++i) {
    TcxTab* tab = VisibleTab(i);
    end = start + LengthOf(tab);
    tab->start_ = isReversed ? area_.RowBounds.Right - end : area_.RowBounds.Left + start;
    lastShownTab_ = i;
    start = end + spacing;
  }
  allTabsShown_ = end <= room && lastShownTab_ == VisibleCount() - 1;
}

void TcxCustomTabControl::PlaceSingleRow() {
  const int last = VisibleCount() - 1;
  rowCount_ = 1;
  tabsAreaRowCount_ = tabPosition_ == tpTop || tabPosition_ == tpLeft ? 1 : 0;
  PlaceRow(0, last, false);
  if (allTabsShown_) {
    firstShownTab_ = 0;
    keepsMainInView_ = true;
    return;
  }
  if (!CalculateTabsArea(false)) {
    rowCount_ = tabsAreaRowCount_ = 0;
    lastShownTab_ = -1;
    return;
  }
  if (keepsMainInView_ && mainTab_ >= 0) BringIntoView(mainTab_);
  // No room stays empty at the end.
  firstShownTab_ = std::min(firstShownTab_, FirstToShow(last));
  PlaceRow(firstShownTab_, last, false);
  keepsMainInView_ =
      mainTab_ == firstShownTab_ || (mainTab_ > firstShownTab_ && mainTab_ <= lastShownTab_ &&
                                     RowLengthOf(firstShownTab_, mainTab_) <= area_.RowLength());
}

// So that this tab is the last one in a full row.
int TcxCustomTabControl::FirstToShow(int last) const {
  const int spacing = TabSpacing();
  int first = last;
  int length = LengthOf(VisibleTab(last));
  while (first > 0) {
    length += spacing + LengthOf(VisibleTab(first - 1));
    if (length > area_.RowLength()) break;
    --first;
  }
  return first;
}

void TcxCustomTabControl::BringIntoView(int i) {
  firstShownTab_ = std::clamp(firstShownTab_, FirstToShow(i), i);
}

void TcxCustomTabControl::PlaceRows() {
  const int room = area_.RowLength();
  const int spacing = TabSpacing();
  const int count = VisibleCount();
  std::vector<int> lengths;
  for (int i = 0; i < count; ++i) {
    TcxTab* tab = VisibleTab(i);
    tab->length_ = tab->measures_.length;  // as before it was stretched
    lengths.push_back(LengthOf(tab));
  }

  std::vector<TabRow> rows;     // those that are done
  std::vector<TabRow> stretch;  // of tabs that can still move among them
  const auto finishStretch = [&] {
    if (!(rotate_ && raggedRight_)) stretch = BalanceRows(stretch, lengths, spacing, room);
    rows.insert(rows.end(), stretch.begin(), stretch.end());
    stretch.clear();
  };
  int used = 0;
  for (int i = 0; i < count; ++i) {
    const int length = lengths[i];
    if (length >= room) {
      // It has a row for itself, and is cut if it can be.
      finishStretch();
      TcxTab* tab = VisibleTab(i);
      if (!rotate_ && tab->measures_.minLength < room) tab->length_ = room;
      rows.push_back({i, i});
      continue;
    }
    if (stretch.empty() || used + length > room) {
      stretch.push_back({i, i - 1});
      used = 0;
    }
    stretch.back().last = i;
    used += length + spacing;
  }
  finishStretch();

  rowCount_ = static_cast<int>(rows.size());
  for (int n = 0; n < rowCount_; ++n) {
    const TabRow row = rows[n];
    if (rowCount_ > 1 && !rotate_ && !raggedRight_) StretchRow(row.first, row.last);
    PlaceRow(row.first, row.last, true);
    for (int i = row.first; i <= row.last; ++i) VisibleTab(i)->row_ = n;
  }
  firstShownTab_ = 0;
  keepsMainInView_ = true;
  OrderRows();
}

void TcxCustomTabControl::StretchRow(int first, int last) {
  const int free = area_.RowLength() - RowLengthOf(first, last);
  if (free <= 0) return;
  int sum = 0;
  for (int i = first; i <= last; ++i) sum += VisibleTab(i)->length_;
  int rest = free;
  for (int i = first; i <= last; ++i) {
    TcxTab* tab = VisibleTab(i);
    const int share =
        i == last || sum == 0 ? rest : static_cast<int>(std::int64_t{tab->length_} * free / sum);
    tab->length_ += share;
    rest -= share;
  }
}

// Which row comes where.
void TcxCustomTabControl::OrderRows() {
  const bool readsDown = options_.Has(pcoTopToBottomText);
  const bool isFar = tabPosition_ == tpBottom || tabPosition_ == tpRight;
  const bool isReversed =
      IsVertical() ? (!rotate_ && readsDown) != isFar : (rotate_ && !readsDown) != isFar;
  const auto exchange = [this] {
    for (int i = 0; i < VisibleCount(); ++i)
      VisibleTab(i)->row_ = rowCount_ - 1 - VisibleTab(i)->row_;
  };
  if (isReversed) exchange();
  tabsAreaRowCount_ = rowCount_;
  if (mainTab_ >= 0 && scrollOpposite_) {
    tabsAreaRowCount_ = VisibleTab(mainTab_)->row_ + 1;
  } else if (mainTab_ >= 0 && painter_->MovesSelectedRowToPage()) {
    const int shift = rowCount_ - 1 - VisibleTab(mainTab_)->row_;
    for (int i = 0; i < VisibleCount(); ++i)
      VisibleTab(i)->row_ = (VisibleTab(i)->row_ + shift) % rowCount_;
  }
  if (!isFar) return;
  exchange();
  tabsAreaRowCount_ = rowCount_ - tabsAreaRowCount_;
}

// Turned tabs are as wide as the widest one.
void TcxCustomTabControl::MeasureRotated() {
  const bool all = multiLine_ || options_.Has(pcoFixedTabWidthWhenRotated);
  rotatedTextWidth_ = rotatedThickness_ = 0;
  for (int i = all ? 0 : firstShownTab_; i <= (all ? VisibleCount() - 1 : lastShownTab_); ++i) {
    const TcxTab::Measures& measures = VisibleTab(i)->measures_;
    if (measures.length <= rotatedThickness_) continue;
    rotatedThickness_ = measures.length;
    rotatedTextWidth_ = measures.textWidth;
  }
  if (maxRotatedTabWidth_ > 0) rotatedThickness_ = std::min(rotatedThickness_, maxRotatedTabWidth_);
}

int TcxCustomTabControl::RowThickness() const {
  return rotate_ ? rotatedThickness_ : rowHeight_;
}

void TcxCustomTabControl::CalculateAreas() {
  const TRect& bounds = area_.Bounds;
  const TRect& rows = area_.RowBounds;
  const int spacing = RowSpacing();
  const int step = RowThickness() + spacing;
  const int near = tabsAreaRowCount_, far = rowCount_ - near;
  tabsAreaBounds_ = oppositeTabsAreaBounds_ = bounds;
  tabsAreaBounds_.Bottom =
      near == 0 ? bounds.Top
                : std::min(bounds.Bottom, rows.Top + near * step + area_.FirstRowShift - spacing);
  oppositeTabsAreaBounds_.Top =
      far == 0 ? bounds.Bottom
               : std::max(bounds.Top, rows.Bottom + spacing + area_.LastRowShift - far * step);
  if (near == 0 || far == 0) return;
  // The rows beside the page's own side come first.
  if (tabPosition_ == tpTop || tabPosition_ == tpLeft)
    oppositeTabsAreaBounds_.Top =
        std::min(bounds.Bottom,
                 std::max(oppositeTabsAreaBounds_.Top, tabsAreaBounds_.Bottom + area_.RowSpacing));
  else
    tabsAreaBounds_.Bottom =
        std::max(bounds.Top,
                 std::min(tabsAreaBounds_.Bottom, oppositeTabsAreaBounds_.Top - area_.RowSpacing));
}

int TcxCustomTabControl::GetSizeForAllTabs() {
  if (VisibleCount() == 0) return 0;
  const Alive alive(this);
  RequestLayout();
  if (!alive || VisibleCount() == 0) return 0;
  const ScopedValue buttons(navigatorButtons_, TcxPCNavigatorButtons());
  const ScopedValue area(area_, TcxPCTabsAreaInfo());
  CalculateTabsArea(true);
  int length = (VisibleCount() - 1) * TabSpacing();
  for (int i = 0; i < VisibleCount(); ++i)
    length += rotate_ ? rowHeight_ : VisibleTab(i)->measures_.length;
  return (IsVertical() ? Height() : Width()) - area_.RowLength() + length;
}
