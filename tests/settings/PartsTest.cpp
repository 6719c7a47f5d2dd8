#include "PartsTest.h"

#include <regex>

#include "ChartUnits.h"
#include "ClassRegistry.h"
#include "FormText.h"
#include "GridUnits.h"
#include "RibbonUnits.h"
#include "TChartSeries.h"
#include "TControl.h"
#include "TPageControl.h"
#include "TScreen.h"
#include "TStrings.h"
#include "TcxEditStyle.h"
#include "TcxGridColumn.h"
#include "TcxGridTableView.h"
#include "TcxPageControl.h"
#include "TdxBar.h"
#include "TdxBarApplicationMenu.h"
#include "TdxBarItem.h"
#include "TdxBarPopupMenu.h"
#include "TdxRibbonTab.h"
#include "UiControlUnits.h"

void PartsTest::SetUp() {
  ControlsTest::SetUp();
  expectErrors = true;
  grid_.emplace(GridUnits());
  controls_.emplace(UiControlUnits());
  chart_.emplace(ChartUnits());
  ribbon_.emplace(RibbonUnits());
}

void PartsTest::TearDown() {
  FreeForms();
  ribbon_.reset();
  chart_.reset();
  controls_.reset();
  grid_.reset();
  ControlsTest::TearDown();
}

void PartsTest::FreeForms() {
  while (Screen()->FormCount() > 0) Free(Screen()->Forms(0));
}

std::vector<ClassRef<TPersistent>> PartsTest::PartClasses() {
  std::vector<ClassRef<TPersistent>> classes = RegisteredClasses();
  std::erase_if(classes, [](const auto& each) {
    return !each.InheritsFrom(TComponent::Class()) || each.InheritsFrom(TCustomForm::Class());
  });
  return classes;
}

namespace {

// Where such a part lives, so that it can be seen.
struct Surroundings {
  TClass part;
  std::string_view before;
  std::string_view after;
};
const Surroundings* FindSurroundings(TClass part) {
  static constexpr std::string_view kManager =
      "Manager: TdxBarManager { Categories.Strings = ( \"1\" \"2\" \"3\" \"4\" )"
      " Button: TdxBarButton { Caption = \"Button\" Category = 0 Visible = ivAlways }";
  static const std::string manager = std::string(kManager) + "}";
  static const std::string item = std::string(kManager) +
                                  " Bar: TdxBar { DockingStyle = dsTop Visible = True ItemLinks "
                                  "= < { ItemName = \"Part\" } > }";
  static const std::string ribbon = manager + " Ribbon: TdxCustomRibbon { BarManager = Manager";
  static const Surroundings all[] = {
      {TdxBarItem::Class(), item, "}"},
      {TdxBar::Class(), kManager, "}"},
      {TdxBarPopupMenu::Class(), manager, ""},
      {TdxBarApplicationMenu::Class(), manager, ""},
      {TdxRibbonTab::Class(), ribbon, "}"},
      {TChartSeries::Class(), "Chart: TChart { Left = 20 Top = 20 Width = 260 Height = 160", "}"},
      {TcxGridTableView::Class(), "Grid: TcxGrid {", "Level: TcxGridLevel { GridView = Part } }"},
      {TcxGridColumn::Class(), "Grid: TcxGrid { View: TcxGridTableView {",
       "} Level: TcxGridLevel { GridView = View } }"},
      {TTabSheet::Class(), "Pages: TPageControl { Left = 20 Top = 20 Width = 200 Height = 90", "}"},
      {TcxTabSheet::Class(), "Pages: TcxPageControl { Left = 20 Top = 20 Width = 200 Height = 90",
       "}"},
      {TcxEditStyleController::Class(), "",
       "User: TcxTextEdit { Left = 20 Top = 20 Text = \"Text\" Style.StyleController = Part }"},
  };
  const auto* found =
      std::ranges::find_if(all, [part](const auto& each) { return part.InheritsFrom(each.part); });
  return found == std::end(all) ? nullptr : found;
}

}  // namespace

std::string PartsTest::FormWith(TClass part, const std::vector<std::string>& lines) {
  std::string text = "Part: " + std::string(part.Name()) + " {\n";
  for (const std::string& line : lines) text += "    " + line + "\n";
  text += "  }\n";
  if (const Surroundings* around = FindSurroundings(part))
    text = std::string(around->before) + "\n" + text + std::string(around->after);
  return R"(Form1: TForm {
  Left = 50  Top = 50  Width = 300  Height = 200  ActiveControl = First
  First: TButton { Left = 8  Top = 150  Width = 60  Height = 23  TabOrder = 0 }
  )" + text +
         "}\n";
}

TForm* PartsTest::Read(const std::string& text) {
  auto* form = New<TForm>(&TForm::CreateNew, Application());
  ReadForm(text, form);
  return form;
}

TComponent* PartsTest::PartOf(TForm* form) {
  return form->FindComponent("Part");
}

std::vector<std::string> PartsTest::ContentOf(TClass part) {
  std::vector<std::string> lines;
  if (part.InheritsFrom(TControl::Class())) lines = {"Left = 20", "Top = 20"};
  if (part.InheritsFrom(TdxBarItem::Class())) lines = {"Category = 0", "Visible = ivAlways"};
  if (part.InheritsFrom(TChartSeries::Class()))  // the values 1, 3, 2
    lines = {"Data = x\"0003000000000000000000F03F00000000000008400000000000000040\""};
  if (part.InheritsFrom(TcxGridTableView::Class()))
    lines = {"Column: TcxGridColumn { Caption = \"Column\" }"};
  if (part.InheritsFrom(TdxBar::Class()))
    lines = {"DockingStyle = dsTop", "Visible = True", "ItemLinks = < { ItemName = \"Button\" } >"};
  if (IsPublished(part, "Caption")) lines.emplace_back("Caption = \"Caption\"");
  for (const char* list : {"Items", "Lines", "Tabs"}) {
    const Published* item = FindProperty(part, list);
    if (!item || item->kind != PropertyKind::Object) continue;
    const Owned<TComponent> made(part.As<TComponent>().New(nullptr));
    if (Is<TStrings>(std::get<TObject*>(item->get(*made))))
      lines.push_back(std::string(list) + ".Strings = ( \"One\" \"Two\" \"Three\" )");
  }
  return lines;
}

Outcome PartsTest::Try(const std::function<TForm*()>& make) {
  Outcome outcome;
  try {
    TForm* form = make();
    form->Show();
    Application()->ProcessMessages();
    display().Advance(1000);
    Application()->ProcessMessages();
    const TPoint origin = form->ClientOrigin();
    outcome.picture = display().Screen(Bounds(origin.X, origin.Y, 300, 200));
    outcome.text = DescribeForm(form);
  } catch (const Exception& error) {
    outcome.error =
        std::regex_replace(error.Message(), std::regex("Form1\\.(\\w+\\.)*Part\\."), "");
  }
  FreeForms();
  return outcome;
}

testing::AssertionResult PartsTest::LookSame(const Outcome& a, const Outcome& b) {
  if (a.picture.pixels == b.picture.pixels) return testing::AssertionSuccess();
  TRect area;
  for (int y = 0; y < a.picture.height && y < b.picture.height; ++y)
    for (int x = 0; x < a.picture.width; ++x)
      if (a.picture.Row(y)[x] != b.picture.Row(y)[x]) UnionRect(area, area, Bounds(x, y, 1, 1));
  return testing::AssertionFailure() << "another picture at " << area.Left << ", " << area.Top
                                     << " to " << area.Right << ", " << area.Bottom;
}
