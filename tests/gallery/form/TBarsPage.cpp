#include "TBarsPage.h"

#include "PolarityImages.h"
#include "TLabel.h"
#include "TMenuItem.h"
#include "TdxBar.h"
#include "TdxBarButton.h"
#include "TdxBarCombo.h"
#include "TdxBarItemLinks.h"
#include "TdxBarLargeButton.h"
#include "TdxBarListItem.h"
#include "TdxBarManager.h"
#include "TdxBarManagerCategories.h"
#include "TdxBarPopupMenu.h"
#include "TdxBarPopupMenuLinks.h"
#include "TdxBarSubItem.h"

void TBarsPage::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetCaption("Bars");
  Manager = New<TdxBarManager>(this);
  Manager->SetStyle(bmsXP);
  Manager->ImageOptions()->SetImages(MakePolarityImages(this, 16));
  Manager->ImageOptions()->SetLargeImages(Manager->ImageOptions()->Images());
  AddMenuBar();
  AddTools();
  AddFields();
  AddOthers();
  AddCategories();
  Done = New<TLabel>(this);
  Done->SetBounds(120, 120, 200, 17);
  Done->SetParent(this);
}

TdxBar* TBarsPage::AddBar(const char* caption, TdxBarDockingStyle place) {
  TdxBar* bar = Manager->Bars()->Add();
  bar->SetCaption(caption);
  bar->SetRow(Manager->Bars()->ItemCount() - 1);
  bar->SetDockingStyle(place);
  return bar;
}

TdxBarButton* TBarsPage::AddButton(TdxBarItemLinks* links, const char* caption, int image) {
  auto* button = New<TdxBarButton>(this);
  button->SetCaption(caption);
  button->SetImageIndex(image);
  button->OnClick = TNotifyEvent::Of<&TBarsPage::ItemClick>(this);
  links->AddItem(button);
  return button;
}

TdxBarSubItem* TBarsPage::AddMenu(TdxBarItemLinks* links, const char* caption) {
  auto* menu = New<TdxBarSubItem>(this);
  menu->SetCaption(caption);
  links->AddItem(menu);
  return menu;
}

void TBarsPage::AddMenuBar() {
  TdxBar* bar = AddBar("Menu");
  bar->SetIsMainMenu(true);
  File = AddMenu(bar->ItemLinks(), "F&ile");
  AddButton(File->ItemLinks(), "&New", 0);
  AddButton(File->ItemLinks(), "&Open...")->SetShortCut(ShortCut('O', {ssCtrl}));
  AddButton(File->ItemLinks(), "&Save", 1);
  TdxBarSubItem* recent = AddMenu(File->ItemLinks(), "&Recent");
  recent->GetLink(0)->SetBeginGroup(true);
  for (const char* caption : {"Astra 19.2E", "Hotbird 13E"})
    AddButton(recent->ItemLinks(), caption);
  Looks = New<TdxBarListItem>(this);
  for (const char* look : {"Standard", "Enhanced", "Flat", "Native", "Office"})
    Looks->Items()->Add(look);
  Looks->SetShowCheck(true);
  Looks->SetItemIndex(bmsXP);
  Looks->OnClick = TNotifyEvent::Of<&TBarsPage::LookClick>(this);
  TdxBarSubItem* view = AddMenu(bar->ItemLinks(), "&View");
  view->ItemLinks()->AddItem(Looks);
  // Pulled off by its upper edge, the menu becomes a toolbar.
  AddBar("Looks", dsNone)->ItemLinks()->AddItem(Looks);
  view->SetDetachable(true);
  view->SetDetachingBar(Manager->Bars()->ItemCount() - 1);
  Manager->SetShowCloseButton(true);
  Manager->OnCloseButtonClick = TNotifyEvent::Of<&TBarsPage::CloseClick>(this);
  bar->SetVisible(true);
}

void TBarsPage::AddTools() {
  TdxBar* bar = AddBar("Tools");
  Open = AddButton(bar->ItemLinks(), "Open");
  AddButton(bar->ItemLinks(), "Save", 1);
  AddButton(bar->ItemLinks(), "Not now")->SetEnabled(false);
  auto* down = AddButton(bar->ItemLinks(), "Stays down");
  down->SetButtonStyle(bsChecked);
  down->SetDown(true);
  down->GetLink(0)->SetBeginGroup(true);
  for (const char* caption : {"H", "V"}) {
    TdxBarButton* band = AddButton(bar->ItemLinks(), caption);
    band->SetButtonStyle(bsChecked);
    band->SetGroupIndex(1);
    band->SetDown(*caption == 'H');
  }
  auto* menu = New<TdxBarPopupMenu>(this);
  for (const char* caption : {"As a list", "As a chart"}) AddButton(menu->ItemLinks(), caption);
  TdxBarButton* show = AddButton(bar->ItemLinks(), "Show", 0);
  show->SetButtonStyle(bsDropDown);
  show->SetDropDownMenu(menu);
  show->SetPaintStyle(psCaptionGlyph);
  Manager->PopupMenuLinks()->Add();
  Manager->PopupMenuLinks()->Item(0)->SetPopupMenu(menu);
  Manager->PopupMenuLinks()->Item(0)->SetControl(this);
  bar->SetVisible(true);
}

void TBarsPage::AddFields() {
  TdxBar* bar = AddBar("Fields");
  Find = New<TdxBarEdit>(this);
  Find->SetCaption("Find");
  Satellite = New<TdxBarCombo>(this);
  Satellite->SetCaption("Satellite");
  for (const char* entry : {"Astra 19.2E", "Hotbird 13E", "Eutelsat 9E", "Express 80E"})
    Satellite->Items()->Add(entry);
  Satellite->SetItemIndex(0);
  for (TdxBarEdit* field : {Find, static_cast<TdxBarEdit*>(Satellite)}) {
    field->SetShowCaption(true);
    field->OnChange = TNotifyEvent::Of<&TBarsPage::FieldChange>(this);
    bar->ItemLinks()->AddItem(field);
  }
  bar->SetVisible(true);
  File->ItemLinks()->AddItem(Find)->SetBeginGroup(true);
}

// One at the side, and one that has no room for all.
void TBarsPage::AddOthers() {
  TdxBar* side = AddBar("Marks", dsLeft);
  AddButton(side->ItemLinks(), "First", 0);
  AddButton(side->ItemLinks(), "Second", 1);
  AddButton(side->ItemLinks(), "Turned")->GetLink(0)->SetBeginGroup(true);
  side->SetVisible(true);
  TdxBar* many = AddBar("Transponders", dsBottom);
  for (int i = 0; i < 12; ++i)
    AddButton(many->ItemLinks(), (std::to_string(10744 + 39 * i) + " MHz").c_str());
  many->SetVisible(true);
  // The menu of a dock shows it.
  TdxBar* large = AddBar("Large buttons", dsNone);
  for (const char* caption : {"Read", "Write"}) {
    auto* button = New<TdxBarLargeButton>(this);
    button->SetCaption(caption);
    button->SetLargeImageIndex(*caption == 'W');
    button->OnClick = TNotifyEvent::Of<&TBarsPage::ItemClick>(this);
    large->ItemLinks()->AddItem(button);
  }
  large->SetFloatLeft(300);
  large->SetFloatTop(300);
}

// Where people find the commands when they customize the bars.
void TBarsPage::AddCategories() {
  Manager->Categories()->Put(0, "File");
  for (const char* category : {"Tools", "Fields"}) Manager->Categories()->Add(category);
  TdxBarItemLinks* const categories[] = {File->ItemLinks(),
                                         Manager->BarByCaption("Tools")->ItemLinks(),
                                         Manager->BarByCaption("Fields")->ItemLinks()};
  for (int category = 0; category < 3; ++category)
    for (int i = 0; i < categories[category]->Count(); ++i)
      categories[category]->Item(i)->Item()->SetCategory(category);
}

void TBarsPage::ItemClick(TObject* sender) {
  Done->SetCaption(static_cast<TdxBarItem*>(sender)->Caption());
}

void TBarsPage::CloseClick(TObject*) {
  Done->SetCaption("Close");
}

void TBarsPage::LookClick(TObject*) {
  Manager->SetStyle(static_cast<TdxBarManagerStyle>(Looks->ItemIndex()));
}

void TBarsPage::FieldChange(TObject* sender) {
  Done->SetCaption(static_cast<TdxBarEdit*>(sender)->Text());
}
