#include "ExtendedEditorsTest.h"
#include "FormText.h"
#include "GridUnits.h"
#include "Published.h"
#include "cxGrid.h"

namespace {

class TOrderForm : public TForm {
  PUBLISHED_CLASS(TOrderForm, TForm)
 public:
  void Fill(TObject*) {
    if (FocusesTable) Table->SetFocus();
    Lines->DataController()->Updating([this] {
      Lines->DataController()->SetRecordCount(0);
      Lines->DataController()->SetValue(Lines->DataController()->AppendRecord(), 0, "Hammer");
    });
  }
  void Store(TObject*, TCloseAction&) {
    Lines->FinishEditing();
    Stored = Rows();
  }
  std::string Rows() const {
    std::string rows;
    for (int i = 0; i < Lines->DataController()->GetRecordCount(); ++i)
      rows += Lines->DataController()->GetDisplayText(i, 0) + "," +
              Lines->DataController()->GetDisplayText(i, 1) + ";";
    return rows;
  }

  TcxGrid* Table = nullptr;
  TcxGridTableView* Lines = nullptr;
  bool FocusesTable = false;
  std::string Stored;
};

std::span<const Published> TOrderForm::PublishedItems() {
  static constexpr Published items[] = {FIELD(Table), FIELD(Lines), METHOD(Fill), METHOD(Store)};
  return items;
}

class ClosedWindowTest : public ExtendedEditorsTest {
 protected:
  TOrderForm* Make(const std::string& settings) {
    auto* form = New<TOrderForm>(Application());
    ReadForm("Order: TOrderForm { ClientWidth = 300  ClientHeight = 200  ActiveControl = Table  " +
                 settings + R"(
      Table: TcxGrid { Align = alClient
        Lines: TcxGridTableView {
          Article: TcxGridColumn { }
          Day: TcxGridColumn { DataBinding.ValueType = "DateTime" }
        }
        Level: TcxGridLevel { GridView = Lines }
      } })",
             form);
    return form;
  }
  const UnitRun units{GridUnits()};
};

TEST_F(ClosedWindowTest, WhatWasGivenUpDoesNotComeBack) {
  MakeForm(300, 200);
  for (const bool focuses : {false, true})
    for (const bool appends : {false, true})
      for (const char* typed : {"Saw", "Saw<tab>"}) {
        SCOPED_TRACE(std::string(typed) + (appends ? ", new row" : "") + (focuses ? ", SetFocus" : ""));
        TOrderForm* const form = Make("OnShow = Fill");
        form->FocusesTable = focuses;
        display().WhenIdle([&] {
          if (appends) form->Lines->DataController()->Append();
          Press(typed);
        });
        display().WhenIdle([&] { form->Close(); });
        EXPECT_EQ(form->ShowModal(), mrCancel);
        display().WhenIdle([&] { form->SetModalResult(mrOk); });
        EXPECT_EQ(form->ShowModal(), mrOk);
        EXPECT_EQ(form->Rows(), "Hammer,;");
        Free(form);
      }
}

TEST_F(ClosedWindowTest, ALogoutStoresAllButWhatIsRefused) {
  TOrderForm* const form = Make("OnClose = Store");
  form->Show();
  form->Fill(nullptr);
  form->Lines->DataController()->SetFocusedRecordIndex(0);
  Press("Saw<tab>12/3x");
  form->EndSession();
  EXPECT_EQ(form->Stored, "Saw,;");
  Free(form);
}

// Nobody has left the cell.
TEST_F(ClosedWindowTest, WhoGivesTheTableTheKeyboardGoesOnInTheOpenCell) {
  TOrderForm* const form = Make("");
  form->Fill(nullptr);
  form->Show();
  Press("Saw<f2>");
  form->Hide();
  form->Show();
  form->Table->SetFocus();
  Press("<end>s<enter>");
  EXPECT_EQ(form->Rows(), "Saws,;");
  Free(form);
}

}  // namespace
