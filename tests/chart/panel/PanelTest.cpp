#include <functional>
#include <set>

#include "ChartUnits.h"
#include "ClassRegistry.h"
#include "ControlsTest.h"
#include "FormText.h"
#include "ReferencePicture.h"
#include "SystemInfo.h"
#include "TCanvas.h"
#include "TCustomTeePanelExtended.h"
#include "TGDIPlusCanvas.h"
#include "Text.h"

namespace {

// Shows its plot area, and counts how often it is drawn.
class TDrawnPanel : public TCustomTeePanelExtended {
  CLASS(TDrawnPanel, TCustomTeePanelExtended)
 public:
  int passes = 0;
  std::function<void()> duringPass;

  using TCustomTeePanel::GetRectangle;

 protected:
  void DrawChartPass(const TRect& bounds) override {
    ++passes;
    TRect rect = bounds;
    DrawPanel(rect);
    DrawSurface()->ClearPen();
    DrawSurface()->SolidBrush(clMoneyGreen);
    DrawSurface()->FillRect(PlotRect());
    if (duringPass) duringPass();
  }
};

class PanelTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    units_.emplace(ChartUnits());
    RegisterClass(TDrawnPanel::Class());
    form = MakeForm(440, 300);
    panel = Make(10, 10, 400, 250);
    Application()->ProcessMessages();
  }
  void TearDown() override {
    UnRegisterClass(TDrawnPanel::Class());
    units_.reset();
    ControlsTest::TearDown();
  }
  TDrawnPanel* Make(int left, int top, int width, int height) {
    auto* made = New<TDrawnPanel>(form);
    made->SetBounds(left, top, width, height);
    made->SetParent(form);
    return made;
  }
  std::optional<UnitRun> units_;
  TForm* form = nullptr;
  TDrawnPanel* panel = nullptr;
};

TEST_F(PanelTest, PlotAreaLeavesMarginsFrameAndShadow) {
  const struct {
    const char* name;
    std::function<void(TDrawnPanel*)> change;
    TRect plot;
  } cases[] = {
      {"percent", [](TDrawnPanel*) {}, {12, 10, 388, 240}},
      {"pixels", [](TDrawnPanel* p) { p->SetMarginUnits(muPixels); }, {3, 4, 397, 246}},
      {"bevel, border",
       [](TDrawnPanel* p) {
         p->SetBevelOuter(bvRaised);
         p->SetBevelWidth(2);
         p->Border()->SetWidth(3);
         p->Border()->Show();
       },
       {8, 9, 392, 241}},
      {"shadow",
       [](TDrawnPanel* p) {
         p->SetBevelOuter(bvNone);
         p->Border()->Hide();
         p->Shadow()->SetSize(4);
         p->Shadow()->Show();
       },
       {3, 4, 389, 238}},
      {"emboss",
       [](TDrawnPanel* p) {
         p->Shadow()->Hide();
         p->Emboss()->SetSize(4);
         p->Emboss()->Show();
       },
       {11, 12, 397, 246}},
  };
  panel->SetBevelOuter(bvNone);
  for (const auto& each : cases) {
    each.change(panel);
    Application()->ProcessMessages();
    const TRect& plot = panel->PlotRect();
    EXPECT_EQ(plot, each.plot) << each.name << ": " << plot.Left << ", " << plot.Top << ", "
                               << plot.Right << ", " << plot.Bottom;
  }
}

TEST_F(PanelTest, ManyChangesAreOnePassAndOtherPaintsAreCopies) {
  panel->passes = 0;
  for (int i = 0; i < 100; ++i) panel->SetMarginLeft(i % 7 + 10);
  Application()->ProcessMessages();
  EXPECT_EQ(panel->passes, 1);
  panel->SetMarginLeft(panel->MarginLeft());
  panel->SetView3D(panel->View3D());
  TForm* other = New<TForm>(Application());
  other->SetBounds(150, 150, 100, 100);
  other->Show();
  Application()->ProcessMessages();
  other->Hide();
  Application()->ProcessMessages();
  EXPECT_EQ(panel->passes, 1) << "uncovering the panel needs no pass";
}

TEST_F(PanelTest, AWhiteZoomRectangleIsSeenAndLeavesNoTrace) {
  panel->SetColor(0xFFF0F0);
  Application()->ProcessMessages();
  const PixelImage before = Picture(form);
  panel->passes = 0;
  const auto drag = [this](int x, int y) {
    panel->InvalidateZoomRectangle();
    panel->Zoom()->X1 = x;
    panel->Zoom()->Y1 = y;
    panel->InvalidateZoomRectangle();
    Application()->ProcessMessages();
  };
  panel->Zoom()->StartDrag(50, 50);
  drag(100, 90);
  drag(200, 150);
  EXPECT_EQ(panel->Canvas()->Pixels(200, 100), static_cast<TColor>(ColorToRGB(clHighlight)));
  panel->InvalidateZoomRectangle();
  panel->Zoom()->Dragging = false;
  Application()->ProcessMessages();
  EXPECT_EQ(panel->passes, 0);
  EXPECT_EQ(Picture(form).pixels, before.pixels);
}

TEST_F(PanelTest, WithoutAColourItStandsOnWhatLiesBehind) {
  form->SetColor(clMoneyGreen);
  panel->SetColor(clNone);
  Application()->ProcessMessages();
  const PixelImage empty = Picture(form);
  TColor color = clRed;
  panel->duringPass = [&] {
    panel->DrawSurface()->SolidBrush(color);
    if (color != clNone) panel->DrawSurface()->FillRect({5, 5, 9, 9});
  };
  panel->Invalidate();
  Application()->ProcessMessages();
  EXPECT_NE(Picture(form).pixels, empty.pixels);
  color = clNone;
  panel->Invalidate();
  Application()->ProcessMessages();
  EXPECT_EQ(Picture(form).pixels, empty.pixels);
}

TEST_F(PanelTest, ReadsItsFormAndWritesWhatDiffers) {
  const std::string text = R"(P: TDrawnPanel {
    Left = 0
    Top = 0
    Width = 300
    Height = 200
    BevelOuter = bvNone
    Border.Color = clRed
    Border.Visible = True
    Gradient.EndColor = 16770790
    Gradient.Visible = True
    MarginTop = 9
    View3D = False
    Zoom.Pen.Color = clNavy
    DefaultCanvas = "TTeeCanvas3D"
    AllowZoom = False
    PrintMargins = ( 1 2 3 4 )
    BorderStyle = bsSingle
  })";
  Owned<TComponent> read(ReadForm(text, nullptr));
  auto* p = As<TDrawnPanel>(read.get());
  EXPECT_EQ(p->DrawSurface()->Description(), "GDI");
  EXPECT_EQ(p->Border()->Color(), clRed);
  EXPECT_TRUE(p->Border()->Visible());
  EXPECT_TRUE(p->Gradient()->Visible());
  EXPECT_FALSE(p->Zoom()->Allow);
  EXPECT_EQ(p->PrintMargins.Bottom, 4);
  const std::string described = DescribeForm(p);
  Owned<TComponent> again(ReadForm(described, nullptr));
  EXPECT_EQ(DescribeForm(again.get()), described);
  for (const char* unchanged : {"MarginLeft", "Shadow", "Elevation", "BackImage", "AnimatedSteps"})
    EXPECT_EQ(described.find(unchanged), std::string::npos) << described;
}

TEST_F(PanelTest, TheSurfaceFollowsItsNameAndWhatTheSystemHas) {
  EXPECT_EQ(panel->DrawSurface()->Description(), "GDI+");
  panel->SetMonochrome(true);
  panel->SetDrawSurface(New<TTeeCanvas3D>());
  EXPECT_TRUE(panel->Monochrome());
  EXPECT_EQ(panel->DefaultCanvas(), "TTeeCanvas3D");

  StopChartGdiPlus();
  SystemInfo system = System();
  system.hasGdiPlus = false;
  const ScopedSystem scope(system);
  const TDrawnPanel* plain = Make(0, 0, 50, 50);
  EXPECT_EQ(plain->DrawSurface()->Description(), "GDI");
  EXPECT_EQ(plain->DefaultCanvas(), "TGDIPlusCanvas") << "a stored form keeps it";
}

TEST_F(PanelTest, TextsGrowWithAPanelThatWasMadeInCode) {
  panel->View3DOptions()->SetZoomText(ztAuto);
  panel->SetBounds(10, 10, 600, 250);
  EXPECT_EQ(panel->View3DOptions()->FontZoom(), 150);
}

struct TestListener : ITeeEventListener {
  std::function<void(TTeeEvent&)> action;
  int heard = 0;
  void TeeEvent(TTeeEvent& event) override {
    ++heard;
    if (action) action(event);
  }
};

TEST_F(PanelTest, ListenersMayUseAnEventUpLeaveOrFreeThePanel) {
  TestListener first, second;
  panel->Listeners().Add(&first);
  panel->Listeners().Add(&second);
  first.action = [](TTeeEvent& event) {
    if (dynamic_cast<TTeeMouseEvent*>(&event)) event.Sender->MouseHandled = true;
  };
  Click(panel);
  EXPECT_EQ(second.heard, 0);
  panel->SetView3D(false);
  EXPECT_EQ(second.heard, 1);
  first.action = [&](TTeeEvent& event) { event.Sender->Listeners().Remove(&second); };
  panel->SetView3D(true);
  EXPECT_EQ(second.heard, 1);
  const ObjectLink link(panel);
  first.action = [&](TTeeEvent&) { Free(panel); };
  Click(link.Get());
  EXPECT_FALSE(link);
}

TEST_F(PanelTest, APictureOfAnotherSizeLeavesThePanelAsItWas) {
  const TRect plot = panel->PlotRect();
  const auto bitmap = panel->CreateBitmap(clWhite, {0, 0, 800, 500});
  EXPECT_EQ(bitmap->Width(), 800);
  EXPECT_EQ(bitmap->Canvas()->Pixels(400, 250), clMoneyGreen);
  panel->duringPass = [] { throw Exception("failed"); };
  EXPECT_THROW(panel->CreateBitmap(clWhite, {0, 0, 80, 50}), Exception);
  panel->duringPass = nullptr;
  EXPECT_TRUE(panel->RepaintEnabled);
  EXPECT_TRUE(panel->DrawSurface()->Buffered());
  Application()->ProcessMessages();
  EXPECT_EQ(panel->PlotRect(), plot);
}

// Texts beside the chart on a page go on as they began.
TEST_F(PanelTest, ACanvasKeepsItsToolsWhereAPanelIsDrawn) {
  panel->duringPass = [&] { panel->DrawSurface()->Font()->SetName("Arial"); };
  const auto page = MakeOwned<TBitmap>();
  page->SetSize(200, 200);
  TCanvas* canvas = page->Canvas();
  canvas->Font()->SetName("Calibri");
  canvas->Pen()->SetWidth(3);
  canvas->Brush()->SetColor(clYellow);
  panel->DrawToCanvas(canvas, {10, 10, 100, 100});
  EXPECT_EQ(canvas->Font()->Name(), "Calibri");
  EXPECT_EQ(canvas->Pen()->Width(), 3);
  EXPECT_EQ(canvas->Brush()->Color(), clYellow);
}

TEST_F(PanelTest, PicturesAreAsSmoothAsThePanel) {
  panel->duringPass = [this] {
    panel->DrawSurface()->Pen()->SetStyle(psSolid);
    panel->DrawSurface()->Line(20, 20, 60, 33);
  };
  const auto shades = [this] {
    const auto bitmap = panel->CreateBitmap(clWhite, {0, 0, 80, 50});
    std::set<TColor> colors;
    for (int y = 0; y < 50; ++y)
      for (int x = 0; x < 80; ++x) colors.insert(bitmap->Canvas()->Pixels(x, y));
    return colors.size();
  };
  const std::size_t smooth = shades();
  static_cast<TGDIPlusCanvas*>(panel->DrawSurface())->SetAntialias(false);
  EXPECT_LT(shades(), smooth);
}

TEST_F(PanelTest, DisplayFontsLookAsTheyDid) {
  panel->SetColor(clBlack);
  panel->duringPass = [this] {
    TTeeCanvas3D* surface = panel->DrawSurface();
    surface->SolidBrush(clBlack);
    surface->FillRect(panel->PlotRect());
    const auto font = MakeOwned<TTeeFont>();
    int y = 4;
    for (const char* name : {"LCD Text", "LED Text"}) {
      font->SetName(name);
      font->SetColor(y == 4 ? clLime : clRed);
      font->SetHeight(-24);
      for (const char* line :
           {"!\"#$%&'()*+,-./0123456", "789:;<=>?@ABCDEFGHIJKL", "MNOPQRSTUVWXYZ[\\]^_`a",
            "bcdefghijklmnopqrstuv", "wxyz{|}~ çğıöşü ÇĞİÖŞÜ"}) {
        surface->AssignFont(font.get());
        surface->TextOut(6, y, Tr(line));
        y += 24;
      }
    }
  };
  panel->Invalidate();
  EXPECT_TRUE(MatchesPicture(Picture(form), "chart/panel/fonts.png"));
}

TEST_F(PanelTest, RoundCornersHaveNoDarkEdge) {
  panel->SetDrawSurface(New<TGDIPlusCanvas>());
  panel->SetBevelOuter(bvNone);
  panel->SetColor(clWhite);
  panel->SetBorderRound(60);
  Application()->ProcessMessages();
  const PixelImage picture = Picture(form);
  for (int y = 10; y < 20; ++y)  // above the plot area
    for (int x = 10; x < 40; ++x) EXPECT_GT(picture.Row(y)[x] & 0xFF, 0xE0u) << x << ", " << y;
}

TEST_F(PanelTest, LooksAsItDid) {
  panel->Hide();
  form->SetClientWidth(610);
  form->SetClientHeight(250);
  int count = 0;
  const auto add = [&](const std::function<void(TDrawnPanel*)>& change) {
    TDrawnPanel* made = Make(10 + count % 4 * 150, 10 + count / 4 * 120, 140, 110);
    ++count;
    change(made);
  };
  const auto picture = MakeOwned<TBitmap>();
  picture->SetPixelFormat(pf24bit);
  picture->SetSize(30, 20);
  picture->Canvas()->Brush()->SetColor(clSkyBlue);
  picture->Canvas()->FillRect({0, 0, 30, 20});
  picture->Canvas()->Ellipse(5, 3, 25, 17);

  add([](TDrawnPanel*) {});
  add([](TDrawnPanel* p) {
    p->SetBevelOuter(bvLowered);
    p->SetBevelInner(bvRaised);
    p->SetBorderWidth(4);
  });
  add([](TDrawnPanel* p) {
    p->SetBevelOuter(bvNone);
    p->Border()->Show();
    p->Gradient()->SetEndColor(0xFFE6E6);
    p->Gradient()->Show();
  });
  add([](TDrawnPanel* p) {
    p->SetBevelOuter(bvNone);
    p->SetColor(clWhite);
    p->Shadow()->SetSize(4);
    p->Shadow()->Show();
    p->Border()->Show();
  });
  add([](TDrawnPanel* p) {
    p->SetBevelOuter(bvNone);
    p->SetBorderRound(24);
    p->SetColor(clWhite);
    p->Border()->SetWidth(3);
    p->Border()->SetColor(clNavy);
    p->Border()->Show();
  });
  for (const TTeeBackImageMode mode : {pbmStretch, pbmTile, pbmCenter})
    add([&](TDrawnPanel* p) {
      p->SetMarginUnits(muPixels);
      p->SetMarginTop(80);
      p->BackImage()->SetGraphic(picture.get());
      p->SetBackImageMode(mode);
    });
  EXPECT_TRUE(MatchesPicture(Picture(form), "chart/panel/panels.png"));
}

}  // namespace
