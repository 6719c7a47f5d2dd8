#include <regex>
#include <sstream>

#include "FormText.h"
#include "PartsTest.h"
#include "Seeds.h"
#include "TCollection.h"
#include "TReader.h"
#include "TStream.h"
#include "TStrings.h"

// A setting counts whenever it comes: set by code before or after there is a window, written in a
// form's text before what it influences, or described and read again, it gives the same picture and
// the same description. Tried with each published property of each class that a form can hold.
//
// A seed stands for one setting in so many; SEEDS=400 tries them all, in a good half of the time
// with ASAN_OPTIONS=quarantine_size_mb=4. ONLY="TEdit.Color" tries what begins so.

namespace {

constexpr std::size_t kShares = 400;

// What influences each other by rule.
const std::pair<std::regex, const char*> kRules[] = {
    // Places and sizes
    {std::regex("TTabSheet.TabVisible|(TcxLabel|TSplitter|TdxBarDockControl|TdxRibbonStatusBar)"
                ".Visible"),
     "what was never seen has not got the place and size of its own yet"},
    {std::regex("(TdxRibbonStatusBar|TdxBarDockControl).Align"),
     "it keeps the size that it had at the side where it was"},
    {std::regex("TSplitter.Align = al(None|Custom)"), "it stays where it was"},
    {std::regex("TcxLabel.(Align|AutoSize|Properties.(Alignment|WordWrap|LineOptions.Visible))"),
     "the edge, middle or width of that moment stays"},
    {std::regex("TcxTimeEdit.(Width|Constraints.MaxWidth) = "), "not even a digit fits"},
    {std::regex("TcxTabSheet.(Enabled|TabVisible)"),
     "the only page stays open, but is not opened so"},
    // Values
    {std::regex("TcxCheckBox.Properties.Value"), "the present value may mean another state now"},
    {std::regex("TcxTimeEdit.Properties.HideSelection"), "the digit at its caret is selected"},
    {std::regex("TcxMemo.Text"), "its lines say the same"},
    {std::regex(".*AssignedValues.M(ax|in)"), "it tells of a limit, which is not there"},
    {std::regex(".*EditMask"), "a text that the mask refuses goes; its own letters may be one"},
    // Bars
    {std::regex("T(Customdx|dx)Bar.*Caption"), "by code it is the hint, too; a form has both"},
    {std::regex("T(Customdx|dx)Bar\\w+.Category = 30"), "code sets none that the manager lacks"},
    {std::regex("TdxBar.(Docked)?DockingStyle"), "where it is docked, it returns to"},
    {std::regex("TdxBarColorCombo.Text"), "it lacks that colour"},
    {std::regex("TdxBarLargeButton.ImageIndex"), "old forms have one for both"},
    {std::regex("TdxBarSpinEdit.Prefix = \"7\""), "digits before a number are part of it"},
    {std::regex(".*ItemLinks"), "only a form finds the commands of its links by their names"},
    // Charts
    {std::regex(".*(Axis.|Axes = < \\{ )(Minimum|Maximum) "),
     "neither goes beyond the other of that moment"},
    {std::regex(".*Axis.Automatic"), "an end that no longer follows stays where it was seen"},
    {std::regex("TChart.\\w+Axis.(Horizontal|OtherSide)"),
     "forms store the sides of their own axes only"},
    {std::regex("TChart.Pages.Current"), "a form's may come before its points"},
    {std::regex("T\\w+Series.Brush.Color"), "by code it is the series', too; a form has both"},
};

// One line of a form's text: "Style.Color" and "clRed".
struct Setting {
  std::string path;
  std::string value;
  std::string Line() const { return path + " = " + value; }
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
        if (std::string name; item.identifiers && item.identifiers->ToName(clRed, name))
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
    EXPECT_TRUE(LookSame(after, other)) << way;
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
  for (const ClassRef<TPersistent> part : PartClasses()) {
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

INSTANTIATE_TEST_SUITE_P(Seeds, SettingsTest, Seeds(3));

}  // namespace
