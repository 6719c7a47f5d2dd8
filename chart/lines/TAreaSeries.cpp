#include "TAreaSeries.h"

#include <algorithm>

#include "Published.h"
#include "TCustomAxisPanel.h"
#include "TSeriesMarks.h"

std::span<const std::string_view> EnumNames(TMultiArea) {
  static constexpr std::string_view names[] = {"maNone", "maStacked", "maStacked100"};
  return names;
}

std::span<const Published> TAreaSeries::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(ConnectPoints).NotStored(),  // it looks the same without
      PROPERTY(DrawArea).Default(true),
      PROPERTY(MultiArea).Default(TMultiArea::maNone),
      PROPERTY(StackGroup).Default(0),
      PROPERTY(UseYOrigin).Default(false),
      PROPERTY(YOrigin),
  };
  return items;
}

void TAreaSeries::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetDrawArea(true);
  Pointer()->InitVisible(false);
  wantsSingleResult_ = false;
}

void TAreaSeries::Assign(TPersistent* source) {
  const Alive alive(this);
  const ObjectLink sourceLink(source);
  Inherited::Assign(source);
  if (!alive || !sourceLink) return;
  JoinStack();
  SetDrawArea(true);
  SetConnectPoints(true);
  if (auto* other = Cast<TAreaSeries>(source)) {
    SetYOrigin(other->yOrigin_);
    SetStackGroup(other->stackGroup_);
    SetUseYOrigin(other->useYOrigin_);
  } else {
    Pointer()->SetVisible(false);
  }
}

TMultiArea TAreaSeries::MultiArea() const {
  if (!IsStacked()) return TMultiArea::maNone;
  return Stacking() == StackMode::Stacked ? TMultiArea::maStacked : TMultiArea::maStacked100;
}

void TAreaSeries::SetMultiArea(TMultiArea value) {
  if (value == MultiArea()) return;
  const StackMode mode = value == TMultiArea::maNone      ? StackMode::None
                         : value == TMultiArea::maStacked ? StackMode::Stacked
                                                          : StackMode::Stacked100;
  SetStacking(mode);
  StackOthersAlike();
}

// All areas of a chart are stacked, or none is.
void TAreaSeries::StackOthersAlike() {
  if (!ParentChart()) return;
  for (TChartSeries* other : ParentChart()->SeriesList())
    if (auto* series = Cast<TCustomSeries>(other);
        series && ClassType().InheritsFrom(other->ClassType()))
      series->SetStacking(Stacking());
}

// Who joins them stands as they do, or they as he does.
void TAreaSeries::JoinStack() {
  if (!ParentChart()) return;
  if (IsStacked()) return StackOthersAlike();
  for (TChartSeries* other : ParentChart()->SeriesList())
    if (other != this && other->ClassType() == ClassType())
      return SetStacking(static_cast<TAreaSeries*>(other)->Stacking());
}

void TAreaSeries::AttachToChart(TCustomAxisPanel* chart) {
  Inherited::AttachToChart(chart);
  JoinStack();
}

bool TAreaSeries::SharesStack(const TChartSeries* other) const {
  const auto* area = Cast<TAreaSeries>(other);
  return area && Inherited::SharesStack(other) && area->stackGroup_ == stackGroup_;
}

double TAreaSeries::BasePosition(int index) const {
  if (!useYOrigin_ || IsStacked()) return Inherited::BasePosition(index);
  return MandatoryAxis()->Scale().ValueToPosition(yOrigin_);
}

double TAreaSeries::HighestMandatory() const {
  const double highest = Inherited::HighestMandatory();
  return useYOrigin_ ? std::max(highest, yOrigin_) : highest;
}

double TAreaSeries::LowestMandatory() const {
  const double lowest = Inherited::LowestMandatory();
  return useYOrigin_ ? std::min(lowest, yOrigin_) : lowest;
}

void TAreaSeries::AssignZOrder() {
  if (!IsStacked()) return Inherited::AssignZOrder();
  // All of a stack stand at one depth.
  for (TChartSeries* other : ParentChart()->SeriesList()) {
    if (other == this) return TChartSeries::AssignZOrder();
    if (other->Active() && SharesStack(other)) return SetComputedZOrder(other->ZOrder());
  }
}

bool TAreaSeries::IsFrontView() const {
  return IsStacked() ? !MandatoryAxis()->Inverted() : Inherited::IsFrontView();
}

void TAreaSeries::ResetFills() {
  Inherited::ResetFills();
  AreaChartBrush()->SetStyle(bsSolid);
  AreaChartBrush()->SetColor(clDefault);
  AreaChartBrush()->SetBackColor(clDefault);
}

void TAreaSeries::LegendFillHook(int row, LegendFill& fill) {
  TTeeCanvas3D* canvas = ParentChart()->DrawSurface();
  canvas->SolidBrush(AreaColorOf(canvas->Brush()->Color()));
  fill.pen = AreaLinesPen();
  fill.brush = AreaChartBrush();
}

void TAreaSeries::AddGalleryStyles(std::vector<std::string>& names) {
  Inherited::AddGalleryStyles(names);
  for (const char* name : {"Stairs", "Marks", "Colors", "Hollow", "No Lines", "Stack", "Stack 100%",
                           "Points", "Gradient"})
    names.push_back(name);
}

void TAreaSeries::ApplyGalleryStyle(int index) {
  switch (index) {
    case 1:
      return SetStairs(true);
    case 2:
      return Marks()->SetVisible(true);
    case 3:
      return SetColorEachPoint(true);
    case 4:
      return SetAreaBrush(bsClear);
    case 5:
      return AreaLinesPen()->Hide();
    case 6:
      return SetMultiArea(TMultiArea::maStacked);
    case 7:
      return SetMultiArea(TMultiArea::maStacked100);
    case 8:
      return Pointer()->SetVisible(true);
    case 9:
      return Gradient()->Show();
    default:
      return;
  }
}
