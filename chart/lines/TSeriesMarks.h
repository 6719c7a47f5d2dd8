#pragma once

#include <map>

#include "MarksParts.h"

class TStream;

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
  int CalloutSpace() { return Callout()->Space(); }

  // --- Marks of their own ---
  TMarksItem* Item(int index);  // made when it is first asked for
  TMarksItem* ExistingItem(int index) const;
  bool HasItems() const { return !items_.empty(); }
  void ClearItems();
  // The mark's own look, or that of all.
  TTeeCustomShape* ItemFor(int index);
  // Where a mark was last drawn; nil when it was not.
  TSeriesMarkPosition* Position(int index);
  // The user's place for a mark.
  void SetPosition(int index, const TSeriesMarkPosition& position);
  bool HasCustomPositions() const;

  // --- Drawing: called by the series ---
  // Marks that are not drawn again are nowhere.
  void ForgetPlaces();
  // The size of a mark's box, in which the surface's font is the shape's.
  TSize SizeOf(TTeeCustomShape* shape, const std::string& text);
  // That of the first mark; most are alike.
  TSize UsualSize();
  // Where the box of a mark goes without a callout: on its point.
  static TSeriesMarkPosition PlaceBox(TPoint point, TSize size);
  void ApplyCallout(TSeriesMarkPosition& position) { Callout()->Apply(position); }
  void DrawMark(int index, TColor color, const std::string& text, TSeriesMarkPosition position,
                int z);
  // The mark there, or -1.
  int MarkAt(TPoint point);

  // --- Changes of the points ---
  void PointInserted(int index);
  void PointsDeleted(int start, int quantity);
  void PointsSwapped(int a, int b);
  void ResetMarks();

 protected:
  void Destroy() override;
  void InitShadow(TTeeShadow* shadow) override { TMarksItem::InitEffect(shadow); }
  void InitEmboss(TTeeEmboss* emboss) override { TMarksItem::InitEffect(emboss); }
  ClassRef<TChartBrush> GetBrushClass() override;

 private:
  template <class F>
  void Renumber(F place);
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
