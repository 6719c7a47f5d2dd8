#include "Text.h"

#include <unicode/uchar.h>
#include <unicode/ucol.h>
#include <unicode/unorm2.h>

#include <algorithm>
#include <array>
#include <memory>
#include <memory_resource>
#include <span>

#include "Exception.h"
#include "SystemInfo.h"

namespace {

// Windows-1254 from 0x80 on. Its seven unused places keep their number, so that every byte survives
// the way there and back.
constexpr std::array<char16_t, 128> UpperHalf() {
  std::array<char16_t, 128> table{};
  for (int i = 0; i < 128; ++i) table[i] = static_cast<char16_t>(0x80 + i);
  constexpr char16_t c1[32] = {0x20AC, 0x81,   0x201A, 0x0192, 0x201E, 0x2026, 0x2020, 0x2021,
                               0x02C6, 0x2030, 0x0160, 0x2039, 0x0152, 0x8D,   0x8E,   0x8F,
                               0x90,   0x2018, 0x2019, 0x201C, 0x201D, 0x2022, 0x2013, 0x2014,
                               0x02DC, 0x2122, 0x0161, 0x203A, 0x0153, 0x9D,   0x9E,   0x0178};
  for (int i = 0; i < 32; ++i) table[i] = c1[i];
  table[0xD0 - 0x80] = 0x11E;
  table[0xDD - 0x80] = 0x130;
  table[0xDE - 0x80] = 0x15E;
  table[0xF0 - 0x80] = 0x11F;
  table[0xFD - 0x80] = 0x131;
  table[0xFE - 0x80] = 0x15F;
  return table;
}
constexpr auto kUpperHalf = UpperHalf();

char16_t WideChar(char c) {
  const auto byte = static_cast<unsigned char>(c);
  return byte < 0x80 ? byte : kUpperHalf[byte - 0x80];
}

char AnsiChar(char32_t c) {
  if (c < 0x80) return static_cast<char>(c);
  const auto found = std::find(kUpperHalf.begin(), kUpperHalf.end(), c);
  return found == kUpperHalf.end() ? '?' : static_cast<char>(0x80 + (found - kUpperHalf.begin()));
}

// With what stands for a character that the code page lacks.
char InputChar(char16_t c) {
  constexpr char16_t kMinus = 0x2212;
  constexpr char16_t kCapitalSharpS = 0x1E9E;  // of a German keyboard with Caps Lock
  if (c == kMinus || (c >= 0x2010 && c <= 0x2012)) return '-';
  if (c == kCapitalSharpS) return static_cast<char>(0xDF);
  const int digit = u_charDigitValue(c);
  return digit >= 0 ? static_cast<char>('0' + digit) : AnsiChar(WritableLetter(c));
}

// Some write "ü" as "u" and its dots. 0 where no letter of the code page is written so.
char16_t LetterOfTwo(std::u16string_view text) {
  constexpr char16_t kFirstMark = 0x300;
  if (text.size() < 2 || text[1] < kFirstMark) return 0;
  UErrorCode status = U_ZERO_ERROR;
  const UChar32 letter = unorm2_composePair(unorm2_getNFCInstance(&status), text[0], text[1]);
  return letter > 0 && AnsiChar(letter) != '?' ? static_cast<char16_t>(letter) : u'\0';
}

// Letters in one, such as "fi", and blanks of other widths. Raised digits and fractions are none:
// "5⅓" would become 513.
std::string PartsOf(char16_t c) {
  const int kind = u_getIntPropertyValue(c, UCHAR_DECOMPOSITION_TYPE);
  if (kind == U_DT_NONE || kind == U_DT_SUPER || kind == U_DT_FRACTION) return {};
  std::array<char16_t, 18> parts = {};  // no character has more
  UErrorCode status = U_ZERO_ERROR;
  const int count = unorm2_normalize(unorm2_getNFKCInstance(&status), &c, 1, parts.data(),
                                     parts.size(), &status);
  std::string result;
  for (const char16_t part : std::span(parts).first(static_cast<std::size_t>(count)))
    if (const char plain = InputChar(part); plain != '?') result += plain;
  return result;
}

// The character at `i`, which moves behind it; broken bytes come out as U+FFFD.
char32_t NextUtf8(std::string_view text, std::size_t& i) {
  const auto first = static_cast<unsigned char>(text[i++]);
  if (first < 0x80) return first;
  const int more = first >= 0xF0 && first < 0xF8 ? 3 : first >= 0xE0 ? 2 : first >= 0xC2 ? 1 : 0;
  if (more == 0 || first >= 0xF8) return 0xFFFD;
  char32_t c = first & (0x3F >> more);
  for (int k = 0; k < more; ++k) {
    if (i >= text.size() || (static_cast<unsigned char>(text[i]) & 0xC0) != 0x80) return 0xFFFD;
    c = (c << 6) | (static_cast<unsigned char>(text[i++]) & 0x3F);
  }
  return c;
}

// Two halves of one character.
bool IsPairAt(std::u16string_view text, std::size_t i) {
  return (text[i] & 0xFC00) == 0xD800 && i + 1 < text.size() && (text[i + 1] & 0xFC00) == 0xDC00;
}

// How the letters of the code page change case and sort in one locale.
struct Letters {
  struct Close {
    void operator()(UCollator* collator) const { ucol_close(collator); }
  };
  using Collator = std::unique_ptr<UCollator, Close>;

  explicit Letters(const std::string& name)
      : locale(name),
        withCase(Open(UCOL_TERTIARY)),
        withoutCase(Open(UCOL_SECONDARY)),
        byNumbers(Open(UCOL_SECONDARY)) {
    UErrorCode status = U_ZERO_ERROR;
    ucol_setAttribute(byNumbers.get(), UCOL_NUMERIC_COLLATION, UCOL_ON, &status);
    for (int i = 0; i < 256; ++i) {
      const char c = static_cast<char>(i);
      upper[i] = Known(u_toupper(WideChar(c)), c);
      lower[i] = Known(u_tolower(WideChar(c)), c);
    }
    if (locale.starts_with("tr") || locale.starts_with("az")) {
      upper['i'] = AnsiChar(0x130);
      lower['I'] = AnsiChar(0x131);
    }
  }

  Collator Open(UCollationStrength strength) const {
    UErrorCode status = U_ZERO_ERROR;
    UCollator* collator = ucol_open(locale.c_str(), &status);
    if (U_FAILURE(status)) throw Exception("No rules to sort texts by");
    ucol_setStrength(collator, strength);
    return Collator(collator);
  }
  static char Known(char32_t changed, char original) {
    const char c = AnsiChar(changed);
    return c == '?' ? original : c;
  }

  std::string locale;
  Collator withCase;
  Collator withoutCase;
  Collator byNumbers;
  std::array<char, 256> upper;
  std::array<char, 256> lower;
};

const Letters& UserLetters() {
  // Made by one of the threads that begin with it. Only tests change the locale later.
  static auto letters = std::make_unique<Letters>(System().locale);
  if (letters->locale != System().locale) letters = std::make_unique<Letters>(System().locale);
  return *letters;
}

int Collate(const UCollator* collator, std::string_view a, std::string_view b) {
  // Sorting compares much: usual texts take no memory from the heap.
  std::array<std::byte, 512> room;
  std::pmr::monotonic_buffer_resource memory(room.data(), room.size());
  const auto widen = [&](std::string_view text) {
    std::pmr::u16string wide(text.size(), u'\0', &memory);
    std::ranges::transform(text, wide.begin(), WideChar);
    return wide;
  };
  const auto wideA = widen(a);
  const auto wideB = widen(b);
  return ucol_strcoll(collator, wideA.data(), static_cast<int>(wideA.size()), wideB.data(),
                      static_cast<int>(wideB.size()));
}

template <class Same>
std::string Replace(std::string_view text, std::string_view part, std::string_view by, Same same) {
  if (part.empty()) return std::string(text);
  std::string result;
  for (std::size_t i = 0; i < text.size();) {
    const bool found = same(text.substr(i, part.size()));
    result += found ? by : text.substr(i, 1);
    i += found ? part.size() : 1;
  }
  return result;
}

}  // namespace

// The collation passes over control characters; texts that differ in them alone differ all the
// same.
int AnsiCompareStr(std::string_view a, std::string_view b) {
  if (a == b) return 0;
  const int order = Collate(UserLetters().withCase.get(), a, b);
  return order != 0 ? order : a.compare(b);
}

int AnsiCompareText(std::string_view a, std::string_view b) {
  if (AnsiSameText(a, b)) return 0;
  const int order = Collate(UserLetters().withoutCase.get(), a, b);
  return order != 0 ? order : AnsiLowerCase(a).compare(AnsiLowerCase(b));
}

std::string AnsiSortKey(std::string_view text, bool ignoresCase) {
  const std::string compared = ignoresCase ? AnsiLowerCase(text) : std::string(text);
  const std::u16string wide = ToWide(compared);
  const Letters& letters = UserLetters();
  const UCollator* collator = (ignoresCase ? letters.withoutCase : letters.withCase).get();
  const auto write = [&](std::string& key) {
    return ucol_getSortKey(collator, wide.data(), static_cast<int>(wide.size()),
                           reinterpret_cast<std::uint8_t*>(key.data()),
                           static_cast<int>(key.size()));
  };
  std::string key(8 * text.size() + 16, '\0');
  const auto length = static_cast<std::size_t>(write(key));
  const bool fits = length <= key.size();
  key.resize(length);
  if (!fits) write(key);
  return key + compared;
}

int CompareNames(std::string_view a, std::string_view b) {
  UErrorCode status = U_ZERO_ERROR;
  const int order = ucol_strcollUTF8(UserLetters().byNumbers.get(), a.data(),
                                     static_cast<std::int32_t>(a.size()), b.data(),
                                     static_cast<std::int32_t>(b.size()), &status);
  return order != 0 ? order : a.compare(b);
}

bool AnsiSameStr(std::string_view a, std::string_view b) {
  return a == b;
}

bool AnsiSameText(std::string_view a, std::string_view b) {
  const auto& lower = UserLetters().lower;
  return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                    [&](unsigned char x, unsigned char y) { return lower[x] == lower[y]; });
}

bool AnsiSimilarText(std::string_view a, std::string_view b) {
  constexpr unsigned char kDotlessI = 0xFD;
  const auto& lower = UserLetters().lower;
  const auto letter = [&](unsigned char c) {
    const auto small = static_cast<unsigned char>(lower[c]);
    return small == kDotlessI ? static_cast<unsigned char>('i') : small;
  };
  return std::ranges::equal(a, b, {}, letter, letter);
}

char AnsiUpperCase(char c) {
  return UserLetters().upper[static_cast<unsigned char>(c)];
}

char AnsiLowerCase(char c) {
  return UserLetters().lower[static_cast<unsigned char>(c)];
}

std::string AnsiUpperCase(std::string_view text) {
  std::string result(text);
  for (char& c : result) c = AnsiUpperCase(c);
  return result;
}

std::string AnsiLowerCase(std::string_view text) {
  std::string result(text);
  for (char& c : result) c = AnsiLowerCase(c);
  return result;
}

int Pos(std::string_view part, std::string_view text) {
  const std::size_t at = part.empty() ? text.npos : text.find(part);
  return at == text.npos ? 0 : static_cast<int>(at) + 1;
}

std::string Copy(std::string_view text, int position, int count) {
  const auto start = static_cast<std::size_t>(std::max(position, 1) - 1);
  if (count <= 0 || start >= text.size()) return {};
  return std::string(text.substr(start, static_cast<std::size_t>(count)));
}

std::string_view Trim(std::string_view text) {
  while (!text.empty() && static_cast<unsigned char>(text.front()) <= ' ') text.remove_prefix(1);
  while (!text.empty() && static_cast<unsigned char>(text.back()) <= ' ') text.remove_suffix(1);
  return text;
}

std::string Trim(std::string&& text) {
  return std::string(Trim(std::string_view(text)));
}

std::string ReplaceText(std::string_view text, std::string_view part, std::string_view by) {
  return Replace(text, part, by, [&](std::string_view here) { return here == part; });
}

std::string ReplaceTextIgnoringCase(std::string_view text, std::string_view part,
                                    std::string_view by) {
  return Replace(text, part, by, [&](std::string_view here) { return AnsiSameText(here, part); });
}

std::u16string ToWide(std::string_view text) {
  std::u16string wide(text.size(), u'\0');
  std::transform(text.begin(), text.end(), wide.begin(), WideChar);
  return wide;
}

std::string ToAnsi(std::u16string_view text) {
  std::string result;
  result.reserve(text.size());
  for (std::size_t i = 0; i < text.size(); ++i) {
    const bool pair = IsPairAt(text, i);
    result += pair ? '?' : AnsiChar(text[i]);
    if (pair) ++i;
  }
  return result;
}

char16_t WritableLetter(char16_t c) {
  // Their strokes are no accents that could be taken off.
  constexpr std::u16string_view kStruck = u"łŁđĐħĦŧŦ", kPlain = u"lLdDhHtT";
  const std::size_t struck = kStruck.find(c);
  if (struck != kStruck.npos) return kPlain[struck];
  char16_t parts[8] = {c};
  UErrorCode status = U_ZERO_ERROR;
  const UNormalizer2* normalizer = unorm2_getNFCInstance(&status);
  while (AnsiChar(parts[0]) == '?' && u_isalpha(parts[0]))
    if (unorm2_getRawDecomposition(normalizer, parts[0], parts, 8, &status) <= 0) return c;
  return parts[0];
}

std::string InputToAnsi(std::u16string_view text) {
  std::string result;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const char16_t whole = LetterOfTwo(text.substr(i, 2));
    const char16_t c = whole ? whole : text[i];
    if (whole) ++i;
    const char letter = InputChar(c);
    if (letter != '?' || c == u'?')
      result += letter;
    else
      result += PartsOf(c);
  }
  return result;
}

std::string Utf8ToAnsi(std::string_view utf8) {
  if (constexpr std::string_view mark = "\uFEFF"; utf8.starts_with(mark))
    utf8.remove_prefix(mark.size());  // spreadsheets begin their files so
  std::string result;
  result.reserve(utf8.size());
  char16_t two[2] = {};
  for (std::size_t i = 0; i < utf8.size();) {
    const char32_t c = NextUtf8(utf8, i);
    two[1] = c < 0x10000 ? static_cast<char16_t>(c) : u'\0';
    const char16_t whole = LetterOfTwo({two, 2});
    if (whole)
      result.back() = AnsiChar(whole);
    else
      result += AnsiChar(c);
    two[0] = whole ? whole : two[1];
  }
  return result;
}

std::string AnsiToUtf8(std::string_view text) {
  return WideToUtf8(ToWide(text));
}

std::u16string Utf8ToWide(std::string_view utf8) {
  std::u16string result;
  for (std::size_t i = 0; i < utf8.size();) {
    const char32_t c = NextUtf8(utf8, i);
    if (c < 0x10000) {
      result += static_cast<char16_t>(c);
    } else {
      result += static_cast<char16_t>(0xD800 + ((c - 0x10000) >> 10));
      result += static_cast<char16_t>(0xDC00 + ((c - 0x10000) & 0x3FF));
    }
  }
  return result;
}

std::string WideToUtf8(std::u16string_view text) {
  std::string result;
  result.reserve(text.size());
  for (std::size_t i = 0; i < text.size(); ++i) {
    char32_t c = text[i];
    if (IsPairAt(text, i)) c = 0x10000 + ((c - 0xD800) << 10) + (text[++i] - 0xDC00);
    if (c < 0x80) {
      result += static_cast<char>(c);
      continue;
    }
    const int more = c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
    constexpr unsigned lead[] = {0, 0xC0, 0xE0, 0xF0};
    result += static_cast<char>(lead[more] | (c >> (6 * more)));
    for (int k = more - 1; k >= 0; --k) result += static_cast<char>(0x80 | ((c >> (6 * k)) & 0x3F));
  }
  return result;
}
