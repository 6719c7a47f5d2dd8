#pragma once

#include "TdxBarSubMenuControl.h"

// What a toolbar had no room for, below its mark.
class MarkMenu : public TdxBarInternalSubMenuControl {
  CLASS(MarkMenu, TdxBarInternalSubMenuControl)
 public:
  void DoCloseUp() override;
  void CloseUp() override;
  void HandleKeyPress(char& key) override;
};
