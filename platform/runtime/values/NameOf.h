#pragma once

#include <string>
#include <string_view>

// A letter of any alphabet, as "ß", which has no capital. "•" is none.
bool IsOfWord(char c);

// To find an entry again though its program shows it with another mark or number.

// "* Ben" is one, "5 min" is none.
bool IsName(std::string_view text);
// "Inbox (3)" and "* Ben" keep their names. "Channel 3" is another one than "Channel 2".
std::string NameOf(std::string_view text);
// "21° Rome" is still "Rome". A clock's time has none.
std::string LettersOf(std::string_view text);
