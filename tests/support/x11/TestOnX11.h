#pragma once

#include <gtest/gtest.h>

#include "Desktop.h"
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
  static std::string To(TPoint screen) {
    return " mousemove " + std::to_string(screen.X) + " " + std::to_string(screen.Y) + " ";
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
