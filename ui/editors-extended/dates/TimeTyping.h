#pragma once

#include <string>

// How a time is typed into a mask that is always full. A digit that no hour or minute begins with
// is the whole one: 7 stands as 07.

enum class TimePart { Hour, Minute, Second, HalfDay };

// Where a part stands in the text; positions count from 1.
struct TimePlace {
  TimePart part = TimePart::Hour;
  int start = 1;
  int length = 2;
  bool is24Hour = true;
  std::string morning = "AM";
  std::string afternoon = "PM";
};

enum class TypedIntoTime {
  Refused,
  Accepted,  // the mask writes the character, which may have changed
  Done       // the text and the caret (counted from 0) are new
};
TypedIntoTime TypeIntoTime(const TimePlace& place, int position, char& c, std::string& text,
                           int& caret);
