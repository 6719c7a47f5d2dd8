#include <iostream>
#include <map>
#include <sstream>

#include "BarsTest.h"
#include "Clipboard.h"
#include "Dates.h"
#include "GridUnits.h"
#include "Messages.h"
#include "ProgramCopies.h"
#include "RibbonUnits.h"
#include "Seeds.h"
#include "SystemInfo.h"
#include "TcxFormatController.h"
#include "Text.h"
#include "TypingWindow.h"

namespace {

// Whatever is typed or pasted into a field, however it is left: what is stored is what the whole
// text means to a person there, or the field refuses it, and keeps the text.
//
// A seed stands for a share of all combinations; with SEEDS=2000 all are tried. JOBS=8 does it in
// so many copies of the program side by side, ONLY=TcxSpinEdit tries some fields alone.

constexpr unsigned kWindowShares = 40;
constexpr unsigned kTextShares = 50;

enum class Way { TypeOverAll, TypeAfterClick, PasteOverAll, CorrectDigit, RetypePart, Pass };
constexpr const char* kWays[] = {"typed",           "typed after a click", "pasted",
                                 "digit corrected", "part typed anew",     "passed"};
enum class Leave { Tab, Enter, Click, Close };
constexpr const char* kLeaves[] = {"Tab", "Enter", "a click elsewhere", "closing"};
constexpr const char* kPlaces[] = {"on a form", "in a cell", "on a toolbar"};

struct Combination {
  Way way;
  Leave leave;
  std::string text;
};

std::string TimeOfDay(TDateTime moment) {
  const TimeParts time = DecodeTime(moment);
  return TimeValue(time.hour, time.minute, time.second);
}

// The same form as that of `Meant`.
std::string ValueText(const Variant& value, Kind kind) {
  if (value.IsNull() || value.IsEmpty()) return "";
  if (kind <= Kind::Entry) return AnsiToUtf8(value.ToText());
  if (value.IsText()) return "text " + value.ToText();
  const double number = value.ToDouble();
  if (kind <= Kind::WholeNumber) return NumberValue(number);
  if (kind == Kind::Time) return TimeOfDay(number);
  const DateParts date = DecodeDate(number);
  const std::string time = TimeOfDay(number);
  return DateValue(date.year, date.month, date.day) +
         (time == TimeValue(0, 0, 0) ? "" : " " + time);
}

Variant ToValue(const std::string& text, Kind kind) {
  if (kind <= Kind::Entry) return Tr(text);
  if (kind <= Kind::WholeNumber) return std::stod(text);
  const auto number = [&](std::size_t at, std::size_t count) {
    return text.size() > at ? std::stoi(text.substr(at, count)) : 0;
  };
  if (kind == Kind::Time)
    return Variant::Date((number(0, 2) * 3600 + number(3, 2) * 60 + number(6, 2)) / 86400.0);
  const int seconds = number(11, 2) * 3600 + number(14, 2) * 60 + number(17, 2);
  return Variant::Date(
      JoinDateTime(EncodeDate(number(0, 4), number(5, 2), number(8, 2)), seconds / 86400.0));
}

class TypingSweepTest : public BarsTest {
 protected:
  const UnitList& Units() override {
    static const UnitList list({}, {&RibbonUnits(), &GridUnits()});
    return list;
  }
  void SetUp() override {
    BarsTest::SetUp();
    Free(form);
    expectErrors = true;
  }
  void TearDown() override {
    window.reset();
    locale.reset();
    BarsTest::TearDown();
  }

  void GoTo(const Country& country) {
    locale.reset();
    locale.emplace(country.locale);
    SendMessage(GetFormatController()->HiddenWindow(), WM_SETTINGCHANGE, 0,
                reinterpret_cast<LPARAM>("intl"));
  }

  void TryShare();
  void TryWindow(const Country& country, const Field& field, Place place, unsigned share);
  void Try(const Country& country, const Field& field, Place place, const Combination& each);
  std::optional<std::string> Edit(const Field& field, const Combination& each);
  std::optional<std::string> ChangeDigit(const Combination& each);
  void GoTo(std::size_t position);
  bool LeaveField(Leave leave);

  std::optional<ScopedSystem> locale;
  std::optional<TypingWindow> window;
  unsigned seed = 0;
  int tried = 0;
  std::vector<std::string> failures;
};

// The whole text that a person sees or has meant in the end; nothing where there is nothing to do.
std::optional<std::string> TypingSweepTest::Edit(const Field& field, const Combination& each) {
  const std::string text = Tr(each.text);
  const auto press = [this](std::string_view keys) { Press(keys); };
  switch (each.way) {
    case Way::TypeAfterClick:
      display().Advance(1000);
      ClickAt(window->Middle());
      if (!window->IsEdited()) Press("<f2>");
      // An empty field may show a number.
      if (window->Shown().find_first_of("0123456789") != std::string::npos) Press("<^a>");
      Type(ToWide(text));
      return each.text;
    case Way::PasteOverAll:
      window->Enter(press);
      if (!window->IsEdited()) Press("<f2><^a>");
      SetClipboardText(text);
      Press("<^v>");
      return each.text;
    case Way::TypeOverAll:
      window->Enter(press);
      Type(ToWide(text));
      return each.text;
    default:
      window->Enter(press);
      if (!window->IsEdited()) Press("<f2>");
      return each.way == Way::Pass ? std::optional(std::string()) : ChangeDigit(each);
  }
}

// By arrows; those of a mask leave out what can't be typed.
void TypingSweepTest::GoTo(std::size_t position) {
  Press("<home>");
  for (std::size_t i = 0; i < position && window->Caret() < position; ++i) Press("<right>");
}

// One digit becomes another, by itself or with the digits beside it.
std::optional<std::string> TypingSweepTest::ChangeDigit(const Combination& each) {
  std::string shown = window->Shown();
  const auto isDigit = [&](std::size_t at) { return shown[at] >= '0' && shown[at] <= '9'; };
  std::vector<std::size_t> digits;
  for (std::size_t i = 0; i < shown.size(); ++i)
    if (isDigit(i)) digits.push_back(i);
  if (digits.empty()) return std::nullopt;
  const std::size_t chance = std::hash<std::string>()(each.text);
  std::size_t begin = digits[chance % digits.size()];
  std::size_t end = begin + 1;
  if (each.way == Way::RetypePart) {
    while (begin > 0 && isDigit(begin - 1)) --begin;
    while (end < shown.size() && isDigit(end)) ++end;
  }
  GoTo(end);
  const bool usesBack = chance / 11 % 2 && window->Caret() == end;
  if (!usesBack) GoTo(begin);
  for (std::size_t i = begin; i < end; ++i) Press(usesBack ? "<back>" : "<del>");
  shown[end - 1] = shown[end - 1] == '1' ? '2' : '1';
  Press(shown.substr(begin, end - begin));
  return AnsiToUtf8(shown);
}

// False when the field keeps the person.
bool TypingSweepTest::LeaveField(Leave leave) {
  errors.clear();
  const int beeps = display().Beeps();
  // A toolbar doesn't say it in words.
  const auto isRefused = [&] {
    return !errors.empty() || (window->IsBarItem() && display().Beeps() > beeps);
  };
  switch (leave) {
    case Leave::Enter:
      if (!window->TakesLines()) Press("<enter>");
      if (!isRefused() && window->IsEdited()) Press("<tab>");
      break;
    case Leave::Tab:
      Press("<tab>");
      break;
    case Leave::Click:
      display().Advance(1000);
      Click(window->Next());
      break;
    case Leave::Close:
      display().CloseWindow(display().FocusWindow());
      Application()->ProcessMessages();
      return !isRefused() && !window->Form()->Visible();
  }
  return errors.empty() && !window->IsEdited();
}

void TypingSweepTest::Try(const Country& country, const Field& field, Place place,
                          const Combination& each) {
  const bool startsEmpty = each.way <= Way::PasteOverAll;
  std::vector<std::string> meant = Meant(country, field.kind, each.text);
  // What a field can't hold can't be changed there.
  if (!startsEmpty && meant.empty()) return;
  if (!window) window.emplace(field, place);
  if (!window->Put(startsEmpty ? Variant::Null() : ToValue(meant[0], field.kind))) return;
  const std::string before = ValueText(window->Stored(), field.kind);
  std::optional<std::string> whole = Edit(field, each);
  const std::string shown = window->Shown();
  const bool isLeft = LeaveField(each.leave);
  const std::string after = window->Shown();
  const std::string stored = ValueText(window->Stored(), field.kind);
  // With its window the text goes, too.
  const bool isKept = window->Form()->Visible() ? after == shown : stored == before;
  ++tried;
  if (each.leave == Leave::Close || !isLeft) window.reset();
  if (!whole) return;
  if (each.way == Way::Pass) {
    meant = {before};
  } else {
    if (const std::size_t at = whole->find(field.unit); *field.unit && at != whole->npos)
      whole->erase(at, std::string(field.unit).size());
    meant = Meant(country, field.kind, *whole);
    // The time that a field of dates doesn't show stays.
    if (field.kind == Kind::Date && before.size() > 10 && !meant.empty())
      meant.push_back(meant[0].substr(0, 10) + before.substr(10));
  }
  // Nonsense can leave everything as it was. No list completes a name that is pasted.
  const bool isUntouched = (meant.empty() || each.way == Way::PasteOverAll) && stored == before &&
                           shown.find_first_of("0123456789") == shown.npos;
  if (isUntouched || (!isLeft && isKept) || std::ranges::count(meant, stored)) return;
  std::string text;
  for (const std::string& value : meant) text += (text.empty() ? "" : " or ") + value;
  failures.push_back(
      std::string(field.control) + " {" + field.settings + "} " + kPlaces[static_cast<int>(place)] +
      ", " + country.locale + ", " + kWays[static_cast<int>(each.way)] + ", left by " +
      kLeaves[static_cast<int>(each.leave)] + ": \"" + *whole + "\" is stored as \"" + stored +
      "\", meant was \"" + (meant.empty() ? "nothing: refuse it" : text) + "\" (shown: \"" +
      AnsiToUtf8(shown) + "\", before: \"" + before +
      (isLeft ? "\")" : "\", then \"" + AnsiToUtf8(after) + "\")") +
      " SEEDS=" + std::to_string(seed) + "-" + std::to_string(seed));
}

void TypingSweepTest::TryWindow(const Country& country, const Field& field, Place place,
                                unsigned share) {
  GoTo(country);
  unsigned number = 0;
  for (const std::string& text : TextsOf(field.kind))
    for (int way = 0; way < 6; ++way)
      for (int leave = 0; leave < 4; ++leave)
        if (number++ * 2654435761u % kTextShares == share)
          Try(country, field, place, {static_cast<Way>(way), static_cast<Leave>(leave), text});
  window.reset();
}

void TypingSweepTest::TryShare() {
  const char* only = std::getenv("ONLY");
  unsigned number = 0;
  for (const Country& country : Countries())
    for (const Field& field : Fields())
      for (const Place place : {Place::Form, Place::Cell, Place::Toolbar}) {
        if (!TypingWindow::Fits(field, place)) continue;
        if (number++ * 2654435761u % kWindowShares != seed % kWindowShares) continue;
        if (only && !std::string(field.control).starts_with(only)) continue;
        TryWindow(country, field, place, seed / kWindowShares % kTextShares);
      }
}

// Of each kind of field the first ones.
void Show(const std::vector<std::string>& failures) {
  std::map<std::string, std::vector<std::string>> kinds;
  for (const std::string& failure : failures)
    kinds[failure.substr(0, failure.find("} "))].push_back(failure);
  for (const auto& [kind, all] : kinds)
    for (std::size_t i = 0; i < all.size() && i < 20; ++i)
      ADD_FAILURE() << all[i] << "\n" << i + 1 << " of " << all.size();
}

TEST_F(TypingSweepTest, WhatIsTypedIsWhatIsStored) {
  const auto [first, end] = SeedRange(4);
  SharedNumbers begun;
  const auto work = [&] {
    for (seed = first; seed < end; ++seed)
      if (begun.Note(seed)) TryShare();
  };
  // A copy says what it has found, and in its last line how much it has tried.
  const auto workAndTell = [&] {
    work();
    for (const std::string& failure : failures) std::cout << failure << "\n";
    std::cout << tried << std::endl;
    _exit(1);
  };
  const auto hear = [this](const std::string& output) {
    std::istringstream lines(output);
    std::string last;
    for (std::string line; std::getline(lines, line); last = line)
      if (line.find(" is stored as ") != line.npos) failures.push_back(line);
    int triedThere = 0;
    const bool isDone = std::sscanf(last.c_str(), "%d", &triedThere) == 1;
    if (!isDone) ADD_FAILURE() << output;
    tried += triedThere;
    return !isDone;
  };
  const char* jobs = std::getenv("JOBS");
  jobs ? WorkInCopies(std::atoi(jobs), workAndTell, hear) : work();
  std::cout << tried << " combinations\n";
  Show(failures);
}

}  // namespace
