#pragma once

#include "TPersistent.h"

// A part that is made when it is first read. Assigning nothing frees it.
template <class T>
class OnDemand {
 public:
  // Makes it with these arguments when there is none.
  template <class... Args>
  T* Get(const Args&... args) {
    if (!part_) part_ = MakeOwned<T>(args...);
    return part_.get();
  }
  // Nil when nobody has asked for it yet.
  T* Existing() const { return part_.get(); }
  explicit operator bool() const { return part_ != nullptr; }
  void Free() { part_.reset(); }

  template <class... Args>
  void Assign(TPersistent* source, const Args&... args) {
    if (source)
      Get(args...)->Assign(source);
    else
      Free();
  }

 private:
  Owned<T> part_;
};
