#pragma once

#include "EditorsExtendedUnits.h"
#include "EditorsTest.h"
#include "UiControlUnits.h"

// A test with extended editors on forms.
class ExtendedEditorsTest : public EditorsTest {
 protected:
  void SetUp() override {
    EditorsTest::SetUp();
    extendedUnits_.emplace(
        std::initializer_list<std::span<const Unit>>{UiControlUnits(), EditorsExtendedUnits()});
  }
  void TearDown() override {
    while (Screen()->FormCount() > 0) Free(Screen()->Forms(0));
    extendedUnits_.reset();
    EditorsTest::TearDown();
  }

 private:
  std::optional<UnitRun> extendedUnits_;
};
