#pragma once

#include "CustomizingPage.h"

class AllCommandsList;
class TCheckBox;

// For designers: every command with its name, caption, use and shortcut.
class CustomizingAllCommandsPage : public CustomizingPage {
  CLASS(CustomizingAllCommandsPage, CustomizingPage)
 public:
  void Refresh() override;
  void SelectionChanged() override;

 protected:
  void AddControls() override;
  void PlaceControls() override;

 private:
  void FilterClick(TObject* sender) { Refresh(); }

  AllCommandsList* list_ = nullptr;
  TCheckBox* onlyWithShortCut_ = nullptr;
};
