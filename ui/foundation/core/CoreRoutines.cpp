#include "CoreRoutines.h"

#include <charconv>

std::string BytesToHexText(std::string_view bytes) {
  constexpr std::string_view digits = "0123456789ABCDEF";
  std::string text;
  text.reserve(bytes.size() * 2);
  for (const unsigned char byte : bytes) {
    text += digits[byte >> 4];
    text += digits[byte & 15];
  }
  return text;
}

std::string HexTextToBytes(std::string_view text) {
  std::string bytes;
  for (std::size_t i = 0; i + 1 < text.size(); i += 2) {
    unsigned char byte = 0;
    const char* const end = text.data() + i + 2;
    if (std::from_chars(text.data() + i, end, byte, 16).ptr != end) break;
    bytes += static_cast<char>(byte);
  }
  return bytes;
}

int CharsetToCodePage(int charset) {
  constexpr struct {
    int charset;
    int codePage;
  } table[] = {{128, 932},  {129, 949},  {130, 949},  {134, 936},  {136, 950},
               {161, 1253}, {162, 1254}, {177, 1255}, {178, 1256}, {186, 1257},
               {204, 1251}, {222, 874},  {238, 1250}};
  for (const auto& entry : table)
    if (entry.charset == charset) return entry.codePage;
  return 0;
}
