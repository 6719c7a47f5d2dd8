#pragma once

#include "TdxBarComboControl.h"
#include "TdxBarTreeView.h"

class TdxBarDropDownWindow;
class TdxBarTreeViewCombo;

using TdxBarTreeViewComboCanSelectNodeEvent =
    Event<void(TdxBarTreeViewCombo* Sender, TTreeNode* Node, bool& CanSelect)>;

// Chooses a node of a tree; its text is the item's.
class TdxBarTreeViewCombo : public TCustomdxBarCombo {
  PUBLISHED_CLASS(TdxBarTreeViewCombo, TCustomdxBarCombo)
 public:
  void Create(TComponent* owner) override;
  void Loaded() override;

  // Its nodes and pictures are set there.
  TdxBarTreeView* TreeView() const { return tree_; }
  // Nodes may come after the text.
  TTreeNode* SelectedNode();
  void SetSelectedNode(TTreeNode* value);
  // The first node with the text becomes the selected one.
  void SetText(const std::string& value) override;
  bool CanSelect(TTreeNode* node);

  bool AllowResizing = true;
  bool ChooseByDblClick = true;  // else by one click
  bool FullExpand = false;       // whenever it drops down
  int DropDownWidth() const { return dropDownSize_.cx; }
  void SetDropDownWidth(int value);
  int DropDownHeight() const { return dropDownSize_.cy; }
  void SetDropDownHeight(int value);
  bool ShowImageInEdit() const { return showImageInEdit_; }
  void SetShowImageInEdit(bool value);
  // Pictures stand before the text in the field.
  bool HasImagesInEdit() const;

  // What the tree tells.
  void NodeChanged(TTreeNode* node);
  void NodeHighlighted(TTreeNode* node);
  void Choose(TTreeNode* node);

  TBitmap* GetDefaultGlyph() override;
  bool CheckKeyForDropDownWindow(std::uint16_t key, TShiftState shift) override;
  void InitDropDownWindow() override;
  void DrawCustomizingEdit(TdxBarItemControl* control, TcxCanvas* canvas,
                           const TRect& rect) override;
  void ShowDialog() override;

  TdxBarTreeViewComboCanSelectNodeEvent OnCanSelectNode;

 protected:
  void FreeParts() override;
  TWinControl* GetOwnDropDown() override;

 private:
  // The tree's selected one, while the field shows it.
  TTreeNode* LitNode();
  void WindowResized(TObject* sender);

  TdxBarTreeView* tree_ = nullptr;
  TdxBarDropDownWindow* window_ = nullptr;
  ObjectLink<TTreeNode> selectedNode_;
  TSize dropDownSize_{150, 200};
  bool showImageInEdit_ = true;
  bool isChoosing_ = false;
};

class TdxBarTreeViewComboControl : public TCustomdxBarComboControl {
  CLASS(TdxBarTreeViewComboControl, TCustomdxBarComboControl)
 public:
  // Takes a node over and closes the menus.
  void Choose(TTreeNode* node);
  // The field shows it, and the item takes it when the keyboard leaves.
  void Highlight(TTreeNode* node);
  void LoadWindowText() override;
  void StoreWindowText() override;
  int GetHeight() override;

 protected:
  void InPlaceWindowProc(TMessage& message) override;
  bool ShowsChosen() override { return highlighted_ && highlighted_->Text() == GetWindowText(); }

 private:
  TdxBarTreeViewCombo* TreeCombo() const { return static_cast<TdxBarTreeViewCombo*>(Item()); }

  ObjectLink<TTreeNode> highlighted_;
};
