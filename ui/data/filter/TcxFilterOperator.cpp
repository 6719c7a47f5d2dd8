#include "TcxFilterOperator.h"

#include <limits>

#include "DateArithmetic.h"
#include "FilterStrings.h"
#include "TcxFilterCriteria.h"
#include "Text.h"
#include "VariantTexts.h"
#include "cxVariants.h"

TcxFilterCriteria& TcxFilterOperator::Criteria() const {
  return *condition_.OwnerCriteria();
}

std::string TcxFilterOperator::ValueFilterText(const Variant& value) const {
  std::string text;
  if (CustomValueText(value, text)) return text;
  const auto quoted = [](const std::string& content) {
    std::string result = "'";
    for (const char c : content) result.append(c == '\'' ? 2 : 1, c);
    return result + "'";
  };
  if (value.IsText())
    text = quoted(value.ToText());
  else if (VarIsDateOrTimeStamp(value))
    text = quoted(Criteria().GetDateValueText(value));
  else if (value.Code() == varBoolean)
    text = Criteria().GetValueText(value);
  else
    text = value.IsNull() ? "NULL" : value.ToText();
  Criteria().AdjustValueText(condition_, value, text);
  return text;
}

namespace {

std::string Parenthesized(const std::string& text) {
  return "(" + text + ")";
}

// "a; b;c" as its parts, without the blanks around them.
std::vector<std::string> SplitParts(std::string_view text) {
  std::vector<std::string> parts;
  for (bool more = true; more;) {
    const std::size_t end = text.find(';');
    parts.emplace_back(Trim(text.substr(0, end)));
    more = end != text.npos;
    if (more) text.remove_prefix(end + 1);
  }
  return parts;
}

std::string Joined(const std::vector<std::string>& parts, std::string_view separator) {
  std::string text;
  for (std::size_t i = 0; i < parts.size(); ++i) {
    if (i > 0) text += separator;
    text += parts[i];
  }
  return text;
}

// =, <>, <, <=, >, >=
class RelationOperator : public TcxFilterOperator {
 public:
  RelationOperator(TcxFilterCriteriaItem& condition, TcxFilterConditionKind kind)
      : TcxFilterOperator(condition), kind_(kind) {}

  bool Matches(const Variant& recordValue, const Variant& conditionValue) const override {
    return Holds(CompareVariants(recordValue, conditionValue));
  }
  std::optional<FilterRange> Range(const Variant& value) const override {
    if (value.IsArray() || value.IsNull() || value.IsEmpty()) return {};
    FilterRange range;
    const bool isEqual = kind_ == ckEqual || kind_ == ckNotEqual;
    if (isEqual || kind_ == ckGreater || kind_ == ckGreaterEqual) range.low = value;
    if (isEqual || kind_ == ckLess || kind_ == ckLessEqual) range.high = value;
    range.lowIncluded = kind_ != ckGreater;
    range.highIncluded = kind_ != ckLess;
    range.inverted = kind_ == ckNotEqual;
    range.nullMatches = Holds(-1);  // Null comes before every value
    return range;
  }
  std::string UserText() const override {
    static constexpr const ResString* texts[] = {
        &cxSFilterOperatorEqual,     &cxSFilterOperatorNotEqual, &cxSFilterOperatorLess,
        &cxSFilterOperatorLessEqual, &cxSFilterOperatorGreater,  &cxSFilterOperatorGreaterEqual};
    return ResourceStringText(*texts[kind_]);
  }
  std::string OperatorSymbol() const override {
    static constexpr const char* symbols[] = {"=", "<>", "<", "<=", ">", ">="};
    return symbols[kind_];
  }

  // A condition over several fields, "A;B", has a value for each.
  bool UsesExpression() const override {
    return (kind_ == ckEqual || kind_ == ckNotEqual) && Condition().Value().IsArray();
  }
  std::string ExpressionText(const Variant& value) const override {
    if (!value.IsArray()) return ValueFilterText(value);
    std::vector<std::string> fields = SplitParts(Condition().GetFieldName());
    std::vector<std::string> terms;
    fields.resize(value.ArrayHigh() - value.ArrayLow() + 1);
    for (std::size_t i = 0; i < fields.size(); ++i)
      terms.push_back(
          Parenthesized(fields[i] + " = " +
                        ValueFilterText(value.Element(value.ArrayLow() + static_cast<int>(i)))));
    const std::string text = Joined(terms, " AND ");
    return kind_ == ckNotEqual ? "NOT " + Parenthesized(text) : text;
  }

 private:
  bool Holds(int order) const {
    switch (kind_) {
      case ckEqual:
        return order == 0;
      case ckNotEqual:
        return order != 0;
      case ckLess:
        return order < 0;
      case ckLessEqual:
        return order <= 0;
      case ckGreater:
        return order > 0;
      default:
        return order >= 0;
    }
  }
  TcxFilterConditionKind kind_;
};

// One that has a contrary.
class NegatableOperator : public TcxFilterOperator {
 public:
  NegatableOperator(TcxFilterCriteriaItem& condition, bool negated)
      : TcxFilterOperator(condition), negated_(negated) {}

 protected:
  std::string WithNot(const std::string& text) const {
    return negated_ ? "NOT " + Parenthesized(text) : text;
  }

  const bool negated_;
};

class NullOperator : public NegatableOperator {
 public:
  using NegatableOperator::NegatableOperator;
  bool Matches(const Variant& recordValue, const Variant&) const override {
    return Condition().IsValueNull(recordValue) != negated_;
  }
  std::optional<FilterRange> Range(const Variant&) const override {
    if (Criteria().Options().Has(fcoSoftNull)) return {};
    return FilterRange{.inverted = !negated_, .nullMatches = !negated_};
  }
  bool TestsNull() const override { return true; }
  std::string UserText() const override {
    return ResourceStringText(negated_ ? cxSFilterOperatorIsNotNull : cxSFilterOperatorIsNull);
  }
  std::string OperatorSymbol() const override { return negated_ ? "<>" : "="; }
  void AdjustDisplayValue(std::string& text) const override {
    if (Criteria().Options().Has(fcoShowOperatorDescription)) text.clear();
  }
};

class LikeOperator : public NegatableOperator {
 public:
  using NegatableOperator::NegatableOperator;
  bool Matches(const Variant& recordValue, const Variant& conditionValue) const override {
    return MatchesLike(VariantToAnsiString(recordValue), VariantToAnsiString(conditionValue),
                       Criteria().Wildcards()) != negated_;
  }
  std::string UserText() const override {
    static constexpr const ResString* texts[2][4] = {
        {&cxSFilterOperatorLike, &cxSFilterOperatorBeginsWith, &cxSFilterOperatorEndsWith,
         &cxSFilterOperatorContains},
        {&cxSFilterOperatorNotLike, &cxSFilterOperatorDoesNotBeginWith,
         &cxSFilterOperatorDoesNotEndWith, &cxSFilterOperatorDoesNotContain}};
    std::string pattern = VariantToAnsiString(Condition().Value());
    const LikeForm form = TrimLikeWildcards(pattern, Criteria().PercentWildcard());
    return ResourceStringText(*texts[negated_][static_cast<int>(form)]);
  }
  std::string OperatorSymbol() const override { return negated_ ? "NOT LIKE" : "LIKE"; }
  void AdjustDisplayValue(std::string& text) const override {
    if (Criteria().Options().Has(fcoShowOperatorDescription))
      TrimLikeWildcards(text, Criteria().PercentWildcard());
  }
  bool UsesExpression() const override { return negated_ && Criteria().ExpandLike; }
  std::string ExpressionText(const Variant& value) const override {
    if (!negated_) return ValueFilterText(value);
    return " NOT " + Parenthesized(Condition().GetFieldName() + " LIKE " + ValueFilterText(value));
  }
};

class BetweenOperator : public NegatableOperator {
 public:
  using NegatableOperator::NegatableOperator;
  bool Matches(const Variant& recordValue, const Variant& range) const override {
    if (!IsRange(range)) return false;
    const bool inside = CompareVariants(range.Element(0), recordValue) <= 0 &&
                        CompareVariants(recordValue, range.Element(1)) <= 0;
    return inside != negated_;
  }
  std::optional<FilterRange> Range(const Variant& range) const override {
    if (!IsRange(range) || range.Element(0).IsNull() || range.Element(1).IsNull()) return {};
    return FilterRange{.low = range.Element(0),
                       .high = range.Element(1),
                       .inverted = negated_,
                       .nullMatches = negated_};
  }
  std::string UserText() const override {
    return ResourceStringText(negated_ ? cxSFilterOperatorNotBetween : cxSFilterOperatorBetween);
  }
  std::string OperatorSymbol() const override { return negated_ ? "NOT BETWEEN" : "BETWEEN"; }
  bool NeedsUserText() const override { return true; }
  void AdjustDisplayValue(std::string& text) const override {
    std::vector<std::string> parts = SplitParts(text);
    parts.resize(2);
    text = Joined(parts, " " + ResourceStringText(cxSFilterAndCaption) + " ");
  }
  bool UsesExpression() const override { return Criteria().ExpandBetween; }
  std::string ExpressionText(const Variant& range) const override {
    if (!IsRange(range)) return ValueFilterText(range);
    const std::string field = Condition().GetFieldName();
    const std::string text = Parenthesized(field + " >= " + ValueFilterText(range.Element(0))) +
                             " AND " +
                             Parenthesized(field + " <= " + ValueFilterText(range.Element(1)));
    return WithNot(text);
  }

 protected:
  bool CustomValueText(const Variant& range, std::string& text) const override {
    if (!IsRange(range)) return false;
    text = ValueFilterText(range.Element(0)) + " AND " + ValueFilterText(range.Element(1));
    return true;
  }

 private:
  // A value from a stream may be anything.
  static bool IsRange(const Variant& value) {
    return value.IsArray() && value.ArrayLow() == 0 && value.ArrayHigh() >= 1;
  }
};

class InListOperator : public NegatableOperator {
 public:
  using NegatableOperator::NegatableOperator;
  bool Matches(const Variant& recordValue, const Variant& list) const override {
    if (!list.IsArray()) return false;
    for (int i = list.ArrayLow(); i <= list.ArrayHigh(); ++i)
      if (list.Element(i) == recordValue) return !negated_;
    return negated_;
  }
  std::string UserText() const override {
    return ResourceStringText(negated_ ? cxSFilterOperatorNotInList : cxSFilterOperatorInList);
  }
  std::string OperatorSymbol() const override { return negated_ ? "NOT IN" : "IN"; }
  bool NeedsUserText() const override { return true; }
  void AdjustDisplayValue(std::string& text) const override {
    text = Parenthesized(Joined(SplitParts(text), ", "));
  }
  bool UsesExpression() const override { return Criteria().ExpandIn; }
  std::string ExpressionText(const Variant& list) const override {
    if (!list.IsArray()) return ValueFilterText(list);
    std::vector<std::string> terms = Texts(list);
    for (std::string& term : terms) term = Parenthesized(Condition().GetFieldName() + " = " + term);
    const std::string text = Joined(terms, " OR ");
    return WithNot(text);
  }

 protected:
  bool CustomValueText(const Variant& list, std::string& text) const override {
    if (!list.IsArray()) return false;
    text = Parenthesized(Joined(Texts(list), ", "));
    return true;
  }

 private:
  std::vector<std::string> Texts(const Variant& list) const {
    std::vector<std::string> texts;
    for (int i = list.ArrayLow(); i <= list.ArrayHigh(); ++i)
      texts.push_back(ValueFilterText(list.Element(i)));
    return texts;
  }
};

// From the start to before the end; 0 is open.
struct DateRange {
  TDateTime start = 0;
  TDateTime end = 0;
};

enum class DateUnit : std::uint8_t { Days, Weeks, Months, Years };
constexpr int kOpen = std::numeric_limits<int>::max();

// From the start of one unit to that of another, counted from the current one.
struct DateKind {
  const ResString* text;
  DateUnit unit;
  int from;
  int to;

  DateRange Range(TDateTime today) const { return {StartOf(from, today), StartOf(to, today)}; }
  TDateTime StartOf(int offset, TDateTime today) const {
    if (offset == kOpen) return 0;
    if (unit == DateUnit::Days) return today + offset;
    if (unit == DateUnit::Weeks) return FirstDayOfWeekOf(today) + 7 * offset;
    const DateParts date = DecodeDate(today);
    if (unit == DateUnit::Years) return EncodeDate(date.year + offset, 1, 1);
    const int month = date.year * 12 + date.month - 1 + offset;
    return EncodeDate(month / 12, month % 12 + 1, 1);
  }
};

// From ckYesterday to ckInFuture. "Last 7 days" and "next 7 days" begin and end with today.
constexpr DateKind kDateKinds[] = {
    {&cxSFilterOperatorYesterday, DateUnit::Days, -1, 0},
    {&cxSFilterOperatorToday, DateUnit::Days, 0, 1},
    {&cxSFilterOperatorTomorrow, DateUnit::Days, 1, 2},
    {&cxSFilterOperatorLast7Days, DateUnit::Days, -6, 1},
    {&cxSFilterOperatorLastWeek, DateUnit::Weeks, -1, 0},
    {&cxSFilterOperatorLast14Days, DateUnit::Days, -13, 1},
    {&cxSFilterOperatorLastTwoWeeks, DateUnit::Weeks, -2, 0},
    {&cxSFilterOperatorLast30Days, DateUnit::Days, -29, 1},
    {&cxSFilterOperatorLastMonth, DateUnit::Months, -1, 0},
    {&cxSFilterOperatorLastYear, DateUnit::Years, -1, 0},
    {&cxSFilterOperatorPast, DateUnit::Days, kOpen, 0},
    {&cxSFilterOperatorThisWeek, DateUnit::Weeks, 0, 1},
    {&cxSFilterOperatorThisMonth, DateUnit::Months, 0, 1},
    {&cxSFilterOperatorThisYear, DateUnit::Years, 0, 1},
    {&cxSFilterOperatorNext7Days, DateUnit::Days, 0, 7},
    {&cxSFilterOperatorNextWeek, DateUnit::Weeks, 1, 2},
    {&cxSFilterOperatorNext14Days, DateUnit::Days, 0, 14},
    {&cxSFilterOperatorNextTwoWeeks, DateUnit::Weeks, 1, 3},
    {&cxSFilterOperatorNext30Days, DateUnit::Days, 0, 30},
    {&cxSFilterOperatorNextMonth, DateUnit::Months, 1, 2},
    {&cxSFilterOperatorNextYear, DateUnit::Years, 1, 2},
    {&cxSFilterOperatorFuture, DateUnit::Days, 1, kOpen},
};
static_assert(std::size(kDateKinds) == ckInFuture - ckYesterday + 1);

class DateOperator : public TcxFilterOperator {
 public:
  DateOperator(TcxFilterCriteriaItem& condition, const DateKind& kind)
      : TcxFilterOperator(condition), kind_(kind) {
    PrepareRange();
  }
  void PrepareRange() override { range_ = kind_.Range(Date()); }
  bool Matches(const Variant& recordValue, const Variant&) const override {
    if (Condition().IsValueNull(recordValue)) return false;
    if (range_.start != 0 && Variant::Date(range_.start) > recordValue) return false;
    return range_.end == 0 || recordValue < Variant::Date(range_.end);
  }
  std::optional<FilterRange> Range(const Variant&) const override {
    FilterRange range{.highIncluded = false};
    if (range_.start != 0) range.low = Variant::Date(range_.start);
    if (range_.end != 0) range.high = Variant::Date(range_.end);
    return range;
  }
  std::string UserText() const override { return ResourceStringText(*kind_.text); }
  std::string OperatorSymbol() const override { return UserText(); }
  void AdjustDisplayValue(std::string& text) const override { text.clear(); }
  bool UsesExpression() const override { return true; }
  std::string ExpressionText(const Variant&) const override {
    std::vector<std::string> terms;
    const auto add = [&](const char* symbol, TDateTime date) {
      if (date != 0)
        terms.push_back(Parenthesized(Condition().GetFieldName() + symbol +
                                      ValueFilterText(Variant::Date(date))));
    };
    add(" >= ", range_.start);
    add(" < ", range_.end);
    return Joined(terms, " AND ");
  }

 private:
  const DateKind& kind_;
  DateRange range_;
};

}  // namespace

std::unique_ptr<TcxFilterOperator> MakeFilterOperator(TcxFilterConditionKind kind,
                                                      TcxFilterCriteriaItem& condition) {
  switch (kind) {
    case ckLike:
    case ckNotLike:
      return std::make_unique<LikeOperator>(condition, kind == ckNotLike);
    case ckBetween:
    case ckNotBetween:
      return std::make_unique<BetweenOperator>(condition, kind == ckNotBetween);
    case ckInList:
    case ckNotInList:
      return std::make_unique<InListOperator>(condition, kind == ckNotInList);
    case ckIsNull:
    case ckIsNotNull:
      return std::make_unique<NullOperator>(condition, kind == ckIsNotNull);
    default:
      break;
  }
  if (kind >= ckYesterday)
    return std::make_unique<DateOperator>(condition, kDateKinds[kind - ckYesterday]);
  return std::make_unique<RelationOperator>(condition, kind);
}
