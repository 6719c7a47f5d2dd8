#include "BarsTest.h"

namespace {

class BarClickTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    bar = AddBar("Standard");
    for (const char* caption : {"New", "Open", "Save"}) {
      buttons.push_back(Add(bar, caption));
      buttons.back()->OnClick = Do([this](TObject* sender) {
        clicked.push_back(static_cast<TdxBarItem*>(sender)->Caption());
      });
    }
  }
  TdxBar* bar = nullptr;
  std::vector<TdxBarButton*> buttons;
  std::vector<std::string> clicked;
};

TEST_F(BarClickTest, Clicks) {
  Click(buttons[1]);
  Click(buttons[0]);
  EXPECT_EQ(clicked, (std::vector<std::string>{"Open", "New"}));
}

}  // namespace
