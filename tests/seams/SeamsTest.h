#pragma once

#include "BarsTest.h"
#include "ChartUnits.h"
#include "ClassRegistry.h"
#include "FormText.h"
#include "GridUnits.h"
#include "RibbonUnits.h"
#include "TScreen.h"
#include "TSeamsForm.h"
#include "UiControlUnits.h"

// Windows in which all areas meet.
class SeamsTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    Free(form);
    RegisterClass(TSeamsForm::Class());
  }
  void TearDown() override {
    TSeamsForm::onEvent = nullptr;
    TSeamsForm::onQuestion = nullptr;
    TSeamsForm::hearsAll = false;
    UnRegisterClass(TSeamsForm::Class());
    BarsTest::TearDown();
  }
  const UnitList& Units() override {
    static const UnitList list({},
                               {&RibbonUnits(), &GridUnits(), &UiControlUnits(), &ChartUnits()});
    return list;
  }
  TSeamsForm* Open(int kind, int left = 40) {
    auto* made = New<TSeamsForm>(&TSeamsForm::CreateNew, Application());
    made->SetBounds(left, 40, 560, 420);
    made->Fill(static_cast<TSeamsForm::Kind>(kind));
    made->Show();
    Application()->ProcessMessages();
    return made;
  }
  // The same window again, from its description.
  TSeamsForm* Reopen(TSeamsForm* old) {
    const std::string text = old->Describe();
    Free(old);
    return Read(text);
  }
  TSeamsForm* Read(const std::string& text) {
    auto* read = As<TSeamsForm>(ReadForm(text, nullptr));
    Application()->InsertComponent(read);
    read->Show();
    Application()->ProcessMessages();
    return read;
  }
};
