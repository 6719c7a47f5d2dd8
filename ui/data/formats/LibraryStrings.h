#pragma once

#include "ResourceStrings.h"

// The library's general messages.
inline constexpr ResString scxCantCreateRegistryKey{"scxCantCreateRegistryKey",
                                                    "Can't create the registry key: \\%s"};
inline constexpr ResString scxCantOpenRegistryKey{"scxCantOpenRegistryKey",
                                                  "Can't open the registry key: \\%s"};
inline constexpr ResString scxErrorStoreObject{"scxErrorStoreObject", "Error store %s object"};
inline constexpr ResString scxConverterCantCreateStyleRepository{
    "scxConverterCantCreateStyleRepository", "Can't create the Style Repository"};

// Words that stand for a date where one is typed (SmartDate.h).
inline constexpr ResString cxSDateToday{"cxSDateToday", "today"};
inline constexpr ResString cxSDateYesterday{"cxSDateYesterday", "yesterday"};
inline constexpr ResString cxSDateTomorrow{"cxSDateTomorrow", "tomorrow"};
inline constexpr ResString cxSDateSunday{"cxSDateSunday", "Sunday"};
inline constexpr ResString cxSDateMonday{"cxSDateMonday", "Monday"};
inline constexpr ResString cxSDateTuesday{"cxSDateTuesday", "Tuesday"};
inline constexpr ResString cxSDateWednesday{"cxSDateWednesday", "Wednesday"};
inline constexpr ResString cxSDateThursday{"cxSDateThursday", "Thursday"};
inline constexpr ResString cxSDateFriday{"cxSDateFriday", "Friday"};
inline constexpr ResString cxSDateSaturday{"cxSDateSaturday", "Saturday"};
inline constexpr ResString cxSDateFirst{"cxSDateFirst", "first"};
inline constexpr ResString cxSDateSecond{"cxSDateSecond", "second"};
inline constexpr ResString cxSDateThird{"cxSDateThird", "third"};
inline constexpr ResString cxSDateFourth{"cxSDateFourth", "fourth"};
inline constexpr ResString cxSDateFifth{"cxSDateFifth", "fifth"};
inline constexpr ResString cxSDateSixth{"cxSDateSixth", "sixth"};
inline constexpr ResString cxSDateSeventh{"cxSDateSeventh", "seventh"};
inline constexpr ResString cxSDateBOM{"cxSDateBOM", "bom"};
inline constexpr ResString cxSDateEOM{"cxSDateEOM", "eom"};
inline constexpr ResString cxSDateNow{"cxSDateNow", "now"};
