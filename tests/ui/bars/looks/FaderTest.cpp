#include "TdxFader.h"

#include "BarsTest.h"

namespace {

// Black when it is normal, white when it is hot.
class TFadingThing : public TObject, public virtual IdxFadingObject {
  CLASS(TFadingThing, TObject)
 public:
  bool CanFade() override { return canFade; }
  void FadingInvalidate() override { ++repaints; }
  void SetFadingElementData(IdxFadingElementData* value) override { data = value; }
  void ClearFadingElementData() override { data = nullptr; }
  void GetFadingImages(FadingImages& images) override {
    images.normal = Filled(0xFF000000);
    images.hot = Filled(0xFFFFFFFF);
    if (frames >= 0) images.fadeInFrames = frames;
  }
  // 0 to 255; -1 while nothing fades.
  int Shade() {
    if (!data) return -1;
    const auto picture = MakeOwned<TcxBitmap32>(2, 2);
    data->DrawFadingFrame(picture->Canvas()->Handle(), {0, 0, 2, 2});
    return static_cast<int>(picture->Pixels()[0] & 255);
  }

  IdxFadingElementData* data = nullptr;
  int frames = -1;
  int repaints = 0;
  bool canFade = true;

 private:
  static Owned<TcxBitmap32> Filled(std::uint32_t pixel) {
    auto picture = MakeOwned<TcxBitmap32>(2, 2);
    picture->ForPixels([=](std::uint32_t& each) { each = pixel; });
    return picture;
  }
};

class FaderTest : public BarsTest {
 protected:
  void Pass(int ticks) {
    for (int i = 0; i < ticks; ++i) {
      display().Advance(10);
      Application()->ProcessMessages();
    }
  }
};

TEST_F(FaderTest, ChangesInStepsAndComesToAnEnd) {
  const auto thing = MakeOwned<TFadingThing>();
  GlobalFader()->FadeIn(thing.get());
  EXPECT_EQ(thing->Shade(), 0);
  for (const int shade : {64, 128, 192, 255}) {
    Pass(1);
    EXPECT_EQ(thing->Shade(), shade);
  }
  Pass(1);
  EXPECT_EQ(thing->Shade(), -1);
  EXPECT_FALSE(GlobalFader()->IsFading());
}

TEST_F(FaderTest, TurnsRoundFromWhereItIs) {
  const auto thing = MakeOwned<TFadingThing>();
  GlobalFader()->FadeIn(thing.get());
  Pass(2);
  GlobalFader()->FadeOut(thing.get());
  EXPECT_EQ(thing->Shade(), 128);  // until the next frame
  Pass(2);
  EXPECT_EQ(thing->Shade(), 255 - 8 * (256 / 12));
}

TEST_F(FaderTest, LeavesAloneWhatCannotFadeAndWhatEnds) {
  auto thing = MakeOwned<TFadingThing>();
  thing->canFade = false;
  GlobalFader()->FadeIn(thing.get());
  EXPECT_FALSE(thing->data);
  thing->canFade = true;
  GlobalFader()->FadeIn(thing.get());
  const int repaints = thing->repaints;
  GlobalFader()->RemoveObject(thing.get());
  EXPECT_EQ(thing->repaints, repaints);
  EXPECT_FALSE(thing->data);
  thing.reset();
  Pass(5);
}

TEST_F(FaderTest, TheOldestOfTooManyIsShownAsItEnds) {
  std::vector<Owned<TFadingThing>> things;
  for (int i = 0; i < 11; ++i) {
    things.push_back(MakeOwned<TFadingThing>());
    GlobalFader()->FadeIn(things.back().get());
  }
  EXPECT_FALSE(things[0]->data);
  EXPECT_TRUE(things[1]->data);
  for (const auto& thing : things) GlobalFader()->RemoveObject(thing.get());
}

}  // namespace
