#include "TBarsPage.h"

#include "TLabel.h"
#include "TdxBar.h"
#include "TdxBarButton.h"
#include "TdxBarCombo.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarManagerCategories.h"
#include "TdxBarSubItem.h"

void TBarsPage::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetCaption("Bars");
  Manager = New<TdxBarManager>(this);
  Manager->SetStyle(bmsXP);

  const auto addBar = [this](const char* caption) {
    TdxBar* bar = Manager->Bars()->Add();
    bar->SetCaption(caption);
    bar->SetRow(Manager->Bars()->ItemCount() - 1);
    bar->SetDockingStyle(dsTop);
    return bar;
  };
  TdxBar* menu = addBar("Menu");
  File = New<TdxBarSubItem>(this);
  File->SetCaption("F&ile");
  menu->ItemLinks()->AddItem(File);
  for (const char* caption : {"&New", "&Open...", "&Save"}) AddButton(File->ItemLinks(), caption);
  auto* recent = New<TdxBarSubItem>(this);
  recent->SetCaption("&Recent");
  File->ItemLinks()->AddItem(recent)->SetBeginGroup(true);
  for (const char* caption : {"Astra 19.2E", "Hotbird 13E"})
    AddButton(recent->ItemLinks(), caption);
  menu->SetVisible(true);

  TdxBar* tools = addBar("Tools");
  Open = AddButton(tools->ItemLinks(), "Open");
  AddButton(tools->ItemLinks(), "Save");
  AddButton(tools->ItemLinks(), "Not now")->SetEnabled(false);
  auto* down = AddButton(tools->ItemLinks(), "Stays down");
  down->SetButtonStyle(bsChecked);
  down->SetDown(true);
  down->GetLink(0)->SetBeginGroup(true);
  tools->SetVisible(true);

  TdxBar* fields = addBar("Fields");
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
    fields->ItemLinks()->AddItem(field);
  }
  fields->SetVisible(true);
  File->ItemLinks()->AddItem(Find)->SetBeginGroup(true);

  // Where people find the commands when they customize the bars.
  Manager->Categories()->Put(0, "File");
  for (const char* category : {"Tools", "Fields"}) Manager->Categories()->Add(category);
  TdxBarItemLinks* const categories[] = {File->ItemLinks(), tools->ItemLinks(),
                                         fields->ItemLinks()};
  for (int category = 0; category < 3; ++category)
    for (int i = 0; i < categories[category]->Count(); ++i)
      categories[category]->Item(i)->Item()->SetCategory(category);

  Done = New<TLabel>(this);
  Done->SetBounds(12, 120, 200, 17);
  Done->SetParent(this);
}

TdxBarButton* TBarsPage::AddButton(TdxBarItemLinks* links, const char* caption) {
  auto* button = New<TdxBarButton>(this);
  button->SetCaption(caption);
  button->OnClick = TNotifyEvent::Of<&TBarsPage::ItemClick>(this);
  links->AddItem(button);
  return button;
}

void TBarsPage::ItemClick(TObject* sender) {
  Done->SetCaption(static_cast<TdxBarItem*>(sender)->Caption());
}

void TBarsPage::FieldChange(TObject* sender) {
  Done->SetCaption(static_cast<TdxBarEdit*>(sender)->Text());
}
