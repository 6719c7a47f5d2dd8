#include "ControlsTest.h"
#include "Input.h"
#include "TAction.h"
#include "TCheckBox.h"
#include "TCustomEdit.h"
#include "TGroupBox.h"
#include "TMemo.h"
#include "TRadioButton.h"
#include "TScrollBox.h"

namespace {

class ClickLog : public TObject {
  CLASS(ClickLog, TObject)
 public:
  std::string text;
  void Click(TObject* sender) { text += static_cast<TComponent*>(sender)->Name(); }
};

class CheckTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    form = MakeForm(300, 200);
    clicks = MakeOwned<ClickLog>();
  }
  template <class T>
  T* Make(const std::string& name, int top, TWinControl* parent = nullptr) {
    auto* control = New<T>(form);
    control->SetName(name);
    control->SetCaption("&" + name);
    control->SetTop(top);
    control->SetParent(parent ? parent : form);
    control->OnClick = TNotifyEvent::Of<&ClickLog::Click>(clicks.get());
    return control;
  }
  TForm* form = nullptr;
  Owned<ClickLog> clicks;
};

TEST_F(CheckTest, AChangedCheckClicksOnce) {
  auto* box = Make<TCheckBox>("A", 10);
  Click(box);
  EXPECT_TRUE(box->Checked());
  Press("<space>");
  Press("<%A>");
  EXPECT_TRUE(box->Checked());
  EXPECT_EQ(clicks->text, "AAA");
  box->SetChecked(true);
  EXPECT_EQ(clicks->text, "AAA");
  box->SetAllowGrayed(true);
  box->SetChecked(false);
  Click(box);
  EXPECT_EQ(box->State(), cbGrayed);
}

TEST_F(CheckTest, OnlyOneOfAGroupIsChecked) {
  auto* a = Make<TRadioButton>("A", 10);
  auto* b = Make<TRadioButton>("B", 30);
  auto* c = Make<TRadioButton>("C", 50);
  auto* group = New<TGroupBox>(form);
  group->SetBounds(150, 10, 140, 60);
  group->SetParent(form);
  auto* other = Make<TRadioButton>("D", 20, group);
  other->SetChecked(true);
  Click(a);
  Press("<down>");
  EXPECT_TRUE(b->Checked());
  EXPECT_FALSE(a->Checked());
  Press("<%C>");
  EXPECT_TRUE(c->Checked() && other->Checked());
  EXPECT_EQ(clicks->text, "DABC");
  // Tab finds only the checked one.
  EXPECT_EQ((std::vector{a->TabStop(), b->TabStop(), c->TabStop()}),
            (std::vector{false, false, true}));
}

TEST_F(CheckTest, WhoPassesAGroupChoosesNothing) {
  Make<TCheckBox>("Before", 10)->SetFocus();
  auto* a = Make<TRadioButton>("A", 30);
  a->SetTabStop(true);
  auto* b = Make<TRadioButton>("B", 50);
  auto* after = Make<TCheckBox>("After", 70);
  Press("<tab>");
  EXPECT_TRUE(a->Focused());
  Press("<tab>");
  EXPECT_TRUE(after->Focused());
  EXPECT_FALSE(a->Checked());
  Press("<+tab><down>");
  EXPECT_TRUE(b->Checked() && b->Focused());
}

TEST_F(CheckTest, AReleasedRadioButtonTellsItsAction) {
  TAction* actions[] = {New<TAction>(form), New<TAction>(form)};
  TRadioButton* buttons[] = {Make<TRadioButton>("A", 10), Make<TRadioButton>("B", 30)};
  for (int i : {0, 1}) buttons[i]->SetAction(actions[i]);
  for (int i : {0, 1, 0}) {
    actions[i]->SetChecked(true);
    EXPECT_TRUE(buttons[i]->Checked());
    EXPECT_FALSE(actions[1 - i]->Checked());
  }
}

TEST_F(CheckTest, ACheckFollowsItsAction) {
  auto* action = New<TAction>(form);
  action->OnExecute = TNotifyEvent::Of<&ClickLog::Click>(clicks.get());
  auto* box = Make<TCheckBox>("A", 10);
  box->SetAction(action);
  action->SetChecked(true);
  EXPECT_TRUE(box->Checked());
  EXPECT_EQ(clicks->text, "");
}

TEST_F(CheckTest, TheFocusScrollsIntoView) {
  auto* box = New<TScrollBox>(form);
  box->SetBounds(10, 10, 150, 100);
  box->SetParent(form);
  std::vector<TEdit*> edits;
  for (int i = 0; i < 10; ++i) {
    edits.push_back(New<TEdit>(form));
    edits.back()->SetBounds(5, 5 + 30 * i, 100, 21);
    edits.back()->SetParent(box);
  }
  EXPECT_TRUE(GetWindowStyle(box->Handle()) & WS_VSCROLL);
  EXPECT_FALSE(GetWindowStyle(box->Handle()) & WS_HSCROLL);
  edits[0]->SetFocus();
  for (int i = 0; i < 9; ++i) Press("<tab>");
  EXPECT_TRUE(edits[9]->Focused());
  EXPECT_LE(edits[9]->Top() + edits[9]->Height(), box->ClientHeight());
  EXPECT_LT(edits[0]->Top(), 0);
  display().MoveMouse(Middle(box));
  for (int i = 0; i < 9; ++i) display().Wheel(120);
  Application()->ProcessMessages();
  EXPECT_EQ(edits[0]->Top(), 5);
}

// The second press of a double click met another word.
TEST_F(CheckTest, WhatIsPressedComesIntoViewAsSomebodyTypes) {
  auto* box = New<TScrollBox>(form);
  box->SetBounds(10, 10, 150, 100);
  box->SetParent(form);
  auto* memo = New<TMemo>(form);
  memo->SetBounds(5, 60, 100, 80);
  memo->SetParent(box);
  memo->SetText("one\r\ntwo\r\nthree\r\nfour");
  display().DoubleClick(memo->ClientToScreen({10, 20}));
  Application()->ProcessMessages();
  EXPECT_EQ(memo->SelText(), "two");
  EXPECT_EQ(box->Scrolled().Y, 0);
  Press("2");
  EXPECT_EQ(memo->Text(), "one\r\n2\r\nthree\r\nfour");
  EXPECT_GT(box->Scrolled().Y, 0);
}

}  // namespace
