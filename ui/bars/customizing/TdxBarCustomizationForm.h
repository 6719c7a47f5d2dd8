#pragma once

#include "TdxBarCustomCustomizationForm.h"

class CustomizingCommandsPage;
class TButton;
class TPageControl;

// With a page for the toolbars, one for the commands and one for options.
class TdxBarCustomizationForm : public TdxBarCustomCustomizationForm {
  CLASS(TdxBarCustomizationForm, TdxBarCustomCustomizationForm)
 public:
  void CreateForManager(TdxBarManager* manager) override;
  void RefreshLists() override;
  void SelectionChanged() override;
  void ShowCommandsPage() override;
  int MarkCategoryFor(const TdxBarItem* item, TPoint mouse) override;

 private:
  template <class Page>
  Page* AddPage();
  void CloseClick(TObject* sender) { Close(); }
  void HelpClick(TObject* sender);
  void UpdateHelpButton();

  TPageControl* pages_ = nullptr;
  TButton* help_ = nullptr;
  CustomizingCommandsPage* commands_ = nullptr;
};
