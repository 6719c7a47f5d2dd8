#pragma once

#include "Event.h"
#include "GdiObjects.h"
#include "Store.h"
#include "TPersistent.h"

// A font, brush or pen: values that can be assigned, and a handle made from them when it is needed.
class TGraphicsObject : public TPersistent {
  CLASS(TGraphicsObject, TPersistent)
 public:
  // Once after each change; not when the new value is the old one.
  TNotifyEvent OnChange;

  // Grows with every change; a canvas tells by it whether to select the object anew.
  unsigned Version() const { return version_; }

 protected:
  virtual void Changed() {
    ++version_;
    OnChange(this);
  }
  bool OnlyHoldsData() const override { return true; }

 private:
  unsigned version_ = 1;
};

// A brush or pen: it owns its handle.
class TDrawingTool : public TGraphicsObject {
  CLASS(TDrawingTool, TGraphicsObject)
 protected:
  // Writes a value, drops the handle that was made from the old one, and reports.
  template <class T, class V>
  void Change(T& field, const V& value) {
    if (!Store(field, value)) return;
    DropHandle();
    Changed();
  }

  void Destroy() override {
    DropHandle();
  }
  void DropHandle() { DeleteObject(std::exchange(handle_, nullptr)); }

  HGDIOBJ handle_;  // nil until it is asked for
};
