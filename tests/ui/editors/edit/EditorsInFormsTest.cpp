#include "EditorsTest.h"
#include "MessageBox.h"
#include "TButton.h"
#include "TGroupBox.h"
#include "TScreen.h"
#include "TScrollBox.h"
#include "TStrings.h"
#include "TcxComboBox.h"
#include "TcxTextEdit.h"
#include "VariantTexts.h"

namespace {

// Editors among the other controls of a form.
class EditorsInFormsTest : public EditorsTest {
 protected:
  void SetUp() override {
    EditorsTest::SetUp();
    form = MakeForm(400, 300);
  }
  template <class T>
  T* Add(TWinControl* parent, const TRect& bounds) {
    T* result = New<T>(form);
    result->SetBoundsRect(bounds);
    result->SetParent(parent);
    return result;
  }
  static bool IsInView(TScrollBox* box, TWinControl* control) {
    const TPoint corner = box->ScreenToClient(control->ClientToScreen({0, 0}));
    return corner.Y >= 0 && corner.Y + control->Height() <= box->ClientHeight();
  }
  TForm* form = nullptr;
};

TEST_F(EditorsInFormsTest, TabBringsEachIntoView) {
  auto* box = Add<TScrollBox>(form, {10, 10, 210, 110});
  std::vector<TcxTextEdit*> edits;
  for (int i = 0; i < 9; ++i) edits.push_back(Add<TcxTextEdit>(box, Bounds(5, 30 * i, 120, 21)));
  edits[0]->SetFocus();
  for (int step = 1; step <= 9; ++step) {
    Press("<tab>");
    EXPECT_TRUE(IsInView(box, edits[step % 9])) << step;
    for (int i = 0; i < 9; ++i) EXPECT_EQ(edits[i]->Top() + box->Scrolled().Y, 30 * i) << step;
  }
}

TEST_F(EditorsInFormsTest, AFieldComesIntoViewNotItsGroup) {
  auto* box = Add<TScrollBox>(form, {10, 10, 210, 110});
  auto* group = Add<TGroupBox>(box, {0, 0, 170, 400});
  std::vector<TcxTextEdit*> edits;
  for (int i = 0; i < 10; ++i)
    edits.push_back(Add<TcxTextEdit>(group, Bounds(5, 20 + 36 * i, 120, 21)));
  edits[7]->SetFocus();
  EXPECT_TRUE(IsInView(box, edits[7]));
  // A press changes nothing that is in view.
  const TPoint scrolled = box->Scrolled();
  ClickAt(edits[6], 30, 10);
  EXPECT_TRUE(edits[6]->HasFocus());
  EXPECT_EQ(box->Scrolled(), scrolled);
}

TEST_F(EditorsInFormsTest, ADialogWithARefusedEntryStaysOpen) {
  form->Hide();
  auto* edit = Add<TcxTextEdit>(form, {10, 10, 150, 31});
  edit->OwnProperties()->OnValidate = {
      edit, [](TObject*, TObject*, Variant& value, std::string& text, bool& error) {
        error = VariantToAnsiString(value) == "bad";
        text = "Not this.";
      }};
  auto* ok = Add<TButton>(form, {10, 50, 80, 75});
  ok->SetDefault(true);
  ok->SetModalResult(mrOk);
  auto* cancel = Add<TButton>(form, {90, 50, 160, 75});
  cancel->SetCancel(true);
  cancel->SetModalResult(mrCancel);

  expectErrors = true;
  display().WhenIdle([&] { Press("old<enter>"); });
  EXPECT_EQ(form->ShowModal(), mrOk);
  display().WhenIdle([&] { Press("<^a>bad<enter>"); });
  display().WhenIdle([&] {
    EXPECT_EQ(errors, std::vector<std::string>{"Not this."});
    EXPECT_TRUE(form->Visible());
    EXPECT_TRUE(edit->HasFocus());
    // Esc takes the entry back, not the dialog.
    Press("<esc>");
    EXPECT_TRUE(form->Visible());
    EXPECT_EQ(edit->GetDisplayText(), "old");
    Press("<^a>good<enter>");
  });
  EXPECT_EQ(form->ShowModal(), mrOk);
  EXPECT_EQ(VariantToAnsiString(edit->EditValue()), "good");

  display().WhenIdle([&] { Press("bad<esc><esc>"); });
  EXPECT_EQ(form->ShowModal(), mrCancel);
  EXPECT_EQ(errors.size(), 1u);
  EXPECT_EQ(VariantToAnsiString(edit->EditValue()), "good");

  // Nor does it hold back the mouse. What is right counts: many a "Close" is such a button.
  const std::function<void()> ways[] = {[&] { ClickAt(cancel, 10, 10); },
                                        [&] { SendMessage(form->Handle(), WM_CLOSE); }};
  for (const auto& close : ways) {
    edit->SetText("good");
    for (const char* entry : {"<^a>bad", "<^a>late"}) {
      display().WhenIdle([&] {
        Press(entry);
        close();
      });
      EXPECT_EQ(form->ShowModal(), mrCancel);
    }
    EXPECT_EQ(errors.size(), 1u);
    EXPECT_EQ(VariantToAnsiString(edit->EditValue()), "late");
  }
}

// A scanned code is found, and the window done with.
TEST_F(EditorsInFormsTest, WhoChecksAnEntryMayCloseTheWindow) {
  auto* edit = Add<TcxTextEdit>(form, {10, 10, 150, 31});
  edit->OwnProperties()->OnValidate = {
      form, [](TObject* window, TObject*, Variant&, std::string&, bool&) {
        static_cast<TForm*>(window)->Close();
      }};
  Add<TcxTextEdit>(form, {10, 50, 150, 71});
  edit->SetFocus();
  Press("one<tab>");
  EXPECT_FALSE(form->Visible());
  EXPECT_EQ(edit->EditValue(), "one");
  display().WhenIdle([&] { Press("<^a>two<tab>"); });
  EXPECT_EQ(form->ShowModal(), mrCancel);
  EXPECT_EQ(edit->EditValue(), "two");
}

// A name that nobody knows: the window with all customers.
TEST_F(EditorsInFormsTest, WhoChecksAnEntryMayOpenAnotherWindow) {
  auto* edit = Add<TcxTextEdit>(form, {10, 10, 150, 31});
  edit->OwnProperties()->OnValidate = {
      form, [](TObject*, TObject*, Variant&, std::string&, bool&) {
        New<TForm>(Application())->Show();
      }};
  Add<TcxTextEdit>(form, {10, 50, 150, 71});
  edit->SetFocus();
  const int before = Screen()->FormCount();
  Press("one<tab>");
  EXPECT_EQ(Screen()->FormCount(), before + 1);
  EXPECT_EQ(edit->EditValue(), "one");
}

TEST_F(EditorsInFormsTest, AWindowThatOpensAsAFieldIsLeftKeepsTheKeyboard) {
  auto* edit = Add<TcxTextEdit>(form, {10, 10, 150, 31});
  auto* next = Add<TcxTextEdit>(form, {10, 50, 150, 71});
  edit->OnExit = {form, [](TObject*, TObject*) { New<TForm>(Application())->Show(); }};
  edit->SetFocus();
  Press("one<tab>");
  EXPECT_FALSE(form->Active());
  form->SetFocus();
  Press("two");
  EXPECT_EQ(next->Text(), "two");
}

TEST_F(EditorsInFormsTest, TheNextRecordMayHaveWhatWasTypedAndGivenUp) {
  form->Hide();
  auto* edit = Add<TcxTextEdit>(form, {10, 10, 150, 31});
  auto* cancel = Add<TButton>(form, {90, 50, 160, 75});
  cancel->SetCancel(true);
  cancel->SetModalResult(mrCancel);
  edit->SetText("Ann");
  display().WhenIdle([&] { Press("<^a>Eve<esc>"); });
  EXPECT_EQ(form->ShowModal(), mrCancel);
  EXPECT_EQ(VariantToAnsiString(edit->EditValue()), "Ann");
  edit->SetText("Eve");
  EXPECT_EQ(VariantToAnsiString(edit->EditValue()), "Eve");
  // Also as the dialog comes again.
  edit->SetText("Ann");
  display().WhenIdle([&] { Press("<^a>Ben<esc>"); });
  form->ShowModal();
  form->OnShow = {
      edit, [](TObject* edited, TObject*) { static_cast<TcxTextEdit*>(edited)->SetText("Ben"); }};
  display().WhenIdle([&] { Press("<esc>"); });
  form->ShowModal();
  EXPECT_EQ(VariantToAnsiString(edit->EditValue()), "Ben");
  form->OnShow = {};
}

TEST_F(EditorsInFormsTest, WhatWasRefusedIsTypedOver) {
  auto* count = Add<TcxTextEdit>(form, {10, 10, 150, 31});
  auto* const go = Add<TButton>(form, {90, 50, 160, 75});
  go->SetCaption("&Go");
  go->SetDefault(true);
  expectErrors = true;
  static constexpr auto kIsWrong = [](const Variant& value) { return value.ToText().size() < 2; };
  const TcxEditValidateEvent handlers[] = {
      {form,
       [](TObject*, TObject*, Variant& value, std::string& text, bool& error) {
         error = kIsWrong(value);
         text = "There are 10.";
       }},
      {form, [](TObject*, TObject*, Variant& value, std::string&, bool&) {
         if (kIsWrong(value)) throw Exception("There are 10.");
       }}};
  for (const TcxEditValidateEvent& handler : handlers)
    for (const char* done : {"<enter>", "<tab>", "<%g>"}) {
      SCOPED_TRACE(done);
      count->OwnProperties()->OnValidate = handler;
      count->SetEditValue("30");
      count->SetFocus();
      errors.clear();
      Press(std::string("5") + done);
      EXPECT_EQ(errors, std::vector<std::string>{"There are 10."});
      Press(std::string("20") + done);
      EXPECT_EQ(VariantToAnsiString(count->EditValue()), "20");
    }
}

// Such as one that stores it at once, or leads on to the next field.
TEST_F(EditorsInFormsTest, AHandlerThatHearsOfAChoiceGetsNoFurtherThanItsCheck) {
  static TcxTextEdit* next;
  auto* const combo = Add<TcxComboBox>(form, {10, 10, 150, 31});
  combo->Properties()->Items()->Add("Ulm");
  next = Add<TcxTextEdit>(form, {10, 40, 150, 61});
  combo->Properties()->OnValidate = {
      form, [](TObject*, TObject*, Variant&, std::string& text, bool& error) {
        error = true;
        text = "Not now.";
      }};
  const TNotifyEvent handlers[] = {
      {combo, [](TObject* field, TObject*) { As<TcxComboBox>(field)->PostEditValue(true); }},
      {combo, [](TObject*, TObject*) { next->SetFocus(); }}};
  expectErrors = true;
  for (const TNotifyEvent& handler : handlers) {
    combo->SetFocus();
    combo->Properties()->OnEditValueChanged = handler;
    Press("<down>");
    EXPECT_EQ(std::exchange(errors, {}), std::vector<std::string>{"Not now."});
    EXPECT_TRUE(combo->Focused());
    combo->Properties()->OnEditValueChanged = {};
    Press("<esc>");
  }
}

TEST_F(EditorsInFormsTest, WhatARefusalHasPutRightIsTakenNextTime) {
  auto* const count = Add<TcxTextEdit>(form, {10, 10, 150, 31});
  auto* const next = Add<TcxTextEdit>(form, {10, 40, 150, 61});
  count->Properties()->OnValidate = {
      form, [](TObject*, TObject*, Variant& value, std::string& text, bool& error) {
        error = value.ToText() == "12";
        if (error) value = Variant("10");
        text = "There are 10.";
      }};
  expectErrors = true;
  const std::function<void()> ways[] = {[&] { Press("<tab>"); }, [&] { Click(next); }};
  for (const auto& leave : ways) {
    count->SetFocus();
    Press("12");
    leave();
    EXPECT_EQ(std::exchange(errors, {}), std::vector<std::string>{"There are 10."});
    leave();
    EXPECT_TRUE(next->HasFocus());
    EXPECT_EQ(count->Text(), "10");
  }
}

TEST_F(EditorsInFormsTest, WhatIsRefusedAsAFieldIsLeftIsTypedOver) {
  auto* plain = Add<TEdit>(form, {10, 10, 150, 31});
  auto* edit = Add<TcxTextEdit>(form, {10, 40, 150, 61});
  auto* next = Add<TButton>(form, {200, 10, 280, 35});
  expectErrors = true;
  const auto check = [&](TWinControl* field, auto& heard) {
    heard = {field, [](TObject* left, TObject*) {
               if (static_cast<TWinControl*>(left)->Text() == "1") throw Exception("Two or more.");
             }};
    for (const bool byTab : {true, false}) {
      field->SetFocus();
      for (const char* count : {"1", "3"}) {
        Press(count);
        byTab ? Press("<tab>") : Click(next);
      }
      EXPECT_EQ(field->Text(), "3") << field->ClassName() << byTab;
      EXPECT_EQ(std::exchange(errors, {}), std::vector<std::string>{"Two or more."});
    }
    heard = {};
  };
  check(plain, plain->OnExit);
  check(edit, edit->OnExit);
  check(edit, edit->Properties()->OnEditValueChanged);
  // In a fixed list, also quickly.
  auto* band = Add<TcxComboBox>(form, {10, 70, 150, 91});
  for (const char* name : {"C", "Ku"}) band->Properties()->Items()->Add(name);
  band->Properties()->SetDropDownListStyle(lsFixedList);
  band->OnExit = {band, [](TObject* left, TObject*) {
                    if (static_cast<TcxComboBox*>(left)->ItemIndex() == 0) throw Exception("Ku.");
                  }};
  band->SetFocus();
  Press("c<tab>k<tab>");
  EXPECT_EQ(band->Text(), "Ku");
}

// What he typed was stored nowhere, and nobody knew.
TEST_F(EditorsInFormsTest, WhoGoesToAnotherWindowHearsWhatTheProgramRaises) {
  auto* const edit = Add<TcxTextEdit>(form, {10, 10, 150, 31});
  edit->Properties()->OnEditValueChanged = {
      form, [](TObject*, TObject*) { throw Exception("The disk is full."); }};
  expectErrors = true;
  TForm* const other = MakeForm(100, 100);
  other->SetLeft(700);
  edit->SetFocus();
  Press("5");
  Click(other);
  EXPECT_EQ(errors, std::vector<std::string>{"The disk is full."});
  EXPECT_TRUE(other->Active());
}

// "Add" stores a name and leads back for the next one.
TEST_F(EditorsInFormsTest, WhoIsLedBackToAFieldBeginsAnewByMouseAndByEnter) {
  static std::string added;
  auto* plain = Add<TEdit>(form, {10, 10, 150, 31});
  auto* edit = Add<TcxTextEdit>(form, {10, 40, 150, 61});
  for (TWinControl* field : {static_cast<TWinControl*>(plain), static_cast<TWinControl*>(edit)})
    for (const bool byEnter : {false, true}) {
      added.clear();
      const Owned<TButton> add(Add<TButton>(form, {200, 10, 280, 35}));
      add->SetDefault(true);
      add->OnClick = {field, [](TObject* from, TObject*) {
                        auto* name = static_cast<TWinControl*>(from);
                        added += name->Text() + " ";
                        name->SetFocus();
                      }};
      field->SetFocus();
      for (const char* name : {"Ann", "Bob"}) {
        Press(name);
        byEnter ? Press("<enter>") : Click(add.get());
      }
      EXPECT_EQ(added, "Ann Bob ") << field->ClassName() << byEnter;
    }
}

// Enter adds a comma, and he types on behind it.
TEST_F(EditorsInFormsTest, WhoIsLedBackToAPlaceInATextTypesOnThere) {
  auto* plain = Add<TEdit>(form, {10, 10, 150, 31});
  auto* edit = Add<TcxTextEdit>(form, {10, 40, 150, 61});
  const auto add = [](auto* field) {
    field->SetText(field->Text() + ", ");
    field->SetSelStart(static_cast<int>(field->Text().size()));
    field->SetFocus();
  };
  static std::function<void()> onEnter;
  const Owned<TButton> button(Add<TButton>(form, {200, 10, 280, 35}));
  button->SetDefault(true);
  button->OnClick = {form, [](TObject*, TObject*) { onEnter(); }};
  for (TWinControl* field : {static_cast<TWinControl*>(plain), static_cast<TWinControl*>(edit)}) {
    onEnter = [&] { field == plain ? add(plain) : add(edit); };
    field->SetFocus();
    Press("<^a>Ann<enter>Bob");
    EXPECT_EQ(field->Text(), "Ann, Bob") << field->ClassName();
  }
  onEnter = nullptr;
}

// The program says that it can't be, and leads back: nothing is stored, whoever presses the button.
TEST_F(EditorsInFormsTest, WhoIsLedBackByWhatHeTypedHasPressedNoButton) {
  auto* price = Add<TcxTextEdit>(form, {10, 10, 150, 31});
  auto* save = Add<TButton>(form, {200, 10, 280, 35});
  save->SetCaption("&Save");
  save->SetDefault(true);
  static std::string saved;
  saved.clear();
  save->OnClick = {price, [](TObject* field, TObject*) {
                     saved += static_cast<TcxTextEdit*>(field)->Text() + " ";
                   }};
  price->OwnProperties()->OnEditValueChanged = {price, [](TObject* field, TObject*) {
                                                  auto* entered = static_cast<TcxTextEdit*>(field);
                                                  if (entered->Text().starts_with('-'))
                                                    entered->SetFocus();
                                                }};
  price->SetFocus();
  Press("-5<enter>6<enter><^a>-7<%s>8<%s><^a>-9");
  Click(save);
  EXPECT_EQ(saved, "6 8 ");
}

TEST_F(EditorsInFormsTest, AFieldThatGoesAsItRefusesAnEntryShowsItsValue) {
  auto* edit = Add<TcxTextEdit>(form, {10, 10, 150, 31});
  edit->SetEditValue("good");
  edit->OwnProperties()->OnValidate = {
      edit, [](TObject* edited, TObject*, Variant& value, std::string&, bool& error) {
        static_cast<TcxTextEdit*>(edited)->Hide();
        value = "corrected";
        error = true;
      }};
  edit->SetFocus();
  Press("bad");
  expectErrors = true;
  EXPECT_THROW(edit->PostEditValue(true), EcxEditValidationError);
  EXPECT_EQ(edit->GetDisplayText(), "good");
  EXPECT_EQ(VariantToAnsiString(edit->EditValue()), "good");
}

// As by mouse.
TEST_F(EditorsInFormsTest, AButtonThatIsPressedByKeysSeesWhatIsTyped) {
  auto* edit = Add<TcxTextEdit>(form, {10, 10, 150, 31});
  edit->OwnProperties()->OnValidate = {
      edit, [](TObject*, TObject*, Variant& value, std::string& text, bool& error) {
        error = VariantToAnsiString(value) == "bad";
        text = "Not this.";
      }};
  edit->OwnProperties()->ValidateOnEnter = true;
  static std::string seen;
  const auto addButton = [&](const char* caption) {
    auto* button = Add<TButton>(form, {10, 50, 80, 75});
    button->SetCaption(caption);
    button->OnClick = {edit, [](TObject* edited, TObject*) {
                         seen += static_cast<TcxTextEdit*>(edited)->EditValue().ToText() + " ";
                       }};
    return button;
  };
  addButton("&Search")->SetDefault(true);
  addButton("&Apply");
  addButton("Cancel")->SetCancel(true);
  edit->SetFocus();
  Press("one<enter>");
  Press("<^a>two<%a>");
  Press("<^a>three<esc>");
  EXPECT_EQ(seen, "one two two ");
  expectErrors = true;
  Press("<^a>bad<enter><%a>");
  EXPECT_EQ(errors.size(), 2u);
  EXPECT_EQ(seen, "one two two ");
}

// OK, say, which is grey until there is a name: a click on it stores the entry, too.
TEST_F(EditorsInFormsTest, AKeyClicksTheButtonThatTheEntryEnables) {
  struct Entry : TObject {
    TcxTextEdit* name = nullptr;
    TButton* ok = nullptr;
    int clicks = 0;
    void Change(TObject*) { ok->SetEnabled(!VariantToAnsiString(name->EditValue()).empty()); }
    void Click(TObject*) { ++clicks; }
  };
  const auto entry = MakeOwned<Entry>();
  entry->name = Add<TcxTextEdit>(form, {10, 10, 150, 31});
  entry->ok = Add<TButton>(form, {10, 50, 110, 75});
  entry->ok->SetCaption("&OK");
  entry->ok->SetDefault(true);
  entry->ok->SetEnabled(false);
  entry->ok->OnClick = TNotifyEvent::Of<&Entry::Click>(entry.get());
  entry->name->Properties()->OnEditValueChanged = TNotifyEvent::Of<&Entry::Change>(entry.get());
  entry->name->SetFocus();
  Press("<enter>");
  EXPECT_EQ(entry->clicks, 0);
  for (const char* keys : {"Anna<enter>", "Anna<%o>"}) {
    entry->name->SetEditValue("");
    Press(keys);
    EXPECT_EQ(std::exchange(entry->clicks, 0), 1) << keys;
  }
}

// Code that stores what is typed says so first.
TEST_F(EditorsInFormsTest, WhatWasStoredIsNotTakenBackByEsc) {
  auto* edit = Add<TcxTextEdit>(form, {10, 10, 150, 31});
  edit->SetText("old");
  edit->SetFocus();
  Press("<^a>new<left>");
  form->FinishActiveEditor();
  EXPECT_EQ(VariantToAnsiString(edit->EditValue()), "new");
  Press("<esc>");
  EXPECT_EQ(edit->GetDisplayText(), "new");
  Press("x");
  EXPECT_EQ(edit->GetDisplayText(), "nexw");
}

TEST_F(EditorsInFormsTest, AnEditorInADisabledGroupLooksDisabled) {
  auto* group = Add<TGroupBox>(form, {0, 0, 200, 100});
  auto* edit = Add<TcxComboBox>(group, {10, 10, 150, 31});
  edit->SetEnabled(false);
  const PixelImage disabled = Picture(edit);
  edit->SetEnabled(true);
  EXPECT_NE(Picture(edit).pixels, disabled.pixels);
  group->SetEnabled(false);
  EXPECT_EQ(Picture(edit).pixels, disabled.pixels);
}

TEST_F(EditorsInFormsTest, TabGoesOnFromAFieldThatWasDisabled) {
  TcxTextEdit* edits[3];
  for (int i = 0; i < 3; ++i) edits[i] = Add<TcxTextEdit>(form, Bounds(10, 10 + 30 * i, 150, 21));
  edits[1]->SetFocus();
  edits[1]->SetEnabled(false);
  Press("<tab>");
  EXPECT_TRUE(edits[2]->Focused());
}

TEST_F(EditorsInFormsTest, AWindowThatTheProgramHidesHasWhatWasTyped) {
  auto* edit = Add<TcxTextEdit>(form, {10, 10, 150, 31});
  edit->SetFocus();
  Press("typed");
  form->Hide();
  EXPECT_EQ(VariantToAnsiString(edit->EditValue()), "typed");
}

TEST_F(EditorsInFormsTest, AnotherWindowOfTheProgramTakesOverWhatIsTyped) {
  auto* edit = Add<TcxTextEdit>(form, {10, 10, 150, 31});
  TForm* other = MakeForm(200, 100);
  other->SetBounds(600, 100, 200, 100);
  edit->SetFocus();
  Press("typed");
  ClickAt(other, 20, 20);
  EXPECT_EQ(VariantToAnsiString(edit->EditValue()), "typed");
  // One that the form owns stays above it, and is worked in as any other.
  const auto tools = MakeOwned<TForm>(&TForm::CreateNew, form);
  tools->SetBorderStyle(bsDialog);
  tools->SetBounds(600, 300, 200, 100);
  tools->Show();
  edit->SetFocus();
  Press("<^a>again");
  ClickAt(tools.get(), 20, 20);
  EXPECT_EQ(VariantToAnsiString(edit->EditValue()), "again");
  // A dialog only stands before it.
  edit->SetFocus();
  Press("<^a>half");
  display().WhenIdle([&] {
    EXPECT_EQ(VariantToAnsiString(edit->EditValue()), "again");
    display().Advance(500);  // he reads it first
    Press("<enter>");
  });
  MessageDlg("Later", mtInformation, {mbOK}, 0);
  EXPECT_EQ(edit->GetDisplayText(), "half");
}

// A window that searches asks for the next word; a palette of characters goes on in the text.
TEST_F(EditorsInFormsTest, WhoIsSentBackFromAnotherWindowReplacesTheTextOrGoesOn) {
  auto* edit = Add<TcxTextEdit>(form, {10, 10, 150, 31});
  const auto other = MakeOwned<TForm>(&TForm::CreateNew, form);
  other->SetBounds(600, 300, 200, 100);
  other->Show();
  const auto typed = [&] {
    edit->Clear();
    edit->SetFocus();
    Press("one");
    ClickAt(other.get(), 20, 20);
    edit->SetFocus();
    Press("two");
    return edit->GetDisplayText();
  };
  EXPECT_EQ(typed(), "two");
  edit->Properties()->SetAutoSelect(false);
  EXPECT_EQ(typed(), "onetwo");
}

}  // namespace
