#pragma once

#include <memory>
#include <optional>
#include <string>

#include "FilterTypes.h"
#include "Variant.h"

class TcxFilterCriteria;
class TcxFilterCriteriaItem;

// A condition as one stretch of the order of values, so that a pass over many records can test it
// on the stored values. Without a bound it is open on that side.
struct FilterRange {
  std::optional<Variant> low = {};
  std::optional<Variant> high = {};
  bool lowIncluded = true;
  bool highIncluded = true;
  bool inverted = false;     // everything else
  bool nullMatches = false;  // whatever the bounds say
};

// What a condition's kind means: which values match, and how it is written for people and in filter
// expressions.
class TcxFilterOperator {
 public:
  explicit TcxFilterOperator(TcxFilterCriteriaItem& condition) : condition_(condition) {}
  virtual ~TcxFilterOperator() = default;
  TcxFilterOperator(const TcxFilterOperator&) = delete;
  TcxFilterOperator& operator=(const TcxFilterOperator&) = delete;

  // Both values as the criteria prepares them.
  virtual bool Matches(const Variant& recordValue, const Variant& conditionValue) const = 0;
  virtual std::optional<FilterRange> Range(const Variant& conditionValue) const { return {}; }
  virtual bool TestsNull() const { return false; }
  // Dates that the kind stands for follow the calendar; called when conditions may have changed.
  virtual void PrepareRange() {}

  virtual std::string UserText() const { return OperatorSymbol(); }  // "begins with"
  virtual std::string OperatorSymbol() const = 0;                    // "LIKE"
  virtual bool NeedsUserText() const { return false; }               // captions never show a symbol
  virtual void AdjustDisplayValue(std::string& text) const {}

  // The condition's value in a filter expression: 'text', NULL, (1, 2).
  std::string ValueFilterText(const Variant& value) const;
  // Whether the whole condition is written as an expression instead of field, symbol and value.
  virtual bool UsesExpression() const { return false; }
  virtual std::string ExpressionText(const Variant& value) const { return ValueFilterText(value); }

 protected:
  // Lists and ranges have texts of their own.
  virtual bool CustomValueText(const Variant& value, std::string& text) const { return false; }
  TcxFilterCriteriaItem& Condition() const { return condition_; }
  TcxFilterCriteria& Criteria() const;

 private:
  TcxFilterCriteriaItem& condition_;
};

std::unique_ptr<TcxFilterOperator> MakeFilterOperator(TcxFilterConditionKind kind,
                                                      TcxFilterCriteriaItem& condition);
