#include "ControlsTest.h"
#include "TAction.h"
#include "TButton.h"
#include "TCustomEdit.h"

namespace {

class AnsweringDialog : public TForm {
  CLASS(AnsweringDialog, TForm)
 public:
  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    button = New<TButton>(this);
    button->SetDefault(true);
    button->SetParent(this);
    button->OnClick = TNotifyEvent::Of<&AnsweringDialog::ButtonClick>(this);
    cancel = New<TButton>(this);
    cancel->SetTop(50);
    cancel->SetCancel(true);
    cancel->SetModalResult(mrCancel);
    cancel->SetParent(this);
  }
  bool CloseQuery() override {
    log += "asked ";
    return Inherited::CloseQuery();
  }
  void DoClose(TCloseAction& action) override {
    log += "closed ";
    Inherited::DoClose(action);
  }

  TButton* button = nullptr;
  TButton* cancel = nullptr;
  std::function<void(AnsweringDialog&)> onClick;
  std::string log;

 private:
  void ButtonClick(TObject*) {
    if (onClick) onClick(*this);
  }
};

class DialogTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    main = MakeForm(400, 300);
    dialog = New<AnsweringDialog>(main);
  }
  TForm* main = nullptr;
  AnsweringDialog* dialog = nullptr;
};

TEST_F(DialogTest, EndsAsItsButtonSays) {
  struct Case {
    const char* name;
    TModalResult ofButton;
    std::function<void(AnsweringDialog&)> onClick;
    TModalResult result;
    const char* log;
  };
  const Case cases[] = {
      {"nothing to do", mrOk, {}, mrOk, "asked closed "},
      {"it fails", mrOk, [](AnsweringDialog&) { throw Exception("disk full"); }, mrCancel,
       "open asked closed "},
      {"closed", mrNone, [](AnsweringDialog& d) { d.Close(); }, mrCancel, "asked closed "},
      {"closed with an answer", mrNone,
       [](AnsweringDialog& d) {
         d.SetModalResult(mrYes);
         d.Close();
       },
       mrYes, "asked closed "},
      {"hidden", mrNone, [](AnsweringDialog& d) { d.Hide(); }, mrCancel, ""},
      {"hidden with an answer", mrYes, [](AnsweringDialog& d) { d.Hide(); }, mrYes, ""},
      {"hidden for a moment", mrNone,
       [](AnsweringDialog& d) {
         d.Hide();
         d.Show();
       },
       mrCancel, "open asked closed "},
  };
  expectErrors = true;
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    dialog->button->SetModalResult(c.ofButton);
    dialog->onClick = c.onClick;
    dialog->log.clear();
    const auto isOpen = std::make_shared<bool>(true);
    display().WhenIdle([this] { Press("<enter>"); });
    display().WhenIdle([this, isOpen] {
      if (!*isOpen) return;
      dialog->log += "open ";
      Press("<esc>");
    });
    EXPECT_EQ(dialog->ShowModal(), c.result);
    *isOpen = false;
    Application()->ProcessMessages();
    EXPECT_EQ(dialog->log, c.log);
    EXPECT_FALSE(dialog->Visible());
    EXPECT_TRUE(main->Active());
  }
}

// As a scanner does: no time between the letters and the key.
TEST_F(DialogTest, OkHearsTheKeyBehindTheLetterThatEnablesIt) {
  auto* code = New<TEdit>(dialog);
  code->SetParent(dialog);
  code->SetTabOrder(0);
  struct Gate : TObject {
    TEdit* code = nullptr;
    void Update(TObject* action) {
      static_cast<TAction*>(action)->SetEnabled(!code->Text().empty());
    }
  };
  const auto gate = MakeOwned<Gate>();
  gate->code = code;
  auto* action = New<TAction>(dialog);
  action->SetCaption("&Take");
  action->OnUpdate = TNotifyEvent::Of<&Gate::Update>(gate.get());
  action->OnExecute = {dialog, [](TObject* form, TObject*) {
                         static_cast<AnsweringDialog*>(form)->SetModalResult(mrOk);
                       }};
  dialog->button->SetAction(action);
  for (const char* key : {"<enter>", "<%t>"}) {
    code->SetText("");
    display().WhenIdle([&] {
      EXPECT_FALSE(dialog->button->Enabled());
      Press(key);
      Press(std::string("4") + key);
      if (dialog->ModalResult() == mrNone) Press("<esc>");
    });
    EXPECT_EQ(dialog->ShowModal(), mrOk) << key;
  }
}

TEST_F(DialogTest, ADoubleClickOnOkPressesNothingBelow) {
  struct Ear : TObject {
    int clicks = 0;
    void Click(TObject*) { ++clicks; }
  };
  const auto ear = MakeOwned<Ear>();
  auto* below = New<TButton>(main);
  below->SetAlign(alClient);
  below->SetParent(main);
  below->OnClick = TNotifyEvent::Of<&Ear::Click>(ear.get());
  dialog->SetBounds(main->Left() + 50, main->Top() + 50, 200, 150);
  dialog->button->SetModalResult(mrOk);
  TPoint ok;
  display().WhenIdle([&] {
    ok = Middle(dialog->button);
    display().DoubleClick(ok);
  });
  EXPECT_EQ(dialog->ShowModal(), mrOk);
  Application()->ProcessMessages();
  EXPECT_EQ(ear->clicks, 0);
  ClickAt(ok);
  EXPECT_EQ(ear->clicks, 1);
}

// "Remove" in each line of a list that is built anew.
TEST_F(DialogTest, ASecondPressMeetsTheButtonThatTookThePlaceOfThePressedOne) {
  dialog->SetBounds(main->Left() + 50, main->Top() + 50, 200, 150);
  auto* next = New<TButton>(dialog);
  next->SetBoundsRect(dialog->button->BoundsRect());
  next->SetModalResult(mrYes);
  dialog->onClick = [&](AnsweringDialog& d) {
    d.button->SetParent(nullptr);
    next->SetParent(&d);
  };
  display().WhenIdle([&] {
    display().DoubleClick(Middle(dialog->button));
    Application()->ProcessMessages();
    if (dialog->ModalResult() == mrNone) Press("<esc>");
  });
  EXPECT_EQ(dialog->ShowModal(), mrYes);
}

TEST_F(DialogTest, OneThatIsKeptBeginsAnew) {
  auto* first = New<TEdit>(dialog);
  first->SetParent(dialog);
  first->SetTabOrder(0);
  auto* second = New<TEdit>(dialog);
  second->SetTop(100);
  second->SetParent(dialog);
  dialog->button->SetModalResult(mrOk);
  const auto useIt = [&](TWinControl* begins) {
    display().WhenIdle([&, begins] {
      EXPECT_TRUE(begins->Focused());
      Click(dialog->cancel);
    });
    EXPECT_EQ(dialog->ShowModal(), mrCancel);
    display().WhenIdle([&] { Press("<enter>"); });
    EXPECT_EQ(dialog->ShowModal(), mrOk);
  };
  useIt(first);
  dialog->SetActiveControl(second);
  useIt(second);
  useIt(second);
}

}  // namespace
