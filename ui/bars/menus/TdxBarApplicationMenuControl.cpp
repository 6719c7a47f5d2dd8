#include "TdxBarApplicationMenuControl.h"

#include <algorithm>
#include <cmath>

#include "BarItemsLayout.h"
#include "BarLookups.h"
#include "Input.h"
#include "Living.h"
#include "TdxBarCustomApplicationMenu.h"
#include "TdxBarKeyTipData.h"
#include "TdxBarManager.h"
#include "TdxBarNavigationController.h"
#include "TdxBarPainter.h"
#include "cxGeometry.h"

TdxBarCustomApplicationMenu* TdxBarApplicationMenuControl::Menu() {
  return Cast<TdxBarCustomApplicationMenu>(GetLinksOwnerObject());
}

// --- Links ---

void TdxBarApplicationMenuControl::SetItemLinks(TdxBarItemLinks* value) {
  Inherited::SetItemLinks(value);
  if (paneLinks_) return;
  for (TdxBarItemLinks** links : {&paneLinks_, &buttonLinks_}) {
    *links = New<TdxBarSubMenuControlItemLinks>(BarManager(), value->LinksOwner());
    (*links)->SetInternal(true);
    (*links)->ItemOptions()->SetSize(misNormal);
    (*links)->ItemOptions()->SetShowDescriptions(false);
    (*links)->SetBarControl(this);
  }
}

void TdxBarApplicationMenuControl::FreeParts() {
  for (TdxBarItemLinks** links : {&paneLinks_, &buttonLinks_}) {
    if (*links) (*links)->SetBarControl(nullptr);
    Free(*links);
  }
}

void TdxBarApplicationMenuControl::DoPopup() {
  const Alive alive(this);
  Inherited::DoPopup();
  if (alive && Menu() && !IsCustomizing()) FillLinks();
}

void TdxBarApplicationMenuControl::FillLinks() {
  paneLinks_->Clear();
  buttonLinks_->Clear();
  if (TdxBarItem* list = Menu()->ExtraPane()->PrepareListItem()) paneLinks_->AddItem(list);
  for (int i = 0; i < Menu()->Buttons()->Count(); ++i)
    if (TdxBarItem* item = Menu()->Buttons()->Item(i)->InternalItem()) buttonLinks_->AddItem(item);
}

void TdxBarApplicationMenuControl::CreateItemControls() {
  Inherited::CreateItemControls();
  if (paneLinks_) paneLinks_->ExpandContainers();
  if (!paneLinks_) return;  // who was asked for the texts may have ended the menu
  for (TdxBarItemLinks* links : {paneLinks_, buttonLinks_})
    for (TdxBarItemLink* link : Living(links->VisibleLinks())) link->CreateControl();
}

void TdxBarApplicationMenuControl::DestroyItemControls() {
  Inherited::DestroyItemControls();
  if (!paneLinks_) return;
  for (TdxBarItemLinks* links : {paneLinks_, buttonLinks_})
    for (TdxBarItemLink* link : Living(links)) link->FreeControl();
  paneLinks_->CollapseContainers();
}

bool TdxBarApplicationMenuControl::TakesClickFor(TdxBarItemControl* control) {
  return Inherited::TakesClickFor(control) || paneLinks_->ContainsControl(control) ||
         buttonLinks_->ContainsControl(control);
}

TdxBarOptions TdxBarApplicationMenuControl::GetOptions() {
  return {boSelectsOnEscape, boMenuHints, boStretches, boPlainWindow};
}

// --- Layout ---

TSize TdxBarApplicationMenuControl::GetClientSize() {
  TSize size = Inherited::GetClientSize();
  paneWidth_ = 0;
  if (!Menu() || IsCustomizing()) return size;
  const TdxBarApplicationMenuExtraPane* pane = Menu()->ExtraPane();
  paneWidth_ = pane->Size() > 0
                   ? pane->Size() * Metrics().textSize / GetPainter()->GetReferenceTextSize()
                   : static_cast<int>(std::lrint(pane->WidthRatio() * size.cx));
  size.cx += paneWidth_;
  if (paneWidth_ > 0) size.cy = std::max(size.cy, CalcPaneHeight());
  return size;
}

// Of a window that shows all of the pane.
int TdxBarApplicationMenuControl::CalcPaneHeight() {
  const TRect border = GetBorderSizes();
  const TRect offsets = CalcItemsRectOffset();
  int height = border.Top + border.Bottom + offsets.Top + offsets.Bottom + GetMarkSize();
  for (TdxBarItemLink* link : paneLinks_->VisibleLinks())
    if (link->Control())
      height += TCustomdxBarControl::GetGroupGap(link) + link->Control()->CalcLayoutHeight();
  return height;
}

TRect TdxBarApplicationMenuControl::CalcItemsRectOffset() {
  TRect rect = Inherited::CalcItemsRectOffset();
  const TRect content = GetPainter()->GetApplicationMenuContentOffsets();
  rect.Left += Metrics().Scaled(content.Left);
  rect.Top += Metrics().Scaled(content.Top);
  rect.Right += Metrics().Scaled(content.Right);
  rect.Bottom += Metrics().Scaled(content.Bottom);
  return rect;
}

void TdxBarApplicationMenuControl::InitItemsRect() {
  Inherited::InitItemsRect();
  TRect& items = Layout().itemsRect;
  const int foot = GetBorderSizes().Bottom + GetPainter()->GetSubMenuItemsOffsets().Bottom;
  buttonsRect_ = {items.Left, items.Bottom + 4, items.Right + 1, ClientHeight() - foot - 1};
  paneRect_ = {items.Right - paneWidth_, items.Top, items.Right, items.Bottom};
  items.Right = paneRect_.Left;
}

void TdxBarApplicationMenuControl::PlaceItems() {
  Inherited::PlaceItems();
  if (!paneLinks_) return;
  PlacePaneItems();
  PlaceButtons();
}

void TdxBarApplicationMenuControl::PlacePaneItems() {
  constexpr int kEdge = 2;
  int bottom = paneRect_.Top;
  for (TdxBarItemLink* link : paneLinks_->VisibleLinks()) {
    if (!link->Control()) continue;
    const int top = bottom + TCustomdxBarControl::GetGroupGap(link);
    bottom = top + link->Control()->CalcLayoutHeight();
    const bool fits = bottom <= paneRect_.Bottom;
    link->SetItemRect(fits ? TRect{paneRect_.Left + kEdge, top, paneRect_.Right, bottom} : TRect());
  }
}

// From the left, as many as there is room for; then all of them go to the right end.
void TdxBarApplicationMenuControl::PlaceButtons() {
  constexpr int kGap = 6;
  for (int i = 0; i < buttonLinks_->Count(); ++i) buttonLinks_->Item(i)->SetItemRect({});
  int right = buttonsRect_.Left - kGap;
  std::vector<TdxBarItemLink*> placed;
  for (TdxBarItemLink* link : buttonLinks_->VisibleLinks()) {
    if (!link->Control()) continue;
    const int left = right + kGap;
    const int end = left + link->Control()->CalcLayoutWidth();
    if (end > buttonsRect_.Right) break;
    right = end;
    link->SetItemRect({left, buttonsRect_.Top, right, buttonsRect_.Bottom});
    placed.push_back(link);
  }
  for (TdxBarItemLink* link : placed)
    link->SetItemRect(RectOffsetBy(link->ItemRect(), buttonsRect_.Right - right, 0));
}

void TdxBarApplicationMenuControlViewInfo::Calculate() {
  Inherited::Calculate();
  auto* menu = static_cast<TdxBarApplicationMenuControl*>(Control());
  if (!menu->ExtraPaneLinks()) return;
  for (const TdxBarItemLinks* links : {menu->ExtraPaneLinks(), menu->ButtonLinks()}) {
    for (const TdxBarItemLink* link : links->VisibleLinks()) {
      if (!link->Control()) continue;
      link->Control()->ViewInfo()->SetBounds(link->ItemRect());
      if (!link->ItemRect().IsEmpty()) AddItemControl(link->Control());
    }
  }
}

ClassRef<TCustomdxBarControlViewInfo> TdxBarApplicationMenuControl::ViewInfoClass() {
  return TdxBarApplicationMenuControlViewInfo::Class();
}

// The menus of its items open over the pane.
bool TdxBarApplicationMenuControl::GetChildMenuArea(TRect& area) {
  if (paneWidth_ == 0) return false;
  area = paneRect_;
  MapWindowPoints(WindowHandle(), {}, area);
  return true;
}

void TdxBarApplicationMenuControl::MakeControlVisible(TdxBarItemControl* control) {
  if (control->ItemLink()->Owner() == ItemLinks()) Inherited::MakeControlVisible(control);
}

// --- Painting ---

TdxBarPaintType TdxBarApplicationMenuControl::GetPaintTypeOf(TdxBarItemControl* control) {
  return control->ItemLink()->Owner() == ItemLinks() ? ptMenu : ptHorizontal;
}

void TdxBarApplicationMenuControl::DrawMenuBorder(HDC dc) {
  GetPainter()->DrawApplicationMenuBorder(this, dc, ClientRect());
}

void TdxBarApplicationMenuControl::PaintContent() {
  TRect content = ItemsRect();
  content.Left -= SideBarWidth();
  content.Right = paneRect_.Right;
  const TRect border = GetBorderSizes();
  GetPainter()->FillApplicationMenuRect(
      this, BarCanvas(), content,
      {border.Left, border.Top, ClientWidth() - border.Right, ClientHeight() - border.Bottom});
  if (paneWidth_ > 0)
    GetPainter()->FillExtraPaneBackground(
        this,
        {.dc = BarCanvas()->CanvasHandle(), .rect = paneRect_, .brush = GetBackgroundBrush()});
  Inherited::PaintContent();
  // Below its header, without the column that menus have for pictures.
  for (TdxBarItemLink* link : paneLinks_->VisibleLinks()) {
    const TRect& rect = link->ItemRect();
    if (const int gap = TCustomdxBarControl::GetGroupGap(link); gap > 0 && !rect.IsEmpty())
      GetPainter()->DrawExtraPaneSeparator(
          BarCanvas(), {rect.Left, rect.Top - (gap + 1) / 2, rect.Right, rect.Top - gap / 2 + 1},
          true);
  }
}

void TdxBarApplicationMenuControl::DrawBackground(HDC dc, const TRect& rect, HBRUSH brush,
                                                  TColor color) {
  // Pane and foot are there before what lies on them.
  if (rect.Left < paneRect_.Left && rect.Top < buttonsRect_.Top)
    Inherited::DrawBackground(dc, rect, brush, color);
}

// --- Keys ---

std::vector<TdxBarItemLink*> TdxBarApplicationMenuControl::SelectableLinks() const {
  std::vector<TdxBarItemLink*> found;
  if (!paneLinks_) return found;
  for (const TdxBarItemLinks* links : {ItemLinks(), paneLinks_, buttonLinks_})
    for (TdxBarItemLink* link : links->VisibleLinks())
      if (TdxBarItemControl* control = link->Control();
          control && control->CanSelect() &&
          (links == ItemLinks() || !control->Bounds().IsEmpty()))  // those scroll
        found.push_back(link);
  return found;
}

TdxBarItemLink* TdxBarApplicationMenuControl::FindLinkByAccel(int key, TShiftState shift,
                                                              TdxBarItemLink* start,
                                                              bool& isAmbiguous) {
  std::vector<TdxBarItemLink*> found = SelectableLinks();
  const auto at = std::ranges::find(found, start);
  if (at != found.end()) std::ranges::rotate(found, at + 1);
  std::erase_if(found, [&](const TdxBarItemLink* link) {
    return !link->Item()->Enabled() || !link->MatchesAccelerator(key, shift);
  });
  isAmbiguous = found.size() > 1;
  return found.empty() ? nullptr : found.front();
}

// To the side: what lies there at the height of the selected one.
TdxBarItemLink* TdxBarApplicationMenuControl::FindNeighbour(int key) {
  const std::vector<TdxBarItemLink*> links = SelectableLinks();
  if (links.empty()) return nullptr;
  const auto at = std::ranges::find(links, SelectedLink());
  if (at == links.end()) return key == VK_UP || key == VK_END ? links.back() : links.front();
  const auto index = static_cast<std::size_t>(at - links.begin());
  if (key == VK_HOME) return links.front();
  if (key == VK_END) return links.back();
  if (key == VK_DOWN) return links[(index + 1) % links.size()];
  if (key == VK_UP) return links[(index + links.size() - 1) % links.size()];
  const TRect from = (*at)->Control()->Bounds();
  const auto middle = [](const TRect& rect) { return (rect.Top + rect.Bottom) / 2; };
  TdxBarItemLink* nearest = nullptr;
  int least = 0;
  for (TdxBarItemLink* link : links) {
    const TRect rect = link->Control()->Bounds();
    const bool isThere = key == VK_RIGHT ? rect.Left >= from.Right : rect.Right <= from.Left;
    const int distance = std::abs(middle(rect) - middle(from));
    if (!isThere || rect.IsEmpty() || (nearest && distance >= least)) continue;
    nearest = link;
    least = distance;
  }
  return nearest;
}

void TdxBarApplicationMenuControl::KeyDown(std::uint16_t& key, TShiftState shift) {
  if (key != VK_HOME && key != VK_END) return Inherited::KeyDown(key, shift);
  const TdxBarItemLink* next = FindNeighbour(key);
  if (next) SetSelectedControl(next->Control());
}

ClassRef<TdxBarAccessibilityHelper> TdxBarApplicationMenuControl::AccessibilityHelperClass() {
  return TdxBarApplicationMenuControlAccessibilityHelper::Class();
}

bool TdxBarApplicationMenuControlAccessibilityHelper::ProcessNavigationKey(int key) {
  auto* menu = static_cast<TdxBarApplicationMenuControl*>(OwnerObject());
  const bool byTab = key == VK_TAB;
  if (byTab) key = KeyboardShiftState().Has(ssShift) ? VK_UP : VK_DOWN;
  if (menu->PassKeyToSelectedControl(key)) return true;
  if (const TdxBarItemLink* next = menu->FindNeighbour(key))
    GetBarNavigationController()->ChangeSelectedObject(byTab,
                                                       next->Control()->AccessibilityHelper());
  return true;
}

void TdxBarApplicationMenuControlAccessibilityHelper::PlaceKeyTip(TdxBarItemControl* control,
                                                                  TdxBarKeyTipInfo& info) {
  const auto* menu = static_cast<TdxBarApplicationMenuControl*>(OwnerObject());
  const TdxBarItemLinks* links = control->ItemLink()->Owner();
  const TRect rect = ItemControlScreenRect(control);
  if (links == menu->ButtonLinks())
    return TCustomdxBarControlAccessibilityHelper::PlaceKeyTip(control, info);
  Inherited::PlaceKeyTip(control, info);
  if (links != menu->ExtraPaneLinks()) return;
  // Over the number of the document.
  info.anchor.X = rect.Left;
  info.verticalAlignment = ktaCenter;
}

// --- Buttons ---

void TdxBarApplicationMenuButtonControl::CalcDrawParams(bool full) {
  Inherited::CalcDrawParams(full);
  if (full)
    static_cast<TdxBarApplicationMenuButtonControlDrawParams&>(DrawParams()).BarWidth =
        Item()->Width();
}

TdxBarViewStructure TdxBarApplicationMenuButtonControl::GetFullViewStructure() {
  return HasImageAt(GetViewSize()) ? TdxBarViewStructure{vpIcon, vpText}
                                   : TdxBarViewStructure{vpText};
}

int TdxBarApplicationMenuButtonControl::GetBarWidth() {
  constexpr int kBesideCaption = 4;
  return Item()->Width() != 0 ? Item()->Width() : Inherited::GetBarWidth() + 2 * kBesideCaption;
}

void TdxBarApplicationMenuButtonControl::DrawInterior(const TRect& rect, TdxBarPaintType) {
  GetPainter()->DrawApplicationMenuButton(ButtonParams(), rect);
}
