#include "ClassRegistry.h"
#include "ControlFixture.h"
#include "FormText.h"
#include "Published.h"
#include "TBoxedEdit.h"
#include "TcxStyleController.h"

namespace {

// Publishes its styles, as the editors do.
class TStyledEdit : public TcxContainer {
  PUBLISHED_CLASS(TStyledEdit, TcxContainer)
};

std::span<const Published> TStyledEdit::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(ParentFont).Default(true),
      PROPERTY(Style),
      PROPERTY(StyleHot),
  };
  return items;
}

class TSharedStyles : public TcxStyleController {
  PUBLISHED_CLASS(TSharedStyles, TcxStyleController)
 public:
  void SetStyle(TcxContainerStyle* value) { AssignStyle(ssiNormal, value); }
};

std::span<const Published> TSharedStyles::PublishedItems() {
  static constexpr Published items[] = {
      Property<&TSharedStyles::NormalStyle, &TSharedStyles::SetStyle>("Style")};
  return items;
}

class ContainerStyleTest : public ControlFixture {
 protected:
  void SetUp() override {
    ControlFixture::SetUp();
    RegisterClasses({TStyledEdit::Class(), TSharedStyles::Class()});
    form = MakeForm(300, 200);
    container = New<TcxContainer>(form);
    container->SetParent(form);
  }
  void TearDown() override {
    UnRegisterClasses({TStyledEdit::Class(), TSharedStyles::Class()});
    ControlFixture::TearDown();
  }

  TcxContainer* container = nullptr;
};

TEST_F(ContainerStyleTest, BordersRiseUnderMouseAndFocus) {
  constexpr struct {
    TcxContainerBorderStyle normal, raised;
  } cases[] = {{cbsNone, cbsFlat},
               {cbsSingle, cbsThick},
               {cbsThick, cbsThick},
               {cbsFlat, cbs3D},
               {cbsUltraFlat, cbsUltraFlat}};
  for (const auto& c : cases) {
    container->Style()->SetHotTrack(true);
    container->Style()->SetBorderStyle(c.normal);
    EXPECT_EQ(container->StyleFocused()->BorderStyle(), c.raised) << c.normal;
    EXPECT_EQ(container->StyleDisabled()->BorderStyle(), c.normal);
    container->Style()->SetHotTrack(false);
    EXPECT_EQ(container->StyleHot()->BorderStyle(), c.normal);
  }
}

TEST_F(ContainerStyleTest, AValueComesFromTheControllersStyleOfTheSameState) {
  auto* controller = New<TcxStyleController>(form);
  auto* far = New<TcxStyleController>(form);
  controller->NormalStyle()->SetStyleController(far);
  container->Style()->SetStyleController(controller);
  far->StyleOfState(ssiHot)->SetBorderColor(clRed);
  far->NormalStyle()->SetColor(clLime);
  far->NormalStyle()->Font()->SetSize(20);
  EXPECT_EQ(container->StyleHot()->BorderColor(), clRed);
  EXPECT_NE(container->StyleFocused()->BorderColor(), clRed);
  EXPECT_EQ(container->Style()->GetVisibleColor(), clLime);
  EXPECT_EQ(container->Color(), clLime);
  EXPECT_EQ(container->Font()->Size(), 20);
  EXPECT_FALSE(container->Style()->AssignedValues().Has(csvFont));

  controller->NormalStyle()->LookAndFeel()->SetKind(lfFlat);
  EXPECT_EQ(container->Style()->BorderStyle(), cbsFlat);

  // A circle is refused.
  far->NormalStyle()->SetStyleController(controller);
  EXPECT_EQ(far->NormalStyle()->StyleController(), nullptr);

  Free(controller);
  EXPECT_EQ(container->Style()->StyleController(), nullptr);
  EXPECT_EQ(container->Color(), clWindow);
}

TEST_F(ContainerStyleTest, AControllersFontEndsWithIt) {
  auto* controller = New<TcxStyleController>(form);
  controller->NormalStyle()->Font()->SetHeight(-24);
  container->Style()->SetStyleController(controller);
  ASSERT_EQ(container->Font()->Height(), -24);
  Free(controller);
  EXPECT_EQ(container->Font()->Height(), form->Font()->Height());
}

TEST_F(ContainerStyleTest, AControllerEndsAsAWholeThoughAHandlerRaises) {
  struct TRaiser : TObject {
    void Raise(TObject*) { throw Exception("no"); }
  };
  const auto raiser = MakeOwned<TRaiser>();
  auto* far = New<TcxStyleController>(form);
  auto* controller = New<TcxStyleController>(form);
  auto* middle = New<TcxStyleController>(form);
  controller->NormalStyle()->SetStyleController(far);
  middle->NormalStyle()->SetStyleController(controller);
  middle->OnStyleChanged = TNotifyEvent::Of<&TRaiser::Raise>(raiser.get());
  expectErrors = true;
  Free(controller);
  EXPECT_FALSE(errors.empty());
  // Nothing of it listens to the other any more.
  far->NormalStyle()->SetColor(clLime);
}

TEST_F(ContainerStyleTest, ValuesOfTheWholeControlAreTheNormalStyles) {
  TcxContainerStyle* hot = container->StyleHot();
  hot->SetEdges({bLeft});
  hot->SetShadow(true);
  hot->Font()->SetSize(15);
  EXPECT_EQ(container->Style()->Edges(), TcxBorders{bLeft});
  EXPECT_TRUE(container->StyleFocused()->Shadow());
  EXPECT_EQ(container->Style()->AssignedValues(),
            (TcxContainerStyleValues{csvEdges, csvShadow, csvFont}));
  EXPECT_EQ(container->StyleDisabled()->GetPaintFont()->Color(), clBtnShadow);
}

class TCounter : public TObject {
  CLASS(TCounter, TObject)
 public:
  int count = 0;
  void Count(TObject*) { ++count; }
};

TEST_F(ContainerStyleTest, ChangesAreToldTogether) {
  const auto counter = MakeOwned<TCounter>();
  const Owned<TcxContainerStyle> free(
      New<TcxContainerStyle>(&TcxContainerStyle::CreateStyle, nullptr, false, nullptr, ssiNormal));
  free->OnChanged = TNotifyEvent::Of<&TCounter::Count>(counter.get());
  free->ChangeTogether([&] {
    free->SetColor(clRed);
    free->SetShadow(true);
    free->Font()->SetSize(12);
  });
  EXPECT_EQ(counter->count, 1);
  free->SetColor(clRed);
  EXPECT_EQ(counter->count, 1);

  const Owned<TcxContainerStyle> values(
      New<TcxContainerStyle>(&TcxContainerStyle::CreateStyle, nullptr, true, nullptr, ssiNormal));
  values->OnChanged = free->OnChanged;
  EXPECT_EQ(values->GetPaintFont()->Size(), MakeOwned<TFont>()->Size()) << "as long as it has none";
  values->Assign(free.get());
  EXPECT_EQ(values->Color(), clRed);
  EXPECT_EQ(values->Font(), free->Font());
  EXPECT_TRUE(values->IsValueAssigned(csvEdges));
  EXPECT_EQ(counter->count, 1);
}

TEST_F(ContainerStyleTest, IsStored) {
  const auto edit = MakeOwned<TStyledEdit>(nullptr);
  edit->SetName("Edit");
  edit->Style()->SetFont(edit->Font());  // as a new one, but assigned
  edit->Style()->SetBorderStyle(cbsThick);
  edit->StyleHot()->SetColor(clLime);
  const Owned<TComponent> read(ReadForm(DescribeForm(edit.get()), nullptr));
  auto* copy = As<TStyledEdit>(read.get());
  EXPECT_EQ(copy->Style()->AssignedValues(), (TcxContainerStyleValues{csvFont, csvBorderStyle}));
  EXPECT_EQ(copy->Style()->BorderStyle(), cbsThick);
  EXPECT_EQ(copy->StyleHot()->Color(), clLime);
}

TEST_F(ContainerStyleTest, AControllersFontKeepsItsSizeOnAnotherScreen) {
  auto* controller = New<TSharedStyles>(form);
  controller->SetName("Controller");
  controller->NormalStyle()->Font()->SetHeight(-12);
  std::string text = DescribeForm(controller);
  const std::string stored = "PixelsPerInch = 96";
  ASSERT_NE(text.find(stored), std::string::npos) << text;
  text.replace(text.find(stored), stored.size(), "PixelsPerInch = 48");
  const Owned<TComponent> read(ReadForm(text, nullptr));
  EXPECT_EQ(As<TcxStyleController>(read.get())->NormalStyle()->Font()->Height(), -24);
}

}  // namespace
