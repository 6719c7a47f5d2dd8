#pragma once

#include "TPageControl.h"

class CustomizingList;
class TButton;
class TLabel;
class TdxBar;
class TdxBarManager;

// The toolbars of a form: which of them show, and new ones.
class CustomizingToolbarsPage : public TTabSheet {
  CLASS(CustomizingToolbarsPage, TTabSheet)
 public:
  virtual void CreatePage(TPageControl* pages, TdxBarManager* manager);
  void RefreshLists();
  void SelectBar(TdxBar* bar);

 protected:
  void Resize() override;

 private:
  TButton* AddButton(const std::string& caption, TNotifyEvent onClick);
  TdxBar* SelectedBar() const;
  void ListClick(TObject* sender);
  void ListKeyDown(TObject* sender, std::uint16_t& key, TShiftState shift);
  void NewClick(TObject* sender);
  void RenameClick(TObject* sender);
  void DeleteClick(TObject* sender);
  void ResetClick(TObject* sender);
  void UpdateButtons();

  TdxBarManager* manager_ = nullptr;
  TLabel* label_ = nullptr;
  CustomizingList* list_ = nullptr;
  TButton* new_ = nullptr;
  TButton* rename_ = nullptr;
  TButton* delete_ = nullptr;
  TButton* reset_ = nullptr;
};
