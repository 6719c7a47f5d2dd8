#pragma once

#include "FinishTyping.h"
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
    const MessageScope memory;
    Inherited::Click();
    if (auto* container = LivingContainer()) container->Click();
  }
  void DblClick() override {
    Inherited::DblClick();
    if (auto* container = LivingContainer()) container->DblClick();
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
    Inherited::DoContextPopup(mousePos, handled);
    if (handled || !LivingContainer()) return;
    if (mousePos != TPoint{-1, -1})
      mousePos = {mousePos.X + this->Left(), mousePos.Y + this->Top()};
    container_->DoContextPopup(mousePos, handled);
  }
  void DefaultHandler(TMessage& message) override {
    if (!ContainerHandlesInnerMessage(container_.Get(), message))
      Inherited::DefaultHandler(message);
  }

 protected:
  void Destroy() override { Free(scrollBars_); }

  virtual TcxLookAndFeel* ScrollBarLookAndFeel() {
    return container_ ? container_->LookAndFeel() : nullptr;
  }

  // --- Keys: the container's first, and what it leaves is the native control's ---
  void KeyDown(std::uint16_t& key, TShiftState shift) override {
    if (container_) container_->KeyDown(key, shift);
    if (!this->IsDying() && key) Inherited::KeyDown(key, shift);
  }
  void KeyPress(char& key) override {
    if (key == '\t') key = '\0';
    if (key && container_) container_->KeyPress(key);
    if (!this->IsDying() && key && this->HandleAllocated()) NativeKeyPress(key);
  }
  virtual void NativeKeyPress(char& key) { Inherited::KeyPress(key); }
  void KeyUp(std::uint16_t& key, TShiftState shift) override {
    if (key == VK_TAB) key = 0;
    if (key && container_) container_->KeyUp(key, shift);
    if (!this->IsDying() && key) Inherited::KeyUp(key, shift);
  }

  // --- Mouse ---
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override {
    Inherited::MouseDown(button, shift, x, y);
    if (auto* container = LivingContainer())
      container->InnerMouseDown(button, shift, x + this->Left(), y + this->Top());
  }
  void MouseMove(TShiftState shift, int x, int y) override {
    Inherited::MouseMove(shift, x, y);
    if (auto* container = LivingContainer())
      container->MouseMove(shift, x + this->Left(), y + this->Top());
  }
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override {
    Inherited::MouseUp(button, shift, x, y);
    if (auto* container = LivingContainer())
      container->MouseUp(button, shift, x + this->Left(), y + this->Top());
  }
  void MouseLeave(TControl* control) override {
    Inherited::MouseLeave(control);
    if (auto* container = LivingContainer()) container->RefreshAtCursor(true);
  }
  bool DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) override {
    return (container_ && container_->DoMouseWheel(shift, wheelDelta, mousePos)) ||
           this->IsDying() || Inherited::DoMouseWheel(shift, wheelDelta, mousePos);
  }
  // The press is the native control's; what is dragged is the container.
  void BeginAutoDrag() override {
    if (!container_) return Inherited::BeginAutoDrag();
    if (!container_->IsDesigning()) container_->BeginDrag(false);
  }

  // --- Messages ---
  void WndProc(TMessage& message) override {
    if (container_ && container_->HandlePopupMenuShortCut(message)) return;
    Inherited::WndProc(message);
    if (!this->IsDying() && scrollBars_->NeedsSyncAfter(message)) SyncScrollBars();
  }
  void Dispatch(TMessage& message) override {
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
        if (auto* container = LivingContainer()) container->InnerFocusMessage(message);
        return;
      case CM_ACTSONPRESS:
        if (!container_) break;
        message.Result = container_->Perform(message.Msg, message.WParam, message.LParam);
        return;
      case WM_MOUSEWHEEL: {
        if (!container_) break;
        const ScopedValue told(container_->HasHeardOfWheel, true);
        return Inherited::Dispatch(message);
      }
      case WM_NCPAINT:
        Inherited::Dispatch(message);
        if (!this->IsDying()) scrollBars_->PaintCorner();
        return;
      case WM_PRINT:
        // The bars above show what the frame has.
        if (!this->IsDying() && message.LParam & PRF_NONCLIENT) {
          message.LParam &= ~PRF_NONCLIENT;
          scrollBars_->PaintCorner(HDC(message.WParam));
        }
        break;
    }
    Inherited::Dispatch(message);
  }

 private:
  // A handler may have ended either.
  TcxContainer* LivingContainer() { return this->IsDying() ? nullptr : container_.Get(); }

  ObjectLink<TcxContainer> container_;
  TcxMirroredScrollBars* scrollBars_ = nullptr;
};
