#pragma once

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "Desktop.h"
#include "Input.h"
#include "TApplication.h"
#include "TestDesktop.h"
#include "Units.h"
#include "WaitFor.h"

// Forms on a real desktop, worked by a real mouse and real keys. Tests link test_controls, too.
class TestOnX11 : public testing::Test {
 protected:
  explicit TestOnX11(const UnitList& units) : units_(units) {}
  ~TestOnX11() override { Application()->DestroyComponents(); }

  // Until nothing more comes.
  void Wait() { desktop.Settle(*GetDisplay(), &HandleWaitingMessages); }
  // The steps of a hand, as xdotool takes them.
  static void Hand(const std::string& steps) { Shell("xdotool " + steps); }
  void Do(const std::string& steps) {
    Hand(steps);
    Wait();
  }
  // With time between the steps: the program follows in a loop of its own, which the release ends.
  static void DragThrough(TPoint from, TPoint to) {
    const TPoint middle{(from.X + to.X) / 2, (from.Y + to.Y) / 2};
    std::atomic<bool> isReleased = false;
    std::thread hand([&] {
      Hand(To(from) + "mousedown 1 sleep 0.1" + To(middle) + "sleep 0.1" + To(to) +
           "sleep 0.3 mouseup 1");
      isReleased = true;
    });
    EXPECT_TRUE(WaitFor([&] { return isReleased.load() && !GetCapture(); }));
    hand.join();
  }
  static std::string To(TPoint screen) {
    return " mousemove -- " + std::to_string(screen.X) + " " + std::to_string(screen.Y) + " ";
  }

  TestDesktop desktop;

 private:
  struct OpenDisplayOnX11 {
    OpenDisplayOnX11() {
      std::string error;
      OpenDisplay(MakeX11Display(error));
    }
    ~OpenDisplayOnX11() { CloseDisplay(); }
  };
  const OpenDisplayOnX11 display_;
  const UnitRun units_;
};
