#include "ControlsTest.h"
#include "FoundationTest.h"
#include "TcxBitmap.h"
#include "TcxControl.h"
#include "TcxFlatLookAndFeelPainter.h"
#include "TcxOffice11LookAndFeelPainter.h"
#include "TcxWinXPLookAndFeelPainter.h"

namespace {

constexpr TRect kButton{0, 0, 80, 25}, kHeader{0, 25, 80, 50};

void DrawSample(TcxCanvas* canvas, TcxPainterClass painter) {
  canvas->FillRectWithColor({0, 0, 80, 50}, clWindow);
  painter->PaintButton(canvas, kButton, {.text = "Up"});
  painter->PaintHeader(canvas, {.bounds = kHeader});
}

class TSample : public TcxControl {
  CLASS(TSample, TcxControl)
 protected:
  void LookAndFeelChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) override {
    Inherited::LookAndFeelChanged(sender, changed);
    Invalidate();
  }
  void Paint() override {
    Inherited::Paint();
    DrawSample(Canvas(), GetPainter());
  }
};

// Controls on the screen while somebody switches looks.
class SwitchedLooksTest : public FoundationTest<ControlsTest> {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    form_ = MakeForm(300, 100);
    inherited = MakeSample(0);
    own = MakeSample(100);
    follower = MakeSample(200);
    follower->LookAndFeel()->SetMasterLookAndFeel(own->LookAndFeel());
  }
  void TearDown() override {
    Application()->DestroyComponents();
    FoundationTest::TearDown();
  }

  // The names of the painters that draw what the screen shows.
  std::string Shown() {
    Application()->ProcessMessages();
    const PixelImage screen = Picture(form_);
    return LookAt(screen, inherited) + ", " + LookAt(screen, own) + ", " + LookAt(screen, follower);
  }

  TSample* inherited = nullptr;
  TSample* own = nullptr;
  TSample* follower = nullptr;

 private:
  TSample* MakeSample(int x) {
    auto* sample = New<TSample>(form_);
    sample->SetBounds(x, 0, 80, 50);
    sample->SetParent(form_);
    return sample;
  }

  static std::string LookAt(const PixelImage& screen, const TSample* sample) {
    const std::pair<const char*, TcxPainterClass> looks[] = {
        {"standard", TcxStandardLookAndFeelPainter::Class()},
        {"flat", TcxFlatLookAndFeelPainter::Class()},
        {"ultraflat", TcxUltraFlatLookAndFeelPainter::Class()},
        {"office11", TcxOffice11LookAndFeelPainter::Class()},
        {"native", TcxWinXPLookAndFeelPainter::Class()}};
    for (const auto& [name, painter] : looks) {
      const auto bitmap = MakeOwned<TcxBitmap>(80, 50);
      bitmap->Canvas()->SetFont(sample->Font());
      DrawSample(bitmap->CxCanvas(), painter);
      if (IsSame(screen, sample->Left(), bitmap->Image())) return name;
    }
    return "?";
  }
  static bool IsSame(const PixelImage& screen, int left, const PixelImage& part) {
    for (int y = 0; y < part.height; ++y)
      for (int x = 0; x < part.width; ++x)
        if ((screen.Row(y)[left + x] ^ part.Row(y)[x]) & 0xFFFFFF) return false;
    return true;
  }

  TForm* form_ = nullptr;
};

TEST_F(SwitchedLooksTest, EachControlShowsItsOwnLookOrTheInheritedOne) {
  TcxLookAndFeel* const root = RootLookAndFeelInstance();
  EXPECT_EQ(Shown(), "ultraflat, ultraflat, ultraflat");
  own->LookAndFeel()->SetKind(lfStandard);
  EXPECT_EQ(Shown(), "ultraflat, standard, standard");
  root->SetKind(lfOffice11);
  EXPECT_EQ(Shown(), "office11, standard, standard");
  follower->LookAndFeel()->SetKind(lfFlat);
  root->SetNativeStyle(true);
  EXPECT_EQ(Shown(), "native, native, native");
  own->LookAndFeel()->SetNativeStyle(false);
  EXPECT_EQ(Shown(), "native, standard, flat");
  own->LookAndFeel()->ResetAssignedValues();
  EXPECT_EQ(Shown(), "native, native, native");
  root->SetNativeStyle(false);
  EXPECT_EQ(Shown(), "office11, office11, flat");
  Free(own);
  own = inherited;  // there are only two now
  follower->LookAndFeel()->ResetAssignedValues();
  EXPECT_EQ(Shown(), "office11, office11, office11");
}

}  // namespace
