#include "RibbonDesignMenu.h"

#include "BarStrings.h"
#include "InOneUpdate.h"
#include "RibbonMenu.h"
#include "TdxBar.h"
#include "TdxBarDesignController.h"
#include "TdxBarInternalEntry.h"
#include "TdxBarManager.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonTab.h"

namespace {

void AddTab(TdxCustomRibbon* ribbon) {
  TdxRibbonTab* tab = ribbon->Tabs()->Add();
  tab->SetCaption(tab->Name());
  GetBarDesignController()->SelectObject(tab);
}

void AddGroupWithToolbar(TdxRibbonTab* tab) {
  const ObjectLink alive(tab);
  ObjectLink<TdxRibbonTabGroup> group;
  InOneUpdate(tab->Ribbon()->BarManager(), [&] {
    const ObjectLink bar(alive->Ribbon()->BarManager()->AddToolBar());
    if (!bar || !alive) return;
    group = alive->Groups()->AddGroup();
    group->SetToolBar(bar.Get());
  });
  if (group) GetBarDesignController()->SelectObject(group.Get());
}

void AddGroupEntries(TdxBarItemLinks* links, TdxRibbonTab* to, bool beginsGroup) {
  const ObjectLink tab(to);
  TdxBarInternalEntry::AddTo(
      links, ResourceStringText(dxSBAR_RIBBONADDEMPTYGROUP),
      [tab] {
        if (tab) GetBarDesignController()->SelectObject(tab->Groups()->AddGroup());
      },
      beginsGroup);
  TdxBarInternalEntry::AddTo(links, ResourceStringText(dxSBAR_RIBBONADDGROUPWITHTOOLBAR), [tab] {
    if (tab) AddGroupWithToolbar(tab.Get());
  });
}

void DeleteSelected() {
  GetBarDesignController()->DeleteSelectedObjects(false, false);
}

}  // namespace

void PressDesignedTab(TdxRibbonTab* pressed, bool isRightButton) {
  const ObjectLink tab(pressed);
  pressed->Ribbon()->SetActiveTab(pressed);
  if (!tab) return;
  GetBarDesignController()->SelectObject(tab.Get());
  if (isRightButton && tab) ShowRibbonDesignMenu(tab.Get(), true);
}

void ShowRibbonDesignMenu(TdxRibbonTab* shown, bool canDelete) {
  TdxCustomRibbon* ribbon = shown->Ribbon();
  const ObjectLink tab(shown);
  OpenRibbonMenu(ribbon, [&](TdxBarItemLinks* links) {
    TdxBarInternalEntry::AddTo(links, ResourceStringText(dxSBAR_RIBBONADDTAB),
                               [ribbon = ObjectLink(ribbon)] {
                                 if (ribbon) AddTab(ribbon.Get());
                               });
    if (canDelete)
      TdxBarInternalEntry::AddTo(links, ResourceStringText(dxSBAR_RIBBONDELETETAB), DeleteSelected);
    AddGroupEntries(links, shown, true);
  });
}

void ShowGroupDesignMenu(TdxRibbonTabGroup* shown) {
  OpenRibbonMenu(shown->Tab()->Ribbon(), [&](TdxBarItemLinks* links) {
    AddGroupEntries(links, shown->Tab(), false);
    TdxBarInternalEntry::AddTo(links, ResourceStringText(dxSBAR_RIBBONDELETEGROUP), DeleteSelected,
                               true);
  });
}
