#include "RibbonGroupItems.h"

namespace {

bool IsInsideButtonGroup(TdxButtonGroupPlace place) {
  return place == bgplMiddle || place == bgplLast;
}

}  // namespace

IdxBarMultiColumnItemControlViewInfo* ExpandedColumns(IdxBarItemControlViewInfo& item) {
  auto* columns = Supports<IdxBarMultiColumnItemControlViewInfo>(&item);
  return columns && !columns->GetCollapsed() ? columns : nullptr;
}

int RibbonGroupItems::Width(int index) const {
  IdxBarItemControlViewInfo& item = (*this)[index];
  return item.GetWidthForViewLevel(item.GetViewLevel());
}

bool RibbonGroupItems::IsFullHeight(int index) const {
  IdxBarItemControlViewInfo& item = (*this)[index];
  return item.GetViewLevel() == ivlLargeIconWithText || ExpandedColumns(item);
}

bool RibbonGroupItems::IsFixedFullHeight(int index) const {
  IdxBarItemControlViewInfo& item = (*this)[index];
  return item.GetAllowedViewLevels() == TdxBarItemViewLevels{ivlLargeIconWithText} ||
         ExpandedColumns(item);
}

bool RibbonGroupItems::BeginsColumn(int index) const {
  IdxBarItemControlViewInfo& item = (*this)[index];
  return item.GetBeginGroup() || (item.GetPosition() == ipBeginsNewColumn &&
                                  !IsInsideButtonGroup(item.GetButtonGroupPlace()));
}

bool RibbonGroupItems::ContinuesRow(int index) const {
  IdxBarItemControlViewInfo& item = (*this)[index];
  return IsInsideButtonGroup(item.GetButtonGroupPlace()) ||
         (index > 0 && item.GetPosition() == ipContinuesRow && !BeginsColumn(index));
}

bool RibbonGroupItems::IsInSharedRow(int index) const {
  if (ContinuesRow(index) || (*this)[index].GetButtonGroupPlace() == bgplFirst) return true;
  const int next = index + 1;
  return next < Count() && (*this)[next].GetPosition() == ipContinuesRow && !BeginsColumn(next);
}

RibbonGroupItems::SkippedRow RibbonGroupItems::SkipRow(int& index) const {
  if (!IsInSharedRow(index)) return {};
  SkippedRow result{.skipped = true};
  do {
    result.hasFullHeight |= IsFullHeight(index);
  } while (++index < Count() && ContinuesRow(index));
  return result;
}

// --- Buttons that share a frame ---

TdxBarButtonGroupPosition RibbonGroupItems::ButtonGroupPosition(int index) const {
  return IsFixedFullHeight(index) ? bgpNone : (*this)[index].GetPositionInButtonGroup();
}

bool RibbonGroupItems::NextJoinsButtonGroup(int index) const {
  const int next = index + 1;
  return next < Count() && ButtonGroupPosition(next) == bgpMember && !(*this)[next].GetBeginGroup();
}

void RibbonGroupItems::CalcButtonGroupPlaces() {
  TdxButtonGroupPlace previous = bgplNone;
  for (int i = 0; i < Count(); ++i) {
    TdxButtonGroupPlace place = bgplNone;
    switch (ButtonGroupPosition(i)) {
      case bgpStart:
        place = NextJoinsButtonGroup(i) ? bgplFirst : bgplSingle;
        break;
      case bgpMember:
        if ((previous == bgplFirst || previous == bgplMiddle) && !(*this)[i].GetBeginGroup())
          place = NextJoinsButtonGroup(i) ? bgplMiddle : bgplLast;
        break;
      case bgpNone:
        break;
    }
    (*this)[i].SetButtonGroupPlace(place);
    previous = place;
  }
}
