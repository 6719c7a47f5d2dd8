#pragma once

#include "ListItems.h"

// Which items of a list box are selected, by the rules of its kind. The caret is the item that
// the keys move from; what Shift selects reaches from the anchor to it. Every call answers whether
// the selection has changed.
class ListSelection {
 public:
  explicit ListSelection(ListItems& items) : items_(items) {}

  enum class Kind { One, Toggled, Extended };
  struct Keys {
    bool shift = false;
    bool control = false;
  };
  void SetKind(Kind value) {
    kind_ = value;
    if (value == Kind::One) Choose(caret_);
  }
  Kind GetKind() const { return kind_; }

  int Caret() const { return caret_; }
  int Anchor() const { return anchor_; }
  void SetCaret(int index) { SetCaret(index, index); }
  void SetCaret(int index, int anchor) {
    caret_ = index;
    anchor_ = anchor;
  }
  // What the keys go from. Where that was deleted, they come to the items beside it.
  int KeyStart(bool down) const {
    return caret_ >= 0 || anchor_ < 0 ? caret_ : anchor_ - (down ? 1 : 0);
  }
  // By code; -1 selects none.
  bool Choose(int index);
  bool Press(int index, Keys keys);
  bool DragTo(int index);
  bool MoveTo(int index, Keys keys);
  bool Toggle(int index);

  void Inserted(int index);
  void Deleted(int index);

 private:
  ListItems& items_;
  Kind kind_ = Kind::One;
  int caret_ = -1;
  int anchor_ = -1;
};
