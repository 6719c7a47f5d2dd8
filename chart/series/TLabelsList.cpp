#include "TLabelsList.h"

#include <algorithm>

const std::string& TLabelsList::Get(int index) const {
  static const std::string kNone;
  return index >= 0 && index < Count() ? labels_[static_cast<std::size_t>(index)] : kNone;
}

void TLabelsList::Set(int index, const std::string& text) {
  if (index >= Count()) {
    if (text.empty()) return;
    labels_.resize(static_cast<std::size_t>(index) + 1);
  }
  labels_[static_cast<std::size_t>(index)] = text;
  ForgetEmptyEnd();
}

void TLabelsList::Insert(int index, const std::string& text) {
  if (text.empty() && index >= Count()) return;
  if (index > Count()) labels_.resize(static_cast<std::size_t>(index));
  labels_.insert(labels_.begin() + index, text);
}

void TLabelsList::Delete(int start, int quantity) {
  const int end = std::min(start + quantity, Count());
  if (start < end) labels_.erase(labels_.begin() + start, labels_.begin() + end);
  ForgetEmptyEnd();
}

void TLabelsList::Exchange(int a, int b) {
  if (std::max(a, b) >= Count()) {
    if (std::min(a, b) >= Count()) return;
    labels_.resize(static_cast<std::size_t>(std::max(a, b)) + 1);
  }
  std::swap(labels_[static_cast<std::size_t>(a)], labels_[static_cast<std::size_t>(b)]);
  ForgetEmptyEnd();
}

void TLabelsList::ForgetEmptyEnd() {
  while (!labels_.empty() && labels_.back().empty()) labels_.pop_back();
}
