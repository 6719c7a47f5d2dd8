#include "TcxValueDef.h"

#include "ValueTypes.h"
#include "VariantStream.h"

TcxValueDef::TcxValueDef(TcxValueTypeClass valueType, bool keepsText)
    : valueType_(valueType),
      type_(valueType.operator->()),
      size_(static_cast<std::size_t>(type_->DataSize())),
      keepsText_(keepsText) {}

TcxValueDef::~TcxValueDef() {
  for (Slot slot = 0; slot < assigned_.size(); ++slot) Clear(slot);
}

void TcxValueDef::Resize(std::size_t slots) {
  // To the byte: a vector left alone would take up to twice the room.
  const auto resize = [](auto& list, std::size_t size) {
    list.reserve(size);
    list.resize(size);
  };
  resize(data_, slots * size_);
  resize(assigned_, slots);
  if (keepsText_) resize(texts_, slots);
}

void TcxValueDef::SetKeepsText(bool value) {
  for (StoredText& text : texts_) text.Clear();
  texts_ = std::vector<StoredText>(value ? assigned_.size() : 0);
  keepsText_ = value;
}

Variant TcxValueDef::Value(Slot slot) const {
  return IsNull(slot) ? Variant::Null() : type_->LoadValue(Place(slot));
}

void TcxValueDef::SetValue(Slot slot, const Variant& value) {
  if (!value.IsNull()) {
    type_->StoreValue(Place(slot), value);
    assigned_[slot] = true;
  } else if (assigned_[slot]) {
    assigned_[slot] = false;
    type_->ReleaseData(Place(slot));
  }
}

std::string TcxValueDef::DisplayText(Slot slot) const {
  if (keepsText_) return std::string(texts_[slot].View());
  return IsNull(slot) ? std::string() : type_->ValueToText(Place(slot));
}

void TcxValueDef::SetDisplayText(Slot slot, std::string_view text) {
  if (keepsText_) texts_[slot].Assign(text);
}

int TcxValueDef::Compare(Slot a, Slot b) const {
  if (IsNull(a) || IsNull(b)) return assigned_[a] - assigned_[b];
  return type_->CompareData(Place(a), Place(b));
}

void TcxValueDef::Clear(Slot slot) {
  SetValue(slot, Variant::Null());
  if (keepsText_) texts_[slot].Clear();
}

void TcxValueDef::Copy(Slot source, Slot target) {
  if (valueType_ == TcxObjectValueType::Class()) return;  // one record owns an object
  SetValue(target, Value(source));
  if (keepsText_) texts_[target].Assign(texts_[source].View());
}

void TcxValueDef::Read(Slot slot, TdxStream* stream) {
  if (stream->ReadValue<std::uint8_t>() != 0) {
    SetValue(slot, Variant::Null());
  } else {
    type_->ReadValueFromStream(Place(slot), stream);
    assigned_[slot] = true;
  }
  if (keepsText_) texts_[slot].Assign(StreamReadText(stream));
}

void TcxValueDef::Write(Slot slot, TdxStream* stream) const {
  stream->WriteValue<std::uint8_t>(IsNull(slot));
  if (!IsNull(slot)) type_->WriteValueToStream(Place(slot), stream);
  if (keepsText_) StreamWriteText(stream, texts_[slot].View());
}
