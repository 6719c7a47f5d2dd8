#pragma once

class TdxRibbonTab;
class TdxRibbonTabGroup;

// In a form that is being designed, a press on a tab selects it, and the right button offers to add
// tabs and groups. So it does between the groups, where the tab can't be deleted.
void PressDesignedTab(TdxRibbonTab* tab, bool isRightButton);
void ShowRibbonDesignMenu(TdxRibbonTab* tab, bool canDelete);
void ShowGroupDesignMenu(TdxRibbonTabGroup* group);
