#pragma once

#include "TdxBarCustomCustomizationForm.h"

class TButton;
class CustomizingCommandsPage;
class TPageControl;
class CustomizingToolbarsPage;

// A page for the toolbars and one for the commands.
class TdxBarCustomizationForm : public TdxBarCustomCustomizationForm {
  CLASS(TdxBarCustomizationForm, TdxBarCustomCustomizationForm)
 public:
  void CreateForManager(TdxBarManager* manager) override;
  void RefreshLists() override;
  void SelectionChanged() override;
  void ShowCommandsPage() override;

 private:
  void CloseClick(TObject* sender) { Close(); }

  TPageControl* pages_ = nullptr;
  CustomizingToolbarsPage* toolbars_ = nullptr;
  CustomizingCommandsPage* commands_ = nullptr;
};
