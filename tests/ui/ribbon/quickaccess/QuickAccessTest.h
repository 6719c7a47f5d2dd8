#pragma once

#include "BarLookups.h"
#include "RibbonTest.h"
#include "TdxRibbonQuickAccessBarControl.h"
#include "TdxRibbonQuickAccessToolbar.h"
#include "TdxRibbonViewInfo.h"

// A ribbon with a group and a quick-access toolbar.
class QuickAccessTest : public RibbonTest {
 protected:
  void SetUp() override {
    RibbonTest::SetUp();
    Fill();
  }
  void Fill() {
    home = AddTab("Home");
    clipboard = AddGroup(home, "Clipboard", {"&Cut", "Copy", "Paste"});
    quick = manager->Bars()->Add();
    quick->SetCaption("Quick");
    save = Add(quick, "Save");
    ribbon->QuickAccessToolbar()->SetToolbar(quick);
    quick->SetVisible(true);
    form->Show();
  }

  TdxRibbonQuickAccessToolbar& Toolbar() { return *ribbon->QuickAccessToolbar(); }
  TdxRibbonQuickAccessBarControl* Bar() { return Toolbar().BarControl(); }

  void RightClickAt(TPoint screen) {
    display().Click(screen, 2);
    Application()->ProcessMessages();
  }
  void ClickMark() {
    const TRect mark = Bar()->GetMarkRectOnScreen();
    ClickAt({(mark.Left + mark.Right) / 2, (mark.Top + mark.Bottom) / 2});
  }
  // In the caption of a group.
  TPoint CaptionOf(TdxBar* group) {
    const TRect window = GetWindowRect(group->Control()->WindowHandle());
    return {(window.Left + window.Right) / 2, window.Bottom - 6};
  }

  // The menu that is open.
  std::vector<std::string> Entries() {
    std::vector<std::string> entries;
    const TCustomdxBarControl* menu = GetActiveBarControl();
    for (int i = 0; menu && i < menu->ItemLinks()->VisibleItemCount(); ++i)
      entries.push_back(menu->ItemLinks()->VisibleItem(i)->Caption());
    return entries;
  }
  TdxBarItemLink* Entry(const std::string& caption) {
    TCustomdxBarControl* menu = GetActiveBarControl();
    for (int i = 0; menu && i < menu->ItemLinks()->VisibleItemCount(); ++i)
      if (menu->ItemLinks()->VisibleItem(i)->Caption() == caption)
        return menu->ItemLinks()->VisibleItem(i);
    ADD_FAILURE() << "no entry " << caption;
    return nullptr;
  }
  void Choose(const std::string& caption) {
    if (TdxBarItemLink* link = Entry(caption)) ClickAt(MiddleOf(link));
  }
  TPoint MiddleOf(TdxBarItemLink* link) {
    const TRect rect = ScreenRect(link->Control());
    return {(rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2};
  }

  TdxRibbonTab* home = nullptr;
  TdxBar* clipboard = nullptr;
  TdxBar* quick = nullptr;
  TdxBarButton* save = nullptr;
};
