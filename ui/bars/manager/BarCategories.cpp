#include <algorithm>

#include "InOneUpdate.h"
#include "Living.h"
#include "Store.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarManagerCategories.h"

// What a manager does to the items of a category at once.

std::vector<TdxBarItem*> TdxBarManager::GetItemsByCategory(int category) const {
  std::vector<TdxBarItem*> items;
  std::ranges::copy_if(items_, std::back_inserter(items),
                       [category](TdxBarItem* item) { return item->Category() == category; });
  return items;
}

std::vector<TdxBarItem*> TdxBarManager::GetVisibleItemsByCategory(int category) const {
  std::vector<TdxBarItem*> items = GetItemsByCategory(category);
  if (!IsDesigning())
    std::erase_if(items, [](const TdxBarItem* item) { return item->Visible() == ivNever; });
  return items;
}

TdxBarItemVisible TdxBarManager::CategoryItemsVisible(int category) const {
  if (!categories_->IsCategory(category)) return ivNever;
  const TdxBarCategoryData* data = categories_->Data(category);
  return data ? data->ItemsVisible : ivAlways;
}

void TdxBarManager::SetCategoryItemsVisible(int category, TdxBarItemVisible value) {
  if (!categories_->IsCategory(category)) return;
  TdxBarCategoryData* data = categories_->NeedData(category);
  if (IsLoading()) {
    data->LoadedItemsVisible = value;
    return;
  }
  const TdxBarItemVisible former = std::exchange(data->ItemsVisible, value);
  if (IsDesigning()) return value != former ? DesignerModified() : void();
  std::vector<TdxBar*> filledBefore = bars_->All();
  std::erase_if(filledBefore,
                [](const TdxBar* bar) { return bar->ItemLinks()->AvailableItemCount() == 0; });
  const Alive alive(this);
  InOneUpdate(this, [&] {
    std::vector<TdxBarItem*> items = GetItemsByCategory(category);
    if (value == ivAlways) std::ranges::reverse(items);
    for (TdxBarItem* item : Living(items))
      if (item->Visible() == former) item->SetVisible(value);
    if (!alive || !autoHideEmptyBars_) return;
    if (value == ivNever) HideEmptyBars(filledBefore);
    if (value == ivAlways) ShowFilledBars();
  });
  if (alive && value != former) DesignerModified();
}

void TdxBarManager::SetAutoHideEmptyBars(bool value) {
  if (!Store(autoHideEmptyBars_, value) || value) return;
  for (TdxBar* bar : Living(bars_)) bar->SetHiddenAsEmpty(false);
}

void TdxBarManager::HideEmptyBars(const std::vector<TdxBar*>& filledBefore) {
  for (TdxBar* bar : Living(filledBefore)) {
    if (!bar->Visible() || bar->ItemLinks()->AvailableItemCount() > 0) continue;
    bar->SetVisible(false);
    bar->SetHiddenAsEmpty(true);
  }
}

void TdxBarManager::ShowFilledBars() {
  for (TdxBar* bar : Living(bars_)) {
    if (!bar->IsHiddenAsEmpty() || bar->ItemLinks()->AvailableItemCount() == 0) continue;
    bar->SetVisible(true);
  }
}

bool TdxBarManager::CategoryVisible(int category) const {
  if (!categories_->IsCategory(category)) return false;
  const TdxBarCategoryData* data = categories_->Data(category);
  return !data || data->Visible;
}

void TdxBarManager::SetCategoryVisible(int category, bool value) {
  if (!categories_->IsCategory(category) || value == CategoryVisible(category)) return;
  categories_->NeedData(category)->Visible = value;
  DesignerModified();
}
