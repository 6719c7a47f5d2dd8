#pragma once

#include <functional>

#include "ListContent.h"
#include "TStrings.h"

class TCustomListBox;

// The items of a list box, which its window shows while there is one.
class TListBoxStrings : public TStrings {
  CLASS(TListBoxStrings, TStrings)
 public:
  using TStrings::Create;
  virtual void Create(TCustomListBox* list) { list_ = list; }
  ListContent* Content() { return &content_; }

  // What is in view stays there, and what was chosen stays so where it is there again.
  void Assign(TPersistent* source) override {
    FillAnew([&] { Inherited::Assign(source); });
  }
  void SetText(const std::string& value) override {
    FillAnew([&] { Inherited::SetText(value); });
  }
  int Count() const override { return content_.items.Count(); }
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

 protected:
  void SetUpdateState(bool updating) override;

 private:
  void FillAnew(const std::function<void()>& fill);
  void Check(int index) const;

  TCustomListBox* list_ = nullptr;
  ListContent content_;
};
