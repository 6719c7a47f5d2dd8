#include "FindTypedItem.h"

#include "TStrings.h"
#include "Text.h"

int FindTypedItem(const TStrings* items, const std::string& typed, int first) {
  const auto find = [&](bool whole) {
    return FindTyped([&](auto isSame) {
      for (int i = 0; i < items->Count(); ++i) {
        const int index = (first + i) % items->Count();
        const std::string text = items->Get(index);
        if (isSame(whole ? text : text.substr(0, typed.size()), typed)) return index;
      }
      return -1;
    });
  };
  // A letter goes on to the next one, a word is that text before it is the beginning of others.
  const int same = typed.size() > 1 ? find(true) : -1;
  return same >= 0 ? same : find(false);
}
