#include "LinkDesigning.h"

#include "BarItemRegistry.h"
#include "BarStrings.h"
#include "TCustomdxBarControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarInternalEntry.h"
#include "TdxBarItemLinks.h"
#include "TdxBarLargeButton.h"
#include "TdxBarManager.h"

namespace {

// An entry that is checked while the link has this value.
template <auto Get, auto Set, class T>
void AddChoice(TdxBarItemLinks* links, TdxBarItemLink* link, const std::string& caption, T value,
               bool beginsGroup = false) {
  TdxBarInternalEntry::AddTo(
      links, caption,
      [value, changed = ObjectLink(link)] {
        if (changed) (changed.Get()->*Set)(value);
      },
      beginsGroup)
      ->SetChecked((link->*Get)() == value);
}

// A menu with all values of an enumeration.
template <auto Get, auto Set, class T>
TdxBarItemLinks* AddChoices(TdxBarItemLinks* links, TdxBarItemLink* link,
                            const std::string& caption, T first) {
  TdxBarItemLinks* choices = TdxBarInternalSubItem::AddTo(links, caption)->ItemLinks();
  int value = first;
  for (const std::string_view name : EnumNames(first))
    AddChoice<Get, Set>(choices, link, std::string(name), static_cast<T>(value++));
  return choices;
}

template <auto Get, auto Set>
void AddSwitch(TdxBarItemLinks* links, TdxBarItemLink* link, const std::string& caption,
               bool beginsGroup = false) {
  TdxBarInternalEntry::AddTo(
      links, caption,
      [changed = ObjectLink(link)] {
        if (changed) (changed.Get()->*Set)(!(changed.Get()->*Get)());
      },
      beginsGroup)
      ->SetChecked((link->*Get)());
}

void AddButtonGroups(TdxBarItemLinks* links, TdxBarItemLink* link) {
  using Link = TdxBarItemLink;
  TdxBarItemLinks* choices = AddChoices<&Link::ButtonGroup, &Link::SetButtonGroup>(
      links, link, ResourceStringText(dxSBAR_CP_BUTTONGROUPMENU), bgpNone);
  // What is selected becomes a group or leaves it.
  const auto add = [&](const ResString& caption, TdxBarButtonGroupPosition position) {
    TdxBarInternalEntry::AddTo(
        choices, ResourceStringText(caption),
        [position, changed = ObjectLink(link)] {
          if (changed) changed->SetButtonGroup(position);
        },
        position == bgpStart);
  };
  add(dxSBAR_CP_BUTTONGROUP, bgpStart);
  add(dxSBAR_CP_BUTTONUNGROUP, bgpNone);
}

// Which sizes it takes while its group gives way; where there is but one, only that.
void AddViewLevels(TdxBarItemLinks* links, TdxBarItemLink* link) {
  using Link = TdxBarItemLink;
  TdxBarItemLinks* choices =
      TdxBarInternalSubItem::AddTo(links, ResourceStringText(dxSBAR_CP_VIEWLEVELSMENU))
          ->ItemLinks();
  const auto names = EnumNames(ivlDefault).first(ivlDefault);
  const bool hasSeveral = link->BarControl()->HasViewLevels();
  for (int i = 0; hasSeveral && i < ivlDefault; ++i) {
    const auto level = static_cast<TdxBarItemViewLevel>(i);
    TdxBarInternalEntry::AddTo(choices, std::string(names[static_cast<std::size_t>(i)]),
                               [level, changed = ObjectLink(link)] {
                                 if (!changed) return;
                                 TdxBarItemViewLevels levels = changed->ViewLevels();
                                 levels.Put(level, !levels.Has(level));
                                 changed->SetViewLevels(levels);
                               })
        ->SetChecked(link->ViewLevels().Has(level));
  }
  if (hasSeveral)
    AddChoice<&Link::ViewLevels, &Link::SetViewLevels>(
        choices, link, ResourceStringText(dxSBAR_CP_ALLVIEWLEVELS), kRealViewLevels, true);
  for (int i = 0; i < ivlDefault; ++i)
    AddChoice<&Link::ViewLevels, &Link::SetViewLevels>(
        choices, link,
        std::string(names[static_cast<std::size_t>(i)]) +
            ResourceStringText(dxSBAR_CP_SINGLEVIEWLEVELITEMSUFFIX),
        TdxBarItemViewLevels{static_cast<TdxBarItemViewLevel>(i)}, hasSeveral && i == 0);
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

void AddDeleteEntries(TdxBarItemLinks* links, TdxBarItemLink* link) {
  const auto add = [&](const ResString& caption, bool force) {
    TdxBarInternalEntry::AddTo(
        links, ResourceStringText(caption),
        [force, selected = ObjectLink(link)] {
          if (!selected) return;
          GetBarDesignController()->SelectObject(selected.Get());
          GetBarDesignController()->DeleteSelectedObjects(force, false);
        },
        !force);
  };
  add(dxSBAR_CP_DELETE, false);
  add(dxSBAR_CP_DELETEITEM, true);
}

void AddPlaceEntries(TdxBarItemLinks* links, TdxBarItemLink* link, TdxBarDesignActions actions) {
  using Link = TdxBarItemLink;
  if (actions.Has(daPosition))
    AddChoices<&Link::Position, &Link::SetPosition>(
        links, link, ResourceStringText(dxSBAR_CP_POSITIONMENU), ipBeginsNewRow);
  if (actions.Has(daViewLevels)) AddViewLevels(links, link);
  if (actions.Has(daButtonGroup)) AddButtonGroups(links, link);
  if (actions.Has(daDistributed))
    AddSwitch<&Link::Distributed, &Link::SetDistributed>(links, link,
                                                         ResourceStringText(dxSBAR_CP_DISTRIBUTED));
}

void AddStateEntries(TdxBarItemLinks* links, TdxBarItemLink* link, TdxBarDesignActions actions) {
  using Link = TdxBarItemLink;
  if (actions.Has(daVisible))
    AddSwitch<&Link::Visible, &Link::SetVisible>(links, link,
                                                 ResourceStringText(dxSBAR_CP_VISIBLE));
  if (actions.Has(daMostRecentlyUsed))
    AddSwitch<&Link::MostRecentlyUsed, &Link::SetMostRecentlyUsed>(
        links, link, ResourceStringText(dxSBAR_CP_MOSTRECENTLYUSED));
}
