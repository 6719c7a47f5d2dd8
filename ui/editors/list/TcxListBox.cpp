#include "TcxListBox.h"

#include <algorithm>

#include "Guards.h"
#include "Keys.h"
#include "ListMessages.h"
#include "MessageLoop.h"
#include "PendingMessages.h"
#include "Published.h"
#include "Store.h"
#include "SystemMetrics.h"
#include "TStrings.h"

std::span<const Published> TcxListBox::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Align).Default(alNone),
      PROPERTY(Anchors).Default(TAnchors{akLeft, akTop}),
      PROPERTY(AutoComplete).Default(true),
      PROPERTY(AutoCompleteDelay).Default(500),
      PROPERTY(BiDiMode).Stored<&TcxListBox::IsBiDiModeStored>(),
      PROPERTY(Columns).Default(0),
      MEMBER(Constraints),
      PROPERTY(DragCursor).Default(crDrag),
      PROPERTY(DragKind).Default(dkDrag),
      PROPERTY(DragMode).Default(dmManual),
      PROPERTY(Enabled).Default(true),
      PROPERTY(ExtendedSelect).Default(true),
      PROPERTY(IntegralHeight).Default(false),
      PROPERTY(ItemHeight).Default(16),
      PROPERTY(Items),
      PROPERTY(ListStyle).Default(lbStandard),
      PROPERTY(MultiSelect).Default(false),
      PROPERTY(ParentBiDiMode).Default(true),
      PROPERTY(ParentColor).Default(false),
      PROPERTY(ParentFont).Default(true),
      PROPERTY(ParentShowHint).Default(true),
      PROPERTY(PopupMenu),
      PROPERTY(ReadOnly).Default(false),
      PROPERTY(ScrollWidth).Default(0),
      PROPERTY(ShowHint).Stored<&TcxListBox::IsShowHintStored>(),
      PROPERTY(Sorted).Default(false),
      PROPERTY(Style),
      PROPERTY(StyleDisabled),
      PROPERTY(StyleFocused),
      PROPERTY(StyleHot),
      PROPERTY(TabOrder).Default(-1),
      PROPERTY(TabStop).Default(true),
      PROPERTY(TabWidth).Default(0),
      PROPERTY(Visible).Default(true),
      MEMBER(OnClick),
      MEMBER(OnContextPopup),
      PROPERTY(OnData),
      PROPERTY(OnDataFind),
      PROPERTY(OnDataObject),
      MEMBER(OnDblClick),
      MEMBER(OnDragDrop),
      MEMBER(OnDragOver),
      MEMBER(OnDrawItem),
      MEMBER(OnEndDock),
      MEMBER(OnEndDrag),
      MEMBER(OnEnter),
      MEMBER(OnExit),
      MEMBER(OnKeyDown),
      MEMBER(OnKeyPress),
      MEMBER(OnKeyUp),
      MEMBER(OnMeasureItem),
      MEMBER(OnMouseDown),
      MEMBER(OnMouseMove),
      MEMBER(OnMouseUp),
      MEMBER(OnStartDock),
      MEMBER(OnStartDrag),
  };
  return items;
}

void TcxListBox::Create(TComponent* owner) {
  Inherited::Create(owner);
  dataBinding_ = GetDataBindingClass().New(this, this);
  dataBinding_->OnDataChange = Event<void()>::Of<&TcxListBox::DataChange>(this);
  dataBinding_->OnStateRefresh = Event<void()>::Of<&TcxListBox::RefreshState>(this);
  dataBinding_->OnUpdateData = Event<void()>::Of<&TcxListBox::UpdateData>(this);
  innerListBox_ = GetInnerListBoxClass().New(this);
  innerListBox_->LookAndFeel()->SetMasterLookAndFeel(Style()->LookAndFeel());
  innerListBox_->SetParent(this);
  SetInnerControl(innerListBox_);
  SetBounds(Left(), Top(), 121, 97);
}

void TcxListBox::Destroy() {
  Free(innerListBox_);
  Free(dataBinding_);
  Inherited::Destroy();
}

// --- Items ---

void TcxListBox::SetItems(TStrings* value) {
  innerListBox_->SetItems(value);
  DataChange();
}

int TcxListBox::ItemAtPos(TPoint point, bool existing) const {
  return innerListBox_->ItemAtPos({point.X - innerListBox_->Left(), point.Y - innerListBox_->Top()},
                                  existing);
}

TRect TcxListBox::ItemRect(int index) const {
  TRect rect = innerListBox_->ItemRect(index);
  OffsetRect(rect, innerListBox_->Left(), innerListBox_->Top());
  return rect;
}

void TcxListBox::SetColumns(int value) {
  innerListBox_->SetColumns(value);
  innerListBox_->SyncScrollBars();
}

bool TcxListBox::DrawItemByEvent(TcxCanvas* canvas, int index, TOwnerDrawState state,
                                 const TRect& rect) {
  OnDrawItem(this, canvas, index, rect, state);
  return static_cast<bool>(OnDrawItem);
}

bool TcxListBox::IsInternalControl(TControl* control) const {
  return !innerListBox_ || control == innerListBox_->HScrollBar() ||
         control == innerListBox_->VScrollBar() || Inherited::IsInternalControl(control);
}

// --- The bound value ---

namespace {

constexpr int kTextValue = 1;

}  // namespace

void TcxListBox::DataChange() {
  int index = -1;
  if (dataBinding_->IsDataAvailable())
    index = Items()->IndexOf(dataBinding_->GetStoredValue(kTextValue, Focused()).ToText());
  SetItemIndex(index);
}

void TcxListBox::UpdateData() {
  const int index = ItemIndex();
  dataBinding_->SetStoredValue(kTextValue, index < 0 ? std::string() : Items()->Get(index));
}

void TcxListBox::DoExit() {
  if (IsDestroying() || exiting_) return;
  const ObjectLink alive(this);
  {
    const ScopedValue exiting(exiting_, true);
    try {
      dataBinding_->UpdateDataOnExit();
    } catch (...) {
      if (alive) SetFocus();
      throw;
    }
  }
  if (alive) Inherited::DoExit();
}

// --- Keys ---

void TcxListBox::KeyDown(std::uint16_t& key, TShiftState shift) {
  const ObjectLink alive(this);
  Inherited::KeyDown(key, shift);
  // From Page Up to Down: the keys that select.
  if (alive && key >= VK_PRIOR && key <= VK_DOWN && !dataBinding_->BeginModify()) key = 0;
}

void TcxListBox::KeyPress(char& key) {
  const ObjectLink alive(this);
  Inherited::KeyPress(key);
  if (!alive) return;
  if (key >= ' ' && !dataBinding_->BeginModify()) key = 0;
  if (key == '\x1B') dataBinding_->Reset();
}

// --- Size ---

void TcxListBox::SetIntegralHeight(bool value) {
  if (Store(integralHeight_, value)) PlaceInnerControl();
}

bool TcxListBox::FitsIntegralHeight() const {
  const bool isStretched = Align() == alLeft || Align() == alRight || Align() == alClient;
  return integralHeight_ && !isStretched && !IsIn(csLoading) && innerListBox_ &&
         innerListBox_->HandleAllocated();
}

// The wanted height, or that of the last row that fits into it.
int TcxListBox::GetIntegralHeight(int width, int height) {
  const TRect border = GetBorderExtent();
  const int scrollWidth = ScrollWidth() > 0 ? ScrollWidth() + 4 : 0;
  int rows = border.Top + border.Bottom;
  int best = 0;
  for (int row = 0;; ++row) {
    const LRESULT rowHeight =
        SendMessage(innerListBox_->Handle(), LB_GETITEMHEIGHT, static_cast<WPARAM>(row));
    rows += std::max(static_cast<int>(rowHeight), 1);
    const int verticalBar = row + 1 < Count() ? GetSystemMetrics(SM_CXVSCROLL) : 0;
    const bool scrolls = width - border.Left - border.Right - verticalBar < scrollWidth;
    const int candidate = rows + (scrolls ? GetSystemMetrics(SM_CYHSCROLL) : 0);
    if (row == 0 || candidate <= height) best = candidate;
    if (rows >= height) return best;
  }
}

bool TcxListBox::CanResize(int& width, int& height) {
  if (!Inherited::CanResize(width, height)) return false;
  if (FitsIntegralHeight()) height = GetIntegralHeight(width, height);
  return true;
}

void TcxListBox::PlaceInnerControl() {
  if (!innerListBox_) return;
  if (FitsIntegralHeight()) SetHeight(GetIntegralHeight(Width(), Height()));
  const TRect bounds = innerListBox_->BoundsRect();
  Inherited::PlaceInnerControl();
  // One from before the move would select an item that nobody pointed at.
  if (innerListBox_->BoundsRect() != bounds && innerListBox_->HandleAllocated())
    RemovePendingMessages(innerListBox_->Handle(), WM_MOUSEMOVE, WM_MOUSEMOVE, true);
}

void TcxListBox::FontChanged() {
  Inherited::FontChanged();
  PlaceInnerControl();
  if (innerListBox_) innerListBox_->RecreateWnd();
}

void TcxListBox::WndProc(TMessage& message) {
  if (message.Msg >= LB_ADDSTRING && message.Msg <= 0x01B0 && innerListBox_) {
    message.Result =
        SendMessage(innerListBox_->Handle(), message.Msg, message.WParam, message.LParam);
    return;
  }
  const ObjectLink alive(this);
  Inherited::WndProc(message);
  if (alive && innerListBox_ && message.Msg == WM_COMMAND &&
      HiWord(message.WParam) == LBN_SELCHANGE)
    innerListBox_->SyncScrollBars();
}
