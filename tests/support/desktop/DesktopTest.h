#pragma once

#include <gtest/gtest.h>

#include "Desktop.h"
#include "MessageLoop.h"
#include "OffscreenDisplay.h"

// A test on a desktop of its own. Its windows end with it.
class DesktopTest : public testing::Test {
 protected:
  OffscreenDisplay& display() { return *static_cast<OffscreenDisplay*>(GetDisplay()); }

  void SetUp() override { OpenDisplay(std::make_unique<OffscreenDisplay>()); }
  void TearDown() override { CloseDisplay(); }
};

// Handles everything that waits: posted messages, input, paint and timers that are due.
void ProcessMessages();

// What reaches the application's handler from now on is kept here instead of failing the test.
class ExpectedExceptions {
 public:
  ExpectedExceptions();
  ~ExpectedExceptions();
  ExpectedExceptions(const ExpectedExceptions&) = delete;
  ExpectedExceptions& operator=(const ExpectedExceptions&) = delete;

  std::vector<std::string> messages;
};
