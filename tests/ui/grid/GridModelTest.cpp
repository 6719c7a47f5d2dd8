// The grid beside a plain table, through long random sequences of what people and programs do.

#include <algorithm>
#include <optional>

#include "GridFixture.h"
#include "Seeds.h"

namespace {

struct Record {
  int id;
  std::string values[4];  // the first is not edited
};

// What a person believes to have in front of him.
struct Model {
  std::vector<Record> records;
  int focused = 0;  // its id
  int column = 1;
  bool isOpen = false;
  bool isTyped = false;  // the text of the open editor is new
  bool isWholeSelected = false;
  bool isRefused = false;  // and stored until it is taken back
  std::string text;
  bool isFiltered = false;  // only odd ones are shown
  int kept = 0;             // and who has entered a cell stays in his row
  int sorted = 0;           // by the last column: 1 upwards, -1 downwards
  bool refuses = false;
  bool postsLate = false;        // else each value, unless the record is sorted by what is new
  std::optional<Record> before;  // of the one that has not been left since
  // From the first letter on, also one that was taken back, such a record stands above this one; 0
  // is the end.
  std::optional<int> below;

  std::vector<int> Rows() const {
    std::vector<const Record*> rows;
    for (const Record& record : records) rows.push_back(&record);
    const auto number = [](const Record* record) {
      const std::string& value = record->values[3];
      return value.empty() ? -1 : std::stoi(value);
    };
    std::stable_sort(rows.begin(), rows.end(), [&](const Record* a, const Record* b) {
      return sorted > 0 ? number(a) < number(b) : sorted < 0 && number(a) > number(b);
    });
    std::vector<int> ids;
    for (const Record* record : rows) ids.push_back(record->id);
    if (sorted != 0 && below && (*below == 0 || std::ranges::count(ids, *below) > 0)) {
      std::erase(ids, focused);
      ids.insert(std::ranges::find(ids, *below), focused);
    }
    if (isFiltered) std::erase_if(ids, [this](int id) { return id % 2 == 0 && id != kept; });
    return ids;
  }
  int Row() const {
    const std::vector<int> rows = Rows();
    return static_cast<int>(std::ranges::find(rows, focused) - rows.begin());
  }
  Record& At(int id) { return *std::ranges::find(records, id, &Record::id); }
  int RecordOf(int id) const {
    return static_cast<int>(std::ranges::find(records, id, &Record::id) - records.begin());
  }
  std::string& Cell() { return At(focused).values[column]; }

  // --- What a person does ---
  bool Finish() {
    if (!isOpen) return true;
    if (isTyped) {
      const Record former = before.value_or(At(focused));
      const std::string& order = column == 3 ? text : At(focused).values[3];
      const bool posts = !postsLate && (sorted == 0 || order == former.values[3]);
      if (posts && refuses) {
        isWholeSelected = isRefused = true;
        return false;
      }
      before = former;
      Cell() = text;
      if (posts) Post();
    }
    isOpen = isTyped = isRefused = false;
    return true;
  }
  void Post() {
    before.reset();
    below.reset();
  }
  bool GoTo(int id) {
    if (id == focused) return true;
    if (before && refuses) return false;
    Post();
    kept = 0;
    focused = id;
    return true;
  }
  void Open() {
    if (isOpen || records.empty()) return;
    isOpen = isWholeSelected = true;
    text = Cell();
  }
  void Change() {
    isTyped = true;
    if (below) return;
    const std::vector<int> rows = Rows();
    const auto next = static_cast<std::size_t>(Row()) + 1;
    below = next < rows.size() ? rows[next] : 0;
  }
  void Type(const std::string& typed) {
    if (records.empty()) return;
    Open();
    text = isWholeSelected ? typed : text + typed;
    isWholeSelected = false;
    Change();
  }
  void Escape() {
    const bool takesAllBack = !isOpen || isRefused;
    if (takesAllBack && before) At(focused) = *before;
    if (takesAllBack || !before) Post();
    isOpen = isTyped = isRefused = false;
  }
  bool MoveRows(int distance, bool isPage = false) {
    // The next row is the one that is seen, wherever an entry sorts this one.
    const std::vector<int> seen = Rows();
    const bool isBeside = isOpen && !isPage;
    const int next = std::clamp(Row() + distance, 0, static_cast<int>(seen.size()) - 1);
    if (!Finish() || records.empty()) return false;
    const std::vector<int> rows = Rows();
    return GoTo(isBeside ? seen[next]
                         : rows[std::clamp(Row() + distance, 0, static_cast<int>(rows.size()) - 1)]);
  }
  void GoToNextCell(int direction) {
    const int next = column + direction;
    const int row = Row() + direction;
    const bool isInRow = next >= 1 && next <= 3;
    if (isInRow || row < 0 || row >= static_cast<int>(Rows().size())) {
      if (Finish() && isInRow && !records.empty()) column = next;
    } else if (MoveRows(direction)) {
      column = direction > 0 ? 1 : 3;
    }
  }
};

class TOddRecords : public TObject {
  CLASS(TOddRecords, TObject)
 public:
  void Ask(TcxCustomDataController* data, int record, bool& accept) {
    accept = data->GetValue(record, 0).ToInteger() % 2 == 1;
  }
};

class GridModelTest : public GridTest, public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override {
    GridTest::SetUp();
    random_.seed(GetParam());
    expectErrors = true;
    view = form->Transponders;
    data = view->DataController();
    data->OnBeforePost = TcxDataControllerNotifyEvent::Of<&TListsForm::BeforePost>(form);
    view->Columns(2)->SetPropertiesClassName("TcxTextEditProperties");
    for (int i = 0; i < data->GetRecordCount(); ++i) {
      model.records.push_back({i + 1, {}});
      for (int item = 0; item < 4; ++item)
        model.records.back().values[item] = data->GetValue(i, item).ToText();
    }
    lastId = data->GetRecordCount();
    model.postsLate = GetParam() % 2 == 0;
    if (model.postsLate) data->SetOptions({});
    form->OtherGrid->SetFocus();
    Application()->ProcessMessages();
    model.focused = 1;
  }

  std::string Key() {
    const int page = std::max(view->ViewInfo().VisibleRowCount() - 1, 1);
    switch (random_(16)) {
      case 0:
        model.MoveRows(-1);
        return "<up>";
      case 1:
        model.MoveRows(+1);
        return "<down>";
      case 2:
        model.MoveRows(-page, true);
        return "<pgup>";
      case 3:
        model.MoveRows(+page, true);
        return "<pgdn>";
      case 4:
        model.Open();
        return "<f2>";
      case 5:
        model.Escape();
        return "<esc>";
      case 6:
        model.GoToNextCell(+1);
        return "<enter>";
      case 7:
        model.GoToNextCell(-1);
        return "<+enter>";
      case 8:
        if (!model.isOpen) return "";
        model.GoToNextCell(+1);
        return "<tab>";
      case 9:
        if (model.isOpen) return "";
        model.column = std::min(model.column + 1, 3);
        return "<right>";
      case 10:
        if (model.isOpen) return "";
        model.column = 1;
        return "<home>";
      case 11:
        if (!model.isOpen || !model.isWholeSelected) return "";
        if (!model.text.empty()) model.Change();
        model.text.clear();
        return "<del>";
      default: {
        if (model.isOpen && !model.isWholeSelected && model.text.size() > 6) return "";
        const std::string typed(1, static_cast<char>('1' + random_(9)));
        model.Type(typed);
        return typed;
      }
    }
  }

  // On a cell that is whole in view.
  std::string Click() {
    const int rows = std::min(view->ViewInfo().VisibleRowCount(), data->GetRowCount());
    const int row = view->ViewInfo().TopRow() + random_(rows);
    const int column = random_(4);
    if (model.isOpen && row == data->GetFocusedRowIndex() && column == model.column) return "";
    const TPoint point = CellPoint(view, row, column);
    const TcxGridHit hit = view->ViewInfo().HitTest(view->Grid()->ScreenToClient(point));
    if (hit.row != row || hit.column != column) return "";  // scrolled away sideways
    // Taking over what was typed may sort the rows: the press is for what one has seen.
    const int pressed = model.Rows()[row];
    const bool hadFocus = !model.isOpen && row == model.Row() && column == model.column;
    if (model.Finish() && model.GoTo(pressed)) {
      if (column > 0) model.column = column;
      if (hadFocus && column > 0) model.Open();
    }
    display().Advance(1000);
    ClickAt(point);
    return "click " + std::to_string(row) + "." + std::to_string(column);
  }

  std::string Code() {
    if (model.isTyped || model.before) return "";
    const int count = static_cast<int>(model.records.size());
    switch (random_(8)) {
      case 0: {
        if (count == 0) return "";
        const int record = random_(count);
        const int item = 1 + random_(3);
        const int value = random_(50);
        model.records[record].values[item] = std::to_string(value);
        if (model.isOpen && model.records[record].id == model.focused && item == model.column &&
            model.text != std::to_string(value)) {
          model.text = std::to_string(value);
          model.isWholeSelected = true;
        }
        data->SetValue(record, item, Variant(value));
        return "value " + std::to_string(record) + "." + std::to_string(item);
      }
      case 1: {
        if (count > 30 || count == 0) return "";
        const int record = random_(count + 1);
        model.records.insert(model.records.begin() + record, {++lastId, {}});
        data->Updating([&] {
          data->InsertRecord(record);
          data->SetValue(record, 0, Variant(lastId));
        });
        return "insert " + std::to_string(record);
      }
      case 2: {
        if (model.Rows().size() < 2) return "";
        const int record = random_(count);
        if (model.records[record].id == model.focused) {
          const int row = model.Row();
          model.Escape();
          model.records.erase(model.records.begin() + record);
          model.Post();
          model.kept = 0;
          model.focused = model.Rows()[std::min(row, static_cast<int>(model.Rows().size()) - 1)];
        } else {
          model.records.erase(model.records.begin() + record);
        }
        data->DeleteRecord(record);
        display().Advance(1000);  // he sees it
        return "delete " + std::to_string(record);
      }
      case 3:
        if (const int sorted = random_(3) - 1; std::exchange(model.sorted, sorted) != sorted)
          model.Post();
        data->ChangeSorting(3, model.sorted > 0   ? soAscending
                               : model.sorted < 0 ? soDescending
                                                  : soNone);
        return "sort " + std::to_string(model.sorted);
      case 4:
        form->OtherGrid->SetHeight(60 + random_(250));
        return "height";
      case 5:
        Filter();
        return "filter";
      case 6:
        form->OtherGrid->SetWidth(120 + random_(300));
        return "width";
      default:
        view->OptionsView()->SetColumnAutoWidth(random_(2) == 0);
        return "share";
    }
  }

  // Only odd ones, or all again. Which row gets the focus of a hidden one is up to the records.
  void Filter() {
    const auto isOdd = [](const Record& record) { return record.id % 2 == 1; };
    if (std::ranges::none_of(model.records, isOdd)) return;
    model.isFiltered = !model.isFiltered;
    model.kept = 0;
    model.Post();
    data->SetOnFilterRecord(model.isFiltered
                                ? TcxDataFilterRecordEvent::Of<&TOddRecords::Ask>(odd_.get())
                                : TcxDataFilterRecordEvent());
    if (!model.isFiltered || model.focused % 2 == 1) return;
    ASSERT_GE(data->GetFocusedRecordIndex(), 0);
    const int focused = model.records[data->GetFocusedRecordIndex()].id;
    if (focused != model.focused) model.Escape();
    model.focused = model.kept = focused;
  }

  std::string Wheel() {
    const int lines = random_(2) == 0 ? -3 : 3;
    display().MoveMouse(view->Grid()->ClientToScreen({60, 40}));
    display().Wheel(-40 * lines);
    return "wheel";
  }

  std::string Step() {
    const int kind = random_(20);
    std::string what;
    if (kind < 12)
      Press(what = Key());
    else if (kind < 15)
      what = Click();
    else if (kind < 18)
      what = Code();
    else if (kind == 18)
      what = Wheel();
    else if (!model.postsLate)
      what = (form->refuses = model.refuses = random_(3) == 0) ? "refuses" : "accepts";
    Application()->ProcessMessages();
    return what;
  }

  void Check() {
    const TcxGridEditing& editing = view->Controller().Editing();
    std::string values;
    std::string expected;
    for (int i = 0; i < data->GetRecordCount(); ++i)
      for (int item = 1; item < 4; ++item) values += data->GetValue(i, item).ToText() + " ";
    for (const Record& record : model.records)
      for (int item = 1; item < 4; ++item) {
        // A refused value is stored until it is taken back.
        const bool isEdited = model.isTyped && record.id == model.focused && item == model.column;
        expected += (isEdited ? data->GetValue(model.RecordOf(record.id), item).ToText()
                              : record.values[item]) +
                    " ";
      }
    ASSERT_EQ(values, expected);
    // One that was kept may go with Esc.
    if (model.kept && data->GetRowIndexByRecordIndex(model.RecordOf(model.kept), false) < 0) {
      model.focused = model.records[data->GetFocusedRecordIndex()].id;
      model.kept = 0;
    }
    ASSERT_EQ(data->GetFocusedRecordIndex(), model.RecordOf(model.focused));
    ASSERT_EQ(view->Controller().FocusedColumn(), model.column);
    ASSERT_EQ(editing.IsOpen(), model.isOpen);
    ASSERT_TRUE(view->Grid()->IsFocused());
    for (int i = 0; i < view->Grid()->ControlCount(); ++i) {
      auto* edit = Cast<TcxCustomEdit>(view->Grid()->Controls(i));
      ASSERT_TRUE(!edit || edit->Visible() == (edit == editing.Edit()));
    }
    if (!editing.IsInSight()) return;
    auto* edit = static_cast<TcxTextEdit*>(editing.Edit());
    ASSERT_EQ(edit->Text(), model.text);
    TRect cell = view->ViewInfo().EditBounds(data->GetFocusedRowIndex(), model.column);
    cell.Right = std::clamp(view->ViewInfo().Client().Right, cell.Left, cell.Right);
    ASSERT_EQ(edit->BoundsRect(), cell);
  }

  // What is on the screen is what a whole repaint shows.
  void CheckPicture() {
    const PixelImage before = Picture(form);
    view->ViewInfo().InvalidateAll();
    const PixelImage after = Picture(form);
    if (before.pixels == after.pixels) return;
    // The caret blinks.
    TRect caret;
    if (model.isOpen) caret = view->ViewInfo().CellBounds(data->GetFocusedRowIndex(), model.column);
    const TPoint origin = form->ScreenToClient(view->Grid()->ClientToScreen({0, 0}));
    for (int y = 0; y < after.height; ++y)
      for (int x = 0; x < after.width; ++x)
        ASSERT_TRUE(before.Row(y)[x] == after.Row(y)[x] ||
                    PtInRect(caret, {x - origin.X, y - origin.Y}))
            << x << ", " << y;
  }

  Model model;
  TcxGridTableView* view = nullptr;
  TcxGridDataController* data = nullptr;
  int lastId = 0;

 private:
  const Owned<TOddRecords> odd_ = MakeOwned<TOddRecords>();
  Dice random_;
};

TEST_P(GridModelTest, AgreesWithAPlainTable) {
  std::string steps;
  for (int i = 0; i < 1500; ++i) {
    const std::string step = Step();
    steps += step + " ";
    Check();
    if (i % 25 == 0 && !HasFatalFailure()) CheckPicture();
    ASSERT_FALSE(HasFatalFailure())
        << "after " << steps.substr(steps.size() > 120 ? steps.size() - 120 : 0);
  }
}
INSTANTIATE_TEST_SUITE_P(Seeds, GridModelTest, Seeds(3));

}  // namespace
