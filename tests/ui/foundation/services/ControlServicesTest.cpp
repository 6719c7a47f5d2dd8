#include "AccelChars.h"
#include "ControlsTest.h"
#include "FormRoutines.h"
#include "FoundationTest.h"
#include "InputRoutines.h"
#include "Keys.h"
#include "LibraryCursors.h"
#include "PopupMenus.h"
#include "SystemInfo.h"
#include "TApplication.h"
#include "TFont.h"
#include "TPopupMenu.h"
#include "TScreen.h"
#include "WindowRoutines.h"

namespace {

TEST(AccelChars, AreLeftOutOfCaptions) {
  const struct {
    const char* text;
    const char* plain;
  } cases[] = {{"&Open", "Open"}, {"Save && close", "Save & close"}, {"A&", "A"}, {"&&&", "&"}};
  for (const auto& c : cases) EXPECT_EQ(RemoveAccelChars(std::string(c.text)), c.plain);
  EXPECT_EQ(RemoveAccelChars(u"A&", true), u"A_");
}

TEST(InputRoutines, TellCharactersAndKeysApart) {
  const ScopedSystem turkish("tr_TR");
  EXPECT_FALSE(IsNumberChar(',', nkInteger));
  EXPECT_TRUE(IsNumberChar(',', nkFraction));
  EXPECT_FALSE(IsNumberChar('.', nkExponent));
  EXPECT_FALSE(IsNumberChar('e', nkFraction));
  EXPECT_TRUE(IsNumberChar('e', nkExponent));
  EXPECT_TRUE(IsTextChar('\xDE'));  // a letter, not a negative number
  for (const int key : {VK_TAB, VK_LEFT, VK_F1, VK_SCROLL}) EXPECT_TRUE(IsSystemKey(key)) << key;
  for (const int key : {int('A'), int('0'), int(VK_SPACE), int(VK_OEM_1), 300})
    EXPECT_FALSE(IsSystemKey(key)) << key;
}

TEST(InputRoutines, ReadShiftStates) {
  EXPECT_TRUE(IsLeftButtonOnly({ssLeft}));
  EXPECT_FALSE(IsLeftButtonOnly({ssLeft, ssDouble}));
  EXPECT_TRUE(IsLeftButtonOnly({ssLeft, ssDouble}, true));
  EXPECT_FALSE(IsLeftButtonOnly({ssLeft, ssCtrl}, true));
  EXPECT_EQ(ShiftStateToKeyFlags({ssShift, ssAlt, ssMiddle}), MK_SHIFT | MK_MBUTTON);
}

class ControlServicesTest : public FoundationTest<ControlsTest> {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    form = MakeForm(300, 200);
  }
  TWinControl* MakeControl(TWinControl* parent, const TRect& bounds) {
    auto* control = New<TWinControl>(form);
    control->SetBoundsRect(bounds);
    control->SetParent(parent);
    return control;
  }

  TForm* form = nullptr;
};

TEST_F(ControlServicesTest, RectanglesComeOntoTheDesktop) {
  const TRect area = GetDesktopWorkArea({0, 0});
  const struct {
    TRect rect, visible;
  } cases[] = {{{area.Right - 10, 50, area.Right + 30, 90}, {area.Right - 40, 50, area.Right, 90}},
               {{-20, -30, 20, 30}, {0, 0, 40, 60}},
               {{-5, 100, 5000, 5000}, {0, 0, 5005, 4900}}};
  for (const auto& c : cases) {
    TRect rect = c.rect;
    MakeRectVisibleOnDesktop(rect, {10, 10});
    EXPECT_EQ(rect, c.visible);
  }
}

TEST_F(ControlServicesTest, WindowsAreFoundThroughTheirParents) {
  TWinControl* outer = MakeControl(form, {20, 20, 220, 120});
  TWinControl* inner = MakeControl(outer, {10, 10, 60, 60});
  Application()->ProcessMessages();
  EXPECT_EQ(GetDeepestWindowAt(Middle(inner)), inner->Handle());
  EXPECT_TRUE(IsSameOrChildWindow(form->Handle(), inner->Handle()));
  EXPECT_TRUE(IsOwnerWindow(outer->Handle(), inner->Handle()));
  EXPECT_FALSE(IsOwnerWindow(inner->Handle(), outer->Handle()));
  EXPECT_FALSE(IsOwnerWindow(inner->Handle(), inner->Handle()));
  EXPECT_TRUE(IsWindowChainEnabled(inner->Handle()));
  outer->SetEnabled(false);
  EXPECT_FALSE(IsWindowChainEnabled(inner->Handle()));

  const auto loose = MakeOwned<TWinControl>(nullptr);
  EXPECT_FALSE(CanAllocateHandle(loose.get()));
  loose->SetParent(form);
  EXPECT_TRUE(CanAllocateHandle(loose.get()));
}

TEST_F(ControlServicesTest, APressBecomesAClickOrADrag) {
  const HWND window = form->Handle();
  const TPoint start = Middle(form);
  const struct {
    std::function<void()> user;
    TcxDragDetection result;
  } cases[] = {
      {[&] { display().ReleaseButton(); }, ddClick},
      {[&] {
         display().MoveMouse({start.X + 30, start.Y});
       },
       ddDrag},
      {[&] { display().TypeKey(VK_ESCAPE); }, ddCancelled},
      {[&] {
         ReleaseCapture();
         PostMessage(window, WM_NULL);
       },
       ddCancelled},
  };
  for (const auto& c : cases) {
    display().MoveMouse(start);
    display().PressButton();
    Application()->ProcessMessages();
    display().WhenIdle([&] { display().MoveMouse({start.X + 1, start.Y + 1}); });
    display().WhenIdle(c.user);
    EXPECT_EQ(DragDetectAt(window, start), c.result);
    EXPECT_EQ(GetCapture(), HWND());
    display().ReleaseButton();
    Application()->ProcessMessages();
  }
}

TEST_F(ControlServicesTest, HourglassesNest) {
  Screen()->SetCursor(crCross);
  {
    const HourglassCursor outer;
    { const HourglassCursor inner; }
    EXPECT_EQ(Screen()->Cursor(), crHourGlass);
  }
  EXPECT_EQ(Screen()->Cursor(), crCross);
}

TEST_F(ControlServicesTest, TheScreenKnowsTheLibrarysCursors) {
  TCursorInfo info;
  for (int id = crcxDragCopy; id <= crcxMultiDragCopy; ++id)
    EXPECT_NE(Screen()->Cursors(TCursor(id)), Screen()->Cursors(crArrow)) << id;
  ASSERT_TRUE(GetCursorInfo(Screen()->Cursors(crcxVertSize), info));
  EXPECT_EQ(Screen()->Cursors(crcxHandPoint), LoadCursor(IDC_HAND));
}

TEST_F(ControlServicesTest, ACursorReachesToItsLastVisibleRow) {
  std::uint32_t picture[4 * 8] = {};
  picture[5 * 4 + 1] = 0xFF000000;
  const HCURSOR cursor = CreateCursor({picture, 4, 8, 4}, {2, 1});
  const HCURSOR former = SetCursor(cursor);
  EXPECT_EQ(CurrentCursorSize(), (TSize{4, 5}));
  SetCursor(former);
  DestroyCursor(cursor);
}

TEST_F(ControlServicesTest, AFormGrowsWithItsFont) {
  TWinControl* control = MakeControl(form, {20, 40, 120, 60});
  const auto font = MakeOwned<TFont>();
  font->Assign(form->Font());
  font->SetHeight(2 * font->Height());
  ScaleFormToFont(form, font.get());
  EXPECT_NEAR(form->ClientWidth(), 600, 40);
  EXPECT_NEAR(control->Left(), 40, 3);
  EXPECT_NEAR(control->Height(), 40, 3);
}

TEST_F(ControlServicesTest, MessagesAnswerTheirButton) {
  display().WhenIdle([&] {
    EXPECT_EQ(Screen()->ActiveForm()->Caption(), "Question");
    display().TypeKey(VK_RETURN);
  });
  EXPECT_EQ(ShowMessageDialog("Now?", "Question", mtConfirmation, mbYesNo), mrYes);
}

TEST_F(ControlServicesTest, PopupMenusShowAndMeasure) {
  auto* menu = New<TPopupMenu>(form);
  const int empty = GetPopupMenuHeight(menu);
  for (const char* caption : {"One", "Two"}) {
    auto* item = New<TMenuItem>(form);
    item->SetCaption(caption);
    menu->Items()->Add(item);
  }
  const int height = GetPopupMenuHeight(menu);
  EXPECT_GT(height, empty + 2 * 16);

  int shown = 0;
  display().WhenIdle([&] {
    const HWND window = GetDeepestWindowAt({305, 305});
    shown = GetWindowRect(window).Height();
    display().TypeKey(VK_ESCAPE);
  });
  EXPECT_TRUE(ShowPopupMenu(form, menu, 300, 300));
  EXPECT_EQ(shown, height);
  menu->SetAutoPopup(false);
  EXPECT_FALSE(ShowPopupMenu(form, menu, 300, 300));
  EXPECT_FALSE(ShowPopupMenu(form, nullptr, 300, 300));
}

}  // namespace
