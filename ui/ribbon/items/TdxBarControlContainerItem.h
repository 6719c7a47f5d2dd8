#pragma once

#include "TdxBarItem.h"

class TControl;
class TPanel;
class TcxWindowProcLinkedObject;

// A control of the form that stands on a bar or in a menu. It has one place at a time: that of an
// open menu, else that of a toolbar.
class TdxBarControlContainerItem : public TdxBarItem {
  PUBLISHED_CLASS(TdxBarControlContainerItem, TdxBarItem)
 public:
  void Create(TComponent* owner) override;
  void SetName(const std::string& value) override;
  // And the control with it.
  void SetEnabled(bool value) override;
  void Notification(TComponent* component, TOperation operation) override;
  void GetChildren(ChildWriter& write, TComponent* root) override;

  TControl* Control() const { return control_; }
  // One that another item of this manager has is refused.
  void SetControl(TControl* value);
  // As the program has made it; a bar may stretch it.
  TSize ControlSize() const { return controlSize_; }

  // For its controls: their place on the bar is known.
  void ShowIn(TdxBarItemControl* place);
  // At once: the program puts the keyboard there.
  void TakePlace(bool opensTabs);
  void KeyboardHasLeft();

  bool CanClick() override { return false; }
  bool IsLinkEnabled(TdxBarItemLink* link) override { return false; }
  bool HasHostedWindow() override { return true; }
  void HideHostedWindow(TdxBarItemControl* place) override;

 protected:
  void Destroy() override;
  void FreeParts() override;

 private:
  void MakePanel();
  void TakeFromForm();
  void LetGo();
  void HidePanel();
  void HideLater();
  void HideWithoutRoom();
  void PutPanelOn(TCustomdxBarControl* bar);
  void ControlMessage(TMessage& message);
  void FollowSize();

  TControl* control_ = nullptr;
  ObjectLink<TPanel> panel_;  // lies on the bar, with the control in it
  TcxWindowProcLinkedObject* hook_ = nullptr;
  ObjectLink<TdxBarItemControl> place_;
  TSize controlSize_;
  TSize placedSize_;  // as the bar has stretched it
  bool isPlacing_ = false;
};

class TdxBarControlContainerControl : public TdxBarItemControl {
  CLASS(TdxBarControlContainerControl, TdxBarItemControl)
 public:
  TdxBarControlContainerItem* Container() const {
    return static_cast<TdxBarControlContainerItem*>(Item());
  }
  // Shows the control, and no name in its place.
  bool HasControl();
  void SetShownInView(bool shown) override;
  bool FiresItemClick() override { return false; }
  bool ClosesMenusOnClick() override { return false; }
  bool CanSelect() override;
  TControl* GetHostedControl() override { return Container()->Control(); }
  int GetWidth() override;
  int GetHeight() override;

 protected:
  void Destroy() override;
  void DrawInterior(const TRect& rect, TdxBarPaintType type) override;

 private:
  void PlaceLater();
  void PlaceControl();
  std::string PlaceholderText();
};
