#pragma once

#include "TCustomTreeView.h"

class TdxBarTreeViewCombo;

// The tree below a tree combo, which leaves the keyboard to the field, or the one in its dialog.
class TdxBarTreeView : public TCustomTreeView {
  CLASS(TdxBarTreeView, TCustomTreeView)
 public:
  using TCustomTreeView::Create;
  virtual void Create(TdxBarTreeViewCombo* combo);
  // For the dialog: shows the same nodes, with the combo's one selected.
  void ShowNodesOf(TdxBarTreeViewCombo* combo);
  void SetFocus() override {
    if (!isPopup_) Inherited::SetFocus();
  }
  void DblClick() override;

 protected:
  bool ShowsFocus() override { return isPopup_ || Inherited::ShowsFocus(); }
  void Change(TTreeNode* node) override;
  void NodeChanged(TTreeNode* node) override;
  void ImagesChanged() override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;

 private:
  bool IsOnNode(TPoint point);
  void Choose();

  ObjectLink<TdxBarTreeViewCombo> combo_;
  bool isPopup_ = false;
  bool wasPressedOnNode_ = false;
};
