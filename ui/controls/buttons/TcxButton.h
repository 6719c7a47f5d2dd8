#pragma once

#include "TButton.h"

class TBitmap;
class TcxCustomButton;

NAMED_ENUM(TButtonLayout, blGlyphLeft, blGlyphRight, blGlyphTop, blGlyphBottom)

// Buttons of one parent with the same GroupIndex hold a Down state, at most one of them at a time.
class TcxSpeedButtonOptions : public TPersistent {
  PUBLISHED_CLASS(TcxSpeedButtonOptions, TPersistent)
 public:
  void Create() override {}
  virtual void Create(TcxCustomButton* button) { button_ = button; }
  void Assign(TPersistent* source) override;

  int GroupIndex() const { return groupIndex_; }
  void SetGroupIndex(int value);
  // A click on the one that is down releases it.
  bool AllowAllUp() const { return allowAllUp_; }
  void SetAllowAllUp(bool value);
  bool Down() const { return down_; }
  void SetDown(bool value);

 private:
  friend class TcxCustomButton;
  void NotifyGroup();
  void FollowGroup(const TcxSpeedButtonOptions& sender);

  TcxCustomButton* button_ = nullptr;
  int groupIndex_ = 0;
  bool allowAllUp_ = false;
  bool down_ = false;
};

// A push button with a picture beside its caption. The picture may hold several side by side: the
// first for most states, the second disabled, the third pressed.
class TcxCustomButton : public TButton {
  CLASS(TcxCustomButton, TButton)
 public:
  void Create(TComponent* owner) override;
  void Click() override;
  void PerformClick() { Click(); }

  TBitmap* Glyph() const { return glyph_; }
  void SetGlyph(TBitmap* value);
  int NumGlyphs() const { return numGlyphs_; }
  void SetNumGlyphs(int value);
  TButtonLayout Layout() const { return layout_; }
  void SetLayout(TButtonLayout value);
  int Spacing() const { return spacing_; }  // between picture and caption
  void SetSpacing(int value);
  TcxSpeedButtonOptions* SpeedButtonOptions() const { return speedButtonOptions_; }
  void SetSpeedButtonOptions(TcxSpeedButtonOptions* value);
  bool Down() const { return speedButtonOptions_->Down(); }

 protected:
  void Destroy() override;
  void Dispatch(TMessage& message) override;
  void PaintButton(HDC dc, const TRect& rect, TOwnerDrawState state) override;
  void PaintContent(HDC dc, const TRect& rect) override;

 private:
  void GlyphChanged(TObject*) { Invalidate(); }
  void PaintGlyph(HDC dc, const TRect& rect);

  TBitmap* glyph_ = nullptr;
  TcxSpeedButtonOptions* speedButtonOptions_ = nullptr;
  int numGlyphs_ = 1;
  int spacing_ = 4;
  TButtonLayout layout_ = blGlyphLeft;
  bool acceleratorClick_ = false;
};

class TcxButton : public TcxCustomButton {
  PUBLISHED_CLASS(TcxButton, TcxCustomButton)
};
