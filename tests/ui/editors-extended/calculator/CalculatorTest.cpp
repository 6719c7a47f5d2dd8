#include "ExtendedEditorsTest.h"
#include "TcxCustomCalculator.h"

namespace {

class TDeskCalculator : public TcxCustomCalculator {
  CLASS(TDeskCalculator, TcxCustomCalculator)
 public:
  std::string display;

 protected:
  std::string GetDisplayText() override { return display; }
  bool SetDisplayText(const std::string& text) override {
    display = text;
    return true;
  }
};

class CalculatorTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    form = MakeForm(700, 500);
    calculator = New<TDeskCalculator>(form);
    calculator->SetParent(form);
  }
  TPoint MiddleOf(TcxCalcButton button) {
    const TRect rect = calculator->GetButtonRect(button);
    return calculator->ClientToScreen({(rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2});
  }
  TForm* form = nullptr;
  TDeskCalculator* calculator = nullptr;
};

TEST_F(CalculatorTest, ItsButtonsFillWhatRoomThereIs) {
  for (int width = 100; width <= 600; width += 7) {
    calculator->SetBounds(0, 0, width, width * 2 / 3);
    const TRect bounds = calculator->BoundsRect();
    calculator->SetBounds(0, 0, bounds.Width(), bounds.Height());
    EXPECT_EQ(calculator->BoundsRect(), bounds) << "it settles at once";
    EXPECT_NEAR(bounds.Width(), std::max(width, 196), 24);
    for (int i = 0; i < kCalcButtonCount; ++i) {
      const auto button = static_cast<TcxCalcButton>(i);
      const TRect rect = calculator->GetButtonRect(button);
      EXPECT_TRUE(rect.Left > 0 && rect.Top > 0 && rect.Right < bounds.Width() &&
                  rect.Bottom < bounds.Height());
      EXPECT_EQ(calculator->GetButtonAt({rect.Left, rect.Top}), button);
    }
  }
}

TEST_F(CalculatorTest, AButtonCountsWhereItIsReleased) {
  const auto seven = static_cast<TcxCalcButton>(static_cast<int>(TcxCalcButton::Digit0) + 7);
  display().MoveMouse(MiddleOf(seven));
  display().PressButton();
  display().MoveMouse(MiddleOf(TcxCalcButton::Add));
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(calculator->display, "");
  ClickAt(MiddleOf(seven));
  EXPECT_EQ(calculator->display, "7");
  EXPECT_TRUE(calculator->Focused());
  ClickAt(MiddleOf(TcxCalcButton::MR));  // nothing to recall
  EXPECT_EQ(calculator->display, "7");
  ClickAt(MiddleOf(TcxCalcButton::MS));
  Press("<esc>");
  EXPECT_EQ(calculator->display, "0");
  Press("<^r>2<f9>");
  EXPECT_EQ(calculator->display, "-72");
}

}  // namespace
