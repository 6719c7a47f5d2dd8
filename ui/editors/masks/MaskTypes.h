#pragma once

#include <algorithm>
#include <string>

#include "EditErrors.h"
#include "EnumNames.h"
#include "TcxRegExprItem.h"

NAMED_ENUM(TcxEditMaskKind,
           emkStandard,   // one character a position (TcxStandardMask)
           emkRegExpr,    // a regular expression (TcxRegExpr)
           emkRegExprEx)  // one that writes by itself what can only follow

using TcxEditMask = std::string;

// A text with its selection, as a key finds and leaves it. Without a selection both ends are the
// caret.
struct TcxMaskText {
  std::string text;
  int start = 0;
  int end = 0;
  bool operator==(const TcxMaskText&) const = default;
};

// A mask that does not compile; the text lists all its faults.
EXCEPTION(EcxMaskEditError, EcxEditError);

inline bool IsBlankMask(std::string_view mask) {
  return std::ranges::all_of(mask, &IsRegExprSpace);
}
