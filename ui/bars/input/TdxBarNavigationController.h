#pragma once

#include "ControlTypes.h"
#include "ObjectLink.h"
#include "TObject.h"

class TdxBarAccessibilityHelper;

// Walks the bars by keys, and shows their key tips. One for the program.
class TdxBarNavigationController : public TObject {
  CLASS(TdxBarNavigationController, TObject)
 public:
  // --- Walking ---
  TdxBarAccessibilityHelper* SelectedObject() const;
  virtual void StartNavigationAt(TdxBarAccessibilityHelper* root) {}
  virtual void ChangeSelectedObject(bool byTab, TdxBarAccessibilityHelper* next,
                                    TdxBarAccessibilityHelper* old = nullptr) {}
  virtual void StopNavigation() {}
  virtual void ForgetObject(TdxBarAccessibilityHelper* object) {}
  bool IsNavigating() const { return isNavigating_; }
  void ClearNavigationMode() { isNavigating_ = false; }
  virtual bool WantsKey(int key, TShiftState shift) { return false; }
  virtual void HandleKey(int key, TShiftState shift) {}

  // --- Key tips: shown when Alt stays down for a while ---
  virtual void BeginKeyTipsWaiting(TdxBarAccessibilityHelper* root) {}
  virtual void EndKeyTipsWaiting(bool show) {}
  virtual bool IsWaitingForKeyTips() const { return false; }
  virtual bool AreKeyTipsShown() const { return false; }

 private:
  ObjectLink<TdxBarAccessibilityHelper> selectedObject_;
  bool isNavigating_ = false;
};

// Nil once the unit has stopped.
TdxBarNavigationController* GetBarNavigationController();
void StartBarNavigation();
void StopBarNavigation();
