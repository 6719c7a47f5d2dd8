#pragma once

#include <vector>

#include "DisplayDevice.h"
#include "X11Connection.h"

// The primary one first; their work areas are what the desktop's panels leave.
std::vector<DeviceMonitor> FindX11Monitors(X11Connection& connection);
