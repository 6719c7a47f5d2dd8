#include "NameOf.h"

#include <algorithm>
#include <iterator>

#include "Text.h"

namespace {

// Many alphabets have no capitals.
bool IsOfWord(char c) {
  return c >= 0x80 || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
}

template <class IsKept>
std::string Keep(std::string_view text, IsKept isKept) {
  std::string kept;
  std::ranges::copy_if(text.substr(0, text.find('(')), std::back_inserter(kept), isKept);
  return AnsiUpperCase(kept);
}

}  // namespace

std::string NameOf(std::string_view text) {
  return Keep(text, [](char c) { return IsOfWord(c) || (c >= '0' && c <= '9'); });
}

std::string LettersOf(std::string_view text) {
  return Keep(text, IsOfWord);
}
