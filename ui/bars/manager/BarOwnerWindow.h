#pragma once

#include "TObject.h"
#include "WindowTypes.h"

class TdxBarManager;

// Follows the form of a manager: its activation, its size, its system's settings.
class BarOwnerWindow : public TObject {
  CLASS(BarOwnerWindow, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarManager* manager) { manager_ = manager; }
  // Every message that the form's windows get, from the hooks.
  void HandleMessage(HWND window, std::uint32_t message, WPARAM wParam, LPARAM lParam) {}

 private:
  TdxBarManager* manager_ = nullptr;
};
