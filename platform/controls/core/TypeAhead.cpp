#include "TypeAhead.h"

#include <algorithm>

#include "FindWhole.h"
#include "Keys.h"
#include "MessageLoop.h"

bool TypeAhead::IsOver(int pause) const {
  // Letters that waited while the program was busy are older than what it has heard of meanwhile.
  constexpr std::uint32_t kLongestWait = 60000;
  return text_.empty() ||
         GetMessageTime() + kLongestWait - at_ >= static_cast<std::uint32_t>(pause) + kLongestWait;
}

void TypeAhead::KeyDown(int key) {
  if ((key >= VK_PRIOR && key <= VK_DOWN) || key == VK_ESCAPE || key == VK_RETURN) End();
}

const std::string& TypeAhead::Add(char key, int pause) {
  if (IsOver(pause)) End();
  at_ = GetMessageTime();
  if (key != '\b')
    text_ += key;
  else if (!text_.empty())
    text_.pop_back();
  return text_;
}

std::string TypeAhead::RepeatedLetter() const {
  const bool isRepeated = text_.size() > 1 && text_.find_first_not_of(text_[0]) == text_.npos;
  return isRepeated ? text_.substr(0, 1) : std::string();
}

int TypeAhead::Find(const std::string& text, int first, int count, const TextOf& textOf) {
  const auto find = [&](auto fits) {
    for (int i = 0; i < count; ++i) {
      const int item = (first + i) % count;
      if (fits(textOf(item))) return item;
    }
    return -1;
  };
  const int same = FindWhole([&](auto isSame) {
    return find([&](const std::string& name) { return isSame(name, text); });
  });
  if (same >= 0) return same;
  return FindTyped([&](auto isSame) {
    return find([&](const std::string& name) { return isSame(name.substr(0, text.size()), text); });
  });
}

int TypeAhead::Take(char key, int current, const Finder& find, const TextOf& textOf, int pause) {
  if (shown_ >= 0 && shownText_ != (current < 0 ? std::string() : textOf(current))) End();
  // Where items have come or gone since the last letter, another place is the chosen one's.
  if (IsOver(pause) || current != shown_) {
    kept_ = current;
    isNamed_ = false;
  }
  shown_ = current;
  const std::string word = Add(key, pause);
  const std::string letter = isNamed_ ? std::string() : RepeatedLetter();
  const auto leading = Leading();  // the program may be asked for the item, and end the word
  const int first = word.size() == 1 && key != '\b' ? current + 1 : std::max(current, 0);
  int found = word.empty() ? -1 : find(word, first);
  // Of two that differ by capitals alone, the one that is written so. A letter leads on from each.
  const bool leadsOn = current >= 0 && AnsiSameText(textOf(current).substr(0, 1), word);
  const std::string name = found < 0 || leadsOn ? std::string() : textOf(found);
  if (!name.starts_with(word) && AnsiSameText(name.substr(0, word.size()), word)) {
    const int written = find(word + name.substr(word.size()), found);
    if (written >= 0) found = written;
  }
  if (found >= 0 && textOf(found).size() == word.size()) {
    kept_ = found;
    isNamed_ = true;
  }
  if (found < 0 && !letter.empty()) found = find(letter, current + 1);
  hasFound_ = found >= 0 || isNamed_;
  shown_ = found < 0 ? kept_ : found;
  if (shown_ >= 0) shownText_ = textOf(shown_);
  return shown_;
}

int TypeAhead::Take(char key, int current, int count, const TextOf& textOf) {
  return Take(
      key, current,
      [&](const std::string& text, int first) { return Find(text, first, count, textOf); }, textOf);
}
