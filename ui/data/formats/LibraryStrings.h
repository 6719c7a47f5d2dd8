#pragma once

#include "ResourceStrings.h"

// The library's general messages, and the words that stand for a date where one is typed
// (SmartDate.h).
#define LIBRARY_STRINGS(S)                                                      \
  S(scxCantCreateRegistryKey, "Can't create the registry key: \\%s")            \
  S(scxCantOpenRegistryKey, "Can't open the registry key: \\%s")                \
  S(scxErrorStoreObject, "Error store %s object")                               \
  S(scxConverterCantCreateStyleRepository, "Can't create the Style Repository") \
  S(cxSDateToday, "today")                                                      \
  S(cxSDateYesterday, "yesterday")                                              \
  S(cxSDateTomorrow, "tomorrow")                                                \
  S(cxSDateSunday, "Sunday")                                                    \
  S(cxSDateMonday, "Monday")                                                    \
  S(cxSDateTuesday, "Tuesday")                                                  \
  S(cxSDateWednesday, "Wednesday")                                              \
  S(cxSDateThursday, "Thursday")                                                \
  S(cxSDateFriday, "Friday")                                                    \
  S(cxSDateSaturday, "Saturday")                                                \
  S(cxSDateFirst, "first")                                                      \
  S(cxSDateSecond, "second")                                                    \
  S(cxSDateThird, "third")                                                      \
  S(cxSDateFourth, "fourth")                                                    \
  S(cxSDateFifth, "fifth")                                                      \
  S(cxSDateSixth, "sixth")                                                      \
  S(cxSDateSeventh, "seventh")                                                  \
  S(cxSDateBOM, "bom")                                                          \
  S(cxSDateEOM, "eom")                                                          \
  S(cxSDateNow, "now")
LIBRARY_STRINGS(RESOURCE_STRING)
