#pragma once

#include <vector>

#include "Variant.h"

class TcxCustomDataController;
class TcxCustomDataField;
class TcxDataGroups;
class TcxDataSelection;

// Which group rows were expanded and selected, kept by the groups' values while the group rows are
// built anew.
class TcxGroupStates {
 public:
  void Save(const TcxDataGroups& groups, const TcxDataSelection& selection, bool saveExpanded);
  // Finds the groups again. Selected rows of groups that are gone leave the selection; when other
  // fields are grouped now, all do. Row indexes are not up to date afterwards.
  void Restore(const TcxCustomDataController& controller, TcxDataGroups& groups,
               TcxDataSelection& selection);

 private:
  struct Entry {
    int parent;  // -1 at the top
    Variant value;
    bool expanded;
    bool selected;
  };
  int Compare(const TcxCustomDataController& controller, int parent, const Variant& value,
              const Entry& entry) const;
  int Find(const TcxCustomDataController& controller, int parent, const Variant& value) const;

  std::vector<TcxCustomDataField*> levelFields_;
  std::vector<Entry> entries_;
  std::vector<int> order_;  // of the entries, by parent and value
};
