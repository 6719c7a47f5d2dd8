#pragma once

// Dates for those who show, edit and step through them.
#include "CalendarText.h"
#include "DateArithmetic.h"
#include "LocaleDateText.h"
#include "SmartDate.h"
#include "TcxCustomCalendarTable.h"
