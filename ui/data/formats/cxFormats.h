#pragma once

// The user's formats of dates and money, for those who edit them.
#include "DateTimeMasks.h"
#include "TcxFormatController.h"
