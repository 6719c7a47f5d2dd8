#include "DefaultDatabase.h"

#include <algorithm>
#include <cstring>

#include "Exception.h"
#include "uDatabase.h"

namespace {

std::string ImageBytes() {
  return {reinterpret_cast<const char*>(&DatabaseImage), sizeof DatabaseImage};
}

}  // namespace

bool DefaultDatabase::Load() {
  wasTried_ = true;
  seen_ = ImageBytes();
  replaced_.TakeOver();
  try {
    const std::string stored = file_.Read();
    if (stored.size() < sizeof DatabaseImage) return false;
    std::memcpy(&DatabaseImage, stored.data(), sizeof DatabaseImage);
    seen_ = ImageBytes();
    // What a longer file has behind the image would be lost.
    if (stored == seen_) file_.TakeOver(stored);
    return true;
  } catch (const EInOutError&) {
    return false;
  }
}

void DefaultDatabase::Save() {
  if (!wasTried_) return;
  const std::string image = ImageBytes();
  file_.Write(image, image != seen_);
  seen_ = image;
}

bool DefaultDatabase::SaveEdits() {
  if (!wasTried_ || ImageBytes() == seen_) return false;
  try {
    Save();
  } catch (const EInOutError&) {
  }
  return true;
}

void DefaultDatabase::Replace(const std::function<void()>& take) {
  const std::string old = ImageBytes();
  const bool isWorthIt = old != taken_ && !IsDatabaseEmpty();
  take();
  taken_ = ImageBytes();
  if (!isWorthIt || old == taken_) return;
  try {
    replaced_.Write(old);
  } catch (const EInOutError&) {
    // Where nothing can be written, nothing was kept before either.
  }
}

bool IsDatabaseEmpty() {
  const auto* bytes = reinterpret_cast<const std::uint8_t*>(&DatabaseImage);
  return std::all_of(bytes, bytes + sizeof DatabaseImage, [](std::uint8_t b) { return b == 0; });
}
