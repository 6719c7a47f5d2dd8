#pragma once

#include <optional>

#include "ControlsTest.h"
#include "EditorUnits.h"
#include "TScreen.h"

// A test with editors on forms.
class EditorsTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    editorUnits_.emplace(EditorUnits());
  }
  void TearDown() override {
    // The forms go first: their editors stand on the units.
    while (Screen()->FormCount() > 0) Free(Screen()->Forms(0));
    editorUnits_.reset();
    ControlsTest::TearDown();
  }

 private:
  std::optional<UnitRun> editorUnits_;
};
