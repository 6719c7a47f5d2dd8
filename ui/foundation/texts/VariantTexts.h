#pragma once

#include <string>

class Variant;

// A text or an array of bytes as it is, anything else as the text that shows it.
std::string VariantToAnsiString(const Variant& value);
std::u16string VariantToWideString(const Variant& value);
bool IsVariantTextLike(const Variant& value);
