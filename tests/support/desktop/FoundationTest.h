#pragma once

#include <optional>

#include "FoundationUnits.h"

// A test during which the component library's foundation runs, on a base that gives it a desktop:
//   class MyTest : public FoundationTest<DesktopTest> {
template <class Base>
class FoundationTest : public Base {
 protected:
  void SetUp() override {
    Base::SetUp();
    units_.emplace(FoundationUnits());
  }
  void TearDown() override {
    units_.reset();
    Base::TearDown();
  }

  std::optional<UnitRun> units_;
};
