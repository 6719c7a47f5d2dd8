#include <unistd.h>

#include <chrono>
#include <functional>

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

  void Start() {
    setenv("XDG_CONFIG_HOME", folder.Path().c_str(), 1);
    program = ChildProcess({PROGRAM});
    ASSERT_TRUE(Await([this] {
      const std::string found = Shell("xdotool search --onlyvisible --name '^Notes$' || true");
      window = std::strtoul(found.c_str(), nullptr, 10);
      return window != 0;
    }));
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
  Start();
  EXPECT_TRUE(Looks("../docs/your-own-program.png"));
  Drag({7, 12}, {200, 235});
  EXPECT_TRUE(Looks("own-program/moved.png"));
  Close();
  Start();
  EXPECT_TRUE(Looks("own-program/moved.png"));
}
