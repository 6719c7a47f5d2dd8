#pragma once

#include <algorithm>
#include <string>
#include <utility>

#include "Guards.h"
#include "Keys.h"
#include "MessageLoop.h"

// Letters that lead to an item of a list or tree. What follows quickly belongs together; one
// letter, also several times, leads on from item to item. A slip can be put right at once; of a
// longer word that no item begins with, no part counts.
class TypeAhead {
 public:
  // The next letter begins anew: some controls have other keys then.
  bool IsOver(int pause = kPause) const {
    return text_.empty() || GetMessageTime() - at_ >= static_cast<std::uint32_t>(pause);
  }
  // Somebody else has found an item that begins so.
  void Begin(const std::string& text) {
    text_ = text;
    misses_ = 0;
    at_ = GetMessageTime();
  }
  // Told of every key: one that moves on otherwise ends the text.
  void KeyDown(int key) {
    if ((key >= VK_PRIOR && key <= VK_DOWN) || key == VK_ESCAPE || key == VK_RETURN) End();
  }
  void End() {
    text_.clear();
    misses_ = 0;
  }
  // The program has chosen an item, be it the same one: what was typed is for the one before, and
  // ends (True). What it does because of a letter belongs to the word, and a timer that only shows
  // how things are ends none.
  bool Chosen(bool isSame = false) {
    if (isLeading_ || text_.empty() || (isSame && IsTickHandled())) return false;
    End();
    return true;
  }
  [[nodiscard]] ScopedValue<bool> Leading() { return {isLeading_, true}; }
  const std::string& Text() const { return text_; }
  // `find(text, first)` answers the next item from `first` on, round the end, that begins so; -1
  // for none.
  template <class Find>
  int Take(char letter, int current, Find find, int pause = kPause) {
    const auto leading = Leading();  // the program may be asked for the item
    if (IsOver(pause)) End();
    at_ = GetMessageTime();
    text_ += letter;
    int found = text_.size() > 1 ? find(text_, std::max(current, 0)) : -1;
    const bool isOneLetter = text_.find_first_not_of(letter) == text_.npos;
    constexpr std::size_t kLongest = 3;  // an entry of one letter, the slip, and what was meant
    if (found < 0 && (isOneLetter || (misses_ == 1 && text_.size() <= kLongest))) {
      found = find(std::string(1, letter), current + 1);
      if (found >= 0 && !isOneLetter) text_ = letter;
    }
    misses_ = found < 0 ? misses_ + 1 : 0;
    if (found >= 0) found_ = found;
    return found;
  }
  // Backspace: the last letter was a slip. Answers where those before it have led, or -1.
  template <class Find>
  int TakeBack(Find find, int pause = kPause) {
    const auto leading = Leading();
    if (IsOver(pause)) End();
    at_ = GetMessageTime();
    if (!text_.empty()) text_.pop_back();
    misses_ = std::max(misses_ - 1, 1);
    return text_.empty() ? -1 : find(text_, found_);
  }

 private:
  static constexpr int kPause = 1000;
  std::string text_;
  int misses_ = 0;  // letters in a row that found nothing
  int found_ = 0;   // by the last one that did
  bool isLeading_ = false;
  std::uint32_t at_ = 0;
};
