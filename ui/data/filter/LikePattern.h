#pragma once

#include <string>
#include <string_view>

// The characters of a LIKE pattern that stand for others, and the one that takes their meaning from
// the next character, if any.
struct LikeWildcards {
  char anyRun = '%';
  char anyCharacter = '_';
  char escape = 0;
};

// Exact in case. A run wildcard that others follow needs at least one character: "a" is not like
// "a%%".
bool MatchesLike(std::string_view text, std::string_view pattern, LikeWildcards wildcards);

// What a pattern asks for once the run wildcards at its ends are taken off.
enum class LikeForm { Like, BeginsWith, EndsWith, Contains };
LikeForm TrimLikeWildcards(std::string& pattern, char anyRun);
