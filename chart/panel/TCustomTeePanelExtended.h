#pragma once

#include "TBackImage.h"
#include "TCustomTeePanel.h"

NAMED_ENUM(TPanningMode, pmNone, pmHorizontal, pmVertical, pmBoth)

// Adds a background, and what zooming and panning need.
class TCustomTeePanelExtended : public TCustomTeePanel {
  PUBLISHED_CLASS(TCustomTeePanelExtended, TCustomTeePanel)
 public:
  void Create(TComponent* owner) override;
  void Assign(TPersistent* source) override;

  TPanningMode AllowPanning = pmBoth;
  TMouseButton ScrollMouseButton = mbRight;
  TTeeZoom* Zoom() const { return zoom_; }
  void SetZoom(TTeeZoom* value) { zoom_->Assign(value); }
  bool Zoomed = false;
  virtual void UndoZoom();

  TTeeGradient* Gradient();
  void SetGradient(TTeeGradient* value);
  TBackImage* BackImage();
  void SetBackImage(TBackImage* value);
  bool HasBackImage() const { return backImage_ && backImage_.Existing()->HasGraphic(); }
  bool BackImageInside() const;
  void SetBackImageInside(bool value) { BackImage()->SetInside(value); }
  TTeeBackImageMode BackImageMode() const;
  void SetBackImageMode(TTeeBackImageMode value) { BackImage()->SetMode(value); }
  bool BackImageTransp() const;
  void SetBackImageTransp(bool value);

  TNotifyEvent OnZoom;
  TNotifyEvent OnUndoZoom;
  TNotifyEvent OnScroll;

  // --- Drawing ---
  virtual void FillPanelRect(const TRect& rect);
  // All of the panel that lies behind the chart. Shrinks the rectangle to what is left inside.
  virtual void DrawPanel(TRect& rect);
  void DrawPanelBackImage(const TRect& rect, int z);
  void DefineProperties(TFiler* filer) override;

  // The rectangle of a zoom by mouse lies over the painted chart and is no part of it. Call this
  // before and after each change of the drag: only the edges are painted again.
  void InvalidateZoomRectangle();

 protected:
  void FreeParts() override;
  void Paint() override;
  virtual void DrawPanelBevels(TRect& rect);

 private:
  void FillPanelBackground(const TRect& rect, TColor color, int round);
  void FillGround(const TRect& rect);
  void DrawPanelShadow(TRect& rect, TTeeShadow* shadow);
  void DrawZoomRectangle();
  TRect ZoomRectangle() const;
  TNotifyEvent OnPartChange() { return TNotifyEvent::Of<&TCustomTeePanel::NotifyChange>(this); }
  bool HasGradient() const { return static_cast<bool>(gradient_); }
  bool IsBackImageStored() const { return static_cast<bool>(backImage_); }

  TTeeZoom* zoom_ = nullptr;
  OnDemand<TTeeGradient> gradient_;
  OnDemand<TBackImage> backImage_;
};
