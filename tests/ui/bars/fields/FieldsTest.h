#pragma once

#include "BarsTest.h"
#include "TCustomEdit.h"
#include "TdxBarComboControl.h"

// A form with a text field of its own, which has the keyboard, and a bar with an edit and a combo.
class FieldsTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    bar = AddBar("Fields");
    edit = Add<TdxBarEdit>(bar, "Name");
    edit->SetText("Astra");
    combo = AddCombo(bar);
    other = New<TEdit>(form);
    other->SetBounds(10, 250, 100, 21);
    other->SetParent(form);
    other->SetFocus();
    Application()->ProcessMessages();
  }
  TdxBarCombo* AddCombo(auto* owner) {
    auto* item = Add<TdxBarCombo>(owner, "Satellite");
    for (const char* entry : {"Astra", "Hotbird", "Eutelsat", "Express"}) item->Items()->Add(entry);
    return item;
  }

  TdxBarEditControl* Field(TdxBarItem* item) {
    return static_cast<TdxBarEditControl*>(ControlOf(item));
  }
  void ClickButton(TdxBarCombo* item) {
    const TRect rect = ScreenRect(ControlOf(item));
    ClickAt({rect.Right - 8, (rect.Top + rect.Bottom) / 2});
  }
  // In the list that is open below the combo.
  void ClickEntry(TdxBarCombo* item, int index) {
    const TRect list = GetWindowRect(item->GetDropDownWindow());
    const int height = (list.Height() - 4) / item->Items()->Count();
    ClickAt({list.Left + 10, list.Top + 2 + height * index + height / 2});
  }

  TdxBar* bar = nullptr;
  TdxBarEdit* edit = nullptr;
  TdxBarCombo* combo = nullptr;
  TEdit* other = nullptr;
};
