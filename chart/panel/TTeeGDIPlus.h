#pragma once

#include "TCustomTeePanel.h"

NAMED_ENUM(TGDIPlusFontQuality, gpfBest, gpfDefault, gpfClearType, gpfNormal)

// On a form, makes a panel draw smoothly while it is active, and plainly otherwise.
class TTeeGDIPlus : public TComponent {
  PUBLISHED_CLASS(TTeeGDIPlus, TComponent)
 public:
  bool Active() const { return active_; }
  void SetActive(bool value);
  bool Antialias() const { return antialias_; }
  void SetAntialias(bool value);
  TCustomTeePanel* TeePanel() const { return panel_; }
  void SetTeePanel(TCustomTeePanel* value);
  // Kept for stored forms: texts are always smooth.
  TGDIPlusFontQuality AntiAliasText = gpfBest;

  void Notification(TComponent* component, TOperation operation) override;

 protected:
  void Destroy() override;

 private:
  void Apply();

  TCustomTeePanel* panel_ = nullptr;
  bool active_ = false;
  bool antialias_ = true;
};
