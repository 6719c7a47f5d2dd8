#include <gtest/gtest.h>

#include "ChartGeometry.h"
#include "HtmlText.h"
#include "PictureFiles.h"
#include "ReferencePicture.h"
#include "TCanvas.h"
#include "TGDIPlusCanvas.h"

namespace {

constexpr int kColumns = 6;
constexpr TSize kCell{110, 100};
constexpr TColor kBlue = 0x794E1F;
constexpr TColor kOrange = 0x397BE0;
constexpr TColor kSky = 0xE8C18F;

using Cell = void (*)(TTeeCanvas3D* canvas);

void SetPen(TTeeCanvas3D* canvas, TColor color, int width = 1, TPenStyle style = psSolid,
            TPenEndStyle end = esRound) {
  const auto pen = MakeOwned<TChartPen>();
  pen->SetColor(color);
  pen->SetWidth(width);
  pen->SetStyle(style);
  pen->SetEndStyle(end);
  canvas->AssignPen(pen.get());
}

void SetBrush(TTeeCanvas3D* canvas, TColor color, TBrushStyle style = bsSolid) {
  const auto brush = MakeOwned<TChartBrush>();
  brush->SetStyle(style);
  canvas->AssignBrushColors(brush.get(), color, clWhite);
}

void Lines(TTeeCanvas3D* canvas) {
  for (int i = 0; i < 5; ++i) {
    SetPen(canvas, kBlue, 1, static_cast<TPenStyle>(i));
    canvas->HorizLine(8, 100, 8 + i * 5);
    SetPen(canvas, kOrange, 3, static_cast<TPenStyle>(i), static_cast<TPenEndStyle>(i % 3));
    canvas->HorizLine(8, 100, 36 + i * 7);
    SetPen(canvas, kBlue);
    canvas->Line(8, 74, 100, 74 + i * 4);
  }
}

void Figures(TTeeCanvas3D* canvas) {
  SetPen(canvas, kBlue);
  SetBrush(canvas, kSky);
  canvas->Rectangle({6, 6, 50, 34});
  canvas->RoundRect({58, 6, 102, 34}, 16, 16);
  canvas->Ellipse({6, 40, 50, 68});
  const TPoint triangle[] = {{60, 68}, {80, 40}, {100, 68}};
  canvas->Polygon(triangle);
  canvas->ClearPen();
  canvas->Rectangle({6, 74, 50, 94});
  canvas->FillRect({58, 74, 102, 94});
}

void Hatches(TTeeCanvas3D* canvas) {
  SetPen(canvas, kBlue);
  for (int i = 0; i < 6; ++i) {
    SetBrush(canvas, kOrange, static_cast<TBrushStyle>(bsHorizontal + i));
    canvas->Rectangle(Bounds(6 + i % 3 * 34, 6 + i / 3 * 46, 30, 40));
  }
}

void Rings(TTeeCanvas3D* canvas) {
  SetPen(canvas, clWhite);
  const TColor colors[] = {kBlue, kOrange, kSky};
  const double angles[] = {0, 130, 250, 360};
  for (int i = 0; i < 3; ++i) {
    SetBrush(canvas, colors[i]);
    canvas->PieByAngles({4, 4, 54, 54}, angles[i], angles[i + 1]);
    const double degree = 3.14159265 / 180;
    canvas->Donut({82, 66}, 24, 24, angles[i] * degree, angles[i + 1] * degree, 50);
  }
  SetPen(canvas, kBlue, 2);
  canvas->ArcByAngles({6, 60, 46, 94}, 30, 200);
}

template <TGradientDirection First>
void Gradients(TTeeCanvas3D* canvas) {
  canvas->ClearPen();
  for (int i = 0; i < 5; ++i)
    canvas->GradientFill(Bounds(4 + i % 3 * 35, 6 + i / 3 * 46, 32, 40), clWhite, kBlue,
                         static_cast<TGradientDirection>(First + i));
  const auto gradient = MakeOwned<TTeeGradient>();
  gradient->Colors()->Add(kOrange, 0, 0);
  gradient->Colors()->Add(clWhite, 0, 0.5);
  gradient->Colors()->Add(kBlue, 80, 1);
  gradient->SetAngle(First != gdTopBottom ? 45 : 0);
  gradient->DrawGradient(canvas, Bounds(74, 52, 32, 40), First != gdTopBottom ? 20 : 0);
}

void GradientFigures(TTeeCanvas3D* canvas) {
  const auto brush = MakeOwned<TChartBrush>();
  brush->Gradient()->SetEndColor(kBlue);
  brush->Gradient()->Show();
  SetPen(canvas, kOrange);
  canvas->AssignBrushWithColor(brush.get(), clWhite);
  const TPoint star[] = {{28, 4}, {42, 46}, {6, 20}, {50, 20}, {14, 46}};
  canvas->Polygon(star);
  canvas->Ellipse({58, 4, 102, 46});
  canvas->RoundRect({6, 54, 50, 94}, 20, 20);
  canvas->Rectangle({58, 54, 102, 94});
}

void Clips(TTeeCanvas3D* canvas) {
  const auto stripes = [canvas](TRect rect) {
    SetPen(canvas, kBlue);
    for (int x = rect.Left - 50; x < rect.Right; x += 5)
      canvas->Line(x, rect.Top, x + 50, rect.Bottom);
    canvas->RotateLabel(rect.Left, rect.Bottom, 45, "Clip it all");
  };
  canvas->ClipToEllipse({4, 4, 50, 46});
  stripes({4, 4, 50, 46});
  canvas->UnClip();
  canvas->ClipToRoundRect({58, 4, 104, 46}, 20, 20);
  canvas->ClipToRectangle({64, 10, 120, 120});
  stripes({58, 4, 104, 46});
  canvas->UnClip();
  canvas->UnClip();
  const TPoint triangle[] = {{4, 94}, {27, 52}, {50, 94}};
  canvas->ClipToPolygon(triangle);
  stripes({4, 52, 50, 94});
  canvas->UnClip();
  const TPoint hole[] = {{70, 60}, {92, 60}, {92, 84}, {70, 84}};
  const SurfaceClip clip(canvas, {58, 52, 104, 94});
  canvas->ClipToPolygon(hole, true);
  stripes({58, 52, 104, 94});
  canvas->UnClip();
}

void Blends(TTeeCanvas3D* canvas) {
  canvas->ClearPen();
  SetBrush(canvas, kBlue);
  canvas->FillRect({10, 10, 60, 90});
  for (int i = 0; i < 4; ++i) {
    const TRect rect = Bounds(30, 12 + i * 20, 70, 16);
    const SurfaceBlending blending(canvas, rect, i * 25);
    SetBrush(canvas, kOrange);
    canvas->FillRect(rect);
    canvas->TextOut(34, rect.Top, "blended");
  }
}

void Texts(TTeeCanvas3D* canvas) {
  const auto font = MakeOwned<TTeeFont>();
  font->SetName("Calibri");
  font->SetHeight(-13);
  canvas->AssignFont(font.get());
  SetPen(canvas, clSilver);
  canvas->VertLine(55, 0, 100);
  for (const int align : {TA_LEFT, TA_RIGHT, TA_CENTER}) {
    canvas->SetTextAlign(align);
    canvas->TextOut(55, 4 + align * 5, "42 dBuV");
  }
  canvas->SetTextAlign(TA_CENTER | TA_BOTTOM);
  canvas->TextOut(55, 66, "bottom");
  canvas->SetTextAlign(TA_LEFT);
  canvas->SetBackMode(OPAQUE);
  canvas->SetBackColor(kSky);
  canvas->TextOut(55, 74, "opaque");
  canvas->SetBackMode(TRANSPARENT);
}

void TurnedTexts(TTeeCanvas3D* canvas) {
  const auto font = MakeOwned<TTeeFont>();
  font->SetName("Calibri");
  font->SetHeight(-13);
  canvas->AssignFont(font.get());
  for (const int angle : {0, 45, 90, 135, 180, 270, 315})
    canvas->RotateLabel(55, 50, angle, "   IF MHz");
}

void TextEffects(TTeeCanvas3D* canvas) {
  const auto draw = [canvas](int y, auto change) {
    const auto font = MakeOwned<TTeeFont>();
    font->SetName("Calibri");
    font->SetSize(15);
    font->SetStyle({fsBold});
    font->SetColor(kBlue);
    change(font.get());
    canvas->AssignFont(font.get());
    canvas->TextOut(6, y, "Spectrum");
  };
  draw(0, [](TTeeFont* font) {
    font->Shadow()->SetSize(2);
    font->Shadow()->SetColor(clSilver);
    font->Shadow()->Show();
  });
  draw(24, [](TTeeFont* font) {
    font->Shadow()->SetSize(3);
    font->Shadow()->SetSmooth(true);
    font->Shadow()->SetSmoothBlur(2);
    font->Shadow()->Show();
  });
  draw(48, [](TTeeFont* font) {
    font->SetColor(clWhite);
    font->OutLine()->SetColor(kOrange);
    font->OutLine()->Show();
  });
  draw(72, [](TTeeFont* font) {
    font->Gradient()->SetStartColor(kOrange);
    font->Gradient()->SetEndColor(kBlue);
    font->Gradient()->Show();
  });
}

void Html(TTeeCanvas3D* canvas) {
  const auto font = MakeOwned<TTeeFont>();
  font->SetName("Calibri");
  font->SetHeight(-13);
  canvas->AssignFont(font.get());
  HtmlTextOut(canvas, 4, 4,
              "<b>Bold</b>, <i>slanted</i><br><u>line</u> <s>gone</s><br>x<sup>2</sup> + "
              "H<sub>2</sub>O<br><font color=\"#E07B39\" size=12>A &lt; B</font> &amp; c");
}

void Shadows(TTeeCanvas3D* canvas) {
  const auto shadow = MakeOwned<TTeeShadow>();
  shadow->SetSize(5);
  shadow->Show();
  SetPen(canvas, kBlue);
  SetBrush(canvas, clWhite);
  shadow->DrawShadow(canvas, {8, 6, 46, 40}, 0, 12);
  canvas->RoundRect({8, 6, 46, 40}, 12, 12);
  shadow->SetTransparency(50);
  shadow->DrawEllipseShadow(canvas, {58, 6, 98, 40});
  canvas->Ellipse({58, 6, 98, 40});
  shadow->SetSmooth(true);
  shadow->SetSmoothBlur(3);
  shadow->SetTransparency(20);
  shadow->DrawShadow(canvas, {8, 54, 46, 88});
  canvas->Rectangle({8, 54, 46, 88});
  const auto emboss = MakeOwned<TTeeEmboss>();
  emboss->SetSize(4);
  emboss->Show();
  emboss->DrawShadow(canvas, {62, 58, 98, 88}, 20);
  canvas->Polygon(RectToRotatedPolygon({62, 58, 98, 88}, 20));
}

void Solids(TTeeCanvas3D* canvas) {
  canvas->SetProjection(20, 20, {0, 0, kCell.cx, kCell.cy});
  SetPen(canvas, kBlue);
  SetBrush(canvas, kSky);
  canvas->Cube({8, 20, 34, 46}, 0, 14);
  canvas->Pyramid(true, {60, 14, 88, 46}, 0, 14);
  canvas->Cylinder(true, {10, 64, 36, 92}, 0, 14);
  canvas->Cylinder(false, {56, 70, 90, 90}, 0, 14);
}

void TurnedSolids(TTeeCanvas3D* canvas) {
  canvas->View3DOptions()->SetOrthogonal(false);
  Solids(canvas);
  canvas->View3DOptions()->SetOrthogonal(true);
}

void Pictures(TTeeCanvas3D* canvas) {
  const auto picture = MakeOwned<TBitmap>();
  picture->SetSize(20, 20);
  picture->Canvas()->Brush()->SetColor(kOrange);
  picture->Canvas()->FillRect({0, 0, 20, 20});
  picture->Canvas()->Brush()->SetColor(kBlue);
  picture->Canvas()->Ellipse(3, 3, 17, 17);
  canvas->Draw(6, 6, picture.get());
  canvas->StretchDraw({34, 6, 100, 46}, picture.get());
  const auto brush = MakeOwned<TChartBrush>();
  brush->Image()->SetGraphic(picture.get());
  SetPen(canvas, kBlue);
  canvas->AssignBrushWithColor(brush.get(), clWhite);
  canvas->Ellipse({6, 52, 50, 94});
  const auto blurred = MakeOwned<TTeePicture>();
  blurred->SetGraphic(picture.get());
  static_cast<TBlurFilter*>(blurred->Filters()->Add())->SetSteps(3);
  canvas->StretchDraw({58, 52, 100, 94}, blurred->FilteredGraphic());
}

constexpr Cell kCells[] = {Lines,
                           Figures,
                           Hatches,
                           Rings,
                           Gradients<gdTopBottom>,
                           Gradients<gdFromTopLeft>,
                           GradientFigures,
                           Clips,
                           Blends,
                           Texts,
                           TurnedTexts,
                           TextEffects,
                           Html,
                           Shadows,
                           Solids,
                           TurnedSolids,
                           Pictures};

// Every element in a cell, by one surface.
PixelImage DrawSheet(TTeeCanvas3D* surface) {
  const int rows = (static_cast<int>(std::size(kCells)) + kColumns - 1) / kColumns;
  const auto sheet = MakeOwned<TBitmap>();
  sheet->SetPixelFormat(pf24bit);
  sheet->SetSize(kColumns * (kCell.cx + 6) + 6, rows * (kCell.cy + 6) + 6);
  sheet->Canvas()->Brush()->SetColor(0xE8E4E0);
  sheet->Canvas()->FillRect({0, 0, sheet->Width(), sheet->Height()});
  const auto options = MakeOwned<TView3DOptions>();
  surface->SetReferenceCanvas(sheet->Canvas());
  int index = 0;
  for (const Cell draw : kCells) {
    const TRect place = Bounds(6 + index % kColumns * (kCell.cx + 6),
                               6 + index / kColumns * (kCell.cy + 6), kCell.cx, kCell.cy);
    const TRect inside = surface->InitWindow(sheet->Canvas(), options.get(), true, place);
    surface->ClearPen();
    surface->SolidBrush(clWhite);
    surface->FillRect(inside);
    draw(surface);
    surface->ShowImage();
    ++index;
  }
  return sheet->Image();
}

TEST(SurfaceSheetTest, PlainSurfaceLooksAsItDid) {
  const auto surface = MakeOwned<TTeeCanvas3D>();
  EXPECT_TRUE(MatchesPicture(DrawSheet(surface.get()), "chart/surface/plain.png"));
}

TEST(SurfaceSheetTest, SmoothSurfaceLooksAsItDid) {
  const auto surface = MakeOwned<TGDIPlusCanvas>();
  EXPECT_TRUE(MatchesPicture(DrawSheet(surface.get()), "chart/surface/smooth.png"));
}

}  // namespace
