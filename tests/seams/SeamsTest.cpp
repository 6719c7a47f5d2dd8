#include <sanitizer/allocator_interface.h>

#include <random>

#include "BarsTest.h"
#include "ChartUnits.h"
#include "ClassRegistry.h"
#include "FormText.h"
#include "GridUnits.h"
#include "Keys.h"
#include "RibbonUnits.h"
#include "ShownPopups.h"
#include "TCustomEdit.h"
#include "TScreen.h"
#include "TSeamsForm.h"
#include "TcxLookAndFeel.h"
#include "UiControlUnits.h"

namespace {

// Windows in which all areas meet.
class SeamsTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    Free(form);
    RegisterClass(TSeamsForm::Class());
  }
  void TearDown() override {
    TSeamsForm::onEvent = nullptr;
    UnRegisterClass(TSeamsForm::Class());
    BarsTest::TearDown();
  }
  const UnitList& Units() override {
    static const UnitList list({},
                               {&RibbonUnits(), &GridUnits(), &UiControlUnits(), &ChartUnits()});
    return list;
  }
  TSeamsForm* Open(int kind, int left = 40) {
    auto* made = New<TSeamsForm>(&TSeamsForm::CreateNew, Application());
    made->SetBounds(left, 40, 560, 420);
    made->Fill(static_cast<TSeamsForm::Kind>(kind));
    made->Show();
    Application()->ProcessMessages();
    return made;
  }
  // The same window again, from its description.
  TSeamsForm* Reopen(TSeamsForm* old) {
    const std::string text = old->Describe();
    Free(old);
    auto* read = As<TSeamsForm>(ReadForm(text, nullptr));
    Application()->InsertComponent(read);
    read->Show();
    Application()->ProcessMessages();
    return read;
  }
};

class SeamsHandsTest : public SeamsTest, public testing::WithParamInterface<int> {
 protected:
  int Any(int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); }

  // What was done; LOG=1 shows it at once.
  void Note(const std::string& text) {
    log += text;
    if (std::getenv("LOG")) std::cerr << text;
  }

  TPoint AnyPlace() {
    TWinControl* in = window.Get();
    if (!ShownPopups().empty() && Any(3)) in = ShownPopups().back().window;
    if (Any(4) == 0) in = Screen()->Forms(Any(Screen()->FormCount()));
    if (!in || !in->HandleAllocated()) return {Any(700), Any(500)};
    const int height = Any(2) ? 120 : in->Height();
    return in->ClientToScreen({Any(in->Width() + 1), Any(height + 1) - 20});
  }
  TComponent* AnyPart() { return window->Components(Any(window->ComponentCount())); }

  void Use() {
    static constexpr const char* kKeys[] = {
        "V",    "7",    "<alt>",   "<f10>",  "<enter>", "<esc>",  "<tab>",   "<+tab>",
        "<f2>", "<f4>", "<%down>", "<down>", "<up>",    "<left>", "<right>", "<space>",
        "<%m>", "<%h>", "<^tab>",  "<del>",  "<back>",  "<pgdn>", "<^f1>",   "<+f10>"};
    display().Advance(Any(2) ? 1000 : 10);
    const TPoint place = AnyPlace();
    const int what = Any(9);
    Note("use" + std::to_string(what) + " ");
    switch (what) {
      case 0:
        return ClickAt(place);
      case 1:
        display().Click(place, 2);
        break;
      case 2:
        display().DoubleClick(place);
        break;
      case 3:
        return Drag(place, AnyPlace());
      case 4:
        display().MoveMouse(place);
        display().Wheel(Any(2) ? 120 : -120);
        break;
      case 5:
        display().MoveMouse(place);
        break;
      default: {
        const char* keys = kKeys[Any(std::size(kKeys))];
        Note(std::string(keys) + " ");
        return Press(keys);
      }
    }
    Application()->ProcessMessages();
  }
  // What a program does, in a handler or not.
  void Act() {
    if (!window || window->IsDying()) return;
    TComponent* part = AnyPart();
    TdxBarManager* bars = window->Manager();
    if (bars && bars->IsDying()) bars = nullptr;
    TdxBar* bar = bars && bars->Bars()->ItemCount()
                      ? bars->Bars()->Item(Any(bars->Bars()->ItemCount()))
                      : nullptr;
    auto* control = Cast<TWinControl>(part);
    const int deed = Any(16);
    Note("(" + std::to_string(deed) + " " + std::string(part->ClassName()) + ") ");
    switch (deed) {
      case 0:
        if (!part->IsDying()) ObjectLife::End(part);
        return;
      case 1:
        if (Any(4) == 0) Free(window.Get());
        return;
      case 2:
        throw Exception("No");
      case 3:
        return window->SetBounds(Any(200), Any(200), 150 + Any(600), 100 + Any(500));
      case 4:
        if (bars) bars->SetStyle(static_cast<TdxBarManagerStyle>(Any(6)));
        return;
      case 5:
        RootLookAndFeelInstance()->SetNativeStyle(Any(2));
        return RootLookAndFeelInstance()->SetKind(static_cast<TcxLookAndFeelKind>(Any(4)));
      case 6:
        if (control) control->SetVisible(!control->Visible());
        return;
      case 7:
        if (control) control->SetEnabled(!control->Enabled());
        return;
      case 8:
        if (control && control->CanFocus()) control->SetFocus();
        return;
      case 9:
        if (bar) bar->SetVisible(!bar->Visible());
        return;
      case 10:
        if (bar && bar->DockControl() && !bar->IsMainMenu())
          bar->SetDockingStyle(static_cast<TdxBarDockingStyle>(Any(5)));
        return;
      case 11:
        return window->SetBiDiMode(window->BiDiMode() == bdLeftToRight ? bdRightToLeft
                                                                       : bdLeftToRight);
      case 12:
        return window->Font()->SetHeight(-9 - Any(12));
      case 13:
        return (void)window->Describe();
      case 14:
        Application()->ProcessMessages();
        return;
      default:
        return window->Close();
    }
  }
  void Meddle() {
    if (depth > 1 || Any(12) > 0) return;
    Note("[");
    const ScopedCount inside(depth);
    Act();
    Note("] ");
  }
  // Windows that wait for an answer get one.
  void AnswerInLoop() {
    display().WhenIdle([this] {
      constexpr int keys[] = {VK_ESCAPE, VK_RETURN, VK_TAB, VK_DOWN};
      display().ReleaseButton();
      display().TypeKey(keys[Any(4)]);
      AnswerInLoop();
    });
  }

  // Nobody keeps mouse or keyboard for himself.
  void ExpectHandsAreFree() {
    display().ReleaseButton();
    display().Advance(1000);
    TForm* next = MakeForm(200, 100);
    auto* edit = New<TEdit>(next);
    edit->SetParent(next);
    auto* other = New<TEdit>(next);
    other->SetTop(50);
    other->SetParent(next);
    Click(other);
    Type(u"typed");
    EXPECT_EQ(other->Text(), "typed") << log;
    EXPECT_TRUE(ShownPopups().empty()) << log;
    Free(next);
  }

  ObjectLink<TSeamsForm> window;
  std::mt19937 random{static_cast<unsigned>(GetParam())};
  std::string log;
  int depth = 0;
};

TEST_P(SeamsHandsTest, HarmNothing) {
  expectErrors = true;
  AnswerInLoop();
  for (int round = 0; round < 3; ++round) {
    log = "\n";
    TSeamsForm::onEvent = nullptr;
    window = Open(Any(3));
    TSeamsForm::onEvent = [this](TObject*) { Meddle(); };
    for (int step = 0; step < 60 && window; ++step) {
      try {
        Any(5) ? Use() : Act();
        if (window && Any(40) == 0) {
          Note("reopen ");
          TSeamsForm::onEvent = nullptr;
          window = Reopen(window.Get());
          TSeamsForm::onEvent = [this](TObject*) { Meddle(); };
        }
      } catch (const Exception& error) {
        if (std::string(error.Message()) != "No") Note("{" + std::string(error.Message()) + "} ");
      }
      if (window) window->Show();
      Application()->ProcessMessages();
    }
    TSeamsForm::onEvent = nullptr;
    if (window) Free(window.Get());
    Application()->ProcessMessages();
    ExpectHandsAreFree();
  }
}
INSTANTIATE_TEST_SUITE_P(Seeds, SeamsHandsTest,
                         testing::Range(1, std::getenv("SEEDS") ? atoi(std::getenv("SEEDS")) : 4));

// Two windows of a program come and go all day.
TEST_F(SeamsTest, WindowsLeaveNothingBehind) {
  const auto openBoth = [&](int kind) {
    TSeamsForm* one = Open(kind);
    TSeamsForm* other = Open((kind + 1) % 3, 620);
    ClickAt(one, 40, 30);
    Press("<esc><esc>");
    other = Reopen(other);
    ClickAt(other, 40, 200);
    Press("<f2>7<enter>");
    Free(one);
    Free(other);
    Application()->ProcessMessages();
  };
  std::size_t before = 0;
  const int components = Application()->ComponentCount();
  for (int round = 0; round < 6; ++round) {
    if (round == 3) before = __sanitizer_get_current_allocated_bytes();
    for (int kind = 0; kind < 3; ++kind) openBoth(kind);
    EXPECT_EQ(Application()->ComponentCount(), components);
    EXPECT_EQ(Screen()->FormCount(), 0);
    if (std::getenv("LOG")) std::cerr << __sanitizer_get_current_allocated_bytes() << "\n";
  }
  EXPECT_LT(__sanitizer_get_current_allocated_bytes(), before + 20'000);
}

}  // namespace
