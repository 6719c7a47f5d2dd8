#pragma once

#include "BarTypes.h"
#include "TPageControl.h"

class TLabel;
class TdxBar;
class TdxBarButton;
class TdxBarCombo;
class TdxBarEdit;
class TdxBarItemLinks;
class TdxBarListItem;
class TdxBarManager;
class TdxBarSubItem;

// Toolbars at the edges, menus and fields; what was clicked last is told between them. The menu
// "View" changes their look, a right click on the page opens a menu of its own.
class TBarsPage : public TTabSheet {
  CLASS(TBarsPage, TTabSheet)
 public:
  void Create(TComponent* owner) override;

  TdxBarManager* Manager = nullptr;
  TdxBarSubItem* File = nullptr;
  TdxBarListItem* Looks = nullptr;
  TdxBarButton* Open = nullptr;
  TdxBarEdit* Find = nullptr;
  TdxBarCombo* Satellite = nullptr;
  TLabel* Done = nullptr;

 private:
  TdxBar* AddBar(const char* caption, TdxBarDockingStyle place = dsTop);
  TdxBarButton* AddButton(TdxBarItemLinks* links, const char* caption, int image = -1);
  TdxBarSubItem* AddMenu(TdxBarItemLinks* links, const char* caption);
  void AddMenuBar();
  void AddTools();
  void AddFields();
  void AddOthers();
  void AddCategories();
  void LookClick(TObject* sender);
  void CloseClick(TObject* sender);
  void ItemClick(TObject* sender);
  void FieldChange(TObject* sender);
};
