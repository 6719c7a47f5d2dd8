#include "TSmoothingFunction.h"

#include <algorithm>

#include "Published.h"
#include "TBSpline.h"
#include "TChartSeries.h"

namespace {

constexpr int kMostSteps = 600;

}  // namespace

std::span<const Published> TSmoothingFunction::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Factor).Default(4), PROPERTY(Interpolate).Default(true),
      PROPERTY(Period).NoDefault(),  // begins with 1
  };
  return items;
}

void TSmoothingFunction::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetPeriodQuietly(1);
}

void TSmoothingFunction::Assign(TPersistent* source) {
  if (const auto* other = Cast<TSmoothingFunction>(source)) {
    factor_ = other->factor_;
    interpolate_ = other->interpolate_;
  }
  Inherited::Assign(source);
}

void TSmoothingFunction::SetFactor(int value) {
  Change(factor_, std::max(1, value));
}

void TSmoothingFunction::AddPointsFrom(TChartSeries* source) {
  TChartSeries* target = ParentSeries();
  if (!source || !target) return;
  target->NotMandatoryList()->SetOrder(loAscending);
  target->MandatoryList()->SetOrder(loNone);

  TBSpline spline;
  spline.SetPassThrough(interpolate_);
  const TChartValueList& values = *ValueList(source);
  const TChartValueList& positions = target->MainIsY() ? *source->XValues() : *source->YValues();
  int count = 0;
  for (int i = 0; i < source->PointCount(); ++i) {
    if (source->IsNull(i)) continue;
    spline.Append({positions[i], values[i]});
    ++count;
  }
  const Alive alive(this);
  target->Clear();
  if (!alive || count == 0) return;
  const int steps =
      count == 1 ? 0 : static_cast<int>(std::min<long>(kMostSteps, long{factor_} * count));
  for (int i = 0; i <= steps; ++i) {
    const TBSpline::Point point = spline.At(steps == 0 ? 0 : static_cast<double>(i) / steps);
    if (target->MainIsY())
      AddPoint(point.x, point.y);
    else
      AddPoint(point.y, point.x);
  }
  FillParentSeries();
}
