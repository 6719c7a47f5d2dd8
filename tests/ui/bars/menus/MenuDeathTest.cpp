#include "Input.h"
#include "MenusTest.h"
#include "TCustomEdit.h"
#include "TPopupMenu.h"
#include "TdxBarCustomApplicationMenu.h"

namespace {

// Events of menus that take away what they come from: 0 the menu, 1 the manager, 2 the form.
class MenuDeathTest : public MenusTest, public testing::WithParamInterface<int> {
 protected:
  void Kill(TComponent* menu) {
    TObject* const victims[] = {menu, manager, form};
    Free(victims[GetParam()]);
    ++deaths;
  }
  void Rest() {
    display().Advance(5000);
    Application()->ProcessMessages();
  }
  int deaths = 0;
};

TEST_P(MenuDeathTest, OfASubItemThatOpens) {
  recent->OnPopup = Do([this](TObject*) { Kill(recent); });
  Click(file);
  MoveTo(recent);
  Rest();
  EXPECT_EQ(deaths, 1);
}

TEST_P(MenuDeathTest, OfASubItemThatCloses) {
  recent->OnCloseUp = Do([this](TObject*) { Kill(recent); });
  Click(file);
  Click(recent);
  MoveTo(create);
  Rest();
  EXPECT_EQ(deaths, 1);
}

TEST_P(MenuDeathTest, OfAContextMenu) {
  for (const bool opens : {true, false}) {
    if (deaths > 0 && GetParam() > 0) return;
    auto* menu = New<TdxBarPopupMenu>(form);
    AddCommand(menu->ItemLinks(), "&Cut");
    (opens ? menu->OnPopup : menu->OnCloseUp) = Do([this, menu](TObject*) { Kill(menu); });
    if (!opens) display().WhenIdle([this] { display().Click({300, 300}); });
    menu->Popup(600, 250);
  }
  EXPECT_EQ(deaths, 2);
}

TEST_P(MenuDeathTest, OfAnApplicationMenuByItsButton) {
  auto* menu = New<TdxBarCustomApplicationMenu>(form);
  AddCommand(menu->ItemLinks(), "&Open");
  auto* button = New<TdxBarButton>(form);
  button->SetCaption("E&xit");
  button->OnClick = Do([this, menu](TObject*) { Kill(menu); });
  menu->Buttons()->Add()->SetItem(button);
  menu->PopupEx({.point = {520, 150}, .waits = false});
  Application()->ProcessMessages();
  Press("x");
  Rest();
  EXPECT_EQ(deaths, 1);
}

INSTANTIATE_TEST_SUITE_P(, MenuDeathTest, testing::Range(0, 3));

// Nobody could answer it, and the program would wait for ever.
TEST_F(MenusTest, AContextMenuGoesWithAFormThatHides) {
  auto* menu = New<TdxBarPopupMenu>(form);
  AddCommand(menu->ItemLinks(), "&Cut");
  display().WhenIdle([this] { form->Hide(); });
  menu->Popup(300, 250);
  EXPECT_FALSE(menu->GetBarControl());
  form->Show();
  menu->OnPopup = Do([this](TObject*) { form->Hide(); });
  menu->Popup(300, 250);
  EXPECT_FALSE(menu->GetBarControl());
}

TEST_F(MenusTest, LettersAreTheFormsAgainWhenAnOpenMenuGoesWithItsItem) {
  auto* edit = New<TEdit>(form);
  edit->SetBounds(20, 200, 100, 24);
  edit->SetParent(form);
  edit->SetFocus();
  const auto hide = [this] { file->SetVisible(ivNever); };
  const auto click = [this] { Click(file); };
  const std::pair<std::function<void()>, std::function<void()>> ways[] = {
      {click, hide}, {[this] { Press("<%f>"); }, hide}, {click, [this] { Free(file); }}};
  for (const auto& [open, end] : ways) {
    file->SetVisible(ivAlways);
    display().Advance(1000);  // no double click
    Application()->ProcessMessages();
    open();
    ASSERT_TRUE(IsOpen(file));
    end();
    edit->SetText("");
    Press("x");
    EXPECT_EQ(edit->Text(), "x");
  }
}

// A timer has opened it.
TEST_F(MenusTest, AMenuAboveAPlainOneIsClosedByEsc) {
  auto* above = New<TdxBarPopupMenu>(form);
  AddCommand(above->ItemLinks(), "&Cut");
  auto* plain = New<TPopupMenu>(form);
  plain->Items()->Add(New<TMenuItem>(plain));
  bool stays = false;
  display().WhenIdle([&] { above->Popup(300, 250); });
  display().WhenIdle([&] { display().TypeKey(VK_ESCAPE); });
  display().WhenIdle([&] {
    stays = true;
    form->Hide();
  });
  plain->Popup(100, 100);
  EXPECT_FALSE(stays);
}

}  // namespace
