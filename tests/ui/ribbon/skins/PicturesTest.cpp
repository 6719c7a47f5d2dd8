#include "ReferencePicture.h"
#include "RibbonPictures.h"
#include "RibbonSkinTest.h"

namespace {

std::string File(const std::string& kind, const char* scheme) {
  return "ui/ribbon/skins/" + kind + scheme + ".png";
}

TEST_P(RibbonSkinTest, EveryPartLooksAsItDid) {
  EXPECT_TRUE(MatchesPicture(DrawAllParts(Skin()), File("parts", GetParam())));
}

TEST_P(RibbonSkinTest, TogetherThePartsMakeAWindow) {
  EXPECT_TRUE(MatchesPicture(DrawMockWindow(Skin()), File("window", GetParam())));
}

}  // namespace
