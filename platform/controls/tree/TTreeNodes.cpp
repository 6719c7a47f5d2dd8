#include "TTreeNodes.h"

#include <algorithm>

#include "Guards.h"
#include "Store.h"
#include "TCustomTreeView.h"
#include "TList.h"
#include "TReader.h"
#include "TWriter.h"
#include "Text.h"

// --- A node ---

void TTreeNode::Destroy() {
  // Whoever hears of it may end the whole tree.
  const MessageScope scope;
  const bool hadPlace = index_ >= 0;
  FreeBelow();
  LeavePlace();
  if (hadPlace && TreeView()) TreeView()->NodeDeleted(this);
}

void TTreeNode::LeavePlace() {
  if (index_ < 0) return;
  std::vector<TTreeNode*>& siblings = parent_->children_;
  siblings.erase(siblings.begin() + index_);
  owner_->walked_ = nullptr;
  parent_->NumberChildren(index_);
  if (siblings.empty()) parent_->expanded_ = false;
  --owner_->count_;
  index_ = -1;
}

// Those below go before their parent, one by one: a chain of any length is no recursion.
void TTreeNode::FreeBelow() {
  ObjectLink<TTreeNode> at;  // nil for this one while it goes itself
  for (;;) {
    TTreeNode* last = at ? at.Get() : this;
    while (last->HasChildren()) last = last->children_.back();
    if (last == this) return;
    at = last->parent_;
    // One that goes already has led here, by way of a handler.
    if (last->IsDying())
      last->LeavePlace();
    else
      Free(last);
  }
}

void TTreeNode::DeleteChildren() {
  const MessageScope memory;
  if (TreeView()) TreeView()->LeaveBranch(this);
  FreeBelow();
}

void TTreeNode::Assign(TPersistent* source) {
  auto* other = Cast<TTreeNode>(source);
  if (!other) return Inherited::Assign(source);
  data_ = other->data_;
  SetImageIndex(other->imageIndex_);
  SetSelectedIndex(other->selectedIndex_);
  SetStateIndex(other->stateIndex_);
  SetText(other->text_);
}

void TTreeNode::SetText(const std::string& value) {
  const bool isFirst = text_.empty();
  if (!Store(text_, value)) return;
  textWidth_ = -1;
  if (!TreeView()) return;
  TreeView()->RowsChanged();
  TreeView()->NodeChanged(this);
  // A loop that renames all of them would miss some if those moved that had a name.
  if (isFirst && TreeView() && TreeView()->SortType() != stNone) TakeSortedPlace();
}

void TTreeNode::TakeSortedPlace() {
  // The comparison may be the program's, which may take nodes away.
  const MessageScope scope;
  TCustomTreeView& tree = *TreeView();
  int to = tree.SortedPlace(parent_, this, 0, index_);
  if (to == index_) to = tree.SortedPlace(parent_, this, index_ + 1, parent_->Count()) - 1;
  if (index_ < 0 || to == index_) return;
  to = std::min(to, parent_->Count() - 1);
  const int from = index_;
  const auto first = parent_->children_.begin();
  if (from < to) std::rotate(first + from, first + from + 1, first + to + 1);
  if (to < from) std::rotate(first + to, first + from, first + from + 1);
  owner_->walked_ = nullptr;
  parent_->NumberChildren(std::min(from, to));
  tree.RowsChanged();
}

void TTreeNode::Put(int& field, int value) {
  if (Store(field, value) && TreeView()) TreeView()->NodeChanged(this);
}

TTreeNode* TTreeNode::Parent() const {
  return parent_ == owner_->root_ ? nullptr : parent_;
}

TTreeNode* TTreeNode::Item(int index) const {
  return index >= 0 && index < Count() ? children_[static_cast<std::size_t>(index)] : nullptr;
}

int TTreeNode::AbsoluteIndex() const {
  int index = 0;
  for (const TTreeNode* at = owner_->GetFirstNode(); at && at != this; at = at->GetNext()) ++index;
  return index;
}

void TTreeNode::NumberChildren(int from) {
  for (int i = from; i < Count(); ++i) children_[static_cast<std::size_t>(i)]->index_ = i;
}

TTreeNode* TTreeNode::AfterBranch() const {
  for (const TTreeNode* at = this; at->parent_; at = at->parent_)
    if (TTreeNode* next = at->GetNextSibling()) return next;
  return nullptr;
}

TTreeNode* TTreeNode::GetNextVisible() const {
  return expanded_ && HasChildren() ? children_.front() : AfterBranch();
}

bool TTreeNode::IsBelow(const TTreeNode* node) const {
  const TTreeNode* at = parent_;
  while (at && at != node) at = at->parent_;
  return at != nullptr;
}

bool TTreeNode::IsVisible() const {
  const TTreeNode* at = parent_;
  while (at->parent_ && at->expanded_) at = at->parent_;
  return !at->parent_;
}

void TTreeNode::MakeVisible() {
  const Alive alive(this);
  for (TTreeNode* at = parent_; alive && at->parent_; at = at->parent_) at->Expand(false);
  if (alive && TreeView()) TreeView()->ScrollInView(this);
}

bool TTreeNode::Selected() const {
  return TreeView() && TreeView()->Selected() == this;
}

void TTreeNode::SetSelected(bool value) {
  if (TreeView() && value != Selected()) TreeView()->SetSelected(value ? this : nullptr);
}

// Handlers may change the tree meanwhile; a branch may be as deep as it likes.
template <class F>
void TTreeNode::ForBranch(F call) {
  const MessageScope memory;
  const int level = level_;
  ObjectLink<TTreeNode> at(this);
  while (at && (at == this || at->level_ > level)) {
    const ObjectLink<TTreeNode> above(at->parent_);
    const int index = at->index_;
    call(*at);
    // Where one has gone, the next one stands.
    if (at)
      at = at->GetNext();
    else if (above)
      at = index < above->Count() ? above->Item(index) : above->AfterBranch();
  }
}

void TTreeNode::Expand(bool recurse) {
  if (recurse) return ForBranch([](TTreeNode& node) { node.Expand(false); });
  const Alive alive(this);
  if (!HasChildren() || expanded_ || (TreeView() && !TreeView()->CanExpand(this))) return;
  if (!alive || !HasChildren()) return;
  expanded_ = true;
  if (TreeView()) TreeView()->NodeExpanded(this);
}

void TTreeNode::Collapse(bool recurse) {
  if (recurse) return ForBranch([](TTreeNode& node) { node.Collapse(false); });
  const Alive alive(this);
  if (!expanded_ || (TreeView() && !TreeView()->CanCollapse(this)) || !alive) return;
  expanded_ = false;
  if (TreeView()) TreeView()->NodeCollapsed(this);
}

void TTreeNode::AlphaSort(bool recurse) {
  if (recurse) return ForBranch([](TTreeNode& node) { node.AlphaSort(false); });
  // The comparison may be the program's, which must not see a list half moved, and may change it.
  const MessageScope scope;
  const std::vector<TTreeNode*> before = children_;
  std::vector<TTreeNode*> sorted = children_;
  SafeSort(sorted.data(), 0, Count(), [this](TTreeNode* a, TTreeNode* b) {
    return TreeView() ? TreeView()->CompareNodes(a, b) : AnsiCompareText(a->text_, b->text_);
  });
  if (children_ != before || sorted == before) return;
  children_ = std::move(sorted);
  owner_->walked_ = nullptr;
  NumberChildren(0);
  if (TreeView()) TreeView()->RowsChanged();
}

// --- All of them ---

void TTreeNodes::Create(TCustomTreeView* tree) {
  tree_ = tree;
  root_ = New<TTreeNode>();
  root_->owner_ = this;
  root_->level_ = -1;
  root_->expanded_ = true;
}

void TTreeNodes::Destroy() {
  Free(root_);
  tree_ = nullptr;
}

TPersistent* TTreeNodes::GetOwner() {
  return tree_;
}

TTreeNode* TTreeNodes::GetFirstNode() const {
  return root_->GetFirstChild();
}

TTreeNode* TTreeNodes::Item(int index) const {
  if (index < 0 || index >= count_) return nullptr;
  if (!walked_ || index < walkedIndex_) {
    walked_ = GetFirstNode();
    walkedIndex_ = 0;
  }
  for (; walkedIndex_ < index; ++walkedIndex_) walked_ = walked_->GetNext();
  return walked_;
}

TTreeNode* TTreeNodes::FindText(std::string_view text) const {
  for (const auto isSame : {AnsiSameStr, AnsiSameText})
    for (TTreeNode* node = GetFirstNode(); node; node = node->GetNext())
      if (isSame(node->text_, text)) return node;
  return nullptr;
}

TTreeNode* TTreeNodes::Add(TTreeNode* sibling, const std::string& text) {
  return AddChild(sibling ? sibling->parent_ : nullptr, text);
}

TTreeNode* TTreeNodes::AddChild(TTreeNode* parent, const std::string& text) {
  if (!parent) parent = root_;
  return InsertAt(parent, parent->Count(), text);
}

TTreeNode* TTreeNodes::AddChildFirst(TTreeNode* parent, const std::string& text) {
  return InsertAt(parent ? parent : root_, 0, text);
}

TTreeNode* TTreeNodes::Insert(TTreeNode* before, const std::string& text) {
  return before ? InsertAt(before->parent_, before->index_, text) : AddChild(nullptr, text);
}

TTreeNode* TTreeNodes::InsertAt(TTreeNode* parent, int index, const std::string& text) {
  Owned<TTreeNode> made = MakeOwned<TTreeNode>();
  made->owner_ = this;
  made->parent_ = parent;
  made->level_ = parent->level_ + 1;
  made->text_ = text;
  if (tree_ && tree_->SortType() != stNone) {
    // The program's comparison may take the place away.
    const Alive alive(parent);
    index = tree_->SortedPlace(parent, made.get(), 0, parent->Count());
    if (!alive) return nullptr;
  }
  TTreeNode* const node = made.release();
  parent->children_.insert(parent->children_.begin() + index, node);
  walked_ = nullptr;
  parent->NumberChildren(index);
  ++count_;
  if (tree_) tree_->NodeAdded(node);
  return node;
}

void TTreeNodes::Delete(TTreeNode* node) {
  if (!node || node->IsDying()) return;
  const MessageScope memory;
  if (tree_) tree_->LeaveNode(node);
  ObjectLife::End(node);
}

void TTreeNodes::Clear() {
  root_->DeleteChildren();
}

void TTreeNodes::Assign(TPersistent* source) {
  auto* other = Cast<TTreeNodes>(source);
  if (!other) return Inherited::Assign(source);
  if (other == this) return;
  const Alive alive(this);
  Clear();
  if (!alive) return;
  std::vector<TTreeNode*> last{root_};  // of each level
  for (TTreeNode* from = other->GetFirstNode(); from; from = from->GetNext()) {
    last.resize(static_cast<std::size_t>(from->level_) + 1);
    TTreeNode* node = AddChild(last.back(), from->text_);
    node->Assign(from);
    last.push_back(node);
  }
}

// Level, text and pictures of each, in order.
void TTreeNodes::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineProperty(
      "Nodes",
      [this](TReader& reader) {
        const Alive alive(this);
        Clear();
        if (!alive) return;
        std::vector<TTreeNode*> last{root_};
        reader.ReadListBegin();
        while (!reader.EndOfList()) {
          const auto level =
              static_cast<std::size_t>(std::max<std::int64_t>(reader.ReadInteger(), 0));
          // A level that has nothing above it is a fault of the file.
          last.resize(std::min(level + 1, last.size()));
          TTreeNode* node = AddChild(last.back(), reader.ReadString());
          for (int* field : {&node->imageIndex_, &node->selectedIndex_, &node->stateIndex_})
            *field = static_cast<int>(reader.ReadInteger());
          last.push_back(node);
        }
        reader.ReadListEnd();
      },
      [this](TWriter& writer) {
        writer.WriteListBegin();
        for (TTreeNode* node = GetFirstNode(); node; node = node->GetNext()) {
          writer.WriteInteger(node->level_);
          writer.WriteString(node->text_);
          for (const int value : {node->imageIndex_, node->selectedIndex_, node->stateIndex_})
            writer.WriteInteger(value);
        }
        writer.WriteListEnd();
      },
      count_ > 0);
}
