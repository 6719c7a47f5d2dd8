#include "RibbonTest.h"

#include "TFont.h"
#include "TScreen.h"
#include "TdxRibbonHostForm.h"
#include "TdxRibbonTabsViewInfo.h"
#include "TdxRibbonViewInfo.h"

void RibbonTest::SetUp() {
  BarsTest::SetUp();
  ribbonUnits_.emplace(RibbonUnits());
  AddRibbon();
}

void RibbonTest::UseCaptionForm() {
  Free(form);
  form = New<TdxRibbonHostForm>(&TdxRibbonHostForm::CreateNew, Application());
  form->Font()->SetName("Calibri");
  form->Font()->SetHeight(-13);
  manager = New<TdxBarManager>(form);
  AddRibbon();
  ribbon->SetSupportNonClientDrawing(true);
}

void RibbonTest::AddRibbon() {
  form->SetBounds(40, 40, 640, 400);
  ribbon = New<TdxCustomRibbon>(form);
  ribbon->SetBarManager(manager);
  ribbon->SetParent(form);
}

void RibbonTest::TearDown() {
  while (Screen()->FormCount() > 0) Free(Screen()->Forms(0));
  ribbonUnits_.reset();
  BarsTest::TearDown();
}

TdxRibbonTab* RibbonTest::AddTab(const std::string& caption) {
  TdxRibbonTab* tab = ribbon->Tabs()->Add();
  tab->SetCaption(caption);
  return tab;
}

TdxBar* RibbonTest::AddGroup(TdxRibbonTab* tab, const std::string& caption,
                             std::initializer_list<std::string> buttons) {
  TdxBar* bar = manager->Bars()->Add();
  bar->SetCaption(caption);
  for (const std::string& button : buttons) Add(bar, button);
  tab->Groups()->AddGroup()->SetToolBar(bar);
  bar->SetVisible(true);
  return bar;
}

TPoint RibbonTest::TabPlace(const TdxRibbonTab* tab) {
  const TRect bounds = ribbon->ViewInfo().Tabs().Find(tab)->Bounds();
  return ribbon->ClientToScreen(
      {(bounds.Left + bounds.Right) / 2, (bounds.Top + bounds.Bottom) / 2});
}
