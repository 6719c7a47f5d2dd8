#include "TCustomChartElement.h"

#include "Published.h"
#include "TChartBrush.h"
#include "TChartPen.h"
#include "TCustomAxisPanel.h"

std::span<const Published> TCustomChartElement::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(ShowInEditor).Default(true),
  };
  return items;
}

void TCustomChartElement::Create(TComponent* owner) {
  Inherited::Create(owner);
  brush_ = New<TChartBrush>(TNotifyEvent::Of<&TCustomChartElement::BrushChanged>(this));
  pen_ = New<TChartPen>(TNotifyEvent::Of<&TCustomChartElement::PartChanged>(this));
}

void TCustomChartElement::Destroy() {
  Free(pen_);
  Free(brush_);
}

void TCustomChartElement::Assign(TPersistent* source) {
  auto* other = Cast<TCustomChartElement>(source);
  if (!other) return Inherited::Assign(source);
  SetActive(other->Active());
  SetBrush(other->brush_);
  SetPen(other->pen_);
  SetTag(other->Tag());
}

void TCustomChartElement::SetPen(TChartPen* value) {
  pen_->Assign(value);
}

void TCustomChartElement::SetBrush(TChartBrush* value) {
  brush_->Assign(value);
}

void TCustomChartElement::RequestRepaint() {
  if (parentChart_) parentChart_->Invalidate();
}

TComponent* TCustomChartElement::GetParentComponent() {
  return parentChart_;
}

void TCustomChartElement::SetParentComponent(TComponent* value) {
  if (auto* chart = Cast<TCustomAxisPanel>(value)) SetParentChart(chart);
}
