#pragma once

#include "TObject.h"

class TdxBarSubMenuControl;

// Shows a part of a menu that is higher than the screen.
class MenuScrolling : public TObject {
  CLASS(MenuScrolling, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarSubMenuControl* menu) { menu_ = menu; }
  int firstShown = 0;  // among the visible links

 private:
  TdxBarSubMenuControl* menu_ = nullptr;
};
