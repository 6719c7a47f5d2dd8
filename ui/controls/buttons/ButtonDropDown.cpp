#include "Guards.h"
#include "Input.h"
#include "LibraryMessages.h"
#include "PopupMenus.h"
#include "TcxButton.h"
#include "WindowRoutines.h"

// The menu of a button. It opens and closes by posted messages, after the press or key is done.

bool TcxCustomButton::WantsDropDownKey(int key) const {
  return kind_ == cxbkDropDownButton && (key == VK_UP || key == VK_DOWN) &&
         (GetKeyState(VK_MENU) < 0 || GetKeyState(VK_SHIFT) < 0);
}

void TcxCustomButton::KeyDown(std::uint16_t& key, TShiftState shift) {
  if (!WantsDropDownKey(key)) return Inherited::KeyDown(key, shift);
  key = 0;
  RequestDropDownMenu();
}

void TcxCustomButton::RequestDropDownMenu() {
  if (!menuShowing_ && !menuJustClosed_) PostMessage(WindowHandle(), CM_SHOWDROPDOWNMENU);
}

bool TcxCustomButton::DoDropDownMenuPopup(TPopupMenu*& menu) {
  bool handled = false;
  OnDropDownMenuPopup(this, menu, handled);
  return handled;
}

void TcxCustomButton::ShowDropDownMenu() {
  if (kind_ == cxbkStandard || menuShowing_) return;
  const ObjectLink<TPopupMenu> own = dropDownMenu_;
  TPopupMenu* const former = own.Get();
  TPopupMenu* menu = former;
  if (DoDropDownMenuPopup(menu) || IsDying()) return;
  // The handler may have freed it.
  if (!menu || (menu == former && !own)) return;

  const ObjectLink shown(menu);
  const TPopupAlignment alignment = menu->Alignment();
  pressedPart_ = Part::None;
  menuJustClosed_ = false;
  menuShowing_ = true;
  Finally(
      [&] {
        Repaint();
        if (!IsDying() && shown) PopUpBelow(menu);
      },
      [&] {
        if (shown) menu->SetAlignment(alignment);
        PostMessage(WindowHandle(), CM_DROPDOWNMENUCLOSED);
      });
}

void TcxCustomButton::PopUpBelow(TPopupMenu* menu) {
  const int x = popupAlignment_ == paLeft ? 0 : popupAlignment_ == paRight ? Width() : Width() / 2;
  TPoint place = ClientToScreen({x, Height()});
  const TRect work = GetDesktopWorkArea(place);
  const int height = GetPopupMenuHeight(menu);
  if (place.Y + height > work.Bottom) place.Y -= height + Height() + 2;
  menu->SetAlignment(place.X <= work.Left    ? paRight
                     : place.X >= work.Right ? paLeft
                                             : popupAlignment_);
  menu->SetPopupComponent(this);
  menu->Popup(place.X, place.Y);
}

void TcxCustomButton::DropDownMenuClosed() {
  if (!menuShowing_) return;
  menuJustClosed_ = pressedPart_ == Part::Arrow || IsPressOnDropDownPartWaiting();
  menuShowing_ = false;
  Invalidate();
}

// The press that has closed the menu comes next and must not open it again.
bool TcxCustomButton::IsPressOnDropDownPartWaiting() {
  TMsg press;
  for (const std::uint32_t kind : {WM_LBUTTONDOWN, WM_LBUTTONDBLCLK})
    if (PeekMessage(press, WindowHandle(), kind, kind, PM_NOREMOVE) && press.Message == kind &&
        PtInRect(DropDownPart(), ParamToPoint(press.LParam)))
      return true;
  return false;
}

void TcxCustomButton::DestroyWindowHandle() {
  DropDownMenuClosed();
  Inherited::DestroyWindowHandle();
}
