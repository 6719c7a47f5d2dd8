#pragma once

class TFont;
class TObject;

// Who draws in the font of a control hears when it changes.
class IcxDefaultFontObserver {
 public:
  virtual void DefaultFontChanged(TObject* sender, TFont* font) = 0;

 protected:
  ~IcxDefaultFontObserver() = default;
};
