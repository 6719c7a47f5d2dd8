#pragma once

#include <string>
#include <string_view>

// Opens a web or mail address in the desktop's own program for it, without waiting. Any other kind
// of text is refused: a link must never run a program or open a file.
bool OpenLink(const std::string& link);
// Whether it begins as the addresses do that can be opened: "https://", "mailto:"…
bool BeginsAsLink(std::string_view text);
