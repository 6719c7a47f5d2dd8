#include <random>

#include "Clipboard.h"
#include "EveryEditorTest.h"
#include "MessageLoop.h"
#include "ShownPopups.h"
#include "TEditDiary.h"
#include "TcxHyperLinkEdit.h"
#include "TcxTextEdit.h"

// Anything that hands, commands and handlers can do, in any order. SEED=n tries other hands,
// ROUNDS=n more of them, ONLY=text some kinds.

namespace {

class TRefuser : public TObject {
  CLASS(TRefuser, TObject)
 public:
  void Editing(TObject*, bool& canEdit) { canEdit = false; }
  void Open(TObject*) {}
};

// Others than the samples, which show little of what lists can do.
const std::pair<const char*, Sample> kMore[] = {
    {"ComboBox",
     {"H", "",
      "Properties.DropDownListStyle = lsFixedList  Properties.Items.Strings = ( \"V\" \"H\" \"7\" )"
      "  Properties.Revertable = True"}},
    {"ComboBox",
     {"H", "",
      "Properties.DropDownListStyle = lsEditFixedList  Properties.ImmediateUpdateText = True"
      "  Properties.Items.Strings = ( \"V\" \"H\" \"7\" )  Properties.ImmediatePost = True"}},
    {"ComboBox",
     {"H", "",
      "Properties.Items.Strings = ( \"V\" \"H\" \"7\" )  Properties.ImmediateDropDown = False"}},
    {"ImageComboBox",
     {1, "",
      "Properties.Revertable = True  Properties.ImmediateUpdateText = True"
      "  Properties.Items = < { Description = \"V\"  Value = 1 } { Description = \"H\"  Value = 2 "
      "} >"}},
    {"MaskEdit", {"12:30", "", "Properties.EditMask = \"00:00;1;_\""}},
    {"SpinEdit", {12, "", "Properties.ImmediatePost = True  Properties.UseCtrlIncrement = True"}},
    {"CurrencyEdit", {1234.5, "", "Properties.UseThousandSeparator = True"}},
};

class RandomHandsTest : public EveryEditorTest {
 protected:
  int Any(int count) { return std::uniform_int_distribution(0, count - 1)(random_); }

  TPoint AnyPlace(TWinControl* edit) {
    TRect area = edit->ClientRect();
    TWinControl* in = edit;
    if (!ShownPopups().empty() && Any(3) > 0) {
      in = ShownPopups().back().window;
      area = in->ClientRect();
    }
    return in->ClientToScreen({Any(std::max(area.Width(), 1)), Any(std::max(area.Height(), 1))});
  }

  // ROUNDS=100 SEED=3 ONLY=Memo tries one kind for longer.
  static int Setting(const char* name, int usual) {
    const char* const value = std::getenv(name);
    return value ? atoi(value) : usual;
  }
  static int Rounds(ClassRef<TcxCustomEditProperties> properties, int usual) {
    const char* const only = std::getenv("ONLY");
    if (only && properties.Name().find(only) == std::string::npos) return 0;
    return Setting("ROUNDS", usual);
  }

  template <class F>
  void ForAll(F check) {
    ActInLoop();
    const auto run = [&](ClassRef<TcxCustomEditProperties> properties, const Sample& sample) {
      const int rounds = Rounds(properties, 6);
      for (int round = 0; round < rounds && !HasFatalFailure(); ++round) {
        SCOPED_TRACE(sample.settings);
        TcxCustomEdit* edit = Make(properties, sample);
        auto* next = New<TcxTextEdit>(edit->Owner());
        next->SetBounds(20, 200, 100, 21);
        next->SetParent(edit->Parent());
        if (auto* link = Cast<TcxHyperLinkEdit>(edit))
          link->Properties()->OnStartClick = TNotifyEvent::Of<&TRefuser::Open>(refuser.get());
        edit->SetEditValue(sample.value);
        check(edit, next, sample, round);
      }
    };
    ForEach(run);
    for (const auto& [kind, sample] : kMore)
      run(GetClass("Tcx" + std::string(kind) + "Properties").As<TcxCustomEditProperties>(), sample);
  }

  static void ExpectValueIsShown(TcxCustomEdit* edit, const std::string& log) {
    const std::string shown = edit->GetDisplayText();
    edit->RefreshDisplayValue();
    ASSERT_EQ(shown, edit->GetDisplayText()) << log;
  }

  // What was done, as a text.
  std::string Act(TcxCustomEdit* edit, TWinControl* next) {
    static constexpr const char* kKeys[] = {
        "v",      "h",       "1",      "7",      ":",      "< >",     "<back>",   "<^back>",
        "<del>",  "<+del>",  "<+ins>", "<home>", "<end>",  "<^home>", "<^end>",   "<pgup>",
        "<pgdn>", "<^pgdn>", "<up>",   "<down>", "<left>", "<right>", "<+end>",   "<+home>",
        "<^a>",   "<^x>",    "<^v>",   "<^z>",   "<f4>",   "<%down>", "<%up>",    "<enter>",
        "<esc>",  "<tab>",   "<+tab>", "<f2>",   "+",      "=",       "<^enter>", "<f4><down>"};
    display().Advance(Any(2) ? 1000 : 10);
    switch (Any(8)) {
      case 0: {
        const TPoint place = AnyPlace(edit);
        ClickAt(place);
        return "click";
      }
      case 1:
        display().DoubleClick(AnyPlace(edit));
        Application()->ProcessMessages();
        return "double";
      case 2: {
        const TPoint from = AnyPlace(edit);
        Drag(from, AnyPlace(edit));
        return "drag";
      }
      case 3:
        display().MoveMouse(AnyPlace(edit));
        display().Wheel(Any(2) ? 120 : -120);
        Application()->ProcessMessages();
        return "wheel";
      case 4: {
        constexpr unsigned messages[] = {WM_CUT, WM_PASTE, WM_CLEAR, WM_UNDO};
        const unsigned message = messages[Any(4)];
        TWinControl* to = edit->InnerControl() && Any(2) ? edit->InnerControl() : edit;
        to->Perform(message, 0, 0);
        return "message " + std::to_string(message);
      }
      case 5: {
        const int command = Any(4);
        if (command == 0) edit->CutToClipboard();
        if (command == 1) edit->PasteFromClipboard();
        if (command == 2) edit->SelectAllText();
        if (command == 3) (Any(4) ? static_cast<TWinControl*>(edit) : next)->SetFocus();
        return "command " + std::to_string(command);
      }
      default: {
        const char* keys = kKeys[Any(std::size(kKeys))];
        Press(keys);
        return keys;
      }
    }
  }

  // Inside of a window that runs a loop of its own there are hands, too.
  void ActInLoop() {
    display().WhenIdle([this] {
      constexpr int keys[] = {VK_ESCAPE, VK_RETURN, VK_TAB, VK_DELETE, VK_DOWN, 'V', VK_F4};
      if (Any(3) == 0 && !ShownPopups().empty())
        display().Click(AnyPlace(ShownPopups().back().window));
      else
        display().TypeKey(keys[Any(std::size(keys))]);
      ActInLoop();
    });
  }

  const Owned<TRefuser> refuser = MakeOwned<TRefuser>();
  std::mt19937 random_{static_cast<unsigned>(Setting("SEED", 7))};
};

// An editor that may not change does not.
TEST_F(RandomHandsTest, WhatIsRefusedChangesNothing) {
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
      SetClipboardText(Any(2) ? "V" : "7");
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
TEST_F(RandomHandsTest, HandlersMayDoAnythingAtAnyTime) {
  expectErrors = true;
  const auto diary = MakeOwned<TEditDiary>();
  ForAll([&](TcxCustomEdit* made, TWinControl* next, const Sample& sample, int) {
    const ObjectLink edit(made);
    const ObjectLink form(made->Owner());
    std::string log;
    int depth = 0;
    const auto interfere = [&] {
      switch (Any(14)) {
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
      if (!edit || depth > 1 || Any(5) > 0) return;
      log += event;
      const ScopedCount inside(depth);
      interfere();
    };
    made->SetFocus();
    for (int step = 0; edit && step < 60 && !HasFatalFailure(); ++step) {
      SetClipboardText(Any(2) ? "V" : "7");
      // Commands raise at who gave them.
      try {
        if (Any(12) == 0)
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
TEST_F(RandomHandsTest, CellsKeepWhatMayNotChange) {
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
        SetClipboardText(Any(2) ? "V" : "7");
        view->Controller().FocusCell(
            data->GetFocusedRowIndex() < 0 ? 0 : data->GetFocusedRowIndex(), 0);
        TcxCustomEdit* edit = view->Controller().Editing().Edit();
        if (edit && Any(2)) {
          log += Act(edit, grid) + " ";
        } else {
          const char* keys[] = {"<f2>",   "7",     "V",    "<enter>", "<up>",
                                "<down>", "<esc>", "<^v>", "< >"};
          const int key = Any(std::size(keys) + 1);
          if (key == std::size(keys))
            ClickAt(grid, 20 + Any(60), 25 + Any(60));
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

}  // namespace
