#include "TdxBarTreeViewCombo.h"

#include <algorithm>

#include "BarStrings.h"
#include "ComboGlyphs.h"
#include "DrawText.h"
#include "Guards.h"
#include "Keys.h"
#include "Published.h"
#include "Store.h"
#include "TCustomdxBarControl.h"
#include "TImageList.h"
#include "TdxBarDropDownWindow.h"
#include "TdxBarItemDialog.h"
#include "TdxBarItemLink.h"

namespace {

// One of the tree's, under the combo's name.
template <auto Get, auto Set = nullptr>
constexpr Published OfTree(std::string_view name) {
  Published item = Property<Get, Set>(name);
  item.get = [](TObject& combo) {
    return Property<Get, Set>({}).get(*static_cast<TdxBarTreeViewCombo&>(combo).TreeView());
  };
  item.set = [](TObject& combo, const PropertyValue& value) {
    Property<Get, Set>({}).set(*static_cast<TdxBarTreeViewCombo&>(combo).TreeView(), value);
  };
  return item;
}
#define OF_TREE(Name) OfTree<&TCustomTreeView::Name, &TCustomTreeView::Set##Name>(#Name)
#define EVENT_OF_TREE(Name) OfTree<&TCustomTreeView::Name>(#Name)

}  // namespace

std::span<const Published> TdxBarTreeViewCombo::PublishedItems() {
  static constexpr Published items[] = {
      MEMBER(AllowResizing).Default(true),
      MEMBER(ChooseByDblClick).Default(true),
      PROPERTY(DropDownHeight).Default(200),
      PROPERTY(DropDownWidth).Default(150),
      MEMBER(FullExpand).Default(false),
      OF_TREE(Images),
      OF_TREE(Indent).Default(19),
      OF_TREE(Items),
      OF_TREE(ShowButtons).Default(true),
      PROPERTY(ShowEditor).Default(false),
      PROPERTY(ShowImageInEdit).Default(true),
      OF_TREE(ShowLines).Default(true),
      OF_TREE(ShowRoot).Default(true),
      OF_TREE(SortType).Default(stNone),
      OF_TREE(StateImages),
      EVENT_OF_TREE(OnExpanded),
      EVENT_OF_TREE(OnExpanding),
      EVENT_OF_TREE(OnChanging),
      EVENT_OF_TREE(OnCollapsed),
      EVENT_OF_TREE(OnCollapsing),
      EVENT_OF_TREE(OnCompare),
      EVENT_OF_TREE(OnGetImageIndex),
      EVENT_OF_TREE(OnGetSelectedIndex),
      MEMBER(OnCanSelectNode),
      OfTree<&TCustomTreeView::OnChange>("OnTreeViewChange"),
  };
  return items;
}

void TdxBarTreeViewCombo::Create(TComponent* owner) {
  tree_ = New<TdxBarTreeView>(this);
  Inherited::Create(owner);
  SetShowEditor(false);
}

void TdxBarTreeViewCombo::FreeParts() {
  if (tree_->Parent()) tree_->SetParent(nullptr);
  Free(window_);
  Free(tree_);
}

// From now on the text follows its node.
void TdxBarTreeViewCombo::Loaded() {
  SelectedNode();
  Inherited::Loaded();
}

TBitmap* TdxBarTreeViewCombo::GetDefaultGlyph() {
  return ComboGlyph("DXBARTREEVIEWCOMBO");
}

// --- The chosen node ---

bool TdxBarTreeViewCombo::CanSelect(TTreeNode* node) {
  bool result = true;
  OnCanSelectNode(this, node, result);
  return result;
}

TTreeNode* TdxBarTreeViewCombo::SelectedNode() {
  if (!selectedNode_ && !Text().empty()) selectedNode_ = tree_->Items()->FindText(Text());
  return selectedNode_.Get();
}

void TdxBarTreeViewCombo::SetSelectedNode(TTreeNode* value) {
  if (value == SelectedNode()) return;
  selectedNode_ = value;
  const std::string text = value ? value->Text() : std::string();
  const ScopedValue choosing(isChoosing_, true);
  text != Text() ? SetText(text) : Change();
  RepaintLinks();
}

void TdxBarTreeViewCombo::SetText(const std::string& value) {
  if (value == Text()) return;
  if (!isChoosing_) selectedNode_ = tree_->Items()->FindText(value);
  Inherited::SetText(value);
}

void TdxBarTreeViewCombo::NodeChanged(TTreeNode* node) {
  if (!(selectedNode_ == node) || !node) return;
  const ScopedValue choosing(isChoosing_, true);
  SetText(node->Text());
  RepaintLinks();
}

// --- The tree below the field ---

void TdxBarTreeViewCombo::SetDropDownWidth(int value) {
  dropDownSize_.cx = std::max(value, 100);
}
void TdxBarTreeViewCombo::SetDropDownHeight(int value) {
  dropDownSize_.cy = std::max(value, 100);
}

void TdxBarTreeViewCombo::WindowResized(TObject*) {
  dropDownSize_ = {window_->Width(), window_->Height()};
}

TWinControl* TdxBarTreeViewCombo::GetOwnDropDown() {
  if (!window_) {
    window_ = New<TdxBarDropDownWindow>(this);
    window_->OnUserResize = TNotifyEvent::Of<&TdxBarTreeViewCombo::WindowResized>(this);
    window_->SetContent(tree_);
  }
  return window_;
}

void TdxBarTreeViewCombo::InitDropDownWindow() {
  if (!window_) return;
  window_->Prepare(AllowResizing);
  window_->SetBounds(window_->Left(), window_->Top(), dropDownSize_.cx, dropDownSize_.cy);
  ApplyEditStyle(tree_);
  const Alive alive(this);
  if (FullExpand) tree_->FullExpand();
  if (!alive) return;
  const std::string text = CurText();
  if (!LitNode())
    tree_->SetSelected(text == Text() ? SelectedNode() : tree_->Items()->FindText(text));
  if (!alive) return;
  if (tree_->Selected())
    tree_->Selected()->MakeVisible();
  else
    tree_->SetTopItem(tree_->Items()->GetFirstNode());
}

TTreeNode* TdxBarTreeViewCombo::LitNode() {
  TTreeNode* const node = tree_->Selected();
  return node && node->Text() == CurText() ? node : nullptr;
}

bool TdxBarTreeViewCombo::CheckKeyForDropDownWindow(std::uint16_t key, TShiftState shift) {
  return key == VK_RETURN || Inherited::CheckKeyForDropDownWindow(key, shift);
}

void TdxBarTreeViewCombo::NodeHighlighted(TTreeNode* node) {
  const TdxBarItemLink* link = GetFocusedLink();
  if (!link) return;
  const Alive alive(this);
  static_cast<TdxBarTreeViewComboControl*>(link->Control())->Highlight(node);
  if (alive) RepaintLinks();
}

void TdxBarTreeViewCombo::Choose(TTreeNode* node) {
  if (auto* control = Cast<TdxBarTreeViewComboControl>(ActiveControl()))
    control->Choose(node);
  else
    SetSelectedNode(node);
}

// --- Pictures in the field ---

void TdxBarTreeViewCombo::SetShowImageInEdit(bool value) {
  if (Store(showImageInEdit_, value) && (tree_->Images() || tree_->StateImages())) UpdateLinks();
}

bool TdxBarTreeViewCombo::HasImagesInEdit() const {
  return showImageInEdit_ && (tree_->Images() || tree_->StateImages());
}

void TdxBarTreeViewCombo::DrawCustomizingEdit(TdxBarItemControl* control, TcxCanvas* canvas,
                                              const TRect& rect) {
  const bool isEdited = control->IsActive();
  const TTreeNode* node = isEdited && LitNode() ? LitNode() : SelectedNode();
  if (!HasImagesInEdit()) return Inherited::DrawCustomizingEdit(control, canvas, rect);
  canvas->FillRectWithColor(rect, clDefault);
  int x = rect.Left + 1;
  const auto draw = [&](TCustomImageList* images, int index) {
    if (!images || index < 0 || index >= images->Count()) return false;
    images->Draw(canvas->Canvas(), x, (rect.Top + rect.Bottom - images->Height()) / 2, index);
    return true;
  };
  if (node && draw(tree_->StateImages(), node->StateIndex())) x += tree_->StateImages()->Width();
  if (tree_->Images()) {
    if (node && !draw(tree_->Images(), node->SelectedIndex()))
      draw(tree_->Images(), node->ImageIndex());
    x += tree_->Images()->Width() + 1;  // also where it has none: the texts stand alike
  }
  TRect text{x + 2, rect.Top, rect.Right - 2, rect.Bottom};
  DrawText(canvas->CanvasHandle(), isEdited ? CurText() : Text(), text,
           DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
}

// --- The dialog ---

void TdxBarTreeViewCombo::ShowDialog() {
  const Owned<TdxBarItemDialog> dialog(New<TdxBarItemDialog>(
      &TdxBarItemDialog::CreateForItem, this, ResourceStringText(dxSBAR_TREEVIEWDIALOGCAPTION)));
  if (AllowResizing) {
    dialog->SetBorderStyle(bsSizeable);
    dialog->SetBorderIcons({});
  }
  auto* tree = New<TdxBarTreeView>(dialog.get());
  tree->SetParent(dialog.get());
  tree->SetBoundsRect(dialog->MakeRoom(dropDownSize_));
  tree->SetAnchors({akLeft, akTop, akRight, akBottom});
  dialog->AddButtons();
  tree->HandleNeeded();  // with a window it shows the chosen node
  tree->ShowNodesOf(this);
  // The dialog has copies. Other nodes may come and go while it is open.
  std::vector<ObjectLink<TTreeNode>> nodes;
  for (TTreeNode* node = tree_->Items()->GetFirstNode(); node; node = node->GetNext())
    nodes.emplace_back(node);
  const bool isChosen = dialog->ShowModal() == mrOk;
  if (IsDying()) return;
  dropDownSize_ = {std::max(tree->Width(), 100), std::max(tree->Height(), 100)};
  if (!isChosen || !tree->Selected()) return;
  const auto& chosen = nodes[static_cast<std::size_t>(tree->Selected()->AbsoluteIndex())];
  if (chosen && CanSelect(chosen.Get()) && !IsDying() && chosen) SetSelectedNode(chosen.Get());
}

// --- On a bar ---

void TdxBarTreeViewComboControl::Choose(TTreeNode* node) {
  const ObjectLink item(TreeCombo());
  const ObjectLink chosen(node);
  CloseForChoice([&] {
    if (item && chosen) item->SetSelectedNode(chosen.Get());
  });
}

void TdxBarTreeViewComboControl::Highlight(TTreeNode* node) {
  // In a closed tree only the program moves.
  if (IsLoadingText() || !IsDroppedDown()) return;
  highlighted_ = node;
  SetWindowText(node->Text());
}

// The tree goes back with it.
void TdxBarTreeViewComboControl::LoadWindowText() {
  const Alive alive(this);
  TdxBarTreeView* tree = TreeCombo()->TreeView();
  tree->SetSelected(TreeCombo()->SelectedNode());
  if (!alive) return;
  highlighted_ = nullptr;
  Inherited::LoadWindowText();
}

// Several nodes may have one text, and some may be refused.
void TdxBarTreeViewComboControl::StoreWindowText() {
  const ObjectLink combo(TreeCombo());
  if (!combo) return Inherited::StoreWindowText();  // it goes, and its nodes with it
  const std::string text = GetWindowText();
  const ObjectLink<TTreeNode> node = highlighted_;
  if (node && node->Text() == text) {
    TakeChange();
    if (node != combo->SelectedNode() && combo->CanSelect(node.Get()) && combo && node)
      combo->SetSelectedNode(node.Get());
    return;
  }
  TTreeNode* typed = text == combo->Text() ? nullptr : combo->TreeView()->Items()->FindText(text);
  const Alive alive(this);
  if ((!typed || combo->CanSelect(typed)) && alive) Inherited::StoreWindowText();
}

// Arrows, and letters where nothing can be typed, lead through the tree: they open it.
void TdxBarTreeViewComboControl::InPlaceWindowProc(TMessage& message) {
  const int key = static_cast<int>(message.WParam);
  const TShiftState held = KeyboardShiftState();
  const bool leads =
      message.Msg == WM_KEYDOWN && !held.Has(ssCtrl) && !held.Has(ssAlt) &&
      (key == VK_UP || key == VK_DOWN || (!Combo()->ShowEditor() && IsCharacterKey(key)));
  if (leads && !IsDroppedDown() && !Combo()->ReadOnly()) SetDroppedDown(true);
  if (!IsDying()) Inherited::InPlaceWindowProc(message);
}

int TdxBarTreeViewComboControl::GetHeight() {
  int height = Inherited::GetHeight();
  if (!TreeCombo()->HasImagesInEdit() || Parent()->IsRealVertical()) return height;
  for (const TCustomImageList* images :
       {TreeCombo()->TreeView()->Images(), TreeCombo()->TreeView()->StateImages()})
    if (images) height = std::max(height, images->Height() + 6);
  return height;
}
