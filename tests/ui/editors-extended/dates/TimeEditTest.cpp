#include "Clipboard.h"
#include "DateText.h"
#include "EditorPairTest.h"
#include "FormText.h"
#include "FormatSettings.h"
#include "TcxFormatController.h"
#include "TcxInplaceEditList.h"
#include "TcxTimeEdit.h"

namespace {

class TimeEditTest : public EditorPairTest<TcxTimeEdit> {
 protected:
  static Variant At(int hour, int minute, int second, TDateTime day = 0) {
    return Variant::Date(JoinDateTime(day, EncodeTime(hour, minute, second, 0)));
  }
  std::string Value() {
    return FormatDateTime("yyyy-mm-dd hh:nn:ss", edit->EditValue().ToDateTime());
  }
};

TEST_F(TimeEditTest, TypedDigitsGiveTimes) {
  EXPECT_EQ(edit->GetDisplayText(), "00:00:00");
  EXPECT_EQ(After("<home>75"), "07:50:00");
  EXPECT_EQ(After("7"), "07:57:00");
  EXPECT_EQ(After("<home><del>"), "07:57:00");
  EXPECT_EQ(After("<home>1830"), "18:30:00");
  EXPECT_EQ(After("<end>7"), "18:30:00");
  next->SetFocus();
  EXPECT_EQ(Value(), "1899-12-30 18:30:00");
}

// "123" and "1230" look alike.
TEST_F(TimeEditTest, OnChangeHearsEachKey) {
  edit->Properties()->OnChange = {
      next, [](TObject* copy, TObject* field) {
        static_cast<TcxTimeEdit*>(copy)->SetTime(static_cast<TcxTimeEdit*>(field)->Time());
      }};
  Press("1230");
  EXPECT_EQ(next->Text(), "12:30:00");
}

TEST_F(TimeEditTest, OnChangeMayTakeEachKeyOver) {
  edit->Properties()->OnChange = {edit, [](TObject* field, TObject*) {
                                    static_cast<TcxTimeEdit*>(field)->PostEditValue(true);
                                  }};
  EXPECT_EQ(After("<^a>10:30"), "10:30:00");
}

TEST_F(TimeEditTest, MidnightTakesThePlaceOfWhatIsNoTime) {
  SetClipboardText("noon");
  Press("<^a><^v>");
  EXPECT_EQ(edit->Text(), "noon");
  edit->SetTime(0);
  EXPECT_EQ(edit->Text(), "00:00:00");
}

TEST_F(TimeEditTest, ATimeThatARuleForbidsCanBeTypedThrough) {
  edit->SetTime(EncodeTime(17, 0, 0, 0));
  edit->Properties()->OnChange = {edit, [](TObject* field, TObject*) {
                                    auto* end = static_cast<TcxTimeEdit*>(field);
                                    end->SetTime(std::max(end->Time(), EncodeTime(8, 0, 0, 0)));
                                  }};
  EXPECT_EQ(After("<^a>1230"), "12:30:00");
}

TEST_F(TimeEditTest, KeysStepThePartAtTheCaret) {
  edit->SetEditValue(At(23, 30, 0));
  EXPECT_EQ(After("<home><up>"), "23:30:00");  // no further than the day
  EXPECT_EQ(After("<down>"), "22:30:00");
  EXPECT_EQ(After("<right><up><up>"), "22:32:00");
  edit->Properties()->Circular = true;
  EXPECT_EQ(After("<end><left><down>"), "22:31:59");
  next->SetFocus();
  EXPECT_EQ(Value(), "1899-12-30 22:31:59");
}

TEST_F(TimeEditTest, TheDateStays) {
  const TDateTime day = EncodeDate(2024, 2, 29);
  edit->SetEditValue(At(10, 0, 0, day));
  Press("<home>12<tab>");
  EXPECT_EQ(Value(), "2024-02-29 12:00:00");
  edit->SetTime(EncodeTime(1, 2, 3, 0));
  EXPECT_EQ(Value(), "2024-02-29 01:02:03");
}

TEST_F(TimeEditTest, TextsAreTimesHoweverTheyCome) {
  struct Case {
    const char* text;
    const char* time;
  };
  const TDateTime day = EncodeDate(2024, 2, 29);
  for (const Case& c : {Case{"9:30", "09:30:00"}, Case{"1:30", "01:30:00"},
                        Case{"23:15:00", "23:15:00"}, Case{"9:30 PM", "21:30:00"}}) {
    SCOPED_TRACE(c.text);
    const std::string expected = std::string("2024-02-29 ") + c.time;
    for (const bool focused : {true, false})
      for (const std::string way : {"pasted", "set"}) {
        SCOPED_TRACE(way + (focused ? " with the focus" : ""));
        next->SetFocus();
        edit->SetEditValue(At(12, 0, 0, day));
        if (focused) edit->SetFocus();
        SetClipboardText(c.text);
        if (way == "set")
          edit->SetText(c.text);
        else if (focused)
          Press("<^v>");
        else
          edit->PasteFromClipboard();
        next->SetFocus();
        EXPECT_EQ(Value(), expected);
        EXPECT_EQ(edit->Text(), c.time);
      }
  }
}

// Each digit counts, on a clock of twelve hours, too; what is no time can be put right.
TEST_F(TimeEditTest, WhatIsTypedIsWhatIsStored) {
  expectErrors = true;
  for (const bool is24Hour : {true, false})
    for (const bool isPasted : {true, false})
      for (const auto& [text, time] : {std::pair{"21:15", "21:15:00"},
                                       {"2115", "21:15:00"},
                                       {"9.10", "09:10:00"},
                                       {"8:5", "08:05:00"},
                                       {"9:15 PM", "21:15:00"},
                                       {"9:15:07 p.m.", "21:15:07"},
                                       {"7", "07:00:00"},
                                       {"2", "02:00:00"},
                                       {"745", "07:45:00"},
                                       {"133", "01:33:00"},
                                       {"12345", "01:23:45"},
                                       {"24:00", "refused"},
                                       {"9:60", "refused"},
                                       {"25", "refused"},
                                       {"9/15", "refused"},
                                       {"abc", "refused"}}) {
        SCOPED_TRACE(std::string(isPasted ? "pasted " : "typed ") + text +
                     (is24Hour ? "" : " of 12 hours"));
        edit->Properties()->SetUse24HourFormat(is24Hour);
        edit->SetEditValue(At(10, 30, 45));
        edit->SetFocus();
        SetClipboardText(text);
        errors.clear();
        Press("<^a>");
        Press(isPasted ? "<^v>" : text);
        Press("<tab>");
        EXPECT_EQ(errors.empty() ? Value().substr(11) : "refused", time);
        if (errors.empty()) {
          EXPECT_EQ(edit->GetDisplayText(), edit->Text());
          EXPECT_EQ(FormatDateTime("hh':'nn':'ss", StrToDateTime(edit->GetDisplayText())), time);
          continue;
        }
        EXPECT_EQ(edit->GetDisplayText(), text);
        Press("<esc>");
        EXPECT_EQ(Value().substr(11), "10:30:45");
      }
}

TEST_F(TimeEditTest, AfterBackspaceItIsTypedAnew) {
  for (const bool is24Hour : {true, false})
    for (const auto& [keys, time] : {std::pair{"1<back>2", "02:00:00"},
                                     {"1<back><back>215", "02:15:00"},
                                     {"13<back><back>9:30", "09:30:00"},
                                     {"11:30:15 pm<back><back>am", "11:30:15"},
                                     {"1:30 pm<back><back><back> am", "01:30:00"},
                                     {"9:30 <back>", "09:30:00"},
                                     {"9:30:<back>", "09:30:00"}}) {
      edit->Properties()->SetUse24HourFormat(is24Hour);
      edit->SetEditValue(At(14, 24, 35));
      edit->SetFocus();
      Press("<^a>");
      Press(keys);
      next->SetFocus();
      EXPECT_EQ(Value().substr(11), time) << keys << is24Hour;
    }
}

TEST_F(TimeEditTest, AnEmptyTimeIsMidnight) {
  for (const char* keys : {"<^a><del><tab>", "<^a>noon<^a><del><tab>"}) {
    next->SetFocus();
    edit->SetEditValue(At(10, 30, 45, EncodeDate(2024, 2, 29)));
    edit->SetFocus();
    EXPECT_EQ(After(keys), "00:00:00");
    EXPECT_EQ(Value(), "2024-02-29 00:00:00") << keys;
  }
}

TEST_F(TimeEditTest, WhereThereIsNoTimeNoneShows) {
  next->SetFocus();
  edit->SetEditValue(At(10, 30, 45));
  edit->SetEditValue(Variant::Null());
  EXPECT_EQ(edit->GetDisplayText(), "");
  edit->SetFocus();
  EXPECT_EQ(edit->GetDisplayText(), "00:00:00");
}

// Midnight has minutes, no time has none; behind both begins another one.
TEST_F(TimeEditTest, AClickChoosesAPartOfATimeThatIsThere) {
  for (const auto& [value, x, typed] : {std::tuple{Variant::Null(), 20, "10:15:00"},
                                        {Variant::Null(), 80, "10:15:00"},
                                        {At(0, 0, 0), 20, "00:10:15"},
                                        {At(0, 0, 0), 80, "10:15:00"}}) {
    next->SetFocus();
    edit->SetEditValue(value);
    display().Advance(1000);
    ClickAt(edit, x, 12);
    EXPECT_EQ(After("10:15"), typed) << x;
  }
}

// A command runs while somebody types, and he goes on.
TEST_F(TimeEditTest, WhatIsStoredMeanwhileShows) {
  for (const auto& [typed, shown, rest, whole] : {std::tuple{"9:1", "09:01:00", "5", "09:15:00"},
                                                  {"1", "01:00:00", "5", "15:00:00"},
                                                  {"133", "01:33:00", "0", "13:30:00"},
                                                  {"9:1", "09:01:00", "<back>2", "09:02:00"},
                                                  {"9:1", "09:01:00", "<tab>", "09:01:00"}}) {
    SCOPED_TRACE(std::string(typed) + rest);
    edit->SetEditValue(At(10, 30, 45));
    edit->SetFocus();
    Press("<^a>");
    Press(typed);
    form->FinishActiveEditor();
    EXPECT_EQ(Value().substr(11), shown);
    EXPECT_EQ(edit->GetDisplayText(), shown);
    Press(rest);
    next->SetFocus();
    EXPECT_EQ(Value().substr(11), whole);
    EXPECT_EQ(edit->GetDisplayText(), whole);
  }
}

// Settings and formats may change while somebody types.
TEST_F(TimeEditTest, ATypedTimeOutlivesItsForm) {
  TcxTimeEditProperties* properties = edit->Properties();
  const std::pair<const char*, std::function<void()>> changes[] = {
      {"clock", [&] { properties->SetUse24HourFormat(!properties->Use24HourFormat()); }},
      {"minutes", [&] { properties->SetTimeFormat(tfHourMin); }},
      {"seconds", [&] { properties->SetTimeFormat(tfHourMinSec); }},
      {"program", [] { GetFormatController()->SetUseFormatSettings(true); }},
      {"locale", [] { GetFormatController()->SetUseFormatSettings(false); }},
      {"separator", [] {
         FormatSettings().TimeSeparator = '.';
         GetFormatController()->SetUseFormatSettings(true);
         GetFormatController()->SetUseFormatSettings(false);
       }}};
  for (const bool is24Hour : {true, false})
    for (const auto& [name, change] : changes)
      for (const char* keys : {"<^a>21:15", "<home>2115", "<^a>9:15 PM"}) {
        const ScopedValue settings(FormatSettings(), TFormatSettings(FormatSettings()));
        SCOPED_TRACE(std::string(name) + " " + keys + (is24Hour ? "" : " of 12 hours"));
        properties->SetTimeFormat(tfHourMinSec);
        properties->SetUse24HourFormat(is24Hour);
        edit->SetEditValue(At(10, 0, 0));
        edit->SetFocus();
        Press(keys);
        change();
        next->SetFocus();
        EXPECT_EQ(SecondsOfDay(edit->EditValue().ToDateTime()), 21 * 3600 + 15 * 60);
        // And it goes on taking keys.
        edit->SetFocus();
        Press("<^a>8:30<tab>");
        EXPECT_EQ(SecondsOfDay(edit->EditValue().ToDateTime()), 8 * 3600 + 30 * 60);
      }
}

TEST_F(TimeEditTest, ASeparatorEndsAPart) {
  edit->SetEditValue(At(12, 34, 56));
  EXPECT_EQ(After("<home>1:2:3"), "01:02:36");
  next->SetFocus();
  EXPECT_EQ(Value().substr(11), "01:02:03");
  edit->SetFocus();
  EXPECT_EQ(After("<home>1.30.00"), "01:30:00");
  EXPECT_EQ(After("<home><right>:5"), "01:50:00");
  edit->SetEditValue(At(12, 0, 0));
  SetClipboardText("9:30");
  EXPECT_EQ(After("<home><^v>"), "09:30:00");
  EXPECT_EQ(After("<^z>"), "12:00:00");
}

TEST_F(TimeEditTest, TheHalfOfTheDayIsTypedAnywhere) {
  for (const bool is24Hour : {true, false}) {
    edit->Properties()->SetUse24HourFormat(is24Hour);
    for (const auto& [keys, time] : {std::pair{"5:06 PM", "17:06:00"},
                                     {"5:06 am", "05:06:00"},
                                     {"12:30 AM", "00:30:00"},
                                     {"12:30:15 pm", "12:30:15"}}) {
      edit->SetFocus();
      edit->SetEditValue(At(10, 0, 0));
      Press("<home>");
      Press(keys);
      next->SetFocus();
      EXPECT_EQ(Value().substr(11), time) << keys << is24Hour;
    }
  }
}

TEST_F(TimeEditTest, TheHalfOfTheDayIsTypedOverTheOther) {
  edit->Properties()->SetUse24HourFormat(false);
  for (const char* keys : {"<end><left><left>p", "<end><+left><+left>pm", "<end><back>PM",
                           "<end>pm", "<end>ampm"}) {
    edit->SetEditValue(At(10, 20, 30));
    edit->SetFocus();
    Press(keys);
    next->SetFocus();
    EXPECT_EQ(Value().substr(11), "22:20:30") << keys;
  }
}

TEST_F(TimeEditTest, WhatTheTextDoesNotTellStays) {
  const Variant exact = Variant::Date(EncodeDate(2024, 2, 29) + EncodeTime(7, 8, 9, 250));
  for (const TcxTimeEditTimeFormat format : {tfHourMinSec, tfHourMin, tfHour})
    for (const bool ownForm : {true, false}) {
      edit->Properties()->SetTimeFormat(format);
      edit->Properties()->SetUseTimeFormatWhenUnfocused(ownForm);
      edit->SetEditValue(exact);
      edit->SetFocus();
      Press("<home><up><down><tab>");
      EXPECT_TRUE(Variant::Same(edit->EditValue(), exact)) << format << Value();
      edit->SetFocus();
      Press("<home>05<tab>");
      EXPECT_EQ(Value().substr(0, 13), "2024-02-29 05") << format;
    }
}

TEST_F(TimeEditTest, StepsWithoutTheFocusChangeTheValue) {
  edit->SetEditValue(At(7, 8, 9));
  next->SetFocus();
  EXPECT_TRUE(edit->SpinBy(sbkUp));
  EXPECT_EQ(edit->GetDisplayText(), "08:08:09");
  EXPECT_EQ(SecondsOfDay(edit->EditValue().ToDateTime()), 8 * 3600 + 8 * 60 + 9);
}

TEST_F(TimeEditTest, HalvesOfTheDayHaveTheLocalesTexts) {
  const ScopedValue morning(FormatSettings().TimeAMString, std::string("OO"));
  const ScopedValue afternoon(FormatSettings().TimePMString, std::string("OSx"));
  const ScopedValue separator(FormatSettings().TimeSeparator, '.');
  edit->Properties()->SetUse24HourFormat(false);
  edit->Properties()->SetTimeFormat(tfHourMin);
  edit->FormatChanged();
  edit->SetEditValue(At(0, 5, 0));
  EXPECT_EQ(edit->GetDisplayText(), "12.05 OO ");
  EXPECT_EQ(After("<end><left><left>s"), "12.05 OSx");
  next->SetFocus();
  EXPECT_EQ(SecondsOfDay(edit->EditValue().ToDateTime()), 43500);
  edit->SetFocus();
  EXPECT_EQ(After("<end><up>"), "12.05 OO ");
}

TEST_F(TimeEditTest, AnHourAloneIsATime) {
  edit->Properties()->SetTimeFormat(tfHour);
  EXPECT_EQ(After("<home>17<tab>"), "17");
  EXPECT_EQ(Value(), "1899-12-30 17:00:00");
  edit->SetFocus();
  EXPECT_EQ(After("<up>"), "18");
}

TEST_F(TimeEditTest, WhatIsNoTimeIsNoValue) {
  next->SetFocus();
  edit->SetEditValue("no time");
  TcxCustomEditProperties* cell = edit->Properties();
  EXPECT_EQ(cell->GetDisplayText("no time"), "");
  EXPECT_EQ(cell->GetDisplayText(At(7, 8, 9)), "07:08:09");
  EXPECT_EQ(cell->GetDisplayText("7:08"), "07:08:00");
}

TEST_F(TimeEditTest, EditsCells) {
  const auto list = MakeOwned<TcxInplaceEditList>(form);
  const auto column = MakeOwned<TcxTimeEditProperties>();
  auto* cell = static_cast<TcxTimeEdit*>(list->GetEditFor(column.get()));
  cell->SetParent(form);
  cell->SetBounds(160, 20, 80, 18);
  cell->SetEditValue(At(1, 2, 3));
  TcxCustomEditData* data = nullptr;
  cell->ActivateByKey('1', data);
  Press("5");
  EXPECT_EQ(cell->GetDisplayText(), "15:00:00");
  EXPECT_TRUE(cell->Deactivate());
  EXPECT_EQ(SecondsOfDay(cell->EditValue().ToDateTime()), 15 * 3600);
}

TEST_F(TimeEditTest, HandlersMayDoAnything) {
  TryHandlers({"<home>1<tab>", "<up><tab>"}, At(3, 4, 5));
}

TEST_F(TimeEditTest, StoredFormsKeepIt) {
  auto* page = New<TForm>(nullptr);
  ReadForm(R"(Page: TForm {
  Start: TcxTimeEdit { Properties.TimeFormat = tfHourMin  EditValue = 0.5 }
})",
           page);
  auto* copy = New<TForm>(nullptr);
  ReadForm(DescribeForm(page), copy);
  for (TForm* each : {page, copy}) {
    auto* start = static_cast<TcxTimeEdit*>(each->FindComponent("Start"));
    EXPECT_EQ(start->GetDisplayText(), "12:00");
    EXPECT_EQ(start->Time(), 0.5);
  }
}

TEST_F(TimeEditTest, StoredFormsKeepAnyValue) {
  form->SetName("Page");
  edit->SetName("Start");
  next->SetName("Next");
  next->SetFocus();
  for (const Variant& value : {Variant::Null(), Variant("5.3.2024"), Variant("no time"),
                               Variant(0.25), Variant::Date(45356.25)}) {
    edit->SetEditValue(value);
    auto* copy = New<TForm>(nullptr);
    ReadForm(DescribeForm(form), copy);
    auto* start = static_cast<TcxTimeEdit*>(copy->FindComponent("Start"));
    EXPECT_TRUE(Variant::Same(start->EditValue(), value)) << start->EditValue().ToText();
  }
}

}  // namespace
