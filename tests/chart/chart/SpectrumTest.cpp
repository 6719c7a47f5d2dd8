#include "ChartUnits.h"
#include "ReferencePicture.h"
#include "SpectrumForm.h"

class SpectrumTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    units_ = std::make_unique<UnitRun>(std::initializer_list<std::span<const Unit>>{ChartUnits()});
    form_ = New<TSpectrumForm>(Application());
    form_->Plot();
    form_->Show();
    Application()->ProcessMessages();
  }
  void TearDown() override {
    Free(form_);
    units_.reset();
    ControlsTest::TearDown();
  }

  TSpectrumForm* form_ = nullptr;

 private:
  std::unique_ptr<UnitRun> units_;
};

TEST_F(SpectrumTest, ShowsEachPeakWithItsFrequency) {
  EXPECT_TRUE(MatchesPicture(Picture(form_), "chart/chart/spectrum.png"));
}
