#pragma once

#include "TdxBarButtonLikeControl.h"

// A container item, which is seen only while bars are customized: else its links stand in its
// place.
class TdxBarContainerItemControl : public TdxBarSubItemControl {
  CLASS(TdxBarContainerItemControl, TdxBarSubItemControl)
 public:
  std::string GetCaption() override;
  bool IsSelected() override;
  bool HasSubMenu() override { return CanOpenSubMenu(); }
  bool CanOpenSubMenu() override;
};
