#include "TcxCustomEditListBox.h"

#include <algorithm>

#include "ListMessages.h"
#include "MessageLoop.h"
#include "SystemMetrics.h"
#include "TCanvas.h"
#include "TStrings.h"
#include "TcxCustomTextEditLookupData.h"
#include "TextMeasuring.h"
#include "WindowRoutines.h"

void TcxCustomEditListBox::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetStyle(lbOwnerDrawFixed);
  SetAutoComplete(false);
}

void TcxCustomEditListBox::SetItemCount(int value) {
  if (Items()->Count() == value) return;
  Items()->BeginUpdate();
  Finally(
      [&] {
        while (Items()->Count() > value) Items()->Delete(Items()->Count() - 1);
        while (Items()->Count() < value) Items()->Add({});
      },
      [this] { Items()->EndUpdate(); });
}

std::string TcxCustomEditListBox::GetItemText(int index) {
  return LookupData ? LookupData->GetItemText(index) : std::string();
}

int TcxCustomEditListBox::GetItemHeight(int) {
  return std::max(TextHeightWithFont(Font(), "Wg"), 1);
}

int TcxCustomEditListBox::GetItemWidth(int index) {
  return TextWidthWithFont(Font(), GetItemText(index));
}

void TcxCustomEditListBox::DrawItem(int index, const TRect& rect, TOwnerDrawState state) {
  if (DrawItemByOwner(index, rect, state)) return;
  TcxCanvas* canvas = Inherited::Canvas();
  canvas->FillRectWithColor(rect, canvas->CanvasBrush()->Color());
  if (index < 0 || index >= Items()->Count()) return;
  TRect text = rect;
  const bool isMirrored = UseRightToLeftAlignment();
  (isMirrored ? text.Right : text.Left) += isMirrored ? -2 : 2;
  canvas->DrawTextInRect(GetItemText(index), text,
                         (isMirrored ? ctRight : ctLeft) | ctVCenter | ctSingleLine);
}

void TcxCustomEditListBox::Click() {
  const ObjectLink alive(this);
  Inherited::Click();
  if (alive) DoSelectItem();
}

void TcxCustomEditListBox::DoSelectItem() {
  SyncScrollBars();
  OnSelectItem(this);
}

void TcxCustomEditListBox::MouseMove(TShiftState shift, int x, int y) {
  const ObjectLink alive(this);
  Inherited::MouseMove(shift, x, y);
  const TPoint mouse = GetMouseCursorPosition();
  if (!alive || !HotTrack || MouseCapture() || std::exchange(restingMouse_, mouse) == mouse) return;
  const int index = ItemAtPos({x, y}, true);
  if (index < 0 || index == ItemIndex()) return;
  SetItemIndex(index);
  DoSelectItem();
}

bool TcxCustomEditListBox::DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) {
  if (Inherited::DoMouseWheel(shift, wheelDelta, mousePos)) return true;
  const int rows = wheelDelta > 0 ? -3 : 3;
  SetTopIndex(std::clamp(TopIndex() + rows, 0, std::max(Items()->Count() - 1, 0)));
  return true;
}

void TcxCustomEditListBox::Dispatch(TMessage& message) {
  const ObjectLink alive(this);
  Inherited::Dispatch(message);
  if (!alive || message.Msg != CM_SHOWINGCHANGED || !Showing() || !HandleAllocated()) return;
  restingMouse_ = GetMouseCursorPosition();
  // Its selection shows as if it had the focus, which stays in the editor.
  TMessage focus{WM_SETFOCUS, 0, 0, 0};
  DefWndProc()(Handle(), focus);
}
