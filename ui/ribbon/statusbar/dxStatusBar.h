#pragma once

// Status bars with their panels, for their users.
#include "TdxCustomStatusBar.h"
#include "TdxRibbonStatusBar.h"
#include "TdxStatusBarContainerPanelStyle.h"
#include "TdxStatusBarKeyboardStatePanelStyle.h"
#include "TdxStatusBarPainter.h"
#include "TdxStatusBarStateIndicatorPanelStyle.h"
#include "TdxStatusBarTextPanelStyle.h"
#include "TdxStatusBarToolbarPanelStyle.h"
