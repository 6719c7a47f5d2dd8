#pragma once

#include "TPageControl.h"

class CommandsList;
class TBevel;
class TLabel;
class TListBox;
class TdxBarManager;

// All commands by their categories, to be dragged to bars and menus.
class CustomizingCommandsPage : public TTabSheet {
  CLASS(CustomizingCommandsPage, TTabSheet)
 public:
  virtual void CreatePage(TPageControl* pages, TdxBarManager* manager);
  void RefreshLists();

 protected:
  void Resize() override;

 private:
  TLabel* AddLabel(const std::string& caption);
  void RefreshCommands();
  void ShowDescription();
  void CategoryClick(TObject* sender) { RefreshCommands(); }
  void CommandClick(TObject* sender) { ShowDescription(); }

  TdxBarManager* manager_ = nullptr;
  TLabel* categoriesLabel_ = nullptr;
  TLabel* commandsLabel_ = nullptr;
  TListBox* categories_ = nullptr;
  CommandsList* commands_ = nullptr;
  TLabel* descriptionLabel_ = nullptr;
  TBevel* descriptionLine_ = nullptr;
  TLabel* description_ = nullptr;
};
