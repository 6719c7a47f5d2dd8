#include "BarsTest.h"

// A program's own item: what its class answers and hears.

namespace {

class TNotingControl : public TdxBarItemControl {
  CLASS(TNotingControl, TdxBarItemControl)
 public:
  TdxBarViewStructure GetFullViewStructure() override { return {vpText}; }
  void SetShownInView(bool shown) override { isShown = shown; }
  void BarControlShown(bool shown) override { noted += shown ? "shown " : "hidden "; }

  bool isShown = false;
  static inline std::string noted;
};

class TOwnItem : public TdxBarItem {
  CLASS(TOwnItem, TdxBarItem)
 public:
  TdxBarItemControlClass GetItemControlClass(bool) override { return TNotingControl::Class(); }
  bool HasPaintStyle() override { return true; }
};

class OwnItemTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    TNotingControl::noted.clear();
  }
};

TEST_F(OwnItemTest, ItsControlHearsWhetherThereIsRoom) {
  TdxBar* bar = AddBar("Bar");
  Add(bar, "A command with a caption that is rather long");
  auto* own = Add<TOwnItem>(bar, "Own");
  Application()->ProcessMessages();
  const auto isShown = [&] { return static_cast<TNotingControl*>(ControlOf(own))->isShown; };
  EXPECT_TRUE(isShown());
  form->SetWidth(150);
  Application()->ProcessMessages();
  EXPECT_FALSE(isShown());
}

TEST_F(OwnItemTest, ASelectedControlHearsThatItsBarIsHidden) {
  TdxBar* bar = AddBar("Bar");
  auto* own = Add<TOwnItem>(bar, "Own");
  Application()->ProcessMessages();
  bar->Control()->SetSelectedControl(ControlOf(own));
  ShowWindow(bar->Control()->WindowHandle(), SW_HIDE);
  ShowWindow(bar->Control()->WindowHandle(), SW_SHOWNOACTIVATE);
  EXPECT_EQ(TNotingControl::noted, "hidden shown ");
}

TEST_F(OwnItemTest, PeopleChooseBetweenPictureAndTextWhereItSaysSo) {
  EXPECT_TRUE(Add<TOwnItem>(AddBar("Bar"), "Own")->GetAllowedActions().Has(daPaintStyle));
}

}  // namespace
