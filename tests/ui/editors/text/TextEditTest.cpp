#include "Clipboard.h"
#include "EditTexts.h"
#include "EditorsTest.h"
#include "Regions.h"
#include "SystemInfo.h"
#include "TButton.h"
#include "TStrings.h"
#include "TcxRegion.h"
#include "TcxTextEdit.h"
#include "Text.h"

namespace {

// A program stores its settings when its form goes.
class TSettings : public TObject {
  CLASS(TSettings, TObject)
 public:
  void Store(TObject*) { text = edit->Text(); }
  void StoreByEnter(TObject*, std::uint16_t& key, TShiftState) {
    if (key == VK_RETURN) text = edit->EditValue().ToText();
  }
  void StoreByReturn(TObject*, char& key) {
    if (key == '\r') text = edit->EditValue().ToText();
  }
  TcxTextEdit* edit = nullptr;
  std::string text;
};

// A handler that shows on the way how far it is.
class TSlow : public TObject {
  CLASS(TSlow, TObject)
 public:
  void Notify(TObject*) { Application()->ProcessMessages(); }
  void Character(TObject*, char&) { Application()->ProcessMessages(); }
  void Key(TObject*, std::uint16_t&, TShiftState) {
    if (const auto once = std::exchange(meanwhile, nullptr)) once();
    Application()->ProcessMessages();
  }
  std::function<void()> meanwhile;
};

class TextEditTest : public EditorsTest {
 protected:
  void SetUp() override {
    EditorsTest::SetUp();
    form = MakeForm(300, 200);
    edit = Add(20);
    edit->SetFocus();
  }
  TcxTextEdit* Add(int top) {
    auto* result = New<TcxTextEdit>(form);
    result->SetBounds(20, top, 150, 21);
    result->SetParent(form);
    return result;
  }
  TForm* form = nullptr;
  TcxTextEdit* edit = nullptr;
};

TEST_F(TextEditTest, WhoTypesOnWhileAFieldIsLeftTypesInTheNext) {
  const auto slow = MakeOwned<TSlow>();
  using Notify = TNotifyEvent;
  const struct {
    const char* name;
    std::function<void(TcxTextEdit*, TcxTextEdit*)> arm;
  } cases[] = {
      {"OnEditValueChanged",
       [&](auto* from, auto*) {
         from->OwnProperties()->OnEditValueChanged = Notify::Of<&TSlow::Notify>(slow.get());
       }},
      {"OnKeyDown",
       [&](auto* from, auto*) { from->OnKeyDown = TKeyEvent::Of<&TSlow::Key>(slow.get()); }},
      {"OnKeyPress",
       [&](auto* from, auto*) {
         from->OnKeyPress = TKeyPressEvent::Of<&TSlow::Character>(slow.get());
       }},
      {"OnExit", [&](auto* from, auto*) { from->OnExit = Notify::Of<&TSlow::Notify>(slow.get()); }},
      {"OnEnter", [&](auto*, auto* to) { to->OnEnter = Notify::Of<&TSlow::Notify>(slow.get()); }},
  };
  for (const auto& event : cases) {
    SCOPED_TRACE(event.name);
    TcxTextEdit* const from = Add(60);
    TcxTextEdit* const to = Add(100);
    to->SetText("Eve");
    event.arm(from, to);
    from->SetFocus();
    Press("312<home><del><tab>Ann");
    EXPECT_EQ(from->Text() + " " + to->Text(), "12 Ann");
    Free(from);
    Free(to);
  }
}

TEST_F(TextEditTest, WhoClicksElsewhereWhileAFieldIsBusyTypesThereAtOnce) {
  const auto busy = MakeOwned<TSlow>();
  TcxTextEdit* const notes = Add(60);
  edit->OnKeyDown = TKeyEvent::Of<&TSlow::Key>(busy.get());
  busy->meanwhile = [&] {
    display().Click(Middle(notes));
    display().TypeText(u"late");
    Application()->ProcessMessages();
    EXPECT_EQ(notes->Text(), "late");
  };
  Press("<enter>");
  EXPECT_EQ(busy->meanwhile, nullptr);
}

TEST_F(TextEditTest, StopIsHeardWhileAFieldIsBusy) {
  const auto busy = MakeOwned<TSlow>();
  auto* const stop = New<TButton>(form);
  stop->SetParent(form);
  stop->SetCaption("&Stop");
  stop->OnClick = {stop, [](TObject* button, TObject*) {
                     static_cast<TButton*>(button)->SetCaption("Stopped");
                   }};
  edit->OnKeyDown = TKeyEvent::Of<&TSlow::Key>(busy.get());
  // The second time its handler gives the button the keyboard.
  for (const char* key : {"<%s>", "<space>"}) {
    stop->SetCaption("&Stop");
    busy->meanwhile = [&] {
      if (stop->Tag()) stop->SetFocus();
      Press(key);
      EXPECT_EQ(stop->Caption(), "Stopped");
    };
    edit->SetFocus();
    Press("<enter>");
    EXPECT_EQ(busy->meanwhile, nullptr);
    stop->SetTag(1);
  }
}

TEST_F(TextEditTest, TypesLikeEveryField) {
  const struct {
    const char* keys;
    const char* text;
  } cases[] = {
      {"abc", "abc"},
      {"<left>X", "abXc"},
      {"<back><del>", "ab"},
      {"<^a>new", "new"},
      {"<home><+right><+right><^x>", "w"},
      {"<end><^v>", "wne"},
      {"<^a><^c><end><^v>", "wnewne"},
      {"<esc>", ""},
  };
  for (const auto& step : cases) {
    Press(step.keys);
    EXPECT_EQ(edit->Text(), step.text) << step.keys;
  }
  // The caret stands where one clicks.
  edit->SetText("mmmm");
  ClickAt(edit, 3, 10);
  Press("I");
  EXPECT_EQ(edit->Text(), "Immmm");
}

// Whichever comes first: its font, its height or its window.
TEST_F(TextEditTest, ALargerFontShowsWhole) {
  const auto isWhole = [&](TcxTextEdit* each, const char* what) {
    Application()->ProcessMessages();
    const TRect field = each->InnerControl()->BoundsRect();
    EXPECT_GE(field.Height(), 30) << what;
    EXPECT_LE(field.Bottom, each->Height()) << what;
    const TcxRegion region;
    const int kind = GetWindowRgn(each->InnerControl()->Handle(), region.Handle());
    EXPECT_TRUE(kind == REGION_ERROR || region.Contains({1, field.Height() - 1})) << what;
  };
  edit->Style()->Font()->SetHeight(-28);
  isWhole(edit, "a shown one");
  edit->Style()->Font()->SetHeight(-34);
  isWhole(edit, "once more");
  auto* late = New<TcxTextEdit>(form);
  late->Style()->Font()->SetHeight(-28);
  late->SetBounds(20, 100, 150, 21);
  late->SetParent(form);
  isWhole(late, "before its window");
  TForm* page = New<TForm>(nullptr);
  auto* hidden = New<TcxTextEdit>(page);
  hidden->SetParent(page);
  hidden->SetBounds(20, 20, 150, 21);
  hidden->Style()->Font()->SetHeight(-28);
  hidden->SetHeight(21);
  page->Show();
  isWhole(hidden, "before its form");
}

TEST_F(TextEditTest, ACommandLeavesAReadOnlyOneAlone) {
  edit->SetText("one two");
  edit->SelectAllText();
  edit->Properties()->SetReadOnly(true);
  SetClipboardText("three");
  for (const bool isFocused : {true, false}) {
    if (!isFocused) Add(60)->SetFocus();
    edit->SetSelection(0, 3);
    edit->PasteFromClipboard();
    edit->ClearSelection();
    edit->CutToClipboard();
    EXPECT_EQ(edit->Text(), "one two");
    EXPECT_EQ(edit->EditValue().ToText(), "one two");
  }
}

// Time is up.
TEST_F(TextEditTest, WhatIsTypedCountsWhenItBecomesReadOnly) {
  static int told;
  edit->Properties()->OnEditValueChanged = {edit, [](TObject*, TObject*) { ++told; }};
  edit->SetText("old");
  Press("<^a>new");
  told = 0;
  edit->Properties()->SetReadOnly(true);
  EXPECT_EQ(edit->EditValue().ToText(), "new");
  EXPECT_EQ(edit->Text(), "new");
  EXPECT_EQ(told, 1);
  Press("x<tab>");
  EXPECT_EQ(edit->EditValue().ToText(), "new");
  // What is refused nobody can put right.
  edit->Properties()->SetReadOnly(false);
  edit->Properties()->OnValidate = {
      edit, [](TObject*, TObject*, Variant&, std::string& text, bool& error) {
        error = true;
        text = "Wrong";
      }};
  edit->SetFocus();
  Press("bad");
  expectErrors = true;
  edit->Properties()->SetReadOnly(true);
  EXPECT_EQ(errors, std::vector<std::string>{"Wrong"});
  EXPECT_EQ(edit->Text(), "new");
  EXPECT_FALSE(edit->ModifiedAfterEnter());
}

TEST_F(TextEditTest, WhatIsRefusedAtEachKeyCanBeTypedThrough) {
  expectErrors = true;
  edit->Properties()->OnValidate = {
      edit, [](TObject*, TObject*, Variant& value, std::string& text, bool& error) {
        error = value.ToText().size() < 3;
        text = "Too short";
      }};
  edit->Properties()->OnChange = {
      edit, [](TObject* field, TObject*) { static_cast<TcxTextEdit*>(field)->ValidateEdit(true); }};
  Press("abc<tab>");
  EXPECT_EQ(edit->EditValue().ToText(), "abc");
  EXPECT_EQ(errors.size(), 2U);
}

TEST_F(TextEditTest, WhoSelectsBackwardsGoesOnWhenItIsSaved) {
  Press("abcd<+left>");
  edit->FinishTyping();
  Press("<+left>");
  EXPECT_EQ(edit->SelLength(), 2);
}

TEST_F(TextEditTest, LeavingTakesTheTextOver) {
  const ScopedSystem turkish("tr_TR");
  TcxTextEdit* next = Add(60);
  edit->Properties()->SetCharCase(ecUpperCase);
  Type(u"ığdır iş");
  EXPECT_TRUE(edit->EditValue().IsNull());
  Press("<tab>");
  EXPECT_TRUE(next->Focused());
  EXPECT_EQ(AnsiToUtf8(edit->EditValue().ToText()), "IĞDIR İŞ");
}

TEST_F(TextEditTest, TheLongestTextHolds) {
  edit->Properties()->SetMaxLength(5);
  edit->SetText("abcd");
  SetClipboardText("123\r\n456");
  Press("<end><^v>");
  EXPECT_EQ(edit->Text(), "abcd1");
  EXPECT_EQ(edit->SelStart(), 5);
  Press("X");
  EXPECT_EQ(edit->Text(), "abcd1");
  // Without the focus the same, and of several lines the first.
  TcxTextEdit* other = Add(60);
  other->Properties()->SetMaxLength(3);
  SetClipboardText("\r\nfour\r\nfive");
  other->PasteFromClipboard();
  EXPECT_EQ(other->Text(), "fou");
}

TEST_F(TextEditTest, PasswordsAreNotCopied) {
  SetClipboardText("before");
  edit->Properties()->SetEchoMode(eemPassword);
  edit->SetText("secret");
  edit->SelectAllText();
  Press("<^c><^x>");
  Add(60)->SetFocus();
  edit->SelectAllText();
  edit->CutToClipboard();
  EXPECT_EQ(GetClipboardText(), "before");
  EXPECT_EQ(edit->Text(), "secret");
  EXPECT_EQ(edit->Properties()->GetDisplayText(Variant("ab"), false, true), "**");
}

// A text, what is typed into it, what then stands there, and the part that is selected.
TEST_F(TextEditTest, ItemsCompleteWhatIsTyped) {
  for (const char* item : {"Turksat 2A", "Turksat 3A", "Astra"})
    edit->Properties()->LookupItems()->AddObject(item, form);
  EXPECT_EQ(edit->GetSelectedLookupItem(), nullptr);
  const struct {
    const char* keys;
    const char* text;
    const char* selected;
    int item;
  } cases[] = {
      {"t", "turksat 2A", "urksat 2A", 0}, {"urksat ", "turksat 2A", "2A", 0},
      {"3", "turksat 3A", "A", 1},         {"x", "turksat 3x", "", -1},
      {"<^a>as", "asTRA", "", 2},
  };
  for (const auto& step : cases) {
    Press(step.keys);
    if (std::string_view(step.selected).empty() && step.item >= 0) continue;
    EXPECT_EQ(edit->Text(), step.text) << step.keys;
    EXPECT_EQ(edit->SelText(), step.selected) << step.keys;
    EXPECT_EQ(edit->ItemIndex(), step.item) << step.keys;
  }
  Press("<enter>");
  EXPECT_EQ(edit->Text(), "Astra");
  EXPECT_EQ(edit->GetSelectedLookupItem(), form);
  // Nor beyond the longest text.
  edit->Properties()->SetMaxLength(3);
  edit->Clear();
  Press("a");
  EXPECT_EQ(edit->Text(), "a");
  edit->Properties()->SetMaxLength(0);
  // In the middle of a text nothing is completed: what stands behind is the user's.
  edit->SetText("A-Z");
  edit->SetSelection(1, 1);
  Press("s");
  EXPECT_EQ(edit->Text(), "AsZ");
}

TEST_F(TextEditTest, CanBeReadWhenItsFormGoes) {
  const auto settings = MakeOwned<TSettings>();
  settings->edit = edit;
  form->OnDestroy = TNotifyEvent::Of<&TSettings::Store>(settings.get());
  Press("Astra");
  Free(form);
  EXPECT_EQ(settings->text, "Astra");
}

TEST_F(TextEditTest, WhoHearsEnterReadsWhatWasTyped) {
  const auto settings = MakeOwned<TSettings>();
  settings->edit = edit;
  edit->OnKeyDown = TKeyEvent::Of<&TSettings::StoreByEnter>(settings.get());
  edit->SetEditValue("Ann");
  Press("Eve<enter>");
  EXPECT_EQ(settings->text, "Eve");
  Press("<esc>");
  EXPECT_EQ(edit->Text(), "Ann");
  form->OnKeyDown = std::exchange(edit->OnKeyDown, nullptr);
  form->SetKeyPreview(true);
  Press("<^a>Tom<enter>");
  EXPECT_EQ(settings->text, "Tom");
  form->OnKeyUp = std::exchange(form->OnKeyDown, nullptr);
  Press("<^a>Ina<enter>");
  EXPECT_EQ(settings->text, "Ina");
  form->OnKeyUp = nullptr;
  edit->OnKeyPress = TKeyPressEvent::Of<&TSettings::StoreByReturn>(settings.get());
  Press("<^a>Max<enter>");
  EXPECT_EQ(settings->text, "Max");
}

TEST_F(TextEditTest, ThousandsAreGrouped) {
  const struct {
    const char* text;
    const char* grouped;
  } cases[] = {{"1234567", "1,234,567"},  {"123", "123"},        {"-1234.5678", "-1,234.5678"},
               {" 1234E10", " 1,234E10"}, {"1,2,345", "12,345"}, {"", ""}};
  for (const auto& each : cases) EXPECT_EQ(InsertThousandSeparators(each.text), each.grouped);
}

}  // namespace
