#pragma once

#include <string>
#include <string_view>

// A font that comes with the program, for texts in that family. The bytes of its file stay where
// they are. The same family again changes nothing.
void AddMemoryFont(const std::string& family, std::string_view bytes);
