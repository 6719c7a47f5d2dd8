#include "RandomHandsTest.h"
#include "Seeds.h"
#include "TEditDiary.h"
#include "TcxCustomDropDownEdit.h"

// A table whose first column is edited by each kind, in random hands, while handlers do what they
// like. ROUNDS=n tries more of it, ONLY=text some kinds.

namespace {

class TCellDiary : public TEditDiary {
  CLASS(TCellDiary, TEditDiary)
 public:
  void BeforePost(TcxCustomDataController*) { Note("before post"); }
  void AfterPost(TcxCustomDataController*) { Note("after post"); }
  void RecordChanged(TcxCustomDataController*, int, int) { Note("record"); }
  void Focused(TObject*, TcxCustomGridRecord*, TcxCustomGridRecord*, bool) { Note("focused"); }

  void FollowCells(TcxGridTableView* view) {
    TcxCustomEditProperties* properties = view->Columns(0)->GetProperties();
    properties->OnChange = TNotifyEvent::Of<&TCellDiary::Change>(this);
    properties->OnEditValueChanged = TNotifyEvent::Of<&TCellDiary::ValueChanged>(this);
    properties->OnValidate = TcxEditValidateEvent::Of<&TCellDiary::Validate>(this);
    if (auto* dropDown = Cast<TcxCustomDropDownEditProperties>(properties)) {
      dropDown->OnInitPopup = TNotifyEvent::Of<&TCellDiary::Init>(this);
      dropDown->OnPopup = TNotifyEvent::Of<&TCellDiary::Popup>(this);
      dropDown->OnCloseUp = TNotifyEvent::Of<&TCellDiary::CloseUp>(this);
    }
    TcxGridDataController* data = view->DataController();
    data->OnBeforePost = TcxDataControllerNotifyEvent::Of<&TCellDiary::BeforePost>(this);
    data->OnAfterPost = TcxDataControllerNotifyEvent::Of<&TCellDiary::AfterPost>(this);
    data->OnRecordChanged = TcxDataRecordChangedEvent::Of<&TCellDiary::RecordChanged>(this);
    view->OnFocusedRecordChanged = TcxGridFocusedRecordChangedEvent::Of<&TCellDiary::Focused>(this);
    view->Grid()->OnExit = TNotifyEvent::Of<&TCellDiary::Click>(this);
  }
};

class CellHandsTest : public RandomHandsTest {
 protected:
  void Start(ClassRef<TcxCustomEditProperties> properties, const Sample& sample) {
    FreeForms();
    TForm* form = MakeForm(400, 300);
    view = MakeTable(form, properties);
    next = New<TcxTextEdit>(form);
    next->SetBounds(20, 250, 100, 21);
    next->SetParent(form);
    TcxCustomEdit* model = Read(MakeForm(10, 10), properties, sample);
    view->Columns(0)->SetProperties(model->OwnProperties());
    if (auto* link = Cast<TcxHyperLinkEditProperties>(view->Columns(0)->GetProperties()))
      link->OnStartClick = TNotifyEvent::Of<&TRefuser::Open>(refuser.get());
    FillTable(sample);
    view->Grid()->SetFocus();
    log = sample.settings + ": ";
  }

  void FillTable(const Sample& sample) {
    TcxGridDataController* data = view->DataController();
    data->Updating([&] {
      data->SetRecordCount(0);
      data->SetRecordCount(5);
      if (view->ColumnCount() == 0) return;
      for (int i = 0; i < 4; ++i) data->SetValue(i, 0, sample.value);
    });
  }

  void Interfere(const Sample& sample) {
    const auto act = [&](const char* name, auto deed) {
      log += std::string("(") + name + ") ";
      deed();
    };
    TcxGridDataController* data = view->DataController();
    switch (random_(20)) {
      case 0:
        return act("free the column", [&] {
          TcxGridColumn* column = view->ColumnCount() > 0 ? view->Columns(0) : nullptr;
          if (column && !column->IsDying()) Free(column);
        });
      case 1:
        return act("free the view", [&] {
          TcxGridTableView* gone = view.Get();
          if (gone->IsDying()) return;
          Free(gone);
        });
      case 2:
        return act("free the grid", [&] {
          TcxGrid* grid = view->Grid();
          if (!grid->IsDying()) Free(grid);
        });
      case 3:
        return act("free the form", [] { FreeForms(); });
      case 4:
      case 5:
        return act("raise", [] { throw Exception("No"); });
      case 6:
        return act("no records", [&] { data->SetRecordCount(0); });
      case 7:
        return act("delete", [&] { data->DeleteFocused(); });
      case 8:
        return act("insert", [&] { data->InsertRecord(0); });
      case 9:
        return act("go", [&] { data->SetFocusedRowIndex(random_(6)); });
      case 10:
        return act("finish", [&] { view->FinishEditing(); });
      case 11:
        return act("cancel", [&] { view->CancelEditing(); });
      case 12:
        return act("sort", [&] { data->ChangeSorting(0, soDescending); });
      case 13:
        return act("leave", [&] { next->SetFocus(); });
      case 14:
        return act("hide", [&] { view->Grid()->SetVisible(!view->Grid()->Visible()); });
      case 15:
        return act("disable", [&] { view->Grid()->SetEnabled(!view->Grid()->Enabled()); });
      case 16:
        return act("read-only", [&] {
          if (view->ColumnCount() == 0) return;
          TcxCustomEditProperties* properties = view->Columns(0)->GetProperties();
          properties->SetReadOnly(!properties->ReadOnly());
        });
      case 17:
        return act("value", [&] {
          if (data->GetRecordCount() > 0) data->SetValue(0, 0, sample.value);
        });
      case 18:
        return act("fill anew", [&] { FillTable(sample); });
      default:
        return act("other editor", [&] {
          if (view->ColumnCount() > 0)
            view->Columns(0)->SetPropertiesClassName("TcxMaskEditProperties");
        });
    }
  }

  void Step() {
    TcxGrid* grid = view->Grid();
    TcxCustomEdit* edit = view->Controller().Editing().Edit();
    if (edit && random_(3)) {
      log += Act(edit, next.Get()) + " ";
      return;
    }
    const char* keys[] = {"<f2>",  "7",    "V",    "<enter>", "<up>",     "<down>", "<esc>",
                          "<tab>", "<^v>", "<f4>", "< >",     "<+enter>", "<ins>",  "<del>"};
    const int key = random_(std::size(keys) + 3);
    if (key >= std::ssize(keys)) {
      if (!grid->CanFocus()) return;
      log += "cell ";
      ClickAt(grid, 20 + random_(60), 25 + random_(60));
    } else {
      log += std::string(keys[key]) + " ";
      Press(keys[key]);
    }
  }

  // Nobody edits any more, and what is seen is what a whole repaint shows.
  void ExpectRest() {
    TcxGrid* grid = view->Grid();
    const TcxGridEditing& editing = view->Controller().Editing();
    ASSERT_FALSE(editing.IsOpen()) << log;
    for (int i = 0; i < grid->ControlCount(); ++i) {
      auto* edit = Cast<TcxCustomEdit>(grid->Controls(i));
      ASSERT_TRUE(!edit || !edit->Visible()) << log;
    }
    const PixelImage before = Picture(grid);
    view->ViewInfo().InvalidateAll();
    const PixelImage after = Picture(grid);
    for (int y = 0; y < after.height; ++y)
      ASSERT_TRUE(std::equal(after.Row(y), after.Row(y) + after.width, before.Row(y)))
          << log << "row " << y;
  }

  ObjectLink<TcxGridTableView> view;
  ObjectLink<TcxTextEdit> next;
  std::string log;
};

TEST_P(CellHandsTest, HandlersMayDoAnythingAtAnyTime) {
  expectErrors = true;
  ActInLoop();
  const auto diary = MakeOwned<TCellDiary>();
  ForEachSample(3, [&](ClassRef<TcxCustomEditProperties> properties, const Sample& sample) {
    Start(properties, sample);
    int depth = 0;
    diary->then = [&](const std::string& event) {
      if (!view || !view->Grid() || depth > 1 || random_(8) > 0) return;
      log += event;
      const ScopedCount inside(depth);
      Interfere(sample);
    };
    diary->FollowCells(view.Get());
    for (int step = 0; view && view->Grid() && step < 60; ++step) {
      SetClipboardText(random_(2) ? "V" : "7");
      // Commands raise at who gave them.
      try {
        random_(15) == 0 ? Interfere(sample) : Step();
      } catch (const Exception&) {
        log += "(raised) ";
      }
    }
    diary->then = nullptr;
    if (!view || !view->Grid()) return;
    // What was refused waits in the editor, also while the table is hidden.
    view->Grid()->SetVisible(true);
    view->Grid()->SetEnabled(true);
    TcxCustomEdit* edit = view->Controller().Editing().Edit();
    if (edit && edit->CanFocus()) edit->SetFocus();
    Press("<esc><esc><esc>");
    ClickAt(next.Get(), 5, 5);
    Application()->ProcessMessages();
    ASSERT_TRUE(next->Focused()) << log;
    ExpectRest();
  });
}

INSTANTIATE_TEST_SUITE_P(Seeds, CellHandsTest, Seeds(1));
INSTANTIATE_TEST_SUITE_P(Found, CellHandsTest, testing::Values(366029319u));

}  // namespace
