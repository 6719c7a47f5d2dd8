#include "TChartSeries.h"

#include <algorithm>
#include <cmath>

#include "ChartColors.h"
#include "ChartStrings.h"
#include "Format.h"
#include "Identifier.h"
#include "Published.h"
#include "TChartBrush.h"
#include "TChartPen.h"
#include "TCustomAxisPanel.h"
#include "TSeriesMarks.h"
#include "TTeeFunction.h"

std::span<const Published> TChartSeries::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(LegendTitle),
  };
  return items;
}

void TChartSeries::Create(TComponent* owner) {
  Inherited::Create(owner);
  valueFormat_ = kDefaultValueFormat;
  percentFormat_ = kDefaultPercentFormat;
  xValues_ = New<TChartValueList>(&TChartValueList::CreateForSeries, this, "X");
  xValues_->SetOrder(loAscending);
  yValues_ = New<TChartValueList>(&TChartValueList::CreateForSeries, this, "Y");
  marks_ = New<TSeriesMarks>(&TSeriesMarks::CreateForSeries, this);
}

void TChartSeries::Destroy() {
  Free(function_);
  DetachFromSources();
  while (!dependents_.empty()) {
    TChartSeries* dependent = dependents_.back();
    dependents_.pop_back();
    std::erase(dependent->dataSources_, this);
  }
  // A failing Create may come here half way.
  if (ParentChart()) SetParentChart(nullptr);
}

void TChartSeries::FreeParts() {
  Free(marks_);
  for (TChartValueList*& list : lists_) Free(list);
  lists_.clear();
}

bool TChartSeries::IsValueFormatStored() const {
  return valueFormat_ != kDefaultValueFormat;
}

bool TChartSeries::IsPercentFormatStored() const {
  return percentFormat_ != kDefaultPercentFormat;
}

void TChartSeries::ValuesModified() {
  if (Active() && !IsUpdating())
    RequestRepaint();
  else if (ParentChart())
    ParentChart()->CountSeriesChange();
}

// --- Adding and removing points ---

int TChartSeries::AddXY(double x, double y, const std::string& label, TColor color) {
  if (IsDying()) return -1;
  xValues_->PendingValue = x;
  yValues_->PendingValue = y;
  if (OnBeforeAdd) {
    const Alive alive(this);
    bool allow = true;
    OnBeforeAdd(this, allow);
    if (!alive || !allow) return -1;
  }
  const int index = xValues_->AddValue(xValues_->PendingValue);
  for (TChartValueList* list : lists_)
    if (list != xValues_) list->InsertValue(index, list->PendingValue);
  InsertDetails(index, label, color);
  if (!IsUpdating()) PointAdded(index);
  return index;
}

int TChartSeries::AddPoint(double value, const std::string& label, TColor color) {
  const int count = PointCount();
  // Where values come live, the first ones are deleted.
  const double position =
      count > 0 ? std::max<double>(count, NotMandatoryList()->ValueAt(count - 1) + 1) : 0;
  return mainIsY_ ? AddXY(position, value, label, color) : AddXY(value, position, label, color);
}

void TChartSeries::InsertDetails(int index, const std::string& label, TColor color) {
  InsertColor(index, color);
  if (!label.empty() || !labels_.IsEmpty()) labels_.Insert(index, label);
  // Marks that a form has brought wait for points that are still to be added.
  if (index + 1 < xValues_->Count()) marks_->PointInserted(index);
}

void TChartSeries::InsertColor(int index, TColor color) {
  if (colors_.empty()) {
    if (color == clDefault) return;
    colors_.assign(static_cast<std::size_t>(xValues_->Count()) - 1, clDefault);
  }
  colors_.insert(colors_.begin() + index, color);
}

void TChartSeries::PointAdded(int index) {
  const MessageScope memory;
  OnAfterAdd(this, index);
  NotifyDependents(SeriesChange::Added, index);
  if (Active()) RequestRepaint();
}

void TChartSeries::Clear() {
  if (IsDying()) return;
  firstVisible_ = lastVisible_ = -1;
  EmptyLists();
  const MessageScope memory;
  OnClearValues(this);
  NotifyDependents(SeriesChange::Cleared, 0);
  if (Active()) RequestRepaint();
}

void TChartSeries::EmptyLists() {
  for (TChartValueList* list : lists_) list->RemoveAllValues();
  colors_.clear();
  labels_.Clear();
  marks_->ResetMarks();
}

void TChartSeries::DeletePoint(int index) {
  if (index < 0 || index >= PointCount())
    throw ChartException(Format(kValueIndexOutOfBounds, index, PointCount() - 1));
  DeletePoints(index, 1);
}

void TChartSeries::DeletePoints(int start, int quantity, bool removeGap) {
  if (start < 0 || start >= PointCount() || quantity <= 0) return;
  quantity = std::min(quantity, PointCount() - start);
  for (TChartValueList* list : lists_) list->DeleteRange(start, quantity);
  if (!colors_.empty()) colors_.erase(colors_.begin() + start, colors_.begin() + start + quantity);
  labels_.Delete(start, quantity);
  marks_->PointsDeleted(start, quantity);
  firstVisible_ = lastVisible_ = -1;
  const MessageScope memory;
  NotifyDependents(SeriesChange::Removed, quantity == 1 ? start : -1);
  if (removeGap && !IsDying()) xValues_->FillSequence();
  if (Active()) RequestRepaint();
}

void TChartSeries::SwapPoints(int a, int b) {
  {
    const ScopedCount quiet(updateCount_);
    for (TChartValueList* list : lists_) list->Exchange(a, b);
  }
  if (!colors_.empty())
    std::swap(colors_[static_cast<std::size_t>(a)], colors_[static_cast<std::size_t>(b)]);
  labels_.Exchange(a, b);
  marks_->PointsSwapped(a, b);
  NotifyDependents(SeriesChange::Modified, a);
  if (Active()) RequestRepaint();
}

void TChartSeries::EndUpdate() {
  if (updateCount_ == 0 || --updateCount_ > 0) return;
  const MessageScope memory;
  NotifyDependents(SeriesChange::ValuesChanged, 0);
  if (ParentChart()) ParentChart()->BroadcastSeriesEvent(SeriesEvent::ValuesChanged, this);
  if (Active()) RequestRepaint();
}

// --- Colours and labels ---

bool TChartSeries::IsFinite(int index) const {
  return std::isfinite(xValues_->ValueAt(index)) && std::isfinite(yValues_->ValueAt(index));
}

TColor TChartSeries::PointColor(int index) const {
  if (index >= 0 && index < xValues_->Count() && !IsFinite(index)) return clNone;
  if (index >= 0 && index < static_cast<int>(colors_.size())) {
    const TColor color = colors_[static_cast<std::size_t>(index)];
    if (color != clDefault) return color;
  }
  if (!colorEachPoint_) return SeriesColor();
  return ParentChart() ? ParentChart()->ChartPaletteColor(index) : PaletteColor(index);
}

void TChartSeries::SetPointColor(int index, TColor value) {
  if (index < 0 || index >= PointCount()) return;
  if (colors_.empty()) {
    if (value == clDefault) return;
    colors_.assign(static_cast<std::size_t>(PointCount()), clDefault);
  }
  Change(colors_[static_cast<std::size_t>(index)], value);
}

void TChartSeries::SetPointLabel(int index, const std::string& value) {
  if (index < 0 || index >= PointCount() || labels_.Get(index) == value) return;
  labels_.Set(index, value);
  RequestRepaint();
}

void TChartSeries::SetSeriesColor(TColor value) {
  if (color_ == clDefault && value == automaticColor_) return;
  Change(color_, value);
  automaticColor_ = value;
  if (ParentChart()) ParentChart()->BroadcastSeriesEvent(SeriesEvent::ColorChanged, this);
}

void TChartSeries::SetAutomaticColor(TColor value) {
  automaticColor_ = value;
  SetSeriesColor(value);
}

void TChartSeries::ResetColor() {
  if (color_ == clDefault) return;
  color_ = automaticColor_ = clDefault;
  if (ParentChart()) ParentChart()->ReassignAutomaticColors();
  RequestRepaint();
}

void TChartSeries::SetMarks(TSeriesMarks* value) {
  marks_->Assign(value);
}

void TChartSeries::SetXValues(TChartValueList* value) {
  xValues_->Assign(value);
  RequestRepaint();
}

void TChartSeries::SetYValues(TChartValueList* value) {
  yValues_->Assign(value);
  RequestRepaint();
}

TChartValueList* TChartSeries::FindValueList(const std::string& name) const {
  for (std::size_t i = 2; i < lists_.size(); ++i)
    if (SameIdentifier(lists_[i]->Name(), name)) return lists_[i];
  return MandatoryList();
}

void TChartSeries::CopyLook(TChartSeries* source) {
  SetShowInLegend(source->ShowInLegend());
  SetBrush(source->Brush());
  SetPen(source->Pen());
  if (source->color_ != clDefault)
    SetSeriesColor(source->color_);
  else
    ResetColor();
  SetMarks(source->marks_);
  SetValueFormat(source->valueFormat_);
  SetPercentFormat(source->percentFormat_);
  if (source->ParentChart() == ParentChart()) {
    customHorizAxis_ = source->customHorizAxis_;
    customVertAxis_ = source->customVertAxis_;
  }
  SetHorizAxis(source->horizAxis_);
  SetVertAxis(source->vertAxis_);
  SetCursor(source->cursor_);
  SetDepth(source->depth_);
}
