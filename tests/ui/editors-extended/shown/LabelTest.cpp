#include "ExtendedEditorsTest.h"
#include "FormText.h"
#include "PolarityImages.h"
#include "ReferencePicture.h"
#include "TCanvas.h"
#include "TEditDiary.h"
#include "TImage.h"
#include "TcxEditRepository.h"
#include "TcxEditRepositoryItem.h"
#include "TcxInplaceEditList.h"
#include "TcxLabel.h"
#include "TcxTextEdit.h"

namespace {

class LabelTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    form = MakeForm(400, 200);
    label = Add(20, 20, "&Name");
  }
  TcxLabel* Add(int x, int y, const char* caption) {
    auto* result = New<TcxLabel>(form);
    result->SetBounds(x, y, 121, 21);
    result->SetParent(form);
    result->SetCaption(caption);
    return result;
  }

  const Owned<TEditDiary> diary = MakeOwned<TEditDiary>();
  TForm* form = nullptr;
  TcxLabel* label = nullptr;
};

TEST_F(LabelTest, CaptionAndValueFollowEachOther) {
  diary->Follow(label);
  label->SetEditValue(12);
  EXPECT_EQ(label->Caption(), "12");
  EXPECT_TRUE(Variant::Same(label->EditValue(), 12));
  label->SetCaption("Twelve");
  EXPECT_TRUE(Variant::Same(label->EditValue(), "Twelve"));
  EXPECT_EQ(label->GetDisplayText(), "Twelve");
  label->SetEditValue(Variant::Null());
  EXPECT_EQ(label->Caption(), "");
  EXPECT_EQ(diary->Taken(), "value value value ");
}

TEST_F(LabelTest, ACentredOneStaysWhereItIs) {
  label->Properties()->Alignment()->SetHorz(taCenter);
  const int middle = label->Left() + label->Width() / 2;
  for (const char* caption : {"W", "Wi", "Wid", "Wide", "Wider"}) {
    label->SetCaption(caption);
    const TRect place = label->BoundsRect();
    EXPECT_NEAR(place.Left + place.Width() / 2, middle, 1) << caption;
    for (int i = 0; i < 5; ++i) label->SetBounds(place.Left, 20 + i, place.Width(), place.Height());
    EXPECT_EQ(label->Left(), place.Left) << caption;
  }
}

TEST_F(LabelTest, ItsLetterGivesTheFocusAway) {
  auto* name = New<TcxTextEdit>(form);
  name->SetBounds(150, 20, 100, 21);
  name->SetParent(form);
  auto* other = New<TcxTextEdit>(form);
  other->SetBounds(150, 60, 100, 21);
  other->SetParent(form);
  label->SetFocusControl(label);
  EXPECT_EQ(label->FocusControl(), nullptr);
  label->SetFocusControl(name);
  other->SetFocus();
  Click(label);
  EXPECT_TRUE(other->Focused());
  Press("<%N>");
  EXPECT_TRUE(name->Focused());
  Free(name);
  EXPECT_EQ(label->FocusControl(), nullptr);
}

TEST_F(LabelTest, OneThatCanBeDraggedIsClickedToo) {
  static int clicks;
  clicks = 0;
  label->SetDragMode(dmAutomatic);
  label->OnClick = {form, [](TObject*, TObject*) { ++clicks; }};
  Click(label);
  EXPECT_EQ(clicks, 1);
  EXPECT_FALSE(GetCaptureControl());
}

TEST_F(LabelTest, IsAsLargeAsItsText) {
  const int width = label->Width();
  label->SetCaption("&Name and surname");
  EXPECT_GT(label->Width(), width);
  const TSize lying{label->Width(), label->Height()};
  // 450 degrees are 90, and -270 too.
  for (const int angle : {90, 450, -270}) {
    label->Properties()->SetAngle(angle);
    EXPECT_EQ(label->Width(), lying.cy);
    EXPECT_EQ(label->Height(), lying.cx);
  }
  label->Properties()->SetAngle(0);
  label->Properties()->SetDepth(5);
  EXPECT_EQ(label->Width(), lying.cx);  // no effect yet
  label->Properties()->SetLabelEffect(cxleCool);
  EXPECT_EQ(label->Width(), lying.cx + 5);
  label->Properties()->SetLabelEffect(cxleNormal);
  // The right end stays.
  label->Properties()->Alignment()->SetHorz(taRightJustify);
  const int right = label->Left() + label->Width();
  label->SetCaption("&Name");
  EXPECT_EQ(label->Left() + label->Width(), right);
  // A line and a size of its own exclude each other.
  label->Properties()->LineOptions()->SetVisible(true);
  EXPECT_FALSE(label->AutoSize());
  label->SetAutoSize(true);
  EXPECT_FALSE(label->Properties()->LineOptions()->Visible());
}

// In a window that is open it has its size before it has a text.
TEST_F(LabelTest, KeepsTheRoomThatItIsGivenBeforeItsText) {
  const auto add = [&](const std::function<void(TcxLabel*)>& set) {
    auto* late = New<TcxLabel>(form);
    late->SetParent(form);
    late->SetBounds(20, 60, 100, 40);
    set(late);
    late->SetCaption("Two words or more, and some");
    return late->BoundsRect();
  };
  EXPECT_EQ(add([](TcxLabel* late) { late->SetAutoSize(false); }), Bounds(20, 60, 100, 40));
  EXPECT_EQ(add([](TcxLabel* late) { late->Properties()->SetWordWrap(true); }).Width(), 100);
  EXPECT_EQ(
      add([](TcxLabel* late) { late->Properties()->Alignment()->SetHorz(taRightJustify); }).Right,
      120);
}

// A message above a table: its lines go with it.
TEST_F(LabelTest, GivesItsRoomBackWithItsText) {
  label->Properties()->SetWordWrap(true);
  label->SetAlign(alTop);
  const int height = label->Height();
  label->SetCaption(
      "A message that takes more than one line here: it says what is wrong, and what to do");
  EXPECT_GT(label->Height(), height);
  label->SetCaption("");
  EXPECT_EQ(label->Height(), height);
}

TEST_F(LabelTest, WrapsInItsWidth) {
  const int height = label->Height();
  label->Properties()->SetWordWrap(true);
  label->SetWidth(60);
  label->SetCaption("A caption that needs more lines");
  EXPECT_EQ(label->Width(), 60);
  EXPECT_GT(label->Height(), 2 * height);
}

// Through a stored form, a shared definition and a cell.
TEST_F(LabelTest, ItsSettingsGoRound) {
  TcxLabelProperties* properties = label->Properties();
  label->SetName("Stored");
  form->SetName("Page");
  properties->SetAngle(30);
  properties->SetDepth(3);
  properties->SetLabelEffect(cxleFun);
  properties->SetLabelStyle(cxlsOutLine);
  properties->SetShowEndEllipsis(true);
  properties->Glyph()->SetSize(4, 4);
  properties->LineOptions()->SetAlignment(cxllaBottom);
  auto* copy = New<TForm>(nullptr);
  ReadForm(DescribeForm(form), copy);
  auto* stored = static_cast<TcxLabel*>(copy->FindComponent("Stored"));
  const auto other = MakeOwned<TcxLabelProperties>();
  other->Assign(stored->Properties());
  EXPECT_EQ(stored->Caption(), "&Name");
  EXPECT_EQ(other->Angle(), 30);
  EXPECT_EQ(other->Depth(), 3);
  EXPECT_EQ(other->LabelEffect(), cxleFun);
  EXPECT_EQ(other->LabelStyle(), cxlsOutLine);
  EXPECT_TRUE(other->ShowEndEllipsis());
  EXPECT_TRUE(other->HasGlyph());
  EXPECT_EQ(other->LineOptions()->Alignment(), cxllaBottom);

  const auto cells = MakeOwned<TcxInplaceEditList>(form);
  TcxCustomEdit* cell = cells->GetEditFor(other.get());
  cell->SetParent(form);
  cell->SetBounds(200, 20, 80, 18);
  cell->SetEditValue(7);
  TcxCustomEditData* data = nullptr;
  cell->Activate(data);
  EXPECT_TRUE(cell->Deactivate());
  EXPECT_TRUE(Variant::Same(cell->EditValue(), 7));
}

TEST_F(LabelTest, HandlersMayDoAnything) {
  expectErrors = true;
  for (const std::string act : {"free", "form", "raise", "set"}) {
    for (const bool byCaption : {false, true}) {
      SCOPED_TRACE(act + (byCaption ? " caption" : " value"));
      form = MakeForm(300, 100);
      label = Add(20, 20, "Name");
      diary->Follow(label);
      const auto program = [&] {
        try {
          const MessageScope scope;
          byCaption ? label->SetCaption("New") : label->SetEditValue("New");
        } catch (const Exception&) {
        }
      };
      diary->TryHandler(
          "", act, label, [&] { label->SetCaption("Other"); }, program);
      if (!label) continue;
      label->SetEditValue("Last");
      EXPECT_EQ(label->Caption(), "Last");
      EXPECT_EQ(label->GetDisplayText(), "Last");
    }
  }
}

TEST_F(LabelTest, StandsOnThePictureThatIsThereNow) {
  auto* image = New<TImage>(form);
  image->SetParent(form);
  label->SetTransparent(true);
  Picture(form);
  image->Canvas()->Brush()->SetColor(clLime);
  image->Canvas()->FillRect(image->ClientRect());
  const PixelImage shown = Picture(form);
  label->Invalidate();
  EXPECT_TRUE(shown.pixels == Picture(form).pixels);
}

TEST_F(LabelTest, IsPhotographed) {
  form = MakeForm(620, 400);
  const auto big = [&](int x, int y, const char* caption, int size = 20) {
    label = Add(x, y, caption);
    label->Style()->Font()->SetSize(size);
    return label->Properties();
  };
  // Depths, in their directions.
  int x = 10;
  for (const TcxLabelEffect effect : {cxleFun, cxleExtrude, cxleCool}) {
    for (const TcxLabelOrientation to : {cxoRightBottom, cxoLeftTop}) {
      TcxLabelProperties* deep = big(x, 10, "Deep");
      deep->SetLabelEffect(effect);
      deep->SetDepth(6);
      deep->SetOrientation(to);
      deep->SetShadowedColor(effect == cxleExtrude ? TColor{0x9A5B2B} : clSilver);
      if (effect == cxleExtrude) label->Style()->SetTextColor(0xE0A060);
      x += 100;
    }
  }
  // Styles, large and small.
  x = 10;
  for (const TcxLabelStyle style : {cxlsNormal, cxlsRaised, cxlsLowered, cxlsOutLine}) {
    big(x, 60, "Styles")->SetLabelStyle(style);
    big(x, 100, "Small style", 9)->SetLabelStyle(style);
    x += 120;
  }
  TcxLabelProperties* outline = big(x, 60, "Wide");
  outline->SetLabelStyle(cxlsOutLine);
  outline->SetPenWidth(2);
  // Turned.
  x = 10;
  for (const int angle : {30, 90, 180, 270, 330}) {
    TcxLabelProperties* turned = big(x, 130, "&Turned", 14);
    turned->SetAngle(angle);
    if (angle == 330) {
      turned->SetLabelEffect(cxleCool);
      turned->SetDepth(3);
    }
    x += 90;
  }
  // Filled with a picture.
  auto* images = MakePolarityImages(form, 12);
  const auto picture = MakeOwned<TBitmap>();
  picture->SetSize(12, 12);
  picture->Canvas()->Brush()->SetColor(0xE0A060);
  picture->Canvas()->FillRect({0, 0, 12, 12});
  images->Draw(picture->Canvas(), 0, 0, 0);
  big(10, 230, "FILLED", 36)->SetGlyph(picture.get());
  TcxLabelProperties* both = big(260, 230, "FILLED", 36);
  both->SetGlyph(picture.get());
  both->SetLabelStyle(cxlsOutLine);
  // With lines, and disabled.
  int y = 300;
  for (const TcxLabelLineAlignment line : {cxllaTop, cxllaCenter, cxllaBottom}) {
    label = Add(10, y, "A line beside it");
    label->Properties()->LineOptions()->SetAlignment(line);
    label->Properties()->LineOptions()->SetVisible(true);
    label->SetBounds(10, y, 200, 21);
    y += 28;
  }
  label = Add(240, 300, "Beside");
  label->Properties()->LineOptions()->SetVisible(true);
  label->Properties()->SetAngle(90);
  label->SetBounds(240, 300, 21, 90);
  Add(300, 300, "Disabled")->SetEnabled(false);
  label = Add(300, 330, "With a frame");
  label->Style()->SetBorderStyle(ebsSingle);
  label = Add(420, 300, "Several words that wrap");
  label->Properties()->SetWordWrap(true);
  label->SetWidth(80);
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/editors-extended/shown/labels.png"));
}

}  // namespace
