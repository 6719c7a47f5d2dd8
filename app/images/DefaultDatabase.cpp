#include "DefaultDatabase.h"

#include <algorithm>
#include <cstring>
#include <utility>

#include "Files.h"
#include "KeptFiles.h"
#include "ProgramFolder.h"
#include "uDatabase.h"

namespace {

std::string ImageBytes() {
  return {reinterpret_cast<const char*>(&DatabaseImage), sizeof DatabaseImage};
}

void PutImage(const std::string& bytes) {
  std::memcpy(&DatabaseImage, bytes.data(), sizeof DatabaseImage);
}

void Keep(const std::string& image, bool isNews) {
  const FolderLock lock(ProgramFolder());
  const TFileName kept = KeepBytes("replaced.azb", image);
  if (isNews)
    AddNews("The database that was here before is kept as \"" + kept.Text() + "\".");
}

}  // namespace

bool DefaultDatabase::Load() {
  wasTried_ = true;
  seen_ = ImageBytes();
  try {
    const std::string stored = file_.Read();
    if (stored.size() < sizeof DatabaseImage) return false;
    PutImage(stored);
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
  try {
    file_.Write(image, image != seen_);
    seen_ = image;
  } catch (const EInOutError&) {
    if (image != seen_ && image != taken_ && image != stored_) throw;
  }
}

bool DefaultDatabase::SaveEdits() {
  const std::string image = ImageBytes();
  if (!wasTried_ || image == seen_) return false;
  const bool isEdited = image != tried_;
  tried_ = image;
  try {
    Save();
    isFailureTold_ = false;
  } catch (const EInOutError& error) {
    if (!std::exchange(isFailureTold_, true))
      AddNews("What you edit cannot be saved beside the program: " + error.Message() +
              ".\r\n\r\nPlease keep it in another folder, by \"Save\".");
  }
  return isEdited;
}

bool DefaultDatabase::Replace(const std::function<void()>& take,
                              const std::function<bool(const std::string&)>& mayLose) {
  const std::string old = ImageBytes();
  const bool isWorthIt = old != taken_ && !IsDatabaseEmpty();
  take();
  const std::string taken = ImageBytes();
  if (isWorthIt && old != taken) {
    PutImage(old);  // until it is safe
    const bool isElsewhere = old == stored_;
    try {
      Keep(old, !isElsewhere);
    } catch (const EInOutError& error) {
      if (!isElsewhere && !mayLose(error.Message())) return false;
    }
    PutImage(taken);
  }
  taken_ = taken;
  return true;
}

void DefaultDatabase::IsStored() {
  stored_ = ImageBytes();
  isFailureTold_ = false;
}

bool IsDatabaseEmpty() {
  const auto* bytes = reinterpret_cast<const std::uint8_t*>(&DatabaseImage);
  return std::all_of(bytes, bytes + sizeof DatabaseImage, [](std::uint8_t b) { return b == 0; });
}
