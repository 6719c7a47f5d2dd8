#include "TcxCustomListBox.h"

#include <algorithm>

#include "Guards.h"
#include "Keys.h"
#include "ListMessages.h"
#include "MessageLoop.h"
#include "PendingMessages.h"
#include "Store.h"
#include "SystemMetrics.h"
#include "TStrings.h"
#include "ThemeMeasures.h"

void TcxCustomListBox::Create(TComponent* owner) {
  Inherited::Create(owner);
  dataBinding_ = GetDataBindingClass().New(this, this);
  dataBinding_->OnDataChange = Event<void()>::Of<&TcxCustomListBox::DataChange>(this);
  dataBinding_->OnStateRefresh = Event<void()>::Of<&TcxCustomListBox::RefreshAtCursorPos>(this);
  dataBinding_->OnUpdateData = Event<void()>::Of<&TcxCustomListBox::UpdateData>(this);
  innerListBox_ = GetInnerListBoxClass().New(this);
  innerListBox_->LookAndFeel()->SetMasterLookAndFeel(Style()->LookAndFeel());
  innerListBox_->SetParent(this);
  SetInnerControl(innerListBox_);
  SetBounds(Left(), Top(), 121, 97);
}

void TcxCustomListBox::Destroy() {
  Free(innerListBox_);
  Free(dataBinding_);
}

// --- Items ---

int TcxCustomListBox::ItemAtPos(TPoint point, bool existing) const {
  return innerListBox_->ItemAtPos({point.X - innerListBox_->Left(), point.Y - innerListBox_->Top()},
                                  existing);
}

TRect TcxCustomListBox::ItemRect(int index) const {
  TRect rect = innerListBox_->ItemRect(index);
  OffsetRect(rect, innerListBox_->Left(), innerListBox_->Top());
  return rect;
}

void TcxCustomListBox::SetColumns(int value) {
  innerListBox_->SetColumns(value);
  innerListBox_->SyncScrollBars();
}

bool TcxCustomListBox::IsInternalControl(TControl* control) const {
  return !innerListBox_ || control == innerListBox_->HScrollBar() ||
         control == innerListBox_->VScrollBar() || Inherited::IsInternalControl(control);
}

// --- The bound value ---

namespace {

constexpr int kTextValue = 1;

}  // namespace

void TcxCustomListBox::DataChange() {
  int index = -1;
  if (dataBinding_->IsDataAvailable())
    index = innerListBox_->Items()->IndexOf(
        dataBinding_->GetStoredValue(kTextValue, Focused()).ToText());
  SetItemIndex(index);
}

void TcxCustomListBox::UpdateData() {
  const int index = ItemIndex();
  dataBinding_->SetStoredValue(kTextValue,
                               index < 0 ? std::string() : innerListBox_->Items()->Get(index));
}

void TcxCustomListBox::DoExit() {
  if (IsDestroying() || exiting_) return;
  {
    const ScopedValue exiting(exiting_, true);
    try {
      dataBinding_->UpdateDataOnExit();
    } catch (...) {
      if (!IsDying()) SetFocus();
      throw;
    }
  }
  if (!IsDying()) Inherited::DoExit();
}

// --- Keys ---

void TcxCustomListBox::KeyDown(std::uint16_t& key, TShiftState shift) {
  Inherited::KeyDown(key, shift);
  // From Page Up to Down: the keys that select.
  if (!IsDying() && key >= VK_PRIOR && key <= VK_DOWN && !CanChangeSelection()) key = 0;
}

void TcxCustomListBox::KeyPress(char& key) {
  Inherited::KeyPress(key);
  if (IsDying()) return;
  if ((key >= ' ' || key == '\b') && !CanChangeSelection()) key = 0;
  if (key == '\x1B') dataBinding_->Reset();
}

// --- Size ---

// The native list brings the chosen item into view as it is made: it needs its room by then.
void TcxCustomListBox::CreateHandle() {
  if (!HandleAllocated())
    innerListBox_->SetBoundsRect(RectInsideMargins({0, 0, Width(), Height()}, GetBorderExtent()));
  Inherited::CreateHandle();
}

void TcxCustomListBox::SetIntegralHeight(bool value) {
  if (Store(integralHeight_, value)) PlaceInnerControl();
}

bool TcxCustomListBox::FitsIntegralHeight() const {
  const bool isStretched = Align() == alLeft || Align() == alRight || Align() == alClient;
  return integralHeight_ && !isStretched && !IsIn(csLoading) && innerListBox_ &&
         innerListBox_->HandleAllocated();
}

// The wanted height, or that of the last row that fits into it.
int TcxCustomListBox::GetIntegralHeight(int width, int height) {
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

bool TcxCustomListBox::CanResize(int& width, int& height) {
  if (!Inherited::CanResize(width, height)) return false;
  if (FitsIntegralHeight()) height = GetIntegralHeight(width, height);
  return true;
}

// As wide as that of a plain list.
TRect TcxCustomListBox::GetBorderExtent() {
  constexpr int width = ThemeMeasures::kFieldFrame;
  const bool isPlain = IsNativeStyle() && Style()->BorderStyle() != cbsNone;
  return isPlain ? TRect{width, width, width, width} : Inherited::GetBorderExtent();
}

void TcxCustomListBox::PlaceInnerControl() {
  if (!innerListBox_) return;
  if (FitsIntegralHeight()) SetHeight(GetIntegralHeight(Width(), Height()));
  const TRect bounds = innerListBox_->BoundsRect();
  Inherited::PlaceInnerControl();
  // One from before the move would select an item that nobody pointed at.
  if (innerListBox_->BoundsRect() != bounds && innerListBox_->HandleAllocated())
    RemovePendingMessages(innerListBox_->Handle(), WM_MOUSEMOVE, WM_MOUSEMOVE, true);
}

void TcxCustomListBox::FontChanged() {
  Inherited::FontChanged();
  PlaceInnerControl();
  if (innerListBox_) innerListBox_->RecreateWnd();
}

// The native list has asked here for a menu: its window would ask again, not the parent.
bool TcxCustomListBox::HandleInnerControlMessage(TMessage& message) {
  if (message.Msg != WM_CONTEXTMENU || !Parent())
    return Inherited::HandleInnerControlMessage(message);
  message.Result = Parent()->Perform(WM_CONTEXTMENU, message.WParam, message.LParam);
  return true;
}

void TcxCustomListBox::WndProc(TMessage& message) {
  if (message.Msg >= LB_ADDSTRING && message.Msg <= 0x01B0 && innerListBox_) {
    message.Result =
        SendMessage(innerListBox_->Handle(), message.Msg, message.WParam, message.LParam);
    return;
  }
  Inherited::WndProc(message);
  if (innerListBox_ && message.Msg == WM_COMMAND && HiWord(message.WParam) == LBN_SELCHANGE)
    innerListBox_->SyncScrollBars();
}
