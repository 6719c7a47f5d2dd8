#include "RibbonLayout.h"

#include <algorithm>

#include "BarLayoutStorage.h"
#include "Living.h"
#include "StoredItemNames.h"
#include "TdxBar.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonQuickAccessGroupButton.h"

namespace {

constexpr char kGroup[] = "ToolbarName";

// "MainForm_Ribbon1"
BarIniPlace RibbonPlace(const TdxCustomRibbon* ribbon, const BarIniPlace& base) {
  std::string name = ribbon->Name();
  for (const TComponent* owner = ribbon->Owner(); owner && !owner->Name().empty();
       owner = owner->Owner())
    name = owner->Name() + "_" + name;
  return base.Named(name);
}

// That of the quick-access toolbar.
std::optional<BarIniPlace> ToolbarPlace(const TdxCustomRibbon* ribbon, const BarIniPlace& base) {
  const TdxBar* bar = ribbon->QuickAccessToolbar()->Toolbar();
  if (!bar) return {};
  return bar->BarManager()->Storage().PlaceOf(bar, base);
}

}  // namespace

void RibbonLayout::Save(const TdxCustomRibbon* ribbon, const BarIniPlace& base) {
  const BarIniPlace place = RibbonPlace(ribbon, base);
  place.PutNumber("QuickAccessToolbarPosition", ribbon->QuickAccessToolbar()->Position());
  place.PutFlag("ShowTabGroups", ribbon->ShowTabGroups());
  const auto toolbar = ToolbarPlace(ribbon, base);
  for (int i = 0; toolbar && i < toolbar->LinkCount(); ++i) {
    const BarIniPlace link = toolbar->Link(i);
    const auto* button = Cast<TdxRibbonQuickAccessGroupButton>(
        FindStoredItem(ribbon->BarManager(), link.Text("ItemName")));
    if (button && button->Toolbar()) link.PutText(kGroup, button->Toolbar()->Name());
  }
}

RibbonLayout::RibbonLayout(const TdxCustomRibbon* ribbon, const BarIniPlace& base) {
  if (const BarIniPlace place = RibbonPlace(ribbon, base); place.Exists()) {
    position_ = place.Value("QuickAccessToolbarPosition", qtpAboveRibbon);
    showTabGroups_ = place.Flag("ShowTabGroups", true);
  }
  const auto toolbar = ToolbarPlace(ribbon, base);
  if (!toolbar || toolbar->LinkCount() < 0) return;
  groupButtons_.emplace();
  for (int i = 0; i < toolbar->LinkCount(); ++i)
    if (const std::string group = toolbar->Link(i).Text(kGroup); !group.empty())
      groupButtons_->push_back({i, group});
}

void RibbonLayout::ApplyTo(TdxCustomRibbon* ribbon) const {
  const Alive alive(ribbon);
  if (groupButtons_ && ribbon->HasUsableBarManager()) ApplyGroupButtons(ribbon);
  if (alive && position_) ribbon->QuickAccessToolbar()->SetPosition(*position_);
  if (alive && showTabGroups_) ribbon->SetShowTabGroups(*showTabGroups_);
}

void RibbonLayout::ApplyGroupButtons(TdxCustomRibbon* ribbon) const {
  TdxRibbonQuickAccessToolbar* toolbar = ribbon->QuickAccessToolbar();
  TdxBarManager* manager = ribbon->BarManager();
  for (const auto& [index, name] : *groupButtons_) {
    TdxBar* group = manager->BarByName(name);
    const auto* button = toolbar->FindGroupButton(group);
    TdxBarItemLink* link = button ? button->GetLink(0) : toolbar->AddGroupButton(group);
    if (!link) continue;
    TdxBarItemLinks* links = link->Owner();
    links->MoveLink(link->Index(), std::min(index, links->Count() - 1));
  }
  // What the user has put there since.
  for (TdxBarItem* item : Living(manager->Items())) {
    const auto* button = Cast<TdxRibbonQuickAccessGroupButton>(item);
    if (!button || !button->IsUsersOwn()) continue;
    const bool isStored = std::ranges::any_of(*groupButtons_, [button](const GroupButton& each) {
      return button->Toolbar() && button->Toolbar()->Name() == each.group;
    });
    if (!isStored || button->LinkCount() == 0) ObjectLife::End(item);
  }
}

// --- The ribbon ---

void TdxCustomRibbon::SaveRibbonLayout(TObject*, const void* args) {
  RibbonLayout::Save(this, *static_cast<const BarIniPlace*>(args));
}

void TdxCustomRibbon::LoadRibbonLayout(TObject*, const void* args) {
  auto layout = std::make_shared<const RibbonLayout>(this, *static_cast<const BarIniPlace*>(args));
  IsIn(csLoading) ? void(loadedLayout_ = std::move(layout)) : layout->ApplyTo(this);
}
