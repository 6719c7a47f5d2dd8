#pragma once

#include "PictureFiles.h"

// Lines, figures, gradients, pictures and clips as GDI+ draws them, once with and once without
// smoothing.
PixelImage DrawGdiPlusSheet();
