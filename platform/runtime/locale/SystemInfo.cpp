#include "SystemInfo.h"

#include <cerrno>
#include <cstdlib>

#include "FormatSettings.h"

namespace {

std::string Variable(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}

// Numbers and dates follow the regional setting where it differs from the language.
std::string UserLocale() {
  for (const char* variable : {"LC_ALL", "LC_TIME", "LANG"}) {
    const std::string value = Variable(variable);
    if (value.empty()) continue;
    const std::string name = value.substr(0, value.find_first_of(".@"));
    return name == "C" || name == "POSIX" ? "en_US" : name;
  }
  return "en_US";
}

std::string SettingsFolder() {
  // Only an absolute one counts.
  const std::string config = Variable("XDG_CONFIG_HOME");
  return (config.starts_with('/') ? config : Variable("HOME") + "/.config") + "/" +
         program_invocation_short_name;
}

SystemInfo& Current() {
  static SystemInfo info{.locale = UserLocale(),
                         .settingsFolder = SettingsFolder(),
                         .hasWindowAnimation = true};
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
