#include "TdxRibbonGroupsDockControlViewInfo.h"

#include <algorithm>

#include "Living.h"
#include "TdxBar.h"
#include "TdxBarPainter.h"
#include "TdxRibbonGroupBarControl.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonTab.h"

std::vector<TdxRibbonGroupBarControl*> TdxRibbonGroupsDockControlViewInfo::Groups() const {
  std::vector<TdxRibbonGroupBarControl*> groups;
  const TdxRibbonTabGroups* all = dock_->Tab()->Groups();
  for (int i = 0; i < all->Count(); ++i) {
    const TdxBar* bar = all->Item(i)->ToolBar();
    auto* control = bar ? Cast<TdxRibbonGroupBarControl>(bar->Control()) : nullptr;
    if (control && control->DockControl() == dock_) groups.push_back(control);
  }
  return groups;
}

int TdxRibbonGroupsDockControlViewInfo::GetSpacing() const {
  return dock_->GetPainter()->GetBarRowOffset();
}

int TdxRibbonGroupsDockControlViewInfo::GetTotalWidth() const {
  int width = 0;
  for (const TdxRibbonGroupBarControl* group : groups_)
    width += group->GroupViewInfo().GetGroupSize().cx + GetSpacing();
  return std::max(width - GetSpacing(), 0);
}

TdxRibbonGroupBarControlViewInfo& TdxRibbonGroupsDockControlViewInfo::Info(
    std::size_t group) const {
  return groups_[group]->GroupViewInfo();
}

// --- Steps ---

void TdxRibbonGroupsDockControlViewInfo::Calculate(int width) {
  if (!IsPrepared()) Prepare();
  if (IsDying()) return;
  if (fullWidth_ <= width) {
    TakeSteps(0);
  } else {
    if (steps_.empty()) FindSteps();
    const auto fits = std::ranges::find_if(
        steps_, [width](const Step& step) { return step.totalWidth <= width; });
    TakeSteps(std::min(static_cast<std::size_t>(fits - steps_.begin()) + 1, steps_.size()));
  }
  ClampScrollPosition(width);
}

bool TdxRibbonGroupsDockControlViewInfo::IsPrepared() const {
  if (groups_.empty() || groups_ != Groups()) return false;
  for (std::size_t i = 0; i < groups_.size(); ++i)
    if (!Info(i).IsCalculated() || Info(i).ItemControls().size() != first_[i].items.size())
      return false;
  return true;
}

void TdxRibbonGroupsDockControlViewInfo::Prepare() {
  // A window that is made for it asks for a new layout.
  for (TdxRibbonGroupBarControl* group : Living(Groups())) group->HandleNeeded();
  if (IsDying()) return;
  groups_ = Groups();
  first_.clear();
  steps_.clear();
  constexpr std::size_t kNothingYet = SIZE_MAX;
  shown_.assign(groups_.size(), kNothingYet);
  for (TdxRibbonGroupBarControl* group : groups_) {
    group->GroupViewInfo().Calculate();
    first_.push_back(group->GroupViewInfo().GetArrangement());
  }
  fullWidth_ = GetTotalWidth();
}

void TdxRibbonGroupsDockControlViewInfo::FindSteps() {
  using Calculator = TdxRibbonGroupLayoutCalculator;
  constexpr bool (*kStages[])(Calculator&) = {
      [](Calculator& group) { return group.NarrowMultiColumnItem(); },
      [](Calculator& group) { return group.CollapseMultiColumnItem(); },
      [](Calculator& group) { return group.ReduceToLevel(ivlSmallIconWithText); },
      [](Calculator& group) { return group.ReduceToLevel(ivlSmallIcon); },
      [](Calculator& group) { return group.ReduceToLevel(ivlControlOnly); },
  };
  std::vector<int> widths;
  for (std::size_t i = 0; i < groups_.size(); ++i) {
    Info(i).SetArrangement(first_[i]);
    Info(i).Calculator().PrepareReduction();
    widths.push_back(Info(i).GetGroupSize().cx);
  }
  int totalWidth = GetTotalWidth();
  const auto addStep = [&](std::size_t i) {
    const int width = Info(i).GetGroupSize().cx;
    totalWidth += width - std::exchange(widths[i], width);
    steps_.push_back({i, Info(i).GetArrangement(), totalWidth});
  };
  for (const auto stage : kStages)
    for (std::size_t i = groups_.size(); i-- > 0;)
      while (stage(Info(i).Calculator())) addStep(i);
  for (std::size_t i = groups_.size(); i-- > 0;) {
    const TdxRibbonTabGroup* group = groups_[i]->FindTabGroup();
    if (!group || !group->CanCollapse()) continue;
    const Arrangement open = Info(i).GetArrangement();
    Info(i).Collapse();
    // A group of one small button would only grow.
    Info(i).GetGroupSize().cx < widths[i] ? addStep(i) : Info(i).SetArrangement(open);
  }
  std::ranges::fill(shown_, SIZE_MAX);
}

void TdxRibbonGroupsDockControlViewInfo::TakeSteps(std::size_t count) {
  std::vector<std::size_t> wanted(groups_.size());
  for (std::size_t i = 0; i < count; ++i) wanted[steps_[i].group] = i + 1;
  for (std::size_t i = 0; i < groups_.size(); ++i) {
    if (shown_[i] == wanted[i]) continue;
    shown_[i] = wanted[i];
    Info(i).SetArrangement(wanted[i] == 0 ? first_[i] : steps_[wanted[i] - 1].arrangement);
    Info(i).FinishCalculation();
  }
}

// --- Scrolling ---

// What lies beyond the right end comes back first.
void TdxRibbonGroupsDockControlViewInfo::ClampScrollPosition(int width) {
  const int excess = std::max(GetTotalWidth() - width, 0);
  scrollPosition_ = std::clamp(scrollPosition_, -excess, 0);
  hasRightButton_ = scrollPosition_ > -excess;
}

void TdxRibbonGroupsDockControlViewInfo::ScrollBy(int delta, int width) {
  scrollPosition_ += delta;
  ClampScrollPosition(width);
}

void TdxRibbonGroupsDockControlViewInfo::ResetScrolling() {
  scrollPosition_ = 0;
}
