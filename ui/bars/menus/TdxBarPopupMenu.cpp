#include "TdxBarPopupMenu.h"

#include "BarKeys.h"
#include "BarLookups.h"
#include "BarStrings.h"
#include "Guards.h"
#include "Input.h"
#include "MessageLoop.h"
#include "Published.h"
#include "Store.h"
#include "TBitmap.h"
#include "TFont.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarSubMenuControl.h"
#include "TdxStream.h"
#include "WindowRoutines.h"

std::span<const Published> TdxBarPopupMenu::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(BackgroundBitmap),
      PROPERTY(BarManager),
      PROPERTY(BarSize).Default(0),
      PROPERTY(Font).Stored<&TdxBarPopupMenu::UseOwnFont>(),
      PROPERTY(ItemLinks),
      PROPERTY(ItemOptions),
      PROPERTY(UseOwnFont).NoDefault(),
      PROPERTY(UseRecentItems).Default(false),
      MEMBER(OnCloseUp),
      MEMBER(OnPaintBar),
      MEMBER(OnPopup),
  };
  return items;
}

void TdxBarCustomPopupMenu::Create(TComponent* owner) {
  if (BarManagers().empty()) throw EdxException(ResourceStringText(dxSBAR_NOBARMANAGERS));
  Inherited::Create(owner);
  TdxBarManager* manager = BarManagerOf(owner);
  PutBarManager(manager ? manager : BarManagers().front());
  BarManager()->RegisterPopupMenu(this);
  backgroundBitmap_ = New<TBitmap>();
  editFont_ = New<TFont>();
  font_ = New<TFont>();
  font_->Assign(BarManager()->Font());
  font_->OnChange = TNotifyEvent::Of<&TdxBarCustomPopupMenu::FontChanged>(this);
  itemLinks_ = ItemLinksClass().New(BarManager(), static_cast<IdxBarLinksOwner*>(this));
  itemLinks_->SetUseRecentItems(false);
}

void TdxBarCustomPopupMenu::Destroy() {
  if (BarManager()) BarManager()->UnregisterPopupMenu(this);
  Free(itemLinks_);
}

void TdxBarCustomPopupMenu::FreeParts() {
  Free(font_);
  Free(editFont_);
  Free(backgroundBitmap_);
}

void TdxBarCustomPopupMenu::Loaded() {
  Inherited::Loaded();
  itemLinks_->ResolveLoadedItems();
}

void TdxBarCustomPopupMenu::SetBarManager(TdxBarManager* value) {
  if (!value || value == BarManager()) return;
  BarManager()->UnregisterPopupMenu(this);
  PutBarManager(value);
  itemLinks_->SetBarManager(value);
  value->RegisterPopupMenu(this);
}

void TdxBarCustomPopupMenu::SetItemLinks(TdxBarItemLinks* value) {
  itemLinks_->Assign(value);
}
TdxBarItemOptions* TdxBarCustomPopupMenu::ItemOptions() const {
  return itemLinks_->ItemOptions();
}
void TdxBarCustomPopupMenu::SetItemOptions(TdxBarItemOptions* value) {
  itemLinks_->SetItemOptions(value);
}
bool TdxBarCustomPopupMenu::UseRecentItems() const {
  return itemLinks_->UseRecentItems();
}
void TdxBarCustomPopupMenu::SetUseRecentItems(bool value) {
  itemLinks_->SetUseRecentItems(value);
}
void TdxBarCustomPopupMenu::SetBackgroundBitmap(TBitmap* value) {
  backgroundBitmap_->Assign(value);
}
void TdxBarCustomPopupMenu::SetFont(TFont* value) {
  font_->Assign(value);
}

void TdxBarCustomPopupMenu::SetUseOwnFont(bool value) {
  if (Store(useOwnFont_, value)) value ? editFont_->Assign(font_) : TakeManagerFont();
}
void TdxBarCustomPopupMenu::TakeManagerFont() {
  if (useOwnFont_) return;
  const ScopedValue taking(takingFont_, true);
  font_->Assign(BarManager()->Font());
}
void TdxBarCustomPopupMenu::FontChanged(TObject*) {
  if (!takingFont_) useOwnFont_ = true;
  if (useOwnFont_) editFont_->Assign(font_);
}

// --- Opening ---

ClassRef<TdxBarSubMenuControl> TdxBarCustomPopupMenu::SubMenuControlClass() {
  return TdxBarSubMenuControl::Class();
}
ClassRef<TdxBarItemLinks> TdxBarCustomPopupMenu::ItemLinksClass() {
  return TdxBarSubMenuControlItemLinks::Class();
}
TCustomdxBarControl* TdxBarCustomPopupMenu::CreateSubMenuControl() {
  return SubMenuControlClass().New(static_cast<TComponent*>(BarManager()));
}
TCustomdxBarControl* TdxBarCustomPopupMenu::GetBarControl() const {
  return itemLinks_->BarControl();
}

TdxBarSubMenuControl* TdxBarCustomPopupMenu::Open(const BarPopupPlace& place) {
  auto* menu = static_cast<TdxBarSubMenuControl*>(itemLinks_->CreateBarControl());
  menu->SetBounds(place.point.X, place.point.Y, menu->Width(), menu->Height());
  menu->SetOwnerExtent(place.ownerExtent);
  menu->SetOwnerBounds(place.ownerBounds);
  menu->SetOwnerControl(place.ownerControl);
  menu->SetShowAnimation(place.showAnimation);
  if (auto* owner = Cast<TWinControl>(Owner())) menu->SetOwnerWindow(owner->WindowHandle());
  const ObjectLink shown(menu);
  if (TdxBarItemControl* opener = place.ownerItemControl) {
    menu->SetOwnerItemControl(opener);
    opener->Parent()->SetChildBar(menu);
    if (!shown) return nullptr;
  }
  menu->OnPopup = TNotifyEvent::Of<&TdxBarCustomPopupMenu::MenuPopup>(this);
  menu->OnCloseUp = TNotifyEvent::Of<&TdxBarCustomPopupMenu::MenuCloseUp>(this);
  menu->Show();
  return shown.Get();
}

void TdxBarCustomPopupMenu::MenuCloseUp(TObject*) {
  const ScopedValue closing(isClosingUp_, true);
  OnCloseUp(this);
}

void TdxBarCustomPopupMenu::PopupEx(const BarPopupPlace& place) {
  if (GetBarControl()) return;
  const Alive alive(this);
  if (!place.ownerItemControl) {
    if (const HWND holder = GetCapture()) SendMessage(holder, WM_CANCELMODE);
    if (!place.ownerControl && !FindActiveBarWith(GetFocus())) CloseActiveBarControl();
    if (!alive) return;
  }
  const ObjectLink menu(Open(place));
  // A command frees what it likes, this menu included.
  while (menu && place.waits) {
    TMsg message;
    const int got = GetMessage(message);
    if (got == 0) PostQuitMessage(static_cast<int>(message.WParam));
    if (got <= 0) break;
    if (!menu) {
      PostMessage(message.Window, message.Message, message.WParam, message.LParam);
      break;
    }
    if (message.Message == WM_COMMAND) continue;
    TranslateMessage(message);
    DispatchMessage(message);
  }
}

void TdxBarCustomPopupMenu::PopupFromCursorPos() {
  const TPoint mouse = GetMouseCursorPosition();
  Popup(mouse.X, mouse.Y);
}

void TdxBarCustomPopupMenu::PopupFor(TdxBarItemControl* control, TPoint point) {
  const TRect rect = ItemControlScreenRect(control);
  const bool isBelow = point.Y == rect.Bottom;
  PopupEx({.point = point,
           .ownerExtent = isBelow ? TSize{0, rect.Height()} : TSize{rect.Width(), 0},
           .ownerBounds = rect,
           .ownerItemControl = control,
           .showAnimation = control->IsSelectedByMouse(),
           .waits = false});
}

bool TdxBarCustomPopupMenu::IsShortCutKey(TMessage& message) {
  return itemLinks_->HandleShortCut(
      MakeShortCutFromKey(static_cast<int>(message.WParam), message.LParam));
}

bool TdxBarCustomPopupMenu::CanContainItem(TdxBarItem* item, std::string& errorText) {
  return CanMenuContainItem(this, item, errorText);
}
