#pragma once

#include "TPageControl.h"

// The library's editors, side by side in their looks.
class TEditorsPage : public TTabSheet {
  CLASS(TEditorsPage, TTabSheet)
 public:
  void Create(TComponent* owner) override;

  template <class T>
  T* Find(const char* name) {
    return static_cast<T*>(FindComponent(name));
  }
};
