#pragma once

#include <gtest/gtest.h>

#include <functional>

#include "ObjectLink.h"
#include "TCustomForm.h"
#include "TcxCustomEdit.h"

// Writes down each event of an editor, and does in it what a test wants.
class TEditDiary : public TObject {
  CLASS(TEditDiary, TObject)
 public:
  std::string events;
  bool allowed = true;
  std::function<void(Variant&, std::string&, bool&)> check;
  std::function<void(const std::string&)> then;

  std::string Taken() { return std::exchange(events, {}); }
  void Note(const std::string& event) {
    events += event + " ";
    if (then) then(event);
  }
  template <class T>
  void Follow(T* edit) {
    edit->OnEditing = TcxEditEditingEvent::Of<&TEditDiary::Editing>(this);
    edit->OnPostEditValue = TNotifyEvent::Of<&TEditDiary::Post>(this);
    auto* properties = edit->OwnProperties();
    properties->OnChange = TNotifyEvent::Of<&TEditDiary::Change>(this);
    properties->OnEditValueChanged = TNotifyEvent::Of<&TEditDiary::ValueChanged>(this);
    properties->OnValidate = TcxEditValidateEvent::Of<&TEditDiary::Validate>(this);
  }

  // Runs `hands`. The first event of this name, or of any, frees the editor ("free") or its form
  // ("form"), raises ("raise"), or does `change`. An editor that has gone is nil afterwards.
  template <class TEdit, class Change, class Hands>
  void TryHandler(const std::string& name, const std::string& act, TEdit*& edit, Change change,
                  Hands hands) {
    const ObjectLink alive(edit);
    bool done = false;
    then = [&](const std::string& event) {
      if ((!name.empty() && event != name) || std::exchange(done, true)) return;
      if (act == "raise") throw Exception("No");
      if (act != "free" && act != "form") return change();
      TCustomForm* form = GetParentForm(edit);
      TEdit* gone = std::exchange(edit, nullptr);
      act == "free" ? Free(gone) : Free(form);
    };
    hands();
    then = nullptr;
    EXPECT_TRUE(done);
    EXPECT_EQ(static_cast<bool>(alive), edit != nullptr);
  }

  void Click(TObject*) { Note("click"); }
  void Change(TObject*) { Note("change"); }
  void ValueChanged(TObject*) { Note("value"); }
  void Post(TObject*) { Note("post"); }
  void Init(TObject*) { Note("init"); }
  void Popup(TObject*) { Note("popup"); }
  void CloseUp(TObject*) { Note("close"); }
  void Editing(TObject*, bool& canEdit) {
    canEdit = allowed;
    Note("editing");
  }
  void Validate(TObject*, Variant& value, std::string& text, bool& error) {
    if (check) check(value, text, error);
    Note("validate");
  }
};
