#pragma once

#include "TComponent.h"
#include "TcxLookAndFeel.h"

// On a form, sets the look of everything in the program that sets none of its own. When the last
// one goes, the root returns to its defaults.
class TcxLookAndFeelController : public TComponent {
  PUBLISHED_CLASS(TcxLookAndFeelController, TComponent)
 public:
  void Create(TComponent* owner) override;

  // All of the root's. Without one they have the defaults and cannot be set.
  TcxLookAndFeelKind Kind() const;
  void SetKind(TcxLookAndFeelKind value);
  bool NativeStyle() const;
  void SetNativeStyle(bool value);
  std::string SkinName() const;
  void SetSkinName(const std::string& value);
  virtual void ResetRootToDefaults();

 protected:
  void Destroy() override;
};
