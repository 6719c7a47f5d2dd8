#include "TimeText.h"

#include <algorithm>

#include "FormatSettings.h"
#include "Numbers.h"
#include "Text.h"

namespace {

constexpr int kNoon = 12;
constexpr int kSecondsOf[] = {3600, 60, 1};

std::size_t HalfDayLength() {
  return std::max(FormatSettings().TimeAMString.size(), FormatSettings().TimePMString.size());
}

int DigitAt(std::string_view text, std::size_t index) {
  return index < text.size() && text[index] >= '0' && text[index] <= '9' ? text[index] - '0' : 0;
}

}  // namespace

int SecondsOfDay(TDateTime value) {
  const TimeParts parts = DecodeTime(value);
  return parts.hour * 3600 + parts.minute * 60 + parts.second;
}

std::string TimeText::Write(int seconds) const {
  const int hour = seconds / 3600;
  const int numbers[] = {is24Hour_ ? hour : (hour + kNoon - 1) % kNoon + 1, seconds / 60 % 60,
                         seconds % 60};
  std::string text;
  for (int i = 0; i < parts_; ++i) {
    if (i > 0) text += FormatSettings().TimeSeparator;
    text += IntToStr(numbers[i], 2);
  }
  if (is24Hour_) return text;
  std::string half = hour < kNoon ? FormatSettings().TimeAMString : FormatSettings().TimePMString;
  half.resize(HalfDayLength(), ' ');
  return text + " " + half;
}

bool TimeText::IsOwn(std::string_view text) const {
  const std::string pattern = Write(0);
  const auto digits = static_cast<std::size_t>(DigitsLength());
  if (text.size() < digits || text.size() > pattern.size()) return false;
  if (is24Hour_ && text.size() != digits) return false;
  for (std::size_t i = 0; i < digits; ++i)
    if (i % 3 == 2 ? text[i] != pattern[i] : text[i] < '0' || text[i] > '9') return false;
  return text.size() == digits || text[digits] == ' ';
}

int TimeText::Read(std::string_view text) const {
  int seconds = 0;
  for (int i = 0; i < parts_; ++i) {
    const auto at = static_cast<std::size_t>(3 * i);
    const int number = DigitAt(text, at) * 10 + DigitAt(text, at + 1);
    seconds += (i == 0 && !is24Hour_ ? number % kNoon : number) * kSecondsOf[i];
  }
  if (!is24Hour_ && text.size() > static_cast<std::size_t>(DigitsLength()) &&
      AnsiSameText(Trim(text.substr(static_cast<std::size_t>(DigitsLength()))),
                   FormatSettings().TimePMString))
    seconds += kNoon * 3600;
  return std::min(seconds, kSecondsPerDay - 1);
}

std::string TimeText::Mask() const {
  std::string mask;
  for (int i = 0; i < parts_; ++i) mask += i > 0 ? ":00" : "00";
  if (!is24Hour_) mask += " " + std::string(HalfDayLength(), 'c');
  return mask + ";1;0";
}

TimePlace TimeText::PlaceAt(int position) const {
  TimePlace place{.is24Hour = is24Hour_,
                  .morning = FormatSettings().TimeAMString,
                  .afternoon = FormatSettings().TimePMString};
  if (!is24Hour_ && position > DigitsLength()) {
    place.part = TimePart::HalfDay;
    place.start = DigitsLength() + 2;
    place.length = static_cast<int>(HalfDayLength());
    return place;
  }
  const int part = std::clamp(position / 3, 0, parts_ - 1);
  place.part = static_cast<TimePart>(part);
  place.start = 3 * part + 1;
  return place;
}
