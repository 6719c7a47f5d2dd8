#include "TcxFilterOperator.h"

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
    fields.resize(static_cast<std::size_t>(value.ArrayHigh() - value.ArrayLow() + 1));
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

class NullOperator : public TcxFilterOperator {
 public:
  NullOperator(TcxFilterCriteriaItem& condition, bool negated)
      : TcxFilterOperator(condition), negated_(negated) {}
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

 private:
  bool negated_;
};

class LikeOperator : public TcxFilterOperator {
 public:
  LikeOperator(TcxFilterCriteriaItem& condition, bool negated)
      : TcxFilterOperator(condition), negated_(negated) {}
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

 private:
  bool negated_;
};

class BetweenOperator : public TcxFilterOperator {
 public:
  BetweenOperator(TcxFilterCriteriaItem& condition, bool negated)
      : TcxFilterOperator(condition), negated_(negated) {}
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
    return negated_ ? "NOT " + Parenthesized(text) : text;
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
  bool negated_;
};

class InListOperator : public TcxFilterOperator {
 public:
  InListOperator(TcxFilterCriteriaItem& condition, bool negated)
      : TcxFilterOperator(condition), negated_(negated) {}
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
    return negated_ ? "NOT " + Parenthesized(text) : text;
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
  bool negated_;
};

// From the start to before the end; 0 is open.
struct DateRange {
  TDateTime start = 0;
  TDateTime end = 0;
};

// "Last 7 days" and "next 7 days" begin and end with today.
DateRange LastDays(TDateTime today, int count) {
  return {today + 1 - count, today + 1};
}
DateRange NextDays(TDateTime today, int count) {
  return {today, today + count};
}
// Whole months and years, counted from the current one.
DateRange Months(TDateTime today, int offset) {
  const DateParts date = DecodeDate(today);
  const auto first = [&](int months) {
    const int month = date.year * 12 + date.month - 1 + months;
    return EncodeDate(month / 12, month % 12 + 1, 1);
  };
  return {first(offset), first(offset + 1)};
}
DateRange Years(TDateTime today, int offset) {
  const int year = DecodeDate(today).year + offset;
  return {EncodeDate(year, 1, 1), EncodeDate(year + 1, 1, 1)};
}
DateRange Weeks(TDateTime today, int from, int to) {
  const TDateTime week = FirstDayOfWeekOf(today);
  return {week + 7 * from, week + 7 * to};
}

struct DateKind {
  const ResString* text;
  DateRange (*range)(TDateTime today);
};

// From ckYesterday to ckInFuture.
constexpr DateKind kDateKinds[] = {
    {&cxSFilterOperatorYesterday,
     [](TDateTime today) {
       return DateRange{today - 1, today};
     }},
    {&cxSFilterOperatorToday,
     [](TDateTime today) {
       return DateRange{today, today + 1};
     }},
    {&cxSFilterOperatorTomorrow,
     [](TDateTime today) {
       return DateRange{today + 1, today + 2};
     }},
    {&cxSFilterOperatorLast7Days, [](TDateTime today) { return LastDays(today, 7); }},
    {&cxSFilterOperatorLastWeek, [](TDateTime today) { return Weeks(today, -1, 0); }},
    {&cxSFilterOperatorLast14Days, [](TDateTime today) { return LastDays(today, 14); }},
    {&cxSFilterOperatorLastTwoWeeks, [](TDateTime today) { return Weeks(today, -2, 0); }},
    {&cxSFilterOperatorLast30Days, [](TDateTime today) { return LastDays(today, 30); }},
    {&cxSFilterOperatorLastMonth, [](TDateTime today) { return Months(today, -1); }},
    {&cxSFilterOperatorLastYear, [](TDateTime today) { return Years(today, -1); }},
    {&cxSFilterOperatorPast,
     [](TDateTime today) {
       return DateRange{0, today};
     }},
    {&cxSFilterOperatorThisWeek, [](TDateTime today) { return Weeks(today, 0, 1); }},
    {&cxSFilterOperatorThisMonth, [](TDateTime today) { return Months(today, 0); }},
    {&cxSFilterOperatorThisYear, [](TDateTime today) { return Years(today, 0); }},
    {&cxSFilterOperatorNext7Days, [](TDateTime today) { return NextDays(today, 7); }},
    {&cxSFilterOperatorNextWeek, [](TDateTime today) { return Weeks(today, 1, 2); }},
    {&cxSFilterOperatorNext14Days, [](TDateTime today) { return NextDays(today, 14); }},
    {&cxSFilterOperatorNextTwoWeeks, [](TDateTime today) { return Weeks(today, 1, 3); }},
    {&cxSFilterOperatorNext30Days, [](TDateTime today) { return NextDays(today, 30); }},
    {&cxSFilterOperatorNextMonth, [](TDateTime today) { return Months(today, 1); }},
    {&cxSFilterOperatorNextYear, [](TDateTime today) { return Years(today, 1); }},
    {&cxSFilterOperatorFuture,
     [](TDateTime today) {
       return DateRange{today + 1, 0};
     }},
};
static_assert(std::size(kDateKinds) == ckInFuture - ckYesterday + 1);

class DateOperator : public TcxFilterOperator {
 public:
  DateOperator(TcxFilterCriteriaItem& condition, const DateKind& kind)
      : TcxFilterOperator(condition), kind_(kind) {
    PrepareRange();
  }
  void PrepareRange() override { range_ = kind_.range(Date()); }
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
