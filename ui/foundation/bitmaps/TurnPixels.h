#pragma once

#include <cstdint>

enum TcxRotation : std::uint8_t { raNone, raCounterclockwise, raClockwise, raHalfTurn };

// Copies a picture turned by quarters, and then, on request, mirrored top to bottom. Turned by a
// quarter it is `height` wide and `width` high. Rows lie top first and without gaps.
void TurnPixels(const std::uint32_t* from, int width, int height, TcxRotation rotation, bool mirror,
                std::uint32_t* to);
