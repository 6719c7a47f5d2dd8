#pragma once

#include <memory>
#include <utility>

#include "GdiPlus.h"

// Owns an object of GDI+. Calls about it go through Keep, which remembers the last one that failed.
template <class T, GpStatus (*Delete)(T*)>
class GpOwner {
 public:
  // GpSolid brush; brush.Make(&GdipCreateSolidFill, color);
  template <class Create, class... Args>
  GpStatus Make(Create create, Args... args) {
    T* made = nullptr;
    const GpStatus status = Keep(create(args..., &made));
    object_.reset(made);
    return status;
  }
  GpStatus Keep(GpStatus status) {
    if (status != gpOk) status_ = status;
    return status;
  }
  // Once; then it is forgotten.
  GpStatus LastStatus() { return std::exchange(status_, gpOk); }

  operator T*() const { return object_.get(); }
  explicit operator bool() const { return object_ != nullptr; }
  void Free() { object_.reset(); }

 private:
  struct Deleter {
    void operator()(T* object) const { Delete(object); }
  };
  std::unique_ptr<T, Deleter> object_;
  GpStatus status_ = gpOk;
};

using GpGraphicsOwner = GpOwner<GpGraphics, &GdipDeleteGraphics>;
using GpPenOwner = GpOwner<GpPen, &GdipDeletePen>;
using GpBrushOwner = GpOwner<GpBrush, &GdipDeleteBrush>;
using GpPathOwner = GpOwner<GpPath, &GdipDeletePath>;
using GpImageOwner = GpOwner<GpImage, &GdipDisposeImage>;
