#include "BarStrings.h"
#include "Format.h"
#include "Guards.h"
#include "InOneUpdate.h"
#include "Living.h"
#include "Surely.h"
#include "TdxBar.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarMergeData.h"
#include "TdxStream.h"

// One toolbar within another.

namespace {
TdxBar* barBeingMerged = nullptr;
}

TdxBar* TdxBarMergeData::BarBeingMerged() {
  return barBeingMerged;
}

bool TdxBar::IsCreatedByMerging() const {
  return mergeData_->CreatedByMerging;
}

void TdxBar::Merge(TdxBar* bar) {
  if (mergeData_->MergedWith)
    throw EdxException(ResourceStringText(dxSBAR_CANTMERGEWITHMERGEDTOOLBAR));
  if (!bar || bar == this) throw EdxException(ResourceStringText(dxSBAR_CANTMERGETOOLBAR));
  TdxBarMergeData& data = bar->MergeData();
  if (data.MergedWith == this)
    throw EdxException(
        Format(ResourceStringText(dxSBAR_TOOLBARSALREADYMERGED), bar->Caption(), caption_));
  if (!data.Merged.empty())
    throw EdxException(Format(ResourceStringText(dxSBAR_TOOLBARHASMERGEDTOOLBARS), bar->Caption()));
  const Alive alive(this);
  const Alive joining(bar);
  if (data.MergedWith) data.MergedWith->Unmerge(bar);
  if (!alive || !joining) return;
  TakeMerged(bar);
  if (!alive || !joining) return;
  InOneUpdate(BarManager(), [&] {
    const ScopedValue merging(barBeingMerged, bar);
    itemLinks_->Merge(bar->ItemLinks());
    // Who hears of the links may have parted the bars again.
    if (alive && (!joining || data.MergedWith != this)) itemLinks_->Unmerge(bar);
  });
}

void TdxBar::TakeMerged(TdxBar* bar) {
  TdxBarMergeData& data = bar->MergeData();
  data.MergedWith = this;
  mergeData_->Merged.push_back(bar);
  data.VisibleBefore = bar->Visible();
  bar->SetVisible(false);
}

void TdxBar::Unmerge(TdxBar* bar) {
  if (bar == this) throw EdxException(ResourceStringText(dxSBAR_CANTUNMERGETOOLBAR));
  if (bar && bar->MergeData().MergedWith != this)
    throw EdxException(
        Format(ResourceStringText(dxSBAR_TOOLBARSARENOTMERGED), bar->Caption(), caption_));
  if (mergeData_->Merged.empty()) return;
  const Alive alive(this);
  const std::vector<TdxBar*> leaving = bar ? std::vector{bar} : mergeData_->Merged;
  InOneUpdate(BarManager(), [&] {
    if (itemLinks_) Surely([&] { itemLinks_->Unmerge(bar); });
    for (TdxBar* each : leaving) {
      // One that has gone meanwhile has left by itself.
      if (!mergeData_ || std::erase(mergeData_->Merged, each) == 0) continue;
      each->MergeData().MergedWith = nullptr;
      Surely([each] { each->SetVisible(each->MergeData().VisibleBefore); });
    }
  });
  if (!alive || !mergeData_->Merged.empty() || !mergeData_->CreatedByMerging) return;
  if (!mergeData_->KeepWhenEmpty) return ObjectLife::End(this);
  mergeData_->VisibleBefore = visible_;
  SetVisible(false);
  SetHidden(true);
}

// --- For as long as bars are customized ---

void TdxBarManager::SuspendMerging(TdxBarManager* of) {
  std::vector<TdxBar*> bars;
  for (int i = bars_->ItemCount() - 1; i >= 0; --i) bars.push_back(bars_->Item(i));
  for (TdxBar* bar : Living(bars)) {
    if (bar->MergeData().Merged.empty()) continue;
    bar->MergeData().Save();
    bar->MergeData().KeepWhenEmpty = true;
    for (TdxBar* merged : Living(bar->MergeData().Merged))
      if (merged->MergeData().MergedWith == bar && (!of || merged->BarManager() == of))
        bar->Unmerge(merged);
  }
}

void TdxBarManager::ResumeMerging() {
  InOneUpdate(this, [this] {
    for (TdxBar* bar : Living(bars_)) {
      TdxBarMergeData& data = bar->MergeData();
      if (data.Saved().empty()) continue;
      const auto saved = Living(data.Saved());
      data.ClearSaved();
      data.KeepWhenEmpty = false;
      const bool wasEmptied = data.CreatedByMerging && data.Merged.empty();
      for (TdxBar* merged : saved)
        if (!bar->IsDying() && !merged->MergeData().MergedWith) bar->Merge(merged);
      if (bar->IsDying() || !wasEmptied) continue;
      bar->SetHidden(false);
      bar->SetVisible(data.VisibleBefore);
    }
  });
}
