#pragma once

#include <span>

#include "NativeWindow.h"
#include "PressedEntry.h"
#include "Store.h"
#include "TCustomControl.h"
#include "TTreeNodes.h"
#include "TypeAhead.h"

class TChangeLink;
class TCustomImageList;

NAMED_ENUM(TSortType, stNone, stData, stText, stBoth)
enum THitTest : std::uint8_t {
  htAbove,
  htBelow,
  htNowhere,
  htOnItem,
  htOnButton,
  htOnIcon,
  htOnIndent,
  htOnLabel,
  htOnRight,
  htOnStateIcon,
  htToLeft,
  htToRight,
};
using THitTests = Set<THitTest>;

using TTVChangingEvent = Event<void(TObject* Sender, TTreeNode* Node, bool& AllowChange)>;
using TTVChangedEvent = Event<void(TObject* Sender, TTreeNode* Node)>;
using TTVExpandingEvent = Event<void(TObject* Sender, TTreeNode* Node, bool& AllowExpansion)>;
using TTVCollapsingEvent = Event<void(TObject* Sender, TTreeNode* Node, bool& AllowCollapse)>;
using TTVExpandedEvent = Event<void(TObject* Sender, TTreeNode* Node)>;
using TTVCompareEvent =
    Event<void(TObject* Sender, TTreeNode* Node1, TTreeNode* Node2, int Data, int& Compare)>;

// A tree whose branches open and close; one node can be selected.
class TCustomTreeView : public TCustomControl {
  CLASS(TCustomTreeView, TCustomControl)
 public:
  void Create(TComponent* owner) override;

  TTreeNodes* Items() const { return items_; }
  void SetItems(TTreeNodes* value) { items_->Assign(value); }
  TTreeNode* Selected() const { return selected_.Get(); }
  // Shows it, unless OnChanging refuses.
  void SetSelected(TTreeNode* value);
  TTreeNode* TopItem();
  void SetTopItem(TTreeNode* value);
  TTreeNode* GetNodeAt(int x, int y);  // its row is there
  THitTests GetHitTestInfoAt(int x, int y);
  TRect NodeRect(TTreeNode* node, bool textOnly);  // empty while it is not shown
  TRect ActiveArea() override;
  void EndWord() override { typed_.End(); }
  int RowHeight();
  void ScrollInView(TTreeNode* node);
  void FullExpand();
  void FullCollapse();
  void AlphaSort();

  TBorderStyle BorderStyle() const { return borderStyle_; }
  void SetBorderStyle(TBorderStyle value);
  TCustomImageList* Images() const { return images_; }
  void SetImages(TCustomImageList* value);
  TCustomImageList* StateImages() const { return stateImages_; }
  void SetStateImages(TCustomImageList* value);
  int Indent() const { return indent_; }
  void SetIndent(int value) { Put(indent_, std::max(value, 0)); }
  bool ShowButtons() const { return showButtons_; }
  void SetShowButtons(bool value) { Put(showButtons_, value); }
  bool ShowLines() const { return showLines_; }
  void SetShowLines(bool value) { Put(showLines_, value); }
  bool ShowRoot() const { return showRoot_; }  // buttons and lines at the top, too
  void SetShowRoot(bool value) { Put(showRoot_, value); }
  TSortType SortType() const { return sortType_; }
  void SetSortType(TSortType value);

  TTVChangingEvent OnChanging;
  TTVChangedEvent OnChange;
  TTVExpandingEvent OnExpanding;
  TTVExpandedEvent OnExpanded;
  TTVCollapsingEvent OnCollapsing;
  TTVExpandedEvent OnCollapsed;
  TTVCompareEvent OnCompare;
  // May set the node's index before it is drawn.
  TTVExpandedEvent OnGetImageIndex;
  TTVExpandedEvent OnGetSelectedIndex;
  TTVExpandedEvent OnDeletion;

  void DragOver(TObject* source, int x, int y, TDragState state, bool& accept) override;
  void Notification(TComponent* component, TOperation operation) override;
  void DefaultHandler(TMessage& message) override;

 protected:
  void Destroy() override;
  void CreateParams(TCreateParams& params) override;
  void CreateWnd() override;
  void Dispatch(TMessage& message) override;
  void Paint() override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void KeyPress(char& key) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void BeginAutoDrag() override;

  virtual void Change(TTreeNode* node) { OnChange(this, node); }
  virtual bool CanChange(TTreeNode* node);
  // Text or pictures of a node; the images as a whole; a node that goes.
  virtual void NodeChanged(TTreeNode* node) { Invalidate(); }
  virtual void ImagesChanged();
  virtual void NodeDeleted(TTreeNode* node);
  // Whether the selection is drawn as that of the focused control.
  virtual bool ShowsFocus() { return Focused(); }

 private:
  friend class TTreeNode;
  friend class TTreeNodes;

  // Where the parts of a row stand; those that are not there are empty.
  struct RowParts {
    TRect row;
    TRect button;  // the room for it, with its lines
    TRect state;
    TRect image;
    TRect label;
  };

  // --- What the nodes tell and ask ---
  void RowsChanged();
  void NodeAdded(TTreeNode* node);
  bool CanExpand(TTreeNode* node);
  bool CanCollapse(TTreeNode* node);
  void NodeExpanded(TTreeNode* node);
  void NodeCollapsed(TTreeNode* node);
  // The selection goes on to a neighbour, or up, before a node or what is below it goes.
  void LeaveNode(TTreeNode* node);
  void LeaveBranch(TTreeNode* node);
  int CompareNodes(TTreeNode* a, TTreeNode* b);
  // Among those from `first` to before `last`.
  int SortedPlace(TTreeNode* parent, TTreeNode* node, int first, int last);

  template <class T>
  void Put(T& field, const T& value) {
    if (Store(field, value)) RowsChanged();
  }
  void ImageListChanged(TObject* sender) { ImagesChanged(); }
  void ForgetWidths();
  void PaintFrame();

  // --- Rows: the nodes whose branches are open ---
  const std::vector<TTreeNode*>& Rows();
  bool IsRow(const TTreeNode* node);
  int RowOf(const TTreeNode* node) { return IsRow(node) ? node->row_ : -1; }
  void MeasureRows();
  void Measure(std::span<TTreeNode* const> nodes);  // the extent grows with them
  void UpdateLater();
  void UpdateBars();
  int PageRows() { return std::max(ClientHeight() / RowHeight(), 1); }
  void ScrollTo(int top, int x);
  void Scroll(TMessage& message);
  int ContentLeft(const TTreeNode* node) const;
  RowParts PartsOf(const TTreeNode* node);

  // --- Painting (TreeViewPainting.cpp) ---
  TColor GroundColor() const;
  void PaintRow(TTreeNode* node);
  void PaintLines(const TTreeNode* node, const RowParts& parts);
  void PaintButton(const TTreeNode* node, const TRect& room);
  void PaintImages(TTreeNode* node, const RowParts& parts);
  void PaintLabel(const TTreeNode* node, const TRect& label);

  // --- Mouse and keys ---
  void Select(TTreeNode* value);
  void NotePress(bool isSecond);
  TTreeNode* PressedNode(TPoint point);
  PressedEntry::Entries AllNodes() const;
  TTreeNode* KeyTarget(int key);
  bool OpenOrClose(char key);

  TTreeNodes* items_ = nullptr;
  ObjectLink<TTreeNode> selected_;
  PressedEntry seen_;  // below the mouse, as it was pressed
  TPoint seenAt_;
  ObjectLink<TTreeNode> dropTarget_;  // what is dragged over it would land there
  TCustomImageList* images_ = nullptr;
  TCustomImageList* stateImages_ = nullptr;
  TChangeLink* imagesLink_ = nullptr;
  TChangeLink* stateImagesLink_ = nullptr;
  std::vector<TTreeNode*> rows_;
  bool rowsValid_ = false;
  bool updatePosted_ = false;
  bool updatingBars_ = false;
  bool hot_ = false;
  bool isPressed_ = false;
  bool hasChosen_ = false;  // by the last press, or the one before it of a double click
  int extent_ = 0;  // of the widest row
  int top_ = 0;     // row
  int scrolledX_ = 0;
  WheelLines wheel_;
  TypeAhead typed_;
  int indent_ = 19;
  TSortType sortType_ = stNone;
  TBorderStyle borderStyle_ = bsSingle;
  bool showButtons_ = true;
  bool showLines_ = true;
  bool showRoot_ = true;
};

class TTreeView : public TCustomTreeView {
  PUBLISHED_CLASS(TTreeView, TCustomTreeView)
};
