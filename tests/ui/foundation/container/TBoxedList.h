#pragma once

#include "TcxContainer.h"
#include "TcxCustomInnerListBox.h"

// A list editor: a container around the inner list box.
class TBoxedList : public TcxContainer {
  CLASS(TBoxedList, TcxContainer)
 public:
  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    SetBounds(0, 0, 150, 120);
    list = New<TcxCustomInnerListBox>(this);
    list->LookAndFeel()->SetMasterLookAndFeel(Style()->LookAndFeel());
    SetInnerControl(list);
    list->SetParent(this);
  }
  TcxCustomInnerListBox* list = nullptr;
};
