#include "TcxRect.h"

#include "Published.h"

std::span<const Published> TcxRect::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Left).Default(0),   PROPERTY(Top).Default(0), PROPERTY(Right).Default(0),
      PROPERTY(Bottom).Default(0), MEMBER(OnChange),
  };
  return items;
}

void TcxRect::Assign(TPersistent* source) {
  if (auto* other = Cast<TcxRect>(source)) SetBounds(other->bounds_);
}

void TcxRect::SetBounds(TRect value) {
  AdjustBounds(value);
  if (value == bounds_) return;
  bounds_ = value;
  OnChange(this);
}
