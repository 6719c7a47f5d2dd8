#pragma once

#include "Event.h"

class TSeamsForm;

// A handler for events of this signature that calls the form's `Hear`; without function for one
// that has no entry in EventHearing.cpp.
MethodValue HearingOf(const char* signature, TSeamsForm* form);
