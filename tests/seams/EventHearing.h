#pragma once

#include "Published.h"

class TSeamsForm;

// A handler for this event that calls the form's `Hear`.
MethodValue HearingOf(const Published& event, TSeamsForm* form);
