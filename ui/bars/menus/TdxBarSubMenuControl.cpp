#include "TdxBarSubMenuControl.h"

#include <algorithm>

#include "BarItemsLayout.h"
#include "BarSelection.h"
#include "Brushes.h"
#include "Living.h"
#include "MenuAnimation.h"
#include "MenuDelays.h"
#include "MenuDetaching.h"
#include "MenuExpansion.h"
#include "MenuScrolling.h"
#include "MenuShowing.h"
#include "Numbers.h"
#include "SystemColors.h"
#include "TCustomForm.h"
#include "TFont.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "TdxBarPopupMenu.h"
#include "TdxBarSubItem.h"
#include "WindowRoutines.h"
#include "cxGeometry.h"

namespace {

// Lighter than a grey ground, and darker than a white one.
HBRUSH MakeLightBrush(HBRUSH ground) {
  constexpr int kLighter = 20;
  const COLORREF face = GetSysColor(COLOR_BTNFACE);
  const auto lighter = [](int value) { return std::min(value + kLighter, 255); };
  const COLORREF light =
      RGB(lighter(GetRValue(face)), lighter(GetGValue(face)), lighter(GetBValue(face)));
  LOGBRUSH brush;
  return CreateSolidBrush(GetObject(ground, brush) && brush.lbColor == light ? face : light);
}

}  // namespace

void TdxBarSubMenuControl::Create(TComponent* manager) {
  showing_ = New<MenuShowing>(this);
  animation_ = New<MenuAnimation>(this);
  scrolling_ = New<MenuScrolling>(this);
  expansion_ = New<MenuExpansion>(this);
  delays_ = New<MenuDelays>();
  detaching_ = New<MenuDetaching>(this);
  Inherited::Create(manager);
}

void TdxBarSubMenuControl::FreeParts() {
  Free(detaching_);
  Free(delays_);
  Free(expansion_);
  Free(scrolling_);
  Free(animation_);
  Free(showing_);
  if (lightBrush_) DeleteObject(std::exchange(lightBrush_, {}));
}

void TdxBarSubMenuControl::SetOwnerItemControl(TdxBarItemControl* value) {
  ownerItemControl_ = value;
}

TdxBarItemControl* TdxBarSubMenuControl::OwnerItemControl() const {
  return ownerItemControl_.Get();
}

ClassRef<TCustomdxBarControlViewInfo> TdxBarSubMenuControl::ViewInfoClass() {
  return TdxBarSubMenuControlViewInfo::Class();
}

TdxBarOptions TdxBarSubMenuControl::GetOptions() {
  return Inherited::GetOptions() - TdxBarOptions{boSelectionReleases, boDeselectsFirst} +
         TdxBarOptions{boSelectsOnEscape, boStretches};
}

TObject* TdxBarSubMenuControl::GetLinksOwnerObject() {
  return ItemLinks() ? ItemLinks()->OwnerObject() : nullptr;
}

// One that stands in a form is there to be customized.
bool TdxBarSubMenuControl::IsInPopupChain() {
  return ParentBar() ? ParentBar()->IsInPopupChain() : !Parent();
}
bool TdxBarSubMenuControl::AllowsCustomizing() {
  return Inherited::AllowsCustomizing() || (Parent() && !Is<TdxBarSubItem>(GetLinksOwnerObject()));
}
bool TdxBarSubMenuControl::IsPlacedFreely() {
  auto* parent = Cast<TdxBarSubMenuControl>(ParentBar());
  return ownerExtent_ == TSize() || (parent && parent->IsPlacedFreely());
}
int TdxBarSubMenuControl::FirstShownIndex() const {
  return scrolling_->FirstShown();
}

// --- Opening and closing ---

void TdxBarSubMenuControl::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  if (Parent()) return;
  params.Style = WS_POPUP | WS_CLIPSIBLINGS | WS_CLIPCHILDREN;
  params.ExStyle = WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE;
  params.WindowClass.Style = CS_DBLCLKS | CS_SAVEBITS | CS_DROPSHADOW;
  params.WndParent = ownerWindow_ ? ownerWindow_ : BarManager()->MainWindow();
}

void TdxBarSubMenuControl::CreateWnd() {
  if (!lightBrush_) lightBrush_ = MakeLightBrush(GetBackgroundBrush());
  Inherited::CreateWnd();
  if (IsDying()) return;
  showing_->Begin();
  expansion_->Begin();
  // Others hear that they are active no longer, and may close it.
  if (!Parent()) SetActive(true);
  if (!IsDying()) showing_->PlaceMenu();
  if (!IsDying()) RecalcViewInfo();
}

void TdxBarSubMenuControl::Show() {
  const Alive alive(this);
  try {
    Open();
  } catch (...) {
    // One that could not open would be in the way of the next.
    if (alive) HideControl();
    throw;
  }
}

void TdxBarSubMenuControl::Open() {
  const Alive alive(this);
  PutClosedByEscape(false);
  mouse_.ListOpens();
  DoPopup();
  if (!alive) return;
  // Controls of the form that stand in it show with it.
  const TCustomForm* form = BarManager()->GetMainForm();
  if (form && !form->Visible()) return CloseUp();  // its event has hidden it
  SetParentWindow(BarManager()->MainWindow());
  if (alive) HandleNeeded();
  if (!alive) return;
  if (form && !form->Visible()) return CloseUp();  // so may who was asked for a text
  ShowAnimated();
  if (alive) SetVisible(true);
}

void TdxBarSubMenuControl::ShowAnimated() {
  TdxBarMenuAnimations kind = BarManager()->MenuAnimations();
  if (kind == maRandom) {
    const int chance = Random(100);
    kind = chance < 33 ? maUnfold : chance < 66 ? maSlide : maFade;
  }
  const bool isAnimated = kind == maFade || (kind != maNone && showAnimation_);
  if (isAnimated && ItemLinks()->CanVisibleItemCount() > 0 && !IsCustomizing())
    animation_->Start(kind, showing_->IsLeftward(), showing_->IsUpward());
  // It opens below a mouse that may rest there and mean nothing.
  Selection().lastMouse = GetMouseCursorPosition();
  StackWindow(WindowHandle(), HWND_TOPMOST, SWP_SHOWWINDOW);
}

void TdxBarSubMenuControl::HideControl() {
  ObjectLife::End(this);
}

void TdxBarSubMenuControl::CloseUp() {
  const Alive alive(this);
  if (ParentBar()) return Inherited::CloseUp();
  SetActive(false);
  if (alive && !Parent()) HideControl();
}

// --- Size ---

TSize TdxBarSubMenuControl::CalcSize() {
  expansion_->MarkSeldomUsed();
  TSize size;
  for (TdxBarItemLink* link : Living(ItemLinks()->VisibleLinks())) {
    link->CreateControl();
    if (!link->Control()) continue;
    size.cx = std::max(size.cx, link->Control()->CalcLayoutWidth());
    size.cy += GetGroupGap(link) + link->Control()->CalcLayoutHeight();
  }
  constexpr int kEmptyWidth = 100;
  if (size.cx == 0) size = {kEmptyWidth, size.cy + Metrics().textSize};
  if (HasMark()) size.cy += GetMarkSize();
  const TRect border = GetBorderSizes();
  const TRect offsets = CalcItemsRectOffset();
  return {size.cx + border.Left + border.Right + offsets.Left + offsets.Right,
          size.cy + border.Top + border.Bottom + offsets.Top + offsets.Bottom};
}

TRect TdxBarSubMenuControl::GetBorderSizes(bool withDetachCaption) {
  const int border = GetPainter()->GetSubMenuBorderWidth();
  const int caption =
      withDetachCaption && IsDetachable() ? GetPainter()->GetDetachCaptionHeight(this) : 0;
  return {border, border + caption, border, border};
}

TRect TdxBarSubMenuControl::CalcItemsRectOffset() {
  TRect offsets = GetPainter()->GetSubMenuItemsOffsets();
  offsets.Left += SideBarWidth();
  return offsets;
}

int TdxBarSubMenuControl::SideBarWidth() {
  auto* owner = Supports<IdxBarSubMenuOwner>(GetLinksOwnerObject());
  return owner ? owner->GetBarSize() : 0;
}

void TdxBarSubMenuControl::InitItemsRect() {
  TRect& items = Layout().itemsRect;
  items =
      RectInsideMargins(RectInsideMargins(ClientRect(), GetBorderSizes()), CalcItemsRectOffset());
  items.Bottom -= GetMarkSize();
}

void TdxBarSubMenuControl::PlaceItems() {
  scrolling_->PlaceItems();
}
// One that is higher than the menu is cut.
bool TdxBarSubMenuControl::IsRectInScrollArea(const TRect& rect) {
  return rect.Top <= VisibleItemsRect().Top;
}
void TdxBarSubMenuControl::MakeControlVisible(TdxBarItemControl* control) {
  scrolling_->MakeVisible(control->ItemLink());
}

void TdxBarSubMenuControl::CalcFontMetrics() {
  Inherited::CalcFontMetrics();
  Layout().metrics.menuArrowWidth = GetPainter()->GetSubMenuArrowWidth(Metrics().textSize);
  Layout().metrics.markSize = Metrics().textSize;
}

int TdxBarSubMenuControl::CalcTextSize() {
  return GetPainter()->GetSubMenuTextItemHeight(BarCanvas());
}
int TdxBarSubMenuControl::GetBorderWidth() {
  return GetPainter()->GetSubMenuSeparatorSize();
}
int TdxBarSubMenuControl::GetGroupGap(TdxBarItemLink* link) {
  const TdxBarItemControl* control = link->Control();
  const bool hasLine =
      control && control->BeginsRecentGroup() && GetPainter()->SeparatesRecentGroup();
  const bool hasGap = link->BeginGroup() && link->VisibleIndex() > FirstShownIndex();
  return (hasLine ? 1 : 0) + (hasGap ? GetBorderWidth() : 0);
}

int TdxBarSubMenuControl::GetItemHeight(TdxBarItemControl* control) {
  const int height = Inherited::GetItemHeight(control);
  if (control->GetLinksSizeOption() != misLarge) return height;
  return ItemLinks()->ShowDescriptions() ? height * 5 / 2 : height * 2;
}

bool TdxBarSubMenuControl::IsUpdateLocked() {
  if (!Inherited::IsUpdateLocked()) return false;
  BarManager()->SetChangedSubMenu(this);
  return true;
}

void TdxBarSubMenuControl::ActiveChanged(bool recreateControls) {
  animation_->Finish();
  Inherited::ActiveChanged(recreateControls);
  if (IsDying()) return;
  showing_->PlaceMenu();
  RecalcViewInfo();
  scrolling_->FillRoom();
  Invalidate();
}

void TdxBarSubMenuControl::UpdateFont() {
  const auto* popup = Cast<TdxBarCustomPopupMenu>(GetLinksOwnerObject());
  SetFont(ParentBar() ? ParentBar()->Font() : popup ? popup->Font() : BarManager()->Font());
}

TFont* TdxBarSubMenuControl::GetEditFont() {
  if (ParentBar()) return ParentBar()->GetEditFont();
  const auto* popup = Cast<TdxBarCustomPopupMenu>(GetLinksOwnerObject());
  return popup && popup->UseOwnFont() ? popup->EditFont() : Inherited::GetEditFont();
}

// --- View info ---

void TdxBarSubMenuControlViewInfo::Calculate() {
  Inherited::Calculate();
  auto* menu = static_cast<TdxBarSubMenuControl*>(Control());
  TdxBarItemLinks* links = menu->ItemLinks();
  if (!links) return;
  menu->CalcItemsRect();
  for (TdxBarItemLink* link : links->VisibleLinks()) {
    if (link->Control()) link->Control()->ViewInfo()->SetBounds({});
    if (!link->Control() || link->ItemRect().IsEmpty()) continue;
    AddItemControl(link->Control());
    TRect rect = link->ItemRect();
    rect.Bottom = std::min(rect.Bottom, menu->VisibleItemsRect().Bottom);
    link->Control()->ViewInfo()->SetBounds(rect);
    if (menu->GetGroupGap(link) > 0)
      AddSeparator(
          {link->Control(),
           menu->GetPainter()->CalcSubMenuSeparatorRect(menu, link->Control(), link->ItemRect()),
           true});
  }
}

void TdxBarInternalSubMenuControl::Create(TComponent* manager) {
  Inherited::Create(manager);
  ownLinks_ =
      New<TdxBarSubMenuControlItemLinks>(BarManager(), static_cast<IdxBarLinksOwner*>(this));
  ownLinks_->SetInternal(true);
  SetItemLinks(ownLinks_);
}

void TdxBarInternalSubMenuControl::FreeParts() {
  Free(ownLinks_);
}
