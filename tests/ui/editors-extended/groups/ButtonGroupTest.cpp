#include "ExtendedEditorsTest.h"
#include "TCheckBox.h"
#include "TcxButtonGroup.h"

namespace {

// A group of check boxes: what a descendant has to say.
class TCheckGroup : public TcxCustomButtonGroup {
  CLASS(TCheckGroup, TcxCustomButtonGroup)
 protected:
  TWinControl* CreateButton() override { return New<TCheckBox>(this); }
};

// Paints a part of a group by itself.
class TPainter : public TObject {
  CLASS(TPainter, TObject)
 public:
  TRect caption, background;
  bool all = false;
  void Paint(TObject*, bool& done) { done = all; }
  void PaintCaption(TObject*, TcxCanvas* canvas, const TRect& bounds, TcxPainterClass, bool& done) {
    canvas->FillRectWithColor(caption = bounds, clRed);
    done = true;
  }
  void PaintBackground(TObject*, TcxCanvas* canvas, const TRect& bounds, TcxPainterClass,
                       bool& done) {
    canvas->FillRectWithColor(background = bounds, clBlue);
    done = true;
  }
};

class ButtonGroupTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    form = MakeForm(300, 200);
    group = New<TCheckGroup>(form);
    group->SetBounds(20, 20, 200, 100);
    group->SetCaption("Group");
    group->SetParent(form);
    for (int i = 0; i < 5; ++i) group->ActiveProperties()->Items()->Add();
  }
  TForm* form = nullptr;
  TCheckGroup* group = nullptr;
};

TEST_F(ButtonGroupTest, HasAButtonForEachItem) {
  TcxCustomButtonGroupProperties* properties = group->ActiveProperties();
  properties->SetColumns(4);  // two rows leave no use for the fourth
  ASSERT_EQ(group->ButtonCount(), 5);
  EXPECT_EQ(group->Buttons(4)->Left() - group->Buttons(2)->Left(),
            group->Buttons(2)->Left() - group->Buttons(0)->Left());
  EXPECT_GT(group->Buttons(1)->Top(), group->Buttons(0)->Top());
  EXPECT_EQ(group->Buttons(2)->Top(), group->Buttons(0)->Top());
  properties->Items()->Items(1)->SetEnabled(false);
  EXPECT_FALSE(group->Buttons(1)->Enabled());
  properties->Items()->Delete(0);
  ASSERT_EQ(group->ButtonCount(), 4);
  EXPECT_FALSE(group->Buttons(0)->Enabled());
  group->SetEnabled(false);
  EXPECT_FALSE(group->Buttons(3)->Enabled());
  properties->Items()->Clear();
  EXPECT_EQ(group->ButtonCount(), 0);
}

TEST_F(ButtonGroupTest, TheProgramMayPaintIt) {
  group->ActiveProperties()->Items()->Clear();
  const auto painter = MakeOwned<TPainter>();
  const auto pixel = [&](int x, int y) {
    group->Invalidate();
    Application()->ProcessMessages();
    return display().PixelAt(group->ClientToScreen({x, y}));
  };
  group->OnCustomPaintCaption = TcxCustomPaintPartEvent::Of<&TPainter::PaintCaption>(painter.get());
  const std::uint32_t ground = pixel(100, 95);
  EXPECT_EQ(pixel(12, 3), 0xFF0000u);
  EXPECT_EQ(pixel(100, 95), ground);
  group->OnCustomPaintBackground =
      TcxCustomPaintPartEvent::Of<&TPainter::PaintBackground>(painter.get());
  EXPECT_EQ(pixel(100, 95), 0x0000FFu);
  EXPECT_EQ(pixel(12, 3), 0xFF0000u);
  EXPECT_EQ(painter->background, TRect(0, 0, 200, 100));
  // All of it: what was there stays.
  group->OnCustomPaint = TcxCustomPaintEvent::Of<&TPainter::Paint>(painter.get());
  painter->all = true;
  painter->caption = {};
  pixel(0, 0);
  EXPECT_TRUE(painter->caption.IsEmpty());
}

}  // namespace
