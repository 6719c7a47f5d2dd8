#pragma once

#include "TObject.h"
#include "WindowTypes.h"

class TdxBarSubMenuControl;

// Gives a menu its place on the screen, beside what opened it.
class MenuShowing : public TObject {
  CLASS(MenuShowing, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarSubMenuControl* menu) { menu_ = menu; }
  // From the menu's Left and Top; it flips to the side that has more room.
  TRect Place(TSize size) const;

 private:
  TdxBarSubMenuControl* menu_ = nullptr;
};
