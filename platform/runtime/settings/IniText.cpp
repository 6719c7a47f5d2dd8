#include "IniText.h"

#include <algorithm>

#include "HexText.h"
#include "Identifier.h"
#include "Text.h"

namespace {

// A line break would make a value end and another entry begin.
std::string OneLine(std::string_view text) {
  std::string line(text);
  std::replace_if(
      line.begin(), line.end(), [](char c) { return c == '\r' || c == '\n'; }, ' ');
  return line;
}

// In a name, what would end it or make the line something else is written as "%3D".
bool IsSpecial(char c, bool atEdge) {
  const auto code = static_cast<unsigned char>(c);
  return c == '=' || c == '%' || code < ' ' || (atEdge && (c == ' ' || c == ';' || c == '['));
}

std::string EscapedName(std::string_view name) {
  std::string text;
  for (std::size_t i = 0; i < name.size(); ++i) {
    if (IsSpecial(name[i], i == 0 || i + 1 == name.size()))
      text += '%' + BytesToHexText(name.substr(i, 1));
    else
      text += name[i];
  }
  return text;
}

std::string UnescapedName(std::string_view text) {
  std::string name;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const std::string code = text[i] == '%' ? HexTextToBytes(text.substr(i + 1, 2)) : std::string();
    // Only what is written so: a person's own "100%" stays.
    const bool escaped = code.size() == 1 && IsSpecial(code[0], true);
    name += escaped ? code[0] : text[i];
    if (escaped) i += 2;
  }
  return name;
}

}  // namespace

IniText::IniText(std::string_view text) {
  if (constexpr std::string_view mark = "\uFEFF"; text.starts_with(mark))
    text.remove_prefix(mark.size());  // some editors begin their files so
  while (!text.empty()) {
    const std::size_t end = std::min(text.find('\n'), text.size());
    std::string_view line = text.substr(0, end);
    text.remove_prefix(std::min(end + 1, text.size()));
    if (line.ends_with('\r')) line.remove_suffix(1);
    const std::string_view trimmed = Trim(line);
    if (trimmed.starts_with('[') && trimmed.ends_with(']')) {
      sections_.Add({std::string(trimmed.substr(1, trimmed.size() - 2)), {}});
      continue;
    }
    if (sections_.empty()) sections_.Add({});
    const std::size_t equals = trimmed.starts_with(';') ? line.npos : line.find('=');
    if (equals == line.npos) {
      sections_.back().entries.Add({{}, std::string(line)});
      continue;
    }
    const std::string_view name = line.substr(0, equals);
    const std::string_view value = line.substr(equals + 1);
    // Blanks of a value are its own, unless a person has written "name = value".
    const bool isSpaced = name.ends_with(' ') || name.ends_with('\t');
    sections_.back().entries.Add(
        {UnescapedName(Trim(name)), std::string(isSpaced ? Trim(value) : value)});
  }
}

std::string IniText::Text() const {
  std::string text;
  for (const Section& section : sections_) {
    if (!section.name.empty()) text += "[" + section.name + "]\n";
    for (const Entry& entry : section.entries)
      text += entry.name.empty() ? entry.value + "\n"
                                 : EscapedName(entry.name) + "=" + entry.value + "\n";
  }
  return text;
}

const std::string* IniText::Value(std::string_view section, std::string_view name) const {
  const Section* found = Find(section);
  const Entry* entry = found && !name.empty() ? found->entries.Find(name) : nullptr;
  return entry ? &entry->value : nullptr;
}

void IniText::SetValue(std::string_view section, std::string_view name, std::string_view value) {
  Section* found = sections_.Find(section);
  // What has no section stands before the first.
  if (!found)
    found = section.empty() ? &sections_.AddFirst({}) : &sections_.Add({OneLine(section), {}});
  if (Entry* entry = found->entries.Find(name))
    entry->value = OneLine(value);
  else
    found->entries.Add({std::string(name), OneLine(value)});
}
