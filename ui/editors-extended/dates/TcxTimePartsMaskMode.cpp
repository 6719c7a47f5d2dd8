#include "TcxTimePartsMaskMode.h"

#include "Identifier.h"
#include "TcxCustomMaskEditProperties.h"
#include "VariantTexts.h"

char TcxTimePartsMaskMode::GetBlankChar(int position) {
  const auto place = TimePartAt(position);
  if (!place) return Inherited::GetBlankChar(position);
  return place->part == TimePart::HalfDay ? '\0' : '0';
}

bool TcxTimePartsMaskMode::ShowsWholeTime() {
  for (int position = StandardMask().ItemCount(); position > 0; --position) {
    const auto place = TimePartAt(position);
    if (place && place->part != TimePart::HalfDay) return place->part == TimePart::Second;
  }
  return true;  // a date
}

// " 5. 3." is "5.3.". Behind a whole text there is no place for a digit, unless it is of a part that
// doesn't show.
std::optional<TcxMaskText> TcxTimePartsMaskMode::Type(const TcxMaskText& before, char key) {
  const bool isBehind =
      before.start == StandardMask().ItemCount() && !before.text.ends_with(' ');
  if (isBehind && IsAsciiDigit(key) && ShowsWholeTime()) return before;
  const auto index = static_cast<std::size_t>(NextPlace(before.start));
  const bool isAtPart = index == 0 || StandardMask().Items()[index - 1].IsLiteral();
  if (key == ' ' && isAtPart) return before;
  const auto typed = Inherited::Type(before, key);
  return typed ? typed : TypeHalfDay(before, key);
}

// Of "pm" the "p" has been enough; and "pm" may be typed behind "AM".
std::optional<TcxMaskText> TcxTimePartsMaskMode::TypeHalfDay(const TcxMaskText& before, char key) {
  const int count = StandardMask().ItemCount();
  const auto half = TimePartAt(count);
  if (!half || half->part != TimePart::HalfDay || before.start < half->start - 1) return {};
  for (int index = half->start - 1; index < count; ++index)
    if (const auto typed = Inherited::Type(At(before.text, index), key)) return typed;
  return {};
}

std::optional<TcxMaskText> TcxTimePartsMaskMode::Put(TcxMaskText text, int index, char c) {
  const auto place = TimePartAt(index + 1);
  if (!place) return Inherited::Put(std::move(text), index, c);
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

// Of dates any of the usual marks, of times a point, too.
bool TcxTimePartsMaskMode::IsLiteralTyped(char literal, char c) const {
  const auto areAlike = [=](std::string_view marks) {
    return marks.find(literal) != marks.npos && marks.find(c) != marks.npos;
  };
  return literal == c || areAlike("./-") || areAlike(":.");
}

// Without a date the time is that of an empty text.
std::string TcxTimePartsMaskMode::WithoutSelection(const TcxMaskText& shown) {
  const bool isWhole = shown.start == 0 && shown.end == std::ssize(shown.text);
  return isWhole ? VariantToAnsiString(GetMaskProperties()->GetEmptyDisplayValue())
                 : Inherited::WithoutSelection(shown);
}

// "5." is "05.".
void TcxTimePartsMaskMode::FinishField(std::string& text, int start, int typed, int end) {
  if (!IsAsciiDigit(text[start]) || typed != start + 1 || end != start + 2)
    return Inherited::FinishField(text, start, typed, end);
  text[start + 1] = text[start];
  text[start] = '0';
}
