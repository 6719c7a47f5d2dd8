#pragma once

#include <optional>

#include "AxisParts.h"
#include "AxisScale.h"
#include "InReach.h"
#include "LabelSteps.h"
#include "TAxisItems.h"

class TChartSeries;
class TCustomAxisPanel;

NAMED_ENUM(TAxisLabelStyle, talAuto, talNone, talValue, talMark, talText, talPointValue)
NAMED_ENUM(TAxisLabelAlign, alDefault, alOpposite)

// Where a wall comes between, the grid lies behind it and the rest on top.
enum class AxisParts { All, Grid, WithoutGrid };

using TAxisDrawLabelEvent =
    Event<void(TChartAxis* Sender, int& X, int& Y, int& Z, std::string& Text, bool& DrawLabel)>;
using TAxisOnGetLabel =
    Event<void(TChartAxis* Sender, TChartSeries* Series, int ValueIndex, std::string& LabelText)>;
using TAxisOnGetNextLabel =
    Event<void(TChartAxis* Sender, int LabelIndex, double& LabelValue, bool& Stop)>;

struct AxisRange {
  double minimum = 0;
  double maximum = 0;
  bool automatic = true;
  bool automaticMinimum = true;
  bool automaticMaximum = true;
};

// What an axis takes over from another as it stands; its setters depend on each other.
struct AxisSettings {
  AxisRange range_;
  std::optional<AxisRange> own_;  // while people look at a part: what they come back to
  std::string valuesFormat_;
  std::string dateTimeFormat_;
  double increment_ = 0;
  double logarithmicBase_ = 10;
  double startPosition_ = 0;
  double endPosition_ = 100;
  double positionPercent_ = 0;
  double zPosition_ = 0;
  int maximumOffset_ = 0;
  int minimumOffset_ = 0;
  int labelsAngle_ = 0;
  int labelsSeparation_ = 10;
  int labelsSize_ = 0;
  int tickLength_ = 4;
  int tickInnerLength_ = 0;
  int minorTickLength_ = 2;
  int minorTickCount_ = 3;
  int titleSize_ = 0;
  TTeeUnits positionUnits_ = muPercent;
  TAxisLabelStyle labelStyle_ = talAuto;
  TAxisLabelAlign labelsAlign_ = alDefault;
  bool maximumRound_ = false;
  bool minimumRound_ = false;
  bool otherSide_ = false;
  bool visible_ = true;
  bool exactDateTime_ = true;
  bool roundFirstLabel_ = true;
  bool labelsAlternate_ = false;
  bool labelsExponent_ = false;
  bool labelsMultiLine_ = false;
  bool labelsOnAxis_ = true;
  bool labelsBehind_ = false;
  bool ignoresLabelSize_ = false;
  bool tickOnLabelsOnly_ = true;
  bool usePartnerAxis_ = false;
};

// One axis of a chart: its range, where values lie on the screen, and what its labels look like.
// AxisRange.cpp has the range, AxisIncrement.cpp the step between labels; AxisLabels.h makes the
// labels and AxisPainter.h draws all.
class TChartAxis : public TCollectionItem, private AxisSettings {
  PUBLISHED_CLASS(TChartAxis, TCollectionItem)
 public:
  void Create(TCollection* collection) override;
  // One of the standard axes, outside of the collection.
  void CreateForPanel(TCustomAxisPanel* panel);
  void Assign(TPersistent* source) override;

  TCustomAxisPanel* ParentChart() const { return chart_; }
  virtual bool IsDepthAxis() const { return false; }
  bool IsCustom() const { return Collection() != nullptr; }
  void RequestRepaint();
  // Ends what is done for the axis when a handler has freed it or its chart.
  void StopIfDying() const;

  // --- Range ---
  bool Automatic() const { return range_.automatic; }
  void SetAutomatic(bool value);
  void Loaded();  // that it is not automatic may be all that its description says
  bool AutomaticMaximum() const { return range_.automaticMaximum; }
  void SetAutomaticMaximum(bool value) { SetAutomaticEnd(&AxisRange::automaticMaximum, value); }
  bool AutomaticMinimum() const { return range_.automaticMinimum; }
  void SetAutomaticMinimum(bool value) { SetAutomaticEnd(&AxisRange::automaticMinimum, value); }
  // An end that is set no longer follows the series.
  double Maximum();
  void SetMaximum(double value);
  double Minimum();
  void SetMinimum(double value);
  // Both ends at once, in any order; they are no longer automatic.
  void SetMinMax(double minimum, double maximum);
  // What people zoom and scroll to. UndoZoom shows the axis's own range again; an end that was set
  // meanwhile is part of it.
  void Zoom(double minimum, double maximum);
  void UndoZoom();
  bool IsZoomed() const { return own_.has_value(); }
  // With a check, no further than the series go.
  void Scroll(double offset, bool checkLimits = false);
  bool MaximumRound() const { return maximumRound_; }
  void SetMaximumRound(bool value) { Change(maximumRound_, value); }
  bool MinimumRound() const { return minimumRound_; }
  void SetMinimumRound(bool value) { Change(minimumRound_, value); }
  int MaximumOffset() const { return maximumOffset_; }
  void SetMaximumOffset(int value) { Change(maximumOffset_, InReach(value)); }
  int MinimumOffset() const { return minimumOffset_; }
  void SetMinimumOffset(int value) { Change(minimumOffset_, InReach(value)); }
  // At the left or top end, and at the other.
  int StartOffset() const { return scale_.CountsFromStart() ? minimumOffset_ : maximumOffset_; }
  int EndOffset() const { return scale_.CountsFromStart() ? maximumOffset_ : minimumOffset_; }
  bool Logarithmic() const { return scale_.Logarithmic; }
  void SetLogarithmic(bool value);
  double LogarithmicBase() const { return logarithmicBase_; }
  void SetLogarithmicBase(double value);
  // Steps are powers of the base, unless that would take for ever.
  bool StepsByBase() const {
    constexpr double kLeastBase = 1.01;
    return Logarithmic() && logarithmicBase_ >= kLeastBase;
  }
  bool Inverted() const { return scale_.Inverted; }
  virtual void SetInverted(bool value) { Change(scale_.Inverted, value); }

  // --- Place ---
  bool Horizontal() const { return scale_.Horizontal; }
  void SetHorizontal(bool value) { Change(scale_.Horizontal, value); }
  bool OtherSide() const { return otherSide_; }  // top or right
  void SetOtherSide(bool value) { Change(otherSide_, value); }
  double StartPosition() const { return startPosition_; }
  void SetStartPosition(double value) { Change(startPosition_, InReach(value)); }
  double EndPosition() const { return endPosition_; }
  void SetEndPosition(double value) { Change(endPosition_, InReach(value)); }
  double PositionPercent() const { return positionPercent_; }
  void SetPositionPercent(double value) { Change(positionPercent_, InReach(value)); }
  TTeeUnits PositionUnits() const { return positionUnits_; }
  void SetPositionUnits(TTeeUnits value) { Change(positionUnits_, value); }
  double ZPosition() const { return zPosition_; }
  void SetZPosition(double value) { Change(zPosition_, value == 0 ? 0.01 : InReach(value)); }
  void InitZPosition(double value);
  bool Visible() const { return visible_; }
  void SetVisible(bool value) { Change(visible_, value); }

  // --- Labels ---
  bool Labels() const { return items_->Format()->Visible(); }
  void SetLabels(bool value) { items_->Format()->SetVisible(value); }
  TTeeFont* LabelsFont() const { return items_->Format()->Font(); }
  void SetLabelsFont(TTeeFont* value) { items_->Format()->SetFont(value); }
  TAxisItems* Items() const { return items_; }
  TAxisLabelStyle LabelStyle() const { return labelStyle_; }
  void SetLabelStyle(TAxisLabelStyle value) { Change(labelStyle_, value); }
  TAxisLabelAlign LabelsAlign() const { return labelsAlign_; }
  void SetLabelsAlign(TAxisLabelAlign value) { Change(labelsAlign_, value); }
  bool LabelsAlternate() const { return labelsAlternate_; }
  void SetLabelsAlternate(bool value) { Change(labelsAlternate_, value); }
  int LabelsAngle() const { return labelsAngle_; }
  void SetLabelsAngle(int value) { Change(labelsAngle_, value % 360); }
  bool LabelsExponent() const { return labelsExponent_; }
  void SetLabelsExponent(bool value) { Change(labelsExponent_, value); }
  bool LabelsMultiLine() const { return labelsMultiLine_; }
  void SetLabelsMultiLine(bool value) { Change(labelsMultiLine_, value); }
  bool LabelsOnAxis() const { return labelsOnAxis_; }
  void SetLabelsOnAxis(bool value) { Change(labelsOnAxis_, value); }
  int LabelsSeparation() const { return labelsSeparation_; }
  void SetLabelsSeparation(int value);
  int LabelsSize() const { return labelsSize_; }
  void SetLabelsSize(int value) { Change(labelsSize_, InReach(value)); }
  bool LabelsBehind() const { return labelsBehind_; }
  void SetLabelsBehind(bool value) { Change(labelsBehind_, value); }
  bool LabelsGridIgnoresLabelSize() const { return ignoresLabelSize_; }
  void SetLabelsGridIgnoresLabelSize(bool value) { Change(ignoresLabelSize_, value); }
  const std::string& AxisValuesFormat() const { return valuesFormat_; }
  void SetAxisValuesFormat(const std::string& value) { Change(valuesFormat_, value); }
  const std::string& DateTimeFormat() const { return dateTimeFormat_; }
  void SetDateTimeFormat(const std::string& value) { Change(dateTimeFormat_, value); }
  double Increment() const { return increment_; }
  void SetIncrement(double value);
  bool ExactDateTime() const { return exactDateTime_; }
  void SetExactDateTime(bool value) { Change(exactDateTime_, value); }
  bool RoundFirstLabel() const { return roundFirstLabel_; }
  void SetRoundFirstLabel(bool value) { Change(roundFirstLabel_, value); }

  // --- Line, ticks, grid and title ---
  TChartAxisPen* Axis() const { return axisPen_; }
  void SetAxis(TChartAxisPen* value) { axisPen_->Assign(value); }
  TTicks* Ticks() const { return ticks_; }
  void SetTicks(TTicks* value) { ticks_->Assign(value); }
  int TickLength() const { return tickLength_; }
  void SetTickLength(int value) { Change(tickLength_, InReach(value)); }
  TTicks* TicksInner() const { return ticksInner_; }
  void SetTicksInner(TTicks* value) { ticksInner_->Assign(value); }
  int TickInnerLength() const { return tickInnerLength_; }
  void SetTickInnerLength(int value) { Change(tickInnerLength_, InReach(value)); }
  TTicks* MinorTicks() const { return minorTicks_; }
  void SetMinorTicks(TTicks* value) { minorTicks_->Assign(value); }
  int MinorTickLength() const { return minorTickLength_; }
  void SetMinorTickLength(int value) { Change(minorTickLength_, InReach(value)); }
  int MinorTickCount() const { return minorTickCount_; }
  void SetMinorTickCount(int value) { Change(minorTickCount_, InReach(value)); }
  bool TickOnLabelsOnly() const { return tickOnLabelsOnly_; }
  void SetTickOnLabelsOnly(bool value) { Change(tickOnLabelsOnly_, value); }
  TAxisGridPen* Grid() const { return grid_; }
  void SetGrid(TAxisGridPen* value) { grid_->Assign(value); }
  bool GridCentered() const { return grid_->Centered(); }
  void SetGridCentered(bool value) { grid_->SetCentered(value); }
  TChartHiddenPen* MinorGrid() const { return minorGrid_; }
  void SetMinorGrid(TChartHiddenPen* value) { minorGrid_->Assign(value); }
  TChartAxisTitle* Title();
  void SetTitle(TChartAxisTitle* value);
  bool HasTitle() const { return title_ && title_.Existing()->IsDrawn(); }
  int TitleSize() const { return titleSize_; }
  void SetTitleSize(int value) { Change(titleSize_, InReach(value)); }
  // Grid lines reach over the partner's length only.
  TChartAxis* PartnerAxis() const { return partnerAxis_.Get(); }
  void SetPartnerAxis(TChartAxis* value) { Change(partnerAxis_, value); }
  bool UsePartnerAxis() const { return usePartnerAxis_; }
  void SetUsePartnerAxis(bool value) { Change(usePartnerAxis_, value); }

  // --- The scale of the present pass ---
  const AxisScale& Scale() const { return scale_; }
  int ValueToPixel(double value) const { return scale_.ValueToPixel(value); }
  double PixelToValue(int pixel) const { return scale_.PixelToValue(pixel); }
  // Whether the values that it shows are dates.
  bool IsDateTime() const;
  bool HasRange() const { return scale_.Range != 0; }
  void ComputeRange();
  void PlacePixels(const TRect& plotRect);
  // Widens the range so that these pixels stay free at its ends.
  void AdjustRangeForPixels(const TRect& plotRect, int first, int second);
  double LabelIncrement();
  double IncrementForLabelCount(int maxLabels);
  double IncrementForLabelSize(int size);
  int FindLabelStep(double increment) const;  // a DateStep
  bool StepLabelValue(bool up, double& value, int stepIndex, double step) const;
  // Where in the depth it stands, as it is seen now.
  int ShownDepth() const;
  // Pixels on the screen for each along the axis; negative where it runs the other way round.
  double ShownScale() const;

  // --- Labels of the present pass ---
  virtual std::string LabelText(double value);
  virtual TAxisLabelStyle ChooseLabelStyle() const;
  TAxisLabelStyle EffectiveLabelStyle() const {
    return labelStyle_ == talAuto ? ChooseLabelStyle() : labelStyle_;
  }
  int LabelsRoom();
  TSize LabelExtent(const std::string& text) const;
  TSize LargestLabel();
  int TicksRoom() const;

  // --- Room beside the plot area ---
  // False when labels at these values would touch or mislead, or two of them read the same.
  bool CanReadLabels(const std::vector<double>& values, double increment);
  double CoarserStep(double step) const;
  // The middle of a label along the axis: at its pixel, unless the chart's border would cut it.
  int LabelPlace(int pixel, int size) const;

  // Where line, labels and title lie, across the axis.
  int AxisLinePos() const { return axisLinePos_; }
  int LabelsPos() const { return labelsPos_; }
  int TitlePos() const { return titlePos_; }
  // Away from the plot area, in pixels of the screen.
  int Outward(int distance) const { return Horizontal() == otherSide_ ? -distance : distance; }
  void PlaceLine(const TRect& plotRect);
  void PlaceParts(const TRect& plotRect);
  void ReserveRoom(TRect& rect);
  void DrawAxis(AxisParts parts = AxisParts::All);
  bool AxisClicked(TPoint point) const;
  bool TitleClicked(int x, int y) const;

  TAxisDrawLabelEvent OnDrawLabel;

 protected:
  void Destroy() override;

  AxisScale scale_;

 private:
  template <class T, class V>
  bool Change(T& field, const V& value) {
    if (!Store(field, value)) return false;
    RequestRepaint();
    return true;
  }
  void PartChanged(TObject*) { RequestRepaint(); }
  void Init(TCustomAxisPanel* chart);
  const AxisRange& OwnRange() const { return own_ ? *own_ : range_; }
  void SetAutomaticEnd(bool AxisRange::* end, bool value);
  void RoundRange();
  void UpdateDepthPixel();
  std::string ValueText(double value) const;
  double DateTimeIncrement(int maxLabels) const;
  double NumericIncrement(int maxLabels) const;
  bool HasFewPoints(int maxLabels) const;
  int LabelSizeOf(double value);
  double IncrementForSamples();
  int TitleRoom();

  bool IsMaximumStored() const { return !Automatic() && !AutomaticMaximum(); }
  bool IsMinimumStored() const { return !Automatic() && !AutomaticMinimum(); }
  bool IsTitleStored() const { return static_cast<bool>(title_); }
  bool IsZPositionStored() const;
  bool IsValuesFormatStored() const;
  bool IsLogarithmicBaseStored() const { return logarithmicBase_ != 10; }
  bool IsEndPositionStored() const { return endPosition_ != 100; }

  TCustomAxisPanel* chart_ = nullptr;
  TAxisItems* items_ = nullptr;
  TChartAxisPen* axisPen_ = nullptr;
  TTicks* ticks_ = nullptr;
  TTicks* ticksInner_ = nullptr;
  TTicks* minorTicks_ = nullptr;
  TAxisGridPen* grid_ = nullptr;
  TChartHiddenPen* minorGrid_ = nullptr;
  OnDemand<TChartAxisTitle> title_;
  ObjectLink<TChartAxis> partnerAxis_;
  int axisLinePos_ = 0;
  int labelsPos_ = 0;
  int titlePos_ = 0;
  int depthPixel_ = 0;
};

// Along the depth of a 3D chart.
class TChartDepthAxis : public TChartAxis {
  PUBLISHED_CLASS(TChartDepthAxis, TChartAxis)
 public:
  void Assign(TPersistent* source) override;
  bool IsDepthAxis() const override { return true; }
  void SetInverted(bool value) override;
  TAxisLabelStyle ChooseLabelStyle() const override;

  bool LabelsAsSeriesTitles() const { return labelsAsSeriesTitles_; }
  void SetLabelsAsSeriesTitles(bool value);

 private:
  bool labelsAsSeriesTitles_ = true;
};

class TChartCustomAxes : public TOwnedCollection {
  CLASS(TChartCustomAxes, TOwnedCollection)
 public:
  TChartAxis* Item(int index) const { return static_cast<TChartAxis*>(Inherited::Item(index)); }
};
