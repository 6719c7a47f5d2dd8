#pragma once

#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <type_traits>
#include <variant>
#include <vector>

#include "EnumNames.h"
#include "Event.h"
#include "Rare.h"
#include "Set.h"
#include "TObject.h"
#include "Variant.h"

class TPersistent;
class TComponent;
class TCollection;

// A value on its way between a property and a stored form.
using PropertyValue = std::variant<std::int64_t, long double, std::string, std::u16string, TObject*,
                                   MethodValue, Variant>;

enum class PropertyKind : std::uint8_t {
  Integer,
  Char,
  Enumeration,
  Set,
  Float,
  String,
  WideString,
  Variant,
  Object,     // a persistent object inside this one, read in place
  Component,  // a reference by name
  Event,
  Method,  // published for events to bind to
  Field,   // a form's own component, bound by name
};

// Numbers that stored forms may write as names: colours, cursors. Names compare without case.
struct NamedNumber {
  std::string_view name;
  std::int64_t value;
};
struct Identifiers {
  // False for a number or a text that has none.
  bool ToName(std::int64_t value, std::string& name) const;
  bool ToValue(std::string_view name, std::int64_t& value) const;

  std::span<const NamedNumber> all;
};

// One published property, method or component field of a class. PublishedItems lists them:
//
//   std::span<const Published> TcxButton::PublishedItems() {
//     static constexpr Published items[] = {
//         PROPERTY(Caption),              // Caption() and SetCaption(value)
//         PROPERTY(Spacing).Default(4),
//         MEMBER(OnClick),                // a field, or what can only be read
//     };
//     return items;
//   }
//
// The order is the stored order. A descendant lists an inherited name again to give it another
// default or type. Defaults decide what is written, never what is read.
struct Published {
  std::string_view name;
  PropertyKind kind = PropertyKind::Integer;
  TClass (*declaredBy)() = nullptr;  // the class that has the reader
  PropertyValue (*get)(TObject& object) = nullptr;
  void (*set)(TObject& object, const PropertyValue& value) = nullptr;  // null: cannot be written
  std::span<const std::string_view> (*enumNames)() = nullptr;
  const Identifiers* identifiers = nullptr;
  const char* signature = nullptr;  // of an event or method
  void (*method)() = nullptr;
  std::int64_t low = 0;  // smallest and largest number that fits
  std::int64_t high = 0;
  std::int64_t defaultValue = 0;
  bool hasDefault = false;
  bool isStored = true;
  bool (*storedTest)(TObject& object) = nullptr;

  // Not written while it has this value.
  template <class V>
  constexpr Published Default(V value) const {
    Published result = *this;
    if constexpr (requires { value.Bits(); })
      result.defaultValue = static_cast<std::int64_t>(value.Bits());
    else
      result.defaultValue = static_cast<std::int64_t>(value);
    result.hasDefault = true;
    return result;
  }
  // Written always, even when it is 0 or empty.
  constexpr Published NoDefault() const {
    Published result = *this;
    result.hasDefault = false;
    result.writeAlways = true;
    return result;
  }
  // Read, but never written.
  constexpr Published NotStored() const {
    Published result = *this;
    result.isStored = false;
    return result;
  }
  // Written only when the test says so at that moment.
  template <auto Test>
  constexpr Published Stored() const {
    Published result = *this;
    result.storedTest = [](TObject& object) -> bool {
      if constexpr (std::is_member_function_pointer_v<decltype(Test)>)
        return (static_cast<typename MemberClass<decltype(Test)>::Class&>(object).*Test)();
      else
        return Test(object);
    };
    return result;
  }
  // Counts by others of its object, and is stored behind them all: a place in a list.
  constexpr Published Last() const {
    Published result = *this;
    result.isLast = true;
    return result;
  }
  constexpr Published Names(const Identifiers& names) const {
    Published result = *this;
    result.identifiers = &names;
    return result;
  }

  bool writeAlways = false;
  bool isLast = false;

  template <class M>
  struct MemberClass;
  template <class C, class M>
  struct MemberClass<M C::*> {
    using Class = C;
  };
};

namespace published_detail {

template <class T>
struct IsSet : std::false_type {};
template <class E>
struct IsSet<Set<E>> : std::true_type {};
template <class T>
struct IsEvent : std::false_type {};
template <class S>
struct IsEvent<Event<S>> : std::true_type {};
template <class T>
struct ValueType {
  using Type = T;
};
template <class T>
struct ValueType<Rare<T>> {
  using Type = T;
};

// How a reader yields its type: a getter, a field, or a function of the object.
template <auto Get>
struct Access {
  using G = decltype(Get);
  template <class M>
  struct Member;
  template <class C, class R>
  struct Member<R (C::*)() const> {
    using Class = C;
    using Type = std::remove_cvref_t<R>;
  };
  template <class C, class R>
  struct Member<R (C::*)()> {
    using Class = C;
    using Type = std::remove_cvref_t<R>;
  };
  template <class C, class R>
  requires(!std::is_function_v<R>) struct Member<R C::*> {
    using Class = C;
    using Type = typename ValueType<R>::Type;
  };
  using Class = typename Member<G>::Class;
  using Type = typename Member<G>::Type;
  static decltype(auto) Read(TObject& object) {
    if constexpr (std::is_member_function_pointer_v<G>)
      return (static_cast<Class&>(object).*Get)();
    else
      return (static_cast<Class&>(object).*Get);
  }
};

template <class T>
PropertyValue ToValue(const T& value) {
  if constexpr (IsSet<T>::value)
    return static_cast<std::int64_t>(value.Bits());
  else if constexpr (IsEvent<T>::value)
    return value.ToMethodValue();
  else if constexpr (std::is_enum_v<T> || std::is_integral_v<T>)
    return static_cast<std::int64_t>(value);
  else if constexpr (std::is_floating_point_v<T>)
    return static_cast<long double>(value);
  else if constexpr (std::is_pointer_v<T>)
    return static_cast<TObject*>(value);
  else
    return value;
}

template <class T>
T FromValue(const PropertyValue& value) {
  if constexpr (IsSet<T>::value)
    return T::FromBits(std::get<std::int64_t>(value));
  else if constexpr (IsEvent<T>::value)
    return T::FromMethodValue(std::get<MethodValue>(value));
  else if constexpr (std::is_enum_v<T> || std::is_integral_v<T>)
    return static_cast<T>(std::get<std::int64_t>(value));
  else if constexpr (std::is_floating_point_v<T>)
    return static_cast<T>(std::get<long double>(value));
  else if constexpr (std::is_pointer_v<T>)
    return As<std::remove_pointer_t<T>>(std::get<TObject*>(value));
  else
    return std::get<T>(value);
}

inline std::span<const std::string_view> BooleanNames() {
  static constexpr std::string_view names[] = {"False", "True"};
  return names;
}

template <class T>
constexpr void Describe(Published& item) {
  if constexpr (std::is_same_v<T, bool>) {
    item.kind = PropertyKind::Enumeration;
    item.enumNames = &BooleanNames;
  } else if constexpr (IsSet<T>::value) {
    item.kind = PropertyKind::Set;
    item.enumNames = [] { return EnumNames(typename T::Element{}); };
  } else if constexpr (IsEvent<T>::value) {
    item.kind = PropertyKind::Event;
    item.signature = T::Signature();
  } else if constexpr (NamedEnum<T>) {
    item.kind = PropertyKind::Enumeration;
    item.enumNames = [] { return EnumNames(T{}); };
  } else if constexpr (std::is_same_v<T, char>) {
    item.kind = PropertyKind::Char;
  } else if constexpr (std::is_integral_v<T>) {
    item.kind = PropertyKind::Integer;
    item.low = static_cast<std::int64_t>(std::numeric_limits<T>::min());
    item.high = std::is_same_v<T, std::uint64_t>
                    ? std::numeric_limits<std::int64_t>::max()
                    : static_cast<std::int64_t>(std::numeric_limits<T>::max());
  } else if constexpr (std::is_floating_point_v<T>) {
    item.kind = PropertyKind::Float;
  } else if constexpr (std::is_same_v<T, std::string>) {
    item.kind = PropertyKind::String;
  } else if constexpr (std::is_same_v<T, std::u16string>) {
    item.kind = PropertyKind::WideString;
  } else if constexpr (std::is_same_v<T, Variant>) {
    item.kind = PropertyKind::Variant;
  } else {
    static_assert(std::is_pointer_v<T>, "a type that stored forms do not know");
    item.kind = std::is_base_of_v<TComponent, std::remove_pointer_t<T>> ? PropertyKind::Component
                                                                        : PropertyKind::Object;
  }
}

}  // namespace published_detail

// A property with its reader and writer, or a field that is both (events).
template <auto Get, auto Set = nullptr>
constexpr Published Property(std::string_view name) {
  using A = published_detail::Access<Get>;
  using T = typename A::Type;
  Published item;
  item.name = name;
  published_detail::Describe<T>(item);
  item.declaredBy = [] {
    using C = typename A::Class;
    return TClass(C::Class());
  };
  item.get = [](TObject& object) { return published_detail::ToValue<T>(A::Read(object)); };
  if constexpr (std::is_member_function_pointer_v<decltype(Set)>) {
    item.set = [](TObject& object, const PropertyValue& value) {
      using C = typename Published::MemberClass<decltype(Set)>::Class;
      (static_cast<C&>(object).*Set)(published_detail::FromValue<T>(value));
    };
  } else if constexpr (std::is_member_object_pointer_v<decltype(Get)>) {
    item.set = [](TObject& object, const PropertyValue& value) {
      static_cast<typename A::Class&>(object).*Get = published_detail::FromValue<T>(value);
    };
  }
  return item;
}

// A reader without a writer: written by nobody, asked for at run time.
template <auto Get>
constexpr Published ReadOnlyProperty(std::string_view name) {
  Published item = Property<Get>(name);
  item.set = nullptr;
  return item;
}

namespace published_detail {
template <class M>
struct EventOfMethod;
template <class C, class... A>
struct EventOfMethod<void (C::*)(A...)> {
  using Class = C;
  using Type = Event<void(A...)>;
};
}  // namespace published_detail

// A method that stored forms may name as an event's handler.
template <auto M>
constexpr Published Method(std::string_view name) {
  using E = published_detail::EventOfMethod<decltype(M)>;
  Published item;
  item.name = name;
  item.kind = PropertyKind::Method;
  item.signature = E::Type::Signature();
  item.get = [](TObject& object) -> PropertyValue {
    return E::Type::template Of<M>(static_cast<typename E::Class*>(&object)).ToMethodValue();
  };
  return item;
}

// A component field of a form, set when a component of that name is read or named.
template <auto F>
constexpr Published Field(std::string_view name) {
  Published item = Property<F>(name);
  item.kind = PropertyKind::Field;
  return item;
}

// The same by name alone, within PublishedItems.
#define PROPERTY(Name) ::Property<&ThisClass::Name, &ThisClass::Set##Name>(#Name)
#define MEMBER(Name) ::Property<&ThisClass::Name>(#Name)
#define METHOD(Name) ::Method<&ThisClass::Name>(#Name)
#define FIELD(Name) ::Field<&ThisClass::Name>(#Name)

// All published properties of a class in stored order: those of its ancestors first, an entry
// listed again in the place of the old one. Without methods and fields.
const std::vector<const Published*>& PublishedProperties(TClass objectClass);

// The entry of this name and kind in the class or its ancestors, nil when there is none. Names
// compare without case.
const Published* FindProperty(TClass objectClass, std::string_view name);
const Published* FindMethod(TClass objectClass, std::string_view name);
const Published* FindField(TClass objectClass, std::string_view name);
// The name of the published method that an event calls; empty when it is none of this object's.
std::string_view FindMethodName(TObject& object, const MethodValue& value);

inline bool IsPublished(TClass objectClass, std::string_view name) {
  return FindProperty(objectClass, name) != nullptr;
}
