#pragma once

#include <string>
#include <string_view>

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
