#pragma once

#include <functional>

#include "BarsTest.h"
#include "Fields.h"
#include "TcxGridTableView.h"

enum class Place { Form, Cell, Toolbar };

// A field on a form, in a grid's cell or on a toolbar, with other fields around it to come from and
// to go to.
class TypingWindow {
 public:
  TypingWindow(const Field& field, Place place);
  ~TypingWindow();
  static bool Fits(const Field& field, Place place);

  TCustomForm* Form() const { return form_; }
  bool IsBarItem() const { return Is<TdxBarItem>(part_); }
  // The field's value, set by code while nobody edits. False when it can't be.
  bool Put(const Variant& value);
  Variant Stored();
  // Where it can be clicked.
  TPoint Middle();
  // By keys alone: it has the keyboard, and what is typed replaces its text.
  void Enter(const std::function<void(std::string_view)>& press);
  // Somebody edits it. What it shows then.
  bool IsEdited();
  bool TakesLines() const { return std::string_view(field_.control) == "TcxMemo"; }
  std::string Shown();
  std::size_t Caret();
  TWinControl* Next() const { return next_; }

 private:
  void PutIntoCell(TcxCustomEdit* edit, Kind kind);
  void PutOnToolbar();

  const Field& field_;
  const Place place_;
  TForm* form_;
  TWinControl* before_ = nullptr;
  TWinControl* next_ = nullptr;
  TComponent* part_ = nullptr;  // the field
  TcxGridTableView* view_ = nullptr;
  TdxBar* bar_ = nullptr;
};
