#pragma once

#include "TcxCustomMaskEdit.h"

// The text and its buttons, as one choice.
NAMED_ENUM(TcxTextEditViewStyle, vsNormal,
           vsHideCursor,        // nothing can be typed
           vsButtonsOnly,       // no text
           vsButtonsAutoWidth)  // no text, and as wide as the buttons

// Settings of an editor with buttons; at first it has one, an ellipsis.
class TcxCustomButtonEditProperties : public TcxCustomMaskEditProperties {
  CLASS(TcxCustomButtonEditProperties, TcxCustomMaskEditProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  ClassRef<TcxCustomEdit> GetContainerClass() override;

  TcxTextEditViewStyle ViewStyle() const;
  void SetViewStyle(TcxTextEditViewStyle value);
};

class TcxButtonEditProperties : public TcxCustomButtonEditProperties {
  PUBLISHED_CLASS(TcxButtonEditProperties, TcxCustomButtonEditProperties)
};

class TcxCustomButtonEdit : public TcxCustomMaskEdit {
  CLASS(TcxCustomButtonEdit, TcxCustomMaskEdit)
 public:
  ACTIVE_PROPERTIES(TcxCustomButtonEditProperties)

 protected:
  TcxContainerStyleValues GetUnpublishedStyleValues() const override;
};

class TcxButtonEdit : public TcxCustomButtonEdit {
  PUBLISHED_CLASS(TcxButtonEdit, TcxCustomButtonEdit)
 public:
  OWN_PROPERTIES(TcxButtonEditProperties)

 protected:
  void ReadState(TReader* reader) override;

 private:
  bool wasRead_ = false;
};
