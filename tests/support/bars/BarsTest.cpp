#include "BarsTest.h"

#include <unistd.h>

#include <cstdio>

#include "TScreen.h"

void BarsTest::SetUp() {
  std::remove(LayoutFile().c_str());
  FoundationTest::SetUp();
  barUnits_.emplace(Units());
  form = MakeForm(400, 300);
  manager = New<TdxBarManager>(form);
  manager->SetStyle(bmsXP);
}

void BarsTest::TearDown() {
  while (Screen()->FormCount() > 0) Free(Screen()->Forms(0));
  deeds_.clear();
  barUnits_.reset();
  FoundationTest::TearDown();
  std::remove(LayoutFile().c_str());
}

const std::string& BarsTest::LayoutFile() {
  static const std::string name = testing::TempDir() + "bars" + std::to_string(getpid()) + ".ini";
  return name;
}

std::string BarsTest::WithLayoutFile(std::string form) {
  if (const std::size_t place = form.find("%s"); place != form.npos)
    form.replace(place, 2, LayoutFile());
  return form;
}

TdxBar* BarsTest::AddBar(const std::string& caption, TdxBarDockingStyle place) {
  TdxBar* bar = manager->Bars()->Add();
  bar->SetCaption(caption);
  bar->SetRow(manager->Bars()->ItemCount() - 1);
  bar->SetDockingStyle(place);
  bar->SetVisible(true);
  return bar;
}

TdxBarItemControl* BarsTest::ControlOf(TdxBarItem* item, int link) {
  return item->GetLink(link)->Control();
}

TRect BarsTest::ScreenRect(TdxBarItemControl* control) {
  const TRect rect = control->Bounds();
  const TPoint origin = control->Parent()->ClientToScreen({0, 0});
  return {rect.Left + origin.X, rect.Top + origin.Y, rect.Right + origin.X, rect.Bottom + origin.Y};
}

TPoint BarsTest::Middle(TdxBarItem* item, int link) {
  const TRect rect = ScreenRect(ControlOf(item, link));
  return {(rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2};
}

void BarsTest::PressOn(TdxBarItem* item) {
  MoveTo(item);
  display().PressButton();
  Application()->ProcessMessages();
}

void BarsTest::Release() {
  display().ReleaseButton();
  Application()->ProcessMessages();
}

void BarsTest::MoveTo(TPoint screen) {
  display().MoveMouse(screen);
  Application()->ProcessMessages();
}

TNotifyEvent BarsTest::Do(std::function<void(TObject*)> action) {
  TDeed* deed = New<TDeed>();
  deeds_.emplace_back(deed);
  deed->action = std::move(action);
  return TNotifyEvent::Of<&TDeed::Run>(deed);
}
