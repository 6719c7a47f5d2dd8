#pragma once

#include <functional>

#include "ControlsTest.h"
#include "FoundationTest.h"
#include "TAction.h"
#include "TcxButton.h"

// Lets plain functions stand behind a button's events.
class THandlers : public TObject {
  CLASS(THandlers, TObject)
 public:
  std::function<void()> Act = [] {};
  int Calls = 0;

  void Notify(TObject*) { Run(); }
  void Mouse(TObject*, TMouseButton, TShiftState, int, int) { Run(); }
  void Move(TObject*, TShiftState, int, int) { Run(); }
  void Key(TObject*, std::uint16_t&, TShiftState) { Run(); }
  void Popup(TObject*, TPoint, bool&) { Run(); }
  void GetDrawParams(TcxCustomButton*, TcxButtonState, TColor&, TFont*) { Run(); }
  void DropDown(TObject*, TPopupMenu*& menu, bool& handled) {
    Run();
    if (Replace) Replace(menu, handled);
  }
  std::function<void(TPopupMenu*&, bool&)> Replace;

 private:
  void Run() {
    ++Calls;
    Act();
  }
};

class ButtonFixture : public FoundationTest<ControlsTest> {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    handlers = New<THandlers>();
    form = MakeForm(400, 200);
  }
  void TearDown() override {
    Application()->DestroyComponents();
    Free(handlers);
    FoundationTest::TearDown();
  }
  TcxButton* Make(const char* caption, int left = 10) {
    auto* button = New<TcxButton>(form);
    button->SetBounds(left, 10, 80, 25);
    button->SetCaption(caption);
    button->SetParent(form);
    button->OnClick = TNotifyEvent::Of<&THandlers::Notify>(handlers);
    return button;
  }
  TPopupMenu* MakeMenu() {
    auto* menu = New<TPopupMenu>(form);
    for (const char* caption : {"One", "Two"}) {
      auto* item = New<TMenuItem>(menu);
      item->SetCaption(caption);
      menu->Items()->Add(item);
    }
    return menu;
  }

  TForm* form = nullptr;
  THandlers* handlers = nullptr;
};
