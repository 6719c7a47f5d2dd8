#include "TcxTabSlants.h"

#include "Published.h"
#include "Store.h"

std::span<const Published> TcxTabSlants::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Kind).Default(skSlant),
      PROPERTY(Positions).Default(TcxTabSlantPositions{spLeft}),
  };
  return items;
}

void TcxTabSlants::SetKind(TcxTabSlantKind value) {
  if (Store(kind_, value)) OnChange();
}

void TcxTabSlants::SetPositions(TcxTabSlantPositions value) {
  if (Store(positions_, value)) OnChange();
}
