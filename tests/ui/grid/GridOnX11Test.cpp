#include <gtest/gtest.h>

#include "Desktop.h"
#include "GridUnits.h"
#include "TListsForm.h"
#include "TestOnX11.h"

namespace {

// The keys and the mouse of a real X server.
class GridOnX11Test : public TestOnX11 {
 protected:
  GridOnX11Test() : TestOnX11(GridUnits()) {
    form = New<TListsForm>(Application());
    FillLists(form);
    form->Show();
    form->Grid->SetFocus();
    Wait();
    view = form->Satellites;
  }

  std::string Place(int row, int column) {
    const TRect cell = view->ViewInfo().CellBounds(row, column);
    const TPoint point = view->Grid()->ClientToScreen({cell.Left + 12, cell.Top + 8});
    return std::to_string(point.X) + " " + std::to_string(point.Y);
  }

  TListsForm* form = nullptr;
  TcxGridTableView* view = nullptr;
};

TEST_F(GridOnX11Test, KeysAndMouse) {
  const struct {
    std::string hands;
    std::string state;
  } steps[] = {
      {"key Down key Down key Up", "2.1"},
      {"key ctrl+End", "32.1"},
      {"key ctrl+Home", "1.1"},
      {"key F2", "1.1 [Satellite 1]"},
      {"key End type !", "1.1 Satellite 1![]"},
      {"key Escape", "1.1"},
      {"type Amos", "1.1 Amos[]"},
      {"key Return", "2.1"},
      {"type Thor", "2.1 Thor[]"},
      {"key Down", "3.1"},
      {"key shift+Return", "2.1"},
      {"key F2 key Tab", "3.1"},
      {"mousemove " + Place(6, 1) + " click 1", "7.1"},
      {"mousemove " + Place(8, 1) + " click --repeat 2 --delay 20 1 key ctrl+a",
       "9.1 [Satellite 9]"},
      {"type Badr", "9.1 Badr[]"},
      {"mousemove " + Place(4, 0) + " click 1", "5.1"},
      {"click 5 key F2", "5.1 [Satellite 5]"},
      {"key Escape", "5.1"},
  };
  for (const auto& step : steps) {
    Hand(step.hands);
    EXPECT_TRUE(WaitFor([&] { return StateOf(view) == step.state; }))
        << step.hands << ": " << StateOf(view);
  }
  const auto value = [&](int record) {
    return view->DataController()->GetValue(record, 1).ToText();
  };
  EXPECT_EQ(value(0), "Amos");
  EXPECT_EQ(value(1), "Thor");
  EXPECT_EQ(value(8), "Badr");
}

class TSorter : public TObject {
  CLASS(TSorter, TObject)
 public:
  void Changed(TObject*) { data->SetValue(0, 1, Variant("Zoo")); }
  TcxGridDataController* data = nullptr;
};

// The window manager may take the keyboard from the other window before the press comes.
TEST_F(GridOnX11Test, AClickFromAnotherWindowIsForTheRowThatOneHasSeen) {
  const auto sorter = MakeOwned<TSorter>();
  sorter->data = view->DataController();
  sorter->data->ChangeSorting(1, soAscending);
  auto* other = New<TForm>(Application());
  other->SetBounds(50, 450, 200, 100);
  auto* field = New<TcxTextEdit>(other);
  field->SetParent(other);
  field->Properties()->OnEditValueChanged = TNotifyEvent::Of<&TSorter::Changed>(sorter.get());
  other->Show();
  field->SetFocus();
  Wait();
  Do("type x");
  ASSERT_EQ(field->Text(), "x");
  const TcxRecordIndex seen = sorter->data->GetRowInfo(5).RecordIndex;
  Do("mousemove " + Place(5, 1) + " click 1");
  EXPECT_NE(sorter->data->GetRowInfo(5).RecordIndex, seen);
  EXPECT_EQ(sorter->data->GetFocusedRecordIndex(), seen);
  Free(other);
}

TEST_F(GridOnX11Test, AColumnFollowsTheHand) {
  const int before = view->Columns(0)->ShownWidth;
  const TPoint border = view->Grid()->ClientToScreen({view->ViewInfo().ColumnBounds(0).Right, 8});
  Hand(To(border) + "mousedown 1 mousemove_relative 30 0");
  EXPECT_TRUE(WaitFor([&] { return view->Columns(0)->ShownWidth == before + 30; }));
  Hand("key Escape");
  EXPECT_TRUE(WaitFor([&] { return view->Columns(0)->ShownWidth == before; }));
  Hand("mouseup 1");
}

}  // namespace
