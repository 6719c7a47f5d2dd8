#include "ThemeManager.h"

#include <algorithm>
#include <array>
#include <vector>

#include "Identifier.h"
#include "Listeners.h"
#include "Messages.h"
#include "Surely.h"
#include "TcxMessageWindow.h"
#include "Text.h"

namespace {

constexpr std::string_view kClassNames[] = {
    "Button",     "Clock",      "ComboBox", "Edit",     "ExplorerBar", "Header",    "ListBox",
    "ListView",   "Menu",       "Page",     "Progress", "Rebar",       "ScrollBar", "Spin",
    "StartPanel", "Status",     "Tab",      "TaskBand", "TaskBar",     "ToolBar",   "ToolTip",
    "TrackBar",   "TrayNotify", "TreeView", "Window"};

struct OpenClass {
  HTHEME theme = nullptr;
  std::string name;  // outlives the theme
};
std::array<OpenClass, std::size(kClassNames)> openClasses;
bool themesActive = false;

// Never destroyed: who listens may go later.
auto& ThemeListeners() {
  static auto* const listeners = new Listeners<TdxThemeChangedNotificator*>;
  return *listeners;
}

void CloseAllThemeClasses() {
  for (OpenClass& open : openClasses) open.theme = nullptr;
}

class TdxThemeChangedEventReceiver : public TcxMessageWindow {
  CLASS(TdxThemeChangedEventReceiver, TcxMessageWindow)
 protected:
  void HandleMessage(TMessage& message) override {
    if (message.Msg != WM_THEMECHANGED && message.Msg != WM_SYSCOLORCHANGE)
      return Inherited::HandleMessage(message);
    CloseAllThemeClasses();
    Inherited::HandleMessage(message);
    themesActive = IsThemeActive();
    ThemeListeners().Tell(
        [](auto* listener) { Surely([&] { listener->FireThemeChanged(); }); });
    message.Result = 0;
  }
};

TdxThemeChangedEventReceiver* receiver = nullptr;

}  // namespace

bool ThemesAvailableFor(TdxThemeClasses classes) {
  if (!themesActive || !ThemeLibraryLoaded()) return false;
  for (int i = 0; i < std::ssize(kClassNames); ++i) {
    const auto themeClass = static_cast<TdxThemeClass>(i);
    if (classes.Has(themeClass) && !CachedThemeHandle(themeClass)) return false;
  }
  return true;
}

HTHEME CachedThemeHandle(TdxThemeClass themeClass, std::string_view name) {
  if (!ThemesAvailableFor()) return nullptr;
  OpenClass& open = openClasses[themeClass];
  if (open.theme && (name.empty() || SameIdentifier(name, open.name))) return open.theme;
  if (name.empty()) name = open.name.empty() ? kClassNames[themeClass] : open.name;
  const HTHEME theme = OpenThemeData(name);
  open = {theme, theme ? std::string(name) : std::string()};
  return theme;
}

bool IsThemeFile(std::string_view name) {
  ThemeName theme;
  if (!ThemesAvailableFor() || !GetCurrentThemeName(theme)) return false;
  return SameIdentifier(ToAnsi(theme.file.substr(theme.file.find_last_of(u"\\/") + 1)), name);
}

void TdxThemeChangedNotificator::Create() {
  Inherited::Create();
  ThemeListeners().Add(this);
}

void TdxThemeChangedNotificator::Destroy() {
  ThemeListeners().Remove(this);
}

void StartThemeManager() {
  themesActive = IsThemeActive();
  receiver = New<TdxThemeChangedEventReceiver>();
}

void StopThemeManager() {
  Free(receiver);
  themesActive = false;
  openClasses = {};
}
