#pragma once

class TdxBarControl;
class TdxBarItemLinks;

// An entry behind a toolbar's mark, with a menu in which people choose what the toolbar shows.
void AddQuickCustomizeEntry(TdxBarControl* toolbar, TdxBarItemLinks* links);
