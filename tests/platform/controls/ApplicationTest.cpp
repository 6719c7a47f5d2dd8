#include <set>

#include "Clipboard.h"
#include "ControlsTest.h"
#include "EventLoop.h"
#include "MessageBox.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "TAction.h"
#include "TButton.h"
#include "TCustomEdit.h"
#include "TListBox.h"
#include "TMainMenu.h"
#include "TMemo.h"
#include "TMenuItem.h"
#include "TScreen.h"
#include "TTimer.h"

namespace {

class Program : public TObject {
  CLASS(Program, TObject)
 public:
  TEdit* edit = nullptr;
  std::string kept;
  int closed = 0;
  int clicks = 0;
  std::vector<int> answers;
  std::string opened;
  void Open(TObject*, std::uint16_t&, TShiftState) {
    Application()->ProcessMessages();
    auto* const window = New<TForm>(Application());
    window->Show();
    opened = window->Active() ? "active" : "waiting";
  }
  void Question(TObject* timer) {
    As<TTimer>(timer)->SetEnabled(false);
    Application()->ProcessMessages();
    answers.push_back(MessageDlg("Sure?", mtConfirmation, mbYesNo, 0));
  }
  void Delete(TObject*) { answers.push_back(MessageDlg("Sure?", mtConfirmation, mbYesNo, 0)); }
  void Send(TObject* field, std::uint16_t& key, TShiftState) {
    if (key != VK_RETURN && key != 'N') return;
    ShowMessage("Sent: " + As<TMemo>(field)->Text());
    key = 0;
  }
  void Clear(TObject* window) { As<TForm>(window)->SetCaption(""); }
  void Refuse(TObject*) { throw EConvertError("refused"); }
  void Fail(TObject*, const Exception&) { throw EConvertError("failed"); }
  void Keep(TObject*) { kept = edit->Text(); }
  void KeepFrom(TObject* field) { kept = As<TEdit>(field)->Text(); }
  void Click(TObject*) { ++clicks; }
  void Ask(TObject*, bool& canClose) { canClose = false; }
  void Close(TObject*, TCloseAction&) { ++closed; }
};

class ApplicationTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    Application()->CreateForm(TForm::Class(), form);
    form->SetBounds(500, 300, 400, 300);
    form->Show();
    Application()->ProcessMessages();
    form->OnCloseQuery = TCloseQueryEvent::Of<&Program::Ask>(program.get());
    form->OnClose = TCloseEvent::Of<&Program::Close>(program.get());
    program->edit = New<TEdit>(form);
    program->edit->SetParent(form);
    program->edit->SetFocus();
  }
  void TearDown() override {
    Application()->ProcessMessages();  // the end must not reach the next test
    ControlsTest::TearDown();
  }
  void Then(std::function<void()> step) { display().WhenIdle(std::move(step)); }
  // What a box's place says of the window below it.
  static bool StandsOver(TCustomForm* box, TCustomForm* below) {
    const TRect inner = box->BoundsRect();
    const TRect outer = below->BoundsRect();
    return std::abs(inner.Left + inner.Right - outer.Left - outer.Right) <= 2 &&
           std::abs(inner.Top + inner.Bottom - outer.Top - outer.Bottom) <= 2;
  }

  TForm* form = nullptr;
  Owned<Program> program = MakeOwned<Program>();
};

class TFirstForm : public TForm {
  CLASS(TFirstForm, TForm)
 public:
  TForm* tools = nullptr;

 protected:
  void DoCreate() override { Application()->CreateForm(TForm::Class(), tools); }
};

TEST_F(ApplicationTest, TheMainFormMayMakeOthersWhileItIsMade) {
  Free(form);
  TFirstForm* first = nullptr;
  Application()->CreateForm(TFirstForm::Class(), first);
  EXPECT_EQ(Application()->MainForm(), first);
  Free(first->tools);
  Free(first);
  EXPECT_EQ(Application()->MainForm(), nullptr);
}

// A password, say, before it loads what its OnClose saves.
class TAskingForm : public TForm {
  CLASS(TAskingForm, TForm)
 public:
  int closed = 0;

 protected:
  void DoCreate() override {
    EndSession();
    Close();
    EXPECT_FALSE(Application()->Terminated());
    mayClose_ = true;
    Close();
  }
  bool CloseQuery() override { return mayClose_; }
  void DoClose(TCloseAction&) override { ++closed; }

 private:
  bool mayClose_ = false;
};

TEST_F(ApplicationTest, TheEndSavesNothingWhileTheMainFormsOnCreateStillAsks) {
  Free(form);
  RegisterForm(TAskingForm::Class(), "Asking: TAskingForm { Visible = True }");
  TAskingForm* asking = nullptr;
  Application()->CreateForm(TAskingForm::Class(), asking);
  EXPECT_EQ(asking->closed, 0);
  EXPECT_FALSE(asking->Visible());
  EXPECT_TRUE(Application()->Terminated());
  asking->EndSession();
  EXPECT_EQ(asking->closed, 1);
}

TEST_F(ApplicationTest, AMainWindowThatHidesForAWhileGoesOnWhereItWas) {
  auto* second = New<TEdit>(form);
  second->SetTop(100);
  second->SetParent(form);
  second->SetFocus();
  Press("ab");
  form->Hide();
  Application()->ProcessMessages();
  form->Show();
  Application()->ProcessMessages();
  Press("c");
  EXPECT_EQ(second->Text(), "abc");
}

TEST_F(ApplicationTest, TheSystemsEndClosesWithoutQuestionsAlsoUnderABox) {
  program->edit->SetText("new");
  program->edit->OnExit = TNotifyEvent::Of<&Program::Keep>(program.get());
  Then([] { BroadcastMessage(WM_ENDSESSION, 1); });
  EXPECT_EQ(MessageDlg("Sure?", mtConfirmation, mbYesNo, 0), mrCancel);
  EXPECT_TRUE(Application()->Terminated());
  EXPECT_EQ(Application()->ExitCode(), 1);
  EXPECT_EQ(program->closed, 1);
  EXPECT_EQ(program->kept, "new");
}

TEST_F(ApplicationTest, AnInvalidEditDoesNotHoldUpTheSystemsEnd) {
  program->edit->OnExit = TNotifyEvent::Of<&Program::Refuse>(program.get());
  Application()->EndSession();
  EXPECT_EQ(program->closed, 1);
}

TEST_F(ApplicationTest, TheSystemsEndKeepsWhatIsTypedInOtherWindows) {
  auto* const details = New<TForm>(form);
  auto* const field = New<TEdit>(details);
  field->SetParent(details);
  field->OnExit = TNotifyEvent::Of<&Program::KeepFrom>(program.get());
  details->Show();
  Press("Summer");
  Application()->EndSession();
  EXPECT_EQ(program->kept, "Summer");
}

TEST_F(ApplicationTest, ATimerThatAlwaysFailsOpensOneBox) {
  Application()->OnException = {};
  auto* timer = New<TTimer>(form);
  timer->SetInterval(25);
  timer->OnTimer = TNotifyEvent::Of<&Program::Refuse>(program.get());
  int boxes = 0;
  Then([&] { display().Advance(25); });
  for (int i = 0; i < 5; ++i) Then([&] { display().Advance(25); });
  Then([&] {
    for (int i = 0; i < Screen()->FormCount(); ++i) boxes += Screen()->Forms(i)->IsModal();
    timer->SetEnabled(false);
    display().Advance(500);
    display().TypeKey(VK_RETURN);
  });
  Then([&] { Application()->Terminate(); });
  while (!Application()->Terminated()) Application()->HandleMessage();
  EXPECT_EQ(boxes, 1);
}

// And who has closed it can go on, and save his work.
TEST_F(ApplicationTest, AnActionThatAlwaysFailsOpensOneBox) {
  Application()->OnException = {};
  auto* button = New<TButton>(form);
  button->SetParent(form);
  auto* action = New<TAction>(form);
  action->OnUpdate = TNotifyEvent::Of<&Program::Refuse>(program.get());
  button->SetAction(action);
  auto* save = New<TButton>(form);
  save->SetParent(form);
  auto* ready = New<TAction>(form);
  ready->SetEnabled(false);
  ready->OnUpdate = {ready, [](TObject* self, TObject*) { As<TAction>(self)->SetEnabled(true); }};
  save->SetAction(ready);
  int boxes = 0;
  const auto count = [&] {
    for (int i = 0; i < Screen()->FormCount(); ++i) boxes += Screen()->Forms(i)->IsModal();
  };
  Then([&] { display().MoveMouse({5, 5}); });
  Then([&] {
    count();
    display().TypeKey(VK_RETURN);
  });
  Then([&] { display().TypeText(u"a"); });
  Then([&] {
    count();
    Application()->Terminate();
  });
  while (!Application()->Terminated()) Application()->HandleMessage();
  EXPECT_EQ(boxes, 1);
  EXPECT_EQ(program->edit->Text(), "a");
  EXPECT_TRUE(save->Enabled());
}

// The box is in front meanwhile.
TEST_F(ApplicationTest, WhatFailsOnlyInTheFrontWindowOpensOneBox) {
  Application()->OnException = {};
  static const auto fail = [](TObject* window) {
    if (As<TForm>(window)->Active()) throw EConvertError("refused");
  };
  Application()->OnIdle = {form, [](TObject* window, TObject*, bool&) { fail(window); }};
  auto* button = New<TButton>(form);
  button->SetParent(form);
  auto* action = New<TAction>(form);
  action->OnUpdate = {form, [](TObject* window, TObject*) { fail(window); }};
  button->SetAction(action);
  for (const bool isIdle : {true, false}) {
    Then([&] {
      display().Advance(1000);  // a box leaves keys alone that were typed before it
      display().MoveMouse({5, 5});
    });
    Then([&] { display().TypeKey(VK_RETURN); });
    Then([&] { display().MoveMouse({6, 6}); });
    Then([=, this] { display().TypeText(isIdle ? u"a" : u"b"); });
    Then([] { Application()->OnIdle = {}; });
  }
  Then([] { Application()->Terminate(); });
  while (!Application()->Terminated()) Application()->HandleMessage();
  EXPECT_EQ(program->edit->Text(), "ab");
}

// As one that asks a meter with a loose plug.
TEST_F(ApplicationTest, WhatFailsNowAndThenOpensNoBoxAboveItsOther) {
  Application()->OnException = {};
  static int passes;
  passes = 0;
  Application()->OnIdle = {form, [](TObject*, TObject*, bool&) {
                             if (++passes % 2) throw EConvertError("refused");
                           }};
  std::size_t windows = 0;
  for (int x = 1; x < 6; ++x) Then([this, x] { display().MoveMouse({x, 5}); });
  Then([&] {
    windows = Screen()->ShownForms().size();
    Application()->OnIdle = {};
    Application()->Terminate();
  });
  while (!Application()->Terminated()) Application()->HandleMessage();
  EXPECT_EQ(windows, 2);
}

// "Delete" may ask for what is chosen where nothing is, and "Save" stands beside it.
TEST_F(ApplicationTest, AnActionThatFailsKeepsNoMenuFromItsOthers) {
  expectErrors = true;
  auto* menu = New<TMainMenu>(form);
  auto* file = New<TMenuItem>(form);
  form->SetMenu(menu);
  menu->Items()->Add(file);
  const auto add = [&](TNotifyEvent update) {
    auto* action = New<TAction>(form);
    action->OnUpdate = update;
    auto* item = New<TMenuItem>(form);
    item->SetAction(action);
    file->Add(item);
    return action;
  };
  auto* remove = add(TNotifyEvent::Of<&Program::Refuse>(program.get()));
  remove->OnExecute = TNotifyEvent::Of<&Program::Click>(program.get());
  auto* save = add({});
  save->OnExecute = TNotifyEvent::Of<&Program::Click>(program.get());
  save->SetShortCut(ShortCut('S', {ssCtrl}));
  Press("<^s><^s>");
  EXPECT_EQ(program->clicks, 2);
  EXPECT_EQ(errors.size(), 1u);
  EXPECT_THROW(remove->Execute(), Exception) << "it can't tell whether it may";
  EXPECT_EQ(program->clicks, 2);
}

// It makes the window active anew as it closes.
TEST_F(ApplicationTest, AQuestionAsAWindowIsEnteredOrLeftComesOnceEachTime) {
  auto* other = New<TForm>(Application());
  other->Show();
  const auto ask = TNotifyEvent::Of<&Program::Delete>(program.get());
  form->OnDeactivate = TNotifyEvent::Of<&Program::Click>(program.get());
  for (const bool isEntered : {true, false}) {
    (isEntered ? form->OnActivate : other->OnDeactivate) = ask;
    program->answers.clear();
    for (const std::size_t times : {1, 2}) {
      other->SetFocus();
      Application()->ProcessMessages();
      program->clicks = 0;
      Then([&] { display().TypeKey(VK_RETURN); });
      form->SetFocus();
      Application()->ProcessMessages();
      EXPECT_EQ(program->answers.size(), times);
      EXPECT_TRUE(form->Active());
      EXPECT_EQ(program->clicks, 0) << "nobody has left it";
    }
    form->OnActivate = {};
  }
}

// The box that tells it has it painted again.
TEST_F(ApplicationTest, APaintingThatAlwaysFailsOpensOneBox) {
  Application()->OnException = {};
  auto* list = New<TListBox>(form);
  list->SetParent(form);
  list->SetStyle(lbOwnerDrawFixed);
  list->Items()->Add("a");
  list->OnDrawItem = {form, [](TObject*, TWinControl*, int, TRect, TOwnerDrawState) {
                        throw Exception("No such picture");
                      }};
  list->SetFocus();
  int boxes = 0;
  for (int i = 0; i < 3; ++i)
    Then([&] {
      for (int k = 0; k < Screen()->FormCount(); ++k) boxes += Screen()->Forms(k)->IsModal();
      display().TypeKey(VK_RETURN);
    });
  Then([&] { Application()->Terminate(); });
  while (!Application()->Terminated()) Application()->HandleMessage();
  EXPECT_EQ(boxes, 1);
}

TEST_F(ApplicationTest, OnExceptionHearsAllErrorsThatAHandlerRaises) {
  expectErrors = true;
  try {
    std::vector<int>().at(3);
  } catch (...) {
    Application()->HandleException(form);
  }
  EXPECT_EQ(errors.size(), 1u);
}

// Its handler is not the last word.
TEST_F(ApplicationTest, AnErrorWhileAnErrorIsShownIsShownItself) {
  Application()->OnException = TExceptionEvent::Of<&Program::Fail>(program.get());
  auto* timer = New<TTimer>(form);
  timer->SetInterval(25);
  timer->OnTimer = TNotifyEvent::Of<&Program::Refuse>(program.get());
  bool isShown = false;
  Then([&] {
    isShown = Screen()->ActiveForm()->IsModal();
    timer->SetEnabled(false);
    display().Advance(500);
    display().TypeKey(VK_RETURN);
  });
  display().Advance(25);
  EXPECT_NO_THROW(Application()->ProcessMessages());
  EXPECT_TRUE(isShown);
}

TEST_F(ApplicationTest, BoxesStandOverTheirWindowAndEnterDoesWhatTheCallerWants) {
  const auto asked = CausedBy(Cause::Press);
  const struct {
    TMsgDlgButtons buttons;
    TMsgDlgBtn wanted;
    TModalResult result;
  } cases[] = {
      {mbYesNo, mbYes, mrYes},
      {mbYesNo, mbNo, mrNo},
      {mbYesNoCancel, mbCancel, mrCancel},
      {mbOKCancel, mbYes, mrOk},  // it has none
  };
  for (const auto& c : cases) {
    Then([&] {
      EXPECT_TRUE(StandsOver(Screen()->ActiveForm(), form));
      display().TypeKey(VK_RETURN);
    });
    EXPECT_EQ(MessageDlg("Sure?", mtConfirmation, c.buttons, 0, c.wanted), c.result);
  }
}

TEST_F(ApplicationTest, ALetterAnswersABox) {
  const auto asked = CausedBy(Cause::Press);
  for (const auto& [key, result] : {std::pair(u"n", mrNo), {u"Y", mrYes}}) {
    Then([&] { display().TypeText(key); });
    EXPECT_EQ(MessageDlg("Sure?", mtConfirmation, mbYesNo, 0), result);
  }
}

TEST_F(ApplicationTest, WhatOpensHearsNoKeyThatWasPressedBefore) {
  auto* const button = New<TButton>(form);
  button->SetParent(form);
  button->OnClick = TNotifyEvent::Of<&Program::Delete>(program.get());
  button->SetFocus();
  // Held for a while.
  for (int i = 0; i < 5; ++i) display().PressKey(VK_RETURN);
  display().ReleaseKey(VK_RETURN);
  Then([&] { display().TypeKey(VK_ESCAPE); });
  Application()->ProcessMessages();
  EXPECT_EQ(program->answers, std::vector<int>{mrNo});
  // Struck anew, before the question is there: that answers it.
  display().TypeKey(VK_RETURN);
  display().TypeKey(VK_RETURN);
  Application()->ProcessMessages();
  EXPECT_EQ(program->answers, (std::vector<int>{mrNo, mrYes}));
}

TEST_F(ApplicationTest, ADoubleClickAnswersNoQuestionThatItOpens) {
  auto* const button = New<TButton>(form);
  button->SetAlign(alClient);
  button->SetParent(form);
  button->OnClick = TNotifyEvent::Of<&Program::Delete>(program.get());
  TPoint yes;
  Then([&] {
    yes = Screen()->ActiveForm()->ActiveControl()->ClientToScreen({5, 5});
    display().TypeKey(VK_ESCAPE);
  });
  button->Click();
  const auto click = [&] {
    display().PressButton(1);
    display().ReleaseButton(1);
  };
  Then([&] {
    click();
    Then([&] { display().TypeKey(VK_ESCAPE); });
  });
  display().MoveMouse(yes);
  click();
  Application()->ProcessMessages();
  EXPECT_EQ(program->answers, (std::vector<int>{mrNo, mrNo}));
}

TEST_F(ApplicationTest, AKeyThatAHandlerUsesTypesNothing) {
  auto* const memo = New<TMemo>(form);
  memo->SetParent(form);
  memo->OnKeyDown = TKeyEvent::Of<&Program::Send>(program.get());
  memo->SetFocus();
  for (int i = 0; i < 2; ++i) Then([&] { display().TypeKey(VK_ESCAPE); });
  Press("on<enter>e");
  EXPECT_EQ(memo->Text(), "oe");
}

TEST_F(ApplicationTest, AWindowThatAKeyOpensIsActiveAtOnce) {
  program->edit->OnKeyDown = TKeyEvent::Of<&Program::Open>(program.get());
  Press("<f7>");
  EXPECT_EQ(program->opened, "active");
}

// Its OnActivate comes as early, but the keyboard stays where somebody types.
TEST_F(ApplicationTest, AWindowThatComesByItselfIsActiveForTheProgram) {
  auto* const alarm = New<TForm>(Application());
  alarm->OnActivate = TNotifyEvent::Of<&Program::Clear>(program.get());
  alarm->OnDeactivate = TNotifyEvent::Of<&Program::Click>(program.get());
  alarm->SetCaption("old");
  alarm->Show();
  EXPECT_EQ(alarm->Caption(), "");
  alarm->SetCaption("Too hot");
  form->SetFocus();
  Press("a");
  EXPECT_EQ(program->edit->Text(), "a");
  EXPECT_EQ(alarm->Caption(), "Too hot");
  EXPECT_EQ(program->clicks, 1);
  alarm->Hide();
  alarm->OnActivate = TNotifyEvent::Of<&Program::Delete>(program.get());
  Then([&] {
    display().Advance(1000);  // a box that comes by itself takes no key at once
    display().TypeKey(VK_ESCAPE);
  });
  alarm->Show();
  Application()->ProcessMessages();
  EXPECT_EQ(program->answers.size(), 1);
}

TEST_F(ApplicationTest, ToolWindowsGoAndComeWithTheirWindow) {
  auto* const tool = New<TForm>(form);
  tool->SetBorderStyle(bsToolWindow);
  auto* const next = New<TForm>(form);
  int x = 0;
  for (TForm* const window : {tool, next}) {
    window->SetBounds(x, 0, 100, 100);
    window->Show();
    x += 200;
  }
  const auto isSeen = [&](TForm* window) { return display().WindowAt(Middle(window)) != 0; };
  form->Hide();
  EXPECT_FALSE(isSeen(tool));
  EXPECT_TRUE(isSeen(next)) << "a log-in that has led to it is done";
  form->Show();
  EXPECT_TRUE(isSeen(tool));
}

TEST_F(ApplicationTest, AWindowThatComesByItselfLeavesAPressAlone) {
  auto* const button = New<TButton>(form);
  button->SetParent(form);
  button->SetTop(50);
  button->OnClick = TNotifyEvent::Of<&Program::Click>(program.get());
  button->SetFocus();
  const auto remind = [&] {
    Application()->ProcessMessages();
    New<TForm>(form)->Show();
    form->SetFocus();
    Application()->ProcessMessages();
  };
  display().PressKey(VK_SPACE);
  remind();
  display().ReleaseKey(VK_SPACE);
  Application()->ProcessMessages();
  EXPECT_EQ(program->clicks, 1);
  display().MoveMouse(button->ClientToScreen({5, 5}));
  display().PressButton();
  remind();
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(program->clicks, 2);
}

TEST_F(ApplicationTest, WhoTypesGoesOnWhereTheDesktopActivatesWhatIsRaised) {
  auto* const edit = New<TEdit>(form);
  edit->SetParent(form);
  auto* const alarms = New<TForm>(form);
  for (TForm* const window : {alarms, New<TForm>(form)}) window->Show();
  edit->SetFocus();
  Press("a");
  display().SetActivatesRaised(true);
  alarms->Show();
  form->SetFocus();
  Press("b");
  EXPECT_EQ(edit->Text(), "ab");
  // He may want the other one at once.
  const DeviceWindow raised = display().WindowAt(alarms->ClientToScreen({5, 5}));
  display().ChooseByKeys(raised);
  Application()->ProcessMessages();
  EXPECT_TRUE(alarms->Active());
  form->SetFocus();
  // Later it is his own choice, also when it is brought up again and again.
  display().Advance(1000);
  alarms->Show();
  form->SetFocus();
  Application()->ProcessMessages();
  display().ClickFrame(display().WindowAt(alarms->ClientToScreen({5, 5})));
  Application()->ProcessMessages();
  EXPECT_TRUE(alarms->Active());
}

TEST_F(ApplicationTest, AWindowThatComesByItselfHasTheKeyboardBehindABox) {
  auto* const made = New<TForm>(Application());
  made->Show();
  const auto asked = CausedBy(Cause::Press);
  Then([&] { Press("<enter>"); });
  ShowMessage("Made from a template");
  EXPECT_TRUE(made->Active());
}

TEST_F(ApplicationTest, AfterAWindowTheProgramSaysWhoIsNext) {
  const DeviceWindow main = display().FocusWindow();
  auto* const details = New<TForm>(Application());
  details->Show();
  auto* const question = New<TForm>(details);
  question->Show();
  Application()->ProcessMessages();
  question->Hide();
  Application()->ProcessMessages();
  EXPECT_EQ(Screen()->ActiveForm(), details);
  display().ClickFrame(main);
  Application()->ProcessMessages();
  EXPECT_EQ(Screen()->ActiveForm(), form) << "somebody wants it";
}

// He sees it when he pauses, also when it has come amid a pause.
TEST_F(ApplicationTest, WhoTypesOnAnswersNoQuestionOfATimer) {
  auto* timer = New<TTimer>(form);
  timer->SetInterval(25);
  timer->OnTimer = TNotifyEvent::Of<&Program::Question>(program.get());
  Press("a");
  // Nor does a press that was meant for what the box has covered.
  Then([this] {
    for (int i = 0; i < Screen()->ActiveForm()->ControlCount(); ++i)
      if (auto* button = Cast<TButton>(Screen()->ActiveForm()->Controls(i)))
        ClickAt(Middle(button));
  });
  for (const int key : {int{'Y'}, int{VK_SPACE}, int{VK_RETURN}})
    Then([this, key] {
      EXPECT_TRUE(Screen()->ActiveForm()->IsModal());
      display().Advance(200);
      display().TypeKey(key);
    });
  Then([this] {
    display().Advance(500);
    display().TypeText(u"n");
  });
  display().Advance(25);
  Application()->ProcessMessages();
  EXPECT_EQ(program->answers, std::vector<int>{mrNo});
}

TEST_F(ApplicationTest, WhatIsScannedAnswersNoQuestion) {
  const auto asked = CausedBy(Cause::Press);
  Then([this] { display().Scan(u"01Y7"); });
  Then([this] { display().TypeText(u"n"); });
  EXPECT_EQ(MessageDlg("Sell it anyway?", mtConfirmation, mbYesNo, 0), mrNo);
}

TEST_F(ApplicationTest, ATimerDoesNotAskAmidAScannedCode) {
  auto* timer = New<TTimer>(form);
  timer->SetInterval(10);
  timer->OnTimer = TNotifyEvent::Of<&Program::Question>(program.get());
  std::string scanned;
  Then([&] {
    scanned = program->edit->Text();
    display().Advance(500);
    display().TypeText(u"n");
  });
  for (const char16_t digit : std::u16string_view(u"4006381")) {
    display().TypeText({&digit, 1});
    Application()->ProcessMessages();
    display().Advance(5);
  }
  display().Advance(25);
  Application()->ProcessMessages();
  EXPECT_EQ(scanned, "4006381");
  EXPECT_EQ(program->answers, std::vector<int>{mrNo});
}

TEST_F(ApplicationTest, AnErrorIsShownAsASentence) {
  for (const auto& [error, shown] :
       {std::pair("Who is it?", "Who is it?"), {"No name", "No name."}}) {
    Then([&] { Press("<^c><enter>"); });
    Application()->ShowException(Exception(error));
    EXPECT_EQ(GetClipboardText(), shown);
  }
}

TEST_F(ApplicationTest, ABoxWithALongFileNameFitsOnTheScreen) {
  const auto asked = CausedBy(Cause::Press);
  const std::string name(255, 'm');
  Then([&] {
    EXPECT_LT(Screen()->ActiveForm()->Width(), 600);
    EXPECT_GT(Screen()->ActiveForm()->Height(), 150);
    Press("<^c><enter>");
  });
  ShowMessage("The file " + name + " is damaged.");
  EXPECT_EQ(GetClipboardText(), "The file " + name + " is damaged.");
}

TEST_F(ApplicationTest, WhatStandsBehindATabStaysInItsLine) {
  const auto asked = CausedBy(Cause::Press);
  const auto heightOf = [&](const char* text) {
    int height = 0;
    Then([&] {
      height = Screen()->ActiveForm()->Controls(0)->Height();
      Press("<enter>");
    });
    ShowMessage(text);
    return height;
  };
  EXPECT_EQ(heightOf("Name:\tAnna\nCity:\tGraz"), heightOf("Name: Anna\nCity: Graz"));
}

TEST_F(ApplicationTest, ALongTextLeavesTheButtonsOnTheScreen) {
  const auto asked = CausedBy(Cause::Press);
  display().SetMonitors({{{0, 0, 1366, 768}, {0, 0, 1366, 728}, true}});
  std::string names;
  for (int i = 0; i < 300; ++i) names += "default" + std::to_string(i) + ".azb\n";
  Then([&] {
    TCustomForm* const box = Screen()->ActiveForm();
    EXPECT_LT(Middle(box->ActiveControl()).Y, 728);
    const PixelImage before = Picture(box);
    Press("<pgdn>");
    EXPECT_NE(Picture(box).pixels, before.pixels);
    Press("<right><right>");
    EXPECT_EQ(box->ActiveControl()->Text(), "&Yes");
    Press("<enter>");
  });
  EXPECT_EQ(MessageDlg("Delete all of these?\n" + names, mtConfirmation, mbYesNo, 0), mrYes);
}

TEST_F(ApplicationTest, WhatABoxDisablesIsNotAboveOtherProgramsMeanwhile) {
  const auto asked = CausedBy(Cause::Press);
  auto* splash = New<TForm>(Application());
  splash->SetFormStyle(fsStayOnTop);
  splash->Show();
  const auto isOnTop = [](TForm* window) {
    return (GetWindowExStyle(window->Handle()) & WS_EX_TOPMOST) != 0;
  };
  Then([&] {
    EXPECT_FALSE(isOnTop(splash));
    EXPECT_FALSE(GetWindowExStyle(Screen()->ActiveForm()->Handle()) & WS_EX_TOPMOST);
    display().TypeKey(VK_RETURN);
  });
  ShowMessage("Hello");
  EXPECT_TRUE(isOnTop(splash));
}

TEST_F(ApplicationTest, AFramelessDialogHasTheKeyboardAndBelongsToTheWindowBelow) {
  auto* about = New<TForm>(Application());
  about->SetBorderStyle(bsNone);
  Then([&] {
    EXPECT_EQ(GetOwner(about->Handle()), form->Handle());
    EXPECT_TRUE(about->Active());
    display().HoldKeys({.alt = true});
    display().TypeKey(VK_F4);
    display().HoldKeys({});
  });
  EXPECT_EQ(about->ShowModal(), mrCancel);
}

class Kept : public TObject {
  CLASS(Kept, TObject)
 public:
  std::shared_ptr<int> memory;
  void Create() override { memory = std::make_shared<int>(); }
};

// Who opened it may still know an older object, but none that was made since.
TEST_F(ApplicationTest, WhatCameAndWentInADialogGivesItsMemoryBack) {
  auto* older = New<Kept>();
  std::weak_ptr<int> old = older->memory, made, madeInside;
  auto* dialog = New<TForm>(form);
  auto* inside = New<TForm>(form);
  Then([&] {
    auto* object = New<Kept>();
    made = object->memory;
    Free(object);
    Free(older);
    EXPECT_FALSE(made.expired());
    Then([&] {
      EXPECT_TRUE(made.expired());
      EXPECT_FALSE(old.expired());
      auto* outer = New<Kept>();
      made = outer->memory;
      Then([&] {
        auto* inner = New<Kept>();
        madeInside = inner->memory;
        Free(inner);
        Free(outer);
        Then([&] {
          EXPECT_TRUE(madeInside.expired());
          EXPECT_FALSE(made.expired());
          inside->SetModalResult(mrOk);
        });
      });
      inside->ShowModal();
      Then([&] {
        EXPECT_TRUE(made.expired());
        dialog->SetModalResult(mrOk);
      });
    });
  });
  const MessageScope handler;
  dialog->ShowModal();
  EXPECT_FALSE(old.expired());
}

TEST_F(ApplicationTest, AWindowIsNoLargerThanTheScreen) {
  display().SetMonitors({{{0, 0, 800, 600}, {0, 0, 800, 560}, true}});
  auto* large = New<TForm>(Application());
  large->SetPosition(poScreenCenter);
  large->SetBounds(0, 0, 1059, 662);
  large->Show();
  EXPECT_EQ(large->BoundsRect(), (TRect{0, 0, 800, 560}));
}

TEST_F(ApplicationTest, TheLeastSizeOfAWindowGivesWayToTheScreen) {
  display().SetMonitors({{{0, 0, 683, 384}, {0, 0, 683, 364}, true}});
  auto* large = New<TForm>(Application());
  large->Constraints()->SetMinWidth(760);
  large->Constraints()->SetMinHeight(300);
  large->Show();
  EXPECT_EQ(large->BoundsRect(), (TRect{0, 0, 683, 300}));
  display().SetMonitors({{{0, 0, 1366, 768}, {0, 0, 1366, 728}, true}});
  large->SetWidth(300);
  EXPECT_EQ(large->Width(), 760);
}

// As programs store it: the next time there may be another screen.
TEST_F(ApplicationTest, AWindowComesBackFromAScreenThatIsGone) {
  display().SetMonitors({{{0, 0, 800, 600}, {0, 0, 800, 560}, true}});
  const auto shown = [](TRect stored) {
    auto* form = New<TForm>(Application());
    form->SetBoundsRect(stored);
    form->Show();
    return form->BoundsRect();
  };
  EXPECT_EQ(shown({1400, 900, 1900, 1200}), (TRect{300, 260, 800, 560}));
  EXPECT_EQ(shown({-700, -400, -200, -100}), (TRect{0, 0, 500, 300}));
  EXPECT_EQ(shown({100, 80, 1600, 1100}), (TRect{0, 0, 800, 560}));
  EXPECT_EQ(shown({-200, 400, 300, 700}), (TRect{-200, 400, 300, 700})) << "left like this";
}

TEST_F(ApplicationTest, AWindowStaysWherePeopleHavePutIt) {
  const TRect left = {0, 0, 800, 600};
  const TRect right = {800, 0, 1600, 600};
  display().SetMonitors({{left, left, true}, {right, right, false}});
  auto* wide = New<TForm>(Application());
  const TRect overBoth = {100, 50, 1500, 500};
  wide->SetBoundsRect(overBoth);
  wide->Show();
  EXPECT_EQ(wide->BoundsRect(), overBoth);
  const TRect atTheEdge = {1500, 50, 2000, 250};
  wide->SetBoundsRect(atTheEdge);
  wide->Hide();
  wide->Show();
  EXPECT_EQ(wide->BoundsRect(), atTheEdge);
}

// A dialog takes its size from its text in OnShow; a window for searching is pushed aside.
TEST_F(ApplicationTest, AWindowStandsInTheMiddleUntilItIsMoved) {
  auto* window = New<TForm>(form);
  window->SetPosition(poMainFormCenter);
  window->OnShow = {window, [](TObject* shown, TObject*) {
                      As<TForm>(shown)->SetWidth(As<TForm>(shown)->Width() + 40);
                    }};
  const auto showAgain = [&] {
    window->Hide();
    window->Show();
  };
  window->Show();
  EXPECT_TRUE(StandsOver(window, form));
  form->SetLeft(300);
  showAgain();
  EXPECT_TRUE(StandsOver(window, form));
  window->SetLeft(20);
  showAgain();
  EXPECT_EQ(window->Left(), 20);
  window->SetBounds(0, 0, 200, 100);  // for its size
  showAgain();
  EXPECT_TRUE(StandsOver(window, form));
  window->SetLeft(20);
  window->SetPosition(poMainFormCenter);
  showAgain();
  EXPECT_TRUE(StandsOver(window, form));
}

// One that people have moved stays there when it is hidden and shown.
TEST_F(ApplicationTest, WindowsOfDocumentsDontCoverEachOther) {
  const auto open = [] {
    auto* form = New<TForm>(Application());
    form->SetPosition(poDefault);
    form->SetBounds(0, 0, 300, 200);
    form->Show();
    return form;
  };
  const TForm* first = open();
  TForm* second = open();
  EXPECT_EQ(second->Left(), first->Left() + 32);
  EXPECT_EQ(second->Top(), first->Top() + 32);
  second->SetBounds(200, 150, 300, 200);
  second->Hide();
  second->Show();
  EXPECT_EQ(second->BoundsRect(), (TRect{200, 150, 500, 350}));
}

TEST_F(ApplicationTest, NorDoThoseThatFillTheScreensHeight) {
  display().SetMonitors({{{0, 0, 800, 600}, {0, 0, 800, 560}, true}});
  std::set<std::pair<int, int>> corners;
  for (int i = 0; i < 5; ++i) {
    auto* form = New<TForm>(Application());
    form->SetPosition(poDefault);
    form->SetBounds(0, 0, 300, 540);
    form->Show();
    corners.insert({form->Left(), form->Top()});
  }
  EXPECT_EQ(corners.size(), 5u);
}

}  // namespace
