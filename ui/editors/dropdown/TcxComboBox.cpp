#include "TcxComboBox.h"

#include <algorithm>

#include "Input.h"
#include "InputRoutines.h"
#include "MessageLoop.h"
#include "Published.h"
#include "RestingMouse.h"
#include "TcxComboBoxList.h"

std::span<const Published> TcxComboBox::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Properties),
      PROPERTY(ItemIndex).Default(-1),
  };
  return items;
}

USES_CLASS(TcxCustomComboBox, GetInnerEditClass, TcxCustomComboBoxInnerEdit)

// --- The current item ---

void TcxCustomComboBox::SetItemIndex(int value) {
  const Alive alive(this);
  Inherited::SetItemIndex(value);
  if (!alive || !IsIn(csLoading)) return;
  // Its items can stand in a repository that comes later in the form.
  loadedIndex_ = ItemIndex() == value ? std::nullopt : std::optional(value);
}

void TcxCustomComboBox::Loaded() {
  const Alive alive(this);
  Inherited::Loaded();
  if (!alive || !loadedIndex_ || IsDataBound()) return;
  const ScopedCount assigning(valueAssigning_);
  LockingChangeEvents([this] { SetItemIndex(*loadedIndex_); }, false);
}

void TcxCustomComboBox::ContentChanged() {
  if (!LookupData()) return Inherited::ContentChanged();
  LockingChangeEvents([&] {
    const Variant before = LookupData()->GetCurrentKey();
    {
      const ScopedCount assigning(valueAssigning_);
      Inherited::ContentChanged();
      if (!IsDying() && NeedsLookupSync()) LookupData()->SyncWithEditText();
    }
    if (!IsDying() && ActiveProperties()->IncrementalSearch() &&
        !VarEqualsSameType(before, LookupData()->GetCurrentKey()))
      ModifiedByUser();
  });
}

// What code has set.
void TcxCustomComboBox::SynchronizeLookupData() {
  Inherited::SynchronizeLookupData();
  if (LookupData() && !IsTakingLookupItem()) LookupData()->SyncWithEditText();
}

bool TcxCustomComboBox::NeedsLookupSync() {
  if (IsTakingLookupItem() || IsCheckingEditing()) return false;
  if (HasPopupWindow() || ActiveProperties()->GetEditingStyle() != esFreeText) return true;
  if (!ActiveProperties()->IncrementalSearch() && IsPopupWaiting()) return true;
  return Focused() &&
         GetDisplayText() != LookupData()->GetDisplayText(LookupData()->GetCurrentKey());
}

void TcxCustomComboBox::Activate(TcxCustomEditData*& editData) {
  const Alive alive(this);
  Inherited::Activate(editData);
  if (alive && LookupData()) LookupData()->SyncWithEditText();
}

void TcxCustomComboBox::DblClick() {
  Inherited::DblClick();
  if (!IsDying() && !HasPopupWindow() && ActiveProperties()->Revertable && HasLookupItems())
    StepItem(lsNext, true);
}

// --- The window ---

bool TcxCustomComboBox::CanDropDown() {
  return !LookupData() || !LookupData()->IsEmpty();
}

void TcxCustomComboBox::SetupPopupWindow() {
  Inherited::SetupPopupWindow();
  PopupWindow()->ViewInfo()->HasSysPanel = ActiveProperties()->DropDownSizeable();
}

TSize TcxCustomComboBox::AdjustPopupWidth() {
  if (!LookupData()) return {};
  TcxCustomEditPopupWindow* window = PopupWindow();
  const TcxCustomComboBoxProperties* properties = ActiveProperties();
  const TSize room = window->GetMaxClientSize();
  int width = room.cx;
  if (!properties->DropDownSizeable() && !properties->DropDownAutoWidth()) {
    const TRect border = window->ViewInfo()->GetBorderExtent();
    const int whole = properties->DropDownWidth() > 0 ? properties->DropDownWidth()
                                                      : GetPopupOwnerBounds().Width();
    width = std::min(whole - border.Left - border.Right, room.cx);
  }
  return LookupData()->GetPreferredListSize(width, room.cy);
}

// --- Mouse ---

// A press on the editor that goes on into the list chooses there; a hand that trembles doesn't.
void TcxCustomComboBox::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  if (!shift.Has(ssLeft) || !MouseCapture() || !HasPopupWindow() || !LookupData()) return;
  if (IsMouseSlip(MouseDownPoint(), {x, y})) return;
  auto* list = LookupData()->List();
  const TPoint screen = ClientToScreen({x, y});
  if (!list || !LookupData()->IsMouseOverList(screen)) return;
  SendMessage(list->Handle(), WM_LBUTTONDOWN, static_cast<WPARAM>(ShiftStateToKeyFlags(shift)),
              PointToParam(list->ScreenToClient(screen)));
}

// OnClick tells of a chosen item, not of the mouse.
void TcxCustomComboBox::Dispatch(TMessage& message) {
  if (message.Msg == WM_LBUTTONUP) SetControlState(ControlState() - TControlState{csClicked});
  Inherited::Dispatch(message);
}

static bool IsClosedChoice(TcxCustomTextEdit* editor) {
  if (!editor || editor->IsInplace() || editor->HasPopupWindow()) return false;
  // Who can't choose there can copy.
  TcxCustomTextEditProperties* const properties = editor->ActiveProperties();
  return properties->GetEditingStyle() == esFixedList && !properties->ReadOnly();
}

void TcxCustomComboBoxInnerEdit::Dispatch(TMessage& message) {
  if (message.Msg == WM_LBUTTONUP) SetControlState(ControlState() - TControlState{csClicked});
  Inherited::Dispatch(message);
  // Where nothing can be typed, Ctrl+Z and the like are the program's, as in any list.
  if (message.Msg == WM_GETDLGCODE && IsCharacterKey(static_cast<int>(message.WParam)) &&
      IsClosedChoice(Editor()))
    message.Result &= ~LRESULT{DLGC_HASSETSEL};
}

// --- Items that somebody else draws ---

bool TcxCustomComboBox::DoDrawItem(TcxCanvas* canvas, int index, const TRect& rect,
                                   TOwnerDrawState state) {
  if (!HasDrawItemHandler()) return false;
  FireOfAll(&TcxCustomComboBoxProperties::OnDrawItem, this, canvas, index, rect, state);
  return true;
}

void TcxCustomComboBox::DoMeasureItem(int index, TcxCanvas* canvas, int& height) {
  FireOfAll(&TcxCustomComboBoxProperties::OnMeasureItem, this, index, canvas, height);
}
