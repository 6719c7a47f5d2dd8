#pragma once

#include "TPageControl.h"

class TRadioButton;
class TRowsControl;
class TTilesControl;

// A long list, tiles that are dragged to another place, and the look of both.
class TScrollingPage : public TTabSheet {
  CLASS(TScrollingPage, TTabSheet)
 public:
  void Create(TComponent* owner) override;

  TRowsControl* Rows = nullptr;
  TTilesControl* Tiles = nullptr;

 private:
  void LookClick(TObject* sender);
};
