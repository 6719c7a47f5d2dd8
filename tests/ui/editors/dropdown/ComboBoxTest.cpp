#include <functional>

#include "EditorsTest.h"
#include "TStrings.h"
#include "TcxComboBox.h"
#include "TcxCustomEditListBox.h"
#include "TcxCustomEditPopupWindow.h"
#include "TcxInplaceEditList.h"

namespace {

// Writes down each event, and does in it what a test wants.
class TComboDiary : public TObject {
  CLASS(TComboDiary, TObject)
 public:
  std::string events;
  std::function<void(const std::string&)> then;
  std::string refused;

  void Note(const std::string& event) {
    events += event + " ";
    if (then) then(event);
  }
  template <const char* Name>
  void Hear(TObject*) {
    Note(Name);
  }
  void Closed(TObject*, TcxEditCloseUpReason reason) { Note("closed" + std::to_string(reason)); }
  void Validate(TObject*, Variant& value, std::string& text, bool& error) {
    error = !refused.empty() && value.ToText() == refused;
    if (error) text = "Not " + refused;
    Note("validate");
  }
  void Editing(TObject*, bool&) { Note("editing"); }

  void Follow(TcxCustomComboBox* edit) {
    auto* properties = static_cast<TcxCustomComboBoxProperties*>(edit->OwnProperties());
    static constexpr char kClick[] = "click", kChange[] = "change", kValue[] = "value",
                          kInit[] = "init", kOpen[] = "open", kFinal[] = "final", kUp[] = "up",
                          kPost[] = "post";
    edit->OnClick = TNotifyEvent::Of<&TComboDiary::Hear<kClick>>(this);
    edit->OnEditing = TcxEditEditingEvent::Of<&TComboDiary::Editing>(this);
    edit->OnPostEditValue = TNotifyEvent::Of<&TComboDiary::Hear<kPost>>(this);
    properties->OnChange = TNotifyEvent::Of<&TComboDiary::Hear<kChange>>(this);
    properties->OnEditValueChanged = TNotifyEvent::Of<&TComboDiary::Hear<kValue>>(this);
    properties->OnValidate = TcxEditValidateEvent::Of<&TComboDiary::Validate>(this);
    properties->OnInitPopup = TNotifyEvent::Of<&TComboDiary::Hear<kInit>>(this);
    properties->OnPopup = TNotifyEvent::Of<&TComboDiary::Hear<kOpen>>(this);
    properties->OnFinalizePopup = TNotifyEvent::Of<&TComboDiary::Hear<kFinal>>(this);
    properties->OnCloseUp = TNotifyEvent::Of<&TComboDiary::Hear<kUp>>(this);
    properties->OnClosePopup = TcxEditClosePopupEvent::Of<&TComboDiary::Closed>(this);
  }
};

class ComboBoxTest : public EditorsTest {
 protected:
  void SetUp() override {
    EditorsTest::SetUp();
    form = MakeForm(400, 300);
    combo = Add(20);
  }
  TcxComboBox* Add(int top) {
    auto* result = New<TcxComboBox>(form);
    result->SetBounds(20, top, 120, 21);
    result->SetParent(form);
    result->Properties()->SetDropDownListStyle(lsFixedList);
    for (const char* item : {"V", "H", "L", "R"}) result->Properties()->Items()->Add(item);
    return result;
  }
  TcxCustomEditListBox* List() { return combo->LookupData()->List(); }
  void ClickItem(int index) {
    const TRect row = List()->ItemRect(index);
    ClickAt(List(), row.Left + 5, (row.Top + row.Bottom) / 2);
  }
  void ClickArrow() { ClickAt(combo, combo->Width() - 8, combo->Height() / 2); }
  std::string Taken() { return std::exchange(diary.events, {}); }

  const Owned<TComboDiary> diaryOwner = MakeOwned<TComboDiary>();
  TComboDiary& diary = *diaryOwner;
  TForm* form = nullptr;
  TcxComboBox* combo = nullptr;
};

TEST_F(ComboBoxTest, OpensOnAPressAndClosesOnAChoice) {
  ClickArrow();
  ASSERT_TRUE(combo->DroppedDown());
  EXPECT_TRUE(combo->Focused());
  ClickItem(2);
  EXPECT_FALSE(combo->DroppedDown());
  EXPECT_EQ(combo->ItemIndex(), 2);
  EXPECT_EQ(combo->Text(), "L");
}

}  // namespace
