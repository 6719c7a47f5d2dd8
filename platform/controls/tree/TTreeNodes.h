#pragma once

#include <vector>

#include "TPersistent.h"

class TCustomTreeView;
class TTreeNode;

// The nodes of a tree. They are walked in the order in which they stand when all are expanded.
class TTreeNodes : public TPersistent {
  CLASS(TTreeNodes, TPersistent)
 public:
  void Create() override { Create(nullptr); }
  virtual void Create(TCustomTreeView* tree);
  void Assign(TPersistent* source) override;
  TPersistent* GetOwner() override;
  void DefineProperties(TFiler* filer) override;

  TCustomTreeView* Tree() const { return tree_; }
  int Count() const { return count_; }
  TTreeNode* Item(int index) const;  // nil outside
  TTreeNode* GetFirstNode() const;
  // The first one with this text, capitals or not.
  TTreeNode* FindText(std::string_view text) const;

  // As the last one beside a node or below one (nil: at the top), as the first one, or before one.
  // A sorted tree finds the place itself.
  TTreeNode* Add(TTreeNode* sibling, const std::string& text);
  TTreeNode* AddChild(TTreeNode* parent, const std::string& text);
  TTreeNode* AddChildFirst(TTreeNode* parent, const std::string& text);
  TTreeNode* Insert(TTreeNode* before, const std::string& text);
  void Delete(TTreeNode* node);
  void Clear();

  // What holds the nodes of the top; it is never shown.
  TTreeNode* Root() const { return root_; }

 protected:
  void Destroy() override;

 private:
  friend class TTreeNode;
  TTreeNode* InsertAt(TTreeNode* parent, int index, const std::string& text);

  TCustomTreeView* tree_ = nullptr;
  TTreeNode* root_ = nullptr;
  int count_ = 0;
  // The one that was asked for last by its number: who walks them so goes on from there.
  mutable TTreeNode* walked_ = nullptr;
  mutable int walkedIndex_ = 0;
};

// One entry of a tree, with those below it.
class TTreeNode : public TPersistent {
  CLASS(TTreeNode, TPersistent)
 public:
  void Assign(TPersistent* source) override;  // without those below
  TPersistent* GetOwner() override { return owner_; }
  TTreeNodes* Owner() const { return owner_; }
  TCustomTreeView* TreeView() const { return owner_->Tree(); }

  const std::string& Text() const { return text_; }
  void SetText(const std::string& value);
  void* Data() const { return data_; }
  void SetData(void* value) { data_ = value; }
  int ImageIndex() const { return imageIndex_; }
  void SetImageIndex(int value) { Put(imageIndex_, value); }
  int SelectedIndex() const { return selectedIndex_; }  // of the image while it is selected
  void SetSelectedIndex(int value) { Put(selectedIndex_, value); }
  int StateIndex() const { return stateIndex_; }
  void SetStateIndex(int value) { Put(stateIndex_, value); }

  // --- Place ---
  TTreeNode* Parent() const;  // nil at the top
  int Level() const { return level_; }
  int Index() const { return index_; }  // among its siblings
  int AbsoluteIndex() const;
  int Count() const { return static_cast<int>(children_.size()); }
  bool HasChildren() const { return !children_.empty(); }
  TTreeNode* Item(int index) const;  // nil outside
  TTreeNode* GetFirstChild() const { return Item(0); }
  TTreeNode* GetNextSibling() const { return index_ < 0 ? nullptr : parent_->Item(index_ + 1); }
  TTreeNode* GetPrevSibling() const { return index_ < 0 ? nullptr : parent_->Item(index_ - 1); }
  TTreeNode* GetNext() const { return HasChildren() ? children_.front() : AfterBranch(); }
  TTreeNode* GetNextVisible() const;  // as far as the branches are expanded
  bool IsBelow(const TTreeNode* node) const;

  // --- State ---
  bool Expanded() const { return expanded_; }
  void SetExpanded(bool value) { value ? Expand(false) : Collapse(false); }
  void Expand(bool recurse);
  void Collapse(bool recurse);
  bool Selected() const;
  void SetSelected(bool value);
  bool IsVisible() const;  // all above it are expanded
  void MakeVisible();      // expands them, and scrolls

  void Delete() { owner_->Delete(this); }
  void DeleteChildren();
  void AlphaSort(bool recurse);  // those below it, by their texts

 protected:
  void Destroy() override;

 private:
  friend class TTreeNodes;
  friend class TCustomTreeView;
  void Put(int& field, int value);
  TTreeNode* AfterBranch() const;
  void NumberChildren(int from);
  void LeavePlace();  // among its siblings
  void TakeSortedPlace();
  template <class F>
  void ForBranch(F call);  // this node and those below it
  void FreeBelow();

  TTreeNodes* owner_ = nullptr;
  TTreeNode* parent_ = nullptr;
  std::vector<TTreeNode*> children_;
  static inline std::uint64_t lastId_ = 0;

  const std::uint64_t id_ = ++lastId_;
  std::string text_;
  void* data_ = nullptr;
  int index_ = -1;  // while it has no place yet, or no more
  int level_ = 0;
  int row_ = -1;        // the tree's, while it is shown
  int textWidth_ = -1;  // not measured yet
  int imageIndex_ = 0;
  int selectedIndex_ = 0;
  int stateIndex_ = -1;
  bool expanded_ = false;
};
