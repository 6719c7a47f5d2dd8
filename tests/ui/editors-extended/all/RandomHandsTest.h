#pragma once

#include "Clipboard.h"
#include "EveryEditorTest.h"
#include "MessageLoop.h"
#include "Seeds.h"
#include "ShownPopups.h"
#include "TcxHyperLinkEdit.h"
#include "TcxTextEdit.h"

class TRefuser : public TObject {
  CLASS(TRefuser, TObject)
 public:
  void Editing(TObject*, bool& canEdit) { canEdit = false; }
  void Open(TObject*) {}
};

// Others than the samples, which show little of what lists can do.
inline const std::pair<const char*, Sample> kMore[] = {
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

class RandomHandsTest : public EveryEditorTest, public testing::WithParamInterface<unsigned> {
 protected:
  TPoint AnyPlace(TWinControl* edit) {
    TRect area = edit->ClientRect();
    TWinControl* in = edit;
    if (!ShownPopups().empty() && random_(3) > 0) {
      in = ShownPopups().back().window;
      area = in->ClientRect();
    }
    return in->ClientToScreen(
        {random_(std::max(area.Width(), 1)), random_(std::max(area.Height(), 1))});
  }

  // ROUNDS=100 ONLY=Memo tries one kind for longer.
  static int Rounds(ClassRef<TcxCustomEditProperties> properties, int usual) {
    const char* const only = std::getenv("ONLY");
    if (only && properties.Name().find(only) == std::string::npos) return 0;
    const char* const rounds = std::getenv("ROUNDS");
    return rounds ? atoi(rounds) : usual;
  }

  // Some rounds with each kind.
  template <class F>
  void ForEachSample(int usualRounds, F check) {
    const auto run = [&](ClassRef<TcxCustomEditProperties> properties, const Sample& sample) {
      const int rounds = Rounds(properties, usualRounds);
      for (int round = 0; round < rounds && !HasFatalFailure(); ++round) {
        SCOPED_TRACE(sample.settings);
        check(properties, sample);
      }
    };
    ForEach(run);
    for (const auto& [kind, sample] : kMore)
      run(GetClass("Tcx" + std::string(kind) + "Properties").As<TcxCustomEditProperties>(), sample);
  }

  template <class F>
  void ForAll(F check) {
    ActInLoop();
    int round = 0;
    ForEachSample(6, [&](ClassRef<TcxCustomEditProperties> properties, const Sample& sample) {
      TcxCustomEdit* edit = Make(properties, sample);
      auto* next = New<TcxTextEdit>(edit->Owner());
      next->SetBounds(20, 200, 100, 21);
      next->SetParent(edit->Parent());
      if (auto* link = Cast<TcxHyperLinkEdit>(edit))
        link->Properties()->OnStartClick = TNotifyEvent::Of<&TRefuser::Open>(refuser.get());
      edit->SetEditValue(sample.value);
      check(edit, next, sample, round++);
    });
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
    display().Advance(random_(2) ? 1000 : 10);
    switch (random_(8)) {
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
        display().Wheel(random_(2) ? 120 : -120);
        Application()->ProcessMessages();
        return "wheel";
      case 4: {
        constexpr unsigned messages[] = {WM_CUT, WM_PASTE, WM_CLEAR, WM_UNDO};
        const unsigned message = messages[random_(4)];
        TWinControl* to = edit->InnerControl() && random_(2) ? edit->InnerControl() : edit;
        to->Perform(message, 0, 0);
        return "message " + std::to_string(message);
      }
      case 5: {
        const int command = random_(4);
        if (command == 0) edit->CutToClipboard();
        if (command == 1) edit->PasteFromClipboard();
        if (command == 2) edit->SelectAllText();
        if (command == 3) (random_(4) ? static_cast<TWinControl*>(edit) : next)->SetFocus();
        return "command " + std::to_string(command);
      }
      default: {
        const char* keys = kKeys[random_(std::size(kKeys))];
        Press(keys);
        return keys;
      }
    }
  }

  // Inside of a window that runs a loop of its own there are hands, too.
  void ActInLoop() {
    display().WhenIdle([this] {
      constexpr int keys[] = {VK_ESCAPE, VK_RETURN, VK_TAB, VK_DELETE, VK_DOWN, 'V', VK_F4};
      if (random_(3) == 0 && !ShownPopups().empty())
        display().Click(AnyPlace(ShownPopups().back().window));
      else
        display().TypeKey(keys[random_(std::size(keys))]);
      ActInLoop();
    });
  }

  const Owned<TRefuser> refuser = MakeOwned<TRefuser>();
  Dice random_{GetParam()};
};
