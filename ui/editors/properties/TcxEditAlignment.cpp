#include "TcxEditAlignment.h"

#include "Published.h"
#include "Store.h"

std::span<const Published> TcxEditAlignment::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Horz).NoDefault().Stored<&TcxEditAlignment::IsHorzAssigned>(),
      PROPERTY(Vert).NoDefault().Stored<&TcxEditAlignment::IsVertStored>(),
  };
  return items;
}

void TcxEditAlignment::Assign(TPersistent* source) {
  const auto* other = Cast<TcxEditAlignment>(source);
  if (!other) return Inherited::Assign(source);
  horz_ = other->horz_;
  vert_ = other->vert_;
  horzAssigned_ = other->horzAssigned_;
  OnChange(this);
}

void TcxEditAlignment::SetHorz(TAlignment value) {
  const bool isNew = Store(horz_, value);
  if (Store(horzAssigned_, true) || isNew) OnChange(this);
}

void TcxEditAlignment::SetVert(TcxEditVertAlignment value) {
  if (Store(vert_, value)) OnChange(this);
}
