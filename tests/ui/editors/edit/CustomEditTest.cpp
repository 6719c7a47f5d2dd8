#include <set>

#include "EditRegistry.h"
#include "EditorsTest.h"
#include "Published.h"
#include "TEditDiary.h"
#include "TcxEditButtons.h"
#include "TcxInplaceEditList.h"

namespace {

// The smallest editor: no inner control, digits are typed into the value's text.
class TDigitsProperties : public TcxCustomEditProperties {
  CLASS(TDigitsProperties, TcxCustomEditProperties)
 public:
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  bool CanValidate() override { return true; }
  bool CanRestorePreviousValue() override { return true; }
  bool CanCompareEditValues() override { return true; }
  bool UsesContentChangeEvents() override { return true; }
};

class TDigitsEdit : public TcxCustomEdit {
  CLASS(TDigitsEdit, TcxCustomEdit)
 public:
  ClassRef<TcxCustomEditProperties> GetPropertiesClass() override {
    return TDigitsProperties::Class();
  }
  std::string GetDisplayText() override { return text; }
  void ShowDisplayValue(const Variant& value) override { text = value.ToText(); }
  void RefreshDisplayValue() override {
    text = GetEditValue().IsNull() ? std::string() : GetEditValue().ToText();
  }
  std::string text;

 protected:
  void HandleEditKeyPress(char& key) override {
    Inherited::HandleEditKeyPress(key);
    if (key < '0' || key > '9') return;
    text += key;
    ContentChanged();
  }
  bool IsEditModifyingChar(char key) override { return key >= '0' && key <= '9'; }
  void SetInternalDisplayValue(const Variant& value) override { InternalSetEditValue(value); }
};
ClassRef<TcxCustomEdit> TDigitsProperties::GetContainerClass() {
  return TDigitsEdit::Class();
}

class TCounter : public TObject {
  CLASS(TCounter, TObject)
 public:
  int* count = nullptr;
  void Count(TObject*) { ++*count; }
};

class TDigitsItem : public TcxEditRepositoryItem {
  CLASS(TDigitsItem, TcxEditRepositoryItem)
 public:
  ClassRef<TcxCustomEditProperties> GetPropertiesClass() override {
    return TDigitsProperties::Class();
  }
};

class CustomEditTest : public EditorsTest {
 protected:
  void SetUp() override {
    EditorsTest::SetUp();
    form = MakeForm(400, 200);
    edit = Add(20);
    diary.check = [](Variant& value, std::string& text, bool& error) {
      if (value.ToText() != "13") return;
      error = true;
      text = "No such room";
    };
    diary.Follow(edit);
    edit->SetFocus();
  }
  TDigitsEdit* Add(int top) {
    auto* result = New<TDigitsEdit>(form);
    result->SetBounds(20, top, 120, 21);
    result->SetParent(form);
    return result;
  }
  std::string Taken() { return std::exchange(diary.events, {}); }

  const Owned<TEditDiary> diaryOwner = MakeOwned<TEditDiary>();
  TEditDiary& diary = *diaryOwner;
  TForm* form = nullptr;
  TDigitsEdit* edit = nullptr;
};

TEST_F(CustomEditTest, EventsComeInOrder) {
  TDigitsEdit* next = Add(60);
  edit->OwnProperties()->ValidateOnEnter = true;
  const struct {
    const char* keys;
    const char* events;
    const char* value;
  } cases[] = {
      {"4", "editing change ", ""},
      {"2", "change ", ""},
      {"<enter>", "validate value ", "42"},
      {"7<esc>", "change value ", ""},  // back to the value at the start
      {"13<enter>", "editing change change validate ", ""},
  };
  expectErrors = true;
  for (const auto& step : cases) {
    Press(step.keys);
    EXPECT_EQ(Taken(), step.events) << step.keys;
    EXPECT_EQ(edit->EditValue().IsNull() ? "" : edit->EditValue().ToText(), step.value)
        << step.keys;
  }
  EXPECT_EQ(errors, std::vector<std::string>{"No such room"});
  // Who may not leave keeps what was typed.
  Click(next);
  EXPECT_TRUE(edit->Focused());
  EXPECT_EQ(edit->text, "13");
}

// Whatever goes, raises or changes things in whichever event: no crash, and an editor that still
// works if it lives.
TEST_F(CustomEditTest, HandlersMayDoAnything) {
  expectErrors = true;
  const auto work = [&] {
    edit->OwnProperties()->ValidateOnEnter = true;
    Press("42<enter>7<enter><del><tab>");
  };
  work();
  const std::set<std::string> names{"editing", "change", "validate", "value"};
  for (const std::string& name : names) {
    for (const std::string act : {"free", "raise", "set", "form"}) {
      SCOPED_TRACE(name + " " + act);
      form = MakeForm(300, 100);
      edit = Add(20);
      Add(60);
      diary.Follow(edit);
      edit->SetFocus();
      diary.TryHandler(
          name, act, edit, [&] { edit->SetEditValue(Variant("5")); }, work);
      if (!edit) continue;
      edit->SetFocus();
      edit->text.clear();
      Press("8<enter>");
      EXPECT_EQ(edit->EditValue().ToText(), "8");
    }
  }
}

TEST_F(CustomEditTest, AListOfEditorsServesColumns) {
  const auto list = MakeOwned<TcxInplaceEditList>(form);
  TDigitsProperties* columns[] = {New<TDigitsProperties>(), New<TDigitsProperties>()};
  columns[0]->SetReadOnly(true);
  TcxCustomEdit* first = list->GetEditFor(columns[0]);
  EXPECT_TRUE(first->OwnProperties()->ReadOnly());
  EXPECT_NE(list->GetEditFor(columns[1]), first);
  EXPECT_EQ(list->GetEditFor(columns[0]), first);
  // Its column goes: another one takes it over, with its own settings.
  Free(columns[0]);
  const auto third = MakeOwned<TDigitsProperties>();
  EXPECT_EQ(list->GetEditFor(third.get()), first);
  EXPECT_FALSE(first->OwnProperties()->ReadOnly());

  first->SetParent(form);
  first->SetBounds(200, 20, 80, 18);
  diary.Follow(first);
  TcxCustomEditData* data = nullptr;
  first->ActivateByKey('6', data);
  Press("1");
  EXPECT_TRUE(first->Deactivate());
  first->PostEditValue(false);
  EXPECT_EQ(Taken(), "editing change change validate value post ");
  EXPECT_EQ(first->EditValue().ToText(), "61");
  Free(columns[1]);
}

TEST_F(CustomEditTest, NestedUpdatesTellOnce) {
  int changes = 0;
  const auto counter = MakeOwned<TCounter>();
  counter->count = &changes;
  const auto properties = MakeOwned<TDigitsProperties>();
  properties->OnPropertiesChanged = TNotifyEvent::Of<&TCounter::Count>(counter.get());
  for (int i = 0; i < 10; ++i) {
    properties->BeginUpdate();
    properties->SetAutoSelect(i % 2 == 0);
  }
  for (int i = 0; i < 11; ++i) properties->EndUpdate();
  EXPECT_EQ(changes, 1);
  properties->Updating([&] { properties->SetTransparent(true); }, false);
  properties->EndUpdate();
  EXPECT_EQ(changes, 1);
  // Under the lock of a host: told by the update that ends after it.
  properties->SetChangeLock(true);
  properties->SetTransparent(false);
  properties->SetChangeLock(false);
  properties->Updating([] {});
  EXPECT_EQ(changes, 2);
}

TEST_F(CustomEditTest, ARepositoryItemLeadsItsEditors) {
  auto* repository = New<TcxEditRepository>(form);
  TcxEditRepositoryItem* item = repository->CreateItem(TDigitsItem::Class());
  edit->SetRepositoryItem(item);
  item->Properties()->SetReadOnly(true);
  Press("4");
  EXPECT_EQ(edit->text, "");
  Free(item);
  EXPECT_EQ(edit->RepositoryItem(), nullptr);
  Press("4");
  EXPECT_EQ(edit->text, "4");
  TcxEditRepositoryItem* other = repository->CreateItem(TcxEditRepositoryItem::Class());
  EXPECT_THROW(edit->SetRepositoryItem(other), EcxEditError);
}

}  // namespace
