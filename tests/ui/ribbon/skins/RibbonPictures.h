#pragma once

#include "PictureFiles.h"
#include "TdxCustomRibbonSkin.h"

// Every part in every state: as it is on the ribbon's ground, and stretched on a group's.
PixelImage DrawAllParts(TdxCustomRibbonSkin* skin);

// A window with a ribbon, put together from the parts.
PixelImage DrawMockWindow(TdxCustomRibbonSkin* skin);
