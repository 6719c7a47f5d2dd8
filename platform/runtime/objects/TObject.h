#pragma once

#include <memory>
#include <new>

#include "ClassInfo.h"
#include "MessageScope.h"
#include "ObjectLink.h"

class Ownership;

// Base of everything that is made with New and ended with Free. A class derived from it has no C++
// constructor: New makes every field zero, then the virtual Create does the work. Free runs the
// Destroy of each of its classes at once, the last class first, and then their FreeParts the other
// way round: none calls the inherited one, and none is left out because another has raised.
class TObject {
 public:
  using Inherited = void;
  static constexpr std::string_view kClassName = "TObject";
  static ClassRef<TObject> Class();

  TObject() = default;
  TObject(const TObject&) = delete;
  TObject& operator=(const TObject&) = delete;
  virtual ~TObject();

  static void* operator new(std::size_t size);
  static void operator delete(void* memory);
  // `delete object` is Free(object).
  static void operator delete(TObject* object, std::destroying_delete_t);

  virtual TClass ClassType() const { return Class(); }
  std::string_view ClassName() const { return ClassType().Name(); }

  virtual void Create() {}
  virtual void AfterConstruction() {}
  virtual void BeforeDestruction() {}

  // True once Free has begun.
  bool IsDying() const { return dying_; }

 protected:
  // A class's last work, while all that it inherits still stands. Both are found by its CLASS line.
  virtual void Destroy() {}
  // Ends what the inherited classes may have asked for until now.
  virtual void FreeParts() {}

  // Objects that only hold data give their memory back at once, also inside a handler.
  virtual bool OnlyHoldsData() const { return false; }

 private:
  friend class ObjectLinkBase;
  friend class ObjectLife;
  friend class MessageScope;
  union {
    ObjectLinkBase* links_ = nullptr;
    TObject* nextBuried_;  // a dead one has no links
  };
  bool dying_ = false;
};

// Life and death of objects; use New, Free and MessageScope.
class ObjectLife {
 public:
  static void End(TObject* object);
  // Of one that has ended.
  static void GiveMemoryBack(TObject* object);

 private:
  static void Bury(TObject* object);
};

// For code that goes on after calling a handler: its object's memory outlasts the scope, and it
// turns false once the object dies.
class [[nodiscard]] Alive {
 public:
  explicit Alive(TObject* object) : object_(object) {}
  Alive(const Alive&) = delete;
  Alive& operator=(const Alive&) = delete;
  explicit operator bool() const { return static_cast<bool>(object_); }

 private:
  const MessageScope scope_;
  const ObjectLink<TObject> object_;
};

namespace object_detail {

template <class T>
TObject* Make() {
  if constexpr (std::is_abstract_v<T>) {
    throw EAbstractError("Abstract class: " + std::string(T::kClassName));
  } else {
    return new T();
  }
}

template <class T>
TObject* Blank() {
  static TObject* const object = Make<T>();
  return object;
}

template <class T>
constexpr const ClassInfo* ParentOf();

// An inherited function keeps the type of the class that brought it.
template <class T>
constexpr bool OverridesNotification() {
  if constexpr (requires { typename T::NotifiedBase; }) {
    using Base = typename T::NotifiedBase;
    if constexpr (requires { &T::Notification; })
      return !std::is_same_v<decltype(&T::Notification), decltype(&Base::Notification)>;
    else
      return true;
  } else {
    return false;
  }
}

template <class T>
inline constexpr ClassInfo kClassInfo{T::kClassName,   ParentOf<T>(),    &Make<T>,
                                      &Blank<T>,       T::kPublished,    OverridesNotification<T>(),
                                      T::OwnDestroy(), T::OwnFreeParts()};
template <>
inline constexpr ClassInfo kClassInfo<TObject>{TObject::kClassName,
                                               nullptr,
                                               &Make<TObject>,
                                               &Blank<TObject>,
                                               nullptr,
                                               false,
                                               nullptr,
                                               nullptr};

template <class T>
constexpr const ClassInfo* ParentOf() {
  return &kClassInfo<typename T::Inherited>;
}

template <class T, class... Args>
void RunCreate(T* object, Args&&... args) {
  object->Create(std::forward<Args>(args)...);
}

// A named constructor: New<TList>(&TList::CreateOwning, true).
template <class T, class C, class... Params, class... Args>
void RunCreate(T* object, void (C::*create)(Params...), Args&&... args) {
  (object->*create)(std::forward<Args>(args)...);
}

template <class T, class... Args>
T* Construct(T* object, Args&&... args) {
  const MessageScope memory;
  try {
    RunCreate(object, std::forward<Args>(args)...);
    object->AfterConstruction();
  } catch (...) {
    // A handler that was told of it on the way may have freed it before it raised.
    if (!object->IsDying()) ObjectLife::End(object);
    throw;
  }
  return object;
}

}  // namespace object_detail

inline ClassRef<TObject> TObject::Class() {
  return ClassRef<TObject>(&object_detail::kClassInfo<TObject>);
}

// The step as this very class has it, or nil: an inherited one has the type of the class that
// brought it.
#define OWN_END_STEP(Name, Step)                                                \
  static constexpr void (*Own##Step())(TObject*) {                              \
    if constexpr (std::is_same_v<decltype(&Name::Step), void (Name::*)()>)      \
      return [](TObject* object) { static_cast<Name*>(object)->Name::Step(); }; \
    else                                                                        \
      return nullptr;                                                           \
  }

// Names a class and its parent; stands first in the class. PUBLISHED_CLASS is for classes with
// published properties, methods or component fields, listed in PublishedItems (see Published.h).
#define CLASS_COMMON(Name, Base)                             \
 public:                                                     \
  using ThisClass = Name;                                    \
  using Inherited = Base;                                    \
  static constexpr std::string_view kClassName = #Name;      \
  OWN_END_STEP(Name, Destroy)                                \
  OWN_END_STEP(Name, FreeParts)                              \
  static ClassRef<Name> Class() {                            \
    return ClassRef<Name>(&object_detail::kClassInfo<Name>); \
  }                                                          \
  TClass ClassType() const override {                        \
    return TClass(Class().Info());                           \
  }

#define CLASS(Name, Base)                                                \
  CLASS_COMMON(Name, Base)                                               \
  static constexpr std::span<const Published> (*kPublished)() = nullptr; \
                                                                         \
 private:

#define PUBLISHED_CLASS(Name, Base)                                              \
  CLASS_COMMON(Name, Base)                                                       \
  static std::span<const Published> PublishedItems();                            \
  static constexpr std::span<const Published> (*kPublished)() = &PublishedItems; \
                                                                                 \
 private:

template <class T, class... Args>
[[nodiscard]] T* New(Args&&... args) {
  return object_detail::Construct(new T(), std::forward<Args>(args)...);
}

template <class T>
template <class... Args>
T* ClassRef<T>::New(Args&&... args) const {
  assert(info_);
  return object_detail::Construct(static_cast<T*>(info_->make()), std::forward<Args>(args)...);
}

// Frees the object, if any. A variable is set to nil first.
template <class P>
void Free(P&& pointer) {
  if constexpr (std::is_lvalue_reference_v<P> && !std::is_const_v<std::remove_reference_t<P>>)
    ObjectLife::End(std::exchange(pointer, nullptr));
  else
    ObjectLife::End(pointer);
}

// Class tests on objects; nil is of no class.
template <class T>
bool Is(const TObject* object) {
  return object && object->ClassType().InheritsFrom(T::Class());
}

// The object seen as a T, or nil.
template <class T>
T* Cast(TObject* object) {
  return Is<T>(object) ? static_cast<T*>(object) : nullptr;
}
template <class T>
const T* Cast(const TObject* object) {
  return Is<T>(object) ? static_cast<const T*>(object) : nullptr;
}

// The object seen as a T; one of another class is an error, nil stays nil.
template <class T>
T* As(TObject* object) {
  if (object && !Is<T>(object)) throw EInvalidCast("Invalid class typecast");
  return static_cast<T*>(object);
}

// The interface of an object, or nil. Interfaces are abstract classes, always inherited virtual.
template <class I, class T>
I* Supports(T* object) {
  return dynamic_cast<I*>(object);
}

// Owns an object outside the tree of components: std::unique_ptr that knows Free.
struct ObjectDeleter {
  void operator()(TObject* object) const { ObjectLife::End(object); }
};
template <class T>
using Owned = std::unique_ptr<T, ObjectDeleter>;

template <class T, class... Args>
[[nodiscard]] Owned<T> MakeOwned(Args&&... args) {
  return Owned<T>(New<T>(std::forward<Args>(args)...));
}
