#include "CommandsList.h"

#include "Input.h"
#include "TdxBarDragInfo.h"
#include "TdxBarItem.h"
#include "TdxBarManager.h"
#include "WindowRoutines.h"

void CommandsList::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetItemHeight(kRowHeight);
}

void CommandsList::Dispatch(TMessage& message) {
  Inherited::Dispatch(message);
  // Who has just clicked a command and drags it presses for the second time.
  const bool isPress = message.Msg == WM_LBUTTONDOWN || message.Msg == WM_LBUTTONDBLCLK;
  if (!IsDying() && isPress) DragFrom(ParamToPoint(message.LParam));
}

void CommandsList::DragFrom(TPoint point) {
  const ObjectLink item(static_cast<TdxBarItem*>(ObjectAt(ItemAtPos(point, true))));
  if (!item) return;
  // The list would select other rows on the way.
  ReleaseCapture();
  const TPoint press = ClientToScreen(point);
  if (DragDetectAt(WindowHandle(), press) == ddDrag && item)
    item->BarManager()->DragInfo().DragAndDrop(item.Get(), nullptr, press);
}

void CommandsList::DrawRow(TcxCanvas* canvas, TObject* object, const TRect& rect, bool selected) {
  static_cast<TdxBarItem*>(object)->DrawCustomizingItem(canvas, rect, selected);
}
