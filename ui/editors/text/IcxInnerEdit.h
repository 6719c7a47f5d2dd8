#pragma once

#include <string>

#include "ContainerWindows.h"
#include "EditTypes.h"
#include "TCustomEdit.h"

NAMED_ENUM(TcxEditEchoMode, eemNormal, eemPassword)

// How an editor talks to the control inside of it. The inner control itself answers; its
// TCustomEdit has the rest (text, selection, case, longest text), reached by GetControl.
class IcxCustomInnerEdit : public virtual IcxContainerInnerControl {
 public:
  // Past whatever the control and its editor add.
  virtual std::intptr_t CallDefWndProc(std::uint32_t message, std::uintptr_t wParam,
                                       std::intptr_t lParam) = 0;
  virtual Variant GetEditValue() = 0;
  virtual void SetEditValue(const Variant& value) = 0;
  virtual bool GetReadOnly() = 0;
  virtual void SetReadOnly(bool value) = 0;
  virtual void SetOnChange(TNotifyEvent value) = 0;
  // Between them the control stays where it is.
  virtual void LockBounds(bool lock) = 0;
  // Without selecting the text.
  virtual void SafelySetFocus() = 0;

 protected:
  ~IcxCustomInnerEdit() = default;
};

// The same for text editors, of one line or several.
class IcxInnerTextEdit : public virtual IcxCustomInnerEdit {
 public:
  virtual bool IsMultiLine() = 0;
  virtual int GetFirstVisibleCharIndex() = 0;
  virtual int GetCaretCharIndex() = 0;
  // The editor has used up the last key.
  virtual bool GetKeyHandled() = 0;
  virtual void SetKeyHandled(bool value) = 0;
  virtual void SetAlignment(TAlignment value, bool leftOnEditing) = 0;
  virtual void SetEchoMode(TcxEditEchoMode value, char passwordChar) = 0;
  virtual void SetOnSelChange(TNotifyEvent value) = 0;

  virtual int GetSelStart() = 0;
  virtual void SetSelStart(int value) = 0;
  virtual int GetSelLength() = 0;
  virtual void SetSelLength(int value) = 0;
  virtual std::string GetSelText() = 0;
  virtual void SetSelText(const std::string& value) = 0;
  virtual void SelectAll() = 0;
  virtual void CopyToClipboard() = 0;

 protected:
  ~IcxInnerTextEdit() = default;
};
