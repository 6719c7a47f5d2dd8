#include "TimeTyping.h"

#include <algorithm>

#include "Text.h"

namespace {

struct Range {
  int least;
  int most;
  bool Has(int value) const { return value >= least && value <= most; }
};

Range RangeOf(const TimePlace& place) {
  if (place.part != TimePart::Hour) return {0, 59};
  return place.is24Hour ? Range{0, 23} : Range{1, 12};
}

// What is no digit counts as 0.
int DigitOf(char c) {
  return c >= '0' && c <= '9' ? c - '0' : 0;
}

TypedIntoTime TypeDigit(const TimePlace& place, int position, char c, std::string& text,
                        int& caret) {
  const Range range = RangeOf(place);
  const auto first = static_cast<std::size_t>(place.start - 1);
  const int typed = DigitOf(c);
  const bool isFirst = position == place.start;
  const int tens = isFirst ? typed : DigitOf(text[first]);
  const int ones = isFirst ? DigitOf(text[first + 1]) : typed;
  if (range.Has(tens * 10 + ones)) return TypedIntoTime::Accepted;

  const auto put = [&](char a, char b, int next) {
    text[first] = a;
    text[first + 1] = b;
    caret = place.start - 1 + next;
    return TypedIntoTime::Done;
  };
  if (!isFirst) return TypedIntoTime::Refused;
  if (typed == 0) return put('0', text[first], 1);
  if (typed > range.most / 10) return put('0', c, 2);
  return put(c, '0', 1);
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
