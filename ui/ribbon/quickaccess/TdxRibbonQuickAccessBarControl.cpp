#include "TdxRibbonQuickAccessBarControl.h"

#include "BarItemsLayout.h"
#include "BarStrings.h"
#include "CoordinatesOf.h"
#include "LinkDesigning.h"
#include "RibbonMenu.h"
#include "TcxBitmap32.h"
#include "TdxBar.h"
#include "TdxBarDesignController.h"
#include "TdxBarInternalEntry.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxCustomRibbonSkin.h"
#include "TdxRibbonPainter.h"
#include "TdxRibbonQuickAccessGroupButton.h"
#include "TdxRibbonQuickAccessPainter.h"
#include "TdxRibbonQuickAccessPopupBarControl.h"
#include "TdxRibbonQuickAccessToolbar.h"
#include "TdxRibbonViewInfo.h"

void TdxRibbonQuickAccessBarControl::FreeParts() {
  Free(defaultGlyph_);
}

TdxCustomRibbon* TdxRibbonQuickAccessBarControl::GetRibbon() {
  auto* dock = Cast<TdxRibbonQuickAccessDockControl>(Bar()->DockControl());
  return dock ? dock->Ribbon() : nullptr;
}

void TdxRibbonQuickAccessBarControl::DrawBarParentBackground(HDC dc) {
  TdxCustomRibbon* ribbon = GetRibbon();
  const CoordinatesOf ofRibbon(dc, this, ribbon);
  ribbon->Painter().DrawBackground(dc, ribbon->ViewInfo().Bounds());
  ribbon->Painter().DrawQuickAccessToolbar(dc, ribbon->ViewInfo().QuickAccessToolbarBounds(), true);
}

TdxRibbonPopupMenuItems TdxRibbonQuickAccessBarControl::GetPopupMenuItems(TdxBarItemLink* link) {
  TdxRibbonPopupMenuItems items = Inherited::GetPopupMenuItems(link);
  if (!link) items.Exclude(rpmiQATAddRemoveItem);
  return items;
}

// --- Layout ---

TSize TdxRibbonQuickAccessBarControl::ComputeSize(int availableWidth) {
  const int mark = GetMarkSize();
  TSize size{mark, std::max(GetMinHeight(dsTop), GetRibbon()->GetGroupRowHeight())};
  for (const BarItemSize& item : Layout().ItemSizes()) {
    if (availableWidth < size.cx + item.size.cx) break;
    size.cx += item.size.cx;
    size.cy = std::max(size.cy, item.size.cy);
  }
  // Without commands there is nothing that the mark keeps away from.
  if (mark > 0 && size.cx == mark)
    size.cx -= static_cast<TdxRibbonQuickAccessPainter*>(GetPainter())->GetMarkOffset();
  return size;
}

void TdxRibbonQuickAccessBarControl::PlaceItems() {
  const int end = ClientWidth() - GetMarkSize();
  int left = 0;
  SetTruncated(false);
  for (const auto& [link, size] : Layout().ItemSizes()) {
    if (IsTruncated() || left + size.cx > end) {
      SetTruncated(true);
      continue;
    }
    link->SetItemRect({left, 0, left + size.cx, ClientHeight()});
    link->SetRowHeight(ClientHeight());
    left += size.cx;
  }
}

TdxBarItemViewLevel TdxRibbonQuickAccessBarControl::GetItemControlViewLevel(
    TdxBarItemControl* control) {
  return control->ViewInfo()->GetViewLevelForButtonGroup();
}

TBitmap* TdxRibbonQuickAccessBarControl::GetDefaultGlyph() {
  constexpr int kSize = 16;
  if (!defaultGlyph_ && GetRibbon()) {
    defaultGlyph_ = New<TcxBitmap32>(kSize, kSize);
    defaultGlyph_->Clear();
    GetRibbon()->RibbonSkin()->DrawQuickAccessToolbarDefaultGlyph(
        defaultGlyph_->CxCanvas()->CanvasHandle(), {0, 0, kSize, kSize});
  }
  return defaultGlyph_;
}

void TdxRibbonQuickAccessBarControl::PainterChanged() {
  Free(defaultGlyph_);
  Inherited::PainterChanged();
}

// --- Mark ---

void TdxRibbonQuickAccessBarControl::AddOwnNewItems(TdxBarItemLinks* entries,
                                                    TdxBarItemLink* link) {
  AddNewItemEntry(entries, ResourceStringText(dxSBAR_CP_ADDGROUPBUTTON),
                  TdxRibbonQuickAccessGroupButton::Class(), link);
}

bool TdxRibbonQuickAccessBarControl::HasMark() {
  return GetRibbon() && !GetRibbon()->GetPopupMenuItems().IsEmpty();
}
// It depends on where the toolbar is.
int TdxRibbonQuickAccessBarControl::GetMarkSize() {
  return HasMark() ? GetPainter()->GetBarMarkSize() : 0;
}
std::string TdxRibbonQuickAccessBarControl::GetMarkHint() {
  return IsTruncated() ? Inherited::GetMarkHint() : ResourceStringText(dxSBAR_CUSTOMIZEQAT);
}

ClassRef<TdxBarControl> TdxRibbonQuickAccessBarControl::QuickControlClass() {
  return TdxRibbonQuickAccessPopupBarControl::Class();
}

void TdxRibbonQuickAccessBarControl::SetMarkState(TdxBarMarkState value) {
  if (value != msDropped || value == MarkState() || IsTruncated() || IsCustomizing())
    return Inherited::SetMarkState(value);
  // All commands show: there is only the menu.
  TCustomdxBarControl::SetMarkState(value);
  GetPainter()->InvalidateBarMark(this);
  GetBarDesignController()->ClearInternalItems();
  auto* menu = New<TdxRibbonQuickAccessMenuControl>(static_cast<TComponent*>(BarManager()));
  SetChildBar(menu);
  FillQuickCustomizeLinks(menu->ItemLinks());
  menu->OpenBelow(GetMarkRectOnScreen());
}

void TdxRibbonQuickAccessBarControl::FillMarkLinks(TdxBarItemLinks* links) {
  GetBarDesignController()->ClearInternalItems();
  Inherited::FillMarkLinks(links);
  static_cast<TdxRibbonQuickAccessPopupBarControl*>(ChildBar())->AddCustomizeItem();
}

void TdxRibbonQuickAccessBarControl::FillQuickCustomizeLinks(TdxBarItemLinks* links) {
  if (ItemLinks()->Count() > 0) {
    auto* header = New<TdxBarSeparator>(static_cast<TComponent*>(BarManager()));
    GetBarDesignController()->AddInternalItem(header);
    header->SetCaption(ResourceStringText(dxSBAR_CUSTOMIZEQAT));
    links->AddItem(header);
  }
  AddLinkSwitches(links, ItemLinks());
  TdxRibbonPopupMenuItems items = GetRibbon()->GetPopupMenuItems();
  items.Exclude(rpmiQATAddRemoveItem);
  items.Include(rpmiItems);
  PopulatePopupMenu(GetRibbon(), links, items);
}
