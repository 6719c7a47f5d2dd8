#include "DateTimeMasks.h"

#include <algorithm>

#include "FormatSettings.h"
#include "Identifier.h"

namespace {

using Kind = DateTimeFormatKind;

std::string Escaped(char separator) {
  if (!separator) return {};
  return separator == ' ' ? "' '" : std::string{'\\', separator};
}

std::string MonthRegExpr(const std::array<std::string, 12>& names) {
  std::string text = "((0?[1-9]|1[012])|(";
  for (const std::string& name : names) {
    if (&name != &names[0]) text += '|';
    text += RegExprLiteral(name);
  }
  return text + "))";
}

std::string HalfDayRegExpr(HalfDayStyle style) {
  if (style == HalfDayStyle::Letter) return "(A|P)?";
  if (style == HalfDayStyle::Word) return "(AM|PM)?";
  const TFormatSettings& settings = FormatSettings();
  const std::string am = RegExprLiteral(settings.TimeAMString);
  const std::string pm = RegExprLiteral(settings.TimePMString);
  if (am.empty() && pm.empty()) return {};
  return "(" + am + (am.empty() || pm.empty() ? "" : "|") + pm + ")?";
}

std::string DateItemRegExpr(const TcxDateTimeFormatItem& item, const TFormatSettings& names) {
  switch (item.kind) {
    case Kind::Text:
      return RegExprLiteral(item.text);
    case Kind::Year:
      return item.text == "YY" ? "\\d\\d" : "\\d\\d\\d\\d";
    case Kind::Month:
      return MonthRegExpr(item.text.size() == 4 ? names.LongMonthNames : names.ShortMonthNames);
    case Kind::Day:
      return "([012]?[1-9]|[123]0|31)";
    case Kind::DateSeparator:
      return Escaped(FormatSettings().DateSeparator);
    default:
      return {};
  }
}

std::string TimeItemRegExpr(const TcxDateTimeFormatItem& item) {
  switch (item.kind) {
    case Kind::Text:
      return RegExprLiteral(item.text);
    case Kind::Hour:
      return item.text.starts_with("12") ? "(0?[1-9]|1[012])" : "([01]?\\d|2[0-3])";
    case Kind::Minute:
    case Kind::Second:
      return "[0-5]?\\d";
    case Kind::HalfDay:
      return HalfDayRegExpr(item.Style());
    case Kind::TimeSeparator:
      return Escaped(FormatSettings().TimeSeparator);
    default:
      return {};
  }
}

std::string StandardMaskItem(const TcxDateTimeFormatItem& item) {
  const auto length = static_cast<std::size_t>(item.Length());
  std::string text;
  switch (item.kind) {
    case Kind::Text:
      for (const char c : item.text) text += {'\\', c};
      return text;
    case Kind::Month:
    case Kind::Day:
      return std::string(length, length > 2 ? 'l' : '9');
    case Kind::Year:
    case Kind::Hour:
    case Kind::Minute:
    case Kind::Second:
      return std::string(length, '9');
    case Kind::HalfDay:
      return std::string(length, 'c');
    case Kind::DateSeparator:
      return "/";
    case Kind::TimeSeparator:
      return ":";
    case Kind::Millisecond:
      break;
  }
  return {};
}

std::string DisplayItem(const TcxDateTimeFormatItem& item) {
  const auto length = static_cast<std::size_t>(item.Length());
  switch (item.kind) {
    case Kind::Text: {
      const char quote = item.text.find('\'') == item.text.npos ? '\'' : '"';
      return quote + item.text + quote;
    }
    case Kind::Year:
      return std::string(length, 'y');
    case Kind::Month:
      return std::string(length, 'm');
    case Kind::Day:
      return std::string(length, 'd');
    case Kind::Hour:
      return "hh";
    case Kind::Minute:
      return "nn";
    case Kind::Second:
      return "ss";
    case Kind::HalfDay: {
      std::string text = item.text;
      std::ranges::transform(text, text.begin(), AsciiLower);
      return text;
    }
    case Kind::DateSeparator:
      return "/";
    case Kind::TimeSeparator:
      return ":";
    case Kind::Millisecond:
      break;
  }
  return {};
}

}  // namespace

std::string DateRegExprMask(const TcxDateTimeFormatInfo& info, const TFormatSettings& names) {
  std::string mask;
  for (const TcxDateTimeFormatItem& item : info.Items()) mask += DateItemRegExpr(item, names);
  return mask;
}

std::string TimeRegExprMask(const TcxDateTimeFormatInfo& info) {
  std::string mask;
  for (const TcxDateTimeFormatItem& item : info.Items()) mask += TimeItemRegExpr(item);
  return mask;
}

std::string StandardMask(const TcxDateTimeFormatInfo& info) {
  if (info.IsEmpty()) return {};
  std::string mask = "!";
  for (const TcxDateTimeFormatItem& item : info.Items()) mask += StandardMaskItem(item);
  return mask + ";1; ";
}

std::string MaskedDisplayFormat(const TcxDateTimeFormatInfo& info) {
  std::string format;
  for (const TcxDateTimeFormatItem& item : info.Items()) format += DisplayItem(item);
  return format;
}

std::string RegExprLiteral(std::string_view text) {
  std::string literal;
  bool isOpen = false;
  for (const char c : text) {
    if ((c != '\'') != isOpen) {
      literal += '\'';
      isOpen = !isOpen;
    }
    literal += c == '\'' ? "\\'" : std::string(1, c);
  }
  return isOpen ? literal + '\'' : literal;
}
