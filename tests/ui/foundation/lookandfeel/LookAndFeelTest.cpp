#include "TcxLookAndFeel.h"

#include <gmock/gmock.h>

#include "ClassRegistry.h"
#include "DesktopTest.h"
#include "FormText.h"
#include "FoundationTest.h"
#include "Messages.h"
#include "Published.h"
#include "TApplication.h"
#include "TcxFlatLookAndFeelPainter.h"
#include "TcxLookAndFeelController.h"
#include "TcxOffice11LookAndFeelPainter.h"
#include "TcxWinXPLookAndFeelPainter.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Has a look-and-feel, as a control does, and keeps what it heard.
class TLooking : public TComponent {
  PUBLISHED_CLASS(TLooking, TComponent)
 public:
  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    look = New<TcxLookAndFeel>(&TcxLookAndFeel::CreateOwned, this);
    look->OnChanged = TcxLookAndFeelEvent::Of<&TLooking::LookChanged>(this);
  }
  TcxLookAndFeel* Look() const { return look; }
  void SetLook(TcxLookAndFeel* value) { look->Assign(value); }

  // What changed since the last call.
  std::vector<TcxLookAndFeelValues> News() { return std::exchange(changes_, {}); }

  TcxLookAndFeel* look = nullptr;

 protected:
  void Destroy() override {
    Free(look);
  }

 private:
  void LookChanged(TcxLookAndFeel*, TcxLookAndFeelValues changed) { changes_.push_back(changed); }
  std::vector<TcxLookAndFeelValues> changes_;
};

std::span<const Published> TLooking::PublishedItems() {
  static constexpr Published items[] = {
      Property<&TLooking::Look, &TLooking::SetLook>("LookAndFeel")};
  return items;
}

// Runs before the others: what units have registered stays.
using NoUnitsTest = DesktopTest;
TEST_F(NoUnitsTest, ALookWithoutItsUnitsIsAnError) {
  EXPECT_THROW((void)New<TcxLookAndFeel>(&TcxLookAndFeel::CreateOwned, nullptr), EResNotFound);
}

class LookAndFeelTest : public FoundationTest<DesktopTest> {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    RegisterClass(TLooking::Class());
  }
  void TearDown() override {
    UnRegisterClass(TLooking::Class());
    FoundationTest::TearDown();
  }
};

const TcxLookAndFeelValues kKind{lfvKind}, kNative{lfvNativeStyle};

TEST_F(LookAndFeelTest, TheRootIsSeenByAllThatSetNothing) {
  const auto plain = MakeOwned<TLooking>(nullptr), own = MakeOwned<TLooking>(nullptr);
  const auto child = MakeOwned<TLooking>(nullptr);
  child->look->SetMasterLookAndFeel(own->look);
  EXPECT_EQ(plain->look->GetPainter(), TcxUltraFlatLookAndFeelPainter::Class());

  own->look->SetKind(lfUltraFlat);
  EXPECT_THAT(own->News(), IsEmpty()) << "assigned, but nothing looks different";
  RootLookAndFeelInstance()->SetKind(lfFlat);
  EXPECT_THAT(plain->News(), ElementsAre(kKind));
  EXPECT_EQ(plain->look->GetPainter(), TcxFlatLookAndFeelPainter::Class());
  EXPECT_THAT(own->News(), IsEmpty());
  EXPECT_THAT(child->News(), IsEmpty());
  EXPECT_EQ(child->look->Kind(), lfUltraFlat);

  RootLookAndFeelInstance()->SetNativeStyle(true);
  EXPECT_THAT(child->News(), ElementsAre(kNative)) << "through its master";
  EXPECT_EQ(child->look->GetPainter(), TcxWinXPLookAndFeelPainter::Class());

  own->News();
  own->look->ResetAssignedValues();
  EXPECT_THAT(own->News(), ElementsAre(kKind));
  EXPECT_EQ(child->look->Kind(), lfFlat);
}

TEST_F(LookAndFeelTest, AnOrphanFollowsTheRoot) {
  const auto child = MakeOwned<TLooking>(nullptr);
  {
    const auto master = MakeOwned<TLooking>(nullptr);
    master->look->SetKind(lfOffice11);
    child->look->SetMasterLookAndFeel(master->look);
    EXPECT_EQ(child->look->GetPainter(), TcxOffice11LookAndFeelPainter::Class());
    child->News();
  }
  EXPECT_THAT(child->News(), ElementsAre(kKind));
  EXPECT_EQ(child->look->EffectiveMaster(), RootLookAndFeelInstance());
  RootLookAndFeelInstance()->SetKind(lfFlat);
  EXPECT_EQ(child->look->Kind(), lfFlat);

  child->look->SetMasterLookAndFeel(child->look);
  RootLookAndFeelInstance()->SetMasterLookAndFeel(child->look);
  EXPECT_EQ(child->look->EffectiveMaster(), RootLookAndFeelInstance());
  EXPECT_EQ(RootLookAndFeelInstance()->EffectiveMaster(), nullptr);
}

TEST_F(LookAndFeelTest, TheNativePainterComesAndGoesWithTheTheme) {
  const auto control = MakeOwned<TLooking>(nullptr);
  control->look->SetNativeStyle(true);
  control->look->SetKind(lfFlat);
  EXPECT_EQ(control->look->GetPainterForThemedObject(tcTab), TcxWinXPLookAndFeelPainter::Class());
  EXPECT_EQ(control->look->GetPainterForThemedObjects({tcTab, tcTrayNotify}),
            TcxFlatLookAndFeelPainter::Class());
  control->News();
  {
    SystemInfo system = System();
    system.hasThemes = false;
    const ScopedSystem without(system);
    BroadcastMessage(WM_SYSCOLORCHANGE);
    EXPECT_THAT(control->News(), ElementsAre(kNative));
    EXPECT_EQ(control->look->GetPainter(), TcxFlatLookAndFeelPainter::Class());
  }
  BroadcastMessage(WM_SYSCOLORCHANGE);
  EXPECT_EQ(control->look->GetPainter(), TcxWinXPLookAndFeelPainter::Class());
}

TEST_F(LookAndFeelTest, TheLastControllerTakesItsSettingsAlong) {
  TcxLookAndFeel* const root = RootLookAndFeelInstance();
  {
    const auto first = MakeOwned<TcxLookAndFeelController>(nullptr);
    const Owned<TComponent> second(
        ReadForm("Looks: TcxLookAndFeelController {\n"
                 "  Kind = lfOffice11\n"
                 "  NativeStyle = True\n"
                 "}",
                 nullptr));
    EXPECT_EQ(first->Kind(), lfOffice11);
    EXPECT_TRUE(root->NativeStyle());
  }
  EXPECT_EQ(root->Kind(), lfUltraFlat);
  EXPECT_FALSE(root->NativeStyle());
}

TEST_F(LookAndFeelTest, OneControllerKeepsTheSettings) {
  const auto first = MakeOwned<TcxLookAndFeelController>(nullptr);
  MakeOwned<TcxLookAndFeelController>(nullptr)->SetKind(lfFlat);
  EXPECT_EQ(first->Kind(), lfFlat);
}

TEST_F(LookAndFeelTest, StoresWhatIsAssignedAlsoAnEmptyName) {
  const auto control = MakeOwned<TLooking>(nullptr);
  control->SetName("Control");
  control->look->SetSkinName({});
  control->look->SetKind(lfUltraFlat);
  RootLookAndFeelInstance()->SetSkinName("Sky");
  const Owned<TComponent> copy(ReadForm(DescribeForm(control.get()), nullptr));
  const TcxLookAndFeel* look = As<TLooking>(copy.get())->look;
  EXPECT_EQ(look->AssignedValues(), (TcxLookAndFeelValues{lfvKind, lfvSkinName}));
  EXPECT_EQ(look->SkinName(), "");
}

TEST_F(LookAndFeelTest, ASkinsPainterIsFoundByItsName) {
  const auto control = MakeOwned<TLooking>(nullptr);
  ExtendedStylePainters()->AddPainter("Sky", TcxFlatLookAndFeelPainter::Class());
  RootLookAndFeelInstance()->SetSkinName("SKY");
  EXPECT_EQ(control->look->GetPainter(), TcxFlatLookAndFeelPainter::Class());
  ExtendedStylePainters()->RemovePainter("sky");
  EXPECT_EQ(control->look->GetPainter(), TcxUltraFlatLookAndFeelPainter::Class());
}

TEST_F(LookAndFeelTest, TakesTheLookOfTheBars) {
  struct {
    TdxBarManagerStyle style;
    bool isNative;
    TcxLookAndFeelKind kind;
  } constexpr cases[] = {{bmsStandard, false, lfFlat},
                         {bmsEnhanced, false, lfStandard},
                         {bmsXP, true, lfStandard},
                         {bmsOffice11, false, lfOffice11},
                         {bmsFlat, false, lfUltraFlat}};
  const auto control = MakeOwned<TLooking>(nullptr);
  for (const auto& [style, isNative, kind] : cases) {
    control->look->SetFromBarManagerStyle(style);
    EXPECT_EQ(control->look->NativeStyle(), isNative) << style;
    EXPECT_EQ(control->look->Kind(), kind) << style;
  }
}

TEST_F(LookAndFeelTest, NobodyFollowsHimselfInARing) {
  const auto a = MakeOwned<TLooking>(nullptr), b = MakeOwned<TLooking>(nullptr),
             c = MakeOwned<TLooking>(nullptr);
  b->look->SetMasterLookAndFeel(a->look);
  c->look->SetMasterLookAndFeel(b->look);
  a->look->Assign(c->look);
  RootLookAndFeelInstance()->SetKind(lfFlat);
  EXPECT_EQ(c->look->Kind(), lfFlat);
}

// Frees another one as soon as it hears of a change, and makes a new one each time.
TEST_F(LookAndFeelTest, WhoComesOrGoesMeanwhileTroublesNobodyElse) {
  struct TMeddler : TObject {
    TLooking* victim = nullptr;
    std::vector<Owned<TLooking>> made;
    void Meddle(TcxLookAndFeel*, TcxLookAndFeelValues) {
      Free(victim);
      made.push_back(MakeOwned<TLooking>(nullptr));
    }
  };
  const auto meddler = MakeOwned<TMeddler>();
  meddler->victim = New<TLooking>(nullptr);
  const auto look = MakeOwned<TLooking>(nullptr), last = MakeOwned<TLooking>(nullptr);
  look->look->OnChanged = TcxLookAndFeelEvent::Of<&TMeddler::Meddle>(meddler.get());
  RootLookAndFeelInstance()->SetKind(lfFlat);
  EXPECT_EQ(meddler->made.size(), 1u);
  EXPECT_THAT(last->News(), ElementsAre(kKind));
}

TEST_F(LookAndFeelTest, AllChangeThoughAHandlerRaises) {
  struct TRaiser : TObject {
    std::string shown;
    void Raise(TcxLookAndFeel*, TcxLookAndFeelValues) { throw Exception("no"); }
    void Show(TObject*, const Exception& error) { shown += error.Message(); }
  };
  const auto raiser = MakeOwned<TRaiser>();
  const auto first = MakeOwned<TLooking>(nullptr), last = MakeOwned<TLooking>(nullptr);
  first->look->OnChanged = TcxLookAndFeelEvent::Of<&TRaiser::Raise>(raiser.get());
  Application()->OnException = TExceptionEvent::Of<&TRaiser::Show>(raiser.get());
  RootLookAndFeelInstance()->SetKind(lfFlat);
  Application()->OnException = {};
  EXPECT_THAT(last->News(), ElementsAre(kKind));
  EXPECT_EQ(raiser->shown, "no");
}

}  // namespace
