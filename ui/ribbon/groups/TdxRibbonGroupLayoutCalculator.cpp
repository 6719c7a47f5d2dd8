#include "TdxRibbonGroupLayoutCalculator.h"

#include <algorithm>

#include "RibbonGroupArrangement.h"

namespace {

// The largest appearance above a level; ivlDefault when there is none.
TdxBarItemViewLevel NextLevel(TdxBarItemViewLevels allowed, int from) {
  for (int level = from; level < ivlDefault; ++level)
    if (allowed.Has(static_cast<TdxBarItemViewLevel>(level)))
      return static_cast<TdxBarItemViewLevel>(level);
  return ivlDefault;
}

}  // namespace

void TdxRibbonGroupLayoutCalculator::PrepareLayout() {
  items_ = {};
  sequences_.clear();
  for (int i = 0; i < host_.GetItemControlCount(); ++i) items_.Add(host_.GetItemViewInfo(i));
  for (int i = 0; i < items_.Count(); ++i) {
    items_[i].SetBounds({});
    if (auto* columns = Supports<IdxBarMultiColumnItemControlViewInfo>(&items_[i])) {
      columns->SetCollapsed(false);
      columns->SetColumnCount(columns->GetMaxColumnCount());
    }
  }
  items_.CalcButtonGroupPlaces();
  for (int i = 0; i < items_.Count(); ++i)
    items_[i].SetViewLevel(items_[i].GetButtonGroupPlace() == bgplNone
                               ? NextLevel(items_[i].GetAllowedViewLevels(), ivlLargeIconWithText)
                               : items_[i].GetViewLevelForButtonGroup());
}

void TdxRibbonGroupLayoutCalculator::ArrangeItems() {
  RibbonGroupArrangement arrangement(items_, host_, rowHeight_, rowCount_);
  contentWidth_ = arrangement.Run();
  columns_ = arrangement.Columns();
}

// --- Items with several columns ---

bool TdxRibbonGroupLayoutCalculator::CollapseMultiColumnItem() {
  for (int i = items_.Count() - 1; i >= 0; --i) {
    auto* columns = ExpandedColumns(items_[i]);
    if (!columns || !columns->CanCollapse()) continue;
    columns->SetCollapsed(true);
    ArrangeItems();
    return true;
  }
  return false;
}

bool TdxRibbonGroupLayoutCalculator::NarrowMultiColumnItem() {
  for (int i = items_.Count() - 1; i >= 0; --i) {
    auto* columns = ExpandedColumns(items_[i]);
    if (!columns || columns->GetColumnCount() <= columns->GetMinColumnCount()) continue;
    columns->SetColumnCount(columns->GetColumnCount() - 1);
    ArrangeItems();
    return true;
  }
  return false;
}

// --- Large items become small ---

void TdxRibbonGroupLayoutCalculator::PrepareReduction() {
  sequences_.clear();
  for (int index = 0;;) {
    Sequence sequence = BuildSequence(index);
    if (sequence.empty()) break;
    sequences_.push_back(std::move(sequence));
  }
  nextOneRowItem_ = items_.Count() - 1;
}

bool TdxRibbonGroupLayoutCalculator::ReduceToLevel(TdxBarItemViewLevel level) {
  if (level == ivlSmallIconWithText) return ReduceWholeGroupHeight();
  if (ReduceOneRowHeight(level)) return true;
  nextOneRowItem_ = items_.Count() - 1;  // the next level begins at the right again
  return false;
}

// Goes to the next large item that can become small, or past the small row before it. Answers the
// number of such rows.
int TdxRibbonGroupLayoutCalculator::FindSequenceStart(int& index) const {
  while (index < items_.Count()) {
    if (items_.IsFixedFullHeight(index)) {
      ++index;
      continue;
    }
    const auto row = items_.SkipRow(index);
    if (row.skipped && row.hasFullHeight) continue;
    if (row.skipped) return 1;
    if (items_.IsFullHeight(index)) return 0;
    ++index;
    return 1;
  }
  return 0;
}

// Large items with the small rows between them, up to one that must begin a column.
TdxRibbonGroupLayoutCalculator::Sequence TdxRibbonGroupLayoutCalculator::BuildSequence(
    int& index) const {
  Sequence result;
  while (result.empty() && index < items_.Count()) {
    int rows = FindSequenceStart(index);
    if (index == items_.Count()) break;
    if (items_.IsFullHeight(index) && !items_.IsFixedFullHeight(index)) {
      result.push_back({&items_[index++], rows, 0});
      rows = 0;
    }
    while (index < items_.Count() && !items_.IsFixedFullHeight(index) &&
           !items_.BeginsColumn(index)) {
      const auto row = items_.SkipRow(index);
      if (row.hasFullHeight) break;
      if (row.skipped) {
        ++rows;
        continue;
      }
      if (items_.IsFullHeight(index)) {
        if (!result.empty()) result.back().after = rows;
        result.push_back({&items_[index], rows, 0});
        rows = 0;
      } else {
        ++rows;
      }
      ++index;
    }
    if (!result.empty() && rows > 0) result.back().after = rows;
  }
  return result;
}

bool TdxRibbonGroupLayoutCalculator::SavesColumn(const LargeItem& large) const {
  return FreeRows(large.before) + FreeRows(large.after) >= FreeRows(large.before + large.after + 1);
}

// The last large item, and those before it that then fit into the same column.
bool TdxRibbonGroupLayoutCalculator::ReduceSequence(Sequence& sequence) const {
  if (sequence.empty() || (sequence.size() == 1 && !SavesColumn(sequence.back()))) return false;
  int rowsBetween = 0;
  do {
    const LargeItem last = sequence.back();
    sequence.pop_back();
    last.item->SetViewLevel(NextLevel(last.item->GetAllowedViewLevels(), ivlSmallIconWithText));
    if (sequence.empty()) break;
    rowsBetween = sequence.back().after;
    sequence.back().after += last.after + 1;
  } while (rowsBetween == 0 && SavesColumn(sequence.back()));
  return true;
}

bool TdxRibbonGroupLayoutCalculator::ReduceWholeGroupHeight() {
  while (!sequences_.empty()) {
    Sequence& sequence = sequences_.back();
    const Sequence former = sequence;
    const int formerWidth = contentWidth_;
    if (!ReduceSequence(sequence)) {
      sequences_.pop_back();
      continue;
    }
    ArrangeItems();
    if (contentWidth_ <= formerWidth) return true;
    // A text beside its icon can be wider than one below it: the item stays large.
    for (const LargeItem& large : former) large.item->SetViewLevel(ivlLargeIconWithText);
    sequence = former;
    sequence.pop_back();
    ArrangeItems();
  }
  return false;
}

// --- Small items lose their text ---

bool TdxRibbonGroupLayoutCalculator::ReduceOneRowHeight(TdxBarItemViewLevel level) {
  while (true) {
    while (nextOneRowItem_ >= 0 && items_.IsFullHeight(nextOneRowItem_)) --nextOneRowItem_;
    if (nextOneRowItem_ < 0) return false;
    const int last = nextOneRowItem_;
    int first = last;
    while (first > 0 && columns_[first - 1] == columns_[last]) --first;
    nextOneRowItem_ = first - 1;
    std::vector<TdxBarItemViewLevel> former;
    for (int i = first; i <= last; ++i) former.push_back(items_[i].GetViewLevel());
    const int formerWidth = contentWidth_;
    if (!ReduceColumn(first, last, level)) continue;
    ArrangeItems();
    if (contentWidth_ < formerWidth) return true;
    // The group is as wide as its caption: nothing is won by losing the texts.
    for (int i = first; i <= last; ++i)
      items_[i].SetViewLevel(former[static_cast<std::size_t>(i - first)]);
    ArrangeItems();
  }
}

// Only items whose width makes the column as wide as it is.
bool TdxRibbonGroupLayoutCalculator::ReduceColumn(int first, int last, TdxBarItemViewLevel level) {
  int width = 0;
  int target = 0;
  std::vector<int> candidates;
  for (int i = first; i <= last;) {
    int rowWidth = 0;
    int rowTarget = 0;
    if (items_.IsInSharedRow(i)) {
      const int row = items_[i].GetRow();
      for (; i <= last && items_[i].GetRow() == row; ++i) rowWidth += items_.Width(i);
      rowTarget = rowWidth;
    } else {
      rowTarget = rowWidth = items_.Width(i);
      if (items_[i].GetViewLevel() < level && items_[i].GetAllowedViewLevels().Has(level)) {
        rowTarget = items_[i].GetWidthForViewLevel(level);
        candidates.push_back(i);
      }
      ++i;
    }
    width = std::max(width, rowWidth);
    target = std::max(target, rowTarget);
  }
  bool changed = false;
  for (const int i : candidates) {
    if (items_[i].GetWidthForViewLevel(level) >= width || items_.Width(i) <= target) continue;
    items_[i].SetViewLevel(level);
    changed = true;
  }
  return changed;
}
