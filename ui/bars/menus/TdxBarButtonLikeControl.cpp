#include "TdxBarButtonLikeControl.h"

#include <algorithm>

#include "BarLookups.h"
#include "Input.h"
#include "Living.h"
#include "MenuDelays.h"
#include "Office11Drawing.h"
#include "Surely.h"
#include "TBitmap.h"
#include "TCustomdxBarControl.h"
#include "TMenuItem.h"
#include "TdxBarButton.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "TdxBarPopupMenu.h"
#include "TdxBarSubItem.h"
#include "TdxBarSubMenuControl.h"

// --- Whatever looks like a button ---

void TdxBarButtonLikeControl::Destroy() {
  CloseDropDown(true);
}

void TdxBarButtonLikeControl::CalcDrawParams(bool full) {
  Inherited::CalcDrawParams(full);
  if (full) {
    ButtonParams().PlaceInGroup = ViewInfo()->GetButtonGroupPlace();
    ButtonParams().SplitDropDown = IsSplitDropDown();
    ButtonParams().ItemColorArrow = UsesItemColorForArrow();
    if (Item()->ShortCut() && Item()->CanClick())
      ButtonParams().ShortCutText = ShortCutToText(Item()->ShortCut());
  }
  ButtonParams().ArrowSize = {GetArrowWidth(), Parent()->Metrics().menuArrowHeight};
}

void TdxBarButtonLikeControl::DrawInterior(const TRect& rect, TdxBarPaintType) {
  GetPainter()->DrawButtonControl(ButtonParams(), rect);
}

bool TdxBarButtonLikeControl::CanFade() {
  // While somebody types in a field of the bar, nothing else becomes hot.
  return Parent()->IsFadingAllowed() && GetFader() && GetPainter()->SupportsFading() &&
         !IsDroppedDown() && (IsSelected() || !IsBarFieldFocused(Parent()));
}

void TdxBarButtonLikeControl::GetFadingImages(FadingImages& images) {
  auto* painter = Supports<IdxBarFadingPainter>(GetPainter());
  const TRect bounds = Bounds();
  if (!painter || GetPaintType() == ptMenu || bounds.IsEmpty()) return;
  CalcDrawParams();
  TdxBarButtonLikeControlDrawParams& params = ButtonParams();
  images.Draw({bounds.Width(), bounds.Height()}, [&](TcxBitmap32* image, bool isHot) {
    params.Canvas = image->CxCanvas();
    params.DrawSelected = isHot;
    params.HotPartIndex = isHot ? std::max(HotPart(), 0) : kNoHotPart;
    painter->DrawButtonForFading(params, {0, 0, bounds.Width(), bounds.Height()});
    if (painter->IsFadeOpaque()) image->MakeOpaque();
  });
  CalcDrawParams();
}

int TdxBarButtonLikeControl::GetArrowWidth() {
  return Parent()->GetKind() == bkSubMenu ? Parent()->Metrics().menuArrowWidth
                                          : GetPainter()->GetDropDownArrowWidth(BarManager());
}
bool TdxBarButtonLikeControl::UsesItemColorForArrow() {
  return GetPainter()->UsesItemColorForArrow();
}
bool TdxBarButtonLikeControl::IsSplitDropDown() {
  return GetPainter()->HasSplitDropDown(this);
}

// Those of the menu that it is an entry of.
MenuDelays* TdxBarButtonLikeControl::Delays() const {
  auto* menu = Cast<TdxBarSubMenuControl>(Parent());
  return menu ? &menu->Delays() : nullptr;
}

void TdxBarButtonLikeControl::ControlActivate(bool byKey, bool byMouse) {
  MenuDelays* delays = Delays();
  if (delays) delays->Cancel(this);
  if (IsDroppedDown()) return;
  Inherited::ControlActivate(byKey, byMouse);
  if (!IsDropDown() || !CanOpenByMouse()) return;
  if (!delays) {
    if (byKey || Parent()->IsDowned() || Parent()->IsCustomizing()) DropDown(byKey);
    return;
  }
  if (!byKey && !Parent()->IsCustomizing()) return delays->OpenLater(this);
  const Alive alive(this);
  delays->CloseNow();
  if (alive) DropDown(byKey);
}

void TdxBarButtonLikeControl::ControlInactivate(bool immediately) {
  MenuDelays* delays = Delays();
  if (delays && !immediately && IsDroppedDown() && !Parent()->IsCustomizing())
    return delays->CloseLater(this);
  Inherited::ControlInactivate(immediately);
  CloseDropDown(true);
}

bool TdxBarButtonLikeControl::ControlUnclick(bool byMouse) {
  if (!byMouse || !IsDroppedDown() || !Parent()->IsDowned()) return false;
  Parent()->DeselectAll();
  return true;
}

bool TdxBarButtonLikeControl::IsOpenKey(int key) {
  if (!IsDropDown()) return false;
  return Parent()->GetKind() == bkSubMenu ? key == VK_RIGHT : key == VK_DOWN || key == VK_UP;
}

void TdxBarButtonLikeControl::KeyDown(std::uint16_t& key, TShiftState shift) {
  if (!IsOpenKey(key)) return;
  key = 0;
  SetBarDowned(false);
}

void TdxBarButtonLikeControl::SetBarDowned(bool byMouse) {
  // The mouse may have rested on it before the keyboard came.
  SetSelectedByMouse(byMouse);
  Parent()->SetDowned(true);
  ControlActivate(true, byMouse);
}

void TdxBarButtonLikeControl::SelectFirstEntry() {
  auto* menu = Cast<TdxBarSubMenuControl>(GetSubBarControl());
  if (IsSelectedByMouse() || !menu || !menu->SelectsFirstOnKeyboardOpen()) return;
  if (TdxBarItemLink* first = menu->ItemLinks()->FirstSelectableLink())
    menu->SetSelectedControl(first->Control());
}

void TdxBarButtonLikeControl::CloseDropDown(bool closesSubBar) {
  const Alive alive(this);
  if (MenuDelays* delays = Delays()) delays->Cancel(this);
  if (TCustomdxBarControl* menu = closesSubBar ? GetSubBarControl() : nullptr) menu->HideControl();
  if (alive) Repaint();
}

void OpenMenuOf(TdxBarItem* item, bool byKey) {
  for (TdxBarItemLink* link : Living(item->Links())) {
    const ObjectLink control(Cast<TdxBarButtonLikeControl>(link->Control()));
    if (!control || !IsWindowVisible(control->Parent()->WindowHandle())) continue;
    control->Parent()->SelectItemControl(control.Get());
    if (control) control->SetBarDowned(!byKey);
    return;
  }
}

// --- Buttons ---

TdxBarButton* TdxBarButtonControl::Button() const {
  return static_cast<TdxBarButton*>(Item());
}

void TdxBarButtonControl::CalcDrawParams(bool full) {
  Inherited::CalcDrawParams(full);
  if (!full) return;
  TdxBarButtonLikeControlDrawParams& params = ButtonParams();
  params.Pressed = IsDrawnPressed();
  params.Down = Button()->Down();
  params.DroppedDown = isDroppedDown_;
  params.DroppedDownFlat = GetPainter()->IsFlat() && isDroppedDown_;
  params.DropDownEnabled = Button()->DropDownEnabled();
  params.GrayScale = UsesGrayScaleImage();
  params.Lowered = Button()->Lowered();
}

void TdxBarButtonControl::CalcParts() {
  Inherited::CalcParts();
  if (GetPartCount() < 2) return;
  TRect face = Part(0);
  TRect arrow = Part(1);
  GetPainter()->CalcButtonControlLayout(ButtonParams(), face, arrow);
  SetPart(0, face);
  SetPart(1, arrow);
}

TdxBarPaintStyle TdxBarButtonControl::GetEffectivePaintStyle() {
  const TdxBarPaintStyle style = ItemLink()->PaintStyle();
  const bool needsText =
      style == psStandard && GetPaintType() != ptMenu && !HasImageAt(GetViewSize());
  return needsText ? psCaption : style;
}

TdxBarViewStructure TdxBarButtonControl::GetFullViewStructure() {
  const bool isInMenu = GetPaintType() == ptMenu;
  switch (GetEffectivePaintStyle()) {
    case psCaption:
      return {vpText};
    case psCaptionInMenu:
      return isInMenu ? TdxBarViewStructure{vpText} : TdxBarViewStructure{vpIcon};
    case psCaptionGlyph:
      return {vpIcon, vpText};
    default:
      return isInMenu ? TdxBarViewStructure{vpIcon, vpText} : TdxBarViewStructure{vpIcon};
  }
}

// On the dark ground of a pressed or checked button its arrow is light.
bool TdxBarButtonControl::IsSplitDropDown() {
  TdxBarPainter* painter = GetPainter();
  if (!painter->IsFlat()) return false;
  const bool isPressed = IsDrawnPressed();
  const bool isDown = Button()->Down();
  if ((isPressed || (isDown && IsSelected())) && painter->SplitsDownDropDownButton()) return true;
  if (!isPressed && !isDown && !IsSelected()) return false;
  return (IsHighContrastWhite() && !IsDroppedDown()) || painter->HasSplitDropDown(this);
}

bool TdxBarButtonControl::UsesItemColorForArrow() {
  return !IsSplitDropDown() || Inherited::UsesItemColorForArrow();
}

bool TdxBarButtonControl::IsDropDown() {
  return Button()->IsDropDown();
}
bool TdxBarButtonControl::ClosesMenusOnClick() {
  return Parent()->GetKind() != bkSubMenu || Button()->CloseSubMenuOnClick();
}
bool TdxBarButtonControl::IsDrawnPressed() {
  const bool isHeld =
      IsSelected() && Parent()->IsActive() && HotPart() == 0 && GetAsyncKeyState(VK_LBUTTON) < 0;
  return isHeld || (IsPressed() && !Button()->IsChecked());
}

int TdxBarButtonControl::GetWidth() {
  return GetPainter()->AddArrowPartWidth(ButtonParams(), Inherited::GetWidth()) + GetFrameSize();
}
int TdxBarButtonControl::GetHeight() {
  return Inherited::GetHeight() + GetFrameSize();
}
int TdxBarButtonControl::GetFrameSize() {
  return Button()->Lowered() ? 2 * GetPainter()->GetLoweredBorderWidth() : 0;
}

// A text is as high as the pictures beside it.
int TdxBarButtonControl::GetSmallHeight() {
  const TSize image = DrawParams().ImageSize;
  const int least = DrawParams().HasText() ? (IsVertical() ? image.cx : image.cy) : 0;
  return std::max(Inherited::GetSmallHeight(), least);
}

void TdxBarButtonControl::ControlClick(bool byMouse) {
  isArrowPressed_ = byMouse && IsDropDown() && HotPart() == 1;
  if (isArrowPressed_) SetBarDowned(true);
}

// With its menu open, a press on the face still does what the button is for.
bool TdxBarButtonControl::ControlUnclick(bool byMouse) {
  const bool isOnFace = byMouse && IsDroppedDown() && Parent()->IsDowned() && HotPart() == 0;
  if (!isOnFace) return Inherited::ControlUnclick(byMouse);
  const Alive alive(this);
  Parent()->DeselectAll();
  if (alive) Parent()->SelectItemControl(this);
  return !alive;
}

// Who has opened the list may slip onto the face.
void TdxBarButtonControl::PerformClick(bool byMouse) {
  const bool wasArrowPressed = std::exchange(isArrowPressed_, false);
  if (byMouse && (wasArrowPressed || HotPart() != 0)) return;
  Inherited::PerformClick(byMouse);
}

void TdxBarButtonControl::DropDown(bool byKey) {
  if (isDroppedDown_ || !IsEnabled() || !Button()->DropDownEnabled() || !Button()->DropDownMenu())
    return;
  const Alive alive(this);
  isDroppedDown_ = true;
  Repaint();
  TSize extent;
  Button()->DoDropDown(this, CalcSubMenuPos(extent), byKey);
  if (alive && byKey) SelectFirstEntry();
}

// Another button on the bar may have the same menu open.
void TdxBarButtonControl::CloseDropDown(bool closesSubBar) {
  const bool wasOpen = std::exchange(isDroppedDown_, false);
  Inherited::CloseDropDown(closesSubBar && wasOpen);
}

TCustomdxBarControl* TdxBarButtonControl::GetSubBarControl() {
  TdxBarItemLinks* links = Item() ? Item()->GetItemLinks() : nullptr;
  TCustomdxBarControl* menu = links ? links->BarControl() : nullptr;
  return menu && menu->ParentBar() == Parent() ? menu : nullptr;
}

// --- Sub-items ---

TCustomdxBarSubItem* TdxBarSubItemControl::SubItem() const {
  return static_cast<TCustomdxBarSubItem*>(Item());
}

void TdxBarSubItemControl::CalcDrawParams(bool full) {
  Inherited::CalcDrawParams(full);
  if (!full) return;
  ButtonParams().DroppedDown = IsDroppedDown();
  ButtonParams().IsOnMainMenu = IsOnMainMenu();
  ButtonParams().ArrowHidden = IsOnMainMenu();
}

TdxBarItemViewLevels TdxBarSubItemControl::GetPossibleViewLevels() {
  return Inherited::GetPossibleViewLevels() + TdxBarItemViewLevels{ivlLargeIconWithText};
}

TdxBarViewStructure TdxBarSubItemControl::GetFullViewStructure() {
  TdxBarViewStructure structure;
  structure.Put(vpText, Item()->ShowCaption());
  structure.Put(vpIcon,
                GetPaintType() == ptMenu || HasImageAt(GetViewSize()) || !Item()->ShowCaption());
  return structure;
}

bool TdxBarSubItemControl::IsOnMainMenu() {
  return Parent()->IsMainMenu();
}

int TdxBarSubItemControl::GetBarWidth() {
  return GetPainter()->AddArrowPartWidth(ButtonParams(), Inherited::GetBarWidth());
}

TCustomdxBarControl* TdxBarSubItemControl::GetSubBarControl() {
  return Item() && SubItem()->ItemLinks() ? SubItem()->ItemLinks()->BarControl() : nullptr;
}

bool TdxBarSubItemControl::IsDroppedDown() {
  const auto* menu = Cast<TdxBarSubMenuControl>(GetSubBarControl());
  if (!menu) return false;
  // To one that dies the menu has no link any more, but still has to close.
  return IsDying() ? !menu->OwnerItemControl() && menu->ParentBar() == Parent()
                   : menu->OwnerItemControl() == this;
}

bool TdxBarSubItemControl::IsOpenKey(int key) {
  return key == VK_RETURN || Inherited::IsOpenKey(key);
}

void TdxBarSubItemControl::ControlClick(bool byMouse) {
  if (!IsDroppedDown()) SetBarDowned(byMouse);
}

void TdxBarSubItemControl::PrepareItemLinks() {
  SubItem()->ItemLinks()->CreateBarControl();
}

void TdxBarSubItemControl::OpenSubMenu() {
  PrepareItemLinks();
  auto* menu = Cast<TdxBarSubMenuControl>(GetSubBarControl());
  if (!menu) return;
  menu->SetOwnerItemControl(this);
  menu->OnCloseUp = TNotifyEvent::Of<&TCustomdxBarSubItem::MenuCloseUp>(SubItem());
  if (IsBarControlFlat()) menu->SetOwnerBounds(ItemControlScreenRect(this));
}

void TdxBarSubItemControl::DropDown(bool byKey) {
  if (IsDroppedDown() || !CanOpenSubMenu()) return;
  // It is open already, in its editor.
  if (const TCustomdxBarControl* menu = GetSubBarControl(); menu && menu->Parent()) return;
  const Alive alive(this);
  SubItem()->DoPopup();
  if (alive) Item()->Click();
  if (!alive) return;
  OpenSubMenu();
  auto* menu = Cast<TdxBarSubMenuControl>(GetSubBarControl());
  if (!menu) return;
  TSize extent;
  const TPoint place = CalcSubMenuPos(extent);
  menu->SetBounds(place.X, place.Y, menu->Width(), menu->Height());
  menu->SetOwnerExtent(extent);
  menu->SetShowAnimation(IsSelectedByMouse());
  const ObjectLink shown(menu);
  Parent()->SetChildBar(menu);
  if (shown) menu->Show();
  if (alive) UpdateState();
  if (alive && byKey) SelectFirstEntry();
}

void TdxBarSubItemControl::CloseDropDown(bool closesSubBar) {
  Inherited::CloseDropDown(closesSubBar && Item() && IsDroppedDown());
}

TPoint TdxBarButtonLikeControl::CalcSubMenuPos(TSize& ownerExtent) {
  const TRect rect = ItemControlScreenRect(this);
  const bool isInMenu = Parent()->GetKind() == bkSubMenu;
  if (!isInMenu && !Parent()->IsRealVertical()) {
    ownerExtent = {0, rect.Height()};
    return {rect.Left, rect.Bottom};
  }
  ownerExtent = {rect.Width(), 0};
  return {rect.Right, rect.Top - (isInMenu ? GetPainter()->GetSubMenuPopupOffsetY() : 0)};
}
