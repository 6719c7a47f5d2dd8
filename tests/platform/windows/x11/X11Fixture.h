#pragma once

#include <gmock/gmock.h>

#include "TestDesktop.h"

// The real display device, and what it reports.

constexpr const char* kText = "text/plain;charset=utf-8";

inline std::unique_ptr<DisplayDevice> OpenDisplay() {
  std::string error;
  std::unique_ptr<DisplayDevice> device = MakeX11Display(error);
  if (!device) throw std::runtime_error(error);
  return device;
}

class X11Test : public testing::Test {
 protected:
  static void SetUpTestSuite() { desktop = new TestDesktop(); }
  static void TearDownTestSuite() { delete std::exchange(desktop, nullptr); }
  // The windows of the last test have gone; new ones have the same numbers.
  void SetUp() override { desktop->AskManager(); }

  DeviceWindow Add(const std::string& name, const DeviceWindowKind& kind, const TRect& client,
                   bool activate = true) {
    const DeviceWindow window = device->MakeWindow(kind, client);
    log.names.emplace_back(window, name);
    device->Show(window, activate);
    EXPECT_TRUE(!activate || kind.popup || log.WaitFor("focus " + name));
    log.Settle();
    log.Take();
    return window;
  }
  DeviceWindow AddMain() { return Add("main", {}, Bounds(100, 100, 300, 200)); }

  static inline TestDesktop* desktop = nullptr;
  std::unique_ptr<DisplayDevice> device = OpenDisplay();
  EventLog log{*device};
};
