#pragma once

#include "TcxControl.h"
#include "TdxStatusBarPanel.h"

class TChangeLink;
class TCustomImageList;
class TdxStatusBarPainter;
class TdxStatusBarViewInfo;
class TdxThemeChangedNotificator;

enum TdxStatusBarPainterKind : std::uint8_t {
  spkStandard,
  spkFlat,
  spkXP,
  spkOffice11,
  spkUseLookAndFeel
};

// A row of panels at the bottom of a form, with a grip that sizes the form.
class TdxCustomStatusBar : public TcxControl, public virtual IcxSkinnableControl {
  CLASS(TdxCustomStatusBar, TcxControl)
 public:
  void Create(TComponent* owner) override;

  TdxStatusBarPanels* Panels() const { return panels_; }
  void SetPanels(TdxStatusBarPanels* value) { panels_->Assign(value); }
  virtual TdxStatusBarPanel* CreatePanel() { return panels_->Add(); }
  virtual ClassRef<TdxStatusBarPanel> GetPanelClass() { return TdxStatusBarPanel::Class(); }
  virtual ClassRef<TdxStatusBarPanelStyle> GetDefaultPanelStyleClass();
  virtual bool CanAcceptPanelStyle(ClassRef<TdxStatusBarPanelStyle> styleClass);
  // The visible one at this point, or nil.
  virtual TdxStatusBarPanel* GetPanelAt(int x, int y);

  int BorderWidth() const { return borderWidth_; }
  void SetBorderWidth(int value);
  TCustomImageList* Images() const { return images_; }
  void SetImages(TCustomImageList* value);
  bool SizeGrip() const { return sizeGrip_; }
  void SetSizeGrip(bool value);
  virtual bool IsSizeGripVisible();
  TNotifyEvent OnHint;

  ClassRef<TdxStatusBarPainter> Painter() const { return painter_; }
  virtual void PainterChanged();
  virtual void AdjustTextColor(TColor& color, bool active) {}
  virtual void Recalculate();
  TdxStatusBarViewInfo* ViewInfo() const { return viewInfo_; }
  // A point of the bar as one of a control above it; nil is the parent.
  TPoint ClientToParentPoint(TPoint point, TWinControl* parent = nullptr);

  // Its panels' styles come from a stored form now, or go with the bar.
  bool IsBeingRead() const { return IsIn(csLoading) || IsIn(csReading) || IsIn(csUpdating); }

  void Loaded() override;
  void Notification(TComponent* component, TOperation operation) override;
  bool ExecuteAction(TBasicAction* action) override;
  bool CanFocusOnClick() override { return false; }

 protected:
  void Destroy() override;
  virtual TdxStatusBarPanels* CreatePanels();
  virtual TdxStatusBarViewInfo* CreateViewInfo();
  virtual ClassRef<TdxStatusBarPainter> GetPainterClass();
  virtual TdxStatusBarPainterKind GetPainterKind();
  void SetPainterKind(TdxStatusBarPainterKind value);
  virtual void InitPainterClass();
  virtual void ThemeChanged() { PainterChanged(); }
  virtual void Calculate();
  // True when the program has shown the hint itself.
  virtual bool DoHint();

  void LookAndFeelChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) override;
  void FontChanged() override;
  void Paint() override;
  void Dispatch(TMessage& message) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void Resize() override;
  bool NeedsScrollBars() override { return false; }

 private:
  void ImagesChanged(TObject* sender) { Recalculate(); }
  void DrawPanels(const TRect& rect);
  void DrawSizeGrip(const TRect& rect);
  bool IsInSizeGrip(TPoint point);

  TdxStatusBarPanels* panels_ = nullptr;
  TdxStatusBarViewInfo* viewInfo_ = nullptr;
  TCustomImageList* images_ = nullptr;
  TChangeLink* imageChangeLink_ = nullptr;
  TdxThemeChangedNotificator* themeNotificator_ = nullptr;
  ClassRef<TdxStatusBarPainter> painter_;
  int borderWidth_ = 0;
  bool sizeGrip_ = true;
  bool themed_ = false;
  bool holdsScheme_ = false;
  TdxStatusBarPainterKind painterKind_ = spkStandard;
};

// For a program that brings a skin; nil otherwise.
extern ClassRef<TdxStatusBarPainter> StatusBarSkinPainterClass;
