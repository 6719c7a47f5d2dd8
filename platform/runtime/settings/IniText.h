#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "NamedList.h"

// The sections and entries of a settings file, in their order. Names compare without case; comments
// and blank lines stay where they are.
class IniText {
 public:
  struct Entry {
    std::string name;
    std::string value;
  };
  struct Section {
    std::string name;  // the lines before the first section have none
    NamedList<Entry> entries;
  };

  IniText() = default;
  explicit IniText(std::string_view text);
  std::string Text() const;

  const NamedList<Section>& Sections() const { return sections_; }
  const Section* Find(std::string_view section) const { return sections_.Find(section); }
  const std::string* Value(std::string_view section, std::string_view name) const;
  void SetValue(std::string_view section, std::string_view name, std::string_view value);
  void EraseSection(std::string_view section) { sections_.Erase(section); }

 private:
  NamedList<Section> sections_;
};

// One whose file others write, too: its changes go into what the file has by then. Without a file
// it is a store of its own.
class SharedIniText {
 public:
  using Change = std::function<void(IniText& text)>;

  SharedIniText() = default;
  explicit SharedIniText(IniText file) : text_(std::move(file)), hasFile_(true) {}
  const IniText* operator->() const { return &text_; }
  bool IsChanged() const { return !unsaved_.empty(); }
  void Apply(Change change) {
    change(text_);
    if (hasFile_) unsaved_.push_back(std::move(change));
  }
  // `write` may raise: the changes then wait for the next time.
  template <class Write>
  void Save(IniText file, Write write) {
    for (const Change& change : unsaved_) change(file);
    write(file.Text());
    text_ = std::move(file);
    unsaved_.clear();
  }

 private:
  IniText text_;
  std::vector<Change> unsaved_;
  bool hasFile_ = false;
};
