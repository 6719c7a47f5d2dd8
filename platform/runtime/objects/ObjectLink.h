#pragma once

#include <concepts>

class TObject;

class ObjectLinkBase {
 public:
  static void ClearAll(TObject* object);

 protected:
  ObjectLinkBase() = default;
  explicit ObjectLinkBase(TObject* object) { Attach(object); }
  ~ObjectLinkBase() { Detach(); }

  TObject* Target() const { return object_; }
  void Reset(TObject* object) {
    if (object == object_) return;
    Detach();
    Attach(object);
  }

 private:
  void Attach(TObject* object);
  void Detach();

  TObject* object_ = nullptr;
  ObjectLinkBase* next_ = nullptr;
  ObjectLinkBase** previous_ = nullptr;  // whoever points at this link
};

// A reference that turns nil when its object begins to die. Code that calls a handler keeps one to
// learn whether it may go on.
template <class T>
class ObjectLink : private ObjectLinkBase {
 public:
  ObjectLink() = default;
  ObjectLink(T* object) : ObjectLinkBase(object) {}
  ObjectLink(const ObjectLink& other) : ObjectLinkBase(other.Target()) {}
  ObjectLink& operator=(const ObjectLink& other) {
    Reset(other.Target());
    return *this;
  }
  ObjectLink& operator=(T* object) {
    Reset(object);
    return *this;
  }

  T* Get() const { return static_cast<T*>(Target()); }
  T* operator->() const { return Get(); }
  T& operator*() const { return *Get(); }
  explicit operator bool() const { return Target() != nullptr; }
  bool operator==(const T* object) const { return Target() == object; }
};

template <class T>
ObjectLink(T*) -> ObjectLink<T>;
