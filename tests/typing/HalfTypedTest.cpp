#include <sstream>

#include "Beside.h"
#include "Guards.h"
#include "Input.h"
#include "MessageBox.h"
#include "TButton.h"
#include "TcxDataFilterCriteria.h"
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
  static const All codes = {{"12", "3456"}};
  static const All entries = {{"te", "m"}, {"hot", "b"}};
  static const All numbers = {{"3", "5"}, {"1.", "5"}, {"-", "5"}};
  static const All wholeNumbers = {{"3", "5"}, {"-", "5"}};
  static const All dates = {{"5/6", "/2023"}, {"5/", "6/2023"}, {"5/6/20", "23"}};
  static const All times = {{"9:1", "5"}, {"13", "3"}, {"1", "1:30"}};
  switch (kind) {
    case Kind::Text:
    case Kind::UpperCase:
      return texts;
    case Kind::Code:
      return codes;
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

// What a program may put there meanwhile.
std::string NewValueOf(Kind kind) {
  if (kind == Kind::Code) return "777-777";
  if (kind <= Kind::Entry) return kind == Kind::UpperCase ? "ZETA" : "Zeta";
  if (kind <= Kind::WholeNumber) return NumberValue(7);
  return kind == Kind::Time ? TimeValue(7, 0, 0) : DateValue(2020, 1, 2);
}

class HalfTypedTest : public TypingTest {
 protected:
  struct Way {
    std::string name;
    std::string parts;
    Between between;
    std::function<void()> come;
    std::vector<Place> places = {Place::Form, Place::Cell, Place::Toolbar};
  };
  void SetUp() override {
    TypingTest::SetUp();
    country = &*std::ranges::find(Countries(), std::string_view("en_US"), &Country::locale);
    GoTo(*country);
    AddWays();
  }
  struct Trial {
    const TypedField& field;
    Place place;
    const Halves& text;
    const Way& way;
    bool typesOn;

    std::string Name() const {
      return std::string(field.control) + " {" + field.settings + "} " +
             kPlaceNames[static_cast<int>(place)] + ", " + text.first + "|" + text.rest + ", " +
             way.name + (typesOn ? "" : ", left");
    }
    bool IsAnew() const { return way.between == Between::Anew; }
  };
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

  static bool Fits(const Way& way, const TypedField& field, Place place);
  void TryShare(unsigned seed) override;
  void Try(const Trial& trial);
  void TypeHalf(const Trial& trial);
  // These answer what is wrong.
  std::string Run(const Trial& trial);
  std::string WhenItComes(const Trial& trial, const Outcome& outcome, const Look& before);
  std::string InTheEnd(const Trial& trial, const std::string& typed);

  std::vector<std::string> MeantBy(const Trial& trial, const std::string& typed) {
    return Meant(*country, trial.field.kind, typed);
  }
  bool Shows(const TypedField& field, std::string shown, const std::string& value);
  Look Now() { return {window->Shown(), window->Selection()}; }
  // A toolbar doesn't say it in words.
  bool IsRefused() { return !errors.empty() || display().Beeps() > beeps; }

  // --- What comes between ---
  void AddWays();
  void Use(const std::string& hands);
  // At once: what is typed to find an entry counts for a second.
  void PressAt(TPoint place, int button = 1) {
    display().MoveMouse(place);
    display().PressButton(button);
    display().ReleaseButton(button);
  }
  void Hear() { window->Form()->Hear(nullptr); }
  TForm* ShowWindow();
  TForm* OpenWindow();
  void GoBack();
  void Reminder() { Free(OpenWindow()); }
  void ReminderBeside();
  void Message();
  void MessageByItself();
  void ExpectUnheard(const std::function<void()>& comes);
  void OtherProgram();
  void OtherWindow();
  void Question();
  void Saving() { window->Form()->FinishActiveEditor(); }
  void Filling() {
    window->Set(newValue);
    told = newValue;  // not every field tells the program what it has done itself
  }
  void Posting() { Data()->Post(); }
  void FinishingTable() { window->View()->FinishEditing(); }
  void Filtering() {
    Data()->Filter().AddItem(nullptr, Data()->GetItem(1), ckNotEqual, "x", "x");
    Data()->Filter().SetActive(true);
  }
  void FillingTable();
  void Sorting() { Data()->ChangeSorting(0, soDescending); }
  void NextRecord() { Data()->SetFocusedRecordIndex(1); }
  TcxGridDataController* Data() { return window->View()->DataController(); }

  const Country* country = nullptr;
  DeviceWindow main = 0;
  int beeps = 0;
  std::string newValue;
  std::optional<std::string> told;   // the field's value
  std::optional<std::string> heard;  // the same, as the program finds it in the other event
  std::string textHeard;
  std::optional<std::string> toldBefore;  // and as it knew it then
  std::vector<Way> ways;
};

void HalfTypedTest::AddWays() {
  for (const Beside& beside : Besides())
    for (const Deed& deed : beside.deeds) {
      const std::string parts = beside.parts;
      ways.push_back({parts.substr(0, parts.find(" {")) + " " + deed.hands, parts, deed.between,
                      [this, hands = deed.hands] { Use(hands); }});
      // In a grid and on a toolbar it leads to the next one there.
      if (std::string_view(deed.hands).find("tab>") != std::string_view::npos)
        ways.back().places = {Place::Form};
    }
  const auto add = [this](const char* name, Between between, void (HalfTypedTest::*come)()) {
    ways.push_back({name, "", between, [this, come] { (this->*come)(); }});
  };
  // What the program does by itself.
  const auto addTimer = [this](const char* name, Between between, void (HalfTypedTest::*come)()) {
    ways.push_back({name, "", between, [this, come] {
                      try {
                        (this->*come)();
                        Hear();
                      } catch (const Exception& error) {
                        errors.push_back(error.Message());
                      }
                    }});
  };
  const auto addForCells = [&](const char* name, Between between, void (HalfTypedTest::*come)()) {
    addTimer(name, between, come);
    ways.back().places = {Place::Cell};
  };
  addTimer("a reminder opens and closes", Between::Itself, &HalfTypedTest::Reminder);
  addTimer("a reminder opens beside it", Between::Itself, &HalfTypedTest::ReminderBeside);
  addTimer("a message", Between::Itself, &HalfTypedTest::MessageByItself);
  addTimer("another program", Between::Itself, &HalfTypedTest::OtherProgram);
  add("a button in another window", Between::Window, &HalfTypedTest::OtherWindow);
  add("a command that asks", Between::Visit, &HalfTypedTest::Question);
  ways.back().parts = "List: TActionList { New: TAction { ShortCut = 16462  OnExecute = Hear } }";
  addTimer("a timer that saves", Between::Saving, &HalfTypedTest::Saving);
  addTimer("a timer that fills it anew", Between::Anew, &HalfTypedTest::Filling);
  addForCells("a timer that posts", Between::Saving, &HalfTypedTest::Posting);
  addForCells("a timer that saves the table", Between::Saving, &HalfTypedTest::FinishingTable);
  addForCells("a timer that filters", Between::Saving, &HalfTypedTest::Filtering);
  addForCells("a timer that fills the table anew", Between::Itself, &HalfTypedTest::FillingTable);
  addForCells("a timer that sorts", Between::Saving, &HalfTypedTest::Sorting);
  addForCells("a timer that goes to the next record", Between::Leave, &HalfTypedTest::NextRecord);
}

TForm* HalfTypedTest::ShowWindow() {
  auto* opened = New<TForm>(Application());
  opened->SetBounds(700, 100, 200, 100);
  auto* button = New<TButton>(opened);
  button->SetParent(opened);
  button->OnClick = TNotifyEvent::Of<&TTypingForm::Hear>(window->Form());
  opened->Show();
  return opened;
}

TForm* HalfTypedTest::OpenWindow() {
  TForm* const opened = ShowWindow();
  Application()->ProcessMessages();
  return opened;
}

void HalfTypedTest::ExpectUnheard(const std::function<void()>& comes) {
  const auto before = told;
  comes();
  if (told != before) throw std::runtime_error("half a text is told: " + *told);
}

void HalfTypedTest::ReminderBeside() {
  ExpectUnheard([this] {
    TForm* const opened = ShowWindow();
    window->Form()->SetFocus();
    Application()->ProcessMessages();
    Free(opened);
  });
}

void HalfTypedTest::FillingTable() {
  ExpectUnheard([this] {
    std::vector<std::vector<Variant>> records(static_cast<std::size_t>(Data()->GetRecordCount()));
    for (std::size_t i = 0; i < records.size(); ++i)
      for (int item = 0; item < Data()->GetItemCount(); ++item)
        records[i].push_back(Data()->GetValue(static_cast<int>(i), item));
    Data()->Updating([&] {
      Data()->SetRecordCount(0);
      for (const auto& values : records) {
        const int record = Data()->AppendRecord();
        for (std::size_t item = 0; item < values.size(); ++item)
          Data()->SetValue(record, static_cast<int>(item), values[item]);
      }
    });
  });
}

void HalfTypedTest::GoBack() {
  display().ClickFrame(main);
  Application()->ProcessMessages();
}

void HalfTypedTest::Message() {
  display().WhenIdle([this] {
    display().Advance(500);  // he reads it first
    display().TypeKey(VK_RETURN);
  });
  ShowMessage("Done");
}

void HalfTypedTest::MessageByItself() {
  ExpectUnheard([this] { Message(); });
}

void HalfTypedTest::OtherProgram() {
  display().LeaveProgram();
  Application()->ProcessMessages();
  GoBack();
}

void HalfTypedTest::OtherWindow() {
  TForm* opened = OpenWindow();
  GoBack();
  PressAt(Middle(opened->Controls(0)));
  Application()->ProcessMessages();
  GoBack();
  Free(opened);
}

void HalfTypedTest::Question() {
  window->Form()->onHeard = [this, hear = window->Form()->onHeard] {
    hear();
    Message();
  };
  Press("<^n>");
}

void HalfTypedTest::Use(const std::string& hands) {
  std::istringstream words(hands);
  // Who is refused reads why.
  for (std::string word; !IsRefused() && words >> word;) {
    const std::size_t name = std::min(word.find_first_of("@:"), word.size());
    TComponent* part = window->Form()->FindComponent(word.substr(0, name));
    if (!part) {
      Press(word);
      continue;
    }
    auto* item = Cast<TdxBarItem>(part);
    TPoint place = item ? Middle(item) : Middle(As<TControl>(part));
    int x = 0, y = 0;
    if (std::sscanf(word.c_str() + name, "@%d,%d", &x, &y) == 2)
      place = As<TControl>(part)->ClientToScreen({x, y});
    const std::size_t menu = word.find(":");
    PressAt(place, menu == word.npos ? 1 : 2);
    // A menu has a loop of its own: what is pressed there waits for it.
    if (menu != word.npos) Press(word.substr(menu + 1));
    Application()->ProcessMessages();
  }
}

void HalfTypedTest::TypeHalf(const Trial& trial) {
  display().Advance(1000);  // no click is the second of two
  window.emplace(trial.field, trial.place, trial.way.parts);
  window->Put("");
  newValue = NewValueOf(trial.field.kind);
  for (auto* known : {&told, &heard, &toldBefore}) known->reset();
  window->Enter([this](std::string_view keys) { Press(keys); });
  window->Form()->onTold = [this] { told = window->Stored(); };
  Press(trial.text.first);
  window->Form()->onHeard = [this] {
    if (heard) return;
    heard = window->Stored();
    textHeard = AnsiToUtf8(window->Displayed());
    toldBefore = told;
  };
}

std::string HalfTypedTest::WhenItComes(const Trial& trial, const Outcome& outcome,
                                       const Look& before) {
  errors.clear();
  beeps = display().Beeps();
  main = display().FocusWindow();
  trial.way.come();
  Application()->ProcessMessages();
  if (outcome.comes != heard.has_value())
    return heard ? "it comes beside a refused entry" : "it never comes";
  if (outcome.isKnown && std::ranges::count(MeantBy(trial, trial.text.first), *heard) == 0)
    return "the program finds \"" + *heard + "\"";
  if (outcome.isKnown && toldBefore != heard) return "the text is told afterwards";
  const bool isListed = trial.field.kind == Kind::Entry;
  if (outcome.isKnown && !isListed && !Shows(trial.field, textHeard, *heard))
    return "the program finds the text \"" + textHeard + "\"";
  if (outcome.stays != window->IsEdited())
    return outcome.stays ? "the field has lost the keyboard" : "the field keeps the keyboard";
  const Look now = Now();
  // What the program has heard stands there as it was taken.
  const bool showsTaken = outcome.stays && now.text != before.text &&
                          Shows(trial.field, AnsiToUtf8(now.text), window->Stored());
  const Look anew{before.text, {0, before.text.size()}};
  const bool isSame = now == (outcome.goesOn ? before : anew);
  return isSame || showsTaken || !outcome.stays || trial.IsAnew()
             ? ""
             : before.Words() + " becomes " + now.Words();
}

std::string HalfTypedTest::InTheEnd(const Trial& trial, const std::string& typed) {
  const auto meant = trial.IsAnew() ? std::vector{newValue} : MeantBy(trial, typed);
  if (meant.empty()) return {};
  const std::string stored = window->Stored();
  const std::string isStored = "\"" + stored + "\" is stored";
  if (std::ranges::count(meant, stored) == 0) return isStored;
  if (!told) return isStored + ", and nothing was told";
  if (told != stored) return isStored + ", \"" + *told + "\" was told last";
  if (!window->Form()->Visible()) return {};
  const std::string shown = AnsiToUtf8(window->Displayed());
  return Shows(trial.field, shown, stored) ? "" : isStored + ", \"" + shown + "\" shows";
}

bool HalfTypedTest::Shows(const TypedField& field, std::string shown, const std::string& value) {
  // Not all of a time may show.
  if (field.kind == Kind::Time && value.starts_with(shown)) return true;
  if (const std::size_t at = shown.find(field.unit); *field.unit && at != shown.npos)
    shown.resize(at);
  return std::ranges::any_of(Meant(*country, field.kind, shown), [&](const std::string& meant) {
    // A format may round.
    return meant == value ||
           (field.kind == Kind::Number && std::abs(std::stod(meant) - std::stod(value)) <= 0.5);
  });
}

std::string HalfTypedTest::Run(const Trial& trial) {
  TypeHalf(trial);
  const auto& [first, rest] = trial.text;
  // The form's own field on a toolbar is like one of the toolbar only there.
  const bool isGround = trial.way.between == Between::Ground;
  const bool isToolbars = isGround ? trial.place == Place::Toolbar : window->IsBarItem();
  const Outcome outcome =
      WhatBecomesOfIt(trial.way.between, MeantBy(trial, first).empty(), isToolbars);
  const Look before = Now();
  const std::string wrong = WhenItComes(trial, outcome, before);
  // Who was refused something has it all selected.
  if (!wrong.empty() || (IsRefused() && !outcome.goesOn)) return wrong;
  const bool typesOn = trial.typesOn && outcome.goesOn;
  const bool isTidied = typesOn && Now().text != before.text;
  if (typesOn) Press(rest);
  // He goes on in the text that the program has found.
  const std::string typed = isTidied ? AnsiToUtf8(Now().text) : typesOn ? first + rest : first;
  if (trial.typesOn && trial.IsAnew()) Press("<esc>");
  if (outcome.stays) Press("<tab>");
  return InTheEnd(trial, typed);
}

void HalfTypedTest::Try(const Trial& trial) {
  const std::string name = trial.Name();
  if (!IsWanted(name)) return;
  Begin(name);
  std::string wrong;
  try {
    wrong = Run(trial);
  } catch (const std::exception& error) {
    wrong = error.what();
  }
  if (!wrong.empty()) Fail(name + ": " + wrong);
}

bool HalfTypedTest::Fits(const Way& way, const TypedField& field, Place place) {
  // Programs keep a toolbar's own fields up to date all the time: there the typing stands.
  const bool isToolbars = std::string_view(field.control).starts_with("Tdx");
  return std::ranges::count(way.places, place) > 0 && !(isToolbars && way.between == Between::Anew);
}

void HalfTypedTest::TryShare(unsigned seed) {
  unsigned number = 0;
  for (const TypedField& field : Fields())
    for (const Place place : {Place::Form, Place::Cell, Place::Toolbar}) {
      if (!TypingWindow::Fits(field, place)) continue;
      for (const Halves& text : HalvesOf(field.kind))
        for (const Way& way : ways)
          for (const bool typesOn : {true, false})
            if (Fits(way, field, place) && number++ * 2654435761u % kShares == seed % kShares)
              Try({field, place, text, way, typesOn});
    }
}

TEST_F(HalfTypedTest, WhatComesBetweenFindsTheText) {
  TryAll();
}

}  // namespace
