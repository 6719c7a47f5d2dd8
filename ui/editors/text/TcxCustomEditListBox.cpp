#include "TcxCustomEditListBox.h"

#include <algorithm>

#include "InOneUpdate.h"
#include "ListMessages.h"
#include "MessageLoop.h"
#include "PainterDrawing.h"
#include "SystemMetrics.h"
#include "TCanvas.h"
#include "TStrings.h"
#include "TcxCustomTextEditLookupData.h"
#include "TextMeasuring.h"
#include "ThemedPart.h"
#include "WindowRoutines.h"

namespace {
constexpr int kNativeRowSpacing = 7;
constexpr int kNativeTextIndent = 5;  // below the editor's text
}  // namespace

void TcxCustomEditListBox::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetStyle(lbOwnerDrawFixed);
  SetAutoComplete(false);
}

void TcxCustomEditListBox::SetItemCount(int value) {
  if (Items()->Count() == value) return;
  InOneUpdate(Items(), [&] {
    while (Items()->Count() > value) Items()->Delete(Items()->Count() - 1);
    while (Items()->Count() < value) Items()->Add({});
  });
}

std::string TcxCustomEditListBox::GetItemText(int index) {
  return LookupData ? LookupData->GetItemText(index) : std::string();
}

bool TcxCustomEditListBox::IsNative() const {
  return IsNativeThemeAvailable(LookAndFeel()->NativeStyle(), tcMenu);
}

int TcxCustomEditListBox::GetItemHeight(int) {
  return std::max(TextHeightWithFont(Font(), "Wg"), 1) + (IsNative() ? kNativeRowSpacing : 0);
}

int TcxCustomEditListBox::GetItemWidth(int index) {
  // Others have two pixels on each side, which are not part of it.
  return TextWidthWithFont(Font(), GetItemText(index)) +
         (IsNative() ? 2 * (kNativeTextIndent - 2) : 0);
}

void TcxCustomEditListBox::DrawRowBackground(const TRect& rect, TOwnerDrawState state) {
  TcxCanvas* canvas = Inherited::Canvas();
  if (!IsNative()) return canvas->FillRectWithColor(rect, canvas->CanvasBrush()->Color());
  canvas->FillRectWithColor(rect, Color());
  canvas->CanvasFont()->SetColor(Font()->Color());
  if (state.Has(odSelected)) ThemedPart(tcMenu, MP_POPUPITEM, 2).Draw(canvas, rect);
}

void TcxCustomEditListBox::DrawItem(int index, const TRect& rect, TOwnerDrawState state) {
  if (DrawItemByOwner(index, rect, state)) return;
  DrawRowBackground(rect, state);
  if (index < 0 || index >= Items()->Count()) return;
  const ClearBrush clear(Inherited::Canvas());
  DrawItemContent(index, rect);
}

int TcxCustomEditListBox::GetTextIndent() const {
  return IsNative() ? kNativeTextIndent : 2;
}

void TcxCustomEditListBox::DrawItemContent(int index, const TRect& rect) {
  TRect text = rect;
  const bool isMirrored = UseRightToLeftAlignment();
  (isMirrored ? text.Right : text.Left) += isMirrored ? -GetTextIndent() : GetTextIndent();
  Inherited::Canvas()->DrawTextInRect(GetItemText(index), text,
                                      (isMirrored ? ctRight : ctLeft) | ctVCenter | ctSingleLine);
}

void TcxCustomEditListBox::Click() {
  const Alive alive(this);
  Inherited::Click();
  if (alive) DoSelectItem();
}

void TcxCustomEditListBox::DoSelectItem() {
  SyncScrollBars();
  OnSelectItem(this);
}

void TcxCustomEditListBox::NoteRestingMouse() {
  mouse_.ListOpens();
}

void TcxCustomEditListBox::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  if (!HotTrack || MouseCapture() || !mouse_.HasMoved()) return;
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
  Inherited::Dispatch(message);
  if (message.Msg != CM_SHOWINGCHANGED || !Visible() || !HandleAllocated()) return;
  // Its selection shows as if it had the focus, which stays in the editor.
  TMessage focus{WM_SETFOCUS, 0, 0, 0};
  DefWndProc()(Handle(), focus);
}
