
#include "CustomizingTest.h"
#include "FormText.h"
#include "Seeds.h"
#include "TRegistryIniFile.h"
#include "TdxBarImageOptions.h"

namespace {

constexpr char kKeptForm[] = R"(Main: TForm {
  Left = 100 Top = 60 ClientWidth = 420 ClientHeight = 300
  Manager: TdxBarManager {
    Categories.Strings = ( "File" )
    Categories.ItemsVisibles = ( 2 )
    Categories.Visibles = ( True )
    Style = bmsXP
    %s
    Tools: TdxBar {
      Caption = "Tools" DockingStyle = dsTop Row = 0 Visible = True
      ItemLinks = < { ItemName = "New" Visible = True } { ItemName = "Open" Visible = True }
                    { ItemName = "Copy" Visible = True BeginGroup = True } >
    }
    Edit: TdxBar {
      Caption = "Edit" DockingStyle = dsTop Row = 1 Visible = True
      ItemLinks = < { ItemName = "Copy" Visible = True } { ItemName = "Cut" Visible = True } >
    }
    New: TdxBarButton { Caption = "New" Category = 0 Visible = ivAlways }
    Open: TdxBarButton { Caption = "Open" Category = 0 Visible = ivAlways }
    Copy: TdxBarButton { Caption = "Copy" Category = 0 Visible = ivAlways }
    Cut: TdxBarButton { Caption = "Cut" Category = 0 Visible = ivAlways }
  }
})";

// What a user has on his bars, written down beside them.
struct Command {
  std::string caption;
  bool beginsGroup = false;
};
struct Bar {
  std::string caption;
  std::vector<Command> commands;
  bool isVisible = true;

  void Remove(int place) {
    const Command gone = commands[place];
    commands.erase(commands.begin() + place);
    if (place < static_cast<int>(commands.size()))
      commands[place].beginsGroup = place > 0 && (commands[place].beginsGroup || gone.beginsGroup);
  }
  void InsertBefore(int place, Command command) {
    command.beginsGroup = std::exchange(commands[place].beginsGroup, false);
    commands.insert(commands.begin() + place, command);
  }
  std::string Text() const {
    std::string text = (isVisible ? "" : "hidden ") + caption + ":";
    for (const Command& command : commands)
      text += (command.beginsGroup ? " | " : " ") + command.caption;
    return text + "\n";
  }
};

constexpr const char* kStores[] = {"StoreInIniFile = True IniFileName = \"%s\"",
                                   "StoreInRegistry = True RegistryPath = \"Kept\""};

class KeptBarsTest : public CustomizingHands, public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    MakeOwned<TRegistryIniFile>("")->EraseSection("Kept");
    Restart();
  }
  void Restart() {
    Free(form);
    std::string text = kKeptForm;
    text.replace(text.find("%s"), 2, WithLayoutFile(kStores[GetParam() % 2]));
    form = New<TForm>(Application());
    ReadForm(text, form);
    form->Show();
    Application()->ProcessMessages();
    manager = static_cast<TdxBarManager*>(form->FindComponent("Manager"));
  }
  void Customize() {
    manager->Customizing(true);
    window = ActiveCustomizationForm();
    window->SetBounds(540, 60, window->Width(), window->Height());
    Application()->ProcessMessages();
  }

  TdxBarItemLink* Link(int bar, int place) {
    return manager->Bars()->Item(bar)->ItemLinks()->Item(place);
  }
  TPoint Side(int bar, int place, int quarter) {
    const TRect rect = ScreenRect(Link(bar, place)->Control());
    return {rect.Left + rect.Width() * quarter / 4, (rect.Top + rect.Bottom) / 2};
  }
  void Choose(int bar, int place, const std::string& caption) {
    ClickAt(Side(bar, place, 2), 2);
    TdxBarItemLinks* entries = GetActiveBarControl()->ItemLinks();
    for (int i = 0; i < entries->Count(); ++i)
      if (entries->Item(i)->Caption() == caption) return ClickAt(Middle(entries->Item(i)->Item()));
    FAIL() << caption;
  }

  std::string Shown() {
    std::string text;
    for (int i = 0; i < manager->Bars()->ItemCount(); ++i) {
      TdxBar* bar = manager->Bars()->Item(i);
      Bar shown{bar->Caption(), {}, bar->Visible()};
      for (int j = 0; j < bar->ItemLinks()->Count(); ++j)
        shown.commands.push_back({Link(i, j)->Caption(), Link(i, j)->BeginGroup()});
      text += shown.Text();
    }
    return text;
  }
  std::string Expected() const {
    std::string text;
    for (const Bar& bar : bars) text += bar.Text();
    return text;
  }

  std::string Step() {
    const int from = random(static_cast<int>(bars.size()));
    Bar& bar = bars[from];
    const std::string name = "N" + std::to_string(++names);
    const int deed = bar.isVisible ? random(12) : 0;
    // Nobody can hide or delete it.
    const bool isLastSeen = bar.isVisible && std::ranges::count(bars, true, &Bar::isVisible) == 1;
    if (deed == 0) {
      const TPoint box{Row(bar.caption).X - 55, Row(bar.caption).Y};
      ClickAt(box);
      if (!isLastSeen) bar.isVisible = !bar.isVisible;
      return "show or hide " + bar.caption;
    }
    if (deed == 1 && bars.size() < 4) {
      display().WhenIdle([=, this] { Press(name + "<enter>"); });
      ClickButton("&New...");
      bars.push_back({name, {}});
      return "new " + name;
    }
    if (deed == 2 && from > 1) {
      ClickAt(Row(bar.caption));
      if (!isLastSeen) display().WhenIdle([this] { Press("<enter>"); });
      Press("<del>");
      const std::string gone = bar.caption;
      if (isLastSeen) return "keep " + gone;
      bars.erase(bars.begin() + from);
      return "delete " + gone;
    }
    if (deed == 3 && from > 1) {
      ClickAt(Row(bar.caption));
      display().WhenIdle([=, this] { Press(name + "<enter>"); });
      ClickButton("R&ename...");
      return "rename " + std::exchange(bar.caption, name);
    }
    if (bar.commands.empty()) return "nothing";
    const int place = random(static_cast<int>(bar.commands.size()));
    const std::string what = bar.caption + " " + std::to_string(place);
    if (deed == 4) {
      Choose(from, place, "&Name:");
      Press("<^a>" + name + "<enter>");
      bar.commands[place].caption = name;
      return "name " + what;
    }
    if (deed == 5 && place > 0) {
      Choose(from, place, "Begin a &Group");
      bar.commands[place].beginsGroup = !bar.commands[place].beginsGroup;
      return "group " + what;
    }
    if (deed == 6 && bar.commands.size() > 2) {
      ClickAt(Side(from, place, 2));
      Press("<del>");
      bar.Remove(place);
      return "remove " + what;
    }
    const int to = random(static_cast<int>(bars.size()));
    Bar& target = bars[to];
    if (to == from || !target.isVisible || target.commands.size() > 4) return "nothing";
    const bool isCopy = random(2);
    if (isCopy) display().HoldKeys({.control = true});
    Command command = bar.commands[place];
    command.beginsGroup = false;
    if (target.commands.empty()) {
      DragTo(Side(from, place, 2), manager->Bars()->Item(to)->Control()->ClientToScreen({4, 4}));
      target.commands.push_back(command);
    } else {
      const int there = random(static_cast<int>(target.commands.size()));
      const bool isBefore = random(2);
      DragTo(Side(from, place, 2), Side(to, there, isBefore ? 1 : 3));
      if (isBefore)
        target.InsertBefore(there, command);
      else
        target.commands.insert(target.commands.begin() + there + 1, command);
    }
    display().HoldKeys({});
    if (!isCopy) bar.Remove(place);
    return (isCopy ? "copy " : "move ") + what + " to " + target.caption;
  }

  std::vector<Bar> bars{{"Tools", {{"New"}, {"Open"}, {"Copy", true}}},
                        {"Edit", {{"Copy"}, {"Cut"}}}};
  Dice random{GetParam()};
  int names = 0;
};

TEST_P(KeptBarsTest, AreAsTheUserLeftThem) {
  std::string story;
  for (int round = 0; round < 8; ++round) {
    Customize();
    for (int i = 0; i < 15; ++i) {
      story += Step() + "\n";
      ASSERT_EQ(Shown(), Expected()) << story;
    }
    if (random(2)) Press("<esc>");
    Restart();
    story += "restart\n";
    ASSERT_EQ(Shown(), Expected()) << story;
  }
}

// The first run has stored the program's own.
TEST_P(KeptBarsTest, AnOptionThatIsTickedInALaterRunStays) {
  for (const bool isLarge : {true, false}) {
    Restart();
    manager->ImageOptions()->SetLargeIcons(isLarge);
    Restart();
    EXPECT_EQ(manager->ImageOptions()->LargeIcons(), isLarge);
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, KeptBarsTest, Seeds(6));

}  // namespace
