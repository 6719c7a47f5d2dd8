#include "DateText.h"
#include "ExtendedEditorsTest.h"
#include "FormText.h"
#include "FormatSettings.h"
#include "TEditDiary.h"
#include "TcxFormatController.h"
#include "TcxInplaceEditList.h"
#include "TcxTimeEdit.h"

namespace {

class TimeEditTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    form = MakeForm(300, 200);
    edit = Add(20);
    next = Add(60);
    edit->SetFocus();
  }
  TcxTimeEdit* Add(int top) {
    auto* result = New<TcxTimeEdit>(form);
    result->SetBounds(20, top, 120, 24);
    result->SetParent(form);
    return result;
  }
  std::string After(std::string_view keys) {
    Press(keys);
    return edit->GetDisplayText();
  }
  static Variant At(int hour, int minute, int second, TDateTime day = 0) {
    return Variant::Date(JoinDateTime(day, EncodeTime(hour, minute, second, 0)));
  }
  std::string Value() {
    return FormatDateTime("yyyy-mm-dd hh:nn:ss", edit->EditValue().ToDateTime());
  }

  TForm* form = nullptr;
  TcxTimeEdit* edit = nullptr;
  TcxTimeEdit* next = nullptr;
};

TEST_F(TimeEditTest, TypedDigitsGiveTimes) {
  EXPECT_EQ(edit->GetDisplayText(), "00:00:00");
  EXPECT_EQ(After("<home>25"), "05:00:00");
  EXPECT_EQ(After("7"), "05:07:00");
  EXPECT_EQ(After("<home><del>"), "05:07:00");
  EXPECT_EQ(After("<home>1830"), "18:30:00");
  next->SetFocus();
  EXPECT_EQ(Value(), "1899-12-30 18:30:00");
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
  expectErrors = true;
  const auto diary = MakeOwned<TEditDiary>();
  for (const std::string name : {"editing", "change", "validate", "value"})
    for (const std::string act : {"free", "form", "raise", "set"})
      for (const char* keys : {"<home>1<tab>", "<up><tab>"}) {
        SCOPED_TRACE(name + " " + act + " " + keys);
        form = MakeForm(300, 100);
        edit = Add(10);
        next = Add(50);
        edit->SetFocus();
        diary->Follow(edit);
        const ObjectLink alive(edit);
        bool done = false;
        diary->then = [&](const std::string& event) {
          if (event != name || std::exchange(done, true)) return;
          if (act == "free") Free(edit);
          if (act == "form") Free(form);
          if (act == "raise") throw Exception("No");
          if (act == "set") edit->SetEditValue(At(3, 4, 5));
        };
        Press(keys);
        diary->then = nullptr;
        EXPECT_TRUE(done);
        EXPECT_EQ(static_cast<bool>(alive), act == "raise" || act == "set");
      }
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

}  // namespace
