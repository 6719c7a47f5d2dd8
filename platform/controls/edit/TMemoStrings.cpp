#include "TMemoStrings.h"

#include "At.h"
#include "EditMessages.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "ObjectLink.h"
#include "TCustomForm.h"
#include "TMemo.h"
#include "WithoutZeros.h"

namespace {

// Every line ends with "\r\n".
std::string AdjustLineBreaks(const std::string& text) {
  std::string result;
  result.reserve(text.size());
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (text[i] != '\r' && text[i] != '\n') {
      result += text[i];
      continue;
    }
    if (text[i] == '\r' && i + 1 < text.size() && text[i + 1] == '\n') ++i;
    result += "\r\n";
  }
  return result;
}

// Perhaps on a page that nobody has seen yet.
bool IsInOpenForm(TCustomMemo* memo) {
  const TCustomForm* form = GetParentForm(memo);
  return form && form->Showing() && !memo->IsIn(csDestroying);
}

// An editor that has it inside is loaded with its lines.
bool IsLoading(const TCustomMemo* memo) {
  return memo->IsIn(csLoading) || memo->Parent()->IsIn(csLoading);
}

}  // namespace

// The empty line behind a last break is none.
const std::vector<TMemoStrings::Line>& TMemoStrings::Lines() const {
  if (known_) return lines_;
  lines_.clear();
  const std::string text = memo_->Text();
  for (std::size_t start = 0; start < text.size();) {
    const std::size_t end = std::min(text.find_first_of("\r\n", start), text.size());
    const bool pair = text.compare(end, 2, "\r\n") == 0;
    const std::size_t next = std::min(end + (pair ? 2 : 1), text.size());
    lines_.push_back(
        {static_cast<int>(start), text.substr(start, end - start), static_cast<int>(next)});
    start = next;
  }
  known_ = true;
  return lines_;
}

const TMemoStrings::Line& TMemoStrings::At(int index) const {
  return ::At(Lines(), index);
}

int TMemoStrings::Count() const {
  return static_cast<int>(Lines().size());
}

std::string TMemoStrings::Get(int index) const {
  return At(index).text;
}

void TMemoStrings::Replace(int start, int end, const std::string& by) {
  if (!memo_->HandleAllocated()) {
    memo_->text_.Make().replace(static_cast<std::size_t>(start),
                                static_cast<std::size_t>(end - start), WithoutZeros(by));
    TextChanged();
    memo_->Perform(CM_TEXTCHANGED);
  } else {
    SendMessage(memo_->WindowHandle(), EM_SETTARGET, static_cast<WPARAM>(start), end);
    memo_->SetSelText(by);
  }
}

// Replaces a part, in which `text` is new. The known lines follow if nothing else has changed them.
template <class Follow>
void TMemoStrings::Change(int start, int end, const std::string& by, const std::string& text,
                          Follow follow) {
  const Alive alive(this);
  const unsigned before = changes_;
  const bool isOneLine = text.find_first_of(std::string_view("\r\n\0", 3)) == text.npos;
  Replace(start, end, by);
  if (!alive) return;
  const bool isOwn = changes_ == before + 1 && !known_;
  known_ = known_ && changes_ != before;
  if (!isOwn || !isOneLine) return;
  follow();
  known_ = true;
}

void TMemoStrings::Shift(int first, int distance) {
  for (auto line = lines_.begin() + first; line != lines_.end(); ++line) {
    line->start += distance;
    line->end += distance;
  }
}

void TMemoStrings::Put(int index, const std::string& text) {
  const Line line = At(index);
  const int length = static_cast<int>(line.text.size());
  Change(line.start, line.start + length, text, text, [&] {
    const int growth = static_cast<int>(text.size()) - length;
    lines_[static_cast<std::size_t>(index)] = {line.start, text, line.end + growth};
    Shift(index + 1, growth);
  });
}

void TMemoStrings::Delete(int index) {
  const TextRange line{At(index).start, At(index).end};
  Change(line.start, line.end, {}, {}, [&] {
    lines_.erase(lines_.begin() + index);
    Shift(index, -line.Length());
  });
}

void TMemoStrings::Insert(int index, const std::string& text) {
  if (index >= Count()) return Append(text);
  const int start = At(index).start;
  const int size = static_cast<int>(text.size()) + 2;
  Change(start, start, text + "\r\n", text, [&] {
    lines_.insert(lines_.begin() + index, {start, text, start + size});
    Shift(index + 1, size);
  });
}

void TMemoStrings::Append(const std::string& text) {
  // Its window knows that the end is followed.
  const Alive alive(this);
  if (IsInOpenForm(memo_) && !IsLoading(memo_)) memo_->HandleNeeded();
  if (!alive) return;
  const int size = static_cast<int>(text.size());
  const int end = Count() == 0 ? 0 : Lines().back().end;
  const bool isOpen =
      end > 0 && Lines().back().start + static_cast<int>(Lines().back().text.size()) == end;
  if (!isOpen)
    return Change(end, end, text + "\r\n", text, [&] {
      lines_.push_back({end, text, end + size + 2});
    });
  // An empty one is a line only with its own end.
  const std::string lineEnd = text.empty() ? "\r\n" : "";
  Change(end, end, "\r\n" + text + lineEnd, text, [&] {
    lines_.back().end += 2;
    lines_.push_back({end + 2, text, end + 2 + size + static_cast<int>(lineEnd.size())});
  });
}

// One change, which shows the beginning.
void TMemoStrings::Assign(TPersistent* source) {
  const auto* lines = Cast<TStrings>(source);
  if (!lines) return Inherited::Assign(source);
  if (lines != this) SetText(lines->Text());
}

void TMemoStrings::Clear() {
  memo_->Clear();
}

std::string TMemoStrings::Text() const {
  return memo_->Text();
}

void TMemoStrings::SetText(const std::string& value) {
  memo_->SetText(AdjustLineBreaks(value));
}

void TMemoStrings::SetUpdateState(bool updating) {
  if (!memo_->HandleAllocated()) return;
  SendMessage(memo_->WindowHandle(), WM_SETREDRAW, !updating);
  if (!updating) memo_->Refresh();
}
