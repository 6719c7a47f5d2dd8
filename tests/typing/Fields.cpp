#include "Fields.h"

const std::vector<TypedField>& Fields() {
  static const std::vector<TypedField> fields = {
      {"TcxTextEdit", "", Kind::Text},
      {"TcxTextEdit", "Properties.CharCase = ecUpperCase", Kind::UpperCase},
      {"TcxMaskEdit", "", Kind::Text},
      {"TcxMaskEdit", "Properties.EditMask = \"000-000;1;_\"", Kind::Code},
      {"TcxButtonEdit", "", Kind::Text},
      {"TcxPopupEdit", "", Kind::Text},
      {"TcxMRUEdit", "", Kind::Completed},
      {"TcxMemo", "", Kind::Text},
      {"TcxComboBox", "", Kind::Completed},
      {"TEdit", "", Kind::Text},
      {"TdxBarEdit", "", Kind::Text},
      {"TdxBarCombo", "", Kind::Text},

      {"TcxComboBox", "Properties.DropDownListStyle = lsFixedList", Kind::Entry},
      {"TcxComboBox", "Properties.DropDownListStyle = lsEditFixedList", Kind::Entry},
      {"TcxImageComboBox", "", Kind::Entry},
      {"TComboBox", "", Kind::Entry},

      {"TcxSpinEdit", "", Kind::WholeNumber},
      {"TcxSpinEdit", "Properties.ValueType = vtFloat", Kind::Number},
      {"TcxSpinEdit", "Properties.ValueType = vtFloat  Properties.DisplayFormat = \"0.00 km\"",
       Kind::Number, "km"},
      {"TcxSpinEdit",
       "Properties.ValueType = vtFloat  Properties.DisplayFormat = \"0%\""
       "  Properties.UseDisplayFormatWhenEditing = True",
       Kind::Number, "%"},
      {"TcxCurrencyEdit", "", Kind::Number},
      {"TcxCurrencyEdit", "Properties.UseThousandSeparator = True", Kind::Number},
      {"TcxCurrencyEdit", "Properties.DecimalPlaces = 0", Kind::WholeNumber},
      {"TcxCurrencyEdit", "Properties.EditFormat = \",0.00\"", Kind::Number},
      {"TcxCurrencyEdit", "Properties.EditFormat = \",0\"  Properties.DecimalPlaces = 0",
       Kind::WholeNumber},
      {"TcxCurrencyEdit", "Properties.DisplayFormat = \"0.00 km\"", Kind::Number, "km"},
      {"TcxCalcEdit", "", Kind::Number},
      {"TcxCalcEdit", "Properties.UseThousandSeparator = True", Kind::Number},
      {"TdxBarSpinEdit", "", Kind::WholeNumber},
      {"TdxBarSpinEdit", "ValueType = svtFloat", Kind::Number},
      {"TdxBarSpinEdit", "ValueType = svtFloat  Prefix = \" km\"", Kind::Number, "km"},

      {"TcxDateEdit", "", Kind::Date},
      {"TcxDateEdit", "Properties.InputKind = ikMask", Kind::Date},
      {"TcxDateEdit", "Properties.InputKind = ikStandard", Kind::Date},
      {"TcxDateEdit", "Properties.SaveTime = False  Properties.ShowTime = False", Kind::Date},
      {"TcxDateEdit", "Properties.Kind = ckDateTime", Kind::DateTime},
      {"TcxDateEdit", "Properties.Kind = ckDateTime  Properties.InputKind = ikMask",
       Kind::DateTime},
      {"TcxDateEdit", "Properties.Kind = ckDateTime  Properties.InputKind = ikStandard",
       Kind::DateTime},
      {"TdxBarDateCombo", "", Kind::Date},

      {"TcxTimeEdit", "", Kind::Time},
      {"TcxTimeEdit", "Properties.Use24HourFormat = False", Kind::Time},
      {"TcxTimeEdit", "Properties.TimeFormat = tfHourMin", Kind::Time},
      {"TcxTimeEdit", "Properties.TimeFormat = tfHour", Kind::Time},
  };
  return fields;
}

const std::vector<std::string>& TextsOf(Kind kind) {
  using Texts = std::vector<std::string>;
  static const Texts words = {"Astra 1",  "7",     " x ",  "ılık İğne", "3/10/21 9:15",
                              "1,234.50", "a\"b'", "-",    "Telstar",   "te",
                              "été",      "(x)",   "a  b", "0012",      "http://x.org"};
  static const Texts codes = {"123456", "123-456", "12", "12a456"};
  static const Texts entries = {"Astra",  "Hotbird", "Zeta", "Eutelsat", "te",    "Telstar",
                                "Turk",   "tu",      "hot",  "ASTRA",    "as",    "Türksat",
                                "xAstra", "Astra 2", "zz",   "z",        "intel", "İntelsat"};
  static const Texts numbers = {
      "7",        "0",         "42",        "1234",      "12345",      "1234567",   "-5",
      "+5",       "1.5",       "1,5",       ".5",        ",5",         "0.125",     "0,125",
      "1.234",    "1,234",     "1.234,5",   "1,234.5",   "1,234.50",   "1.234,50",  "1 234,5",
      "1'234.5",  "1,234,567", "1.234.567", "1 234 567", "12.50",      "12,50",     "1e3",
      "1,2345",   "1.2345",    "3.0",       "12,0",      "12 345",     "12.345,67", "12,345.67",
      "-1.234,5", "-0,5",      "999,999",   "100.000",   "abc",        "12x",       "x12",
      "1..2",     "1,2,3",     "12-3",      "--5",       "1.2.3",      "12+3",      "1/2",
      "12 km",    "5%",        "$5",        "5 €",       "€ 1.234,50", "5 TL",      "1O5",
      "1:2",      " 7 ",       "7.",        "12.5 km",   "1,23,4",     "12,34.5",   "(5)"};
  static const Texts dates = {"3/10/21",       "3/10/2021",
                              "10.3.2021",     "10.03.2021",
                              "10.3.21",       "2021-03-10",
                              "2021/03/10",    "2021.03.10",
                              "2021. 03. 10.", "2021.3.10.",
                              "10-03-2021",    "10 3 2021",
                              "31/12/2024",    "12/31/2024",
                              "31.12.2024",    "1/32/2026",
                              "32/1/2026",     "2/30/2024",
                              "30.2.2024",     "29.02.2024",
                              "29/2/2023",     "15 Aug 2024",
                              "Aug 15, 2024",  "March 10, 2021",
                              "10. März 2021", "10 Mart 2021",
                              "10 mars 2021",  "2021. március 10.",
                              "Wed 3/10/2021", "Mi 10.03.2021",
                              "3/10",          "10.3.",
                              "3/10/1921",     "21/3/10",
                              "21-03-10",      "20210310",
                              "0/0/0",         "0/13/99",
                              "abc",           "12/35/2026",
                              "5.6.2024",      "05/06/2024",
                              "1.1.2000",      "3-10-2021",
                              "2021",          "15",
                              "7/4/76",        "10.3.2021x",
                              "x10.3.2021",    "10..3.2021"};
  static const Texts times = {
      "9:15",     "09:15",       "21:15",    "9:15:30", "21:15:30", "9:15 PM",  "9:15pm",
      "9:15 AM",  "12:00 AM",    "12:30 PM", "0:00",    "24:00",    "9:60",     "25:00",
      "9.15",     "21.15",       "9h15",     "9 h 15",  "915",      "0915",     "2115",
      "9",        "21",          "8:5",      "9:15 ÖS", "ÖS 9:15",  "du. 9:15", "abc",
      "9:15 Uhr", "13:15 PM",    "9:15:60",  "21:15 x", "1:2:3",    "12:00",    "12:15:00",
      "9-15",     "09:15:00 PM", "7 PM"};
  static const Texts moments = [] {
    Texts all = dates;
    for (const char* date :
         {"3/10/21", "10.3.2021", "2021-03-10", "March 10, 2021", "2021. 03. 10."})
      for (const char* time : {"9:15", "21:15", "9:15 PM", "9:15:30", "24:00", "9:60"})
        all.push_back(std::string(date) + " " + time);
    all.insert(all.end(), {"2021-03-10T09:15:00", "2021-03-10 09:15:00", "9:15", "9:15 3/10/21"});
    return all;
  }();
  switch (kind) {
    case Kind::Text:
    case Kind::Completed:
    case Kind::UpperCase:
      return words;
    case Kind::Code:
      return codes;
    case Kind::Entry:
      return entries;
    case Kind::Number:
    case Kind::WholeNumber:
      return numbers;
    case Kind::Time:
      return times;
    default:
      return moments;
  }
}
