#pragma once

#include "ControlTypes.h"
#include "EditTypes.h"
#include "TPersistent.h"

// Where an editor's content stands.
class TcxEditAlignment : public TPersistent {
  PUBLISHED_CLASS(TcxEditAlignment, TPersistent)
 public:
  void Create() override { Create(nullptr); }
  virtual void Create(TPersistent* owner) { owner_ = owner; }
  TPersistent* GetOwner() override { return owner_; }
  void Assign(TPersistent* source) override;

  TAlignment Horz() const { return horz_; }
  void SetHorz(TAlignment value);
  TcxEditVertAlignment Vert() const { return vert_; }
  void SetVert(TcxEditVertAlignment value);

  // Left open, the data behind the editor says it.
  bool IsHorzAssigned() const { return horzAssigned_; }
  void ResetHorz() { horzAssigned_ = false; }
  bool IsVertStored() const { return vert_ != taTopJustify; }

  TNotifyEvent OnChange;

 private:
  TPersistent* owner_ = nullptr;
  TAlignment horz_ = taLeftJustify;
  TcxEditVertAlignment vert_ = taTopJustify;
  bool horzAssigned_ = false;
};
