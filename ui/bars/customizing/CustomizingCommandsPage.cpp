#include "CustomizingCommandsPage.h"

#include <algorithm>

#include "BarStrings.h"
#include "CommandsList.h"
#include "TLabel.h"
#include "TStrings.h"
#include "TdxBarDesignController.h"
#include "TdxBarItem.h"
#include "TdxBarManager.h"
#include "TdxBarManagerCategories.h"

namespace {

// Its rows are as high as those of the commands beside it.
class CategoriesList : public CustomizingListBox {
  CLASS(CategoriesList, CustomizingListBox)
 public:
  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    SetStyle(lbOwnerDrawFixed);
    SetItemHeight(CommandsList::kRowHeight);
  }
  // For designers: a category is dragged to another place.
  std::function<void(int from, int to)> Move;
  void DragOver(TObject* source, int x, int y, TDragState, bool& accept) override {
    accept = source == this;
    const int row = accept ? ItemAtPos({x, y}, true) : -1;
    if (row >= 0 && row != ItemIndex()) Move(ItemIndex(), row);
  }

 protected:
  void DrawItem(int index, const TRect& rect, TOwnerDrawState state) override {
    TakeQuietSelection(state);
    Inherited::DrawItem(index, rect, state);
  }
};

}  // namespace

void CustomizingCommandsPage::AddControls() {
  SetCaption(ResourceStringText(dxSBAR_TABSHEET2));
  categoriesLabel_ = Add<TLabel>(ResourceStringText(dxSBAR_CATEGORIES));
  auto* categories = Add<CategoriesList>();
  categories_ = categories;
  if (BarManager()->IsDesigning()) categories->SetDragMode(dmAutomatic);
  categories->Move = [this](int from, int to) { MoveCategory(from, to); };
  categories_->OnClick = TNotifyEvent::Of<&CustomizingCommandsPage::CategoryClick>(this);
  categoriesLabel_->SetFocusControl(categories_);
  commandsLabel_ = Add<TLabel>(ResourceStringText(dxSBAR_COMMANDS));
  commands_ = Add<CommandsList>();
  commandsLabel_->SetFocusControl(commands_);
  if (BarManager()->IsDesigning()) AddDesignMenus();
  descriptionHeading_ = AddHeading(ResourceStringText(dxSBAR_DESCRIPTION));
  description_ = Add<TLabel>();
  description_->SetAutoSize(false);
  description_->SetWordWrap(true);
  description_->SetShowAccelChar(false);
}

void CustomizingCommandsPage::PlaceControls() {
  constexpr int kCategories = 140, kDescription = 34;
  const int width = ClientWidth() - 2 * kMargin;
  const int left = 2 * kMargin + kCategories;
  const int description = ClientHeight() - kMargin - kDescription;
  const int height = description - kLineHeight - 2 * kMargin;
  PlaceList(Bounds(kMargin, kMargin, kCategories, height), categoriesLabel_, categories_,
            editCategories_);
  PlaceList({left, kMargin, kMargin + width, kMargin + height}, commandsLabel_, commands_,
            editCommands_);
  PlaceHeading(descriptionHeading_, description - kLineHeight);
  description_->SetBounds(kMargin, description, width, kDescription);
}

void CustomizingCommandsPage::Refresh() {
  // Menus of the first two looks are grey.
  commands_->SetColor(BarManager()->PainterKind() < 2 ? clBtnFace : clWindow);
  const int selected = categories_->ItemIndex();
  const int top = categories_->TopIndex();
  categories_->Items()->BeginUpdate();
  categories_->Clear();
  for (int i = 0; i < BarManager()->Categories()->Count(); ++i)
    if (BarManager()->IsDesigning() || BarManager()->CategoryVisible(i))
      categories_->Items()->AddObject(BarManager()->Categories()->Get(i), NumberAsObject(i));
  categories_->Items()->EndUpdate();
  categories_->SetItemIndex(std::min(std::max(selected, 0), categories_->Count() - 1));
  categories_->SetTopIndex(top);
  RefreshCommands();
}

int CustomizingCommandsPage::SelectedCategory() {
  const int row = categories_->ItemIndex();
  return row < 0 ? -1 : static_cast<int>(ObjectAsNumber(categories_->Items()->GetObject(row)));
}

void CustomizingCommandsPage::CategoryClick(TObject*) {
  GetBarDesignController()->ClearDesignSelection();
  RefreshCommands();
}

void CustomizingCommandsPage::RefreshCommands() {
  std::vector<CustomizingList::Row> rows;
  for (TdxBarItem* item : BarManager()->GetVisibleItemsByCategory(SelectedCategory()))
    rows.push_back({item->GetPlainCaption(), item});
  commands_->SetRows(rows);
  ShowDescription();
}

void CustomizingCommandsPage::SelectionChanged() {
  commands_->FollowSelection();
  ShowDescription();
}

void CustomizingCommandsPage::ShowDescription() {
  const auto* item = static_cast<TdxBarItem*>(commands_->SelectedObject());
  description_->SetCaption(item ? item->Description() : std::string());
}
