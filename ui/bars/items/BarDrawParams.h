#pragma once

#include <string>

#include "BarTypes.h"
#include "ControlTypes.h"
#include "TObject.h"
#include "TcxCanvas.h"

class TdxBarItemControl;

// What a painter is told about an item. Its control fills it before it paints and measures.
class TdxBarItemControlDrawParams : public TObject {
  CLASS(TdxBarItemControlDrawParams, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarItemControl* control) { ItemControl = control; }

  TdxBarViewSize ViewSize() const { return viewSize_; }
  // Another size needs another picture.
  void SetViewSize(TdxBarViewSize value) { viewSize_ = value; }
  bool IsInMenu() const { return PaintType == ptMenu; }
  bool HasIcon() const { return ViewStructure.Has(vpIcon); }
  bool HasText() const { return ViewStructure.Has(vpText); }

  TdxBarItemControl* ItemControl = nullptr;
  TcxCanvas* Canvas = nullptr;
  HDC Dc() const { return Canvas->CanvasHandle(); }
  std::string Caption;
  std::string Description;
  std::string ShortCutText;
  TSize ImageSize;
  int HotPartIndex = -1;
  TdxBarPaintType PaintType = ptHorizontal;
  TdxBarViewStructure ViewStructure;
  bool Enabled = true;
  bool CanSelect = true;
  bool DrawSelected = false;
  bool SelectedByKey = false;
  bool IsDropDown = false;
  bool IsCustomizing = false;

 private:
  TdxBarViewSize viewSize_ = vsSmall;
};

class TdxBarButtonLikeControlDrawParams : public TdxBarItemControlDrawParams {
  CLASS(TdxBarButtonLikeControlDrawParams, TdxBarItemControlDrawParams)
 public:
  TSize ArrowSize;
  TdxButtonGroupPlace PlaceInGroup = bgplNone;
  bool Down = false;
  bool Pressed = false;
  bool DroppedDown = false;
  bool DroppedDownFlat = false;
  bool DropDownEnabled = true;
  bool SplitDropDown = false;   // the arrow is a part of its own
  bool ItemColorArrow = false;  // the arrow is drawn in the text's colour
  bool ArrowHidden = false;
  bool GrayScale = false;
  bool Lowered = false;
  bool IsOnMainMenu = false;
};

class TdxBarApplicationMenuButtonControlDrawParams : public TdxBarButtonLikeControlDrawParams {
  CLASS(TdxBarApplicationMenuButtonControlDrawParams, TdxBarButtonLikeControlDrawParams)
 public:
  int BarWidth = 0;
};

class TdxBarEditLikeControlDrawParams : public TdxBarItemControlDrawParams {
  CLASS(TdxBarEditLikeControlDrawParams, TdxBarItemControlDrawParams)
 public:
  bool Focused = false;
  bool DroppedDown = false;
  bool HasCustomButton = false;  // the one beside a colour combo
  bool Pressed = false;          // that one
};

class TdxBarSpinEditControlDrawParams : public TdxBarEditLikeControlDrawParams {
  CLASS(TdxBarSpinEditControlDrawParams, TdxBarEditLikeControlDrawParams)
 public:
  TSize ArrowSize;
  int ActiveButton = 0;  // epButton or epSecondButton while it is pressed
};

class TdxBarStaticLikeControlDrawParams : public TdxBarItemControlDrawParams {
  CLASS(TdxBarStaticLikeControlDrawParams, TdxBarItemControlDrawParams)
 public:
  TRect BorderWidths;
  int LeftIndent = 0;
  int RightIndent = 0;
  TdxBarStaticBorderStyle BorderStyle = sbsNone;
  TAlignment Alignment = taLeftJustify;
};

class TdxBarSeparatorControlDrawParams : public TdxBarStaticLikeControlDrawParams {
  CLASS(TdxBarSeparatorControlDrawParams, TdxBarStaticLikeControlDrawParams)
 public:
  bool IsFirstVisible = false;
};

class TdxBarProgressControlDrawParams : public TdxBarStaticLikeControlDrawParams {
  CLASS(TdxBarProgressControlDrawParams, TdxBarStaticLikeControlDrawParams)
 public:
  int Min = 0;
  int Max = 100;
  int Position = 0;
  bool Smooth = false;
};

class TdxBarInPlaceSubItemControlDrawParams : public TdxBarButtonLikeControlDrawParams {
  CLASS(TdxBarInPlaceSubItemControlDrawParams, TdxBarButtonLikeControlDrawParams)
 public:
  bool Expanded = false;
};
