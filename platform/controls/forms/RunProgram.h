#pragma once

#include "Units.h"

// What a program's `main` does: opens the user's desktop, starts the units, lets `start` make the
// forms and loops until the main one closes. Answers the exit code. A logout, Ctrl+C or `kill`
// closes the main form without questions.
int RunProgram(const UnitList& units, void (*start)());
