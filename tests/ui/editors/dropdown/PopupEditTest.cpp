#include "EditorsTest.h"
#include "TButton.h"
#include "TCustomEdit.h"
#include "TPanel.h"
#include "TcxPopupEdit.h"

namespace {

class TLatePostingProperties : public TcxPopupEditProperties {
  CLASS(TLatePostingProperties, TcxPopupEditProperties)
 public:
  bool PostsAfterCloseUp() override { return true; }
};

class TLatePostingEdit : public TcxPopupEdit {
  CLASS(TLatePostingEdit, TcxPopupEdit)
 public:
  ClassRef<TcxCustomEditProperties> GetPropertiesClass() override {
    return TLatePostingProperties::Class();
  }
  void Post(TObject*) { ++posts; }
  int posts = 0;
};

class PopupEditTest : public EditorsTest {
 protected:
  void SetUp() override {
    EditorsTest::SetUp();
    form = MakeForm(400, 300);
    edit = New<TcxPopupEdit>(form);
    edit->SetBounds(20, 20, 120, 21);
    edit->SetParent(form);
    home = New<TPanel>(form);
    home->SetBounds(200, 20, 150, 200);
    home->SetParent(form);
    panel = MakePanel();
    field = New<TEdit>(form);
    field->SetBounds(10, 10, 80, 21);
    field->SetParent(panel);
    edit->Properties()->SetPopupControl(panel);
    edit->SetFocus();
  }
  TPanel* MakePanel() {
    auto* result = New<TPanel>(form);
    result->SetBounds(5, 5, 130, 70);
    result->SetParent(home);
    result->SetVisible(false);
    return result;
  }
  // The window runs a loop of its own until it closes.
  void Open(std::function<void()> whenOpen) {
    bool opened = false;
    display().WhenIdle([&, whenOpen] {
      opened = edit->DroppedDown();
      if (opened) whenOpen();
    });
    edit->SetDroppedDown(true);
    Application()->ProcessMessages();
    EXPECT_TRUE(opened);
    EXPECT_FALSE(edit && edit->DroppedDown());
  }
  void Escape() { display().TypeKey(VK_ESCAPE); }

  TForm* form = nullptr;
  TPanel* home = nullptr;
  TPanel* panel = nullptr;
  TEdit* field = nullptr;
  TcxPopupEdit* edit = nullptr;
};

TEST_F(PopupEditTest, BorrowsAControlAndGivesItBack) {
  panel->SetAlign(alBottom);
  panel->SetVisible(true);
  const TRect bounds = panel->BoundsRect();
  Open([&] {
    EXPECT_EQ(panel->Parent(), edit->PopupWindow());
    EXPECT_EQ(panel->Width(), bounds.Width());
    EXPECT_TRUE(field->Focused());
    EXPECT_TRUE(edit->Focused());
    // A change of the settings while it is open forgets nothing.
    edit->Properties()->SetPopupClientEdge(true);
    display().TypeText(u"7");
    Escape();
  });
  EXPECT_EQ(field->Text(), "7");
  EXPECT_EQ(panel->Parent(), home);
  EXPECT_EQ(panel->BoundsRect(), bounds);
  EXPECT_EQ(panel->Align(), alBottom);
  EXPECT_TRUE(panel->Visible());
  EXPECT_TRUE(edit->Focused());
}

TEST_F(PopupEditTest, APanelBeginsInItsFirstField) {
  Free(field);
  TcxTextEdit* fields[2];
  for (TcxTextEdit*& each : fields) {
    each = New<TcxTextEdit>(form);
    each->SetBounds(10, each == fields[0] ? 10 : 40, 80, 21);
    each->SetParent(panel);
  }
  for (int i = 0; i < 2; ++i)
    Open([&] {
      EXPECT_TRUE(fields[0]->Focused());
      fields[1]->SetFocus();
      Escape();
    });
}

TEST_F(PopupEditTest, ATypedCharacterGoesToTheControl) {
  display().WhenIdle([&] { Escape(); });
  Press("5");
  EXPECT_EQ(field->Text(), "5");
  EXPECT_EQ(edit->Text(), "");
}

TEST_F(PopupEditTest, AWindowThatOnlyTheButtonOpensLeavesTypingToTheText) {
  edit->Properties()->ImmediateDropDown = false;
  Press("5");
  EXPECT_EQ(edit->Text(), "5");
  EXPECT_FALSE(edit->DroppedDown());
}

TEST_F(PopupEditTest, ReplacingOrLosingTheControlLeavesAllInPlace) {
  TPanel* other = MakePanel();
  Open([&] {
    edit->Properties()->SetPopupControl(other);
    EXPECT_EQ(panel->Parent(), home);
    EXPECT_EQ(other->Parent(), edit->PopupWindow());
    Escape();
  });
  EXPECT_EQ(other->Parent(), home);
  // Its former parent goes while it is away.
  Open([&] {
    Free(home);
    Escape();
  });
  EXPECT_EQ(other->Parent(), nullptr);
  // It goes itself.
  Open([&] { Free(other); });
  EXPECT_EQ(edit->Properties()->PopupControl(), nullptr);
  edit->SetDroppedDown(true);
  Application()->ProcessMessages();
  EXPECT_FALSE(edit->DroppedDown());
}

TEST_F(PopupEditTest, ADyingEditorGivesTheControlBack) {
  Open([&] { Free(edit); });
  EXPECT_EQ(panel->Parent(), home);
}

TEST_F(PopupEditTest, ShowsAFormWithoutItsBorder) {
  auto* dialog = New<TForm>(form);
  dialog->SetBounds(0, 0, 180, 90);
  edit->Properties()->SetPopupControl(dialog);
  Open([&] {
    EXPECT_EQ(dialog->BorderStyle(), bsNone);
    EXPECT_TRUE(dialog->Showing());
    Escape();
  });
  EXPECT_EQ(dialog->BorderStyle(), bsSizeable);
  EXPECT_EQ(dialog->Parent(), nullptr);
  EXPECT_FALSE(dialog->Visible());
}

TEST_F(PopupEditTest, PostsOnlyWhatWasAccepted) {
  const auto latePosting =
      TLatePostingEdit::Class().New(&TcxCustomEdit::CreateWithInplace, form, true);
  edit = latePosting;
  edit->SetParent(form);
  edit->SetFocus();
  edit->Properties()->SetPopupControl(panel);
  edit->Properties()->ImmediatePost = true;
  edit->OnPostEditValue = TNotifyEvent::Of<&TLatePostingEdit::Post>(latePosting);
  for (const TcxEditCloseUpReason reason : {curNone, curTab, curClose, curCancel, curEnter}) {
    SCOPED_TRACE(reason);
    latePosting->posts = 0;
    edit->SetModifiedAfterValidation(true);
    Open([&] { edit->PostClosePopup(reason); });
    EXPECT_EQ(latePosting->posts, IsAccepting(reason) ? 1 : 0);
  }
}

TEST_F(PopupEditTest, RefusesToHoldItself) {
  expectErrors = true;
  edit->Properties()->SetPopupControl(form);
  EXPECT_THROW(edit->SetDroppedDown(true), EcxEditError);
  EXPECT_FALSE(edit->DroppedDown());
}

}  // namespace
