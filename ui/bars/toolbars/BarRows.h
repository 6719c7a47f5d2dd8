#pragma once

#include <span>
#include <vector>

// Breaks the items of a toolbar into rows. Lengths are along the bar, thicknesses across it. It
// only adds what was measured before, so that trying many lengths is cheap.

struct BarRowItem {
  int length = 0;
  int thickness = 0;
  bool beginsGroup = false;
  bool endsRow = false;  // leaves no room behind it
};

struct BarRow {
  int first = 0;
  int end = 0;
  int length = 0;
  int thickness = 0;
  int gap = 0;  // between it and the row before, where it begins a group
};

struct BarRowRules {
  int available = 0;
  int groupGap = 0;
  // One that does not fit behind another goes to the next row as a whole.
  bool keepsGroups = true;
  // The first row is empty when not even its first item fits.
  bool cutsFirst = false;
};

// Else the first item of a row is always placed, however long it is.
std::vector<BarRow> BreakIntoRows(std::span<const BarRowItem> items, const BarRowRules& rules);
