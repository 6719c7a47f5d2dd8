#include "TListBox.h"

#include <algorithm>

#include "At.h"
#include "ControlItems.h"
#include "DrawText.h"
#include "Input.h"
#include "ListMessages.h"
#include "MessageLoop.h"
#include "MousePress.h"
#include "ObjectLink.h"
#include "Published.h"
#include "SavedDC.h"
#include "Store.h"
#include "TCanvas.h"
#include "TControlCanvas.h"
#include "TFont.h"
#include "TListBoxStrings.h"
#include "TPopupMenu.h"

void TCustomListBox::Create(TComponent* owner) {
  items_ = New<TListBoxStrings>(this);
  Inherited::Create(owner);
  // The native part reports the clicks.
  SetControlStyle({csSetCaption, csDoubleClicks, csOpaque});
  SetBounds(0, 0, 121, 97);
  SetTabStop(true);
  SetParentColor(false);
  SetColor(clWindow);
}

void TCustomListBox::FreeParts() {
  Free(canvas_);
  Free(items_);
}

// --- Window ---

void TCustomListBox::CreateParams(TCreateParams& params) {
  constexpr std::uint32_t styles[] = {0, LBS_OWNERDRAWFIXED, LBS_OWNERDRAWVARIABLE,
                                      LBS_OWNERDRAWFIXED | LBS_NODATA,
                                      LBS_OWNERDRAWFIXED | LBS_NODATA};
  Inherited::CreateParams(params);
  CreateSubClass(params, "LISTBOX");
  params.Param = items_->Content();
  params.Style |= WS_HSCROLL | WS_VSCROLL | LBS_HASSTRINGS | LBS_NOTIFY | styles[style_];
  params.Style |= ContentStyle();
  if (columns_ > 0) params.Style |= LBS_MULTICOLUMN;
  if (tabWidth_ > 0) params.Style |= LBS_USETABSTOPS;
  if (borderStyle_ != bsSingle) return;
  if (Ctl3D())
    params.ExStyle |= WS_EX_CLIENTEDGE;
  else
    params.Style |= WS_BORDER;
}

void TCustomListBox::CreateWnd() {
  Inherited::CreateWnd();
  // Scroll bars come and go on the way; who hears of the new size may free the list.
  void (TCustomListBox::*const steps[])() = {&TCustomListBox::UpdateExtents,
                                             &TCustomListBox::UpdateColumns,
                                             &TCustomListBox::ShowKeptPlace};
  for (const auto step : steps)
    if (!IsDying()) (this->*step)();
}

void TCustomListBox::UpdateExtents() {
  if (tabWidth_ > 0) Ask(LB_SETTABSTOPS, 1, reinterpret_cast<LPARAM>(&tabWidth_));
  if (scrollWidth_ > 0) Ask(LB_SETHORIZONTALEXTENT, static_cast<WPARAM>(scrollWidth_));
}

void TCustomListBox::ShowKeptPlace() {
  SetTopIndex(keptTop_);
  if (!IsDying() && ItemIndex() >= 0) PutItemIndex(ItemIndex());
}

void TCustomListBox::DestroyWnd() {
  keptTop_ = TopIndex();
  Inherited::DestroyWnd();
}

std::uint32_t TCustomListBox::ContentStyle() const {
  return (sorted_ && !IsVirtual() ? LBS_SORT : 0u) | (!multiSelect_     ? 0u
                                                      : extendedSelect_ ? LBS_EXTENDEDSEL
                                                                        : LBS_MULTIPLESEL);
}

// What is about the items needs no window.
LRESULT TCustomListBox::Ask(std::uint32_t message, WPARAM wParam, LPARAM lParam) {
  if (!HandleAllocated())
    if (const auto answer = items_->Content()->Answer({message, wParam, lParam, 0})) return *answer;
  return SendMessage(Handle(), message, wParam, lParam);
}

void TCustomListBox::UpdateColumns() {
  if (columns_ > 0 && HandleAllocated() && ClientWidth() > 0)
    Ask(LB_SETCOLUMNWIDTH, static_cast<WPARAM>(std::max(ClientWidth() / columns_, 1)));
}

// --- Items ---

TStrings* TCustomListBox::Items() const {
  return items_;
}
void TCustomListBox::SetItems(TStrings* value) {
  items_->Assign(value);
}
int TCustomListBox::Count() {
  return items_->Count();
}
void TCustomListBox::SetCount(int value) {
  if (!IsVirtual()) throw EInvalidOperation("Only a virtual list box can be given a count");
  Ask(LB_SETCOUNT, static_cast<WPARAM>(value));
}
void TCustomListBox::Clear() {
  items_->Clear();
}

int TCustomListBox::ItemIndex() {
  return items_->Content()->selection.Caret();
}

void TCustomListBox::SetItemIndex(int value) {
  typed_.Chosen(value);
  if (value != ItemIndex()) PutItemIndex(value);
}

void TCustomListBox::PutItemIndex(int value) {
  Ask(multiSelect_ ? LB_SETCARETINDEX : LB_SETCURSEL, static_cast<WPARAM>(value));
}

bool TCustomListBox::Selected(int index) {
  const LRESULT answer = Ask(LB_GETSEL, static_cast<WPARAM>(index));
  if (answer == LB_ERR) FailIndex(index);
  return answer != 0;
}

void TCustomListBox::SetSelected(int index, bool value) {
  if (multiSelect_)
    Ask(LB_SETSEL, value, index);
  else if (value || index == ItemIndex())
    SetItemIndex(value ? index : -1);
}

int TCustomListBox::SelCount() {
  return multiSelect_ ? static_cast<int>(Ask(LB_GETSELCOUNT)) : ItemIndex() >= 0;
}
void TCustomListBox::SelectAll() {
  if (multiSelect_) Ask(LB_SETSEL, true, -1);
}
void TCustomListBox::ClearSelection() {
  multiSelect_ ? Ask(LB_SETSEL, false, -1) : Ask(LB_SETCURSEL, WPARAM(-1));
}

int TCustomListBox::TopIndex() {
  return HandleAllocated() ? static_cast<int>(Ask(LB_GETTOPINDEX)) : keptTop_;
}
void TCustomListBox::SetTopIndex(int value) {
  if (!HandleAllocated())
    keptTop_ = value;
  else if (value != TopIndex())
    Ask(LB_SETTOPINDEX, static_cast<WPARAM>(value));
}

TRect TCustomListBox::ItemRect(int index) {
  TRect rect;
  const int count = items_->Count();
  // Behind the last one: where the next would begin.
  if (index == count && count > 0) {
    rect = ItemRect(index - 1);
    OffsetRect(rect, 0, rect.Height());
  } else {
    Ask(LB_GETITEMRECT, static_cast<WPARAM>(index), reinterpret_cast<LPARAM>(&rect));
  }
  return rect;
}

int TCustomListBox::ItemAtPos(TPoint pos, bool existing) {
  // Who asks where something is to go may have dropped it on the frame.
  if (!existing)
    pos = {std::clamp(pos.X, 0, std::max(ClientWidth() - 1, 0)),
           std::clamp(pos.Y, 0, std::max(ClientHeight() - 1, 0))};
  if (!PtInRect(ClientRect(), pos)) return -1;
  const auto index = static_cast<int>(Ask(LB_ITEMFROMPOINT, 0, PointToParam(pos)));
  return index >= 0 || existing ? index : Count();
}

TCanvas* TCustomListBox::Canvas() {
  return CanvasIn(canvas_, this);
}

// --- Properties ---

void TCustomListBox::SetBorderStyle(TBorderStyle value) {
  if (Store(borderStyle_, value)) RecreateWnd();
}
void TCustomListBox::SetColumns(int value) {
  const bool had = columns_ > 0;
  if (!Store(columns_, value)) return;
  if (had != (value > 0)) RecreateWnd();
  UpdateColumns();
}
void TCustomListBox::SetExtendedSelect(bool value) {
  if (Store(extendedSelect_, value)) ContentStyleChanged();
}
void TCustomListBox::SetMultiSelect(bool value) {
  if (Store(multiSelect_, value)) ContentStyleChanged();
}
void TCustomListBox::SetStyle(TListBoxStyle value) {
  const bool wasVirtual = IsVirtual();
  if (!Store(style_, value)) return;
  if (IsVirtual() != wasVirtual) Clear();
  ContentStyleChanged();
}
void TCustomListBox::SetSorted(bool value) {
  if (Store(sorted_, value)) ContentStyleChanged();
}
void TCustomListBox::ContentStyleChanged() {
  items_->Content()->TakeStyle(ContentStyle());
  RecreateWnd();
}
void TCustomListBox::SetTabWidth(int value) {
  if (Store(tabWidth_, value)) RecreateWnd();
}
void TCustomListBox::SetScrollWidth(int value) {
  if (Store(scrollWidth_, value) && HandleAllocated())
    Ask(LB_SETHORIZONTALEXTENT, static_cast<WPARAM>(value));
}

int TCustomListBox::ItemHeight() {
  if (HandleAllocated() && style_ == lbStandard)
    return static_cast<int>(Ask(LB_GETITEMHEIGHT, WPARAM(-1)));
  return itemHeight_;
}

void TCustomListBox::SetItemHeight(int value) {
  if (value > 0 && Store(itemHeight_, value) && style_ != lbStandard) RecreateWnd();
}

// --- Data of the virtual styles ---

std::string TCustomListBox::DoGetData(int index) {
  std::string text;
  OnData(this, index, text);
  return text;
}
TObject* TCustomListBox::DoGetDataObject(int index) {
  TObject* object = nullptr;
  OnDataObject(this, index, object);
  return object;
}
int TCustomListBox::DoFindData(const std::string& text) {
  int index = -1;
  OnDataFind(this, text, index);
  return index;
}

TRect TCustomListBox::ActiveArea() {
  return ItemIndex() >= 0 ? ItemRect(ItemIndex()) : TRect{};
}

// --- Dragging ---

// A press on one of several selected items leaves them selected until it ends as a click.
void TCustomListBox::DefaultHandler(TMessage& message) {
  if (message.Msg == WM_LBUTTONDOWN || message.Msg == WM_LBUTTONDBLCLK) {
    waitingPress_ = -1;
    const bool isAlone = !(message.WParam & (MK_SHIFT | MK_CONTROL));
    if (DragMode() == dmAutomatic && multiSelect_ && extendedSelect_ && isAlone && SelCount() > 1) {
      const int index = ItemAtPos(ParamToPoint(message.LParam), true);
      if (index >= 0 && Selected(index) && CanFocus()) {
        waitingPress_ = message.LParam;
        SetFocus();
        if (HandleAllocated()) SetCapture(WindowHandle());  // its end is to come here
        return;
      }
    }
  } else if (message.Msg == WM_LBUTTONUP && waitingPress_ >= 0) {
    TMessage press{WM_LBUTTONDOWN, MK_LBUTTON, std::exchange(waitingPress_, -1), 0};
    ReleaseCapture();
    const bool isClick = message.LParam != PointToParam({-1, -1});  // else it is broken off
    if (isClick) Inherited::DefaultHandler(press);
  }
  Inherited::DefaultHandler(message);
}

// Only of items: a press beside them has chosen none, nor has one that a refused entry stops.
void TCustomListBox::BeginAutoDrag() {
  if (Focused() && ItemAtPos(ScreenToClient(GetMessagePos()), true) >= 0) Inherited::BeginAutoDrag();
}

void TCustomListBox::DoStartDrag(TDragObject*& object) {
  waitingPress_ = -1;
  Inherited::DoStartDrag(object);
}

// --- Typing ahead ---

int TCustomListBox::FindItem(const std::string& beginning, int first) {
  if (IsVirtual()) {
    const int index = DoFindData(beginning);
    return index < Count() ? index : -1;  // the program may look in more than it shows
  }
  return TypeAhead::Find(beginning, first, Count(), [this](int i) { return items_->Get(i); });
}

// Where no name goes on with it, it is the key that selects.
bool TCustomListBox::IsBlankOfName() {
  return autoComplete_ && HasTyped() && (!SelectsBySpace() || FindItem(typed_.Text() + ' ') >= 0);
}

void TCustomListBox::KeyDown(std::uint16_t& key, TShiftState shift) {
  Inherited::KeyDown(key, shift);
  if (key != VK_BACK) typed_.KeyDown(key);
  if (key != VK_SPACE || !HandleAllocated()) return;
  if (IsBlankOfName())
    key = 0;
  else
    typed_.End();
}

void TCustomListBox::KeyPress(char& key) {
  Inherited::KeyPress(key);
  if (!HandleAllocated() || !autoComplete_) return;
  if (!typed_.Takes(key, autoCompleteDelay_) || (key == ' ' && !IsBlankOfName())) return;
  GoTo(typed_.Take(
      std::exchange(key, '\0'), ItemIndex(),
      [this](const std::string& text, int first) { return FindItem(text, first); },
      [this](int index) { return items_->Get(index); }, autoCompleteDelay_));
}

void TCustomListBox::GoTo(int index) {
  if (index >= Count() || index == ItemIndex()) return;
  const auto leading = typed_.Leading();
  PutItemIndex(index);
  // Where each item is ticked by itself, letters only lead to it.
  if (multiSelect_ && !extendedSelect_) return;
  if (multiSelect_) {
    ClearSelection();
    if (index >= 0) SetSelected(index, true);
  }
  Click();
}

// --- Messages ---

void TCustomListBox::DrawItem(int index, const TRect& rect, TOwnerDrawState state) {
  if (OnDrawItem) return OnDrawItem(this, index, rect, state);
  Canvas()->FillRect(rect);
  if (index < 0 || index >= Count()) return;
  TRect text = rect;
  text.Left += 3;
  DrawText(canvas_->Handle(), items_->Get(index), text, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
}

void TCustomListBox::DrawItemMessage(TMessage& message) {
  const auto& item = *reinterpret_cast<TDrawItem*>(message.LParam);
  const SavedDC saved(item.Dc);
  const CanvasOnDC drawing(CanvasIn(canvas_, this), item.Dc);
  canvas_->Font()->Assign(Font());
  canvas_->Brush()->Assign(Brush());
  if (item.Item >= 0 && item.State.Has(odSelected)) {
    canvas_->Brush()->SetColor(clHighlight);
    canvas_->Font()->SetColor(clHighlightText);
  }
  if (item.Item >= 0)
    DrawItem(item.Item, item.Rect, item.State);
  else
    canvas_->FillRect(item.Rect);
  if (item.State.Has(odFocused) && UsesDefaultFocusRect()) canvas_->DrawFocusRect(item.Rect);
}

void TCustomListBox::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CN_COMMAND:
      // Its end may also end a press.
      if (IsIn(csDestroying)) return;
      if (HiWord(message.WParam) == LBN_SELCHANGE) {
        typed_.End();  // chosen otherwise
        Click();
      }
      if (HiWord(message.WParam) == LBN_DBLCLK) DblClick();
      return;
    case CN_DRAWITEM:
      return DrawItemMessage(message);
    case CN_MEASUREITEM: {
      auto& item = *reinterpret_cast<TMeasureItem*>(message.LParam);
      item.Height = itemHeight_;
      if (style_ == lbOwnerDrawVariable) MeasureItem(item.Item, item.Height);
      return;
    }
    case WM_SIZE:
      Inherited::Dispatch(message);
      return UpdateColumns();
    case CM_CTL3DCHANGED:
      if (borderStyle_ == bsSingle) RecreateWnd();
      return Inherited::Dispatch(message);
    default:
      Inherited::Dispatch(message);
  }
}

std::span<const Published> TListBox::PublishedItems() {
  static constexpr auto items = WithWindowItems<TListBox>({
      PROPERTY(AutoComplete).Default(true),
      PROPERTY(BorderStyle).Default(bsSingle),
      PROPERTY(Color).Names(kColorNames).Default(clWindow),
      PROPERTY(Columns).Default(0),
      PROPERTY(Ctl3D).Default(true),
      PROPERTY(ExtendedSelect).Default(true),
      MEMBER(Font).Stored<&TListBox::IsFontStored>(),
      PROPERTY(ItemHeight).Default(16).Stored<&TListBox::HasOwnItemHeight>(),
      MEMBER(Items),
      PROPERTY(MultiSelect).Default(false),
      PROPERTY(ParentColor).Default(false),
      PROPERTY(ScrollWidth).Default(0),
      PROPERTY(Sorted).Default(false),
      PROPERTY(Style).Default(lbStandard),
      PROPERTY(TabStop).Default(true),
      PROPERTY(TabWidth).Default(0),
      MEMBER(OnData),
      MEMBER(OnDataFind),
      MEMBER(OnDataObject),
      MEMBER(OnDrawItem),
      MEMBER(OnMeasureItem),
  });
  return items;
}
