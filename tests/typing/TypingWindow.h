#pragma once

#include <functional>

#include "BarsTest.h"
#include "Fields.h"
#include "TTypingForm.h"
#include "TcxGridTableView.h"

enum class Place { Form, Cell, Toolbar };
constexpr const char* kPlaceNames[] = {"on a form", "in a cell", "on a toolbar"};

// A field on a form, in a grid's cell or on a toolbar, with other fields around it to come from and
// to go to.
class TypingWindow {
 public:
  // What stands beside the field is a form's text; a part called "Other" gets a place.
  TypingWindow(const TypedField& field, Place place, const std::string& beside = {});
  ~TypingWindow();
  static bool Fits(const TypedField& field, Place place);

  TTypingForm* Form() const { return form_; }
  TcxGridTableView* View() const { return view_; }  // of a cell
  bool IsBarItem() const { return Is<TdxBarItem>(part_); }
  // The field's value, as `Meant` writes it. `Put` sets it while nobody edits; it is False when
  // there is no such value.
  bool Put(const std::string& value);
  bool Set(const std::string& value);
  std::string Stored();
  // Where it can be clicked.
  TPoint Middle();
  // By keys alone: it has the keyboard, and what is typed replaces its text.
  void Enter(const std::function<void(std::string_view)>& press);
  // Somebody edits it. What it shows then.
  bool IsEdited();
  bool TakesLines() const { return std::string_view(field_.control) == "TcxMemo"; }
  std::string Shown();
  // What it shows while nobody does.
  std::string Displayed();
  // In a mask the character that is typed over next is selected.
  std::size_t Caret() { return Selection().first; }
  std::pair<std::size_t, std::size_t> Selection();
  TWinControl* Next() const { return next_; }

 private:
  Variant Value();
  void PutIntoCell(TcxCustomEdit* edit, Kind kind);
  void MakeRoom(int height);
  void PutBeside(TComponent* other);
  TdxBar* PutOnToolbar(TComponent* part, TdxBarDockingStyle place);

  const TypedField& field_;
  const Place place_;
  TTypingForm* form_;
  TWinControl* before_ = nullptr;
  TWinControl* next_ = nullptr;
  TComponent* part_ = nullptr;  // the field
  TcxGridTableView* view_ = nullptr;
  TdxBar* bar_ = nullptr;
};
