#include "ThemeManager.h"

#include "DesktopTest.h"
#include "FoundationUnits.h"
#include "Messages.h"

namespace {

struct TListener : TObject {
  int changes = 0;
  void Changed() { ++changes; }
};

using ThemeManagerTest = DesktopTest;

TEST_F(ThemeManagerTest, OpensAClassByItsOrAnotherName) {
  const UnitRun units(FoundationUnits());
  const HTHEME edit = OpenThemeData("Edit"), combo = OpenThemeData("ComboBox");
  EXPECT_EQ(CachedThemeHandle(tcEdit), edit);
  EXPECT_EQ(CachedThemeHandle(tcEdit, "combobox"), combo);
  EXPECT_EQ(CachedThemeHandle(tcEdit), combo);
  BroadcastMessage(WM_THEMECHANGED);
  EXPECT_EQ(CachedThemeHandle(tcEdit), combo);
  EXPECT_EQ(CachedThemeHandle(tcEdit, "No such class"), nullptr);
  EXPECT_EQ(CachedThemeHandle(tcEdit), edit);

  EXPECT_TRUE(ThemesAvailableFor({tcEdit, tcScrollBar, tcWindow}));
  EXPECT_FALSE(ThemesAvailableFor({tcEdit, tcTrayNotify}));
}

TEST_F(ThemeManagerTest, TellsItsListenersOfChanges) {
  const UnitRun units(FoundationUnits());
  const auto listener = MakeOwned<TListener>();
  const auto event = Event<void()>::Of<&TListener::Changed>(listener.get());
  const auto first = MakeOwned<TdxThemeChangedNotificator>();
  first->OnThemeChanged = event;
  {
    const auto second = MakeOwned<TdxThemeChangedNotificator>();
    second->OnThemeChanged = event;
    BroadcastMessage(WM_THEMECHANGED);
    EXPECT_EQ(listener->changes, 2);
  }
  BroadcastMessage(WM_SYSCOLORCHANGE);
  EXPECT_EQ(listener->changes, 3);
}

TEST_F(ThemeManagerTest, NothingIsAvailableWithoutThemes) {
  {
    SystemInfo system = System();
    system.hasThemes = false;
    const ScopedSystem without(system);
    const UnitRun units(FoundationUnits());
    EXPECT_FALSE(ThemesAvailableFor());
    EXPECT_EQ(CachedThemeHandle(tcButton), nullptr);
  }
  EXPECT_FALSE(ThemesAvailableFor()) << "the unit has stopped";
}

TEST(Composition, NeedsASystemThatKnowsIt) {
  SystemInfo system = System();
  EXPECT_FALSE(DesktopCompositionEnabled());
  system.hasComposition = true;
  {
    const ScopedSystem composed(system);
    EXPECT_TRUE(DesktopCompositionEnabled());
  }
  system.majorVersion = 5;
  const ScopedSystem old(system);
  EXPECT_FALSE(DesktopCompositionEnabled());
}

}  // namespace
