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
    before_ = named_ = -1;
  }
  // By the program: another item ends the word, the same one is what a slip leaves. That it shows
  // the same one because of a letter changes nothing.
  void Chosen(int item, int before) {
    if (isLeading_ && item == before) return;
    if (item != before) End();
    before_ = item;
    named_ = -1;
  }
  [[nodiscard]] ScopedValue<bool> Leading() { return {isLeading_, true}; }
  bool IsLeading() const { return isLeading_; }
  // Items come and go.
  template <class Follow>
  void ItemsMoved(Follow newIndex) {
    for (int* item : {&before_, &named_, &found_})
      if (*item >= 0) *item = newIndex(*item);
  }
  const std::string& Text() const { return text_; }
  // Whether an item begins with the word, or is named by its beginning.
  bool HasFound() const { return hasFound_; }

  // Both answer the item that is the chosen one now. `find(text, first)` answers the next one from
  // `first` on, round the end, that begins so, or -1; `textOf(item)` its text.
  template <class Find, class TextOf>
  int Take(char letter, int current, Find find, TextOf textOf, int pause = kPause) {
    if (IsOver(pause)) {
      Begin({});
      before_ = current;
    }
    const std::string word = text_ += letter;
    const auto leading = Leading();  // the program may be asked for the item, and end the word
    int found = word.size() > 1 ? find(word, std::max(current, 0)) : -1;
    if (found < 0 && named_ < 0 && text_ == std::string(word.size(), letter))
      found = find(std::string(1, letter), current + 1);
    return LeadTo(found, textOf);
  }
  // Backspace, while the word is not over: its last letter was a slip.
  template <class Find, class TextOf>
  int TakeBack(Find find, TextOf textOf) {
    text_.pop_back();
    const std::string word = text_;
    const auto leading = Leading();
    return LeadTo(word.empty() ? -1 : find(word, found_), textOf);
  }

 private:
  template <class TextOf>
  int LeadTo(int found, TextOf textOf) {
    at_ = GetMessageTime();
    if (found >= 0 && textOf(found).size() == text_.size()) named_ = found;
    if (found >= 0) found_ = found;
    hasFound_ = found >= 0 || named_ >= 0;
    return found >= 0 ? found : named_ >= 0 ? named_ : before_;
  }

  static constexpr int kPause = 1000;
  std::string text_;
  int before_ = -1;
  int named_ = -1;
  int found_ = -1;  // the last one
  bool hasFound_ = false;
  bool isLeading_ = false;
  std::uint32_t at_ = 0;
};
