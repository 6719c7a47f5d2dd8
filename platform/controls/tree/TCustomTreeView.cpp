#include "TCustomTreeView.h"

#include <algorithm>

#include "ControlItems.h"
#include "FieldFrame.h"
#include "Guards.h"
#include "ImageListField.h"
#include "Input.h"
#include "LineHeight.h"
#include "Living.h"
#include "LooksEnabled.h"
#include "MousePress.h"
#include "NameOf.h"
#include "Published.h"
#include "SavedDC.h"
#include "ScrollBars.h"
#include "Surely.h"
#include "TChangeLink.h"
#include "TFont.h"
#include "TImageList.h"
#include "TPopupMenu.h"
#include "Text.h"
#include "TextOutput.h"
#include "Theme.h"
#include "WindowPainting.h"

namespace {

// Rows are counted and measured once, after all that changed them.
constexpr std::uint32_t kRowsChanged = WM_USER + 1;
constexpr int kLabelPadding = 4;
constexpr int kImageGap = 3;

}  // namespace

void TCustomTreeView::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetControlStyle({csCaptureMouse, csClickEvents, csDoubleClicks, csOpaque});
  SetBounds(0, 0, 121, 97);
  SetParentColor(false);
  SetColor(clWindow);
  SetTabStop(true);
  for (TChangeLink** link : {&imagesLink_, &stateImagesLink_}) {
    *link = New<TChangeLink>();
    (*link)->OnChange = TNotifyEvent::Of<&TCustomTreeView::ImageListChanged>(this);
  }
  items_ = New<TTreeNodes>(this);
}

void TCustomTreeView::Destroy() {
  if (items_) items_->Clear();  // whoever hears of it may still look at them
  Free(items_);
  Free(imagesLink_);
  Free(stateImagesLink_);
}

void TCustomTreeView::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  if (borderStyle_ == bsSingle) params.ExStyle |= WS_EX_CLIENTEDGE;
}

void TCustomTreeView::CreateWnd() {
  Inherited::CreateWnd();
  updatePosted_ = false;
  if (IsDying()) return;
  MeasureRows();
  UpdateBars();
}

void TCustomTreeView::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation != opRemove || !component) return;
  TCustomImageList* const list = component == images_ ? images_ : stateImages_;
  if (component != list) return;
  // Both are let go before anybody hears of it, and may raise.
  if (images_ == list) images_ = nullptr;
  if (stateImages_ == list) stateImages_ = nullptr;
  for (TChangeLink* link : {imagesLink_, stateImagesLink_}) list->UnRegisterChanges(link);
  ImagesChanged();
}

// --- Settings ---

void TCustomTreeView::SetBorderStyle(TBorderStyle value) {
  if (Store(borderStyle_, value)) RecreateWnd();
}

void TCustomTreeView::SetImages(TCustomImageList* value) {
  AssignImageListField(value, images_, imagesLink_, this);
}

void TCustomTreeView::SetStateImages(TCustomImageList* value) {
  AssignImageListField(value, stateImages_, stateImagesLink_, this);
}

void TCustomTreeView::ImagesChanged() {
  RowsChanged();
}

void TCustomTreeView::SetSortType(TSortType value) {
  if (Store(sortType_, value) && value != stNone) AlphaSort();
}

void TCustomTreeView::AlphaSort() {
  items_->Root()->AlphaSort(true);
}

int TCustomTreeView::CompareNodes(TTreeNode* a, TTreeNode* b) {
  int result = AnsiCompareText(a->Text(), b->Text());
  OnCompare(this, a, b, 0, result);
  return result;
}

int TCustomTreeView::SortedPlace(TTreeNode* parent, TTreeNode* node, int first, int last) {
  // The program's comparison may take some of them away.
  while (first < std::min(last, parent->Count())) {
    const int middle = (first + std::min(last, parent->Count())) / 2;
    if (CompareNodes(node, parent->Item(middle)) < 0)
      last = middle;
    else
      first = middle + 1;
  }
  return std::min(first, parent->Count());
}

// --- Selection ---

bool TCustomTreeView::CanChange(TTreeNode* node) {
  bool allowed = true;
  OnChanging(this, node, allowed);
  return allowed;
}

void TCustomTreeView::SetSelected(TTreeNode* value) {
  if (!typed_.IsOver()) typed_.Chosen(RowOf(value));
  Select(value);
}

void TCustomTreeView::Select(TTreeNode* value) {
  if (value == selected_.Get()) return;
  const Alive alive(this);
  const ObjectLink node(value);
  if (!IsIn(csDestroying) && !CanChange(value)) return;
  if (!alive || node.Get() != value) return;
  selected_ = value;
  if (value) value->MakeVisible();
  if (!alive) return;
  Invalidate();
  if (!IsIn(csDestroying)) Change(selected_.Get());
}

void TCustomTreeView::LeaveNode(TTreeNode* node) {
  TTreeNode* selected = selected_.Get();
  if (!selected || IsIn(csDestroying) || (selected != node && !selected->IsBelow(node))) return;
  TTreeNode* next = node->GetNextSibling();
  if (!next) next = node->GetPrevSibling();
  selected_ = next ? next : node->Parent();
  Change(selected_.Get());
}

void TCustomTreeView::LeaveBranch(TTreeNode* node) {
  if (!selected_ || IsIn(csDestroying) || !selected_->IsBelow(node)) return;
  selected_ = node == items_->Root() ? nullptr : node;
  Change(selected_.Get());
}

void TCustomTreeView::NodeDeleted(TTreeNode* node) {
  RowsChanged();
  // It must not keep the others.
  Surely([&] { OnDeletion(this, node); });
}

// --- Branches ---

bool TCustomTreeView::CanExpand(TTreeNode* node) {
  bool allowed = true;
  OnExpanding(this, node, allowed);
  return allowed;
}

bool TCustomTreeView::CanCollapse(TTreeNode* node) {
  bool allowed = true;
  OnCollapsing(this, node, allowed);
  return allowed;
}

void TCustomTreeView::NodeExpanded(TTreeNode* node) {
  RowsChanged();
  OnExpanded(this, node);
}

void TCustomTreeView::NodeCollapsed(TTreeNode* node) {
  RowsChanged();
  // What cannot be seen is not selected.
  if (selected_ && selected_->IsBelow(node)) SetSelected(node);
  if (!IsDying()) OnCollapsed(this, node);
}

void TCustomTreeView::FullExpand() {
  for (TTreeNode* node : Living(items_->Root())) node->Expand(true);
}

void TCustomTreeView::FullCollapse() {
  for (TTreeNode* node : Living(items_->Root())) node->Collapse(true);
}

// --- Rows ---

void TCustomTreeView::RowsChanged() {
  if (std::exchange(rowsValid_, false)) rows_.clear();
  UpdateLater();
}

// Behind all others, as most come, or where it isn't seen, it leaves their rows alone.
void TCustomTreeView::NodeAdded(TTreeNode* node) {
  const bool isRow = node->IsVisible();
  if (!rowsValid_ || (isRow && node->GetNextVisible())) return RowsChanged();
  if (isRow) {
    node->row_ = static_cast<int>(rows_.size());
    rows_.push_back(node);
  }
  UpdateLater();
}

void TCustomTreeView::UpdateLater() {
  if (!HandleAllocated() || IsIn(csDestroying) || std::exchange(updatePosted_, true)) return;
  PostMessage(WindowHandle(), kRowsChanged);
  Invalidate();
}

const std::vector<TTreeNode*>& TCustomTreeView::Rows() {
  if (rowsValid_) return rows_;
  rowsValid_ = true;
  for (TTreeNode* node = items_->GetFirstNode(); node; node = node->GetNextVisible()) {
    node->row_ = static_cast<int>(rows_.size());
    rows_.push_back(node);
  }
  return rows_;
}

bool TCustomTreeView::IsRow(const TTreeNode* node) {
  const auto& rows = Rows();
  return node && node->row_ >= 0 && node->row_ < std::ssize(rows) &&
         rows[static_cast<std::size_t>(node->row_)] == node;
}

int TCustomTreeView::RowHeight() {
  int height = LineHeight(Font()->Handle()) + 4;
  for (const TCustomImageList* images : {images_, stateImages_})
    if (images) height = std::max(height, images->Height() + 2);
  return height;
}

int TCustomTreeView::ContentLeft(const TTreeNode* node) const {
  const bool atRoot = showRoot_ && (showButtons_ || showLines_);
  return (node->Level() + (atRoot ? 1 : 0)) * indent_;
}

void TCustomTreeView::ForgetWidths() {
  for (TTreeNode* node = items_->GetFirstNode(); node; node = node->GetNext())
    node->textWidth_ = -1;
  RowsChanged();
}

void TCustomTreeView::MeasureRows() {
  extent_ = 0;
  Measure(Rows());
}

void TCustomTreeView::Measure(std::span<TTreeNode* const> nodes) {
  const HDC dc = MeasuringDC();
  const SavedDC saved(dc);
  SelectObject(dc, Font()->Handle());
  int images = 2 * kLabelPadding;
  if (images_) images += images_->Width() + kImageGap;
  for (TTreeNode* node : nodes) {
    if (node->textWidth_ < 0) {
      node->textWidth_ = GetTextExtentPoint32(dc, node->text_).cx;
    }
    const bool hasState = stateImages_ && node->stateIndex_ >= 0;
    extent_ = std::max(extent_, ContentLeft(node) + images + node->textWidth_ +
                                    (hasState ? stateImages_->Width() : 0));
  }
}

TCustomTreeView::RowParts TCustomTreeView::PartsOf(const TTreeNode* node) {
  const int height = RowHeight();
  const int top = (node->row_ - top_) * height;
  int x = ContentLeft(node) - scrolledX_;
  const auto part = [&](int width) {
    return TRect{std::exchange(x, x + width), top, x, top + height};
  };
  RowParts parts;
  parts.row = {0, top, ClientWidth(), top + height};
  parts.button = {x - indent_, top, x, top + height};
  if (stateImages_ && node->stateIndex_ >= 0 && node->stateIndex_ < stateImages_->Count())
    parts.state = part(stateImages_->Width());
  if (images_) {
    parts.image = part(images_->Width());
    x += kImageGap;
  }
  parts.label = part(std::max(node->textWidth_, 0) + 2 * kLabelPadding);
  return parts;
}

TRect TCustomTreeView::NodeRect(TTreeNode* node, bool textOnly) {
  if (!IsRow(node)) return {};
  const RowParts parts = PartsOf(node);
  return textOnly ? parts.label : parts.row;
}

TTreeNode* TCustomTreeView::GetNodeAt(int x, int y) {
  const auto& rows = Rows();
  const int row = top_ + y / RowHeight();
  const bool inside = PtInRect(ClientRect(), {x, y});
  return inside && row < std::ssize(rows) ? rows[static_cast<std::size_t>(row)] : nullptr;
}

THitTests TCustomTreeView::GetHitTestInfoAt(int x, int y) {
  const TRect client = ClientRect();
  THitTests outside;
  outside.Put(htAbove, y < client.Top);
  outside.Put(htBelow, y >= client.Bottom);
  outside.Put(htToLeft, x < client.Left);
  outside.Put(htToRight, x >= client.Right);
  if (outside != THitTests()) return outside;
  const TTreeNode* node = GetNodeAt(x, y);
  if (!node) return {htNowhere};
  const RowParts parts = PartsOf(node);
  const bool hasButton = showButtons_ && node->HasChildren();
  if (hasButton && PtInRect(parts.button, {x, y})) return {htOnButton};
  if (PtInRect(parts.state, {x, y})) return {htOnItem, htOnStateIcon};
  if (PtInRect(parts.image, {x, y})) return {htOnItem, htOnIcon};
  if (x >= parts.label.Right) return {htOnRight};
  return x < parts.button.Right ? THitTests{htOnIndent} : THitTests{htOnItem, htOnLabel};
}

// --- Scrolling ---

void TCustomTreeView::UpdateBars() {
  if (!HandleAllocated() || updatingBars_) return;
  const ScopedValue updating(updatingBars_, true);
  // A bar takes room from the other, so both are looked at again.
  for (int look = 0; look < 2 && !IsDying(); ++look) {
    SetScrollInfo(WindowHandle(), SB_VERT, {static_cast<int>(Rows().size()) - 1, PageRows(), top_});
    SetScrollInfo(WindowHandle(), SB_HORZ, {extent_ - 1, ClientWidth(), scrolledX_});
  }
  if (!IsDying()) ScrollTo(top_, scrolledX_);
}

void TCustomTreeView::ScrollTo(int top, int x) {
  top = std::clamp(top, 0, std::max(static_cast<int>(Rows().size()) - PageRows(), 0));
  x = std::clamp(x, 0, std::max(extent_ - ClientWidth(), 0));
  if (top == top_ && x == scrolledX_) return;
  const int dx = scrolledX_ - x;
  const int dy = (top_ - top) * RowHeight();
  top_ = top;
  scrolledX_ = x;
  Invalidate();
  if (HandleAllocated()) {
    SetScrollPos(WindowHandle(), SB_VERT, top);
    SetScrollPos(WindowHandle(), SB_HORZ, x);
  }
  // What lies over a node, such as a field for its name, stays there; a button in a corner, too.
  for (TControl* control : Living(this))
    if (control->Parent() == this && control->Align() == alNone && !control->HasOwnAnchors())
      control->SetBounds(control->Left() + dx, control->Top() + dy, control->Width(),
                         control->Height());
}

void TCustomTreeView::Scroll(TMessage& message) {
  if (message.Msg == WM_VSCROLL)
    return ScrollTo(ScrolledPlace(message, top_, {1, PageRows(), static_cast<int>(Rows().size())}),
                    scrolledX_);
  ScrollTo(top_, ScrolledPlace(message, scrolledX_, {indent_, ClientWidth(), extent_}));
}

void TCustomTreeView::ScrollInView(TTreeNode* node) {
  if (!IsRow(node)) return;
  if (updatePosted_) Measure({&node, 1});
  const int row = node->row_;
  int x = scrolledX_;
  // Its whole text, or its beginning; but nothing moves sideways below the mouse.
  if (HandleAllocated() && !isPressed_) {
    const int end = PartsOf(node).label.Right + scrolledX_;
    x = std::min(std::max(x, end - ClientWidth()), ContentLeft(node) - indent_);
  }
  ScrollTo(std::clamp(top_, std::max(row - PageRows() + 1, 0), row), x);
}

TTreeNode* TCustomTreeView::TopItem() {
  return top_ < std::ssize(Rows()) ? Rows()[static_cast<std::size_t>(top_)] : nullptr;
}

void TCustomTreeView::SetTopItem(TTreeNode* value) {
  const Alive alive(this);
  const ObjectLink node(value);
  if (value) value->MakeVisible();
  if (alive && IsRow(node.Get())) ScrollTo(value->row_, scrolledX_);
}

// --- Mouse and keys ---

// Before it takes the keyboard from a field. What is told then may sort the nodes anew or fill the
// tree again, but the press is for what one has seen; so is the second one of a double click,
// unless that has gone by the first one.
void TCustomTreeView::NotePress(bool isSecond) {
  seenAt_ = ScreenToClient(GetMessagePos());
  // The first press of a double click has chosen it, but for one on a button.
  TTreeNode* const chosen = isSecond && hasChosen_ ? selected_.Get() : nullptr;
  TTreeNode* const node = chosen ? chosen : GetNodeAt(seenAt_.X, seenAt_.Y);
  seen_ = node ? PressedEntry(node->AbsoluteIndex(), AllNodes()) : PressedEntry();
  // A branch's button chooses no node: a program that opens the selected one would open another.
  const bool isOnButton = !chosen && GetHitTestInfoAt(seenAt_.X, seenAt_.Y).Has(htOnButton);
  isOnButton ? RemoveStyle(csClickEvents) : AddStyle(csClickEvents);
}

// Also those in closed branches: the pressed one's may have been closed since.
PressedEntry::Entries TCustomTreeView::AllNodes() const {
  PressedEntry::Entries nodes{{}, selected_ ? selected_->AbsoluteIndex() : -1};
  // The names above each: several devices have "Settings" below them.
  std::vector<std::string> paths(1);
  for (const TTreeNode* node = items_->GetFirstNode(); node; node = node->GetNext()) {
    paths.resize(static_cast<std::size_t>(node->level_) + 1);
    nodes.all.push_back(
        {node->text_, paths.back(), reinterpret_cast<std::intptr_t>(node->data_), node->id_});
    if (node->HasChildren()) paths.push_back(paths.back() + NameOf(node->text_) + "\n");
  }
  return nodes;
}

TTreeNode* TCustomTreeView::PressedNode(TPoint point) {
  if (point != seenAt_ || seen_.Index() < 0) return GetNodeAt(point.X, point.Y);
  return items_->Item(seen_.FindIn(AllNodes()));
}

void TCustomTreeView::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  hasChosen_ = false;
  // At the second press OnDblClick has been, which may have moved it on.
  if (!shift.Has(ssDouble) && !FocusByPress()) return PutState(csClicked, false);
  const ObjectLink seen(PressedNode({x, y}));
  if (const TRect row = NodeRect(seen.Get(), false); row.Height() > 0)
    y = std::clamp(y, row.Top, row.Bottom - 1);
  Inherited::MouseDown(button, shift, x, y);
  if (IsDying() || button == mbMiddle) return;
  TTreeNode* const node = seen.Get();
  if (!node) return;
  const bool isOnButton = GetHitTestInfoAt(x, y).Has(htOnButton);
  if (button == mbLeft && (isOnButton || shift.Has(ssDouble))) {
    node->SetExpanded(!node->Expanded());
  } else {
    const ScopedValue pressed(isPressed_, true);
    SetSelected(node);
  }
  // Where the program has filled the tree anew for it, what is selected now stands for it.
  hasChosen_ = !isOnButton && selected_ && (!seen || selected_.Get() == seen.Get());
}

void TCustomTreeView::BeginAutoDrag() {
  if (hasChosen_) Inherited::BeginAutoDrag();
}

void TCustomTreeView::DragOver(TObject* source, int x, int y, TDragState state, bool& accept) {
  Inherited::DragOver(source, x, y, state, accept);
  if (IsDying()) return;
  TTreeNode* target = accept && state != dsDragLeave ? GetNodeAt(x, y) : nullptr;
  // No node can go below itself, and a click that slips moves none.
  const TTreeNode* const dragged = source == this ? selected_.Get() : nullptr;
  if (target && dragged && (target == dragged || target->IsBelow(dragged))) {
    accept = false;
    target = nullptr;
  }
  if (dropTarget_.Get() == target) return;
  dropTarget_ = target;
  Invalidate();
}

TRect TCustomTreeView::ActiveArea() {
  return selected_ ? NodeRect(selected_.Get(), true) : TRect{};
}

TTreeNode* TCustomTreeView::KeyTarget(int key) {
  const auto& rows = Rows();
  if (rows.empty()) return nullptr;
  TTreeNode* selected = selected_.Get();
  if (key == VK_LEFT || key == VK_BACK) return selected ? selected->Parent() : nullptr;
  if (key == VK_RIGHT) return selected ? selected->GetFirstChild() : nullptr;
  const int last = static_cast<int>(rows.size()) - 1;
  const int at = RowOf(selected);
  const auto row = [&]() -> int {
    switch (key) {
      case VK_UP:
        return at - 1;
      case VK_DOWN:
        return at + 1;
      case VK_PRIOR:
        return at - PageRows() + 1;
      case VK_NEXT:
        return at + PageRows() - 1;
      case VK_HOME:
        return 0;
      case VK_END:
        return last;
      default:
        return at;
    }
  }();
  return row < 0 && at < 0 ? rows.front()
                           : rows[static_cast<std::size_t>(std::clamp(row, 0, last))];
}

void TCustomTreeView::KeyDown(std::uint16_t& key, TShiftState shift) {
  Inherited::KeyDown(key, shift);
  typed_.KeyDown(key);
  if (shift.Has(ssAlt) || shift.Has(ssCtrl)) return;
  TTreeNode* selected = selected_.Get();
  switch (key) {
    case VK_LEFT:
      if (selected && selected->Expanded()) return selected->Collapse(false);
      break;
    case VK_RIGHT:
      if (selected && !selected->Expanded()) return selected->Expand(false);
      break;
    case VK_UP:
    case VK_DOWN:
    case VK_PRIOR:
    case VK_NEXT:
    case VK_HOME:
    case VK_END:
    case VK_BACK:
      break;
    default:
      return;
  }
  TTreeNode* target = KeyTarget(key);
  if (!target) return;
  if (target == selected) ScrollInView(target);  // the wheel may have turned it out of sight
  SetSelected(target);
}

bool TCustomTreeView::OpenOrClose(char key) {
  TTreeNode* node = selected_.Get();
  if (!node || (key != '+' && key != '-' && key != '*')) return false;
  key == '-' ? node->Collapse(false) : node->Expand(key == '*');
  return true;
}

void TCustomTreeView::KeyPress(char& key) {
  Inherited::KeyPress(key);
  if (static_cast<unsigned char>(key) < ' ') return;
  if (typed_.IsOver() && OpenOrClose(key)) return;
  const auto& rows = Rows();
  const int row = typed_.Take(key, RowOf(selected_.Get()), static_cast<int>(rows.size()),
                              [&](int i) { return rows[static_cast<std::size_t>(i)]->Text(); });
  const auto leading = typed_.Leading();
  // Handlers of those who move in it get a node.
  if (row >= 0) Select(rows[static_cast<std::size_t>(row)]);
}

// --- Messages ---

void TCustomTreeView::PaintFrame() {
  if (!HandleAllocated()) return;
  const int state = !LooksEnabled(this) ? ETS_DISABLED
                    : Focused()         ? ETS_FOCUSED
                    : hot_              ? ETS_HOT
                                        : ETS_NORMAL;
  PaintFieldFrame(WindowHandle(), {}, state, ColorToRGB(GroundColor()));
}

void TCustomTreeView::DefaultHandler(TMessage& message) {
  if (message.Msg != WM_MOUSEWHEEL || PageRows() >= std::ssize(Rows()))
    return Inherited::DefaultHandler(message);
  message.Result = 1;
  ScrollTo(top_ - wheel_.Take(message), scrolledX_);
}

void TCustomTreeView::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_HSCROLL:
    case WM_VSCROLL:
      return Scroll(message);
    case WM_GETDLGCODE:
      message.Result = DLGC_WANTARROWS | DLGC_WANTCHARS;
      return;
    case WM_MOUSEACTIVATE:
      NotePress(HiWord(static_cast<std::uintptr_t>(message.LParam)) == WM_LBUTTONDBLCLK);
      return Inherited::Dispatch(message);
    case kRowsChanged:
      updatePosted_ = false;
      MeasureRows();
      return UpdateBars();
    default:
      break;
  }
  Inherited::Dispatch(message);
  if (IsIn(csDestroying)) return;
  switch (message.Msg) {
    case WM_SIZE:
      return UpdateBars();
    case CM_FONTCHANGED:
      return ForgetWidths();
    case WM_SETFOCUS:
    case WM_KILLFOCUS:
    case CM_ENABLEDCHANGED:
      Invalidate();
      return PaintFrame();
    case CM_MOUSEENTER:
    case CM_MOUSELEAVE:
      hot_ = message.Msg == CM_MOUSEENTER;
      return PaintFrame();
    case WM_NCCALCSIZE:
      return CalcFieldFrame(WindowHandle(), *reinterpret_cast<TNcCalcSize*>(message.LParam));
    case WM_NCPAINT:
      return PaintFrame();
    default:
      return;
  }
}

std::span<const Published> TTreeView::PublishedItems() {
  static constexpr auto settings = WithWindowItems<TTreeView>({
      PROPERTY(BorderStyle).Default(bsSingle),
      PROPERTY(Color).Names(kColorNames).Default(clWindow),
      MEMBER(Font).Stored<&TTreeView::IsFontStored>(),
      PROPERTY(Images),
      PROPERTY(Indent).Default(19),
      PROPERTY(ShowButtons).Default(true),
      PROPERTY(ShowLines).Default(true),
      PROPERTY(ShowRoot).Default(true),
      PROPERTY(SortType).Default(stNone),
      PROPERTY(StateImages),
      PROPERTY(TabStop).Default(true),
      MEMBER(OnChange),
      MEMBER(OnChanging),
      MEMBER(OnCollapsed),
      MEMBER(OnCollapsing),
      MEMBER(OnCompare),
      MEMBER(OnDeletion),
      MEMBER(OnExpanded),
      MEMBER(OnExpanding),
      MEMBER(OnGetImageIndex),
      MEMBER(OnGetSelectedIndex),
  });
  // The nodes come last: they are sorted as the rest says.
  static constexpr auto items = [] {
    std::array<Published, settings.size() + 1> all;
    *std::ranges::copy(settings, all.begin()).out = PROPERTY(Items);
    return all;
  }();
  return items;
}
