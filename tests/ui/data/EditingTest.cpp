#include "ControllerFixture.h"
#include "TcxDataSummary.h"

namespace {

class EditingTest : public ControllerTest {
 protected:
  void SetUp() override {
    ControllerTest::SetUp();
    Fill("a1 b2 c3 d4");
    data->SetFocusedRowIndex(1);
    ListenToEvents();
    view->Take();
  }
  std::string Names() {
    std::string names;
    for (int i = 0; i < data->GetRecordCount(); ++i) {
      const std::string name = data->GetValue(i, 0).ToText();
      names += name.empty() ? "_" : name;
    }
    return names;
  }
};

TEST_F(EditingTest, CancelRestoresAndPostKeeps) {
  data->Edit();
  EXPECT_EQ(view->Take(), "update1 ");
  EXPECT_EQ(data->GetEditState(), Set<TcxDataEditState>{desEditing});
  data->SetEditValue(0, "x", TcxEditValueSource::Text);
  EXPECT_EQ(Names(), "axcd");
  EXPECT_EQ(data->GetEditState(), (Set<TcxDataEditState>{desEditing, desChanging, desModified}));
  view->Take();
  data->Cancel();
  EXPECT_EQ(Names(), "abcd");
  EXPECT_EQ(view->Take(), "BeforeCancel data1,-1,1 OnRecord1/0 OnRecord1/-1 OnData AfterCancel ");

  data->SetEditValue(0, "y", TcxEditValueSource::Text);
  view->Take();
  data->Post();
  EXPECT_EQ(view->Take(), "BeforePost AfterPost data1,-1,1 OnRecord1/-1 OnData ");
  EXPECT_EQ(Names(), "aycd");
  EXPECT_FALSE(data->IsEditing());
  data->Cancel();
  EXPECT_EQ(view->Take(), "");
}

TEST_F(EditingTest, CancelTakesBackAllThatWasSet) {
  const std::function<void()> ways[] = {
      [&] { data->Edit(); },
      [&] { data->SetEditValue(0, "x", TcxEditValueSource::Value); },
      [&] {
        data->InitItemEditing(0);  // as an editor does
        data->Edit();
      },
  };
  for (const auto& begin : ways) {
    begin();
    data->SetValue(1, 0, "y");
    data->SetValue(1, 1, 7);
    data->Cancel();
    EXPECT_EQ(Names(), "abcd");
    EXPECT_EQ(data->GetValue(1, 1), 2);
  }
}

TEST_F(EditingTest, CancelBringsBackWhatAHandlerSetsForAnotherValue) {
  view->On("OnRecord1/0", [&] { data->SetValue(1, 1, 12); });
  data->SetEditValue(0, "x", TcxEditValueSource::Text);
  EXPECT_EQ(data->GetValue(1, 1), 12);
  data->Updating([&] { data->Cancel(); });
  EXPECT_EQ(Names(), "abcd");
  EXPECT_EQ(data->GetValue(1, 1), 2);
  EXPECT_FALSE(data->IsEditing());
  // A mark that any change of the record gets.
  view->On("OnRecord1/-1", [&] { data->SetValue(1, 1, 12); });
  data->SetEditValue(0, "x", TcxEditValueSource::Text);
  data->Cancel();
  EXPECT_EQ(data->GetValue(1, 1), 2);
  // But what it has worked out since, for a value of its own, follows those that are back.
  view->On("OnRecord1/0", [&] { data->SetValue(1, 1, data->GetValue(1, 0) == "b" ? 2 : 12); });
  data->SetEditValue(0, "x", TcxEditValueSource::Text);
  data->SetValue(1, 1, 24);
  data->Cancel();
  EXPECT_EQ(data->GetValue(1, 1), 2);
  // Who types there while a handler lets him has begun anew.
  view->On("OnRecord1/0", [&] { data->SetEditValue(1, 12, TcxEditValueSource::Text); });
  data->SetEditValue(0, "x", TcxEditValueSource::Text);
  data->Cancel();
  EXPECT_EQ(Names(), "abcd");
  EXPECT_EQ(data->GetValue(1, 1), 12);
}

TEST_F(EditingTest, ARecordIsToldWhereAHandlerHasMovedIt) {
  data->SetEditValue(0, "x", TcxEditValueSource::Text);
  view->On("OnRecord1/0", [&] { data->InsertRecord(0); });
  view->Take();
  data->Cancel();
  const std::string log = view->Take();
  EXPECT_NE(log.find("OnRecord2/-1"), log.npos) << log;
}

TEST_F(EditingTest, AnEmptyTextIsNull) {
  data->SetEditValue(0, "", TcxEditValueSource::Text);
  EXPECT_TRUE(data->GetEditValue(0).IsNull());
  data->SetEditValue(0, "", TcxEditValueSource::Value);
  EXPECT_EQ(data->GetEditValue(0), "");
  // As a file has an empty number. Another text is none.
  data->SetValue(0, 1, "");
  EXPECT_TRUE(data->GetValue(0, 1).IsNull());
  EXPECT_THROW(data->SetValue(0, 1, "x"), EVariantError);
  data->SetValue(0, 0, "");
  EXPECT_FALSE(data->GetValue(0, 0).IsNull());
}

TEST_F(EditingTest, ImmediatePostEndsEachEdit) {
  data->SetOptions(data->Options() + TcxDataControllerOptions{dcoImmediatePost});
  view->Take();
  data->SetEditValue(1, "7", TcxEditValueSource::Text);
  EXPECT_EQ(
      view->Take(),
      "update1 data0,1,1 OnRecord1/1 OnData BeforePost AfterPost data1,-1,1 OnRecord1/-1 OnData ");
  EXPECT_FALSE(data->IsEditing());
  EXPECT_EQ(data->GetValue(1, 1), 7);
  // Who types next would write over the record that was focused before.
  view->On("New4", [&] { data->SetEditValue(1, 5, TcxEditValueSource::Value); });
  data->Append();
  data->SetEditValue(0, "e", TcxEditValueSource::Text);
  EXPECT_EQ(Names(), "abcde");
  EXPECT_FALSE(data->IsEditing());
}

TEST_F(EditingTest, AnEntryThatMovesItsRowIsPostedAsThatIsLeft) {
  data->SetOptions({dcoImmediatePost});
  data->ChangeSorting(0, soAscending);
  data->SetEditValue(1, 7, TcxEditValueSource::Text);
  EXPECT_FALSE(data->IsEditing()) << "it stays where it is";
  data->SetEditValue(0, "x", TcxEditValueSource::Text);
  data->SetEditValue(1, 8, TcxEditValueSource::Text);
  EXPECT_EQ(data->GetFocusedRowIndex(), 1);
  data->SetFocusedRowIndex(2);
  EXPECT_EQ(data->GetRowIndexByRecordIndex(1, false), 3);
}

TEST_F(EditingTest, AHandlerThatRaisesLeavesTheRecordInEditing) {
  data->SetEditValue(0, "x", TcxEditValueSource::Text);
  view->On("BeforePost", [] { throw EConvertError("no"); });
  EXPECT_THROW(data->Post(), EConvertError);
  EXPECT_TRUE(data->GetEditState().Has(desEditing));
  EXPECT_EQ(data->UpdateCount(), 0);
  EXPECT_THROW(data->SetFocusedRowIndex(3), EConvertError);
  EXPECT_EQ(data->GetFocusedRowIndex(), 1);
  view->On("", nullptr);
  data->SetFocusedRowIndex(3);
  EXPECT_EQ(data->GetFocusedRowIndex(), 3);
  EXPECT_FALSE(data->IsEditing());
}

// What is typed next would stand in the row beside it, and be stored here.
TEST_F(EditingTest, ANewRecordIsChosenThoughAHandlerFails) {
  for (const char* event : {"New1", "OnData"}) {
    view->On(event, [] { throw EConvertError("no"); });
    EXPECT_THROW(data->Insert(), EConvertError);
    EXPECT_EQ(data->GetFocusedRecordIndex(), data->GetEditingRecordIndex()) << event;
    view->On("", nullptr);
    data->Cancel();
    EXPECT_EQ(Names(), "abcd");
  }
}

TEST_F(EditingTest, AnUntouchedNewRecordIsTakenBack) {
  data->Append();
  EXPECT_EQ(view->Take(),
            "BeforeInsert New4 data2,-1,-1 OnData record1>1 row1>4 record1>4 AfterInsert ");
  EXPECT_EQ(data->GetEditState(), Set<TcxDataEditState>{desInserting});
  data->Post();
  EXPECT_EQ(Names(), "abcd");
  const std::string log = view->Take();
  EXPECT_TRUE(log.starts_with("BeforeCancel AfterCancel ")) << log;
  EXPECT_EQ(log.find("Post"), log.npos);
  data->Append();
  data->Post(true);
  EXPECT_EQ(Names(), "abcd_");
}

TEST_F(EditingTest, ANewRecordKeepsWhatIsSetInIt) {
  const auto add = [&](const char* name) {
    data->Append();
    data->SetValue(data->GetFocusedRecordIndex(), 0, name);
  };
  add("e");
  data->Post();
  EXPECT_EQ(Names(), "abcde");
  for (const char* name : {"f", "g", "h"}) add(name);
  data->SetFocusedRowIndex(0);
  EXPECT_EQ(Names(), "abcdefgh");
  // Its first values alone don't keep it.
  for (const char* event : {"New8", "AfterInsert"}) {
    view->On(event, [&] { data->SetValue(8, 0, "i"); });
    data->Append();
    EXPECT_EQ(Names(), "abcdefghi") << event;
    data->SetFocusedRowIndex(0);
    EXPECT_EQ(Names(), "abcdefgh") << event;
  }
}

// A dialog that comes with it.
TEST_F(EditingTest, WhatIsEnteredInANewRecordAsItComesIsTold) {
  view->On("AfterInsert", [&] {
    data->Updating([&] {
      data->SetEditValue(0, "e", TcxEditValueSource::Value);
      data->SetEditValue(1, 5, TcxEditValueSource::Value);
    });
  });
  data->Append();
  const std::string log = view->Take();
  EXPECT_NE(log.find("OnRecord4/0 OnRecord4/1 "), log.npos) << log;
  // In an update of the program's own, once the record is there with all that it gets.
  view->On("New5", [&] { data->SetEditValue(1, 5, TcxEditValueSource::Value); });
  view->Take();
  data->Updating([&] {
    data->Append();
    data->SetValue(5, 1, 7);
    data->Post();
  });
  const std::string inUpdate = view->Take();
  EXPECT_GT(inUpdate.find("OnRecord5/1"), inUpdate.find("AfterInsert")) << inUpdate;
}

TEST_F(EditingTest, TheFocusGoesWhereItWasSentThoughAnUntouchedNewRecordGoes) {
  data->Insert();
  EXPECT_EQ(Rows(), "abcd");
  data->SetFocusedRowIndex(3);
  EXPECT_EQ(Names(), "abcd");
  EXPECT_EQ(data->GetValue(data->GetFocusedRecordIndex(), 0), "c");
}

TEST_F(EditingTest, InsertTakesThePlaceOfTheFocusedRecord) {
  data->Insert();
  EXPECT_EQ(data->GetFocusedRecordIndex(), 1);
  EXPECT_EQ(Names(), "a_bcd");
  EXPECT_EQ(data->Provider().BeforeRecordMarker(), 2);
  data->SetEditValue(0, "n", TcxEditValueSource::Text);
  data->Post();
  EXPECT_EQ(Names(), "anbcd");
}

// While a program adds others.
TEST_F(EditingTest, ANewRecordStaysInPlaceInAFilteredList) {
  Fill("a1 b9 c1");
  data->Filter().AddItem(nullptr, data->GetItem(1), ckLess, "5", 5);
  data->Filter().SetActive(true);
  data->Append();
  data->SetEditValue(0, "n", TcxEditValueSource::Text);
  const int added = data->AppendRecord();
  data->SetValue(added, 0, "x");
  data->SetValue(added, 1, 2);
  EXPECT_EQ(Rows(), "acnx");
  data->SetEditValue(1, 2, TcxEditValueSource::Text);
  EXPECT_EQ(Rows(), "acnx");
  data->Post();
  EXPECT_EQ(Rows(), "acnx");
}

TEST_F(EditingTest, TheEditedRecordStaysInPlaceUntilItIsPosted) {
  data->ChangeSorting(0, soAscending);
  data->SetEditValue(0, "z", TcxEditValueSource::Text);
  EXPECT_EQ(Rows(), "azcd");
  data->Post();
  EXPECT_EQ(Rows(), "acdz");
  EXPECT_EQ(data->GetFocusedRowIndex(), 3);
  data->SetEditValue(0, "b", TcxEditValueSource::Text);
  EXPECT_EQ(Rows(), "acdb");
  data->Cancel();
  EXPECT_EQ(Rows(), "acdz");
  data->Append();
  data->SetEditValue(0, "a", TcxEditValueSource::Text);
  EXPECT_EQ(Rows(), "acdza");
  data->Post();
  EXPECT_EQ(Rows(), "aacdz");
}

TEST_F(EditingTest, RecordsThatComeAndGoDontDisturbTheEdit) {
  data->SetFocusedRowIndex(2);
  data->SetEditValue(0, "x", TcxEditValueSource::Text);
  data->InsertRecord(0);
  EXPECT_EQ(data->GetEditingRecordIndex(), 3);
  data->DeleteRecord(1);
  data->DeleteRecord(0);
  EXPECT_EQ(data->GetEditingRecordIndex(), 1);
  data->Cancel();
  EXPECT_EQ(Names(), "bcd");
  data->Edit();
  data->DeleteRecord(1);
  EXPECT_FALSE(data->IsEditing());
}

TEST_F(EditingTest, DeletingFocusesTheRowThatTakesThePlace) {
  data->DeleteFocused();
  EXPECT_EQ(Names(), "acd");
  EXPECT_EQ(view->Take(), "BeforeDelete1 AfterDelete data3,-1,-1 OnData record-1>1 ");
  EXPECT_EQ(data->GetFocusedRecordIndex(), 1);
  data->GotoLast();
  data->DeleteFocused();
  EXPECT_EQ(data->GetFocusedRecordIndex(), 1);
  data->DeleteFocused();
  data->DeleteFocused();
  EXPECT_EQ(data->GetRecordCount(), 0);
  EXPECT_EQ(data->GetFocusedRowIndex(), -1);
  data->DeleteFocused();
}

TEST_F(EditingTest, TheSelectionIsDeletedAndNothingElse) {
  Fill("a b c d e f");
  data->SetMultiSelect(true);
  data->SetFocusedRowIndex(2);
  for (const int row : {1, 2, 4}) data->ChangeRowSelection(row, true);
  data->DeleteRecord(0);
  data->InsertRecord(2);
  data->DeleteSelection();
  EXPECT_EQ(Names(), "_df");
  EXPECT_EQ(data->GetSelectedCount(), 0);
  EXPECT_GE(data->GetFocusedRowIndex(), 0);
}

TEST_F(EditingTest, TheRowForNewRecordsKeepsItsValuesApart) {
  data->SetUseNewItemRowForEditing(true);
  data->SetNewItemRowFocused(true);
  EXPECT_EQ(data->GetFocusedRowIndex(), -1);
  EXPECT_TRUE(data->GetEditValue(0).IsNull());
  view->Take();
  data->SetEditValue(0, "n", TcxEditValueSource::Text);
  EXPECT_EQ(view->Take(), "BeforeInsert New-1 AfterInsert data0,0,-1 OnRecord-1/0 OnData ");
  EXPECT_EQ(Names(), "abcd");
  EXPECT_EQ(data->GetValue(data->GetNewItemRecordIndex(), 0), "n");
  data->Post();
  EXPECT_EQ(Names(), "abcdn");
  EXPECT_TRUE(data->GetValue(data->GetNewItemRecordIndex(), 0).IsNull());
  data->SetEditValue(0, "m", TcxEditValueSource::Text);
  data->SetFocusedRowIndex(0);
  EXPECT_EQ(Names(), "abcdnm");
  EXPECT_FALSE(data->IsNewItemRowFocused());
  // The copy of another edit takes another internal record.
  data->SetEditValue(0, "x", TcxEditValueSource::Text);
  EXPECT_TRUE(data->GetValue(data->GetNewItemRecordIndex(), 0).IsNull());
  data->Cancel();
  EXPECT_EQ(Names(), "abcdnm");
}

// Every place at which a handler can run.
TEST_F(EditingTest, AHandlerMayFreeTheController) {
  Free(data);
  view->DestroyComponents();
  const struct {
    const char* when;
    std::function<void(TTestController*)> action;
  } cases[] = {
      {"BeforeInsert", [](auto* d) { d->Append(); }},
      {"New4", [](auto* d) { d->Append(); }},
      {"AfterInsert", [](auto* d) { d->Append(); }},
      {"data2,-1,-1", [](auto* d) { d->AppendRecord(); }},
      {"OnData", [](auto* d) { d->SetValue(0, 0, "x"); }},
      {"OnRecord0/0", [](auto* d) { d->SetValue(0, 0, "x"); }},
      {"BeforePost",
       [](auto* d) {
         d->SetEditValue(0, "x", TcxEditValueSource::Text);
         d->Post();
       }},
      {"AfterPost",
       [](auto* d) {
         d->SetEditValue(0, "x", TcxEditValueSource::Text);
         d->Post();
       }},
      {"BeforePost",
       [](auto* d) {
         d->SetEditValue(0, "x", TcxEditValueSource::Text);
         d->SetFocusedRowIndex(3);
       }},
      {"AfterPost",
       [](auto* d) {
         d->SetEditValue(0, "x", TcxEditValueSource::Text);
         d->ChangeSorting(0, soAscending);
       }},
      {"BeforeCancel",
       [](auto* d) {
         d->Edit();
         d->Cancel();
       }},
      {"AfterCancel",
       [](auto* d) {
         d->Edit();
         d->Cancel();
       }},
      {"BeforeDelete1", [](auto* d) { d->DeleteFocused(); }},
      {"AfterDelete", [](auto* d) { d->DeleteFocused(); }},
      {"data3,-1,-1", [](auto* d) { d->DeleteFocused(); }},
      {"row1>2", [](auto* d) { d->SetFocusedRowIndex(2); }},
      {"record1>2", [](auto* d) { d->SetFocusedRowIndex(2); }},
      {"layout", [](auto* d) { d->ChangeSorting(0, soDescending); }},
      {"OnSorting", [](auto* d) { d->ChangeSorting(0, soDescending); }},
      {"grouping", [](auto* d) { d->Groups().ChangeItemGroupIndex(0, 0); }},
      {"OnGrouping", [](auto* d) { d->Groups().ChangeItemGroupIndex(0, 0); }},
      {"search", [](auto* d) { d->Search().Locate(0, "c"); }},
      {"record1>2", [](auto* d) { d->Search().Locate(0, "c"); }},
      {"bookmark", [](auto* d) { d->SetBookmark(); }},
      {"bookmark",
       [](auto* d) {
         d->Updating([&] {
           d->SetBookmark();
           d->DeleteRecord(1);
         });
       }},
      {"layout",
       [](auto* d) {
         d->Summary().FooterSummaryItems()->AddSummaryItem(d->GetItem(1), spFooter, "", skSum);
       }},
      {"layout",
       [](auto* d) {
         d->Updating([&] {
           d->ChangeSorting(0, soAscending);
           d->RemoveItem(d->GetItem(0));
         });
       }},
      {"selection",
       [](auto* d) {
         d->SetMultiSelect(true);
         d->SelectAll();
       }},
      {"data4,-1,-1",
       [](auto* d) {
         const auto stream = MakeOwned<TMemoryStream>();
         d->SaveDataToStream(stream.get());
         stream->SetPosition(0);
         d->LoadDataFromStream(stream.get());
       }},
      {"data4,-1,-1",
       [](auto* d) {
         d->Filter().BeginUpdate();
         d->Filter().AddItem(nullptr, d->GetItem(0), ckEqual, "a", "a");
         d->Filter().SetActive(true);
         d->Filter().EndUpdate();
       }},
  };
  for (const auto& c : cases) {
    view->On("", nullptr);
    Make();
    Fill("a1 b2 c3 d4");
    data->SetFocusedRowIndex(1);
    ListenToEvents();
    view->On(c.when, [this] { Free(data); });
    c.action(data);
    EXPECT_EQ(data, nullptr) << c.when;
    Free(data);
    view->DestroyComponents();
  }
}

}  // namespace
