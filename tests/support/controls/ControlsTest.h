#pragma once

#include "ControlUnits.h"
#include "DesktopTest.h"
#include "TApplication.h"
#include "TCustomForm.h"
#include "Units.h"

// A test with forms and controls. An exception that reaches the application fails it, unless the
// test expects errors and reads them from `errors`.
class ControlsTest : public DesktopTest {
 protected:
  void SetUp() override;
  void TearDown() override;

  // A shown form of this client size at (100, 100).
  TForm* MakeForm(int width, int height);
  // Clicks the middle of a control, like a user.
  void Click(TControl* control, int button = 1);
  TPoint Middle(TControl* control);
  // What the form shows, for picture sheets.
  PixelImage Picture(TCustomForm* form);

  bool expectErrors = false;
  std::vector<std::string> errors;

 private:
  class Listener;
  std::unique_ptr<UnitRun> units_;
  Listener* listener_ = nullptr;
};
