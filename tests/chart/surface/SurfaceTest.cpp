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

TEST(SmoothSurface, OpacityIsRoundedToTheEvenNeighbour) {
  class Open : public TGDIPlusCanvas {
   public:
    using TGDIPlusCanvas::Opacity;
  };
  const auto surface = MakeOwned<Open>();
  for (const auto& [transparency, opacity] : {std::pair{50, 128}, {30, 178}, {10, 230}}) {
    const SurfaceBlending blending(surface.get(), {}, transparency);
    EXPECT_EQ(surface->Opacity(), opacity);
  }
  EXPECT_EQ(surface->Opacity(), 255);
}

TYPED_TEST(SurfaceTest, PicturesAreBlendedAsColoursAre) {
  TTeeCanvas3D* surface = this->surface.get();
  const auto black = MakeOwned<TBitmap>();
  black->SetSize(10, 10);
  black->Canvas()->Brush()->SetColor(clBlack);
  black->Canvas()->FillRect({0, 0, 10, 10});
  const auto brush = MakeOwned<TChartBrush>();
  brush->Image()->SetGraphic(black.get());
  {
    const SurfaceBlending half(surface, {0, 0, 100, 100}, 50);
    surface->AssignBrushWithColor(brush.get(), clWhite);
    surface->FillRect({0, 0, 50, 50});
    surface->Ellipse({50, 0, 100, 50});
    surface->StretchDraw({0, 50, 50, 100}, black.get());
  }
  EXPECT_NEAR(this->At(20, 20) & 0xFF, 127, 1);
  EXPECT_NEAR(this->At(75, 25) & 0xFF, 127, 1);
  EXPECT_NEAR(this->At(20, 70) & 0xFF, 127, 1);
}

TYPED_TEST(SurfaceTest, TextsKeepTheirBackgroundWithEffectsAndBlending) {
  TTeeCanvas3D* surface = this->surface.get();
  const auto font = MakeOwned<TTeeFont>();
  font->Shadow()->SetSize(1);
  font->Shadow()->Show();
  surface->AssignFont(font.get());
  surface->SetBackMode(OPAQUE);
  surface->SetBackColor(clLime);
  surface->TextOut(10, 10, "   ");
  EXPECT_EQ(this->At(12, 14), clLime);
  EXPECT_EQ(this->At(8, 14), clWhite);
  surface->RotateLabel(50, 50, 90, "   ");
  EXPECT_EQ(this->At(54, 47), clLime);
  const SurfaceBlending half(surface, {0, 50, 100, 100}, 50);
  surface->TextOut(10, 70, "   ");
  if (surface->Description() != "GDI+") return;  // which blends when it ends
  EXPECT_NEAR(this->At(12, 74) & 0xFF, 127, 1);
}

TYPED_TEST(SurfaceTest, PiecesOfAPieHaveTheGradient) {
  TTeeCanvas3D* surface = this->surface.get();
  const auto brush = MakeOwned<TChartBrush>();
  brush->Gradient()->SetStartColor(clNavy);
  brush->Gradient()->SetEndColor(clNavy);
  brush->Gradient()->Show();
  surface->AssignBrushWithColor(brush.get(), clRed);
  surface->PieByAngles({0, 0, 100, 100}, 0, 90);
  EXPECT_EQ(this->At(65, 35), clNavy);
  EXPECT_EQ(this->At(35, 35), clWhite);
  EXPECT_EQ(this->At(65, 65), clWhite);
  surface->PieByAngles({0, 0, 100, 100}, 270, 0);
  EXPECT_EQ(this->At(65, 65), clNavy);
  EXPECT_EQ(this->At(35, 65), clWhite);
}

TYPED_TEST(SurfaceTest, ARadialFillHasItsCentreWhereItIsAsked) {
  TTeeCanvas3D* surface = this->surface.get();
  surface->GradientFill({0, 0, 100, 100}, clWhite, clBlack, gdRadial, 50, -30, 0);
  EXPECT_GT(this->At(20, 50) & 0xFF, this->At(50, 50) & 0xFF);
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
