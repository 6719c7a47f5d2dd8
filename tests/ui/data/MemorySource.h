#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "TcxCustomDataSource.h"

// A list in memory, which others may change too.
class TMemorySource : public TcxCustomDataSource {
  CLASS(TMemorySource, TcxCustomDataSource)
 public:
  Records GetRecords() override {
    ++loads;
    return records;
  }
  Variant GetValue(TcxDataRecordHandle record, int item) override {
    ++reads;
    return values.at(record)[static_cast<std::size_t>(item)];
  }
  bool CanModify() const override { return canModify; }
  void SetValue(TcxDataRecordHandle record, int item, const Variant& value) override {
    if (refused != 0 && value.ToText() == std::to_string(refused)) throw EConvertError("refused");
    values.at(record)[static_cast<std::size_t>(item)] = value;
    ++writes;
    Changed();
  }
  TcxDataRecordHandle AppendRecord() override { return Add(records.size()); }
  bool CanInsert() const override { return canInsert; }
  TcxDataRecordHandle InsertRecord(TcxDataRecordHandle before) override {
    return Add(Find(before));
  }
  void DeleteRecord(TcxDataRecordHandle record) override {
    records.erase(records.begin() + static_cast<int>(Find(record)));
    values.erase(record);
    if (turnsRound) std::reverse(records.begin(), records.end());
    Changed();
  }
  void SetRecordCount(int count) override {
    while (std::ssize(records) > count) DeleteRecord(records.back());
    while (std::ssize(records) < count) AppendRecord();
  }
  Variant GetRecordId(TcxDataRecordHandle record) override {
    return 100 + static_cast<int>(record);
  }

  std::size_t Find(TcxDataRecordHandle record) const {
    return static_cast<std::size_t>(std::find(records.begin(), records.end(), record) -
                                    records.begin());
  }
  TcxDataRecordHandle Add(std::size_t place, const std::string& word = "") {
    const TcxDataRecordHandle record = ++last;
    records.insert(records.begin() + static_cast<int>(place), record);
    auto& value = values[record] = std::vector<Variant>(30, Variant::Null());
    if (!word.empty()) value[0] = word.substr(0, 1);
    if (word.size() > 1) value[1] = std::stoi(word.substr(1));
    Changed();
    return record;
  }
  void Changed() {
    if (reports) DataChanged();
  }
  std::string Names() {
    std::string names;
    for (const TcxDataRecordHandle record : records) {
      const Variant name = GetValue(record, 0);
      names += name.IsNull() ? "_" : name.ToText();
    }
    return names;
  }

  bool HasDetails(TcxDataRecordHandle record, int) override { return record == withDetails; }

  Records records;
  TcxDataRecordHandle withDetails = 0;
  std::map<TcxDataRecordHandle, std::vector<Variant>> values;
  TcxDataRecordHandle last = 0;
  int loads = 0;
  int reads = 0;
  int writes = 0;
  int refused = 0;  // a value that it does not take
  bool canModify = true;
  bool canInsert = true;
  bool turnsRound = false;  // at each deletion
  bool reports = false;     // also what the controller has asked for
};
