#pragma once

#include "TdxBarItem.h"

class TdxBarWindowItem;

// The control of such an item: it has a window in which the text is changed.
class IdxBarFieldControl {
 public:
  virtual std::string GetFieldText() = 0;
  virtual void SetFieldText(const std::string& value) = 0;
  virtual bool HasFieldFocus() = 0;
  // The item has got another text meanwhile.
  virtual void ItemTextChanged() = 0;
  // What is typed counts, though a question is open that has come in between.
  virtual void FinishWaiting() = 0;

 protected:
  ~IdxBarFieldControl() = default;
};

// An item with a text that people change in its place on the bar.
class TdxBarWindowItem : public TdxBarItem {
  PUBLISHED_CLASS(TdxBarWindowItem, TdxBarItem)
 public:
  std::string Text() { return GetText(); }
  virtual std::string GetText() { return text_; }
  virtual void SetText(const std::string& value);
  // Another text that is typed stays in the field, to be put right.
  virtual bool Accepts(const std::string& typed) { return true; }
  // What somebody means who has typed this.
  virtual std::string Completed(const std::string& typed) { return typed; }
  // Said to who goes on to a command with it.
  virtual std::string RefusalText() { return {}; }
  // As it stands in the field that is being edited, else the same.
  std::string CurText();
  void SetCurText(const std::string& value);
  // Has a text been set since it was forgotten, perhaps the same?
  void ForgetSet() { wasSet_ = wasReplaced_ = false; }
  bool WasSet() const { return wasSet_; }
  // And by SetText, which leaves what is being typed alone?
  bool WasReplaced() const { return wasReplaced_; }
  // Puts the keyboard into its first field that is seen, or else opens the tab that hides it.
  virtual void FocusControl(bool visibleOnly = false);
  TdxBarItemLink* GetFocusedLink();

  bool CanClick() override { return false; }
  TdxBarItemControlClass GetItemControlClass(bool vertical) override;

  virtual void Change();
  virtual void CurChange() { OnCurChange(this); }
  virtual void DoEnter() { OnEnter(this); }
  virtual void DoExit() { OnExit(this); }
  virtual void KeyDown(std::uint16_t& key, TShiftState shift) { OnKeyDown(this, key, shift); }
  virtual void KeyPress(char& key) { OnKeyPress(this, key); }
  virtual void KeyUp(std::uint16_t& key, TShiftState shift) { OnKeyUp(this, key, shift); }

  TNotifyEvent OnChange;
  TNotifyEvent OnCurChange;
  TNotifyEvent OnEnter;
  TNotifyEvent OnExit;
  TKeyEvent OnKeyDown;
  TKeyPressEvent OnKeyPress;
  TKeyEvent OnKeyUp;

 protected:
  void NoteSet() { wasSet_ = true; }
  // The same choice is called otherwise now: nobody is told.
  void RenameText(const std::string& value) { text_ = value; }
  // The same value is written otherwise now, and so may be the one that is just being typed.
  void RewriteText(const std::string& value, const std::string& typed);

 private:
  IdxBarFieldControl* ActiveField();
  TdxBarItemLink* FindField(bool visibleOnly);
  TdxBarItemLink* OpenTabWithField();
  std::string text_;
  bool wasSet_ = false;
  bool wasReplaced_ = false;
};
