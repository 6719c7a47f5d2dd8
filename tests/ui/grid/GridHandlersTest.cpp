#include <functional>

#include "GridFixture.h"
#include "TcxDataFilterCriteria.h"
#include "TcxEditRepositoryItems.h"
#include "TcxTextEditProperties.h"

namespace {

// Does the same thing in one of the events, at its first call.
class TMeddler : public TObject {
  CLASS(TMeddler, TObject)
 public:
  std::string when;
  std::function<void()> deed;
  bool isDone = false;

  void Heard(const char* event) {
    if (event != when || std::exchange(isDone, true)) return;
    deed();
  }
  template <const char* Name>
  void Notify(TObject*) {
    Heard(Name);
  }
  template <const char* Name>
  void Data(TcxCustomDataController*) {
    Heard(Name);
  }
  void Validate(TObject*, Variant&, std::string&, bool&) { Heard("OnValidate"); }
  void FocusedRecord(TObject*, TcxCustomGridRecord*, TcxCustomGridRecord*, bool) {
    Heard("OnFocusedRecordChanged");
  }
  void RecordChanged(TcxCustomDataController*, int, int) { Heard("OnRecordChanged"); }

  void FollowData(TcxGridTableView* view) {
    static constexpr char kBeforePost[] = "OnBeforePost", kAfterPost[] = "OnAfterPost",
                          kCancel[] = "OnBeforeCancel", kAfterCancel[] = "OnAfterCancel",
                          kDataChanged[] = "OnDataChanged";
    TcxGridDataController* data = view->DataController();
    data->OnBeforePost = TcxDataControllerNotifyEvent::Of<&TMeddler::Data<kBeforePost>>(this);
    data->OnAfterPost = TcxDataControllerNotifyEvent::Of<&TMeddler::Data<kAfterPost>>(this);
    data->OnBeforeCancel = TcxDataControllerNotifyEvent::Of<&TMeddler::Data<kCancel>>(this);
    data->OnAfterCancel = TcxDataControllerNotifyEvent::Of<&TMeddler::Data<kAfterCancel>>(this);
    data->OnDataChanged = TNotifyEvent::Of<&TMeddler::Notify<kDataChanged>>(this);
    data->OnRecordChanged = TcxDataRecordChangedEvent::Of<&TMeddler::RecordChanged>(this);
  }
  void Follow(TcxGridTableView* view) {
    static constexpr char kChange[] = "OnChange", kValue[] = "OnEditValueChanged",
                          kExit[] = "OnExit", kEnter[] = "OnEnter";
    FollowData(view);
    view->OnFocusedRecordChanged =
        TcxGridFocusedRecordChangedEvent::Of<&TMeddler::FocusedRecord>(this);
    view->Grid()->OnExit = TNotifyEvent::Of<&TMeddler::Notify<kExit>>(this);
    view->Grid()->OnEnter = TNotifyEvent::Of<&TMeddler::Notify<kEnter>>(this);
    auto* properties = static_cast<TcxTextEditProperties*>(view->Columns(1)->Properties());
    properties->OnValidate = TcxEditValidateEvent::Of<&TMeddler::Validate>(this);
    properties->OnChange = TNotifyEvent::Of<&TMeddler::Notify<kChange>>(this);
    properties->OnEditValueChanged = TNotifyEvent::Of<&TMeddler::Notify<kValue>>(this);
  }
};

class GridHandlersTest : public GridTest {
 protected:
  // Types into cells, leaves them in every way, and does something else at the end. Any step may
  // have been the last one.
  void Work() {
    const ObjectLink view(form->Satellites);
    const ObjectLink other(form->OtherGrid);
    const auto click = [&](int row) {
      if (view && view->Grid() && view->ColumnCount() > 1) ClickAt(CellPoint(view.Get(), row, 1));
    };
    other->SetFocus();
    if (view && view->Grid() && view->Grid()->CanFocus()) view->Grid()->SetFocus();
    Application()->ProcessMessages();
    Press("abc<enter>");
    Press("def<esc>");
    Press("ghi<down>");
    Press("<f2>x<tab>");
    Press("<ins>new<enter>");
    click(5);
    Press("jkl");
    click(7);
    click(7);
    Press("mno");
    if (view) view->DataController()->SetFocusedRowIndex(1);
    Application()->ProcessMessages();
    Press("pqr");
    if (other) other->SetFocus();
    Application()->ProcessMessages();
  }
};

// While a choice from a list is posted.
TEST_F(GridHandlersTest, MayFreeWhatHoldsAnOpenList) {
  const std::function<void()> deeds[] = {
      [&] { Free(form->Transponders); },
      [&] { Free(form->OtherGrid); },
      [&] { Free(form); },
      [&] {
        TcxGridColumn* column = form->Transponders->Columns(2);
        Free(column);
      },
      [] { throw Exception("No"); },
      [&] { form->Transponders->DataController()->SetRecordCount(0); },
      [&] { form->Transponders->DataController()->GotoLast(); },
      [&] { form->Transponders->FinishEditing(); },
      [&] { form->Transponders->CancelEditing(); },
  };
  expectErrors = true;
  const Owned<TMeddler> meddler = MakeOwned<TMeddler>();
  for (const char* event : {"OnBeforePost", "OnAfterPost", "OnRecordChanged"})
    for (const auto& deed : deeds) {
      SCOPED_TRACE(std::string(event) + " " + std::to_string(&deed - deeds));
      const ObjectLink alive(form);
      const ObjectLink view(form->Transponders);
      meddler->when = event;
      meddler->deed = deed;
      meddler->isDone = false;
      meddler->FollowData(view.Get());
      view->Grid()->SetFocus();
      view->Controller().FocusCell(1, 2);
      Press("<f2><%down><down><enter>");
      EXPECT_TRUE(meddler->isDone);
      Press("<enter>");
      if (view && view->Grid() && view->DataController()->GetRowCount() > 3)
        ClickAt(CellPoint(view.Get(), 3, 1));
      if (alive) Free(form);
      OpenForm();
    }
}

// By a press that would have opened an editor.
TEST_F(GridHandlersTest, MayFreeWhatIsPressed) {
  const std::function<void()> deeds[] = {
      [&] { Free(form->Grid); },
      [&] {
        TcxGridColumn* column = form->Satellites->Columns(1);
        Free(column);
      },
  };
  const Owned<TMeddler> meddler = MakeOwned<TMeddler>();
  meddler->when = "OnFocusedRecordChanged";
  for (const auto& deed : deeds) {
    meddler->deed = deed;
    meddler->isDone = false;
    meddler->Follow(form->Satellites);
    form->Satellites->OptionsBehavior()->SetImmediateEditor(true);
    ClickAt(CellPoint(form->Satellites, 5, 1));
    EXPECT_TRUE(meddler->isDone);
    EXPECT_FALSE(form->Satellites->Controller().Editing().IsOpen());
    Free(form);
    OpenForm();
  }
}

TEST_F(GridHandlersTest, AColumnGoesThoughAHandlerRaises) {
  const Owned<TMeddler> raiser = MakeOwned<TMeddler>();
  raiser->when = "OnDataChanged";
  raiser->deed = [] { throw Exception("No"); };
  TcxGridColumn* column = form->Satellites->Columns(1);
  TcxDataFilterCriteria& filter = form->Satellites->DataController()->Filter();
  filter.AddItem(nullptr, column, ckNotEqual, "x", "x");
  filter.SetActive(true);
  raiser->FollowData(form->Satellites);
  expectErrors = true;
  Free(column);
  EXPECT_TRUE(raiser->isDone);
  EXPECT_EQ(form->Satellites->ColumnCount(), 1);
  EXPECT_EQ(form->FindComponent("SatelliteName"), nullptr);
}

// It hears of every change.
TEST_F(GridHandlersTest, ASharedEditorForgetsAColumnThatGoes) {
  const auto item = MakeOwned<TcxEditRepositoryTextItem>(nullptr);
  TcxGridColumn* column = form->Satellites->Columns(1);
  column->SetRepositoryItem(item.get());
  Free(column);
  item->Properties()->SetReadOnly(true);
}

TEST_F(GridHandlersTest, MayDoAnything) {
  expectErrors = true;
  const char* const events[] = {"OnBeforePost",    "OnAfterPost",   "OnBeforeCancel",
                                "OnAfterCancel",   "OnDataChanged", "OnValidate",
                                "OnRecordChanged", "OnChange",      "OnFocusedRecordChanged",
                                "OnExit",          "OnEnter",       "OnEditValueChanged"};
  TcxGridTableView* view = nullptr;
  const struct {
    const char* name;
    std::function<void()> deed;
  } deeds[] = {
      {"frees the column",
       [&] {
         TcxGridColumn* it = view->Columns(1);
         Free(it);
       }},
      {"frees the view", [&] { Free(view); }},
      {"frees the grid",
       [&] {
         TcxGrid* it = view->Grid();
         Free(it);
       }},
      {"frees the form", [&] { Free(form); }},
      {"raises", [] { throw Exception("No"); }},
      {"removes all records", [&] { view->DataController()->SetRecordCount(0); }},
      {"deletes the record", [&] { view->DataController()->DeleteFocused(); }},
      {"inserts one", [&] { view->DataController()->InsertRecord(0); }},
      {"moves the focus", [&] { view->DataController()->GotoLast(); }},
      {"finishes", [&] { view->FinishEditing(); }},
      {"cancels", [&] { view->CancelEditing(); }},
      {"changes the editor",
       [&] { view->Columns(1)->SetPropertiesClassName("TcxMaskEditProperties"); }},
      {"sorts", [&] { view->DataController()->ChangeSorting(1, soDescending); }},
      {"hides the grid", [&] { view->Grid()->SetVisible(false); }},
  };
  const Owned<TMeddler> meddler = MakeOwned<TMeddler>();
  for (const char* event : events)
    for (const auto& deed : deeds) {
      SCOPED_TRACE(std::string("In ") + event + " a handler " + deed.name);
      meddler->when = event;
      meddler->deed = deed.deed;
      meddler->isDone = false;
      const ObjectLink alive(form);
      view = form->Satellites;
      meddler->Follow(view);
      const ObjectLink remaining(view);
      Work();
      EXPECT_TRUE(meddler->isDone);
      EXPECT_TRUE(!remaining || !remaining->IsLocked());
      if (alive) Free(form);
      OpenForm();
    }
}

}  // namespace
