
#include "ControlsTest.h"
#include "Seeds.h"
#include "TListBox.h"
#include "TStrings.h"
#include "Text.h"

namespace {

// A list box is worked by code, mouse and keys beside a plain list that does the same.
class ListStepsTest : public ControlsTest, public testing::WithParamInterface<unsigned> {
 protected:
  struct Plain {
    std::string text;
    int object = 0;
    bool selected = false;
  };
  static constexpr int kRow = 16;

  void SetUp() override {
    ControlsTest::SetUp();
    list_ = New<TListBox>(MakeForm(300, 240));
    list_->SetBounds(10, 10, 200, 200);
    list_->SetStyle(lbOwnerDrawFixed);
    list_->SetItemHeight(kRow);
    list_->SetSorted(GetParam() % 3 == 0);
    list_->SetMultiSelect(GetParam() % 2 == 0);
    list_->SetParent(static_cast<TForm*>(list_->Owner()));
    list_->SetFocus();
  }
  int Count() const { return static_cast<int>(plain_.size()); }

  void Insert(int index, const Plain& item) {
    plain_.insert(plain_.begin() + index, item);
    if (caret_ >= index) ++caret_;
    if (anchor_ >= index) ++anchor_;
  }
  void Add() {
    const Plain item{std::to_string(random_(1000)), ++made_};
    list_->Items()->AddObject(item.text, NumberAsObject(item.object));
    const auto place = list_->Sorted()
                           ? std::ranges::upper_bound(plain_, item.text, AnsiLess, &Plain::text)
                           : plain_.end();
    Insert(static_cast<int>(place - plain_.begin()), item);
  }
  static bool AnsiLess(const std::string& a, const std::string& b) {
    return AnsiCompareText(a, b) < 0;
  }
  void Delete(int index) {
    list_->Items()->Delete(index);
    plain_.erase(plain_.begin() + index);
    const bool isNoneLeft = caret_ == index && !list_->MultiSelect();
    for (int* place : {&caret_, &anchor_})
      if (*place > index || (*place == Count() && !isNoneLeft)) --*place;
    if (isNoneLeft) caret_ = -1;
  }
  // Of a deleted item the place is left.
  bool IsBesideGone() const { return caret_ < 0 && anchor_ >= 0; }
  void Choose(int index) {
    for (int i = 0; i < Count(); ++i) plain_[static_cast<std::size_t>(i)].selected = i == index;
    caret_ = anchor_ = index;
  }
  void Reach(int index) {
    const int from = std::max(anchor_, 0);
    for (int i = 0; i < Count(); ++i)
      plain_[static_cast<std::size_t>(i)].selected =
          i >= std::min(from, index) && i <= std::max(from, index);
    caret_ = index;
  }
  void Take(int index, bool shift, bool control) {
    if (list_->MultiSelect() && shift) return Reach(index);
    if (!list_->MultiSelect() || !control) return Choose(index);
    plain_[static_cast<std::size_t>(index)].selected ^= true;
    caret_ = anchor_ = index;
  }

  void Step() {
    const int index = Count() > 0 ? random_(Count()) : 0;
    switch (Count() == 0 ? 0 : random_(12)) {
      case 0:
      case 1:
      case 2:
        return Add();
      case 3:
        return Delete(index);
      case 4:
        list_->SetItemIndex(index);
        if (index == caret_) return;
        return list_->MultiSelect() ? static_cast<void>(caret_ = anchor_ = index) : Choose(index);
      case 5:
        return list_->RecreateWnd(), static_cast<void>(anchor_ = caret_);
      case 6:
      case 7: {
        const int row = list_->TopIndex() + random_(8);
        const bool shift = random_(3) == 0;
        const bool control = !shift && random_(3) == 0;
        display().Advance(1000);
        ClickAt(list_, 20, (row - list_->TopIndex()) * kRow + 5,
                {.shift = shift, .control = control});
        return row < Count() ? Take(row, shift, control) : void();
      }
      case 8: {
        const bool shift = random_(2);
        Press(shift ? "<+down>" : "<down>");
        return Take(std::min(IsBesideGone() ? anchor_ : caret_ + 1, Count() - 1), shift, false);
      }
      case 9: {
        Press("<up>");
        return Take(std::max((IsBesideGone() ? anchor_ : caret_) - 1, 0), false, false);
      }
      case 10:
        Press("<end>");
        return Take(Count() - 1, false, false);
      default:
        if (!list_->MultiSelect()) return;
        list_->SetSelected(index, !plain_[static_cast<std::size_t>(index)].selected);
        plain_[static_cast<std::size_t>(index)].selected ^= true;
    }
  }

  std::string Expected() const {
    std::string text = std::to_string(caret_) + ":";
    for (const Plain& item : plain_)
      text += " " + item.text + "=" + std::to_string(item.object) + (item.selected ? "*" : "");
    return text;
  }
  std::string Actual() {
    std::string text = std::to_string(list_->ItemIndex()) + ":";
    for (int i = 0; i < list_->Count(); ++i)
      text += " " + list_->Items()->Get(i) + "=" +
              std::to_string(ObjectAsNumber(list_->Items()->GetObject(i))) +
              (list_->Selected(i) ? "*" : "");
    return text;
  }

  TListBox* list_ = nullptr;

 private:
  Dice random_{GetParam()};
  std::vector<Plain> plain_;
  int caret_ = -1;
  int anchor_ = -1;
  int made_ = 0;
};

TEST_P(ListStepsTest, IsLikeAPlainList) {
  for (int step = 0; step < 400; ++step) {
    Step();
    ASSERT_EQ(Actual(), Expected()) << "step " << step;
  }
}

INSTANTIATE_TEST_SUITE_P(Steps, ListStepsTest, Seeds(6));

}  // namespace
