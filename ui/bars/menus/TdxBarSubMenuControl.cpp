#include "TdxBarSubMenuControl.h"
#include "TCustomForm.h"
#include "TdxBarItemControl.h"

#include "BarItemsLayout.h"
#include "BarLookups.h"
#include "BarSelection.h"
#include "Guards.h"
#include "Input.h"
#include "MenuExpansion.h"
#include "MenuScrolling.h"
#include "MenuShowing.h"
#include "MessageLoop.h"
#include "TFont.h"
#include "TcxCanvas.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "TdxBarPopupMenu.h"

void TdxBarSubMenuControl::Create(TComponent* manager) {
  showing_ = New<MenuShowing>(this);
  scrolling_ = New<MenuScrolling>(this);
  expansion_ = New<MenuExpansion>(this);
  Inherited::Create(manager);
}

void TdxBarSubMenuControl::SetOwnerItemControl(TdxBarItemControl* value) {
  ownerItemControl_ = value;
}

TdxBarItemControl* TdxBarSubMenuControl::OwnerItemControl() const {
  return ownerItemControl_.Get();
}

void TdxBarSubMenuControl::Destroy() {
  Inherited::Destroy();
  Free(expansion_);
  Free(scrolling_);
  Free(showing_);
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

bool TdxBarSubMenuControl::IsInPopupChain() {
  return ParentBar() ? ParentBar()->IsInPopupChain() : true;
}
bool TdxBarSubMenuControl::IsPlacedFreely() {
  return ownerExtent_ == TSize();
}
int TdxBarSubMenuControl::FirstShownIndex() const {
  return scrolling_->firstShown;
}

// --- Opening and closing ---

void TdxBarSubMenuControl::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.Style = WS_POPUP | WS_CLIPSIBLINGS | WS_CLIPCHILDREN;
  params.ExStyle = WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE;
  params.WindowClass.Style = CS_DBLCLKS | CS_SAVEBITS | CS_DROPSHADOW;
  TCustomForm* form = BarManager()->GetMainForm();
  params.WndParent = ownerWindow_ ? ownerWindow_ : form ? form->WindowHandle() : HWND();
}

void TdxBarSubMenuControl::CreateWnd() {
  Inherited::CreateWnd();
  if (IsDying()) return;
  SetActive(true);
  SetBoundsRect(showing_->Place(GetClientSize()));
  RecalcViewInfo();
}

void TdxBarSubMenuControl::Show() {
  const Alive alive(this);
  PutClosedByEscape(false);
  DoPopup();
  if (!alive) return;
  // Controls of the form that stand in it show with it.
  const TCustomForm* form = BarManager()->GetMainForm();
  SetParentWindow(form ? form->WindowHandle() : HWND());
  HandleNeeded();
  if (alive) ShowAnimated();
  if (alive) SetVisible(true);
}

void TdxBarSubMenuControl::ShowAnimated() {
  SetWindowPos(WindowHandle(), HWND_TOPMOST, 0, 0, 0, 0,
               SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE | SWP_SHOWWINDOW);
}

void TdxBarSubMenuControl::HideControl() {
  if (!IsDying()) ObjectLife::End(this);
}

void TdxBarSubMenuControl::CloseUp() {
  const Alive alive(this);
  if (ParentBar()) return Inherited::CloseUp();
  SetActive(false);
  if (alive) HideControl();
}

void TdxBarSubMenuControl::HandleKeyPress(char& key) {
  TCustomdxBarControl* parent = ParentBar();
  TdxBarItemControl* opener = parent ? parent->GetSelectedControl() : nullptr;
  if (key == VK_ESCAPE || (key == VK_LEFT && Is<TdxBarSubMenuControl>(parent))) {
    PutClosedByEscape(true);
    if (!opener) return HideControl();
    const ObjectLink above(parent);
    opener->ControlInactivate(true);
    if (above) above->SetDowned(false);
  } else if (key == VK_LEFT || key == VK_RIGHT) {
    if (TCustomdxBarControl* root = FindRootToolbar(this))
      SendMessage(root->WindowHandle(), WM_KEYDOWN, static_cast<WPARAM>(key));
  } else {
    Inherited::HandleKeyPress(key);
  }
}

// --- Size ---

TSize TdxBarSubMenuControl::CalcSize() {
  TSize size;
  for (int i = FirstShownIndex(); i < ItemLinks()->VisibleItemCount(); ++i) {
    TdxBarItemLink* link = ItemLinks()->VisibleItem(i);
    link->CreateControl();
    if (!link->Control()) continue;
    size.cx = std::max(size.cx, link->Control()->CalcLayoutWidth());
    size.cy += GetGroupGap(link) + link->Control()->CalcLayoutHeight();
  }
  constexpr int kEmptyWidth = 100;
  if (size.cx == 0) size = {kEmptyWidth, size.cy + Metrics().textSize};
  const TRect border = GetBorderSizes();
  const TRect offsets = CalcItemsRectOffset();
  return {size.cx + border.Left + border.Right + offsets.Left + offsets.Right,
          size.cy + border.Top + border.Bottom + offsets.Top + offsets.Bottom};
}

TRect TdxBarSubMenuControl::GetBorderSizes(bool) {
  const int border = GetPainter()->GetSubMenuBorderWidth();
  return {border, border, border, border};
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
  TRect rect = ClientRect();
  const TRect border = GetBorderSizes();
  const TRect offsets = CalcItemsRectOffset();
  Layout().itemsRect = {rect.Left + border.Left + offsets.Left, rect.Top + border.Top + offsets.Top,
                        rect.Right - border.Right - offsets.Right,
                        rect.Bottom - border.Bottom - offsets.Bottom};
}

void TdxBarSubMenuControl::CalcItemsRect() {
  Inherited::CalcItemsRect();
  Layout().StackItems(FirstShownIndex());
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
  return link->BeginGroup() && link->VisibleIndex() > FirstShownIndex() ? GetBorderWidth() : 0;
}

int TdxBarSubMenuControl::GetItemHeight(TdxBarItemControl* control) {
  const int height = Inherited::GetItemHeight(control);
  if (control->GetLinksSizeOption() != misLarge) return height;
  return ItemLinks()->ShowDescriptions() ? height * 5 / 2 : height * 2;
}

void TdxBarSubMenuControl::ActiveChanged(bool recreateControls) {
  Inherited::ActiveChanged(recreateControls);
  SetBoundsRect(showing_->Place(GetClientSize()));
  RecalcViewInfo();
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

// --- Painting ---

void TdxBarSubMenuControl::Paint() {
  const HDC dc = BarCanvas()->CanvasHandle();
  DrawMenuBackground(dc, ClientRect());
  DrawMenuBorder(dc);
  PaintContent();
}

void TdxBarSubMenuControl::PaintContent() {
  for (const auto& separator : ViewInfo()->Separators())
    GetPainter()->DrawSubMenuSeparator(this, separator.control, BarCanvas(), separator.rect);
  DrawItems();
}

void TdxBarSubMenuControl::DrawMenuBackground(HDC dc, const TRect& rect) {
  GetPainter()->FillSubMenuBackground(
      this, {.dc = dc, .rect = rect, .brush = GetPainter()->GetSubMenuBackgroundBrush(this)});
}

void TdxBarSubMenuControl::DrawBackground(HDC dc, const TRect& rect, HBRUSH brush, TColor color) {
  GetPainter()->FillSubMenuBackground(this,
                                      {.dc = dc, .rect = rect, .brush = brush, .color = color});
}

void TdxBarSubMenuControl::DrawItem(TdxBarItemControl* control, TcxCanvas* canvas,
                                    const TRect& rect) {
  if (!rect.IsEmpty()) Inherited::DrawItem(control, canvas, rect);
}

HBRUSH TdxBarSubMenuControl::GetBackgroundBrush() {
  return GetPainter()->GetSubMenuBackgroundBrush(this);
}

void TdxBarSubMenuControl::DrawMenuBorder(HDC dc) {
  TRect rect = ClientRect();
  GetPainter()->DrawSubMenuBorder(this, dc, rect);
  InflateRect(rect, -1, -1);
  GetPainter()->DrawSubMenuClientFrame(this, dc, rect, GetBackgroundBrush());
}

// --- What follows later in their own files ---

bool TdxBarSubMenuControl::IsDetachable() {
  return false;
}
TRect TdxBarSubMenuControl::DetachCaptionRect() {
  return {};
}
bool TdxBarSubMenuControl::HasMark() {
  return false;
}
TRect TdxBarSubMenuControl::GetMarkRect() {
  return {};
}
void TdxBarSubMenuControl::SetMarkState(TdxBarMarkState value) {
  Inherited::SetMarkState(value);
}
void TdxBarSubMenuControl::DoMouseMove(TShiftState shift, TPoint point,
                                       TdxBarItemControl* control) {
  const Alive alive(this);
  // The way to this menu may have selected another entry of the one above.
  if (ParentBar() && ownerItemControl_ && ParentBar()->GetSelectedControl() != OwnerItemControl())
    ParentBar()->SetSelectedLink(OwnerItemControl());
  if (alive) Inherited::DoMouseMove(shift, point, control);
}
void TdxBarSubMenuControl::Dispatch(TMessage& message) {
  Inherited::Dispatch(message);
}

void TdxBarSubMenuControlViewInfo::Calculate() {
  Inherited::Calculate();
  auto* menu = static_cast<TdxBarSubMenuControl*>(Control());
  TdxBarItemLinks* links = menu->ItemLinks();
  if (!links) return;
  menu->CalcItemsRect();
  for (int i = menu->FirstShownIndex(); i < links->VisibleItemCount(); ++i) {
    TdxBarItemLink* link = links->VisibleItem(i);
    if (!link->Control() || link->ItemRect().IsEmpty()) continue;
    AddItemControl(link->Control());
    link->Control()->ViewInfo()->SetBounds(link->ItemRect());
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

void TdxBarInternalSubMenuControl::Destroy() {
  TdxBarItemLinks* links = std::exchange(ownLinks_, nullptr);
  Inherited::Destroy();
  Free(links);
}
