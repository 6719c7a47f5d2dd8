#include "TControl.h"

#include "Guards.h"
#include "Numbers.h"
#include "SideOrder.h"
#include "Store.h"
#include "TCustomForm.h"
#include "TFont.h"
#include "TPopupMenu.h"
#include "TScreen.h"
#include "TWinControl.h"

// Bounds, alignment, anchors and size limits of a control.

namespace {

TAnchors AnchorsOf(TAlign align) {
  switch (align) {
    case alTop:
      return {akLeft, akTop, akRight};
    case alBottom:
      return {akLeft, akRight, akBottom};
    case alLeft:
      return {akLeft, akTop, akBottom};
    case alRight:
      return {akRight, akTop, akBottom};
    case alClient:
      return {akLeft, akTop, akRight, akBottom};
    default:
      return {akLeft, akTop};
  }
}

}  // namespace

void TControl::SetBounds(int left, int top, int width, int height) {
  if (!font_) return;  // a handler has just freed it
  if (!FindBounds(left, top, width, height)) return;
  const bool sized = width != width_ || height != height_;
  InvalidateIn(parent_, visible_, false);
  UpdateBounds(left, top, width, height);
  UpdateAnchorRules();
  Invalidate();
  const MessageScope memory;
  Perform(WM_WINDOWPOSCHANGED);
  RequestAlign();
  if (!IsDying() && sized && !IsIn(csLoading)) Resize();
}

bool TControl::FindBounds(int& left, int& top, int& width, int& height) {
  if (!IsIn(csLoading) && !CanResize(width, height)) {
    width = width_;
    height = height_;
  }
  ApplyConstraints(width, height);
  width = std::max(width, 0);
  height = std::max(height, 0);
  // At the right and below, controls lie by their outer edge: another size alone is no other place.
  const bool hasSide = parent_ && !IsIn(csLoading);
  if (hasSide && align_ == alRight && left == left_) left += width_ - width;
  if (hasSide && align_ == alBottom && top == top_) top += height_ - height;
  return Bounds(left, top, width, height) != BoundsRect();
}

void TControl::UpdateBounds(int left, int top, int width, int height) {
  if (IsIn(csReading)) {
    hasStoredWidth_ |= width != width_;
    hasStoredHeight_ |= height != height_;
  }
  left_ = left;
  top_ = top;
  width_ = width;
  height_ = height;
}

void TControl::UpdateAnchorRules() {
  if (!parent_) return;
  const TRect former = std::exchange(anchorBounds_, BoundsRect());
  const bool isAtSide = anchorRoom_.cx == kAtSide;
  if (isAtSide && SideEdge(align_, former) == SideEdge(align_, anchorBounds_)) return;
  anchorsToWhole_ = !parent_->HandleAllocated() && !Is<TCustomForm>(parent_);
  anchorRoom_ = parent_->AnchorRoom(anchorsToWhole_);
}

// The edges to which it is anchored keep their distance; without any of an axis it keeps its share.
void TControl::FollowParentSize() {
  const TSize room = parent_->AnchorRoom(anchorsToWhole_);
  const auto growth = [](int& from, int now) {
    if (from == 0) from = now;
    return now == 0 ? 0 : now - from;
  };
  const int dx = growth(anchorRoom_.cx, room.cx);
  const int dy = growth(anchorRoom_.cy, room.cy);
  const auto follow = [](int& place, int& size, int growth, bool near, bool far) {
    if (near && far)
      size += growth;
    else if (!near)
      place += far ? growth : growth / 2;
  };
  TRect bounds = anchorBounds_;
  int width = bounds.Width();
  int height = bounds.Height();
  follow(bounds.Left, width, dx, anchors_.Has(akLeft), anchors_.Has(akRight));
  follow(bounds.Top, height, dy, anchors_.Has(akTop), anchors_.Has(akBottom));
  // Kept, so that shrinking and growing leads back to the same place.
  const ScopedValue bounds0(anchorBounds_, anchorBounds_);
  const ScopedValue room0(anchorRoom_, anchorRoom_);
  const ScopedValue whole0(anchorsToWhole_, anchorsToWhole_);
  SetBounds(bounds.Left, bounds.Top, width, height);
}

// The parent's window has its frame and bars: from now on they may come and go.
void TControl::AnchorToClient() {
  if (!std::exchange(anchorsToWhole_, false)) return;
  const TSize whole = parent_->AnchorRoom(true);
  const TSize client = parent_->AnchorRoom(false);
  if (anchorRoom_.cx != 0) anchorRoom_.cx += client.cx - whole.cx;
  if (anchorRoom_.cy != 0) anchorRoom_.cy += client.cy - whole.cy;
}

// Of the client area, or with what lies around it. 0 is no real size yet.
TSize TWinControl::AnchorRoom(bool whole) {
  const TRect client = whole ? BoundsRect() : ClientRect();
  TSize room{client.Width(), client.Height()};
  // It may be described without the size that its own parent will give it.
  const TAnchors filled = AnchorsOf(Align());
  if (!IsIn(csLoading)) return room;
  if (filled.Has(akLeft) && filled.Has(akRight) && !hasStoredWidth_) room.cx = 0;
  if (filled.Has(akTop) && filled.Has(akBottom) && !hasStoredHeight_) room.cy = 0;
  return room;
}

TRect TControl::ClientRect() {
  return {0, 0, width_, height_};
}

void TControl::SetClientSize(int width, int height) {
  const TRect client = ClientRect();
  SetBounds(left_, top_, width_ - client.Width() + width, height_ - client.Height() + height);
}

TPoint TControl::ClientOrigin() {
  if (!parent_) throw EInvalidOperation("Control '" + Name() + "' has no parent window");
  return parent_->ClientOrigin() + TPoint{left_, top_};
}

TPoint TControl::ClientToScreen(TPoint point) {
  return point + ClientOrigin();
}

TPoint TControl::ScreenToClient(TPoint point) {
  return point - ClientOrigin();
}

bool TControl::IsPlacedByParent() const {
  constexpr TAnchors usual{akLeft, akTop};
  return align_ != alNone || anchors_ != usual;
}

bool TControl::HasOwnAnchors() const {
  return anchors_ != AnchorsOf(align_);
}

void TControl::SetAlign(TAlign value) {
  if (align_ == value) return;
  const TAlign old = std::exchange(align_, value);
  if (anchors_ == AnchorsOf(old)) anchors_ = AnchorsOf(value);
  if (anchorRoom_.cx == kAtSide) {
    anchorRoom_ = {};
    UpdateAnchorRules();
  }
  if (parent_) parent_->NotePlacing(this);
  RequestAlign();
  // It was as high as the parent. What was at the top or bottom keeps a height of its own.
  if (old == alLeft || old == alRight || old == alClient) AdjustSize();
}

void TControl::SetAnchors(TAnchors value) {
  if (!Store(anchors_, value)) return;
  if (parent_) parent_->NotePlacing(this);
  UpdateAnchorRules();
}

void TControl::SetAutoSize(bool value) {
  if (!Store(autoSize_, value)) return;
  if (value) AdjustSize();
}

void TControl::AdjustSize() {
  if (!autoSize_ || IsIn(csLoading)) return;
  int width = width_;
  int height = height_;
  if (!CanAutoSize(width, height)) return;
  if (align_ == alTop || align_ == alBottom || align_ == alClient || align_ == alCustom)
    width = width_;
  if (align_ == alLeft || align_ == alRight || align_ == alClient || align_ == alCustom)
    height = height_;
  SetBounds(left_, top_, width, height);
}

void TControl::RequestAlign() {
  if (parent_) parent_->AlignControl(this);
}

void TControl::SetZOrder(bool topmost) {
  if (parent_) parent_->MoveGraphic(this, topmost);
}

void TControl::ChangeScale(int m, int d) {
  if (m == d || d == 0) return;
  SetBounds(MulDiv(left_, m, d), MulDiv(top_, m, d), MulDiv(width_, m, d), MulDiv(height_, m, d));
  if (!parentFont_) font_->SetHeight(MulDiv(font_->Height(), m, d));
}

void TControl::ApplyConstraints(int& width, int& height) {
  if (constraints_) constraints_->Apply(width, height);
}

TSizeConstraints* TControl::Constraints() {
  if (!constraints_) constraints_ = New<TSizeConstraints>(this);
  return constraints_;
}

std::span<const Published> TSizeConstraints::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(MaxHeight).Default(0),
      PROPERTY(MaxWidth).Default(0),
      PROPERTY(MinHeight).Default(0),
      PROPERTY(MinWidth).Default(0),
  };
  return items;
}

void TSizeConstraints::Assign(TPersistent* source) {
  auto* other = Cast<TSizeConstraints>(source);
  if (!other) return Inherited::Assign(source);
  minWidth_ = other->minWidth_;
  minHeight_ = other->minHeight_;
  maxWidth_ = other->maxWidth_;
  maxHeight_ = other->maxHeight_;
  SetLimit(minWidth_, -1);
}

void TSizeConstraints::SetLimit(int& limit, int value) {
  if (limit == value) return;
  if (value >= 0) limit = value;
  OnChange(this);
  control_->SetBounds(control_->Left(), control_->Top(), control_->Width(), control_->Height());
}

void TSizeConstraints::Apply(int& width, int& height) const {
  if (maxWidth_ > 0) width = std::min(width, maxWidth_);
  if (minWidth_ > 0) width = std::max(width, minWidth_);
  if (maxHeight_ > 0) height = std::min(height, maxHeight_);
  if (minHeight_ > 0) height = std::max(height, minHeight_);
}
