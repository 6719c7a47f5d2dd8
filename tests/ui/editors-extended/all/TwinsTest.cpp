#include "ExtendedEditorsTest.h"
#include "Seeds.h"
#include "TButton.h"
#include "TCheckBox.h"
#include "TListBox.h"
#include "TPageControl.h"
#include "TPanel.h"
#include "TRadioButton.h"
#include "TStrings.h"
#include "TcxButton.h"
#include "TcxCheckBox.h"
#include "TcxListBox.h"
#include "TcxPageControl.h"
#include "TcxRadioGroup.h"
#include "TcxTextEdit.h"

namespace {

// A plain control and the library's, which are one for people: the same hands do the same.

class Counter : public TObject {
  CLASS(Counter, TObject)
 public:
  int clicks = 0;
  int doubleClicks = 0;
  void Click(TObject*) { ++clicks; }
  void DoubleClick(TObject*) { ++doubleClicks; }
};

struct TwinList {
  TWinControl* control = nullptr;
  TCustomListBox* list = nullptr;
  Owned<Counter> heard = MakeOwned<Counter>();

  std::string State() const {
    std::string state;
    for (int i = 0; i < list->Count(); ++i) state += list->Selected(i) ? 'x' : '.';
    return state + " at " + std::to_string(list->ItemIndex()) + ", " +
           std::to_string(heard->clicks) + " clicks, " + std::to_string(heard->doubleClicks) +
           " double";
  }
};

class TwinListsTest : public ExtendedEditorsTest, public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    TForm* form = MakeForm(400, 300);
    auto* plain = New<TListBox>(form);
    auto* librarys = New<TcxListBox>(form);
    twins[0].control = twins[0].list = plain;
    twins[1].control = librarys;
    twins[1].list = librarys->InnerListBox();
    const int kind = random(3);
    const bool isDragged = random(2);
    for (int left = 10; TwinList & twin : twins) {
      twin.control->SetBounds(std::exchange(left, 200), 10, 150, 250);
      twin.control->SetParent(form);
      for (const char* name :
           {"Amos", "Astra", "Hot Bird", "Hot Shot", "Hispasat", "Thor", "Telstar", "Yamal"})
        twin.list->Items()->Add(name);
      twin.list->SetMultiSelect(kind > 0);
      twin.list->SetExtendedSelect(kind > 1);
      static_cast<TControl*>(twin.control)->SetDragMode(isDragged ? dmAutomatic : dmManual);
      twin.control->OnClick = TNotifyEvent::Of<&Counter::Click>(twin.heard.get());
      twin.control->OnDblClick = TNotifyEvent::Of<&Counter::DoubleClick>(twin.heard.get());
    }
    Application()->ProcessMessages();
  }

  // One thing that hands or a program do, for each of the two.
  std::function<void(TwinList&)> Step(std::string& name) {
    const int row = random(8);
    const DeviceModifiers held{.shift = random(4) == 0, .control = random(4) == 0};
    const auto place = [row](const TwinList& twin) {
      return twin.list->ClientToScreen({30, twin.list->ItemRect(row).Top + 4});
    };
    switch (random(9)) {
      case 0:
      case 1:
        name = "click " + std::to_string(row) + (held.shift ? " Shift" : "") +
               (held.control ? " Ctrl" : "");
        return [=, this](TwinList& twin) { ClickAt(place(twin), held); };
      case 2:
        name = "double click " + std::to_string(row);
        return [=, this](TwinList& twin) {
          display().Advance(1000);
          display().DoubleClick(place(twin));
        };
      case 3:
        name = "right click " + std::to_string(row);
        return [=, this](TwinList& twin) { display().Click(place(twin), 2); };
      case 4:
        name = "program";
        return [=](TwinList& twin) {
          twin.list->Items()->Delete(row);
          twin.list->Items()->Insert((row + 3) % 8, "Astra 2");
        };
      default: {
        constexpr const char* keys[] = {"h",       "hot bird", "hot s",  "t",
                                        "tels",    "<space>",  "<down>", "<+down>",
                                        "<^down>", "<+home>",  "<^a>",   "a<space>"};
        name = keys[random(std::size(keys))];
        const int pause = random(2) * 1100;
        return [=, this](TwinList& twin) {
          display().Advance(pause);
          twin.control->SetFocus();
          Press(name);
        };
      }
    }
  }

  Dice random{GetParam()};
  TwinList twins[2];
};

TEST_P(TwinListsTest, DoTheSame) {
  std::string story;
  for (int i = 0; i < 60; ++i) {
    std::string name;
    const auto step = Step(name);
    story += name + "; ";
    for (TwinList& twin : twins) {
      display().Advance(2000);
      step(twin);
      Application()->ProcessMessages();
    }
    ASSERT_EQ(twins[1].State(), twins[0].State()) << story;
  }
}

INSTANTIATE_TEST_SUITE_P(Steps, TwinListsTest, Seeds(12));

class TwinsTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    form = MakeForm(400, 300);
  }
  template <class T>
  T* Add(TWinControl* parent, int top = 10) {
    auto* control = New<T>(form);
    control->SetBounds(10, top, 150, 30);
    control->SetParent(parent);
    return control;
  }
  template <class T>
  T* AddDragged(int top) {
    T* control = Add<T>(form, top);
    static_cast<TControl*>(control)->SetDragMode(dmAutomatic);
    return control;
  }
  TForm* form = nullptr;
};

TEST_F(TwinsTest, WhatMayBeDraggedCanBeClicked) {
  auto* check = AddDragged<TcxCheckBox>(10);
  auto* text = AddDragged<TcxTextEdit>(50);
  auto* group = AddDragged<TcxRadioGroup>(90);
  group->SetHeight(100);
  for (const char* name : {"one", "two"}) group->Properties()->Items()->Add()->SetCaption(name);
  Application()->ProcessMessages();
  Click(check);
  EXPECT_TRUE(check->Checked());
  EXPECT_TRUE(check->Focused());
  Click(group->Buttons(1));
  EXPECT_EQ(group->ItemIndex(), 1);
  text->SetText("abc");
  ClickAt(text, 120, 12);
  Press("d");
  EXPECT_EQ(text->Text(), "abcd");
  // Back from a drag the mouse has clicked nothing.
  for (TWinControl* control : std::initializer_list<TWinControl*>{check, group->Buttons(0)}) {
    display().Advance(1000);
    display().MoveMouse(Middle(control));
    display().PressButton();
    Application()->ProcessMessages();
    for (const int way : {20, 60, 250}) {
      display().MoveMouse({Middle(control).X + way, Middle(control).Y});
      Application()->ProcessMessages();
    }
    EXPECT_TRUE(control == check ? check->Dragging() : group->Dragging());
    display().ReleaseButton();
    Application()->ProcessMessages();
    display().MoveMouse(Middle(control));
    Application()->ProcessMessages();
  }
  EXPECT_TRUE(check->Checked());
  EXPECT_EQ(group->ItemIndex(), 1);
}

TEST_F(TwinsTest, AScannedCodeTicksNothing) {
  const auto isTickedBy = [&](auto* check, const char16_t* code) {
    check->SetFocus();
    display().Scan(code);
    Application()->ProcessMessages();
    return check->Checked();
  };
  EXPECT_FALSE(isTickedBy(Add<TCheckBox>(form), u"40 17"));
  EXPECT_FALSE(isTickedBy(Add<TcxCheckBox>(form, 50), u"40 17"));
}

TEST_F(TwinsTest, InADisabledPanelTheyLookDisabled) {
  auto* panel = New<TPanel>(form);
  panel->SetBounds(0, 0, 300, 200);
  panel->SetParent(form);
  const auto darkest = [&](TWinControl* control) {
    int least = 255;
    for (const std::uint32_t pixel : Picture(control).pixels)
      least = std::min(least, static_cast<int>(pixel >> 8 & 255));
    return least;
  };
  const auto look = [&](auto* control) {
    control->SetCaption("Wwwww");
    panel->SetEnabled(true);
    const int enabled = darkest(control);
    panel->SetEnabled(false);
    EXPECT_GT(darkest(control), enabled + 40) << control->ClassName();
    Free(control);
  };
  look(Add<TButton>(panel));
  look(Add<TcxButton>(panel));
  look(Add<TCheckBox>(panel));
  look(Add<TcxCheckBox>(panel));
  look(Add<TRadioButton>(panel));
  look(Add<TcxRadioButton>(panel));
  auto* group = Add<TcxRadioGroup>(panel);
  group->SetHeight(60);
  group->Properties()->Items()->Add()->SetCaption("Wwwww");
  look(group);
  auto* pages = Add<TcxPageControl>(panel);
  pages->LookAndFeel()->SetNativeStyle(true);
  auto* page = New<TcxTabSheet>(form);
  page->SetCaption("Wwwww");
  page->SetPageControl(pages);
  look(pages);
}

}  // namespace
