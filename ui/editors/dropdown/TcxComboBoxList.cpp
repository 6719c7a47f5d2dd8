#include "TcxComboBoxList.h"

#include <algorithm>

#include "SystemMetrics.h"
#include "TStrings.h"
#include "TcxComboBox.h"
#include "TcxEditPopupControlLookAndFeel.h"

// --- List ---

TcxCustomComboBox* TcxComboBoxListBox::ComboBox() const {
  // A handler that draws or measures an item may have freed it.
  TcxCustomTextEdit* edit = LookupData ? LookupData->Edit() : nullptr;
  return edit && !edit->IsDestroying() ? static_cast<TcxCustomComboBox*>(edit) : nullptr;
}

int TcxComboBoxListBox::GetItemHeight(int index) {
  TcxCustomComboBox* comboBox = ComboBox();
  if (!comboBox) return GetPlainItemHeight(index);
  const int fixed = comboBox->ActiveProperties()->ItemHeight();
  int height = fixed > 0 ? fixed : GetPlainItemHeight(index);
  if (index >= 0) comboBox->DoMeasureItem(index, Canvas(), height);
  return std::max(height, 1);
}

bool TcxComboBoxListBox::HasOwnItemHeights() {
  return ComboBox() && ComboBox()->HasMeasureItemHandler();
}

void TcxComboBoxListBox::AdjustItemSettings() {
  SetItemHeight(GetItemHeight(-1));
  SetStyle(HasOwnItemHeights() ? lbOwnerDrawVariable : lbOwnerDrawFixed);
}

int TcxComboBoxListBox::GetHeightForRows(int rowCount) {
  if (Style() == lbOwnerDrawFixed) return Inherited::GetHeightForRows(rowCount);
  int height = 0;
  for (int i = 0; !IsDying() && i < rowCount; ++i) height += GetItemHeight(i);
  return height;
}

bool TcxComboBoxListBox::DrawItemByOwner(int index, const TRect& rect, TOwnerDrawState state) {
  return ComboBox() && ComboBox()->DoDrawItem(Canvas(), index, rect, state);
}

// The rows have no texts by which the list could find the pressed one again. What is lit has followed
// it where others came or went since.
void TcxComboBoxListBox::DefaultHandler(TMessage& message) {
  const int lit = message.Msg == WM_LBUTTONUP ? ItemIndex() : -1;
  Inherited::DefaultHandler(message);
  if (lit >= 0 && !IsDying()) SetItemIndex(lit);
}

void TcxComboBoxListBox::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseUp(button, shift, x, y);
  if (button != mbLeft || !ComboBox()) return;
  SetMouseCapture(false);
  if (ItemAtPos({x, y}, true) < 0) return;
  DoSelectItem();
  if (ComboBox()) ComboBox()->CloseUp(curEnter);
}

// --- Its place and size ---

void TcxComboBoxLookupData::PrepareList(TWinControl* parent) {
  Inherited::PrepareList(parent);
  if (!List()) return;
  auto* comboBox = static_cast<TcxCustomComboBox*>(Edit());
  List()->LookAndFeel()->SetMasterLookAndFeel(comboBox->PopupLookAndFeel());
  List()->AdjustItemSettings();
}

TSize TcxComboBoxLookupData::GetPreferredListSize(int maxWidth, int maxHeight) {
  TcxCustomEditListBox* list = List();
  if (!list) return {};
  const ObjectLink alive(list);
  const int rows = EditProperties()->GetDropDownRowCount();
  TSize size{0, list->GetHeightForRows(std::min(GetItemCount(), rows))};
  if (!alive) return {};
  for (int i = 0; i < GetItemCount(); ++i) size.cx = std::max(size.cx, list->GetItemWidth(i));
  size.cx += 4;
  list->SetScrollWidth(size.cx);
  if (GetItemCount() > rows || (maxHeight > 0 && maxHeight < size.cy))
    size.cx += GetSystemMetrics(SM_CXVSCROLL);
  if (maxWidth > 0 && maxWidth < size.cx) size.cy += GetSystemMetrics(SM_CYHSCROLL);
  return size;
}

bool TcxComboBoxLookupData::FitListSize(TSize& size, int maxWidth, int maxHeight) {
  TcxCustomEditListBox* list = List();
  if (!list || size == TSize{list->Width(), list->Height()}) return true;
  const bool shrinks = size.cy < list->Height();
  const int barWidth = GetSystemMetrics(SM_CXVSCROLL);
  const int barHeight = GetSystemMetrics(SM_CYHSCROLL);
  const auto isTooHigh = [&](int height) { return maxHeight > 0 && height > maxHeight; };
  int rows = 0;
  int fitting = 0;  // the height of so many rows, with a scroll bar if their texts need it
  for (int i = 1; i <= GetItemCount() && (rows == 0 || fitting != size.cy); ++i) {
    const int room = size.cx - (i < GetItemCount() ? barWidth : 0);
    const bool scrolls = room < list->ScrollWidth() || (maxWidth > 0 && maxWidth < room);
    const int height = list->GetHeightForRows(i) + (scrolls ? barHeight : 0);
    const bool isBeyond = height > size.cy;
    if (isTooHigh(height) || (isBeyond && !shrinks && rows > 0)) break;
    rows = i;
    fitting = height;
    if (isBeyond) break;
  }
  if (rows == 0) return false;
  size.cy = fitting;
  size.cx = std::max(size.cx, rows < GetItemCount() ? barWidth : 0);
  return true;
}

TSize TcxComboBoxPopupWindow::GetWantedSize(TSize content) {
  const TRect border = ViewInfo()->GetBorderExtent();
  const bool isUsers = Settings.Sizeable && Edit()->HasUserPopupSize();
  TSize size{AnchorBounds.Width(), content.cy + border.Top + border.Bottom};
  if (isUsers || (!Settings.AutoSize && Settings.Width > 0))
    size.cx = Settings.Width;
  else if (Settings.AutoSize)
    size.cx = std::max(content.cx + border.Left + border.Right, size.cx);
  if ((isUsers || Settings.Height != 0) && (Settings.Sizeable || !Settings.AutoSize))
    size.cy = Settings.Height;
  return size;
}
