#include "TWriter.h"

#include "Guards.h"
#include "TCollection.h"
#include "TStream.h"

namespace {

// A property of an inherited form's object, nil where there is none to compare with.
TPersistent* InnerAncestor(TPersistent* ancestor, const Published& property) {
  if (!ancestor || !FindProperty(ancestor->ClassType(), property.name)) return nullptr;
  return Cast<TPersistent>(std::get<TObject*>(property.get(*ancestor)));
}

bool SameValue(const PropertyValue& a, const PropertyValue& b) {
  const auto isSame = [&b](const auto& value) {
    using T = std::remove_cvref_t<decltype(value)>;
    if constexpr (std::is_same_v<T, Variant>)
      return Variant::Same(value, std::get<T>(b));
    else
      return value == std::get<T>(b);
  };
  return a.index() == b.index() && std::visit(isSame, a);
}

bool IsDefault(const Published& property, const PropertyValue& value) {
  if (const auto* real = std::get_if<long double>(&value))
    return *real == static_cast<long double>(property.defaultValue);
  return SameValue(value, property.defaultValue);
}

// What a property holds that nobody has set and that names no default.
bool IsBlank(const Published& property, const PropertyValue& value) {
  if (property.writeAlways) return false;
  if (const auto* real = std::get_if<long double>(&value)) return *real == 0;
  if (const auto* text = std::get_if<std::string>(&value)) return text->empty();
  if (const auto* wide = std::get_if<std::u16string>(&value)) return wide->empty();
  if (const auto* variant = std::get_if<Variant>(&value)) return variant->IsEmpty();
  if (const auto* object = std::get_if<TObject*>(&value)) return !*object;
  if (const auto* event = std::get_if<MethodValue>(&value)) return !event->function;
  return false;
}

}  // namespace

void TWriter::WriteType(ValueType type) {
  stream_->WriteValue(type);
}

void TWriter::WriteShort(std::string_view text) {
  if (text.size() > 255) throw EWriteError("Name too long: " + std::string(text));
  stream_->WriteValue(static_cast<std::uint8_t>(text.size()));
  stream_->WriteBuffer(text.data(), static_cast<std::int64_t>(text.size()));
}

void TWriter::WriteLong(ValueType type, std::string_view bytes) {
  WriteType(type);
  stream_->WriteValue(static_cast<std::uint32_t>(bytes.size()));
  stream_->WriteBuffer(bytes.data(), static_cast<std::int64_t>(bytes.size()));
}

void TWriter::WriteInteger(std::int64_t value) {
  WriteType(ValueType::Integer);
  stream_->WriteValue(value);
}

void TWriter::WriteFloat(long double value) {
  WriteType(ValueType::Float);
  stream_->WriteBuffer(&value, 10);
}

void TWriter::WriteString(std::string_view value) {
  WriteLong(ValueType::String, value);
}

void TWriter::WriteWideString(std::u16string_view value) {
  WriteType(ValueType::WideString);
  stream_->WriteValue(static_cast<std::uint32_t>(value.size()));
  stream_->WriteBuffer(value.data(), static_cast<std::int64_t>(2 * value.size()));
}

void TWriter::WriteIdent(std::string_view value) {
  WriteType(ValueType::Ident);
  WriteShort(value);
}

void TWriter::WriteBinary(std::string_view bytes) {
  WriteLong(ValueType::Binary, bytes);
}

void TWriter::WriteVariant(const Variant& value) {
  switch (value.Code()) {
    case varEmpty:
      return WriteType(ValueType::Empty);
    case varNull:
      return WriteType(ValueType::Null);
    case varString:
      return WriteString(value.RawText());
    case varOleStr:
      return WriteWideString(value.RawWideText());
    case varBoolean:
      return WriteBoolean(value.RawInteger() != 0);
    case varSingle:
    case varDouble:
      WriteType(ValueType::Double);
      return stream_->WriteValue(value.RawReal());
    case varDate:
      WriteType(ValueType::Date);
      return stream_->WriteValue(value.RawReal());
    case varCurrency:
      WriteType(ValueType::Currency);
      return stream_->WriteValue(value.RawInteger());
    case varSmallint:
    case varInteger:
    case varShortInt:
    case varByte:
    case varWord:
    case varLongWord:
    case varInt64:
      return WriteInteger(value.RawInteger());
    default:
      throw EWriteError("Stored forms hold no values of this type");
  }
}

void TWriter::WriteCollection(TCollection* collection) {
  const ScopedValue prefix(prefix_, std::string());
  const ScopedValue ancestor(ancestor_, nullptr);
  WriteType(ValueType::Collection);
  for (int i = 0; i < collection->Count(); ++i) {
    WriteListBegin();
    WriteProperties(collection->Item(i));
    WriteListEnd();
  }
  WriteListEnd();
}

void TWriter::WriteProperties(TPersistent* object) {
  for (const Published* property : PublishedProperties(object->ClassType()))
    WriteProperty(object, *property);
  object->DefineProperties(this);
}

void TWriter::WriteProperty(TPersistent* object, const Published& property) {
  if (!property.isStored || (property.storedTest && !property.storedTest(*object))) return;
  const PropertyValue value = property.get(*object);
  if (property.kind == PropertyKind::Object)
    return WriteObject(property, Cast<TPersistent>(std::get<TObject*>(value)));
  if (!property.set) return;
  const bool inherited =
      ancestor_ && FindProperty(ancestor_->ClassType(), property.name) == &property;
  if (inherited             ? SameValue(value, property.get(*ancestor_))
      : property.hasDefault ? IsDefault(property, value)
                            : IsBlank(property, value))
    return;
  if (property.kind == PropertyKind::Event) {
    const auto& event = std::get<MethodValue>(value);
    const std::string_view method = root_ ? FindMethodName(*root_, event) : std::string_view();
    // A handler that code has set has no name to be stored by.
    if (event.function && method.empty()) return;
    WriteName(property.name);
    return event.function ? WriteIdent(method) : WriteType(ValueType::Nil);
  }
  // Without a name it could not be found again.
  const auto* component = property.kind == PropertyKind::Component
                              ? Cast<TComponent>(std::get<TObject*>(value))
                              : nullptr;
  if (component && ReferenceName(component).empty()) return;
  WriteName(property.name);
  switch (property.kind) {
    case PropertyKind::Float:
      return WriteFloat(std::get<long double>(value));
    case PropertyKind::String:
      return WriteString(std::get<std::string>(value));
    case PropertyKind::WideString:
      return WriteWideString(std::get<std::u16string>(value));
    case PropertyKind::Variant:
      return WriteVariant(std::get<Variant>(value));
    case PropertyKind::Component:
      return component ? WriteIdent(ReferenceName(component)) : WriteType(ValueType::Nil);
    default:
      return WriteOrdinal(property, std::get<std::int64_t>(value));
  }
}

void TWriter::WriteObject(const Published& property, TPersistent* value) {
  if (!value) return;
  auto* collection = Cast<TCollection>(value);
  if (collection &&
      (collection->Count() > 0 || property.writeAlways || InnerAncestor(ancestor_, property))) {
    WriteName(property.name);
    WriteCollection(collection);
  }
  const ScopedValue prefix(prefix_, prefix_ + std::string(property.name) + ".");
  const ScopedValue ancestor(ancestor_, InnerAncestor(ancestor_, property));
  WriteProperties(value);
}

void TWriter::WriteOrdinal(const Published& property, std::int64_t value) {
  std::string name;
  if (property.kind == PropertyKind::Char)
    return WriteString(std::string(1, static_cast<char>(value)));
  if (property.kind == PropertyKind::Set) {
    WriteType(ValueType::Set);
    const auto names = property.enumNames();
    for (std::size_t i = 0; i < names.size(); ++i)
      if (value >> i & 1) WriteShort(names[i]);
    return WriteShort({});
  }
  if (property.enumNames) {
    const auto names = property.enumNames();
    if (value >= 0 && value < static_cast<std::int64_t>(names.size()))
      return WriteIdent(names[static_cast<std::size_t>(value)]);
  }
  if (property.identifiers && property.identifiers->ToName(value, name)) return WriteIdent(name);
  WriteInteger(value);
}

std::string TWriter::ReferenceName(const TComponent* component) const {
  if (component == root_ || component->Owner() == root_ || !component->Owner())
    return component->Name();
  if (component->Name().empty() || component->Owner()->Name().empty()) return {};
  return component->Owner()->Name() + "." + component->Name();
}

void TWriter::DefineProperty(std::string_view name, const ReadFunction&, const WriteFunction& write,
                             bool hasData) {
  if (!hasData || !write) return;
  WriteName(name);
  const ScopedValue prefix(prefix_, std::string());
  write(*this);
}

void TWriter::DefineBinaryProperty(std::string_view name, const StreamFunction&,
                                   const StreamFunction& write, bool hasData) {
  if (!hasData || !write) return;
  WriteName(name);
  const auto stream = MakeOwned<TMemoryStream>();
  write(*stream);
  WriteBinary(stream->Bytes());
}

void TWriter::WriteComponent(TComponent* component) {
  component->state_.Include(csWriting);
  const ScopeExit written([component] { component->state_.Exclude(csWriting); });
  WriteType(ValueType::Component);
  WriteShort(component->ClassName());
  WriteShort(component->Name());
  WriteProperties(component);
  WriteListEnd();
  component->GetChildren(*this, root_);
  WriteListEnd();
}

void TWriter::WriteRootComponent(TComponent* root) {
  root_ = root;
  WriteComponent(root);
}
