#include "CustomizingList.h"

#include <algorithm>

#include "Living.h"
#include "TStrings.h"
#include "TcxCanvas.h"
#include "TdxBarDesignController.h"
#include "TdxBarItem.h"
#include "TdxBarItemLink.h"
#include "Tones.h"

void CustomizingListBox::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseDown(button, shift, x, y);
  const int row = !IsDying() && button == mbRight ? ItemAtPos({x, y}, true) : -1;
  if (row < 0 || (MultiSelect() ? Selected(row) : row == ItemIndex())) return;
  if (MultiSelect()) ClearSelection();
  MultiSelect() ? SetSelected(row, true) : SetItemIndex(row);
  Click();
}

void CustomizingListBox::TakeQuietSelection(TOwnerDrawState state) {
  if (!state.Has(odSelected) || Focused()) return;
  Canvas()->Brush()->SetColor(static_cast<TColor>(ToneColor(Tones::kPressedFill)));
  Canvas()->Font()->SetColor(clWindowText);
}

void CustomizingList::Create(TComponent* owner) {
  Inherited::Create(owner);
  rowCanvas_ = New<TcxCanvas>(Canvas());
  SetStyle(lbOwnerDrawFixed);
}

void CustomizingList::FreeParts() {
  Free(rowCanvas_);
}

void CustomizingList::Click() {
  if (sharesSelection_) GetBarDesignController()->SetSelection(SelectedObjects());
  if (!IsDying()) Inherited::Click();
}

void CustomizingList::FollowSelection() {
  if (!sharesSelection_) return;
  std::vector<TObject*> selected = GetBarDesignController()->Selection();
  for (TObject*& object : selected)
    if (auto* link = Cast<TdxBarItemLink>(object)) object = link->Item();
  SelectObjects(selected);
}

void CustomizingList::SetRows(const std::vector<Row>& rows) {
  const std::vector<TObject*> selected = SelectedObjects();
  const int row = ItemIndex();
  const int top = TopIndex();
  const bool areSame =
      std::ranges::equal(objects_, rows, {}, &ObjectLink<TObject>::Get, &Row::object);
  Items()->BeginUpdate();
  Items()->Clear();
  objects_.clear();
  for (const Row& each : rows) {
    objects_.emplace_back(each.object);
    Items()->Add(each.text);
  }
  Items()->EndUpdate();
  SetTopIndex(top);
  SelectObjects(selected);
  // The next one, when it has gone.
  if (!MultiSelect() && ItemIndex() < 0) SetItemIndex(std::min(std::max(row, 0), Count() - 1));
  FollowSelection();
  if (areSame) SetTopIndex(top);  // the selected row may be out of view
}

TObject* CustomizingList::ObjectAt(int row) const {
  const bool isRow = row >= 0 && row < static_cast<int>(objects_.size());
  return isRow ? objects_[static_cast<std::size_t>(row)].Get() : nullptr;
}

void CustomizingList::SelectObjects(const std::vector<TObject*>& objects) {
  int last = -1;
  for (int i = 0; i < Count(); ++i) {
    TObject* object = ObjectAt(i);
    const bool isSelected = object && std::ranges::find(objects, object) != objects.end();
    if (isSelected) last = i;
    if (MultiSelect() && Selected(i) != isSelected) SetSelected(i, isSelected);
  }
  const bool isThere = MultiSelect() && ItemIndex() >= 0 && Selected(ItemIndex());
  if (last >= 0 && !isThere) SetItemIndex(last);
}

void CustomizingList::DrawItem(int index, const TRect& rect, TOwnerDrawState state) {
  TakeQuietSelection(state);
  if (TObject* object = ObjectAt(index))
    DrawRow(rowCanvas_, object, rect, state.Has(odSelected));
  else if (index >= 0 && index < Count())
    DrawHeading(rowCanvas_, Items()->Get(index), rect);
}

void CustomizingList::DrawHeading(TcxCanvas* canvas, const std::string&, const TRect& rect) {
  canvas->Canvas()->FillRect(rect);
}

std::vector<int> CustomizingList::SelectedRows() {
  std::vector<int> rows;
  for (int i = 0; i < Count(); ++i)
    if (MultiSelect() ? Selected(i) : i == ItemIndex()) rows.push_back(i);
  return rows;
}

std::vector<TObject*> CustomizingList::SelectedObjects() {
  std::vector<TObject*> selected;
  for (const int row : SelectedRows())
    if (TObject* object = ObjectAt(row)) selected.push_back(object);
  return selected;
}

// The next row is selected then, after the last one the one above.
void CustomizingList::DeleteSelected() {
  const std::vector<int> selected = SelectedRows();
  const auto isLeft = [&](int row) { return std::ranges::find(selected, row) == selected.end(); };
  int next = std::max(ItemIndex(), 0);
  while (next < Count() && !isLeft(next)) ++next;
  if (next == Count()) --next;
  while (next >= 0 && !isLeft(next)) --next;
  const ObjectLink neighbour(ObjectAt(next));
  for (TObject* object : Living(SelectedObjects())) ObjectLife::End(object);
  if (IsDying()) return;
  SelectObjects({neighbour.Get()});
  Click();
}
