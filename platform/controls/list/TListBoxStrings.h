#pragma once

#include <functional>

#include "TStrings.h"

class TCustomListBox;

// The items of a list box: in its window, and kept aside while there is none.
class TListBoxStrings : public TStrings {
  CLASS(TListBoxStrings, TStrings)
 public:
  using TStrings::Create;
  virtual void Create(TCustomListBox* list);

  // What is in view stays there, and what was chosen stays so where it is there again.
  void Assign(TPersistent* source) override {
    FillAnew([&] { Inherited::Assign(source); });
  }
  void SetText(const std::string& value) override {
    FillAnew([&] { Inherited::SetText(value); });
  }
  int Count() const override;
  std::string Get(int index) const override;
  void Put(int index, const std::string& text) override;
  TObject* GetObject(int index) const override;
  void PutObject(int index, TObject* object) override;
  void Clear() override;
  void Delete(int index) override;
  void Insert(int index, const std::string& text) override;
  void Move(int from, int to) override;
  void Exchange(int a, int b) override;
  int Add(const std::string& text) override;
  int IndexOf(const std::string& text) const override;

  // A sorted window has them in another order; the current item's index follows.
  void MoveIntoWindow(int& current);
  void TakeFromWindow();

 protected:
  void Destroy() override;
  void SetUpdateState(bool updating) override;

 private:
  void FillAnew(const std::function<void()>& fill);
  bool IsSelected(int index) const;
  bool InWindow() const;
  void DeleteKept(int index);
  void InsertKept(int index, const std::string& text);
  std::vector<int> OrderInWindow() const;
  TCustomListBox* list_ = nullptr;
  TStringList* kept_ = nullptr;
  std::vector<bool> selected_;
};
