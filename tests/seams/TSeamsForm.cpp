#include "TSeamsForm.h"

#include "BarItemRegistry.h"
#include "ClassRegistry.h"
#include "EditRegistry.h"
#include "EventHearing.h"
#include "FormText.h"
#include "ObjectLink.h"
#include "PublishedParts.h"
#include "TAction.h"
#include "TAreaSeries.h"
#include "TChart.h"
#include "TPopupMenu.h"
#include "TSeriesMarks.h"
#include "TcxButton.h"
#include "TcxCheckBox.h"
#include "TcxComboBox.h"
#include "TcxDateEdit.h"
#include "TcxEditStyle.h"
#include "TcxImageList.h"
#include "TcxMemo.h"
#include "TcxPageControl.h"
#include "TcxSpinEdit.h"
#include "TcxStyle.h"
#include "TdxBar.h"
#include "TdxBarApplicationMenu.h"
#include "TdxBarButton.h"
#include "TdxBarCombo.h"
#include "TdxBarControlContainerItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPopupMenu.h"
#include "TdxBarPopupMenuLinks.h"
#include "TdxBarSubItem.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonApplicationButton.h"
#include "TdxRibbonQuickAccessToolbar.h"
#include "TdxRibbonStatusBar.h"
#include "TdxRibbonTab.h"
#include "TdxStatusBarToolbarPanelStyle.h"
#include "cxGrid.h"

std::span<const Published> TSeamsForm::PublishedItems() {
  static constexpr Published items[] = {METHOD(Hear)};
  return items;
}

void TSeamsForm::Fill(Kind kind, Content content) {
  static int count = 0;
  SetName("Seams" + std::to_string(100 + ++count % 900));
  New<TdxBarManager>(this)->SetName("Manager");
  AddSettings();
  if (kind != Plain) kind == WithMenu ? AddBars() : AddRibbon(kind == WithOwnCaption);
  AddContent(content);
  TakeSettings(this);
  Follow();
}

std::string TSeamsForm::Describe() {
  if (!Manager()) return DescribeForm(this);
  std::string text;
  InOneUpdate(Manager(), [&] {
    for (int i = 0; i < ComponentCount(); ++i)
      if (const auto* item = Cast<TdxBarControlContainerItem>(Components(i));
          item && item->Control())
        item->Control()->SetParent(this);
    text = DescribeForm(this);
  });
  return text;
}

TdxBarManager* TSeamsForm::Manager() {
  return Cast<TdxBarManager>(FindComponent("Manager"));
}

void TSeamsForm::Follow() {
  Follow(this);
  for (int i = 0; i < ComponentCount(); ++i) Follow(Components(i));
}

void TSeamsForm::Follow(TObject* part) {
  const MethodValue hear = TNotifyEvent::Of<&TSeamsForm::Hear>(this).ToMethodValue();
  ForPublished(part, [&](TObject* object, const Published& item) {
    if (item.kind != PropertyKind::Event) return;
    if (item.signature == hear.signature)
      item.set(*object, hear);
    else if (hearsAll)
      item.set(*object, HearingOf(item, this));
  });
}

void TSeamsForm::AddSettings() {
  auto* images = Make<TcxImageList>();
  images->SetName("Images");
  const auto picture = MakeOwned<TBitmap>();
  picture->SetSize(16, 16);
  picture->Canvas()->Brush()->SetColor(clNavy);
  picture->Canvas()->FillRect({2, 2, 14, 14});
  images->AddMasked(picture.get(), clWhite);
  auto* style = Make<TcxStyle>();
  style->SetName("Style");
  style->SetColor(clInfoBk);
  Make<TcxEditStyleController>()->SetName("Look");
  auto* list = Make<TActionList>();
  auto* action = Make<TAction>();
  action->SetName("Action");
  action->SetCaption("&Do");
  action->SetActionList(list);
  auto* menu = Make<TPopupMenu>();
  menu->SetName("Menu");
  auto* entry = Make<TMenuItem>();
  entry->SetCaption("Entry");
  menu->Items()->Add(entry);
}

void TSeamsForm::TakeSettings(TSeamsForm* from) {
  std::vector<ObjectLink<TComponent>> settings;
  for (const char* name : {"Images", "Style", "Look", "Action", "Menu"})
    if (TComponent* setting = from->FindComponent(name)) settings.emplace_back(setting);
  const auto take = [&](TObject* object, const Published& item) {
    if (item.name == "ImageIndex") item.set(*object, std::int64_t{0});
    if (item.kind != PropertyKind::Component) return;
    for (const auto& setting : settings) try {
        if (setting && !object->IsDying())
          return item.set(*object, static_cast<TObject*>(setting.Get()));
      } catch (const Exception&) {  // none for this property
      }
  };
  const Alive alive(this);
  for (int i = 0; alive && i < ComponentCount(); ++i) ForPublished(Components(i), take);
}

template <class T>
T* TSeamsForm::Make() {
  T* made = New<T>(this);
  if (made->Name().empty()) made->SetName("Part" + std::to_string(ComponentCount()));
  return made;
}

template <class T>
T* TSeamsForm::Put(TWinControl* parent, int left, int top, int width, int height) {
  T* control = Make<T>();
  control->SetBounds(left, top, width, height);
  control->SetParent(parent);
  return control;
}

TdxBar* TSeamsForm::AddBar(const char* caption) {
  TdxBar* bar = Manager()->Bars()->Add();
  bar->SetCaption(caption);
  return bar;
}

void TSeamsForm::AddCommands(TdxBarItemLinks* links) {
  for (const char* caption : {"&Read", "&Write", "Erase"}) {
    auto* button = Make<TdxBarButton>();
    button->SetCaption(caption);
    links->AddItem(button);
  }
  auto* more = Make<TdxBarSubItem>();
  more->SetCaption("&More");
  for (const char* caption : {"First", "Second"}) {
    auto* button = Make<TdxBarButton>();
    button->SetCaption(caption);
    more->ItemLinks()->AddItem(button);
  }
  links->AddItem(more);
}

void TSeamsForm::AddFields(TdxBarItemLinks* links) {
  links->AddItem(Make<TdxBarEdit>());
  auto* combo = Make<TdxBarCombo>();
  for (const char* text : {"Astra", "Hotbird"}) combo->Items()->Add(text);
  links->AddItem(combo);
  auto* place = Make<TdxBarControlContainerItem>();
  auto* field = Put<TcxComboBox>(this, 0, 0, 80, 21);
  field->SetAutoSize(false);
  for (const char* text : {"H", "V"}) field->Properties()->Items()->Add(text);
  place->SetControl(field);
  links->AddItem(place);
}

void TSeamsForm::AddItemsOfAllKinds(TdxBarItemLinks* links) {
  for (const auto& kind : OfferedBarItemClasses()) {
    TdxBarItem* item = kind.New(this);
    item->SetName("Part" + std::to_string(ComponentCount()));
    item->SetCaption(std::string(kind.Name().substr(6)));
    // A separator has its place in menus.
    std::string error;
    if (links->CanContainItem(item, error)) links->AddItem(item);
  }
}

void TSeamsForm::AddApplicationMenu(TdxCustomRibbon* ribbon) {
  auto* menu = Make<TdxBarApplicationMenu>();
  AddCommands(menu->ItemLinks());
  menu->ExtraPaneItems()->Add()->SetText("Astra.db");
  menu->Buttons()->Add()->SetItem(Cast<TdxBarButton>(menu->ItemLinks()->Item(0)->Item()));
  ribbon->ApplicationButton()->SetMenu(menu);
}

void TSeamsForm::AddStatusBar(TdxCustomRibbon* ribbon) {
  auto* status = Make<TdxRibbonStatusBar>();
  status->SetParent(this);
  status->SetRibbon(ribbon);
  status->Panels()->Add()->SetText("Ready");
  TdxStatusBarPanel* panel = status->Panels()->Add();
  panel->SetPanelStyleClass(TdxStatusBarToolbarPanelStyle::Class());
  TdxBar* bar = AddBar("Status");
  AddCommands(bar->ItemLinks());
  bar->SetVisible(true);
  static_cast<TdxStatusBarToolbarPanelStyle*>(panel->PanelStyle())->SetToolbar(bar);
}

void TSeamsForm::AddRibbon(bool paintsCaption) {
  auto* ribbon = Make<TdxCustomRibbon>();
  ribbon->SetBarManager(Manager());
  ribbon->SetParent(this);
  AddApplicationMenu(ribbon);
  AddStatusBar(ribbon);
  for (const char* caption : {"&Home", "Mete&r"}) {
    TdxRibbonTab* tab = ribbon->Tabs()->Add();
    tab->SetCaption(caption);
    for (const bool isFields : {false, true}) {
      TdxBar* bar = AddBar(isFields ? "Fields" : "Commands");
      isFields ? AddFields(bar->ItemLinks()) : AddCommands(bar->ItemLinks());
      if (isFields && ribbon->TabCount() == 2) AddItemsOfAllKinds(bar->ItemLinks());
      tab->Groups()->AddGroup()->SetToolBar(bar);
      bar->SetVisible(true);
    }
  }
  TdxBar* quick = AddBar("Quick");
  AddCommands(quick->ItemLinks());
  ribbon->QuickAccessToolbar()->SetToolbar(quick);
  quick->SetVisible(true);
  ribbon->SetSupportNonClientDrawing(paintsCaption);
}

void TSeamsForm::AddBars() {
  constexpr TdxBarDockingStyle places[] = {dsTop, dsTop, dsTop, dsLeft, dsNone};
  for (int i = 0; i < 5; ++i) {
    TdxBar* bar = AddBar(("Bar " + std::to_string(i)).c_str());
    bar->SetIsMainMenu(i == 0);
    i % 2 ? AddFields(bar->ItemLinks()) : AddCommands(bar->ItemLinks());
    if (i == 1) AddItemsOfAllKinds(bar->ItemLinks());
    bar->SetRow(i);
    bar->SetFloatLeft(500);
    bar->SetFloatTop(400);
    bar->SetDockingStyle(places[i]);
    bar->SetVisible(true);
  }
}

void TSeamsForm::AddContent(Content content) {
  switch (content) {
    case Everything:
      return AddPages({&TSeamsForm::AddGrid, &TSeamsForm::AddChart, &TSeamsForm::AddEditors,
                       &TSeamsForm::AddEditorsOfAllKinds});
    case Little:
      return AddPages({&TSeamsForm::AddEditors, &TSeamsForm::AddEditors});
    case Grid:
      return AddGrid(this);
    case Chart:
      AddChart(this);
      return AddMarksAndTitles();
    case Editors:
      return AddEditorsOfAllKinds(this);
  }
}

void TSeamsForm::AddPages(std::initializer_list<Filling> all) {
  auto* pages = Make<TcxPageControl>();
  pages->SetAlign(alClient);
  pages->SetParent(this);
  for (const Filling fill : all) {
    auto* page = Make<TcxTabSheet>();
    page->SetCaption("Page");
    page->SetPageControl(pages);
    (this->*fill)(page);
  }
  pages->SetActivePage(pages->Pages(0));
}

void TSeamsForm::AddGrid(TWinControl* page) {
  auto* grid = Put<TcxGrid>(page, 0, 0, 300, 200);
  grid->SetAlign(alClient);
  auto* view = Make<TcxGridTableView>();
  grid->AddChildComponent(view);
  auto* level = Make<TcxGridLevel>();
  grid->AddChildComponent(level);
  level->SetGridView(view);
  TcxRegisteredClasses* kinds = EditPropertiesClassRegistry();
  for (int i = 0; i < kinds->ClassCount(); ++i) {
    auto* column = view->CreateColumn();
    column->SetPropertiesClass(kinds->ClassAt(i).As<TcxCustomEditProperties>());
    if (auto* combo = Cast<TcxComboBoxProperties>(column->GetProperties()))
      combo->Items()->Add("7");
  }
  view->DataController()->SetRecordCount(20);
  auto* menu = Make<TdxBarPopupMenu>();
  AddCommands(menu->ItemLinks());
  Manager()->PopupMenuLinks()->Add();
  Manager()->PopupMenuLinks()->Item(0)->SetPopupMenu(menu);
  Manager()->PopupMenuLinks()->Item(0)->SetControl(grid);
}

void TSeamsForm::AddChart(TWinControl* page) {
  auto* chart = Put<TChart>(page, 0, 0, 300, 200);
  chart->SetAlign(alClient);
  auto* series = Make<TAreaSeries>();
  series->SetParentChart(chart);
  for (const double value : {3, 1, 4, 1, 5}) series->AddPoint(value);
}

void TSeamsForm::AddMarksAndTitles() {
  auto* chart = Find<TChart>();
  chart->Title()->Text()->SetText("Spectrum");
  chart->BottomAxis()->Title()->SetCaption("MHz");
  chart->Legend()->Title()->Text()->SetText("Series");
  chart->Legend()->SetCheckBoxes(true);
  auto* series = Find<TAreaSeries>();
  series->Marks()->SetVisible(true);
}

void TSeamsForm::AddEditors(TWinControl* page) {
  Put<TcxDateEdit>(page, 10, 10, 120, 21);
  Put<TcxComboBox>(page, 10, 40, 120, 21)->Properties()->Items()->Add("V");
  Put<TcxSpinEdit>(page, 10, 70, 120, 21);
  Put<TcxCheckBox>(page, 10, 100, 120, 21);
  Put<TcxMemo>(page, 140, 10, 150, 80);
  Put<TcxButton>(page, 140, 100, 90, 25);
}

void TSeamsForm::AddEditorsOfAllKinds(TWinControl* page) {
  TcxRegisteredClasses* kinds = EditPropertiesClassRegistry();
  for (int i = 0; i < kinds->ClassCount(); ++i) {
    auto* edit = kinds->ClassAt(i).As<TcxCustomEditProperties>()->GetContainerClass().New(this);
    edit->SetName("Part" + std::to_string(ComponentCount()));
    edit->SetBounds(10 + i % 4 * 130, 5 + i / 4 * 50, 120, 45);
    edit->SetParent(page);
  }
}

void TSeamsForm::AddAllClasses() {
  auto* page = Make<TcxTabSheet>();
  page->SetCaption("All");
  page->SetPageControl(Find<TcxPageControl>());
  int count = 0;
  for (const ClassRef<TPersistent> kind : std::vector(RegisteredClasses())) {
    const bool isPart = kind.InheritsFrom(TComponent::Class()) && kind != TdxBar::Class() &&
                        !kind.InheritsFrom(TCustomForm::Class());
    if (!isPart) continue;
    try {
      TComponent* made = kind.As<TComponent>().New(this);
      if (made->Name().empty()) made->SetName("Other" + std::to_string(ComponentCount()));
      auto* control = Cast<TControl>(made);
      if (!control) continue;
      control->SetBounds(5 + count % 10 * 52, 5 + count / 10 * 40, 50, 38);
      ++count;
      control->SetParent(page);
    } catch (const Exception&) {  // one that is alone in its form, or has a place of its own
    }
  }
}
