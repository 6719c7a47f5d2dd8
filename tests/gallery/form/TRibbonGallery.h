#pragma once

#include "RibbonDemo.h"
#include "TCustomForm.h"

class TLookedStatusBar;
class TPageControl;

// What belongs to the ribbon, in a window with a status bar.
class TRibbonGallery : public TForm {
  CLASS(TRibbonGallery, TForm)
 public:
  void CreateNew(TComponent* owner) override;
  using Inherited::ChangeScale;
  RibbonDemo Demo;
  TPageControl* Pages = nullptr;
  TLookedStatusBar* Status = nullptr;
};
