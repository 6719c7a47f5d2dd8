#pragma once

#include "TcxTextEdit.h"
#include "TcxTextEditView.h"
#include "TextFilterHelpers.h"

// When a prefix is put before a link that has none.
NAMED_ENUM(TcxHyperLinkEditUsePrefix, upAlways, upOnlyOnExecute, upNever)

class TcxCustomHyperLinkEditProperties : public TcxCustomTextEditProperties {
  CLASS(TcxCustomHyperLinkEditProperties, TcxCustomTextEditProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  void DefineProperties(TFiler* filer) override;
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ClassRef<TcxCustomEditStyle> GetStyleClass() override;
  ClassRef<TcxCustomEditViewInfo> GetViewInfoClass() override;
  void ValidateDisplayValue(Variant& displayValue, std::string& errorText, bool& error,
                            TcxCustomEdit* edit) override;

  TColor LinkColor() const { return linkColor_; }
  void SetLinkColor(TColor value) { Put(linkColor_, value); }
  bool SingleClick() const { return singleClick_; }  // else a double click opens the link
  void SetSingleClick(bool value) { Put(singleClick_, value); }
  // In short: whether there is a prefix at all.
  bool AutoComplete() const { return UsePrefix != upNever; }
  void SetAutoComplete(bool value) { UsePrefix = value ? upAlways : upNever; }
  std::string Prefix;
  TcxHyperLinkEditUsePrefix UsePrefix = upAlways;
  TShortCut StartKey = 0x400D;  // Ctrl+Enter
  TNotifyEvent OnStartClick;    // in place of opening it

  // Without the blanks around it; what begins as a link keeps its beginning.
  virtual std::string AddPrefixTo(const std::string& text) const;

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;

 private:
  TColor linkColor_ = clBlue;
  bool singleClick_ = false;
};

class TcxHyperLinkEditProperties : public TcxCustomHyperLinkEditProperties {
  PUBLISHED_CLASS(TcxHyperLinkEditProperties, TcxCustomHyperLinkEditProperties)
};

class TcxHyperLinkStyle : public TcxEditStyle {
  CLASS(TcxHyperLinkStyle, TcxEditStyle)
 protected:
  TColor GetTextColor() const override;
  TFontStyles GetTextStyle() const override;
};

class TcxHyperLinkEditViewInfo : public TcxCustomTextEditViewInfo {
  CLASS(TcxHyperLinkEditViewInfo, TcxCustomTextEditViewInfo)
 protected:
  void DrawText(TcxCanvas* canvas) override;
};

// A text that is a link.
class TcxCustomHyperLinkEdit : public TcxCustomTextEdit {
  CLASS(TcxCustomHyperLinkEdit, TcxCustomTextEdit)
 public:
  ACTIVE_PROPERTIES(TcxCustomHyperLinkEditProperties)
  virtual void StartLink();

  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void SelectAllText() override;
  void ActivateByMouse(TShiftState shift, int x, int y, TcxCustomEditData*& editData) override;

 protected:
  void DblClick() override;
  void ActivePropertiesChanged(TObject* sender) override;

 private:
  bool mouseActivating_ = false;
};

class TcxHyperLinkEdit : public TcxCustomHyperLinkEdit {
  PUBLISHED_CLASS(TcxHyperLinkEdit, TcxCustomHyperLinkEdit)
 public:
  OWN_PROPERTIES(TcxHyperLinkEditProperties)
};

class TcxFilterHyperLinkEditHelper : public TcxFilterTextEditHelper {
  CLASS(TcxFilterHyperLinkEditHelper, TcxFilterTextEditHelper)
 public:
  ClassRef<TcxCustomEdit> GetValueEditClass() override { return TcxHyperLinkEdit::Class(); }
};
