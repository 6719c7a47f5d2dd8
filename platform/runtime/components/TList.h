#pragma once

#include <vector>

#include "TObject.h"

enum class ListAction : std::uint8_t { Added, Extracted, Deleted };

// A list of pointers that it does not own. An index outside it raises EListError. It may change
// while it is walked: walk by index, and from the last to the first where entries can go.
class TList : public TObject {
  CLASS(TList, TObject)
 public:
  int Count() const { return static_cast<int>(items_.size()); }
  void SetCount(int count);  // new entries are nil

  void* Item(int index) const { return items_[Checked(index)]; }
  void SetItem(int index, void* item);
  void* First() const { return Item(0); }
  void* Last() const { return Item(Count() - 1); }
  void** Data() { return items_.data(); }

  int Add(void* item);
  void Insert(int index, void* item);
  void Delete(int index);
  int Remove(void* item);  // the former index, or -1
  void* Extract(void* item);
  int IndexOf(const void* item) const;
  void Exchange(int a, int b);
  void Move(int from, int to);
  virtual void Clear();

  // Stable; stays inside the list when the comparison contradicts itself.
  template <class Compare>
  void Sort(Compare compare);

 protected:
  void Destroy() override;
  // Follows each change.
  virtual void Notify(void* item, ListAction action) {}

 private:
  std::size_t Checked(int index) const;
  std::vector<void*> items_;
};

// A TList of one type.
template <class T>
class ListOf : public TList {
 public:
  T* Item(int index) const { return static_cast<T*>(TList::Item(index)); }
  T* operator[](int index) const { return Item(index); }
  T* First() const { return Item(0); }
  T* Last() const { return Item(Count() - 1); }
  int Add(T* item) { return TList::Add(item); }
  void Insert(int index, T* item) { TList::Insert(index, item); }
  int Remove(T* item) { return TList::Remove(item); }
  int IndexOf(const T* item) const { return TList::IndexOf(item); }
};

namespace list_detail {

// Merges in place of `items`; the buffer has room for half of them.
template <class T, class Compare>
void MergeSort(T* items, int count, T* buffer, Compare& compare) {
  if (count <= 12) {
    for (int i = 1; i < count; ++i) {
      T item = std::move(items[i]);
      int place = i;
      for (; place > 0 && compare(item, items[place - 1]) < 0; --place)
        items[place] = std::move(items[place - 1]);
      items[place] = std::move(item);
    }
    return;
  }
  const int half = count / 2;
  MergeSort(items, half, buffer, compare);
  MergeSort(items + half, count - half, buffer, compare);
  if (compare(items[half], items[half - 1]) >= 0) return;
  std::move(items, items + half, buffer);
  int left = 0;
  int right = half;
  for (int i = 0; left < half; ++i)
    items[i] = right < count && compare(items[right], buffer[left]) < 0 ? std::move(items[right++])
                                                                        : std::move(buffer[left++]);
}

}  // namespace list_detail

// Sorts [first, last) with a comparison that need not be consistent (negative, 0, positive): a
// comparison from outside may be anything, and std::sort would then leave the range. Equal items
// keep their order.
template <class T, class Compare>
void SafeSort(T* items, int first, int last, Compare compare) {
  if (last - first < 2) return;
  std::vector<T> buffer(static_cast<std::size_t>(last - first) / 2);
  list_detail::MergeSort(items + first, last - first, buffer.data(), compare);
}

template <class Compare>
void TList::Sort(Compare compare) {
  SafeSort(items_.data(), 0, Count(), compare);
}

// A list of objects; an owning one frees what leaves it, except by Extract.
class TObjectList : public TList {
  CLASS(TObjectList, TList)
 public:
  void Create() override { CreateOwning(true); }
  virtual void CreateOwning(bool ownsObjects) { ownsObjects_ = ownsObjects; }

  TObject* Item(int index) const { return static_cast<TObject*>(TList::Item(index)); }
  TObject* operator[](int index) const { return Item(index); }
  int Add(TObject* item) { return TList::Add(item); }
  void Insert(int index, TObject* item) { TList::Insert(index, item); }
  int Remove(TObject* item) { return TList::Remove(item); }
  int IndexOf(const TObject* item) const { return TList::IndexOf(item); }
  TObject* Extract(TObject* item) { return static_cast<TObject*>(TList::Extract(item)); }

 protected:
  void Notify(void* item, ListAction action) override;

 private:
  bool ownsObjects_ = false;
};
