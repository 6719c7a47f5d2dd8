#include <fstream>
#include <functional>
#include <regex>
#include <sstream>

#include "ChartUnits.h"
#include "ClassRegistry.h"
#include "ControlsTest.h"
#include "FormText.h"
#include "GridUnits.h"
#include "Published.h"
#include "ResourceStrings.h"
#include "RibbonUnits.h"
#include "Seeds.h"
#include "TChartSeries.h"
#include "TCollection.h"
#include "TControl.h"
#include "TPageControl.h"
#include "TReader.h"
#include "TScreen.h"
#include "TStream.h"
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

// A setting counts whenever it comes: set by code before or after there is a window, written in a
// form's text before what it influences, or described and read again, it gives the same picture and
// the same description. Tried with each published property of each class that a form can hold.
//
// A seed stands for one setting in so many; SEEDS=400 tries them all. ONLY="TEdit.Color" tries what
// begins so.

namespace {

constexpr std::size_t kShares = 400;

// What influences each other by rule.
const std::pair<std::regex, const char*> kRules[] = {
    {std::regex("TTabSheet\\.TabVisible"),
     "what was never seen has not got the place and size of its own yet"},
    {std::regex("TcxTabSheet\\.(Enabled|TabVisible)"),
     "the only page stays open, but is not opened so"},
    {std::regex("TdxBar\\.(Docked)?DockingStyle"), "where it is docked, it returns to"},
    {std::regex("TSplitter\\.Align = al(None|Custom)"), "it stays where it was"},
    {std::regex("(TdxRibbonStatusBar|TdxBarDockControl)\\.Align"),
     "it keeps the size that it had at the side where it was"},
    {std::regex("(TcxLabel|TSplitter|TdxBarDockControl|TdxRibbonStatusBar)\\.Visible"),
     "what was never seen has not got the place and size of its own yet"},
    {std::regex(
         "TcxLabel\\.(Align|AutoSize|Properties\\.(Alignment|WordWrap|LineOptions\\.Visible))"),
     "the edge, middle or width of that moment stays"},
    {std::regex("TcxCheckBox\\.Properties\\.Value"),
     "the present value may mean another state now"},
    {std::regex("TcxTimeEdit\\.(Width|Constraints\\.MaxWidth) = "), "not even a digit fits"},
    {std::regex("TcxTimeEdit\\.Properties\\.HideSelection"), "the digit at its caret is selected"},
    {std::regex("TcxMemo\\.Text"), "its lines say the same"},
    {std::regex("TdxBarColorCombo\\.Text"), "it lacks that colour"},
    {std::regex("TdxBarLargeButton\\.ImageIndex"), "old forms have one for both"},
    {std::regex(".*AssignedValues\\.M(ax|in)"), "it tells of a limit, which is not there"},
    {std::regex(".*\\.ItemLinks"), "a link without its command is none"},
    {std::regex("T(Customdx|dx)Bar\\w+\\.Category = 30"), "code sets none that the manager lacks"},
    {std::regex("T(Customdx|dx)Bar.*\\.Caption"), "by code it is the hint, too; a form has both"},
    {std::regex("TdxBarSpinEdit\\.Prefix = \"7\""), "digits before a number are part of it"},
    {std::regex(".*(Axis\\.|Axes = < \\{ )(Minimum|Maximum) "),
     "neither goes beyond the other of that moment"},
    {std::regex(".*Axis\\.Automatic"), "an end that no longer follows stays where it was seen"},
    {std::regex("T\\w+Series\\.Brush\\.Color"), "by code it is the series', too; a form has both"},
    {std::regex("TChart\\.Pages\\.Current"), "a form's may come before its points"},
    {std::regex("TChart\\.\\w+Axis\\.(Horizontal|OtherSide)"),
     "forms store the sides of their own axes only"},
    {std::regex(".*\\.EditMask"), "a text that the mask refuses goes; its own letters may be one"},
};

// One line of a form's text: "Style.Color" and "clRed".
struct Setting {
  std::string path;
  std::string value;
  std::string Line() const { return path + " = " + value; }
};

struct Outcome {
  std::string error;
  std::string text;
  // Both halves of the picture: AddressSanitizer is slow with larger blocks.
  std::array<PixelImage, 2> halves;
};

class PartsTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    expectErrors = true;
    grid_.emplace(GridUnits());
    controls_.emplace(UiControlUnits());
    chart_.emplace(ChartUnits());
    ribbon_.emplace(RibbonUnits());
  }
  void TearDown() override {
    FreeForms();
    ribbon_.reset();
    chart_.reset();
    controls_.reset();
    grid_.reset();
    ControlsTest::TearDown();
  }
  static void FreeForms() {
    while (Screen()->FormCount() > 0) Free(Screen()->Forms(0));
  }

  // --- The forms: another control has the focus, then comes the part ---

  // Where such a part lives, so that it can be seen.
  struct Surroundings {
    TClass part;
    std::string_view before;
    std::string_view after;
  };
  static const Surroundings* FindSurroundings(TClass part) {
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
        {TTabSheet::Class(), "Pages: TPageControl { Left = 20 Top = 20 Width = 200 Height = 90",
         "}"},
        {TcxTabSheet::Class(), "Pages: TcxPageControl { Left = 20 Top = 20 Width = 200 Height = 90",
         "}"},
        {TcxEditStyleController::Class(), "",
         "User: TcxTextEdit { Left = 20 Top = 20 Text = \"Text\" Style.StyleController = Part }"},
    };
    const auto* found = std::ranges::find_if(
        all, [part](const auto& each) { return part.InheritsFrom(each.part); });
    return found == std::end(all) ? nullptr : found;
  }

  static std::string FormWith(TClass part, const std::vector<std::string>& lines) {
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
  static TForm* Read(const std::string& text) {
    auto* form = New<TForm>(&TForm::CreateNew, Application());
    ReadForm(text, form);
    return form;
  }
  static TComponent* PartOf(TForm* form) { return form->FindComponent("Part"); }
  // So that there is something to see.
  static std::vector<std::string> ContentOf(TClass part) {
    std::vector<std::string> lines;
    if (part.InheritsFrom(TControl::Class())) lines = {"Left = 20", "Top = 20"};
    if (part.InheritsFrom(TdxBarItem::Class())) lines = {"Category = 0", "Visible = ivAlways"};
    if (part.InheritsFrom(TChartSeries::Class()))  // the values 1, 3, 2
      lines = {"Data = x\"0003000000000000000000F03F00000000000008400000000000000040\""};
    if (part.InheritsFrom(TcxGridTableView::Class()))
      lines = {"Column: TcxGridColumn { Caption = \"Column\" }"};
    if (part.InheritsFrom(TdxBar::Class()))
      lines = {"DockingStyle = dsTop", "Visible = True",
               "ItemLinks = < { ItemName = \"Button\" } >"};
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

  Outcome Try(const std::function<TForm*()>& make) {
    Outcome outcome;
    try {
      TForm* form = make();
      form->Show();
      Application()->ProcessMessages();
      display().Advance(1000);
      Application()->ProcessMessages();
      const TPoint origin = form->ClientOrigin();
      for (int i = 0; i < 2; ++i)
        outcome.halves[i] = display().Screen(Bounds(origin.X, origin.Y + 100 * i, 300, 100));
      outcome.text = DescribeForm(form);
    } catch (const Exception& error) {
      outcome.error =
          std::regex_replace(error.Message(), std::regex("Form1\\.(\\w+\\.)*Part\\."), "");
    }
    FreeForms();
    return outcome;
  }

  // Components that live only in others are left out, as a menu's entry is.
  static bool IsPart(ClassRef<TPersistent> part) {
    return part.InheritsFrom(TComponent::Class()) && !part.InheritsFrom(TCustomForm::Class());
  }

 private:
  std::optional<UnitRun> grid_, controls_, chart_, ribbon_;
};

class SettingsTest : public PartsTest, public testing::WithParamInterface<unsigned> {
 protected:
  // As code does it: nothing is being read.
  static void Set(TForm* form, const Setting& setting) {
    const std::string stored = ParseFormText(": X { " + setting.Line() + " }");
    const auto stream = MakeOwned<TStringStream>(std::string_view(stored));
    const auto reader = MakeOwned<TReader>(stream.get());
    stream->SetPosition(4);  // behind its type, class and name
    reader->SetRoot(form);
    reader->ReadProperties(PartOf(form));
  }

  static std::vector<std::string> ValuesOf(const Published& item, const PropertyValue& now) {
    std::vector<std::string> values;
    switch (item.kind) {
      case PropertyKind::Enumeration:
        for (std::size_t i = 0; i < item.enumNames().size(); ++i)
          if (static_cast<std::int64_t>(i) != std::get<std::int64_t>(now))
            values.emplace_back(item.enumNames()[i]);
        return values;
      case PropertyKind::Set: {
        std::string others;
        for (std::size_t i = 0; i < item.enumNames().size(); ++i)
          if (!(std::get<std::int64_t>(now) >> i & 1))
            others += (others.empty() ? "" : ", ") + std::string(item.enumNames()[i]);
        return {"[]", "[" + others + "]"};
      }
      case PropertyKind::Integer:
        if (std::string name; item.identifiers && item.identifiers->toName(clRed, name))
          return {"clRed"};
        return {"3", "30"};
      case PropertyKind::Char:
        return {"\"*\""};
      case PropertyKind::Float:
        return {"2.5"};
      case PropertyKind::String:
        return {"\"Some text\"", "\"7\""};
      case PropertyKind::WideString:
        return {"w\"Some text\""};
      case PropertyKind::Variant:
        return {"7", "\"Some text\""};
      default:
        return {};
    }
  }
  static void AddSettings(TObject* object, const std::string& prefix,
                          std::vector<Setting>& settings, int depth = 0) {
    for (const Published* item : PublishedProperties(object->ClassType())) {
      if (item->name == "Name" || item->name == "Tag") continue;
      const std::string path = prefix + std::string(item->name);
      if (item->kind != PropertyKind::Object) {
        if (!item->set) continue;
        for (const std::string& value : ValuesOf(*item, item->get(*object)))
          settings.push_back({path, value});
        continue;
      }
      TObject* part = std::get<TObject*>(item->get(*object));
      if (!part || depth == 3) continue;
      auto* list = Cast<TCollection>(part);
      if (Is<TStrings>(part)) {
        settings.push_back({path + ".Strings", "( \"A\" \"B\" )"});
      } else if (!list) {
        AddSettings(part, path + ".", settings, depth + 1);
      } else {
        const std::size_t first = settings.size();
        if (list->Count() == 0) list->Add();
        if (list->Count() > 0) AddSettings(list->Item(0), "", settings, depth + 1);
        for (std::size_t i = first; i < settings.size(); ++i)
          settings[i] = {path, "< { " + settings[i].Line() + " } { } >"};
      }
    }
  }
  const std::vector<Setting>& SettingsOf(TClass part, const std::vector<std::string>& content) {
    static std::map<std::string_view, std::vector<Setting>> ofClasses;  // the same for all shares
    const auto [found, isNew] = ofClasses.try_emplace(part.Name());
    std::vector<Setting>& settings = found->second;
    if (!isNew) return settings;
    try {
      AddSettings(PartOf(Read(FormWith(part, content))), "", settings);
    } catch (const Exception&) {
      settings.clear();  // it lives only in others, as a menu's entry does
    }
    FreeForms();
    return settings;
  }

  void Compare(TClass part, const std::vector<std::string>& content, const Setting& setting);
};

// The lines that only one of the two has.
std::string Difference(const std::string& before, const std::string& after) {
  std::map<std::string, int> lines;
  for (const auto& [text, sign] : {std::pair(&before, -1), std::pair(&after, 1)}) {
    std::istringstream in(*text);
    for (std::string line; std::getline(in, line);) lines[line] += sign;
  }
  std::string result;
  for (const auto& [line, count] : lines)
    if (count != 0) result += (count < 0 ? "\n-" : "\n+") + line;
  return result;
}

// Where their pictures differ.
TRect Difference(const Outcome& before, const Outcome& after) {
  TRect area;
  for (int y = 0; y < 200; ++y) {
    const PixelImage& a = before.halves[y / 100];
    const PixelImage& b = after.halves[y / 100];
    if (y % 100 == 0 && a.pixels == b.pixels) y += 99;
    if (a.pixels.size() != b.pixels.size()) return Bounds(0, 0, 300, 200);
    for (int x = 0; y % 100 < a.height && x < a.width; ++x)
      if (a.Row(y % 100)[x] != b.Row(y % 100)[x]) UnionRect(area, area, Bounds(x, y, 1, 1));
  }
  return area;
}

void SettingsTest::Compare(TClass part, const std::vector<std::string>& content,
                           const Setting& setting) {
  const Outcome after = Try([&] {
    TForm* form = Read(FormWith(part, content));
    form->Show();
    Application()->ProcessMessages();
    Set(form, setting);
    return form;
  });
  const auto expectSame = [&](const char* way, const std::function<TForm*()>& make) {
    const Outcome other = Try(make);
    EXPECT_EQ(other.error, after.error) << way;
    if (!other.error.empty() || !after.error.empty()) return;
    const std::string text = Difference(after.text, other.text);
    EXPECT_TRUE(text.empty()) << way << text;
    const TRect area = Difference(after, other);
    EXPECT_TRUE(area.IsEmpty()) << way << ": " << area.Left << ", " << area.Top << " to "
                                << area.Right << ", " << area.Bottom;
  };
  expectSame("by code, before the window", [&] {
    TForm* form = Read(FormWith(part, content));
    Set(form, setting);
    return form;
  });
  std::vector<std::string> written = content;
  std::erase_if(written, [&](const auto& line) { return line.starts_with(setting.path + " ="); });
  written.insert(written.begin(), setting.Line());
  expectSame("written", [&] { return Read(FormWith(part, written)); });
  if (after.error.empty()) expectSame("described and read again", [&] { return Read(after.text); });
}

// Those that once counted in one way only.
constexpr std::string_view kMended[] = {
    "TChart.CustomAxes = < { Automatic = False }",
    "TChart.Title.RoundSize = 30",
    "TLabel.WordWrap = True",
    "TSplitter.Align = alTop",
    "TcxEditStyleController.StyleFocused.AssignedValues = 30",
    "TcxGrid.ParentShowHint = True",
    "TcxGridTableView.OptionsView.Navigator = True",
    "TcxGridTableView.NavigatorButtons.ConfirmDelete = True",
    "TcxProgressBar.Properties.BarStyle = cxbsAnimation",
    "TcxProgressBar.Properties.Text = \"Some text\"",
    "TcxTabControl.TabIndex = 30",
    "TdxBarButton.GroupIndex = 3",
    "TdxBarDockControl.Height = 30",
    "TdxBarDockControl.ParentColor = False",
    "TdxBarExtraPaneListItem.ShowCheck = True",
    "TdxBarListItem.DataIndex = 3",
    "TdxBarScreenTipRepository.DescriptionFont.Height = 30",
};

TEST_P(SettingsTest, CountWheneverTheyCome) {
  const char* const only = std::getenv("ONLY");
  const auto isWanted = [&](const std::string& line) {
    if (only) return line.starts_with(only);
    if (std::hash<std::string>()(line) % kShares == GetParam() % kShares) return true;
    return GetParam() == 1 && std::ranges::any_of(kMended, [&](std::string_view mended) {
             return line.starts_with(mended);
           });
  };
  int count = 0;
  for (const ClassRef<TPersistent> part : std::vector(RegisteredClasses())) {
    if (!IsPart(part)) continue;
    const std::string name(part.Name());
    if (only && !std::string_view(only).starts_with(name)) continue;
    const std::vector<std::string> content = ContentOf(part);
    for (const Setting& setting : SettingsOf(part, content)) {
      const std::string line = name + "." + setting.Line();
      if (!isWanted(line) || std::ranges::any_of(kRules, [&](const auto& rule) {
            return std::regex_search(line, rule.first, std::regex_constants::match_continuous);
          }))
        continue;
      SCOPED_TRACE(line);
      Compare(part, content, setting);
      ++count;
    }
  }
  RecordProperty("settings", count);
}

// All texts of the library in angle brackets, or as they were.
void Translate(bool toBrackets) {
  FreeResourceStringOverrides();
  ResourceStringOverrides& overrides = CurrentResourceStringOverrides();
  const TdxResourceStringsRepository& all = *ResourceStringsRepositoryInstance();
  for (int i = 0; toBrackets && i < all.ProductCount(); ++i)
    for (const ResString* text : all.ProductAt(i).Strings()) {
      overrides.records.push_back(text);
      overrides.replacements.push_back("<" + ResourceStringText(*text) + ">");
    }
  if (toBrackets) overrides.key = ResourceStringOverrides::Key::Record;
  ResourceStringsRepositoryInstance()->TellTranslationChanged();
}

TEST_F(PartsTest, ShowAnotherLanguageAtOnce) {
  for (const ClassRef<TPersistent> part : std::vector(RegisteredClasses())) {
    // The place for a control that it lacks is for designers.
    if (!IsPart(part) || part.Name() == "TdxBarControlContainerItem") continue;
    SCOPED_TRACE(part.Name());
    const std::string form = FormWith(part, ContentOf(part));
    const Outcome changed = Try([&] {
      TForm* shown = Read(form);
      shown->Show();
      Application()->ProcessMessages();
      Translate(true);
      return shown;
    });
    const Outcome fresh = Try([&] { return Read(form); });
    Translate(false);
    const TRect area = Difference(changed, fresh);
    EXPECT_TRUE(area.IsEmpty()) << area.Left << ", " << area.Top << " to " << area.Right << ", "
                                << area.Bottom;
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, SettingsTest, Seeds(3));

}  // namespace
