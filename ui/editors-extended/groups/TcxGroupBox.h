#pragma once

#include "CopyPublished.h"
#include "TcxCustomEdit.h"
#include "TcxGroupBoxView.h"

// What fills a panel in the Office11 look.
NAMED_ENUM(TcxPanelOffice11BackgroundKind, pobkGradient, pobkOffice11Color, pobkStyleColor)

// A group box can be a panel: filled, with the caption inside.
class TcxPanelStyle : public TPersistent {
  SETTINGS_CLASS(TcxPanelStyle, TPersistent)
 public:
  void Create() override { Create(nullptr); }
  virtual void Create(TcxCustomGroupBox* group) { group_ = group; }
  TPersistent* GetOwner() override;

  bool Active() const { return active_; }
  void SetActive(bool value);
  int BorderWidth() const { return borderWidth_; }  // around the controls
  void SetBorderWidth(int value) { Put(borderWidth_, std::max(value, 0)); }
  int CaptionIndent() const { return captionIndent_; }
  void SetCaptionIndent(int value) { Put(captionIndent_, std::max(value, 2)); }
  TcxPanelOffice11BackgroundKind OfficeBackgroundKind() const { return backgroundKind_; }
  void SetOfficeBackgroundKind(TcxPanelOffice11BackgroundKind value) {
    Put(backgroundKind_, value);
  }
  bool WordWrap() const { return wordWrap_; }
  void SetWordWrap(bool value) { Put(wordWrap_, value); }

 private:
  template <class T>
  void Put(T& field, T value) {
    if (Store(field, value)) Changed();
  }
  void Changed();

  TcxCustomGroupBox* group_ = nullptr;
  int borderWidth_ = 0;
  int captionIndent_ = 2;
  TcxPanelOffice11BackgroundKind backgroundKind_ = pobkOffice11Color;
  bool active_ = false;
  bool wordWrap_ = false;
};

class TcxCustomGroupBoxProperties : public TcxCustomEditProperties {
  CLASS(TcxCustomGroupBoxProperties, TcxCustomEditProperties)
 public:
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ClassRef<TcxCustomEditViewData> GetViewDataClass() override {
    return TcxGroupBoxViewData::Class();
  }
  ClassRef<TcxCustomEditViewInfo> GetViewInfoClass() override {
    return TcxGroupBoxViewInfo::Class();
  }
};

// The program paints instead of the group; done says that it has.
using TcxCustomPaintEvent = Event<void(TObject* sender, bool& done)>;
using TcxCustomPaintPartEvent = Event<void(TObject* sender, TcxCanvas* canvas, const TRect& bounds,
                                           TcxPainterClass painter, bool& done)>;
// Of a caption that a skin lays out.
using TcxMeasureCaptionEvent =
    Event<void(TObject* sender, TcxPainterClass painter, int& thickness)>;

// A frame with a caption around other controls.
class TcxCustomGroupBox : public TcxCustomEdit {
  CLASS(TcxCustomGroupBox, TcxCustomEdit)
 public:
  ACTIVE_PROPERTIES(TcxCustomGroupBoxProperties)

  TcxCaptionAlignment Alignment() const { return alignment_; }
  void SetAlignment(TcxCaptionAlignment value);
  TcxPanelStyle* PanelStyle() const { return panelStyle_; }
  void SetPanelStyle(TcxPanelStyle* value) { panelStyle_->Assign(value); }
  void LayoutChanged();

  TcxCustomPaintEvent OnCustomPaint;
  TcxCustomPaintPartEvent OnCustomPaintCaption;
  TcxCustomPaintPartEvent OnCustomPaintBackground;
  TcxMeasureCaptionEvent OnMeasureCaption;
  // Whether somebody else has painted it.
  virtual bool DoCustomPaintCaption(TcxCanvas* canvas, const TRect& bounds,
                                    TcxPainterClass painter);
  virtual bool DoCustomPaintBackground(TcxCanvas* canvas, const TRect& bounds,
                                       TcxPainterClass painter);

  bool IsPaintedByProgram() const;

  bool CanHaveShadow() const;
  TcxContainerStyle* GetActiveStyle() const override;
  bool DefaultParentColor() const override { return true; }
  bool HostsChildControls() const override { return true; }
  bool UsesParentBackground() const override;

 protected:
  void Initialize() override;
  void FreeParts() override;
  void AdjustClientRect(TRect& rect) override;
  void Paint() override;
  void Dispatch(TMessage& message) override;
  bool NeedsFocusOnClick() override { return false; }
  bool HasNonNativeBorder() override { return false; }
  bool NeedsRedrawOnResize() override { return true; }
  bool CanAutoSizeEdit() override { return false; }
  TcxContainerStyleValues GetUnpublishedStyleValues() const override;
  // The letter in the caption was pressed.
  virtual void FocusFirstChild();

 private:
  TcxPanelStyle* panelStyle_ = nullptr;
  TcxCaptionAlignment alignment_ = alTopLeft;
};
