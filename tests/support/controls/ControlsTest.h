#pragma once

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
  TPoint Middle(TControl* control);

  // The user's hands. Each ends when the application has handled it.
  void Click(TControl* control, int button = 1);  // in its middle
  void ClickAt(TPoint screen, const DeviceModifiers& held = {});
  void ClickAt(TControl* control, int x, int y, const DeviceModifiers& held = {});
  void Drag(TPoint from, TPoint to);
  void Type(std::u16string_view text);
  // Keys as a text: letters are typed; <…> holds a key's name, after ^ for Ctrl, + for Shift and %
  // for Alt: "abc<^+left>".
  void Press(std::string_view keys);

  // What the form shows, for picture sheets.
  PixelImage Picture(TWinControl* control);

  bool expectErrors = false;
  std::vector<std::string> errors;

 private:
  class Listener;
  std::unique_ptr<UnitRun> units_;
  Listener* listener_ = nullptr;
};
