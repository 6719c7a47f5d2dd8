#pragma once

#include "TStrings.h"

class TCustomMemo;

// A memo's text as lines. They are taken apart once after a change by others.
class TMemoStrings : public TStrings {
  CLASS(TMemoStrings, TStrings)
 public:
  using TStrings::Create;
  virtual void Create(TCustomMemo* memo) { memo_ = memo; }
  void TextChanged() {
    known_ = false;
    ++changes_;
  }

  int Count() const override;
  std::string Get(int index) const override;
  void Put(int index, const std::string& text) override;
  void Assign(TPersistent* source) override;
  void Clear() override;
  void Delete(int index) override;
  void Insert(int index, const std::string& text) override;
  std::string Text() const override;
  void SetText(const std::string& value) override;

 protected:
  void SetUpdateState(bool updating) override;

 private:
  struct Line {
    int start;
    std::string text;
    int end;  // behind its break
  };
  const std::vector<Line>& Lines() const;
  const Line& At(int index) const;
  void Replace(int start, int end, const std::string& by);
  template <class Follow>
  void Change(int start, int end, const std::string& by, const std::string& text, Follow follow);
  void Append(const std::string& text);
  void Shift(int first, int distance);

  TCustomMemo* memo_ = nullptr;
  mutable std::vector<Line> lines_;
  mutable bool known_ = false;
  unsigned changes_ = 0;
};
