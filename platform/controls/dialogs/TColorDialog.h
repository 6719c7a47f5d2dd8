#pragma once

#include "TColor.h"
#include "TComponent.h"

// Asks for a colour: one of the usual ones, or any.
class TColorDialog : public TComponent {
  PUBLISHED_CLASS(TColorDialog, TComponent)
 public:
  // Modal; False when the user cancels, and the colour stays.
  virtual bool Execute();

  TColor Color() const { return color_; }
  void SetColor(TColor value) { color_ = value; }

 private:
  TColor color_ = clBlack;
};
