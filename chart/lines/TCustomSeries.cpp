#include "TCustomSeries.h"

#include <algorithm>

#include "Published.h"
#include "TCustomAxisPanel.h"
#include "TSeriesMarks.h"

std::span<const Published> TCustomLineSeries::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(TreatNulls).Default(tnDontPaint),
  };
  return items;
}

void TCustomLineSeries::Assign(TPersistent* source) {
  if (auto* other = Cast<TCustomLineSeries>(source)) SetTreatNulls(other->treatNulls_);
  Inherited::Assign(source);
}

std::span<const Published> TCustomSeries::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Active).Default(true),
      PROPERTY(ColorEachPoint).Default(false),
      PROPERTY(ColorSource),
      PROPERTY(Cursor).Default(crDefault),
      PROPERTY(DataSource).Stored<&TCustomSeries::IsDataSourceStored>(),
      PROPERTY(Depth).Default(-1),
      PROPERTY(HorizAxis).Default(aBottomAxis),
      PROPERTY(Marks),
      PROPERTY(ParentChart).NotStored(),
      PROPERTY(PercentFormat).Stored<&TCustomSeries::IsPercentFormatStored>().NoDefault(),
      PROPERTY(SeriesColor).Names(kColorNames).Stored<&TCustomSeries::IsColorStored>().NoDefault(),
      PROPERTY(ValueFormat).Stored<&TCustomSeries::IsValueFormatStored>().NoDefault(),
      PROPERTY(VertAxis).Default(aLeftAxis),
      PROPERTY(XLabelsSource),
      PROPERTY(AreaBrush).NotStored(),
      PROPERTY(AreaChartBrush),
      PROPERTY(AreaColor).Names(kColorNames).Default(clDefault),
      PROPERTY(AreaLinesPen),
      PROPERTY(Brush),
      PROPERTY(ClickableLine).Default(true),
      PROPERTY(ClickTolerance).Default(0),
      PROPERTY(ColorEachLine).Default(true),
      PROPERTY(ConnectPoints).Default(false),
      PROPERTY(Dark3D).Default(true),
      PROPERTY(DrawArea).Default(false),
      PROPERTY(Gradient).NotStored(),
      PROPERTY(InvertedStairs).Default(false),
      PROPERTY(LinePen),
      PROPERTY(Pointer),
      PROPERTY(Stairs).Default(false),
      PROPERTY(Transparency).Default(0),
      PROPERTY(XValues),
      PROPERTY(YValues),
      MEMBER(AfterDrawValues),
      MEMBER(BeforeDrawValues),
      MEMBER(OnAfterAdd),
      MEMBER(OnBeforeAdd),
      MEMBER(OnClearValues),
      MEMBER(OnClick),
      MEMBER(OnClickPointer),
      MEMBER(OnDblClick),
      MEMBER(OnGetMarkText),
      MEMBER(OnMouseEnter),
      MEMBER(OnMouseLeave),
  };
  return items;
}

void TCustomSeries::Create(TComponent* owner) {
  Inherited::Create(owner);
  const auto changed = TNotifyEvent::Of<&TCustomSeries::PartChanged>(this);
  pointer_ = New<TSeriesPointer>(this);
  areaLinesPen_ = New<TChartPen>(changed);
  outlinePen_ = New<TChartHiddenPen>(changed);
  shadow_ = New<TTeeShadow>(changed);
  emboss_ = New<TTeeEmboss>(changed);
  areaBrush_ = New<TChartBrush>(changed);
  areaBrush_->InitColor(clGray);
}

void TCustomSeries::Destroy() {
  Free(areaBrush_);
  Free(emboss_);
  Free(shadow_);
  Free(outlinePen_);
  Free(areaLinesPen_);
  Free(pointer_);
}

void TCustomSeries::Assign(TPersistent* source) {
  if (auto* other = Cast<TCustomSeries>(source)) {
    clickableLine_ = other->clickableLine_;
    clickTolerance_ = other->clickTolerance_;
    SetStacking(other->stackMode_);
  }
  Inherited::Assign(source);
}

void TCustomSeries::CopyLook(TChartSeries* source) {
  if (auto* other = Cast<TCustomSeries>(source)) {
    SetAreaChartBrush(other->areaBrush_);
    SetAreaColor(other->areaColor_);
    SetAreaLinesPen(other->areaLinesPen_);
    SetColorEachLine(other->colorEachLine_);
    SetDark3D(other->dark3D_);
    SetDrawArea(other->drawArea_);
    SetConnectPoints(other->connectPoints_);
    SetInvertedStairs(other->invertedStairs_);
    SetRibbonHeight(other->ribbonHeight_);
    SetPointer(other->pointer_);
    SetStairs(other->stairs_);
    SetOutlinePen(other->outlinePen_);
    SetSeriesEmboss(other->emboss_);
    SetSeriesShadow(other->shadow_);
    SetTransparency(other->transparency_);
  }
  Inherited::CopyLook(source);
}

void TCustomSeries::AttachToChart(TCustomAxisPanel* chart) {
  Inherited::AttachToChart(chart);
  stackSums_ = {};
  if (pointer_) pointer_->AttachToPanel(chart);
}

void TCustomSeries::BrushChanged(TObject* sender) {
  if (!pointer_) return;  // still being made
  const bool isPlain = !Brush()->HasGradient() && !Brush()->HasImage();
  // A form has both colours, and they may differ.
  if (isPlain && Brush()->Color() != clDefault && !IsIn(csLoading))
    SetSeriesColor(Brush()->Color());
  RequestRepaint();
}

TTeeGradient* TCustomSeries::Gradient() {
  return Brush()->Gradient();
}

void TCustomSeries::ResetFills() {
  Brush()->SetStyle(bsSolid);
  Brush()->SetColor(clDefault);
  Brush()->SetBackColor(clDefault);
  ResetColor();
  RequestRepaint();
}

TSeriesPointerStyle TCustomSeries::PointerStyleOf(int index) {
  TSeriesPointerStyle style = pointer_->Style();
  OnGetPointerStyle(this, index, style);
  // The handler may have removed the point.
  return !ParentChart() || index >= PointCount() ? psNothing : style;
}

void TCustomSeries::DrawPointer(int index) {
  if (!ParentChart() || index >= PointCount() || !pointer_->Visible() || !IsDrawn(index)) return;
  const TSeriesPointerStyle style = PointerStyleOf(index);
  if (style == psNothing) return;
  const TColor color = PointColor(index);
  const TPoint place = PointPosition(index);
  pointer_->Draw(place.X, place.Y, color == clNone ? SeriesColor() : color, style);
}

void TCustomSeries::DrawSegmentTo(int index, int size, const TChartAxis* axis, double low,
                                  double value) {
  if (index <= 0 || index >= PointCount()) return;
  if (segment_.index != index) segment_ = {index, PointPosition(index - 1)};
  TPoint end = PointPosition(index);
  (axis->Horizontal() ? end.X : end.Y) =
      axis->ValueToPixel(value) + (axis->Inverted() ? -size / 2 : size / 2);
  const double before = axis->Horizontal() ? PointX(index - 1) : PointY(index - 1);
  const bool isGap = std::min(low, before) < value && value < std::max(low, before);
  TTeeCanvas3D* canvas = ParentChart()->DrawSurface();
  isGap ? canvas->ClearPen() : canvas->AssignPenColor(LinePen(), PointColor(index));
  canvas->LineWithZ(segment_.end.X, segment_.end.Y, end.X, end.Y, NearZ());
  segment_.end = end;
  DrawPointer(index - 1);
}

void TCustomSeries::DrawSingleMark(int index, const std::string& text,
                                   TSeriesMarkPosition& position) {
  if (MainIsY()) Marks()->ApplyCallout(position);
  Marks()->DrawMark(index, PointColor(index), text, position, NearZ());
}

void TCustomSeries::DrawLegendSymbol(int row, const TRect& rect) {
  TTeeCanvas3D* canvas = ParentChart()->DrawSurface();
  const TColor color = row == -1 ? SeriesColor() : LegendRowColor(row);
  if (connectPoints_ && !drawArea_ && !ParentChart()->View3D()) {
    canvas->AssignPenColor(LinePen(), row == -1 && !colorEachLine_ ? LineColor() : color);
    canvas->HorizLine(rect.Left, rect.Right, (rect.Top + rect.Bottom) / 2);
  } else if (connectPoints_ || drawArea_ || !pointer_->Visible()) {
    Inherited::DrawLegendSymbol(row, rect);
  }
  if (!pointer_->Visible()) return;
  const TSeriesPointerStyle style =
      row == -1 ? pointer_->Style() : PointerStyleOf(LegendRowToPoint(row));
  if (style != psNothing)
    pointer_->DrawSymbol((rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2, color, style);
}
