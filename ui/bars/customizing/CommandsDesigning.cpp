#include <algorithm>

#include "BarDialog.h"
#include "BarNameDialog.h"
#include "BarStrings.h"
#include "CommandsList.h"
#include "CustomizingCommandsPage.h"
#include "DesignList.h"
#include "Format.h"
#include "Keys.h"
#include "NewItemDialog.h"
#include "RowMoves.h"
#include "TListBox.h"
#include "TdxBarContainerItem.h"
#include "TdxBarDesignController.h"
#include "TdxBarItem.h"
#include "TdxBarManager.h"
#include "TdxBarManagerCategories.h"
#include "TdxBarSubItem.h"
#include "TdxBarSubMenuEditor.h"

// What designers do with categories and commands.

void CustomizingCommandsPage::AddDesignMenus() {
  editCategories_ = AddMenuButton(MakeCategoriesMenu());
  DesignMenu* commands =
      AddListMenu(commands_, {.add = [this] { AddCommand(); },
                              .remove = [this] { commands_->DeleteSelected(); },
                              .move = [this](bool up) { MoveCommands(up); }});
  commands->AddEntry({.caption = ResourceStringText(dxSBAR_CLEAR),
                      .action = [this] { ClearCategory(); },
                      .canRun = [this] { return commands_->Count() > 0; }});
  commands->AddLine();
  const auto menuOf = [this] {
    auto* item = static_cast<TdxBarItem*>(commands_->SelectedObject());
    const bool hasOwn = Is<TdxBarSubItem>(item) || Is<TdxBarContainerItem>(item);
    return hasOwn ? item->GetItemLinks() : nullptr;
  };
  commands->AddEntry({.caption = ResourceStringText(dxSBAR_SUBMENUEDITOR),
                      .action = [menuOf] { ShowSubMenuEditor(menuOf()); },
                      .canRun = [menuOf] { return menuOf() != nullptr; }});
  commands_->SetMultiSelect(true);
  editCommands_ = AddMenuButton(commands);
}

DesignMenu* CustomizingCommandsPage::MakeCategoriesMenu() {
  TdxBarManager* bars = BarManager();
  const auto hasCategory = [this] { return SelectedCategory() >= 0; };
  auto* menu = New<DesignMenu>(categories_);
  menu->AddEntry({.caption = ResourceStringText(dxSBAR_ADDEX),
                  .action = [this, bars] { AddCategory(bars->Categories()->Count()); }});
  menu->AddEntry({.caption = ResourceStringText(dxSBAR_INSERTEX),
                  .action = [this] { AddCategory(SelectedCategory()); },
                  .canRun = hasCategory,
                  .shortCut = ShortCut(VK_INSERT, {})});
  menu->AddEntry({.caption = ResourceStringText(dxSBAR_RENAMEEX),
                  .action = [this] { RenameCategory(); },
                  .canRun = hasCategory});
  menu->AddLine();
  menu->AddEntry({.caption = ResourceStringText(dxSBAR_VISIBLE),
                  .action =
                      [this, bars] {
                        const int category = SelectedCategory();
                        bars->SetCategoryVisible(category, !bars->CategoryVisible(category));
                      },
                  .canRun = hasCategory,
                  .isChecked = [this, bars] { return bars->CategoryVisible(SelectedCategory()); }});
  TMenuItem* itemsVisible = menu->AddEntry({.caption = "Items Visible"});
  for (const auto& [value, caption] : {std::pair{ivNever, "Never"},
                                       {ivInCustomizing, "InCustomizing"},
                                       {ivAlways, "Always"}})
    menu->AddEntry(
        {.caption = caption,
         .action = [=, this] { bars->SetCategoryItemsVisible(SelectedCategory(), value); },
         .canRun = hasCategory,
         .isChecked =
             [=, this] { return bars->CategoryItemsVisible(SelectedCategory()) == value; }},
        itemsVisible);
  menu->AddLine();
  menu->AddEntry({.caption = ResourceStringText(dxSBAR_DELETE),
                  .action = [this] { DeleteCategory(); },
                  .canRun = [bars] { return bars->Categories()->Count() > 1; },
                  .shortCut = ShortCut(VK_DELETE, {})});
  categories_->SetPopupMenu(menu);
  return menu;
}

// All categories are listed, in their order.
int CustomizingCommandsPage::MarkCategoryFor(const TdxBarItem* item, TPoint mouse) {
  const bool isOver = WindowFromPoint(mouse) == categories_->WindowHandle();
  const int category =
      isOver ? categories_->ItemAtPos(categories_->ScreenToClient(mouse), true) : -1;
  categories_->SetItemIndex(category >= 0 ? category : item->Category());
  return category;
}

void CustomizingCommandsPage::AddCommand() {
  const Alive alive(this);
  TdxBarItem* item = AskNewItem(BarManager(), SelectedCategory());
  if (!alive || !item) return;
  GetBarDesignController()->SelectObject(item);
  RefreshCommands();
}

void CustomizingCommandsPage::AddCategory(int place) {
  TdxBarManagerCategories* categories = BarManager()->Categories();
  std::string name;
  const bool isLast = place == categories->Count();
  if (!AskBarName(isLast ? BarNameUse::AddCategory : BarNameUse::InsertCategory, name,
                  BarManager()))
    return;
  categories->Insert(place, name);
  Refresh();
  categories_->SetItemIndex(place);
  RefreshCommands();
}

void CustomizingCommandsPage::RenameCategory() {
  const int category = SelectedCategory();
  std::string name = BarManager()->Categories()->Get(category);
  if (!AskBarName(BarNameUse::RenameCategory, name, BarManager())) return;
  BarManager()->Categories()->Put(category, name);
  Refresh();
}

// Its commands go with it.
void CustomizingCommandsPage::DeleteCategory() {
  const int category = SelectedCategory();
  TdxBarManagerCategories* categories = BarManager()->Categories();
  if (!IsConfirmed(this, Format(ResourceStringText(dxSBAR_WANTTODELETECATEGORY),
                                categories->Get(category))))
    return;
  categories->Delete(category);
  Refresh();
}

void CustomizingCommandsPage::MoveCategory(int from, int to) {
  BarManager()->Categories()->Move(from, to);
  categories_->SetItemIndex(to);
  Refresh();
}

void CustomizingCommandsPage::ClearCategory() {
  const std::string name = BarManager()->Categories()->Get(SelectedCategory());
  if (!IsConfirmed(this, Format(ResourceStringText(dxSBAR_WANTTOCLEARCOMMANDS), name))) return;
  commands_->SelectAll();
  commands_->DeleteSelected();
}

void CustomizingCommandsPage::MoveCommands(bool up) {
  const std::vector<TdxBarItem*> former = BarManager()->GetItemsByCategory(SelectedCategory());
  const auto placeOf = [this](const TdxBarItem* item) {
    const auto& all = BarManager()->Items();
    return static_cast<int>(std::ranges::find(all, item) - all.begin());
  };
  int place = placeOf(former.front());
  for (const int row : MoveRows(commands_->Count(), commands_->SelectedRows(), up))
    BarManager()->MoveItem(placeOf(former.at(static_cast<std::size_t>(row))), place++);
  Refresh();
}
