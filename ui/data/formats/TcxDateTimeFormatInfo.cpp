#include "TcxDateTimeFormatInfo.h"

#include <algorithm>

#include "FormatSettings.h"
#include "Identifier.h"

namespace {

using Kind = DateTimeFormatKind;

class FormatParser {
 public:
  FormatParser(std::string_view timeFormat, std::vector<TcxDateTimeFormatItem>& items)
      : timeFormat_(timeFormat), items_(items) {}

  // False for a format with an era.
  bool Parse(std::string_view format, int depth = 0) {
    // A format that names itself ends here.
    if (depth == 2) return true;
    bool hasHour = false;
    bool hasHalfDay = false;
    char previous = 0;  // the letter before
    for (std::size_t i = 0; i < format.size();) {
      const char c = AsciiUpper(format[i]);
      if (c == '\'' || c == '"') {
        const std::size_t end = std::min(format.find(c, i + 1), format.size());
        AddText(format.substr(i + 1, end - i - 1));
        i = end + 1;
        continue;
      }
      std::size_t length = HalfDayLength(format.substr(i));
      if (length) {
        hasHalfDay = true;
        AddField(Kind::HalfDay, std::string(format.substr(i, length)));
      } else {
        length = RunLength(format.substr(i));
        if (c == 'G') return false;
        if (c == 'H') hasHour = true;
        const char field = c == 'M' && previous == 'H' ? 'N' : c;
        if (!AddRun(field, format.substr(i, length), depth)) return false;
      }
      if (c >= 'A' && c <= 'Z') previous = c;
      i += length;
    }
    if (hasHour) is12Hour_ = hasHalfDay;
    return true;
  }

  void Finish() {
    const auto hour = std::ranges::find(items_, Kind::Hour, &TcxDateTimeFormatItem::kind);
    if (hour != items_.end())
      hour->text.insert(0, is12Hour_ ? "12" : "24");
    else
      std::erase_if(items_, [](const auto& item) { return item.kind == Kind::HalfDay; });
  }

 private:
  static std::size_t HalfDayLength(std::string_view rest) {
    for (const std::string_view half : {"AM/PM", "A/P", "AMPM"})
      if (SameIdentifier(rest.substr(0, half.size()), half)) return half.size();
    return 0;
  }

  static std::size_t RunLength(std::string_view rest) {
    std::size_t length = 1;
    while (length < rest.size() && AsciiUpper(rest[length]) == AsciiUpper(rest[0])) ++length;
    return length;
  }

  // A run of one character: a field if it stands for one, else text.
  bool AddRun(char c, std::string_view run, int depth) {
    const std::size_t length = run.size();
    const auto letters = [&](std::size_t most) { return std::string(std::min(length, most), c); };
    switch (c) {
      case 'A':
        if (length != 3 && length != 4) break;
        AddField(Kind::Day, std::string(length, 'D'));
        return true;
      case 'C':
        if (!Parse(FormatSettings().ShortDateFormat, depth + 1)) return false;
        AddText(" ");
        return Parse(timeFormat_, depth + 1);
      case 'D':
        if (length == 5) return Parse(FormatSettings().ShortDateFormat, depth + 1);
        if (length > 5) return Parse(FormatSettings().LongDateFormat, depth + 1);
        AddField(Kind::Day, letters(4));
        return true;
      case 'E':
      case 'Y':
        AddField(Kind::Year, length > 2 ? "YYYY" : "YY");
        return true;
      case 'H':
        AddField(Kind::Hour, letters(2));
        return true;
      case 'M':
        AddField(Kind::Month, letters(4));
        return true;
      case 'N':
        AddField(Kind::Minute, letters(2));
        return true;
      case 'S':
        AddField(Kind::Second, letters(2));
        return true;
      case 'T':
        return Parse(length == 1 ? std::string_view(FormatSettings().ShortTimeFormat) : timeFormat_,
                     depth + 1);
      case 'Z':
        AddField(Kind::Millisecond, letters(3));
        return true;
      case '/':
      case ':':
        items_.insert(items_.end(), length,
                      {c == '/' ? Kind::DateSeparator : Kind::TimeSeparator, {}});
        return true;
      default:
        break;
    }
    AddText(run);
    return true;
  }

  void AddField(Kind kind, std::string text) {
    if (std::ranges::find(items_, kind, &TcxDateTimeFormatItem::kind) == items_.end())
      items_.push_back({kind, std::move(text)});
  }

  void AddText(std::string_view text) {
    if (text.empty()) return;
    if (items_.empty() || items_.back().kind != Kind::Text) items_.push_back({Kind::Text, {}});
    items_.back().text += text;
  }

  std::string_view timeFormat_;
  std::vector<TcxDateTimeFormatItem>& items_;
  bool is12Hour_ = false;
};

}  // namespace

HalfDayStyle TcxDateTimeFormatItem::Style() const {
  if (text.size() == 3) return HalfDayStyle::Letter;
  return text.size() == 5 ? HalfDayStyle::Word : HalfDayStyle::Locale;
}

int TcxDateTimeFormatItem::Length() const {
  switch (kind) {
    case Kind::Text:
      return static_cast<int>(text.size());
    case Kind::Year:
      return text.size() == 2 ? 2 : 4;
    case Kind::Month:
    case Kind::Day:
      return text.size() > 2 ? 3 : 2;
    case Kind::Hour:
    case Kind::Minute:
    case Kind::Second:
      return 2;
    case Kind::Millisecond:
      return 0;
    case Kind::HalfDay:
      if (Style() != HalfDayStyle::Locale) return Style() == HalfDayStyle::Letter ? 1 : 2;
      return static_cast<int>(
          std::max(FormatSettings().TimeAMString.size(), FormatSettings().TimePMString.size()));
    case Kind::DateSeparator:
    case Kind::TimeSeparator:
      return 1;
  }
  return 0;
}

TcxDateTimeFormatInfo::TcxDateTimeFormatInfo(std::string_view format, std::string_view timeFormat) {
  FormatParser parser(timeFormat, items_);
  if (parser.Parse(format.empty() ? "C" : format))
    parser.Finish();
  else
    items_.clear();
}

const TcxDateTimeFormatItem* TcxDateTimeFormatInfo::Find(DateTimeFormatKind kind) const {
  const auto found = std::ranges::find(items_, kind, &TcxDateTimeFormatItem::kind);
  return found == items_.end() ? nullptr : &*found;
}

int TcxDateTimeFormatInfo::TextLength() const {
  int length = 0;
  for (const TcxDateTimeFormatItem& item : items_) length += item.Length();
  return length;
}

std::optional<TcxDateTimeFormatInfo::Place> TcxDateTimeFormatInfo::FindItemAtPosition(
    int position) const {
  int start = 1;
  for (const TcxDateTimeFormatItem& item : items_) {
    const int end = start + item.Length();
    if (position < end) return Place{&item, start};
    start = end;
  }
  return {};
}
