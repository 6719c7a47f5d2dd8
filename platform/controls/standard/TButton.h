#pragma once

#include "TControlActionLink.h"
#include "TCustomForm.h"

enum : std::uint32_t {
  BS_PUSHBUTTON = 0,
  BS_DEFPUSHBUTTON = 1,
  BS_RADIOBUTTON = 4,
  BS_3STATE = 5,
  BS_OWNERDRAW = 0xB,
  BS_TYPEMASK = 0xF
};
enum : int { BN_CLICKED = 0, BN_DOUBLECLICKED = 5 };
enum : std::uint32_t {
  BM_GETCHECK = 0xF0,
  BM_SETCHECK = 0xF1,  // follows the control's own check
  BM_GETSTATE = 0xF2,
  BM_SETSTATE = 0xF3,
  BM_CLICK = 0xF5
};

// What every native button does: it is pressed by mouse and by Space, and a click is told to the
// parent, from where it comes back (CN_COMMAND). With the style BS_OWNERDRAW it asks for every
// drawing (CN_DRAWITEM).
class TButtonControl : public TWinControl {
  CLASS(TButtonControl, TWinControl)
 public:
  void Create(TComponent* owner) override;
  void DefaultHandler(TMessage& message) override;
  void Click() override;
  // Pressed, the pointer on it.
  bool IsPressed() const { return pressed_; }
  virtual bool Checked() { return false; }
  virtual void SetChecked(bool value) {}
  ClassRef<TControlActionLink> GetActionLinkClass() override;

 protected:
  friend class TButtonActionLink;
  void ActionChange(TObject* sender, bool checkDefaults) override;
  void Dispatch(TMessage& message) override;
  // The theme's look, for a button that is not owner-drawn.
  virtual void PaintButton(HDC dc, const TRect& rect, TOwnerDrawState state) {}
  bool ClicksDisabled() const { return clicksDisabled_ > 0; }
  bool IsHot() const { return hot_; }
  int clicksDisabled_ = 0;  // while code sets the check

 private:
  void PaintMessage(TMessage& message);
  bool TellsDoubleClicks() const;
  bool IsOwnerDrawn() const;
  void SetPressed(bool value);
  void NotifyClick(int notice = BN_CLICKED);

  bool pressed_ = false;
  bool holding_ = false;  // the press began here and goes on
  bool hot_ = false;
};

// The check of a button follows its action's, without a click.
class TButtonActionLink : public TWinControlActionLink {
  CLASS(TButtonActionLink, TWinControlActionLink)
 public:
  bool IsCheckedLinked() override;
  void SetChecked(bool value) override;
};

class TButton : public TButtonControl {
  PUBLISHED_CLASS(TButton, TButtonControl)
 public:
  void Create(TComponent* owner) override;
  // Ends a modal form with its ModalResult, then does its work.
  void Click() override;

  bool Default() const { return default_; }  // Enter in the form clicks it
  void SetDefault(bool value);
  bool Cancel() const { return cancel_; }  // and Esc this one
  void SetCancel(bool value) { cancel_ = value; }
  TModalResult ModalResult() const { return modalResult_; }
  void SetModalResult(TModalResult value) { modalResult_ = value; }
  bool WordWrap() const { return wordWrap_; }
  void SetWordWrap(bool value);

 protected:
  // The form gives the default look to the button with the focus.
  virtual void SetButtonStyle(bool isDefault);
  bool Active() const { return active_; }
  void CreateParams(TCreateParams& params) override;
  void CreateWnd() override;
  void Dispatch(TMessage& message) override;
  void PaintButton(HDC dc, const TRect& rect, TOwnerDrawState state) override;
  // By Enter, Esc, its letter, or the mouse where it takes no focus.
  void ClickUnfocused();
  // What lies on the button.
  virtual void PaintContent(HDC dc, const TRect& rect);

 private:
  TModalResult modalResult_ = mrNone;
  bool default_ = false;
  bool cancel_ = false;
  bool active_ = false;
  bool isTypedOn_ = false;  // since it has the keyboard
  bool wordWrap_ = false;
};
