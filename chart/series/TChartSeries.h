#pragma once

#include <vector>

#include "ControlTypes.h"
#include "Event.h"
#include "InOneUpdate.h"
#include "InReach.h"
#include "ObjectLink.h"
#include "Rect.h"
#include "TChartValueList.h"
#include "TColor.h"
#include "TCustomChartSeries.h"
#include "TLabelsList.h"

class TChartAxis;
class TSeriesMarks;
class TStream;
class TTeeFunction;
class TTeeSeriesSource;
struct TSeriesMarkPosition;

NAMED_ENUM(THorizAxis, aTopAxis, aBottomAxis, aBothHorizAxis, aCustomHorizAxis)
NAMED_ENUM(TVertAxis, aLeftAxis, aRightAxis, aBothVertAxis, aCustomVertAxis)
NAMED_ENUM(TLegendTextStyle, ltsPlain, ltsLeftValue, ltsRightValue, ltsLeftPercent, ltsRightPercent,
           ltsXValue, ltsValue, ltsPercent, ltsXAndValue, ltsXAndPercent, ltsXAndText)

// What has happened to a series, as those that take their points from it are told.
enum class SeriesChange { Cleared, Added, Removed, Modified, ValuesChanged };

using TSeriesOnBeforeAdd = Event<void(TChartSeries* Sender, bool& Allow)>;
using TSeriesOnAfterAdd = Event<void(TChartSeries* Sender, int ValueIndex)>;
using TSeriesOnClear = Event<void(TChartSeries* Sender)>;
using TSeriesClick = Event<void(TChartSeries* Sender, int ValueIndex, TMouseButton Button,
                                TShiftState Shift, int X, int Y)>;
using TSeriesOnGetMarkText =
    Event<void(TChartSeries* Sender, int ValueIndex, std::string& MarkText)>;

// A set of points: parallel lists of values, and a colour and a label for those that have one.
// Descendants draw them. The code is in files by topic: TChartSeries.cpp has the points,
// SeriesAxes.cpp the axes, SeriesSources.cpp where points come from, SeriesStream.cpp how they are
// stored, SeriesTexts.cpp marks and legend, SeriesDrawing.cpp what is seen of them.
class TChartSeries : public TCustomChartSeries {
  PUBLISHED_CLASS(TChartSeries, TCustomChartSeries)
 public:
  void Create(TComponent* owner) override;
  void Assign(TPersistent* source) override;
  void DefineProperties(TFiler* filer) override;
  void Loaded() override;
  void Notification(TComponent* component, TOperation operation) override;
  void GetChildren(ChildWriter& write, TComponent* root) override;
  void SetParentChart(TCustomAxisPanel* value) override;

  // --- Points ---
  // Answers where the order of X has put the point, or -1 when OnBeforeAdd refuses it.
  virtual int AddXY(double x, double y, const std::string& label = "", TColor color = clDefault);
  // The other coordinate is the number of points, or lies behind the last.
  virtual int AddPoint(double value, const std::string& label = "", TColor color = clDefault);
  virtual int AddNullPoint(const std::string& label = "") { return AddPoint(0, label, clNone); }
  virtual int AddNullPointXY(double x, double y, const std::string& label = "") {
    return AddXY(x, y, label, clNone);
  }
  virtual void Clear();
  virtual void DeletePoint(int index);
  void DeletePoints(int start, int quantity, bool removeGap = false);
  virtual void SwapPoints(int a, int b);
  virtual int PointCount() const { return xValues_->Count(); }
  virtual double PointX(int index) const { return xValues_->ValueAt(index); }
  virtual double PointY(int index) const { return yValues_->ValueAt(index); }
  // clNone for a null point; those whose values are infinite or no numbers are null points too.
  virtual TColor PointColor(int index) const;
  void SetPointColor(int index, TColor value);
  bool IsNull(int index) const { return PointColor(index) == clNone; }
  bool IsFinite(int index) const;
  bool HasPointColors() const { return !colors_.empty(); }
  const std::string& PointLabel(int index) const { return labels_.Get(index); }
  void SetPointLabel(int index, const std::string& value);
  const TLabelsList& Labels() const { return labels_; }

  // While one is open nobody is told of changes; when the last one ends, of all at once.
  void BeginUpdate() { ++updateCount_; }
  void EndUpdate();
  template <class Body>
  void Update(Body body) {
    InOneUpdate(this, body);
  }
  bool IsUpdating() const { return updateCount_ > 0; }

  // --- Values ---
  TChartValueList* XValues() const { return xValues_; }
  void SetXValues(TChartValueList* value);
  TChartValueList* YValues() const { return yValues_; }
  void SetYValues(TChartValueList* value);
  const std::vector<TChartValueList*>& ValueLists() const { return lists_; }
  void AddValueList(TChartValueList* list) { lists_.push_back(list); }
  // Called by the lists.
  void ValuesModified();
  // Among the further lists; the mandatory one when none has the name.
  virtual TChartValueList* FindValueList(const std::string& name) const;
  // Values are plotted from the mandatory list, against positions from the other one.
  bool MainIsY() const { return mainIsY_; }
  void SetMainIsY(bool value) { Change(mainIsY_, value); }
  TChartValueList* MandatoryList() const { return mainIsY_ ? yValues_ : xValues_; }
  TChartValueList* NotMandatoryList() const { return mainIsY_ ? xValues_ : yValues_; }
  virtual double MarkNumber(int index) const { return MandatoryList()->ValueAt(index); }
  virtual double MarkSourceValue(int index) const { return MandatoryList()->ValueAt(index); }
  virtual double HighestX() { return xValues_->HighestValue(); }
  virtual double HighestY() { return yValues_->HighestValue(); }
  virtual double HighestZ() { return zOrder_; }
  virtual double LowestX() { return xValues_->LowestValue(); }
  virtual double LowestY() { return yValues_->LowestValue(); }
  virtual double LowestZ() { return zOrder_; }

  // --- Look ---
  TColor SeriesColor() const { return color_ == clDefault ? automaticColor_ : color_; }
  virtual void SetSeriesColor(TColor value);
  bool HasAutomaticColor() const { return color_ == clDefault; }
  void SetAutomaticColor(TColor value);
  void ResetColor();
  bool ColorEachPoint() const { return colorEachPoint_; }
  virtual void SetColorEachPoint(bool value) { Change(colorEachPoint_, value); }
  TSeriesMarks* Marks() const { return marks_; }
  void SetMarks(TSeriesMarks* value);
  const std::string& ValueFormat() const { return valueFormat_; }
  virtual void SetValueFormat(const std::string& value) { Change(valueFormat_, value); }
  const std::string& PercentFormat() const { return percentFormat_; }
  void SetPercentFormat(const std::string& value) { Change(percentFormat_, value); }
  TCursor Cursor() const { return cursor_; }
  void SetCursor(TCursor value) { cursor_ = value; }
  int Depth() const { return depth_; }
  void SetDepth(int value) { Change(depth_, InReach(value)); }
  virtual void CopyLook(TChartSeries* source);

  // --- Axes ---
  THorizAxis HorizAxis() const { return horizAxis_; }
  void SetHorizAxis(THorizAxis value);
  TVertAxis VertAxis() const { return vertAxis_; }
  void SetVertAxis(TVertAxis value);
  TChartAxis* CustomHorizAxis() const;
  void SetCustomHorizAxis(TChartAxis* value);
  TChartAxis* CustomVertAxis() const;
  void SetCustomVertAxis(TChartAxis* value);
  // Those in use; nil without a chart.
  TChartAxis* GetHorizAxis() const;
  TChartAxis* GetVertAxis() const;
  TChartAxis* MandatoryAxis() const { return mainIsY_ ? GetVertAxis() : GetHorizAxis(); }
  TChartAxis* NotMandatoryAxis() const { return mainIsY_ ? GetHorizAxis() : GetVertAxis(); }
  virtual bool UsesAxes() const { return true; }
  virtual bool AllowsZoom() const { return UsesAxes(); }
  virtual bool BoundToAxis(const TChartAxis* axis) const;
  // Nil when the axis is none of this series'.
  virtual TChartValueList* AxisValueList(const TChartAxis* axis) const;

  // --- Where points come from ---
  TComponent* DataSource() const { return dataSources_.empty() ? nullptr : dataSources_.front(); }
  void SetDataSource(TComponent* value);
  const std::vector<TComponent*>& DataSources() const { return dataSources_; }
  int AddDataSource(TComponent* source, bool replaces = false);
  void RemoveDataSource(TComponent* source);
  // It fills another one from now on.
  void ForgetSource(const TComponent* source) { std::erase(dataSources_, source); }
  virtual bool AcceptsSource(TComponent* source) const;
  // Takes the points anew from the source or function, if there is one.
  void CheckDataSource();
  void RefillFromSource();
  void RefillLater();
  TTeeFunction* Function() const { return function_; }
  virtual void AttachFunction(TTeeFunction* function);
  // Its object has gone elsewhere or is about to die.
  void ForgetFunction() { function_ = nullptr; }
  // Whether a function that has one result for all shows it as one point in the middle.
  bool WantsSingleResult() const { return wantsSingleResult_; }
  const std::string& ColorSource() const { return colorSource_; }
  void SetColorSource(const std::string& value);
  const std::string& XLabelsSource() const { return labelsSource_; }
  void SetXLabelsSource(const std::string& value);
  virtual void CopyPointsFrom(TChartSeries* source);
  virtual int CopyPointValues(TChartSeries* source, int index);
  virtual int CopyPoint(TChartSeries* source, int index);
  virtual void SourcePointDeleted(TChartSeries* source, int index) { DeletePoint(index); }
  virtual void NotifyDependents(SeriesChange change, int index);
  // The user's own points: they are stored with the form.
  void SetManualData(bool value) { hasManualData_ = value; }
  virtual void FillSampleValues(int count = 0);
  virtual int DefaultSampleCount() const { return 25; }
  virtual void SortPoints();
  // For a gallery in which people choose a kind of series; the library has none.
  virtual void PrepareForGallery(bool isEnabled);
  virtual void AddGalleryStyles(std::vector<std::string>& names) { names.push_back("Normal"); }
  virtual void ApplyGalleryStyle(int index) {}

  // --- Texts ---
  // What the legend and marks call this series.
  std::string TitleOrName() const;
  std::string MarkText(int index);
  virtual std::string LegendText(int row, TLegendTextStyle style);
  virtual int LegendRowCount() const { return PointCount(); }
  virtual int LegendRowToPoint(int row) const { return row; }
  virtual TColor LegendRowColor(int row) const { return PointColor(row); }

  // --- Drawing: called by the chart ---
  int FirstVisible() const { return firstVisible_; }
  int LastVisible() const { return lastVisible_; }
  virtual void FindVisibleRange();
  virtual void AssignZOrder();
  virtual void PlaceInDepth();
  int ZOrder() const { return fixedZOrder_ == -1 ? zOrder_ : fixedZOrder_; }
  void SetZOrder(int value) { Change(fixedZOrder_, InReach(value)); }
  // Where it stands in depth, counted from the front.
  int ComputedZOrder() const { return zOrder_; }
  void SetComputedZOrder(int value) { zOrder_ = value; }
  int StartZ() const { return startZ_; }
  int MiddleZ() const { return middleZ_; }
  int EndZ() const { return endZ_; }
  // The side of its depth that is seen, and the one behind.
  int NearZ() const;
  int FarZ() const;
  virtual bool SharesDepthSlot() const;
  bool IsFirstOfSlot() const;

  virtual void BeforePointsDrawn() { BeforeDrawValues(this); }
  virtual void AfterPointsDrawn() { AfterDrawValues(this); }
  virtual void DrawPoints();
  virtual void DrawPoint(int index) {}
  // From the point before, or from where it has ended last, to a value on the way to the point. A
  // series that is drawn piece by piece calls it; `size` is a gap that begins there.
  virtual void DrawSegmentTo(int index, int size, const TChartAxis* axis, double low,
                             double value) {}
  // The points in another order than one after the other, and those alone; none: all.
  virtual std::vector<int> ValueDrawOrder(int first, int last) { return {}; }
  // As they are drawn.
  std::vector<int> PointsInOrder(int first, int last);
  virtual void DrawAllMarks();
  // Without those that others cover.
  std::vector<int> MarksToDraw();
  virtual void DrawSingleMark(int index, const std::string& text, TSeriesMarkPosition& position);
  virtual bool PointsOrderForward() const;
  virtual bool SeriesOrderForward() const;
  // For series whose own parts cover each other in depth.
  virtual bool IsFrontView() const;
  // Row -1 stands for the series.
  virtual void PaintLegendSymbol(int row, const TRect& rect);
  virtual void DrawLegendSymbol(int row, const TRect& rect);
  // What a legend's symbol is drawn with; its colour is that of the surface's brush.
  struct LegendFill {
    TColor background;  // behind a pattern
    TChartPen* pen;
    TChartBrush* brush;
  };
  virtual void LegendFillHook(int row, LegendFill& fill) {}

  virtual TPoint PointPosition(int index) { return {ScreenXOfPoint(index), ScreenYOfPoint(index)}; }
  virtual int ScreenXOfPoint(int index);
  virtual int ScreenYOfPoint(int index);
  virtual int ScreenXOfValue(double value) const;
  virtual int ScreenYOfValue(double value) const;
  virtual double ValueOfScreenX(int x) const;
  virtual double ValueOfScreenY(int y) const;
  virtual bool IsPointInPlotRect(int index);

  // --- Mouse: called by the chart ---
  // The point there, or -1.
  virtual int PointAt(int x, int y) { return -1; }
  virtual bool HitsPointSymbol(int index, int x, int y) { return false; }
  virtual bool TrackMouse(int x, int y);
  void FollowMouse(bool isInside);
  virtual bool HasClickEvents() const { return OnClick || OnDblClick; }
  virtual void FireClick(int index, TMouseButton button, TShiftState shift, int x, int y);

  TNotifyEvent AfterDrawValues;
  TNotifyEvent BeforeDrawValues;
  TSeriesOnAfterAdd OnAfterAdd;
  TSeriesOnBeforeAdd OnBeforeAdd;
  TSeriesOnClear OnClearValues;
  TSeriesClick OnClick;
  TSeriesClick OnDblClick;
  TSeriesOnGetMarkText OnGetMarkText;
  TNotifyEvent OnMouseEnter;
  TNotifyEvent OnMouseLeave;

 protected:
  void Destroy() override;
  void FreeParts() override;
  bool IsColorStored() const { return color_ != clDefault; }
  bool IsDataSourceStored() const { return dataSources_.size() == 1; }
  bool IsPercentFormatStored() const;
  bool IsValueFormatStored() const;
  virtual void PointAdded(int index);
  virtual void EmptyLists();
  // It has this chart now, and so have its parts.
  virtual void AttachToChart(TCustomAxisPanel* chart);
  virtual void AddSampleValues(int count);
  // Then it needs the next point beyond the edge.
  virtual bool DrawsBetweenPoints() const { return false; }

  int firstVisible_ = -1;
  int lastVisible_ = -1;
  int startZ_ = 0;
  int middleZ_ = 0;
  int endZ_ = 0;
  bool findsVisibleRange_ = true;  // else all points count as visible
  bool wantsSingleResult_ = true;

 private:
  friend class TCustomAxisPanel;
  // Called by the chart.
  void JoinedChart();
  void LeavingChart();

  // Of a point whose values stand there already.
  void InsertDetails(int index, const std::string& label, TColor color);
  void InsertColor(int index, TColor color);
  // Whether the point of a source that is gone from there had the same place here.
  bool MirrorsDeletionIn(const TChartSeries& source) const;
  std::string ValueText(double value) const;
  std::string PointValueText(int index) const;
  std::string XText(int index) const;
  std::string TextByStyle(int index);
  void DetachFromSources();
  void Detach(TComponent* source);
  void ClearDataSources();
  void TakeSource(TTeeSeriesSource* source);
  void CheckCircle(const TChartSeries* source) const;
  void ReadPoints(TStream& stream);
  void WritePoints(TStream& stream);

  std::vector<TChartValueList*> lists_;  // owned; X, Y and those of descendants
  TChartValueList* xValues_ = nullptr;
  TChartValueList* yValues_ = nullptr;
  std::vector<TColor> colors_;  // none until a point has one
  TLabelsList labels_;
  TSeriesMarks* marks_ = nullptr;
  TTeeFunction* function_ = nullptr;
  std::vector<TComponent*> dataSources_;
  std::vector<TChartSeries*> dependents_;    // they take their points from this one
  std::vector<std::string> pendingSources_;  // names, until the form is read
  std::string colorSource_;
  std::string labelsSource_;
  std::string valueFormat_;
  std::string percentFormat_;
  ObjectLink<TChartAxis> customHorizAxis_;
  ObjectLink<TChartAxis> customVertAxis_;
  TColor color_ = clDefault;
  TColor automaticColor_ = clDefault;
  int depth_ = -1;
  int fixedZOrder_ = -1;
  int zOrder_ = 0;
  int updateCount_ = 0;
  TCursor cursor_ = crDefault;
  THorizAxis horizAxis_ = aBottomAxis;
  TVertAxis vertAxis_ = aLeftAxis;
  bool colorEachPoint_ = false;
  bool mainIsY_ = true;
  bool hasManualData_ = false;
  bool hasMouse_ = false;
};
