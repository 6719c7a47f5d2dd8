#include "TcxRect.h"

#include "Published.h"

std::span<const Published> TcxRect::PublishedItems() {
  static constexpr Published items[] = {
      Property<&TcxRect::Left, &TcxRect::SetLeft>("Left").Default(0),
      Property<&TcxRect::Top, &TcxRect::SetTop>("Top").Default(0),
      Property<&TcxRect::Right, &TcxRect::SetRight>("Right").Default(0),
      Property<&TcxRect::Bottom, &TcxRect::SetBottom>("Bottom").Default(0),
      Property<&TcxRect::OnChange>("OnChange"),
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
