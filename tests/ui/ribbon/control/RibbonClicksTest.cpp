
#include "BarLookups.h"
#include "Input.h"
#include "RibbonTest.h"
#include "Seeds.h"
#include "TCustomEdit.h"
#include "TdxBarCombo.h"
#include "TdxRibbonViewInfo.h"
#include "WindowRoutines.h"

namespace {

// A ribbon that changes all the time, minimized or not, below a mouse that rests or moves: each
// click does what it hits, once, and letters go on where they went, unless it was on a field, or
// beside the groups.
class RibbonClicksTest : public RibbonTest, public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override;
  template <class T>
  T* Any(const std::vector<T*>& list) {
    return list[static_cast<std::size_t>(random(int(list.size())))];
  }
  void Change();
  void GoSomewhere();
  void PressAndRelease();
  void ClickHere();
  void Leave();
  // The tab that a click there shows: the one whose header it hits, else the same as before.
  TdxRibbonTab* TabAt(TPoint mouse) {
    if (FindControlOfWindow(WindowFromPoint(mouse)) != ribbon) return ribbon->ActiveTab();
    const RibbonHit hit = ribbon->ViewInfo().HitTest(ribbon->ScreenToClient(mouse));
    return hit.tab ? hit.tab : ribbon->ActiveTab();
  }
  // Who is typed in, by its caption.
  std::string Typed() {
    std::string typed = field->Focused() ? "form" : "";
    for (TdxBarEdit* each : fields)
      if (each->GetFocusedLink()) typed += each->Caption();
    return typed;
  }

  // The popup of a group that has no room, with the field in which somebody types.
  TCustomdxBarControl* PopupTypedIn() {
    for (TdxBarEdit* each : fields) {
      const TdxBarItemLink* link = each->GetFocusedLink();
      if (link && link->Control() && link->Control()->Parent()->IsPopupControl())
        return link->Control()->Parent();
    }
    return nullptr;
  }

  Dice random{GetParam()};
  std::vector<TdxBarItem*> commands;
  std::vector<TdxBarSubItem*> menus;
  std::vector<TdxBarEdit*> fields;
  std::vector<TdxRibbonTab*> tabs;
  TEdit* field = nullptr;
};

void RibbonClicksTest::SetUp() {
  RibbonTest::SetUp();
  for (const char* caption : {"Home", "Insert"}) {
    tabs.push_back(AddTab(caption));
    for (const char* group : {"First", "Second", "Third"}) {
      TdxBar* bar = AddGroup(tabs.back(), group, {});
      for (const char* command : {"Cut ", "Copy ", "Paste "})
        commands.push_back(AddCommand(bar, command));
      menus.push_back(Add<TdxBarSubItem>(bar, "Special"));
      for (const char* command : {"As text ", "As a link "})
        commands.push_back(AddCommand(menus.back(), command));
      fields.push_back(random(2) ? Add<TdxBarEdit>(bar, "Name") : Add<TdxBarCombo>(bar, "Name"));
    }
  }
  for (std::size_t i = 0; i < commands.size(); ++i)
    commands[i]->SetCaption(commands[i]->Caption() + std::to_string(i) + ";");
  field = New<TEdit>(form);
  field->SetParent(form);
  field->SetBounds(20, 350, 200, 24);
  form->Show();
  field->SetFocus();
  display().MoveMouse(Middle(field));
  Application()->ProcessMessages();
}

void RibbonClicksTest::Change() {
  switch (random(8)) {
    case 0:
    case 1:
      return Any(commands)->SetEnabled(random(3) > 0);
    case 2:
    case 3:
      return Any(commands)->SetVisible(random(3) > 0 ? ivAlways : ivNever);
    case 4:
      return Any(menus)->SetVisible(random(3) > 0 ? ivAlways : ivNever);
    case 5:
      return form->SetWidth(300 + random(400));
    case 6:
      if (random(3) > 0) return Any(tabs)->SetActive(true);
      return ribbon->SetShowTabGroups(!ribbon->ShowTabGroups());
    default:
      return Any(commands)->SetPaintStyle(random(2) ? psCaption : psCaptionGlyph);
  }
}

void RibbonClicksTest::GoSomewhere() {
  if (!ribbon->ShowTabGroups() && !ribbon->IsTabGroupsPopupShown()) ClickTab(Any(tabs));
  for (int i = 0; i < 40; ++i) {
    TdxBarItem* item = random(3)   ? Any(commands)
                       : random(2) ? static_cast<TdxBarItem*>(Any(menus))
                                   : Any(fields);
    TdxBarItemControl* control = ControlOf(item, item->LinkCount() - 1);
    if (!control || control->Bounds().IsEmpty() || !control->Parent()->HandleAllocated() ||
        !IsWindowVisible(control->Parent()->WindowHandle()))
      continue;
    const TRect rect = ScreenRect(control);
    return display().MoveMouse(
        {rect.Left + random(rect.Width()), rect.Top + random(rect.Height())});
  }
  display().MoveMouse(TabPlace(Any(tabs)));
}

void RibbonClicksTest::Leave() {
  if (random(2))
    for (int i = 0; i < 6; ++i) Press("<esc>");
  else
    for (int i = 0; i < 2; ++i) ClickAt(Middle(field));
  field->SetText("");
  Press("x");
  EXPECT_EQ(field->Text(), "x");
  for (TdxBarSubItem* menu : menus) EXPECT_FALSE(IsOpen(menu));
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
  EXPECT_FALSE(GetActiveBarControl());
}

void RibbonClicksTest::PressAndRelease() {
  display().PressButton();
  if (random(2)) {
    display().WhenIdle([this] { display().ReleaseButton(); });
    Application()->ProcessMessages();
  }
  display().ReleaseButton();
  if (random(3) == 0) display().MoveMouse(Middle(field));
  Application()->ProcessMessages();
}

void RibbonClicksTest::ClickHere() {
  TPoint mouse = GetMouseCursorPosition();
  if (!WindowFromPoint(mouse)) display().MoveMouse(mouse = Middle(field));
  auto* bar = Cast<TCustomdxBarControl>(FindControlOfWindow(WindowFromPoint(mouse)));
  TdxBarItemControl* control = bar ? bar->ItemControlAtPos(bar->ScreenToClient(mouse)) : nullptr;
  TdxBarItem* item = control ? control->Item() : nullptr;
  const std::string name = item ? item->Caption() : "nothing";
  SCOPED_TRACE("on " + name);
  const bool isCommand = std::ranges::find(commands, item) != commands.end();
  // Its caption does nothing.
  const bool isField =
      std::ranges::find(fields, item) != fields.end() && mouse.X > ScreenRect(control).Left + 50;
  const bool isInMenu =
      bar ? bar->IsPopupControl() : FindActiveBarWith(WindowFromPoint(mouse)) != nullptr;
  const bool isEnabled = item && item->Enabled();
  clicked.clear();
  field->SetText("");
  TdxRibbonTab* const tab = TabAt(mouse);
  // A popup that closes takes its fields along.
  std::string typed = ribbon->IsTabGroupsPopupShown() ? "form" : Typed();
  const bool isOnGround = bar && !isCommand && !isField;
  const bool isTypedInPopup = PopupTypedIn();
  const ObjectLink popup(PopupTypedIn());
  PressAndRelease();
  // Whoever had the letters before it opened has them again.
  if (isTypedInPopup && !(popup && popup->HandleAllocated())) typed = Typed();
  EXPECT_EQ(clicked, isCommand && isEnabled ? name : "");
  EXPECT_EQ(ribbon->ActiveTab(), tab);
  // What is open may have the letters.
  if (isOnGround || (isInMenu && !(isCommand && isEnabled))) return;
  if (ribbon->IsTabGroupsPopupShown() && !isField) return;
  EXPECT_EQ(Typed(), isField ? name : bar ? typed : "form");
  Press("q");
  if (field->Focused()) EXPECT_EQ(field->Text(), "q");
}

TEST_P(RibbonClicksTest, DoWhatTheyHitOnce) {
  for (int i = 0; i < 200 && !HasFailure(); ++i) {
    SCOPED_TRACE("step " + std::to_string(i));
    if (random(3) == 0) display().Advance(random(1500));
    if (random(2)) Change();
    if (random(2)) Application()->ProcessMessages();
    if (random(2)) GoSomewhere();
    if (random(2)) Change();
    Application()->ProcessMessages();
    if (random(6) == 0) Leave();
    display().Advance(600);  // it is no double click
    ClickHere();
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RibbonClicksTest, Seeds(4));

}  // namespace
