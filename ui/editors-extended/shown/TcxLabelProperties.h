#pragma once

#include "BitmapField.h"
#include "CopyPublished.h"
#include "TColor.h"
#include "TcxCustomEditProperties.h"

// What stands behind the text, as deep as Depth.
NAMED_ENUM(TcxLabelEffect, cxleNormal,
           cxleFun,      // a body whose colour comes out of the ground
           cxleExtrude,  // a body in one colour
           cxleCool)     // one shadow
NAMED_ENUM(TcxLabelStyle, cxlsNormal, cxlsRaised, cxlsLowered, cxlsOutLine)
NAMED_ENUM(TcxLabelOrientation, cxoLeft, cxoRight, cxoTop, cxoBottom, cxoLeftTop, cxoLeftBottom,
           cxoRightTop, cxoRightBottom)
NAMED_ENUM(TcxLabelLineAlignment, cxllaTop, cxllaCenter, cxllaBottom)

class TcxCustomLabelProperties;

// An etched line beside the text.
class TcxLabelLineOptions : public TPersistent {
  SETTINGS_CLASS(TcxLabelLineOptions, TPersistent)
 public:
  void Create() override { Create(nullptr); }
  virtual void Create(TcxCustomLabelProperties* properties) { properties_ = properties; }

  TcxLabelLineAlignment Alignment() const { return alignment_; }
  void SetAlignment(TcxLabelLineAlignment value) { Put(alignment_, value); }
  TColor InnerColor() const { return innerColor_; }
  void SetInnerColor(TColor value) { Put(innerColor_, value); }
  TColor OuterColor() const { return outerColor_; }
  void SetOuterColor(TColor value) { Put(outerColor_, value); }
  bool Visible() const { return visible_; }
  void SetVisible(bool value) { Put(visible_, value); }

 private:
  template <class T>
  void Put(T& field, T value) {
    if (Store(field, value)) Changed();
  }
  void Changed();

  TcxCustomLabelProperties* properties_ = nullptr;
  TColor innerColor_ = clDefault;
  TColor outerColor_ = clDefault;
  TcxLabelLineAlignment alignment_ = cxllaCenter;
  bool visible_ = false;
};

// Settings of a decorated text that nobody edits.
class TcxCustomLabelProperties : public TcxCustomEditProperties {
  PUBLISHED_CLASS(TcxCustomLabelProperties, TcxCustomEditProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ClassRef<TcxCustomEditStyle> GetStyleClass() override;
  ClassRef<TcxCustomEditViewData> GetViewDataClass() override;
  ClassRef<TcxCustomEditViewInfo> GetViewInfoClass() override;

  int Angle() const { return angle_; }  // in degrees, counter-clockwise
  void SetAngle(int value) { Put(angle_, value); }
  int GetTurn() const { return (angle_ % 360 + 360) % 360; }
  std::uint16_t Depth() const { return depth_; }
  void SetDepth(std::uint16_t value) { Put(depth_, value); }
  // How far that reaches; nothing without an effect.
  virtual TSize GetDepthExtent() const;
  TBitmap* Glyph() { return glyph_.Get(); }  // fills the letters
  void SetGlyph(TBitmap* value) { glyph_.Set(value); }
  bool HasGlyph() const { return !glyph_.IsEmpty(); }
  TcxLabelEffect LabelEffect() const { return labelEffect_; }
  void SetLabelEffect(TcxLabelEffect value) { Put(labelEffect_, value); }
  TcxLabelStyle LabelStyle() const { return labelStyle_; }
  void SetLabelStyle(TcxLabelStyle value) { Put(labelStyle_, value); }
  TcxLabelLineOptions* LineOptions() const { return lineOptions_; }
  void SetLineOptions(TcxLabelLineOptions* value) { lineOptions_->Assign(value); }
  TcxLabelOrientation Orientation() const { return orientation_; }  // where the depth goes
  void SetOrientation(TcxLabelOrientation value) { Put(orientation_, value); }
  int PenWidth() const { return penWidth_; }  // of an outline
  void SetPenWidth(int value) { Put(penWidth_, value); }
  TColor ShadowedColor() const { return shadowedColor_; }
  void SetShadowedColor(TColor value) { Put(shadowedColor_, value); }
  bool ShowAccelChar() const { return showAccelChar_; }
  void SetShowAccelChar(bool value) { Put(showAccelChar_, value); }
  bool ShowEndEllipsis() const { return showEndEllipsis_; }  // kept for stored forms
  void SetShowEndEllipsis(bool value) { Put(showEndEllipsis_, value); }
  bool WordWrap() const { return wordWrap_; }
  void SetWordWrap(bool value) { Put(wordWrap_, value); }

  TcxEditCapabilities GetCapabilities() override {
    return TcxEditCapabilities{ecMultiRow} + OtherCapabilities(0x588);
  }
  bool CanCompareEditValues() override { return true; }
  bool UsesContentChangeEvents() override { return true; }
  bool UsesDataDisplayText(bool editFocused) override { return true; }
  Variant EditValueToDisplayValue(const Variant& editValue, bool editFocused) override;
  std::string GetDisplayText(const Variant& editValue, bool fullText, bool forDisplay) override;

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;
  void FreeParts() override;

 private:
  void GlyphChanged(TObject* sender) { Changed(); }

  BitmapField glyph_{TNotifyEvent::Of<&ThisClass::GlyphChanged>(this)};
  TcxLabelLineOptions* lineOptions_ = nullptr;
  int angle_ = 0;
  int penWidth_ = 1;
  TColor shadowedColor_ = clGrayText;
  std::uint16_t depth_ = 0;
  TcxLabelEffect labelEffect_ = cxleNormal;
  TcxLabelStyle labelStyle_ = cxlsNormal;
  TcxLabelOrientation orientation_ = cxoRightBottom;
  bool showAccelChar_ = true;
  bool showEndEllipsis_ = false;
  bool wordWrap_ = false;
};

class TcxLabelProperties : public TcxCustomLabelProperties {
  CLASS(TcxLabelProperties, TcxCustomLabelProperties)
};
