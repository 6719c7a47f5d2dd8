#include "ClassRegistry.h"
#include "FormText.h"
#include "Input.h"
#include "Published.h"
#include "TCustomEdit.h"
#include "TPageControl.h"
#include "TPanel.h"
#include "TabsFixture.h"
#include "TcxPageControl.h"

namespace {

// Cannot be shown.
class TBrokenPanel : public TPanel {
  CLASS(TBrokenPanel, TPanel)
 protected:
  void CreateHandle() override { throw Exception("Failed"); }
};

class PageControlTest : public TabsFixture {
 protected:
  void SetUp() override {
    TabsFixture::SetUp();
    control = MakePages(form, {"A", "B", "C"});
  }
  TcxTabSheet* AddPage(TcxPageControl* to, const char* caption) {
    auto* page = New<TcxTabSheet>(form);
    page->SetCaption(caption);
    page->SetPageControl(to);
    return page;
  }
  TcxPageControl* MakePages(TWinControl* parent, std::initializer_list<const char*> captions) {
    auto* made = New<TcxPageControl>(form);
    made->SetBounds(10, 10, 300, 150);
    made->LookAndFeel()->SetNativeStyle(true);
    made->SetParent(parent);
    for (const char* caption : captions) AddPage(made, caption);
    made->OnChange = TNotifyEvent::Of<&TWatcher::Changed>(watcher);
    made->OnPageChanging = TcxPageChangingEvent::Of<&TWatcher::ChangingPage>(watcher);
    Application()->ProcessMessages();
    return made;
  }
  TEdit* AddEdit(TWinControl* parent) {
    auto* edit = New<TEdit>(form);
    edit->SetBounds(10, 10, 80, 22);
    edit->SetParent(parent);
    return edit;
  }
  // The active page, the tab that is open, and which pages are shown.
  std::string State() {
    std::string state = control->ActivePage() ? control->ActivePage()->Caption() : "none";
    state += control->TabIndex() < 0 ? " -" : " " + control->Tabs()->Get(control->TabIndex());
    for (int i = 0; i < control->PageCount(); ++i)
      if (control->Pages(i)->Visible()) state += " " + control->Pages(i)->Caption();
    return state;
  }

  TcxPageControl* control = nullptr;
};

TEST_F(PageControlTest, TabsShowTheirPages) {
  EXPECT_EQ(State(), "A A A");
  EXPECT_EQ(control->Pages(2)->BoundsRect(), control->GetDisplayRect()) << "before it is open";
  ClickTab(control, 2);
  EXPECT_EQ(State(), "C C C");
  EXPECT_EQ(watcher->Changes, 1);
  watcher->Allows = false;
  ClickTab(control, 0);
  EXPECT_EQ(State(), "C C C");
  EXPECT_EQ(watcher->Changes, 1);
  watcher->Allows = true;
  control->SetActivePage(nullptr);
  EXPECT_EQ(State(), "none -");
  control->Pages(1)->Show();
  control->SetActivePage(control->Pages(1));
  EXPECT_EQ(State(), "B B B");
  EXPECT_EQ(control->Pages(1)->BoundsRect(), control->GetDisplayRect());
}

TEST_F(PageControlTest, APageThatWasPlacedAmidAnUpdateHasItsWholeRoom) {
  control->Tabs()->BeginUpdate();
  control->SetTabPosition(tpRight);
  control->Realign();
  control->SetTabPosition(tpTop);
  control->Tabs()->EndUpdate();
  EXPECT_EQ(control->Pages(0)->BoundsRect(), control->GetDisplayRect());
}

TEST_F(PageControlTest, PagesMoveHideAndGo) {
  TcxTabSheet* a = control->Pages(0);
  TcxTabSheet* b = control->Pages(1);
  a->SetPageIndex(2);
  EXPECT_EQ(control->Tabs()->Text(), "B\r\nC\r\nA\r\n");
  EXPECT_EQ(State(), "A A A");
  EXPECT_THROW(a->SetPageIndex(3), EListError);
  EXPECT_THROW(a->SetPageIndex(-1), EListError);
  EXPECT_EQ(a->PageIndex(), 2);
  EXPECT_EQ(watcher->Changes, 0);

  a->SetTabVisible(false);
  EXPECT_EQ(State(), "C C C") << "the last one visible";
  b->SetTabVisible(false);
  control->ActivePage()->SetTabVisible(false);
  EXPECT_EQ(State(), "none -");
  b->SetTabVisible(true);
  a->SetTabVisible(true);
  EXPECT_EQ(State(), "B B B");

  control->Pages(1)->SetEnabled(false);
  control->Pages(1)->SetTabVisible(true);
  Free(b);
  EXPECT_EQ(State(), "A A A") << "not the disabled one";
  const int changes = watcher->Changes;
  ObjectLife::End(control->Pages(0));
  EXPECT_EQ(State(), "A A A") << "another page goes unnoticed";
  EXPECT_EQ(watcher->Changes, changes);
  Free(a);
  EXPECT_EQ(State(), "none -");
}

TEST_F(PageControlTest, APageThatGoesAsksNobody) {
  watcher->Allows = false;
  TEdit* edit = AddEdit(control->Pages(0));
  edit->SetFocus();
  edit->OnExit = TNotifyEvent::Of<&TWatcher::Exit>(watcher);
  watcher->Act = [&] {
    if (GetParentForm(edit)) edit->SetFocus();
  };
  ObjectLife::End(control->ActivePage());
  Application()->ProcessMessages();
  EXPECT_EQ(State(), "B B B");
}

TEST_F(PageControlTest, AControlCanKeepItsPage) {
  TEdit* edit = AddEdit(control->Pages(0));
  edit->SetFocus();
  edit->OnExit = TNotifyEvent::Of<&TWatcher::Exit>(watcher);
  watcher->Act = [&] { edit->SetFocus(); };
  ClickTab(control, 1);
  EXPECT_EQ(State(), "A A A");
  EXPECT_EQ(watcher->Changes, 0);
  watcher->Act = [] {};
  TEdit* other = AddEdit(control->Pages(1));
  Press("<^tab>");
  EXPECT_EQ(State(), "B B B");
  EXPECT_TRUE(other->Focused()) << "the focus goes along";
}

TEST_F(PageControlTest, WithoutTabsOnlyThePageHasTheKeyboard) {
  TEdit* first = AddEdit(control->Pages(0));
  TEdit* last = AddEdit(control->Pages(0));
  control->SetHideTabs(true);
  last->SetFocus();
  Press("<tab>");
  EXPECT_TRUE(first->Focused());
}

TEST_F(PageControlTest, AChangeIsToldThoughSomethingOnThePageFails) {
  auto* broken = New<TBrokenPanel>(form);
  broken->SetParent(control->Pages(1));
  EXPECT_THROW(control->SetActivePage(control->Pages(1)), Exception);
  EXPECT_EQ(State(), "B B B");
  EXPECT_EQ(watcher->Changes, 1);
  Free(broken);
}

TEST_F(PageControlTest, PagesGoToAnotherControl) {
  TcxPageControl* other = MakePages(form, {});
  TcxTabSheet* a = control->Pages(0);
  a->SetPageControl(other);
  EXPECT_EQ(State(), "B B B");
  EXPECT_EQ(other->ActivePage(), a);
  control->SetActivePage(a);
  EXPECT_EQ(State(), "B B B") << "not its page";
  EXPECT_THROW(a->SetParent(form), EAbort);
  EXPECT_EQ(a->PageControl(), other);
}

TEST_F(PageControlTest, ThePageThatWouldOpenMayLeaveMeanwhile) {
  TcxPageControl* other = MakePages(form, {});
  TcxTabSheet* b = control->Pages(1);
  TEdit* edit = AddEdit(control->Pages(0));
  edit->SetFocus();
  edit->OnExit = TNotifyEvent::Of<&TWatcher::Exit>(watcher);
  watcher->Act = [&] {
    if (b->PageControl() == control) b->SetPageControl(other);
  };
  ObjectLife::End(control->Pages(0));
  EXPECT_EQ(other->ActivePage(), b);
  EXPECT_EQ(State(), "C C C");
}

TEST_F(PageControlTest, CtrlTabTurnsTheInnermostPages) {
  TcxPageControl* inner = MakePages(control->Pages(0), {"1", "2"});
  inner->SetBounds(5, 5, 100, 80);
  TEdit* edit = AddEdit(inner->Pages(0));
  edit->SetFocus();
  Press("<^tab>");
  EXPECT_EQ(inner->TabIndex(), 1);
  EXPECT_EQ(State(), "A A A");
}

// A form's pages tell by +A and -A that they show and hide.
class TPagesForm : public TForm {
  PUBLISHED_CLASS(TPagesForm, TForm)
 public:
  std::string Log;
  void PageShow(TObject* page) {
    Log += "+" + static_cast<TComponent*>(page)->Name();
    if (auto* second = Cast<TEdit>(FindComponent("Second")); second->Parent() == page)
      second->SetFocus();
  }
  void PageHide(TObject* page) { Log += "-" + static_cast<TComponent*>(page)->Name(); }
};
std::span<const Published> TPagesForm::PublishedItems() {
  static constexpr Published items[] = {METHOD(PageShow), METHOD(PageHide)};
  return items;
}

TEST_F(PageControlTest, PagesTellThatTheyShowAndChooseTheirField) {
  RegisterClasses({TPageControl::Class(), TTabSheet::Class(), TEdit::Class()});
  for (const std::string kind : {"T", "Tcx"}) {
    SCOPED_TRACE(kind);
    const std::string page = kind + "TabSheet { OnShow = PageShow  OnHide = PageHide  ";
    RegisterForm(TPagesForm::Class(), "Main: TPagesForm { Pages: " + kind + "PageControl { A: " +
                                          page + "Field: TEdit { } }  B: " + page +
                                          "First: TEdit { }  Second: TEdit { } } } }");
    auto* pages = New<TPagesForm>(Application());
    pages->Show();
    EXPECT_EQ(std::exchange(pages->Log, ""), "+A");
    Press("<^tab>");
    EXPECT_EQ(pages->Log, "-A+B");
    EXPECT_EQ(pages->ActiveControl(), pages->FindComponent("Second"));
    Free(pages);
  }
}

TEST_F(PageControlTest, FormsStorePagesInTheirOrder) {
  form->SetName("Form");
  control->SetName("Control");
  const char* names[] = {"PageA", "PageB", "PageC"};
  for (int i = 0; i < 3; ++i) control->Pages(i)->SetName(names[i]);
  control->Pages(0)->SetPageIndex(2);
  control->Pages(1)->SetHighlighted(true);
  control->SetActivePage(control->Pages(1));
  control->OnChange = {};
  control->OnPageChanging = {};
  const std::string text = DescribeForm(form);
  form->SetName("");
  auto* copy = New<TForm>(Application());
  ReadForm(text, copy);
  copy->Show();
  Application()->ProcessMessages();
  auto* read = Cast<TcxPageControl>(copy->FindComponent("Control"));
  ASSERT_TRUE(read) << text;
  control = read;
  EXPECT_EQ(State(), "C C C") << text;
  EXPECT_EQ(read->Tabs()->Text(), "B\r\nC\r\nA\r\n");
  EXPECT_TRUE(read->Tabs()->Tabs(1)->Highlighted());
  EXPECT_EQ(read->Pages(1)->BoundsRect(), read->GetDisplayRect());
}

TEST_F(PageControlTest, ControlsAreDockedOnPagesOfTheirOwn) {
  control->SetDockSite(true);
  auto* panel = New<TPanel>(form);
  panel->SetBounds(350, 200, 80, 40);
  panel->SetParent(form);
  panel->SetDragKind(dkDock);
  panel->SetDragMode(dmAutomatic);
  Drag(Middle(panel), Middle(control));
  ASSERT_EQ(control->PageCount(), 4);
  TcxTabSheet* page = control->Pages(3);
  EXPECT_EQ(panel->Parent(), page);
  EXPECT_EQ(control->ActivePage(), page);
  panel->SetCaption("Panel\r\nmore");
  EXPECT_EQ(control->Tabs()->Get(3), "Panel");
  panel->Hide();
  EXPECT_EQ(State(), "C C C");
  panel->Show();
  control->SetActivePage(page);
  // Taken away by its tab.
  const TRect tab = control->VisibleTabBounds(3);
  Drag(control->ClientToScreen({tab.Left + 8, tab.Top + 8}), {700, 500});
  EXPECT_EQ(control->PageCount(), 3);
  EXPECT_EQ(panel->HostDockSite(), nullptr);
  EXPECT_EQ(State(), "A A A");
  Drag(Middle(panel), Middle(control));
  EXPECT_EQ(control->PageCount(), 4);
  Free(panel);
  EXPECT_EQ(control->PageCount(), 3);
}

TEST_F(PageControlTest, AFormThatWasShownIsDocked) {
  control->SetDockSite(true);
  auto* guest = New<TForm>(Application());
  guest->SetBounds(400, 400, 200, 100);
  guest->SetCaption("Guest");
  guest->Show();
  Application()->ProcessMessages();
  for (int i = 0; i < 2; ++i) {  // the second time it is there already
    EXPECT_TRUE(guest->ManualDock(control));
    Application()->ProcessMessages();
    EXPECT_EQ(State(), "Guest Guest Guest");
    EXPECT_EQ(GetTopLevelWindow(guest->Handle()), form->Handle());
    EXPECT_TRUE(IsWindowVisible(guest->Handle()));
    EXPECT_EQ(guest->BoundsRect(), guest->Parent()->ClientRect());
  }
  // The button on the tabs asks it, as that of its own window would.
  control->SetOptions(control->Options() + TcxPCOptions{pcoCloseButton});
  guest->OnCloseQuery = {watcher, [](TObject* self, TObject*, bool& canClose) {
                           canClose = static_cast<TWatcher*>(self)->Allows;
                         }};
  watcher->Allows = false;
  ClickButton(control, nbClose);
  EXPECT_EQ(State(), "Guest Guest Guest");
  watcher->Allows = true;
  ClickButton(control, nbClose);
  EXPECT_EQ(State(), "C C C");
  EXPECT_FALSE(guest->Visible());
}

// A table, say, in whose row somebody has written.
class TRowEditor : public TPanel {
  CLASS(TRowEditor, TPanel)
 public:
  void FinishEditing() override { store(); }
  std::function<void()> store;  // it goes with its page
};

TEST_F(PageControlTest, APageThatClosesStoresWhatIsWrittenThere) {
  int stored = 0;
  auto* editor = New<TRowEditor>(form);
  editor->store = [&] { ++stored; };
  editor->SetParent(control->ActivePage());
  control->SetOptions(control->Options() + TcxPCOptions{pcoCloseButton});
  const int pages = control->PageCount();
  ClickButton(control, nbClose);
  EXPECT_EQ(control->PageCount(), pages - 1);
  EXPECT_EQ(stored, 1);
}

// Panels of these names, on pages of their own.
class GuestsTest : public PageControlTest {
 protected:
  void SetUp() override {
    PageControlTest::SetUp();
    control->SetDockSite(true);
    while (control->PageCount() > 0) ObjectLife::End(control->Pages(0));
    for (const char* name : {"first", "second", "third", "fourth", "fifth", "sixth"}) {
      auto* panel = New<TPanel>(form);
      panel->SetBounds(350, 200, 80, 40);
      panel->SetParent(form);
      panel->SetDragKind(dkDock);
      panel->ManualDock(control);
      panel->SetCaption(name);
      guests.push_back(panel);
    }
    control->SetActivePage(control->Pages(0));
    Application()->ProcessMessages();
  }
  void DragTab(int i) {
    const TRect tab = control->VisibleTabBounds(i);
    Drag(control->ClientToScreen({tab.Left + 8, tab.Top + 8}), {700, 500});
  }
  std::vector<TPanel*> guests;
};

TEST_F(GuestsTest, ATabThatMovesWhenItIsPressedStillTakesItsGuestAway) {
  for (const bool rows : {true, false}) {
    control->SetMultiLine(rows);
    control->SetWidth(150);
    // In one row the last tab that is seen is cut, and comes into view.
    const int i = rows ? 1 : control->LastPaintedTab();
    const std::string caption = control->Pages(i)->Caption();
    DragTab(i);
    for (const TPanel* guest : guests)
      EXPECT_EQ(!guest->HostDockSite(), const_cast<TPanel*>(guest)->Caption() == caption);
    guests[static_cast<std::size_t>(i)]->ManualDock(control);
    control->SetActivePage(control->Pages(0));
    std::rotate(guests.begin() + i, guests.begin() + i + 1, guests.end());
  }
}

TEST_F(GuestsTest, AClickOnATabLikeAButtonOpensItsPage) {
  control->SetStyle(pcsButtons);
  ClickTab(control, 1);
  EXPECT_EQ(State(), "second second second");
  DragTab(1);
  EXPECT_EQ(guests[1]->HostDockSite(), nullptr);
  EXPECT_EQ(State(), "third third third");
}

TEST_F(GuestsTest, OnlyADragOffTheTabsTakesAGuestAway) {
  const TRect tab = control->VisibleTabBounds(0);
  const TPoint at = control->ClientToScreen({tab.Left + 8, tab.Bottom - 2});
  // A hand that trembles, or slides along the row.
  Drag(at, {at.X + 6, at.Y + 6});
  Drag(at, {at.X + 100, at.Y});
  EXPECT_EQ(guests[0]->HostDockSite(), control);
  // A press soon after a click is no double click if it moves on.
  display().Advance(1000);
  display().MoveMouse(at);
  display().PressButton();
  display().ReleaseButton();
  display().PressButton();
  Application()->ProcessMessages();
  EXPECT_EQ(guests[0]->HostDockSite(), control);
  display().MoveMouse({600, 500});
  Application()->ProcessMessages();
  display().ReleaseButton();
  Application()->ProcessMessages();
  ASSERT_EQ(guests[0]->HostDockSite(), nullptr);
  EXPECT_GT(guests[0]->ClientToScreen({0, 0}).Y, 400) << "where it was let go";

  display().Advance(1000);
  display().DoubleClick(at);
  Application()->ProcessMessages();
  EXPECT_EQ(guests[1]->HostDockSite(), nullptr);
}

TEST_F(GuestsTest, TheOpenTabStaysInView) {
  control->SetWidth(150);
  const auto isWhole = [&] {
    Application()->ProcessMessages();
    const int open = control->MainTabVisibleIndex();
    return control->VisibleTabBounds(open) == control->TabBounds(open);
  };
  for (TPanel* guest : guests) {
    guest->ManualFloat({500, 400, 600, 450});
    guest->ManualDock(control);
    EXPECT_TRUE(isWhole()) << guest->Caption();
    guest->SetCaption(guest->Caption() + "!!!");
    EXPECT_TRUE(isWhole()) << guest->Caption();
  }
  control->SetWidth(100);
  EXPECT_TRUE(isWhole());
}

TEST_F(GuestsTest, TheNextPageOpensWhenOneIsTakenAway) {
  DragTab(5);
  EXPECT_EQ(State(), "first first first");
}

// While one guest goes, a handler takes another one away, or ends it.
TEST_F(GuestsTest, EachGuestTakesItsOwnPageAlong) {
  for (const bool ends : {false, true}) {
    TPanel* other = guests[3];
    control->SetActivePage(control->Pages(0));
    bool isDone = false;
    watcher->Act = [&] {
      if (std::exchange(isDone, true)) return;
      ends ? ObjectLife::End(other) : other->SetParent(form);
    };
    const int count = control->PageCount();
    Free(guests[0]);
    watcher->Act = [] {};
    EXPECT_EQ(control->PageCount(), count - 2);
    for (int i = 0; i < control->PageCount(); ++i)
      EXPECT_EQ(control->Pages(i)->ControlCount(), 1) << i;
    guests.erase(guests.begin() + 3);
    guests.erase(guests.begin());
  }
}

TEST_F(PageControlTest, OnlyTheActivePageIsVisible) {
  watcher->Allows = false;
  control->Pages(1)->Show();
  EXPECT_EQ(State(), "A A A");
  watcher->Allows = true;
  control->Pages(1)->SetVisible(true);
  EXPECT_EQ(State(), "B B B");
  control->Pages(1)->Hide();
  EXPECT_EQ(State(), "B B B");
}

}  // namespace
