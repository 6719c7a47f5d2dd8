#pragma once

#include <optional>
#include <span>

#include "TcxCustomDataField.h"
#include "TcxCustomDataSource.h"

// A controller's side of its external source: which record index stands for which handle. Every
// change of a record goes to the source first, which may answer it with reports of its own.
class TcxSourceRecords {
 public:
  explicit TcxSourceRecords(TcxCustomDataController& controller) : controller_(controller) {}

  TcxCustomDataSource* Source() const { return source_; }
  void SetSource(TcxCustomDataSource* value);
  void Detach();  // without a word to the controller
  // The source filters and orders its records itself and shows a part of them.
  bool IsWindow() const { return isWindow_; }
  // Whether it has the field's values.
  bool Provides(const TcxCustomDataField* field) const { return source_ && OfItem(field); }

  TcxDataRecordHandle HandleOf(int record) const;
  // Of those that are records; nothing without a source.
  TcxCustomDataSource::Records HandlesOf(std::span<const int> records) const;
  // -1 when there is none; `guess` is where it was.
  int IndexOf(TcxDataRecordHandle record, int guess) const;

  Variant GetValue(int record, const TcxCustomDataField* field) const;
  std::string GetDisplayText(int record, const TcxCustomDataField* field) const;
  void SetValue(int record, const TcxCustomDataField* field, const Variant& value);
  // Between a record and an internal one, which the storage has.
  void CopyValues(int source, int target);
  Variant GetRecordId(int record) const { return source_->GetRecordId(HandleOf(record)); }
  bool FindText(const TcxCustomDataField* field, const std::string& text, bool forward, bool next);
  bool HasDetails(int record, int relation) const;
  int Insert(int record);  // the new record's index
  void Delete(int record);
  void TellOthers();  // of all changes at once
  void SetRecordCount(int count);

  std::optional<int> Compare(int record1, int record2, const TcxCustomDataField* field) const;
  bool Sort(std::vector<int>& records) const;

  void Load();
  void LoadIfGroupingNeedsIt();
  void RecordChanged(TcxDataRecordHandle record);
  void FocusCurrentRecord();
  bool MakeCurrent(int record);  // false: the source keeps its current record

 private:
  static const TcxCustomDataField* OfItem(const TcxCustomDataField* field);
  int ItemHandle(const TcxCustomDataField* field) const;
  bool NeedsWindow() const;
  void Replace(TcxCustomDataSource::Records records);
  void FollowDeleted(std::vector<int>& places) const;

  TcxCustomDataController& controller_;
  TcxCustomDataSource* source_ = nullptr;
  TcxCustomDataSource::Records records_;
  int reports_ = 0;  // of the source
  // What the other controllers have to hear of: one record's values, or everything.
  std::optional<TcxDataRecordHandle> changed_;
  bool othersHaveToHear_ = false;
  bool isWindow_ = false;
  bool movesCurrent_ = false;
  int deleted_ = -1;  // just now, by the source
};
