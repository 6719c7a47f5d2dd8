#include <regex.h>

#include "DateText.h"
#include "DateTimeMasks.h"
#include "FormatsTest.h"
#include "Messages.h"
#include "Numbers.h"

namespace {

// An edit mask as a POSIX regular expression.
std::string PosixExpression(const std::string& mask) {
  std::string expression;
  bool isQuoted = false;
  for (std::size_t i = 0; i < mask.size(); ++i) {
    const char c = mask[i];
    if (c == '\\' && !isQuoted)
      expression += mask[++i] == 'd' ? std::string("[0-9]") : std::string{'[', mask[i], ']'};
    else if (c == '\'')
      isQuoted = !isQuoted;
    else if (isQuoted)
      expression += std::string{'[', c, ']'};
    else if (c != ' ')
      expression += c;
  }
  return "^(" + expression + ")$";
}

bool Takes(const std::string& mask, const char* text) {
  regex_t regex;
  const int error = regcomp(&regex, PosixExpression(mask).c_str(), REG_EXTENDED | REG_NOSUB);
  EXPECT_EQ(error, 0) << mask;
  const bool takes = error == 0 && regexec(&regex, Tr(text).c_str(), 0, nullptr, 0) == 0;
  if (error == 0) regfree(&regex);
  return takes;
}

class FormatControllerTest : public FormatsTest {
 protected:
  TcxFormatController& formats() { return *GetFormatController(); }

  void SetShortDateFormat(const char* format) {
    FormatSettings().ShortDateFormat = format;
    formats().SetUseFormatSettings(!formats().UseFormatSettings());  // reads it again
  }
};

TEST_F(FormatControllerTest, MasksFollowTheLocale) {
  const TDateTime moment = EncodeDate(2024, 2, 9) + EncodeTime(14, 5, 7, 0);
  struct Case {
    const char* locale;
    const char* dateMask;
    const char* dateTimeMask;
    const char* editFormat;
    const char* text;  // of the moment, as the mask has it
  };
  for (const Case& c :
       {Case{"tr_TR", "!99\\.99\\.9999;1; ", "!99\\.99\\.9999\\ 99:99:99;1; ", "dd.MM.yyyy",
             "09.02.2024 14:05:07"},
        Case{"en_US", "!99/99/9999;1; ", "!99/99/9999\\ 99:99:99\\ cc;1; ", "MM/dd/yyyy",
             "02/09/2024 02:05:07 PM"},
        Case{"fi_FI", "!99\\.99\\.9999;1; ", "!99\\.99\\.9999\\ 99\\.99\\.99;1; ", "dd.MM.yyyy",
             "09.02.2024 14.05.07"},
        Case{"hu_HU", "!9999\\.\\ 99\\.\\ 99\\.;1; ", "!9999\\.\\ 99\\.\\ 99\\.\\ 99:99:99;1; ",
             "yyyy. MM. dd.", "2024. 02. 09. 14:05:07"}}) {
    SetLocale(c.locale);
    EXPECT_EQ(formats().StandardDateMask.Text(), c.dateMask) << c.locale;
    EXPECT_EQ(formats().StandardDateTimeMask.Text(), c.dateTimeMask) << c.locale;
    EXPECT_EQ(formats().EditDateFormat(), c.editFormat) << c.locale;
    const std::string text = FormatDateTime(formats().MaskedDateTimeDisplayFormat(), moment);
    EXPECT_EQ(text, c.text) << c.locale;
    EXPECT_EQ(text.size(), formats().ParsedDateTimeFormat().TextLength()) << c.locale;
  }
}

TEST_F(FormatControllerTest, RegularExpressionsTakeWhatCanBeADate) {
  struct Case {
    const char* locale;
    const char* text;
    bool isDate;
    bool isDateTime;
  };
  for (const Case& c : {
           Case{"tr_TR", "9.2.2024", true, false},
           Case{"tr_TR", "9.2.2024 ", false, true},
           Case{"tr_TR", "31.Şub.2024", true, false},
           Case{"tr_TR", "32.1.2024", false, false},
           Case{"tr_TR", "9.13.2024", false, false},
           Case{"tr_TR", "9/2/2024", false, false},
           Case{"tr_TR", "09.02.2024 23:59:59", false, true},
           Case{"tr_TR", "09.02.2024 24:00:00", false, false},
           Case{"tr_TR", "today+120", true, true},
           Case{"tr_TR", "now-1", false, true},
           Case{"tr_TR", "today+", false, false},
           Case{"en_US", "2/9/2024", true, false},
           Case{"en_US", "Feb/10/2024", true, false},
           Case{"en_US", "2/30/2024 12:00:00 PM", false, true},
           Case{"en_US", "2/30/2024 13:00:00 PM", false, false},
       }) {
    SetLocale(c.locale);
    EXPECT_EQ(Takes(formats().RegExprDateMask.Text(), c.text), c.isDate) << c.text;
    EXPECT_EQ(Takes(formats().RegExprDateTimeMask.Text(), c.text), c.isDateTime) << c.text;
  }
}

TEST_F(FormatControllerTest, EveryFormatIsTakenApart) {
  SetLocale("en_US");
  struct Case {
    const char* format;
    const char* mask;
    const char* display;
  };
  for (const Case& c : {
           Case{"", "!99/99/9999\\ 99:99:99\\ cc;1; ", "mm/dd/yyyy' 'hh:nn:ss' 'ampm"},
           Case{"ddddd t", "!99/99/9999\\ 99:99\\ cc;1; ", "mm/dd/yyyy' 'hh:nn' 'ampm"},
           Case{"dddd, d MMM yy", "!lll\\,\\ \\ lll\\ 99;1; ", "ddd',  'mmm' 'yy"},
           Case{"d 'of' mmmm", "!99\\ \\o\\f\\ lll;1; ", "dd' of 'mmm"},
           Case{"h \"o'clock\" a/p", "!99\\ \\o\\'\\c\\l\\o\\c\\k\\ c;1; ", "hh\" o'clock \"a/p"},
           Case{"yyyy am/pm", "!9999\\ ;1; ", "yyyy' '"},
           Case{"h:m:s.zzz", "!99:99:99\\.;1; ", "hh:nn:ss'.'"},
           Case{"x AAA", "!\\x\\ lll;1; ", "'x 'ddd"},
           Case{"g yyyy", "", ""},
       }) {
    const TcxDateTimeFormatInfo info(c.format, FormatSettings().LongTimeFormat);
    EXPECT_EQ(MaskedDisplayFormat(info), c.display) << c.format;
    EXPECT_EQ(StandardMask(info), c.mask) << c.format;
  }
}

TEST_F(FormatControllerTest, FindsTheItemAtAPosition) {
  SetLocale("en_US");
  const TcxDateTimeFormatInfo& info = formats().ParsedDateTimeFormat();  // 12/31/2024 12:59:59 PM
  const auto at = [&](int position) { return info.FindItemAtPosition(position); };
  EXPECT_EQ(at(1)->item->kind, DateTimeFormatKind::Month);
  EXPECT_EQ(at(3)->item->kind, DateTimeFormatKind::DateSeparator);
  EXPECT_EQ(at(13)->item->text, "12H");
  EXPECT_EQ(at(13)->start, 12);
  EXPECT_EQ(at(22)->item->Style(), HalfDayStyle::Locale);
  EXPECT_FALSE(at(23));
}

TEST_F(FormatControllerTest, MoneyInEveryLayout) {
  SetLocale("tr_TR");
  EXPECT_EQ(FormatFloat(formats().CurrencyDisplayFormat.Text(), 1234.5), "TL1.234,50");
  EXPECT_EQ(FormatFloat(formats().CurrencyDisplayFormat.Text(), -1234.5), "-TL1.234,50");
  FormatSettings().CurrencyString = "kr.";
  FormatSettings().CurrencyDecimals = 0;
  FormatSettings().CurrencyFormat = 3;
  const char* negative[] = {"(kr.5)", "-kr.5",  "kr.-5",   "kr.5-",  "(5kr.)", "-5kr.",
                            "5-kr.",  "5kr.-",  "-5 kr.",  "-kr. 5", "5 kr.-", "kr. 5-",
                            "kr. -5", "5- kr.", "(kr. 5)", "(5 kr.)"};
  for (int layout = 0; layout < 16; ++layout) {
    FormatSettings().NegCurrFormat = layout;
    formats().SetUseFormatSettings(layout % 2 == 0);
    const std::string& format = formats().CurrencyDisplayFormat.Text();
    EXPECT_EQ(FormatFloat(format, -5), negative[layout]) << format;
    EXPECT_EQ(FormatFloat(format, 5), "5 kr.");
  }
}

class TListener : public IcxFormatControllerListener, public IcxFormatControllerTimeListener {
 public:
  void FormatChanged() override {
    ++formats;
    for (TListener* other : leaving) GetFormatController()->RemoveListener(other);
  }
  void TimeChanged() override { ++times; }

  int formats = 0;
  int times = 0;
  std::vector<TListener*> leaving;
};

TEST_F(FormatControllerTest, TellsItsListeners) {
  TListener first;
  TListener second;
  TListener third;
  for (TListener* listener : {&first, &first, &second, &third}) formats().AddListener(listener);
  TellSettingsChanged("Intl");
  TellSettingsChanged("colors");
  EXPECT_EQ(first.formats, 0);
  BroadcastMessage(WM_TIMECHANGE);
  EXPECT_EQ(first.times, 1);

  first.leaving = {&first, &second};
  BroadcastMessage(WM_SETTINGCHANGE, 0, reinterpret_cast<LPARAM>("intl"));
  EXPECT_EQ(first.formats, 1);
  EXPECT_EQ(second.formats, 0);
  EXPECT_EQ(third.formats, 1);
  formats().RemoveListener(&third);
}

TEST_F(FormatControllerTest, WhatTheProgramAssignsStays) {
  formats().StandardDateMask.Assign("!99;1; ");
  SetLocale("tr_TR");
  EXPECT_EQ(formats().StandardDateMask.Text(), "!99;1; ");
  EXPECT_EQ(formats().StandardDateTimeMask.Text(), "!99\\.99\\.9999\\ 99:99:99;1; ");
  SetShortDateFormat("gg yyyy");
  for (const auto* text : {&formats().StandardDateTimeMask, &formats().RegExprDateMask,
                           &formats().RegExprDateTimeMask})
    EXPECT_EQ(text->Text(), "");
}

}  // namespace
