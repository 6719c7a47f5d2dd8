#pragma once

#include "EnumNames.h"
#include "Set.h"

NAMED_ENUM(TcxFilterCriteriaOption, fcoCaseInsensitive,
           fcoShowOperatorDescription,  // captions say "begins with" instead of "LIKE"
           fcoSoftNull,                 // an empty text counts as Null
           fcoSoftCompare,  // values that cannot be compared don't match, instead of an error
           fcoIgnoreNull    // Null matches nothing but the tests for it
)
using TcxFilterCriteriaOptions = Set<TcxFilterCriteriaOption>;

// Streams hold the numbers.
enum TcxFilterConditionKind : std::uint8_t {
  ckEqual,
  ckNotEqual,
  ckLess,
  ckLessEqual,
  ckGreater,
  ckGreaterEqual,
  ckLike,
  ckNotLike,
  ckBetween,
  ckNotBetween,
  ckInList,
  ckNotInList,
  ckYesterday,
  ckToday,
  ckTomorrow,
  ckLast7Days,
  ckLastWeek,
  ckLast14Days,
  ckLastTwoWeeks,
  ckLast30Days,
  ckLastMonth,
  ckLastYear,
  ckInPast,
  ckThisWeek,
  ckThisMonth,
  ckThisYear,
  ckNext7Days,
  ckNextWeek,
  ckNext14Days,
  ckNextTwoWeeks,
  ckNext30Days,
  ckNextMonth,
  ckNextYear,
  ckInFuture,
  ckIsNull,
  ckIsNotNull,
};

enum TcxFilterJoinKind : std::uint8_t { jkAnd, jkOr, jkNotAnd, jkNotOr };
