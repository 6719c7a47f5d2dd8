#pragma once

#include <string>

// Asks for a line of text; False, and the text as it was, when the user cancels.
bool InputQuery(const std::string& caption, const std::string& prompt, std::string& value);
