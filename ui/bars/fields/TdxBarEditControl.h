#pragma once

#include "IdxBarItemContent.h"
#include "TFont.h"
#include "TdxBarEdit.h"
#include "TdxBarWinControl.h"

class TcxSizeFrame;

// An item with a field: picture, caption, and then a frame with the value in it.
class TdxBarCustomEditControl : public TdxBarWinControl, public virtual IdxBarItemContent {
  CLASS(TdxBarCustomEditControl, TdxBarWinControl)
 public:
  TdxBarEdit* Edit() const;
  void CalcDrawParams(bool full = true) override;
  // The painter lays out the parts, TdxBarEditPart; descendants add the places of their buttons.
  void CalcParts() override;
  int GetPartCount() override { return 3; }
  bool IsSelected() override;
  bool AcceptsMouse() override;
  void CalcFontDependentData() override;
  // It has the room that its picture needs.
  void GlyphChanged() override {
    DrawParams().HasIcon() ? RecalcBarControl() : Inherited::GlyphChanged();
  }
  void UpdateHotPart(TPoint point) override;

  TdxBarItemViewLevels GetPossibleViewLevels() override;
  TdxBarViewStructure GetFullViewStructure() override;
  TRect GetPartOffsets(int part) override;
  int GetIconAreaWidth() override;
  int GetCaptionAreaWidth() override;
  int GetControlAreaWidth() override;
  int GetWidth() override;
  int GetHeight() override;
  int GetMinWidth() override;
  virtual int GetMinEditWidth() { return 20; }
  // With a caption the field may be narrow.
  virtual bool NeedsMinWidth();
  // The frame and all that lies in it.
  virtual TRect GetEditRectInBar();
  virtual HBRUSH GetEditBrush();
  // The bar's for fields, or the item's own.
  void TakeEditFont(TFont* font);

  void DrawContent(TcxCanvas* canvas, const TRect& rect) override {
    Edit()->DrawCustomizingEdit(this, canvas, rect);
  }

  bool IsSizingPoint(TPoint point) override;
  void BeginSizing(TPoint point) override;
  void Sizing(TPoint point) override;
  void EndSizing(bool apply) override;

 protected:
  void FreeParts() override;
  ClassRef<TdxBarItemControlDrawParams> DrawParamsClass() override {
    return TdxBarEditLikeControlDrawParams::Class();
  }
  TdxBarEditLikeControlDrawParams& EditParams() const {
    return static_cast<TdxBarEditLikeControlDrawParams&>(DrawParams());
  }
  void DrawInterior(const TRect& rect, TdxBarPaintType type) override;
  virtual void DrawEditFrame();
  // What the frame goes around; buttons may lie outside.
  virtual void CalcDrawingParts(TRect& frame) {}
  // Inside the frame: the value, and buttons before it.
  virtual void DrawEdit();
  // The value is painted; else the window shows it.
  virtual bool IsEditReadOnlyLook() { return !IsTypedIn() || !IsEnabled(); }

 private:
  int GetOwnCaptionAreaWidth();
  void ShowSizingFrame();

  TcxSizeFrame* sizingFrame_ = nullptr;
  HBRUSH editBrush_;
  TColor editBrushColor_ = clNone;
  int editTextSize_ = 0;
  int sizingWidth_ = 0;
  bool isRightBorderSizing_ = false;
};

// A field for a text, which is typed into a native edit.
class TdxBarEditControl : public TdxBarCustomEditControl {
  CLASS(TdxBarEditControl, TdxBarCustomEditControl)
 public:
  void UpdateState() override;
  void ControlClick(bool byMouse) override;
  bool CanDrawBuffered() override { return false; }
  TRect GetEditRect() override { return IsEditReadOnlyLook() ? TRect() : Part(epField); }

 protected:
  HWND CreateWindowHandle() override;
  virtual std::uint32_t GetEditStyle();
  void Open() override;
  void UpdateWindowRect() override;
  void InPlaceWindowProc(TMessage& message) override;
  // Nothing can be typed.
  virtual bool IsReadOnly() { return Edit()->ReadOnly(); }

 private:
  void LimitTyping();

  Owned<TFont> editFont_;
};
