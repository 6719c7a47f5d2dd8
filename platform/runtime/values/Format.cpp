#include "Format.h"

#include "Exception.h"
#include "Identifier.h"

std::string FormatArguments(std::string_view pattern,
                            std::initializer_list<FormatArgument> arguments) {
  std::string result;
  const FormatArgument* next = arguments.begin();
  for (std::size_t i = 0; i < pattern.size(); ++i) {
    if (pattern[i] != '%') {
      result += pattern[i];
      continue;
    }
    const char kind = ++i < pattern.size() ? AsciiLower(pattern[i]) : '\0';
    if (kind == '%') {
      result += '%';
      continue;
    }
    if ((kind != 's' && kind != 'd') || next == arguments.end() ||
        next->IsNumber() != (kind == 'd'))
      throw EConvertError("Format '" + std::string(pattern) +
                          "' invalid or incompatible with argument");
    result += (next++)->Text();
  }
  return result;
}
