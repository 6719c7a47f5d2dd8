#include "ControlsTest.h"
#include "Input.h"
#include "ReferencePicture.h"
#include "TButton.h"
#include "TCustomEdit.h"
#include "TCustomTreeView.h"
#include "TImageList.h"
#include "TReader.h"
#include "TStream.h"
#include "TWriter.h"

namespace {

class TreeTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    form = MakeForm(260, 240);
    tree = New<TTreeView>(form);
    tree->SetBounds(10, 10, 240, 220);
    tree->SetParent(form);
    for (const char* name : {"One", "Two", "Three"}) {
      TTreeNode* node = tree->Items()->Add(nullptr, name);
      for (const char* below : {"a", "b"}) tree->Items()->AddChild(node, name + std::string(below));
    }
    Application()->ProcessMessages();
  }
  TTreeNode* Find(const char* text) { return tree->Items()->FindText(text); }
  std::string Selected() { return tree->Selected() ? tree->Selected()->Text() : "-"; }
  void ClickNode(TTreeNode* node, int fromLabel = 8) {
    const TRect label = tree->NodeRect(node, true);
    ClickAt(tree, label.Left + fromLabel, (label.Top + label.Bottom) / 2);
    display().Advance(1000);
  }
  TForm* form = nullptr;
  TTreeView* tree = nullptr;
};

// The recent ones come first there.
TEST_F(TreeTest, ADoubleClickIsForTheNodeThatItsFirstPressMovesToTheTop) {
  struct Recent : TObject {
    void Choose(TObject* sender, TTreeNode* node) {
      auto* tree = static_cast<TTreeView*>(sender);
      if (!node || node == tree->Items()->GetFirstNode()) return;
      const std::string chosen = node->Text();
      tree->Items()->Clear();
      for (const std::string& name : {chosen, std::string("Other"), std::string("Another")})
        tree->Items()->AddChild(tree->Items()->Add(nullptr, name), "below");
      tree->SetSelected(tree->Items()->GetFirstNode());
    }
  };
  const auto recent = MakeOwned<Recent>();
  tree->OnChange = decltype(tree->OnChange)::Of<&Recent::Choose>(recent.get());
  const TRect label = tree->NodeRect(Find("Three"), true);
  display().DoubleClick(tree->ClientToScreen({label.Left + 6, label.Top + 6}));
  Application()->ProcessMessages();
  EXPECT_EQ(Selected(), "Three");
  EXPECT_TRUE(Find("Three")->Expanded());
  EXPECT_FALSE(Find("Another")->Expanded());
}

TEST_F(TreeTest, WorksByMouse) {
  ClickNode(Find("Two"));
  EXPECT_EQ(Selected(), "Two");
  EXPECT_TRUE(tree->Focused());
  ClickNode(Find("One"), -10);  // its button
  EXPECT_TRUE(Find("One")->Expanded());
  EXPECT_EQ(Selected(), "Two");
  const TRect one = tree->NodeRect(Find("One"), true);
  display().DoubleClick(tree->ClientToScreen({one.Left - 10, one.Top + 6}));
  Application()->ProcessMessages();
  EXPECT_TRUE(Find("One")->Expanded());
  EXPECT_FALSE(Find("Two")->Expanded());
  ClickNode(Find("Onea"));
  EXPECT_EQ(Selected(), "Onea");
  ClickNode(Find("One"), -10);
  EXPECT_EQ(Selected(), "One") << "what cannot be seen is not selected";
  const TRect label = tree->NodeRect(Find("Two"), true);
  display().DoubleClick(tree->ClientToScreen({label.Left + 6, label.Top + 6}));
  Application()->ProcessMessages();
  EXPECT_TRUE(Find("Two")->Expanded());
  EXPECT_EQ(tree->GetHitTestInfoAt(label.Left + 6, label.Top + 6),
            (THitTests{htOnItem, htOnLabel}));
  EXPECT_EQ(tree->GetHitTestInfoAt(200, 210), THitTests{htNowhere});
  EXPECT_EQ(tree->GetHitTestInfoAt(-1, -1), (THitTests{htAbove, htToLeft}));
}

// Handlers open what is selected, which would be another node there.
TEST_F(TreeTest, TellsNoClicksOfAButton) {
  struct Program : TObject {
    std::string told;
    void Tell(const char* what, TObject* sender) {
      const TTreeNode* node = static_cast<TTreeView*>(sender)->Selected();
      told += what + (node ? node->Text() : "-") + " ";
    }
    void Click(TObject* sender) { Tell("click ", sender); }
    void DblClick(TObject* sender) { Tell("double ", sender); }
    void Stay(TObject* sender) { static_cast<TEdit*>(sender)->SetFocus(); }
  };
  const auto program = MakeOwned<Program>();
  tree->OnClick = TNotifyEvent::Of<&Program::Click>(program.get());
  tree->OnDblClick = TNotifyEvent::Of<&Program::DblClick>(program.get());
  const auto doubleClick = [&](TPoint point) {
    display().Advance(1000);
    display().DoubleClick(tree->ClientToScreen(point));
    Application()->ProcessMessages();
    return std::exchange(program->told, {});
  };
  const TRect two = tree->NodeRect(Find("Two"), true);
  for (const char* selected : {"-", "One"}) {
    tree->SetSelected(Find(selected));
    EXPECT_EQ(doubleClick({two.Left - 10, two.Top + 6}), "") << "its button";
  }
  EXPECT_EQ(doubleClick({two.Left + 6, two.Top + 6}), "click Two double Two click Two ");
  EXPECT_EQ(doubleClick({100, 200}), "click Two double Two click Two ") << "the ground";
  // Nor where a field keeps the keyboard, and nothing is chosen.
  auto* field = New<TEdit>(form);
  field->SetParent(form);
  field->SetFocus();
  field->OnExit = TNotifyEvent::Of<&Program::Stay>(program.get());
  ClickNode(Find("One"));
  EXPECT_EQ(program->told, "");
  field->OnExit = nullptr;
}

TEST_F(TreeTest, ItsButtonsStandOnItsGround) {
  const TRect label = tree->NodeRect(Find("One"), true);
  const auto ground = [&](int x, int y) { return Picture(tree).Row(y)[x]; };
  for (const TColor color : {clWindow, clYellow}) {
    tree->SetColor(color);
    tree->SetEnabled(color != clWindow);
    EXPECT_EQ(ground(label.Left - 14, (label.Top + label.Bottom) / 2 - 4), ground(200, 210));
  }
}

TEST_F(TreeTest, WorksByKeys) {
  struct Step {
    const char* keys;
    const char* selected;
  };
  tree->SetFocus();
  for (const Step& step : std::initializer_list<Step>{{"<down>", "One"},
                                                      {"<right>", "One"},
                                                      {"<right>", "Onea"},
                                                      {"<left>", "One"},
                                                      {"<end>", "Three"},
                                                      {"<up><up>", "Oneb"},
                                                      {"<home>", "One"},
                                                      {"th", "Three"},
                                                      {"<right><down>", "Threea"}}) {
    Press(step.keys);
    EXPECT_EQ(Selected(), step.selected) << step.keys;
  }
  display().Advance(2000);
  Press("<home>-");
  EXPECT_FALSE(Find("One")->Expanded());
  // A slip leads nowhere, so handlers always get a node.
  tree->SetSelected(nullptr);
  display().Advance(2000);
  Press("tx");
  EXPECT_EQ(Selected(), "Two");
}

// Of a node deep in the tree, its beginning at least. A press scrolls nothing away from the mouse.
TEST_F(TreeTest, KeysScrollSideways) {
  TTreeNode* deep = Find("Threeb");
  for (int i = 0; i < 20; ++i) deep = tree->Items()->AddChild(deep, "Further " + std::to_string(i));
  tree->SetFocus();
  tree->FullExpand();
  const auto isSeen = [this](TTreeNode* node) {
    const TRect label = tree->NodeRect(node, true);
    return label.Left >= 0 && label.Right <= tree->ClientWidth();
  };
  Press("<end>");
  EXPECT_TRUE(isSeen(deep));
  deep->SetText(std::string(80, 'W'));
  Press("<up><end>");
  EXPECT_GE(tree->NodeRect(deep, true).Left, 0);
  const TRect above = tree->NodeRect(deep->Parent(), true);
  ClickAt(tree, above.Right - 3, above.Top + 5);
  EXPECT_EQ(tree->NodeRect(deep->Parent(), true), above);
  Press("<home>");
  EXPECT_TRUE(isSeen(Find("One")));
}

TEST_F(TreeTest, AFieldForANameStaysAtItsNode) {
  for (int i = 0; i < 40; ++i) tree->Items()->Add(nullptr, "Another");
  Application()->ProcessMessages();
  const auto label = [this] { return tree->NodeRect(Find("Two"), true); };
  auto* name = New<TEdit>(form);
  name->SetBounds(label().Left, label().Top, 80, 20);
  name->SetParent(tree);
  display().MoveMouse(tree->ClientToScreen({100, 100}));
  for (const int turn : {-120, 120, -120}) {
    display().Wheel(turn);
    Application()->ProcessMessages();
    EXPECT_EQ(name->Top(), label().Top);
    EXPECT_EQ(name->Left(), label().Left);
  }
  EXPECT_LT(name->Top(), 0);
}

TEST_F(TreeTest, AButtonInItsCornerStaysThere) {
  for (int i = 0; i < 40; ++i) tree->Items()->Add(nullptr, "Another");
  Application()->ProcessMessages();
  auto* button = New<TButton>(form);
  button->SetBounds(tree->ClientWidth() - 30, tree->ClientHeight() - 20, 30, 20);
  button->SetAnchors({akRight, akBottom});
  button->SetParent(tree);
  const TRect corner = button->BoundsRect();
  display().MoveMouse(tree->ClientToScreen({50, 50}));
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_GT(tree->TopItem()->AbsoluteIndex(), 0);
  EXPECT_EQ(button->BoundsRect(), corner);
}

TEST_F(TreeTest, NodesFindTheirPlace) {
  tree->SetSortType(stText);
  tree->Items()->Add(nullptr, "Some");
  std::string order;
  for (TTreeNode* node = tree->Items()->GetFirstNode(); node; node = node->GetNext())
    order += node->Text() + " ";
  EXPECT_EQ(order, "One Onea Oneb Some Three Threea Threeb Two Twoa Twob ");
  EXPECT_EQ(Find("Threeb")->AbsoluteIndex(), 6);
  EXPECT_EQ(Find("threeb"), tree->Items()->Item(6));
  // By the name that it gets later, too; another one leaves it there.
  tree->Items()->AddChild(Find("Two"), "")->SetText("Twoaa");
  Find("Twoa")->SetText("Twoz");
  order.clear();
  for (TTreeNode* node = Find("Two"); node; node = node->GetNext())
    order += node->Text() + std::to_string(node->Index()) + " ";
  EXPECT_EQ(order, "Two3 Twoz0 Twoaa1 Twob2 ");
}

TEST_F(TreeTest, TheSelectionOutlivesItsNode) {
  tree->SetSelected(Find("Twoa"));
  EXPECT_TRUE(Find("Two")->Expanded());
  tree->Items()->Delete(Find("Twoa"));
  EXPECT_EQ(Selected(), "Twob");
  tree->Items()->Delete(Find("Twob"));
  EXPECT_EQ(Selected(), "Two");
  tree->Items()->Delete(Find("Two"));
  EXPECT_EQ(Selected(), "Three");
  tree->Items()->Clear();
  EXPECT_EQ(Selected(), "-");
  EXPECT_EQ(tree->Items()->Count(), 0);
}

class TMeddler : public TObject {
  CLASS(TMeddler, TObject)
 public:
  void Refuse(TObject*, TTreeNode*, bool& allow) { allow = false; }
  void DeleteNode(TObject*, TTreeNode* node) {
    if (node) node->Delete();
  }
  void FreeTree(TObject* sender, TTreeNode*) {
    auto* tree = static_cast<TTreeView*>(sender);
    Free(tree);
  }
};

TEST_F(TreeTest, HandlersMayRefuseAndFree) {
  const auto meddler = MakeOwned<TMeddler>();
  tree->OnChanging = TTVChangingEvent::Of<&TMeddler::Refuse>(meddler.get());
  ClickNode(Find("One"));
  EXPECT_EQ(Selected(), "-");
  tree->OnChanging = nullptr;
  tree->OnExpanding = TTVExpandingEvent::Of<&TMeddler::Refuse>(meddler.get());
  ClickNode(Find("One"), -10);
  EXPECT_FALSE(Find("One")->Expanded());
  tree->OnExpanding = nullptr;
  tree->OnExpanded = TTVExpandedEvent::Of<&TMeddler::DeleteNode>(meddler.get());
  ClickNode(Find("One"), -10);
  EXPECT_EQ(Find("One"), nullptr);
  tree->OnGetImageIndex = TTVExpandedEvent::Of<&TMeddler::DeleteNode>(meddler.get());
  tree->OnChange = TTVChangedEvent::Of<&TMeddler::FreeTree>(meddler.get());
  ClickNode(Find("Two"));
  EXPECT_EQ(form->ControlCount(), 0);
}

// The bars follow what is open, and a deep chain ends without a deep recursion.
TEST_F(TreeTest, HoldsLongAndDeepBranches) {
  tree->Items()->Clear();
  TTreeNode* at = nullptr;
  for (int i = 0; i < 20000; ++i) at = tree->Items()->AddChild(at, "Deep");
  tree->Items()->Clear();
  for (int i = 0; i < 1000; ++i) at = tree->Items()->Add(nullptr, "Row " + std::to_string(i));
  Application()->ProcessMessages();
  tree->SetFocus();
  Press("<end>");
  EXPECT_EQ(Selected(), "Row 999");
  EXPECT_GT(tree->TopItem()->Index(), 980);
  display().MoveMouse(Middle(tree));
  display().Wheel(120);
  Application()->ProcessMessages();
  EXPECT_LT(tree->TopItem()->Index(), 988);
  Press("<end>");
  EXPECT_LE(tree->NodeRect(at, true).Bottom, tree->ClientHeight());
  const auto meddler = MakeOwned<TMeddler>();
  tree->OnChanging = TTVChangingEvent::Of<&TMeddler::Refuse>(meddler.get());
  Press("<home>");
  EXPECT_GT(tree->TopItem()->Index(), 980) << "nobody went there";
  tree->FullCollapse();
  tree->Items()->Clear();
  Application()->ProcessMessages();
  EXPECT_EQ(tree->TopItem(), nullptr);
}

TEST_F(TreeTest, WhatWasChosenBeforehandIsInView) {
  form->Hide();
  tree = New<TTreeView>(form);
  for (int i = 0; i < 60; ++i) tree->Items()->Add(nullptr, std::to_string(i));
  tree->SetSelected(Find("50"));
  tree->SetParent(form);
  form->Show();
  EXPECT_GT(tree->TopItem()->Index(), 40);
  // Who looks at others stays there, also where the tree gets another window.
  tree->SetTopItem(Find("10"));
  tree->SetBorderStyle(bsNone);
  EXPECT_EQ(tree->TopItem(), Find("10"));
}

TEST_F(TreeTest, FollowsBothListsOfImages) {
  auto* images = New<TImageList>(form);
  auto* stateImages = New<TImageList>(form);
  tree->SetImages(images);
  tree->SetStateImages(stateImages);
  for (TImageList* list : {images, stateImages}) {
    Application()->ProcessMessages();
    const PixelImage before = display().Screen();
    list->SetHeight(40);  // the rows grow with it
    Application()->ProcessMessages();
    EXPECT_NE(display().Screen().pixels, before.pixels);
    list->SetHeight(16);
  }
}

TEST_F(TreeTest, NodesAreCopied) {
  auto* other = New<TTreeView>(form);
  Find("Twob")->SetStateIndex(3);
  other->SetItems(tree->Items());
  EXPECT_EQ(other->Items()->Count(), 9);
  EXPECT_EQ(other->Items()->FindText("Twob")->Parent()->Text(), "Two");
  EXPECT_EQ(other->Items()->FindText("Twob")->StateIndex(), 3);
}

TEST_F(TreeTest, NodesAreStored) {
  Find("Twob")->SetImageIndex(7);
  const auto stream = MakeOwned<TMemoryStream>();
  MakeOwned<TWriter>(stream.get())->WriteRootComponent(tree);
  stream->SetPosition(0);
  const auto other = MakeOwned<TTreeView>(nullptr);
  MakeOwned<TReader>(stream.get())->ReadRootComponent(other.get());
  ASSERT_EQ(other->Items()->Count(), 9);
  TTreeNode* node = other->Items()->FindText("Twob");
  EXPECT_EQ(node->Parent()->Text(), "Two");
  EXPECT_EQ(node->ImageIndex(), 7);
}

TEST_F(TreeTest, IsPhotographed) {
  Find("One")->Expand(false);
  tree->Items()->AddChild(Find("Onea"), "Deeper");
  Find("Onea")->Expand(false);
  Find("Three")->Expand(false);
  tree->SetSelected(Find("Oneb"));
  tree->SetFocus();
  Application()->ProcessMessages();
  EXPECT_TRUE(MatchesPicture(Picture(form), "platform/controls/tree.png"));
}

}  // namespace
