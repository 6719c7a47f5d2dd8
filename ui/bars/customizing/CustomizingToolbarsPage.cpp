#include "CustomizingToolbarsPage.h"

#include "BarStrings.h"
#include "Format.h"
#include "Keys.h"
#include "MessageBox.h"
#include "TApplication.h"
#include "TButton.h"
#include "TLabel.h"
#include "TdxBar.h"
#include "TdxBarDesignController.h"
#include "TdxBarManager.h"
#include "ToolbarsList.h"

void CustomizingToolbarsPage::CreatePage(TPageControl* pages, TdxBarManager* manager) {
  manager_ = manager;
  Create(pages);
  SetCaption(ResourceStringText(dxSBAR_TABSHEET1));
  label_ = New<TLabel>(this);
  label_->SetCaption(ResourceStringText(dxSBAR_TOOLBARS));
  label_->SetParent(this);
  list_ = New<ToolbarsList>(this);
  list_->SetParent(this);
  list_->OnClick = TNotifyEvent::Of<&CustomizingToolbarsPage::ListClick>(this);
  list_->OnKeyDown = TKeyEvent::Of<&CustomizingToolbarsPage::ListKeyDown>(this);
  label_->SetFocusControl(list_);
  new_ = AddButton(ResourceStringText(dxSBAR_TNEW),
                   TNotifyEvent::Of<&CustomizingToolbarsPage::NewClick>(this));
  rename_ = AddButton(ResourceStringText(dxSBAR_TRENAME),
                      TNotifyEvent::Of<&CustomizingToolbarsPage::RenameClick>(this));
  delete_ = AddButton(ResourceStringText(dxSBAR_TDELETE),
                      TNotifyEvent::Of<&CustomizingToolbarsPage::DeleteClick>(this));
  reset_ = AddButton(ResourceStringText(dxSBAR_TRESET),
                     TNotifyEvent::Of<&CustomizingToolbarsPage::ResetClick>(this));
  reset_->SetVisible(manager->CanReset());
  SetPageControl(pages);
}

TButton* CustomizingToolbarsPage::AddButton(const std::string& caption, TNotifyEvent onClick) {
  auto* button = New<TButton>(this);
  button->SetCaption(caption);
  button->OnClick = onClick;
  button->SetParent(this);
  return button;
}

void CustomizingToolbarsPage::Resize() {
  constexpr int kMargin = 10, kLabel = 20, kGap = 6;
  constexpr TSize kButton{104, 27};
  const int width = ClientWidth() - 3 * kMargin - kButton.cx;
  label_->SetBounds(kMargin, kMargin, width, kLabel);
  int top = kMargin + kLabel;
  list_->SetBounds(kMargin, top, width, ClientHeight() - top - kMargin);
  for (TButton* button : {new_, rename_, delete_, reset_}) {
    button->SetBounds(2 * kMargin + width, top, kButton.cx, kButton.cy);
    top += kButton.cy + kGap;
  }
  Inherited::Resize();
}

void CustomizingToolbarsPage::RefreshLists() {
  std::vector<CustomizingList::Row> rows;
  for (int i = 0; i < manager_->Bars()->ItemCount(); ++i) {
    TdxBar* bar = manager_->Bars()->Item(i);
    if (!bar->Hidden()) rows.push_back({bar->Caption(), bar});
  }
  list_->SetRows(rows);
  UpdateButtons();
}

TdxBar* CustomizingToolbarsPage::SelectedBar() const {
  return static_cast<TdxBar*>(list_->SelectedObject());
}

void CustomizingToolbarsPage::SelectBar(TdxBar* bar) {
  if (bar == SelectedBar()) return;
  list_->SelectObject(bar);
  if (!SelectedBar()) RefreshLists();  // it is new
  list_->SelectObject(bar);
  UpdateButtons();
}

void CustomizingToolbarsPage::UpdateButtons() {
  const TdxBar* bar = SelectedBar();
  rename_->SetEnabled(bar && !bar->IsPredefined());
  delete_->SetEnabled(bar && bar->CanDelete());
  reset_->SetEnabled(bar && bar->CanReset());
}

void CustomizingToolbarsPage::ListClick(TObject*) {
  UpdateButtons();
  if (TdxBar* bar = SelectedBar()) GetBarDesignController()->SelectObject(bar);
}

void CustomizingToolbarsPage::ListKeyDown(TObject*, std::uint16_t& key, TShiftState) {
  if (key == VK_INSERT) return new_->Click();
  if (key == VK_DELETE && delete_->Enabled()) delete_->Click();
}

void CustomizingToolbarsPage::NewClick(TObject*) {
  manager_->AddToolBar(false, true);
}
void CustomizingToolbarsPage::RenameClick(TObject*) {
  manager_->EditToolBarName(SelectedBar());
}

void CustomizingToolbarsPage::DeleteClick(TObject*) {
  const ObjectLink bar(SelectedBar());
  const std::string question =
      Format(ResourceStringText(dxSBAR_WANTTODELETETOOLBAR), bar->Caption());
  if (Application()->MessageBox(question, Application()->Title(), MB_YESNO | MB_ICONWARNING) ==
          mrYes &&
      bar)
    bar->Delete();
}

void CustomizingToolbarsPage::ResetClick(TObject*) {
  SelectedBar()->ResetWithConfirmation();
}
