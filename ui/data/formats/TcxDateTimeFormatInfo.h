#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

enum class DateTimeFormatKind : std::uint8_t {
  Text,
  Year,
  Month,
  Day,
  Hour,
  Minute,
  Second,
  Millisecond,
  HalfDay,
  DateSeparator,
  TimeSeparator,
};

// How the halves of the day are written: A, AM, or as the locale has it.
enum class HalfDayStyle : std::uint8_t { Letter, Word, Locale };

struct TcxDateTimeFormatItem {
  DateTimeFormatKind kind = DateTimeFormatKind::Text;
  // Literal text as it is; fields as in a format, in capitals, hours with their clock before them:
  // "DD", "MMMM", "24HH". Separators have none.
  std::string text;

  HalfDayStyle Style() const;
  // The characters that the item takes up in a standard mask.
  int Length() const;
};

// A date or time format taken apart. It is empty when the format asks for what can't be typed.
class TcxDateTimeFormatInfo {
 public:
  TcxDateTimeFormatInfo() = default;
  // The format may name the current ones ("C", "T"); `timeFormat` is the one for times.
  TcxDateTimeFormatInfo(std::string_view format, std::string_view timeFormat);

  const std::vector<TcxDateTimeFormatItem>& Items() const { return items_; }
  bool IsEmpty() const { return items_.empty(); }
  // Each field is there once at most.
  const TcxDateTimeFormatItem* Find(DateTimeFormatKind kind) const;
  int TextLength() const;

  struct Place {
    const TcxDateTimeFormatItem* item;
    int start;
  };
  // Positions count from 1.
  std::optional<Place> FindItemAtPosition(int position) const;

 private:
  std::vector<TcxDateTimeFormatItem> items_;
};
