#pragma once

#include <gtest/gtest.h>

#include "Desktop.h"
#include "ExpectedExceptions.h"
#include "MessageLoop.h"
#include "OffscreenDisplay.h"

// A test on a desktop of its own. Its windows end with it.
class DesktopTest : public testing::Test {
 protected:
  OffscreenDisplay& display() { return *static_cast<OffscreenDisplay*>(GetDisplay()); }

  void SetUp() override { OpenDisplay(std::make_unique<OffscreenDisplay>()); }
  void TearDown() override { CloseDisplay(); }
};

// Handles everything that waits: posted messages, input, paint and timers that are due. False when
// there was nothing.
bool ProcessMessages();
