#pragma once

#include "BarLookups.h"
#include "BarsTest.h"
#include "CustomizationForm.h"
#include "CustomizingList.h"
#include "TButton.h"
#include "TPageControl.h"
#include "TStrings.h"
#include "TdxBarCustomCustomizationForm.h"

template <class Control>
Control* Find(TWinControl* parent, const std::string& text = {}) {
  for (int i = 0; i < parent->ControlCount(); ++i) {
    TControl* control = parent->Controls(i);
    if (!control->Visible()) continue;
    if (auto* found = Cast<Control>(control); found && (text.empty() || found->Caption() == text))
      return found;
    if (auto* inside = Cast<TWinControl>(control))
      if (Control* found = Find<Control>(inside, text)) return found;
  }
  return nullptr;
}

// What a user does to customize bars.
class CustomizingHands : public BarsTest {
 protected:
  // --- The user's way there ---
  void OpenWindow(TdxBarItem* from) {
    ClickAt(Middle(from), 2);
    auto* popup = GetActiveBarControl();
    ASSERT_TRUE(popup);
    TdxBarItemLinks* entries = popup->ItemLinks();
    ClickAt(Middle(entries->Item(entries->Count() - 1)->Item()));
    window = ActiveCustomizationForm();
    ASSERT_TRUE(window);
    // Beside the form.
    window->SetBounds(540, 60, window->Width(), window->Height());
    Application()->ProcessMessages();
  }
  void ClickAt(TPoint point, int button = 1) {
    display().Advance(1000);
    MoveTo(point);
    display().Click(point, button);
    Application()->ProcessMessages();
  }
  void ClickTab(int page) {
    auto* pages = Find<TPageControl>(window);
    const TRect tab = pages->TabRect(pages->Pages(page));
    ClickAt(pages->ClientToScreen({(tab.Left + tab.Right) / 2, (tab.Top + tab.Bottom) / 2}));
  }
  TPoint Row(const std::string& text) {
    auto* list = Find<CustomizingList>(window);
    const TRect row = list->ItemRect(list->Items()->IndexOf(text));
    return list->ClientToScreen({row.Left + 60, (row.Top + row.Bottom) / 2});
  }
  void ClickButton(const char* caption) { Click(Find<TButton>(window, caption)); }

  // The drag has loops of its own: the hand goes on when they wait.
  void DragOver(TPoint from, const std::vector<TPoint>& way) {
    display().Advance(1000);
    MoveTo(from);
    display().PressButton();
    for (const TPoint point : way) display().WhenIdle([=, this] { display().MoveMouse(point); });
    display().WhenIdle([this] { display().ReleaseButton(); });
    Application()->ProcessMessages();
  }
  void DragTo(TPoint from, TPoint to) { DragOver(from, {to}); }
  TPoint Before(TdxBarItem* item, int link = 0) {
    const TRect rect = ScreenRect(ControlOf(item, link));
    return {rect.Left + 3, (rect.Top + rect.Bottom) / 2};
  }
  TPoint Behind(TdxBarItem* item, int link = 0) {
    const TRect rect = ScreenRect(ControlOf(item, link));
    return {rect.Right - 3, (rect.Top + rect.Bottom) / 2};
  }
  // The screen from the form's corner on, as it is now.
  PixelImage Shot(int width, int height) {
    const PixelImage screen = display().Screen();
    PixelImage shot(width, height, 24);
    for (int y = 0; y < height; ++y) std::copy_n(screen.Row(60 + y) + 100, width, shot.Row(y));
    return shot;
  }
  static std::string Links(auto* owner) {
    std::string text;
    for (int i = 0; i < owner->ItemLinks()->Count(); ++i) {
      TdxBarItemLink* link = owner->ItemLinks()->Item(i);
      text += (i == 0 ? "" : link->BeginGroup() ? " | " : " ") + link->Caption();
    }
    return text;
  }

  TdxBarCustomCustomizationForm* window = nullptr;
};

// A bar with two commands and a menu, and one command that is on no bar.
class CustomizingTest : public CustomizingHands {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    tools = AddBar("Tools");
    menu = Add<TdxBarSubItem>(tools, "More");
    open = Add(tools, "Open");
    save = Add(tools, "Save");
    print = Add(menu, "Print");
    help = New<TdxBarButton>(form);
    help->SetCaption("Help");
    for (TdxBarItem* item : std::initializer_list<TdxBarItem*>{menu, open, save, print, help})
      item->SetCategory(0);
    form->SetBounds(100, 60, form->Width(), form->Height());
    Application()->ProcessMessages();
  }
  void OpenWindow() { CustomizingHands::OpenWindow(open); }

  TdxBar* tools = nullptr;
  TdxBarSubItem* menu = nullptr;
  TdxBarButton* open = nullptr;
  TdxBarButton* save = nullptr;
  TdxBarButton* print = nullptr;
  TdxBarButton* help = nullptr;
};
