#include "LikePattern.h"

bool MatchesLike(std::string_view text, std::string_view pattern, LikeWildcards wildcards) {
  // Where the last run wildcard stands, and the text from which the pattern behind it was tried. If
  // that fails it is tried one character later; earlier wildcards need no second try.
  std::size_t run = pattern.npos;
  std::size_t runText = 0;
  std::size_t t = 0;
  std::size_t p = 0;
  for (;;) {
    if (p < pattern.size() && pattern[p] == wildcards.anyRun) {
      if (++p == pattern.size()) return true;
      run = p;
      runText = t;
      if (t == text.size()) return false;
      continue;
    }
    const bool escaped = wildcards.escape && p < pattern.size() && pattern[p] == wildcards.escape;
    if (escaped) ++p;
    if (p == pattern.size() && t == text.size()) return true;
    const bool matches =
        p < pattern.size() && t < text.size() &&
        (pattern[p] == text[t] || (!escaped && pattern[p] == wildcards.anyCharacter));
    if (matches) {
      ++p;
      ++t;
    } else {
      if (run == pattern.npos || ++runText >= text.size()) return false;
      p = run;
      t = runText;
    }
  }
}

LikeForm TrimLikeWildcards(std::string& pattern, char anyRun) {
  const std::string doubled(2, anyRun);
  for (std::size_t at; (at = pattern.find(doubled)) != pattern.npos;) pattern.erase(at, 1);
  if (pattern.size() < 2) return LikeForm::Like;
  const bool atStart = pattern.front() == anyRun;
  const bool atEnd = pattern.back() == anyRun;
  if (atStart) pattern.erase(0, 1);
  if (atEnd) pattern.pop_back();
  return static_cast<LikeForm>((atStart ? 2 : 0) + (atEnd ? 1 : 0));
}
