#pragma once

#include "ExtendedEditorsTest.h"
#include "ObjectLink.h"
#include "TEditDiary.h"

// A test of one kind of editor: the one that is typed into, and one to go to.
template <class TEdit>
class EditorPairTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    MakePair();
  }
  void MakePair() {
    form = MakeForm(400, 300);
    edit = Add(20);
    next = Add(60);
    edit->SetFocus();
  }
  TEdit* Add(int top) {
    auto* result = New<TEdit>(form);
    result->SetBounds(20, top, 120, 24);
    result->SetParent(form);
    return result;
  }
  std::string After(std::string_view keys) {
    Press(keys);
    return edit->GetDisplayText();
  }

  // Each event that the keys tell of frees the editor or its form, raises, or sets the value.
  void TryHandlers(std::initializer_list<const char*> allKeys, const Variant& value) {
    expectErrors = true;
    const auto diary = MakeOwned<TEditDiary>();
    for (const std::string name : {"editing", "change", "validate", "value"})
      for (const std::string act : {"free", "form", "raise", "set"})
        for (const char* keys : allKeys) {
          SCOPED_TRACE(name + " " + act + " " + keys);
          MakePair();
          diary->Follow(edit);
          diary->TryHandler(
              name, act, edit, [&] { edit->SetEditValue(value); }, [&] { Press(keys); });
        }
  }

  TForm* form = nullptr;
  TEdit* edit = nullptr;
  TEdit* next = nullptr;
};
