#include "ChartSettings.h"

#include <numeric>

#include "TList.h"
#include "UserSettings.h"

namespace {

constexpr char kSettingsKey[] = "Software\\VX72LT\\Chart\\Editor";

}  // namespace

int ReadChartSettingInteger(const std::string& name, int fallback) {
  return UserSettings::Instance().ReadInteger(kSettingsKey, name).value_or(fallback);
}

std::string ReadChartSettingString(const std::string& name, const std::string& fallback) {
  return UserSettings::Instance().ReadString(kSettingsKey, name).value_or(fallback);
}

void SortByCallbacks(int first, int last, const std::function<int(int, int)>& compare,
                     const std::function<void(int, int)>& swap) {
  if (first >= last) return;
  // First which one goes where, then each is brought there: nothing moves while it is compared.
  const auto count = static_cast<std::size_t>(last - first) + 1;
  std::vector<std::size_t> wanted(count);
  std::iota(wanted.begin(), wanted.end(), 0);
  const auto position = [first](std::size_t place) { return first + static_cast<int>(place); };
  SafeSort(wanted.data(), 0, static_cast<int>(count),
           [&](std::size_t a, std::size_t b) { return compare(position(a), position(b)); });
  std::vector<std::size_t> placeOf(count);  // of each by where it was at first, and the reverse
  std::iota(placeOf.begin(), placeOf.end(), 0);
  std::vector<std::size_t> itemAt = placeOf;
  for (std::size_t place = 0; place < count; ++place) {
    const std::size_t from = placeOf[wanted[place]];
    if (from == place) continue;
    swap(position(place), position(from));
    std::swap(itemAt[place], itemAt[from]);
    placeOf[itemAt[from]] = from;
  }
}
