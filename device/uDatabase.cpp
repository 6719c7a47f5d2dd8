#include "uDatabase.h"

#include <algorithm>

#include "Files.h"

std::array<SatelliteRecord, 32> DatabaseImage;
std::array<SpectrumRecord, 8> SpectrumImage;

namespace {

template <class Image>
void Load(const TFileName& name, Image& image) {
  Image whole;
  FileReader(name).Read(&whole, sizeof whole);
  image = whole;
}

template <class Image>
void Save(const TFileName& name, const Image& image) {
  WriteFile(name, {reinterpret_cast<const char*>(&image), sizeof image});
}

}  // namespace

std::string NameToString(const NameField& field) {
  return {field.begin(), std::ranges::find(field, '\0')};
}

void StringToName(std::string_view text, NameField& field) {
  field = {};
  std::ranges::copy(text.substr(0, field.size() - 1), field.begin());
}

void LoadDatabaseFile(const TFileName& name) {
  Load(name, DatabaseImage);
}

void SaveDatabaseFile(const TFileName& name) {
  Save(name, DatabaseImage);
}

void LoadSpectrumFile(const TFileName& name) {
  Load(name, SpectrumImage);
}

void SaveSpectrumFile(const TFileName& name) {
  Save(name, SpectrumImage);
}
