#include <gtest/gtest.h>

#include "TBitmap.h"
#include "TCanvas.h"
#include "TGDIPlusCanvas.h"

namespace {

template <class Surface>
class SurfaceTest : public testing::Test {
 protected:
  SurfaceTest() {
    bitmap->SetPixelFormat(pf24bit);
    bitmap->SetSize(100, 100);
    surface->SetReferenceCanvas(bitmap->Canvas());
    surface->SetBuffered(false);
    surface->InitWindow(bitmap->Canvas(), options.get(), false, {0, 0, 100, 100});
    surface->ClearPen();
    Fill(clWhite, {0, 0, 100, 100});
  }
  void Fill(TColor color, const TRect& rect) {
    surface->SolidBrush(color);
    surface->FillRect(rect);
  }
  // Also outside of the clip.
  TColor At(int x, int y) {
    const std::uint32_t pixel = bitmap->ScanLine(y)[x];
    return static_cast<TColor>(RGB(pixel >> 16 & 0xFF, pixel >> 8 & 0xFF, pixel & 0xFF));
  }

  Owned<TBitmap> bitmap = MakeOwned<TBitmap>();
  Owned<TView3DOptions> options = MakeOwned<TView3DOptions>();
  Owned<Surface> surface = MakeOwned<Surface>();
};
using Surfaces = testing::Types<TTeeCanvas3D, TGDIPlusCanvas>;
TYPED_TEST_SUITE(SurfaceTest, Surfaces);

TYPED_TEST(SurfaceTest, ClipsComeBackInTheirOwnShape) {
  TTeeCanvas3D* surface = this->surface.get();
  surface->UnClip();  // there is none
  surface->ClipToEllipse({0, 0, 100, 100});
  {
    const SurfaceClip inner(surface, {40, 40, 60, 60});
    this->Fill(clRed, {0, 0, 100, 100});
    EXPECT_EQ(this->At(30, 50), clWhite);
  }
  this->Fill(clBlue, {0, 0, 100, 100});
  EXPECT_EQ(this->At(50, 50), clBlue);
  EXPECT_EQ(this->At(30, 50), clBlue);
  EXPECT_EQ(this->At(3, 3), clWhite) << "the ellipse holds again";
  surface->UnClip();
  this->Fill(clLime, {0, 0, 100, 100});
  EXPECT_EQ(this->At(3, 3), clLime);
}

TYPED_TEST(SurfaceTest, BlendingNestsAndEnds) {
  TTeeCanvas3D* surface = this->surface.get();
  {
    const SurfaceBlending half(surface, {0, 0, 100, 100}, 50);
    {
      const SurfaceBlending quarter(surface, {0, 0, 50, 50}, 50);
      this->Fill(clBlack, {0, 0, 50, 50});
    }
    this->Fill(clBlack, {50, 50, 100, 100});
  }
  EXPECT_NEAR(this->At(10, 10) & 0xFF, 191, 2);
  EXPECT_NEAR(this->At(60, 60) & 0xFF, 127, 2) << "the outer one still holds";
  this->Fill(clBlack, {0, 50, 50, 100});
  EXPECT_EQ(this->At(10, 60), clBlack);
}

TYPED_TEST(SurfaceTest, AGradientGoesWithItsBrush) {
  TTeeCanvas3D* surface = this->surface.get();
  surface->GradientFill({0, 0, 100, 100}, clWhite, clNavy, gdTopBottom);
  EXPECT_NE(this->At(50, 5), this->At(50, 95));
  const auto brush = MakeOwned<TChartBrush>();
  brush->Gradient()->Show();
  surface->AssignBrushWithColor(brush.get(), clRed);
  surface->SolidBrush(clRed);
  surface->FillRect({0, 0, 100, 100});
  EXPECT_EQ(this->At(50, 5), clRed);
  EXPECT_EQ(this->At(99, 99), clRed) << "to the last pixel";
}

TYPED_TEST(SurfaceTest, PointsAreFoundAgainAtTheirDepth) {
  TTeeCanvas3D* surface = this->surface.get();
  surface->InitWindow(this->bitmap->Canvas(), this->options.get(), true, {0, 0, 100, 100});
  surface->SetProjection(40, 20, {10, 10, 910, 610});
  for (const bool orthogonal : {true, false}) {
    this->options->SetOrthogonal(orthogonal);
    for (const int z : {0, 20, 40}) {
      const TPoint point{300, 200};
      const TPoint back = surface->UnprojectPoint(surface->ProjectPoint(point, z), z);
      EXPECT_NEAR(back.X, point.X, 1);
      EXPECT_NEAR(back.Y, point.Y, 1);
    }
    // What is further away lies further right and up.
    const TPoint near = surface->ProjectPoint(300, 200, 0);
    const TPoint far = surface->ProjectPoint(300, 200, 40);
    EXPECT_GT(far.X, near.X);
    EXPECT_LT(far.Y, near.Y);
  }
}

}  // namespace
