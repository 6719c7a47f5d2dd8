#pragma once

#include <memory>
#include <span>
#include <vector>

#include "RegExprLexer.h"

// A pattern as a tree: alternatives, each a row of elements.
struct RegExprElement;
using RegExprAlternative = std::vector<RegExprElement>;
using RegExprAlternatives = std::vector<RegExprAlternative>;

// A character or a group of alternatives, with its quantifier.
struct RegExprElement {
  TcxRegExprItem item;                               // unless it is a group;
  std::shared_ptr<const RegExprAlternatives> group;  // copies of one have the same
  bool isOptional = false;                           // ? and *
  bool isRepeated = false;                           // * and +
  bool canMatchEmpty = false;
  int states = 1;  // that a matcher needs for it

  bool HasQuantifier() const { return isOptional || isRepeated; }
};

// Every fault is added to the errors, and the tree is then of no use.
RegExprAlternatives ParseRegExpr(std::span<const TcxLexem> lexems, TcxRegExprErrors& errors);
