#include "TimeText.h"

#include <algorithm>

#include "FormatSettings.h"
#include "Numbers.h"

namespace {

constexpr int kNoon = 12;

std::size_t HalfDayLength() {
  return std::max(FormatSettings().TimeAMString.size(), FormatSettings().TimePMString.size());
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
