#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "Guards.h"

// Letters that lead to an item of a list or tree. What follows quickly is one word; one letter,
// also several times, leads on from item to item. A word that no item begins with changes nothing:
// what was chosen before it stays, or the item that it has already named whole. Backspace takes a
// slip back.
class TypeAhead {
 public:
  // The next letter begins anew: some controls have other keys then.
  bool IsOver(int pause = kPause) const;
  // Backspace only while there is something to take back.
  bool Takes(char key, int pause = kPause) const {
    return key == '\b' ? !IsOver(pause) : static_cast<unsigned char>(key) >= ' ';
  }
  // Told of every key: one that moves on otherwise ends the word.
  void KeyDown(int key);
  void End() { text_.clear(); }
  // By the program: a slip leaves that. That it shows the same one because of a letter changes
  // nothing.
  void Chosen(int item) {
    if (!isLeading_ || item != shown_) kept_ = item;
  }
  [[nodiscard]] ScopedValue<bool> Leading() { return {isLeading_, true}; }
  bool IsLeading() const { return isLeading_; }

  const std::string& Text() const { return text_; }
  // The letters before were this one, too.
  bool IsOnly(char key) const {
    return !text_.empty() && text_.find_first_not_of(key) == text_.npos;
  }
  // The word with one more letter; Backspace takes the last one, a slip, back.
  const std::string& Add(char key, int pause = kPause);
  std::string RepeatedLetter() const;  // of which the word consists, if it does

  // The next item from `first` on, round the end, that is called `text`, or else begins so; -1 for
  // none.
  using TextOf = std::function<std::string(int item)>;
  static int Find(const std::string& text, int first, int count, const TextOf& textOf);
  // Answers the item to which this key leads, in place of `current`. The word goes on while that is
  // called as the one to which it has led, also in a list that was filled anew.
  using Finder = std::function<int(const std::string& text, int first)>;
  int Take(char key, int current, const Finder& find, const TextOf& textOf, int pause = kPause);
  int Take(char key, int current, int count, const TextOf& textOf);
  // Whether an item begins with the word, or is named by its beginning.
  bool HasFound() const { return hasFound_; }

 private:
  static constexpr int kPause = 1000;
  std::string text_;
  int kept_ = -1;   // what a slip leaves
  int shown_ = -1;  // where the word has led
  std::string shownText_;
  bool isNamed_ = false;  // the one that is kept, by the word
  bool hasFound_ = false;
  bool isLeading_ = false;
  std::uint32_t at_ = 0;
};
