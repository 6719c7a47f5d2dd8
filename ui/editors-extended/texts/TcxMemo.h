#pragma once

#include "TMemo.h"
#include "TcxTextEdit.h"

// Settings of a text of several lines.
class TcxCustomMemoProperties : public TcxCustomTextEditProperties {
  CLASS(TcxCustomMemoProperties, TcxCustomTextEditProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  void Assign(TPersistent* source) override;
  ClassRef<TcxCustomEdit> GetContainerClass() override;

  TScrollStyle ScrollBars() const { return scrollBars_; }
  void SetScrollBars(TScrollStyle value);
  int VisibleLineCount() const { return visibleLineCount_; }  // 0: by the height
  void SetVisibleLineCount(int value);
  bool WantReturns() const { return wantReturns_; }
  void SetWantReturns(bool value);
  bool WantTabs() const { return wantTabs_; }
  void SetWantTabs(bool value);
  bool WordWrap() const { return wordWrap_; }
  void SetWordWrap(bool value);

 private:
  TScrollStyle scrollBars_ = ssNone;
  int visibleLineCount_ = 0;
  bool wantReturns_ = true;
  bool wantTabs_ = false;
  bool wordWrap_ = true;
};

class TcxMemoProperties : public TcxCustomMemoProperties {
  PUBLISHED_CLASS(TcxMemoProperties, TcxCustomMemoProperties)
};

// A text of several lines.
class TcxCustomMemo : public TcxCustomTextEdit {
  CLASS(TcxCustomMemo, TcxCustomTextEdit)
 public:
  ClassRef<TcxCustomEditProperties> GetPropertiesClass() override {
    return TcxCustomMemoProperties::Class();
  }
  TcxCustomMemoProperties* ActiveProperties() const {
    return static_cast<TcxCustomMemoProperties*>(Inherited::ActiveProperties());
  }
  TStrings* Lines();
  void SetLines(TStrings* value);
};

class TcxMemo : public TcxCustomMemo {
  PUBLISHED_CLASS(TcxMemo, TcxCustomMemo)
 public:
  ClassRef<TcxCustomEditProperties> GetPropertiesClass() override {
    return TcxMemoProperties::Class();
  }
  TcxMemoProperties* Properties() const { return static_cast<TcxMemoProperties*>(OwnProperties()); }
  void SetProperties(TcxMemoProperties* value) { OwnProperties()->Assign(value); }
};
