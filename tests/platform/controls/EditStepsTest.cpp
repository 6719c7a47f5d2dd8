
#include "ControlsTest.h"
#include "Seeds.h"
#include "TMemo.h"
#include "TStrings.h"

namespace {

// An edit of several lines and a plain text with a selection, worked by the same keys.
class EditStepsTest : public ControlsTest, public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    memo_ = New<TMemo>(MakeForm(300, 240));
    memo_->SetBounds(10, 10, 250, 200);
    memo_->SetWordWrap(false);
    memo_->SetParent(static_cast<TForm*>(memo_->Owner()));
    memo_->SetFocus();
  }
  int Length() const { return static_cast<int>(text_.size()); }

  void Replace(const std::string& by) {
    const int start = std::min(anchor_, caret_);
    text_.replace(static_cast<std::size_t>(start),
                  static_cast<std::size_t>(std::abs(anchor_ - caret_)), by);
    anchor_ = caret_ = start + static_cast<int>(by.size());
  }
  bool IsPairAt(int at) const {
    return at >= 0 && text_.compare(static_cast<std::size_t>(at), 2, "\r\n") == 0;
  }
  int Before(int at) const { return std::max(at - (IsPairAt(at - 2) ? 2 : 1), 0); }
  int After(int at) const { return std::min(at + (IsPairAt(at) ? 2 : 1), Length()); }
  int LineStart() const {
    const std::size_t end =
        caret_ == 0 ? text_.npos : text_.rfind('\n', static_cast<std::size_t>(caret_ - 1));
    return end == text_.npos ? 0 : static_cast<int>(end) + 1;
  }
  int LineEnd() const {
    return static_cast<int>(
        std::min(text_.find('\r', static_cast<std::size_t>(caret_)), text_.size()));
  }
  void Move(const std::string& key, int to, bool shift) {
    Press(shift ? "<+" + key + ">" : "<" + key + ">");
    caret_ = to;
    if (!shift) anchor_ = to;
  }

  void Step() {
    const bool shift = random(3) == 0;
    const bool selected = anchor_ != caret_;
    switch (random(12)) {
      case 0:
      case 1:
      case 2: {
        const std::string letter(1, static_cast<char>('a' + random(26)));
        Press(letter);
        return Replace(letter);
      }
      case 3:
        Press("<enter>");
        return Replace("\r\n");
      case 4:
        return Move("left", !shift && selected ? std::min(anchor_, caret_) : Before(caret_), shift);
      case 5:
        return Move("right", !shift && selected ? std::max(anchor_, caret_) : After(caret_), shift);
      case 6:
        return Move("home", LineStart(), shift);
      case 7:
        return Move("end", LineEnd(), shift);
      case 8:
        Press("<back>");
        if (!selected) anchor_ = Before(caret_);
        return Replace("");
      case 9:
        Press("<del>");
        if (!selected) anchor_ = After(caret_);
        return Replace("");
      case 10:
        Press("<^c>");
        if (selected)
          copied_ = text_.substr(static_cast<std::size_t>(std::min(anchor_, caret_)),
                                 static_cast<std::size_t>(std::abs(anchor_ - caret_)));
        return;
      default:
        if (copied_.empty()) return;
        Press("<^v>");
        Replace(copied_);
    }
  }

  // Undo takes back what Undo did.
  void UndoTwice() {
    memo_->Undo();
    memo_->Undo();
    caret_ = anchor_ = memo_->SelStart();
    memo_->SetSelStart(caret_);
  }

  TMemo* memo_ = nullptr;
  std::string text_;
  int anchor_ = 0;
  int caret_ = 0;

  Dice random{GetParam()};

 private:
  std::string copied_;
};

TEST_P(EditStepsTest, IsLikeAPlainText) {
  for (int step = 0; step < 600; ++step) {
    Step();
    if (random(20) == 0) UndoTwice();
    ASSERT_EQ(memo_->Text(), text_) << "step " << step;
    ASSERT_EQ(memo_->SelStart(), std::min(anchor_, caret_)) << "step " << step;
    ASSERT_EQ(memo_->SelLength(), std::abs(anchor_ - caret_)) << "step " << step;
  }
}

INSTANTIATE_TEST_SUITE_P(Steps, EditStepsTest, Seeds(4));

}  // namespace
