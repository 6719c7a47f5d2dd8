#pragma once

#include <optional>
#include <string_view>

#include "TextRange.h"

// Where somebody goes on who is in `text` when code puts `next` in its place: behind what is his.
// Nothing when none of it is, as in another record's value. A handler of his own change answers
// what he has typed: that is his, whatever it looks like.
std::optional<TextRange> TypedPlace(std::string_view text, TextRange selection,
                                    std::string_view next, bool isAnswer);
