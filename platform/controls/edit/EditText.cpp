#include "EditText.h"

#include <algorithm>

#include "NameOf.h"

namespace {

enum class Kind { Blank, Letter, Sign };

Kind KindOf(char c) {
  if (c == ' ' || c == '\t' || c == '\r' || c == '\n' || c == '\xA0') return Kind::Blank;
  if (c >= '0' && c <= '9') return Kind::Letter;
  return c == '_' || IsOfWord(c) ? Kind::Letter : Kind::Sign;
}

// A line break is one key, too.
bool IsOneLetter(std::string_view text) {
  return text.size() == 1 || text == "\r\n";
}

}  // namespace

void EditText::Replace(TextRange range, std::string_view by, EditUndo undo, bool isSelected) {
  if (undo == EditUndo::None)
    ForgetUndo();
  else if (undo == EditUndo::Joined && undo_)
    Join(range, by);
  else if (!open_ || !undo_ || !Extends(range, by))
    undo_ = {range.start, static_cast<int>(by.size()), std::string(Part(range)), isSelected};
  open_ = undo != EditUndo::None;
  text_.Replace(range, by);
}

// The step covers what lies between as well.
void EditText::Join(TextRange range, std::string_view by) {
  Step& step = *undo_;
  const int end = step.position + step.inserted;
  const TextRange whole{std::min(step.position, range.start), std::max(end, range.end)};
  step = {whole.start, whole.Length() - range.Length() + static_cast<int>(by.size()),
          std::string(Part({whole.start, step.position})) + step.removed +
              std::string(Part({end, whole.end})),
          step.wasSelected};
}

// Typing goes on behind what was typed; deleting eats on to either side. More than a letter is a
// step of its own: a paste, or a word that was deleted.
bool EditText::Extends(TextRange range, std::string_view by) {
  if (!IsOneLetter(range.IsEmpty() ? by : Part(range))) return false;
  Step& step = *undo_;
  const int end = step.position + step.inserted;
  if (range.IsEmpty()) {
    if (range.start != end) return false;
    step.inserted += static_cast<int>(by.size());
    return true;
  }
  if (!by.empty()) return false;
  if (range.end == end && range.Length() <= step.inserted) {
    step.inserted -= range.Length();
    return true;
  }
  if (step.inserted != 0) return false;
  if (range.end == step.position) {
    step.removed.insert(0, Part(range));
    step.position = range.start;
    return true;
  }
  if (range.start != step.position) return false;
  step.removed += Part(range);
  return true;
}

EditText::Change EditText::UndoChange() const {
  return {{undo_->position, undo_->position + undo_->inserted},
          static_cast<int>(undo_->removed.size()),
          undo_->wasSelected};
}

void EditText::Undo(bool isSelected) {
  const Step step = std::move(*undo_);
  open_ = false;
  Replace({step.position, step.position + step.inserted}, step.removed, EditUndo::Change,
          isSelected);
  open_ = false;
}

int EditText::NextWord(int position) const {
  const int length = Length();
  if (position >= length) return length;
  const Kind kind = KindOf((*this)[position]);
  while (position < length && kind != Kind::Blank && KindOf((*this)[position]) == kind) ++position;
  while (position < length && KindOf((*this)[position]) == Kind::Blank) ++position;
  return position;
}

int EditText::PreviousWord(int position) const {
  while (position > 0 && KindOf((*this)[position - 1]) == Kind::Blank) --position;
  if (position == 0) return 0;
  const Kind kind = KindOf((*this)[position - 1]);
  while (position > 0 && KindOf((*this)[position - 1]) == kind) --position;
  return position;
}

TextRange EditText::WordAt(int position) const {
  const int length = Length();
  if (length == 0) return {};
  const auto isBreak = [this](int i) { return (*this)[i] == '\r' || (*this)[i] == '\n'; };
  TextRange word{std::min(position, length - 1), 0};
  // Behind the last word of a line stands its break.
  if (isBreak(word.start) && word.start > 0 && !isBreak(word.start - 1)) --word.start;
  if (isBreak(word.start)) return {position, position};
  word.end = word.start;
  const Kind kind = KindOf((*this)[word.start]);
  const auto belongs = [&](int i) { return !isBreak(i) && KindOf((*this)[i]) == kind; };
  while (word.start > 0 && belongs(word.start - 1)) --word.start;
  while (word.end < length && belongs(word.end)) ++word.end;
  const TextRange number = NumberAt(word.start);
  return number.IsEmpty() ? word : number;
}

// "1,233.25" is one word; each part of "29.12.2026" is one. That of "13E" is none.
TextRange EditText::NumberAt(int position) const {
  const auto isDigit = [this](int i) { return (*this)[i] >= '0' && (*this)[i] <= '9'; };
  const auto isMark = [this](int i) { return (*this)[i] == '.' || (*this)[i] == ','; };
  const auto belongs = [&](int i) {
    return i >= 0 && i < Length() &&
           (isDigit(i) ||
            (isMark(i) && i > 0 && i + 1 < Length() && isDigit(i - 1) && isDigit(i + 1)));
  };
  if (!belongs(position)) return {};
  TextRange number{position, position};
  while (belongs(number.start - 1)) --number.start;
  while (belongs(number.end)) ++number.end;
  for (const int beside : {number.start - 1, number.end})
    if (beside >= 0 && beside < Length() && KindOf((*this)[beside]) == Kind::Letter) return {};
  int digits = 0;
  bool isBehindMark = false;
  for (int i = number.start; i < number.end; ++i) {
    if (isDigit(i)) {
      ++digits;
      continue;
    }
    if (isBehindMark && digits != 3) return {};
    isBehindMark = true;
    digits = 0;
  }
  return number;
}
