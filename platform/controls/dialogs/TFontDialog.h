#pragma once

#include "TComponent.h"
#include "TFont.h"

// Asks for a font: its face, style and size.
class TFontDialog : public TComponent {
  PUBLISHED_CLASS(TFontDialog, TComponent)
 public:
  void Create(TComponent* owner) override;
  // Modal; False when the user cancels, and the font stays.
  virtual bool Execute();

  TFont* Font() const { return font_; }
  void SetFont(TFont* value) { font_->Assign(value); }

 protected:
  void Destroy() override;

 private:
  TFont* font_ = nullptr;
};
