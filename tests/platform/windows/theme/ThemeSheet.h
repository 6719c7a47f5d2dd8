#pragma once

#include "PictureFiles.h"

// Every part of the theme in every state, on the ground that it usually has.
PixelImage DrawThemeSheet();
