#pragma once

// Part of a text: from `start` up to, not including, `end`.
struct TextRange {
  int start = 0;
  int end = 0;
  int Length() const { return end - start; }
  bool IsEmpty() const { return start == end; }
  bool operator==(const TextRange&) const = default;
};
