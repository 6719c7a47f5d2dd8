#pragma once

#include "TdxBarWindowItem.h"

class TdxCustomBarEdit : public TdxBarWindowItem {
  PUBLISHED_CLASS(TdxCustomBarEdit, TdxBarWindowItem)
 public:
  static constexpr int kDefaultWidth = 100;
  void Create(TComponent* owner) override;
  // Of the field; one without a width is refused.
  void SetWidth(int value) override;
  bool IsLinkEnabled(TdxBarItemLink* link) override;
  int GetStylesCount() override { return 2; }
  TcxStyle* StyleEdit() const { return StyleAt(1); }
  void SetStyleEdit(TcxStyle* value) { SetStyleAt(1, value); }
};

// A field for a text.
class TdxBarEdit : public TdxCustomBarEdit {
  PUBLISHED_CLASS(TdxBarEdit, TdxCustomBarEdit)
 public:
  // 0: any length.
  int MaxLength() const { return maxLength_; }
  void SetMaxLength(int value);
  bool ReadOnly() const { return readOnly_; }
  void SetReadOnly(bool value);
  // Where there is no room for the field, a click opens it, or shows the same in a dialog.
  virtual void ShowDialog() { FocusControl(); }
  void ExecuteClick() override;
  // The value, inside the frame of one of its controls.
  virtual void DrawCustomizingEdit(TdxBarItemControl* control, TcxCanvas* canvas,
                                   const TRect& rect);

 private:
  int maxLength_ = 0;
  bool readOnly_ = false;
};
