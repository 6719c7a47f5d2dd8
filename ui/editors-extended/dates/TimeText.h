#pragma once

#include <optional>

#include "Dates.h"
#include "EnumNames.h"
#include "TimeTyping.h"

NAMED_ENUM(TcxTimeEditTimeFormat, tfHourMinSec, tfHourMin, tfHour)

// A time as it stands in an editor: two digits for each part, whatever the locale's own format is,
// and on the 12-hour clock the half of the day. Its parts have fixed places.
class TimeText {
 public:
  TimeText(TcxTimeEditTimeFormat format, bool is24Hour) : parts_(3 - format), is24Hour_(is24Hour) {}

  std::string Write(int seconds) const;  // since midnight
  std::string Mask() const;
  // Positions count from 1; between two parts it is the next one's.
  TimePlace PlaceAt(int position) const;

 private:
  int DigitsLength() const { return 3 * parts_ - 1; }

  int parts_;
  bool is24Hour_;
};

int SecondsOfDay(TDateTime value);
constexpr int kSecondsPerDay = 86400;
