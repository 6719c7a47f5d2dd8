#pragma once

#include "CustomizingPage.h"

class CommandsList;
class TListBox;

// All commands by their categories, to be dragged to bars and menus.
class CustomizingCommandsPage : public CustomizingPage {
  CLASS(CustomizingCommandsPage, CustomizingPage)
 public:
  void Refresh() override;

 protected:
  void AddControls() override;
  void PlaceControls() override;

 private:
  void RefreshCommands();
  void ShowDescription();
  void CategoryClick(TObject* sender) { RefreshCommands(); }
  void CommandClick(TObject* sender) { ShowDescription(); }

  TLabel* categoriesLabel_ = nullptr;
  TLabel* commandsLabel_ = nullptr;
  TListBox* categories_ = nullptr;
  CommandsList* commands_ = nullptr;
  Heading descriptionHeading_;
  TLabel* description_ = nullptr;
};
