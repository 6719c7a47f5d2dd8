#pragma once

#include "EditMessages.h"
#include "MessageLoop.h"
#include "TCustomEdit.h"
#include "TcxInnerControl.h"

class TInnerEdit : public TcxInnerControl<TCustomEdit> {
  CLASS(TInnerEdit, TcxInnerControl<TCustomEdit>)
 protected:
  void CreateWnd() override {
    Inherited::CreateWnd();
    SendMessage(Handle(), EM_SETMARGINS, 3, MakeLong(2, 2));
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
    SetInnerControl(edit);
    edit->SetParent(this);
  }
  TInnerEdit* edit = nullptr;
};
