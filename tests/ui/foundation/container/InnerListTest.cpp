#include "ControlFixture.h"
#include "Keys.h"
#include "TBoxedList.h"
#include "TFont.h"
#include "TPanel.h"
#include "TStrings.h"

namespace {

class InnerListTest : public ControlFixture {
 protected:
  void SetUp() override {
    ControlFixture::SetUp();
    form = MakeForm(400, 300);
    box = New<TBoxedList>(form);
    box->SetBounds(20, 20, 150, 120);
    box->SetParent(form);
    for (const char* name : {"Amos", "Astra 19", "Astra 23", "Badr", "Eutelsat", "Hispasat",
                             "Hotbird", "Nilesat", "Thor", "Turksat 42", "Turksat 50", "Yamal"})
      box->list->Items()->Add(name);
    Application()->ProcessMessages();
    box->SetFocus();
  }
  TBoxedList* box = nullptr;
};

TEST_F(InnerListTest, TypedLettersFindAnItem) {
  Type(u"tu");
  EXPECT_EQ(box->list->ItemIndex(), 9);
  display().Advance(600);
  Type(u"a");
  EXPECT_EQ(box->list->ItemIndex(), 0);
  Type(u"s");
  EXPECT_EQ(box->list->ItemIndex(), 1);
  Type(u"\b\b\b");
  EXPECT_EQ(box->list->ItemIndex(), 0);
}

TEST_F(InnerListTest, TheLibrarysScrollBarLiesOverTheNativeOne) {
  TcxScrollBar* bar = box->list->VScrollBar();
  ASSERT_TRUE(bar->Visible());
  EXPECT_EQ(bar->Max(), 11);
  EXPECT_EQ(bar->Left() + bar->Width(), box->list->Left() + box->list->Width());
  EXPECT_EQ(WindowFromPoint(Middle(bar)), bar->Handle());
  EXPECT_FALSE(box->list->HScrollBar() && box->list->HScrollBar()->Visible());

  display().Click(bar->ClientToScreen({bar->Width() / 2, bar->Height() - 5}));
  Application()->ProcessMessages();
  EXPECT_EQ(box->list->TopIndex(), 1);
  EXPECT_EQ(bar->Position(), 1);
  display().TypeKey(VK_END);
  Application()->ProcessMessages();
  EXPECT_EQ(bar->Position(), box->list->TopIndex());
  EXPECT_GT(bar->Position(), 1);

  box->SetEnabled(false);
  EXPECT_FALSE(bar->Enabled());
  EXPECT_FALSE(bar->ViewInfo()->HasThumb());
  box->SetEnabled(true);
  EXPECT_TRUE(bar->Enabled());
  box->list->Clear();
  EXPECT_FALSE(bar->Visible());
}

// As on a page that is not the active one.
TEST_F(InnerListTest, ScrollBarsAreReadyWhenItsPageShows) {
  auto* page = New<TPanel>(form);
  page->SetBounds(180, 0, 0, 0);
  page->SetParent(form);
  page->SetVisible(false);
  box->SetParent(page);
  box->SetBounds(10, 10, 100, 60);
  Application()->ProcessMessages();
  page->SetVisible(true);
  page->SetBounds(180, 0, 200, 200);
  Application()->ProcessMessages();
  TcxScrollBar* bar = box->list->VScrollBar();
  EXPECT_EQ(WindowFromPoint(Middle(bar)), bar->Handle());
}

class TListener : public TObject {
  CLASS(TListener, TObject)
 public:
  ObjectLink<TBoxedList> box;
  std::string heard;
  void Press(TObject*, char& key) { heard += key; }
  void Click(TObject*) { heard += '!'; }
  void End(TObject*) { Free(box.Get()); }
};

TEST_F(InnerListTest, TheContainerHearsOfKeysAndClicks) {
  const auto container = MakeOwned<TListener>(), list = MakeOwned<TListener>();
  box->OnKeyPress = TKeyPressEvent::Of<&TListener::Press>(container.get());
  box->OnClick = TNotifyEvent::Of<&TListener::Click>(container.get());
  box->list->OnKeyPress = TKeyPressEvent::Of<&TListener::Press>(list.get());
  Type(u"b\r");
  display().Click(box->list->ClientToScreen({30, 20}));
  Application()->ProcessMessages();
  EXPECT_EQ(container->heard, "b!\r!");
  EXPECT_EQ(list->heard, "b");
  EXPECT_TRUE(box->list->Focused());

  auto* next = New<TBoxedList>(form);
  next->SetBounds(200, 20, 100, 100);
  next->SetParent(form);
  display().TypeKey(VK_TAB);
  Application()->ProcessMessages();
  EXPECT_TRUE(next->list->Focused());
}

TEST_F(InnerListTest, AnEmptyListHasNothingToClick) {
  const auto container = MakeOwned<TListener>();
  box->OnClick = TNotifyEvent::Of<&TListener::Click>(container.get());
  box->list->Clear();
  Type(u"b\b");
  EXPECT_EQ(container->heard, "");
}

TEST_F(InnerListTest, MayDieInTheContainersClick) {
  const auto listener = MakeOwned<TListener>();
  for (const bool byKey : {true, false}) {
    listener->box = box;
    box->OnClick = TNotifyEvent::Of<&TListener::End>(listener.get());
    if (byKey)
      Type(u"y");
    else
      Click(box->list);
    EXPECT_FALSE(listener->box);
    box = New<TBoxedList>(form);
    box->SetParent(form);
    box->list->Items()->SetText("One\nTwo\nThree\nFour\nFive\nSix");
    Application()->ProcessMessages();
  }
}

TEST_F(InnerListTest, SeveralSelectedItemsAreDraggedTogether) {
  box->list->SetMultiSelect(true);
  box->SetDragMode(dmAutomatic);
  Application()->ProcessMessages();
  for (const int item : {1, 3}) box->list->SetSelected(item, true);
  const TPoint start = box->list->ClientToScreen({20, box->list->ItemRect(3).Top + 3});
  display().MoveMouse(start);
  display().PressButton();
  display().MoveMouse({start.X + 20, start.Y});
  Application()->ProcessMessages();
  EXPECT_TRUE(box->Dragging());
  EXPECT_EQ(box->list->SelCount(), 2);
  display().ReleaseButton();
  Application()->ProcessMessages();

  display().Click(box->list->ClientToScreen({20, box->list->ItemRect(0).Top + 3}));
  Application()->ProcessMessages();
  EXPECT_EQ(box->list->SelCount(), 1);
  EXPECT_TRUE(box->list->Selected(0));

  // A click on a selected one means it, and the keyboard comes along.
  for (const int item : {1, 3}) box->list->SetSelected(item, true);
  auto* other = New<TBoxedList>(form);
  other->SetBounds(200, 20, 100, 100);
  other->SetParent(form);
  other->SetFocus();
  display().Advance(1000);
  display().Click(start);
  Application()->ProcessMessages();
  EXPECT_TRUE(box->list->Focused());
  EXPECT_EQ(box->list->SelCount(), 1);
  EXPECT_TRUE(box->list->Selected(3));
}

}  // namespace
