#include "TimeTyping.h"

#include <algorithm>

#include "Text.h"

namespace {

TypedIntoTime TypeDigit(const TimePlace& place, int position, char c, std::string& text,
                        int& caret) {
  const auto first = static_cast<std::size_t>(place.start - 1);
  const bool isHour = place.part == TimePart::Hour;
  if (position > place.start) {
    const int hour = (text[first] - '0') * 10 + c - '0';
    return isHour && hour > (place.is24Hour ? 23 : 12) ? TypedIntoTime::Refused
                                                       : TypedIntoTime::Accepted;
  }
  // People type 21:15 on a clock of twelve hours, too.
  const char greatest = isHour ? '2' : '5';
  if (c <= greatest) return TypedIntoTime::Accepted;
  text[first] = '0';
  text[first + 1] = c;
  caret = place.start + 1;
  return TypedIntoTime::Done;
}

bool SameLetter(char a, char b) {
  return AnsiLowerCase(a) == AnsiLowerCase(b);
}

TypedIntoTime TypeHalfDay(const TimePlace& place, int position, char& c, std::string& text,
                          int& caret) {
  const std::string& morning = place.morning;
  const std::string& afternoon = place.afternoon;
  const auto start = static_cast<std::size_t>(place.start - 1);
  const auto at = static_cast<std::size_t>(position - place.start);
  const auto common =
      static_cast<std::size_t>(std::ranges::mismatch(morning, afternoon).in1 - morning.begin());
  if (at != common) {
    const std::string_view shown = at < common ? std::string_view(morning).substr(at)
                                               : std::string_view(text).substr(start + at);
    if (shown.empty() || !SameLetter(c, shown.front())) return TypedIntoTime::Refused;
    c = shown.front();
    return TypedIntoTime::Accepted;
  }
  for (const std::string* half : {&morning, &afternoon}) {
    if (at >= half->size() || !SameLetter(c, (*half)[at])) continue;
    std::string whole = *half;
    whole.resize(static_cast<std::size_t>(place.length), ' ');
    text.replace(start, whole.size(), whole);
    caret = static_cast<int>(start + whole.size());
    return TypedIntoTime::Done;
  }
  return TypedIntoTime::Refused;
}

}  // namespace

TypedIntoTime TypeIntoTime(const TimePlace& place, int position, char& c, std::string& text,
                           int& caret) {
  if (static_cast<int>(text.size()) < place.start - 1 + place.length) return TypedIntoTime::Refused;
  return place.part == TimePart::HalfDay ? TypeHalfDay(place, position, c, text, caret)
                                         : TypeDigit(place, position, c, text, caret);
}
