#pragma once

#include <string>
#include <string_view>

// Two upper-case digits a byte. A pair that is no number ends the reading back.
std::string BytesToHexText(std::string_view bytes);
std::string HexTextToBytes(std::string_view text);
