#include "TdxBarItemControlViewInfo.h"

#include "Guards.h"
#include "TCustomdxBarControl.h"
#include "TdxBarItem.h"
#include "TdxBarItemLink.h"
#include "TdxStream.h"

namespace {

// The smallest appearance.
TdxBarItemViewLevel HighestLevel(TdxBarItemViewLevels levels) {
  for (const auto level : {ivlControlOnly, ivlSmallIcon, ivlSmallIconWithText})
    if (levels.Has(level)) return level;
  return ivlLargeIconWithText;
}

}  // namespace

void TdxBarItemControlViewInfo::Create(TdxBarItemControl* control) {
  CreateOwned(nullptr);
  control_ = control;
  const TdxBarItemViewLevels possible = control->GetPossibleViewLevels();
  if (possible.IsEmpty())
    throw EdxException(std::string(control->ClassName()) + ".GetPossibleViewLevels = []");
  allowedLevels_ = control->GetAllowedViewLevels();
  groupViewLevel_ = HighestLevel(allowedLevels_);
  if (groupViewLevel_ == ivlLargeIconWithText) groupViewLevel_ = HighestLevel(possible);
}

void TdxBarItemControlViewInfo::Destroy() {
  TCustomdxBarControl* parent = control_ ? control_->Parent() : nullptr;
  if (parent && parent->ViewInfo()) parent->ViewInfo()->RemoveItemControl(control_);
}

TdxBarItemAlign TdxBarItemControlViewInfo::GetAlign() {
  return control_->Item()->Align();
}
bool TdxBarItemControlViewInfo::GetDistributed() {
  return control_->ItemLink()->Distributed();
}
TdxBarItemPosition TdxBarItemControlViewInfo::GetPosition() {
  return control_->ItemLink()->Position();
}
TdxBarButtonGroupPosition TdxBarItemControlViewInfo::GetPositionInButtonGroup() {
  return control_->SupportsButtonGroup() ? control_->ItemLink()->ButtonGroup() : bgpNone;
}
bool TdxBarItemControlViewInfo::GetBeginGroup() {
  return control_->ItemLink()->BeginGroup();
}
bool TdxBarItemControlViewInfo::IsDistributedAssigned() {
  return control_->ItemLink()->IsDistributedAssigned();
}
void TdxBarItemControlViewInfo::SetDistributed(bool value) {
  control_->ItemLink()->TakeDistributed(value);
}

int TdxBarItemControlViewInfo::GetWidthForViewLevel(TdxBarItemViewLevel level) {
  if (!allowedLevels_.Has(level)) throw EdxException("Testing! The level is not allowed");
  auto* columns = Supports<IdxBarMultiColumnItemControlViewInfo>(this);
  if (columns && !columns->GetCollapsed()) return columns->GetWidthForViewLevel(level);
  Width& width = widths_[level];
  if (!width.isKnown) {
    const ScopedValue measured(viewLevel_, level);
    width = {true, control_->CalcLayoutWidth()};
  }
  return width.value;
}
