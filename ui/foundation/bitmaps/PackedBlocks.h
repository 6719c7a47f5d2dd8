#pragma once

#include <string>
#include <string_view>

// Runs of equal blocks of a fixed size, as compressed bitmaps are stored. Bytes at the end that
// fill no block are left out.
std::string PackBlocks(std::string_view bytes, std::size_t blockSize);
// Ends where the packets end, also in the middle of one.
std::string UnpackBlocks(std::string_view packets, std::size_t blockSize);
