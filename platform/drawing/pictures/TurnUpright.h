#pragma once

#include <string_view>

struct PixelImage;

// A camera stores a photo as it was held, and says in the file how to turn it. Turns it so.
void TurnUpright(PixelImage& photo, std::string_view file);
