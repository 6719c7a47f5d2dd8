#include <sstream>

#include "Beside.h"
#include "Guards.h"
#include "Input.h"
#include "MessageBox.h"
#include "TButton.h"
#include "Text.h"
#include "TypingTest.h"
#include "WindowRoutines.h"

namespace {

// Somebody has typed half of a text into a field, and something else comes between; then he types
// on, or leaves. HalfTypedRule.h says what the program hears, and what becomes of the text.
//
// A seed stands for a share of all ways; with SEEDS=400 all are tried.

constexpr unsigned kShares = 400;

struct Halves {
  std::string first;
  std::string rest;
};

const std::vector<Halves>& HalvesOf(Kind kind) {
  using All = std::vector<Halves>;
  static const All texts = {{"ab", "cd"}};
  static const All entries = {{"te", "m"}, {"hot", "b"}};
  static const All numbers = {{"3", "5"}, {"1.", "5"}, {"-", "5"}};
  static const All wholeNumbers = {{"3", "5"}, {"-", "5"}};
  static const All dates = {{"5/6", "/2023"}, {"5/", "6/2023"}, {"5/6/20", "23"}};
  static const All times = {{"9:1", "5"}, {"13", "3"}, {"1", "1:30"}};
  switch (kind) {
    case Kind::Text:
    case Kind::UpperCase:
      return texts;
    case Kind::Completed:
    case Kind::Entry:
      return entries;
    case Kind::Number:
      return numbers;
    case Kind::WholeNumber:
      return wholeNumbers;
    case Kind::Time:
      return times;
    default:
      return dates;
  }
}

// What is known to fail, by a part of the way's name and of what is wrong. ONLY=… shows it, too.
struct Known {
  const char* way;
  const char* wrong;
};
constexpr Known kKnown[] = {
    // They don't ask yet for what is being typed.
    {": TLabel Other", ""},
    {": TImage Other", ""},
    {": TPanel Other", ""},
    {": TPageControl Other", ""},
    {": TcxTabControl Other", ""},
    {": TcxPageControl Other", ""},
    {": TcxScrollBar Other", ""},
    {": TcxLabel Other", ""},
    {": TdxRibbonStatusBar Other", ""},
    {": TdxBarEdit Other", ""},
    {": TdxBarCombo Other", ""},
    {": TdxBarSpinEdit Other", ""},
    {": TdxBarDateCombo Other", ""},
    {": TdxBarColorCombo Other", ""},
    // Nobody holds them back.
    {"a button in another window", "refused"},
    {": TcxCheckBox Other", "refused"},
    {"TdxBarSpinEdit {", "refused"},
    {"TdxBarDateCombo {", "refused"},
    // A text that is told, or refused, takes another form.
    {"", " becomes "},
    // A search in a list begins anew after a command.
    {"te|m", "\"Telstar\" is stored"},
};
bool IsKnown(const std::string& way, const std::string& wrong) {
  return std::ranges::any_of(kKnown, [&](const Known& known) {
    return way.find(known.way) != way.npos && wrong.find(known.wrong) != wrong.npos;
  });
}

class HalfTypedTest : public TypingTest {
 protected:
  struct Way {
    std::string name;
    std::string parts;
    Between between;
    std::function<void()> come;
  };
  void SetUp() override {
    TypingTest::SetUp();
    country = &*std::ranges::find(Countries(), std::string_view("en_US"), &Country::locale);
    GoTo(*country);
    AddWays();
  }
  void AddWays();
  void TryShare(unsigned seed) override;
  void TryOne(const Field& field, Place place, const Halves& text, const Way& way, bool typesOn);
  // Answers what is wrong.
  std::string Try(const Field& field, Place place, const Halves& text, const Way& way,
                  bool typesOn);

  // --- What comes between ---
  void Use(const std::string& hands);
  void Hear() { window->Form()->Hear(nullptr); }
  TForm* OpenWindow();
  void GoBack();
  void Reminder();
  void Message();
  void OtherProgram();
  void OtherWindow();
  void Saving();

  // A toolbar doesn't say it in words.
  bool IsRefused() { return !errors.empty() || display().Beeps() > beeps; }

  // What a field looks like to somebody who types in it.
  struct Look {
    std::string text;
    std::pair<std::size_t, std::size_t> selection;
    bool operator==(const Look&) const = default;
    std::string Words() const {
      return "\"" + AnsiToUtf8(text) + "\" " + std::to_string(selection.first) + "-" +
             std::to_string(selection.second);
    }
  };
  Look Now() { return {window->Shown(), window->Selection()}; }

  const Country* country = nullptr;
  DeviceWindow main = 0;
  int beeps = 0;
  std::vector<Way> ways;
};

void HalfTypedTest::AddWays() {
  for (const Beside& beside : Besides())
    for (const Deed& deed : beside.deeds) {
      const std::string parts = beside.parts;
      ways.push_back({parts.substr(0, parts.find(" {")) + " " + deed.hands, parts, deed.between,
                      [this, hands = deed.hands] { Use(hands); }});
    }
  const auto add = [this](const char* name, Between between, void (HalfTypedTest::*come)()) {
    ways.push_back({name, "", between, [this, come] { (this->*come)(); }});
  };
  add("a reminder opens and closes", Between::Itself, &HalfTypedTest::Reminder);
  add("a message", Between::Itself, &HalfTypedTest::Message);
  add("another program", Between::Itself, &HalfTypedTest::OtherProgram);
  add("a button in another window", Between::Visit, &HalfTypedTest::OtherWindow);
  add("a timer that saves", Between::Visit, &HalfTypedTest::Saving);
}

TForm* HalfTypedTest::OpenWindow() {
  auto* opened = New<TForm>(Application());
  opened->SetBounds(700, 100, 200, 100);
  auto* button = New<TButton>(opened);
  button->SetParent(opened);
  button->OnClick = TNotifyEvent::Of<&TTypingForm::Hear>(window->Form());
  opened->Show();
  Application()->ProcessMessages();
  return opened;
}

void HalfTypedTest::GoBack() {
  display().ClickFrame(main);
  Application()->ProcessMessages();
}

void HalfTypedTest::Reminder() {
  TForm* reminder = OpenWindow();
  Hear();
  Free(reminder);
}

void HalfTypedTest::Message() {
  display().WhenIdle([this] { display().TypeKey(VK_RETURN); });
  ShowMessage("Done");
  Hear();
}

void HalfTypedTest::OtherProgram() {
  display().LeaveProgram();
  Application()->ProcessMessages();
  Hear();
  GoBack();
}

void HalfTypedTest::OtherWindow() {
  TForm* opened = OpenWindow();
  GoBack();
  Click(opened->Controls(0));
  GoBack();
  Free(opened);
}

void HalfTypedTest::Saving() {
  try {
    window->Form()->FinishActiveEditor();
    Hear();
  } catch (const Exception& error) {
    errors.push_back(error.Message());
  }
}

void HalfTypedTest::Use(const std::string& hands) {
  std::istringstream words(hands);
  // Who is refused reads why.
  for (std::string word; !IsRefused() && words >> word;) {
    if (!word.starts_with("Other")) {
      Press(word);
      continue;
    }
    TComponent* other = window->Form()->FindComponent("Other");
    auto* item = Cast<TdxBarItem>(other);
    TPoint place = item ? Middle(item) : Middle(As<TControl>(other));
    int x = 0, y = 0;
    if (std::sscanf(word.c_str(), "Other@%d,%d", &x, &y) == 2)
      place = As<TControl>(other)->ClientToScreen({x, y});
    const std::size_t menu = word.find(":");
    display().Click(place, menu == word.npos ? 1 : 2);
    // A menu has a loop of its own: what is pressed there waits for it.
    if (menu != word.npos) Press(word.substr(menu + 1));
    Application()->ProcessMessages();
  }
}

std::string HalfTypedTest::Try(const Field& field, Place place, const Halves& text, const Way& way,
                               bool typesOn) {
  display().Advance(1000);  // no click is the second of two
  window.emplace(field, place, way.parts);
  window->Put(Variant::Null());
  window->Enter([this](std::string_view keys) { Press(keys); });
  std::optional<std::string> heard, told, toldBefore;
  const ScopeExit close([&] { window.reset(); });
  window->Form()->onTold = [&] { told = window->StoredText(); };
  Press(text.first);
  window->Form()->onHeard = [&] {
    if (heard) return;
    heard = window->StoredText();
    toldBefore = told;
  };
  const Look before = Now();
  errors.clear();
  beeps = display().Beeps();
  main = display().FocusWindow();
  way.come();
  Application()->ProcessMessages();

  const auto isMeant = [&](const std::string& typed, const std::string& value) {
    return std::ranges::count(Meant(*country, field.kind, typed), value) > 0;
  };
  const Outcome outcome = WhatBecomesOfIt(
      way.between, Meant(*country, field.kind, text.first).empty(), place == Place::Toolbar);
  if (outcome.comes != heard.has_value())
    return heard ? "it comes beside a refused entry" : "it never comes";
  if (outcome.isKnown && !isMeant(text.first, *heard))
    return "the program finds \"" + *heard + "\"";
  if (outcome.isKnown && toldBefore != heard) return "the text is told afterwards";
  if (outcome.stays != window->IsEdited())
    return outcome.stays ? "the field has lost the keyboard" : "the field keeps the keyboard";
  const Look now = Now();
  if (outcome.goesOn ? now != before : outcome.stays && now.text != before.text)
    return before.Words() + " becomes " + now.Words();
  if (outcome.stays && !outcome.goesOn) return {};
  const bool isWhole = outcome.goesOn && typesOn;
  if (isWhole) Press(text.rest);
  if (outcome.goesOn) Press("<tab>");
  const std::string whole = isWhole ? text.first + text.rest : text.first;
  if (Meant(*country, field.kind, whole).empty()) return {};
  const std::string stored = window->StoredText();
  if (!isMeant(whole, stored)) return "\"" + stored + "\" is stored";
  if (told == stored) return {};
  return "\"" + stored + "\" is stored, " +
         (told ? "\"" + *told + "\" was told last" : "and nothing was told");
}

void HalfTypedTest::TryOne(const Field& field, Place place, const Halves& text, const Way& way,
                           bool typesOn) {
  const std::string name = std::string(field.control) + " {" + field.settings + "} " +
                           kPlaceNames[static_cast<int>(place)] + ", " + text.first + "|" +
                           text.rest + ", " + way.name + (typesOn ? "" : ", left");
  if (!IsWanted(name)) return;
  Begin(name);
  std::string wrong;
  try {
    wrong = Try(field, place, text, way, typesOn);
  } catch (const std::exception& error) {
    wrong = error.what();
  }
  if (!wrong.empty() && (std::getenv("ONLY") || !IsKnown(name, wrong))) Fail(name + ": " + wrong);
}

void HalfTypedTest::TryShare(unsigned seed) {
  unsigned number = 0;
  for (const Field& field : Fields())
    for (const Place place : {Place::Form, Place::Cell, Place::Toolbar}) {
      if (!TypingWindow::Fits(field, place)) continue;
      for (const Halves& text : HalvesOf(field.kind))
        for (const Way& way : ways)
          for (const bool typesOn : {true, false})
            if (number++ * 2654435761u % kShares == seed % kShares)
              TryOne(field, place, text, way, typesOn);
    }
}

TEST_F(HalfTypedTest, WhatComesBetweenFindsTheText) {
  TryAll();
}

}  // namespace
