#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <set>
#include <string>

#include "PictureFiles.h"
#include "TestDesktop.h"
#include "TestFolder.h"

constexpr const char* kMainTitle = "VX72LT - Upload / Download Software";

// A person at the program: sees the screen, has a mouse and a keyboard. Program, files and meter
// live in a folder of their own.
class RealProgram : public testing::Test {
 protected:
  static void SetUpTestSuite();
  static void TearDownTestSuite();
  void SetUp() override;
  void TearDown() override;

  void PlugMeter(const std::vector<std::string>& options = {});
  // Up to the answered question whether the meter is ready. A command may stand before the program.
  void Start(std::vector<std::string> command = {});
  // Clicks "Exit" and waits for the end; the program's exit code.
  int Exit();
  // The system asks it to end; its exit code.
  int End(int signal);

  // In the main window's client area.
  void Click(int x, int y);
  void Drag(TPoint from, TPoint to);
  void Type(const std::string& text);
  void Key(const std::string& name);
  // Until a window of exactly this title has the keyboard.
  ::Window AwaitWindow(const std::string& title);
  // The splash stands before the middle of the main window.
  void AwaitSplashEnd();
  // A command, with the question that comes before it. The status is the command's by then.
  void Command(int x);
  // Until the meter holds this, or a minute has passed. The status may still be the one from before
  // the command.
  void AwaitMeter(const std::string& memory);
  void AwaitOtherMeter(const std::string& memory);
  // Until the status text, or the device line, looks like this picture.
  void AwaitStatus(const std::string& picture) { AwaitPicture(picture, 0, 211); }
  void AwaitDevice(const std::string& picture) { AwaitPicture(picture, 364, 537); }

  std::string File(const std::string& name) const;
  // One that a dialog has named: that closes before it is written.
  std::string AwaitFile(const std::string& name) const;
  std::string Meter() const { return File("meter.bin"); }

  const TestFolder ownFolder;
  const std::filesystem::path& folder = ownFolder.Path();

 private:
  void Mouse(const std::string& action, TPoint point);
  void AwaitPicture(const std::string& picture, int left, int right);
  PixelImage StatusLine(int left, int right);

  static inline TestDesktop* desktop = nullptr;
  static inline bool updates = false;  // UPDATE_PICTURES is set
  static inline std::set<std::string> updated;
  ChildProcess meter_;
  ChildProcess program_;
  ::Window window_ = 0;
};

// Where the commands of the main window are.
namespace Button {
constexpr int Load = 40, Save = 112, ReadDB = 192, WriteDB = 264, Firmware = 336, About = 502,
              Exit = 574;
}
