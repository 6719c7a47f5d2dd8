#include "TdxBarItemStylesData.h"

#include <algorithm>

#include "TColor.h"
#include "TFont.h"

void TdxBarItemStylesData::Destroy() {
  OnChange = nullptr;
  for (std::size_t i = 0; i < slots_.size(); ++i) SetStyle(static_cast<int>(i), nullptr);
}

bool TdxBarItemStylesData::IsUsed(const TcxStyle* style) const {
  return std::ranges::find(slots_, style, &Slot::style) != slots_.end();
}

void TdxBarItemStylesData::SetStyle(int slot, TcxStyle* value) {
  Slot& changed = slots_.at(static_cast<std::size_t>(slot));
  TcxStyle* old = changed.style;
  if (old == value) return;
  const bool isNew = value && !IsUsed(value);
  changed.style = value;
  if (old && !IsUsed(old)) old->RemoveObserver(this);
  if (isNew) value->AddObserver(this);
  UpdateSlot(changed);
}

TdxBarItemStylesData::Look TdxBarItemStylesData::LookOf(const TcxStyle* style) {
  Look look;
  if (IsStyleValueAssigned(style, svColor)) look.color = ColorToRGB(style->Color());
  if (IsStyleValueAssigned(style, svTextColor)) look.textColor = ColorToRGB(style->TextColor());
  if (!IsStyleValueAssigned(style, svFont)) return look;
  const TFont* font = style->Font();
  look.font = std::to_string(font->Height()) + "," + std::to_string(font->Pitch()) + "," +
              std::to_string(font->Style().Bits()) + "," + std::to_string(font->Charset()) + "," +
              font->Name();
  return look;
}

void TdxBarItemStylesData::UpdateSlot(Slot& slot) {
  const Look former = std::exchange(slot.look, LookOf(slot.style));
  if (slot.look.font != former.font)
    Report(BarStyleChange::Fonts);
  else if (slot.look != former)
    Report(BarStyleChange::Colors);
}

void TdxBarItemStylesData::Report(BarStyleChange change) {
  if (lockCount_ == 0) return OnChange(change);
  pending_ = std::max(pending_.value_or(change), change);
}

void TdxBarItemStylesData::EndChangeUpdate() {
  if (--lockCount_ > 0 || !pending_) return;
  OnChange(*std::exchange(pending_, std::nullopt));
}

void TdxBarItemStylesData::StyleChanged(TcxCustomStyle* style) {
  BeginChangeUpdate();
  for (Slot& slot : slots_)
    if (slot.style == style) UpdateSlot(slot);
  EndChangeUpdate();
}

void TdxBarItemStylesData::StyleRemoved(TcxCustomStyle* style) {
  BeginChangeUpdate();
  for (std::size_t i = 0; i < slots_.size(); ++i)
    if (slots_[i].style == style) SetStyle(static_cast<int>(i), nullptr);
  EndChangeUpdate();
}
