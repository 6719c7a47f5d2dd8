#include "NameOf.h"

#include <unicode/uchar.h>

#include <algorithm>
#include <iterator>

#include "Text.h"

namespace {

bool IsOfWordOrDigit(char c) {
  return IsOfWord(c) || (c >= '0' && c <= '9');
}

template <class IsKept>
std::string Keep(std::string_view text, IsKept isKept) {
  std::string kept;
  std::ranges::copy_if(text.substr(0, text.find('(')), std::back_inserter(kept), isKept);
  return AnsiUpperCase(kept);
}

}  // namespace

bool IsOfWord(char c) {
  return u_isalpha(ToWide({&c, 1})[0]);
}

bool IsName(std::string_view text) {
  const auto first = std::ranges::find_if(text, IsOfWordOrDigit);
  return first != text.end() && IsOfWord(*first);
}

std::string NameOf(std::string_view text) {
  return Keep(text, IsOfWordOrDigit);
}

std::string LettersOf(std::string_view text) {
  return Keep(text, IsOfWord);
}
