#pragma once

#include "TcxContainer.h"
#include "TcxCustomEditProperties.h"
#include "TcxCustomEditViewInfo.h"

// Works out how an editor looks: from its properties, a style, the room it has and the mouse, into
// a view info. A control has one for a moment; a host such as a grid keeps one for each column.
class TcxCustomEditViewData : public TPersistent {
  CLASS(TcxCustomEditViewData, TPersistent)
 public:
  using TPersistent::Create;
  virtual void Create(TcxCustomEditProperties* properties, TcxCustomEditStyle* style,
                      bool isInplace);

  TcxCustomEditProperties* Properties() const { return properties_; }
  TcxCustomEditStyle* Style() const { return style_; }
  void SetStyle(TcxCustomEditStyle* value) { style_ = value; }
  bool IsInplace() const { return isInplace_; }

  // --- What the host says before it calculates ---
  TcxCustomEdit* Edit = nullptr;  // when there is a control
  bool Enabled = true;
  bool Focused = false;
  bool IsDesigning = false;
  bool Selected = false;  // a cell of a selected row
  bool PreviewMode = false;
  TcxEditPaintOptions PaintOptions;
  TcxEditCell Cell;
  Event<void(TcxCustomEditViewData* sender, std::string& text)> OnGetDisplayText;
  Event<void(TcxCustomEditViewData* sender, int buttonIndex, int& width)> OnGetDefaultButtonWidth;

  // --- Calculating ---
  // Bounds, colours and buttons. A point outside of the bounds means that the mouse is elsewhere.
  virtual void Calculate(TcxCanvas* canvas, const TRect& bounds, TPoint point,
                         TcxMouseButton button, TShiftState shift, TcxCustomEditViewInfo* viewInfo,
                         bool isMouseEvent);
  // Lets OnGetButtonState change what has been calculated. Its handlers may free the editor.
  void AskForButtonStates(TcxCustomEditViewInfo* viewInfo, TPoint point);
  // The text or picture for a value; the bounds stay.
  virtual void EditValueToDrawValue(TcxCanvas* canvas, const Variant& value,
                                    TcxCustomEditViewInfo* viewInfo) {}
  // With OnGetDisplayText's say.
  std::string DisplayTextOfValue(const Variant& value);
  TSize GetEditSize(TcxCanvas* canvas, const Variant& value,
                    const TcxEditSizeProperties& sizeProperties,
                    TcxCustomEditViewInfo* viewInfo = nullptr);

  // How far the text stands from the edges of the client rectangle.
  virtual TRect GetEditContentOffsets();
  virtual bool IsNativeStyle(TcxLookAndFeel* lookAndFeel);
  virtual bool IsButtonShownPressed(TcxCustomEditViewInfo* viewInfo, int index) { return false; }
  virtual bool CanPressButton(TcxCustomEditViewInfo* viewInfo, int index) { return true; }

 protected:
  // The rest, once frame, colours and buttons are known.
  virtual void CalculateContent(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo) {}
  virtual std::string EditValueToDisplayText(const Variant& value) { return {}; }
  virtual TcxContainerState GetContainerState(const TRect& bounds, TPoint point, TShiftState shift,
                                              bool isMouseEvent);
  virtual int GetEditNativeState(TcxCustomEditViewInfo* viewInfo);

  // --- Frame: a width for each side ---
  virtual TcxContainerBorderStyle GetBorderStyle();
  virtual TColor GetBorderColor(TcxCustomEditViewInfo* viewInfo);
  virtual TRect GetBorderExtent(TcxCustomEditViewInfo* viewInfo);
  virtual TRect GetNativeBorderExtent(TcxCustomEditViewInfo* viewInfo);
  virtual TRect GetContentExtent(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo);
  virtual bool HasShadow();

  // --- Size ---
  virtual TSize MeasureEditSize(TcxCanvas* canvas, const Variant& value,
                                const TcxEditSizeProperties& sizeProperties,
                                TcxCustomEditViewInfo* viewInfo);
  virtual TSize MeasureFramePartSize(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo,
                                     int& extraHeight);
  virtual TSize MeasureContentSize(TcxCanvas* canvas, const Variant& value,
                                   const TcxEditSizeProperties& sizeProperties);
  virtual TRect GetContentMargins();

  // --- Buttons ---
  virtual void CalculateButtonsViewInfo(TcxCanvas* canvas, const TRect& bounds, TPoint point,
                                        TcxCustomEditViewInfo* viewInfo, TcxMouseButton button,
                                        TShiftState shift, bool isMouseEvent);
  virtual void InitButtonViewInfo(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo, int index);
  virtual void CalculateButtonBounds(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo,
                                     TRect& rect, int index);
  virtual void CalculateButtonNativeInfo(TcxCustomEditViewInfo* viewInfo,
                                         TcxEditButtonViewInfo& button);
  virtual void StretchButtons(TcxCustomEditViewInfo* viewInfo, int extraWidth);
  virtual bool IsButtonNotStretched(int index) { return false; }

  TFont* PaintFont() const;
  TAlignment HorzAlignment() const { return horzAlignment_; }
  TcxEditVertAlignment VertAlignment() const { return vertAlignment_; }

 private:
  const TcxContainerStyle* NormalStyle() const;
  void TakeState(TcxCustomEditViewInfo& info, TPoint point, TShiftState shift, bool isMouseEvent);
  void TakeColors(TcxCustomEditViewInfo& info);
  TcxEditPopupBorderStyle GetPopupBorderStyle(const TcxCustomEditViewInfo& info);
  TcxEditButtonStyle ResolveButtonStyle(const TcxCustomEditViewInfo& info);
  int NeededButtonWidth(TcxCanvas* canvas, const TcxCustomEditViewInfo& info,
                        const TcxEditButtonViewInfo& button);
  void TakeButtonStates(TcxCustomEditViewInfo& info, TPoint point, TcxMouseButton button,
                        TShiftState shift, bool isMouseEvent);

  TcxCustomEditProperties* properties_ = nullptr;
  TcxCustomEditStyle* style_ = nullptr;
  TAlignment horzAlignment_ = taLeftJustify;
  TcxEditVertAlignment vertAlignment_ = taTopJustify;
  bool isInplace_ = false;
  bool isMeasuring_ = false;  // there is no room to fill
};

// The look in which a button of that style is at home.
TcxLookAndFeelKind KindOfButtonStyle(TcxEditButtonStyle style);
