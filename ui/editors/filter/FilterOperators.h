#pragma once

#include <string>

#include "Set.h"

// The operators that a filter builder offers. The numbers are fixed.
enum TcxFilterOperatorKind : std::uint8_t {
  fokNone,
  fokEqual,
  fokNotEqual,
  fokLess,
  fokLessEqual,
  fokGreater,
  fokGreaterEqual,
  fokLike,
  fokNotLike,
  fokIsNull,
  fokIsNotNull,
  fokBetween,
  fokNotBetween,
  fokInList,
  fokNotInList,
  fokYesterday,
  fokToday,
  fokTomorrow,
  fokLast7Days,
  fokLastWeek,
  fokLast14Days,
  fokLastTwoWeeks,
  fokLast30Days,
  fokLastMonth,
  fokLastYear,
  fokPast,
  fokThisWeek,
  fokThisMonth,
  fokThisYear,
  fokNext7Days,
  fokNextWeek,
  fokNext14Days,
  fokNextTwoWeeks,
  fokNext30Days,
  fokNextMonth,
  fokNextYear,
  fokFuture,
};
using TcxFilterOperatorKinds = Set<TcxFilterOperatorKind>;

inline constexpr TcxFilterOperatorKinds kComparingOperators{
    fokEqual,   fokNotEqual,     fokLess,   fokLessEqual,
    fokGreater, fokGreaterEqual, fokIsNull, fokIsNotNull};
inline constexpr TcxFilterOperatorKinds kLikeOperators{fokLike, fokNotLike};
inline constexpr TcxFilterOperatorKinds kRangeOperators{fokBetween, fokNotBetween, fokInList,
                                                        fokNotInList};

// In the user's words; empty for none.
std::string GetFilterOperatorCaption(TcxFilterOperatorKind kind);

// The builder's list leaves out "is blank" and "is not blank": they are "equals" and "does not
// equal" without a value.
int FilterOperatorKindToControlOperator(TcxFilterOperatorKind kind);
TcxFilterOperatorKind FilterControlOperatorToKind(int listIndex, bool valueIsNull);
