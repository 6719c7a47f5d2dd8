#include "BlobPopupContents.h"
#include "Clipboard.h"
#include "ExtendedEditorsTest.h"
#include "FormText.h"
#include "GridUnits.h"
#include "TEditDiary.h"
#include "TcxButton.h"
#include "TcxCheckBoxProperties.h"
#include "TcxEditRepository.h"
#include "TcxEditRepositoryItems.h"
#include "TcxGridColumn.h"
#include "TcxHyperLinkEdit.h"
#include "TcxTextEditProperties.h"
#include "cxGrid.h"

namespace {

constexpr std::string_view kForm = R"(Page: TForm {
  Grid: TcxGrid {
    Left = 0  Top = 0  Width = 470  Height = 250
    View: TcxGridTableView {
      Remark: TcxGridColumn { Width = 100  PropertiesClassName = "TcxMemoProperties" }
      Photo: TcxGridColumn { Width = 100  PropertiesClassName = "TcxImageProperties" }
      Text: TcxGridColumn { Width = 100  PropertiesClassName = "TcxBlobEditProperties"  Properties.BlobEditKind = bekMemo }
      Map: TcxGridColumn { Width = 100  PropertiesClassName = "TcxBlobEditProperties"  Properties.BlobEditKind = bekPict }
      Link: TcxGridColumn { Width = 50  PropertiesClassName = "TcxHyperLinkEditProperties"  Properties.SingleClick = True }
    }
    Level: TcxGridLevel { GridView = View }
  }
})";

// Memos, pictures and large values in the cells of a grid.
class GridCellsTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    gridUnits_.emplace(GridUnits());
    form = MakeForm(480, 260);
    ReadForm(kForm, form);
    grid = static_cast<TcxGrid*>(form->FindComponent("Grid"));
    view = static_cast<TcxGridTableView*>(form->FindComponent("View"));
    view->DataController()->SetRecordCount(3);
    grid->SetFocus();
  }
  void TearDown() override {
    while (Screen()->FormCount() > 0) Free(Screen()->Forms(0));
    gridUnits_.reset();
    ExtendedEditorsTest::TearDown();
  }
  TPoint Cell(int row, int column) {
    const TRect bounds = view->ViewInfo().CellBounds(row, column);
    return grid->ClientToScreen({bounds.Left + 30, (bounds.Top + bounds.Bottom) / 2});
  }
  std::string Value(int record, int column) {
    const Variant value = view->DataController()->GetValue(record, column);
    return value.IsNull() ? "" : value.ToText();
  }

  TForm* form = nullptr;
  TcxGrid* grid = nullptr;
  TcxGridTableView* view = nullptr;

 private:
  std::optional<UnitRun> gridUnits_;
};

TEST_F(GridCellsTest, AMemoIsTypedIntoAndPosted) {
  ClickAt(Cell(0, 0));
  Press("one<^enter>two<^enter>three<up><up><down><tab>");
  EXPECT_EQ(Value(0, 0), "one\r\ntwo\r\nthree");
  ClickAt(Cell(0, 0));
  Press("more<esc><tab>");
  EXPECT_EQ(Value(0, 0), "one\r\ntwo\r\nthree");
}

class TOpener : public TObject {
  CLASS(TOpener, TObject)
 public:
  int count = 0;
  void Start(TObject*) { ++count; }
};

// A picture takes time to load: only a row that comes into view does it.
TEST_F(GridCellsTest, ScrollingLoadsNoPictureAgain) {
  view->DataController()->SetRecordCount(40);
  view->Controller().FocusCell(0, 0);
  grid->SetFocus();
  Application()->ProcessMessages();
  const auto shown = [&](int row) { return view->ViewInfo().CellAt(row, 1)->EditInfo.get(); };
  const int rows = view->ViewInfo().VisibleRowCount();
  for (int i = 1; i < rows; ++i) Press("<down>");
  const auto* before = shown(rows - 2);
  ASSERT_TRUE(before);
  Press("<down><down>");
  EXPECT_EQ(view->ViewInfo().TopRow(), 2);
  EXPECT_EQ(shown(rows - 2), before);
  display().MoveMouse(Cell(rows - 2, 0));
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_GT(view->ViewInfo().TopRow(), 2);
  EXPECT_EQ(shown(rows - 2), before);
}

TEST_F(GridCellsTest, AClickOpensALink) {
  view->DataController()->SetValue(0, 4, "http://example.com");
  const auto opener = MakeOwned<TOpener>();
  static_cast<TcxHyperLinkEditProperties*>(view->Columns(4)->GetProperties())->OnStartClick =
      TNotifyEvent::Of<&TOpener::Start>(opener.get());
  ClickAt(Cell(0, 4));
  EXPECT_EQ(opener->count, 1);
  Press("<tab>");
  EXPECT_EQ(Value(0, 4), "http://example.com");
  static_cast<TcxHyperLinkEditProperties*>(view->Columns(4)->GetProperties())
      ->SetSingleClick(false);
  ClickAt(Cell(1, 4));
  EXPECT_EQ(opener->count, 1);
  display().DoubleClick(Cell(0, 4));
  Application()->ProcessMessages();
  EXPECT_EQ(opener->count, 2);
}

TEST_F(GridCellsTest, ALetterReplacesALink) {
  view->DataController()->SetValue(0, 4, "http://example.com");
  view->Controller().FocusCell(0, 4);
  grid->SetFocus();
  Press("x<tab>");
  EXPECT_EQ(Value(0, 4), "http://x");
}

TEST_F(GridCellsTest, ADoubleClickSelectsAWord) {
  view->DataController()->SetValue(1, 0, "one two");
  display().DoubleClick(Cell(1, 0));
  Application()->ProcessMessages();
  Press("x<tab>");
  EXPECT_EQ(Value(1, 0), "one x");
}

TEST_F(GridCellsTest, APictureIsPasted) {
  SetClipboardPicture(PixelImage(9, 9, 24));
  ClickAt(Cell(1, 1));
  ClickAt(Cell(1, 1));
  Press("<^v><esc>");
  EXPECT_EQ(Value(1, 1), "");
  ClickAt(Cell(1, 1));
  Press("<^v>");
  ClickAt(Cell(2, 0));
  EXPECT_EQ(DecodeBmp(Value(1, 1)).width, 9);
}

TEST_F(GridCellsTest, AChosenPictureIsCopiedAndCut) {
  SetClipboardPicture(PixelImage(9, 9, 24));
  view->Controller().FocusCell(0, 1);
  Press("<^v><down>");
  SetClipboardPicture(PixelImage(5, 5, 24));
  Press("<up><^c><down><^v><up><^x><down>");
  EXPECT_EQ(Value(0, 1), "");
  EXPECT_EQ(DecodeBmp(Value(1, 1)).width, 9);
}

TEST_F(GridCellsTest, ALargeValueIsEditedInItsWindow) {
  view->DataController()->SetValue(0, 2, "old");
  const auto edit = [&](int column, std::function<void()> change, bool accepts) {
    display().WhenIdle([&, change] {
      change();
      display().WhenIdle([&] {
        auto* window = Screen()->ActiveForm();
        ASSERT_NE(window, form);
        if (accepts)
          for (int i = 0; i < window->ControlCount(); ++i)
            if (auto* button = Cast<TcxButton>(window->Controls(i)); button && button->Default())
              return display().Click(Middle(button));
        display().TypeKey(VK_ESCAPE);
      });
    });
    ClickAt(Cell(0, column));
    EXPECT_EQ(Screen()->ActiveForm(), form);
  };
  const auto type = [&] { display().TypeText(u"x"); };
  edit(2, type, false);
  Press("<tab>");
  EXPECT_EQ(Value(0, 2), "old");
  ClickAt(Cell(2, 0));
  edit(2, type, true);
  ClickAt(Cell(2, 0));
  EXPECT_EQ(Value(0, 2), "xold");
  SetClipboardPicture(PixelImage(9, 9, 24));
  edit(
      3,
      [&] {
        display().PressKey(VK_CONTROL);
        display().TypeKey('V');
        display().ReleaseKey(VK_CONTROL);
      },
      true);
  ClickAt(Cell(2, 0));
  EXPECT_EQ(DecodeBmp(Value(0, 3)).width, 9);
}

TEST_F(GridCellsTest, SharedSettingsMayGoWhileACellIsEdited) {
  const auto repository = MakeOwned<TcxEditRepository>(nullptr);
  for (const bool isReplaced : {false, true}) {
    TcxEditRepositoryItem* item = repository->CreateItem(TcxEditRepositoryMRUItem::Class());
    for (int column : {0, 2}) {
      view->Columns(column)->SetPropertiesClassName("");
      view->Columns(column)->SetRepositoryItem(item);
    }
    ClickAt(Cell(0, 2));
    Press("new");
    if (isReplaced) view->Columns(2)->SetRepositoryItem(nullptr);
    Free(item);
    ClickAt(Cell(1, 0));
    EXPECT_EQ(view->Columns(0)->RepositoryItem(), nullptr);
    Press("one<tab>");
    EXPECT_EQ(Value(1, 0), "one");
    view->DataController()->SetValue(1, 0, Variant::Null());
  }
}

TEST_F(GridCellsTest, WhatAHandlerSetsIsStored) {
  const auto diary = MakeOwned<TEditDiary>();
  const auto set = [&](ClassRef<TcxCustomEditProperties> properties, const Variant& value,
                       std::string_view keys) {
    view->Columns(0)->SetPropertiesClass(properties);
    view->Columns(0)->Properties()->OnEditValueChanged =
        TNotifyEvent::Of<&TEditDiary::ValueChanged>(diary.get());
    bool isSet = false;
    diary->then = [&](const std::string&) {
      if (!std::exchange(isSet, true)) view->Controller().Editing().Edit()->SetEditValue(value);
    };
    view->Controller().FocusCell(0, 0);
    Press(keys);
    EXPECT_TRUE(isSet);
    view->FinishEditing();
    EXPECT_EQ(view->DataController()->GetValue(0, 0), value);
    grid->SetFocus();
  };
  set(TcxTextEditProperties::Class(), "AB", "ab<enter>");
  view->DataController()->SetValue(0, 0, true);
  set(TcxCheckBoxProperties::Class(), Variant::Null(), " ");
}

TEST_F(GridCellsTest, WhatIsTypedIsStoredWhateverAHandlerShowsBeforeItCounts) {
  const auto diary = MakeOwned<TEditDiary>();
  view->Columns(0)->SetPropertiesClass(TcxTextEditProperties::Class());
  view->Columns(0)->Properties()->OnValidate =
      TcxEditValidateEvent::Of<&TEditDiary::Validate>(diary.get());
  diary->then = [&](const std::string&) {
    view->Controller().Editing().Edit()->SetEditValue("x");
  };
  view->Controller().FocusCell(0, 0);
  Press("ab<enter>");
  view->FinishEditing();
  EXPECT_EQ(Value(0, 0), "ab");
}

}  // namespace
