#include "ListSelection.h"

#include <algorithm>

bool ListSelection::Choose(int index) {
  SetCaret(index);
  return index < 0 ? items_.SelectRange(0, items_.Count() - 1, false)
                   : items_.SelectOnly(index, index);
}

bool ListSelection::Toggle(int index) {
  SetCaret(index);
  items_[index].selected = !items_[index].selected;
  return true;
}

bool ListSelection::Press(int index, Keys keys) {
  if (kind_ == Kind::One) return Choose(index);
  if (kind_ == Kind::Toggled || (keys.control && !keys.shift)) return Toggle(index);
  if (!keys.shift) return Choose(index);
  caret_ = index;
  const int from = std::max(anchor_, 0);
  return keys.control ? items_.SelectRange(from, index, true) : items_.SelectOnly(from, index);
}

bool ListSelection::DragTo(int index) {
  switch (kind_) {
    case Kind::One:
      return Choose(index);
    case Kind::Extended:
      caret_ = index;
      return items_.SelectOnly(std::max(anchor_, 0), index);
    default:
      return false;
  }
}

bool ListSelection::MoveTo(int index, Keys keys) {
  if (kind_ == Kind::One || (kind_ == Kind::Extended && !keys.control)) return Press(index, keys);
  SetCaret(index);
  return false;
}

void ListSelection::Inserted(int index) {
  if (caret_ >= index) ++caret_;
  if (anchor_ >= index) ++anchor_;
}

void ListSelection::Deleted(int index) {
  const bool isNoneLeft = caret_ == index && kind_ == Kind::One;
  // The next item takes the place.
  for (int* place : {&caret_, &anchor_})
    if (*place > index || (*place == items_.Count() && !isNoneLeft)) --*place;
  if (isNoneLeft) caret_ = -1;
}
