#pragma once

#include <string>
#include <vector>

#include "EditErrors.h"

// Where in a pattern a character stands, both counted from 1; 0 is nowhere.
struct RegExprPlace {
  int line = 0;
  int column = 0;
};

// One fault of a pattern.
struct TcxRegExprError {
  RegExprPlace place;
  std::string text;

  // With its place before it: "Line1, Char4: …".
  std::string FullText() const;
};

using TcxRegExprErrors = std::vector<TcxRegExprError>;

// All faults of a pattern that does not compile.
class EcxRegExprError : public EcxEditError {
 public:
  explicit EcxRegExprError(TcxRegExprErrors errors) : errors_(std::move(errors)) {}
  const TcxRegExprErrors& Errors() const { return errors_; }

 private:
  TcxRegExprErrors errors_;
};
