#pragma once

#include "TcxStyleSheet.h"
#include "TcxStyles.h"

enum TcxGridStyleIndex : int { gsContentEven, gsContentOdd, gsHeader, gsInactive, gsSelection };

// The styles of a view's parts. What they leave open is the painter's.
class TcxGridTableViewStyles : public TcxStyles {
  PUBLISHED_CLASS(TcxGridTableViewStyles, TcxStyles)
 public:
  void CreateOwned(TPersistent* owner) override {
    Inherited::CreateOwned(owner);
    SetWantsBitmaps(true);
  }
  void GetDefaultViewParameters(int index, TObject* data, TcxViewParameters& params) override;

 protected:
  void Changed(int index) override;
};

// The style of a column's contents, which goes before that of the rows.
class TcxGridColumnStyles : public TcxStyles {
  PUBLISHED_CLASS(TcxGridColumnStyles, TcxStyles)
 public:
  void CreateOwned(TPersistent* owner) override {
    Inherited::CreateOwned(owner);
    SetWantsBitmaps(true);
  }
  void GetDefaultViewParameters(int index, TObject* data, TcxViewParameters& params) override;

 protected:
  void Changed(int index) override;
};

class TcxGridTableViewStyleSheet : public TcxCustomStyleSheet {
  PUBLISHED_CLASS(TcxGridTableViewStyleSheet, TcxCustomStyleSheet)
 public:
  ClassRef<TcxCustomStyles> GetStyleSetClass() override { return TcxGridTableViewStyles::Class(); }
  TcxGridTableViewStyles* Styles() const {
    return static_cast<TcxGridTableViewStyles*>(StyleSet());
  }
  void SetStyles(TcxGridTableViewStyles* value) { AssignStyleSet(value); }
};
