#pragma once

#include "EnumNames.h"

// How a program's bars look; controls can take their look from it.
NAMED_ENUM(TdxBarManagerStyle, bmsStandard, bmsEnhanced, bmsFlat, bmsXP, bmsOffice11,
           bmsUseLookAndFeel)
