#pragma once

#include "TObject.h"

// One object that everybody uses, made when it is first asked for; nil once its unit has stopped.
template <class T>
class SharedObject {
 public:
  T* Get() {
    if (!object_ && !stopped_) object_ = New<T>();
    return object_;
  }
  void Start() { stopped_ = false; }
  void Stop() {
    stopped_ = true;
    Free(object_);
  }

 private:
  T* object_ = nullptr;
  bool stopped_ = false;
};
