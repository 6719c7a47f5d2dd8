#include "CustomizingCommandsPage.h"

#include <algorithm>

#include "BarStrings.h"
#include "CommandsList.h"
#include "TBevel.h"
#include "TLabel.h"
#include "TStrings.h"
#include "TdxBarItem.h"
#include "TdxBarManager.h"
#include "TdxBarManagerCategories.h"

void CustomizingCommandsPage::CreatePage(TPageControl* pages, TdxBarManager* manager) {
  manager_ = manager;
  Create(pages);
  SetCaption(ResourceStringText(dxSBAR_TABSHEET2));
  categoriesLabel_ = AddLabel(ResourceStringText(dxSBAR_CATEGORIES));
  categories_ = New<TListBox>(this);
  categories_->OnClick = TNotifyEvent::Of<&CustomizingCommandsPage::CategoryClick>(this);
  categories_->SetParent(this);
  categoriesLabel_->SetFocusControl(categories_);
  commandsLabel_ = AddLabel(ResourceStringText(dxSBAR_COMMANDS));
  commands_ = New<CommandsList>(this);
  commands_->OnClick = TNotifyEvent::Of<&CustomizingCommandsPage::CommandClick>(this);
  commands_->SetParent(this);
  commandsLabel_->SetFocusControl(commands_);
  descriptionLabel_ = AddLabel(ResourceStringText(dxSBAR_DESCRIPTION));
  descriptionLine_ = New<TBevel>(this);
  descriptionLine_->SetShape(bsTopLine);
  descriptionLine_->SetParent(this);
  description_ = AddLabel({});
  description_->SetAutoSize(false);
  description_->SetWordWrap(true);
  description_->SetShowAccelChar(false);
  SetPageControl(pages);
}

TLabel* CustomizingCommandsPage::AddLabel(const std::string& caption) {
  auto* label = New<TLabel>(this);
  label->SetCaption(caption);
  label->SetParent(this);
  return label;
}

void CustomizingCommandsPage::Resize() {
  constexpr int kMargin = 10, kLabel = 20, kCategories = 140, kDescription = 34;
  const int width = ClientWidth() - 2 * kMargin;
  const int left = 2 * kMargin + kCategories;
  const int top = kMargin + kLabel;
  const int description = ClientHeight() - kMargin - kDescription;
  const int height = description - kLabel - kMargin - top;
  categoriesLabel_->SetBounds(kMargin, kMargin, kCategories, kLabel);
  categories_->SetBounds(kMargin, top, kCategories, height);
  commandsLabel_->SetBounds(left, kMargin, kCategories, kLabel);
  commands_->SetBounds(left, top, kMargin + width - left, height);
  descriptionLabel_->SetLeft(kMargin);
  descriptionLabel_->SetTop(description - kLabel);
  const int line = kMargin + descriptionLabel_->Width();
  descriptionLine_->SetBounds(line, description - kLabel + 8, kMargin + width - line, 2);
  description_->SetBounds(kMargin, description, width, kDescription);
  Inherited::Resize();
}

void CustomizingCommandsPage::RefreshLists() {
  const int selected = categories_->ItemIndex();
  const int top = categories_->TopIndex();
  categories_->Items()->BeginUpdate();
  categories_->Clear();
  for (int i = 0; i < manager_->Categories()->Count(); ++i)
    if (manager_->CategoryVisible(i))
      categories_->Items()->AddObject(manager_->Categories()->Get(i), NumberAsObject(i));
  categories_->Items()->EndUpdate();
  categories_->SetTopIndex(top);
  categories_->SetItemIndex(std::clamp(selected, 0, std::max(categories_->Count() - 1, 0)));
  RefreshCommands();
}

void CustomizingCommandsPage::RefreshCommands() {
  std::vector<CustomizingList::Row> rows;
  if (const int row = categories_->ItemIndex(); row >= 0) {
    const auto category = static_cast<int>(ObjectAsNumber(categories_->Items()->GetObject(row)));
    for (TdxBarItem* item : manager_->GetVisibleItemsByCategory(category))
      rows.push_back({item->GetPlainCaption(), item});
  }
  commands_->SetRows(rows);
  ShowDescription();
}

void CustomizingCommandsPage::ShowDescription() {
  const auto* item = static_cast<TdxBarItem*>(commands_->SelectedObject());
  description_->SetCaption(item ? item->Description() : std::string());
}
