#include "FilterOperators.h"

#include "FilterStrings.h"

std::string GetFilterOperatorCaption(TcxFilterOperatorKind kind) {
  static constexpr const ResString* captions[] = {
      nullptr,
      &cxSFilterOperatorEqual,
      &cxSFilterOperatorNotEqual,
      &cxSFilterOperatorLess,
      &cxSFilterOperatorLessEqual,
      &cxSFilterOperatorGreater,
      &cxSFilterOperatorGreaterEqual,
      &cxSFilterOperatorLike,
      &cxSFilterOperatorNotLike,
      &cxSFilterOperatorIsNull,
      &cxSFilterOperatorIsNotNull,
      &cxSFilterOperatorBetween,
      &cxSFilterOperatorNotBetween,
      &cxSFilterOperatorInList,
      &cxSFilterOperatorNotInList,
      &cxSFilterOperatorYesterday,
      &cxSFilterOperatorToday,
      &cxSFilterOperatorTomorrow,
      &cxSFilterOperatorLast7Days,
      &cxSFilterOperatorLastWeek,
      &cxSFilterOperatorLast14Days,
      &cxSFilterOperatorLastTwoWeeks,
      &cxSFilterOperatorLast30Days,
      &cxSFilterOperatorLastMonth,
      &cxSFilterOperatorLastYear,
      &cxSFilterOperatorPast,
      &cxSFilterOperatorThisWeek,
      &cxSFilterOperatorThisMonth,
      &cxSFilterOperatorThisYear,
      &cxSFilterOperatorNext7Days,
      &cxSFilterOperatorNextWeek,
      &cxSFilterOperatorNext14Days,
      &cxSFilterOperatorNextTwoWeeks,
      &cxSFilterOperatorNext30Days,
      &cxSFilterOperatorNextMonth,
      &cxSFilterOperatorNextYear,
      &cxSFilterOperatorFuture,
  };
  static_assert(std::size(captions) == fokFuture + 1);
  return kind == fokNone || kind > fokFuture ? std::string() : ResourceStringText(*captions[kind]);
}

int FilterOperatorKindToControlOperator(TcxFilterOperatorKind kind) {
  if (kind == fokIsNull || kind == fokNone) return 0;
  if (kind == fokIsNotNull) return 1;
  return kind < fokIsNull ? kind - fokEqual : kind - fokEqual - 2;
}

TcxFilterOperatorKind FilterControlOperatorToKind(int listIndex, bool valueIsNull) {
  const int kind = listIndex + fokEqual;
  if (valueIsNull && kind == fokEqual) return fokIsNull;
  if (valueIsNull && kind == fokNotEqual) return fokIsNotNull;
  return static_cast<TcxFilterOperatorKind>(kind < fokIsNull ? kind : kind + 2);
}
