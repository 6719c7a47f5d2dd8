#include "Clipboard.h"
#include "DateText.h"
#include "ExtendedEditorsTest.h"
#include "FormatSettings.h"
#include "Messages.h"
#include "RandomEditsTest.h"
#include "Seeds.h"
#include "SystemInfo.h"
#include "TcxDateEdit.h"
#include "TcxFormatController.h"

namespace {

class RandomDatesTest : public RandomEditsTest<ExtendedEditorsTest> {
 protected:
  void TearDown() override {
    RandomEditsTest::TearDown();
    locale.reset();
  }
  void SetLocale(const char* name) {
    locale.reset();
    locale.emplace(name);
    SendMessage(GetFormatController()->HiddenWindow(), WM_SETTINGCHANGE, 0,
                reinterpret_cast<LPARAM>("intl"));
  }
  std::string Number(int most) {
    const int number = random(most) + 1;
    return (number < 10 && random(2) == 0 ? "0" : "") + std::to_string(number);
  }
  std::string AnyTime() {
    std::string minutes = std::to_string(random(60) + 100).substr(1);
    std::string text = std::to_string(random(11) + 1) + ":" + minutes;
    if (random(2) == 0) text += ":" + std::to_string(random(60) + 100).substr(1);
    return text;
  }
  // Some are none.
  std::string AnyDate() {
    std::string text;
    const std::string separator = AnyOf({".", "/", "-"});
    std::string seen;
    for (const char c : FormatSettings().ShortDateFormat) {
      const char field = c == 'M' ? 'm' : c;
      if ((field != 'd' && field != 'm' && field != 'y') || seen.find(field) != seen.npos) continue;
      seen += field;
      if (!text.empty()) text += separator;
      text += field == 'd'   ? Number(31)
              : field == 'm' ? Number(12)
                             : std::to_string(1950 + random(99));
    }
    return text;
  }

  // What the editor makes of a text that replaces all of its own; nothing when it is refused.
  std::optional<Variant> Enter(TcxCustomEdit* edit, const std::string& text, bool isPasted) {
    edit->SetEditValue(Variant::Date(EncodeDate(1999, 12, 31)));
    edit->SetFocus();
    SetClipboardText(text);
    errors.clear();
    Press("<^a>");
    Press(isPasted ? "<^v>" : text);
    shown = edit->GetDisplayText();
    Press("<tab>");
    if (errors.empty()) {
      other->SetFocus();
      return edit->EditValue();
    }
    Press("<esc>");
    other->SetFocus();
    return std::nullopt;
  }

  std::optional<ScopedSystem> locale;
  std::string shown;
};

constexpr const char* kLocales[] = {"de_DE", "en_US", "fr_CA", "hu_HU", "fi_FI", "ko_KR", "tr_TR"};

TEST_P(RandomDatesTest, TypedAndPastedTextsAreTheSame) {
  expectErrors = true;
  int accepted = 0;
  for (int round = 0; round < 28; ++round) {
    const char* const name = kLocales[round % std::size(kLocales)];
    SCOPED_TRACE(name);
    SetLocale(name);
    auto* date = Add<TcxDateEdit>();
    auto* time = Add<TcxTimeEdit>();
    const bool hasTime = random(2) == 0;
    date->Properties()->SetSaveTime(false);
    date->Properties()->SetKind(hasTime ? ckDateTime : ckDate);
    date->Properties()->SetInputKind(hasTime || random(2) == 0 ? ikMask : ikRegExpr);
    time->Properties()->SetTimeFormat(random(2) == 0 ? tfHourMinSec : tfHourMin);
    for (int i = 0; i < 12; ++i) {
      const std::string text = AnyDate() + (hasTime && random(2) == 0 ? " " + AnyTime() : "");
      for (const auto& [edit, each] :
           {std::pair<TcxCustomEdit*, std::string>{date, text}, {time, AnyTime()}}) {
        const auto typed = Enter(edit, each, false);
        const std::string asTyped = shown;
        const auto pasted = Enter(edit, each, true);
        if (!typed || !pasted) continue;
        ++accepted;
        EXPECT_TRUE(Variant::Same(*typed, *pasted))
            << each << ": " << asTyped << " and " << shown << " are " << typed->ToText() << " and "
            << pasted->ToText();
      }
    }
    Free(date);
    Free(time);
  }
  EXPECT_GT(accepted, 400);
}

// Whatever was done to them: what is shown then stays, and says what the value is.
TEST_P(RandomDatesTest, ShownValuesStay) {
  expectErrors = true;
  for (int round = 0; round < 21; ++round) {
    const char* const name = kLocales[round % std::size(kLocales)];
    SCOPED_TRACE(name);
    SetLocale(name);
    auto* edit = Add<TcxDateEdit>();
    edit->Properties()->SetKind(random(2) == 0 ? ckDateTime : ckDate);
    edit->Properties()->SetInputKind(static_cast<TcxInputKind>(random(3)));
    std::string steps;
    for (int i = 0; i < 40; ++i) {
      edit->SetFocus();
      for (int key = random(6); key >= 0; --key) {
        const std::string step =
            AnyOf({"1",        "2",      "5",      "0",       ".",
                   "/",        "-",      " ",      ":",       "<^a>",
                   "<home>",   "<end>",  "<left>", "<right>", "<+left>",
                   "<+right>", "<back>", "<del>",  "<^z>",    "<^x>",
                   "<^v>",     "<^c>",   "t",      "p",       "<f4><right><enter>",
                   "<f4><esc>"});
        steps += step;
        if (random(8) == 0)
          SetClipboardText(random(2) == 0 ? AnyDate() : AnyDate() + " " + AnyTime());
        Press(step);
      }
      errors.clear();
      Press("<tab>");
      if (!errors.empty()) Press("<esc>");
      other->SetFocus();
      ASSERT_TRUE(other->Focused()) << steps;
      const Variant value = edit->EditValue();
      const std::string text = edit->GetDisplayText();
      edit->SetFocus();
      SetClipboardText("");
      Press("<^a><^c><del><^v>");
      other->SetFocus();
      ASSERT_TRUE(Variant::Same(edit->EditValue(), value))
          << steps << " " << text << " became " << edit->GetDisplayText();
      ASSERT_EQ(edit->GetDisplayText(), text) << steps;
    }
    Free(edit);
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomDatesTest, Seeds(1));

}  // namespace
