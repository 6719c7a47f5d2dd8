#include "TListBoxStrings.h"

#include <algorithm>
#include <numeric>
#include <set>

#include "At.h"
#include "FindAgain.h"
#include "InOneUpdate.h"
#include "ListMessages.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "TListBox.h"
#include "Text.h"

namespace {
[[noreturn]] void FailIndex(int index) {
  throw EListError("List index out of bounds (" + std::to_string(index) + ")");
}
}  // namespace

void TListBoxStrings::Create(TCustomListBox* list) {
  list_ = list;
  kept_ = New<TStringList>();
}

void TListBoxStrings::Destroy() {
  Free(kept_);
}

bool TListBoxStrings::InWindow() const {
  return list_->HandleAllocated() && !list_->ControlState().Has(csCreating);
}

// In the order in which the window shows them: it need not find a place for each.
std::vector<int> TListBoxStrings::OrderInWindow() const {
  std::vector<int> order(static_cast<std::size_t>(kept_->Count()));
  std::iota(order.begin(), order.end(), 0);
  if (!list_->Sorted()) return order;
  std::vector<std::string> keys;
  for (const int i : order) keys.push_back(AnsiSortKey(kept_->Get(i), true));
  std::ranges::stable_sort(order, {}, [&](int i) -> const std::string& { return keys[i]; });
  return order;
}

void TListBoxStrings::MoveIntoWindow(int& current) {
  const HWND window = list_->WindowHandle();
  const std::vector<int> order = OrderInWindow();
  for (const int i : order) {
    const std::string text = kept_->Get(i);
    const auto at = static_cast<int>(
        SendMessage(window, LB_INSERTSTRING, WPARAM(-1), reinterpret_cast<LPARAM>(text.c_str())));
    // The scroll bars that come change the size, and who hears of that may free the list.
    if (IsDying()) return;
    if (at >= 0) list_->SetItemData(at, ObjectAsNumber(kept_->GetObject(i)));
  }
  for (std::size_t i = 0; i < order.size(); ++i)
    if (order[i] < std::ssize(selected_) && selected_[order[i]])
      SendMessage(window, LB_SETSEL, true, static_cast<LPARAM>(i));
  if (const auto at = std::ranges::find(order, current); at != order.end())
    current = static_cast<int>(at - order.begin());
  kept_->Clear();
  selected_.clear();
}

void TListBoxStrings::TakeFromWindow() {
  kept_->Clear();
  for (int i = 0; i < Count(); ++i) {
    kept_->AddObject(Get(i), GetObject(i));
    if (list_->MultiSelect()) selected_.push_back(list_->Selected(i));
  }
}

int TListBoxStrings::Count() const {
  if (!InWindow()) return kept_->Count();
  return static_cast<int>(SendMessage(list_->WindowHandle(), LB_GETCOUNT));
}

std::string TListBoxStrings::Get(int index) const {
  if (!InWindow()) return kept_->Get(index);
  if (list_->IsVirtual()) return list_->DoGetData(index);
  const HWND window = list_->WindowHandle();
  const LRESULT length = SendMessage(window, LB_GETTEXTLEN, static_cast<WPARAM>(index));
  if (length == LB_ERR) FailIndex(index);
  std::string text(static_cast<std::size_t>(length), '\0');
  SendMessage(window, LB_GETTEXT, static_cast<WPARAM>(index),
              reinterpret_cast<LPARAM>(text.data()));
  return text;
}

TObject* TListBoxStrings::GetObject(int index) const {
  if (!InWindow()) return kept_->GetObject(index);
  if (index < 0 || index >= Count()) FailIndex(index);
  return list_->IsVirtual() ? list_->DoGetDataObject(index)
                            : NumberAsObject(list_->GetItemData(index));
}

void TListBoxStrings::PutObject(int index, TObject* object) {
  if (!InWindow()) return kept_->PutObject(index, object);
  if (index < 0 || index >= Count()) FailIndex(index);
  list_->SetItemData(index, ObjectAsNumber(object));
}

// Selected rows stay so when their text is rewritten.
void TListBoxStrings::Put(int index, const std::string& text) {
  if (!InWindow()) return kept_->Put(index, text);
  TObject* const object = GetObject(index);
  const int current = list_->ItemIndex();
  const bool selected = list_->Selected(index);
  Delete(index);
  InsertObject(index, text, object);
  if (list_->MultiSelect()) list_->SetSelected(index, selected);
  if (current == index) list_->SetItemIndex(index);
}

// The current item stays so, as in a window, where others come and go before it.
void TListBoxStrings::DeleteKept(int index) {
  kept_->Delete(index);
  if (index < std::ssize(selected_)) selected_.erase(selected_.begin() + index);
  int& current = list_->keptIndex_;
  if (current == index && !list_->MultiSelect())
    current = -1;
  else if (current > index || (current == index && index == kept_->Count()))
    --current;
}

void TListBoxStrings::InsertKept(int index, const std::string& text) {
  int& current = list_->keptIndex_;
  if (current >= index && current < kept_->Count()) ++current;
  kept_->Insert(index, text);
  if (index < std::ssize(selected_)) selected_.insert(selected_.begin() + index, false);
}

void TListBoxStrings::Clear() {
  if (!InWindow()) {
    if (kept_->Count() > 0) list_->keptIndex_ = -1;
    selected_.clear();
    return kept_->Clear();
  }
  SendMessage(list_->WindowHandle(), LB_RESETCONTENT);
}

void TListBoxStrings::Delete(int index) {
  if (!InWindow()) return DeleteKept(index);
  if (SendMessage(list_->WindowHandle(), LB_DELETESTRING, static_cast<WPARAM>(index)) == LB_ERR)
    FailIndex(index);
}

void TListBoxStrings::Insert(int index, const std::string& text) {
  if (!InWindow()) return InsertKept(index, text);
  if (SendMessage(list_->WindowHandle(), LB_INSERTSTRING, static_cast<WPARAM>(index),
                  reinterpret_cast<LPARAM>(text.c_str())) == LB_ERR)
    FailIndex(index);
}

bool TListBoxStrings::IsSelected(int index) const {
  return InWindow() && list_->MultiSelect() && list_->Selected(index);
}

// What is moved takes along that it is chosen.
void TListBoxStrings::Move(int from, int to) {
  const bool isCurrent = list_->ItemIndex() == from;
  const bool selected = IsSelected(from);
  Inherited::Move(from, to);
  if (IsDying()) return;
  if (selected) list_->SetSelected(to, true);
  if (isCurrent) list_->PutItemIndex(to);
}

void TListBoxStrings::Exchange(int a, int b) {
  const int current = list_->ItemIndex();
  const bool selected[] = {IsSelected(a), IsSelected(b)};
  Inherited::Exchange(a, b);
  if (IsDying()) return;
  if (selected[0] != selected[1]) {
    list_->SetSelected(a, selected[1]);
    list_->SetSelected(b, selected[0]);
  }
  if (current == a || current == b) list_->PutItemIndex(current == a ? b : a);
}

int TListBoxStrings::Add(const std::string& text) {
  if (!InWindow()) return kept_->Add(text);
  return static_cast<int>(
      SendMessage(list_->WindowHandle(), LB_ADDSTRING, 0, reinterpret_cast<LPARAM>(text.c_str())));
}

int TListBoxStrings::IndexOf(const std::string& text) const {
  if (!InWindow()) return kept_->IndexOf(text);
  if (list_->IsVirtual()) return Inherited::IndexOf(text);
  return static_cast<int>(SendMessage(list_->WindowHandle(), LB_FINDSTRINGEXACT, WPARAM(-1),
                                      reinterpret_cast<LPARAM>(text.c_str())));
}

void TListBoxStrings::FillAnew(const std::function<void()>& fill) {
  const int index = list_->ItemIndex();
  const int top = list_->TopIndex();
  const std::string chosen = index >= 0 && index < Count() ? Get(index) : std::string();
  std::set<std::string> selected;
  for (int i = 0; i < Count(); ++i)
    if (IsSelected(i)) selected.insert(Get(i));
  InOneUpdate(this, [&] {
    fill();
    if (IsDying()) return;
    for (int i = 0; !selected.empty() && i < Count(); ++i)
      if (selected.contains(Get(i))) list_->SetSelected(i, true);
    if (!chosen.empty()) list_->PutItemIndex(FindAgain(*this, chosen, index));
    list_->SetTopIndex(top);
  });
}

void TListBoxStrings::SetUpdateState(bool updating) {
  if (!InWindow()) return;
  SendMessage(list_->WindowHandle(), WM_SETREDRAW, !updating);
  if (!updating) list_->Refresh();
}
