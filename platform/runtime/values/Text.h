#pragma once

#include <string>
#include <string_view>

// People's texts, in the system code page. They compare and change case by the user's locale;
// identifiers have their own rules (Identifier.h).

// Negative, 0 or positive; with and without regard to case.
int AnsiCompareStr(std::string_view a, std::string_view b);
int AnsiCompareText(std::string_view a, std::string_view b);
// Bytes that compare as the texts do, with or without regard to case. For sorting many: a
// comparison by the locale takes long.
std::string AnsiSortKey(std::string_view text, bool ignoresCase);
bool AnsiSameStr(std::string_view a, std::string_view b);
bool AnsiSameText(std::string_view a, std::string_view b);
// UTF-8 names as people order them: without regard to case, numbers by their value.
int CompareNames(std::string_view a, std::string_view b);
// The same, and i is I also where the locale has two of each.
bool AnsiSimilarText(std::string_view a, std::string_view b);
// Looks for what somebody types: by the locale's letters and, where nothing fits, by any i. `find`
// gets one of the two comparisons and answers an index, or -1.
template <class Find>
int FindTyped(Find find) {
  const int found = find(AnsiSameText);
  return found >= 0 ? found : find(AnsiSimilarText);
}
std::string AnsiUpperCase(std::string_view text);
std::string AnsiLowerCase(std::string_view text);
char AnsiUpperCase(char c);
char AnsiLowerCase(char c);

// Positions count from 1; 0 is "not found".
int Pos(std::string_view part, std::string_view text);
inline int AnsiPos(std::string_view part, std::string_view text) {
  return Pos(part, text);
}
// A part of a text; what lies outside it is left out.
std::string Copy(std::string_view text, int position, int count);
// Without the blanks and control characters at both ends.
std::string_view Trim(std::string_view text);
inline std::string_view Trim(const char* text) {
  return Trim(std::string_view(text));
}
std::string Trim(std::string&& text);  // as a field's, which is gone behind the line
std::string ReplaceText(std::string_view text, std::string_view part, std::string_view by);
std::string ReplaceTextIgnoringCase(std::string_view text, std::string_view part,
                                    std::string_view by);

// Between the system code page, wide text and UTF-8. What the target lacks becomes "?".
std::u16string ToWide(std::string_view text);
std::string ToAnsi(std::u16string_view text);
std::string Utf8ToAnsi(std::string_view utf8);
std::string AnsiToUtf8(std::string_view text);
std::u16string Utf8ToWide(std::string_view utf8);
std::string WideToUtf8(std::u16string_view text);
// The nearest letter that the system code page has, "o" for "ő"; itself where there is none.
char16_t WritableLetter(char16_t c);
// What people type or paste, in the system code page. Its own blanks, hyphens, digits and letters
// stand for others that look the same or nearly so. What it lacks altogether is left out: nobody
// has typed a question mark.
std::string InputToAnsi(std::u16string_view text);

// A text of the source, which is UTF-8, in the system code page: Tr("Dönün").
inline std::string Tr(std::string_view utf8) {
  return Utf8ToAnsi(utf8);
}
