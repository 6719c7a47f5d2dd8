#pragma once

#include "ResourceStrings.h"

// What the panel styles are called.
#define STATUS_BAR_STRINGS(S)                             \
  S(cxSTextPanelStyle, "Text Panel")                      \
  S(cxSContainerPanelStyle, "Container Panel")            \
  S(cxSKeyboardStatePanelStyle, "Keyboard State Panel")   \
  S(cxSStateIndicatorPanelStyle, "State Indicator Panel") \
  S(cxSToolbarPanelStyle, "Toolbar Panel")

STATUS_BAR_STRINGS(RESOURCE_STRING)
