#include "TDropDownField.h"

#include "CanvasText.h"
#include "Keys.h"
#include "TListPopup.h"
#include "Theme.h"
#include "ThemeParts.h"

void TDropDownField::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetTabStop(true);
  SetKeys({wkArrows});
  Popup = New<TListPopup>(&TListPopup::CreateForOwner, this);
  Popup->ModalLoop = false;
  Popup->list->OnMouseUp = TMouseEvent::Of<&TDropDownField::ListMouseUp>(this);
  Popup->OnClosed = TNotifyEvent::Of<&TDropDownField::PopupClosed>(this);
}

void TDropDownField::Destroy() {
  Free(Popup);
}

void TDropDownField::SetText(const std::string& value) {
  if (text_ == value) return;
  text_ = value;
  Invalidate();
}

bool TDropDownField::HasPopupWindow() const {
  return Popup && Popup->IsOpen();
}

void TDropDownField::Open() {
  Popup->AnchorBounds = {0, 0, Width(), Height()};
  Popup->list->SetItemIndex(Popup->list->Items()->IndexOf(text_));
  Popup->SetFont(GetPaintFont());
  Popup->PopupFocused(Popup->list);
  RefreshAtCursor();
}

void TDropDownField::ListMouseUp(TObject*, TMouseButton button, TShiftState, int x, int y) {
  if (button == mbLeft && Popup->list->ItemAtPos({x, y}, true) >= 0) Popup->Choose();
}

void TDropDownField::PopupClosed(TObject*) {
  const int chosen = Popup->list->ItemIndex();
  if (Popup->ModalResult() == mrOk && chosen >= 0) SetText(Popup->list->Items()->Get(chosen));
  RefreshAtCursor();
}

void TDropDownField::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseDown(button, shift, x, y);
  if (button == mbLeft && !Popup->TakeCloseFlag()) Open();
}

void TDropDownField::KeyDown(std::uint16_t& key, TShiftState shift) {
  Inherited::KeyDown(key, shift);
  if (key == VK_F4 || key == VK_DOWN || key == VK_UP) Open();
}

void TDropDownField::Paint() {
  Inherited::Paint();
  const TRect inside = GetClientBounds();
  const int arrowLeft = inside.Right - 20;
  Canvas()->SetCanvasFont(GetPaintFont());
  Canvas()->CanvasBrush()->SetStyle(bsClear);
  Canvas()->DrawTextInRect(text_, {inside.Left + 3, inside.Top, arrowLeft, inside.Bottom},
                           ctSingleLine | ctVCenter | ctEndEllipsis);
  DrawThemeBackground(CachedThemeHandle(tcComboBox), Canvas()->CanvasHandle(),
                      CP_DROPDOWNBUTTONRIGHT, 1,
                      {arrowLeft, inside.Top, inside.Right, inside.Bottom});
}
