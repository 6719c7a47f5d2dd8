#pragma once

#include "EditMessages.h"
#include "MessageLoop.h"
#include "TCustomEdit.h"
#include "TcxContainer.h"

// A native edit that hands its events to the container around it, as editors' inner edits do.
class TInnerEdit : public TCustomEdit, public virtual IcxContainerInnerControl {
  CLASS(TInnerEdit, TCustomEdit)
 public:
  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    SetBorderStyle(bsNone);
    SetParentColor(false);
  }
  TcxContainer* container = nullptr;
  TWinControl* GetControl() override { return this; }
  TcxContainer* GetControlContainer() override { return container; }

 protected:
  void CreateWnd() override {
    Inherited::CreateWnd();
    SendMessage(Handle(), EM_SETMARGINS, 3, MakeLong(2, 2));
  }
  void KeyDown(std::uint16_t& key, TShiftState shift) override {
    const ObjectLink alive(this);
    container->KeyDown(key, shift);
    if (alive && key) Inherited::KeyDown(key, shift);
  }
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override {
    const ObjectLink alive(this);
    Inherited::MouseDown(button, shift, x, y);
    if (alive) container->InnerMouseDown(button, shift, x + Left(), y + Top());
  }
  void MouseMove(TShiftState shift, int x, int y) override {
    const ObjectLink alive(this);
    Inherited::MouseMove(shift, x, y);
    if (alive) container->MouseMove(shift, x + Left(), y + Top());
  }
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override {
    const ObjectLink alive(this);
    Inherited::MouseUp(button, shift, x, y);
    if (alive) container->MouseUp(button, shift, x + Left(), y + Top());
  }
  void Dispatch(TMessage& message) override {
    const ObjectLink alive(this);
    Inherited::Dispatch(message);
    if (alive && (message.Msg == WM_SETFOCUS || message.Msg == WM_KILLFOCUS))
      container->InnerFocusMessage(message);
  }
};

// The smallest editor.
class TBoxedEdit : public TcxContainer {
  CLASS(TBoxedEdit, TcxContainer)
 public:
  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    SetBounds(0, 0, 130, 23);
    edit = New<TInnerEdit>(this);
    edit->container = this;
    edit->SetParent(this);
    SetInnerControl(edit);
  }
  TInnerEdit* edit = nullptr;
};
