#include <set>

#include "ControlFixture.h"
#include "ListMessages.h"
#include "SystemMetrics.h"
#include "THintWindow.h"
#include "TStrings.h"
#include "TcxListBox.h"

namespace {

// A value that the list shows and writes.
class TBoundValue : public TcxDataBinding {
  CLASS(TBoundValue, TcxDataBinding)
 public:
  std::string value;
  bool refuses = false;
  Variant GetStoredValue(int, bool) override { return value; }
  void SetStoredValue(int, const Variant& newValue) override { value = newValue.ToText(); }
  void Reset() override { DoDataChange(); }
  void UpdateDataOnExit() override {
    if (refuses) throw Exception("Refused");
    DoUpdateData();
  }
};

class TBoundListBox : public TcxListBox {
  CLASS(TBoundListBox, TcxListBox)
 public:
  TBoundValue* Bound() const { return static_cast<TBoundValue*>(DataBinding()); }

 protected:
  ClassRef<TcxCustomDataBinding> GetDataBindingClass() override { return TBoundValue::Class(); }
};

class ListBoxTest : public ControlFixture {
 protected:
  void SetUp() override {
    ControlFixture::SetUp();
    form = MakeForm(300, 300);
    list = New<TBoundListBox>(form);
    list->SetBounds(20, 20, 150, 120);
    list->SetParent(form);
    for (const char* name : {"Amos", "Astra", "Badr", "Eutelsat", "Hispasat", "Hotbird", "Nilesat",
                             "Thor", "Turksat", "Yamal"})
      list->Items()->Add(name);
    Application()->ProcessMessages();
    list->SetFocus();
  }
  TcxListBox* MakeNext() {
    auto* next = New<TcxListBox>(form);
    next->SetBounds(180, 20, 80, 60);
    next->SetParent(form);
    return next;
  }
  void ClickItem(int item) { ClickAt(list, 30, list->ItemRect(item).Top + 3); }

  TBoundListBox* list = nullptr;
};

TEST_F(ListBoxTest, PlacesAreThoseOfTheWholeControl) {
  const TRect rect = list->ItemRect(2);
  EXPECT_GT(rect.Left, 0);
  EXPECT_EQ(list->ItemAtPos({rect.Left, rect.Top}, true), 2);
  EXPECT_EQ(list->ItemAtPos({rect.Left, rect.Bottom - 1}, true), 2);
  // On the frame, where something may be dropped.
  EXPECT_EQ(list->ItemAtPos({rect.Left, 0}, true), -1);
  EXPECT_EQ(list->ItemAtPos({rect.Left, 0}, false), 0);
  EXPECT_EQ(SendMessage(list->Handle(), LB_GETCOUNT, 0, 0), 10);
}

TEST_F(ListBoxTest, ShowsAndWritesItsValue) {
  list->Bound()->value = "Badr";
  list->Bound()->Reset();
  EXPECT_EQ(list->ItemIndex(), 2);
  Press("<down>");
  EXPECT_EQ(list->ItemIndex(), 3);
  Press("<esc>");
  EXPECT_EQ(list->ItemIndex(), 2);
  ClickItem(1);

  TcxListBox* next = MakeNext();
  list->Bound()->refuses = true;
  expectErrors = true;
  Press("<tab>");
  EXPECT_EQ(errors, std::vector<std::string>{"Refused"});
  EXPECT_TRUE(list->Focused());
  EXPECT_EQ(list->Bound()->value, "Badr");
  list->Bound()->refuses = false;
  Press("<tab>");
  EXPECT_TRUE(next->Focused());
  EXPECT_EQ(list->Bound()->value, "Astra");

  list->Bound()->value = "Unknown";
  list->Bound()->Reset();
  EXPECT_EQ(list->ItemIndex(), -1);
}

TEST_F(ListBoxTest, WhatIsChosenStaysSoInNewItems) {
  const auto items = MakeOwned<TStringList>();
  items->SetText("Thor\nAstra\nBadr");
  TcxListBox* plain = MakeNext();
  plain->SetItems(list->Items());
  plain->SetItemIndex(1);
  plain->SetItems(items.get());
  EXPECT_EQ(plain->ItemIndex(), 1);
  plain->SetItemIndex(0);
  plain->SetItems(list->Items());
  EXPECT_EQ(plain->ItemIndex(), 7);
}

TEST_F(ListBoxTest, OpensAtItsBeginningWhereTheChosenItemIsInView) {
  auto* next = New<TcxListBox>(form);
  next->SetBounds(180, 20, 80, 60);
  next->Items()->Assign(list->Items());
  next->SetItemIndex(2);
  next->SetParent(form);
  EXPECT_EQ(next->TopIndex(), 0);
}

TEST_F(ListBoxTest, SelectsNothingWhenItIsReadOnly) {
  ClickItem(1);
  list->SetReadOnly(true);
  MakeNext()->SetFocus();
  ClickItem(3);
  EXPECT_TRUE(list->Focused());
  Press("<down>");
  Type(u"y");
  EXPECT_EQ(list->ItemIndex(), 1);
}

TEST_F(ListBoxTest, NoPressSelectsWhenItIsReadOnly) {
  list->SetItemIndex(1);
  list->SetReadOnly(true);
  const TPoint other = list->ClientToScreen({30, list->ItemRect(3).Top + 3});
  for (const int button : {1, 2}) {
    display().Click(other, button);
    Application()->ProcessMessages();
    EXPECT_EQ(list->ItemIndex(), 1) << button;
  }
  display().Advance(1000);
  display().DoubleClick(other);
  Application()->ProcessMessages();
  EXPECT_EQ(list->ItemIndex(), 1);
}

TEST_F(ListBoxTest, AMenuIsAskedForOnceAtEachLevel) {
  struct Asked : TObject {
    std::string places;
    void Ask(TObject* sender, TPoint, bool&) { places.append(sender->ClassName()).append(" "); }
  };
  const auto asked = MakeOwned<Asked>();
  list->OnContextPopup = form->OnContextPopup = TContextPopupEvent::Of<&Asked::Ask>(asked.get());
  Click(list, 2);
  EXPECT_EQ(asked->places, "TBoundListBox TForm ");
  Press("<+f10>");
  EXPECT_EQ(asked->places, "TBoundListBox TForm TBoundListBox TForm ");
}

TEST_F(ListBoxTest, ItsHintComesOverItsItems) {
  list->SetHint("Satellites");
  list->SetShowHint(true);
  display().MoveMouse(Middle(list));
  Application()->ProcessMessages();
  display().Advance(600);
  Application()->ProcessMessages();
  std::string shown;
  for (int i = 0; i < Application()->ComponentCount(); ++i)
    if (auto* hint = Cast<THintWindow>(Application()->Components(i))) shown = hint->Caption();
  EXPECT_EQ(shown, "Satellites");
}

TEST_F(ListBoxTest, ShowsWholeRowsOnly) {
  const int row = list->ItemRect(0).Height();
  const int border = list->Height() - list->InnerListBox()->Height();
  const auto heightFor = [&](int wanted) {
    list->SetHeight(wanted);
    Application()->ProcessMessages();
    EXPECT_EQ(list->InnerListBox()->Height(), list->Height() - border);
    return list->Height();
  };
  list->SetIntegralHeight(true);
  EXPECT_EQ(heightFor(3 * row + border), 3 * row + border);
  EXPECT_EQ(heightFor(4 * row + border - 1), 3 * row + border);
  EXPECT_EQ(heightFor(2), row + border);

  // The bar below takes its room too.
  list->SetScrollWidth(400);
  const int bar = GetSystemMetrics(SM_CYHSCROLL);
  EXPECT_EQ(heightFor(4 * row + border + bar - 1), 3 * row + border + bar);
}

class TPainter : public TObject {
  CLASS(TPainter, TObject)
 public:
  std::set<int> drawn;
  void Draw(TcxListBox*, TcxCanvas* canvas, int index, TRect rect, TOwnerDrawState) {
    drawn.insert(index);
    canvas->FillRectWithColor(rect, clYellow);
  }
  void Measure(TcxListBox*, int index, int& height) { height = index == 1 ? 0 : 30; }
};

TEST_F(ListBoxTest, OthersDrawItsItems) {
  const auto painter = MakeOwned<TPainter>();
  list->OnDrawItem = TcxListBoxDrawItemEvent::Of<&TPainter::Draw>(painter.get());
  list->OnMeasureItem = TcxListBoxMeasureItemEvent::Of<&TPainter::Measure>(painter.get());
  list->SetListStyle(lbOwnerDrawVariable);
  Application()->ProcessMessages();
  EXPECT_EQ(list->ItemRect(0).Height(), 30);
  EXPECT_TRUE(painter->drawn.contains(0));
  // A row without a height doesn't hang it.
  list->SetIntegralHeight(true);
  list->SetHeight(100);
  EXPECT_LE(list->Height(), 100);
}

class TKeyTaker : public TObject {
  CLASS(TKeyTaker, TObject)
 public:
  void TakeFromForm(TObject* sender, char&) { static_cast<TControl*>(sender)->SetParent(nullptr); }
};

TEST_F(ListBoxTest, MayLeaveItsFormWhenAKeyIsTyped) {
  const auto taker = MakeOwned<TKeyTaker>();
  list->OnKeyPress = TKeyPressEvent::Of<&TKeyTaker::TakeFromForm>(taker.get());
  Press("t");
  EXPECT_EQ(list->Parent(), nullptr);
  Free(list);
}

}  // namespace
