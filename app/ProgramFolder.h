#pragma once

#include "TFileName.h"

// Where the user's files lie: beside the program. Ends in a slash.
TFileName ProgramFolder();
void SetProgramFolder(const TFileName& value);
