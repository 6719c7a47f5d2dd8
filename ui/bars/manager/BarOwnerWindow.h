#pragma once

#include "TObject.h"
#include "WindowTypes.h"

class TdxBarManager;

// Follows the form of a manager: its floating bars are seen while it is in front, and stay on the
// screen.
class BarOwnerWindow : public TObject {
  CLASS(BarOwnerWindow, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarManager* manager);
  // Whether managers want to hear of a message to their form.
  static bool Follows(std::uint32_t message);
  void HandleMessage(HWND window, std::uint32_t message, WPARAM wParam, LPARAM lParam);
  // `other` is the window that takes over. Forced: also without a change.
  void SetMainFormActive(bool active, bool force = false, HWND other = {});
  void UpdateFloatingBars();
  // The manager may belong to a part of a form that comes and goes: a page.
  void WindowShownOrHidden(HWND window);
  void KeepFloatingBarsInWorkArea();
  // Seen, and neither it nor what it lies in is minimized.
  bool IsOwnerShowing() const;
  // Floating bars are seen now.
  bool ShowsFloatingBars();

 private:
  void Activate(bool activated, HWND other);
  void ActivateApplication(bool active);
  void FinishWaitingFields();
  void ShowFloatingBars(bool show, bool force, HWND other);
  template <class F>
  void ForFloatingBars(F action);

  TdxBarManager* manager_ = nullptr;
  bool isShowing_ = false;
  bool isMinimized_ = false;
  // A dialog was in front when another program came.
  bool wasDisabled_ = false;
};
