#pragma once

#include "ExtendedEditorsTest.h"
#include "TListsForm.h"

class GridTest : public ExtendedEditorsTest {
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
