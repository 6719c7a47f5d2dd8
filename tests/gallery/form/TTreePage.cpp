#include "TTreePage.h"

#include "PolarityImages.h"
#include "SatelliteNodes.h"
#include "TButton.h"
#include "TColorDialog.h"
#include "TCustomTreeView.h"
#include "TFontDialog.h"
#include "TLabel.h"
#include "TPanel.h"

void TTreePage::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetCaption("Tree");
  Tree = New<TTreeView>(this);
  Tree->SetBounds(12, 12, 240, 240);
  Tree->SetParent(this);
  Tree->SetImages(MakePolarityImages(this, 16));
  AddSatellites(Tree->Items());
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
