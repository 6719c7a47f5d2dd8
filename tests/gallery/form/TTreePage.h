#pragma once

#include "TPageControl.h"

class TLabel;
class TPanel;
class TTreeView;

// A tree, and the dialogs for colours and fonts.
class TTreePage : public TTabSheet {
  CLASS(TTreePage, TTabSheet)
 public:
  void Create(TComponent* owner) override;
  TTreeView* Tree = nullptr;

 private:
  void NodeChosen(TObject* sender, class TTreeNode* node);
  void ColorClick(TObject* sender);
  void FontClick(TObject* sender);
  TLabel* chosen_ = nullptr;
  TPanel* sample_ = nullptr;
};
