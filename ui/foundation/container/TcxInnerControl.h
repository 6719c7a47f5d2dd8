#pragma once

#include "Guards.h"
#include "Input.h"
#include "InputRoutines.h"
#include "Keys.h"
#include "MirroredScrollBars.h"
#include "TcxContainer.h"

// A native control inside a container, which both are one for the user: the container hears of its
// clicks, keys, mouse, drags, menu and focus, and the library's scroll bars lie over its own.
//
//   class TInnerEdit : public TcxInnerControl<TCustomEdit> { … };
//
// Without a container, as in a drop-down window, it is the native control alone.
template <class Native>
class TcxInnerControl : public Native, public virtual IcxContainerInnerControl {
  CLASS(TcxInnerControl, Native)
 public:
  void Create(TComponent* owner) override {
    scrollBars_ = New<TcxMirroredScrollBars>(&TcxMirroredScrollBars::CreateFor, this);
    Inherited::Create(owner);
    this->SetBorderStyle(bsNone);
    this->SetParentColor(false);
  }

  TWinControl* GetControl() override { return this; }
  TcxContainer* GetControlContainer() override { return container_.Get(); }
  void SetContainer(TcxContainer* value) override { container_ = value; }

  TcxScrollBar* HScrollBar() const { return scrollBars_->Horizontal(); }
  TcxScrollBar* VScrollBar() const { return scrollBars_->Vertical(); }
  void SyncScrollBars() override { scrollBars_->Sync(ScrollBarLookAndFeel()); }

  void Click() override {
    const Alive alive(this);
    Inherited::Click();
    if (alive && container_) container_->Click();
  }
  void DblClick() override {
    const Alive alive(this);
    Inherited::DblClick();
    if (alive && container_) container_->DblClick();
  }
  void DragDrop(TObject* source, int x, int y) override {
    if (!container_) return Inherited::DragDrop(source, x, y);
    container_->DragDrop(source, x + this->Left(), y + this->Top());
  }
  void DragOver(TObject* source, int x, int y, TDragState state, bool& accept) override {
    if (!container_) return Inherited::DragOver(source, x, y, state, accept);
    container_->DragOver(source, x + this->Left(), y + this->Top(), state, accept);
  }
  TPopupMenu* GetPopupMenu() override {
    return container_ ? container_->GetPopupMenu() : Inherited::GetPopupMenu();
  }
  // The container knows menus of other kinds, and its own handler may open one.
  void DoContextPopup(TPoint mousePos, bool& handled) override {
    const Alive alive(this);
    Inherited::DoContextPopup(mousePos, handled);
    if (handled || !alive || !container_) return;
    if (mousePos != TPoint{-1, -1})
      mousePos = {mousePos.X + this->Left(), mousePos.Y + this->Top()};
    container_->DoContextPopup(mousePos, handled);
  }
  void DefaultHandler(TMessage& message) override {
    if (!ContainerHandlesInnerMessage(container_.Get(), message))
      Inherited::DefaultHandler(message);
  }

 protected:
  void Destroy() override {
    Free(scrollBars_);
  }

  virtual TcxLookAndFeel* ScrollBarLookAndFeel() {
    return container_ ? container_->LookAndFeel() : nullptr;
  }

  // --- Keys: the container's first, and what it leaves is the native control's ---
  void KeyDown(std::uint16_t& key, TShiftState shift) override {
    const Alive alive(this);
    if (container_) container_->KeyDown(key, shift);
    if (alive && key) Inherited::KeyDown(key, shift);
  }
  void KeyPress(char& key) override {
    const Alive alive(this);
    if (key == '\t') key = '\0';
    if (key && container_) container_->KeyPress(key);
    if (alive && key && this->HandleAllocated()) NativeKeyPress(key);
  }
  virtual void NativeKeyPress(char& key) { Inherited::KeyPress(key); }
  void KeyUp(std::uint16_t& key, TShiftState shift) override {
    const Alive alive(this);
    if (key == VK_TAB) key = 0;
    if (key && container_) container_->KeyUp(key, shift);
    if (alive && key) Inherited::KeyUp(key, shift);
  }

  // --- Mouse ---
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override {
    const Alive alive(this);
    Inherited::MouseDown(button, shift, x, y);
    if (alive && container_)
      container_->InnerMouseDown(button, shift, x + this->Left(), y + this->Top());
  }
  void MouseMove(TShiftState shift, int x, int y) override {
    const Alive alive(this);
    Inherited::MouseMove(shift, x, y);
    if (alive && container_) container_->MouseMove(shift, x + this->Left(), y + this->Top());
  }
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override {
    const Alive alive(this);
    Inherited::MouseUp(button, shift, x, y);
    if (alive && container_) container_->MouseUp(button, shift, x + this->Left(), y + this->Top());
  }
  void MouseLeave(TControl* control) override {
    const Alive alive(this);
    Inherited::MouseLeave(control);
    if (alive && container_) container_->RefreshAtCursor(true);
  }
  bool DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) override {
    const Alive alive(this);
    return (container_ && container_->DoMouseWheel(shift, wheelDelta, mousePos)) || !alive ||
           Inherited::DoMouseWheel(shift, wheelDelta, mousePos);
  }
  // With DragMode dmAutomatic: the container is dragged, not the control.
  virtual void PressForDrag(TMessage& message) { container_->BeginDrag(false); }

  // --- Messages ---
  void WndProc(TMessage& message) override {
    if (container_ && container_->HandlePopupMenuShortCut(message)) return;
    const bool isPress = message.Msg == WM_LBUTTONDOWN || message.Msg == WM_LBUTTONDBLCLK;
    if (isPress && this->DragMode() == dmAutomatic && container_ && !container_->IsDesigning())
      return PressForDrag(message);
    const Alive alive(this);
    Inherited::WndProc(message);
    if (alive && scrollBars_->NeedsSyncAfter(message)) SyncScrollBars();
  }
  void Dispatch(TMessage& message) override {
    const Alive alive(this);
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
        if (alive && container_) container_->InnerFocusMessage(message);
        return;
      case WM_MOUSEWHEEL: {
        if (!container_) break;
        const ScopedValue told(container_->HasHeardOfWheel, true);
        return Inherited::Dispatch(message);
      }
      case WM_NCPAINT:
        Inherited::Dispatch(message);
        if (alive) scrollBars_->PaintCorner();
        return;
      case WM_PRINT:
        // The bars above show what the frame has.
        if (alive && message.LParam & PRF_NONCLIENT) {
          message.LParam &= ~PRF_NONCLIENT;
          scrollBars_->PaintCorner(HDC(message.WParam));
        }
        break;
    }
    Inherited::Dispatch(message);
  }

 private:
  ObjectLink<TcxContainer> container_;
  TcxMirroredScrollBars* scrollBars_ = nullptr;
};
