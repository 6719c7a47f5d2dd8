#pragma once

#include <deque>
#include <string>

// The points' texts. Those beyond its end have none, and the last in it has one.
class TLabelsList {
 public:
  int Count() const { return static_cast<int>(labels_.size()); }
  bool IsEmpty() const { return labels_.empty(); }
  const std::string& Get(int index) const;
  void Set(int index, const std::string& text);
  void Insert(int index, const std::string& text);
  void Delete(int start, int quantity);
  void Exchange(int a, int b);
  void Clear() { labels_.clear(); }

 private:
  void ForgetEmptyEnd();

  std::deque<std::string> labels_;
};
