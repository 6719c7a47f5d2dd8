#pragma once

#include "ResourceStrings.h"

// The words in which filters are shown.
#define FILTER_STRINGS(S)                                         \
  S(cxSFilterOperatorEqual, "equals")                             \
  S(cxSFilterOperatorNotEqual, "does not equal")                  \
  S(cxSFilterOperatorLess, "is less than")                        \
  S(cxSFilterOperatorLessEqual, "is less than or equal to")       \
  S(cxSFilterOperatorGreater, "is greater than")                  \
  S(cxSFilterOperatorGreaterEqual, "is greater than or equal to") \
  S(cxSFilterOperatorLike, "like")                                \
  S(cxSFilterOperatorNotLike, "not like")                         \
  S(cxSFilterOperatorBetween, "between")                          \
  S(cxSFilterOperatorNotBetween, "not between")                   \
  S(cxSFilterOperatorInList, "in")                                \
  S(cxSFilterOperatorNotInList, "not in")                         \
  S(cxSFilterOperatorYesterday, "is yesterday")                   \
  S(cxSFilterOperatorToday, "is today")                           \
  S(cxSFilterOperatorTomorrow, "is tomorrow")                     \
  S(cxSFilterOperatorLast7Days, "is last 7 days")                 \
  S(cxSFilterOperatorLastWeek, "is last week")                    \
  S(cxSFilterOperatorLast14Days, "is last 14 days")               \
  S(cxSFilterOperatorLastTwoWeeks, "is last two weeks")           \
  S(cxSFilterOperatorLast30Days, "is last 30 days")               \
  S(cxSFilterOperatorLastMonth, "is last month")                  \
  S(cxSFilterOperatorLastYear, "is last year")                    \
  S(cxSFilterOperatorPast, "is past")                             \
  S(cxSFilterOperatorThisWeek, "is this week")                    \
  S(cxSFilterOperatorThisMonth, "is this month")                  \
  S(cxSFilterOperatorThisYear, "is this year")                    \
  S(cxSFilterOperatorNext7Days, "is next 7 days")                 \
  S(cxSFilterOperatorNextWeek, "is next week")                    \
  S(cxSFilterOperatorNext14Days, "is next 14 days")               \
  S(cxSFilterOperatorNextTwoWeeks, "is next two weeks")           \
  S(cxSFilterOperatorNext30Days, "is next 30 days")               \
  S(cxSFilterOperatorNextMonth, "is next month")                  \
  S(cxSFilterOperatorNextYear, "is next year")                    \
  S(cxSFilterOperatorFuture, "is future")                         \
  S(cxSFilterAndCaption, "and")                                   \
  S(cxSFilterOrCaption, "or")                                     \
  S(cxSFilterNotCaption, "not")                                   \
  S(cxSFilterBlankCaption, "blank")                               \
  S(cxSFilterOperatorIsNull, "is blank")                          \
  S(cxSFilterOperatorIsNotNull, "is not blank")                   \
  S(cxSFilterOperatorBeginsWith, "begins with")                   \
  S(cxSFilterOperatorDoesNotBeginWith, "does not begin with")     \
  S(cxSFilterOperatorEndsWith, "ends with")                       \
  S(cxSFilterOperatorDoesNotEndWith, "does not end with")         \
  S(cxSFilterOperatorContains, "contains")                        \
  S(cxSFilterOperatorDoesNotContain, "does not contain")          \
  S(cxSFilterBoxAllCaption, "(All)")                              \
  S(cxSFilterBoxCustomCaption, "(Custom...)")                     \
  S(cxSFilterBoxBlanksCaption, "(Blanks)")                        \
  S(cxSFilterBoxNonBlanksCaption, "(NonBlanks)")
FILTER_STRINGS(RESOURCE_STRING)
