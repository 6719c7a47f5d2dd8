#pragma once

#include "IcxNavigator.h"
#include "TcxFormerRecord.h"
#include "TcxGridEditing.h"
#include "TcxGridTableViewInfo.h"

// Keys, the mouse and the focused column of a view.
class TcxGridController {
 public:
  explicit TcxGridController(TcxGridTableView& view) : view_(view) {}

  TcxGridEditing& Editing() const { return *editing_; }
  void Start();
  void Stop() { editing_.reset(); }

  int FocusedColumn();  // -1: none
  // False when the former cell keeps the focus. Who goes there by himself selects, as Shift and
  // Ctrl say.
  using Selecting = std::optional<TShiftState>;
  bool FocusCell(TcxRowIndex row, int column, Selecting selecting = {});
  // The same, and the selection goes along.
  bool GoToCell(TcxRowIndex row, int column);
  bool FocusColumn(int column) { return FocusCell(FocusedRow(), column); }
  // To the next cell that takes the focus, across rows.
  void FocusNextCell(bool forward);
  void ColumnRemoved(int index);
  // Another record has the focus. A new one is filled in from its first column on.
  void RecordEntered(TcxRecordIndex former);
  // What somebody was typing in. The rest is for no other, until he pauses or clicks.
  void TypedForGoneRecord();

  void RunNavigatorAction(TcxNavigatorButtonIndex button);
  // Whether all that would be deleted now is to go.
  bool ConfirmDelete();

  // A value was entered by hand, or opened and left as it is: Tab goes on to the next cells.
  void ValueEntered();
  // The open cell is done, and he goes on in its record.
  void FinishEntry();
  void StopEntering() { entering_.reset(); }
  bool IsEntering() const { return entering_.has_value(); }
  // The chosen record: it is new, or somebody enters values there.
  bool IsBeingFilledIn() const;

  // Takes back the text of the open editor, and what of the record was stored with it.
  void CancelEdit();

  // Whether there is something to do for Enter, Esc or Tab, which are the form's otherwise.
  bool WantsKey(std::uint16_t key);
  void KeyDown(std::uint16_t& key, TShiftState shift);
  void KeyPress(char& key);
  // A program's "Cut", "Copy" and "Paste" do what the keys do.
  bool UseClipboard(std::uint32_t message);
  // Before it takes the keyboard from a field or another row. What is told then may sort the rows
  // anew, but the press is for what one has seen.
  void PressBegins(TPoint point);
  void PressComes(TPoint point, bool isSecond);
  // Also where the first press of a double click has moved its row, but not where that has gone.
  bool IsRecordPressed() { return press_.hit.part != TcxGridPart::Group && RowOf(press_) >= 0; }
  // Other rows are to be seen: the next one is none with it.
  void PressEnds() { former_ = {}; }
  void RecordsLeave(int first, int count);
  void RecordsMoved(const std::function<int(int)>& newIndex);
  void RecordFound(TcxRecordIndex record);
  void MouseDown(TMouseButton button, TShiftState shift, TPoint point);
  void MouseUp();
  // Its release is no click, also when Esc breaks off the drag.
  void PressBecomesDrag() { release_ = {}; }
  void MouseMove(TPoint point);
  void MouseLeave();

 private:
  TcxRowIndex FocusedRow() const;
  bool IsThere(TcxRowIndex row) const;
  bool FocusRow(TcxRowIndex row);
  bool MoveToRow(TcxRowIndex row, Selecting selecting);
  bool HasLostSelection(TcxRecordIndex former) const;
  void GoToRow(TcxRowIndex row, TShiftState shift);
  void Select(TcxRowIndex formerRow, TShiftState shift);
  void SelectByMoving();
  void MoveColumn(int direction);
  void PutFocusedColumn(int column);
  bool IsOnGroup() const;
  void OpenGroup(bool open);
  int NextColumn(int from, int direction);  // -1: none
  bool LeadsOn(TcxRowIndex row);
  TcxRowIndex NextRecordRow(int direction);
  TcxRowIndex RowBeside(int direction, bool isEntering);
  bool WalksByTab();
  bool CopyCell(int column);  // false: there is nothing to copy
  std::string CopiedText(int column);
  void DeleteRecord(bool asks);
  bool SelectOnly(std::vector<int> records);  // false: none is there
  int PageSize();
  void CancelRecord();
  bool IsForGoneRecord() const;

  void TrackCell(TcxGridCellViewInfo* cell);

  struct Press {
    TPoint point;
    TcxGridHit hit{};
    TcxRecordIndex record{};
    std::vector<Variant> group{};  // its first record may soon be another one
    TcxFormerRecord seen{};        // the same, where the table is filled anew before it is chosen
    TRect cell{};
    bool isOnFocusedRecord = false;
    bool isOnFocusedCell = false;
    bool isSecond = false;    // of a double click
    bool isOnButton = false;  // of the cell's editor, as it was painted
  };

  struct Move {
    TcxRowIndex from;
    TcxRowIndex to;
    bool isFromAnchor;
    Selecting selecting;
  };

  // What a press leaves to the release, because it may begin a drag.
  struct Release {
    bool selects = false;
    bool opens = false;
    TShiftState shift;
  };

  Press PressOn(const TcxGridHit& hit);
  TcxRowIndex FinishBefore(TcxRowIndex row);
  // Its record, where the table was filled anew since.
  void FindAgain(Press& press);
  TcxRowIndex RowOf(const Press& press);

  TcxGridTableView& view_;
  Press press_;
  Press former_;
  Release release_;
  Owned<TcxGridEditing> editing_;
  int focusedColumn_ = -1;
  bool wasEditable_ = false;  // the focused column, since somebody came to it
  TcxRecordIndex asked_{};    // which one "Delete record?" is about
  int enteredRecords_ = 0;    // how often another one got the focus
  int clickedColumn_ = -1;    // one that takes no focus, for who copies what he has clicked
  bool isMoving_ = false;     // a person moves the focus
  std::optional<Move> move_;  // which says what is selected, until it is
  bool isNewRecord_ = false;  // it has not been left since it was inserted
  // The record that somebody fills in, until a click, an arrow, Esc or another one. -1: gone.
  std::optional<TcxRecordIndex> entering_;
  std::optional<std::int64_t> typedForGoneAt_;
  ObjectLink<TcxGridCellViewInfo> hotCell_;
};
