#pragma once

#include "BarsTest.h"
#include "ChartUnits.h"
#include "ClassRegistry.h"
#include "FormText.h"
#include "GridUnits.h"
#include "RibbonUnits.h"
#include "ShownPopups.h"
#include "TCustomEdit.h"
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
  // Into another language, or back.
  static void Translate() {
    ResourceStringOverrides& overrides = CurrentResourceStringOverrides();
    const bool isTranslated = overrides.key != ResourceStringOverrides::Key::None;
    FreeResourceStringOverrides();
    const TdxResourceStringsRepository& all = *ResourceStringsRepositoryInstance();
    for (int i = 0; !isTranslated && i < all.ProductCount(); ++i)
      for (const ResString* text : all.ProductAt(i).Strings()) {
        overrides.records.push_back(text);
        overrides.replacements.push_back("<" + ResourceStringText(*text) + ">");
      }
    if (!isTranslated) overrides.key = ResourceStringOverrides::Key::Record;
    ResourceStringsRepositoryInstance()->TellTranslationChanged();
  }
  // Nobody keeps mouse or keyboard for himself.
  void ExpectHandsAreFree() {
    display().ReleaseButton();
    display().Advance(1000);
    TForm* next = MakeForm(200, 100);
    auto* edit = New<TEdit>(next);
    edit->SetParent(next);
    auto* other = New<TEdit>(next);
    other->SetTop(50);
    other->SetParent(next);
    Click(other);
    Type(u"typed");
    EXPECT_EQ(other->Text(), "typed");
    EXPECT_TRUE(ShownPopups().empty());
    Free(next);
  }
};
