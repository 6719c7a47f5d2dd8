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

  // Where the menu lies now is where it was asked to open.
  void Begin();
  // In the size that it needs, on the side that has more room.
  void PlaceMenu();
  // It lies to the left of what opened it, or above.
  bool IsLeftward() const { return isLeftward_; }
  bool IsUpward() const { return isUpward_; }

 private:
  TRect Place(TSize size);

  TdxBarSubMenuControl* menu_ = nullptr;
  TPoint origin_;
  bool isLeftward_ = false;
  bool isUpward_ = false;
  bool isResizing_ = false;
};
