#pragma once

#include "PopupMenuField.h"
#include "TRadioButton.h"
#include "TcxCanvas.h"
#include "TcxLookAndFeel.h"

// A radio button in the library's looks.
class TcxRadioButton : public TRadioButton {
  PUBLISHED_CLASS(TcxRadioButton, TRadioButton)
 public:
  void Create(TComponent* owner) override;

  TcxLookAndFeel* LookAndFeel() const { return lookAndFeel_; }
  void SetLookAndFeel(TcxLookAndFeel* value) { lookAndFeel_->Assign(value); }
  // A TPopupMenu or an IcxPopupMenuComponent.
  TComponent* PopupMenu() const { return popupMenu_.Get(this); }
  void SetPopupMenu(TComponent* value) { popupMenu_.Set(this, value); }
  bool Transparent() const { return transparent_; }
  void SetTransparent(bool value);
  TRect GetGlyphRect() const;

 protected:
  void FreeParts() override;

  // --- What a group knows better ---
  virtual bool IsInplace() const { return false; }
  virtual bool UsesNativeStyle() const;
  virtual bool UsesThemedParentBackground() const;
  virtual bool ShowsParentImage() const { return transparent_ && !IsInplace(); }
  virtual TFont* GetCaptionFont() const { return Font(); }

  virtual void FillBackground(TcxCanvas* canvas);
  virtual void DrawCaption(TcxCanvas* canvas, bool focused);
  virtual TRect GetCaptionRect() const;

  void PaintButton(HDC dc, const TRect& rect, TOwnerDrawState state) override;
  void DoContextPopup(TPoint mousePos, bool& handled) override;
  void Dispatch(TMessage& message) override;

 private:
  void LookChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) { Invalidate(); }
  bool ParentShowsThrough() const { return UsesThemedParentBackground() || ShowsParentImage(); }
  void DrawGlyph(TcxCanvas* canvas, TOwnerDrawState state);

  TcxLookAndFeel* lookAndFeel_ = nullptr;
  PopupMenuField popupMenu_;
  bool transparent_ = false;
};
