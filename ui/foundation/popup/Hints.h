#pragma once

#include "TApplication.h"
#include "THintWindow.h"

// For controls that show hints of their own through the application's hint machinery.

// Fills the hint's description and asks Application()->OnShowHint, which may change it or say no.
// Makes the window that the answer wants, and the rectangle that the text takes in it. Without the
// event there is nothing to ask: the window and the rectangle stay the caller's.
bool CalculateHintInfo(THintInfo& info, THintWindow*& window, TControl* control, void* data,
                       TRect& rect, const std::string& hint);
