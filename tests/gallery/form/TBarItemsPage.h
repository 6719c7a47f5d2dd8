#pragma once

#include "TPageControl.h"

class TComboBox;
class TImageList;
class TLabel;
class TdxBar;
class TdxBarItem;
class TdxBarItemLinks;
class TdxBarManager;
class TdxBarSubItem;

// Every kind of item that comes with the ribbon, on toolbars and in a menu, in any look.
class TBarItemsPage : public TTabSheet {
  CLASS(TBarItemsPage, TTabSheet)
 public:
  void Create(TComponent* owner) override;
  TdxBarManager* Manager = nullptr;
  TdxBarSubItem* Menu = nullptr;  // all of them
  std::vector<TdxBarItem*> Items;

 private:
  TdxBar* AddBar(const char* caption);
  // On a bar and in the menu.
  template <class Item>
  Item* Add(TdxBar* bar, const char* caption);
  void AddTexts(TdxBar* bar);
  void AddFields(TdxBar* bar);
  void AddChoices(TdxBar* bar);
  void AddLists(TdxBar* bar);
  void AddLookChoice();
  void LookChosen(TObject* sender);
  void ItemChanged(TObject* sender);

  TdxBar* menuBar_ = nullptr;
  TComboBox* look_ = nullptr;
  TLabel* changed_ = nullptr;
};
