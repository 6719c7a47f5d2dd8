#pragma once

#include "DataUnits.h"
#include "DesktopTest.h"
#include "FormatSettings.h"
#include "FoundationTest.h"
#include "Messages.h"
#include "SystemInfo.h"
#include "TcxFormatController.h"
#include "Text.h"

// A test with the format controller, which hears of a locale as it would of a new setting.
class FormatsTest : public FoundationTest<DesktopTest> {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    dataUnits_.emplace(DataUnits());
  }
  void TearDown() override {
    dataUnits_.reset();
    locale_.reset();
    FoundationTest::TearDown();
  }

  void SetLocale(const char* name) {
    locale_.reset();
    locale_.emplace(name);
    TellSettingsChanged();
  }
  static void TellSettingsChanged(const char* section = "intl") {
    SendMessage(GetFormatController()->HiddenWindow(), WM_SETTINGCHANGE, 0,
                reinterpret_cast<LPARAM>(section));
  }

 private:
  std::optional<UnitRun> dataUnits_;
  std::optional<ScopedSystem> locale_;
};
