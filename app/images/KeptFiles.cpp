#include "KeptFiles.h"

#include <filesystem>
#include <utility>

#include "Files.h"
#include "ProgramFolder.h"

namespace {

std::vector<std::string> news;

bool Holds(const TFileName& name, const std::string& bytes) {
  try {
    return ReadFile(name) == bytes;
  } catch (const EInOutError&) {
    return false;
  }
}

// The first place that is free or `isAsGood`.
template <class Test>
TFileName FindPlace(const TFileName& name, Test isAsGood) {
  const TFileName stem = ProgramFolder() + ChangeFileExt(name, "");
  TFileName kept = ProgramFolder() + name;
  for (int number = 2; FileExists(kept) && !isAsGood(kept); ++number)
    kept = stem + " " + std::to_string(number) + ExtractFileExt(name);
  return kept;
}

}  // namespace

TFileName KeepBytes(const TFileName& name, const std::string& bytes) {
  const auto holdsThem = [&](const TFileName& file) { return Holds(file, bytes); };
  const TFileName kept = FindPlace(name, holdsThem);
  if (!holdsThem(kept)) WriteFile(kept, bytes);
  return kept;
}

TFileName KeepUnreadable(const TFileName& name, const TFileName& file) {
  const TFileName kept = FindPlace(name, [](const TFileName&) { return false; });
  std::error_code error;
  std::filesystem::rename((ProgramFolder() + file).Bytes(), kept.Bytes(), error);
  if (error) throw EInOutError("The old " + file.Text() + " cannot be kept", error.value());
  return kept;
}

void AddNews(const std::string& sentence) {
  news.push_back(sentence);
}

std::vector<std::string> TakeNews() {
  return std::exchange(news, {});
}
