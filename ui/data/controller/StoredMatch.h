#pragma once

#include <optional>
#include <span>

#include "FilterTypes.h"
#include "TcxDataStorage.h"
#include "TcxFilterOperator.h"

// Tests a condition on the stored values of many records, without a Variant for each. False, with
// nothing done, where the condition or the type of the values needs the long way.
bool MatchStoredValues(const TcxValueDef& definition, const TcxDataStorage& storage,
                       const std::optional<FilterRange>& range, TcxFilterCriteriaOptions options,
                       std::span<const int> records, std::span<std::uint8_t> matches);
