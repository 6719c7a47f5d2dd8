#pragma once

#include <gtest/gtest.h>

#include <string>

#include "PictureFiles.h"

// Compares with a PNG that is kept beside the tests ("platform/windows/theme/theme.png"); each
// channel may differ a little. What does not match is written to build/…/pictures. When the new one
// is right, run the test with UPDATE_PICTURES=1, look at the file and commit it.
testing::AssertionResult MatchesPicture(const PixelImage& picture, const std::string& file,
                                        int tolerance = 6);
