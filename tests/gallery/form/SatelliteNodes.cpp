#include "SatelliteNodes.h"

#include "TTreeNodes.h"

void AddSatellites(TTreeNodes* nodes) {
  struct Branch {
    const char* name;
    std::vector<const char*> below;
  };
  for (const Branch& branch :
       std::initializer_list<Branch>{{"Astra", {"Astra 19.2E", "Astra 23.5E", "Astra 28.2E"}},
                                     {"Eutelsat", {"Hotbird 13E", "Eutelsat 7E", "Eutelsat 16E"}},
                                     {"Turksat", {"Turksat 42E"}},
                                     {"Nilesat 7W", {}}}) {
    TTreeNode* node = nodes->Add(nullptr, branch.name);
    for (const char* name : branch.below) {
      TTreeNode* satellite = nodes->AddChild(node, name);
      satellite->SetImageIndex(1);
      satellite->SetSelectedIndex(1);
      for (const char* band : {"Horizontal", "Vertical"}) nodes->AddChild(satellite, band);
    }
  }
}
