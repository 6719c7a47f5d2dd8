#include "TcxTimePartsMaskMode.h"

#include "Identifier.h"
#include "Numbers.h"

char TcxTimePartsMaskMode::GetBlankChar(int position) {
  const auto place = TimePartAt(position);
  if (!place) return Inherited::GetBlankChar(position);
  return place->part == TimePart::HalfDay ? '\0' : '0';
}

// " 5. 3." is "5.3.".
std::optional<TcxMaskText> TcxTimePartsMaskMode::Type(const TcxMaskText& before, char key) {
  const auto index = static_cast<std::size_t>(NextPlace(before.start));
  const bool isAtPart = index == 0 || StandardMask().Items()[index - 1].IsLiteral();
  if (key == ' ' && isAtPart) return before;
  const std::optional<TcxMaskText> typed = Inherited::Type(before, key);
  return typed ? typed : TypeHalfDay(before, key);
}

std::optional<TimePlace> TcxTimePartsMaskMode::FindPart(TimePart part) {
  for (int position = 1; position <= StandardMask().ItemCount(); ++position)
    if (const auto place = TimePartAt(position); place && place->part == part) return place;
  return std::nullopt;
}

// "5:06 PM" means the afternoon also where seconds come next, and on a clock of 24 hours.
std::optional<TcxMaskText> TcxTimePartsMaskMode::TypeHalfDay(const TcxMaskText& before, char key) {
  constexpr int kNoon = 12;
  if (const auto half = FindPart(TimePart::HalfDay)) {
    const int start = half->start - 1;
    return before.start < start ? Inherited::Type({before.text, start, start + 1}, key)
                                : std::nullopt;
  }
  const auto hour = FindPart(TimePart::Hour);
  const char letter = AsciiLower(key);
  if (!hour || !IsTypedOn(before) || (letter != 'a' && letter != 'p')) return std::nullopt;
  TcxMaskText text = before;
  const auto start = static_cast<std::size_t>(hour->start - 1);
  int typed = 0;
  if (!TryStrToInt(text.text.substr(start, 2), typed) || typed > kNoon) return std::nullopt;
  text.text.replace(start, 2, IntToStr(typed % kNoon + (letter == 'p' ? kNoon : 0), 2));
  return text;
}

std::optional<TcxMaskText> TcxTimePartsMaskMode::Put(TcxMaskText text, int index, char c) {
  const auto place = TimePartAt(index + 1);
  if (!place) return Inherited::Put(std::move(text), index, c);
  // Some write the half of the day first: a digit is the hour's.
  const int behind = NextPlace(place->start - 1 + place->length);
  if (place->part == TimePart::HalfDay && IsAsciiDigit(c) && behind < StandardMask().ItemCount())
    return Put(std::move(text), behind, c);
  int caret = index;
  switch (TypeIntoTime(*place, index + 1, c, text.text, caret)) {
    case TypedIntoTime::Refused:
      return std::nullopt;
    case TypedIntoTime::Accepted:
      return Inherited::Put(std::move(text), index, c);
    case TypedIntoTime::Done:
      return At(std::move(text.text), NextPlace(caret));
  }
  return std::nullopt;
}

bool TcxTimePartsMaskMode::IsLiteralTyped(char literal, char c) const {
  return Inherited::IsLiteralTyped(literal, c) || IsDateTimeBreak(c);
}

// "5." is "05.".
void TcxTimePartsMaskMode::FinishField(std::string& text, int start, int typed, int end) {
  if (!IsAsciiDigit(text[start]) || typed != start + 1 || end != start + 2)
    return Inherited::FinishField(text, start, typed, end);
  text[start + 1] = text[start];
  text[start] = '0';
}
