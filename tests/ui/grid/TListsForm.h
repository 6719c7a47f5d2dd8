#pragma once

#include <functional>

#include "FormText.h"
#include "Published.h"
#include "TCustomForm.h"
#include "TcxStyle.h"
#include "TcxTextEdit.h"
#include "cxGrid.h"

// A form with the two lists of the program: satellites, and the transponders of one.
class TListsForm : public TForm {
  PUBLISHED_CLASS(TListsForm, TForm)
 public:
  void Create(TComponent* owner) override;
  TcxGrid* Grid = nullptr;
  TcxGridTableView* Satellites = nullptr;
  TcxGrid* OtherGrid = nullptr;
  TcxGridTableView* Transponders = nullptr;

  std::string events;
  void FocusedRecordChanged(TObject* sender, TcxCustomGridRecord* former,
                            TcxCustomGridRecord* focused, bool);
  void BeforePost(TcxCustomDataController* data);
  void ButtonClick(TObject*) { events += "click "; }
  std::function<void()> whilePosting;
  bool refuses = false;
};

void FillLists(TListsForm* form);
// "row.column", and the text of an open editor with its selection in brackets.
std::string StateOf(TcxGridTableView* view);
