#include "ClassRegistry.h"
#include "ControlsTest.h"
#include "FormText.h"
#include "TCheckBox.h"
#include "TCustomEdit.h"
#include "TPageControl.h"
#include "TPanel.h"
#include "TRadioButton.h"

namespace {

class TabOrderTest : public ControlsTest {
 protected:
  TForm* Read(const std::string& text) {
    auto* form = New<TForm>(&TForm::CreateNew, Application());
    ReadForm("Form1: TForm { " + text + "}", form);
    form->Show();
    Application()->ProcessMessages();
    return form;
  }
};

// Where the keyboard is when the form opens, and after each Tab.
TEST_F(TabOrderTest, TabGoesWhereTheTextSays) {
  constexpr struct {
    const char* text;
    const char* way;
  } cases[] = {
      {"A: TEdit { }  B: TEdit { }  C: TEdit { }", "ABCA"},
      {"A: TEdit { }  B: TEdit { }  C: TEdit { TabOrder = 0 }", "CABC"},
      {"A: TEdit { TabOrder = 2 }  B: TEdit { }  C: TEdit { }", "BCAB"},
      {"A: TEdit { TabOrder = 7 }  B: TEdit { TabOrder = 3 }  C: TEdit { TabOrder = 5 }", "BCAB"},
      {"A: TEdit { TabOrder = 0 }  B: TEdit { TabOrder = 0 }  C: TEdit { }", "ABCA"},
      {"A: TEdit { }  B: TRadioButton { }  C: TRadioButton { }  D: TEdit { }", "ABDA"},
      {"A: TEdit { }  B: TRadioButton { }  C: TRadioButton { Checked = True }  D: TEdit { }",
       "ACDA"},
      {"A: TEdit { }  B: TRadioButton { Enabled = False }  C: TRadioButton { }", "ACAC"},
      {"P: TPageControl { ActivePage = S  S: TTabSheet { TabVisible = False  A: TEdit { } } }  "
       "B: TEdit { }",
       "ABAB"},
      {"ActiveControl = B  A: TEdit { }  B: TEdit { }", "BABA"},
      {"ActiveControl = B  P: TPageControl { S: TTabSheet { A: TEdit { }  B: TEdit { } } }", "BPAB"},
  };
  for (const auto& [text, expected] : cases) {
    const Owned<TForm> form(Read(text));
    std::string way = form->ActiveControl()->Name();
    while (way.size() < 4) {
      Press("<tab>");
      way += form->ActiveControl()->Name();
    }
    EXPECT_EQ(way, expected) << text;
  }
}

// It is off while a timer or its own handler reads something.
TEST_F(TabOrderTest, WhoHadTheKeyboardFromTheStartHasItAgain) {
  const struct {
    const char* meanwhile;
    std::function<void(TForm*)> act;
    const char* next;
  } cases[] = {
      {"nothing", [](TForm*) {}, "A"},
      {"another window", [this](TForm*) { const Owned<TForm> other(MakeForm(100, 100)); }, "A"},
      {"Tab", [this](TForm*) { Press("<tab>"); }, "B"},
      {"a click", [this](TForm* form) { Click(As<TEdit>(form->FindComponent("B"))); }, "B"},
  };
  for (const auto& [meanwhile, act, next] : cases)
    for (const char* name : {"A", "P"})
      for (const auto put : {&TControl::SetEnabled, &TControl::SetVisible}) {
        const Owned<TForm> form(Read("P: TPanel { A: TEdit { } }  B: TEdit { Left = 200 }"));
        auto* const control = As<TControl>(form->FindComponent(name));
        (control->*put)(false);
        act(form.get());
        (control->*put)(true);
        Press("x");
        EXPECT_EQ(As<TEdit>(form->FindComponent(next))->Text(), "x") << name << ", " << meanwhile;
      }
}

TEST_F(TabOrderTest, APlaceThatIsChosenBeforeTheParentHolds) {
  TForm* form = Read("A: TEdit { }  B: TEdit { }");
  auto* edit = New<TEdit>(form);
  edit->SetTabOrder(1);
  EXPECT_EQ(edit->TabOrder(), 1);
  edit->SetParent(form);
  EXPECT_EQ(edit->TabOrder(), 1);
}

TEST_F(TabOrderTest, ACheckOfATextIsNoClick) {
  TForm* form = Read("A: TCheckBox { Checked = True }  B: TCheckBox { State = cbGrayed }");
  EXPECT_TRUE(As<TCheckBox>(form->FindComponent("A"))->Checked());
  EXPECT_EQ(As<TCheckBox>(form->FindComponent("B"))->State(), cbGrayed);
}

}  // namespace
