#pragma once

#include "TcxControl.h"
#include "TdxStatusBarPanelStyle.h"

class TdxStatusBarContainerPanelStyle;

// Holds the controls that lie in a panel.
class TdxStatusBarContainerControl : public TcxControl {
  CLASS(TdxStatusBarContainerControl, TcxControl)
 public:
  void Create(TComponent* owner) override;
  bool CanFocusOnClick() override { return false; }

 protected:
  void Destroy() override;
  void AlignControls(TControl* control, TRect& rect) override;
  void Paint() override;
  bool NeedsScrollBars() override { return false; }

 private:
  friend class TdxStatusBarContainerPanelStyle;
  TdxStatusBarContainerPanelStyle* style_ = nullptr;
};

// A panel with controls.
class TdxStatusBarContainerPanelStyle : public TdxStatusBarPanelStyle {
  PUBLISHED_CLASS(TdxStatusBarContainerPanelStyle, TdxStatusBarPanelStyle)
 public:
  void Create(TdxStatusBarPanel* panel) override;

  // The controls fill the panel.
  bool AlignControl() const { return alignControl_; }
  void SetAlignControl(bool value) { Put(alignControl_, value); }
  TdxStatusBarContainerControl* Container() const { return container_; }
  void SetContainer(TdxStatusBarContainerControl* value);

  void BoundsChanged(const TRect& bounds) override;
  void UpdateSubControls() override;
  void AlignSubControls();

 protected:
  void Destroy() override;
  void AssignFrom(TdxStatusBarPanelStyle* source) override;
  void RestoreDefaults() override;

 private:
  friend class TdxStatusBarContainerControl;
  void Link(TdxStatusBarContainerControl* value);
  void NameContainer();
  TdxStatusBarContainerControl* FindContainer(const std::string& name) const;

  TdxStatusBarContainerControl* container_ = nullptr;
  bool alignControl_ = true;
};
