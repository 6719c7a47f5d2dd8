#include <unistd.h>

#include <chrono>
#include <functional>

#include "Files.h"
#include "ReferencePicture.h"
#include "TestDesktop.h"
#include "TestFolder.h"

namespace {

class OwnProgramTest : public testing::Test {
 protected:
  static bool Await(const std::function<bool()>& done) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    while (!done()) {
      if (std::chrono::steady_clock::now() > end) return false;
      usleep(20'000);
    }
    return true;
  }

  void Start(const std::string& file, const std::string& caption) {
    setenv("XDG_CONFIG_HOME", folder.Path().c_str(), 1);
    program = ChildProcess({PROGRAMS "/" + file});
    window = WindowOf(caption);
    ASSERT_TRUE(window);
  }
  ::Window WindowOf(const std::string& caption) {
    ::Window found = 0;
    Await([&] {
      const std::string ids =
          Shell("xdotool search --onlyvisible --name '^" + caption + "$' 2>/dev/null || true");
      found = std::strtoul(ids.c_str(), nullptr, 10);
      return found != 0;
    });
    return found;
  }
  void Drag(TPoint from, TPoint to) {
    const TRect place = desktop.PlaceOf(window);
    const auto at = [&](TPoint point) {
      return " mousemove " + std::to_string(place.Left + point.X) + " " +
             std::to_string(place.Top + point.Y) + " sleep 0.1";
    };
    Shell("xdotool" + at(from) + " mousedown 1" + at({from.X + 9, from.Y + 9}) + at(to) +
          " mouseup 1" + at({200, 100}));
  }
  void Close() {
    Shell("xdotool key alt+F4");
    EXPECT_EQ(program.Wait(), 0);
  }

  // With its frame.
  testing::AssertionResult Looks(const std::string& file) {
    testing::AssertionResult result = testing::AssertionSuccess();
    if (std::getenv("UPDATE_PICTURES")) sleep(1);
    Await([&] {
      TRect place = desktop.PlaceOf(window);
      place = {place.Left - 1, place.Top - 20, place.Right + 1, place.Bottom + 6};
      PixelImage picture(place.Width(), place.Height(), 24);
      picture.pixels = desktop.Screenshot(place);
      result = MatchesPicture(picture, file);
      return bool(result);
    });
    return result;
  }

  const TestFolder folder;
  TestDesktop desktop;
  ChildProcess program;
  ::Window window = 0;
};

}  // namespace

TEST_F(OwnProgramTest, LooksAsItsPageShowsAndKeepsItsToolbars) {
  Start("notes-here/notes", "Notes");
  EXPECT_TRUE(Looks("../docs/your-own-program.png"));
  Drag({7, 12}, {200, 235});
  EXPECT_TRUE(Looks("own-program/moved.png"));
  Close();
  Start("notes-here/notes", "Notes");
  EXPECT_TRUE(Looks("own-program/moved.png"));
}

// Each page begins with a program that works as it stands.
TEST_F(OwnProgramTest, EachPageShowsWhatItsProgramDoes) {
  Start("forms-and-dialogs", "People");
  Shell("xdotool key alt+a");
  ASSERT_TRUE(WindowOf("Person"));
  Shell("xdotool type Anna");
  EXPECT_TRUE(Looks("../docs/forms-and-dialogs.png"));
  Shell("xdotool key Return");
  Close();

  Start("lists-and-grids", "Tasks");
  Shell("xdotool mousemove 60 32 click 1 mousemove 230 32 click 1 mousemove 300 180");
  EXPECT_TRUE(Looks("../docs/lists-and-grids.png"));
  Close();

  Start("toolbars-menus-ribbon", "Pad");
  EXPECT_TRUE(Looks("../docs/toolbars-menus-ribbon.png"));
  Close();

  Start("charts", "Plot");
  EXPECT_TRUE(Looks("../docs/charts.png"));
  Close();

  Start("texts-and-languages", "Greeting");
  Shell("xdotool key alt+d mousemove 166 101 click 1 mousemove 190 60");
  EXPECT_TRUE(Looks("../docs/texts-and-languages.png"));
  Close();
}

TEST_F(OwnProgramTest, ALogoutSavesWhatWasTyped) {
  ASSERT_EQ(chdir(folder.Path().c_str()), 0);
  Shell("setxkbmap de");
  Start("saving-and-closing", "Diary");
  Shell("xdotool type 'Schöner Tag'");
  EXPECT_TRUE(Looks("../docs/saving-and-closing.png"));
  program.Send(SIGTERM);
  program.Wait();
  EXPECT_EQ(ReadFile("diary.txt"), "Schöner Tag");
}
