#include "TSplitter.h"

#include <algorithm>

#include "HookOrder.h"
#include "Keys.h"
#include "Published.h"
#include "Store.h"
#include "TScreen.h"

std::span<const Published> TSplitter::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Align).Default(alLeft),
      PROPERTY(Color).Names(kColorNames).Stored<&TSplitter::IsColorStored>(),
      PROPERTY(Cursor).Default(crHSplit).Names(kCursorNames),
      PROPERTY(Enabled).Default(true),
      PROPERTY(MinSize).Default(30),
      PROPERTY(ParentColor).Default(true),
      PROPERTY(Visible).Default(true),
      MEMBER(OnMoved),
  };
  return items;
}

void TSplitter::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetBounds(0, 0, 5, 100);
  SetAlign(alLeft);
  SetCursor(crHSplit);
}

void TSplitter::Destroy() {
  LetGo();
}

// At another side it lies the other way, as thick as before.
void TSplitter::RequestAlign() {
  if (Align() == alNone || !Store(isUpright_, IsUpright())) return Inherited::RequestAlign();
  if (Cursor() == crHSplit || Cursor() == crVSplit) SetCursor(isUpright_ ? crHSplit : crVSplit);
  const bool isTurned = isUpright_ != (Height() > Width());
  isTurned ? SetBounds(Left(), Top(), Height(), Width()) : Inherited::RequestAlign();
}

// The control of its side that it touches.
TControl* TSplitter::FindNeighbour() {
  TControl* found = nullptr;
  for (int i = 0; Parent() && i < Parent()->ControlCount(); ++i) {
    TControl* control = Parent()->Controls(i);
    if (control == this || !control->Visible() || control->Align() != Align()) continue;
    const bool touches = (Align() == alLeft && control->BoundsRect().Right == Left()) ||
                         (Align() == alRight && control->Left() == BoundsRect().Right) ||
                         (Align() == alTop && control->BoundsRect().Bottom == Top()) ||
                         (Align() == alBottom && control->Top() == BoundsRect().Bottom);
    if (touches) found = control;
  }
  return found;
}

// How far the neighbour may still grow.
int TSplitter::Room() {
  int room = IsUpright() ? Parent()->ClientWidth() : Parent()->ClientHeight();
  for (int i = 0; i < Parent()->ControlCount(); ++i) {
    TControl* control = Parent()->Controls(i);
    if (!control->Visible()) continue;
    if (IsUpright() && (control->Align() == alLeft || control->Align() == alRight))
      room -= control->Width();
    if (!IsUpright() && (control->Align() == alTop || control->Align() == alBottom))
      room -= control->Height();
  }
  return room - minSize_;
}

int TSplitter::SizeOfNeighbour() const {
  return IsUpright() ? resized_->Width() : resized_->Height();
}

void TSplitter::SetSizeOfNeighbour(int value) {
  IsUpright() ? resized_->SetWidth(value) : resized_->SetHeight(value);
}

void TSplitter::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseDown(button, shift, x, y);
  if (button != mbLeft) return;
  LetGo();
  resized_ = FindNeighbour();
  if (!resized_) return;
  grip_ = IsUpright() ? x : y;
  sizeBefore_ = SizeOfNeighbour();
  keys_ = SetWindowsHookEx(WH_KEYBOARD, HookRank::MouseDeed,
                           HookProcedure::Of<&TSplitter::KeyComes>(this));
}

void TSplitter::LetGo() {
  resized_ = nullptr;
  UnhookWindowsHookEx(std::exchange(keys_, HHOOK()));
}

void TSplitter::KeyComes(HookCall& call) {
  if (call.WParam != VK_ESCAPE || !resized_ || !MouseCapture()) return;
  call.Result = 1;
  if (!call.Removing) return;
  const Alive alive(this);
  SetMouseCapture(false);
  SetSizeOfNeighbour(sizeBefore_);
  if (alive) LetGo();
}

void TSplitter::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  if (!resized_ || !Parent() || !shift.Has(ssLeft)) return;
  const int moved = (IsUpright() ? x : y) - grip_;
  const int growth = Align() == alLeft || Align() == alTop ? moved : -moved;
  const int size = SizeOfNeighbour();
  const int wanted = std::max(std::min(size + growth, size + Room()), minSize_);
  if (wanted != size) SetSizeOfNeighbour(wanted);
}

void TSplitter::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseUp(button, shift, x, y);
  if (!resized_) return;
  LetGo();
  OnMoved(this);
}
