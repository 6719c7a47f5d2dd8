#include "uDatabase.h"

#include <algorithm>

std::array<SatelliteRecord, 32> DatabaseImage;
std::array<SpectrumRecord, 8> SpectrumImage;

std::string NameToString(const NameField& field) {
  return {field.begin(), std::ranges::find(field, '\0')};
}

void StringToName(std::string_view text, NameField& field) {
  field = {};
  std::ranges::copy(text.substr(0, field.size() - 1), field.begin());
}
