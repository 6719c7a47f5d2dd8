#include "TStrings.h"

#include <algorithm>
#include <numeric>

#include "At.h"
#include "InOneUpdate.h"
#include "Store.h"
#include "TList.h"
#include "TReader.h"
#include "TWriter.h"
#include "Text.h"

int TStrings::Count() const {
  return 0;
}
std::string TStrings::Get(int) const {
  return {};
}

void TStrings::Put(int index, const std::string& text) {
  TObject* object = GetObject(index);
  Delete(index);
  InsertObject(index, text, object);
}

void TStrings::Assign(TPersistent* source) {
  auto* other = Cast<TStrings>(source);
  if (!other) return Inherited::Assign(source);
  if (other == this) return;
  InOneUpdate(this, [&] {
    Clear();
    AddStrings(other);
  });
}

void TStrings::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  const auto read = [this](TReader& reader) {
    InOneUpdate(this, [&] {
      Clear();
      reader.ReadListBegin();
      while (!reader.EndOfList()) Add(reader.ReadString());
      reader.ReadListEnd();
    });
  };
  const auto write = [this](TWriter& writer) {
    writer.WriteListBegin();
    for (int i = 0; i < Count(); ++i) writer.WriteString(Get(i));
    writer.WriteListEnd();
  };
  const auto* inherited = Cast<TStrings>(filer->Ancestor());
  filer->DefineProperty("Strings", read, write,
                        inherited ? Text() != inherited->Text() : Count() > 0);
}

void TStrings::Move(int from, int to) {
  if (from == to) return;
  InOneUpdate(this, [&] {
    const std::string text = Get(from);
    TObject* object = GetObject(from);
    // First the new place: where there is none, it stays.
    InsertObject(to > from ? to + 1 : to, text, object);
    Delete(to > from ? from : from + 1);
  });
}

void TStrings::Exchange(int a, int b) {
  InOneUpdate(this, [&] {
    const std::string text = Get(a);
    TObject* object = GetObject(a);
    Put(a, Get(b));
    PutObject(a, GetObject(b));
    Put(b, text);
    PutObject(b, object);
  });
}

int TStrings::Add(const std::string& text) {
  const int index = Count();
  Insert(index, text);
  return index;
}

int TStrings::AddObject(const std::string& text, TObject* object) {
  const Alive alive(this);
  const int index = Add(text);
  // Who hears of the text may take it away again.
  if (alive && index >= 0 && index < Count()) PutObject(index, object);
  return index;
}

void TStrings::InsertObject(int index, const std::string& text, TObject* object) {
  Insert(index, text);
  PutObject(index, object);
}

void TStrings::AddStrings(const TStrings* source) {
  InOneUpdate(this, [&] {
    const int count = source->Count();  // it may be this list
    for (int i = 0; !IsDying() && i < std::min(count, source->Count()); ++i)
      AddObject(source->Get(i), source->GetObject(i));
  });
}

// Capitals don't count, unless they tell two apart: mW and MW.
int TStrings::IndexOf(const std::string& text) const {
  int found = -1;
  for (int i = 0; i < Count(); ++i) {
    const std::string item = Get(i);
    if (item == text) return i;
    if (found < 0 && AnsiSameText(item, text)) found = i;
  }
  return found;
}

int TStrings::IndexOfObject(const TObject* object) const {
  for (int i = 0; i < Count(); ++i)
    if (GetObject(i) == object) return i;
  return -1;
}

std::string TStrings::Text() const {
  std::string text;
  for (int i = 0; i < Count(); ++i) text += Get(i) + "\r\n";
  return text;
}

void TStrings::SetText(const std::string& value) {
  InOneUpdate(this, [&] {
    Clear();
    for (std::size_t at = 0; at < value.size();) {
      const std::size_t end = std::min(value.find_first_of("\r\n", at), value.size());
      Add(value.substr(at, end - at));
      at = end + (value.compare(end, 2, "\r\n") == 0 ? 2 : 1);
    }
  });
}

void TStrings::BeginUpdate() {
  if (updateCount_ == 0) SetUpdateState(true);
  ++updateCount_;
}

void TStrings::EndUpdate() {
  if (updateCount_ > 0 && --updateCount_ == 0) SetUpdateState(false);
}

std::size_t TStringList::Checked(int index) const {
  At<EStringListError>(items_, index);
  return static_cast<std::size_t>(index);
}

void TStringList::Changed() {
  if (UpdateCount() == 0) OnChange(this);
}

void TStringList::Changing() {
  if (UpdateCount() == 0) OnChanging(this);
}

void TStringList::Put(int index, const std::string& text) {
  if (sorted_) throw EStringListError("Operation not allowed on sorted list");
  Checked(index);
  Changing();
  items_[Checked(index)].text = text;
  Changed();
}

void TStringList::PutObject(int index, TObject* object) {
  Checked(index);
  Changing();
  items_[Checked(index)].object = object;
  Changed();
}

void TStringList::Clear() {
  if (items_.empty()) return;
  Changing();
  items_.clear();
  Changed();
}

void TStringList::Delete(int index) {
  Checked(index);
  Changing();
  // OnChanging may have changed the list.
  items_.erase(items_.begin() + static_cast<std::ptrdiff_t>(Checked(index)));
  Changed();
}

void TStringList::Insert(int index, const std::string& text) {
  if (sorted_) throw EStringListError("Operation not allowed on sorted list");
  if (index != Count()) Checked(index);
  InsertItem(index, text, nullptr);
}

void TStringList::InsertItem(int index, const std::string& text, TObject* object) {
  Changing();
  items_.insert(items_.begin() + std::min(index, Count()), Item{text, object});
  Changed();
}

void TStringList::Exchange(int a, int b) {
  Checked(a);
  Checked(b);
  Changing();
  std::swap(items_[Checked(a)], items_[Checked(b)]);
  Changed();
}

int TStringList::AddObject(const std::string& text, TObject* object) {
  int index = Count();
  if (sorted_ && Find(text, index)) {
    if (duplicates_ == dupIgnore) return index;
    if (duplicates_ == dupError) throw EStringListError("String list does not allow duplicates");
  }
  InsertItem(index, text, object);
  return index;
}

int TStringList::IndexOf(const std::string& text) const {
  int index = 0;
  if (!sorted_) return Inherited::IndexOf(text);
  if (!Find(text, index)) return -1;
  for (int i = index; i < Count() && AnsiSameText(Get(i), text); ++i)
    if (Get(i) == text) return i;
  return index;
}

bool TStringList::Find(const std::string& text, int& index) const {
  const auto found = std::ranges::partition_point(
      items_, [&](const Item& item) { return AnsiCompareText(item.text, text) < 0; });
  index = static_cast<int>(found - items_.begin());
  return found != items_.end() && AnsiCompareText(found->text, text) == 0;
}

void TStringList::SetSorted(bool value) {
  if (sorted_ == value) return;
  if (value) Sort();
  sorted_ = value;
}

void TStringList::Sort() {
  CustomSort([](TStringList* list, int a, int b) {
    return AnsiCompareText(list->items_[static_cast<std::size_t>(a)].text,
                           list->items_[static_cast<std::size_t>(b)].text);
  });
}

void TStringList::CustomSort(Compare compare) {
  if (sorted_ || Count() < 2) return;
  Changing();
  // The comparison goes by index, so the items stay until the order is known.
  std::vector<int> order(items_.size());
  std::iota(order.begin(), order.end(), 0);
  SafeSort(order.data(), 0, Count(), [&](int a, int b) { return compare(this, a, b); });
  if (order.size() != items_.size())
    throw EStringListError("The list has changed while it was sorted");
  std::vector<Item> sorted;
  sorted.reserve(items_.size());
  for (int index : order) sorted.push_back(std::move(items_[static_cast<std::size_t>(index)]));
  items_ = std::move(sorted);
  Changed();
}
