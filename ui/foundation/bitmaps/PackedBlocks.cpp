#include "PackedBlocks.h"

namespace {

// A packet is this byte with the number of blocks, then either that many blocks, or one that stands
// for all.
constexpr std::size_t kMostBlocks = 125;
constexpr unsigned char kLiteral = 0x80;

}  // namespace

std::string PackBlocks(std::string_view bytes, std::size_t blockSize) {
  const std::size_t blocks = bytes.size() / blockSize;
  const auto block = [&](std::size_t i) { return bytes.substr(i * blockSize, blockSize); };
  const auto equalsNext = [&](std::size_t i) { return block(i) == block(i + 1); };
  std::string packets;
  for (std::size_t start = 0; start < blocks;) {
    const bool repeats = start + 1 < blocks && equalsNext(start);
    std::size_t last = start;
    while (last + 1 < blocks && last - start + 1 < kMostBlocks && equalsNext(last) == repeats)
      ++last;
    // The block before an equal one begins the next run.
    const bool meetsRun =
        !repeats && last > start && last - start + 1 < kMostBlocks && last + 1 < blocks;
    const std::size_t count = last - start + (meetsRun ? 0 : 1);
    packets.push_back(static_cast<char>(count | (repeats ? 0 : kLiteral)));
    packets += bytes.substr(start * blockSize, (repeats ? 1 : count) * blockSize);
    start += count;
  }
  return packets;
}

std::string UnpackBlocks(std::string_view packets, std::size_t blockSize) {
  std::string bytes;
  while (!packets.empty()) {
    const auto control = static_cast<unsigned char>(packets.front());
    const std::size_t count = control & ~kLiteral & 0xFFu;
    packets.remove_prefix(1);
    const std::string_view blocks = packets.substr(0, (control & kLiteral ? count : 1) * blockSize);
    if (control & kLiteral)
      bytes += blocks;
    else
      for (std::size_t i = 0; i < count; ++i) bytes += blocks;
    packets.remove_prefix(blocks.size());
  }
  return bytes;
}
