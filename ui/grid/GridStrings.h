#pragma once

#include "ResourceStrings.h"

#define GRID_STRINGS(S) S(cxGrid_DeleteRecordsQuestion, "Delete %d records?")
GRID_STRINGS(RESOURCE_STRING)
