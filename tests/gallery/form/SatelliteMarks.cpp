#include "SatelliteMarks.h"

#include "TBitmap.h"
#include "TCanvas.h"
#include "TImageList.h"
#include "TTreeNodes.h"

TImageList* MakeSatelliteMarks(TComponent* owner) {
  auto* images = New<TImageList>(owner);
  for (const TColor color : {0x00DE6F2F, 0x0046A52F}) {
    const auto mark = MakeOwned<TBitmap>();
    mark->SetWidth(16);
    mark->SetHeight(16);
    mark->Canvas()->Brush()->SetColor(clFuchsia);
    mark->Canvas()->FillRect({0, 0, 16, 16});
    mark->Canvas()->Brush()->SetColor(color);
    mark->Canvas()->Pen()->SetColor(color);
    mark->Canvas()->Ellipse(3, 3, 13, 13);
    images->AddMasked(mark.get(), clFuchsia);
  }
  return images;
}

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
