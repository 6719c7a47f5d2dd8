#include "TdxBarInPlaceSubItem.h"

#include <algorithm>

#include "Input.h"
#include "Living.h"
#include "Published.h"
#include "TdxBarContainerLinkData.h"
#include "TdxBarItemLinks.h"
#include "TdxBarPainter.h"
#include "TdxBarSubMenuControl.h"

std::span<const Published> TdxBarInPlaceSubItem::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Expanded).Default(false),
                                        MEMBER(KeepBeginGroupWhileExpanded).Default(false),
                                        MEMBER(OnAfterExpand), MEMBER(OnBeforeCollapse)};
  return items;
}

void TdxBarInPlaceSubItem::SetExpanded(bool value) {
  if (value == expanded_) return;
  const Alive alive(this);
  if (!value) {
    TellLinks(OnBeforeCollapse);
    if (!alive) return;
  }
  expanded_ = value;
  if (IsLoading()) return;
  RecalcMenus();
  if (alive && value) TellLinks(OnAfterExpand);
}

void TdxBarInPlaceSubItem::TellLinks(const TdxBarInPlaceSubItemEvent& event) {
  for (TdxBarItemLink* link : Living(Links())) event(this, link);
}

// Each menu once, however often it shows the item.
void TdxBarInPlaceSubItem::RecalcMenus() {
  std::vector<TCustomdxBarControl*> menus;
  for (const TdxBarItemLink* link : Links())
    if (TCustomdxBarControl* menu = link->BarControl();
        Is<TdxBarSubMenuControl>(menu) && std::ranges::count(menus, menu) == 0)
      menus.push_back(menu);
  for (TCustomdxBarControl* menu : Living(menus)) menu->RecalcAll();
}

void TdxBarInPlaceSubItem::PopulateTargetLinks(TdxBarItemLinks* target,
                                               TdxBarContainerLinkData& data, int index) {
  if (!expanded_ || !target->IsMenuLinks()) return;
  Inherited::PopulateTargetLinks(target, data, index);
  if (data.generated.empty()) Inherited::EndPopulation(data);
}

void TdxBarInPlaceSubItem::EndPopulation(TdxBarContainerLinkData& data) {
  if (!data.generated.empty()) Inherited::EndPopulation(data);
}

// --- Its line ---

bool TdxBarInPlaceSubItemControl::IsInMenu() {
  return Parent()->GetKind() == bkSubMenu;
}

void TdxBarInPlaceSubItemControl::CalcDrawParams(bool full) {
  Inherited::CalcDrawParams(full);
  if (!full) return;
  InPlaceParams().Expanded = InPlaceItem()->Expanded();
}

void TdxBarInPlaceSubItemControl::DrawInterior(const TRect& rect, TdxBarPaintType type) {
  type == ptMenu ? GetPainter()->DrawInPlaceSubItem(InPlaceParams(), rect)
                 : Inherited::DrawInterior(rect, type);
}

int TdxBarInPlaceSubItemControl::GetWidth() {
  if (!IsInMenu()) return Inherited::GetWidth();
  return GetPainter()->GetInPlaceSubItemCaptionIndent() + GetCaptionWidth() +
         GetPainter()->GetInPlaceSubItemArrowSize(InPlaceParams());
}

bool TdxBarInPlaceSubItemControl::IsOpenKey(int key) {
  if (!IsInMenu()) return Inherited::IsOpenKey(key);
  return key == (InPlaceItem()->Expanded() ? VK_LEFT : VK_RIGHT);
}

void TdxBarInPlaceSubItemControl::KeyDown(std::uint16_t& key, TShiftState shift) {
  if (!IsInMenu()) return Inherited::KeyDown(key, shift);
  if (!IsOpenKey(key)) return;
  key = 0;
  ControlClick(false);
}

void TdxBarInPlaceSubItemControl::DblClick() {
  if (IsEnabled()) ControlClick(true);
}

void TdxBarInPlaceSubItemControl::ControlClick(bool byMouse) {
  if (!IsInMenu()) return Inherited::ControlClick(byMouse);
  const ObjectLink item(InPlaceItem());
  const ObjectLink menu(Parent());
  const bool wasSelected = Parent()->GetSelectedControl() == this;
  item->Click();
  if (item) item->SetExpanded(!item->Expanded());
  if (!item || !menu || !wasSelected) return;
  // The menu has new controls, and the line may have a new link.
  for (const TdxBarItemLink* link : item->Links())
    if (link->Control() && link->Control()->Parent() == menu.Get())
      return menu->SetSelectedControl(link->Control());
}
