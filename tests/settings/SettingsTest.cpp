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
#include "RibbonUnits.h"
#include "Seeds.h"
#include "TCollection.h"
#include "TControl.h"
#include "TReader.h"
#include "TScreen.h"
#include "TStream.h"
#include "TStrings.h"
#include "UiControlUnits.h"

// A setting counts whenever it comes: set by code before or after there is a window, written in a
// form's text at any place, or described and read again, it gives the same picture and the same
// description. Tried with each published property of each class that a form can hold.
//
// A seed stands for one setting in so many; SEEDS=400 tries them all. ONLY="TEdit.Color" tries what
// begins so.

namespace {

constexpr std::size_t kShares = 400;

// What influences each other by rule.
const std::pair<std::regex, const char*> kRules[] = {
    {std::regex("TSplitter.Align"), "it keeps the size that it had at the side where it was"},
    {std::regex("T(Customdx|dx)Bar.*\\.Caption"), "by code it is the hint, too; a form has both"},
    {std::regex(".*Axis\\.(Minimum|Maximum)"), "neither goes beyond the other of that moment"},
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
  PixelImage picture;
};

class SettingsTest : public ControlsTest, public testing::WithParamInterface<unsigned> {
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

  static std::string FormWith(TClass part, const std::vector<std::string>& lines) {
    std::string text = R"(Form1: TForm {
  Left = 50  Top = 50  Width = 300  Height = 200  ActiveControl = First
  First: TButton { Left = 8  Top = 150  Width = 60  Height = 23  TabOrder = 0 }
  Part: )" + std::string(part.Name()) +
                       " {\n";
    for (const std::string& line : lines) text += "    " + line + "\n";
    return text + "  }\n}\n";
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

  // As code does it: nothing is being read.
  static void Set(TForm* form, const Setting& setting) {
    const std::string stored = ParseFormText(": X { " + setting.Line() + " }");
    const auto stream = MakeOwned<TStringStream>(std::string_view(stored));
    const auto reader = MakeOwned<TReader>(stream.get());
    stream->SetPosition(4);  // behind its type, class and name
    reader->SetRoot(form);
    reader->ReadProperties(PartOf(form));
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
      outcome.picture = display().Screen(Bounds(origin.X, origin.Y, 300, 200));
      outcome.text = DescribeForm(form);
    } catch (const Exception& error) {
      outcome.error = std::regex_replace(error.Message(), std::regex("Form1.Part."), "");
    }
    FreeForms();
    return outcome;
  }

  // --- The settings ---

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
  std::vector<Setting> SettingsOf(TClass part, const std::vector<std::string>& content) {
    std::vector<Setting> settings;
    try {
      AddSettings(PartOf(Read(FormWith(part, content))), "", settings);
    } catch (const Exception&) {
      settings.clear();  // it lives only in others, as a menu's entry does
    }
    FreeForms();
    return settings;
  }

  void Compare(TClass part, const std::vector<std::string>& content, const Setting& setting);

 private:
  std::optional<UnitRun> grid_, controls_, chart_, ribbon_;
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

TRect Difference(const PixelImage& before, const PixelImage& after) {
  TRect area;
  if (before.pixels == after.pixels) return area;
  for (int y = 0; y < before.height; ++y)
    for (int x = 0; x < before.width; ++x)
      if (before.Row(y)[x] != after.Row(y)[x]) UnionRect(area, area, Bounds(x, y, 1, 1));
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
    const TRect area = Difference(after.picture, other.picture);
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
  written.push_back(setting.Line());
  expectSame("written last", [&] { return Read(FormWith(part, written)); });
  std::ranges::reverse(written);
  expectSame("written first", [&] { return Read(FormWith(part, written)); });
  if (after.error.empty())
    expectSame("described and read again", [&] { return Read(after.text); });
}

TEST_P(SettingsTest, CountWheneverTheyCome) {
  const char* const only = std::getenv("ONLY");
  for (const ClassRef<TPersistent> part : std::vector(RegisteredClasses())) {
    if (!part.InheritsFrom(TComponent::Class()) || part.InheritsFrom(TCustomForm::Class()))
      continue;
    const std::string name(part.Name());
    if (only && !std::string_view(only).starts_with(name)) continue;
    const std::vector<std::string> content = ContentOf(part);
    for (const Setting& setting : SettingsOf(part, content)) {
      const std::string line = name + "." + setting.Line();
      if (only ? !line.starts_with(only)
               : std::hash<std::string>()(line) % kShares != GetParam() % kShares)
        continue;
      if (std::ranges::any_of(kRules, [&](const auto& rule) {
            return std::regex_match(name + "." + setting.path, rule.first);
          }))
        continue;
      SCOPED_TRACE(line);
      Compare(part, content, setting);
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, SettingsTest, Seeds(3));

}  // namespace
