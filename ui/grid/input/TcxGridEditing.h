#pragma once

#include <optional>

#include "RecordsAndRows.h"
#include "TcxInplaceEditList.h"

class TcxGridColumn;
class TcxGridTableView;
struct TcxDataChangedInfo;

// The editor that lies over the focused cell. It opens when it is asked for, takes the record into
// editing at the first change, and closes when its value is taken over. A value that is refused
// keeps it open. It may be scrolled out of sight; the next key brings it back.
class TcxGridEditing : public TObject {
  CLASS(TcxGridEditing, TObject)
 public:
  using TObject::Create;
  virtual void CreateForView(TcxGridTableView* view) { view_ = view; }

  bool IsOpen() const { return static_cast<bool>(edit_); }
  TcxCustomEdit* Edit() const { return edit_.Get(); }
  TcxGridColumn* Column() const { return column_; }
  bool IsTypedIn() const { return IsOpen() && isTypedIn_ && (!isTaking_ || isHearing_); }
  bool IsTaking() const { return isTaking_; }
  // Who sorts the rows goes on in his text. After a number his arrows are for the rows.
  bool StaysWhenSorted() const;
  bool IsInSight() const { return IsOpen() && edit_->Top() >= 0; }
  bool IsFor(TcxRecordIndex record) const { return IsOpen() && record >= 0 && Record() == record; }
  void RecordsMoved(const std::function<int(int)>& newIndex);
  void RecordFound(TcxRecordIndex record);

  // On the focused cell.
  void Open();
  void OpenByKey(char key);
  void OpenEmptied();
  // With its drop-down window. False when the column has none.
  bool OpenDropDown();
  void CloseDropDown();
  void OpenByMouse(TShiftState shift, TPoint point);
  void OpenAfterPress();  // whose button is up again
  // By a press that was for the cell: only now a button of the editor has come under the mouse.
  void OpenUnderButton();

  // Takes the value over and closes. A refused one raises.
  void Finish();
  // The value alone: somebody else posts the record.
  void TakeValue();
  void Cancel();
  // Without a word: what it edits has gone.
  void Close();

  // The cell has moved, or its value changed elsewhere.
  void Place();
  void LoadValue();

  // Gives the cell that was edited last its former value; once more, and it has the new one again.
  void UndoLast();
  // Something else has changed: the record may be another one by now.
  void DataChanged(const TcxDataChangedInfo& info);

  void PropertiesChanged(TcxCustomEditProperties* properties);
  // The editor for them goes, too.
  void PropertiesGo(TcxCustomEditProperties* properties);
  // Those of the grid: they go with it.
  void FreeEditors();

 protected:
  void Destroy() override;

 private:
  struct Step {
    TcxRecordIndex record;  // -1: gone
    int item;
    Variant before;
  };
  TcxRecordIndex Record() const { return edit_->Cell.RecordIndex; }  // -1: gone
  // While a table is being filled anew, nobody knows yet whether its record comes back.
  bool CanTake() const { return IsOpen() && !isTaking_ && Record() >= 0; }
  template <class F>
  void Show(F activate);
  void Prepare(TcxGridColumn* column);
  void ForgetUndo();
  void FitProperties(TcxCustomEditProperties* own);
  void TakeLook();
  void BringIntoView();
  void Hear(bool listens);
  void Store();
  void PutValue(int item, const Variant& value);
  void PostAndClose();
  void FinishByEnter(TShiftState shift);
  void ShowTaken();
  void KeepRefused(int item);

  // What the editor tells.
  void EditEditing(TObject* sender, bool& canEdit);
  void EditPosted(TObject* sender);
  void EditExit(TObject* sender);
  void EditFocusChanged(TObject* sender);
  void EditKeyDown(TObject* sender, std::uint16_t& key, TShiftState shift);
  void EditAfterKeyDown(TObject* sender, std::uint16_t& key, TShiftState shift);
  void EditDoubleClicked(TObject* sender);
  void EditContextPopup(TObject* sender, TPoint point, bool& handled);
  void EditMouseUp(TObject* sender, TMouseButton button, TShiftState shift, int x, int y);

  TcxGridTableView* view_ = nullptr;
  TcxInplaceEditList* editors_ = nullptr;
  ObjectLink<TcxCustomEdit> edit_;
  TcxGridColumn* column_ = nullptr;
  TcxCustomEditProperties* properties_ = nullptr;  // the column's
  Variant cellValue_;                              // as the editor knows it
  std::optional<Step> last_;
  bool isClicked_ = false;  // the press that opened it goes on
  bool isByMouse_ = false;  // it was opened so
  bool isDoubleClicked_ = false;
  bool isTypedAnew_ = false;  // it was opened by the first character
  bool isTypedIn_ = false;    // the text was changed
  bool isTaking_ = false;     // the value is on its way: nobody asks for it again
  bool isHearing_ = false;    // and he who types goes on
  bool isLeaving_ = false;    // the focus is on its way to another control
  bool isUnderButton_ = false;
};
