#pragma once

#include <algorithm>
#include <string>

#include "Guards.h"
#include "Keys.h"
#include "MessageLoop.h"

// Letters that lead to an item of a list or tree. What follows quickly is one word; one letter,
// also several times, leads on from item to item. A word that no item begins with changes nothing:
// what was chosen before it stays, or the item that it has already named whole.
class TypeAhead {
 public:
  // The next letter begins anew: some controls have other keys then.
  bool IsOver(int pause = kPause) const {
    return text_.empty() || GetMessageTime() - at_ >= static_cast<std::uint32_t>(pause);
  }
  // Told of every key: one that moves on otherwise ends the word.
  void KeyDown(int key) {
    if ((key >= VK_PRIOR && key <= VK_DOWN) || key == VK_ESCAPE || key == VK_RETURN) End();
  }
  void End() { text_.clear(); }
  // Somebody else has found an item that begins so.
  void Begin(const std::string& text) {
    text_ = text;
    at_ = GetMessageTime();
    Keep(-1);
  }
  // By the program: another item ends the word, the same one is what a slip leaves. That it shows
  // the same one because of a letter changes nothing.
  void Chosen(int item, int before) {
    if (isLeading_ && item == before) return;
    if (item != before) End();
    Keep(item);
  }
  [[nodiscard]] ScopedValue<bool> Leading() { return {isLeading_, true}; }
  bool IsLeading() const { return isLeading_; }
  const std::string& Text() const { return text_; }
  // Whether an item begins with the word, or is named by its beginning.
  bool HasFound() const { return hasFound_ || isNamed_; }

  // Both answer the item that is the chosen one now, in place of `current`. `find(text, first)`
  // answers the next one from `first` on, round the end, that begins so, or -1; `textOf(item)` its
  // text.
  template <class Find, class TextOf>
  int Take(char letter, int current, Find find, TextOf textOf, int pause = kPause) {
    if (IsOver(pause)) End();
    Follow(current);
    const std::string word = text_ += letter;
    const auto leading = Leading();  // the program may be asked for the item, and end the word
    int found = word.size() > 1 ? find(word, std::max(current, 0)) : -1;
    if (found < 0 && !isNamed_ && text_ == std::string(word.size(), letter))
      found = find(std::string(1, letter), current + 1);
    return LeadTo(found, textOf);
  }
  // Backspace, while the word is not over: its last letter was a slip.
  template <class Find, class TextOf>
  int TakeBack(int current, Find find, TextOf textOf) {
    Follow(current);
    text_.pop_back();
    const std::string word = text_;
    const auto leading = Leading();
    return LeadTo(word.empty() ? -1 : find(word, found_), textOf);
  }

 private:
  void Keep(int item) {
    kept_ = item;
    isNamed_ = false;
  }
  // Where items have come or gone since the last letter, another place is the chosen one's.
  void Follow(int current) {
    if (text_.empty() || current != shown_) Keep(current);
  }
  template <class TextOf>
  int LeadTo(int found, TextOf textOf) {
    at_ = GetMessageTime();
    hasFound_ = found >= 0;
    if (!hasFound_) return shown_ = kept_;
    if (textOf(found).size() == text_.size()) {
      kept_ = found;
      isNamed_ = true;
    }
    return shown_ = found_ = found;
  }

  static constexpr int kPause = 1000;
  std::string text_;
  int kept_ = -1;   // what a slip leaves
  int found_ = -1;  // the last one
  int shown_ = -1;
  bool isNamed_ = false;  // the one that is kept, by the word
  bool hasFound_ = false;
  bool isLeading_ = false;
  std::uint32_t at_ = 0;
};
