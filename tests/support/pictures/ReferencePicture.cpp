#include "ReferencePicture.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace {

void Write(const std::filesystem::path& path, const PixelImage& picture) {
  std::filesystem::create_directories(path.parent_path());
  std::ofstream(path, std::ios::binary) << EncodePng(picture);
}

std::string Read(const std::filesystem::path& path) {
  std::ostringstream bytes;
  bytes << std::ifstream(path, std::ios::binary).rdbuf();
  return bytes.str();
}

bool AreClose(std::uint32_t a, std::uint32_t b, int tolerance) {
  for (int shift = 0; shift < 24; shift += 8)
    if (std::abs(static_cast<int>(a >> shift & 255) - static_cast<int>(b >> shift & 255)) >
        tolerance)
      return false;
  return true;
}

}  // namespace

testing::AssertionResult MatchesPicture(const PixelImage& picture, const std::string& file,
                                        int tolerance) {
  const std::filesystem::path reference = std::filesystem::path(TESTS_DIR) / file;
  if (std::getenv("UPDATE_PICTURES")) {
    Write(reference, picture);
    return testing::AssertionSuccess();
  }
  const std::filesystem::path output = std::filesystem::path(OUTPUT_DIR) / file;
  const auto failure = [&] {
    Write(output, picture);
    return testing::AssertionFailure() << output.string() << " differs from " << file << ": ";
  };

  const std::string bytes = Read(reference);
  if (bytes.empty()) return failure() << "there is no such file";
  const PixelImage expected = DecodePng(bytes);
  if (expected.width != picture.width || expected.height != picture.height)
    return failure() << "it should be " << expected.width << " by " << expected.height;
  int different = 0;
  TRect area;
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x)
      if (!AreClose(picture.Row(y)[x], expected.Row(y)[x], tolerance)) {
        ++different;
        UnionRect(area, area, Bounds(x, y, 1, 1));
      }
  if (!different) return testing::AssertionSuccess();
  return failure() << different << " pixels between (" << area.Left << ", " << area.Top << ") and ("
                   << area.Right << ", " << area.Bottom << ")";
}
