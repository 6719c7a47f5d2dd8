#include "TBarItemsPage.h"

#include "PolarityImages.h"
#include "SatelliteNodes.h"
#include "TComboBox.h"
#include "TCustomEdit.h"
#include "TLabel.h"
#include "TdxBar.h"
#include "TdxBarButton.h"
#include "TdxBarColorCombo.h"
#include "TdxBarControlContainerItem.h"
#include "TdxBarDateCombo.h"
#include "TdxBarFontNameCombo.h"
#include "TdxBarImageCombo.h"
#include "TdxBarInPlaceSubItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarMRUListItem.h"
#include "TdxBarManager.h"
#include "TdxBarSpinEdit.h"
#include "TdxBarStatic.h"
#include "TdxBarToolbarsListItem.h"
#include "TdxBarTreeViewCombo.h"

namespace {
constexpr const char* kBarLooks[] = {"Standard", "Enhanced", "Flat", "Native", "Office"};
}

void TBarItemsPage::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetCaption("Items");
  Manager = New<TdxBarManager>(this);
  Manager->SetStyle(bmsXP);
  menuBar_ = AddBar("Menu");
  Menu = New<TdxBarSubItem>(this);
  Menu->SetCaption("&All items");
  menuBar_->ItemLinks()->AddItem(Menu);
  AddTexts(AddBar("Texts"));
  AddFields(AddBar("Fields"));
  AddChoices(AddBar("Choices"));
  AddLists(menuBar_);
  AddLookChoice();
}

TdxBar* TBarItemsPage::AddBar(const char* caption) {
  TdxBar* bar = Manager->Bars()->Add();
  bar->SetCaption(caption);
  bar->SetRow(Manager->Bars()->ItemCount() - 1);
  bar->SetDockingStyle(dsTop);
  bar->SetVisible(true);
  return bar;
}

template <class Item>
Item* TBarItemsPage::Add(TdxBar* bar, const char* caption) {
  auto* item = New<Item>(this);
  item->SetCaption(caption);
  bar->ItemLinks()->AddItem(item);
  Menu->ItemLinks()->AddItem(item);
  if constexpr (std::is_base_of_v<TdxBarWindowItem, Item>) {
    item->SetShowCaption(true);
    item->OnChange = TNotifyEvent::Of<&TBarItemsPage::ItemChanged>(this);
  }
  Items.push_back(item);
  return item;
}

void TBarItemsPage::AddTexts(TdxBar* bar) {
  auto* satellite = Add<TdxBarStatic>(bar, "Astra 19.2E");
  satellite->SetBorderStyle(sbsLowered);
  satellite->SetAlignment(taLeftJustify);
  auto* reading = Add<TdxBarProgressItem>(bar, "Reading");
  reading->SetAlignment(taLeftJustify);
  reading->SetPosition(60);
  auto* name = New<TEdit>(this);
  name->SetName("SatelliteName");
  name->SetText("Any control");
  name->SetBounds(0, 0, 110, 23);
  Add<TdxBarControlContainerItem>(bar, "Name")->SetControl(name);
}

void TBarItemsPage::AddFields(TdxBar* bar) {
  auto* frequency = Add<TdxBarSpinEdit>(bar, "Frequency");
  frequency->SetPrefix(" MHz");
  frequency->SetMinValue(10700);
  frequency->SetMaxValue(12750);
  frequency->SetValue(10744);
  auto* color = Add<TdxBarColorCombo>(bar, "Colour");
  color->SetShowAutoColor(true);
  color->SetShowCustomColorButton(true);
  color->SetColor(clBlue);
  color->SetWidth(130);
  Add<TdxBarFontNameCombo>(bar, "Font")->SetText("Carlito");
}

void TBarItemsPage::AddChoices(TdxBar* bar) {
  auto* date = Add<TdxBarDateCombo>(bar, "Date");
  date->SetDate(EncodeDate(2026, 3, 5));
  date->SetWidth(130);
  TImageList* marks = MakePolarityImages(this, 16);
  auto* tree = Add<TdxBarTreeViewCombo>(bar, "Satellite");
  tree->TreeView()->SetImages(marks);
  AddSatellites(tree->TreeView()->Items());
  tree->SetText("Hotbird 13E");
  tree->SetWidth(130);
  auto* images = Add<TdxBarImageCombo>(bar, "Band");
  images->SetImages(marks);
  for (const char* band : {"Horizontal", "Vertical"}) {
    images->Items()->Add(band);
    images->SetImageIndexes(images->Items()->Count() - 1, images->Items()->Count() - 1);
  }
  images->SetItemIndex(0);
}

void TBarItemsPage::AddLists(TdxBar* bar) {
  Add<TdxBarToolbarsListItem>(bar, "&Toolbars");
  auto* more = Add<TdxBarInPlaceSubItem>(bar, "More");
  for (const char* caption : {"First", "Second"}) {
    auto* button = New<TdxBarButton>(this);
    button->SetCaption(caption);
    more->ItemLinks()->AddItem(button);
  }
  auto* recent = New<TdxBarMRUListItem>(this);
  recent->SetCaption("Recent");
  for (const char* file : {"/home/user/satellites/europe/spring/default.azd", "test.azd"})
    recent->Items()->Add(file);
  Menu->ItemLinks()->AddItem(recent)->SetBeginGroup(true);
  Items.push_back(recent);
}

// --- Looks ---

void TBarItemsPage::AddLookChoice() {
  look_ = New<TComboBox>(this);
  look_->SetBounds(12, 190, 120, 25);
  look_->SetParent(this);
  for (const char* look : kBarLooks) look_->Items()->Add(look);
  look_->SetItemIndex(bmsXP);
  look_->OnChange = TNotifyEvent::Of<&TBarItemsPage::LookChosen>(this);
  changed_ = New<TLabel>(this);
  changed_->SetBounds(150, 194, 400, 17);
  changed_->SetParent(this);
}

void TBarItemsPage::LookChosen(TObject*) {
  Manager->SetStyle(static_cast<TdxBarManagerStyle>(look_->ItemIndex()));
}

void TBarItemsPage::ItemChanged(TObject* sender) {
  auto* item = static_cast<TdxBarWindowItem*>(sender);
  if (changed_) changed_->SetCaption(item->Caption() + ": " + item->Text());
}
