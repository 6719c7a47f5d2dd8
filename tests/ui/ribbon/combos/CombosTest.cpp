#include "BarStrings.h"
#include "BarsTest.h"
#include "FormatSettings.h"
#include "Guards.h"
#include "ResourceStrings.h"
#include "RibbonUnits.h"
#include "TButton.h"
#include "TCustomEdit.h"
#include "TCustomTreeView.h"
#include "TImageList.h"
#include "TListBox.h"
#include "TMenuItem.h"
#include "TScreen.h"
#include "TStrings.h"
#include "TcxButton.h"
#include "TdxBarColorCombo.h"
#include "TdxBarDateCombo.h"
#include "TdxBarFontNameCombo.h"
#include "TdxBarImageCombo.h"
#include "TdxBarTreeViewCombo.h"

namespace {

class CombosTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    bar = AddBar("Fields");
    other = New<TEdit>(form);
    other->SetBounds(10, 250, 100, 21);
    other->SetParent(form);
    other->SetFocus();
  }
  const UnitList& Units() override { return RibbonUnits(); }
  template <class Combo>
  Combo* AddCombo() {
    Combo* combo = Add<Combo>(bar, "Combo");
    combo->SetWidth(150);
    Application()->ProcessMessages();
    return combo;
  }
  // Its drop-down button.
  void Open(TCustomdxBarCombo* combo) {
    const TRect rect = ControlOf(combo)->Part(epButton);
    ClickAt(ControlOf(combo)->Parent()->ClientToScreen(
        {(rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2}));
  }
  bool IsOpen(TdxBarItem* combo) { return ControlOf(combo)->IsDroppedDown(); }
  // In the dialog that the next call opens.
  template <class F>
  void InDialog(F act) {
    display().WhenIdle([this, act] {
      TCustomForm* dialog = Screen()->ActiveForm();
      ASSERT_NE(dialog, form);
      act(dialog);
    });
  }
  template <class T>
  static T* Find(TWinControl* parent) {
    for (int i = 0; i < parent->ControlCount(); ++i)
      if (T* found = Cast<T>(parent->Controls(i))) return found;
    return nullptr;
  }

  TdxBar* bar = nullptr;
  TEdit* other = nullptr;
};

TEST_F(CombosTest, APictureWithoutATextThatACommandSetsStays) {
  auto* combo = AddCombo<TdxBarImageCombo>();
  for (int i = 0; i < 3; ++i) combo->Items()->Add("");
  TdxBarButton* reset = AddCommand(bar, "Reset");
  reset->SetShortCut(ShortCut(VK_F9, {}));
  reset->OnClick = Do([&](TObject*) { combo->SetItemIndex(0); });
  combo->SetItemIndex(0);
  combo->FocusControl(true);
  Press("<down><down><f9>");
  other->SetFocus();
  EXPECT_EQ(combo->ItemIndex(), 0);
}

// --- Colours ---

TEST_F(CombosTest, AColorHasItsEntry) {
  auto* combo = AddCombo<TdxBarColorCombo>();
  int changes = 0;
  combo->OnChange = Do([&](TObject*) { ++changes; });
  combo->SetColor(clRed);
  EXPECT_EQ(combo->Text(), "Red");
  EXPECT_EQ(changes, 1);
  combo->SetShowAutoColor(true);
  EXPECT_EQ(combo->ItemIndex(), 10);
  EXPECT_EQ(combo->DropDownCount, 17);
  combo->SetAutoColor(clRed);
  EXPECT_EQ(combo->ItemIndex(), 0) << "the automatic one comes first";
  combo->SetColor(0x123456);
  EXPECT_EQ(combo->ItemIndex(), -1);
  EXPECT_EQ(combo->Color(), 0x123456);
  combo->TranslationChanged();
  EXPECT_EQ(combo->Color(), 0x123456);
  combo->SetItemIndex(3);
  EXPECT_EQ(combo->Color(), 0x008000);
}

TEST_F(CombosTest, AColorIsChosenFromListAndDialog) {
  auto* combo = AddCombo<TdxBarColorCombo>();
  Open(combo);
  ASSERT_TRUE(IsOpen(combo));
  Press("<down><down><enter>");
  EXPECT_EQ(combo->Text(), "Green");
  combo->SetShowCustomColorButton(true);
  const TRect rect = ControlOf(combo)->Part(epSecondButton);
  ASSERT_FALSE(rect.IsEmpty());
  InDialog([this](TCustomForm*) { Press("<esc>"); });
  ClickAt(ControlOf(combo)->Parent()->ClientToScreen({rect.Left + 3, rect.Top + 5}));
  EXPECT_EQ(combo->Text(), "Green");
  InDialog([this](TCustomForm*) { Press("<right><enter>"); });
  ClickAt(ControlOf(combo)->Parent()->ClientToScreen({rect.Left + 3, rect.Top + 5}));
  EXPECT_NE(combo->Color(), 0x008000);
  EXPECT_TRUE(other->Focused());
}

// --- Fonts ---

TEST_F(CombosTest, ATypedFontBecomesTheInstalledOne) {
  auto* combo = AddCombo<TdxBarFontNameCombo>();
  combo->SetShowEditor(true);
  const auto typed = [&](const char* name) {
    Click(combo);
    Press(name);
    Press("<enter>");
    return combo->Text();
  };
  EXPECT_EQ(typed("carlito"), "Carlito");
  EXPECT_EQ(typed("No such font"), "Carlito");
  EXPECT_EQ(typed("dejavu sans m"), "DejaVu Sans Mono");
  // The next text's, which this computer doesn't have.
  Click(combo);
  combo->SetText("Elsewhere Sans");
  EXPECT_EQ(combo->Text(), "Elsewhere Sans");
}

TEST_F(CombosTest, TheMarkOfAFontIsSeenOnTheSelectedRow) {
  auto* combo = AddCombo<TdxBarFontNameCombo>();
  combo->SetText("Carlito");
  Open(combo);
  auto* list = Cast<TCustomListBox>(FindControl(combo->GetDropDownWindow()));
  const TRect row = list->ItemRect(list->ItemIndex());
  const TPoint corner = list->ClientToScreen({row.Left, row.Top});
  int light = 0;
  for (int y = 0; y < row.Height(); ++y)
    for (int x = 0; x < 12; ++x)
      light += (display().PixelAt({corner.X + x, corner.Y + y}) & 0xFF0000) > 0xE00000;
  EXPECT_GT(light, 15);
}

// --- Dates ---

class DateComboTest : public CombosTest {
 protected:
  void SetUp() override {
    CombosTest::SetUp();
    combo = AddCombo<TdxBarDateCombo>();
  }
  TdxBarDateCombo* combo = nullptr;
  const TDateTime march5 = EncodeDate(2025, 3, 5);
};

TEST_F(DateComboTest, ItsTextIsADate) {
  EXPECT_EQ(combo->Date(), ::Date());
  combo->SetDate(march5);
  EXPECT_TRUE(combo->Text().starts_with("Wed ")) << combo->Text();
  EXPECT_EQ(combo->DateOnStart(), bdsCustom);
  combo->SetText("Mon " + combo->Text().substr(4));
  EXPECT_EQ(combo->Date(), march5) << "any day's name is left out";
  combo->SetShowDayText(false);
  EXPECT_EQ(combo->Date(), march5);
  EXPECT_FALSE(combo->Text().starts_with("Wed "));
  combo->SetDateOnStart(bdsNullDate);
  EXPECT_EQ(combo->Text(), "");
}

// An export writes dates in its own way, with the text standing as it was.
TEST_F(DateComboTest, AnotherFormatChangesNoDate) {
  const ScopedValue settings(FormatSettings(), LocaleFormatSettings());
  combo->SetDate(march5);
  FormatSettings().ShortDateFormat = "dd.mm.yy";
  FormatSettings().DateSeparator = '.';
  EXPECT_EQ(combo->Date(), march5);
  const TDateTime longAgo = EncodeDate(1949, 12, 31);
  combo->SetDate(longAgo);
  EXPECT_EQ(combo->Date(), longAgo) << combo->Text();
  // For people the text follows. It is the same date: nobody is told.
  combo->OnChange = Do([&](TObject*) { ADD_FAILURE(); });
  FormatSettings().ShortDateFormat = "yyyy/mm/dd";
  ResourceStringsRepositoryInstance()->TellTranslationChanged();
  EXPECT_EQ(combo->Text(), "Sat 1949.12.31");
  combo->FocusControl();
  Press("1949.3.5");
  FormatSettings().ShortDateFormat = "dd/mm/yyyy";
  ResourceStringsRepositoryInstance()->TellTranslationChanged();
  EXPECT_EQ(combo->CurText(), "Sat 05.03.1949");
}

TEST_F(DateComboTest, BoundsHoldAloneAndSpareTheEmptyDate) {
  combo->SetMinDate(march5);
  EXPECT_EQ(combo->MinDate(), march5);
  combo->SetDate(march5 - 10);
  EXPECT_EQ(combo->Date(), march5);
  combo->SetDate(march5 + 10);
  EXPECT_EQ(combo->Date(), march5 + 10);
  combo->SetMaxDate(march5 + 5);
  EXPECT_EQ(combo->Date(), march5 + 5);
  combo->SetDate(NullDate);
  EXPECT_EQ(combo->Text(), "");
}

TEST_F(DateComboTest, HasRoomForAnyDateUnlessItsWidthIsSet) {
  combo->SetWidth(TdxCustomBarEdit::kDefaultWidth);
  const auto room = [this] { return ControlOf(combo)->Part(epField).Width(); };
  for (const bool showsDay : {true, false}) {
    combo->SetShowDayText(showsDay);
    for (int i = 0; i < 12; ++i) {
      combo->SetDate(EncodeDate(2028, i + 1, 20 + i % 7));
      Application()->ProcessMessages();
      EXPECT_GE(room(), ControlOf(combo)->TextWidth(combo->Text()) + 2) << combo->Text();
    }
  }
  combo->SetWidth(60);
  Application()->ProcessMessages();
  EXPECT_LT(room(), 60);
}

TEST_F(DateComboTest, PlusAndMinusStepOnlyAWholeDate) {
  combo->SetDate(march5);
  Click(combo);
  Press("++-<enter>");
  EXPECT_EQ(combo->Date(), march5 + 1);
  Click(combo);
  Press("2025-3-9<enter>");
  EXPECT_EQ(combo->Date(), march5 + 4) << "they are a part of what is typed";
  combo->SetText("");
  Click(combo);
  Press("+<enter>");
  EXPECT_EQ(combo->Text(), "");
}

TEST_F(DateComboTest, ASlipLeavesTheDate) {
  combo->SetDate(march5);
  for (const char* text : {"12/35/2026", "9:15", "abc"}) {
    Click(combo);
    Press("<^a>");
    Press(text);
    Press("<enter>");
    // It can be put right, or left.
    EXPECT_EQ(combo->CurText(), text);
    EXPECT_NE(combo->GetFocusedLink(), nullptr);
    Press("<enter>");
    EXPECT_TRUE(other->Focused());
    EXPECT_EQ(combo->Date(), march5) << text;
  }
  for (const char* text : {"March 9, 2025", "Sun 3/9/25"}) {
    combo->SetDate(march5);
    Click(combo);
    Press("<^a>");
    Press(text);
    Press("<enter>");
    EXPECT_EQ(combo->Date(), march5 + 4) << text;
  }
}

TEST_F(DateComboTest, ADateIsTypedWhileTheCalendarIsOpen) {
  combo->SetDate(march5);
  Open(combo);
  Press("<^a>3/9/2025<enter>");
  EXPECT_EQ(combo->Date(), march5 + 4);
  EXPECT_FALSE(IsOpen(combo));
}

TEST_F(DateComboTest, StepsEndWithTheCalendar) {
  combo->SetDate(EncodeDate(9999, 12, 31));
  Click(combo);
  Press("+++<enter>");
  EXPECT_EQ(combo->Date(), EncodeDate(9999, 12, 31));
}

TEST_F(DateComboTest, ADayIsPickedInTheCalendar) {
  combo->SetDate(march5);
  Open(combo);
  ASSERT_TRUE(IsOpen(combo));
  Press("<right><down><enter>");
  EXPECT_EQ(combo->Date(), march5 + 8);
  EXPECT_FALSE(IsOpen(combo));
  EXPECT_TRUE(other->Focused());
  Open(combo);
  auto* window = static_cast<TWinControl*>(FindControl(combo->GetDropDownWindow()));
  auto* calendar = Find<TdxBarDateNavigator>(window);
  const TRect days = calendar->Layout().days;
  ClickAt(calendar, days.Left + 3, days.Top + 3);
  EXPECT_EQ(combo->Date(), calendar->FirstVisibleDate());
  EXPECT_FALSE(IsOpen(combo));
}

// Its buttons belong to the bars, not to the editors.
TEST_F(DateComboTest, TheCalendarSpeaksAsTheBars) {
  CurrentResourceStringOverrides() = {.key = ResourceStringOverrides::Key::Record,
                                      .records = {&dxSBAR_DATETODAY, &dxSBAR_DATECLEAR},
                                      .replacements = {"Heute", "Leeren"}};
  Open(combo);
  FreeResourceStringOverrides();
  auto* calendar =
      Find<TdxBarDateNavigator>(static_cast<TWinControl*>(FindControl(combo->GetDropDownWindow())));
  std::string texts;
  TcxButton* clear = nullptr;
  for (int i = 0; i < calendar->ControlCount(); ++i)
    if (auto* button = Cast<TcxButton>(calendar->Controls(i)); button && button->Visible())
      texts += (clear = button)->Caption() + " ";
  EXPECT_EQ(texts, "Heute Leeren ");
  Click(clear);
  EXPECT_EQ(combo->Text(), "");
  EXPECT_FALSE(IsOpen(combo));
}

// A plain click opens the list of months; another one changes nothing.
TEST_F(DateComboTest, AClickOnTheMonthLeavesIt) {
  combo->SetDate(march5);
  Open(combo);
  auto* calendar =
      Find<TdxBarDateNavigator>(static_cast<TWinControl*>(FindControl(combo->GetDropDownWindow())));
  const TDateTime month = calendar->FirstDate();
  const TRect title = calendar->Layout().monthText;
  ClickAt(calendar, (title.Left + title.Right) / 2, (title.Top + title.Bottom) / 2);
  EXPECT_EQ(calendar->FirstDate(), month);
  EXPECT_TRUE(IsOpen(combo));
}

TEST_F(DateComboTest, TheDialogTakesATypedDate) {
  combo->SetDate(march5);
  InDialog([&](TCustomForm* dialog) {
    Find<TEdit>(dialog)->SetText(combo->TextOf(march5 + 2));
    EXPECT_EQ(Find<TdxBarDateNavigator>(dialog)->SelectedDate(), march5 + 2);
    Press("<enter>");
  });
  combo->Click();
  EXPECT_EQ(combo->Date(), march5 + 2);
}

TEST_F(DateComboTest, TheDialogTakesTheDayReachedByKeys) {
  combo->SetDate(march5);
  InDialog([&](TCustomForm*) { Press("<tab><right><down><enter>"); });
  combo->Click();
  EXPECT_EQ(combo->Date(), march5 + 8);
}

TEST_F(DateComboTest, TheDialogEndsWithADayOrKeepsTheDate) {
  combo->SetDate(march5);
  InDialog([&](TCustomForm* dialog) {
    auto* calendar = Find<TdxBarDateNavigator>(dialog);
    const TRect days = calendar->Layout().days;
    display().DoubleClick(calendar->ClientToScreen({days.Right - 3, days.Top + 3}));
  });
  combo->Click();
  EXPECT_EQ(combo->Date(), EncodeDate(2025, 3, 1));
  InDialog([&](TCustomForm* dialog) {
    auto* clear = static_cast<TButton*>(dialog->Controls(dialog->ControlCount() - 1));
    EXPECT_EQ(clear->Caption(), "Clear");
    Click(clear);
    EXPECT_EQ(Find<TEdit>(dialog)->Text(), "");
    Press("<esc>");
  });
  combo->Click();
  EXPECT_EQ(combo->Date(), EncodeDate(2025, 3, 1));
  // In the calendar, too.
  InDialog([&](TCustomForm* dialog) {
    auto* calendar = Find<TdxBarDateNavigator>(dialog);
    const TRect days = calendar->Layout().days;
    ClickAt(calendar->ClientToScreen({days.Right - 3, days.Top + 30}));
    EXPECT_TRUE(calendar->Focused());
    Press("<esc>");
    EXPECT_NE(dialog->ModalResult(), 0);
    dialog->SetModalResult(mrCancel);
  });
  combo->Click();
  EXPECT_EQ(combo->Date(), EncodeDate(2025, 3, 1));
}

// --- Nodes of a tree ---

class TreeComboTest : public CombosTest {
 protected:
  void SetUp() override {
    CombosTest::SetUp();
    combo = AddCombo<TdxBarTreeViewCombo>();
    TTreeNodes* nodes = combo->TreeView()->Items();
    for (const char* family : {"Astra", "Hotbird"}) {
      TTreeNode* node = nodes->Add(nullptr, family);
      for (const char* band : {"Low", "High"}) nodes->AddChild(node, band);
    }
  }
  TTreeNode* Node(int index) { return combo->TreeView()->Items()->Item(index); }
  TdxBarTreeViewCombo* combo = nullptr;
};

TEST_F(TreeComboTest, ItsTextIsANode) {
  combo->SetText("HIGH");
  EXPECT_EQ(combo->SelectedNode(), Node(2)) << "the first with this text";
  combo->SetSelectedNode(Node(5));
  EXPECT_EQ(combo->Text(), "High");
  Node(5)->SetText("Highest");
  EXPECT_EQ(combo->Text(), "Highest");
  Node(5)->Delete();
  EXPECT_EQ(combo->SelectedNode(), nullptr);
  EXPECT_EQ(combo->Text(), "Highest");
  TTreeNode* again = combo->TreeView()->Items()->Add(nullptr, "Highest");
  EXPECT_EQ(combo->SelectedNode(), again) << "the tree is read anew";
  combo->SetDropDownWidth(50);
  EXPECT_EQ(combo->DropDownWidth(), 100);
}

TEST_F(TreeComboTest, ANodeIsChosenByKeysAndMouse) {
  combo->FullExpand = true;
  Open(combo);
  ASSERT_TRUE(IsOpen(combo));
  Press("<down><down><enter>");
  EXPECT_FALSE(IsOpen(combo));
  EXPECT_EQ(combo->SelectedNode(), Node(1)) << combo->Text();
  combo->ChooseByDblClick = false;
  Open(combo);
  const TRect row = combo->TreeView()->NodeRect(Node(5), true);
  ClickAt(combo->TreeView(), row.Left + 5, row.Top + 5);
  EXPECT_FALSE(IsOpen(combo));
  EXPECT_EQ(combo->SelectedNode(), Node(5)) << "not the other one with this text";
  EXPECT_TRUE(other->Focused());
}

TEST_F(TreeComboTest, ALetterOrAnArrowOpensTheTree) {
  for (const std::string& keys : {Node(1)->Text().substr(0, 1), std::string("<down>")}) {
    combo->FocusControl();
    Press(keys);
    EXPECT_TRUE(IsOpen(combo)) << keys;
    Press("<esc><esc>");
  }
}

TEST_F(TreeComboTest, ALetterChoosesAsInAList) {
  combo->FocusControl();
  Press("ho");
  Click(other);
  EXPECT_EQ(combo->Text(), "Hotbird");
}

TEST_F(TreeComboTest, TheWheelEndsWithTheTree) {
  Open(combo);
  MoveTo(Middle(combo->TreeView()));
  for (const int turn : {-120, 120, 120}) {
    display().Wheel(turn);
    Application()->ProcessMessages();
  }
  EXPECT_TRUE(IsOpen(combo));
}

TEST_F(TreeComboTest, ARefusedNodeKeepsItOpen) {
  struct TOwner : TObject {
    void Ask(TdxBarTreeViewCombo*, TTreeNode* node, bool& canSelect) {
      canSelect = !node->HasChildren();
    }
  };
  const auto owner = MakeOwned<TOwner>();
  combo->OnCanSelectNode = TdxBarTreeViewComboCanSelectNodeEvent::Of<&TOwner::Ask>(owner.get());
  Open(combo);
  Press("<down><enter>");
  EXPECT_TRUE(IsOpen(combo));
  EXPECT_EQ(combo->SelectedNode(), nullptr);
  Press("<esc><esc>");
  InDialog([&](TCustomForm* dialog) {
    auto* tree = Find<TdxBarTreeView>(dialog);
    tree->SetSelected(tree->Items()->Item(0));
    Click(Find<TButton>(dialog));
  });
  combo->Click();
  EXPECT_EQ(combo->SelectedNode(), nullptr) << "nor does the dialog's OK choose it";
}

// Not another one with its text, nor one that is refused. By a press elsewhere it doesn't take what
// is only lit.
TEST_F(TreeComboTest, TheFieldIsLeftWithTheNodeThatItShows) {
  struct TOwner : TObject {
    void Ask(TdxBarTreeViewCombo*, TTreeNode* node, bool& canSelect) {
      canSelect = !node->HasChildren();
    }
  };
  const auto owner = MakeOwned<TOwner>();
  combo->OnCanSelectNode = TdxBarTreeViewComboCanSelectNodeEvent::Of<&TOwner::Ask>(owner.get());
  combo->FullExpand = true;
  const struct {
    const char* keys;
    int node;
    bool isOnlyLit = false;
  } kCases[] = {{"<end>", 5, true}, {"<home>", 2}, {"<end><f4><f4>", 5}, {"<end><esc>", 2}};
  const std::function<void()> leaves[] = {[this] { Press("<tab>"); }, [this] { Click(other); },
                                          [this] { Press("<f4><enter>"); }};
  for (const auto& [keys, node, isOnlyLit] : kCases)
    for (std::size_t i = 0; i < std::size(leaves); ++i) {
      combo->SetSelectedNode(Node(2));
      Open(combo);
      Press(keys);
      leaves[i]();
      EXPECT_EQ(combo->SelectedNode(), Node(i == 1 && isOnlyLit ? 2 : node)) << keys << " " << i;
      EXPECT_EQ(combo->Text(), "High");
      Press("<esc><esc>");
    }
}

// The tree selects another node as one goes or is hidden: nobody has chosen that.
TEST_F(TreeComboTest, OnlyPeopleChooseByMovingInTheTree) {
  combo->SetSelectedNode(Node(2));
  combo->FocusControl();
  Node(0)->Expand(false);
  Node(0)->Collapse(false);
  EXPECT_EQ(combo->CurText(), "High");
  combo->SelectedNode()->Delete();
  EXPECT_EQ(combo->CurText(), "High");
  combo->SetSelectedNode(Node(0));
  combo->SelectedNode()->Delete();
  Press("<f4><tab>");
  EXPECT_EQ(combo->Text(), "Astra");
}

TEST_F(TreeComboTest, ANodeIsTypedAsWell) {
  combo->SetShowEditor(true);
  const auto type = [this](const char* text) {
    Click(combo);
    Press("<^a>");
    Press(text);
    Click(other);
  };
  type("hotbird");
  EXPECT_EQ(combo->SelectedNode(), Node(3));
  type("Somewhere else");
  EXPECT_EQ(combo->SelectedNode(), nullptr);
  EXPECT_EQ(combo->Text(), "Somewhere else");
}

TEST_F(TreeComboTest, TheDialogChoosesByPlace) {
  combo->SetSelectedNode(Node(4));
  InDialog([&](TCustomForm* dialog) {
    auto* tree = Find<TdxBarTreeView>(dialog);
    EXPECT_EQ(tree->Selected()->AbsoluteIndex(), 4);
    tree->SetSelected(tree->Items()->Item(5));
    Press("<enter>");
  });
  combo->Click();
  EXPECT_EQ(combo->SelectedNode(), Node(5));
}

TEST_F(TreeComboTest, TheDialogKeepsTheSizeThatItGot) {
  InDialog([&](TCustomForm* dialog) {
    auto* tree = Find<TdxBarTreeView>(dialog);
    EXPECT_EQ(tree->Width(), 150);
    const int right = dialog->ClientWidth() - tree->BoundsRect().Right;
    const int below = dialog->ClientHeight() - tree->BoundsRect().Bottom;
    EXPECT_EQ(below, tree->Top());
    dialog->SetBounds(dialog->Left(), dialog->Top(), dialog->Width() + 40, dialog->Height() + 30);
    EXPECT_EQ(dialog->ClientWidth() - tree->BoundsRect().Right, right);
    EXPECT_EQ(dialog->ClientHeight() - tree->BoundsRect().Bottom, below);
    Press("<esc>");
  });
  combo->Click();
  EXPECT_EQ(combo->DropDownWidth(), 190);
  EXPECT_EQ(combo->DropDownHeight(), 230);
}

TEST_F(TreeComboTest, NodesMayGoWhileTheDialogIsOpen) {
  InDialog([&](TCustomForm* dialog) {
    auto* tree = Find<TdxBarTreeView>(dialog);
    tree->SetSelected(tree->Items()->Item(4));
    Node(0)->Delete();
    Press("<enter>");
  });
  combo->Click();
  EXPECT_EQ(combo->SelectedNode(), Node(1)) << combo->Text();
  InDialog([&](TCustomForm*) {
    combo->TreeView()->Items()->Clear();
    Press("<enter>");
  });
  combo->Click();
  EXPECT_EQ(combo->SelectedNode(), nullptr);
}

// --- Pictures ---

TEST_F(CombosTest, PicturesGoWithTheirEntries) {
  auto* combo = AddCombo<TdxBarImageCombo>();
  auto* images = New<TImageList>(form);
  combo->SetImages(images);
  for (const char* entry : {"b", "c", "a"}) combo->Items()->Add(entry);
  combo->SetImageIndexes(0, 7);
  EXPECT_EQ(combo->ImageIndexes(1), -1);
  combo->SetSorted(true);
  EXPECT_EQ(combo->ImageIndexes(1), 7);
  InDialog([&](TCustomForm* dialog) {
    Find<TCustomListBox>(dialog)->SetItemIndex(2);
    Press("<enter>");
  });
  combo->Click();
  EXPECT_EQ(combo->Text(), "c");
  Free(images);
  EXPECT_EQ(combo->Images(), nullptr);
}

TEST_F(CombosTest, EntriesMayGoWhileTheDialogIsOpen) {
  auto* combo = AddCombo<TdxBarImageCombo>();
  for (const char* entry : {"a", "b", "c"}) combo->Items()->Add(entry);
  InDialog([&](TCustomForm* dialog) {
    combo->Items()->Delete(0);
    Find<TCustomListBox>(dialog)->SetItemIndex(1);
    Find<TCustomListBox>(dialog)->Invalidate();
    Application()->ProcessMessages();
    Press("<enter>");
  });
  combo->Click();
  EXPECT_EQ(combo->Text(), "b");
}

// --- What handlers free ---

class ComboThatGoesTest : public CombosTest, public testing::WithParamInterface<int> {};

TEST_P(ComboThatGoesTest, EndsWell) {
  auto* combo = AddCombo<TdxBarColorCombo>();
  bool isChanged = false;
  combo->OnChange = Do([&](TObject*) {
    TObject* const victims[] = {combo, bar, manager, form};
    isChanged = true;
    Free(victims[GetParam()]);
  });
  Open(combo);
  Press("<down><enter>");
  EXPECT_TRUE(isChanged);
}

TEST_P(ComboThatGoesTest, EndsWellBehindItsDialog) {
  auto* combo = AddCombo<TdxBarDateCombo>();
  InDialog([&](TCustomForm*) {
    TObject* const victims[] = {combo, bar, manager, form};
    Free(victims[GetParam()]);
    Press("<enter>");
  });
  combo->Click();
}

INSTANTIATE_TEST_SUITE_P(, ComboThatGoesTest, testing::Range(0, 4));

TEST_F(TreeComboTest, TheDialogBeginsAtTheChosenNode) {
  for (int i = 0; i < 100; ++i) combo->TreeView()->Items()->Add(nullptr, std::to_string(i));
  TTreeNode* chosen = combo->TreeView()->Items()->FindText("77");
  combo->SetSelectedNode(chosen);
  InDialog([&](TCustomForm* dialog) {
    auto* tree = Find<TdxBarTreeView>(dialog);
    ASSERT_TRUE(tree->Selected());
    EXPECT_EQ(tree->Selected()->Text(), "77");
    EXPECT_GT(tree->TopItem()->AbsoluteIndex(), 50);
    Press("<esc>");
  });
  combo->Click();
}

}  // namespace
