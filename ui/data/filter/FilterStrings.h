#pragma once

#include "ResourceStrings.h"

// The words in which filters are shown.
inline constexpr ResString cxSFilterOperatorEqual{"cxSFilterOperatorEqual", "equals"};
inline constexpr ResString cxSFilterOperatorNotEqual{"cxSFilterOperatorNotEqual", "does not equal"};
inline constexpr ResString cxSFilterOperatorLess{"cxSFilterOperatorLess", "is less than"};
inline constexpr ResString cxSFilterOperatorLessEqual{"cxSFilterOperatorLessEqual",
                                                      "is less than or equal to"};
inline constexpr ResString cxSFilterOperatorGreater{"cxSFilterOperatorGreater", "is greater than"};
inline constexpr ResString cxSFilterOperatorGreaterEqual{"cxSFilterOperatorGreaterEqual",
                                                         "is greater than or equal to"};
inline constexpr ResString cxSFilterOperatorLike{"cxSFilterOperatorLike", "like"};
inline constexpr ResString cxSFilterOperatorNotLike{"cxSFilterOperatorNotLike", "not like"};
inline constexpr ResString cxSFilterOperatorBetween{"cxSFilterOperatorBetween", "between"};
inline constexpr ResString cxSFilterOperatorNotBetween{"cxSFilterOperatorNotBetween",
                                                       "not between"};
inline constexpr ResString cxSFilterOperatorInList{"cxSFilterOperatorInList", "in"};
inline constexpr ResString cxSFilterOperatorNotInList{"cxSFilterOperatorNotInList", "not in"};
inline constexpr ResString cxSFilterOperatorYesterday{"cxSFilterOperatorYesterday", "is yesterday"};
inline constexpr ResString cxSFilterOperatorToday{"cxSFilterOperatorToday", "is today"};
inline constexpr ResString cxSFilterOperatorTomorrow{"cxSFilterOperatorTomorrow", "is tomorrow"};
inline constexpr ResString cxSFilterOperatorLast7Days{"cxSFilterOperatorLast7Days",
                                                      "is last 7 days"};
inline constexpr ResString cxSFilterOperatorLastWeek{"cxSFilterOperatorLastWeek", "is last week"};
inline constexpr ResString cxSFilterOperatorLast14Days{"cxSFilterOperatorLast14Days",
                                                       "is last 14 days"};
inline constexpr ResString cxSFilterOperatorLastTwoWeeks{"cxSFilterOperatorLastTwoWeeks",
                                                         "is last two weeks"};
inline constexpr ResString cxSFilterOperatorLast30Days{"cxSFilterOperatorLast30Days",
                                                       "is last 30 days"};
inline constexpr ResString cxSFilterOperatorLastMonth{"cxSFilterOperatorLastMonth",
                                                      "is last month"};
inline constexpr ResString cxSFilterOperatorLastYear{"cxSFilterOperatorLastYear", "is last year"};
inline constexpr ResString cxSFilterOperatorPast{"cxSFilterOperatorPast", "is past"};
inline constexpr ResString cxSFilterOperatorThisWeek{"cxSFilterOperatorThisWeek", "is this week"};
inline constexpr ResString cxSFilterOperatorThisMonth{"cxSFilterOperatorThisMonth",
                                                      "is this month"};
inline constexpr ResString cxSFilterOperatorThisYear{"cxSFilterOperatorThisYear", "is this year"};
inline constexpr ResString cxSFilterOperatorNext7Days{"cxSFilterOperatorNext7Days",
                                                      "is next 7 days"};
inline constexpr ResString cxSFilterOperatorNextWeek{"cxSFilterOperatorNextWeek", "is next week"};
inline constexpr ResString cxSFilterOperatorNext14Days{"cxSFilterOperatorNext14Days",
                                                       "is next 14 days"};
inline constexpr ResString cxSFilterOperatorNextTwoWeeks{"cxSFilterOperatorNextTwoWeeks",
                                                         "is next two weeks"};
inline constexpr ResString cxSFilterOperatorNext30Days{"cxSFilterOperatorNext30Days",
                                                       "is next 30 days"};
inline constexpr ResString cxSFilterOperatorNextMonth{"cxSFilterOperatorNextMonth",
                                                      "is next month"};
inline constexpr ResString cxSFilterOperatorNextYear{"cxSFilterOperatorNextYear", "is next year"};
inline constexpr ResString cxSFilterOperatorFuture{"cxSFilterOperatorFuture", "is future"};
inline constexpr ResString cxSFilterAndCaption{"cxSFilterAndCaption", "and"};
inline constexpr ResString cxSFilterOrCaption{"cxSFilterOrCaption", "or"};
inline constexpr ResString cxSFilterNotCaption{"cxSFilterNotCaption", "not"};
inline constexpr ResString cxSFilterBlankCaption{"cxSFilterBlankCaption", "blank"};
inline constexpr ResString cxSFilterOperatorIsNull{"cxSFilterOperatorIsNull", "is blank"};
inline constexpr ResString cxSFilterOperatorIsNotNull{"cxSFilterOperatorIsNotNull", "is not blank"};
inline constexpr ResString cxSFilterOperatorBeginsWith{"cxSFilterOperatorBeginsWith",
                                                       "begins with"};
inline constexpr ResString cxSFilterOperatorDoesNotBeginWith{"cxSFilterOperatorDoesNotBeginWith",
                                                             "does not begin with"};
inline constexpr ResString cxSFilterOperatorEndsWith{"cxSFilterOperatorEndsWith", "ends with"};
inline constexpr ResString cxSFilterOperatorDoesNotEndWith{"cxSFilterOperatorDoesNotEndWith",
                                                           "does not end with"};
inline constexpr ResString cxSFilterOperatorContains{"cxSFilterOperatorContains", "contains"};
inline constexpr ResString cxSFilterOperatorDoesNotContain{"cxSFilterOperatorDoesNotContain",
                                                           "does not contain"};
inline constexpr ResString cxSFilterBoxAllCaption{"cxSFilterBoxAllCaption", "(All)"};
inline constexpr ResString cxSFilterBoxCustomCaption{"cxSFilterBoxCustomCaption", "(Custom...)"};
inline constexpr ResString cxSFilterBoxBlanksCaption{"cxSFilterBoxBlanksCaption", "(Blanks)"};
inline constexpr ResString cxSFilterBoxNonBlanksCaption{"cxSFilterBoxNonBlanksCaption",
                                                        "(NonBlanks)"};
