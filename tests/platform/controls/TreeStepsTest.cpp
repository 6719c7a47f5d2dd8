
#include "ControlsTest.h"
#include "Guards.h"
#include "Input.h"
#include "Seeds.h"
#include "TCustomTreeView.h"

namespace {

// The same tree without a window.
struct PlainNode {
  std::string text;
  bool expanded = false;
  PlainNode* parent = nullptr;
  std::vector<std::unique_ptr<PlainNode>> children;

  std::size_t Index() const {
    std::size_t index = 0;
    while (parent->children[index].get() != this) ++index;
    return index;
  }
  bool IsIn(const PlainNode* branch) const {
    const PlainNode* at = this;
    while (at && at != branch) at = at->parent;
    return at != nullptr;
  }
  void Write(std::string& text_, const PlainNode* selected, bool onlyRows) const {
    for (const auto& child : children) {
      text_ += child->text + (child.get() == selected ? "* " : " ");
      if (onlyRows && !child->expanded) continue;
      text_ += "(";
      child->Write(text_, selected, onlyRows);
      text_ += ")";
    }
  }
};

void Write(std::string& text, TTreeNode* parent, bool onlyRows) {
  for (int i = 0; i < parent->Count(); ++i) {
    TTreeNode* child = parent->Item(i);
    text += child->Text() + (child->Selected() ? "* " : " ");
    if (onlyRows && !child->Expanded()) continue;
    text += "(";
    Write(text, child, onlyRows);
    text += ")";
  }
}

class TreeStepsTest : public ControlsTest, public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    form = MakeForm(300, 240);
    MakeTree();
  }
  void MakeTree() {
    tree = New<TTreeView>(form);
    tree->SetBounds(10, 10, 240, 220);
    tree->SetParent(form);
  }

  Dice random{GetParam()};
  TForm* form = nullptr;
  TTreeView* tree = nullptr;
};

class TreeModelTest : public TreeStepsTest {
 protected:
  PlainNode* Find(PlainNode& branch, const std::string& text) {
    for (const auto& child : branch.children) {
      if (child->text == text) return child.get();
      if (PlainNode* found = Find(*child, text)) return found;
    }
    return nullptr;
  }
  void Select(PlainNode* node) {
    selected = node;
    for (PlainNode* at = node ? node->parent : nullptr; at && at != &root; at = at->parent)
      at->expanded = true;
  }
  void Add(TTreeNode* node, PlainNode* plain) {
    const std::string text = std::to_string(++made);
    auto child = std::make_unique<PlainNode>();
    child->text = text;
    switch (random(4)) {
      case 0:
        tree->Items()->Add(node, text);
        child->parent = plain ? plain->parent : &root;
        child->parent->children.push_back(std::move(child));
        return;
      case 1:
        tree->Items()->AddChildFirst(node, text);
        child->parent = plain ? plain : &root;
        child->parent->children.insert(child->parent->children.begin(), std::move(child));
        return;
      case 2:
        if (node) {
          tree->Items()->Insert(node, text);
          child->parent = plain->parent;
          const auto at = static_cast<std::ptrdiff_t>(plain->Index());
          plain->parent->children.insert(plain->parent->children.begin() + at, std::move(child));
          return;
        }
        [[fallthrough]];
      default:
        tree->Items()->AddChild(node, text);
        child->parent = plain ? plain : &root;
        child->parent->children.push_back(std::move(child));
    }
  }
  void Delete(TTreeNode* node, PlainNode* plain) {
    auto& siblings = plain->parent->children;
    const std::size_t index = plain->Index();
    if (selected && selected->IsIn(plain))
      selected = index + 1 < siblings.size() ? siblings[index + 1].get()
                 : index > 0                 ? siblings[index - 1].get()
                 : plain->parent == &root    ? nullptr
                                             : plain->parent;
    PlainNode* const parent = plain->parent;
    siblings.erase(siblings.begin() + static_cast<std::ptrdiff_t>(index));
    if (siblings.empty()) parent->expanded = false;
    node->Delete();
  }
  void Step() {
    TTreeNode* node = tree->Items()->Item(random(tree->Items()->Count() + 1));
    PlainNode* plain = node ? Find(root, node->Text()) : nullptr;
    const int deed = random(12);
    if (deed < 5 || !node) return Add(node, plain);
    if (deed < 7) return Delete(node, plain);
    if (deed == 7) {
      tree->SetSelected(node);
      return Select(plain);
    }
    if (deed == 8 || deed == 9) {
      node->Expand(false);
      plain->expanded |= !plain->children.empty();
      return;
    }
    if (deed == 10) {
      node->Collapse(false);
      if (std::exchange(plain->expanded, false) && selected && selected != plain &&
          selected->IsIn(plain))
        selected = plain;
      return;
    }
    ClickRow();
  }
  // A row that can be seen is selected by a click on its text.
  void ClickRow() {
    Application()->ProcessMessages();
    TTreeNode* node = tree->GetNodeAt(5, random(tree->ClientHeight()));
    if (!node) return;
    const TRect label = tree->NodeRect(node, true);
    if (label.Left + 3 >= tree->ClientWidth() || label.Left < 0) return;
    const std::string text = node->Text();
    display().Advance(1000);
    ClickAt(tree, label.Left + 3, std::min(label.Top + 8, tree->ClientHeight() - 1));
    Select(Find(root, text));
  }

  PlainNode root;
  PlainNode* selected = nullptr;
  int made = 0;
};

TEST_P(TreeModelTest, IsLikeAPlainTree) {
  for (int step = 0; step < 600; ++step) {
    Step();
    if (step % 50 == 0) Application()->ProcessMessages();
    for (const bool onlyRows : {false, true}) {
      std::string expected, actual;
      root.Write(expected, selected, onlyRows);
      Write(actual, tree->Items()->Root(), onlyRows);
      ASSERT_EQ(actual, expected) << "step " << step;
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, TreeModelTest, Seeds(6));

// Whatever a handler does, the tree goes on, or has gone.
class TreeMeddlingTest : public TreeStepsTest {
 protected:
  class TMeddler : public TObject {
    CLASS(TMeddler, TObject)
   public:
    void Ask(TObject*, TTreeNode*, bool&) { test->Meddle(); }
    void Hear(TObject*, TTreeNode*) { test->Meddle(); }
    void Compare(TObject*, TTreeNode*, TTreeNode*, int, int& result) {
      test->Meddle();
      result = test->random(3) - 1;
    }
    TreeMeddlingTest* test = nullptr;
  };

  void Listen() {
    tree->OnChanging = TTVChangingEvent::Of<&TMeddler::Ask>(meddler.get());
    tree->OnExpanding = TTVExpandingEvent::Of<&TMeddler::Ask>(meddler.get());
    tree->OnCollapsing = TTVCollapsingEvent::Of<&TMeddler::Ask>(meddler.get());
    tree->OnChange = TTVChangedEvent::Of<&TMeddler::Hear>(meddler.get());
    for (auto* event : {&tree->OnExpanded, &tree->OnCollapsed, &tree->OnDeletion,
                        &tree->OnGetImageIndex, &tree->OnGetSelectedIndex})
      *event = TTVExpandedEvent::Of<&TMeddler::Hear>(meddler.get());
    tree->OnCompare = TTVCompareEvent::Of<&TMeddler::Compare>(meddler.get());
  }
  void Meddle() {
    if (depth > 3 || !tree || tree->IsDying() || random(4) != 0) return;
    const ScopedCount deeper(depth);
    Deed(random(40));
  }
  void Deed(int deed) {
    TTreeNodes* nodes = tree->Items();
    TTreeNode* node = nodes->Item(random(nodes->Count() + 1));
    if (deed == 0) return Free(tree);
    if (deed == 1) throw EInvalidOperation("meddled");
    if (deed == 2) return nodes->Clear();
    if (deed == 3) return tree->AlphaSort();
    if (deed == 4) return tree->FullExpand();
    if (deed == 5) return tree->FullCollapse();
    if (deed == 6) return tree->SetSortType(static_cast<TSortType>(random(4)));
    if (deed == 7 && node && !node->IsDying()) return Free(node);
    if (deed < 12 && node) return node->Delete();
    if (deed < 16) return tree->SetSelected(node);
    if (deed < 20 && node) return node->SetExpanded(!node->Expanded());
    if (deed < 22) return tree->SetTopItem(node);
    if (deed < 24) return Press("<down><right><left>*");
    if (deed < 26 && node) return node->SetText(std::to_string(random(100)));
    if (nodes->Count() < 60) nodes->AddChild(node, std::to_string(random(100)));
  }

  Owned<TMeddler> meddler = MakeOwned<TMeddler>();
  int depth = 0;
};

TEST_P(TreeMeddlingTest, OutlivesItsHandlers) {
  expectErrors = true;
  meddler->test = this;
  Listen();
  for (int step = 0; step < 1500; ++step) {
    if (!tree) {
      MakeTree();
      Listen();
    }
    try {
      Deed(random(40));
      if (step % 10 == 0) Application()->ProcessMessages();
    } catch (const EInvalidOperation&) {
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, TreeMeddlingTest, Seeds(12));

// A branch that is opened or closed as a whole may be as deep as it likes.
TEST_P(TreeStepsTest, ADeepBranchOpensAsAWhole) {
  TTreeNode* at = nullptr;
  for (int i = 0; i < 100'000; ++i) at = tree->Items()->AddChild(at, "Deep");
  tree->FullExpand();
  EXPECT_TRUE(at->IsVisible());
  tree->FullCollapse();
  EXPECT_FALSE(tree->Items()->Item(50'000)->Expanded());
}

INSTANTIATE_TEST_SUITE_P(Once, TreeStepsTest, testing::Values(1u));

}  // namespace
