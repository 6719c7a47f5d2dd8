#include "TcxCustomInnerListBox.h"

#include "Guards.h"
#include "Input.h"
#include "InputRoutines.h"
#include "ListMessages.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "MirroredScrollBars.h"
#include "TcxCanvas.h"
#include "TcxContainer.h"

void TcxCustomInnerListBox::Create(TComponent* owner) {
  lookAndFeel_ = New<TcxLookAndFeel>(&TcxLookAndFeel::CreateOwned, this);
  lookAndFeel_->OnChanged =
      TcxLookAndFeelEvent::Of<&TcxCustomInnerListBox::LookAndFeelHasChanged>(this);
  Inherited::Create(owner);
  canvas_ = New<TcxCanvas>(Inherited::Canvas());
  hScrollBar_ = MakeScrollBar(sbHorizontal);
  vScrollBar_ = MakeScrollBar(sbVertical);
  SetBorderStyle(bsNone);
  RemoveStyle(csOpaque);
  SetParentColor(false);
  SetParentFont(true);
}

void TcxCustomInnerListBox::Destroy() {
  Free(hScrollBar_.Get());
  Free(vScrollBar_.Get());
  Inherited::Destroy();
  Free(canvas_);
  Free(lookAndFeel_);
}

void TcxCustomInnerListBox::DestroyWnd() {
  Inherited::DestroyWnd();
  redrawLocked_ = false;
}

void TcxCustomInnerListBox::SetContainer(TcxContainer* value) {
  container_ = value;
}

// --- Scroll bars ---

TcxScrollBar* TcxCustomInnerListBox::MakeScrollBar(TScrollBarKind kind) {
  auto* bar = New<TcxScrollBar>(nullptr);
  bar->SetKind(kind);
  bar->SetVisible(false);
  bar->SetTabStop(false);
  bar->LookAndFeel()->SetMasterLookAndFeel(lookAndFeel_);
  bar->OnScroll = TScrollEvent::Of<&TcxCustomInnerListBox::ScrollBarScrolled>(this);
  return bar;
}

void TcxCustomInnerListBox::ScrollBarScrolled(TObject* sender, TScrollCode scrollCode,
                                              int& scrollPos) {
  ScrollMirroredControl(this, static_cast<TcxScrollBar*>(sender), scrollCode, scrollPos);
}

void TcxCustomInnerListBox::SyncScrollBars() {
  if (syncing_ || redrawLocked_ || IsIn(csDestroying)) return;
  const ObjectLink alive(this);
  const ScopedValue syncing(syncing_, true);
  for (const ObjectLink<TcxScrollBar>& bar : {hScrollBar_, vScrollBar_})
    if (alive && bar) MirrorScrollBar(bar.Get(), this, Parent(), {Width(), Height()});
  if (!alive) return;
  const TRect corner = GetSizeGripCorner(this, HScrollBar(), VScrollBar());
  if (corner == corner_) return;
  corner_ = corner;
  PaintCorner();
}

void TcxCustomInnerListBox::PaintCorner(HDC dc) {
  if (container_) PaintSizeGripCorner(this, corner_, container_->GetPainter(), dc);
}

void TcxCustomInnerListBox::LookAndFeelChanged() {
  if (HandleAllocated()) Invalidate();
}

// --- Handing over to the container ---

void TcxCustomInnerListBox::Click() {
  const ObjectLink alive(this);
  Inherited::Click();
  if (alive && container_) container_->Click();
}

void TcxCustomInnerListBox::DblClick() {
  const ObjectLink alive(this);
  Inherited::DblClick();
  if (alive && container_) container_->DblClick();
}

void TcxCustomInnerListBox::KeyDown(std::uint16_t& key, TShiftState shift) {
  const ObjectLink alive(this);
  if (container_) container_->KeyDown(key, shift);
  if (alive && key != 0) Inherited::KeyDown(key, shift);
}

void TcxCustomInnerListBox::KeyPress(char& key) {
  const ObjectLink alive(this);
  if (key == '\t') key = '\0';
  if (key && container_) container_->KeyPress(key);
  if (key == '\r') key = '\0';
  // The list box's own search would go its own way.
  if (alive && key) TWinControl::KeyPress(key);
  if (alive && key) DoAutoComplete(key);
}

void TcxCustomInnerListBox::KeyUp(std::uint16_t& key, TShiftState shift) {
  const ObjectLink alive(this);
  if (key == VK_TAB) key = 0;
  if (key && container_) container_->KeyUp(key, shift);
  if (alive && key) Inherited::KeyUp(key, shift);
}

void TcxCustomInnerListBox::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  const ObjectLink alive(this);
  Inherited::MouseDown(button, shift, x, y);
  if (alive && container_) container_->InnerMouseDown(button, shift, x + Left(), y + Top());
}

void TcxCustomInnerListBox::MouseMove(TShiftState shift, int x, int y) {
  const ObjectLink alive(this);
  Inherited::MouseMove(shift, x, y);
  if (alive && container_) container_->MouseMove(shift, x + Left(), y + Top());
}

void TcxCustomInnerListBox::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  const ObjectLink alive(this);
  Inherited::MouseUp(button, shift, x, y);
  if (alive && container_) container_->MouseUp(button, shift, x + Left(), y + Top());
}

void TcxCustomInnerListBox::MouseLeave(TControl* control) {
  const ObjectLink alive(this);
  Inherited::MouseLeave(control);
  if (alive && container_) container_->RefreshAtCursor(true);
}

bool TcxCustomInnerListBox::DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) {
  const ObjectLink alive(this);
  return (container_ && container_->DoMouseWheel(shift, wheelDelta, mousePos)) || !alive ||
         Inherited::DoMouseWheel(shift, wheelDelta, mousePos);
}

void TcxCustomInnerListBox::DragDrop(TObject* source, int x, int y) {
  if (container_)
    container_->DragDrop(source, x + Left(), y + Top());
  else
    Inherited::DragDrop(source, x, y);
}

void TcxCustomInnerListBox::DragOver(TObject* source, int x, int y, TDragState state,
                                     bool& accept) {
  if (container_)
    container_->DragOver(source, x + Left(), y + Top(), state, accept);
  else
    Inherited::DragOver(source, x, y, state, accept);
}

TPopupMenu* TcxCustomInnerListBox::GetPopupMenu() {
  return container_ ? container_->GetPopupMenu() : Inherited::GetPopupMenu();
}

void TcxCustomInnerListBox::DefaultHandler(TMessage& message) {
  if (!ContainerHandlesInnerMessage(container_.Get(), message)) Inherited::DefaultHandler(message);
}

// --- Search ---

int TcxCustomInnerListBox::FindItem(const std::string& beginning) {
  if (Style() == lbVirtual || Style() == lbVirtualOwnerDraw) return DoFindData(beginning);
  return static_cast<int>(SendMessage(Handle(), LB_FINDSTRING, WPARAM(-1),
                                      reinterpret_cast<LPARAM>(beginning.c_str())));
}

void TcxCustomInnerListBox::DoAutoComplete(char& key) {
  if (!AutoComplete()) return;
  const std::uint32_t now = GetMessageTime();
  if (now - std::exchange(lastKeyTime_, now) >= static_cast<std::uint32_t>(AutoCompleteDelay()))
    searchText_.clear();
  const bool isBackspace = key == '\b';
  if (!isBackspace)
    searchText_ += key;
  else if (!searchText_.empty())
    searchText_.pop_back();
  const int index = searchText_.empty() ? 0 : FindItem(searchText_);
  if (index < 0) return;
  if (MultiSelect() && !searchText_.empty()) {
    ClearSelection();
    SetSelected(index, true);
  }
  if (!isBackspace && key != '\x1B') key = '\0';
  SetItemIndex(index);
  Click();
}

// --- Messages ---

// A list that can be dragged from still has to select by the press; a selection of several items
// stays to be dragged together.
void TcxCustomInnerListBox::PressForDrag(TMessage& message) {
  const ObjectLink alive(this);
  const TShiftState shift = KeysToShiftState(message.WParam);
  const int index = ItemAtPos(ParamToPoint(message.LParam), true);
  const bool extends = shift.Has(ssShift) && !shift.Has(ssCtrl);
  const bool onSelected = MultiSelect() && !extends && index >= 0 && Selected(index);
  if (!onSelected) {
    SetDragMode(dmManual);
    Finally([&] { Inherited::WndProc(message); },
            [&] {
              if (alive) SetDragMode(dmAutomatic);
            });
  }
  if (!alive || !container_) return;
  const bool selects = MultiSelect() && (shift.Has(ssShift) || shift.Has(ssCtrl));
  if (onSelected || !selects) container_->BeginDrag(false);
}

void TcxCustomInnerListBox::WndProc(TMessage& message) {
  if (container_ && container_->HandlePopupMenuShortCut(message)) return;
  if (message.Msg == WM_LBUTTONDOWN && DragMode() == dmAutomatic && container_ &&
      !container_->IsDesigning())
    return PressForDrag(message);
  const ObjectLink alive(this);
  Inherited::WndProc(message);
  if (!alive) return;
  switch (message.Msg) {
    case WM_SETREDRAW:
      redrawLocked_ = message.WParam == 0;
      break;
    case WM_NCCALCSIZE:
    case WM_WINDOWPOSCHANGED:
    case WM_HSCROLL:
    case WM_VSCROLL:
    case WM_MOUSEWHEEL:
    case WM_KEYDOWN:
    case WM_TIMER:
    case LB_ADDSTRING:
    case LB_INSERTSTRING:
    case LB_DELETESTRING:
    case LB_RESETCONTENT:
    case LB_SETCOUNT:
    case LB_SETCURSEL:
    case LB_SETHORIZONTALEXTENT:
    case LB_SETTOPINDEX:
    case LB_SETCARETINDEX:
    case CM_WININICHANGE:
      break;
    default:
      return;
  }
  SyncScrollBars();
}

void TcxCustomInnerListBox::Dispatch(TMessage& message) {
  const ObjectLink alive(this);
  switch (message.Msg) {
    case WM_GETDLGCODE:
      Inherited::Dispatch(message);
      if (!container_) return;
      message.Result |= DLGC_WANTCHARS;
      // The container moves the focus on. With Ctrl the key goes to the form.
      if (GetKeyState(VK_CONTROL) >= 0) message.Result |= DLGC_WANTTAB;
      return;
    case WM_SETFOCUS:
    case WM_KILLFOCUS:
      Inherited::Dispatch(message);
      if (alive && !IsIn(csDestroying) && container_) container_->InnerFocusMessage(message);
      return;
    case WM_NCPAINT:
      Inherited::Dispatch(message);
      return PaintCorner();
    case WM_PRINT:
      // The bars above show what the frame has.
      if (message.LParam & PRF_NONCLIENT) {
        message.LParam &= ~PRF_NONCLIENT;
        PaintCorner(HDC(message.WParam));
      }
      return Inherited::Dispatch(message);
    default:
      Inherited::Dispatch(message);
  }
}
