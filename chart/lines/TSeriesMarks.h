#pragma once

#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "TSeriesPointer.h"
#include "TStrings.h"
#include "TTeeCustomShape.h"

class TSeriesMarks;
class TStream;

NAMED_ENUM(TMarginUnits, maPercentFont, maPercentSize, maPixels)

// The room between a frame and its text.
class TMargins : public TPersistent {
  PUBLISHED_CLASS(TMargins, TPersistent)
 public:
  void Create() override { Create(10, TNotifyEvent()); }
  virtual void Create(int horizontal, TNotifyEvent onChange);
  void Assign(TPersistent* source) override;

  int Left() const { return left_; }
  void SetLeft(int value) { Change(left_, value); }
  int Top() const { return top_; }
  void SetTop(int value) { Change(top_, value); }
  int Right() const { return right_; }
  void SetRight(int value) { Change(right_, value); }
  int Bottom() const { return bottom_; }
  void SetBottom(int value) { Change(bottom_, value); }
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

 protected:
  void Destroy() override;

 private:
  Owned<TStringList> text_;
};

// The colour of the point, inside its mark.
class TSeriesMarksSymbol : public TTeeCustomShape {
  PUBLISHED_CLASS(TSeriesMarksSymbol, TTeeCustomShape)
 public:
  void Create(TCustomTeePanel* panel) override;
  bool IsDrawn() const { return Visible() && !Transparent(); }
};

// Joins a mark to its point.
class TMarksCallout : public TCallout {
  PUBLISHED_CLASS(TMarksCallout, TCallout)
 public:
  void Create(TChartSeries* series) override;
  void Assign(TPersistent* source) override;

  int Length() const { return length_; }
  void SetLength(int value) { StoreValue(length_, value); }
  // The pixels between a point and its mark.
  int Space() const { return length_ + Distance(); }
  void Apply(TSeriesMarkPosition& position) const;

 private:
  int length_ = 8;
};

NAMED_ENUM(TSeriesMarksStyle, smsValue, smsPercent, smsLabel, smsLabelPercent, smsLabelValue,
           smsLegend, smsPercentTotal, smsLabelPercentTotal, smsXValue, smsXY, smsSeriesTitle,
           smsPointIndex, smsPercentRelative, smsLabelPercentValue)

// The small boxes with a text beside a series' points: what they look like, and where they lay in
// the last pass.
class TSeriesMarks : public TTeeCustomShape {
  PUBLISHED_CLASS(TSeriesMarks, TTeeCustomShape)
 public:
  void Create() override { CreateForSeries(nullptr); }
  virtual void CreateForSeries(TChartSeries* series);
  void Assign(TPersistent* source) override;
  void DefineProperties(TFiler* filer) override;
  void AttachToPanel(TCustomTeePanel* panel) override;

  int Angle() const { return angle_; }
  void SetAngle(int value) { StoreValue(angle_, value); }
  bool Clip() const { return clip_; }
  void SetClip(bool value) { StoreValue(clip_, value); }
  int DrawEvery() const { return drawEvery_; }
  void SetDrawEvery(int value) { StoreValue(drawEvery_, value); }
  TSeriesMarksStyle Style() const { return style_; }
  void SetStyle(TSeriesMarksStyle value) { StoreValue(style_, value); }
  bool MultiLine() const { return multiLine_; }
  void SetMultiLine(bool value) { StoreValue(multiLine_, value); }
  TAlignment TextAlign() const { return textAlign_; }
  void SetTextAlign(TAlignment value) { StoreValue(textAlign_, value); }
  bool FontSeriesColor() const { return fontSeriesColor_; }
  void SetFontSeriesColor(bool value) { StoreValue(fontSeriesColor_, value); }
  TMargins* Margins() const { return margins_; }
  void SetMargins(TMargins* value) { margins_->Assign(value); }
  TMarksCallout* Callout();
  void SetCallout(TMarksCallout* value);
  TSeriesMarksSymbol* Symbol();
  void SetSymbol(TSeriesMarksSymbol* value);
  // Short for the callout's.
  TWhitePen* Arrow() { return Callout()->Arrow(); }
  void SetArrow(TWhitePen* value) { Callout()->SetArrow(value); }
  int ArrowLength() { return Callout()->Length(); }
  void SetArrowLength(int value) { Callout()->SetLength(value); }
  TColor BackColor() const { return Color(); }
  void SetBackColor(TColor value) { SetColor(value); }
  TChartPen* Frame() const { return Pen(); }
  void SetFrame(TChartPen* value) { SetPen(value); }
  int CalloutSpace() const { return callout_ ? callout_.Existing()->Space() : 0; }

  // --- Marks of their own ---
  TMarksItem* Item(int index);  // made when it is first asked for
  TMarksItem* ExistingItem(int index) const;
  void ClearItems();
  // The mark's own look, or that of all.
  TTeeCustomShape* ItemFor(int index);
  // Where a mark was last drawn; nil when it was not.
  TSeriesMarkPosition* Position(int index);
  // The user's place for a mark.
  void SetPosition(int index, const TSeriesMarkPosition& position);
  bool HasCustomPositions() const;
  void ClearPositions() { positions_.clear(); }

  // --- Drawing: called by the series ---
  // The size of a mark's box, in which the surface's font is the shape's.
  TSize SizeOf(TTeeCustomShape* shape, const std::string& text);
  // That of the first mark; most are alike.
  TSize UsualSize();
  // Where the box of a mark goes without a callout: on its point.
  static TSeriesMarkPosition PlaceBox(TPoint point, TSize size);
  void ApplyCallout(TSeriesMarkPosition& position) const;
  void DrawMark(int index, TColor color, const std::string& text, TSeriesMarkPosition position,
                int z);
  // The mark there, or -1.
  int MarkAt(TPoint point);

  // --- Changes of the points ---
  void PointsDeleted(int start, int quantity);
  void ResetMarks();

 protected:
  void Destroy() override;
  void InitShadow(TTeeShadow* shadow) override;
  void InitEmboss(TTeeEmboss* emboss) override;

 private:
  void DrawText(TTeeCustomShape* shape, const TRect& box, const std::string& text);
  TSize TextSize(TTeeCustomShape* shape, const std::string& text) const;
  TTeeCanvas3D* Surface() const { return ParentPanel()->DrawSurface(); }
  bool HasSymbol() const { return symbol_ && symbol_.Existing()->IsDrawn(); }
  bool IsCalloutStored() const { return static_cast<bool>(callout_); }
  bool IsSymbolStored() const { return static_cast<bool>(symbol_); }
  void ReadItems(TStream& stream);
  void WriteItems(TStream& stream);

  TChartSeries* series_ = nullptr;
  TMargins* margins_ = nullptr;
  OnDemand<TMarksCallout> callout_;
  OnDemand<TSeriesMarksSymbol> symbol_;
  std::map<int, Owned<TMarksItem>> items_;
  std::map<int, TSeriesMarkPosition> positions_;
  int angle_ = 0;
  int drawEvery_ = 1;
  TSeriesMarksStyle style_ = smsLabel;
  TAlignment textAlign_ = taCenter;
  bool clip_ = false;
  bool multiLine_ = false;
  bool fontSeriesColor_ = false;
  bool itemsWereRead_ = false;
};
