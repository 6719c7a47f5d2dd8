#include "TcxCustomInnerListBox.h"

#include "ListMessages.h"
#include "MessageLoop.h"

void TcxCustomInnerListBox::Create(TComponent* owner) {
  lookAndFeel_ = New<TcxLookAndFeel>(&TcxLookAndFeel::CreateOwned, this);
  lookAndFeel_->OnChanged =
      TcxLookAndFeelEvent::Of<&TcxCustomInnerListBox::LookAndFeelHasChanged>(this);
  Inherited::Create(owner);
  canvas_ = New<TcxCanvas>(Inherited::Canvas());
  RemoveStyle(csOpaque);
  SetParentFont(true);
}

void TcxCustomInnerListBox::FreeParts() {
  Free(canvas_);
  Free(lookAndFeel_);
}

void TcxCustomInnerListBox::LookAndFeelChanged() {
  if (HandleAllocated()) Invalidate();
}

// --- Search ---

int TcxCustomInnerListBox::FindItem(const std::string& beginning) {
  if (Style() == lbVirtual || Style() == lbVirtualOwnerDraw) return DoFindData(beginning);
  return static_cast<int>(SendMessage(Handle(), LB_FINDSTRING, WPARAM(-1),
                                      reinterpret_cast<LPARAM>(beginning.c_str())));
}

void TcxCustomInnerListBox::DoAutoComplete(char& key) {
  if (!AutoComplete()) return;
  const std::uint32_t now = GetMessageTime();
  if (now - std::exchange(lastKeyTime_, now) >= static_cast<std::uint32_t>(AutoCompleteDelay()))
    searchText_.clear();
  const bool isBackspace = key == '\b';
  if (!isBackspace)
    searchText_ += key;
  else if (!searchText_.empty())
    searchText_.pop_back();
  const int index = searchText_.empty() ? 0 : FindItem(searchText_);
  if (index < 0 || Count() == 0) return;
  if (MultiSelect() && !searchText_.empty()) {
    ClearSelection();
    SetSelected(index, true);
  }
  if (!isBackspace && key != '\x1B') key = '\0';
  SetItemIndex(index);
  Click();
}

void TcxCustomInnerListBox::NativeKeyPress(char& key) {
  if (key == '\r') key = '\0';
  // The list box's own search would go its own way.
  if (key) TWinControl::KeyPress(key);
  if (!IsDying() && key) DoAutoComplete(key);
}

// A list that can be dragged from still has to select by the press; a selection of several items
// stays to be dragged together.
void TcxCustomInnerListBox::PressForDrag(TMessage& message) {
  const TShiftState shift = KeysToShiftState(message.WParam);
  const int index = ItemAtPos(ParamToPoint(message.LParam), true);
  const bool extends = shift.Has(ssShift) && !shift.Has(ssCtrl);
  const bool onSelected = MultiSelect() && !extends && index >= 0 && Selected(index);
  if (!onSelected) {
    SetDragMode(dmManual);
    Finally([&] { Inherited::WndProc(message); },
            [&] {
              if (!IsDying()) SetDragMode(dmAutomatic);
            });
  }
  if (IsDying() || !GetControlContainer()) return;
  const bool selects = MultiSelect() && (shift.Has(ssShift) || shift.Has(ssCtrl));
  if (onSelected || !selects) GetControlContainer()->BeginDrag(false);
}
