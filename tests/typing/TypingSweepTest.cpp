#include "Clipboard.h"
#include "Text.h"
#include "TypingTest.h"

namespace {

// Whatever is typed or pasted into a field, however it is left: what is stored is what the whole
// text means to a person there, or the field refuses it, and keeps the text.
//
// A seed stands for a share of all combinations; with SEEDS=2000 all are tried. JOBS=8 does it in
// so many copies of the program side by side, ONLY=TcxSpinEdit tries some fields alone.

constexpr unsigned kWindowShares = 40;
constexpr unsigned kTextShares = 50;

enum class Way {
  TypeOverAll,
  TypeAfterClick,
  TypeWhileSaving,
  PasteOverAll,
  CorrectDigit,
  RetypePart,
  Pass
};
constexpr const char* kWays[] = {"typed",  "typed after a click", "typed while all is saved",
                                 "pasted", "digit corrected",     "part typed anew",
                                 "passed"};
enum class Leave { Tab, Enter, Click, Close };
constexpr const char* kLeaves[] = {"Tab", "Enter", "a click elsewhere", "closing"};

struct Combination {
  Way way;
  Leave leave;
  std::string text;
};

class TypingSweepTest : public TypingTest {
 protected:
  void TryShare(unsigned seed) override;
  void TryWindow(const Country& country, const TypedField& field, Place place, unsigned share);
  void Try(const Country& country, const TypedField& field, Place place, const Combination& each);
  std::optional<std::string> Edit(const TypedField& field, const Combination& each);
  std::optional<std::string> ChangeDigit(const Combination& each);
  void Save();
  void PutCaret(std::size_t position);
  bool LeaveField(Leave leave);

  unsigned seed = 0;
};

// The whole text that a person sees or has meant in the end; nothing where there is nothing to do.
std::optional<std::string> TypingSweepTest::Edit(const TypedField& field, const Combination& each) {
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
    case Way::TypeWhileSaving:
      window->Enter(press);
      for (const char16_t letter : ToWide(text)) {
        Type(std::u16string(1, letter));
        const std::string typed = window->Shown();
        Save();
        // He goes on in what was found there: HalfTypedTest has that.
        if (window->Shown() != typed) return {};
      }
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

// What is half typed may be refused. Who types goes on where he was.
void TypingSweepTest::Save() {
  try {
    window->Form()->FinishActiveEditor();
  } catch (const Exception&) {
  }
}

// By arrows; those of a mask leave out what can't be typed.
void TypingSweepTest::PutCaret(std::size_t position) {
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
  PutCaret(end);
  const bool usesBack = chance / 11 % 2 && window->Caret() == end;
  if (!usesBack) PutCaret(begin);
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

void TypingSweepTest::Try(const Country& country, const TypedField& field, Place place,
                          const Combination& each) {
  // Toolbars' own fields are HalfTypedTest's.
  if (each.way == Way::TypeWhileSaving && field.control[1] == 'd') return;
  const bool startsEmpty = each.way <= Way::PasteOverAll;
  std::vector<std::string> meant = Meant(country, field.kind, each.text);
  // What a field can't hold can't be changed there.
  if (!startsEmpty && meant.empty()) return;
  if (!window) window.emplace(field, place);
  if (!window->Put(startsEmpty ? "" : meant[0])) return;
  const std::string before = window->Stored();
  std::optional<std::string> whole = Edit(field, each);
  const std::string shown = window->Shown();
  const bool isLeft = LeaveField(each.leave);
  const std::string after = window->Shown();
  const std::string stored = window->Stored();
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
  // What was told on the way stands, when the rest finds nothing.
  if (each.way == Way::TypeWhileSaving && field.kind == Kind::Entry && meant.empty())
    for (std::size_t size = 1; size < whole->size(); ++size)
      if (std::ranges::count(Meant(country, field.kind, whole->substr(0, size)), stored))
        meant = {stored};
  // Nonsense can leave everything as it was. No list completes a name that is pasted.
  const bool isUntouched = (meant.empty() || each.way == Way::PasteOverAll) && stored == before &&
                           shown.find_first_of("0123456789") == shown.npos;
  if (isUntouched || (!isLeft && isKept) || std::ranges::count(meant, stored)) return;
  std::string text;
  for (const std::string& value : meant) text += (text.empty() ? "" : " or ") + value;
  Fail(std::string(field.control) + " {" + field.settings + "} " +
       kPlaceNames[static_cast<int>(place)] + ", " + country.locale + ", " +
       kWays[static_cast<int>(each.way)] + ", left by " + kLeaves[static_cast<int>(each.leave)] +
       ": \"" + *whole + "\" is stored as \"" + stored + "\", meant was \"" +
       (meant.empty() ? "nothing: refuse it" : text) + "\" (shown: \"" + AnsiToUtf8(shown) +
       "\", before: \"" + before + (isLeft ? "\")" : "\", then \"" + AnsiToUtf8(after) + "\")") +
       " SEEDS=" + std::to_string(seed) + "-" + std::to_string(seed));
}

void TypingSweepTest::TryWindow(const Country& country, const TypedField& field, Place place,
                                unsigned share) {
  GoTo(country);
  unsigned number = 0;
  for (const std::string& text : TextsOf(field.kind))
    for (int way = 0; way < std::ssize(kWays); ++way)
      for (int leave = 0; leave < 4; ++leave)
        if (number++ * 2654435761u % kTextShares == share)
          Try(country, field, place, {static_cast<Way>(way), static_cast<Leave>(leave), text});
  window.reset();
}

void TypingSweepTest::TryShare(unsigned share) {
  seed = share;
  unsigned number = 0;
  for (const Country& country : Countries())
    for (const TypedField& field : Fields())
      for (const Place place : {Place::Form, Place::Cell, Place::Toolbar}) {
        if (!TypingWindow::Fits(field, place)) continue;
        if (number++ * 2654435761u % kWindowShares != seed % kWindowShares) continue;
        if (!IsWanted(field.control)) continue;
        TryWindow(country, field, place, seed / kWindowShares % kTextShares);
      }
}

TEST_F(TypingSweepTest, WhatIsTypedIsWhatIsStored) {
  TryAll();
}

}  // namespace
