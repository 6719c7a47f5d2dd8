#include "TMemoStrings.h"

#include "EditMessages.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "TMemo.h"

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
  if (index < 0 || index >= Count())
    throw EListError("List index out of bounds (" + std::to_string(index) + ")");
  return Lines()[static_cast<std::size_t>(index)];
}

int TMemoStrings::Count() const {
  return static_cast<int>(Lines().size());
}

std::string TMemoStrings::Get(int index) const {
  return At(index).text;
}

void TMemoStrings::Replace(int start, int end, const std::string& by) {
  if (!memo_->HandleAllocated()) {
    std::string text = memo_->Text();
    text.replace(static_cast<std::size_t>(start), static_cast<std::size_t>(end - start), by);
    memo_->SetText(text);
  } else {
    SendMessage(memo_->WindowHandle(), EM_SETSEL, static_cast<WPARAM>(start), end);
    memo_->SetSelText(by);
  }
}

void TMemoStrings::Put(int index, const std::string& text) {
  const Line& line = At(index);
  Replace(line.start, line.start + static_cast<int>(line.text.size()), text);
}

void TMemoStrings::Delete(int index) {
  const Line& line = At(index);
  Replace(line.start, line.end, {});
}

void TMemoStrings::Insert(int index, const std::string& text) {
  if (index < Count()) {
    const int start = At(index).start;
    return Replace(start, start, text + "\r\n");
  }
  const std::string all = memo_->Text();
  const int end = static_cast<int>(all.size());
  const bool open = end > 0 && all.back() != '\n' && all.back() != '\r';
  Replace(end, end, open ? "\r\n" + text : text + "\r\n");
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
