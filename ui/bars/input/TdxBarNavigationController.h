#pragma once

#include <string>

#include "ControlTypes.h"
#include "ObjectLink.h"
#include "TObject.h"

class BarKeyTips;
class TCustomdxBarControl;
class TcxTimer;
class TdxBarAccessibilityHelper;

// Walks the bars by keys, and shows their key tips. One for the program.
class TdxBarNavigationController : public TObject {
  CLASS(TdxBarNavigationController, TObject)
 public:
  void Create() override;

  // --- Walking ---
  // In the bar that has the keyboard, else the element outside of bars that has it.
  TdxBarAccessibilityHelper* SelectedObject() const;
  TdxBarAccessibilityHelper* SelectedObjectParent() const;
  // Of elements without a bar window.
  void PutSelectedObject(TdxBarAccessibilityHelper* object);
  void StartNavigationAt(TdxBarAccessibilityHelper* root);
  // From `old`, or from the selected one.
  void ChangeSelectedObject(bool byTab, TdxBarAccessibilityHelper* next,
                            TdxBarAccessibilityHelper* old = nullptr);
  void UnselectSelectedObject();
  // Key tips end, too.
  void StopNavigation();
  void ForgetObject(TdxBarAccessibilityHelper* object);
  // Since the keyboard began it, and until the mouse is pressed.
  bool IsNavigating() const { return isNavigating_; }
  void ClearNavigationMode() { isNavigating_ = false; }
  bool IsKeyboardNavigatedBar(const TCustomdxBarControl* bar) const;
  // Alt has gone down, or leads on: without a bar that is active, too.
  bool HasKeys() const {
    return isMenuKeyPending_ || IsWaitingForKeyTips() || AreKeyTipsShown() || selectedObject_;
  }
  bool WantsKey(int key, TShiftState shift);
  // For the selected element, or for another one.
  void HandleKey(int key, TShiftState shift, TdxBarAccessibilityHelper* parent = nullptr,
                 TdxBarAccessibilityHelper* selected = nullptr);

  // --- Key tips: shown when Alt stays down for a while ---
  void BeginKeyTipsWaiting(TdxBarAccessibilityHelper* root);
  void EndKeyTipsWaiting(bool show);
  bool IsWaitingForKeyTips() const { return static_cast<bool>(waitingRoot_); }
  bool AreKeyTipsShown() const;
  void SetKeyTipsContainer(TdxBarAccessibilityHelper* container, const std::string& typed = {});
  void EndKeyTips();
  // Their bars have been laid out anew.
  void RefreshKeyTips();

  // Alt or F10 went down alone: its release opens the menu. Whatever else happens takes that back.
  bool IsMenuKeyPending() const { return isMenuKeyPending_; }
  void SetMenuKeyPending(bool value) { isMenuKeyPending_ = value; }

 protected:
  void Destroy() override;

 private:
  // Which element a key tip names once the key is typed, too.
  struct KeyTipAnswer {
    bool isForKeyTips = false;
    bool isBeginning = false;
    TdxBarAccessibilityHelper* element = nullptr;
  };
  KeyTipAnswer AskKeyTips(int key, TShiftState shift) const;
  void TypeKeyTip(int key, const KeyTipAnswer& answer);
  bool HandleKeyTipKey(int key, TShiftState shift);
  TCustomdxBarControl* NavigatedBar() const;
  bool IsNavigationKey(int key, TShiftState shift) const;
  void WaitingEnds(TObject* sender) { EndKeyTipsWaiting(isMenuKeyPending_); }
  void StopWaiting();

  ObjectLink<TdxBarAccessibilityHelper> selectedObject_;
  ObjectLink<TdxBarAccessibilityHelper> waitingRoot_;
  TcxTimer* timer_ = nullptr;
  BarKeyTips* keyTips_ = nullptr;
  bool isNavigating_ = false;
  bool isMenuKeyPending_ = false;
};

// Nil once the unit has stopped.
TdxBarNavigationController* GetBarNavigationController();
void StartBarNavigation();
void StopBarNavigation();
