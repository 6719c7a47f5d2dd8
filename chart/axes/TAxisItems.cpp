#include "TAxisItems.h"

void TAxisItems::Create(TCustomTeePanel* panel) {
  format_ = MakeOwned<TTeeShape>(panel);
  format_->SetTransparent(true);
}

void TAxisItems::Destroy() {
  items_.clear();
  format_.reset();
}

void TAxisItems::Assign(TPersistent* source) {
  auto* other = Cast<TAxisItems>(source);
  if (!other) return Inherited::Assign(source);
  format_->Assign(other->format_.get());
  if (other->isAutomatic_) return;
  Clear();
  for (const auto& item : other->items_) Add(item->Value, item->Text);
}

TAxisItem* TAxisItems::Add(double value, const std::string& text) {
  isAutomatic_ = false;
  items_.push_back(std::make_shared<TAxisItem>(TAxisItem{text, value, nullptr}));
  Changed();
  return items_.back().get();
}

void TAxisItems::Clear() {
  items_.clear();
  isAutomatic_ = true;
  Changed();
}

void TAxisItems::Changed() {
  if (format_->ParentPanel()) format_->ParentPanel()->Invalidate();
}
