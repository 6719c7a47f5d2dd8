#include "TdxRibbonGroupBarControlViewInfo.h"

#include "BarSkinParts.h"
#include "TdxBarItemLinks.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonBarPainter.h"
#include "TdxRibbonGroupBarControl.h"
#include "TdxStream.h"

TdxRibbonGroupBarControl* TdxRibbonGroupBarControlViewInfo::Group() const {
  return static_cast<TdxRibbonGroupBarControl*>(Control());
}

// --- Layout ---

void TdxRibbonGroupBarControlViewInfo::Calculate() {
  constexpr int kRows = 3;
  Clear();
  isCollapsed_ = false;
  TdxBarItemLinks* links = Group()->ItemLinks();
  for (int i = 0; i < links->VisibleItemCount(); ++i) {
    TdxBarItemLink* link = links->VisibleItem(i);
    link->CreateControl();
    if (link->Control()) AddItemControl(link->Control());
  }
  IdxRibbonGroupLayoutHost& host = *this;
  calculator_ = std::make_unique<TdxRibbonGroupLayoutCalculator>(
      host, Group()->GetRibbon()->GetGroupRowHeight(), kRows);
  calculator_->PrepareLayout();
  calculator_->ArrangeItems();
}

void TdxRibbonGroupBarControlViewInfo::Collapse() {
  isCollapsed_ = true;
  TdxCustomRibbon* ribbon = Group()->GetRibbon();
  contentSize_ = {ribbon->GroupsPainter()->GetCollapsedGroupWidth(Group()),
                  ribbon->GetGroupHeight()};
  ClearSeparators();
  for (TdxBarItemControl* control : ItemControls()) control->ViewInfo()->SetBounds({});
}

void TdxRibbonGroupBarControlViewInfo::FinishCalculation() {
  for (TdxBarItemControl* control : ItemControls()) {
    control->ItemLink()->SetItemRect(control->Bounds());
    control->ItemLink()->SetRowHeight(control->Bounds().Height());
    control->CalcDrawParams();
    control->CalcParts();
    control->SetShownInView(!control->Bounds().IsEmpty());
  }
  Group()->Invalidate();
}

TSize TdxRibbonGroupBarControlViewInfo::GetNonContentSize() {
  if (isCollapsed_) return {};
  const TRect offsets = Group()->NonClientOffsets(dsTop);
  return {offsets.Left + offsets.Right, offsets.Top + offsets.Bottom};
}
TSize TdxRibbonGroupBarControlViewInfo::GetGroupSize() {
  const TSize frame = GetNonContentSize();
  return {contentSize_.cx + frame.cx, contentSize_.cy + frame.cy};
}

TdxRibbonGroupBarControlViewInfo::Arrangement TdxRibbonGroupBarControlViewInfo::GetArrangement()
    const {
  Arrangement arrangement{.items = {},
                          .separators = Separators(),
                          .contentSize = contentSize_,
                          .isCollapsed = isCollapsed_};
  for (TdxBarItemControl* control : ItemControls())
    arrangement.items.push_back({control->Bounds(), control->ViewInfo()->GetViewLevel()});
  return arrangement;
}

void TdxRibbonGroupBarControlViewInfo::SetArrangement(const Arrangement& value) {
  ClearSeparators();
  for (const Separator& separator : value.separators)
    TCustomdxBarControlViewInfo::AddSeparator(separator);
  contentSize_ = value.contentSize;
  isCollapsed_ = value.isCollapsed;
  for (std::size_t i = 0; i < value.items.size(); ++i) {
    TdxBarItemControlViewInfo* item = ItemControls()[i]->ViewInfo();
    item->SetBounds(value.items[i].bounds);
    item->SetViewLevel(value.items[i].level);
  }
}

// --- Key tips ---

TRect TdxRibbonGroupBarControlViewInfo::ShownWindowRect() const {
  if (!Group()->HandleAllocated() || !IsWindowVisible(Group()->WindowHandle()))
    throw EdxException("The group cannot be seen");
  return GetWindowRect(Group()->WindowHandle());
}

int TdxRibbonGroupBarControlViewInfo::GetRowKeyTipBaseLine(int row) {
  const TRect window = ShownWindowRect();
  const TRect frame = Group()->NonClientOffsets(dsTop);
  const int first = window.Top + frame.Top;
  const int last = Group()->GetRibbon()->GetCaptionRect(window, bspBar).Top;
  switch (row) {
    case 0:
      return first;
    case 1:
      return (first + last) / 2;
    case 2:
      return last;
    default:
      throw EdxException("A group has three rows");
  }
}

int TdxRibbonGroupBarControlViewInfo::GetBottomKeyTipBaseLine() {
  constexpr int kBelowCaption = 2;
  return ShownWindowRect().Bottom - kBelowCaption;
}

// --- What the calculator asks and says ---

IdxBarItemControlViewInfo* TdxRibbonGroupBarControlViewInfo::GetItemViewInfo(int index) {
  return ItemControls()[static_cast<std::size_t>(index)]->ViewInfo();
}
int TdxRibbonGroupBarControlViewInfo::GetMinContentWidth() {
  return Group()->GetRibbon()->GroupsPainter()->GetGroupCaptionMinWidth(Group());
}
IdxRibbonGroupLayoutHost::SpacingInfo TdxRibbonGroupBarControlViewInfo::GetSpacingInfo() {
  return {.spacing = Group()->GetRibbon()->GetPartSize(bspGroupButton), .left = 2, .right = 2};
}
void TdxRibbonGroupBarControlViewInfo::AddSeparator(int index, const TRect& rect) {
  TCustomdxBarControlViewInfo::AddSeparator(
      {ItemControls()[static_cast<std::size_t>(index)], rect, false});
}
