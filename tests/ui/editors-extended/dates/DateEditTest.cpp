#include "Clipboard.h"
#include "DateText.h"
#include "ExtendedEditorsTest.h"
#include "FormText.h"
#include "FormatSettings.h"
#include "Input.h"
#include "SystemInfo.h"
#include "TEditDiary.h"
#include "TcxButton.h"
#include "TcxCustomEditPopupWindow.h"
#include "TcxDateEdit.h"
#include "TcxEditButtons.h"
#include "TcxEditRepository.h"
#include "TcxEditRepositoryItems.h"
#include "TcxFormatController.h"
#include "TcxInplaceEditList.h"

namespace {

class DateEditTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    locale.emplace(localeName);  // before the editors' units read its formats
    ExtendedEditorsTest::SetUp();
    MakeEdits();
  }
  void TearDown() override {
    ExtendedEditorsTest::TearDown();
    locale.reset();
  }
  void MakeEdits() {
    form = MakeForm(400, 300);
    edit = Add(20);
    next = Add(60);
    edit->SetFocus();
  }
  TcxDateEdit* Add(int top) {
    auto* result = New<TcxDateEdit>(form);
    result->SetBounds(20, top, 160, 24);
    result->SetParent(form);
    return result;
  }
  static Variant At(int day, int month, int year, int hour = 0, int minute = 0) {
    return Variant::Date(
        JoinDateTime(EncodeDate(year, month, day), EncodeTime(hour, minute, 0, 0)));
  }
  static std::string Text(const Variant& value) {
    return value.IsNull() ? "none" : FormatDateTime("yyyy'-'mm'-'dd hh':'nn", value.ToDateTime());
  }
  std::string Value() { return Text(edit->EditValue()); }
  std::string After(std::string_view keys) {
    Press(keys);
    return edit->GetDisplayText();
  }
  TcxCustomCalendar* Calendar() {
    TcxCustomEditPopupWindow* window = edit->PopupWindow();
    for (int i = 0; i < window->ControlCount(); ++i)
      if (auto* calendar = Cast<TcxCustomCalendar>(window->Controls(i))) return calendar;
    return nullptr;
  }
  TPoint PointOf(TDateTime day) {
    TcxCustomCalendar* calendar = Calendar();
    const int index = static_cast<int>(day - calendar->FirstVisibleDate());
    const CalendarLayout& layout = calendar->Layout();
    return calendar->ClientToScreen({layout.days.Left + index % 7 * layout.cell.cx + 4,
                                     layout.days.Top + index / 7 * layout.cell.cy + 4});
  }
  void ClickIn(const TRect& part) {
    ClickAt(
        Calendar()->ClientToScreen({(part.Left + part.Right) / 2, (part.Top + part.Bottom) / 2}));
  }

  const char* localeName = "de_DE";
  std::optional<ScopedSystem> locale;
  TForm* form = nullptr;
  TcxDateEdit* edit = nullptr;
  TcxDateEdit* next = nullptr;
};

// --- Typed ---

TEST_F(DateEditTest, LooksFocusedAgainWhenItsFormComesBack) {
  edit->SetDroppedDown(true);
  Application()->ProcessMessages();
  EXPECT_TRUE(edit->DroppedDown());
  form->BringToFront();
  form->SetFocus();
  Application()->ProcessMessages();
  EXPECT_FALSE(edit->DroppedDown());
  EXPECT_TRUE(edit->HasFocus());
  EXPECT_TRUE(edit->ViewInfo()->ContainerState.Has(cxcsActive));
}

TEST_F(DateEditTest, TypedTextsBecomeDates) {
  struct Case {
    const char* keys;
    const char* value;
  };
  const std::string today = FormatDateTime("yyyy-mm-dd 00:00", Date());
  for (const Case& c : {Case{"7.3.2024", "2024-03-07 00:00"},
                        Case{"29.02.2024", "2024-02-29 00:00"}, Case{"today", today.c_str()}}) {
    edit->SetFocus();
    Press("<^a>");
    Press(c.keys);
    next->SetFocus();
    EXPECT_EQ(Value(), c.value) << c.keys;
  }
  edit->SetFocus();
  Press("<^a><del><tab>");
  EXPECT_EQ(Value(), "none");
  EXPECT_EQ(edit->GetDisplayText(), "");
}

TEST_F(DateEditTest, ADayThatARuleForbidsCanBeTypedThrough) {
  edit->SetDate(At(1, 1, 2030).ToDateTime());
  edit->Properties()->OnChange = {edit, [](TObject* field, TObject*) {
                                    auto* day = static_cast<TcxDateEdit*>(field);
                                    day->SetDate(std::max(day->Date(), 45000.0));
                                  }};
  edit->SetFocus();
  Press("<^a>5.6.2029<tab>");
  EXPECT_EQ(Value(), "2029-06-05 00:00");
}

TEST_F(DateEditTest, AYearTypedBehindItsPlaceCounts) {
  edit->Properties()->SetInputKind(ikMask);
  Press("0506<end>2029<tab>");
  EXPECT_EQ(Value(), "2029-06-05 00:00");
}

// A button is enabled while it is one.
TEST_F(DateEditTest, ADateThatIsCheckedAtEachKeyCanBeTyped) {
  edit->Properties()->OnChange = {next, [](TObject* button, TObject* field) {
                                    static_cast<TcxDateEdit*>(button)->SetEnabled(
                                        static_cast<TcxDateEdit*>(field)->ValidateEdit(false));
                                  }};
  Press("<^a>5.6.2029");
  EXPECT_EQ(Text(edit->Date()), "2029-06-05 00:00");
  EXPECT_TRUE(next->Enabled());
}

TEST_F(DateEditTest, WhoSavesAmidTypingKeepsTheFormerDate) {
  const TDateTime former = At(24, 12, 2030).ToDateTime();
  for (const TcxInputKind input : {ikRegExpr, ikMask, ikStandard}) {
    edit->Properties()->SetInputKind(input);
    edit->SetDate(former);
    for (const char* half : {"<^a>1", "<^a>12.", "<^a>99.99."}) {
      Press(half);
      EXPECT_EQ(edit->Date(), former) << input << half;
    }
    Press("<^a><del>");
    EXPECT_EQ(edit->Date(), NullDate) << input;
  }
}

TEST_F(DateEditTest, AButtonOfTheFieldClearsHalfADate) {
  edit->Properties()->Buttons()->Add();
  edit->Properties()->OnButtonClick = {edit, [](TObject* field, TObject*, int) {
                                         static_cast<TcxDateEdit*>(field)->SetDate(NullDate);
                                       }};
  Press("12");
  ClickAt(edit, edit->Width() - 8, 8);
  EXPECT_EQ(edit->GetDisplayText(), "");
}

TEST_F(DateEditTest, OnChangeReadsTheDateThatIsWrittenOut) {
  edit->Properties()->OnChange = {
      next, [](TObject* copy, TObject* field) {
        static_cast<TcxDateEdit*>(copy)->SetDate(static_cast<TcxDateEdit*>(field)->Date());
      }};
  edit->SetFocus();
  for (const char* keys : {"<^a>01.02.2026<tab>", "<^a>1.3.26<tab>", "<^a><del><tab>"}) {
    SCOPED_TRACE(keys);
    edit->SetFocus();
    Press(keys);
    EXPECT_EQ(next->EditValue(), edit->EditValue());
  }
}

// It stands there since the digit.
TEST_F(DateEditTest, ATypedSeparatorIsNoChange) {
  edit->Properties()->OnChange = {next, [](TObject* counter, TObject*) {
                                    auto* const count = static_cast<TcxDateEdit*>(counter);
                                    count->SetTag(count->Tag() + 1);
                                  }};
  Press("4");
  EXPECT_EQ(edit->Text(), "4.");
  Press(".");
  EXPECT_EQ(edit->Text(), "4.");
  EXPECT_EQ(next->Tag(), 1);
}

// Code deletes a part while the user is in another window: what is left is no date.
TEST_F(DateEditTest, ShowsItsValueWhereNobodyTypes) {
  edit->SetEditValue(At(5, 3, 2024));
  edit->SetSelStart(3);
  edit->SetSelLength(7);
  MakeForm(200, 100)->SetFocus();
  Application()->ProcessMessages();
  ASSERT_FALSE(edit->Focused());
  edit->Perform(WM_CLEAR, 0, 0);
  EXPECT_EQ(Value(), "none");
  EXPECT_EQ(edit->GetDisplayText(), "");
}

TEST_F(DateEditTest, WhatIsNoDateIsRefusedOrReplaced) {
  expectErrors = true;
  edit->SetEditValue(At(5, 3, 2024));
  Press("<^a>31.2.2024<tab>");
  ASSERT_EQ(errors.size(), 1U);
  EXPECT_EQ(errors[0], "Invalid Date");
  EXPECT_TRUE(edit->Focused());
  edit->Properties()->SetDateOnError(deNull);
  Press("<^a>31.2.2024<tab>");
  EXPECT_EQ(Value(), "none");
  edit->SetFocus();
  edit->Properties()->SetDateOnError(deToday);
  Press("<^a>31.2.2024<tab>");
  EXPECT_EQ(edit->Date(), Date());
}

TEST_F(DateEditTest, AHandlerThatRefusesByRaisingSaysWhy) {
  expectErrors = true;
  const auto diary = MakeOwned<TEditDiary>();
  diary->check = [](Variant&, std::string&, bool&) { throw Exception("Anna is there"); };
  diary->Follow(edit);
  edit->SetFocus();
  Press("3/4/2021<tab>");
  EXPECT_EQ(errors, std::vector<std::string>{"Anna is there"});
  EXPECT_TRUE(edit->Focused());
}

TEST_F(DateEditTest, DatesOutsideTheBoundsAreRefused) {
  expectErrors = true;
  edit->Properties()->SetMinDate(EncodeDate(2024, 3, 1));
  Press("<^a>1.3.2024<tab>");
  EXPECT_EQ(Value(), "2024-03-01 00:00");
  edit->Properties()->SetMaxDate(EncodeDate(2024, 3, 31));
  // The last day goes on until midnight.
  edit->SetEditValue(At(5, 3, 2024, 14, 30));
  edit->SetFocus();
  Press("<^a>31.3.2024<tab>");
  EXPECT_EQ(Value(), "2024-03-31 14:30");
  EXPECT_TRUE(errors.empty());
  for (const char* keys : {"<^a>1.4.2024<tab>", "<^a>29.2.2024<tab>"}) {
    errors.clear();
    edit->SetFocus();
    Press(keys);
    ASSERT_EQ(errors.size(), 1U) << keys;
    EXPECT_EQ(errors[0], "Value out of bounds");
    EXPECT_EQ(Value(), "2024-03-31 14:30");
    Press("<esc>");
  }
}

TEST_F(DateEditTest, ADateAloneKeepsTheTime) {
  edit->SetEditValue(At(5, 3, 2024, 14, 30));
  Press("<^a>7.3.2024<tab>");
  EXPECT_EQ(Value(), "2024-03-07 14:30");
  edit->SetFocus();
  edit->Properties()->SetSaveTime(false);
  Press("<^a>8.3.2024<tab>");
  EXPECT_EQ(Value(), "2024-03-08 00:00");
  // A time that was typed or deleted counts.
  edit->Properties()->SetSaveTime(true);
  edit->SetEditValue(At(5, 3, 2024, 14, 30));
  edit->SetFocus();
  Press("<^a>7.3.2024 9:15<tab>");
  EXPECT_EQ(Value(), "2024-03-07 09:15");
  edit->SetFocus();
  Press("<end><back><back><back><back><back><back><back><back><back><tab>");
  EXPECT_EQ(Value(), "2024-03-07 00:00");
  // With the text goes the time.
  edit->Properties()->SetSaveTime(true);
  edit->SetEditValue(At(5, 3, 2024, 14, 30));
  edit->SetFocus();
  Press("<^a><del><tab>");
  EXPECT_EQ(Value(), "none");
  edit->SetFocus();
  Press("9.3.2024<tab>");
  EXPECT_EQ(Value(), "2024-03-09 00:00");
}

TEST_F(DateEditTest, ADayThatCodeSetsHasNoTimeOfAnother) {
  const TDateTime day = EncodeDate(2024, 3, 7);
  edit->SetFocus();
  for (const bool isText : {false, true}) {
    Press("<^a>5.3.2024 14:30<tab>");
    isText ? edit->SetText("07.03.2024") : edit->SetDate(day);
    EXPECT_EQ(edit->Date(), day);
    edit->SetFocus();
  }
}

TEST_F(DateEditTest, DateAndTimeAreTypedInOneMask) {
  edit->Properties()->SetKind(ckDateTime);
  EXPECT_EQ(edit->GetDisplayText(), "  .  .     00:00:00");
  EXPECT_EQ(After("<home>05032024"), "05.03.2024 00:00:00");
  EXPECT_EQ(After("7"), "05.03.2024 07:00:00");
  EXPECT_EQ(After("45"), "05.03.2024 07:45:00");
  next->SetFocus();
  EXPECT_EQ(Value(), "2024-03-05 07:45");
  edit->SetFocus();
  EXPECT_EQ(After("<^a><del>"), "  .  .     00:00:00");
  next->SetFocus();
  EXPECT_EQ(Value(), "none");
  EXPECT_EQ(edit->GetDisplayText(), "");
}

class AmericanDateEditTest : public DateEditTest {
 protected:
  AmericanDateEditTest() { localeName = "en_US"; }
};

TEST_F(AmericanDateEditTest, ADeletedAfternoonIsNoDate) {
  edit->Properties()->SetKind(ckDateTime);
  edit->SetEditValue(At(5, 3, 2024, 14, 30));
  const std::string shown = edit->GetDisplayText();
  EXPECT_EQ(shown.substr(0, 16), "03/05/2024 02:30");
  EXPECT_EQ(shown.substr(shown.size() - 2), "PM");
  Press("<end><left><left>a");
  next->SetFocus();
  EXPECT_EQ(Value(), "2024-03-05 02:30");
  edit->SetFocus();
  Press("<end><left><left>p<^a><del><tab>");
  EXPECT_EQ(Value(), "none");
}

TEST_F(AmericanDateEditTest, ADateTypedAloneIsAtMidnight) {
  edit->Properties()->SetKind(ckDateTime);
  EXPECT_EQ(After("<^a>03052024").substr(0, 19), "03/05/2024 12:00:00");
  next->SetFocus();
  EXPECT_EQ(Value(), "2024-03-05 00:00");
  edit->SetFocus();
  Press("<end><left><left>p");
  next->SetFocus();
  EXPECT_EQ(Value(), "2024-03-05 12:00");
}

TEST_F(AmericanDateEditTest, AnEmptyDateIsTypedWhereverItIsClicked) {
  edit->Properties()->SetKind(ckDateTime);
  for (const int x : {20, 50, 125}) {
    next->SetFocus();
    edit->Clear();
    display().Advance(1000);
    ClickAt(edit, x, 12);
    Press("12/10/2025 10:20<tab>");
    EXPECT_EQ(Value(), "2025-12-10 10:20") << x;
  }
}

// Each digit counts, whatever the mask makes of it; what is no date can be put right.
TEST_F(AmericanDateEditTest, WhatIsTypedIsWhatIsStored) {
  expectErrors = true;
  const Variant old = At(16, 12, 1987, 10, 30);
  for (const TcxInputKind input : {ikRegExpr, ikMask, ikStandard})
    for (const bool isPasted : {true, false})
      for (const auto& [text, value] : {std::pair{"3/10/21 9:15", "2021-03-10 09:15"},
                                        {"3/10/2021 9:15 PM", "2021-03-10 21:15"},
                                        {"2021-03-10T09:15:00", "2021-03-10 09:15"},
                                        {"Wed 3/10/2021", "2021-03-10 00:00"},
                                        {"March 10, 2021", "2021-03-10 00:00"},
                                        {"15 Aug 2024", "2024-08-15 00:00"},
                                        {"10 3 2021", "2021-10-03 00:00"},
                                        {"3.10.21", "2021-03-10 00:00"},
                                        {"1/32/2026", "refused"},
                                        {"12/35/2026", "refused"},
                                        {"9:15", "refused"},
                                        {"5/3/202", "refused"}}) {
        SCOPED_TRACE(std::string(isPasted ? "pasted " : "typed ") + text + " by " + "smr"[input]);
        edit->Properties()->SetKind(ckDateTime);
        edit->Properties()->SetInputKind(input);
        edit->SetEditValue(old);
        edit->SetFocus();
        SetClipboardText(text);
        errors.clear();
        Press("<^a>");
        Press(isPasted ? "<^v>" : text);
        Press("<tab>");
        EXPECT_EQ(errors.empty() ? Value() : "refused", value);
        if (!errors.empty()) Press("<esc>");
        if (!errors.empty()) EXPECT_TRUE(Variant::Same(edit->EditValue(), old));
      }
}

// Also a separator that would have come by itself.
TEST_F(AmericanDateEditTest, BackspaceTakesWhatWasTypedLast) {
  edit->SetFocus();
  std::string shown;
  for (const char* keys : {"<^a>12/3/", "<back>", "<back>", "<back>", "<back>"})
    shown += After(keys) + " ";
  EXPECT_EQ(shown, "12/3/ 12/3 12/ 12 1 ");
  Press("<^a>12/3/<back><back>4/05<tab>");
  EXPECT_EQ(Value(), "2005-12-04 00:00");
}

TEST_F(AmericanDateEditTest, ChangesInPlaceLeaveTheRest) {
  for (const auto& [keys, value] : {std::pair{"<home>3/4", "1987-03-04 10:30"},
                                    {"<home>3.10.21", "2021-03-10 10:30"},
                                    {"<end><left><left>p", "1987-12-16 22:30"},
                                    {"<home>4/5/2022<back>3", "2023-04-05 10:30"}}) {
    edit->Properties()->SetKind(ckDateTime);
    edit->SetEditValue(At(16, 12, 1987, 10, 30));
    edit->SetFocus();
    Press(keys);
    Press("<tab>");
    EXPECT_EQ(Value(), value) << keys;
  }
  edit->Properties()->SetKind(ckDate);
  edit->SetEditValue(At(10, 3, 2021));
  edit->SetFocus();
  Press("<home><right><right><del><del>25<tab>");
  EXPECT_EQ(Value(), "2021-03-25 00:00");
}

// --- In every locale ---

class LocalesDateEditTest : public DateEditTest {
 protected:
  static constexpr const char* kLocales[] = {"de_DE", "en_US", "en_GB", "fr_CA", "sv_SE", "hu_HU",
                                             "fi_FI", "tr_TR", "cs_CZ", "bg_BG", "ja_JP", "ko_KR",
                                             "fr_FR", "es_ES", "nl_NL", "da_DK"};
  static constexpr const char* kCalendars[] = {"th_TH@calendar=buddhist", "zh_TW@calendar=roc",
                                               "ja_JP@calendar=japanese", "ar_SA",
                                               "he_IL@calendar=hebrew"};

  template <class F>
  void InEach(std::span<const char* const> locales, F test) {
    for (const char* name : locales) {
      SCOPED_TRACE(name);
      if (form) Free(form);
      locale.reset();
      locale.emplace(name);
      SendMessage(GetFormatController()->HiddenWindow(), WM_SETTINGCHANGE, 0,
                  reinterpret_cast<LPARAM>("intl"));
      for (const TcxCalendarKind kind : {ckDate, ckDateTime})
        for (const TcxInputKind input : {ikRegExpr, ikMask, ikStandard}) {
          SCOPED_TRACE(std::string("kind ") + "dt"[kind] + " input " + "smr"[input]);
          MakeEdits();
          for (TcxDateEdit* each : {edit, next}) {
            each->Properties()->SetKind(kind);
            each->Properties()->SetInputKind(input);
          }
          test();
          Free(form);
        }
    }
  }
  // "5/3/2024" in the locale's order.
  static std::string Written(const char* day, const char* month, const char* year, char separator) {
    std::string text;
    std::string seen;
    for (const char c : FormatSettings().ShortDateFormat) {
      const char field = c == 'M' ? 'm' : c;
      if ((field != 'd' && field != 'm' && field != 'y') || seen.find(field) != seen.npos) continue;
      seen += field;
      if (!text.empty()) text += separator;
      text += field == 'd' ? day : field == 'm' ? month : year;
    }
    return text;
  }
};

TEST_F(LocalesDateEditTest, AnySeparatorPartsADate) {
  InEach(kLocales, [&] {
    for (const char separator : {'.', '/', '-'})
      for (const std::string before : {"", " "})
        for (const Variant& old : {Variant::Null(), At(31, 12, 1999, 23, 59)}) {
          const std::string text = before + Written("5", "3", "2024", separator);
          for (const bool isPasted : {false, true}) {
            SCOPED_TRACE((isPasted ? "pasted " : "typed ") + text);
            edit->Properties()->SetSaveTime(false);
            next->SetFocus();
            edit->SetEditValue(old);
            edit->SetFocus();
            SetClipboardText(text);
            Press("<^a>");
            Press(isPasted ? "<^v>" : text);
            const std::string shown = edit->GetDisplayText();
            next->SetFocus();
            EXPECT_EQ(Value(), "2024-03-05 00:00") << shown;
          }
        }
  });
}

TEST_F(LocalesDateEditTest, AYearMayStandFirst) {
  expectErrors = true;
  InEach(kLocales, [&] {
    edit->Properties()->SetSaveTime(false);
    for (const char* keys : {"2021-03-04", "2012-3-4", "1850-03-04"}) {
      const std::string expected = std::string(keys, 4) + "-03-04 00:00";
      next->SetFocus();
      edit->SetEditValue(At(31, 12, 1999));
      edit->SetFocus();
      Press("<^a>");
      Press(keys);
      const std::string shown = edit->GetDisplayText();
      next->SetFocus();
      EXPECT_EQ(Value(), expected) << keys << " shown as " << shown;
    }
    // Half a date is none.
    edit->SetFocus();
    Press("<^a>2021-03<back><back><tab>");
    EXPECT_TRUE(edit->Focused());
    Press("<esc>");
    EXPECT_EQ(Value(), "1850-03-04 00:00");
  });
}

// Each digit counts: a date in another order than the locale's is refused, never made into another.
TEST_F(LocalesDateEditTest, NoDigitIsLostInAnotherOrder) {
  expectErrors = true;
  InEach(kLocales, [&] {
    if (edit->Properties()->InputKind() != ikRegExpr) return;
    edit->Properties()->SetSaveTime(false);
    for (const char* keys : {"31/12/2027", "12/31/2027", "31.12.2027", "12-31-2027"}) {
      next->SetFocus();
      edit->SetEditValue(At(31, 12, 1999));
      edit->SetFocus();
      Press("<^a>");
      Press(keys);
      const std::string shown = edit->GetDisplayText();
      next->SetFocus();
      if (next->Focused()) EXPECT_EQ(Value(), "2027-12-31 00:00") << keys << " shown as " << shown;
      Press("<esc>");
    }
  });
}

TEST_F(LocalesDateEditTest, AShownValueIsNeverChangedByPassing) {
  const auto pass = [&] {
    for (const TDateTime date : {EncodeDate(2024, 3, 5), EncodeDate(1912, 1, 1),
                                 EncodeDate(1867, 5, 31), EncodeDate(1600, 2, 29)})
      for (const TTime time : {TTime(0), EncodeTime(14, 30, 15, 250)}) {
        const Variant value = Variant::Date(JoinDateTime(date, time));
        for (const char* keys :
             {"<^a><^c><del><^v>", "<home>", "<f4><enter>", "<f4><esc>", "<enter>"}) {
          next->SetFocus();
          edit->SetEditValue(value);
          edit->SetFocus();
          const std::string shown = edit->GetDisplayText();
          Press(keys);
          edit->SetModifiedAfterValidation(true);
          next->SetFocus();
          ASSERT_TRUE(next->Focused());
          ASSERT_TRUE(Variant::Same(edit->EditValue(), value))
              << keys << " " << Text(value) << " became " << Value() << ", shown as " << shown;
        }
      }
  };
  InEach(kLocales, pass);
  InEach(kCalendars, pass);
}

TEST_F(LocalesDateEditTest, ADateWithATimeLooksTheSameWhileItIsEdited) {
  InEach(kLocales, [&] {
    if (edit->Properties()->Kind() == ckDate && edit->Properties()->InputKind() == ikMask) return;
    edit->SetEditValue(At(5, 3, 2024, 14, 30));
    next->SetFocus();
    const std::string before = edit->GetDisplayText();
    edit->SetFocus();
    EXPECT_EQ(edit->GetDisplayText(), before);
  });
}

TEST_F(LocalesDateEditTest, DatesBeforeACalendarAreEditedInTheCommonOne) {
  InEach(std::array{"zh_TW@calendar=roc", "ja_JP@calendar=japanese"}, [&] {
    for (const int century : {1800, 800}) {
      edit->SetEditValue(At(5, 3, century + 50, 10, 30));
      edit->SetFocus();
      Press("<home><right><right><right>1<del>");
      next->SetFocus();
      EXPECT_EQ(Value(), century == 800 ? "0851-03-05 10:30" : "1851-03-05 10:30");
    }
  });
}

TEST_F(LocalesDateEditTest, OneDigitIsChangedInADateWithATime) {
  InEach(kLocales, [&] {
    edit->SetEditValue(At(5, 3, 2024, 14, 30));
    edit->SetFocus();
    const auto year = static_cast<int>(edit->GetDisplayText().find("2024"));
    edit->SetSelection(year + 3, 1);
    Press("5");
    next->SetFocus();
    EXPECT_EQ(Value(), "2025-03-05 14:30");
  });
}

TEST_F(LocalesDateEditTest, NamesOfDaysAreNoHindrance) {
  for (const char* format : {"ddd d/m/yyyy", "dddd, mmmm d, yyyy", "yyyy/mm/dd ddd"}) {
    SCOPED_TRACE(format);
    const ScopedValue shortDate(FormatSettings().ShortDateFormat, std::string(format));
    GetFormatController()->SetUseFormatSettings(false);
    GetFormatController()->SetUseFormatSettings(true);
    edit->SetFocus();
    edit->SetEditValue(At(15, 3, 2024));
    Press("<f4><right><enter>");
    next->SetFocus();
    EXPECT_EQ(Value(), "2024-03-16 00:00");
    edit->SetFocus();
    const auto day = static_cast<int>(edit->GetDisplayText().find("16"));
    edit->SetSelection(day + 1, 1);
    Press("7<tab>");
    EXPECT_EQ(Value(), "2024-03-17 00:00");
  }
}

// --- Picked ---

TEST_F(DateEditTest, ADayIsPickedByTheMouse) {
  edit->SetEditValue(At(5, 3, 2024, 14, 30));
  Press("<f4>");
  ASSERT_TRUE(edit->DroppedDown());
  EXPECT_EQ(Calendar()->SelectedDate(), EncodeDate(2024, 3, 5));
  ClickAt(PointOf(EncodeDate(2024, 3, 21)));
  EXPECT_FALSE(edit->DroppedDown());
  EXPECT_TRUE(edit->Focused());
  next->SetFocus();
  EXPECT_EQ(Value(), "2024-03-21 14:30");
  EXPECT_EQ(edit->GetDisplayText(), "21.03.2024 14:30:00");

  // By the button, and from another month.
  ClickAt(edit, edit->Width() - 8, 12);
  ClickIn(Calendar()->Layout().arrows[CalendarLayout::NextYear]);
  ClickIn(Calendar()->Layout().arrows[CalendarLayout::PriorMonth]);
  EXPECT_EQ(Calendar()->FirstDate(), EncodeDate(2025, 2, 1));
  EXPECT_EQ(Calendar()->SelectedDate(), EncodeDate(2024, 3, 21));
  ClickAt(PointOf(EncodeDate(2025, 2, 14)));
  EXPECT_EQ(Value(), "2025-02-14 14:30");
}

TEST_F(DateEditTest, ADayIsPickedByKeys) {
  edit->SetEditValue(At(31, 1, 2024));
  Press("<f4>");
  Press("<pgdn>");  // a shorter month
  EXPECT_EQ(Calendar()->SelectedDate(), EncodeDate(2024, 2, 29));
  Press("<right><down><home>");
  EXPECT_EQ(Calendar()->SelectedDate(), EncodeDate(2024, 3, 4));
  Press("<^end><left><enter>");
  EXPECT_FALSE(edit->DroppedDown());
  EXPECT_TRUE(edit->Focused());
  EXPECT_EQ(Value(), "2024-03-30 00:00");
  Press("<f4><up><esc>");
  EXPECT_FALSE(edit->DroppedDown());
  EXPECT_EQ(Value(), "2024-03-30 00:00");
  Press("<%down><up><%up>");
  EXPECT_FALSE(edit->DroppedDown());
  EXPECT_EQ(Value(), "2024-03-30 00:00");
  // Afterwards keys are typed into the field again.
  EXPECT_EQ(After("<^a>1.2.2023"), "1.2.2023");
  Press("<tab>");
  EXPECT_EQ(Value(), "2023-02-01 00:00");
}

TEST_F(DateEditTest, UndoTakesBackAPickedDate) {
  for (const TcxCalendarKind kind : {ckDate, ckDateTime}) {
    edit->SetFocus();
    edit->Properties()->SetKind(kind);
    edit->SetEditValue(At(5, 3, 2024, 14, 30));
    const std::string before = edit->GetDisplayText();
    Press("<f4><right><enter>");
    EXPECT_NE(edit->GetDisplayText(), before);
    EXPECT_EQ(After("<^z>"), before);
    next->SetFocus();
    EXPECT_EQ(Value(), "2024-03-05 14:30");
  }
}

TEST_F(DateEditTest, ADateIsTypedWhileTheCalendarIsOpen) {
  edit->SetEditValue(At(5, 3, 2024));
  Press("<f4>7.3.2024");
  EXPECT_FALSE(edit->DroppedDown());
  EXPECT_EQ(edit->GetDisplayText(), "7.3.2024");
  Press("<tab>");
  EXPECT_EQ(Value(), "2024-03-07 00:00");
}

TEST_F(DateEditTest, LettersThatMayOpenItsCalendarAreTyped) {
  edit->Properties()->ImmediateDropDown = true;
  Press("<^a>7.3.2024<tab>");
  EXPECT_EQ(Value(), "2024-03-07 00:00");
}

TEST_F(DateEditTest, ADayThatIsRefusedNeverWasTheValue) {
  expectErrors = true;
  edit->SetEditValue(At(5, 3, 2024));
  edit->Properties()->SetMaxDate(EncodeDate(2024, 3, 31));
  Press("<f4><pgdn><enter>");
  EXPECT_EQ(edit->GetDisplayText(), "05.04.2024");
  EXPECT_EQ(Value(), "2024-03-05 00:00");
  Press("<tab>");
  EXPECT_EQ(errors, std::vector<std::string>{"Value out of bounds"});
  Press("<esc>");
  EXPECT_EQ(edit->GetDisplayText(), "05.03.2024");
}

TEST_F(DateEditTest, TabGoesOnAndTakesTheDateIfItMay) {
  for (const bool posts : {false, true}) {
    edit->SetFocus();
    edit->SetEditValue(At(5, 3, 2024));
    edit->Properties()->PostPopupValueOnTab = posts;
    Press("<f4><right><tab>");
    EXPECT_FALSE(edit->DroppedDown());
    EXPECT_TRUE(next->Focused());
    EXPECT_EQ(Value(), posts ? "2024-03-06 00:00" : "2024-03-05 00:00");
  }
}

TEST_F(DateEditTest, ButtonsClearAndTakeToday) {
  edit->SetEditValue(At(5, 3, 2024, 14, 30));
  Press("<f4>");
  ClickIn(Calendar()->Layout().clear);
  EXPECT_FALSE(edit->DroppedDown());
  EXPECT_EQ(Value(), "none");
  EXPECT_EQ(edit->GetDisplayText(), "");
  Press("<f4>");
  ClickIn(Calendar()->Layout().today);
  EXPECT_EQ(edit->Date(), Date());
}

TEST_F(DateEditTest, ATimeIsPickedWithTheDate) {
  edit->Properties()->SetKind(ckDateTime);
  edit->SetEditValue(At(5, 3, 2024, 14, 30));
  Press("<f4>");
  ClickAt(PointOf(EncodeDate(2024, 3, 21)));
  ASSERT_TRUE(edit->DroppedDown());
  ClickIn(Calendar()->Layout().timeField);
  Press("<home>0815");
  EXPECT_EQ(Calendar()->Time(), EncodeTime(8, 15, 0, 0));
  ClickIn(Calendar()->Layout().ok);
  EXPECT_FALSE(edit->DroppedDown());
  EXPECT_EQ(Value(), "2024-03-21 08:15");

  // By keys alone: Tab comes to the time, Enter there is OK.
  Press("<f4><right><tab><home>2359<enter>");
  EXPECT_FALSE(edit->DroppedDown());
  EXPECT_EQ(Value(), "2024-03-22 23:59");
  Press("<f4><tab><esc>");
  EXPECT_FALSE(edit->DroppedDown());
  EXPECT_EQ(Value(), "2024-03-22 23:59");

  // Two quick presses pick a day at once.
  Press("<f4>");
  display().DoubleClick(PointOf(EncodeDate(2024, 3, 11)));
  Application()->ProcessMessages();
  EXPECT_FALSE(edit->DroppedDown());
  EXPECT_EQ(Value(), "2024-03-11 23:59");

  // No date has no time.
  Press("<f4>");
  ClickIn(Calendar()->Layout().clear);
  EXPECT_EQ(Value(), "none");
}

TEST_F(DateEditTest, AMonthIsChosenFromTheList) {
  edit->SetEditValue(At(5, 3, 2024));
  Press("<f4>");
  const CalendarLayout& layout = Calendar()->Layout();
  const TPoint text = Calendar()->ClientToScreen(
      {(layout.monthText.Left + layout.monthText.Right) / 2, layout.monthText.Top + 6});
  const int row = layout.header.Height() - 2;
  Drag(text, {text.X, text.Y + 2 * row});
  ASSERT_TRUE(edit->DroppedDown());
  EXPECT_FALSE(Calendar()->IsMonthListShown());
  EXPECT_EQ(Calendar()->FirstDate(), EncodeDate(2024, 5, 1));
  ClickAt(text);  // a press alone changes nothing
  EXPECT_EQ(Calendar()->FirstDate(), EncodeDate(2024, 5, 1));

  Press("<esc>");
  edit->Properties()->SetYearsInMonthList(false);
  Press("<f4>");
  ClickAt(text);
  EXPECT_TRUE(Calendar()->IsMonthListShown());
  ClickAt(text);
  EXPECT_FALSE(Calendar()->IsMonthListShown());
  ClickAt(text);
  Press("<esc>");
  EXPECT_FALSE(Calendar()->IsMonthListShown());
  ASSERT_TRUE(edit->DroppedDown());
  ClickAt(text);
  ClickAt({text.X, text.Y + row});
  EXPECT_TRUE(edit->DroppedDown());
  EXPECT_FALSE(Calendar()->IsMonthListShown());
  EXPECT_NE(Calendar()->FirstDate(), EncodeDate(2024, 3, 1));
}

TEST_F(DateEditTest, AHeldArrowGoesOn) {
  edit->SetEditValue(At(5, 3, 2024));
  Press("<f4>");
  const TRect arrow = Calendar()->Layout().arrows[CalendarLayout::NextMonth];
  display().MoveMouse(Calendar()->ClientToScreen({arrow.Left + 5, arrow.Top + 5}));
  display().PressButton();
  Application()->ProcessMessages();
  int ticks = 0;
  while (Calendar()->FirstDate() < EncodeDate(2024, 7, 1) && ++ticks < 50)
    Application()->HandleMessage();
  EXPECT_EQ(Calendar()->FirstDate(), EncodeDate(2024, 7, 1));
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_TRUE(edit->DroppedDown());
  EXPECT_EQ(Calendar()->SelectedDate(), EncodeDate(2024, 3, 5));
}

// --- Round trips ---

TEST_F(DateEditTest, CellsAndSharedSettingsShowAndEditIt) {
  const auto repository = MakeOwned<TcxEditRepository>(nullptr);
  auto* item = static_cast<TcxEditRepositoryDateItem*>(
      repository->CreateItem(TcxEditRepositoryDateItem::Class()));
  TcxCustomEditProperties* shared = item->Properties();
  EXPECT_EQ(shared->GetDisplayText(At(5, 3, 2024, 14, 30)), "05.03.2024 14:30:00");
  EXPECT_EQ(shared->GetDisplayText(45356.0), "05.03.2024");
  EXPECT_EQ(shared->GetDisplayText("5.3.2024"), "05.03.2024");
  EXPECT_EQ(shared->GetDisplayText("no date"), "no date");
  EXPECT_EQ(shared->GetDisplayText(Variant::Null()), "");

  edit->SetRepositoryItem(item);
  next->SetRepositoryItem(item);
  edit->SetEditValue(At(5, 3, 2024));
  next->SetEditValue(At(1, 1, 2020));
  Press("<f4><right><enter>");
  EXPECT_EQ(Value(), "2024-03-06 00:00");
  EXPECT_EQ(Text(next->EditValue()), "2020-01-01 00:00");

  const auto list = MakeOwned<TcxInplaceEditList>(form);
  auto* cell = static_cast<TcxDateEdit*>(list->GetEditFor(shared));
  cell->SetParent(form);
  cell->SetBounds(200, 20, 80, 18);
  cell->SetEditValue(At(1, 2, 2003));
  TcxCustomEditData* data = nullptr;
  cell->ActivateByKey('4', data);
  Press(".5.2006");
  EXPECT_TRUE(cell->ValidateEdit(false));
  EXPECT_TRUE(cell->Deactivate());
  EXPECT_EQ(Text(cell->EditValue()), "2006-05-04 00:00");
  Free(data);
}

TEST_F(DateEditTest, SharedSettingsMayGoWhileTheyValidate) {
  const auto repository = MakeOwned<TcxEditRepository>(nullptr);
  TcxEditRepositoryItem* item = repository->CreateItem(TcxEditRepositoryDateItem::Class());
  edit->SetRepositoryItem(item);
  const auto diary = MakeOwned<TEditDiary>();
  diary->Follow(edit);
  diary->then = [&](const std::string& event) {
    if (event == "validate" && item) Free(item);
  };
  Press("<^a>7.3.2024<tab>");
  EXPECT_EQ(item, nullptr);
  EXPECT_EQ(Value(), "2024-03-07 00:00");
}

TEST_F(DateEditTest, StoredFormsKeepIt) {
  auto* page = New<TForm>(nullptr);
  ReadForm(R"(Page: TForm {
  Start: TcxDateEdit {
    Properties.Kind = ckDateTime  Properties.DateButtons = [btnNow]  Properties.MinDate = 36526
    Properties.InputKind = ikStandard  EditValue = 45356.5
  }
  None: TcxDateEdit { }
})",
           page);
  auto* copy = New<TForm>(nullptr);
  const std::string text = DescribeForm(page);
  EXPECT_EQ(text.find("Mask"), text.npos) << text;
  ReadForm(text, copy);
  for (TForm* each : {page, copy}) {
    auto* start = static_cast<TcxDateEdit*>(each->FindComponent("Start"));
    EXPECT_EQ(start->GetDisplayText(), "05.03.2024 12:00:00");
    EXPECT_EQ(start->Properties()->DateButtons(), TDateButtons{btnNow});
    EXPECT_EQ(start->Properties()->MinDate(), 36526);
    EXPECT_EQ(start->Properties()->InputKind(), ikStandard);
    EXPECT_EQ(static_cast<TcxDateEdit*>(each->FindComponent("None"))->Date(), NullDate);
  }
}

// Also one whose value it cannot show.
TEST_F(DateEditTest, AStoredFormCanAlwaysBeRead) {
  form->SetName("Page");
  edit->SetName("Start");
  next->SetName("Next");
  next->SetFocus();
  edit->Properties()->SetKind(ckDateTime);
  for (const Variant& value : {Variant("no date"), Variant(true), Variant(1e300)}) {
    edit->SetEditValue(value);
    auto* copy = New<TForm>(nullptr);
    ReadForm(DescribeForm(form), copy);
    auto* start = static_cast<TcxDateEdit*>(copy->FindComponent("Start"));
    EXPECT_TRUE(Variant::Same(start->EditValue(), value));
  }
}

TEST_F(DateEditTest, FollowsTheCalendarOfTheUser) {
  Free(form);
  const ScopedSystem thai("th_TH@calendar=buddhist");
  MakeEdits();
  EXPECT_EQ(edit->Properties()->InputKind(), ikStandard);
  edit->SetEditValue(At(29, 2, 2024));
  EXPECT_NE(edit->GetDisplayText().find("2567"), std::string::npos) << edit->GetDisplayText();
  Press("<f4><right><enter><tab>");
  EXPECT_EQ(Value(), "2024-03-01 00:00");
}

// --- Handlers ---

TEST_F(DateEditTest, HandlersMayDoAnything) {
  expectErrors = true;
  const auto diary = MakeOwned<TEditDiary>();
  for (const std::string name :
       {"editing", "change", "validate", "value", "init", "popup", "close"})
    for (const std::string act : {"free", "form", "raise", "set"})
      for (const char* keys : {"<^a>1.2.2023<tab>", "<f4><right><enter><tab>", "click"}) {
        const bool opens = std::string_view(keys) != "<^a>1.2.2023<tab>";
        if (!opens && (name == "init" || name == "popup" || name == "close")) continue;
        SCOPED_TRACE(name + " " + act + " " + keys);
        MakeEdits();
        edit->SetEditValue(At(5, 3, 2024));
        diary->Follow(edit);
        auto* properties = edit->Properties();
        properties->ImmediatePost = true;
        properties->OnInitPopup = TNotifyEvent::Of<&TEditDiary::Init>(diary.get());
        properties->OnPopup = TNotifyEvent::Of<&TEditDiary::Popup>(diary.get());
        properties->OnCloseUp = TNotifyEvent::Of<&TEditDiary::CloseUp>(diary.get());
        const auto hands = [&] {
          if (std::string_view(keys) != "click") return Press(keys);
          Press("<f4>");
          if (edit && edit->DroppedDown()) ClickAt(PointOf(EncodeDate(2024, 3, 21)));
          Press("<tab>");
        };
        diary->TryHandler(
            name, act, edit, [&] { edit->SetEditValue(At(3, 4, 2005)); }, hands);
        while (Screen()->FormCount() > 0) Free(Screen()->Forms(0));
      }
}

}  // namespace
