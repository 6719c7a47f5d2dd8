#pragma once

#include "TCustomForm.h"
#include "TcxCanvas.h"

enum TcxPopupHorzAlignment : std::uint8_t { phaLeft, phaCenter, phaRight };
enum TcxPopupVertAlignment : std::uint8_t { pvaTop, pvaCenter, pvaBottom };
enum TcxPopupDirection : std::uint8_t { popdHorizontal, popdVertical };
enum TcxPopupFrameStyle : std::uint8_t { pfsNone, pfsSingle, pfsFlat, pfs3D };

// The base of drop-down windows: a form without border beside a rectangle of another control. It
// opens to the other side where that has more room, and closes when it or the program is left. It
// has no owner; who makes it frees it.
class TcxPopupWindow : public TForm {
  CLASS(TcxPopupWindow, TForm)
 public:
  void CreateNew(TComponent* owner) override;
  virtual void CreatePopup() { CreateNew(nullptr); }

  // --- Where it opens; needs an AnchorControl ---
  ObjectLink<TControl> AnchorControl;
  TRect AnchorBounds;  // in its client area
  // Above or below the anchor, or to its left or right; the other alignment moves it along.
  TcxPopupDirection PopupDirection = popdVertical;
  TcxPopupHorzAlignment HorzAlignment = phaLeft;
  TcxPopupVertAlignment VertAlignment = pvaBottom;
  virtual TRect GetOwnerScreenBounds();

  // --- Frame ---
  // As large as its controls need, which move inside the frame at each showing.
  bool AdjustToControls = true;
  int FrameSpacing = 0;  // between the frame and the controls
  TColor FrameLineColor = clWindowText;
  TcxPopupFrameStyle FrameStyle() const { return frameStyle_; }
  void SetFrameStyle(TcxPopupFrameStyle value);
  virtual int GetFrameWidth(TcxBorder side);
  virtual int GetBorderWidth(TcxBorder side) { return GetFrameWidth(side) + FrameSpacing; }
  int GetHorzBorderWidth() { return GetBorderWidth(bLeft) + GetBorderWidth(bRight); }
  int GetVertBorderWidth() { return GetBorderWidth(bTop) + GetBorderWidth(bBottom); }
  virtual TRect GetClientBounds();

  virtual void CalculateSize();
  virtual TPoint CalculatePosition();
  virtual void Popup();
  virtual void CloseUp() { Hide(); }

 protected:
  void Destroy() override;
  void CreateParams(TCreateParams& params) override;
  void Dispatch(TMessage& message) override;
  void Paint() override;
  void Deactivate() override;

  virtual void InitPopup();
  // Takes back what CalculateSize did to the controls.
  void RemoveBorderOffsets() { MoveControls(-GetBorderWidth(bLeft), -GetBorderWidth(bTop)); }
  virtual void DrawFrame();
  TcxCanvas* PaintCanvas() const { return paintCanvas_; }

 private:
  void MoveControls(int dx, int dy);

  TcxCanvas* paintCanvas_ = nullptr;
  HWND deactivatedWindow_;
  TcxPopupFrameStyle frameStyle_ = pfsNone;
};
