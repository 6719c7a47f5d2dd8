#pragma once

#include "IcxInnerEdit.h"
#include "TcxInnerControl.h"

class TcxCustomTextEdit;

// The native field inside a text editor, of one line (TCustomEdit) or of several (TMemo). The
// editor sees its keys first, and may refuse what changes the text.
template <class Native>
class TcxInnerTextField : public TcxInnerControl<Native>, public virtual IcxInnerTextEdit {
  CLASS(TcxInnerTextField, TcxInnerControl<Native>)
 public:
  void Create(TComponent* owner) override;
  void SetBounds(int left, int top, int width, int height) override;
  bool CanFocus() override;

  std::intptr_t CallDefWndProc(std::uint32_t message, std::uintptr_t wParam,
                               std::intptr_t lParam) override;
  Variant GetEditValue() override { return Variant(this->Text()); }
  void SetEditValue(const Variant& value) override;
  bool GetReadOnly() override { return this->ReadOnly(); }
  void SetReadOnly(bool value) override { Native::SetReadOnly(value); }
  void SetOnChange(TNotifyEvent value) override { this->OnChange = value; }
  void LockBounds(bool lock) override;
  void SafelySetFocus() override;

  bool IsMultiLine() override { return !std::is_same_v<Native, TCustomEdit>; }
  int GetFirstVisibleCharIndex() override;
  int GetCaretCharIndex() override;
  bool GetKeyHandled() override { return keyHandled_; }
  void SetKeyHandled(bool value) override { keyHandled_ = value; }
  void SetAlignment(TAlignment value, bool leftOnEditing) override;
  void SetEchoMode(TcxEditEchoMode value, char passwordChar) override;
  void SetOnSelChange(TNotifyEvent value) override { onSelChange_ = value; }

  int GetSelStart() override { return Native::SelStart(); }
  void SetSelStart(int value) override { Native::Select(value, value); }
  int GetSelLength() override { return Native::SelLength(); }
  void SetSelLength(int value) override { Native::SetSelLength(value); }
  std::string GetSelText() override { return Native::SelText(); }
  void SetSelText(const std::string& value) override { Native::SetSelText(value); }
  void SelectAll() override;
  void CopyToClipboard() override { Native::CopyToClipboard(); }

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
  State CurrentState() { return {GetSelStart(), GetSelLength(), this->Text()}; }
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
