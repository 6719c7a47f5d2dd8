#pragma once

#include <functional>
#include <vector>

#include "RecordsAndRows.h"
#include "Variant.h"

class TcxCustomDataController;
class TcxCustomDataField;
class TcxValueDef;
struct TcxFormerRecord;

// No record at all. -1 won't do: it is the first internal one.
inline constexpr int kNoRecord = -2147483647;

// Where the value of an edit comes from. An editor's empty text means Null.
enum class TcxEditValueSource { Value, Text };

// The record that is being edited. Values go straight into the record; a copy from before makes it
// possible to cancel. An inserted record is deleted again.
//
//   idle -> editing (Edit, or the first change of a value) -> Post or Cancel -> idle
//   idle -> inserting (Insert, Append) -> Post or Cancel -> idle
//
// Event handlers may end the edit, or the controller itself.
class TcxCustomDataProvider {
 public:
  explicit TcxCustomDataProvider(TcxCustomDataController& controller) : controller_(controller) {}

  bool HasEditingRecord() const { return editingRecord_ != kNoRecord; }
  bool IsInserting() const { return inserting_ && HasEditingRecord(); }
  bool IsChanging() const { return changing_; }      // an editor is open on the record
  bool IsBeginning() const { return isBeginning_; }  // a new record is being added
  bool IsPlacing() const { return isPlacing_; }      // and hasn't the focus yet
  bool IsModified() const { return modified_; }      // a value has been stored
  int EditingRecordIndex() const { return editingRecord_; }
  int SavedRecordIndex() const { return savedRecord_; }  // the copy from before; 0: none

  // Until it is posted the edited record stays where the user sees it: before the record that
  // followed it, or (kNoRecord) at the end.
  bool HasPlaceMarker() const { return hasPlace_; }
  int BeforeRecordMarker() const { return beforeRecord_; }

  // A filter leaves it where it is, and so it does one that is posted while somebody types in it:
  // until he goes to another record.
  bool StaysInSight(TcxRecordIndex record) const {
    return record == editingRecord_ || record == keptRecord_;
  }
  void KeepInSight(TcxRecordIndex record) { keptRecord_ = record < 0 ? kNoRecord : int{record}; }
  TcxRecordIndex KeptRecord() const { return keptRecord_; }
  bool LetKeptGo() { return std::exchange(keptRecord_, kNoRecord) != kNoRecord; }
  // Those that he has left for new ones.
  bool LetOthersGo() { return std::exchange(keepsOthers_, false); }

  void Append() { DoInsert(true); }
  void Insert() { DoInsert(false); }
  void Edit();
  bool BeginEditingItem(TcxRecordIndex record);
  bool SetEditValue(TcxRecordIndex record, TcxCustomDataField* field, const Variant& value,
                    TcxEditValueSource source);
  void ApplyEditingData();
  // Without force an inserted record that nobody has touched is taken back.
  void Post(bool force);
  void Cancel();
  void ResetEditing();

  // After Edit, Cancel takes back all that was set. Where only an editor is open, what the program
  // sets beside it stays, unless a handler of that editor did. A new record is no longer untouched.
  void EditedValueSet(TcxValueDef* definition, const Variant& value);
  // What who hears of Cancel may set in the record.
  bool FollowsOthers(const TcxCustomDataField* field) const;

  void RecordsMoved(const std::function<int(int)>& newIndex);
  void GoOnEditing(TcxRecordIndex record, const TcxFormerRecord& former, bool isNew);
  void LetGo();  // what was entered isn't for this record
  // The storage has let go of them.
  void InternalRecordsCleared() { savedRecord_ = 0; }

 private:
  void Begin();
  void DoInsert(bool append);
  void InsertInto(bool append);
  void MarkPlace(TcxRecordIndex beforeRecord);
  void SaveRecord(TcxRecordIndex record);
  void SaveValue(TcxValueDef* definition, const Variant& value);
  int AppendCopy(TcxRecordIndex record);
  void TakeBack();
  void DoPost();

  TcxCustomDataController& controller_;
  TcxRecordIndex editingRecord_ = kNoRecord;
  TcxRecordIndex beforeRecord_ = kNoRecord;
  TcxRecordIndex keptRecord_ = kNoRecord;
  bool keepsOthers_ = false;
  int savedRecord_ = 0;
  std::vector<const TcxValueDef*> entered_;       // values that Cancel takes back
  std::vector<const TcxValueDef*> setByProgram_;  // those that stay
  int entering_ = 0;
  bool hasPlace_ = false;
  bool inserting_ = false;
  bool isBeginning_ = false;  // what is set until the new record is there are its first values
  bool isPlacing_ = false;
  bool changing_ = false;
  bool modified_ = false;
  bool takesAllBack_ = false;
  bool isByCode_ = false;  // after Edit() a program has set the last value, not an editor
  bool isPosting_ = false;  // a handler hears of it, which may ask for the same
};
