#include "TcxGrid.h"

#include "ComponentNames.h"
#include "ContainerWindows.h"
#include "ControlItems.h"
#include "FinishTyping.h"
#include "IndexIn.h"
#include "Input.h"
#include "MessageLoop.h"
#include "MousePress.h"
#include "Published.h"
#include "TApplication.h"
#include "TcxControlScrollBar.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TcxGridColumnSizing.h"
#include "TcxGridLevel.h"
#include "TcxGridTableView.h"

std::span<const Published> TcxGrid::PublishedItems() {
  static constexpr auto items = WithWindowItems<TcxGrid>({
      PROPERTY(BorderStyle).Default(cxcbsDefault),
      MEMBER(Font).Stored<&ThisClass::IsFontStored>(),
      PROPERTY(LookAndFeel),
      PROPERTY(ParentShowHint).Default(false),
      PROPERTY(ShowHint).Default(true).Stored<&ThisClass::IsShowHintStored>(),
      PROPERTY(TabOrder),
      PROPERTY(TabStop).Default(true),
      MEMBER(OnFocusChanged),
  });
  return items;
}

// --- Life and children ---

void TcxGrid::Create(TComponent* owner) {
  notifier_ = New<TcxNavigatorControlNotifier>();
  Inherited::Create(owner);
  SetControlStyle(ControlStyle() + TControlStyle{csOpaque});
  SetBounds(Left(), Top(), 250, 200);
  SetBorderStyle(cxcbsDefault);
  SetKeys({wkArrows, wkChars});
  SetTabStop(true);
  SetShowHint(true);
}

void TcxGrid::Destroy() {
  activeView_ = nullptr;
  while (!children_.empty()) {
    TcxControlChildComponent* child = children_.back();
    children_.pop_back();
    child->SetControl(nullptr);
  }
}

void TcxGrid::FreeParts() {
  Free(notifier_);
}

void TcxGrid::Loaded() {
  Inherited::Loaded();
  ShowView();
}

void TcxGrid::SetName(const std::string& value) {
  const std::string old = Name();
  Inherited::SetName(value);
  RenameSubComponents(
      this, Owner(), value, [this](int i) { return children_[i]; },
      static_cast<int>(children_.size()), old);
}

void TcxGrid::GetChildren(ChildWriter& write, TComponent* root) {
  Inherited::GetChildren(write, root);
  for (TcxControlChildComponent* child : children_)
    if (child->Owner() == root) write.Child(child);
}

void TcxGrid::AddChildComponent(TcxControlChildComponent* child) {
  if (Contains(children_, child)) return;
  children_.push_back(child);
  if (auto* level = Cast<TcxGridLevel>(child)) level_ = level;
  child->SetControl(this);
  ShowView();
}

void TcxGrid::RemoveChildComponent(TcxControlChildComponent* child) {
  if (std::erase(children_, child) == 0) return;
  if (child == level_) level_ = nullptr;
  if (child == activeView_) activeView_ = nullptr;
  child->SetControl(nullptr);
  if (!IsDestroying()) ShowView();
}

void TcxGrid::ShowView() {
  TcxGridTableView* view = level_ ? level_->GridView() : nullptr;
  if (view && view->Grid() != this) view = nullptr;
  const Alive alive(this);
  if (activeView_ && activeView_ != view) activeView_->Controller().Editing().Close();
  if (!alive) return;
  const bool isOther = activeView_ != view;
  activeView_ = view;
  if (view)
    view->LayoutChanged();
  else if (HandleAllocated())
    Invalidate();
  if (alive && isOther && Focused()) KeyboardComes({});
}

// --- Look ---

TColor TcxGrid::GroundColor() {
  return Enabled() ? GetPainter()->DefaultContentColor() : TColor{clBtnFace};
}

void TcxGrid::Paint() {
  // Later painting keeps to the client area, which is above it.
  if (activeView_) activeView_->Navigator().Paint(Canvas());
  Inherited::Paint();
  if (activeView_ && activeView_->ViewInfo().IsMeasured())
    activeView_->ViewInfo().Paint(Canvas());
  else
    Canvas()->FillRectWithColor(GetClientBounds(), GroundColor());
}

void TcxGrid::BoundsChanged() {
  Inherited::BoundsChanged();
  if (activeView_) activeView_->LayoutChanged();
}

void TcxGrid::FontChanged() {
  Inherited::FontChanged();
  if (activeView_) activeView_->LayoutChanged();
}

void TcxGrid::LookAndFeelChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) {
  Inherited::LookAndFeelChanged(sender, changed);
  if (activeView_) activeView_->LayoutChanged();
}

// --- The navigator ---

// It stands below the rows and their scroll bar.
TRect TcxGrid::GetClientBounds() {
  TRect bounds = Inherited::GetClientBounds();
  if (activeView_)
    bounds.Bottom = std::max(bounds.Bottom - activeView_->Navigator().Height(), bounds.Top);
  return bounds;
}

bool TcxGrid::IsOnNavigator(TPoint point) {
  return activeView_ && activeView_->Navigator().Contains(point);
}

// Its buttons are for what is being edited, too, and who widens a column, sorts by it amid a text,
// or scrolls by the middle button types on.
bool TcxGrid::NeedsFocusOnClickAt(int x, int y) {
  if (!Inherited::NeedsFocusOnClickAt(x, y)) return false;
  return !IsFocused() || !(IsOnNavigator({x, y}) || StartDragAndDrop({x, y}) ||
                           SortsWhileTyping({x, y}) || GetKeyState(VK_MBUTTON) < 0);
}

bool TcxGrid::SortsWhileTyping(TPoint press) {
  return activeView_ && activeView_->Controller().Editing().StaysWhenSorted() &&
         GetKeyState(VK_LBUTTON) < 0 &&
         activeView_->ViewInfo().HitTest(press).part == TcxGridPart::Header;
}

bool TcxGrid::Ask(bool (IcxNavigator::*question)()) {
  return activeView_ && (activeView_->*question)();
}

void TcxGrid::ClearSavedBookmark() {
  if (activeView_) activeView_->ClearSavedBookmark();
}

void TcxGrid::RunNavigatorAction(TcxNavigatorButtonIndex button) {
  if (activeView_) activeView_->RunNavigatorAction(button);
}

// --- Scrolling ---

// While rows are on the move the bars stay as they are: without them all would be laid out anew.
void TcxGrid::UpdateScrollBars() {
  if (!activeView_ || !activeView_->IsLocked()) Inherited::UpdateScrollBars();
}

void TcxGrid::InitScrollBarsParameters() {
  if (!activeView_ || activeView_->IsLocked()) return;
  const TcxGridTableViewInfo& info = activeView_->ViewInfo();
  const int rows = activeView_->DataController()->GetRowCount();
  SetScrollBarInfo(sbVertical, {.Max = std::max(rows - 1, 0),
                                .Page = info.VisibleRowCount(),
                                .Pos = info.TopRow(),
                                .CanShow = rows > 0});
  const int width = info.ContentWidth() + info.IndicatorWidth();
  SetScrollBarInfo(sbHorizontal, {.Max = std::max(width - 1, 0),
                                  .Step = 16,
                                  .Page = GetClientBounds().Width(),
                                  .Pos = info.LeftPixel(),
                                  .CanShow = !activeView_->OptionsView()->ColumnAutoWidth()});
}

void TcxGrid::Scroll(TScrollBarKind kind, TScrollCode code, int& position) {
  TcxGridTableView* const view = activeView_;
  if (!view) return;
  TcxGridTableViewInfo& info = view->ViewInfo();
  const bool isVertical = kind == sbVertical;
  const int now = isVertical ? int{info.TopRow()} : info.LeftPixel();
  const int line = isVertical ? 1 : 16;
  const int page = isVertical ? info.VisibleRowCount() : GetClientBounds().Width();
  int wanted = position;
  if (code == scLineUp) wanted = now - line;
  if (code == scLineDown) wanted = now + line;
  if (code == scPageUp) wanted = now - page;
  if (code == scPageDown) wanted = now + page;
  wanted = isVertical ? info.LimitTopRow(wanted) : info.LimitLeftPixel(wanted);
  const Alive alive(this);
  if (wanted != now) view->Controller().Editing().CloseDropDown();  // its cell moves away
  if (!alive || activeView_ != view) return;
  view->Controller().PressEnds();
  isVertical ? info.SetTopRow(wanted) : info.SetLeftPixel(wanted);
  position = isVertical ? int{info.TopRow()} : info.LeftPixel();
}

// Who types in a cell goes on, as after a turn of the wheel.
bool TcxGrid::NeedsFocusOnScrollBarClick() {
  return Inherited::NeedsFocusOnScrollBarClick() && !IsFocused();
}

// --- Focus ---

bool TcxGrid::IsFocused() {
  if (Inherited::IsFocused()) return true;
  if (!activeView_) return false;
  const TcxCustomEdit* edit = activeView_->Controller().Editing().Edit();
  return edit && const_cast<TcxCustomEdit*>(edit)->HasFocus();
}

void TcxGrid::FocusChanged() {
  Inherited::FocusChanged();
  if (activeView_) activeView_->ViewInfo().InvalidateSelection();
}

TRect TcxGrid::ActiveArea() {
  if (!activeView_ || !activeView_->ViewInfo().IsMeasured()) return {};
  const TcxRowIndex row = activeView_->DataController()->GetFocusedRowIndex();
  const int column = activeView_->Controller().FocusedColumn();
  return row >= 0 && column >= 0 ? activeView_->ViewInfo().CellBounds(row, column) : TRect{};
}

// Who is given the keyboard goes on in his open cell, unless he presses another one.
void TcxGrid::SetFocus() {
  TcxCustomEdit* edit = activeView_ ? activeView_->Controller().Editing().Edit() : nullptr;
  if (edit && edit->HasFocus()) return void(KeepKeyboard(WindowHandle()));
  if (!edit || isPressed_) return Inherited::SetFocus();
  // Entered anew, it would select its text.
  TWinControl* const field = edit->InnerControl();
  (field ? field : edit)->SetFocus();
}

// The program makes the table the form's active control: who types in its cell goes on.
bool TcxGrid::IsLentBy(HWND from) {
  const TcxCustomEdit* edit = activeView_ ? activeView_->Controller().Editing().Edit() : nullptr;
  return edit && !isPressed_ && IsChild(edit->WindowHandle(), from) && PassFocus(from);
}

// The cell stays open: who comes back types on.
void TcxGrid::FinishTyping() {
  const Alive alive(this);
  if (activeView_) activeView_->DataController()->UpdateData();
  if (alive) Inherited::FinishTyping();
}

void TcxGrid::FinishEditing() {
  const Alive alive(this);
  if (activeView_) activeView_->DataController()->LeaveRecord();
  if (alive) Inherited::FinishEditing();
}

void TcxGrid::CancelTyping() {
  if (activeView_) activeView_->Controller().CancelEdit();
}

void TcxGrid::CancelEditing() {
  const Alive alive(this);
  CancelTyping();
  if (alive && activeView_ && activeView_->DataController()->IsEditing())
    activeView_->DataController()->Cancel();
}

void TcxGrid::DoEnter() {
  Inherited::DoEnter();
  if (activeView_) activeView_->Controller().StopEntering();
}

// Who comes back from another window is given none in place of his, which may have gone meanwhile.
void TcxGrid::KeyboardComes(HWND from) {
  if (IsFocusComingBack()) return;
  // The form has only lent it. Who was left for the table may have shown another window.
  if (Focused()) ::SetFocus(WindowHandle());
  if (!activeView_ || IsChild(WindowHandle(), from)) return;
  // Who presses a row chooses that alone, and a button works on what was chosen before.
  TcxGridTableViewInfo& info = activeView_->ViewInfo();
  const TPoint pressed = ScreenToClient(GetMessagePos());
  if (isPressed_ && (IsOnNavigator(pressed) || info.HitTest(pressed).row >= 0)) return;
  // One that he sees, as he may have turned the wheel, and of an open group the first record: its
  // line would stand for all of them.
  TcxGridDataController* data = activeView_->DataController();
  TcxRowIndex row = info.TopRow();
  while (row < data->GetRowCount() && data->GetRowInfo(row).Expanded) ++row;
  data->FocusRowIfNone(row);
}

// --- Input: the view's ---

void TcxGrid::KeyDown(std::uint16_t& key, TShiftState shift) {
  Inherited::KeyDown(key, shift);
  if (key && activeView_) activeView_->Controller().KeyDown(key, shift);
}

void TcxGrid::KeyPress(char& key) {
  Inherited::KeyPress(key);
  if (key && activeView_) activeView_->Controller().KeyPress(key);
}

void TcxGrid::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  const Alive alive(this);
  {
    const ScopedValue pressed(isPressed_, true);
    // A cell may have the keyboard: the press is for another one.
    if (NeedsFocusOnClickAt(x, y) && IsFocused() && !Focused()) Inherited::SetFocus();
    if (!alive) return;
    Inherited::MouseDown(button, shift, x, y);
  }
  if (!alive || !activeView_) return;
  if (IsOnNavigator({x, y})) {
    if (button == mbLeft && (IsFocused() || !NeedsFocusOnClick()))
      activeView_->Navigator().MouseDown({x, y});
    return;
  }
  // A value that was refused has kept the focus, here or in another control.
  if (NeedsFocusOnClick() && !Focused()) return;
  if (DragAndDropState() == dadsNone) activeView_->Controller().MouseDown(button, shift, {x, y});
}

// What a program opens by it is the chosen record.
void TcxGrid::DblClick() {
  if (activeView_ && activeView_->Controller().IsRecordPressed()) Inherited::DblClick();
}

void TcxGrid::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  if (!activeView_ || DragAndDropState() != dadsNone) return;
  activeView_->Controller().MouseMove({x, y});
  activeView_->Navigator().MouseMove({x, y});
}

void TcxGrid::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseUp(button, shift, x, y);
  if (!activeView_ || button != mbLeft) return;
  const Alive alive(this);
  activeView_->Controller().MouseUp();
  if (alive && activeView_) activeView_->Navigator().MouseUp({x, y});
}

void TcxGrid::DoStartDrag(TDragObject*& dragObject) {
  if (activeView_) activeView_->Controller().PressBecomesDrag();
  Inherited::DoStartDrag(dragObject);
}

void TcxGrid::MouseLeave(TControl* control) {
  Inherited::MouseLeave(control);
  if (!activeView_) return;
  activeView_->Controller().MouseLeave();
  activeView_->Navigator().MouseMove({-1, -1});
}

TCursor TcxGrid::GetCurrentCursor(int x, int y) {
  const bool isBorder =
      activeView_ && activeView_->ViewInfo().HitTest({x, y}).part == TcxGridPart::ColumnBorder;
  return isBorder ? TCursor{crHSplit} : Inherited::GetCurrentCursor(x, y);
}

bool TcxGrid::StartDragAndDrop(TPoint point) {
  return activeView_ && activeView_->ViewInfo().HitTest(point).part == TcxGridPart::ColumnBorder;
}

ClassRef<TcxDragAndDropObject> TcxGrid::GetDragAndDropObjectClass() {
  return TcxGridColumnSizing::Class();
}

// --- Messages ---

void TcxGrid::WndProc(TMessage& message) {
  if (message.Msg == WM_SETFOCUS && IsLentBy(ParamToWindow(message.WParam))) return;
  const bool isSecond = message.Msg == WM_LBUTTONDBLCLK || message.Msg == WM_RBUTTONDBLCLK ||
                        (message.Msg == WM_RBUTTONDOWN && IsPressAgain());
  const bool isPress = isSecond || message.Msg == WM_LBUTTONDOWN || message.Msg == WM_RBUTTONDOWN;
  if (isPress && activeView_)
    activeView_->Controller().PressComes(ParamToPoint(message.LParam), isSecond);
  if (message.Msg == WM_MOUSEACTIVATE && activeView_)
    activeView_->Controller().PressBegins(ScreenToClient(GetMessagePos()));
  Inherited::WndProc(message);
}

void TcxGrid::Dispatch(TMessage& message) {
  if (message.Msg == CM_WANTSPECIALKEY && activeView_ &&
      activeView_->Controller().WantsKey(static_cast<std::uint16_t>(message.WParam))) {
    message.Result = 1;
    return;
  }
  // A key ends the sizing of a column, also where the editor of a cell gets it.
  if (message.Msg == CM_CHILDKEY && DragAndDropState() != dadsNone) {
    message.Result = 1;
    return FinishDragAndDrop(false);
  }
  // The program sorts by what somebody has typed, too.
  if (message.Msg == CM_ACTSONPRESS && IsFocused() &&
      SortsWhileTyping(ParamToPoint(message.LParam))) {
    message.Result = 1;
    return;
  }
  if (activeView_ && activeView_->Controller().UseClipboard(message.Msg)) return;
  if (message.Msg == WM_SETFOCUS) {
    Inherited::Dispatch(message);
    return KeyboardComes(ParamToWindow(message.WParam));
  }
  // For the text of an open cell: that has a menu, too, which comes before the form's.
  if (message.Msg == WM_CONTEXTMENU && !message.WParam) {
    const TPoint place = ParamToPoint(message.LParam);
    bool handled = false;
    DoContextPopup(place == TPoint{-1, -1} ? place : ScreenToClient(place), handled);
    message.Result = handled;
    return;
  }
  if (message.Msg == WM_GETDLGCODE) {
    Inherited::Dispatch(message);
    // Letters begin the text of a cell.
    if (!activeView_ || !activeView_->CanEditRecord()) message.Result &= ~LRESULT{DLGC_WANTCHARS};
    return;
  }
  if (message.Msg == CM_ENABLEDCHANGED) {
    Inherited::Dispatch(message);
    if (activeView_) activeView_->LayoutChanged();
    return;
  }
  if (message.Msg != CM_HINTSHOW || !activeView_) return Inherited::Dispatch(message);
  auto& hint = *reinterpret_cast<THintInfo*>(message.LParam);
  const TcxGridHit hit = activeView_->ViewInfo().HitTest(hint.CursorPos);
  TRect cell;
  std::string text;
  if (hit.part != TcxGridPart::Cell ||
      !activeView_->ViewInfo().GetCutText(hit.row, hit.column, cell, text))
    return Inherited::Dispatch(message);
  hint.HintStr = text;
  hint.CursorRect = cell;
}
