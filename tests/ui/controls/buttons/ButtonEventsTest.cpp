#include "ButtonFixture.h"
#include "Input.h"
#include "TMenuItem.h"

namespace {

// Handlers that free, fail and change things. Each does it in every event.
class ButtonEventTest : public ButtonFixture, public testing::WithParamInterface<int> {
 protected:
  // Everything that a user does with a button.
  void Use() {
    const ObjectLink alive(button_);
    for (const int x : {20, 74}) {
      if (!alive) return;
      const TPoint place = button_->ClientToScreen({x, 12});
      display().MoveMouse(place);
      Application()->ProcessMessages();
      display().PressButton();
      Application()->ProcessMessages();
      display().WhenIdle([&] { display().TypeKey(VK_ESCAPE); });
      display().ReleaseButton();
      Application()->ProcessMessages();
      display().MoveMouse({5, 5});
      display().Advance(1000);
      Application()->ProcessMessages();
    }
    if (!alive) return;
    button_->Repaint();
    if (alive && button_->CanFocus()) button_->SetFocus();
    Press("<space><f5>");
    if (alive) Click(button_, 2);
    if (alive) form->SetActiveControl(nullptr);
  }
  TcxButton* button_ = nullptr;
};

TEST_P(ButtonEventTest, MayDoAnything) {
  expectErrors = true;
  using Event = std::function<void(TcxButton*, THandlers*)>;
  const std::pair<const char*, Event> events[] = {
      {"OnClick",
       [](TcxButton* b, THandlers* h) { b->OnClick = TNotifyEvent::Of<&THandlers::Notify>(h); }},
      {"OnEnter",
       [](TcxButton* b, THandlers* h) { b->OnEnter = TNotifyEvent::Of<&THandlers::Notify>(h); }},
      {"OnExit",
       [](TcxButton* b, THandlers* h) { b->OnExit = TNotifyEvent::Of<&THandlers::Notify>(h); }},
      {"OnKeyDown",
       [](TcxButton* b, THandlers* h) { b->OnKeyDown = TKeyEvent::Of<&THandlers::Key>(h); }},
      {"OnContextPopup",
       [](TcxButton* b, THandlers* h) {
         b->OnContextPopup = TContextPopupEvent::Of<&THandlers::Popup>(h);
       }},
      {"OnMouseEnter",
       [](TcxButton* b, THandlers* h) {
         b->OnMouseEnter = TNotifyEvent::Of<&THandlers::Notify>(h);
       }},
      {"OnMouseLeave",
       [](TcxButton* b, THandlers* h) {
         b->OnMouseLeave = TNotifyEvent::Of<&THandlers::Notify>(h);
       }},
      {"OnMouseDown",
       [](TcxButton* b, THandlers* h) { b->OnMouseDown = TMouseEvent::Of<&THandlers::Mouse>(h); }},
      {"OnMouseMove",
       [](TcxButton* b, THandlers* h) {
         b->OnMouseMove = TMouseMoveEvent::Of<&THandlers::Move>(h);
       }},
      {"OnMouseUp",
       [](TcxButton* b, THandlers* h) { b->OnMouseUp = TMouseEvent::Of<&THandlers::Mouse>(h); }},
      {"OnGetDrawParams",
       [](TcxButton* b, THandlers* h) {
         b->OnGetDrawParams = TcxButtonGetDrawParamsEvent::Of<&THandlers::GetDrawParams>(h);
       }},
      {"OnDropDownMenuPopup",
       [](TcxButton* b, THandlers* h) {
         b->OnDropDownMenuPopup = TcxButtonDropDownMenuPopupEvent::Of<&THandlers::DropDown>(h);
       }},
      {"OnPopup",
       [](TcxButton* b, THandlers* h) {
         b->DropDownMenu()->OnPopup = TNotifyEvent::Of<&THandlers::Notify>(h);
       }},
      {"OnExecute",
       [](TcxButton* b, THandlers* h) {
         auto* action = New<TAction>(b);
         action->OnExecute = TNotifyEvent::Of<&THandlers::Notify>(h);
         b->SetAction(action);
       }},
      {"OnUpdate",
       [](TcxButton* b, THandlers* h) {
         auto* action = New<TAction>(b);
         action->OnUpdate = TNotifyEvent::Of<&THandlers::Notify>(h);
         b->SetAction(action);
       }},
  };
  for (const auto& [name, attach] : events)
    for (const bool canBeFocused : {true, false}) {
      const std::string_view event = name;
      if (!canBeFocused && (event == "OnEnter" || event == "OnExit" || event == "OnKeyDown"))
        continue;
      SCOPED_TRACE(std::string(name) + (canBeFocused ? "" : " of a speed button"));
      if (!form) form = MakeForm(400, 200);
      button_ = Make("Button");
      button_->SetKind(cxbkDropDownButton);
      button_->SetDropDownMenu(MakeMenu());
      button_->SetGroupIndex(1);
      button_->SetAllowAllUp(true);
      button_->SetCanBeFocused(canBeFocused);
      button_->OnClick = {};
      attach(button_, handlers);
      const ObjectLink alive(button_);
      const ObjectLink<TForm> formAlive(form);
      handlers->Act = [&] {
        switch (GetParam()) {
          case 0:
            if (alive) Free(button_);
            return;
          case 1:
            if (formAlive) Free(form);
            return;
          case 2:
            if (alive) button_->SetDropDownMenu(nullptr);
            for (int i = 0; formAlive && i < form->ComponentCount(); ++i)
              if (auto* menu = Cast<TPopupMenu>(form->Components(i))) return Free(menu);
            return;
          case 3:
            throw Exception("Failed");
          case 4:
            // Each change paints it again.
            if (!alive || handlers->Calls > 5) return;
            button_->LookAndFeel()->SetKind(button_->LookAndFeel()->Kind() == lfFlat ? lfOffice11
                                                                                     : lfFlat);
            button_->SetKind(button_->Kind() == cxbkDropDown ? cxbkDropDownButton : cxbkDropDown);
            button_->SetCanBeFocused(!button_->CanBeFocused());
            button_->SetGroupIndex(1 - button_->GroupIndex());
            return;
          case 5:
            if (alive && handlers->Calls <= 5) button_->SetEnabled(!button_->Enabled());
            return;
        }
      };
      Use();
      EXPECT_GT(std::exchange(handlers->Calls, 0), 0);
      handlers->Act = [] {};
      if (!alive) continue;
      // Nothing is stuck: it works as on the first day.
      button_->SetEnabled(true);
      button_->SetKind(cxbkStandard);
      button_->SetCanBeFocused(canBeFocused);
      button_->SetAction(nullptr);
      button_->OnClick = TNotifyEvent::Of<&THandlers::Notify>(handlers);
      button_->OnGetDrawParams = {};
      button_->OnMouseDown = {};
      button_->OnMouseUp = {};
      button_->OnMouseMove = {};
      button_->OnMouseEnter = {};
      button_->OnMouseLeave = {};
      button_->OnEnter = {};
      button_->OnExit = {};
      handlers->Calls = 0;
      Click(button_);
      EXPECT_EQ(std::exchange(handlers->Calls, 0), 1);
      EXPECT_FALSE(button_->MouseCapture());
      display().MoveMouse({5, 5});
      display().Advance(1000);
      Application()->ProcessMessages();
      Free(button_);
    }
}

std::string NameOf(const testing::TestParamInfo<int>& info) {
  constexpr const char* names[] = {"FreeTheButton", "FreeTheForm", "FreeTheMenu",
                                   "Fail",          "ChangeIt",    "DisableIt"};
  return names[info.param];
}
INSTANTIATE_TEST_SUITE_P(Handlers, ButtonEventTest, testing::Range(0, 6), NameOf);

}  // namespace
