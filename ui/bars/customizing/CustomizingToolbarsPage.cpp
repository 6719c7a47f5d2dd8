#include "CustomizingToolbarsPage.h"

#include <algorithm>

#include "BarDialog.h"
#include "BarStrings.h"
#include "Format.h"
#include "Keys.h"
#include "TButton.h"
#include "TLabel.h"
#include "TdxBar.h"
#include "TdxBarManager.h"
#include "ToolbarsList.h"

void CustomizingToolbarsPage::AddControls() {
  SetCaption(ResourceStringText(dxSBAR_TABSHEET1));
  label_ = Add<TLabel>(ResourceStringText(dxSBAR_TOOLBARS));
  list_ = Add<ToolbarsList>();
  list_->SetMultiSelect(BarManager()->IsDesigning());
  list_->OnKeyDown = TKeyEvent::Of<&CustomizingToolbarsPage::ListKeyDown>(this);
  label_->SetFocusControl(list_);
  new_ = Add<TButton>(ResourceStringText(dxSBAR_TNEW));
  new_->OnClick = TNotifyEvent::Of<&CustomizingToolbarsPage::NewClick>(this);
  rename_ = Add<TButton>(ResourceStringText(dxSBAR_TRENAME));
  rename_->OnClick = TNotifyEvent::Of<&CustomizingToolbarsPage::RenameClick>(this);
  delete_ = Add<TButton>(ResourceStringText(dxSBAR_TDELETE));
  delete_->OnClick = TNotifyEvent::Of<&CustomizingToolbarsPage::DeleteClick>(this);
  reset_ = Add<TButton>(ResourceStringText(dxSBAR_TRESET));
  reset_->OnClick = TNotifyEvent::Of<&CustomizingToolbarsPage::ResetClick>(this);
  reset_->SetVisible(BarManager()->CanReset());
}

void CustomizingToolbarsPage::PlaceControls() {
  constexpr int kGap = 6;
  constexpr TSize kButton{104, 27};
  const int width = ClientWidth() - 3 * kMargin - kButton.cx;
  label_->SetBounds(kMargin, kMargin, width, kLineHeight);
  int top = kMargin + kLineHeight;
  list_->SetBounds(kMargin, top, width, ClientHeight() - top - kMargin);
  for (TButton* button : {new_, rename_, delete_, reset_}) {
    button->SetBounds(2 * kMargin + width, top, kButton.cx, kButton.cy);
    top += kButton.cy + kGap;
  }
}

void CustomizingToolbarsPage::Refresh() {
  std::vector<CustomizingList::Row> rows;
  for (TdxBar* bar : BarManager()->Bars()->All())
    if (!bar->Hidden() || BarManager()->IsDesigning()) rows.push_back({bar->Caption(), bar});
  list_->SetRows(rows);
  UpdateButtons();
}

std::vector<TdxBar*> CustomizingToolbarsPage::SelectedBars() const {
  std::vector<TdxBar*> bars;
  for (TObject* object : list_->SelectedObjects()) bars.push_back(static_cast<TdxBar*>(object));
  return bars;
}

TdxBar* CustomizingToolbarsPage::SelectedBar() const {
  const std::vector<TdxBar*> bars = SelectedBars();
  return bars.size() == 1 ? bars.front() : nullptr;
}

void CustomizingToolbarsPage::SelectionChanged() {
  list_->FollowSelection();
  UpdateButtons();
}

void CustomizingToolbarsPage::UpdateButtons() {
  const TdxBar* bar = SelectedBar();
  rename_->SetEnabled(bar && (bar->IsUsersOwn() || BarManager()->IsDesigning()));
  const std::vector<TdxBar*> bars = SelectedBars();
  delete_->SetEnabled(!bars.empty() && std::ranges::all_of(bars, &TdxBar::CanDelete));
  reset_->SetEnabled(bar && bar->CanReset());
}

void CustomizingToolbarsPage::ListKeyDown(TObject*, std::uint16_t& key, TShiftState) {
  if (key == VK_INSERT) return new_->Click();
  if (key == VK_DELETE && delete_->Enabled()) delete_->Click();
}

void CustomizingToolbarsPage::NewClick(TObject*) {
  BarManager()->AddToolBar(false, true);
}
void CustomizingToolbarsPage::RenameClick(TObject*) {
  BarManager()->EditToolBarName(SelectedBar());
}

void CustomizingToolbarsPage::DeleteClick(TObject*) {
  const std::vector<TdxBar*> selected = SelectedBars();
  const std::vector<ObjectLink<TdxBar>> bars(selected.begin(), selected.end());
  const std::string question =
      bars.size() == 1 ? Format(ResourceStringText(dxSBAR_WANTTODELETETOOLBAR), bars[0]->Caption())
                       : ResourceStringText(dxSBAR_WANTTODELETETOOLBARS);
  if (!IsConfirmed(this, question)) return;
  for (const ObjectLink<TdxBar>& bar : bars)
    if (bar) bar->Delete();
}

void CustomizingToolbarsPage::ResetClick(TObject*) {
  SelectedBar()->ResetWithConfirmation();
}
