#pragma once

#include <vector>

#include "ObjectLink.h"
#include "TdxStatusBarPanel.h"

// Where a visible panel lies, and the gap after it.
struct TdxStatusBarPanelViewInfo {
  ObjectLink<TdxStatusBarPanel> panel;
  TRect bounds;
  TRect separator;  // empty for the last one
};

// How the panels share the width of a status bar.
class TdxStatusBarViewInfo : public TObject {
  CLASS(TdxStatusBarViewInfo, TObject)
 public:
  using TObject::Create;
  virtual void Create(TdxCustomStatusBar* statusBar) { statusBar_ = statusBar; }
  virtual void Calculate(const TRect& bounds);

  const std::vector<TdxStatusBarPanelViewInfo>& Panels() const { return panels_; }
  // The panels want more room than there is and run into the size grip.
  bool SizeGripOverlapped() const { return sizeGripOverlapped_; }

 protected:
  TdxCustomStatusBar* StatusBar() const { return statusBar_; }

 private:
  void CollectPanels();
  TdxCustomStatusBar* statusBar_ = nullptr;
  std::vector<TdxStatusBarPanelViewInfo> panels_;
  bool sizeGripOverlapped_ = false;
};
