#pragma once

#include "TObject.h"

class TdxBarSubMenuControl;

// Hides what is seldom used until the user wants to see all of a menu.
class MenuExpansion : public TObject {
  CLASS(MenuExpansion, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarSubMenuControl* menu) { menu_ = menu; }

 private:
  TdxBarSubMenuControl* menu_ = nullptr;
};
