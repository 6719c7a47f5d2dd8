#include "ExtendedEditorsTest.h"
#include "FormText.h"
#include "InOneUpdate.h"
#include "TBitmap.h"
#include "TEditDiary.h"
#include "TStrings.h"
#include "TcxCustomEditListBox.h"
#include "TcxEditRepository.h"
#include "TcxEditRepositoryItems.h"
#include "TcxInplaceEditList.h"

namespace {

class TMRUDiary : public TEditDiary {
  CLASS(TMRUDiary, TEditDiary)
 public:
  void Follow(TcxMRUEdit* edit) {
    Inherited::Follow(edit);
    edit->Properties()->OnButtonClick = TNotifyEvent::Of<&TMRUDiary::ButtonClick>(this);
    edit->Properties()->OnDeleteLookupItem =
        TcxMRUEditDeleteLookupItemEvent::Of<&TMRUDiary::DeleteItem>(this);
    edit->Properties()->OnNewLookupDisplayText =
        TcxNewLookupDisplayTextEvent::Of<&TMRUDiary::NewText>(this);
  }
  void ButtonClick(TObject*) { Note("button"); }
  void DeleteItem(TcxCustomMRUEditProperties*, int index) {
    Note("delete" + std::to_string(index));
  }
  void NewText(TObject*, const std::string& text) { Note("new:" + text); }
};

class MRUEditTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    form = MakeForm(300, 250);
    Add(60);
    edit = Add(20);
  }
  TcxMRUEdit* Add(int top) {
    auto* result = New<TcxMRUEdit>(form);
    result->SetBounds(20, top, 140, 21);
    result->SetParent(form);
    return result;
  }
  void Enter(const std::string& text) {
    edit->SetFocus();
    edit->SelectAllText();
    Press(text + "<enter>");
  }
  std::string Remembered(TcxCustomMRUEditProperties* properties = nullptr) {
    const TStrings* items = (properties ? properties : edit->Properties())->LookupItems();
    std::string all;
    for (int i = 0; i < items->Count(); ++i) all += (i > 0 ? "," : "") + items->Get(i);
    return all;
  }

  const Owned<TMRUDiary> diary = MakeOwned<TMRUDiary>();
  TForm* form = nullptr;
  TcxMRUEdit* edit = nullptr;
};

TEST_F(MRUEditTest, OneTextIsEnteredAfterTheOther) {
  edit->SetFocus();
  Press("Anna<enter>Bert<enter>");
  EXPECT_EQ(Remembered(), "Bert,Anna");
}

TEST_F(MRUEditTest, CanBeFilledAndSetInOneUpdate) {
  TStrings* const items = edit->Properties()->LookupItems();
  InOneUpdate(items, [&] {
    for (const char* name : {"Anna", "Bert", "Carl"}) items->Add(name);
    edit->SetItemIndex(2);
  });
  EXPECT_EQ(edit->Text(), "Carl");
  EXPECT_EQ(edit->ItemIndex(), 2);
}

TEST_F(MRUEditTest, TheNewestComesFirst) {
  const struct {
    int most;
    std::vector<std::string> entered;
    const char* remembered;
  } cases[] = {
      {0, {"a", "b", "a"}, "a,b"},
      {2, {"a", "b", "c"}, "c,b"},
      {0, {"Astra", "b", "aSTRA"}, "Astra,b"},
      {0, {"a", "", "a"}, "a"},
  };
  for (const auto& c : cases) {
    edit->Properties()->LookupItems()->Clear();
    edit->Properties()->SetMaxItemCount(c.most);
    for (const std::string& text : c.entered) {
      edit->SetText("");
      Enter(text);
    }
    EXPECT_EQ(Remembered(), c.remembered);
  }
}

TEST_F(MRUEditTest, ASortedListKeepsItsOrder) {
  edit->Properties()->SetLookupItemsSorted(true);
  for (const char* text : {"b", "a", "c", "b"}) Enter(text);
  EXPECT_EQ(Remembered(), "a,b,c");
}

TEST_F(MRUEditTest, TellsWhatComesAndGoes) {
  diary->Follow(edit);
  edit->Properties()->SetMaxItemCount(-3);
  EXPECT_EQ(edit->Properties()->MaxItemCount(), 0);
  edit->AddToRecentList("a");
  edit->AddToRecentList("b");
  edit->AddToRecentList("A");
  edit->Properties()->AddRecentItem("c", true);
  EXPECT_EQ(diary->Taken(), "new:a new:b new:c ");
  edit->Properties()->SetMaxItemCount(1);
  EXPECT_EQ(diary->Taken(), "delete2 delete1 ");
  EXPECT_EQ(Remembered(), "c");
}

TEST_F(MRUEditTest, AListedTextIsChosenAndMovesUp) {
  for (const char* text : {"a", "b", "c", "d"}) edit->AddToRecentList(text);
  edit->SetFocus();
  Press("<f4><down><down><enter>");
  const std::string chosen = edit->Text();
  EXPECT_EQ(Remembered().substr(0, 1), chosen);
  EXPECT_EQ(edit->Properties()->LookupItems()->Count(), 4);
  EXPECT_EQ(edit->ItemIndex(), 0);
  // Steps go through the list as it stands.
  const std::string before = Remembered();
  Press("<down><down><down>");
  EXPECT_EQ(Remembered(), before);
  EXPECT_EQ(edit->ItemIndex(), 3);
  Press("<tab>");
  EXPECT_EQ(Remembered().substr(0, 1), edit->Text());
  // Code chooses alike.
  const std::string third = edit->Properties()->LookupItems()->Get(2);
  edit->SetItemIndex(2);
  EXPECT_EQ(edit->Text(), third);
  EXPECT_EQ(edit->ItemIndex(), 0);
}

TEST_F(MRUEditTest, ItsButtonsFollowTheSettings) {
  diary->Follow(edit);
  ClickAt(edit, edit->Width() - 8, 10);
  EXPECT_EQ(diary->Taken(), "button ");
  edit->SetFocus();
  Press("<^enter>");
  EXPECT_EQ(diary->Taken(), "button ");

  TcxEditButtons* buttons = edit->Properties()->Buttons();
  const auto kinds = [&] {
    return std::to_string(buttons->Items(0)->Kind()) + std::to_string(buttons->Items(1)->Kind()) +
           std::to_string(buttons->VisibleCount());
  };
  EXPECT_EQ(kinds(), std::to_string(bkDown) + std::to_string(bkEllipsis) + "2");
  const auto glyph = MakeOwned<TBitmap>();
  glyph->SetSize(8, 8);
  edit->Properties()->SetButtonGlyph(glyph.get());
  EXPECT_EQ(kinds(), std::to_string(bkDown) + std::to_string(bkGlyph) + "2");
  edit->Properties()->SetShowEllipsis(false);
  EXPECT_EQ(kinds(), std::to_string(bkGlyph) + std::to_string(bkEllipsis) + "1");
  TcxMRUEdit* other = Add(100);
  other->SetProperties(edit->Properties());
  buttons = other->Properties()->Buttons();
  EXPECT_EQ(kinds(), std::to_string(bkGlyph) + std::to_string(bkEllipsis) + "1");
  other->Properties()->SetButtonGlyph(nullptr);
  other->Properties()->SetShowEllipsis(true);
  EXPECT_EQ(kinds(), std::to_string(bkDown) + std::to_string(bkEllipsis) + "2");
}

// Through a cell, a shared definition and a stored form.
TEST_F(MRUEditTest, WhatItRemembersGoesRound) {
  const auto repository = MakeOwned<TcxEditRepository>(nullptr);
  auto* item = static_cast<TcxEditRepositoryMRUItem*>(
      repository->CreateItem(TcxEditRepositoryMRUItem::Class()));
  edit->SetRepositoryItem(item);
  Enter("shared");
  EXPECT_EQ(Remembered(item->Properties()), "shared");

  const auto cells = MakeOwned<TcxInplaceEditList>(form);
  auto* cell = static_cast<TcxMRUEdit*>(cells->GetEditFor(item->Properties()));
  cell->SetParent(form);
  cell->SetBounds(20, 100, 100, 20);
  TcxCustomEditData* data = nullptr;
  cell->ActivateByKey('c', data);
  Press("ell");
  EXPECT_TRUE(cell->Deactivate());
  EXPECT_EQ(cell->EditValue().ToText(), "cell");
  cell->OwnProperties()->CopyEditingChangesTo(item->Properties());
  EXPECT_EQ(Remembered(item->Properties()), "cell,shared");
  Free(data);

  auto* page = New<TForm>(nullptr);
  page->SetName("Page");
  auto* stored = New<TcxMRUEdit>(page);
  stored->SetName("Stored");
  stored->SetParent(page);
  stored->SetProperties(item->Properties());
  stored->SetEditValue("cell");
  auto* copy = New<TForm>(nullptr);
  ReadForm(DescribeForm(page), copy);
  stored = static_cast<TcxMRUEdit*>(copy->FindComponent("Stored"));
  EXPECT_EQ(Remembered(stored->Properties()), "cell,shared");
  EXPECT_EQ(stored->EditValue().ToText(), "cell");
}

TEST_F(MRUEditTest, HandlersMayDoAnything) {
  expectErrors = true;
  for (const std::string name : {"editing", "change", "value", "validate", "new:x", "delete1"}) {
    for (const std::string act : {"free", "form", "raise", "items"}) {
      for (const char* keys : {"x<esc><enter><tab>", "x<esc><tab>"}) {
        SCOPED_TRACE(name + " " + act + " " + keys);
        form = MakeForm(300, 100);
        Add(60);
        edit = Add(20);
        edit->Properties()->SetMaxItemCount(1);
        edit->Properties()->LookupItems()->Add("old");
        diary->Follow(edit);
        edit->SetFocus();
        diary->TryHandler(
            name, act, edit, [&] { edit->Properties()->LookupItems()->Clear(); },
            [&] { Press(keys); });
        if (!edit) continue;
        edit->AddToRecentList("last");
        EXPECT_EQ(Remembered(), "last");
      }
    }
  }
}

}  // namespace
