#include "BarsTest.h"
#include "TCustomEdit.h"
#include "TdxBarComboControl.h"

namespace {

// A form with a text field of its own, and a bar with one.
class EditTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    bar = AddBar("Fields");
    edit = Add<TdxBarEdit>(bar, "Name");
    edit->SetText("Astra");
    other = New<TEdit>(form);
    other->SetBounds(10, 150, 100, 21);
    other->SetParent(form);
    other->SetFocus();
    Application()->ProcessMessages();
  }
  TdxBarEditControl* Field(TdxBarItem* item) {
    return static_cast<TdxBarEditControl*>(ControlOf(item));
  }

  TdxBar* bar = nullptr;
  TdxBarEdit* edit = nullptr;
  TEdit* other = nullptr;
};

TEST_F(EditTest, EnterStoresWhatWasTyped) {
  Click(edit);
  EXPECT_TRUE(Field(edit)->Focused());
  Press("Hotbird");
  EXPECT_EQ(edit->Text(), "Astra");
  EXPECT_EQ(edit->CurText(), "Hotbird");
  Press("<enter>");
  EXPECT_EQ(edit->Text(), "Hotbird");
  EXPECT_TRUE(other->Focused());
  EXPECT_FALSE(bar->Control()->IsActive());
}

TEST_F(EditTest, EscBringsTheOldTextBack) {
  Click(edit);
  Press("x<esc>");
  EXPECT_EQ(edit->Text(), "Astra");
  EXPECT_TRUE(other->Focused());
}

TEST_F(EditTest, AComboTakesTheEntryThatIsClicked) {
  auto* combo = Add<TdxBarCombo>(bar, "Satellite");
  for (const char* entry : {"Astra", "Hotbird", "Eutelsat"}) combo->Items()->Add(entry);
  int changes = 0;
  combo->OnChange = Do([&](TObject*) { ++changes; });
  const TRect rect = ScreenRect(ControlOf(combo));
  ClickAt({rect.Right - 8, rect.Top + 10});
  EXPECT_TRUE(ControlOf(combo)->IsDroppedDown());
  ClickAt({rect.Left + 20, rect.Bottom + 22});
  EXPECT_EQ(combo->ItemIndex(), 1);
  EXPECT_EQ(combo->Text(), "Hotbird");
  EXPECT_EQ(changes, 1);
  EXPECT_TRUE(other->Focused());
}

}  // namespace
