#pragma once

// The colour schemes of a ribbon.
#include "RibbonSchemes.h"
#include "dxBarSkin.h"
