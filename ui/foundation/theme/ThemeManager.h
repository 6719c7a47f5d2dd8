#pragma once

#include "Event.h"
#include "Set.h"
#include "SystemInfo.h"
#include "Theme.h"

// The theme as all controls share it: each class of parts is opened once and opened anew after a
// change of the theme or the system's colours.

enum TdxThemeClass : std::uint8_t {
  tcButton,
  tcClock,
  tcComboBox,
  tcEdit,
  tcExplorerBar,
  tcHeader,
  tcListBox,
  tcListView,
  tcMenu,
  tcPage,
  tcProgress,
  tcRebar,
  tcScrollBar,
  tcSpin,
  tcStartPanel,
  tcStatus,
  tcTab,
  tcTaskBand,
  tcTaskBar,
  tcToolBar,
  tcToolTip,
  tcTrackBar,
  tcTrayNotify,
  tcTreeView,
  tcWindow,
};
using TdxThemeClasses = Set<TdxThemeClass>;

inline bool ThemeLibraryLoaded() {
  return System().hasThemes;
}

// Whether controls can be drawn with the theme at all, and with all of these classes.
bool ThemesAvailableFor(TdxThemeClasses classes = {});
inline bool ThemeAvailable(TdxThemeClass themeClass) {
  return ThemesAvailableFor({themeClass});
}
// Nil when it cannot be opened. Another name than the class's own replaces what was open and stays
// in force.
HTHEME CachedThemeHandle(TdxThemeClass themeClass, std::string_view name = {});

// Whether the theme comes from a file of this name.
bool IsThemeFile(std::string_view name);
// One of the two classic themes, which some looks match by hand.
inline bool IsStandardXPTheme() {
  return IsThemeFile("luna.msstyles") || IsThemeFile("royale.msstyles");
}

// Hears of every change of the theme or the system's colours, after the theme was closed.
class TdxThemeChangedNotificator : public TObject {
  CLASS(TdxThemeChangedNotificator, TObject)
 public:
  Event<void()> OnThemeChanged;

  void Create() override;
  virtual void FireThemeChanged() { OnThemeChanged(); }

 protected:
  void Destroy() override;
};

// Glass frames.
inline bool DesktopCompositionEnabled() {
  return System().IsAtLeast(6, 0) && System().hasComposition;
}

void StartThemeManager();
void StopThemeManager();
