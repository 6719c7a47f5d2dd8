#include "NameOf.h"

#include <unicode/uchar.h>

#include <algorithm>
#include <iterator>

#include "Text.h"

namespace {

// "ß" has no capital. "•" is a mark, as "*" is.
bool IsOfName(char c) {
  return u_isalpha(ToWide({&c, 1})[0]);
}

bool IsOfNameOrNumber(char c) {
  return IsOfName(c) || (c >= '0' && c <= '9');
}

template <class IsKept>
std::string Keep(std::string_view text, IsKept isKept) {
  std::string kept;
  std::ranges::copy_if(text.substr(0, text.find('(')), std::back_inserter(kept), isKept);
  return AnsiUpperCase(kept);
}

}  // namespace

bool IsName(std::string_view text) {
  const auto first = std::ranges::find_if(text, IsOfNameOrNumber);
  return first != text.end() && IsOfName(*first);
}

std::string NameOf(std::string_view text) {
  return Keep(text, IsOfNameOrNumber);
}

std::string LettersOf(std::string_view text) {
  return Keep(text, IsOfName);
}
