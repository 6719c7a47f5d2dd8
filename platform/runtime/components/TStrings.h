#pragma once

#include <string>
#include <vector>

#include "Event.h"
#include "TPersistent.h"

// A list of texts, each with an object or a plain number beside it. Descendants say where they are
// kept.
class TStrings : public TPersistent {
  CLASS(TStrings, TPersistent)
 public:
  void Assign(TPersistent* source) override;
  void DefineProperties(TFiler* filer) override;

  virtual int Count() const;
  virtual std::string Get(int index) const;
  virtual void Put(int index, const std::string& text);
  virtual TObject* GetObject(int index) const { return nullptr; }
  virtual void PutObject(int index, TObject* object) {}
  virtual void Clear() {}
  virtual void Delete(int index) {}
  virtual void Insert(int index, const std::string& text) {}
  virtual void Move(int from, int to);
  virtual void Exchange(int a, int b);
  virtual int Add(const std::string& text);
  virtual int AddObject(const std::string& text, TObject* object);
  void InsertObject(int index, const std::string& text, TObject* object);
  void AddStrings(const TStrings* source);

  std::string operator[](int index) const { return Get(index); }
  // By the locale, without case; -1 for none.
  virtual int IndexOf(const std::string& text) const;
  int IndexOfObject(const TObject* object) const;

  // Lines, each closed with CR LF; reading also takes CR and LF alone.
  virtual std::string Text() const;
  virtual void SetText(const std::string& value);

  void BeginUpdate();
  void EndUpdate();
  int UpdateCount() const { return updateCount_; }

 protected:
  // Comes when the outermost update begins and ends.
  virtual void SetUpdateState(bool updating) {}

 private:
  int updateCount_ = 0;
};

// Numbers kept in the place of an object.
inline TObject* NumberAsObject(std::intptr_t value) {
  return reinterpret_cast<TObject*>(value);
}
inline std::intptr_t ObjectAsNumber(const TObject* object) {
  return reinterpret_cast<std::intptr_t>(object);
}

enum TDuplicates : std::uint8_t { dupIgnore, dupAccept, dupError };

class TStringList : public TStrings {
  CLASS(TStringList, TStrings)
 public:
  TNotifyEvent OnChange;
  TNotifyEvent OnChanging;

  int Count() const override { return static_cast<int>(items_.size()); }
  std::string Get(int index) const override { return items_[Checked(index)].text; }
  void Put(int index, const std::string& text) override;
  TObject* GetObject(int index) const override { return items_[Checked(index)].object; }
  void PutObject(int index, TObject* object) override;
  void Clear() override;
  void Delete(int index) override;
  void Insert(int index, const std::string& text) override;
  void Exchange(int a, int b) override;
  int Add(const std::string& text) override { return AddObject(text, nullptr); }
  int AddObject(const std::string& text, TObject* object) override;
  int IndexOf(const std::string& text) const override;

  // The place of a text in a sorted list, or where it would go.
  virtual bool Find(const std::string& text, int& index) const;
  bool Sorted() const { return sorted_; }
  void SetSorted(bool value);
  TDuplicates Duplicates() const { return duplicates_; }
  void SetDuplicates(TDuplicates value) { duplicates_ = value; }

  virtual void Sort();
  using Compare = int (*)(TStringList* list, int a, int b);
  // Does nothing on a sorted list.
  virtual void CustomSort(Compare compare);

 protected:
  void Destroy() override { items_ = {}; }
  void SetUpdateState(bool updating) override { updating ? Changing() : Changed(); }
  virtual void Changed();
  virtual void Changing();

 private:
  struct Item {
    std::string text;
    TObject* object = nullptr;
  };
  std::size_t Checked(int index) const;
  void InsertItem(int index, const std::string& text, TObject* object);

  std::vector<Item> items_;
  bool sorted_ = false;
  TDuplicates duplicates_ = dupIgnore;
};
