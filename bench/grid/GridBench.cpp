#include "Compare.h"
#include "Desk.h"
#include "GridUnits.h"
#include "TApplication.h"
#include "TCustomForm.h"
#include "Units.h"
#include "WindowPainting.h"
#include "cxGrid.h"

// A grid of 100,000 records in six columns, from input to pixels on the screen. Beside it the same
// cells are filled and written onto the screen by plain calls.

namespace {

constexpr int kWidth = 1000;
constexpr int kHeight = 700;
constexpr int kRecords = 100'000;
constexpr int kColumns = 6;

Variant ValueOf(int record, int column) {
  if (column % 2 == 0) return record * 10 + column;
  return "Satellite " + std::to_string(record);
}

void Fill(TcxCustomDataController* data) {
  data->Updating([&] {
    data->SetRecordCount(kRecords);
    for (int record = 0; record < kRecords; ++record)
      for (int column = 0; column < kColumns; ++column)
        data->SetValue(record, column, ValueOf(record, column));
  });
}

TForm* ShownForm() {
  auto* form = New<TForm>(Application());
  form->SetBounds(0, 0, kWidth + 40, kHeight + 60);
  form->Show();
  return form;
}

class BigGrid {
 public:
  BigGrid() {
    TForm* form = ShownForm();
    auto* grid = New<TcxGrid>(form);
    grid->SetBounds(10, 10, kWidth, kHeight);
    grid->SetParent(form);
    view_ = New<TcxGridTableView>(form);
    grid->AddChildComponent(view_);
    auto* level = New<TcxGridLevel>(form);
    grid->AddChildComponent(level);
    level->SetGridView(view_);
    view_->OptionsView()->SetColumnAutoWidth(true);
    for (int i = 0; i < kColumns; ++i)
      view_->CreateColumn()->DataBinding()->SetValueType(i % 2 == 0 ? "Integer" : "String");
    Fill(view_->DataController());
    view_->DataController()->SetFocusedRowIndex(0);
    Application()->ProcessMessages();
  }
  ~BigGrid() { Application()->DestroyComponents(); }
  TcxGridTableView* operator->() const { return view_; }
  TcxGridDataController* Data() const { return view_->DataController(); }
  TcxGridTableViewInfo& Layout() const { return view_->ViewInfo(); }

 private:
  const Desk desk_;
  const UnitRun units_{GridUnits()};
  TcxGridTableView* view_ = nullptr;
};

// Draws the same cells by hand.
class PlainCells {
 public:
  explicit PlainCells(const BigGrid& grid) : grid_(grid), canvas_(ShownForm()->Canvas()) {
    Application()->ProcessMessages();
    canvas_->Font()->Assign(grid->Grid()->Font());
  }
  TCanvas* operator->() const { return canvas_; }
  void Draw(int row, int column) const { DrawOn(canvas_, row, column); }
  void DrawOn(TCanvas* canvas, int row, int column) const {
    const TRect cell = grid_.Layout().CellBounds(row, column);
    canvas->Brush()->SetColor(clWindow);
    canvas->FillRect(cell);
    const std::string text = grid_.Data()->GetValue(row, column).ToText();
    canvas->Brush()->SetStyle(bsClear);
    const int left = column % 2 == 0 ? cell.Right - 3 - canvas->TextWidth(text) : cell.Left + 3;
    canvas->TextRect(cell, left, cell.Top + 1, text);
    canvas->Brush()->SetColor(cl3DLight);
    canvas->FillRect({cell.Right, cell.Top, cell.Right + 1, cell.Bottom + 1});
    canvas->FillRect({cell.Left, cell.Bottom, cell.Right, cell.Bottom + 1});
  }
  void DrawRows(int first, int last) const {
    for (int row = first; row <= last; ++row)
      for (int column = 0; column < kColumns; ++column) Draw(row, column);
  }

 private:
  const BigGrid& grid_;
  TCanvas* canvas_;
};

void APageDown(benchmark::State& state) {
  const BigGrid grid;
  const PlainCells plain(grid);
  Compare(
      state,
      [&] {
        const int next = grid.Layout().TopRow() + grid.Layout().VisibleRowCount();
        grid.Layout().SetTopRow(next < kRecords - 100 ? next : 0);
        Application()->ProcessMessages();
      },
      [&] {
        const int top = grid.Layout().TopRow();
        plain.DrawRows(top, top + grid.Layout().VisibleRowCount());
        Application()->ProcessMessages();
      });
}
BENCHMARK(APageDown)->UseManualTime();

void ALineDown(benchmark::State& state) {
  const BigGrid grid;
  const PlainCells plain(grid);
  const int height = grid.Layout().RowHeight();
  Compare(
      state,
      [&] {
        const int next = grid.Layout().TopRow() + 1;
        grid.Layout().SetTopRow(next < kRecords - 100 ? next : 0);
        Application()->ProcessMessages();
      },
      [&] {
        plain->CopyRect({0, 0, kWidth, kHeight - height}, plain.operator->(),
                        {0, height, kWidth, kHeight});
        const int last = grid.Layout().TopRow() + grid.Layout().VisibleRowCount();
        plain.DrawRows(last - 1, last);
        Application()->ProcessMessages();
      });
}
BENCHMARK(ALineDown)->UseManualTime();

// A control that is told to paint one cell again, and does.
class TPlainControl : public TCustomControl {
  CLASS(TPlainControl, TCustomControl)
 public:
  const PlainCells* cells = nullptr;

 protected:
  void Paint() override { cells->DrawOn(Canvas(), 7, 2); }
};

void OneValue(benchmark::State& state) {
  const BigGrid grid;
  const PlainCells plain(grid);
  TForm* form = ShownForm();
  auto* control = New<TPlainControl>(form);
  control->SetControlStyle(control->ControlStyle() + TControlStyle{csOpaque});
  control->cells = &plain;
  control->SetBounds(10, 10, kWidth, kHeight);
  control->SetParent(form);
  Application()->ProcessMessages();
  const TRect cell = grid.Layout().CellBounds(7, 2);
  int value = 0;
  Compare(
      state,
      [&] {
        grid.Data()->SetValue(7, 2, ++value);
        Application()->ProcessMessages();
      },
      [&] {
        InvalidateRect(control->Handle(), &cell, false);
        Application()->ProcessMessages();
      });
}
BENCHMARK(OneValue)->UseManualTime();

class TItems : public TcxDataController {
  CLASS(TItems, TcxDataController)
 public:
  std::vector<Owned<TObject>> items;
  TObject* GetItem(int index) override { return items[static_cast<std::size_t>(index)].get(); }
};

// Beside the data controller alone.
void AllRecords(benchmark::State& state) {
  const BigGrid grid;
  const auto alone = MakeOwned<TItems>();
  for (int i = 0; i < kColumns; ++i) {
    alone->items.push_back(MakeOwned<TObject>());
    alone->AddItem(alone->items.back().get());
    alone->ChangeValueTypeClass(i, grid.Data()->GetItemValueTypeClass(i));
  }
  Fill(alone.get());
  Compare(
      state,
      [&] {
        Fill(grid.Data());
        Application()->ProcessMessages();
      },
      [&] { Fill(alone.get()); });
}
BENCHMARK(AllRecords)->UseManualTime();

}  // namespace
