#pragma once

#include "CustomizingPage.h"

class CommandsList;
class TListBox;
class TdxBarItem;

// All commands by their categories, to be dragged to bars and menus.
class CustomizingCommandsPage : public CustomizingPage {
  CLASS(CustomizingCommandsPage, CustomizingPage)
 public:
  void Refresh() override;
  void SelectionChanged() override;
  int MarkCategoryFor(const TdxBarItem* item, TPoint mouse);

 protected:
  void AddControls() override;
  void PlaceControls() override;

 private:
  void RefreshCommands();
  void ShowDescription();
  int SelectedCategory();  // -1: none

  // --- For designers (CommandsDesigning.cpp) ---
  void AddDesignMenus();
  DesignMenu* MakeCategoriesMenu();
  void AddCategory(int place);
  void RenameCategory();
  void DeleteCategory();
  void MoveCategory(int from, int to);
  void ClearCategory();
  void AddCommand();
  void MoveCommands(bool up);

  void CategoryClick(TObject* sender);

  TLabel* categoriesLabel_ = nullptr;
  TLabel* commandsLabel_ = nullptr;
  TListBox* categories_ = nullptr;
  CommandsList* commands_ = nullptr;
  DesignMenuButton* editCategories_ = nullptr;
  DesignMenuButton* editCommands_ = nullptr;
  Heading descriptionHeading_;
  TLabel* description_ = nullptr;
};
