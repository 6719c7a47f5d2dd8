#include "CodePages.h"

#include <unicode/ucnv.h>

#include "Text.h"

namespace {

icu::LocalUConverterPointer OpenConverter(int codePage) {
  UErrorCode status = U_ZERO_ERROR;
  const std::string name =
      (codePage == 932 ? "ibm-" : "windows-") + std::to_string(codePage == 932 ? 943 : codePage);
  UConverter* converter = ucnv_open(name.c_str(), &status);
  if (converter) ucnv_setSubstString(converter, u"?", 1, &status);
  return icu::LocalUConverterPointer(converter);
}

// Calls an ICU conversion for the length, then for the text.
template <class Text, class Convert>
Text Converted(Convert convert) {
  UErrorCode status = U_ZERO_ERROR;
  const int length = convert(nullptr, 0, &status);
  if (length <= 0) return {};
  Text result(static_cast<std::size_t>(length), 0);
  status = U_ZERO_ERROR;
  convert(result.data(), length, &status);
  return result;
}

}  // namespace

std::u16string MultiByteToWideChar(int codePage, std::string_view text) {
  if (codePage == 0 || codePage == SystemCodePage) return ToWide(text);
  if (codePage == Utf8CodePage) return Utf8ToWide(text);
  const auto converter = OpenConverter(codePage);
  if (converter.isNull()) return {};
  return Converted<std::u16string>([&](char16_t* buffer, int size, UErrorCode* status) {
    return ucnv_toUChars(converter.getAlias(), buffer, size, text.data(),
                         static_cast<int>(text.size()), status);
  });
}

std::string WideCharToMultiByte(int codePage, std::u16string_view text) {
  if (codePage == 0 || codePage == SystemCodePage) return ToAnsi(text);
  if (codePage == Utf8CodePage) return WideToUtf8(text);
  const auto converter = OpenConverter(codePage);
  if (converter.isNull()) return {};
  return Converted<std::string>([&](char* buffer, int size, UErrorCode* status) {
    return ucnv_fromUChars(converter.getAlias(), buffer, size, text.data(),
                           static_cast<int>(text.size()), status);
  });
}
