#pragma once

#include "EditMessages.h"
#include "TWinControl.h"
#include "TextRange.h"

NAMED_ENUM(TEditCharCase, ecNormal, ecUpperCase, ecLowerCase)

// A control around the native edit. Selections count bytes of the text.
class TCustomEdit : public TWinControl {
  CLASS(TCustomEdit, TWinControl)
 public:
  void Create(TComponent* owner) override;

  int SelStart();
  void SetSelStart(int value);
  int SelLength();
  void SetSelLength(int value);
  std::string SelText();
  void SetSelText(const std::string& value);
  void SelectAll();
  void ClearSelection();
  void CopyToClipboard();
  void CutToClipboard();
  void PasteFromClipboard();
  void Clear() { SetText({}); }
  void Undo();
  bool CanUndo();
  // By people, since a program has said False. A text that it sets changes nothing about that.
  bool Modified();
  void SetModified(bool value);
  // Enter has ended the entry: what code sets next is another one, perhaps the same text.
  bool IsEntered() const { return isEntered_; }
  // Where it leads back here, he begins anew as when he comes from elsewhere.
  void SetFocus() override;

  TAlignment Alignment() const { return alignment_; }
  void SetAlignment(TAlignment value);
  // The keyboard's focus selects all text; a press of the mouse does not.
  bool AutoSelect() const { return autoSelect_; }
  void SetAutoSelect(bool value);
  TBorderStyle BorderStyle() const { return borderStyle_; }
  void SetBorderStyle(TBorderStyle value);
  TEditCharCase CharCase() const { return charCase_; }  // of what is typed
  void SetCharCase(TEditCharCase value);
  bool HideSelection() const { return hideSelection_; }  // without the focus
  void SetHideSelection(bool value);
  int MaxLength() const { return maxLength_; }  // for typing and pasting; 0: none
  void SetMaxLength(int value);
  bool OEMConvert() const { return oemConvert_; }
  void SetOEMConvert(bool value) { oemConvert_ = value; }
  char PasswordChar() const { return passwordChar_; }
  void SetPasswordChar(char value);
  bool ReadOnly() const { return readOnly_; }
  void SetReadOnly(bool value);
  TImeMode ImeMode() const { return imeMode_; }
  void SetImeMode(TImeMode value) { imeMode_ = value; }
  const std::string& ImeName() const { return imeName_; }
  void SetImeName(const std::string& value) { imeName_ = value; }

  TNotifyEvent OnChange;

  void Loaded() override;

 protected:
  // After every change of the text, by whomever.
  virtual void Change() { OnChange(this); }
  void CreateParams(TCreateParams& params) override;
  void CreateWnd() override;
  void DestroyWnd() override;
  void Dispatch(TMessage& message) override;
  bool CanAutoSize(int& width, int& height) override;
  bool CanResize(int& width, int& height) override;
  TextRange Selection();
  void Select(int start, int end);

 private:
  void PutStyle(std::uint32_t mask, std::uint32_t bits);

  Rare<std::string> imeName_;
  int maxLength_ = 0;
  TAlignment alignment_ = taLeftJustify;
  TBorderStyle borderStyle_ = bsSingle;
  TEditCharCase charCase_ = ecNormal;
  TImeMode imeMode_ = imDontCare;
  char passwordChar_ = '\0';
  TextRange lastSelection_;  // while it has no window
  bool wasModified_ = false;
  bool autoSelect_ = true;
  bool hideSelection_ = true;
  bool oemConvert_ = false;
  bool readOnly_ = false;
  bool isEntered_ = false;
};

class TEdit : public TCustomEdit {
  PUBLISHED_CLASS(TEdit, TCustomEdit)
 public:
  void Create(TComponent* owner) override;

 protected:
  bool HasText(const std::string& value) override {
    return !IsEntered() && Inherited::HasText(value);
  }
  void Dispatch(TMessage& message) override;
};
