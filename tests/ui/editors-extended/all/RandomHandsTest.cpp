#include "RandomHandsTest.h"
#include "Seeds.h"
#include "TEditDiary.h"

// Anything that hands, commands and handlers can do, in any order. ROUNDS=n tries more of
// it, ONLY=text some kinds.

namespace {

// An editor that may not change does not.
TEST_P(RandomHandsTest, WhatIsRefusedChangesNothing) {
  ForAll([&](TcxCustomEdit* edit, TWinControl* next, const Sample& sample, int round) {
    if (round % 2 == 0)
      edit->OwnProperties()->SetReadOnly(true);
    else
      edit->OnEditing = TcxEditEditingEvent::Of<&TRefuser::Editing>(refuser.get());
    const std::string resting = edit->GetDisplayText();
    edit->SetFocus();
    const std::string active = edit->GetDisplayText();
    std::string log = round % 2 == 0 ? "read-only: " : "refused: ";
    for (int step = 0; step < 60; ++step) {
      SetClipboardText(random_(2) ? "V" : "7");
      log += Act(edit, next) + " ";
      ASSERT_EQ(edit->EditValue(), sample.value) << log;
      ASSERT_EQ(edit->GetDisplayText(), edit->Focused() ? active : resting) << log;
      ASSERT_FALSE(edit->ModifiedAfterEnter()) << log;
    }
    next->SetFocus();
    ASSERT_TRUE(next->Focused()) << log;
    ASSERT_EQ(edit->EditValue(), sample.value) << log;
  });
}

// What is shown afterwards is the value.
TEST_P(RandomHandsTest, HandlersMayDoAnythingAtAnyTime) {
  expectErrors = true;
  const auto diary = MakeOwned<TEditDiary>();
  ForAll([&](TcxCustomEdit* made, TWinControl* next, const Sample& sample, int) {
    const ObjectLink edit(made);
    const ObjectLink form(made->Owner());
    std::string log;
    int depth = 0;
    const auto interfere = [&] {
      switch (random_(14)) {
        case 0:
          log += "(free) ";
          return (void)Free(made);
        case 1:
          log += "(form) ";
          return FreeForms();
        case 2:
        case 3:
          log += "(raise) ";
          throw Exception("No");
        case 4:
          log += "(set) ";
          return edit->SetEditValue(sample.value);
        case 5:
          log += "(clear) ";
          return edit->Clear();
        case 6:
          log += "(leave) ";
          return next->SetFocus();
        case 7:
          log += "(come) ";
          return edit->CanFocus() ? edit->SetFocus() : void();
        case 8:
          log += "(hide) ";
          return edit->SetVisible(!edit->Visible());
        case 9:
          log += "(disable) ";
          return edit->SetEnabled(!edit->Enabled());
        case 10:
          log += "(read-only) ";
          return edit->OwnProperties()->SetReadOnly(!edit->OwnProperties()->ReadOnly());
        case 11:
          log += "(post) ";
          return edit->PostEditValue(true);
        case 12:
          log += "(revert) ";
          return edit->RevertValue();
        default:
          log += "(window) ";
          return edit->SetBiDiMode(edit->BiDiMode() == bdLeftToRight ? bdRightToLeft
                                                                     : bdLeftToRight);
      }
    };
    diary->Follow(made);
    diary->then = [&](const std::string& event) {
      if (!edit || depth > 1 || random_(5) > 0) return;
      log += event;
      const ScopedCount inside(depth);
      interfere();
    };
    made->SetFocus();
    for (int step = 0; edit && step < 60 && !HasFatalFailure(); ++step) {
      SetClipboardText(random_(2) ? "V" : "7");
      // Commands raise at who gave them.
      try {
        if (random_(12) == 0)
          interfere();
        else
          log += Act(made, next) + " ";
      } catch (const Exception&) {
        log += "(raised) ";
      }
      if (edit && !edit->Focused() && !edit->ModifiedAfterEnter()) ExpectValueIsShown(made, log);
    }
    diary->then = nullptr;
    if (!edit) return;
    Press("<esc><esc>");
    if (!edit) return;
    edit->SetEnabled(true);
    edit->SetVisible(true);
    ClickAt(next, 5, 5);
    ASSERT_TRUE(next->Focused()) << log;
    ExpectValueIsShown(made, log);
  });
}

// A column that may not change, or whose editor is refused, keeps its values.
TEST_P(RandomHandsTest, CellsKeepWhatMayNotChange) {
  ActInLoop();
  ForEach([&](ClassRef<TcxCustomEditProperties> properties, const Sample& sample) {
    const int rounds = Rounds(properties, 4);
    for (int round = 0; round < rounds; ++round) {
      TForm* form = MakeForm(400, 300);
      TcxGridTableView* view = MakeTable(form, properties);
      TcxGrid* grid = view->Grid();
      TcxGridDataController* data = view->DataController();
      data->SetRecordCount(3);
      for (int i = 0; i < 3; ++i) data->SetValue(i, 0, sample.value);
      view->Columns(0)->GetProperties()->SetReadOnly(true);
      if (auto* link = Cast<TcxHyperLinkEditProperties>(view->Columns(0)->GetProperties()))
        link->OnStartClick = TNotifyEvent::Of<&TRefuser::Open>(refuser.get());
      grid->SetFocus();
      std::string log;
      for (int step = 0; step < 50; ++step) {
        SetClipboardText(random_(2) ? "V" : "7");
        view->Controller().FocusCell(
            data->GetFocusedRowIndex() < 0 ? 0 : data->GetFocusedRowIndex(), 0);
        TcxCustomEdit* edit = view->Controller().Editing().Edit();
        if (edit && random_(2)) {
          log += Act(edit, grid) + " ";
        } else {
          const char* keys[] = {"<f2>",   "7",     "V",    "<enter>", "<up>",
                                "<down>", "<esc>", "<^v>", "< >"};
          const int key = random_(std::size(keys) + 1);
          if (key == std::size(keys))
            ClickAt(grid, 20 + random_(60), 25 + random_(60));
          else
            Press(keys[key]);
          log += key == std::size(keys) ? "cell " : std::string(keys[key]) + " ";
        }
        for (int i = 0; i < 3; ++i) ASSERT_EQ(data->GetValue(i, 0), sample.value) << log;
      }
      Free(form);
    }
  });
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomHandsTest, Seeds(1));

}  // namespace
