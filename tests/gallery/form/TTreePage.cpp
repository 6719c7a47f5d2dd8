#include "TTreePage.h"

#include "TBitmap.h"
#include "TButton.h"
#include "TCanvas.h"
#include "TColorDialog.h"
#include "TCustomTreeView.h"
#include "TFontDialog.h"
#include "TImageList.h"
#include "TLabel.h"
#include "TPanel.h"

namespace {

// A satellite's round mark, in two colours.
TImageList* MakeMarks(TComponent* owner) {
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

}  // namespace

void TTreePage::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetCaption("Tree");
  Tree = New<TTreeView>(this);
  Tree->SetBounds(12, 12, 240, 240);
  Tree->SetParent(this);
  Tree->SetImages(MakeMarks(this));
  struct Branch {
    const char* name;
    std::vector<const char*> below;
  };
  for (const Branch& branch :
       std::initializer_list<Branch>{{"Astra", {"Astra 19.2E", "Astra 23.5E", "Astra 28.2E"}},
                                     {"Eutelsat", {"Hotbird 13E", "Eutelsat 7E", "Eutelsat 16E"}},
                                     {"Turksat", {"Turksat 42E"}},
                                     {"Nilesat 7W", {}}}) {
    TTreeNode* node = Tree->Items()->Add(nullptr, branch.name);
    for (const char* name : branch.below) {
      TTreeNode* satellite = Tree->Items()->AddChild(node, name);
      satellite->SetImageIndex(1);
      satellite->SetSelectedIndex(1);
      for (const char* band : {"Horizontal", "Vertical"}) Tree->Items()->AddChild(satellite, band);
    }
  }
  Tree->Items()->Item(0)->Expand(false);
  Tree->Items()->Item(1)->Expand(false);
  Tree->Items()->FindText("Eutelsat")->Expand(false);
  Tree->OnChange = TTVChangedEvent::Of<&TTreePage::NodeChosen>(this);

  chosen_ = New<TLabel>(this);
  chosen_->SetBounds(270, 16, 200, 17);
  chosen_->SetParent(this);
  sample_ = New<TPanel>(this);
  sample_->SetBounds(270, 84, 240, 60);
  sample_->SetBevelOuter(bvNone);
  sample_->SetBorderStyle(bsSingle);
  sample_->SetCaption("Sample");
  sample_->SetParent(this);
  const auto addButton = [this](const char* caption, int left, TNotifyEvent onClick) {
    auto* button = New<TButton>(this);
    button->SetBounds(left, 48, 100, 27);
    button->SetCaption(caption);
    button->SetParent(this);
    button->OnClick = onClick;
  };
  addButton("&Color...", 270, TNotifyEvent::Of<&TTreePage::ColorClick>(this));
  addButton("&Font...", 378, TNotifyEvent::Of<&TTreePage::FontClick>(this));
  Tree->SetSelected(Tree->Items()->Item(1));
}

void TTreePage::NodeChosen(TObject*, TTreeNode* node) {
  chosen_->SetCaption(node ? node->Text() : "");
}

void TTreePage::ColorClick(TObject*) {
  const auto dialog = MakeOwned<TColorDialog>(nullptr);
  dialog->SetColor(sample_->Color());
  if (dialog->Execute()) sample_->SetColor(dialog->Color());
}

void TTreePage::FontClick(TObject*) {
  const auto dialog = MakeOwned<TFontDialog>(nullptr);
  dialog->SetFont(sample_->Font());
  if (dialog->Execute()) sample_->SetFont(dialog->Font());
}
