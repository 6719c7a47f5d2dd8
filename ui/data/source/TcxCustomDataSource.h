#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "AbstractOperation.h"
#include "Listeners.h"
#include "TObject.h"
#include "Variant.h"

class TcxCustomDataController;
class TcxSourceRecords;

// By which a source knows a record, as long as that exists: a number of its own, not that of its
// line. That is another record's when the program adds or removes one above, and what somebody
// types goes there.
using TcxDataRecordHandle = std::intptr_t;

// Records that are kept somewhere else. A controller that gets a source (SetCustomDataSource) shows
// and edits its records there and keeps no values itself; one source can serve several controllers.
//
// Whoever changes the records by other ways than a controller reports it. A source may also report
// what a controller has just asked it to do; that is only necessary when more has changed.
// Controllers follow their records by the handles, so focus, selection, details and an edit stay.
class TcxCustomDataSource : public TObject {
  CLASS(TcxCustomDataSource, TObject)
 public:
  using Records = std::vector<TcxDataRecordHandle>;

  // --- The records. The first two have to be answered.
  virtual Records GetRecords() { AbstractOperation(); }
  virtual Variant GetValue(TcxDataRecordHandle record, int item) { AbstractOperation(); }
  virtual std::string GetDisplayText(TcxDataRecordHandle record, int item) {
    return GetValue(record, item).ToText();
  }
  virtual Variant GetRecordId(TcxDataRecordHandle record) { return Variant::Null(); }
  virtual bool HasDetails(TcxDataRecordHandle record, int relation) { return false; }
  // What it calls a controller's item.
  virtual int GetItemHandle(TcxCustomDataController& controller, int itemIndex) {
    return itemIndex;
  }

  // --- Changing them. One that can't do it refuses with an error.
  virtual bool CanModify() const { return false; }  // whether users may
  virtual void SetValue(TcxDataRecordHandle record, int item, const Variant& value);
  virtual TcxDataRecordHandle AppendRecord();
  virtual bool CanInsert() const { return false; }  // else new records are appended
  virtual TcxDataRecordHandle InsertRecord(TcxDataRecordHandle before) { return AppendRecord(); }
  virtual void DeleteRecord(TcxDataRecordHandle record);
  virtual void SetRecordCount(int count);

  // --- Their order, when it has one of its own.
  // Puts record indexes into the order that the controller's items ask for. False: it doesn't.
  virtual bool SortRecords(TcxCustomDataController& controller, std::vector<int>& records) {
    return false;
  }
  // Nothing: by their values.
  virtual std::optional<int> CompareRecords(TcxDataRecordHandle record1,
                                            TcxDataRecordHandle record2, int item) {
    return {};
  }

  // --- A current record, which goes where the focus goes
  virtual std::optional<TcxDataRecordHandle> CurrentRecord() { return {}; }
  virtual bool MakeCurrent(TcxDataRecordHandle record) { return true; }  // false keeps the focus

  // --- A window on a long list: the records at hand, filtered and ordered by the source itself.
  // Groups need all records, so while there are any the window is not used.
  virtual bool HasWindow() const { return false; }
  virtual Records GetWindow() { return GetRecords(); }
  virtual bool IsFirstRecord() { return true; }
  virtual bool IsLastRecord() { return true; }
  virtual void GotoFirst() {}
  virtual void GotoLast() {}
  virtual void ScrollBy(int distance) {}
  // Makes the next record current whose text begins so; `next` leaves the current one out.
  virtual bool FindText(int item, const std::string& text, bool forward, bool next) {
    return false;
  }

  // --- What it reports
  void DataChanged();  // anything, also which records there are
  void RecordChanged(TcxDataRecordHandle record);
  void CurrentRecordChanged();

 protected:
  void Destroy() override;

 private:
  friend class TcxSourceRecords;
  Listeners<TcxSourceRecords*> users_;
};
