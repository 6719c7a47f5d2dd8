#include "ExtendedEditorsTest.h"
#include "FormText.h"
#include "LibraryCursors.h"
#include "TcxHyperLinkEdit.h"

namespace {

class TOpener : public TObject {
  CLASS(TOpener, TObject)
 public:
  int count = 0;
  bool frees = false;
  void Start(TObject* sender) {
    ++count;
    if (frees) Free(sender);
  }
};

class HyperLinkTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    form = MakeForm(300, 100);
    edit = New<TcxHyperLinkEdit>(form);
    edit->SetBounds(20, 20, 200, 21);
    edit->SetParent(form);
    edit->SetFocus();
  }
  void Follow() {
    edit->Properties()->OnStartClick = TNotifyEvent::Of<&TOpener::Start>(opener.get());
  }
  const Owned<TOpener> opener = MakeOwned<TOpener>();
  TForm* form = nullptr;
  TcxHyperLinkEdit* edit = nullptr;
};

TEST_F(HyperLinkTest, OnlyWhatIsNoLinkGetsThePrefix) {
  const struct {
    const char* text;
    const char* link;
  } cases[] = {{" example.com ", "http://example.com"},
               {"HTTP://example.com", "HTTP://example.com"},
               {"https://example.com", "https://example.com"},
               {"mailto:a@example.com", "mailto:a@example.com"},
               {"file:///a", "file:///a"},
               {"example.com/http://", "http://example.com/http://"},
               {"  ", ""}};
  for (const auto& c : cases) EXPECT_EQ(edit->Properties()->AddPrefixTo(c.text), c.link);
  Press("example.com");
  EXPECT_TRUE(edit->ValidateEdit(true));
  EXPECT_EQ(edit->EditValue().ToText(), "http://example.com");
}

TEST_F(HyperLinkTest, KeysAndClicksStartIt) {
  Follow();
  edit->SetEditValue("http://example.com");
  Press("<^enter>");
  EXPECT_EQ(opener->count, 1);
  Click(edit);
  EXPECT_EQ(opener->count, 1);
  display().Advance(1000);
  display().DoubleClick(Middle(edit));
  Application()->ProcessMessages();
  EXPECT_EQ(opener->count, 2);
  edit->Properties()->SetSingleClick(true);
  display().Advance(1000);
  Click(edit);
  EXPECT_EQ(opener->count, 3);
  opener->frees = true;
  const ObjectLink alive(edit);
  display().Advance(1000);
  Click(edit);
  EXPECT_FALSE(alive);
}

TEST_F(HyperLinkTest, TheHandShowsThatAClickOpensIt) {
  edit->Properties()->SetSingleClick(true);
  EXPECT_EQ(edit->Cursor(), crcxHandPoint);
  EXPECT_EQ(edit->InnerControl()->Cursor(), crcxHandPoint);
  edit->Properties()->SetSingleClick(false);
  EXPECT_EQ(edit->Cursor(), crDefault);
  edit->SetCursor(crCross);
  edit->Properties()->SetSingleClick(true);
  EXPECT_EQ(edit->Cursor(), crCross);
}

TEST_F(HyperLinkTest, StoredFormsKeepAnEmptyPrefix) {
  form->SetName("Page");
  edit->SetName("Link");
  edit->Properties()->Prefix = "";
  edit->Properties()->SetAutoComplete(false);
  auto* copy = New<TForm>(nullptr);
  ReadForm(DescribeForm(form), copy);
  const auto* read = static_cast<TcxHyperLinkEdit*>(copy->FindComponent("Link"))->Properties();
  EXPECT_EQ(read->Prefix, "");
  EXPECT_EQ(read->UsePrefix, upNever);
}

TEST_F(HyperLinkTest, WhatCannotBeOpenedIsSaid) {
  edit->Properties()->UsePrefix = upNever;
  edit->SetEditValue("file:///etc/passwd");
  bool asked = false;
  display().WhenIdle([&] {
    asked = Screen()->ActiveForm() != form;
    display().TypeKey(VK_RETURN);
  });
  Press("<^enter>");
  EXPECT_TRUE(asked);
}

}  // namespace
