#pragma once

#include <optional>
#include <span>

#include "TcxDataStorage.h"
#include "TcxDataSummaryItems.h"

// A summary value that grows record by record.
struct SummaryAccumulator {
  Variant value;  // Empty until the first record
  int count = 0;
  bool hasTexts = false;  // which have no sum

  void Add(TcxSummaryKind kind, const Variant& recordValue);
  // The value to show: the average, the count, Null for nothing.
  Variant Result(TcxSummaryKind kind) const;
};

// The same over the stored values of many records, without a Variant for each. Nothing where the
// type of the values needs the long way.
std::optional<SummaryAccumulator> SummarizeStoredValues(const TcxValueDef& definition,
                                                        const TcxDataStorage& storage,
                                                        TcxSummaryKind kind, bool ignoresNull,
                                                        std::span<const int> records);
