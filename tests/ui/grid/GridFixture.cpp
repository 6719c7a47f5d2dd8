#include "GridFixture.h"

#include "GridUnits.h"

void GridTest::SetUp() {
  ExtendedEditorsTest::SetUp();
  gridUnits.emplace(GridUnits());
  OpenForm();
}

void GridTest::OpenForm() {
  form = New<TListsForm>(Application());
  FillLists(form);
  form->Show();
  form->Grid->SetFocus();
  Application()->ProcessMessages();
  form->events.clear();
}

void GridTest::TearDown() {
  Free(form);
  gridUnits.reset();
  ExtendedEditorsTest::TearDown();
}

TPoint GridTest::CellPoint(TcxGridTableView* view, int row, int column) {
  const TRect cell = view->ViewInfo().CellBounds(row, column);
  return view->Grid()->ClientToScreen({cell.Left + 12, (cell.Top + cell.Bottom) / 2});
}
