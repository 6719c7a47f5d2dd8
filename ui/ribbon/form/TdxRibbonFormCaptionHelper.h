#pragma once

#include <array>

#include "MouseTracking.h"
#include "RibbonFormTypes.h"
#include "TcxControl.h"

class TcxWindowProcLinkedObject;
class TdxRibbonHostForm;

enum TdxCaptionButtonKind : std::uint8_t { cbkNone, cbkClose, cbkMinimize, cbkMaximize, cbkHelp };

// The caption of a form that a ribbon paints: where its parts lie and what the mouse does there. A
// ribbon, which has to be an IdxRibbonFormNonClientPainter, makes one and gives it to its
// TdxRibbonHostForm. Places are in the ribbon's client area if they are not called screen points.
class TdxRibbonFormCaptionHelper : public TObject, public virtual IcxMouseTrackingCaller {
  CLASS(TdxRibbonFormCaptionHelper, TObject)
 public:
  using TObject::Create;
  virtual void Create(TcxControl* ribbon);

  TcxControl* Ribbon() const { return ribbon_; }
  IdxRibbonFormNonClientPainter* Painter() const { return painter_; }
  // The ribbon paints the caption now; not on a form without a border, for instance.
  bool IsActive() const;
  // For the form that it is given to.
  void SetForm(TdxRibbonHostForm* value);
  const TdxRibbonFormCaptionData& FormData() const { return form_; }
  void SetFormData(const TdxRibbonFormCaptionData& value);
  void SetBorderIcons(TBorderIcons value);
  // Something has changed that the places depend on.
  void RefreshCaption();

  int GetCaptionHeight() { return painter_->GetFormCaptionHeight(); }
  // None while the form is maximized.
  TRect GetFormBorders();
  const TRect& CaptionBounds() const { return captionBounds_; }
  const TRect& IconBounds() const { return iconBounds_; }
  const TRect& TextBounds() const { return textBounds_; }
  // Empty when it is not shown.
  const TRect& ButtonBounds(TdxCaptionButtonKind kind) const;

  // For the ribbon's Paint: what is drawn afterwards leaves the caption alone.
  void DrawCaption(TcxCanvas* canvas);
  void DrawFormFrame(TcxCanvas* canvas);
  // The outline of the form; its corners are round.
  virtual TcxRegion CreateWindowRegion() const;

  // The form's part of the caption: neither the application button nor a context.
  bool IsInCaption(TPoint screen);
  // HTCAPTION, HTSYSMENU, or HTNOWHERE over a button.
  virtual int CaptionHitTest(TPoint screen);
  void CaptionMouseMove(TPoint screen);
  // True when they belong to the caption's own buttons or menu.
  virtual bool CaptionMouseDown(TPoint screen);
  virtual bool CaptionMouseUp(TPoint screen, TMouseButton button);
  void CancelPress();

 protected:
  void Destroy() override;
  virtual void CalculateSystemButtons();
  virtual void CalculateIcon();
  virtual void CalculateTextBounds();
  virtual TRect GetSystemMenuBounds();
  virtual void CaptionWndProc(TMessage& message);

 private:
  static constexpr std::array kPlacementOrder = {cbkClose, cbkHelp, cbkMaximize, cbkMinimize};

  bool IsUsable() const;
  bool IsShown(TdxCaptionButtonKind kind) const;
  TRect FormClientRect() const;
  TPoint ToRibbon(TPoint screen) const;
  TdxCaptionButtonKind GetButtonAt(TPoint point) const;
  CaptionButtonState StateOf(TdxCaptionButtonKind kind) const;
  CaptionGlyph GlyphOf(TdxCaptionButtonKind kind) const;
  std::uint32_t CommandOf(TdxCaptionButtonKind kind) const;
  void DrawSystemButtons(TcxCanvas* canvas);
  void SetMouseState(TdxCaptionButtonKind hot, TdxCaptionButtonKind pressed);
  void TrackedMouseLeave() override { SetMouseState(cbkNone, pressed_); }

  TcxControl* ribbon_ = nullptr;
  ObjectLink<TdxRibbonHostForm> hostForm_;
  IdxRibbonFormNonClientPainter* painter_ = nullptr;
  TcxWindowProcLinkedObject* hook_ = nullptr;
  TdxRibbonFormCaptionData form_;
  TBorderIcons borderIcons_;
  TRect captionBounds_;
  TRect buttonsArea_;
  std::array<TRect, cbkHelp + 1> buttons_;  // by kind
  TRect systemMenuArea_;
  TRect iconBounds_;
  TRect textBounds_;
  TdxCaptionButtonKind hot_ = cbkNone;
  TdxCaptionButtonKind pressed_ = cbkNone;
};
