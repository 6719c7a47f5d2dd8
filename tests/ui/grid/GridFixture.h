#pragma once

#include "EditorsTest.h"
#include "FormText.h"
#include "GridUnits.h"
#include "Published.h"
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
  bool refuses = false;
};

class GridTest : public EditorsTest {
 protected:
  void SetUp() override;
  void TearDown() override;
  void OpenForm();
  // Where a cell can be clicked.
  TPoint CellPoint(TcxGridTableView* view, int row, int column);
  std::string Value(int record, int item) {
    return form->Satellites->DataController()->GetValue(record, item).ToText();
  }
  std::string Taken() { return std::exchange(form->events, {}); }

  TListsForm* form = nullptr;
  std::optional<UnitRun> gridUnits;
};
