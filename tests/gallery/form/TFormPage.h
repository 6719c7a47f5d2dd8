#pragma once

#include <string>

#include "TPageControl.h"

class TForm;

// Opens windows whose caption and frame a ribbon paints, one in each scheme.
class TFormPage : public TTabSheet {
  CLASS(TFormPage, TTabSheet)
 public:
  void Create(TComponent* owner) override;
  void Open(TObject* sender);
  TForm* OpenWindow(const std::string& scheme);
  // One that belongs to this page's window.
  void OpenDialog(TObject* sender);

 private:
  static TForm* MakeWindow(const std::string& scheme, TComponent* owner);
};
