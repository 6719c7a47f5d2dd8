#pragma once

#include "IcxInnerEdit.h"
#include "TcxInnerControl.h"

class TcxCustomTextEdit;

// The native field inside a text editor. The editor sees its keys first, and may refuse what
// changes the text.
class TcxCustomInnerTextEdit : public TcxInnerControl<TCustomEdit>,
                               public virtual IcxInnerTextEdit {
  CLASS(TcxCustomInnerTextEdit, TcxInnerControl<TCustomEdit>)
 public:
  void Create(TComponent* owner) override;
  void SetBounds(int left, int top, int width, int height) override;
  bool CanFocus() override;

  std::intptr_t CallDefWndProc(std::uint32_t message, std::uintptr_t wParam,
                               std::intptr_t lParam) override;
  Variant GetEditValue() override { return Variant(Text()); }
  void SetEditValue(const Variant& value) override;
  bool GetReadOnly() override { return ReadOnly(); }
  void SetReadOnly(bool value) override { TCustomEdit::SetReadOnly(value); }
  void SetOnChange(TNotifyEvent value) override { OnChange = value; }
  void LockBounds(bool lock) override;
  void SafelySetFocus() override;

  bool IsMultiLine() override { return false; }
  int GetFirstVisibleCharIndex() override;
  int GetCaretCharIndex() override;
  bool GetKeyHandled() override { return keyHandled_; }
  void SetKeyHandled(bool value) override { keyHandled_ = value; }
  void SetAlignment(TAlignment value, bool leftOnEditing) override;
  void SetEchoMode(TcxEditEchoMode value, char passwordChar) override;
  void SetOnSelChange(TNotifyEvent value) override { onSelChange_ = value; }

  int GetSelStart() override { return SelStart(); }
  void SetSelStart(int value) override { TCustomEdit::SetSelStart(value); }
  int GetSelLength() override { return SelLength(); }
  void SetSelLength(int value) override { TCustomEdit::SetSelLength(value); }
  std::string GetSelText() override { return SelText(); }
  void SetSelText(const std::string& value) override { TCustomEdit::SetSelText(value); }
  void SelectAll() override;
  void CopyToClipboard() override { TCustomEdit::CopyToClipboard(); }

 protected:
  TcxCustomTextEdit* Editor();
  void CreateWnd() override;
  void Dispatch(TMessage& message) override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void KeyPress(char& key) override;
  void NativeKeyPress(char& key) override;

 private:
  struct State {
    int start;
    int length;
    std::string text;
    bool operator==(const State&) const = default;
  };
  State CurrentState() { return {SelStart(), SelLength(), Text()}; }
  void KeyDownMessage(TMessage& message);
  void CharMessage(TMessage& message);
  void ShowAlignment();

  TNotifyEvent onSelChange_;
  TAlignment wantedAlignment_ = taLeftJustify;
  bool leftOnEditing_ = true;
  bool keyHandled_ = false;
  std::uint16_t keyLeft_ = 0;  // of the last key, after all handlers
  int boundsLock_ = 0;
};
