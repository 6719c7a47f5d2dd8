#include "BarLookups.h"
#include "BarUnits.h"
#include "DesktopTest.h"
#include "Input.h"
#include "TCustomEdit.h"
#include "TCustomdxBarControl.h"
#include "TdxBar.h"
#include "TdxBarButton.h"
#include "TdxBarControl.h"
#include "TdxBarItemControl.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarSubItem.h"
#include "TestOnX11.h"

namespace {

// A form with a main menu, File (Open, Close), and a field, on a real X server with a window
// manager, worked by real keys.
class BarsOnX11Test : public TestOnX11 {
 protected:
  BarsOnX11Test() : TestOnX11(BarUnits()) {
    form = New<TForm>(Application());
    form->SetBounds(100, 100, 300, 200);
    manager = New<TdxBarManager>(form);
    manager->SetStyle(bmsXP);
    TdxBar* menu = manager->AddToolBar(true);
    file = New<TdxBarSubItem>(form);
    file->SetCaption("&File");
    menu->ItemLinks()->AddItem(file);
    for (const char* caption : {"&Open", "&Close"}) {
      auto* button = New<TdxBarButton>(form);
      button->SetCaption(caption);
      button->OnClick = TNotifyEvent(nullptr, [](TObject*, TObject* sender) {
        clicked += static_cast<TdxBarButton*>(sender)->Caption();
      });
      file->ItemLinks()->AddItem(button);
    }
    field = New<TEdit>(form);
    field->SetParent(form);
    field->SetBounds(10, 100, 200, 24);
    form->Show();
    EXPECT_TRUE(WaitFor([&] { return form->Active() && field->Focused(); }));
    clicked.clear();
  }

  static void Press(const std::string& keys) { Hand("key " + keys); }
  static bool IsSelected(const std::string& caption) {
    return WaitFor([&] {
      TCustomdxBarControl* bar = GetActiveBarControl();
      TdxBarItemControl* control = bar ? bar->GetSelectedControl() : nullptr;
      return (control ? control->Item()->Caption() : "") == caption;
    });
  }

  TForm* form = nullptr;
  TdxBarManager* manager = nullptr;
  TdxBarSubItem* file = nullptr;
  TEdit* field = nullptr;
  static inline std::string clicked;
};

TEST_F(BarsOnX11Test, AltAndF10OpenTheMenuAndTheFocusStays) {
  for (const char* key : {"Alt_L", "F10"}) {
    Press(key);
    EXPECT_TRUE(IsSelected("&File")) << key;
    Press("Down Down");
    EXPECT_TRUE(IsSelected("&Close")) << key;
    Press("Escape Escape");
    EXPECT_TRUE(IsSelected(""));
    EXPECT_TRUE(field->Focused());
  }
  Press("alt+f c x");
  EXPECT_TRUE(WaitFor([&] { return field->Text() == "x"; }));
  EXPECT_EQ(clicked, "&Close");
  EXPECT_TRUE(IsSelected(""));
}

// Alt that leaves for another program opens no menu when the user comes back.
TEST_F(BarsOnX11Test, AnotherProgramClosesTheMenu) {
  Press("alt+f");
  EXPECT_TRUE(IsSelected("&Open"));
  desktop.ShowOtherProgram();
  EXPECT_TRUE(IsSelected(""));
  Hand("keydown Alt_L");
  Hand("keyup Alt_L");
  Wait();
  EXPECT_TRUE(IsSelected(""));
}

TEST_F(BarsOnX11Test, EachClickCounts) {
  TdxBar* tools = manager->AddToolBar();
  auto* button = New<TdxBarButton>(form);
  button->SetCaption("Go");
  button->OnClick = TNotifyEvent(nullptr, [](TObject*, TObject*) { clicked += '!'; });
  tools->ItemLinks()->AddItem(button);
  Wait();
  const TRect rect = ItemControlScreenRect(button->GetLink(0)->Control());
  const TPoint place{(rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2};
  // The program has no time until the mouse has gone on.
  Do(To(place) + "click 1" + To(field->ClientToScreen({50, 10})));
  EXPECT_EQ(clicked, "!");
  button->SetEnabled(false);
  Do(To(place));
  button->SetEnabled(true);
  Do("click 1");
  EXPECT_EQ(clicked, "!!") << "it was enabled below the mouse";
  Do("key x");
  EXPECT_EQ(field->Text(), "x");
}

// Floating bars are there while their form is in front, or a dialog of it.
TEST_F(BarsOnX11Test, FloatingBarsFollowTheirForm) {
  TdxBar* tools = manager->AddToolBar();
  tools->SetDockingStyle(dsNone);
  const auto isSeen = [&](bool expected) {
    return WaitFor([&] { return tools->Control()->IsShowing() == expected; });
  };
  EXPECT_TRUE(isSeen(true));
  Wait();
  desktop.ShowOtherProgram();
  EXPECT_TRUE(isSeen(false));
  const TPoint title = form->ClientToScreen({150, 150});
  Hand(To(title) + "click 1");
  EXPECT_TRUE(WaitFor([&] { return form->Active(); }));
  EXPECT_TRUE(isSeen(true));
  form->SetWindowState(wsMinimized);
  EXPECT_TRUE(isSeen(false));
  form->SetWindowState(wsNormal);
  EXPECT_TRUE(isSeen(true));
}

}  // namespace
