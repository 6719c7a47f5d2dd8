#include "TReader.h"

#include <algorithm>

#include "ClassRegistry.h"
#include "Guards.h"
#include "Identifier.h"
#include "InOneUpdate.h"
#include "TCollection.h"
#include "TComponent.h"
#include "TStream.h"
#include "Text.h"

namespace {

class [[nodiscard]] PathStep {
 public:
  PathStep(std::vector<std::string>& path, std::string step) : path_(path) {
    path_.push_back(std::move(step));
  }
  ~PathStep() { path_.pop_back(); }

 private:
  std::vector<std::string>& path_;
};

// -1 for none.
std::int64_t PlaceOf(std::string_view name, std::span<const std::string_view> names) {
  const auto found = std::ranges::find_if(
      names, [name](std::string_view other) { return SameIdentifier(other, name); });
  return found == names.end() ? -1 : found - names.begin();
}

}  // namespace

std::string TReader::Place() const {
  std::string place;
  for (const std::string& step : path_) {
    if (!place.empty() && !step.starts_with('[')) place += '.';
    place += step;
  }
  return place;
}

void TReader::Fail(const std::string& message) const {
  const std::string place = Place();
  throw EReadError(place.empty() ? message : "Error reading " + place + ": " + message);
}

// An exception from in there says where it was.
template <class F>
void TReader::TellPlace(F body) {
  try {
    body();
  } catch (const EAbort&) {
    throw;
  } catch (const Exception& error) {
    if (error.Message().starts_with("Error reading ")) throw;
    throw EReadError("Error reading " + Place() + ": " + error.Message());
  }
}

ValueType TReader::ReadType() {
  const auto type = stream_->ReadValue<ValueType>();
  if (type > ValueType::Component) Fail("Invalid value type");
  return type;
}

ValueType TReader::NextValue() {
  const ValueType type = ReadType();
  stream_->Seek(-1, SeekFrom::Current);
  return type;
}

bool TReader::EndOfList() {
  // In a property list the length of a name may stand here instead of a type.
  const auto next = static_cast<ValueType>(stream_->ReadValue<std::uint8_t>());
  stream_->Seek(-1, SeekFrom::Current);
  return next == ValueType::End;
}

void TReader::ReadListEnd() {
  while (!EndOfList()) SkipValue();
  Expect(ValueType::End);
}

void TReader::Expect(ValueType type) {
  if (ReadType() != type) Fail("Invalid property value");
}

std::string TReader::ReadShort() {
  return stream_->ReadBytes(stream_->ReadValue<std::uint8_t>());
}

std::int64_t TReader::ReadInteger() {
  Expect(ValueType::Integer);
  return stream_->ReadValue<std::int64_t>();
}

long double TReader::ReadFloat() {
  if (NextValue() == ValueType::Integer) return static_cast<long double>(ReadInteger());
  Expect(ValueType::Float);
  long double value = 0;
  stream_->ReadBuffer(&value, 10);
  return value;
}

bool TReader::ReadBoolean() {
  const std::string name = ReadIdent();
  if (!SameIdentifier(name, "True") && !SameIdentifier(name, "False"))
    Fail("Invalid property value");
  return SameIdentifier(name, "True");
}

std::string TReader::ReadString() {
  if (NextValue() == ValueType::WideString) Fail("Invalid property value");
  Expect(ValueType::String);
  return stream_->ReadBytes(stream_->ReadValue<std::uint32_t>());
}

std::u16string TReader::ReadWideString() {
  Expect(ValueType::WideString);
  const std::string bytes =
      stream_->ReadBytes(std::int64_t{2} * stream_->ReadValue<std::uint32_t>());
  std::u16string text(bytes.size() / 2, u'\0');
  std::copy(bytes.begin(), bytes.end(), reinterpret_cast<char*>(text.data()));
  return text;
}

std::string TReader::ReadIdent() {
  if (NextValue() == ValueType::Nil) {
    ReadType();
    return "nil";
  }
  Expect(ValueType::Ident);
  return ReadShort();
}

std::string TReader::ReadBinary() {
  Expect(ValueType::Binary);
  return stream_->ReadBytes(stream_->ReadValue<std::uint32_t>());
}

Variant TReader::ReadVariant() {
  switch (NextValue()) {
    case ValueType::Empty:
      ReadType();
      return {};
    case ValueType::Null:
      ReadType();
      return Variant::Null();
    case ValueType::Integer: {
      const std::int64_t value = ReadInteger();
      return value == static_cast<int>(value) ? Variant(static_cast<int>(value)) : Variant(value);
    }
    case ValueType::Float:
      return Variant(static_cast<double>(ReadFloat()));
    case ValueType::Double:
      ReadType();
      return Variant(stream_->ReadValue<double>());
    case ValueType::Date:
      ReadType();
      return Variant::Date(stream_->ReadValue<double>());
    case ValueType::Currency:
      ReadType();
      return Variant::Currency(stream_->ReadValue<std::int64_t>());
    case ValueType::String:
      return Variant(ReadString());
    case ValueType::WideString:
      return Variant(ReadWideString());
    case ValueType::Ident:
      return Variant(ReadBoolean());
    default:
      Fail("Invalid property value");
  }
}

void TReader::SkipValue() {
  if (depth_ > kDeepestObject) Fail("Nested too deeply");
  const ScopedCount deeper(depth_);
  const auto skipProperties = [&] {
    while (!EndOfList()) {
      ReadShort();
      SkipValue();
    }
    ReadListEnd();
  };
  switch (NextValue()) {
    case ValueType::List:
      ReadListBegin();
      while (!EndOfList()) SkipValue();
      ReadListEnd();
      return;
    case ValueType::Collection:
      ReadType();
      while (!EndOfList()) {
        ReadListBegin();
        skipProperties();
      }
      ReadListEnd();
      return;
    case ValueType::Set:
      ReadType();
      while (!ReadShort().empty()) {
      }
      return;
    case ValueType::Binary:
      ReadBinary();
      return;
    case ValueType::Nil:
      ReadType();
      return;
    case ValueType::Ident:
      ReadIdent();
      return;
    case ValueType::Component:
    case ValueType::End:
      Fail("Invalid property value");
    default:
      ReadVariant();
  }
}

void TReader::ReadCollection(TCollection* collection) {
  if (NextValue() == ValueType::Collection) ReadType();
  InOneUpdate(collection, [&] {
    collection->Clear();
    ReadItems([collection](int) { return collection->Add(); });
  });
}

void TReader::ReadItems(const std::function<TPersistent*(int index)>& next) {
  if (NextValue() == ValueType::Collection) ReadType();
  for (int i = 0; !EndOfList(); ++i) {
    const PathStep step(path_, "[" + std::to_string(i) + "]");
    ReadListBegin();
    TPersistent* item = next(i);
    ReadProperties(item);
  }
  ReadListEnd();
}

void TReader::ReadProperties(TPersistent* object) {
  std::vector<Entry> entries;
  while (!EndOfList()) {
    std::string name = ReadShort();
    const std::int64_t place = stream_->Position();
    const PathStep step(path_, name);
    TellPlace([&] { SkipValue(); });
    entries.push_back({std::move(name), place});
  }
  ReadListEnd();
  const std::int64_t end = stream_->Position();
  ReadInOrder(object, std::move(entries));
  stream_->SetPosition(end);
}

void TReader::ReadInOrder(TPersistent* object, std::vector<Entry> entries) {
  const TClass objectClass = object->ClassType();
  const auto& stored = PublishedProperties(objectClass);
  std::ranges::stable_sort(entries, {}, [&](const Entry& entry) {
    return std::ranges::find(stored, FindProperty(objectClass, entry.First())) - stored.begin();
  });
  for (auto at = entries.begin(); at != entries.end();) {
    const std::string first(at->First());
    const Published* inner =
        first.size() < at->name.size() ? FindProperty(objectClass, first) : nullptr;
    const bool isObject =
        inner && (inner->kind == PropertyKind::Object || inner->kind == PropertyKind::Component);
    auto* part = isObject ? Cast<TPersistent>(std::get<TObject*>(inner->get(*object))) : nullptr;
    if (!part) {
      ReadEntry(object, *at++);
      continue;
    }
    std::vector<Entry> ofPart;
    for (; at != entries.end() && at->name.size() > first.size() &&
           SameIdentifier(at->First(), first);
         ++at)
      ofPart.push_back({at->name.substr(first.size() + 1), at->place});
    const PathStep step(path_, first);
    ReadInOrder(part, std::move(ofPart));
  }
}

void TReader::ReadEntry(TPersistent* object, const Entry& entry) {
  if (depth_ > kDeepestObject) Fail("Nested too deeply");
  const ScopedCount deeper(depth_);
  const PathStep step(path_, entry.name);
  stream_->SetPosition(entry.place);
  TellPlace([&] {
    if (const Published* property = FindProperty(object->ClassType(), entry.name))
      ReadPropertyValue(object, *property);
    else
      ReadDefined(object, entry.name);
  });
}

void TReader::ReadDefined(TPersistent* object, const std::string& name) {
  const ScopedValue asked(definedName_, name);
  object->DefineProperties(this);
  if (!definedName_.empty()) Fail("Property " + name + " does not exist");
}

void TReader::DefineProperty(std::string_view name, const ReadFunction& read, const WriteFunction&,
                             bool) {
  if (!read || definedName_.empty() || !SameIdentifier(name, definedName_)) return;
  definedName_.clear();
  read(*this);
}

void TReader::DefineBinaryProperty(std::string_view name, const StreamFunction& read,
                                   const StreamFunction&, bool) {
  if (!read || definedName_.empty() || !SameIdentifier(name, definedName_)) return;
  definedName_.clear();
  const auto stream = MakeOwned<TStringStream>(std::string_view(ReadBinary()));
  read(*stream);
}

std::int64_t TReader::ReadOrdinal(const Published& property) {
  if (NextValue() == ValueType::Integer) {
    const std::int64_t value = ReadInteger();
    const bool isInteger = property.kind == PropertyKind::Integer;
    const std::int64_t low = isInteger ? property.low : 0;
    const std::int64_t high = isInteger            ? property.high
                              : property.enumNames ? std::ssize(property.enumNames()) - 1
                                                   : 255;
    if (value < low || value > high) Fail("Value out of range");
    return value;
  }
  const std::string name = ReadIdent();
  std::int64_t value = property.enumNames ? PlaceOf(name, property.enumNames()) : -1;
  if (value >= 0) return value;
  if (!property.identifiers || !property.identifiers->ToValue(name, value))
    Fail("Invalid property value: " + name);
  return value;
}

std::int64_t TReader::ReadSet(const Published& property) {
  const auto names = property.enumNames();
  if (NextValue() == ValueType::Integer) {
    const auto stored = static_cast<std::uint64_t>(ReadInteger());
    if (names.size() < 64 && stored >> names.size() != 0) Fail("Value out of range");
    return static_cast<std::int64_t>(stored);
  }
  Expect(ValueType::Set);
  std::uint64_t bits = 0;
  for (std::string name; !(name = ReadShort()).empty();) {
    const std::int64_t place = PlaceOf(name, names);
    if (place < 0) Fail("Invalid property value: " + name);
    bits |= std::uint64_t{1} << place;
  }
  return static_cast<std::int64_t>(bits);
}

void TReader::ReadPropertyValue(TPersistent* object, const Published& property) {
  if (property.kind == PropertyKind::Object) {
    auto* inner = Cast<TPersistent>(std::get<TObject*>(property.get(*object)));
    if (auto* collection = Cast<TCollection>(inner)) return ReadCollection(collection);
    Fail("Invalid property value");
  }
  if (property.kind == PropertyKind::Event) return BindEvent(object, property);
  PropertyValue value;
  switch (property.kind) {
    case PropertyKind::Set:
      value = ReadSet(property);
      break;
    case PropertyKind::Float:
      value = ReadFloat();
      break;
    case PropertyKind::String:
      value = ReadString();
      break;
    case PropertyKind::WideString:
      value = NextValue() == ValueType::String ? ToWide(ReadString()) : ReadWideString();
      break;
    case PropertyKind::Variant:
      value = ReadVariant();
      break;
    case PropertyKind::Component: {
      const bool isNil = NextValue() == ValueType::Nil;
      const std::string name = ReadIdent();
      if (!isNil) {
        references_.push_back({object, &property, name, Place()});
        return;
      }
      value = static_cast<TObject*>(nullptr);
      break;
    }
    case PropertyKind::Char:
      if (NextValue() == ValueType::String) {
        const std::string text = ReadString();
        if (text.size() != 1) Fail("Invalid property value");
        value = static_cast<std::int64_t>(text[0]);
        break;
      }
      [[fallthrough]];
    default:
      value = ReadOrdinal(property);
  }
  if (!property.set) Fail("Property is read-only");
  property.set(*object, value);
}

void TReader::BindEvent(TPersistent* object, const Published& property) {
  const std::string name = ReadIdent();
  MethodValue value{nullptr, nullptr, property.signature};
  if (name != "nil") {
    const Published* method = root_ ? FindMethod(root_->ClassType(), name) : nullptr;
    if (!method) Fail("Method " + name + " does not exist");
    if (method->signature != property.signature) Fail("Method " + name + " has other arguments");
    value = std::get<MethodValue>(method->get(*root_));
  }
  property.set(*object, value);
}

void TReader::ReadData(TComponent* component) {
  ReadProperties(component);
  TComponent* childOwner = component->GetChildOwner();
  const ScopedValue parent(parent_, component);
  const ScopedValue owner(owner_, childOwner ? childOwner : owner_);
  while (!EndOfList()) ReadComponent();
  ReadListEnd();
}

TComponent* TReader::MakeComponent(const std::string& className, const std::string& name) {
  const ClassRef<TPersistent> found = GetClass(className);
  if (!found || !found.InheritsFrom(TComponent::Class()))
    throw EClassNotFound("Error reading " + Place() + ": Class " + className + " not found");
  TComponent* component = found.As<TComponent>().New(owner_);
  loaded_.push_back(component);
  component->state_ = component->state_ + TComponentState{csLoading, csReading};
  component->SetName(name);
  return component;
}

void TReader::ReadComponent() {
  if (depth_ > kDeepestObject) Fail("Nested too deeply");
  const ScopedCount deeper(depth_);
  Expect(ValueType::Component);
  const std::string className = ReadShort();
  const std::string name = ReadShort();
  const PathStep step(path_, name.empty() ? className : name);
  TComponent* component = MakeComponent(className, name);
  if (parent_) component->SetParentComponent(parent_);
  component->ReadState(this);
  component->state_.Exclude(csReading);
}

namespace {

// A second form of a class has another name than the first.
std::string FreeNameFor(const TComponent* root, const std::string& name) {
  std::string free = name;
  for (int i = 1; root->Owner() && !free.empty(); ++i) {
    const TComponent* other = root->Owner()->FindComponent(free);
    if (!other || other == root) break;
    free = name + "_" + std::to_string(i);
  }
  return free;
}

}  // namespace

TComponent* TReader::ReadRootComponent(TComponent* root) {
  TComponent* made = nullptr;
  try {
    Expect(ValueType::Component);
    const std::string className = ReadShort();
    const std::string name = ReadShort();
    const PathStep step(path_, name.empty() ? className : name);
    if (!root) {
      root = made = MakeComponent(className, name);
    } else {
      root_ = root;  // the caller's, also when its name is refused
      loaded_.push_back(root);
      root->state_ = root->state_ + TComponentState{csLoading, csReading};
      root->SetName(FreeNameFor(root, name));
    }
    root_ = root;
    const ScopedValue owner(owner_, root);
    root->ReadState(this);
    root->state_.Exclude(csReading);
    ResolveReferences();
  } catch (...) {
    if (made) {
      loaded_.clear();
      Free(made);
    } else {
      FreeLoaded();
    }
    throw;
  }
  // A Loaded may free others that were read. All have theirs, though one finds a mistake.
  std::exception_ptr error;
  for (const auto& component : std::exchange(loaded_, {})) {
    try {
      if (component) component->Loaded();
    } catch (...) {
      if (!error) error = std::current_exception();
    }
  }
  if (error) std::rethrow_exception(error);
  return root;
}

void TReader::FreeLoaded() {
  for (auto i = loaded_.rbegin(); i != loaded_.rend(); ++i) {
    if (!*i) continue;
    if (*i == root_)
      root_->state_ = root_->state_ - TComponentState{csLoading, csReading};
    else
      Free(i->Get());
  }
  loaded_.clear();
}

std::vector<TReader::Reference> TReader::awaited_;

void TReader::Reference::Refuse(const std::string& why) const {
  throw EReadError("Error reading " + place + ": Component " + name + " " + why);
}

void TReader::RefuseReferences(const std::function<bool(std::string_view form)>& willCome) {
  const auto lost = std::ranges::stable_partition(awaited_, [&](const Reference& reference) {
    return willCome(std::string_view(reference.name).substr(0, reference.name.find('.')));
  });
  const std::vector<Reference> refused(lost.begin(), lost.end());
  awaited_.erase(lost.begin(), lost.end());
  for (const Reference& reference : refused)
    if (reference.object) reference.Refuse("not found");
}

// False while there is no form of the name that it begins with.
bool TReader::Resolve(const Reference& reference, TComponent* root) {
  if (!reference.object) return true;
  TComponent* component = SameIdentifier(reference.name, root->Name())
                              ? root
                              : FindNestedComponent(root, reference.name);
  const std::size_t dot = reference.name.find('.');
  if (!component) {
    TComponent* form = SameIdentifier(reference.name.substr(0, dot), root->Name())
                           ? root
                           : FindGlobalComponent(reference.name.substr(0, dot));
    if (!form && dot != reference.name.npos) return false;
    component = form && dot != reference.name.npos
                    ? FindNestedComponent(form, std::string_view(reference.name).substr(dot + 1))
                    : form;
  }
  if (!component) reference.Refuse("not found");
  try {
    reference.property->set(*reference.object.Get(), static_cast<TObject*>(component));
  } catch (const EInvalidCast&) {
    reference.Refuse("is a " + std::string(component->ClassName()));
  }
  return true;
}

void TReader::ResolveReferences() {
  std::vector<Reference> all = std::exchange(references_, {});
  std::ranges::move(std::exchange(awaited_, {}), std::back_inserter(all));
  std::exception_ptr error;
  for (const Reference& reference : all) {
    try {
      if (!Resolve(reference, root_)) awaited_.push_back(reference);
    } catch (const Exception&) {
      if (!error) error = std::current_exception();
    }
  }
  if (error) std::rethrow_exception(error);
}
