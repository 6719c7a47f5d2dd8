#pragma once

#include "EditorsExtendedUnits.h"
#include "EditorsTest.h"

// A test with extended editors on forms.
class ExtendedEditorsTest : public EditorsTest {
 protected:
  void SetUp() override {
    EditorsTest::SetUp();
    extendedUnits_.emplace(EditorsExtendedUnits());
  }
  void TearDown() override {
    while (Screen()->FormCount() > 0) Free(Screen()->Forms(0));
    extendedUnits_.reset();
    EditorsTest::TearDown();
  }

 private:
  std::optional<UnitRun> extendedUnits_;
};
