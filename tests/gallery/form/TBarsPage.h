#pragma once

#include "TPageControl.h"

class TLabel;
class TdxBarButton;
class TdxBarCombo;
class TdxBarEdit;
class TdxBarItemLinks;
class TdxBarManager;
class TdxBarSubItem;

// Toolbars and menus; what was clicked last is told below them.
class TBarsPage : public TTabSheet {
  CLASS(TBarsPage, TTabSheet)
 public:
  void Create(TComponent* owner) override;

  TdxBarManager* Manager = nullptr;
  TdxBarSubItem* File = nullptr;
  TdxBarButton* Open = nullptr;
  TdxBarEdit* Find = nullptr;
  TdxBarCombo* Satellite = nullptr;
  TLabel* Done = nullptr;

 private:
  TdxBarButton* AddButton(TdxBarItemLinks* links, const char* caption);
  void ItemClick(TObject* sender);
  void FieldChange(TObject* sender);
};
