#pragma once

#include "TPageControl.h"

// Opens windows whose caption and frame a ribbon paints, one in each scheme.
class TFormPage : public TTabSheet {
  CLASS(TFormPage, TTabSheet)
 public:
  void Create(TComponent* owner) override;
  void Open(TObject* sender);
};
