#pragma once

#include <type_traits>
#include <typeinfo>
#include <utility>

#include "GdiObjects.h"

// Inside of the drawing layer: what stands behind the handles of GdiObjects.h and of regions.

struct GdiObject {
  virtual ~GdiObject() = default;
  std::uint32_t handle = 0;
  int references = 0;   // the handle's own, and one per context it is selected into
  bool system = false;  // nobody deletes it
};

HandleTable<GdiObject>& GdiObjectTable();

// Registers a new object; the handle owns it.
template <class T>
Handle<T> AddObject(T* object) {
  object->references = 1;
  object->handle = GdiObjectTable().Add(object);
  return Handle<T>(object->handle);
}

// Nil for a handle of another kind or one that is gone.
template <class T>
T* FindObject(Handle<T> handle) {
  static_assert(std::is_final_v<T>);
  GdiObject* object = GdiObjectTable().Find(handle.Value());
  return object && typeid(*object) == typeid(T) ? static_cast<T*>(object) : nullptr;
}

// Keeps an object alive, whatever becomes of its handle.
template <class T>
class ObjectRef {
 public:
  ObjectRef() = default;
  explicit ObjectRef(T* object) : object_(object) {
    if (object_) ++object_->references;
  }
  ObjectRef(const ObjectRef& other) : ObjectRef(other.object_) {}
  ObjectRef(ObjectRef&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
  ObjectRef& operator=(ObjectRef other) noexcept {
    std::swap(object_, other.object_);
    return *this;
  }
  ~ObjectRef() {
    if (object_ && --object_->references == 0) delete object_;
  }

  T* Get() const { return object_; }
  T* operator->() const { return object_; }
  explicit operator bool() const { return object_ != nullptr; }
  Handle<T> ToHandle() const { return Handle<T>(object_ ? object_->handle : 0); }

 private:
  T* object_ = nullptr;
};
