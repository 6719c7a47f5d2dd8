#include <optional>

#include "DesktopTest.h"
#include "FoundationUnits.h"
#include "PainterSheet.h"
#include "ReferencePicture.h"
#include "TcxFlatLookAndFeelPainter.h"
#include "TcxStandardLookAndFeelPainter.h"
#include "TcxUltraFlatLookAndFeelPainter.h"
#include "Units.h"

namespace {

class PaintersTest : public DesktopTest {
 protected:
  void SetUp() override {
    DesktopTest::SetUp();
    units_.emplace(std::initializer_list<std::span<const Unit>>{FoundationUnits()});
  }
  void TearDown() override {
    units_.reset();
    DesktopTest::TearDown();
  }

 private:
  std::optional<UnitRun> units_;
};

struct Look {
  const char* name;
  PainterClass painter;
};
const Look kLooks[] = {{"standard", TcxStandardLookAndFeelPainter::Class()},
                       {"flat", TcxFlatLookAndFeelPainter::Class()},
                       {"ultraflat", TcxUltraFlatLookAndFeelPainter::Class()}};

class LookSheetTest : public PaintersTest, public testing::WithParamInterface<Look> {};

TEST_P(LookSheetTest, EveryElementLooksAsItDid) {
  EXPECT_TRUE(MatchesPicture(DrawPainterSheet(GetParam().painter),
                             "ui/foundation/painters/" + std::string(GetParam().name) + ".png"));
}
INSTANTIATE_TEST_SUITE_P(Looks, LookSheetTest, testing::ValuesIn(kLooks),
                         [](const auto& info) { return std::string(info.param.name); });

}  // namespace
