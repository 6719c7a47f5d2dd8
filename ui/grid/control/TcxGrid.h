#pragma once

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
class TcxGrid : public TcxControl {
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

  bool IsFocused() override;  // also while an editor of a cell has the focus
  void FinishEditing() override;

 protected:
  void Destroy() override;
  void Loaded() override;

  void Paint() override;
  void BoundsChanged() override;
  void FontChanged() override;
  void LookAndFeelChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) override;
  void FocusChanged() override;
  void DoEnter() override;
  void WndProc(TMessage& message) override;
  void Dispatch(TMessage& message) override;

  void InitScrollBarsParameters() override;
  bool IsPixelScrollBar(TScrollBarKind kind) override { return kind == sbHorizontal; }
  void Scroll(TScrollBarKind kind, TScrollCode code, int& position) override;
  TcxWheelScrollKind GetMouseWheelScrollingKind() override { return wskVertical; }

  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void KeyPress(char& key) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseLeave(TControl* control) override;
  TCursor GetCurrentCursor(int x, int y) override;
  bool StartDragAndDrop(TPoint point) override;
  ClassRef<TcxDragAndDropObject> GetDragAndDropObjectClass() override;

 private:
  std::vector<TcxControlChildComponent*> children_;
  TcxGridLevel* level_ = nullptr;
  TcxGridTableView* activeView_ = nullptr;
};
