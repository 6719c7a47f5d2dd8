#pragma once

#include <vector>

#include "IcxCaptionList.h"
#include "PainterTypes.h"
#include "Variant.h"

using TcxCheckStates = std::vector<TcxCheckBoxState>;

// How the states of a list of items make one value. For A unchecked, B grayed, C checked:
NAMED_ENUM(TcxCheckStatesValueFormat,
           cvfCaptions,      // "1:B;1:C": each with its length, the grayed ones first
           cvfIndices,       // "1;2"
           cvfInteger,       // 4: a bit for each checked item, of the first 64
           cvfStatesString)  // "021"

Variant EncodeCheckStates(const TcxCheckStates& states, IcxCaptionList& captions,
                          TcxCheckStatesValueFormat format);
// There is a state for every item afterwards. A malformed value unchecks all and answers False.
// A caption whose item has gone makes it False, too, but the others keep their states.
bool DecodeCheckStates(const Variant& value, IcxCaptionList& captions,
                       TcxCheckStatesValueFormat format, TcxCheckStates& states);
