#pragma once

class TdxBarItemLinks;

// An entry for each toolbar that people may show and hide, and one that opens the Customize window.
// Nothing while the bars are customized.
void FillWithToolbars(TdxBarItemLinks* links);
// Only where customizing is allowed.
void AddCustomizeEntry(TdxBarItemLinks* links, bool beginsGroup);
