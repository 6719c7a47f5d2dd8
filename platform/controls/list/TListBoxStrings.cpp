#include "TListBoxStrings.h"

#include <algorithm>
#include <map>

#include "InOneUpdate.h"
#include "ListMessages.h"
#include "MessageLoop.h"
#include "TListBox.h"

void TListBoxStrings::Check(int index) const {
  if (!content_.items.Has(index))
    throw EListError("List index out of bounds (" + std::to_string(index) + ")");
}

std::string TListBoxStrings::Get(int index) const {
  Check(index);
  return list_->IsVirtual() ? list_->DoGetData(index) : content_.items[index].text;
}

TObject* TListBoxStrings::GetObject(int index) const {
  Check(index);
  return list_->IsVirtual() ? list_->DoGetDataObject(index)
                            : NumberAsObject(content_.items[index].data);
}

void TListBoxStrings::PutObject(int index, TObject* object) {
  Check(index);
  content_.items.SetData(index, ObjectAsNumber(object));
}

void TListBoxStrings::Put(int index, const std::string& text) {
  Check(index);
  list_->Ask(LB_SETTEXT, static_cast<WPARAM>(index), reinterpret_cast<LPARAM>(text.c_str()));
}

void TListBoxStrings::Clear() {
  list_->Ask(LB_RESETCONTENT);
}

void TListBoxStrings::Delete(int index) {
  Check(index);
  list_->Ask(LB_DELETESTRING, static_cast<WPARAM>(index));
}

void TListBoxStrings::Insert(int index, const std::string& text) {
  if (index != Count()) Check(index);
  list_->Ask(LB_INSERTSTRING, static_cast<WPARAM>(index), reinterpret_cast<LPARAM>(text.c_str()));
}

int TListBoxStrings::Add(const std::string& text) {
  return static_cast<int>(list_->Ask(LB_ADDSTRING, 0, reinterpret_cast<LPARAM>(text.c_str())));
}

// What is moved takes along that it is chosen, and stays in view.
void TListBoxStrings::Move(int from, int to) {
  Check(from);
  Check(to);
  const int chosen = content_.selection.Caret();
  InOneUpdate(this, [&] { content_.Reorder([&] { content_.items.Move(from, to); }); });
  if (from == chosen) list_->PutItemIndex(list_->ItemIndex());
}

void TListBoxStrings::Exchange(int a, int b) {
  if (a == b) return;
  if (a > b) std::swap(a, b);
  InOneUpdate(this, [&] {
    Move(a, b);
    Move(b - 1, a);
  });
}

int TListBoxStrings::IndexOf(const std::string& text) const {
  return list_->IsVirtual() ? Inherited::IndexOf(text) : content_.items.Find(-1, text, true);
}

void TListBoxStrings::FillAnew(const std::function<void()>& fill) {
  ListItems& items = content_.items;
  ListSelection& selection = content_.selection;
  // Answers where the item of this place is afterwards.
  const auto follow = [&items](int index) {
    return [&items, index, item = items.Has(index) ? items[index] : ListItems::Item()] {
      return index < 0 ? -1 : items.FindAgain(item, index);
    };
  };
  const auto caret = follow(selection.Caret());
  const auto anchor = follow(selection.Anchor());
  std::multimap<std::string, std::intptr_t> selected;
  for (int i = 0; i < Count(); ++i)
    if (items[i].selected) selected.emplace(items[i].text, items[i].data);
  InOneUpdate(this, [&] {
    fill();
    if (IsDying()) return;
    if (!list_->MultiSelect()) return void(selection.Choose(caret()));
    selection.SetCaret(caret(), anchor());
    for (const bool withObject : {true, false})
      for (int i = 0; i < Count(); ++i) {
        const auto [first, last] = selected.equal_range(items[i].text);
        const auto same = std::find_if(first, last, [&](const auto& item) {
          return !withObject || item.second == items[i].data;
        });
        if (items[i].selected || same == last) continue;
        items[i].selected = true;
        selected.erase(same);
      }
  });
}

void TListBoxStrings::SetUpdateState(bool updating) {
  if (!list_->HandleAllocated()) return;
  SendMessage(list_->WindowHandle(), WM_SETREDRAW, !updating);
  if (!updating) list_->Refresh();
}
