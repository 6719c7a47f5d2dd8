#include "DesktopTest.h"
#include "GalleryUnits.h"
#include "Input.h"
#include "ReferencePicture.h"
#include "TBarsPage.h"
#include "TBoxedEdit.h"
#include "TBoxedList.h"
#include "TCheckBox.h"
#include "TCustomEdit.h"
#include "TCustomdxBarControl.h"
#include "TDropDownField.h"
#include "TEditorsPage.h"
#include "TGalleryForm.h"
#include "TLabel.h"
#include "TListPopup.h"
#include "TMemo.h"
#include "TPageControl.h"
#include "TPanel.h"
#include "TRowsControl.h"
#include "TScrollingPage.h"
#include "TTilesControl.h"
#include "TTimer.h"
#include "TcxComboBox.h"
#include "TcxCustomEditListBox.h"
#include "TcxCustomEditPopupWindow.h"
#include "TcxDateEdit.h"
#include "TcxPopupEdit.h"
#include "TcxProgressBar.h"
#include "TdxBar.h"
#include "TdxBarCombo.h"
#include "TdxBarControl.h"
#include "TdxBarItemLink.h"
#include "TdxBarManager.h"
#include "TdxBarSubItem.h"
#include "TestOnX11.h"

namespace {

// The user's next steps once it is so, from within a loop that the last ones began.
class THand : public TTimer {
  CLASS(THand, TTimer)
 public:
  std::function<bool()> isDone;
  std::string steps;
  bool isReady = false;

 protected:
  void Timer() override {
    if (isReady || !isDone()) return;
    isReady = true;
    Shell("xdotool " + steps);
  }
};

// The same form on a real desktop: it looks the same there, and real events work it.
class GalleryOnX11Test : public TestOnX11 {
 protected:
  GalleryOnX11Test() : TestOnX11(GalleryUnits()) {
    TGalleryForm::Register();
    Application()->CreateForm(TGalleryForm::Class(), form);
    Hand("mousemove 790 590");
    form->Show();
    Wait();
  }

  static std::string Place(TControl* control, TPoint point) {
    point = control->ClientToScreen(point);
    return std::to_string(point.X) + " " + std::to_string(point.Y);
  }
  static std::string Place(TControl* control) {
    return Place(control, {control->Width() / 2, control->Height() / 2});
  }
  // Does the steps, then waits until it is so.
  static bool Leads(const std::string& steps, const std::function<bool()>& done) {
    Hand(steps);
    return WaitFor(done);
  }
  template <class T>
  T* Find(const char* name) {
    return static_cast<T*>(form->FindComponent(name));
  }
  // Bars that move stand in the pictures as they begin.
  static void HoldStill(TTabSheet* page) {
    for (int i = 0; i < page->ComponentCount(); ++i)
      if (auto* bar = Cast<TcxProgressBar>(page->Components(i)))
        bar->Properties()->SetAnimationSpeed(0);
  }
  PixelImage Photograph() {
    TTabSheet* page = form->ShownPage();
    const TPoint origin = page->ClientOrigin();
    PixelImage picture(page->ClientWidth(), page->ClientHeight());
    const auto pixels =
        desktop.Screenshot(Bounds(origin.X, origin.Y, picture.width, picture.height));
    std::transform(pixels.begin(), pixels.end(), picture.pixels.begin(),
                   [](std::uint32_t pixel) { return pixel | 0xFF000000; });
    return picture;
  }

  TGalleryForm* form = nullptr;
};

TEST_F(GalleryOnX11Test, LooksAndWorksTheSame) {
  for (TTabSheet* page : form->AllPages()) {
    form->ShowPage(page);
    HoldStill(page);
    Wait();
    EXPECT_TRUE(MatchesPicture(Photograph(), form->PictureOf(page)));
  }
  form->Pages->SetActivePage(form->Pages->Pages(0));
  Do("mousemove " + Place(form->Advanced) + " click 1");
  EXPECT_FALSE(form->Advanced->Checked());
  Do("key ctrl+Tab alt+n key ctrl+a type 'Amos 4W'");
  EXPECT_EQ(form->Name->Text(), "Amos 4W");
}

TEST_F(GalleryOnX11Test, ALongListFollowsTheHand) {
  form->Pages->SetActivePage(form->Scrolling);
  Wait();
  TRowsControl* rows = form->Scrolling->Rows;
  Do("mousemove " + Place(rows) + " click 1 click 5 click 5");
  EXPECT_EQ(rows->topRow, 6);

  // The middle button's loop ends with the release, which has to come while it runs.
  auto* hand = New<THand>(form);
  hand->isDone = [&] { return rows->topRow > 8; };
  hand->steps = "mouseup 2";
  hand->SetInterval(20);
  Hand("mousedown 2 mousemove_relative 0 120");
  EXPECT_TRUE(WaitFor([&] { return hand->isReady; }));
  Wait();
  EXPECT_EQ(GetCapture(), HWND());

  const TRect thumb = rows->VScrollBar()->ViewInfo()->PartBounds(spThumb);
  const TPoint at = rows->VScrollBar()->ClientToScreen({8, (thumb.Top + thumb.Bottom) / 2});
  Do(To(at) + "mousedown 1 mousemove_relative 0 90 mouseup 1");
  EXPECT_NEAR(rows->topRow, 50'000, 10'000);
}

TEST_F(GalleryOnX11Test, ContainersAreWorkedByHand) {
  form->Pages->SetActivePage(form->Pages->Pages(4));
  auto* first = Find<TBoxedEdit>("Boxed");
  auto* list = Find<TBoxedList>("BoxedList");
  const auto isIn = [](TcxContainer* box, TcxContainerStateFlag state) {
    return [=] { return box->ViewInfo()->ContainerState.Has(state); };
  };
  EXPECT_TRUE(Leads("mousemove " + Place(first), isIn(first, cxcsHot)));
  EXPECT_TRUE(Leads("click 1", isIn(first, cxcsActive)));
  EXPECT_TRUE(Leads("key ctrl+a type Amos", [&] { return first->edit->Text() == "Amos"; }));
  // Past the disabled one.
  EXPECT_TRUE(Leads("key Tab", [&] { return !first->Focused(); }));
  EXPECT_TRUE(Leads("key shift+Tab", isIn(first, cxcsActive)));
  EXPECT_TRUE(Leads("mousemove " + Place(list) + " click 1", isIn(list, cxcsActive)));
  EXPECT_TRUE(Leads("click 5", [&] { return list->list->TopIndex() > 0; }));
  EXPECT_TRUE(Leads("type thor", [&] { return list->list->ItemIndex() == 9; }));
}

TEST_F(GalleryOnX11Test, AListDropsDownAndCloses) {
  form->Pages->SetActivePage(form->Pages->Pages(4));
  auto* field = Find<TDropDownField>("Picker");
  TListPopup* popup = field->Popup;
  const auto isOpen = [&] { return popup->IsOpen() && popup->list->Focused(); };
  const auto isClosed = [&] { return !popup->IsOpen() && !popup->Visible(); };
  const std::string press = "mousemove " + Place(field) + " click 1";

  ASSERT_TRUE(Leads(press, isOpen));
  EXPECT_TRUE(Leads("type ast", [&] { return popup->list->ItemIndex() == 1; }));
  const int top = popup->list->TopIndex();
  EXPECT_TRUE(Leads("mousemove " + Place(popup->list) + " click 5",
                    [&] { return popup->list->TopIndex() > top; }));
  const int row = popup->list->TopIndex() + 1;
  EXPECT_TRUE(Leads("mousemove " + Place(popup->list, {20, 30}) + " click 1", isClosed));
  EXPECT_EQ(field->Text(), popup->list->Items()->Get(row));
  EXPECT_TRUE(WaitFor([&] { return field->Focused(); }));

  ASSERT_TRUE(Leads(press, isOpen));
  EXPECT_TRUE(Leads("key Home Escape", isClosed));
  EXPECT_EQ(field->Text(), popup->list->Items()->Get(row));
  ASSERT_TRUE(Leads("key Down", isOpen));
  EXPECT_TRUE(Leads(press, isClosed)) << "a press on its field";
  ASSERT_TRUE(Leads(press, isOpen));
  EXPECT_TRUE(Leads("mousemove " + Place(form->Status) + " click 1", isClosed)) << "one outside";
  ASSERT_TRUE(Leads(press, isOpen));
  EXPECT_TRUE(Leads("getactivewindow windowmove 90 80", isClosed)) << "a move of the window";
  ASSERT_TRUE(Leads("mousemove " + Place(field) + " click 1", isOpen));
  desktop.ShowOtherProgram();
  EXPECT_TRUE(WaitFor(isClosed)) << "another program";
}

// In the native look and another one.
TEST_F(GalleryOnX11Test, EditorsAreWorkedByHand) {
  TEditorsPage* page = form->Editors;
  form->Pages->SetActivePage(page);
  for (const char* name : {"Polarity", "Other"}) {
    SCOPED_TRACE(name);
    auto* combo = page->Find<TcxComboBox>(name);
    const auto isOpen = [&] { return combo->DroppedDown(); };
    const auto has = [&](int index) {
      return [=] { return !combo->DroppedDown() && combo->ItemIndex() == index; };
    };
    const std::string arrow = "mousemove " + Place(combo, {combo->Width() - 9, 10});
    ASSERT_TRUE(Leads(arrow + " click 1", isOpen));
    const TRect row = combo->LookupData()->List()->ItemRect(1);
    const std::string item =
        "mousemove " + Place(combo->LookupData()->List(), {20, (row.Top + row.Bottom) / 2});
    EXPECT_TRUE(Leads(item + " click 1", has(1)));
    EXPECT_TRUE(combo->Focused());
    ASSERT_TRUE(Leads("key alt+Down", isOpen));
    EXPECT_TRUE(Leads("key Down Return", has(2)));
    EXPECT_TRUE(Leads(arrow + " click 4", has(1))) << "the wheel";
    ASSERT_TRUE(Leads("key F4", isOpen));
    EXPECT_TRUE(Leads("key Up Escape", has(1)));
    ASSERT_TRUE(Leads(arrow + " click 1", isOpen));
    EXPECT_TRUE(Leads("click 1", has(1))) << "a second press";
    // Down, into the list and up again.
    ASSERT_TRUE(Leads("mousemove_relative 0 2 mousedown 1", isOpen));
    EXPECT_TRUE(Leads(item + " mousemove_relative 2 2 mouseup 1", has(1)));
  }

  auto* satellite = page->Find<TcxComboBox>("Satellite");
  EXPECT_TRUE(Leads("mousemove " + Place(satellite, {30, 10}) + " click 1 type h", [&] {
    return satellite->Text() == "hispasat 30W" && satellite->DroppedDown();
  }));
  EXPECT_TRUE(Leads("type ot", [&] { return satellite->ItemIndex() == 6; }));
  EXPECT_TRUE(Leads("key Return", [&] { return satellite->Text() == "Hotbird 13E"; }));

  auto* remark = page->Find<TcxPopupEdit>("Remark");
  auto* panel = page->Find<TPanel>("RemarkPanel");
  // Its window runs a loop of its own.
  auto* hand = New<THand>(form);
  hand->isDone = [&] { return remark->DroppedDown(); };
  hand->steps = "key g o o d Escape";
  hand->SetInterval(20);
  Hand("mousemove " + Place(remark, {remark->Width() - 9, 10}) + " click 1");
  EXPECT_TRUE(WaitFor([&] { return hand->isReady && !remark->DroppedDown(); }));
  EXPECT_EQ(page->Find<TMemo>("RemarkText")->Text(), "good");
  EXPECT_EQ(panel->Parent(), page);
}

TEST_F(GalleryOnX11Test, ADateIsPickedByHand) {
  TTabSheet* page = nullptr;
  for (TTabSheet* each : form->AllPages())
    if (each->Caption() == "Dates") page = each;
  form->ShowPage(page);
  Wait();
  auto* edit = static_cast<TcxDateEdit*>(page->FindComponent("Launch"));
  const auto isOpen = [&] { return edit->DroppedDown(); };
  const auto isClosed = [&] { return !edit->DroppedDown() && edit->Focused(); };
  const std::string arrow = "mousemove " + Place(edit, {edit->Width() - 9, 10}) + " click 1";
  ASSERT_TRUE(Leads(arrow, isOpen));
  auto* calendar = Cast<TcxCustomCalendar>(edit->PopupWindow()->Controls(0));
  const CalendarLayout& layout = calendar->Layout();
  const TRect& month = layout.monthText;
  const auto shows = [&](int number) {
    return [=] { return DecodeDate(calendar->FirstDate()).month == number; };
  };
  // The list of months is held open.
  const std::string text = "mousemove " + Place(calendar, {(month.Left + month.Right) / 2, 8});
  ASSERT_TRUE(Leads(text + " mousedown 1", [&] { return calendar->IsMonthListShown(); }));
  EXPECT_TRUE(
      Leads("mousemove_relative 0 " + std::to_string(2 * layout.header.Height() - 4) + " mouseup 1",
            shows(5)));
  EXPECT_TRUE(Leads(text + " click 5", shows(6))) << "the wheel";
  const TPoint day{layout.days.Left + 5, layout.days.Top + layout.cell.cy + 5};
  const TDateTime date = calendar->DateAtPoint(day);
  EXPECT_TRUE(Leads("mousemove " + Place(calendar, day) + " click 1", isClosed));
  EXPECT_EQ(edit->Date(), date);
  ASSERT_TRUE(Leads(arrow, isOpen));
  EXPECT_TRUE(Leads("click 1", isClosed)) << "a second press";
  ASSERT_TRUE(Leads("key F4", isOpen));
  EXPECT_TRUE(Leads("key Right Return", isClosed));
  EXPECT_EQ(edit->Date(), date + 1);

  auto* pass = static_cast<TcxDateEdit*>(page->FindComponent("Pass"));
  ASSERT_TRUE(Leads("mousemove " + Place(pass, {pass->Width() - 9, 10}) + " click 1",
                    [&] { return pass->DroppedDown(); }));
  EXPECT_TRUE(Leads("key Tab Home type 0715", [&] {
    return Cast<TcxCustomCalendar>(pass->PopupWindow()->Controls(0))->Time() == 19.25 / 24;
  }));
  EXPECT_TRUE(Leads("key Return", [&] { return !pass->DroppedDown(); }));
  EXPECT_EQ(pass->Date(), 45356 + 19.25 / 24);
}

TEST_F(GalleryOnX11Test, TilesAreDraggedOrStay) {
  form->Pages->SetActivePage(form->Scrolling);
  TTilesControl* tiles = form->Scrolling->Tiles;
  // From two places: a second press at the same one is a double click.
  const auto drag = [&](int x) {
    return Leads("mousemove " + Place(tiles, {x, 20}) + " mousedown 1 mousemove_relative 140 0",
                 [&] { return tiles->DropGap() == 3; });
  };
  ASSERT_TRUE(drag(10));
  EXPECT_TRUE(Leads("key Escape", [&] { return tiles->DropGap() < 0; }));
  Hand("mouseup 1");
  ASSERT_TRUE(drag(30));
  EXPECT_EQ(tiles->Tiles, "ABCDEFGH");
  EXPECT_TRUE(Leads("mouseup 1", [&] { return tiles->Tiles == "BCADEFGH"; }));
}

TEST_F(GalleryOnX11Test, FieldsOnBarsAndInMenusAreTypedInto) {
  TBarsPage* page = form->Bars;
  form->ShowPage(page);
  Wait();
  const auto place = [](TdxBarItem* item, int link) {
    TdxBarItemControl* control = item->GetLink(link)->Control();
    const TRect r = control->Bounds();
    const TPoint at = control->Parent()->ClientToScreen({r.Right - 20, (r.Top + r.Bottom) / 2});
    return To(at) + "click 1 ";
  };
  const auto shows = [&](const char* text) {
    return [=] { return page->Done->Caption() == text; };
  };
  Do(place(page->Find, 0));
  EXPECT_TRUE(Leads("type bar; xdotool key Return", shows("bar")));
  Do(place(page->File, 0));
  ASSERT_TRUE(page->Find->GetLink(1)->Control());
  Do(place(page->Find, 1));
  EXPECT_TRUE(Leads("type menu; xdotool key Return", shows("menu")));
  Do(place(page->Satellite, 0));
  EXPECT_TRUE(Leads("key Down Down Return", shows("Eutelsat 9E")));
}

TEST_F(GalleryOnX11Test, AToolbarFloatsAboveItsPage) {
  form->ShowPage(form->Bars);
  Wait();
  TdxBar* tools = form->Bars->Manager->BarByCaption("Tools");
  const TRect place = GetWindowRect(tools->Control()->WindowHandle());
  DragThrough({place.Left + 5, place.Top + 10}, {310, 320});
  EXPECT_FALSE(tools->IsDocked());
  EXPECT_TRUE(tools->Control()->IsShowing());
}

}  // namespace
