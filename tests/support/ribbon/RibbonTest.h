#pragma once

#include "BarsTest.h"
#include "RibbonUnits.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonGroupBarControl.h"
#include "TdxRibbonTab.h"

// A test with a ribbon in a form of 640 × 400.
class RibbonTest : public BarsTest {
 protected:
  void SetUp() override;
  void TearDown() override;

  // Starts again, in a form whose caption the ribbon paints.
  void UseCaptionForm();
  TdxRibbonTab* AddTab(const std::string& caption);
  // A toolbar with a button for each caption, as a group of the tab.
  TdxBar* AddGroup(TdxRibbonTab* tab, const std::string& caption,
                   std::initializer_list<std::string> buttons);
  TdxBarButton* Button(TdxBar* bar, int index) {
    return static_cast<TdxBarButton*>(bar->ItemLinks()->Item(index)->Item());
  }

  // The middle of a tab's header, on the screen.
  TPoint TabPlace(const TdxRibbonTab* tab);
  void ClickTab(const TdxRibbonTab* tab) {
    display().Advance(1000);  // it is no double click
    ClickAt(TabPlace(tab));
  }

  void DoubleClickTab(const TdxRibbonTab* tab) {
    display().Advance(1000);
    display().DoubleClick(TabPlace(tab));
    Application()->ProcessMessages();
  }

  TdxCustomRibbon* ribbon = nullptr;

 private:
  void AddRibbon();

  std::optional<UnitRun> ribbonUnits_;
};
