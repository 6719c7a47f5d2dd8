#include "TdxBarTreeView.h"

#include "Keys.h"
#include "MessageLoop.h"
#include "TCustomForm.h"
#include "TdxBarTreeViewCombo.h"
#include "WindowRoutines.h"

void TdxBarTreeView::Create(TdxBarTreeViewCombo* combo) {
  combo_ = combo;
  isPopup_ = true;
  Create(static_cast<TComponent*>(nullptr));
  SetBorderStyle(bsNone);
}

void TdxBarTreeView::ShowNodesOf(TdxBarTreeViewCombo* combo) {
  combo_ = combo;
  const TdxBarTreeView* tree = combo->TreeView();
  SetImages(tree->Images());
  SetStateImages(tree->StateImages());
  SetIndent(tree->Indent());
  SetShowButtons(tree->ShowButtons());
  SetShowLines(tree->ShowLines());
  SetShowRoot(tree->ShowRoot());
  SetItems(tree->Items());
  if (combo->FullExpand) FullExpand();
  // By its place: others may have the same text.
  if (const TTreeNode* node = combo->SelectedNode())
    SetSelected(Items()->Item(node->AbsoluteIndex()));
}

void TdxBarTreeView::Change(TTreeNode* node) {
  Inherited::Change(node);
  if (isPopup_ && node && combo_) combo_->NodeHighlighted(node);
}

void TdxBarTreeView::NodeChanged(TTreeNode* node) {
  Inherited::NodeChanged(node);
  if (isPopup_ && combo_) combo_->NodeChanged(node);
}

void TdxBarTreeView::ImagesChanged() {
  Inherited::ImagesChanged();
  if (isPopup_ && combo_ && !combo_->IsIn(csLoading) && !combo_->IsDying()) combo_->UpdateLinks();
}

// --- Choosing ---

void TdxBarTreeView::Choose() {
  const ObjectLink node(Selected());
  if (!node || !combo_ || !combo_->CanSelect(node.Get()) || !node) return;
  if (isPopup_) return combo_->Choose(node.Get());
  if (TCustomForm* form = GetParentForm(this)) form->SetModalResult(mrOk);
}

bool TdxBarTreeView::IsOnNode(TPoint point) {
  constexpr THitTests kNode{htOnItem, htOnIcon, htOnLabel, htOnStateIcon};
  return !(GetHitTestInfoAt(point.X, point.Y) * kNode).IsEmpty();
}

void TdxBarTreeView::KeyDown(std::uint16_t& key, TShiftState shift) {
  Inherited::KeyDown(key, shift);
  if (key == VK_RETURN) Choose();
}

void TdxBarTreeView::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  wasPressedOnNode_ = IsOnNode({x, y});
  Inherited::MouseDown(button, shift, x, y);
}

void TdxBarTreeView::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseUp(button, shift, x, y);
  if (!IsDying() && button == mbLeft && combo_ && !combo_->ChooseByDblClick && wasPressedOnNode_ &&
      IsOnNode({x, y}))
    Choose();
}

void TdxBarTreeView::DblClick() {
  Inherited::DblClick();
  if (!IsDying() && combo_ && combo_->ChooseByDblClick &&
      IsOnNode(ScreenToClient(GetMouseCursorPosition())))
    Choose();
}
