#pragma once

#include <functional>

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
