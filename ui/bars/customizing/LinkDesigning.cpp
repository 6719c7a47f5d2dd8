#include "LinkDesigning.h"

#include "BarItemRegistry.h"
#include "BarStrings.h"
#include "InOneUpdate.h"
#include "Living.h"
#include "TCustomdxBarControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarInternalEntry.h"
#include "TdxBarItemLinks.h"
#include "TdxBarLargeButton.h"
#include "TdxBarManager.h"

TdxBarInternalEntry* AddLinkEntry(TdxBarItemLinks* links, const std::string& caption,
                                  TdxBarItemLink* link, TdxBarDesignAction action,
                                  std::function<void(TdxBarItemLink* link)> change,
                                  bool beginsGroup) {
  return TdxBarInternalEntry::AddTo(
      links, caption,
      [action, change = std::move(change), changed = ObjectLink(link)] {
        if (changed) change(changed.Get());
        if (changed) GetBarDesignController()->RepeatForSelection(action);
      },
      beginsGroup);
}

namespace {

// An entry that is checked while the link has this value.
template <auto Get, auto Set, class T>
void AddChoice(TdxBarItemLinks* links, TdxBarItemLink* link, const std::string& caption,
               TdxBarDesignAction action, T value, bool beginsGroup = false) {
  AddLinkEntry(
      links, caption, link, action, [value](TdxBarItemLink* changed) { (changed->*Set)(value); },
      beginsGroup)
      ->SetChecked((link->*Get)() == value);
}

// A menu with all values of an enumeration.
template <auto Get, auto Set, class T>
TdxBarItemLinks* AddChoices(TdxBarItemLinks* links, TdxBarItemLink* link,
                            const std::string& caption, TdxBarDesignAction action, T first,
                            bool beginsGroup = false) {
  TdxBarItemLinks* choices = TdxBarInternalSubItem::AddTo(links, caption, beginsGroup)->ItemLinks();
  int value = first;
  for (const std::string_view name : EnumNames(first))
    AddChoice<Get, Set>(choices, link, std::string(name), action, static_cast<T>(value++));
  return choices;
}

template <auto Get, auto Set>
void AddSwitch(TdxBarItemLinks* links, TdxBarItemLink* link, const std::string& caption,
               TdxBarDesignAction action) {
  AddLinkEntry(links, caption, link, action, [](TdxBarItemLink* changed) {
    (changed->*Set)(!(changed->*Get)());
  })->SetChecked((link->*Get)());
}

// Those of the bar or menu that are selected, in its order.
void GroupSelected(TdxBarItemLinks* links, TdxBarButtonGroupPosition first,
                   TdxBarButtonGroupPosition others) {
  InOneUpdate(links, [&] {
    TdxBarButtonGroupPosition position = first;
    for (TdxBarItemLink* link : Living(links))
      if (GetBarDesignController()->IsSelected(link))
        link->SetButtonGroup(std::exchange(position, others));
  });
}

void AddButtonGroups(TdxBarItemLinks* links, TdxBarItemLink* link) {
  using Link = TdxBarItemLink;
  TdxBarItemLinks* choices = AddChoices<&Link::ButtonGroup, &Link::SetButtonGroup>(
      links, link, ResourceStringText(dxSBAR_CP_BUTTONGROUPMENU), daButtonGroup, bgpNone);
  const auto add = [&](const ResString& caption, TdxBarButtonGroupPosition first,
                       TdxBarButtonGroupPosition others) {
    TdxBarInternalEntry::AddTo(
        choices, ResourceStringText(caption),
        [first, others, owner = ObjectLink(link->Owner())] {
          if (owner) GroupSelected(owner.Get(), first, others);
        },
        first == bgpStart);
  };
  add(dxSBAR_CP_BUTTONGROUP, bgpStart, bgpMember);
  add(dxSBAR_CP_BUTTONUNGROUP, bgpNone, bgpNone);
}

// Which sizes it takes while its group gives way; where there is but one, only that.
void AddViewLevels(TdxBarItemLinks* links, TdxBarItemLink* link) {
  using Link = TdxBarItemLink;
  const bool hasSeveral = link->BarControl()->HasViewLevels();
  TdxBarItemLinks* choices =
      TdxBarInternalSubItem::AddTo(links, ResourceStringText(dxSBAR_CP_VIEWLEVELSMENU), !hasSeveral)
          ->ItemLinks();
  const auto names = EnumNames(ivlDefault).first(ivlDefault);
  for (int i = 0; hasSeveral && i < ivlDefault; ++i) {
    const auto level = static_cast<TdxBarItemViewLevel>(i);
    AddLinkEntry(choices, std::string(names[static_cast<std::size_t>(i)]), link, daViewLevels,
                 [level](TdxBarItemLink* changed) {
                   TdxBarItemViewLevels levels = changed->ViewLevels();
                   levels.Put(level, !levels.Has(level));
                   changed->SetViewLevels(levels);
                 })
        ->SetChecked(link->ViewLevels().Has(level));
  }
  if (hasSeveral)
    AddChoice<&Link::ViewLevels, &Link::SetViewLevels>(choices, link,
                                                       ResourceStringText(dxSBAR_CP_ALLVIEWLEVELS),
                                                       daViewLevels, kRealViewLevels, true);
  for (int i = 0; i < ivlDefault; ++i)
    AddChoice<&Link::ViewLevels, &Link::SetViewLevels>(
        choices, link,
        std::string(names[static_cast<std::size_t>(i)]) +
            ResourceStringText(dxSBAR_CP_SINGLEVIEWLEVELITEMSUFFIX),
        daViewLevels, TdxBarItemViewLevels{static_cast<TdxBarItemViewLevel>(i)},
        hasSeveral && i == 0);
}

}  // namespace

void AddNewItemEntry(TdxBarItemLinks* links, const std::string& caption,
                     ClassRef<TdxBarItem> itemClass, TdxBarItemLink* link) {
  TdxBarInternalEntry::AddTo(links, caption, [itemClass, before = ObjectLink(link)] {
    if (!before) return;
    TdxBarManager* manager = before->BarManager();
    // It goes again when the bar does not take it.
    Owned<TdxBarItem> item(itemClass.New(manager->Owner()));
    item->SetName(manager->GetUniqueItemName(itemClass));
    item->SetCategory(manager->DefaultCategory());
    item->SetCaption(item->GetNewItemCaption());
    const ObjectLink added(before->Owner()->AddItem(item.get()));
    item.release();
    if (!added || !before) return;
    added->SetIndex(before->Index() + 1);
    GetBarDesignController()->SelectObject(added.Get());
  });
}

void AddNewItems(TdxBarItemLinks* links, TdxBarItemLink* link) {
  AddNewItemEntry(links, ResourceStringText(dxSBAR_CP_ADDSUBITEM), TdxBarSubItem::Class(), link);
  AddNewItemEntry(links, ResourceStringText(dxSBAR_CP_ADDBUTTON), TdxBarButton::Class(), link);
  AddNewItemEntry(links, ResourceStringText(dxSBAR_CP_ADDLARGEBUTTON), TdxBarLargeButton::Class(),
                  link);
  if (link->Owner()->IsMenuLinks())
    AddNewItemEntry(links, ResourceStringText(dxSBAR_CP_ADDSEPARATOR), TdxBarSeparator::Class(),
                    link);
  link->BarControl()->AddOwnNewItems(links, link);
  TdxBarSubItem* others =
      TdxBarInternalSubItem::AddTo(links, ResourceStringText(dxSBAR_CP_ADDDXITEM));
  for (const ClassRef<TdxBarItem> itemClass : OfferedBarItemClasses())
    AddNewItemEntry(others->ItemLinks(), std::string(itemClass.Name()), itemClass, link);
}

void AddDeleteEntries(TdxBarItemLinks* links, TdxBarDesignActions actions) {
  const auto add = [&](const ResString& caption, bool force) {
    TdxBarInternalEntry::AddTo(
        links, ResourceStringText(caption),
        [force] { GetBarDesignController()->DeleteSelectedObjects(force, false); }, !force);
  };
  if (actions.Has(daDelete)) add(dxSBAR_CP_DELETE, false);
  if (actions.Has(daDeleteItem)) add(dxSBAR_CP_DELETEITEM, true);
}

void AddPlaceEntries(TdxBarItemLinks* links, TdxBarItemLink* link, TdxBarDesignActions actions) {
  using Link = TdxBarItemLink;
  if (actions.Has(daPosition))
    AddChoices<&Link::Position, &Link::SetPosition>(
        links, link, ResourceStringText(dxSBAR_CP_POSITIONMENU), daPosition, ipBeginsNewRow, true);
  if (actions.Has(daViewLevels)) AddViewLevels(links, link);
  if (actions.Has(daButtonGroup)) AddButtonGroups(links, link);
  if (actions.Has(daDistributed))
    AddSwitch<&Link::Distributed, &Link::SetDistributed>(
        links, link, ResourceStringText(dxSBAR_CP_DISTRIBUTED), daDistributed);
}

void AddStateEntries(TdxBarItemLinks* links, TdxBarItemLink* link, TdxBarDesignActions actions) {
  using Link = TdxBarItemLink;
  if (actions.Has(daVisible))
    AddSwitch<&Link::Visible, &Link::SetVisible>(links, link, ResourceStringText(dxSBAR_CP_VISIBLE),
                                                 daVisible);
  if (actions.Has(daMostRecentlyUsed))
    AddSwitch<&Link::MostRecentlyUsed, &Link::SetMostRecentlyUsed>(
        links, link, ResourceStringText(dxSBAR_CP_MOSTRECENTLYUSED), daMostRecentlyUsed);
}
