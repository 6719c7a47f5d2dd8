#pragma once

#include "TCustomEdit.h"

class TMemoStrings;
class TStrings;

// An edit of several lines.
class TCustomMemo : public TCustomEdit {
  CLASS(TCustomMemo, TCustomEdit)
 public:
  friend class TMemoStrings;
  void Create(TComponent* owner) override;

  // The text by its line breaks, however it is wrapped.
  TStrings* Lines() const;
  void SetLines(TStrings* value);
  // Column and line of the caret, as shown.
  TPoint CaretPos();
  void SetCaretPos(TPoint value);

  TScrollStyle ScrollBars() const { return scrollBars_; }
  void SetScrollBars(TScrollStyle value);
  bool WordWrap() const { return wordWrap_; }
  void SetWordWrap(bool value);
  // Enter breaks the line; Ctrl+Enter does so in any case.
  bool WantReturns() const { return wantReturns_; }
  void SetWantReturns(bool value) { wantReturns_ = value; }
  bool WantTabs() const { return wantTabs_; }
  void SetWantTabs(bool value) { wantTabs_ = value; }

 protected:
  void FreeParts() override;
  void CreateParams(TCreateParams& params) override;
  void WndProc(TMessage& message) override;
  void Dispatch(TMessage& message) override;
  void KeyPress(char& key) override;

 private:
  TMemoStrings* lines_ = nullptr;
  TScrollStyle scrollBars_ = ssNone;
  bool wordWrap_ = true;
  bool wantReturns_ = true;
  bool wantTabs_ = false;
};

class TMemo : public TCustomMemo {
  PUBLISHED_CLASS(TMemo, TCustomMemo)
};
