#pragma once

#include <memory>
#include <string>

// The system as the program is told it is. Every layer asks here and nowhere else, so that a test
// can report another one and the code for it runs too.
struct SystemInfo {
  bool isNt = true;  // false: the 9x family
  int majorVersion = 6;
  int minorVersion = 2;

  // The user's locale as ICU writes it: "tr_TR".
  std::string locale;

  // Where the user's settings are kept, as the file system names it.
  std::string settingsFolder;

  // Optional libraries and entries.
  bool hasThemes = true;  // visual styles and buffered painting
  std::string themeFile = "VX72LT";
  std::string themeColor = "Calm";  // its colour scheme
  bool hasComposition = false;      // composited desktop with glass frames
  bool hasGdiPlus = true;
  bool hasImageBlending = true;
  bool hasLayeredWindows = true;
  bool hasLayeredUpdate = true;  // layered windows with an alpha value for each pixel
  bool hasWindowAnimation = false;
  bool hasCalendarInfo = true;

  bool IsAtLeast(int major, int minor) const {
    return majorVersion > major || (majorVersion == major && minorVersion >= minor);
  }
};

const SystemInfo& System();

// Reports another system until the scope ends; for tests. The format settings follow its locale.
//
//   SystemInfo old = System();
//   old.majorVersion = 5;
//   const ScopedSystem scope(old);
class [[nodiscard]] ScopedSystem {
 public:
  explicit ScopedSystem(SystemInfo info);
  // The same system in another locale.
  explicit ScopedSystem(const char* locale);
  ~ScopedSystem();
  ScopedSystem(const ScopedSystem&) = delete;
  ScopedSystem& operator=(const ScopedSystem&) = delete;

 private:
  struct Saved;
  std::unique_ptr<Saved> saved_;
};
