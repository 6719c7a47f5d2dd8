#pragma once

#include "BarTypes.h"
#include "TStrings.h"

class TdxBarManager;

// What a manager knows of a category besides its name.
class TdxBarCategoryData : public TObject {
  CLASS(TdxBarCategoryData, TObject)
 public:
  TdxBarItemVisible ItemsVisible = ivAlways;
  TdxBarItemVisible LoadedItemsVisible = ivAlways;  // applied once the form is read
  bool Visible = true;
};

// Sorts the items of a manager for those who customize its bars. Items know their category by its
// place in this list and follow it when it moves; those of a deleted category go with it. There is
// always one category.
class TdxBarManagerCategories : public TStringList {
  CLASS(TdxBarManagerCategories, TStringList)
 public:
  using TStringList::Create;
  virtual void Create(TdxBarManager* manager);
  void DefineProperties(TFiler* filer) override;
  void Assign(TPersistent* source) override;
  // The objects are its own.
  int AddObject(const std::string& text, TObject*) override {
    return Inherited::AddObject(text, nullptr);
  }

  void Clear() override;
  void Delete(int index) override;
  void Insert(int index, const std::string& text) override;
  void Exchange(int a, int b) override;
  void Move(int from, int to) override;
  void CustomSort(Compare compare) override;

  bool IsCategory(int index) const { return index >= 0 && index < Count(); }
  // Nil when all is as usual; made on demand for who changes it.
  TdxBarCategoryData* Data(int index) const;
  TdxBarCategoryData* NeedData(int index);

 protected:
  void Destroy() override;
  void Changed() override;

 private:
  // The item's category before to that after; for all at once, so that none is moved twice.
  template <class F>
  void Renumber(F newIndex);
  void NeedDefault();
  void FreeData();

  TdxBarManager* manager_ = nullptr;
  bool isMoving_ = false;
};
