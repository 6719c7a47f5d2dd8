#pragma once

#include "DesktopTest.h"
#include "FoundationTest.h"
#include "RibbonUnits.h"
#include "TdxBarSkinManager.h"
#include "TdxCustomRibbonSkin.h"

// A test that runs with each colour scheme.
class RibbonSkinTest : public FoundationTest<DesktopTest>,
                       public testing::WithParamInterface<const char*> {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    ribbonUnits_.emplace(RibbonUnits());
  }
  void TearDown() override {
    ribbonUnits_.reset();
    FoundationTest::TearDown();
  }
  TdxCustomRibbonSkin* Skin() const {
    return Cast<TdxCustomRibbonSkin>(BarSkinManager()->FindSkin(GetParam()));
  }

 private:
  std::optional<UnitRun> ribbonUnits_;
};
