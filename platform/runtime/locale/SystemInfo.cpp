#include "SystemInfo.h"

#include <cstdlib>

#include "FormatSettings.h"

namespace {

// Numbers and dates follow the regional setting where it differs from the language.
std::string UserLocale() {
  for (const char* variable : {"LC_ALL", "LC_TIME", "LANG"}) {
    const char* value = std::getenv(variable);
    if (!value || !*value) continue;
    const std::string name = std::string(value).substr(0, std::string(value).find_first_of(".@"));
    return name == "C" || name == "POSIX" ? "en_US" : name;
  }
  return "en_US";
}

SystemInfo& Current() {
  static SystemInfo info{.locale = UserLocale()};
  return info;
}

SystemInfo WithLocale(const char* locale) {
  SystemInfo info = System();
  info.locale = locale;
  return info;
}

}  // namespace

const SystemInfo& System() {
  return Current();
}

struct ScopedSystem::Saved {
  SystemInfo info;
  TFormatSettings formats;
};

ScopedSystem::ScopedSystem(SystemInfo info) : saved_(new Saved{System(), FormatSettings()}) {
  const bool sameLocale = info.locale == System().locale;
  Current() = std::move(info);
  if (!sameLocale) FormatSettings() = LocaleFormatSettings();
}

ScopedSystem::ScopedSystem(const char* locale) : ScopedSystem(WithLocale(locale)) {}

ScopedSystem::~ScopedSystem() {
  Current() = std::move(saved_->info);
  FormatSettings() = std::move(saved_->formats);
}
