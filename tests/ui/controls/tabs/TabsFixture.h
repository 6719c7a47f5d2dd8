#pragma once

#include <functional>

#include "ControlsTest.h"
#include "FoundationTest.h"
#include "TcxCustomTabControl.h"
#include "TcxPCCustomPainter.h"
#include "TcxPageControl.h"
#include "UiControlUnits.h"

// Counts changes, and lets a test act in the events and refuse.
class TWatcher : public TObject {
  CLASS(TWatcher, TObject)
 public:
  std::function<void()> Act = [] {};
  bool Allows = true;
  int Changes = 0;

  void Changed(TObject*) {
    ++Changes;
    Act();
  }
  void Changing(TObject*, bool& allow) {
    Act();
    allow = Allows;
  }
  void ChangingPage(TObject* sender, TcxTabSheet*, bool& allow) { Changing(sender, allow); }
  void Exit(TObject*) { Act(); }
};

class TabsFixture : public FoundationTest<ControlsTest> {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    controls_.emplace(UiControlUnits());
    watcher = New<TWatcher>();
    form = MakeForm(500, 300);
  }
  void TearDown() override {
    Application()->DestroyComponents();
    Free(watcher);
    controls_.reset();
    FoundationTest::TearDown();
  }
  TcxTabControl* Make(std::initializer_list<const char*> captions, int width = 300,
                      int height = 120) {
    auto* tabs = New<TcxTabControl>(form);
    tabs->SetBounds(10, 10, width, height);
    tabs->SetParent(form);
    tabs->LookAndFeel()->SetNativeStyle(true);
    for (const char* caption : captions) tabs->Tabs()->Add(caption);
    Application()->ProcessMessages();
    return tabs;
  }
  TcxTabControl* MakeMany(int count, int width = 300) {
    TcxTabControl* tabs = Make({}, width);
    for (int i = 1; i <= count; ++i) tabs->Tabs()->Add("Tab " + std::to_string(i));
    Application()->ProcessMessages();
    return tabs;
  }
  void ClickTab(TcxCustomTabControl* tabs, int i) {
    const TRect tab = tabs->VisibleTabBounds(i);
    ClickAt(tabs, (tab.Left + tab.Right) / 2, (tab.Top + tab.Bottom) / 2);
  }
  void ClickButton(TcxCustomTabControl* tabs, TcxPCNavigatorButton button) {
    const TRect r = tabs->Painter()->GetNavigatorButtonBounds(button);
    ClickAt(tabs, (r.Left + r.Right) / 2, (r.Top + r.Bottom) / 2);
  }

  TForm* form = nullptr;
  TWatcher* watcher = nullptr;

 private:
  std::optional<UnitRun> controls_;
};
