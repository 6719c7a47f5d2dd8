#pragma once

#include "IcxNavigator.h"
#include "TcxControl.h"

class TcxGridLevel;
class TcxGridTableView;

// A list with columns, whose cells are edited in place. The control is the window; what it shows
// and does is its view's (TcxGridTableView), which has the columns, the records and the options.
//
//   TcxGrid
//     TcxGridTableView     records, columns, options
//       TcxGridColumn      what a cell shows and how it is edited
//     TcxGridLevel         says which view is shown
class TcxGrid : public TcxControl, public virtual IcxNavigator {
  PUBLISHED_CLASS(TcxGrid, TcxControl)
 public:
  void Create(TComponent* owner) override;
  void SetName(const std::string& value) override;
  void GetChildren(ChildWriter& write, TComponent* root) override;
  void AddChildComponent(TcxControlChildComponent* child) override;
  void RemoveChildComponent(TcxControlChildComponent* child) override;

  TcxGridLevel* Level() const { return level_; }
  // The level's; nil without one.
  TcxGridTableView* ActiveView() const { return activeView_; }
  void ShowView();
  void UpdateScrollBars() override;
  TRect GetClientBounds() override;
  void RoomChanged() {
    Invalidate();  // also what comes beside the rows
    BoundsChanged();
  }
  TColor GroundColor();

  void SetFocus() override;
  bool IsFocused() override;  // also while an editor of a cell has the focus
  TRect ActiveArea() override;
  void FinishTyping() override;
  void FinishEditing() override;
  void CancelTyping() override;
  void CancelEditing() override;
  void DoStartDrag(TDragObject*& dragObject) override;

  // --- For navigators: the active view's answers ---
  bool CanAppendRecord() override { return Ask(&IcxNavigator::CanAppendRecord); }
  bool CanDeleteRecord() override { return Ask(&IcxNavigator::CanDeleteRecord); }
  bool CanEditRecord() override { return Ask(&IcxNavigator::CanEditRecord); }
  bool CanInsertRecord() override { return Ask(&IcxNavigator::CanInsertRecord); }
  bool IsDataActive() override { return Ask(&IcxNavigator::IsDataActive); }
  bool IsAtFirstRecord() override { return Ask(&IcxNavigator::IsAtFirstRecord); }
  bool IsAtLastRecord() override { return Ask(&IcxNavigator::IsAtLastRecord); }
  bool HasSavedBookmark() override { return Ask(&IcxNavigator::HasSavedBookmark); }
  bool IsRecordEditing() override { return Ask(&IcxNavigator::IsRecordEditing); }
  void ClearSavedBookmark() override;
  bool ConfirmDelete() override { return Ask(&IcxNavigator::ConfirmDelete); }
  void RunNavigatorAction(TcxNavigatorButtonIndex button) override;
  TcxNavigatorControlNotifier* GetNavigatorNotifier() override { return notifier_; }

 protected:
  void Destroy() override;
  void FreeParts() override;
  void Loaded() override;

  void Paint() override;
  void BoundsChanged() override;
  void FontChanged() override;
  void LookAndFeelChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) override;
  void FocusChanged() override;
  void DoEnter() override;
  void KeyboardComes(HWND from);
  void WndProc(TMessage& message) override;
  void Dispatch(TMessage& message) override;

  void InitScrollBarsParameters() override;
  bool IsPixelScrollBar(TScrollBarKind kind) override { return kind == sbHorizontal; }
  void Scroll(TScrollBarKind kind, TScrollCode code, int& position) override;
  TcxWheelScrollKind GetMouseWheelScrollingKind() override { return wskVertical; }

  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void KeyPress(char& key) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void DblClick() override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  bool NeedsFocusOnClickAt(int x, int y) override;
  bool NeedsFocusOnScrollBarClick() override;
  void MouseLeave(TControl* control) override;
  TCursor GetCurrentCursor(int x, int y) override;
  bool StartDragAndDrop(TPoint point) override;
  ClassRef<TcxDragAndDropObject> GetDragAndDropObjectClass() override;

 private:
  bool Ask(bool (IcxNavigator::*question)());
  bool IsOnNavigator(TPoint point);
  bool SortsWhileTyping(TPoint press);
  bool IsLentBy(HWND from);

  TcxNavigatorControlNotifier* notifier_ = nullptr;
  std::vector<TcxControlChildComponent*> children_;
  TcxGridLevel* level_ = nullptr;
  TcxGridTableView* activeView_ = nullptr;
  bool isPressed_ = false;
};
