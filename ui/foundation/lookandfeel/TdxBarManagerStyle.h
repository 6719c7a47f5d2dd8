#pragma once

#include "EnumNames.h"

// How a program's bars look; controls can take their look from it.
enum TdxBarManagerStyle : std::uint8_t {
  bmsStandard,
  bmsEnhanced,
  bmsFlat,
  bmsXP,
  bmsOffice11,
  bmsUseLookAndFeel,
};
ENUM_NAMES(TdxBarManagerStyle, "bmsStandard", "bmsEnhanced", "bmsFlat", "bmsXP", "bmsOffice11",
           "bmsUseLookAndFeel")
