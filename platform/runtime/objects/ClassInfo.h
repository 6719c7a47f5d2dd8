#pragma once

#include <cassert>
#include <span>
#include <string_view>
#include <type_traits>
#include <utility>

#include "Exception.h"

class TObject;
struct Published;

// What there is once per class. Its address is the class's identity.
struct ClassInfo {
  std::string_view name;
  const ClassInfo* parent;
  TObject* (*make)();                         // memory with every field zero, not yet created
  TObject* (*blank)();                        // the one object that answers class operations
  std::span<const Published> (*published)();  // this class's own entries; null when it has none
  bool overridesNotification;                 // of components: wants to hear of the others
  void (*destroy)(TObject*);                  // this class's own steps to its end, if any
  void (*freeParts)(TObject*);

  bool InheritsFrom(const ClassInfo* ancestor) const {
    for (const ClassInfo* info = this; info; info = info->parent)
      if (info == ancestor) return true;
    return false;
  }
};

// A class as a value: kept in fields and tables, compared, called and made objects of.
// `->` reaches the class operations: virtual members that touch no field.
template <class T>
class ClassRef {
 public:
  constexpr ClassRef() = default;
  constexpr ClassRef(std::nullptr_t) {}
  constexpr explicit ClassRef(const ClassInfo* info) : info_(info) {}
  template <class D>
  requires(!std::is_same_v<D, T> && std::is_base_of_v<T, D>) constexpr ClassRef(ClassRef<D> other)
      : info_(other.Info()) {}

  constexpr const ClassInfo* Info() const { return info_; }
  constexpr explicit operator bool() const { return info_ != nullptr; }
  template <class U>
  constexpr bool operator==(ClassRef<U> other) const {
    return info_ == other.Info();
  }
  constexpr bool operator==(std::nullptr_t) const { return info_ == nullptr; }

  std::string_view Name() const { return info_ ? info_->name : std::string_view(); }
  ClassRef<TObject> Parent() const { return ClassRef<TObject>(info_ ? info_->parent : nullptr); }
  template <class U>
  bool InheritsFrom(ClassRef<U> ancestor) const {
    return info_ && ancestor && info_->InheritsFrom(ancestor.Info());
  }

  T* operator->() const {
    assert(info_);
    return static_cast<T*>(info_->blank());
  }

  // Makes an object of the class; the arguments go to its virtual Create.
  template <class... Args>
  T* New(Args&&... args) const;

  // This class seen as a descendant of U; a class of another family is an error.
  template <class U>
  ClassRef<U> As() const {
    if (info_ && !info_->InheritsFrom(U::Class().Info()))
      throw EInvalidCast("Invalid class typecast");
    return ClassRef<U>(info_);
  }

 private:
  const ClassInfo* info_ = nullptr;
};

using TClass = ClassRef<TObject>;
