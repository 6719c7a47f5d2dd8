#pragma once

#include "CustomizingPage.h"

class CustomizingList;
class TButton;
class TdxBar;

// The toolbars of a form: which of them show, and new ones.
class CustomizingToolbarsPage : public CustomizingPage {
  CLASS(CustomizingToolbarsPage, CustomizingPage)
 public:
  void Refresh() override;
  void SelectionChanged() override;

 protected:
  void AddControls() override;
  void PlaceControls() override;

 private:
  std::vector<TdxBar*> SelectedBars() const;  // designers may select several
  TdxBar* SelectedBar() const;                // nil of several
  void UpdateButtons();
  void ListKeyDown(TObject* sender, std::uint16_t& key, TShiftState shift);
  void NewClick(TObject* sender);
  void RenameClick(TObject* sender);
  void DeleteClick(TObject* sender);
  void ResetClick(TObject* sender);

  TLabel* label_ = nullptr;
  CustomizingList* list_ = nullptr;
  TButton* new_ = nullptr;
  TButton* rename_ = nullptr;
  TButton* delete_ = nullptr;
  TButton* reset_ = nullptr;
};
