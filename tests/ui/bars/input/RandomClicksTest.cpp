
#include "BarLookups.h"
#include "BarsTest.h"
#include "Input.h"
#include "Seeds.h"
#include "TCustomEdit.h"
#include "TdxBarCombo.h"
#include "WindowRoutines.h"

namespace {

// Bars that change all the time, below a mouse that rests or moves: each click does what it hits,
// once, and letters go on where they went, unless it was on a field, or beside the bars.
class RandomClicksTest : public BarsTest, public testing::WithParamInterface<unsigned> {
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
  // Who is typed in, by its caption.
  std::string Typed() {
    std::string typed = field->Focused() ? "form" : "";
    for (TdxBarEdit* each : fields)
      if (each->GetFocusedLink()) typed += each->Caption();
    return typed;
  }
  // Also where an open field lies over it.
  static TCustomdxBarControl* BarAt(TPoint point) {
    return Cast<TCustomdxBarControl>(FindControlOfWindow(WindowFromPoint(point)));
  }

  Dice random{GetParam()};
  std::vector<TdxBarItem*> commands;
  std::vector<TdxBarSubItem*> menus;
  std::vector<TdxBarEdit*> fields;
  std::vector<TdxBar*> bars;
  TEdit* field = nullptr;
};

void RandomClicksTest::SetUp() {
  BarsTest::SetUp();
  for (const char* caption : {"Menu", "First", "Second", "Side", "Floating"})
    bars.push_back(AddBar(caption));
  bars[0]->SetIsMainMenu(true);
  bars[3]->SetDockingStyle(dsLeft);
  bars[4]->SetDockingStyle(dsNone);
  for (const char* caption : {"&File", "&Edit", "&View"}) {
    auto* menu = Add<TdxBarSubItem>(menus.size() < 2 ? bars[0] : bars[1], caption);
    menus.push_back(menu);
    for (const char* command : {"&New ", "C&ut ", "&Paste "})
      commands.push_back(AddCommand(menu, command));
  }
  auto* deep = Add<TdxBarSubItem>(menus[0], "&Recent");
  menus.push_back(deep);
  for (const char* command : {"&1 ", "&2 "}) commands.push_back(AddCommand(deep, command));
  for (TdxBar* bar : bars)
    if (bar != bars[0])
      for (const char* command : {"A ", "B ", "C "}) commands.push_back(AddCommand(bar, command));
  for (std::size_t i = 0; i < commands.size(); ++i)
    commands[i]->SetCaption(commands[i]->Caption() + std::to_string(i) + ";");
  fields.push_back(Add<TdxBarEdit>(bars[1], "Name"));
  fields.push_back(Add<TdxBarCombo>(bars[2], "Satellite"));
  field = New<TEdit>(form);
  field->SetParent(form);
  field->SetBounds(120, 250, 200, 24);
  field->SetFocus();
  display().MoveMouse({300, 300});
  Application()->ProcessMessages();
}

void RandomClicksTest::Change() {
  switch (random(7)) {
    case 0:
    case 1:
      return Any(commands)->SetEnabled(random(3) > 0);
    case 2:
    case 3:
      return Any(commands)->SetVisible(random(3) > 0 ? ivAlways : ivNever);
    case 4:
      return Any(commands)->SetPaintStyle(random(2) ? psCaption : psStandard);
    case 5:
      return menus[static_cast<std::size_t>(random(int(menus.size())))]->SetVisible(
          random(3) > 0 ? ivAlways : ivNever);
    default:
      TdxBar* bar = Any(bars);
      if (bar != bars[0]) bar->SetVisible(random(4) > 0);
  }
}

void RandomClicksTest::GoSomewhere() {
  for (int i = 0; i < 20; ++i) {
    TdxBarItem* item = random(3)   ? Any(commands)
                       : random(2) ? static_cast<TdxBarItem*>(Any(menus))
                                   : Any(fields);
    TdxBarItemControl* control = ControlOf(item);
    if (!control || control->Bounds().IsEmpty() ||
        !IsWindowVisible(control->Parent()->WindowHandle()))
      continue;
    const TRect rect = ScreenRect(control);
    return display().MoveMouse(
        {rect.Left + random(rect.Width()), rect.Top + random(rect.Height())});
  }
}

// However much is open.
void RandomClicksTest::Leave() {
  if (random(2))
    for (int i = 0; i < 5; ++i) Press("<esc>");
  else
    ClickAt(Middle(field));
  field->SetText("");
  Press("x");
  EXPECT_EQ(field->Text(), "x");
  for (TdxBarSubItem* menu : menus) EXPECT_FALSE(IsOpen(menu));
  for (TdxBar* bar : bars) EXPECT_FALSE(bar->Control() && bar->Control()->ChildBar());
}

void RandomClicksTest::PressAndRelease() {
  display().PressButton();
  if (random(2)) {
    // A toolbar that is dragged has a loop of its own.
    display().WhenIdle([this] { display().ReleaseButton(); });
    Application()->ProcessMessages();
  }
  display().ReleaseButton();
  if (random(3) == 0) display().MoveMouse(Middle(field));
  Application()->ProcessMessages();
}

void RandomClicksTest::ClickHere() {
  TPoint mouse = GetMouseCursorPosition();
  if (!WindowFromPoint(mouse)) display().MoveMouse(mouse = Middle(field));
  TCustomdxBarControl* bar = BarAt(mouse);
  TdxBarItemControl* control = bar ? bar->ItemControlAtPos(bar->ScreenToClient(mouse)) : nullptr;
  TdxBarItem* item = control ? control->Item() : nullptr;
  const std::string name = item ? item->Caption() : "nothing";
  SCOPED_TRACE("on " + name);
  const bool isCommand = std::ranges::find(commands, item) != commands.end();
  const bool isField = std::ranges::find(fields, item) != fields.end();
  const bool isMenu = std::ranges::find(menus, item) != menus.end();
  const bool isInMenu =
      bar ? bar->IsPopupControl() : FindActiveBarWith(WindowFromPoint(mouse)) != nullptr;
  const bool isEnabled = item && item->Enabled();
  const bool wasOpen = isMenu && IsOpen(static_cast<TdxBarSubItem*>(item));
  clicked.clear();
  field->SetText("");
  const std::string typed = Typed();
  auto* toolbar = Cast<TdxBarControl>(bar);
  const bool isMark = toolbar && PtInRect(toolbar->GetMarkRectOnScreen(), mouse);
  PressAndRelease();
  EXPECT_EQ(clicked, isCommand && isEnabled ? name : "");
  if (isMenu && !isInMenu) EXPECT_EQ(IsOpen(static_cast<TdxBarSubItem*>(item)), !wasOpen);
  if (isMark || isMenu || (isInMenu && !(isCommand && isEnabled))) return;
  EXPECT_EQ(Typed(), isField ? name : bar ? typed : "form");
  Press("q");
  if (field->Focused()) EXPECT_EQ(field->Text(), "q");
}

TEST_P(RandomClicksTest, DoWhatTheyHitOnce) {
  for (int i = 0; i < 300 && !HasFailure(); ++i) {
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

INSTANTIATE_TEST_SUITE_P(Seeds, RandomClicksTest, Seeds(6));

}  // namespace
