#pragma once

#include <optional>

#include "CopyPublished.h"
#include "InReach.h"
#include "TSeriesPointer.h"
#include "TStrings.h"
#include "TTeeCustomShape.h"

NAMED_ENUM(TMarginUnits, maPercentFont, maPercentSize, maPixels)

// The room between a frame and its text.
class TMargins : public TPersistent {
  SETTINGS_CLASS(TMargins, TPersistent)
 public:
  void Create() override { Create(10, TNotifyEvent()); }
  virtual void Create(int horizontal, TNotifyEvent onChange);

  int Left() const { return left_; }
  void SetLeft(int value) { Change(left_, InReach(value)); }
  int Top() const { return top_; }
  void SetTop(int value) { Change(top_, InReach(value)); }
  int Right() const { return right_; }
  void SetRight(int value) { Change(right_, InReach(value)); }
  int Bottom() const { return bottom_; }
  void SetBottom(int value) { Change(bottom_, InReach(value)); }
  TMarginUnits Units() const { return units_; }
  void SetUnits(TMarginUnits value) { Change(units_, value); }

  // For a text of this size and font.
  TRect InPixels(TSize text, int fontHeight) const;

 private:
  template <class T>
  void Change(T& field, T value) {
    if (Store(field, value)) onChange_(this);
  }
  bool IsLeftStored() const { return left_ != defaultHorizontal_; }
  bool IsRightStored() const { return right_ != defaultHorizontal_; }

  TNotifyEvent onChange_;
  int left_ = 10;
  int top_ = 5;
  int right_ = 10;
  int bottom_ = 5;
  int defaultHorizontal_ = 10;
  TMarginUnits units_ = maPercentFont;
};

// Where a mark lies, and the arrow from it to its point.
struct TSeriesMarkPosition {
  TPoint ArrowStart;            // at the point
  bool ArrowFixed = false;      // ArrowStart is kept when the mark has a custom position
  TPoint ArrowEnd;              // at the box
  bool CustomPosition = false;  // the user has put it there
  int Height = 0;
  TPoint TopLeft;
  int Width = 0;
  std::optional<TPoint> Elbow;

  TRect Box() const { return Bounds(TopLeft.X, TopLeft.Y, Width, Height); }
};

// A mark with a look of its own.
class TMarksItem : public TTeeCustomShape {
  PUBLISHED_CLASS(TMarksItem, TTeeCustomShape)
 public:
  void Create(TCustomTeePanel* panel) override;
  void Assign(TPersistent* source) override;

  // Taken instead of the series' text once somebody has written to it.
  TStrings* Text();
  void SetText(TStrings* value);
  bool HasText() const { return text_ && text_->Count() > 0; }

  // Shadow and emboss of marks.
  static void InitEffect(TTeeShadow* effect) {
    effect->InitShadowValues(effect->Visible(), clGray, 3);
  }

 protected:
  void Destroy() override;
  void InitShadow(TTeeShadow* shadow) override { InitEffect(shadow); }
  void InitEmboss(TTeeEmboss* emboss) override { InitEffect(emboss); }

 private:
  Owned<TStringList> text_;
};

// The colour of the point, inside its mark.
class TSeriesMarksSymbol : public TTeeCustomShape {
  PUBLISHED_CLASS(TSeriesMarksSymbol, TTeeCustomShape)
 public:
  void Create(TCustomTeePanel* panel) override;
  bool IsDrawn() const { return Visible() && !Transparent(); }

 protected:
  void InitShadow(TTeeShadow* shadow) override { InitEffect(shadow); }
  void InitEmboss(TTeeEmboss* emboss) override { InitEffect(emboss); }

 private:
  static void InitEffect(TTeeShadow* effect) {
    effect->InitShadowValues(effect->Visible(), clBlack, 1);
  }
};

// Joins a mark to its point.
class TMarksCallout : public TCallout {
  PUBLISHED_CLASS(TMarksCallout, TCallout)
 public:
  void Create(TChartSeries* series) override;
  void Assign(TPersistent* source) override;

  int Length() const { return length_; }
  void SetLength(int value) { StoreValue(length_, InReach(value)); }
  // The pixels between a point and its mark.
  int Space() const { return length_ + Distance(); }
  void Apply(TSeriesMarkPosition& position) const;

 private:
  int length_ = 8;
};
