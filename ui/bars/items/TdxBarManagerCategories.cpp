#include "TdxBarManagerCategories.h"

#include <numeric>

#include "BarStrings.h"
#include "CustomizationForm.h"
#include "Guards.h"
#include "Living.h"
#include "StoredList.h"
#include "TdxBarItem.h"
#include "TdxBarManager.h"

void TdxBarManagerCategories::Create(TdxBarManager* manager) {
  manager_ = manager;
  Create();
  if (!manager->IsLoading()) NeedDefault();
}

void TdxBarManagerCategories::Destroy() {
  FreeData();
}

void TdxBarManagerCategories::Changed() {
  Inherited::Changed();
  if (UpdateCount() == 0 && manager_ && !manager_->IsDying()) CustomizedBarsChanged(manager_);
}

void TdxBarManagerCategories::NeedDefault() {
  if (Count() == 0) Add(ResourceStringText(dxSBAR_DEFAULTCATEGORYNAME));
}

TdxBarCategoryData* TdxBarManagerCategories::Data(int index) const {
  return IsCategory(index) ? static_cast<TdxBarCategoryData*>(GetObject(index)) : nullptr;
}

TdxBarCategoryData* TdxBarManagerCategories::NeedData(int index) {
  if (!Data(index)) PutObject(index, New<TdxBarCategoryData>());
  return Data(index);
}

void TdxBarManagerCategories::FreeData() {
  for (int i = 0; i < Count(); ++i)
    if (TdxBarCategoryData* data = Data(i)) ObjectLife::End(data);
}

void TdxBarManagerCategories::Assign(TPersistent* source) {
  Inherited::Assign(source);
  auto* other = Cast<TdxBarManagerCategories>(source);
  for (int i = 0; other && other != this && i < Count(); ++i) {
    manager_->SetCategoryItemsVisible(i, other->manager_->CategoryItemsVisible(i));
    manager_->SetCategoryVisible(i, other->manager_->CategoryVisible(i));
  }
}

void TdxBarManagerCategories::Clear() {
  FreeData();
  Inherited::Clear();
}

template <class F>
void TdxBarManagerCategories::Renumber(F newIndex) {
  if (isMoving_) return;
  for (TdxBarItem* item : manager_->Items())
    if (IsCategory(item->Category())) item->FollowCategory(newIndex(item->Category()));
}

void TdxBarManagerCategories::Delete(int index) {
  if (isMoving_) return Inherited::Delete(index);
  if (IsCategory(index)) {
    const Alive alive(this);
    for (TdxBarItem* item : Living(manager_->GetItemsByCategory(index))) ObjectLife::End(item);
    if (!alive || !IsCategory(index)) return;
    Renumber([index](int category) { return category - (category > index); });
    if (TdxBarCategoryData* data = Data(index)) ObjectLife::End(data);
    Inherited::Delete(index);
  }
  NeedDefault();
}

void TdxBarManagerCategories::Insert(int index, const std::string& text) {
  if (IsCategory(index)) Renumber([index](int category) { return category + (category >= index); });
  Inherited::Insert(index, text);
}

void TdxBarManagerCategories::Exchange(int a, int b) {
  if (!IsCategory(a) || !IsCategory(b)) return;
  Renumber([a, b](int category) { return category == a ? b : category == b ? a : category; });
  Inherited::Exchange(a, b);
}

void TdxBarManagerCategories::Move(int from, int to) {
  if (!IsCategory(from) || !IsCategory(to) || from == to) return;
  Renumber([from, to](int category) {
    if (category == from) return to;
    if (from < to) return category - (category > from && category <= to);
    return category + (category >= to && category < from);
  });
  const ScopedValue moving(isMoving_, true);
  Inherited::Move(from, to);
}

void TdxBarManagerCategories::CustomSort(Compare compare) {
  if (Sorted() || Count() < 2) return;
  // The inherited sort moves names and data; where each went is read from marks in their place.
  std::vector<TObject*> data;
  for (int i = 0; i < Count(); ++i) data.push_back(GetObject(i));
  BeginUpdate();
  std::vector<int> places(data.size());
  std::iota(places.begin(), places.end(), 0);
  Finally(
      [&] {
        for (int i = 0; i < Count(); ++i) PutObject(i, NumberAsObject(i));
        Inherited::CustomSort(compare);
      },
      [&] {
        for (int i = 0; i < Count(); ++i) {
          const auto former = static_cast<std::size_t>(ObjectAsNumber(GetObject(i)));
          places[former] = i;
          PutObject(i, data[former]);
        }
        Renumber([&](int category) { return places[static_cast<std::size_t>(category)]; });
        EndUpdate();
      });
}

void TdxBarManagerCategories::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  std::vector<int> itemsVisible;
  std::vector<bool> visible;
  for (int i = 0; i < Count(); ++i) {
    itemsVisible.push_back(manager_->CategoryItemsVisible(i));
    visible.push_back(manager_->CategoryVisible(i));
  }
  DefineList(filer, "ItemsVisibles", itemsVisible, [this](const std::vector<int>& values) {
    for (int i = 0; i < std::min(Count(), static_cast<int>(values.size())); ++i)
      if (const int value = values[static_cast<std::size_t>(i)];
          value >= ivNever && value <= ivAlways)
        manager_->SetCategoryItemsVisible(i, static_cast<TdxBarItemVisible>(value));
  });
  DefineList(filer, "Visibles", visible, [this](const std::vector<bool>& values) {
    for (int i = 0; i < std::min(Count(), static_cast<int>(values.size())); ++i)
      manager_->SetCategoryVisible(i, values[static_cast<std::size_t>(i)]);
  });
}
